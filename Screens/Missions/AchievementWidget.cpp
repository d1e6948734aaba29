#include "Screens/Missions/AchievementWidget.h"

#include "App/AppManagers.h"
#include "App/Notices/Breadcrumbs.h"
#include "App/Notices/InGameNotificationsManager.h"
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
#include "Profile/ProfileManager.h"
#include "Screens/Rewards/UIItemVisualsSystem.h"
#include "UI/Readouts/ProgressBar.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Meta::AppManagers;

void AchievementWidget::BuildAchievement(const Award& achievement,
                                         const Engine::Ref<Engine::Camera>& /*renderCamera*/) {
    // The manager makes them anew, so a row knows its award by the type.
    const bool isSame = _achievement && _achievement->Type() == achievement->Type();
    _achievement = achievement;
    UpdateInfo();
    if (!isSame)
        _currentTier = achievement->CurrentTier;
    else if (achievement->CurrentTier != _currentTier)
        ShowCollectedTier(std::exchange(_currentTier, achievement->CurrentTier));
    UpdateNotification();
}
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
    if (tier < 0 || tier >= std::ssize(_tierCompletedMarkers))
        return;
    _canGlowFade->Object().SetActive(true);
    _canGlowFade->GetTransform().SetParent(&_tierCompletedMarkers[tier]->GetTransform(), false);
    _canGlowFade->SetAnchoredPosition({});
    _canGlowFadeAnimator->Play(CanGlowFadeOut);
}
void AchievementWidget::HandleOnCollectButtonClicked() {
    const Award achievement = _achievement;
    AppManagers::InGameNotifications().RemoveNotification(achievement->NotificationPath(),
                                                          Meta::UINotificationType::Generic);
    _collectRewardButtonObject->SetActive(false);
    if (OnAchievementCollected)
        OnAchievementCollected(achievement);
}

