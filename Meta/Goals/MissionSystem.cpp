/*
 * Connects the sources of mission progress with the missions manager. Initialize subscribes to the
 * shop, to the two helpers and to the channels of the run. Target updates are passed on together
 * with the condition helper, so conditions can be checked as they are at that moment. The start of
 * a run notes the time and resets the conditions; its end is reported differently for a death and
 * for quitting.
 */
#include "Meta/Goals/MissionSystem.h"

#include "App/AppManagers.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "GameData/Records/Products.h"
#include "Meta/Economy/RewardsManager.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/Goals/MissionConditionHelper.h"
#include "Meta/Goals/MissionTargetHelper.h"
#include "Meta/Goals/MissionsManager.h"

namespace QARVO::Dunrail::Meta {

void MissionSystem::Initialize() {
    MissionsManager& missions = AppManagers::Missions();
    // Without this a second call would subscribe twice and count everything double.
    _subscriptions.clear();
    const auto listen = [this](auto& source, auto reaction) {
        _subscriptions.push_back(source.Subscribe({this, reaction}));
    };
    listen(AppManagers::Shop().PurchaseComplete, &MissionSystem::OnPurchaseComplete);
    // The manager is captured by reference, so it has to outlive these subscriptions.
    listen(_missionTargetHelper->TargetUpdate, [this, &missions](MissionTarget target, int amount) {
        missions.OnTargetUpdate(target, amount, *_missionConditionHelper);
    });
    listen(_missionTargetHelper->TargetReset, [&missions](MissionTarget target) { missions.OnTargetReset(target); });
    listen(_missionConditionHelper->ConditionReset,
           [&missions](MissionCondition condition) { missions.OnConditionReset(condition); });
    const auto hear = [this](const Engine::Ref<Common::EventChannel>& channel, auto reaction) {
        _subscriptions.push_back(Common::Subscribe(channel, {this, reaction}));
    };
    hear(_runStarted, &MissionSystem::OnRunStarted);
    // Quitting passes no duration, unlike a death.
    hear(_playerQuitRun, [&missions] { missions.CalculateMissionsStateAfterRun(); });
    hear(_characterDied, &MissionSystem::OnPlayerDied);
}

void MissionSystem::OnRunStarted() {
    _runStartTime = Engine::Time::Now();
    // The conditions are fresh before the missions are cleared for the run.
    _missionConditionHelper->ResetConditions();
    AppManagers::Missions().ClearMissionsBeforeRun();
}
void MissionSystem::OnPlayerDied() {
    // Passes the length of the run: started at 100 and died at 145 gives 45 seconds.
    AppManagers::Missions().CalculateMissionsAfterDied(Engine::Time::Since(_runStartTime));
}

void MissionSystem::OnPurchaseComplete(const Data::ProductData* product) {
    // Only loot boxes that are paid for count as bought.
    if (product->ProductType != Data::ProductType::LootBox || product->IsFree())
        return;
    // One update for each matching item, with its Value as the amount: a product with 2 mystery
    // boxes and 1 mini box reports 2 and then 1. Other items in it are passed over.
    for (const Data::RewardItemData& item : product->Items)
        if (item.ID == RewardsManager::MysteryBoxId || item.ID == RewardsManager::SuperMysteryBoxId ||
            item.ID == RewardsManager::MiniMysteryBoxId)
            AppManagers::Missions().OnTargetUpdate(MissionTarget::BuyMysteryBox, item.Value, *_missionConditionHelper);
}

// The references that Initialize uses are registered here; a new one needs its own line.
void Describe(Engine::TypeBuilder<MissionSystem>& type) {
    type.Base<Common::DataAssetSystem>()
        .Field<&MissionSystem::_missionTargetHelper>()
        .Field<&MissionSystem::_missionConditionHelper>()
        .Field<&MissionSystem::_runStarted>()
        .Field<&MissionSystem::_playerQuitRun>()
        .Field<&MissionSystem::_characterDied>();
}
static const Engine::Described<MissionSystem> missionSystem;

}  // namespace QARVO::Dunrail::Meta
