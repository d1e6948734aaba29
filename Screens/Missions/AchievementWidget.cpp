/*
 * Draws one row of the awards list, and the row may be reused for one award after another.
 * BuildAchievement stores the award, lets the virtual UpdateInfo draw it, then plays the glow of a
 * collected tier and sets the mark for news. UpdateInfo keeps an order: UpdateSharedInfo puts the
 * shared parts into a known state, the row writes its own texts, and ShowLook comes last to lay
 * the finished, collectable or under way look over them. The trophy row differs in the middle
 * step. A press on the collect button goes out through OnAchievementCollected; the row itself
 * grants nothing.
 */
#include "Screens/Missions/AchievementWidget.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "Backend/Accounts/AuthManager.h"
#include "Backend/Accounts/AuthProvider.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Format.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/Sprite.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Math/ColorHelper.h"
#include "Meta/Goals/Achievement.h"
#include "Meta/Goals/AchievementsManager.h"
#include "Meta/Notices/InGameNotificationsManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Rewards/UIItemVisualsSystem.h"
#include "UI/Readouts/Breadcrumbs.h"
#include "UI/Readouts/ProgressBar.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Meta::AppManagers;

// The same type with another tier means that a tier was collected since the row was last built,
// and this gets a glow. A row handed a different award just takes over its tier, or else scrolling
// would set off glows.
void AchievementWidget::BuildAchievement(const Award& achievement,
                                         const Engine::Ref<Engine::Camera>& /*renderCamera*/) {
    // The manager makes them anew, so a row knows its award by the type.
    const bool isSame = _achievement && _achievement->Type() == achievement->Type();
    _achievement = achievement;
    // Has to come before ShowCollectedTier, because UpdateSharedInfo switches the glow off. The
    // glow gets the old tier: on going from 1 to 2, std::exchange stores 2 and hands over 1, so it
    // plays on marker 1, the one just filled.
    UpdateInfo();
    if (!isSame)
        _currentTier = achievement->CurrentTier;
    else if (achievement->CurrentTier != _currentTier)
        ShowCollectedTier(std::exchange(_currentTier, achievement->CurrentTier));
    UpdateNotification();
}
// The node is set both ways, since a reused row may still carry the mark of another award. While
// the mark is off the node keeps its old path, which is replaced before the next check.
void AchievementWidget::UpdateNotification() {
    const std::string path = _achievement->NotificationPath();
    const bool isNew = AppManagers::InGameNotifications().IsNotificationActive(path, false);
    _notificationNode->Object().SetActive(isNew);
    if (isNew) {
        _notificationNode->SetPath(path);
        _notificationNode->CheckForNotifications();
    }
}
void AchievementWidget::ShowCollectedTier(int tier) {
    // A tier with no marker of its own gets no glow. std::ssize is signed, so a negative tier
    // compares as it should.
    if (tier < 0 || tier >= std::ssize(_tierCompletedMarkers))
        return;
    _canGlowFade->Object().SetActive(true);
    // There is one glow for all markers, so it is hung under the marker in question and moved to a
    // zero offset from it before it plays.
    _canGlowFade->GetTransform().SetParent(&_tierCompletedMarkers[tier]->GetTransform(), false);
    _canGlowFade->SetAnchoredPosition({});
    _canGlowFadeAnimator->Play(CanGlowFadeOut);
}
void AchievementWidget::HandleOnCollectButtonClicked() {
    // A copy of its own, because the callback may lead to this row being built for another award,
    // which would replace _achievement during the call.
    const Award achievement = _achievement;
    AppManagers::InGameNotifications().RemoveNotification(achievement->NotificationPath(),
                                                          Meta::UINotificationType::Generic);
    // Hidden at once, so that the same tier is not pressed twice before the row is built again;
    // ShowLook then decides anew.
    _collectRewardButtonObject->SetActive(false);
    if (OnAchievementCollected)
        OnAchievementCollected(achievement);
}

