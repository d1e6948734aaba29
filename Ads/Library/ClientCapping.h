#pragma once

#include "Ads/Library/Statuses.h"
#include "Engine/DataObject.h"

#include <vector>

namespace QARVO::Ads::Conditionals {

/// A reason of the game's own not to show ads. Each kind reads what it needs from the game itself.
class ClientCappingConditional : public Engine::DataObject {
public:
    virtual bool IsPlacementCapped() = 0;
};

struct PlacementConditionalEntry {
    std::string _placementName;
    Engine::Ref<ClientCappingConditional> _conditional;

    const std::string& PlacementName() const { return _placementName; }
    const Engine::Ref<ClientCappingConditional>& Conditional() const { return _conditional; }
};

/// Which placements the game itself doesn't show just now.
class ClientCappingConditionalList final : public Engine::DataObject {
public:
    /// By the placement's own condition, whatever the kind of ad, and by those of all ads of the kind.
    bool IsPlacementCapped(AdUnit adUnit, std::string_view placementName) const;

    Engine::Ref<ClientCappingConditional> ConditionalForPlacement(std::string_view placement) const;  // or none
    bool ContainsEntryForPlacement(std::string_view placementName) const {
        return ConditionalForPlacement(placementName).Get() != nullptr;
    }
    bool ContainsEntryForAdUnit(AdUnit unit, std::string_view conditionalTypeName) const;

private:
    friend void Describe(Engine::TypeBuilder<ClientCappingConditionalList>& type);
    using Conditionals = std::vector<Engine::Ref<ClientCappingConditional>>;
    const Conditionals& Of(AdUnit unit) const;

    std::vector<PlacementConditionalEntry> _placementConditionals;
    Conditionals _rewardedAdConditionals;
    Conditionals _interstitialConditionals;
};

}  // namespace QARVO::Ads::Conditionals
