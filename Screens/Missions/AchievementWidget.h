#pragma once

#include "Engine/Math.h"
#include "Engine/SceneObject.h"
#include "UI/Lists/UIRecycleScrollingElement.h"

#include <functional>
#include <memory>
#include <vector>

namespace Engine {
class Animator;
class Camera;
class Image;
class RectTransform;
class Sprite;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

class BreadcrumbNotificationNode;
class ProgressBar;
class UIItemVisualsSystem;
namespace Meta {
class Achievement;
}

/// A row of the awards: what is to be done, how far it is, and what its next tier brings.
class AchievementWidget : public UIRecycleScrollingElement {
public:
    using Award = std::shared_ptr<Meta::Achievement>;

    static constexpr const char* CanGlowFadeOut = "canGlowFadeOut";
    static constexpr const char* AchievementTargetFormat = "<color=#{0}>{1}</color>";
    static constexpr const char* FinishedKey = "ui.hunts.complete";

    std::function<void(const Award&)> OnAchievementCollected;

    void BuildAchievement(const Award& achievement, const Engine::Ref<Engine::Camera>& renderCamera);
    void HandleOnCollectButtonClicked();  // for its button

protected:
    friend void Describe(Engine::TypeBuilder<AchievementWidget>& type);
    virtual void UpdateInfo();
    void UpdateSharedInfo();
    void WriteProgress(const std::string& text);  // on the bar
    void ShowLook();                              // of one that is finished, can be collected, or is under way
    const Award& Shown() const { return _achievement; }

private:
    void UpdateNotification();
    void ShowCollectedTier(int tier);
    bool IsWaitingForFacebook() const;

    // Set in content.
    Engine::Color _achievementTargetColor{0.0f, 0.0f, 1.0f, 1.0f};
    Engine::Color _widgetColorFlatBlue, _widgetColorLightBlue, _widgetColorGreen;  // under way, collectable, finished
    Engine::Ref<Engine::Image> _currentTierColorImage;
    Engine::Color _flatBlueColor, _lightBlueColor, _flatPurpleColor, _lightPurpleColor, _greenColor;
    std::vector<Engine::Ref<Engine::Sprite>> _currentTierSprite;  // by tier
    Engine::Ref<Engine::Animator> _iconAnimator;
    Engine::Ref<Engine::Animator> _sparkleAnimator;
    Engine::Ref<Engine::Animator> _canGlowFadeAnimator;
    Engine::Ref<Engine::TextLabel> _title;
    Engine::Ref<Engine::TextLabel> _description;  // may be none
    Engine::Ref<Engine::TextLabel> _progressBarText;
    Engine::Ref<Engine::TextLabel> _keyRewardText;
    Engine::Ref<Engine::Image> _widgetBg;
    Engine::Ref<Engine::RectTransform> _canGlowFade;
    Engine::Ref<Engine::SceneObject> _progressbarGrouping;
    Engine::Ref<Engine::SceneObject> _lootboxTargetGrouping;  // may be none
    Engine::Ref<Engine::Image> _currentTierIcon;
    Engine::Ref<Engine::SceneObject> _currentTierCheckmark;
    Engine::Ref<Engine::SceneObject> _currentTierSocialLock;
    std::vector<Engine::Ref<Engine::Image>> _tierCompletedMarkers;
    std::vector<Engine::Ref<Engine::Image>> _tierMarkersBgGlow;
    Engine::Ref<ProgressBar> _progressBar;
    Engine::Ref<Engine::SceneObject> _collectRewardButtonObject;
    Engine::Ref<Engine::SceneObject> _connectToFacebookButtonObject;
    Engine::Ref<BreadcrumbNotificationNode> _notificationNode;

    Award _achievement;
    int _currentTier = 0;  // that the row showed last
};
void Describe(Engine::TypeBuilder<AchievementWidget>& type);

/// The row of a set of trophies: which of them the player has.
class AchievementTrophyWidget final : public AchievementWidget {
protected:
    void UpdateInfo() override;

private:
    friend void Describe(Engine::TypeBuilder<AchievementTrophyWidget>& type);

    // Set in content.
    std::vector<Engine::Ref<Engine::Sprite>> _lootBoxVisuals;  // of the first set, and of all others
    std::vector<Engine::Ref<Engine::Image>> _trophySlots;
    std::vector<Engine::Ref<Engine::Image>> _trophyCheckmarks;
    Engine::Ref<UIItemVisualsSystem> _itemVisualsSystem;
    Engine::Ref<Engine::Image> _lootboxIcon;
};

}  // namespace QARVO::Dunrail
