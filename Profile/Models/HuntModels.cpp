/*
 * Tracks progress in two letter hunts: the words of a character's event, and one word each day. In
 * both, the letter index starts again at 0 with the next word. The event's hunt also queues
 * rewards until they are taken, while the daily one compares calendar days to decide what remains
 * of the letters and the streak.
 */
#include "Profile/Models/HuntModels.h"

#include "Engine/Json/Json.h"

#include <algorithm>
#include <cstdlib>

namespace QARVO::Dunrail::Meta {

bool CharacterHuntModel::IsOf(Engine::DateTime eventStart) const {
    // It begins at another moment in each time zone: a flight over the date line makes that a whole day.
    return std::abs((eventStart - CurrentEventStart).DaysPart()) <= 1;
}
// With cap 3, index 2 goes to 3 and the letters restart; at 3 it stays and the letters are kept.
// An index above the cap is brought down to it.
void CharacterHuntModel::IncrementWordIndex(int cap) {
    if (const int next = std::min(cap, CurrentWordIndex + 1); next != CurrentWordIndex) {
        CurrentWordIndex = next;
        CurrentLetterIndex = 0;
    }
    NotifyChanges();
}
void CharacterHuntModel::AddPendingCharacterRewards(int value) {
    PendingCharacterRewards.push_back(value);
    NotifyChanges();
}
int CharacterHuntModel::PeekNextPendingCharacterReward() const {
    return PendingCharacterRewards.empty() ? -1 : PendingCharacterRewards.front();
}
// Rewards leave in the order they were added. As -1 means an empty queue, it must not be added as
// a reward.
int CharacterHuntModel::DequeueNextPendingCharacterReward() {
    if (PendingCharacterRewards.empty())
        return -1;
    const int next = PendingCharacterRewards.front();
    PendingCharacterRewards.erase(PendingCharacterRewards.begin());
    NotifyChanges();
    return next;
}
void CharacterHuntModel::ClearPendingcharacterRewards() {
    PendingCharacterRewards.clear();
    NotifyChanges();
}
// Copies the same five fields that Describe lists; a new field has to be added in both places.
void CharacterHuntModel::OverrideWith(const CharacterHuntModel& model) {
    CurrentLetterIndex = model.CurrentLetterIndex;
    CurrentEventStart = model.CurrentEventStart;
    CurrentWordIndex = model.CurrentWordIndex;
    HasCompletedPreviousCharacter = model.HasCompletedPreviousCharacter;
    PendingCharacterRewards = model.PendingCharacterRewards;
}

Engine::DateTime WordHuntModel::LastCheckedDay() const {
    // A midnight is the day itself. Otherwise, day 5 begun nine hours ahead of Greenwich is 15:00
    // on day 4 there, and 13 hours more give 04:00 on day 5.
    if (LastCheckedDate == LastCheckedDate.Date())
        return LastCheckedDate;
    // He has travelled since: saves hold the moment at which that day began where he was. From ten hours behind
    // Greenwich to thirteen ahead of it, that tells the day.
    return LastCheckedDate.ToUtc().AddHours(13).Date();
}
void WordHuntModel::SetCurrentWord(const std::string& word, Engine::DateTime now) {
    const Engine::DateTime today = now.Date();
    // Must be worked out before LastCheckedDate is overwritten below.
    const int days = (today - LastCheckedDay()).DaysPart();
    // A gap of 1 is the very next day and keeps the streak; 2 means a day was left out.
    if (days >= 2)
        CurrentStreak = 0;
    // On the same day the letters stay, but within the word: 6 letters with a word of 4 become 4.
    // A clock set back gives negative days and keeps them too.
    CurrentLetterIndex = days >= 1 ? 0 : std::clamp(CurrentLetterIndex, 0, static_cast<int>(Engine::CountUnits(word)));
    LastCheckedDate = today;
    NotifyChanges();
}

void Describe(Engine::TypeBuilder<CharacterHuntModel>& type) {
    type.Base<ModelBase>()
        .Field("currentEventStart", &CharacterHuntModel::CurrentEventStart)
        .Field("currentWordIndex", &CharacterHuntModel::CurrentWordIndex)
        .Field("currentLetterIndex", &CharacterHuntModel::CurrentLetterIndex)
        .Field("hasCompletedPrevious", &CharacterHuntModel::HasCompletedPreviousCharacter)
        .Field("pendingCharacterRewards", &CharacterHuntModel::PendingCharacterRewards);
}
void Describe(Engine::TypeBuilder<WordHuntModel>& type) {
    type.Base<ModelBase>()
        .Field("lastCheckedDate", &WordHuntModel::LastCheckedDate)
        .Field("currentStreak", &WordHuntModel::CurrentStreak)
        .Field("currentLetterIndex", &WordHuntModel::CurrentLetterIndex);
}
static const Engine::Described<CharacterHuntModel> characterHuntModel;
static const Engine::Described<WordHuntModel> wordHuntModel;

}  // namespace QARVO::Dunrail::Meta
