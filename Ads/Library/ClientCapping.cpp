/*
 * Answers whether the game itself holds back an ad just now. IsPlacementCapped asks the
 * placement's own condition first and then the conditions for that kind of ad, which Of selects; a
 * single yes is enough. Nothing is cached, so the answer can change from one call to the next. The
 * lists are private and have no setters: the descriptions at the end are what expose them to the
 * engine.
 */
#include "Ads/Library/ClientCapping.h"

#include "Engine/Types.h"

namespace QARVO::Ads::Conditionals {

// The name must match exactly, and the first of several entries with the same name wins. An entry
// without a condition gives null, just as an unknown placement does.
Engine::Ref<ClientCappingConditional> ClientCappingConditionalList::ConditionalForPlacement(
    std::string_view placement) const {
    const auto entry = std::ranges::find(_placementConditionals, placement, &PlacementConditionalEntry::_placementName);
    return entry == _placementConditionals.end() ? nullptr : entry->_conditional;
}

const ClientCappingConditionalList::Conditionals& ClientCappingConditionalList::Of(AdUnit unit) const {
    // A reference is returned, so the empty list for other ad units has to outlive the call.
    static const Conditionals none;
    return unit == AdUnit::RewardedAd     ? _rewardedAdConditionals
           : unit == AdUnit::Interstitial ? _interstitialConditionals
                                          : none;
}

bool ClientCappingConditionalList::IsPlacementCapped(AdUnit adUnit, std::string_view placementName) const {
    if (const auto own = ConditionalForPlacement(placementName); own && own->IsPlacementCapped())
        return true;
    // Empty slots are skipped, and the search stops at the first condition that caps.
    return std::ranges::any_of(Of(adUnit), [](const auto& each) { return each && each->IsPlacementCapped(); });
}

bool ClientCappingConditionalList::ContainsEntryForAdUnit(AdUnit unit, std::string_view conditionalTypeName) const {
    return std::ranges::any_of(Of(unit),
                               [&](const auto& each) { return each && each->Type().name == conditionalTypeName; });
}

static void Describe(Engine::TypeBuilder<PlacementConditionalEntry>& type) {
    type.Field<&PlacementConditionalEntry::_placementName>().Field<&PlacementConditionalEntry::_conditional>();
}
static void Describe(Engine::TypeBuilder<ClientCappingConditional>& type) { type.Base<Engine::DataObject>(); }
void Describe(Engine::TypeBuilder<ClientCappingConditionalList>& type) {
    type.Base<Engine::DataObject>()
        .Field<&ClientCappingConditionalList::_placementConditionals>()
        .Field<&ClientCappingConditionalList::_rewardedAdConditionals>()
        .Field<&ClientCappingConditionalList::_interstitialConditionals>();
}
static const Engine::Described<PlacementConditionalEntry> entry;
static const Engine::Described<ClientCappingConditional> conditional;
static const Engine::Described<ClientCappingConditionalList> clientCappingConditionalList;

}  // namespace QARVO::Ads::Conditionals
