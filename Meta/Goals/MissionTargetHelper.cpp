/*
 * Turns game events into calls of Notify and Reset, which raise the two signals that mission
 * progress is built on. Initialize hooks lambdas and member handlers to event channels, to the
 * run's points and to the current profile, and keeps all their handles in one list. Other handlers
 * are reached by the operation names given in Describe, with a target passed as text where one
 * operation serves several. Handlers keep no count of a mission's progress: they pass on amounts
 * as they occur. Only the run clock carries state from call to call, so that it can report whole
 * seconds.
 */
#include "Meta/Goals/MissionTargetHelper.h"

#include "App/AppManagers.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/EnumNames.h"
#include "Engine/Platform/Log.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Presentation/Character/CharacterGraphicsController.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/DeathCause.h"
#include "RunnerCore/Character/Entities/EntityType.h"
#include "RunnerCore/Character/MainCharacterSystem.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace QARVO::Dunrail::Meta {

// Starts the clock at zero and drops earlier handles before it subscribes, so a second call does
// not leave two sets of handles that would count each event twice.
void MissionTargetHelper::Initialize() {
    _runTimeTotal = 0.0;
    _runTimeValue = 0;
    _subscriptions.clear();
    // Binds one channel to one fixed target. The channel carries no value, so each event counts as
    // one.
    const auto count = [this](const Channel& channel, MissionTarget target, bool isPowerup = false) {
        _subscriptions.push_back(
            Common::Subscribe(channel, {this, [this, target, isPowerup] { PickUp(target, isPowerup); }}));
    };
    count(_doubleScorePickedEvent, MissionTarget::PickupScoreMultiplers, true);
    count(_jetpackPickedEvent, MissionTarget::PickupJetpacks, true);
    // One key event feeds two targets through two subscriptions, because a mission may ask for
    // either of them.
    count(_keyPickedEvent, MissionTarget::PickupKeys);
    count(_keyPickedEvent, MissionTarget::CollectKeys);
    count(_magnetPickedEvent, MissionTarget::PickupMagnets, true);
    count(_mysteryBoxPickedEvent, MissionTarget::PickupMysteryBoxes);
    count(_pogoStickPickedEvent, MissionTarget::PickupPogoSticks, true);
    count(_sneakersPickedEvent, MissionTarget::PickupSneakers, true);
    count(_wordTokenPickedEvent, MissionTarget::PickupWordTokens);
    count(_wordHuntCompleted, MissionTarget::CompleteWords);
    count(_missionSkipped, MissionTarget::SkipMissions);
    count(_blockerPassed, MissionTarget::DodgeBarriers);

    // Takes a lambda as well as a pointer to a member function, since both are passed on unchanged
    // with this object as the owner.
    const auto listen = [this](auto& source, auto reaction) {
        _subscriptions.push_back(source.Subscribe({this, reaction}));
    };
    using Self = MissionTargetHelper;
    // The channel is dereferenced to subscribe to it, so one that is not set must be passed over
    // here.
    if (_coinsCollectedEvent)
        listen(*_coinsCollectedEvent, &Self::HandleCoinsCollected);
    listen(AppManagers::CoreRunner().RunSessionData().OnPointsChanged, &Self::OnRunPointsChanged);
    // These three follow the profile that is current at this moment. Without one, spending, high
    // scores and challenges report nothing.
    if (ProfileModel* const profile = ProfileManager::Current()) {
        listen(profile->Wallet.OnCurrencyUpdated, &Self::HandleCurrencyUpdated);
        listen(profile->Stats.OnHighScoreChanged, [this](std::int64_t) { Notify(MissionTarget::BeatHighScore, 1); });
        listen(profile->Challenge.OnChallengeUpdated, &Self::HandleChallengeUpdated);
    }
}

void MissionTargetHelper::HandleVariable(int amount, MissionTarget increase, MissionTarget decrease) {
    // Targets take positive amounts, so the sign only picks the target: a change of -50 coins
    // becomes SpendCoins with 50. A change of 0 goes to the decrease target with 0.
    Notify(amount > 0 ? increase : decrease, std::abs(amount));
}

// In runs

