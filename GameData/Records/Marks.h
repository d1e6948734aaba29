#pragma once

#include "Components/Json/JsonClassInfo.h"
#include "Components/Json/Schema/ValidationMarkers.h"

/// Short words for what a record says of its fields. The check of the game data reads them.
namespace QARVO::Dunrail::Meta::Data {

inline const Components::Json::JsonKeyAttribute Key;
inline const Components::Json::JsonSerializeKeyOnlyAttribute ByKey;
inline const Components::Json::EnumAsStringAttribute ByName;
inline const Components::JsonValidator::RequiredAttribute Required;
inline const Components::JsonValidator::ArrayMinItemsAttribute NotEmpty(1);
inline const Components::JsonValidator::DictionaryMinItemsAttribute NotEmptyMap(1);
inline const Common::ReferenceableDictionaryAttribute NamedByKeys;
template <class T>
inline const Common::TypedKeyReferenceAttribute Names(&Engine::Types::Of<T>);  // the text is the key of a T
template <class T>
inline const Common::ReferenceableAsAttribute NamedAs(&Engine::Types::Of<T>);  // others name a T by this text

using AtLeast = Components::JsonValidator::MinimumValueAttribute;
using AtMost = Components::JsonValidator::MaximumValueAttribute;

}  // namespace QARVO::Dunrail::Meta::Data
