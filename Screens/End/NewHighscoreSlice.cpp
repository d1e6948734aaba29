/*
 * Stages the screen for a new high score: it fills in the points, lets the runner come in while
 * his animation slows down, and after a delay lets a tap go on. Loading the outfit, slowing the
 * animation and waiting for the tap run side by side. They meet in shared fields: _animationSpeed
 * holds the current speed for a model that arrives late, and _allowTapToContinue keeps
 * HandleTapToContinue shut until ShowTapToContinue opens it. The way out is the callback in the
 * state info from the navigation context.
 */
#include "Screens/End/NewHighscoreSlice.h"

#include "Analytics/AnalyticsManager.h"
#include "Analytics/Events/RunEvents.h"
#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Events/EventChannel.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Presentation/Character/CharacterGraphics.h"
#include "Presentation/Character/CharacterOutfitLoader.h"
#include "Profile/ProfileManager.h"
#include "Screens/End/EndRunSequence.h"
#include "Screens/Models/MenuCharacter.h"
#include "Screens/StateInfos.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

// Both are defined here, where CharacterOutfitLoader is complete, as the unique_ptr to it
// requires.
NewHighscoreSlice::NewHighscoreSlice() = default;
NewHighscoreSlice::~NewHighscoreSlice() = default;

// Tween options that follow a curve from content. A curve without keys is left out, so the linear
// ease stays in force.
static Engine::TweenOptions Along(const Engine::Curve& curve) {
    Engine::TweenOptions options{.ease = Engine::Ease::Linear};
    if (!curve.Keys().empty())
        options.curve = curve;
    return options;
}

void NewHighscoreSlice::PrepareShow() {
    Slice::PrepareShow();
    // Stays null without a context or without this kind of info; HandleTapToContinue checks for
    // that.
    _stateInfo = NavigationContext() ? NavigationContext()->TryGet<NewHighScoreStateInfo>() : nullptr;
    _back = ListenOnTop(_backHandlingEvent, [this] { HandleTapToContinue(); });
    _tapToContinueText->Object().SetActive(false);
    const RunSessionData& run = AppManagers::CoreRunner().RunSessionData();
    _highscoreValueText->SetText(LocalizationHelper::ToFormattedNumber(run.EndGamePoints()));
    // An empty text means there is nothing to show for coins, and the label is hidden.
    const std::string coinPoints = PointsForCoins(run);
    _coinPointsText->Object().SetActive(!coinPoints.empty());
    _coinPointsText->SetText(coinPoints);
    if (Meta::ProfileManager::Current()->Stats.Highscore == 0) {  // this run isn't booked yet
        AppManagers::Analytics().LogEvent(Meta::FTUEStepEvent().Configure(Meta::FTUEStep::FirstHighScore));
        _titleText->SetText([] { return LocalizationHelper::GetString("ui.highscore.first"); });
    }
    if (_rotatingTransform)
        _rotatingTransform->SetLocalRotation(Engine::Quat::FromEuler(_targetAngle));

    // OnCharacterLoaded shows him again and starts his way only then, so none of it is spent while
    // he is hidden.
    _menuCharacter->Object().SetActive(false);
    const auto& runner = AppManagers::Characters().SelectedCharacter();
    _loader = std::make_unique<CharacterOutfitLoader>();
    _loader->RequestCharacterOutfit(
        runner.Character, runner.Outfit, OutfitVisualMode::Menu,
        [this](const Engine::Ref<OutfitBaseConfig>& outfit) { OnCharacterLoaded(outfit); }, [] {});

    // Sets the start at once, as the tween below reads its value from _animationSpeed. With the
    // defaults the speed falls from 3 to 1 within 2 seconds.
    SetAnimationSpeed(_animationSpeedStartValue);
    Engine::TweenValue<float>(
        *this, [this] { return _animationSpeed; }, [this](float speed) { SetAnimationSpeed(speed); },
        _animationSpeedEndValue, _animationSpeedTime, Along(_animationSpeedEase));
    _playHighscoreAudio->Raise();
    // The lambda captures nothing and takes what it needs as parameters: those are copied into the
    // coroutine's frame, while captures would vanish with the temporary lambda at the first wait.
    Engine::Start(*this, [](Engine::Ref<NewHighscoreSlice> self, float delay) -> Engine::Routine {
        co_await Engine::Seconds(delay);
        self->ShowTapToContinue();
    }(Engine::Ref(this), _tapToContinueDelay));
}
void NewHighscoreSlice::PrepareHide() {
    Slice::PrepareHide();
    _back.End();
    _loader.reset();
}

