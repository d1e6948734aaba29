/*
 * Declares the stored record of reward pop-ups, whose counts and times change together through
 * NotifyPopupShown and ResetDailyCap.
 */
#pragma once

#include "Engine/OrderedMap.h"
#include "Profile/ModelBase.h"

#include <string>

namespace QARVO::Dunrail::Meta {

/// How often pop-ups with a reward were shown, altogether and today.
class RewardedPopupModel final : public ModelBase {
public:
    bool IsSystemActive = false;
    Engine::OrderedMap<std::string, int> PopupsShownLifetime;
    Engine::OrderedMap<std::string, int> PopupsShownToday;
    // Equals the sum of PopupsShownToday as long as both are changed only through the two methods
    // below.
    int TotalPopupsShownToday = 0;
    Engine::DateTime LastCapReset;
    Engine::DateTime LastTimeShown;
    Engine::DateTime LastTimeOfflineEarningsGiven;

    std::string_view Identifier() const override { return "rewardedPopups"; }

    void NotifyPopupShown(const std::string& popupId, Engine::DateTime time);
    void ResetDailyCap(Engine::DateTime time);
    // Works one way: it can switch the system on, but not off.
    void SetIsSystemActive() { Set(IsSystemActive, true); }
};
void Describe(Engine::TypeBuilder<RewardedPopupModel>& type);

}  // namespace QARVO::Dunrail::Meta
