#include "Workshop/Json.h"

namespace Workshop {

using Engine::JsonDict;
using Engine::JsonList;
using Engine::Value;

std::shared_ptr<JsonDict> Object(std::initializer_list<std::pair<const char*, Value>> members) {
    auto object = std::make_shared<JsonDict>();
    for (const auto& [name, value] : members)
        object->Set(name, value);
    return object;
}

std::shared_ptr<JsonList> List(std::vector<Value> elements) { return std::make_shared<JsonList>(std::move(elements)); }

std::shared_ptr<JsonList> Vector(Engine::Vec3 vector) {
    return List({Value(vector.x), Value(vector.y), Value(vector.z)});
}

void WriteJsonFile(const std::filesystem::path& file, const Value& value) {
    const auto text = Engine::WriteJson(value, Engine::JsonLayout::Compact);
    if (!text)
        throw RecipeError(file.string() + " would hold something that JSON cannot say");
    WriteFile(file, *text);
}

}  // namespace Workshop
