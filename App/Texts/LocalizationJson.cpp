/*
 * Turns one JSON object into a table of texts and back; both ways of writing share Written and
 * differ in layout alone.
 */
#include "App/Texts/LocalizationJson.h"

#include "Engine/Json/Json.h"
#include "Engine/Json/JsonTree.h"

#include "GameData/Delivery/Errors.h"

namespace QARVO::Dunrail {

static std::string Written(const LocalizedTexts& texts, Engine::JsonLayout layout) {
    Engine::JsonDict object;
    for (const auto& [key, text] : texts)
        object.Set(key, text);
    return *Engine::WriteJson(object, layout);
}

LocalizedTexts LocalizationJson::Deserialize(std::string_view json) {
    const Engine::JsonReading reading = Engine::ReadJson(json);
    const auto object = reading.value.Dict();
    // Input that can't be read and input that isn't an object both end in the exception. "[1]"
    // reads without an error but has no Dict, so it gets the fixed message instead of the
    // reader's.
    if (reading.error || !object)
        throw Tolvar::ParsingException(reading.error ? reading.error->ToText() : "a table of texts is one object");
    LocalizedTexts texts;
    texts.Reserve(object->Count());
    for (const auto& [key, text] : *object)
        texts.Set(key, text.template As<std::string>());
    return texts;
}
std::string LocalizationJson::Serialize(const LocalizedTexts& texts) {
    return Written(texts, Engine::JsonLayout::Compact);
}
std::string LocalizationJson::SerializePretty(const LocalizedTexts& texts) {
    return Written(texts, Engine::JsonLayout::Indented);
}

}  // namespace QARVO::Dunrail