// A completed tier no longer waits for the connection: it can be collected, so neither the lock
// nor the connect button is shown for it.
bool AchievementWidget::IsWaitingForFacebook() const {
    return _achievement->RequiresFacebook() && !_achievement->IsTierCompleted() &&
           !AppManagers::Auth().IsConnectedToProvider(Auth::Meta::AuthProvider::Facebook);
}
/// Its description names whole minutes, so seconds are written as a clock shows them: 0:45.
static std::string Counted(const Meta::Achievement& award, int amount) {
    // An amount of 125 seconds becomes 2:05, the second part being padded to two digits. Other
    // amounts are written as plain formatted numbers.
    return award.IsTimeBased() ? Engine::Format("{0}:{1:00}", amount / 60, amount % 60)
                               : LocalizationHelper::ToFormattedNumber(amount);
}
void AchievementWidget::UpdateSharedInfo() {
    const Meta::Achievement& award = *_achievement;
    const auto tier = static_cast<std::size_t>(award.CurrentTier);
    const bool isWaiting = IsWaitingForFacebook();
    // From here on, what an earlier award may have left on is switched off. ShowLook turns the
    // collect button and the icon animator on again for a tier that can be collected.
    _canGlowFade->Object().SetActive(false);
    _currentTierSocialLock->SetActive(isWaiting);
    _connectToFacebookButtonObject->SetActive(isWaiting);
    _collectRewardButtonObject->SetActive(false);
    _iconAnimator->SetEnabled(false);
    _title->SetText(LocalizationHelper::GetAchievementTitle(award.Type()));
    // Tiers beyond the last sprite keep using it: with 3 sprites, tier 5 shows sprite 2. The check
    // for an empty list keeps size() - 1 from wrapping around.
    if (!_currentTierSprite.empty())
        _currentTierIcon->SetSprite(_currentTierSprite[std::min(tier, _currentTierSprite.size() - 1)]);
    // An angle left over from an earlier showing must not carry over to this one.
    _currentTierIcon->GetTransform().SetLocalRotation({});
    // The current tier glows and those below it count as completed: at tier 2 the glow is on
    // marker 2, and markers 0 and 1 are filled.
    for (std::size_t i = 0; i < _tierMarkersBgGlow.size(); ++i)
        _tierMarkersBgGlow[i]->SetEnabled(i == tier);
    for (std::size_t i = 0; i < _tierCompletedMarkers.size(); ++i)
        _tierCompletedMarkers[i]->SetEnabled(i < tier);

    _currentTierCheckmark->SetActive(award.IsAchievementCompleted());
    _sparkleAnimator->Object().SetActive(award.IsTierCompleted() || award.IsLastTier());
    _progressbarGrouping->SetActive(!award.IsAchievementCompleted());
    _progressBar->Object().SetActive(!award.IsTierCompleted());
    // A finished award has its progress group hidden above, so there is no bar, count or next
    // reward to write.
    if (award.IsAchievementCompleted())
        return;
    _progressBar->SetValueNormalized(award.ProgressRatio);
    _progressBar->UpdateVisuals(true);
    WriteProgress(Counted(award, award.Progress) + "/" + Counted(award, award.Goal));
    if (award.NextReward)
        _keyRewardText->SetText(std::to_string(award.NextReward->Value));
}
void AchievementWidget::WriteProgress(const std::string& text) { _progressBarText->SetText(text); }
void AchievementWidget::UpdateInfo() {
    UpdateSharedInfo();
    const Meta::Achievement& award = *_achievement;
    // The division drops the rest: a goal of 300 seconds is told as 5 here, while the bar writes
    // it as 5:00.
    const int goal = award.IsTimeBased() ? award.Goal / 60 : award.Goal;  // seconds are told as minutes
    const std::string colored =
        Engine::Format(AchievementTargetFormat, Common::ColorHelper::ConvertToHTMLColor(_achievementTargetColor),
                       LocalizationHelper::ToFormattedNumber(goal));
    _description->SetText(Engine::Format(LocalizationHelper::GetAchievementDescription(award.Type()), colored));
    // Last, because for a finished award it replaces the description just written.
    ShowLook();
}
// Relies on UpdateSharedInfo having run just before: the collectable look does not touch the
// sparkle, which is already on for a completed tier, and the other two looks leave the collect
// button off. Finished is tested first, so it wins if the tier counts as completed too.
void AchievementWidget::ShowLook() {
    const Meta::Achievement& award = *_achievement;
    if (_lootboxTargetGrouping)  // this row may have shown a finished one before
        _lootboxTargetGrouping->SetActive(!award.IsAchievementCompleted());
    if (award.IsAchievementCompleted()) {
        _currentTierColorImage->SetColor(_greenColor);
        _widgetBg->SetColor(_widgetColorGreen);
        _sparkleAnimator->Object().SetActive(true);
        if (_description)
            _description->SetText(LocalizationHelper::GetString(FinishedKey));
    } else if (award.IsTierCompleted()) {
        _currentTierColorImage->SetColor(award.IsLastTier() ? _lightPurpleColor : _lightBlueColor);
        _widgetBg->SetColor(_widgetColorLightBlue);
        _iconAnimator->SetEnabled(true);
        _collectRewardButtonObject->SetActive(true);
    } else {
        _currentTierColorImage->SetColor(award.IsLastTier() ? _flatPurpleColor : _flatBlueColor);
        _widgetBg->SetColor(_widgetColorFlatBlue);
        _sparkleAnimator->Object().SetActive(award.IsLastTier());
    }
}

