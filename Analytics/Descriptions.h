#pragma once

#include "Engine/Ref.h"
#include "GameData/Currency.h"

#include <string>

namespace QARVO::Dunrail {
class ViewConfig;
}
namespace QARVO::Dunrail::Meta::Data {
struct ProductData;
}

namespace QARVO::Dunrail::Meta {

/// The two halves of a view's name: "12_Shop_Coins" is number 12, Coins. One without a number has no name,
/// either.
struct ScreenName {
    int Number = 0;
    std::string Name;
};
ScreenName SplitViewConfig(const std::string& viewName);
ScreenName SplitViewConfig(const Engine::Ref<ViewConfig>& view);

std::string GetScreenNumbersBefore(int count);  // "3,12,7", the present one last

std::string GetCurrencyTypeDescription(CurrencyType currency);  // event coins name the season that they are of
std::string GetAnalyticsProductTypeDescription(const Data::ProductData& product);

}  // namespace QARVO::Dunrail::Meta