void NewHighscoreSlice::ShowTapToContinue() {
    _tapToContinueText->Object().SetActive(true);
    _allowTapToContinue = true;
}
void NewHighscoreSlice::OnCharacterLoaded(const Engine::Ref<OutfitBaseConfig>& outfit) {
    _menuCharacter->Object().SetActive(true);
    SetupCharacterMovement();
    const auto& graphics = _menuCharacter->CharacterGraphics();
    outfit->ApplyToCharacter(*graphics, false, true);
    graphics->UseMenuAnimations();
    _menuCharacter->Initialize();
    // Null for an outfit that doesn't implement the menu interface. That and an empty override
    // both lead to the usual trigger below.
    const auto* own = dynamic_cast<const ICharacterOutfitMenuConfig*>(outfit.Get());
    const std::string trigger = own ? own->HighscoreAnimationOverrideTrigger() : "";
    graphics->Animator()->SetTrigger(trigger.empty() ? "HighscoreRun_main" : trigger);
    // The speed tween has been running since PrepareShow, perhaps without an animator to act on.
    // With the defaults and an even curve, a model that comes after one second starts at 2, not at
    // 3.
    SetAnimationSpeed(_animationSpeed);
}
void NewHighscoreSlice::SetupCharacterMovement() {
    // An earlier movement is ended first, or two tweens would pull at the same transform.
    _localMoveTween.Kill();
    _characterTranslationRoot->SetLocalPosition({0.0f, 0.0f, _startZ});
    _localMoveTween = Engine::TweenLocalPosition(*_characterTranslationRoot, {}, _moveTime, Along(_moveEase));
}
void NewHighscoreSlice::SetAnimationSpeed(float speed) {
    // Kept before the animator is looked up, so the value isn't lost while there is none.
    _animationSpeed = speed;
    if (const auto& animator = _menuCharacter->CharacterGraphics()->Animator())
        animator->SetSpeed(speed);
}

void NewHighscoreSlice::HandleTapToContinue() {
    // Reads the permission and withdraws it in one step: an early tap does nothing, and neither
    // does a second one.
    if (!std::exchange(_allowTapToContinue, false))
        return;
    // A runner who was loaded late may still be on his way; he is put at his goal before the
    // screen closes.
    _localMoveTween.Kill();
    _characterTranslationRoot->SetLocalPosition({});
    // The callback is taken out of the info before it is called, so it runs once, even if it leads
    // back here.
    if (_stateInfo && _stateInfo->CloseCallback)
        std::exchange(_stateInfo->CloseCallback, nullptr)();
}

void Describe(Engine::TypeBuilder<NewHighscoreSlice>& type) {
    using Self = NewHighscoreSlice;
    type.Base<Slice>()
        .Field<&Self::_titleText>()
        .Field<&Self::_highscoreValueText>()
        .Field<&Self::_coinPointsText>()
        .Field<&Self::_tapToContinueText>()
        .Field<&Self::_tapToContinueDelay>()
        .Field<&Self::_rotatingTransform>(Engine::MayBeNone())
        .Field<&Self::_targetAngle>()
        .Field<&Self::_menuCharacter>()
        .Field<&Self::_characterTranslationRoot>()
        .Field<&Self::_startZ>()
        .Field<&Self::_moveTime>()
        .Field<&Self::_moveEase>()
        .Field<&Self::_animationSpeedStartValue>()
        .Field<&Self::_animationSpeedEndValue>()
        .Field<&Self::_animationSpeedTime>()
        .Field<&Self::_animationSpeedEase>()
        .Field<&Self::_backHandlingEvent>()
        .Field<&Self::_playHighscoreAudio>()
        .Operation("HandleTapToContinue", &Self::HandleTapToContinue);
}
static const Engine::Described<NewHighscoreSlice> newHighscoreSliceDescription;

}  // namespace QARVO::Dunrail
