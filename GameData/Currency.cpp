/*
 * Reads currencies from text, writes them as text for people, and describes Currency and
 * CurrencyVariableMapping to the engine. ToCurrency tries the names first, then a whole number,
 * and ends at None with a logged error.
 */
#include "GameData/Currency.h"

#include "Components/Json/JsonClassInfo.h"
#include "Engine/Numbers.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/Types.h"
#include "Foundation/Variables/Variables.h"
#include "GameData/Records/Marks.h"

namespace QARVO::Dunrail::Meta {

CurrencyType Currency::ToCurrency(std::string_view name) {
    if (const auto* entry = Engine::EnumInfoOf<Meta::CurrencyType>().Find(name))
        return static_cast<Meta::CurrencyType>(entry->value);
    // "25" gives the value 25, which IsTokenType accepts though the enum has no name for it. The
    // range check keeps the cast from wrapping: 4294967297 would otherwise turn into 1, which is
    // Coins.
    std::int64_t number = 0;  // also of a token that has no name yet
    if (Engine::ReadNumber(name, number) == Engine::NumberFault::None && std::in_range<int>(number))
        return static_cast<Meta::CurrencyType>(number);
    Engine::LogError("Failed to parse currency " + std::string(name));
    return Meta::CurrencyType::None;
}

std::string Currency::ToString() const { return Engine::Format("[Type: {0}, Amount: {1}]", CurrencyType, Value); }

void Describe(Engine::TypeBuilder<Currency>& type) {
    type.Field("currencyType", &Currency::CurrencyType, Components::Json::EnumAsStringAttribute())
        .Field("value", &Currency::Value, Data::AtLeast(0));  // whoever paid less than nothing would be paid
}
static const Engine::Described<Currency> currency;

void Describe(Engine::TypeBuilder<CurrencyVariableMapping>& type) {
    type.Field<&CurrencyVariableMapping::Type>().Field<&CurrencyVariableMapping::CurrencyVariable>();
}

static const Engine::Described<CurrencyVariableMapping> currencyVariableMapping;

}  // namespace QARVO::Dunrail::Meta
