#pragma once

#include "Components/Json/JsonApi.h"
#include "GameData/Delivery/Errors.h"

#include <optional>
#include <string>
#include <string_view>

namespace QARVO::Tolvar {

/// Reads and writes the documents of the game-data service.
///
/// Keys count as they stand; of two equal ones the last wins, and unknown ones are passed over. Errors name the
/// place and quote nothing, for a client manifest holds a secret.
class TolvarJson {
public:
    /// None for a JSON null. Fails with a ParsingException when the text is no JSON.
    template <class T>
    static std::optional<T> Deserialize(std::string_view text) {
        const Engine::Value tree = ReadTree(text);
        if (tree.IsNone())
            return std::nullopt;
        Components::Json::JsonContext discreet;
        discreet.OmitExcerpts = true;
        return std::move(*Components::Json::JsonApi::ReflectionDeserializeDom<T>(tree, &discreet));
    }
    /// The document if it is one, and valid; else a ValidationException.
    template <class T>
    static T DeserializeValid(std::string_view text) {
        std::optional<T> document = Deserialize<T>(text);
        if (!document || !document->IsValid())
            throw ValidationException(Engine::Types::Of<T>().name + " was invalid");
        return std::move(*document);
    }
    template <class T>
    static std::string Serialize(const T& document) {
        return Components::Json::JsonApi::Serialize(document).value();
    }

private:
    static Engine::Value ReadTree(std::string_view text);
};

/// The SHA-1 of the bytes, as 40 small hexadecimal digits: the key by which they are known.
std::string KeyOf(std::string_view bytes);

}  // namespace QARVO::Tolvar
