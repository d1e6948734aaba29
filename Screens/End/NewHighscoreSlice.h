/*
 * Declares the high score screen with its settings from content and the state of its showing.
 * PrepareShow starts both the loading and the delay; OnCharacterLoaded and ShowTapToContinue
 * follow in either order, and HandleTapToContinue has no effect before the latter.
 */
#pragma once

#include "Engine/Curve.h"
#include "Engine/Math.h"
#include "Engine/Routine.h"
#include "Engine/Tween.h"
#include "UI/Navigation/Slice.h"

namespace QARVO::Common {
class EventChannel;
}
namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

class BaseLocalized;
class CharacterOutfitLoader;
class MenuCharacter;
class OutfitBaseConfig;
struct NewHighScoreStateInfo;

/// Celebrates the best run ever: the runner comes running, and a tap goes on.
class NewHighscoreSlice final : public Slice {
public:
    NewHighscoreSlice();
    // Not defaulted here, since CharacterOutfitLoader is incomplete at this point.
    ~NewHighscoreSlice() override;

    void PrepareShow() override;
    void PrepareHide() override;

    void ShowTapToContinue();
    void HandleTapToContinue();

private:
    friend void Describe(Engine::TypeBuilder<NewHighscoreSlice>& type);
    void OnCharacterLoaded(const Engine::Ref<OutfitBaseConfig>& outfit);
    void SetupCharacterMovement();
    void SetAnimationSpeed(float speed);

    // Set in content.
    Engine::Ref<BaseLocalized> _titleText;
    Engine::Ref<Engine::TextLabel> _highscoreValueText;
    Engine::Ref<Engine::TextLabel> _coinPointsText;  // what of it the coins brought
    Engine::Ref<Engine::TextLabel> _tapToContinueText;
    // Seconds from PrepareShow on, not from the moment the runner is loaded.
    float _tapToContinueDelay = 3.0f;
    Engine::Ref<Engine::Transform> _rotatingTransform;  // the stage; may be none
    Engine::Vec3 _targetAngle;                          // degrees
    Engine::Ref<MenuCharacter> _menuCharacter;
    Engine::Ref<Engine::Transform> _characterTranslationRoot;
    // Local z where he starts; he ends at 0. With the defaults that is 25 units in 2 seconds, 12.5
    // a second on average.
    float _startZ = -25.0f;
    float _moveTime = 2.0f;
    Engine::Curve _moveEase;  // without keys: evenly
    float _animationSpeedStartValue = 3.0f;
    float _animationSpeedEndValue = 1.0f;
    float _animationSpeedTime = 2.0f;
    Engine::Curve _animationSpeedEase;
    Engine::Ref<Common::EventChannel> _backHandlingEvent;
    Engine::Ref<Common::EventChannel> _playHighscoreAudio;

    // The speed last asked for, valid also while there is no animator.
    float _animationSpeed = 1.0f;
    // Opened by ShowTapToContinue, closed by the tap that uses it.
    bool _allowTapToContinue = false;
    Engine::Tween _localMoveTween;
    // Null when the screen was entered without such info.
    std::shared_ptr<NewHighScoreStateInfo> _stateInfo;
    std::unique_ptr<CharacterOutfitLoader> _loader;
    Engine::Subscription _back;
};

}  // namespace QARVO::Dunrail
