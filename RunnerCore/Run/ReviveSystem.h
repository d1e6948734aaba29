#pragma once

#include "Engine/Event.h"
#include "Engine/Math.h"
#include "Foundation/Systems/DataAssetSystem.h"
#include "RunnerCore/Run/ReviveHints.h"

#include <memory>
#include <span>

namespace QARVO::Common {
class EventChannel;
class IntVariable;
}  // namespace QARVO::Common

namespace QARVO::Dunrail {

class BoosterSystem;
class DunrailEntity;
class EntityType;
class MainCharacterSystem;

/// Which channel each id raises.
class StringsToEventChannels {
public:
    Common::EventChannel* GetEventChannel(const std::string& id) const;  // of the first pair with that id
    bool TryInvokeEvent(const std::string& id) const;
    void AddBinding();
    void RemoveBindingAtIndex(int index);
    void ClearBindings();

private:
    friend void Describe(Engine::TypeBuilder<StringsToEventChannels>& type);

    std::vector<std::string> _ids;
    std::vector<Engine::Ref<Common::EventChannel>> _eventChannels;
};

/// What it costs to go on after a crash, what may come with it, and what happens to the obstacles ahead.
class ReviveSystem final : public Common::DataAssetSystem {
public:
    int ReviveCost() const;
    bool IsOfferedForKeys() const;  // also to those who have too few
    bool HasBonus() const { return _bonusData.has_value(); }
    std::string ReviveBonus() const { return _bonusData ? _bonusData->Id : "None"; }
    std::string ReviveBonusLocalizationKey() const { return _bonusData ? _bonusData->LocalizationKey : ""; }
    float ReviveTimeoutOverride() const {
        return _reviveWithBonusData ? _reviveWithBonusData->ReviveTimeoutOverride : 0;
    }
    float ReviveDelayBeforeInputOverride() const {
        return _reviveWithBonusData ? _reviveWithBonusData->ReviveDelayBeforeInputOverride : 0;
    }
    bool HasHint() const { return _reviveHintInfo != NoHint(); }
    const Dunrail::ReviveHintInfo& ReviveHintInfo() const { return *_reviveHintInfo; }

    // In the order of a run.
    void Reset();
    void Refresh();
    void SelectReviveBonus();
    void SelectReviveHint();
    void ClearReviveBonus() { _bonusData.reset(); }
    void OnRevivedWithCurrency();  // after the keys were paid
    void OnRevivedWithAd();
    void ClearArea(Engine::Vec3 position);  // so that a revived runner does not die at once
    void ActivateReviveBonus();
    void OnRunEnded();

    /// What is about to be cleared, while one still sees it.
    Engine::Signal<std::span<const Engine::Ref<DunrailEntity>>> OnClearing;

private:
    friend void Describe(Engine::TypeBuilder<ReviveSystem>& type);

    static const std::shared_ptr<const Dunrail::ReviveHintInfo>& NoHint();
    bool IsBonusDue();
    void OnRevived();
    bool IsAboveGate(Engine::Vec3 position) const;

    // Set in content.
    int _cleanupDistance = 250;  // world units at the speed at which runs begin
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    Engine::Ref<BoosterSystem> _boosterSystem;
    Engine::Ref<Common::IntVariable> _currentReviveCost;
    Engine::Ref<Common::IntVariable> _reviveWithAdsCount;
    Engine::Ref<EntityType> _gateEntityType;
    StringsToEventChannels _bonusIdsToEventChannels;

    std::optional<Meta::Data::ReviveWithBonusData> _reviveWithBonusData;  // of the live event that is happening
    std::optional<Meta::Data::ReviveBonusData> _bonusData;                // offered now
    int _revivesThisRun = 0;
    int _reviveCountCheckIndex = 0;
    std::shared_ptr<const Dunrail::ReviveHintInfo> _reviveHintInfo = NoHint();
};

}  // namespace QARVO::Dunrail
