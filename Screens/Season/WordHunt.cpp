/*
 * Shows the word of the day with its found letters, the time left, and the rewards for a row of
 * days. WordHuntPanel gathers a Streak from the profile and the manager, and hands word and
 * rewards to its widgets whenever that Streak differs from the one shown. The word widget keeps a
 * pointer to the instance and a copy of its word; by comparing the two in each update it notices a
 * new word, and otherwise just brings the timer up to date.
 */
#include "Screens/Season/WordHunt.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/SystemFacts.h"
#include "Engine/SceneObject.h"
#include "Engine/Text.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/CrashReporting/DunrailException.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"
#include "Meta/Goals/WordHuntManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Rewards/RewardItemWidget.h"
#include "UI/Log.h"
#include "UI/Readouts/UIHelper.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

// The word

void WordHuntStateWidget::OnCreated() {
    // Forgetting the time last written makes the next UpdateTimer see a change, so the text is
    // written again in the new language.
    _localization = AppManagers::Localization().OnLocalizationLoaded.Subscribe(
        {this, [this] { _previousTimeLeft = UIHelper::NoTime; }});
}
void WordHuntStateWidget::OnReady() {
    // Without the flag or a profile the widget stays idle until someone calls SetData, as
    // WordHuntPanel does.
    if (const auto profile = Meta::ProfileManager::Current(); _autoFetchState && profile)
        SetData(&profile->WordHunt, AppManagers::WordHunt().WordHuntInstance);
}
void WordHuntStateWidget::SetData(const Meta::WordHuntModel* state, const Meta::BaseWordHuntInstanceData& instance) {
    if (!state)
        return;
    // Just the address is kept, so the instance has to outlive this widget.
    _cachedInstance = &instance;
    // Stored ahead of the test for an empty word: OnUpdate then finds no difference, and the
    // failure is logged once rather than in each frame.
    _cachedWord = instance.CurrentWord;
    if (_cachedWord.empty()) {
        // Built for the log and not thrown; the widget keeps the word it showed before.
        const DunrailException failure(Engine::Format("WordHuntState.CurrentWord is null! Letter {0}. Last checked {1}",
                                                      state->CurrentLetterIndex,
                                                      Engine::SystemText(state->LastCheckedDate)));
        FirebaseCrashlyticsWrapper::LogException(failure);
        return UiLog().Error(failure.Message());
    }
    UpdateTimer();
    ShowWordProgress(_cachedWord, instance.CurrentLetterIndex());
    if (_currentRewardWidget)
        _currentRewardWidget->SetData(instance.CurrentReward, false, true);
}
void WordHuntStateWidget::OnUpdate() {
    if (!_cachedInstance)
        return;
    // Without a profile SetData gets null and returns before caching the word, so the comparison
    // fails again next frame and the change is not lost. A new letter in the same word is not
    // noticed here; that takes a call of SetData or ShowWordProgress.
    if (const auto profile = Meta::ProfileManager::Current(); _cachedInstance->CurrentWord != _cachedWord)
        SetData(profile ? &profile->WordHunt : nullptr, *_cachedInstance);
    else
        UpdateTimer();
}
void WordHuntStateWidget::UpdateTimer() {
    if (!_timeLeftText)
        return;
    const auto left = Engine::TimeSpan::Seconds(_cachedInstance->WordHuntTimeLeft());
    // The exchange stores the new time and passes on the former one; the label is touched only if
    // a text comes back.
    if (const auto text = UIHelper::TryFormatTimeFourDigits(std::exchange(_previousTimeLeft, left), left))
        _timeLeftText->SetText(*text);
}
void WordHuntStateWidget::ShowWordProgress(std::string_view currentWord, int currentLetterIndex) {
    if (!_frontWordText)
        return;
    const std::string word = Engine::InCapitals(std::string(currentWord));  // as its letters stand on the track
    // Raised to 0 before the cast, as -1 would become a huge size and count as all letters found.
    // The upper bound keeps substr in range: index 9 in a word of 5 gives 5.
    const auto found = std::min(static_cast<std::size_t>(std::max(currentLetterIndex, 0)), word.size());
    if (_howToFind)
        _howToFind->SetActive(found < word.size());
    // For "TRAIN" with 2 found, "TR" gets the picked colour and "AIN" the missing one; when all
    // are found the second part is empty.
    _frontWordText->SetText(UIHelper::ColorText(word.substr(0, found), _letterPickedColor) +
                            UIHelper::ColorText(word.substr(found), _letterMissingColor));
}

