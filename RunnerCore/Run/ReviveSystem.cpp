/*
 * Runs the offer to go on after a crash: its price in keys, a bonus drawn by weight, a hint about
 * a near milestone, and the clearing of the way ahead. Reset and Refresh prepare the state; at a
 * crash the bonus is chosen before the hint, whose chance depends on HasBonus. A revive passes
 * through OnRevivedWithCurrency or OnRevivedWithAd, which share OnRevived, and then ClearArea and
 * ActivateReviveBonus. The count of revives steers the bonus, the hint and the report in
 * OnRunEnded.
 */
#include "RunnerCore/Run/ReviveSystem.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "Backend/Friends/LeaderboardsManager.h"
#include "Engine/Platform/Format.h"
#include "Engine/Random.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Physics/Layers.h"
#include "Foundation/Variables/Variables.h"
#include "GameData/GameDataManager.h"
#include "Meta/LiveOps/LiveEventsManager.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Character/Entities/EntityType.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Powers/BoosterSystem.h"
#include "RunnerCore/Track/Entities/DunrailEntity.h"

#include <algorithm>

namespace QARVO::Dunrail {

// Compared with the Id of a bonus record, so it must match the data exactly, or a maxed score
// booster stays in the draw.
static const std::string ScoreBoosterId = "scoreBooster";
static const std::string LiveEventId = "reviveWithBonus";

// An unknown id gives an index equal to the number of ids, which fails the bounds check and
// returns null. The shorter list sets the bound: with 3 ids and 2 channels, the third id has no
// channel either.
Common::EventChannel* StringsToEventChannels::GetEventChannel(const std::string& id) const {
    const auto found = std::find(_ids.begin(), _ids.end(), id);
    const auto index = static_cast<std::size_t>(found - _ids.begin());
    return index < std::min(_ids.size(), _eventChannels.size()) ? _eventChannels[index].Get() : nullptr;
}
bool StringsToEventChannels::TryInvokeEvent(const std::string& id) const {
    Common::EventChannel* channel = GetEventChannel(id);
    if (channel)
        channel->Raise();
    return channel != nullptr;
}
// Both lists grow together, since a pair is held together by its index alone.
void StringsToEventChannels::AddBinding() {
    _ids.emplace_back();
    _eventChannels.emplace_back();
}
void StringsToEventChannels::RemoveBindingAtIndex(int index) {
    // The bound is the shorter list, so neither erase can run past its end.
    if (index < 0 || index >= static_cast<int>(std::min(_ids.size(), _eventChannels.size())))
        return;
    _ids.erase(_ids.begin() + index);
    _eventChannels.erase(_eventChannels.begin() + index);
}
void StringsToEventChannels::ClearBindings() {
    _ids.clear();
    _eventChannels.clear();
}

std::int64_t ReviveScoreMilestoneInfo::GetValue() const {
    // Clamped at 0 so that a passed milestone is not mistaken for the unknown -1: a milestone of
    // 5000 gives 800 at 4200 points, and 0 at 5100.
    return NextMilestone && PlayerMetaPlayer ? std::max<std::int64_t>(0, NextMilestone->Score - PlayerHighScore) : -1;
}

// HasHint compares pointers, so "no hint" has to be this one shared object. As a local static it
// is built on first use, in time for the member initializer in the header.
const std::shared_ptr<const ReviveHintInfo>& ReviveSystem::NoHint() {
    static const std::shared_ptr<const Dunrail::ReviveHintInfo> none = std::make_shared<NoneHintInfo>();
    return none;
}

int ReviveSystem::ReviveCost() const { return _currentReviveCost->Value(); }

bool ReviveSystem::IsOfferedForKeys() const {
    // Both limits are inclusive. With a base cost of 1, a multiplier of 2 and a cap of 4, the
    // offers at 1, 2 and 4 keys stand, and the one at 8 does not.
    const auto& costs = Meta::GameDataManager::Instance().RunConfiguration()->ReviveCosts;
    return ReviveCost() <= costs.KeyCostCap &&
           Meta::ProfileManager::Current()->Stats.CurrentRun() >= costs.FirstAllowedRunForKeysRevive;
}

// Undoes what the last run changed, including the multiplied key price. The live event's data is
// left to Refresh, and the hint stays until SelectReviveHint replaces it.
void ReviveSystem::Reset() {
    _currentReviveCost->SetValue(Meta::GameDataManager::Instance().RunConfiguration()->ReviveCosts.BaseKeyCost);
    _reviveWithAdsCount->SetValue(0);
    _bonusData.reset();
    _revivesThisRun = 0;
    _reviveCountCheckIndex = 0;
}
void ReviveSystem::Refresh() {
    const auto* data = Meta::AppManagers::LiveEvents().GetReviveWithBonusData(LiveEventId);
    // Copied, so nothing here hangs on the manager's pointer. Null empties the optional, which
    // stops the bonus draw and makes both timing overrides 0.
    _reviveWithBonusData = data ? std::optional(*data) : std::nullopt;
}

/// After many runs without a revive each crash brings the offer; before that, only the listed ones do.
bool ReviveSystem::IsBonusDue() {
    // The caller must have checked _reviveWithBonusData, which is dereferenced here without a
    // test.
    const Meta::ProfileModel* profile = Meta::ProfileManager::Current();
    if (profile && profile->Revive.RunsWithoutReviving >= _reviveWithBonusData->UnrevivedRunsBeforeBonusOffer)
        return true;
    const auto& numbers = _reviveWithBonusData->BonusOfferAppearsAtReviveNumbers;
    // The index moves on only after a match, so the numbers must ascend, and asking twice in one
    // crash would use up an entry. With {0, 2}, the first crash matches, the one after a single
    // revive does not, and the one after two revives does.
    const auto index = static_cast<std::size_t>(_reviveCountCheckIndex);
    if (index >= numbers.size() || numbers[index] != _revivesThisRun)
        return false;
    ++_reviveCountCheckIndex;
    return true;
}

void ReviveSystem::SelectReviveBonus() {
    if (!_reviveWithBonusData || !IsBonusDue())
        return;
    // Both passes below use this same test; otherwise the sum would not fit the weights that are
    // walked through.
    const auto isCandidate = [this](const Meta::Data::ReviveBonusData& bonus) {
        return bonus.Id != ScoreBoosterId || !_boosterSystem->ScoreBoosterMaxed();
    };
    float sum = 0.0f;
    for (const auto& bonus : _reviveWithBonusData->Bonuses)
        if (isCandidate(bonus))
            sum += static_cast<float>(bonus.Weight);
    // The draw falls into one stretch of the summed weights. With weights 1, 3 and 6 and a draw of
    // 3.5, the running total goes 1, then 4, and the second bonus wins. A weight of 0 never wins,
    // and without candidates nothing is chosen.
    const float drawn = Engine::Random::Range(0.0f, sum);
    float total = 0.0f;
    for (const auto& bonus : _reviveWithBonusData->Bonuses) {
        if (!isCandidate(bonus))
            continue;
        total += static_cast<float>(bonus.Weight);
        if (drawn < total) {
            _bonusData = bonus;
            return;
        }
    }
}

void ReviveSystem::SelectReviveHint() {
    // Set first, so that each early return below leaves a valid object for ReviveHintInfo() to
    // dereference.
    _reviveHintInfo = NoHint();
    const auto& hints = Meta::GameDataManager::Instance().RunConfiguration()->HintsConfiguration;
    auto& coreRunner = Meta::AppManagers::CoreRunner();
    const Milestone* next = hints && hints->ReviveHintsEnabled ? coreRunner.GetNextMilestone() : nullptr;
    if (!next || next->MilestoneType == MilestoneType::None)
        return;
    // Any type other than Challenge is treated as a high score from here on.
    const bool isChallenge = next->MilestoneType == MilestoneType::Challenge;
    const auto* hint = hints->GetByType(isChallenge ? Meta::Data::ReviveHintType::DailyChallenge
                                                    : Meta::Data::ReviveHintType::HighScore);
    // The hint stays if the drawn value is not above its chance: at 0.3, a draw of 0.25 shows it
    // and 0.4 does not. HasBonus() is read here, so the bonus must be settled by now.
    if (!hint || hint->GetHintActivationChance(HasBonus(), _revivesThisRun) < Engine::Random::Value())
        return;

    const std::int64_t points = coreRunner.RunSessionData().PointsEarned();
    if (isChallenge) {
        auto info = std::make_shared<DailyChallengeMilestoneInfo>();
        info->ScoreAtDeath = points;
        info->ScoreForNextLockedReward = next->Score;
        info->PlayerMetaPlayer = Meta::AppManagers::Leaderboards().GetMe();
        info->HeaderText = LocalizationHelper::GetReviveCommunicationText("header");
        // The text shows the same difference that GetValue returns: 10000 for the reward and 9400
        // points leave 600.
        info->DescriptionText =
            Meta::AppManagers::Localization().FormatString("ui.reviveCommunication.descriptionDailyChallenge",
                                                           LocalizationHelper::ToFormattedNumber(next->Score - points));
        info->HintData = *hint;
        _reviveHintInfo = std::move(info);
    } else {
        auto info = std::make_shared<ReviveScoreMilestoneInfo>();
        info->PlayerHighScore = points;
        // A copy, so the hint keeps its milestone whatever the manager's pointer refers to later.
        info->NextMilestone = *next;
        info->PlayerMetaPlayer = Meta::AppManagers::Leaderboards().GetMe();
        info->HeaderText = LocalizationHelper::GetString(hint->MilestoneReachedHeadlineTextKey);
        info->DescriptionText = LocalizationHelper::GetString(hint->MilestoneReachedDescritionTextKey);
        info->HintData = *hint;
        _reviveHintInfo = std::move(info);
    }
}

void ReviveSystem::OnRevivedWithCurrency() {
    const int factor = Meta::GameDataManager::Instance().RunConfiguration()->ReviveCosts.KeyCostMultiplier;
    // Raises the price of the next revive, so the price to be paid has to be read before this
    // call: 2 keys with a multiplier of 2 become 4.
    _currentReviveCost->SetValue(_currentReviveCost->Value() * factor);
    ClearReviveBonus();  // it comes with ads only
    OnRevived();
}
// Leaves the key price as it is and keeps the bonus, which ActivateReviveBonus hands out later.
void ReviveSystem::OnRevivedWithAd() {
    _reviveWithAdsCount->SetValue(_reviveWithAdsCount->Value() + 1);
    OnRevived();
}
void ReviveSystem::OnRevived() {
    if (Meta::ProfileModel* profile = Meta::ProfileManager::Current()) {
        profile->Revive.ResetRunsWithoutReviving();
        profile->Revive.ResetNumberOfIgnoredReviveBonuses();
    }
    // Counted even without a profile, since the bonus, the hint and OnRunEnded all read it.
    ++_revivesThisRun;
}

void ReviveSystem::ClearArea(Engine::Vec3 position) {
    const CharacterInfo& character = *_mainCharacterSystem->MainCharacter();
    // The faster the runner, the longer the stretch: a modifier of 1.5 turns 250 units into 375.
    const float length = character.Motor()->SpeedModifier() * static_cast<float>(_cleanupDistance);
    // A runner who fell off a gate's edge stands on it: it must stay below him.
    const bool sparesGates =
        character.Stumble()->LastDeathCause.Type == DeathCauseType::Boundary && IsAboveGate(position);
    // The mask ~0 takes in all layers; the choice is made by entity type below.
    auto cleared = DunrailEntityHelper::FindEntitiesWithinBox(position, length, ~0);
    std::erase_if(cleared, [&](const Engine::Ref<DunrailEntity>& entity) {
        const auto type = entity->GetEntityType();
        return !type || !type->ShouldClearOnRevive() || (sparesGates && type == _gateEntityType);
    });
    // Done before the signal and the loop, so that listeners hear of linked entities too and they
    // are disabled with the rest.
    DunrailEntityHelper::AddLinkedEntities(cleared);
    OnClearing.Raise(cleared);
    for (const auto& entity : cleared)
        entity->Disable();
}
bool ReviveSystem::IsAboveGate(Engine::Vec3 position) const {
    const int ground = Common::Layers::Environment.Mask() | Common::Layers::UpperFloor.Mask();
    const auto below = DunrailEntityHelper::FindEntitiesInDirection(position, {0.0f, -1.0f, 0.0f}, 50.0f, ground);
    // Only the first entity found counts. The test for a type keeps an entity without one from
    // matching a gate type that was not set.
    return !below.empty() && below[0]->GetEntityType() && below[0]->GetEntityType() == _gateEntityType;
}

void ReviveSystem::ActivateReviveBonus() {
    // The offer is emptied before the event goes out, so it is given once at most, and a listener
    // that asks HasBonus gets no. An id without a channel is used up silently.
    if (const auto bonus = std::exchange(_bonusData, std::nullopt))
        _bonusIdsToEventChannels.TryInvokeEvent(bonus->Id);
}
void ReviveSystem::OnRunEnded() {
    // With no revive in this run, a bonus that is still set is one the player was offered and
    // left.
    if (_reviveWithBonusData && _revivesThisRun == 0)
        Meta::AppManagers::CoreRunner().ProcessReviveAfterRun(
            0, HasBonus(), _reviveWithBonusData->MaxAmountOfIgnoresBeforeUnrevivedReset);
}

void Describe(Engine::TypeBuilder<StringsToEventChannels>& type) {
    type.Field<&StringsToEventChannels::_ids>().Field<&StringsToEventChannels::_eventChannels>();
}
static const Engine::Described<StringsToEventChannels> stringsToEventChannels;

// Lists just the members set in content; the state of a run is left out and starts from the
// defaults in the header.
void Describe(Engine::TypeBuilder<ReviveSystem>& type) {
    type.Base<Common::DataAssetSystem>()
        .Field<&ReviveSystem::_cleanupDistance>()
        .Field<&ReviveSystem::_mainCharacterSystem>()
        .Field<&ReviveSystem::_boosterSystem>()
        .Field<&ReviveSystem::_currentReviveCost>()
        .Field<&ReviveSystem::_reviveWithAdsCount>()
        .Field<&ReviveSystem::_gateEntityType>()
        .Field<&ReviveSystem::_bonusIdsToEventChannels>();
}
static const Engine::Described<ReviveSystem> reviveSystem;

}  // namespace QARVO::Dunrail
