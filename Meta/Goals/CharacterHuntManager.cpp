/*
 * Leads the player through a list of character names whose letters are collected one by one. The
 * position, as word and letter index, lives in the profile, while the list itself is only in
 * memory and is built from the event's selection. ApplyEventData supplies the list and the event,
 * and Refresh then derives the current word and its badge from the saved position. A picked up
 * letter moves the position on; the last letter of a name also pays the reward and goes to the
 * next name, as a skip does without paying.
 */
#include "Meta/Goals/CharacterHuntManager.h"

#include "App/AppManagers.h"
#include "Engine/Text.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Hunts.h"
#include "GameData/Records/LiveEvents.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Economy/RewardsManager.h"
#include "Meta/LiveOps/LiveEventsManager.h"
#include "Profile/ProfileManager.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

// Falls back to one static, default-made object while there is no hunt data, so callers get a
// valid reference without checking.
static const Data::CharacterHuntData& CharacterHuntRules() {
    static const Data::CharacterHuntData none;
    Data::HuntData* const hunts = GameDataManager::Instance().Hunts();
    return hunts ? hunts->CharacterHunt : none;
}
static CharacterHuntModel& SavedCharacterHunt() { return ProfileManager::Current()->CharacterHunt; }

// Gives 0 without a profile, so the hunt can be asked before one is loaded.
int CharacterHuntInstanceData::CurrentLetterIndex() const {
    return ProfileManager::Current() ? SavedCharacterHunt().CurrentLetterIndex : 0;
}

void CharacterHuntManager::Initialize() {
    GameDataManager::Instance().OnGameDataProcessed.Add({this, &CharacterHuntManager::Refresh});
    AppManagers::Profiles().OnProfileLoaded.Add({this, &CharacterHuntManager::Refresh});
}

void CharacterHuntManager::ApplyEventData(const Data::CharacterSetSelectionData* selection,
                                          const TimeSlotStatus& status, const std::string& eventId) {
    if (!ProfileManager::Current())
        return;
    // Only the day counts: two starts on the same date are the same event, even at different
    // hours.
    const Engine::DateTime start = status.StartTime.Date();
    CharacterHuntModel& model = SavedCharacterHunt();
    const bool isNew = !model.IsOf(start);
    // Another event starts from the first name and also drops rewards still waiting from the one
    // before.
    if (isNew) {
        model.CurrentEventStart = start;
        model.CurrentWordIndex = 0;
        model.CurrentLetterIndex = 0;
        model.HasCompletedPreviousCharacter = false;
        model.ClearPendingcharacterRewards();
        model.NotifyChanges();
        CharacterHuntInstance.CurrentWord.clear();  // last weekend's: badges are made before the next refresh
    }
    // The list is not saved, so after a restart it is empty and is built again in the middle of an
    // event. Otherwise it stays as it is until the next event.
    if (isNew || _characterHuntSet.empty())
        BuildCharacterHuntSet(selection);
    _characterHuntEventId = eventId;
}

// Without a selection, or with a set that is not in the rules, the list stays empty.
void CharacterHuntManager::BuildCharacterHuntSet(const Data::CharacterSetSelectionData* selection) {
    _characterHuntSet.clear();
    if (!selection)
        return;
    const auto set = std::ranges::find(CharacterHuntRules().Sets, selection->Set, &Data::CharacterSetData::ID);
    if (set == CharacterHuntRules().Sets.end())
        return;
    static const std::vector<std::string> none;
    const std::vector<std::string>& fillers =
        CharacterHuntRules().FillerSet ? CharacterHuntRules().FillerSet->Characters : none;
    // Empty entries of the set are gaps, filled in turn from the fillers. With Index 4 and 3
    // fillers the gaps get fillers 1, 2, 0 and so on; a negative index counts as 0. Without
    // fillers a gap is left out and the list gets shorter.
    auto filler = static_cast<std::size_t>(std::max(selection->Index, 0));
    for (const std::string& character : set->Characters)
        if (!character.empty())
            _characterHuntSet.push_back(character);
        else if (!fillers.empty())
            _characterHuntSet.push_back(fillers[filler++ % fillers.size()]);
}