// The days

void WordHuntDayRewardWidget::SetData(const Meta::Data::RewardItemData& reward, int streakTarget, bool isMaxStreak) {
    _rewardWidget->SetData(reward, _use3DModel, true);
    if (_dayStreakText)
        _dayStreakText->SetText(Engine::Format(LocalizationHelper::GetString(DayKey), streakTarget) +
                                (isMaxStreak ? MaxStreakSuffix : ""));
}
// The two states are independent: once today's word is complete, its day is both current and
// collected.
void WordHuntDayRewardWidget::SetRewardStatus(bool isCurrentReward, bool wasCollected) {
    for (const auto& element : _currentDayElements)
        element->SetActive(isCurrentReward);
    for (const auto& element : _collectedElements)
        element->SetActive(wasCollected);
}

static WordHuntPanel::Streak PresentStreak(const Meta::ProfileModel& profile) {
    const Meta::WordHuntManager& hunt = AppManagers::WordHunt();
    return {profile.WordHunt.CurrentStreak, static_cast<int>(hunt.GetWordHuntRewards().size()),
            hunt.WordHuntInstance.HasCompletedHunt()};
}
void WordHuntPanel::OnEnabled() {
    TabbedPanel::OnEnabled();
    // Comes before PresentStreak, so that the streak is read from the refreshed manager.
    AppManagers::WordHunt().Refresh();
    if (const auto profile = Meta::ProfileManager::Current())
        Show(PresentStreak(*profile));
}
/// The day may end meanwhile, and another device may bring its words.
void WordHuntPanel::OnUpdate() {
    const auto profile = Meta::ProfileManager::Current();
    if (!profile)
        return;
    if (const Streak streak = PresentStreak(*profile); streak != _shown)
        Show(streak);
}
// Needs a current profile, which both callers have checked.
void WordHuntPanel::Show(const Streak& streak) {
    _shown = streak;
    const Meta::WordHuntManager& hunt = AppManagers::WordHunt();
    _wordHuntStateWidget->SetData(&Meta::ProfileManager::Current()->WordHunt, hunt.WordHuntInstance);
    const auto& rewards = hunt.GetWordHuntRewards();
    // With 7 rewards and 5 widgets five days are filled; widgets beyond the rewards are left as
    // they are.
    for (int day = 0; day < std::min(streak.rewards, static_cast<int>(_rewardWidgets.size())); ++day) {
        const auto at = static_cast<std::size_t>(day);
        _rewardWidgets[at]->SetData(rewards[at], day + 1, day == streak.rewards - 1);
        // With 7 rewards and 3 days, days 0 to 2 are collected and day 3 is current, or day 2 if
        // today's word is complete. After 9 days the current one stays at 6, and counts as
        // collected only while today's word is complete.
        _rewardWidgets[at]->SetRewardStatus(day == streak.Current(), streak.IsCollected(day));
    }
}

void Describe(Engine::TypeBuilder<WordHuntStateWidget>& type) {
    using Engine::MayBeNone;
    using Self = WordHuntStateWidget;
    type.Base<Engine::Component>()
        .Field<&Self::_frontWordText>(MayBeNone())
        .Field<&Self::_timeLeftText>(MayBeNone())
        .Field<&Self::_letterPickedColor>()
        .Field<&Self::_letterMissingColor>()
        .Field<&Self::_currentRewardWidget>(MayBeNone())
        .Field<&Self::_howToFind>(MayBeNone())
        .Field<&Self::_autoFetchState>();
}
void Describe(Engine::TypeBuilder<WordHuntDayRewardWidget>& type) {
    using Self = WordHuntDayRewardWidget;
    type.Base<Engine::Component>()
        .Field<&Self::_dayStreakText>(Engine::MayBeNone())
        .Field<&Self::_rewardWidget>()
        .Field<&Self::_use3DModel>()
        .Field<&Self::_currentDayElements>()
        .Field<&Self::_collectedElements>();
}
void Describe(Engine::TypeBuilder<WordHuntPanel>& type) {
    type.Base<TabbedPanel>().Field<&WordHuntPanel::_wordHuntStateWidget>().Field<&WordHuntPanel::_rewardWidgets>();
}
static const Engine::Described<WordHuntStateWidget> wordHuntStateWidget;
static const Engine::Described<WordHuntDayRewardWidget> wordHuntDayRewardWidget;
static const Engine::Described<WordHuntPanel> wordHuntPanel;

}  // namespace QARVO::Dunrail