void MissionTargetHelper::PickUp(MissionTarget target, bool isPowerup) {
    Notify(target, 1);
    // A powerup is told twice, once under its own target and once under the general one, so a
    // single magnet can advance two missions.
    if (isPowerup)
        Notify(MissionTarget::PickupPowerups, 1);
}
void MissionTargetHelper::HandleCoinsCollected(int coins) {
    Notify(MissionTarget::PickupCoins, coins);
    Notify(MissionTarget::CollectCoins, coins);
}
void MissionTargetHelper::OnRunPointsChanged() {
    // The signal brings no amount, so the gain is the difference of the two totals: from 120 to
    // 135 points gives 15. An equal or lower total raises nothing.
    const RunSessionData& run = AppManagers::CoreRunner().RunSessionData();
    if (const int more = run.PointsEarned() - run.PrevPointsEarned(); more > 0)
        Notify(MissionTarget::CollectScore, more);
}
void MissionTargetHelper::HandleRunTime(float delta) {
    // Frame times are added up as double, because many small float additions would drift over a
    // long run.
    _runTimeTotal += static_cast<double>(delta);
    const int whole = static_cast<int>(std::floor(_runTimeTotal));
    // The exchange stores the new whole second and hands back the old one, so each second is told
    // once. With 2 told, a step from 2.9 to 3.1 reports 3 - 2 = 1, and a long frame that ends at
    // 5.2 reports 3.
    if (whole > _runTimeValue)
        Notify(MissionTarget::StayInLane, whole - std::exchange(_runTimeValue, whole));
}

void MissionTargetHelper::HandleCharacterJump(JumpEventData jump) {
    if (jump.IsUserTriggeredJump)
        Notify(MissionTarget::Jump, 1);
}
/// Types are compared by name: content may have several of one name.
static bool IsCalled(const Engine::Ref<EntityType>& type, const Engine::Ref<EntityType>& other) {
    // Two empty references do not match, so a type left unset never claims a stumble whose cause
    // has no type.
    return type && other && type->Name() == other->Name();
}
void MissionTargetHelper::HandleCharacterLand() {
    // The call brings no surface with it, so the graphics controller is asked at the moment of
    // landing.
    if (_mainCharacterSystem->MainCharacter()->Graphics()->LandedOnTrain())
        Notify(MissionTarget::BoardTrain, 1);
}
void MissionTargetHelper::HandleCharacterStumble(DeathCause cause) {
    // The pairs hold references to the fields, so no type reference is copied. Bushes and power
    // boxes share one target, as do standing and moving trains.
    const std::pair<const Entity&, MissionTarget> targets[] = {
        {_barrierType, MissionTarget::StumbleIntoBarriers}, {_bushType, MissionTarget::StumbleIntoBushes},
        {_powerBoxType, MissionTarget::StumbleIntoBushes},  {_lightType, MissionTarget::StumbleIntoLights},
        {_trainType, MissionTarget::StumbleIntoTrains},     {_movingTrainType, MissionTarget::StumbleIntoTrains}};
    // The first match ends the search, so one stumble counts for one target at most. A cause
    // outside the table counts for nothing.
    for (const auto& [type, target] : targets)
        if (IsCalled(type, cause.EntityType))
            return Notify(target, 1);
}

// Of two values in one text: an operation that content wires takes a single one.

static MissionTarget TargetIn(const std::string& text) {
    // Without a comma, find gives npos and substr returns the whole text, so a bare target name
    // works too.
    const auto* const entry = Engine::EnumInfoOf<MissionTarget>().Find(text.substr(0, text.find(',')));
    if (!entry)
        Engine::LogError("There is no mission target \"" + text + "\".");
    // An unknown name becomes None, which Notify drops, so a typing error in content is logged and
    // advances no target of its own.
    return entry ? static_cast<MissionTarget>(entry->value) : MissionTarget::None;
}
void MissionTargetHelper::HandlePickup(std::string targetAndPowerup) {
    // The ending must match to the letter: "PickupMagnets,true" is a powerup, while
    // "PickupMagnets, true" with a space is not.
    PickUp(TargetIn(targetAndPowerup), targetAndPowerup.ends_with(",true"));
}
void MissionTargetHelper::HandleEvent(std::string targetAndAmount) {
    const std::size_t comma = targetAndAmount.find(',');
    // The amount starts one past the comma: in "JumpTrains,3" the comma is at 10, so atoi reads
    // from 11 and gives 3. Without a comma the amount is 1, and text that is no number gives 0.
    Notify(TargetIn(targetAndAmount),
           comma == targetAndAmount.npos ? 1 : std::atoi(targetAndAmount.c_str() + comma + 1));
}