void AchievementTrophyWidget::UpdateInfo() {
    UpdateSharedInfo();
    const Meta::Achievement& award = *Shown();
    const Meta::Data::TrophyData* const set = AppManagers::Achievements().GetTrophySet(award.Type());
    // With no trophy set for this type the targets are empty, and the loop below has nothing to
    // fill.
    const std::vector<std::string> targets = set ? set->Targets : std::vector<std::string>();
    const std::vector<bool> isEarned = Meta::ProfileManager::Current()->Trophies.CheckTrophySet(targets);
    // Stops at the shortest of the three lists, so content with fewer slots than targets shows
    // just the first ones. The flags are read by the same index, so CheckTrophySet has to return
    // one for each target.
    for (std::size_t i = 0; i < std::min({targets.size(), _trophySlots.size(), _trophyCheckmarks.size()}); ++i) {
        _trophySlots[i]->SetSprite(_itemVisualsSystem->GetTrophyIcon(targets[i]));
        // Once the tier is completed the slots are all ticked, whatever the profile says of the
        // single trophies.
        _trophyCheckmarks[i]->SetEnabled(isEarned[i] || award.IsTierCompleted());
    }
    // Replaces the progress that UpdateSharedInfo wrote: 2 trophies of 5 read 2/5.
    WriteProgress(Engine::Format("{0}/{1}", std::ranges::count(isEarned, true), isEarned.size()));
    // Both entries have to be set in content, since the index is taken without a look at the size.
    _lootboxIcon->SetSprite(_lootBoxVisuals[award.Type() == "TrophySet1" ? 0 : 1]);
    ShowLook();
}

void Describe(Engine::TypeBuilder<AchievementWidget>& type) {
    using Engine::MayBeNone;
    using Self = AchievementWidget;
    // MayBeNone marks the two refs that ShowLook tests before use. The award and the last tier are
    // not listed, being state of the running row and not content.
    type.Base<UIRecycleScrollingElement>()
        .Field<&Self::_achievementTargetColor>()
        .Field<&Self::_widgetColorFlatBlue>()
        .Field<&Self::_widgetColorLightBlue>()
        .Field<&Self::_widgetColorGreen>()
        .Field<&Self::_currentTierColorImage>()
        .Field<&Self::_flatBlueColor>()
        .Field<&Self::_lightBlueColor>()
        .Field<&Self::_flatPurpleColor>()
        .Field<&Self::_lightPurpleColor>()
        .Field<&Self::_greenColor>()
        .Field<&Self::_currentTierSprite>()
        .Field<&Self::_iconAnimator>()
        .Field<&Self::_sparkleAnimator>()
        .Field<&Self::_canGlowFadeAnimator>()
        .Field<&Self::_title>()
        .Field<&Self::_description>(MayBeNone())
        .Field<&Self::_progressBarText>()
        .Field<&Self::_keyRewardText>()
        .Field<&Self::_widgetBg>()
        .Field<&Self::_canGlowFade>()
        .Field<&Self::_progressbarGrouping>()
        .Field<&Self::_lootboxTargetGrouping>(MayBeNone())
        .Field<&Self::_currentTierIcon>()
        .Field<&Self::_currentTierCheckmark>()
        .Field<&Self::_currentTierSocialLock>()
        .Field<&Self::_tierCompletedMarkers>()
        .Field<&Self::_tierMarkersBgGlow>()
        .Field<&Self::_progressBar>()
        .Field<&Self::_collectRewardButtonObject>()
        .Field<&Self::_connectToFacebookButtonObject>()
        .Field<&Self::_notificationNode>()
        .Operation("HandleOnCollectButtonClicked", &Self::HandleOnCollectButtonClicked);
}
void Describe(Engine::TypeBuilder<AchievementTrophyWidget>& type) {
    using Self = AchievementTrophyWidget;
    type.Base<AchievementWidget>()
        .Field<&Self::_lootBoxVisuals>()
        .Field<&Self::_trophySlots>()
        .Field<&Self::_trophyCheckmarks>()
        .Field<&Self::_itemVisualsSystem>()
        .Field<&Self::_lootboxIcon>();
}
static const Engine::Described<AchievementWidget> achievementWidget;
static const Engine::Described<AchievementTrophyWidget> achievementTrophyWidget;

}  // namespace QARVO::Dunrail
