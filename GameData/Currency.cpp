#include "GameData/Currency.h"

#include "Engine/Types.h"
#include "Foundation/Variables/Variables.h"

namespace QARVO::Dunrail::Meta {

void Describe(Engine::TypeBuilder<CurrencyVariableMapping>& type) {
    type.Field("Type", &CurrencyVariableMapping::Type)
        .Field("CurrencyVariable", &CurrencyVariableMapping::CurrencyVariable);
}

static const Engine::Described<CurrencyVariableMapping> currencyVariableMapping;

}  // namespace QARVO::Dunrail::Meta