// Outside of runs

void MissionTargetHelper::HandleCurrencyUpdated(const Currency& currency, int change, RewardOrigin origin) {
    // Coins paid to skip a mission must not advance a mission that asks the player to spend coins.
    if (origin == RewardOrigin::MissionSkip)
        return;
    using enum MissionTarget;
    switch (currency.CurrencyType) {
        case CurrencyType::Coins:
            return HandleVariable(change, CollectCoins, SpendCoins);
        case CurrencyType::Keys:
            return HandleVariable(change, CollectKeys, SpendKeys);
        case CurrencyType::Hoverboards:
            return HandleVariable(change, CollectHoverboards, SpendHoverboards);
        case CurrencyType::HeadStarts:
            return HandleVariable(change, CollectHeadstarts, SpendHeadstarts);
        case CurrencyType::ScoreBoosters:
            return HandleVariable(change, CollectScoreBoosters, SpendScoreBoosters);
        default:
            // Other currencies have no pair of targets.
            return;
    }
}

void MissionTargetHelper::HandleChallengeUpdated(RewardState state) {
    // The signal also comes for other states, and only a claim is progress.
    if (state != RewardState::Claimed)
        return;
    Notify(MissionTarget::DailyChallengeClaim, 1);
    const auto challenge = ProfileManager::Current()->Challenge.DefaultChallengeState();
    // The claim just made is tested along with the others, so the last one raises both targets,
    // the claim first. An empty list also passes all_of.
    if (challenge &&
        std::ranges::all_of(challenge->RewardStates, [](RewardState each) { return each == RewardState::Claimed; }))
        Notify(MissionTarget::DailyChallengeComplete, 1);
}

// The texts given to Operation are the names that content is wired by, so renaming one here means
// changing that content as well. The two types marked MayBeNone may stay empty, which IsCalled
// allows for.
void Describe(Engine::TypeBuilder<MissionTargetHelper>& type) {
    using Self = MissionTargetHelper;
    type.Base<Common::DataAssetSystem>()
        .Field<&Self::_mainCharacterSystem>()
        .Field<&Self::_coinsCollectedEvent>()
        .Field<&Self::_doubleScorePickedEvent>()
        .Field<&Self::_jetpackPickedEvent>()
        .Field<&Self::_keyPickedEvent>()
        .Field<&Self::_magnetPickedEvent>()
        .Field<&Self::_mysteryBoxPickedEvent>()
        .Field<&Self::_pogoStickPickedEvent>()
        .Field<&Self::_sneakersPickedEvent>()
        .Field<&Self::_wordTokenPickedEvent>()
        .Field<&Self::_wordHuntCompleted>()
        .Field<&Self::_missionSkipped>()
        .Field<&Self::_blockerPassed>()
        .Field<&Self::_barrierType>()
        .Field<&Self::_bushType>()
        .Field<&Self::_lightType>(Engine::MayBeNone())
        .Field<&Self::_trainType>()
        .Field<&Self::_movingTrainType>()
        .Field<&Self::_powerBoxType>(Engine::MayBeNone())
        .Operation("HandleCharacterJump", &Self::HandleCharacterJump)
        .Operation("HandleCharacterRoll", &Self::HandleCharacterRoll)
        .Operation("HandleCharacterLand", &Self::HandleCharacterLand)
        .Operation("HandleCharacterStumble", &Self::HandleCharacterStumble)
        .Operation("HandleCharacterChangedLane", &Self::HandleCharacterChangedLane)
        .Operation("HandlePickup", &Self::HandlePickup)
        .Operation("HandleEvent", &Self::HandleEvent);
}
static const Engine::Described<MissionTargetHelper> missionTargetHelper;

}  // namespace QARVO::Dunrail::Meta