// Can be repeated at any time, as it works from the saved position. The letter index is cut to the
// current name unless that is the last one: a saved 6 with a name of 5 letters becomes 4.
void CharacterHuntManager::Refresh() {
    if (!ProfileManager::Current())
        return;
    // An index behind the end of the list gives an empty name.
    const auto index = static_cast<std::size_t>(std::max(SavedCharacterHunt().CurrentWordIndex, 0));
    const std::string current = index < _characterHuntSet.size() ? _characterHuntSet[index] : std::string();
    // The word is kept in small letters, while the badges below use the id as it is spelled in the
    // list.
    CharacterHuntInstance.CurrentWord = Engine::InSmallLetters(current);
    CharacterHuntInstance.CurrentReward = CharacterHuntRules().Reward;
    // An update in the middle of a weekend may bring a shorter name: its last letter is still to be found then.
    // Only behind the last name comes nothing more.
    if (int& letters = SavedCharacterHunt().CurrentLetterIndex; index + 1 < _characterHuntSet.size())
        letters = std::min(letters, static_cast<int>(current.size()) - 1);
    CharactersManager& characters = AppManagers::Characters();
    const TimeSlotStatus event = GetCharacterHuntTimeStatus();
    // Asked after word and letter index are settled. The badge ends together with the event.
    if (event.Happening && !CharacterHuntInstance.HasCompletedHunt())
        characters.AddCharacterNotification(current, UINotificationType::Event, event.EndTime);
    characters.ForceRefreshAvailableCharacters();  // whoever is hunted can be had
}

// The case is ignored because CurrentWord is in small letters and ids may not be.
bool CharacterHuntManager::IsCurrentHuntCharacter(const std::string& characterId) const {
    return !CharacterHuntInstance.HasCompletedHunt() &&
           Engine::AreEqualInAnyCase(characterId, CharacterHuntInstance.CurrentWord);
}
TimeSlotStatus CharacterHuntManager::GetCharacterHuntTimeStatus() const {
    return AppManagers::LiveEvents().GetTimeStatusForEvent(_characterHuntEventId);
}
Currency CharacterHuntManager::GetCharacterHuntSkipCost() const { return CharacterHuntRules().SkipCost; }

void CharacterHuntManager::CharacterHuntLetterPickedUp() {
    if (!ProfileManager::Current() || CharacterHuntInstance.HasCompletedHunt())
        return;
    SavedCharacterHunt().IncrementLetterIndex();
    // Remembered before the signal, so the steps below do not depend on what listeners do. They
    // hear of the progress while the finished word is still the current one.
    const bool isCompleted = CharacterHuntInstance.HasCompletedHunt();
    NotifyCharacterHuntProgress();
    if (!isCompleted)
        return;
    // Name, reward and word index are used before MoveOn, which replaces all three by those of the
    // next name.
    LastCharacterCompleted = CharacterHuntInstance.CurrentWord;
    AppManagers::Rewards().AddRewardToWallet(&CharacterHuntInstance.CurrentReward, RewardOrigin::WordyWeekend);
    SavedCharacterHunt().AddPendingCharacterRewards(SavedCharacterHunt().CurrentWordIndex);
    MoveOn(true);
    // Raised last: listeners already see the next name as current and find the finished one in
    // LastCharacterCompleted.
    NotifyCharacterHuntCompleted();
}
// Gives no reward, queues nothing and raises neither signal of the hunt.
void CharacterHuntManager::CharacterHuntCharacterSkipped() { MoveOn(false); }

void CharacterHuntManager::MoveOn(bool hasCompleted) {
    // The badge of the old name has to go before the index moves, as the name is found by it.
    const auto index = static_cast<std::size_t>(std::max(SavedCharacterHunt().CurrentWordIndex, 0));
    if (index < _characterHuntSet.size())
        AppManagers::Characters().RemoveCharacterNotification(_characterHuntSet[index], UINotificationType::Event);
    SavedCharacterHunt().HasCompletedPreviousCharacter = hasCompleted;
    // Hands over the last valid index: 2 for three names, 0 for an empty list.
    SavedCharacterHunt().IncrementWordIndex(std::max(static_cast<int>(_characterHuntSet.size()) - 1, 0));
    Refresh();
}

void CharacterHuntManager::HandleCharacterHuntRewardClaimed() {
    // Takes one entry from the queue that CharacterHuntLetterPickedUp fills, so it is called once
    // for each name.
    SavedCharacterHunt().DequeueNextPendingCharacterReward();
}

}  // namespace QARVO::Dunrail::Meta
