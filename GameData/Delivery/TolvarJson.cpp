/*
 * Turns the service's documents into trees, and bytes into the key they are known by.
 */
#include "GameData/Delivery/TolvarJson.h"

#include "Engine/Json/Json.h"
#include "Engine/Platform/Digest.h"
#include "Foundation/Text/StringUtility.h"

namespace QARVO::Tolvar {

Engine::Value TolvarJson::ReadTree(std::string_view text) {
    Engine::JsonReading reading = Engine::ReadJson(text, Engine::JsonRules::LastNameWins);
    // `ReadJson` returns its error as a value; here it becomes the exception that `Deserialize`
    // promises.
    if (reading.error)
        throw ParsingException(reading.error->ToText());
    return std::move(reading.value);
}

std::string KeyOf(std::string_view bytes) {
    return Components::Utilities::FormatUtilities::FormatLowercaseHex(Engine::Sha1(std::as_bytes(std::span(bytes))));
}

}  // namespace QARVO::Tolvar
