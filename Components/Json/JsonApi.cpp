/*
 * Converts between JSON text and objects that are known only by their type description. For a
 * single text, a registered converter or else reflection does the mapping, between the context's
 * begin and end calls. For several files, the context carries a queue of fields that have a file
 * of their own: the root file comes first, then the queue is worked off until it is empty.
 */
#include "Components/Json/JsonApi.h"

namespace QARVO::Components::Json {
namespace {

// The queue is made only when the context has none; entries that a caller's context already holds
// are kept and worked off too.
JsonContext& WithFileReferences(JsonContext* context, JsonContext& fresh) {
    JsonContext& used = context ? *context : fresh;
    if (!used.JsonFileReferences)
        used.JsonFileReferences.emplace();
    return used;
}

/// The object that a field with a file of its own holds, by value or by pointer.
JsonObject HeldBy(const JsonContext::SubtreeFileReference& reference) {
    const Engine::ValueType& type = *reference.Field->Field->type;
    void* const field = reference.Field->Field->In(reference.SubObject.get());
    if (!type.record)
        throw JsonReflectionException("Only an object can have a file of its own: " + reference.Field->SerializedName);
    // The pointer owns nothing: it points into the parent object, which must outlive it.
    if (type.kind != Engine::Kind::Pointer)
        return {type.record(), {std::shared_ptr<void>(), field}};
    // A null pointer still yields the declared class, which tells DeserializeFromMultipleFiles
    // what to read for the field.
    if (type.isEmpty(field))
        return {type.record(), nullptr};
    return {type.targetType(field), {std::shared_ptr<void>(), type.target(field)}};
}

JsonCustomSerializer* ConverterOf(const Engine::TypeInfo& type, const JsonContext& context) {
    const auto& converters = context.CustomSerializers;
    return converters && converters->HasSerializer(type.id) ? &converters->Of(type.id) : nullptr;
}

}  // namespace

std::shared_ptr<void> JsonApi::Deserialize(std::string_view json, const Engine::TypeInfo& type, JsonContext* context) {
    JsonContext fresh;
    JsonContext& used = context ? *context : fresh;
    const auto tree = ReadDict(json, context);
    used.BeginDeserialize();
    JsonCustomSerializer* const converter = ConverterOf(type, used);
    auto object = converter ? converter->Deserialize(tree.get(), used)
                            : Internal::JsonReflectionParser::ReflectionDeserialize(type, *tree, used);
    used.EndDeserialize();
    return object;
}
std::optional<std::string> JsonApi::Serialize(const void* object, const Engine::TypeInfo& type, JsonContext* context) {
    JsonContext fresh;
    JsonContext& used = context ? *context : fresh;
    used.BeginSerialize();
    JsonCustomSerializer* const converter = ConverterOf(type, used);
    // A null object goes to reflection even when its type has a converter, so no converter is
    // handed null from here.
    const auto tree = converter && object ? converter->Serialize(object, used)
                                          : Internal::JsonReflectionParser::ReflectionSerialize(type, object, used);
    used.EndSerialize();
    return SerializeDom(tree, context);
}
std::optional<std::string> JsonApi::SerializeDom(const Engine::Value& json, JsonContext* context) {
    return Internal::JsonParser::SerializeDom(json, context ? *context : JsonContext());
}

void JsonFileSerializer::SerializeToFile(const Engine::TypeInfo& type, const void* object, const std::string& filename,
                                         JsonContext& context) const {
    const auto tree = Internal::JsonReflectionParser::ReflectionSerialize(type, object, context);
    // A missing tree is written as an empty object, and a missing text as an empty one; the
    // delegate is called either way.
    _writeFileText(filename, JsonApi::SerializeDom(tree ? tree : std::make_shared<JsonDict>()).value_or(""));
}
void JsonFileSerializer::SerializeToMultipleFiles(const Engine::TypeInfo& type, const void* object,
                                                  const std::string& filename, JsonContext* context) const {
    JsonContext fresh;
    JsonContext& used = WithFileReferences(context, fresh);
    SerializeToFile(type, object, filename, used);
    // An entry leaves the queue only after its file is written, because `held` and the file name
    // come from it. The queue is tested anew each time: if writing the root queues A, and writing
    // A queues B, the order is root, A, B.
    for (auto& waiting = *used.JsonFileReferences; !waiting.empty(); waiting.pop_front()) {
        const JsonObject held = HeldBy(waiting.front());
        SerializeToFile(*held.type, held.place.get(), std::string(waiting.front().Filename), used);
    }
}

std::shared_ptr<void> JsonFileSerializer::DeserializeFromFile(const Engine::TypeInfo& type, const std::string& filename,
                                                              JsonContext& context) const {
    const std::optional<std::string> text = _getFileText(filename);
    // When the delegate gives no text, reflection works from a dictionary without members.
    const auto tree = text ? ReadDict(*text, &context) : std::make_shared<JsonDict>();
    return Internal::JsonReflectionParser::ReflectionDeserialize(type, *tree, context);
}
std::shared_ptr<void> JsonFileSerializer::DeserializeFromMultipleFiles(const Engine::TypeInfo& type,
                                                                       const std::string& filename,
                                                                       JsonContext* context) const {
    JsonContext fresh;
    JsonContext& used = WithFileReferences(context, fresh);
    std::shared_ptr<void> object = DeserializeFromFile(type, filename, used);
    for (auto& waiting = *used.JsonFileReferences; !waiting.empty(); waiting.pop_front()) {
        // A copy, so it stays usable whatever the read below adds to the queue.
        const JsonContext::SubtreeFileReference reference = waiting.front();
        const Engine::ValueType& fieldType = *reference.Field->Field->type;
        void* const field = reference.Field->Field->In(reference.SubObject.get());
        const auto read = DeserializeFromFile(*HeldBy(reference).type, reference.Filename, used);
        // A pointer field is pointed at the new object; a field held by value keeps its place in
        // the parent and has the contents moved into it.
        if (fieldType.kind == Engine::Kind::Pointer)
            fieldType.point(field, read);
        else
            fieldType.move(field, read.get());
    }
    return object;
}

}  // namespace QARVO::Components::Json
