#pragma once

#include "Screens/Run/ReviveHintDisplays.h"
#include "UI/Navigation/Slice.h"

namespace QARVO::Common {
class EventChannel;
}
namespace QARVO::Dunrail::Meta {
class AnalyticsEventController;
}
namespace Engine {
class Image;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

class AdsButtonWidget;
class BaseLocalized;
class ImageLoader;
class NotEnoughCurrencySystem;
class QARVOButton;
class ReviveSystem;
enum class ReviveChoiceType;

/// After a crash: lets the player pay keys or watch a film to go on. The film may bring a bonus along. Whoever
/// doesn't answer in time ends the run.
///
/// Its answers come a moment after the rest, so that none is taken for the track by whoever still taps there. Then its
/// clock begins. It stands while another view lies over it, while he waits for his film, and while nobody looks; then
/// it goes on, and leaves him time to answer.
///
/// It serves one crash, so it must not be cached.
class RunReviveScreen final : public Slice {
public:
    void PrepareShow() override;
    void UpdateSlice() override;
    void PrepareHide() override;

    void ReviveWithKeys();  // for the button

protected:
    void OnAppFocus(bool hasFocus) override { _isLookingAway = !hasFocus; }

private:
    friend void Describe(Engine::TypeBuilder<RunReviveScreen>& type);
    void OnUserManualDismiss();
    void Dismiss();
    void HandlePurchaseFlowComplete(bool hasBought);
    void ShowKeys();
    void OfferFilm(bool isOffered);
    void OfferBonus();
    float GetBonusAnimationDelay() const;
    void UpdateReviveHint();
    void OnAdWatchedSuccess();
    void OnAdWatchedFailure();
    void TellChoice(ReviveChoiceType choice, bool hasRevived) const;

    // Set in content.
    Engine::Ref<Engine::SceneObject> _answers;
    Engine::Ref<Engine::Image> _timerImage;
    Engine::Ref<Engine::TextLabel> _useKeysButtonText;
    Engine::Ref<Engine::TextLabel> _keyCountText;
    Engine::Ref<BaseLocalized> _useKeysText;
    Engine::Ref<Engine::SceneObject> _keysButton;  // with all that belongs to it
    Engine::Ref<Engine::SceneObject> _film;        // the same for a film
    Engine::Ref<AdsButtonWidget> _adStatusButton;
    Engine::Ref<Engine::SceneObject> _defaultHeadlineRoot;  // unless there is a hint
    Engine::Ref<QARVOButton> _outsideHitBox;
    Engine::Ref<Engine::SceneObject> _bonusRoot;
    Engine::Ref<ImageLoader> _bonusIconLoader;
    Engine::Ref<BaseLocalized> _bonusName;
    float _bonusAnimationDelay = 0.0f;                  // seconds, so that a hint is read first
    std::vector<ReviveHintWidgetMapping> _hintWidgets;  // the first of a kind counts
    Engine::Ref<Engine::SceneObject> _hintRoot;
    Engine::Ref<Common::EventChannel> _reviveEvent;
    Engine::Ref<Common::EventChannel> _playerStartedReviveAdEvent;
    Engine::Ref<Common::EventChannel> _gameReviveAdWatchSuccessEvent;
    Engine::Ref<Common::EventChannel> _gameReviveAdWatchFailureEvent;
    Engine::Ref<Common::EventChannel> _endRunEvent;
    Engine::Ref<Common::EventChannel> _backHandlingEvent;
    Engine::Ref<ReviveSystem> _reviveSystem;
    Engine::Ref<NotEnoughCurrencySystem> _notEnoughCurrencySystem;
    Engine::Ref<Meta::AnalyticsEventController> _analyticsEventController;

    bool _isFilmOffered = false;
    int _keyCost = 0;
    float _time = 0.0f;  // seconds since the answers came
    float _timeToAutoDismiss = 0.0f;
    float _delayForUserDismiss = 0.0f;
    bool _countdownPaused = false;  // for good, once he has paid
    bool _dismissed = false;
    bool _isLookingAway = false;
    std::vector<Engine::Subscription> _subscriptions;
};

}  // namespace QARVO::Dunrail
