#pragma once

#include "Engine/OrderedMap.h"

#include <string>
#include <string_view>

namespace QARVO::Dunrail {

/// Texts by their keys.
using LocalizedTexts = Engine::OrderedMap<std::string, std::string>;

/// A language's file of texts: one flat object.
struct LocalizationJson {
    static LocalizedTexts Deserialize(std::string_view json);  // throws a ParsingException
    static std::string Serialize(const LocalizedTexts& texts);
    static std::string SerializePretty(const LocalizedTexts& texts);
};

}  // namespace QARVO::Dunrail
