/*
 * Turns game data into the short texts that analytics events carry: screen names and numbers,
 * currencies and kinds of products. The functions keep no state of their own, and read the current
 * navigation and season from their managers when called. Both GetScreenNumbersBefore and the
 * overload for a ViewConfig rest on SplitViewConfig, which takes a view's name apart.
 */
#include "Analytics/Descriptions.h"

#include "App/AppManagers.h"
#include "Engine/EnumNames.h"
#include "GameData/ItemIdentifiers.h"
#include "GameData/Records/Products.h"
#include "Meta/Goals/SeasonHunt.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "UI/Navigation/NavigationManager.h"
#include "UI/Navigation/UIManager.h"

#include <charconv>

namespace QARVO::Dunrail::Meta {

// Takes the number before the first underscore and the text after the last: 12_Main_Shop gives 12
// and Shop, and Main is dropped. Without an underscore the result is empty.
ScreenName SplitViewConfig(const std::string& viewName) {
    const std::size_t first = viewName.find('_');
    if (first == std::string::npos)
        return {};
    int number = 0;
    const char* const end = viewName.data() + first;
    // The whole part before the underscore must be a number. 12a_Shop stops at the a, _Shop has no
    // digits and a number too large for an int fails; each gives an empty result.
    if (const auto read = std::from_chars(viewName.data(), end, number); read.ec != std::errc() || read.ptr != end)
        return {};
    return {number, viewName.substr(viewName.rfind('_') + 1)};
}
ScreenName SplitViewConfig(const Engine::Ref<ViewConfig>& view) {
    return view ? SplitViewConfig(view->Name()) : ScreenName();
}

std::string GetScreenNumbersBefore(int count) {
    const auto ui = UIManager::Instance();
    std::string numbers;
    if (!ui)
        return numbers;
    // Each number is put in front of those before it, which turns the order round: screens
    // returned as 7, 4, 2 become 2,4,7.
    for (const auto& view : ui->NavigationManager().GetLastVisitedScreens(count))
        numbers = std::to_string(SplitViewConfig(view).Number) + (numbers.empty() ? "" : "," + numbers);
    return numbers;
}

std::string GetCurrencyTypeDescription(CurrencyType currency) {
    const std::string name = Engine::NameOf(Engine::EnumInfoOf<CurrencyType>(), static_cast<std::int32_t>(currency));
    // Coins of an event differ from season to season, so they get the ID of its time slot: s5 adds
    // .s5 to the name. The running season is asked first, then the last active one; without a time
    // slot the plain name remains.
    if (currency != CurrencyType::EventCoins)
        return name;
    const SeasonHuntManager& seasons = AppManagers::SeasonHunt();
    const Data::SeasonHuntData* season = seasons.CurrentSeasonHunt ? seasons.CurrentSeasonHunt->Data : nullptr;
    if (!season)
        season = seasons.GetLastActiveSeasonHunt();
    return season && season->TimeSlot ? name + "." + season->TimeSlot->ID : name;
}

std::string GetAnalyticsProductTypeDescription(const Data::ProductData& product) {
    using Data::ProductType;
    const Data::RewardItemData* const item = product.GetMainItem();
    const std::string id = item ? item->ID : "";
    switch (product.ProductType) {
        case ProductType::CurrencyPack:
            return "Consumable";
        case ProductType::Character:
            return CharacterOutfitIdentifier::FromID(id).IsDefault() ? "Character" : "Outfit";
        // A product without a main item has an empty id, which holds no dot and so counts as a
        // Board. An id like x.default is a Board too, and x.speed a BoardAbility.
        case ProductType::Hoverboard:
            // One that ends in a dot names an upgrade, though an empty one.
            return id.find('.') == std::string::npos || id.ends_with(".default") ? "Board" : "BoardAbility";
        default:
            return Engine::NameOf(Engine::EnumInfoOf<ProductType>(), static_cast<std::int32_t>(product.ProductType));
    }
}

}  // namespace QARVO::Dunrail::Meta