bool AchievementWidget::IsWaitingForFacebook() const {
    return _achievement->RequiresFacebook() && !_achievement->IsTierCompleted() &&
           !AppManagers::Auth().IsConnectedToProvider(Auth::Meta::AuthProvider::Facebook);
}
/// Its description names whole minutes, so seconds are written as a clock shows them: 0:45.
static std::string Counted(const Meta::Achievement& award, int amount) {
    return award.IsTimeBased() ? Engine::Format("{0}:{1:00}", amount / 60, amount % 60)
                               : LocalizationHelper::ToFormattedNumber(amount);
}
void AchievementWidget::UpdateSharedInfo() {
    const Meta::Achievement& award = *_achievement;
    const auto tier = static_cast<std::size_t>(award.CurrentTier);
    const bool isWaiting = IsWaitingForFacebook();
    _canGlowFade->Object().SetActive(false);
    _currentTierSocialLock->SetActive(isWaiting);
    _connectToFacebookButtonObject->SetActive(isWaiting);
    _collectRewardButtonObject->SetActive(false);
    _iconAnimator->SetEnabled(false);
    _title->SetText(LocalizationHelper::GetAchievementTitle(award.Type()));
    if (!_currentTierSprite.empty())
        _currentTierIcon->SetSprite(_currentTierSprite[std::min(tier, _currentTierSprite.size() - 1)]);
    _currentTierIcon->GetTransform().SetLocalRotation({});
    for (std::size_t i = 0; i < _tierMarkersBgGlow.size(); ++i)
        _tierMarkersBgGlow[i]->SetEnabled(i == tier);
    for (std::size_t i = 0; i < _tierCompletedMarkers.size(); ++i)
        _tierCompletedMarkers[i]->SetEnabled(i < tier);

    _currentTierCheckmark->SetActive(award.IsAchievementCompleted());
    _sparkleAnimator->Object().SetActive(award.IsTierCompleted() || award.IsLastTier());
    _progressbarGrouping->SetActive(!award.IsAchievementCompleted());
    _progressBar->Object().SetActive(!award.IsTierCompleted());
    if (award.IsAchievementCompleted())
        return;
    _progressBar->SetValueNormalized(award.ProgressRatio);
    _progressBar->UpdateVisuals(true);
    _progressBarText->SetText(Counted(award, award.Progress) + "/" + Counted(award, award.Goal));
    if (award.NextReward)
        _keyRewardText->SetText(std::to_string(award.NextReward->Value));
}
void AchievementWidget::UpdateInfo() {
    UpdateSharedInfo();
    const Meta::Achievement& award = *_achievement;
    const int goal = award.IsTimeBased() ? award.Goal / 60 : award.Goal;  // seconds are told as minutes
    const std::string colored =
        Engine::Format(AchievementTargetFormat, Common::ColorHelper::ConvertToHTMLColor(_achievementTargetColor),
                       LocalizationHelper::ToFormattedNumber(goal));
    _description->SetText(Engine::Format(LocalizationHelper::GetAchievementDescription(award.Type()), colored));
    ShowLook();
}
void AchievementWidget::ShowLook() {
    const Meta::Achievement& award = *_achievement;
    if (_lootboxTargetGrouping)  // this row may have shown a finished one before
        _lootboxTargetGrouping->SetActive(!award.IsAchievementCompleted());
    if (award.IsAchievementCompleted()) {
        _currentTierColorImage->SetColor(_greenColor);
        _widgetBg->SetColor(_widgetColorGreen);
        _sparkleAnimator->Object().SetActive(true);
        if (_description)
            _description->SetText(LocalizationHelper::GetCommonText(CompleteTextId));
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
    const std::vector<std::string> targets = set ? set->Targets : std::vector<std::string>();
    const std::vector<bool> isEarned = Meta::ProfileManager::Current()->Trophies.CheckTrophySet(targets);
    for (std::size_t i = 0; i < std::min({targets.size(), _trophySlots.size(), _trophyCheckmarks.size()}); ++i) {
        _trophySlots[i]->SetSprite(_itemVisualsSystem->GetTrophyIcon(targets[i]));
        _trophyCheckmarks[i]->SetEnabled(isEarned[i] || award.IsTierCompleted());
    }
    _lootboxIcon->SetSprite(_lootBoxVisuals[award.Type() == "TrophySet1" ? 0 : 1]);
    ShowLook();
}

void Describe(Engine::TypeBuilder<AchievementWidget>& type) {
    using Engine::MayBeNone;
    using Self = AchievementWidget;
    type.Base<UIRecycleScrollingElement>()
        .Field("_achievementTargetColor", &Self::_achievementTargetColor)
        .Field("_widgetColorFlatBlue", &Self::_widgetColorFlatBlue)
        .Field("_widgetColorLightBlue", &Self::_widgetColorLightBlue)
        .Field("_widgetColorGreen", &Self::_widgetColorGreen)
        .Field("_currentTierColorImage", &Self::_currentTierColorImage)
        .Field("_flatBlueColor", &Self::_flatBlueColor)
        .Field("_lightBlueColor", &Self::_lightBlueColor)
        .Field("_flatPurpleColor", &Self::_flatPurpleColor)
        .Field("_lightPurpleColor", &Self::_lightPurpleColor)
        .Field("_greenColor", &Self::_greenColor)
        .Field("_currentTierSprite", &Self::_currentTierSprite)
        .Field("_iconAnimator", &Self::_iconAnimator)
        .Field("_sparkleAnimator", &Self::_sparkleAnimator)
        .Field("_canGlowFadeAnimator", &Self::_canGlowFadeAnimator)
        .Field("_title", &Self::_title)
        .Field("_description", &Self::_description, MayBeNone())
        .Field("_progressBarText", &Self::_progressBarText)
        .Field("_keyRewardText", &Self::_keyRewardText)
        .Field("_widgetBg", &Self::_widgetBg)
        .Field("_canGlowFade", &Self::_canGlowFade)
        .Field("_progressbarGrouping", &Self::_progressbarGrouping)
        .Field("_lootboxTargetGrouping", &Self::_lootboxTargetGrouping, MayBeNone())
        .Field("_currentTierIcon", &Self::_currentTierIcon)
        .Field("_currentTierCheckmark", &Self::_currentTierCheckmark)
        .Field("_currentTierSocialLock", &Self::_currentTierSocialLock)
        .Field("_tierCompletedMarkers", &Self::_tierCompletedMarkers)
        .Field("_tierMarkersBgGlow", &Self::_tierMarkersBgGlow)
        .Field("_progressBar", &Self::_progressBar)
        .Field("_collectRewardButtonObject", &Self::_collectRewardButtonObject)
        .Field("_connectToFacebookButtonObject", &Self::_connectToFacebookButtonObject)
        .Field("_notificationNode", &Self::_notificationNode)
        .Operation("HandleOnCollectButtonClicked", &Self::HandleOnCollectButtonClicked);
}
void Describe(Engine::TypeBuilder<AchievementTrophyWidget>& type) {
    using Self = AchievementTrophyWidget;
    type.Base<AchievementWidget>()
        .Field("_lootBoxVisuals", &Self::_lootBoxVisuals)
        .Field("_trophySlots", &Self::_trophySlots)
        .Field("_trophyCheckmarks", &Self::_trophyCheckmarks)
        .Field("_itemVisualsSystem", &Self::_itemVisualsSystem)
        .Field("_lootboxIcon", &Self::_lootboxIcon);
}
static const Engine::Described<AchievementWidget> achievementWidget;
static const Engine::Described<AchievementTrophyWidget> achievementTrophyWidget;

}  // namespace QARVO::Dunrail
