#pragma once

#include "Engine/Curve.h"
#include "Engine/Math.h"
#include "Engine/Tween.h"
#include "GameData/Records/RewardItemData.h"
#include "UI/Navigation/Slice.h"

#include <functional>

namespace Engine {
class Image;
class ParticleSystem;
class Routine;
class SceneObject;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

namespace Meta {
struct TopRunResult;
}
class CharacterSelectionSystem;
class ImageLoader;
class MenuCharacter;
class RewardItemWidget;
class RewardViewSystem;
class TopRunBracketVisuals;

/// What a finished week has brought: the runner celebrates, and in a flash his medal stands there.
///
/// It takes three taps, each with a button of its own: to begin, to hurry, to go on to the rewards.
class GetResultSlice final : public Slice {
public:
    static constexpr const char* WeekKey = "ui.toprun.week";
    static constexpr const char* NoRewardsKey = "ui.toprun.topRunUnranked";
    static constexpr const char* RankKey = "ui.toprun.place";
    static constexpr float ApproximateAnimationTime = 4.0f;  // seconds of celebration before the flash
    static constexpr float AnimationLength = 2.5f;           // seconds in which the medal grows
    static constexpr float ShineRotateSpeed = 35.0f;         // degrees per second, clockwise
    static constexpr float MedalTargetScale = 110.0f;
    static constexpr float MedalUndulateEvaluatorMultiplier = 100.0f;
    static constexpr float MedalUndulateEvaluationSpeed = 0.3f;  // per second, as are the next two
    static constexpr float QuickFlashSpeed = 24.0f;
    static constexpr float RegularFlashSpeed = 1.8f;
    static constexpr float MedalVerticalOffset = 200.0f;
    static constexpr float FlashMidPoint = 0.95f;  // behind a flash as white as this one things change places

    void PrepareShow() override;
    void UpdateSlice() override;

    void DismissOverlay();
    void SpeedUp();
    void Close();

private:
    friend void Describe(Engine::TypeBuilder<GetResultSlice>& type);
    using Step = void (GetResultSlice::*)();

    void ShowTexts(const Meta::TopRunResult& result);
    void ShowMedalModel(const std::string& bracketId);
    void SetupNextStep();
    void BringMedalToFront();
    void EnableRankedDisplay();
    void EnableUnrankedDisplay();
    void UpdateScale(float v);
    void UpdateRotation(float v);
    void UndulateMedal();
    void SetShineActive(bool isActive);
    void SetStarsPlaying(bool isPlaying);
    void SetCharacterAnimation();
    void Flash(float speed, Step onFrame);
    static Engine::Routine PlayFlash(Engine::Ref<GetResultSlice> self, float speed, Step onFrame);
    static Engine::Routine Celebrate(Engine::Ref<GetResultSlice> self);

    // Set in content.
    Engine::Ref<Engine::TextLabel> _score, _weekNumber, _rankingText, _countryText, _rank;
    Engine::Ref<RewardItemWidget> _mainReward;  // the first one; all are shown when this screen closes
    Engine::Ref<Engine::Image> _flashImage;
    Engine::Ref<Engine::SceneObject> _flash;
    Engine::Ref<MenuCharacter> _character;
    Engine::Ref<CharacterSelectionSystem> _charactersSystem;
    Engine::Ref<Engine::SceneObject> _overlay;
    Engine::Ref<Engine::SceneObject> _firstStepSpeedUpButton;
    Engine::Ref<Engine::SceneObject> _textGroup;
    Engine::Ref<Engine::SceneObject> _objectFlairsGroup;
    Engine::Ref<Engine::SceneObject> _countryGroup;
    Engine::Ref<Engine::SceneObject> _encouragementLabel;
    Engine::Ref<Engine::SceneObject> _checkMark;
    Engine::Ref<Engine::SceneObject> _tapToCloseOverlay;
    Engine::Ref<Engine::Transform> _medalRoot;
    Engine::Ref<TopRunBracketVisuals> _bracketVisuals;
    Engine::Ref<Engine::SceneObject> _shine;
    Engine::Ref<Engine::ParticleSystem> _stars;  // may be none
    Engine::Ref<RewardViewSystem> _rewardViewSystem;
    Engine::Curve _medalRotationCurve = Engine::Curve::Line(0.0f, 0.0f, 1.0f, 2.0f);  // turns
    Engine::Curve _medalUndulateCurve{{{0.0f, 0.0f}, {0.5f, 0.3f}, {1.0f, 0.0f}}};
    // White for longer than a frame can take: else a slow one might miss FlashMidPoint, and the medal never came.
    Engine::Curve _flashColorCurve{{{0.0f, 0.0f}, {0.4f, 1.0f}, {0.6f, 1.0f}, {1.0f, 0.0f}}};
    Engine::Ref<ImageLoader> _countryFlagImageLoader;
    float _dismissDelayTime = 1.0f;  // seconds, as is the next one
    float _speedupDelayTime = 0.3f;

    bool _showMedal = false;
    Engine::Ref<Engine::SceneObject> _medal;
    Engine::Color _alphaColor{1.0f, 1.0f, 1.0f, 1.0f};  // its alpha is how white the flash is
    float _medalUndulationEvaluator = 0.0f;
    double _currentTime = 0.0;  // of the last step
    Engine::Vec3 _medalRotation;
    Engine::Tween _floatTween;
    bool _spedUp = false;
    bool _hasResult = false;
    std::vector<Meta::Data::RewardItemData> _pendingRewards;
};

}  // namespace QARVO::Dunrail
