#pragma once

#include "Engine/Math.h"
#include "Engine/Tween.h"
#include "Presentation/Board/Teleport/TeleportEffectController.h"
#include "Presentation/Board/Teleport/TeleportEffectHelper.h"

namespace Engine {
class Animator;
}

namespace QARVO::Common {
class BoolVariable;
}

namespace QARVO::Dunrail {

class CharacterGraphics;
class CharacterGraphicsController;

/// Shrinks the runner and his board in a glowing material, plays a warp, and lets him pop up in the next
/// lane.
class DefaultTeleportEffectController final : public TeleportEffectController {
public:
    void Initialize(CharacterInfo& character) override;
    void Cleanup() override;

protected:
    void OnLaneChangingStarted(int direction) override;
    void OnLaneChangingFinished() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<DefaultTeleportEffectController>& type);
    void SetUpWarp();
    void PlayWarp();
    void DropUnplayedWarp();
    void FadeOffset();
    void ComeBack();  // at once
    void End();
    void GiveBack();

    // Set in content.
    Engine::Ref<Engine::Material> _teleportFXMaterial;
    Engine::Ref<Engine::SceneObject> _warpEffect;  // takes itself away after playing
    float _warpSpeedScale = 0.01f;                 // from the runner's speed to that of the warp
    float _warpPlayOffset = -0.01f;                // seconds after the end of the lane change
    Engine::Vec3 _endModelScale;
    Engine::Ref<Common::BoolVariable> _runPaused;

    Engine::Ref<CharacterGraphicsController> _characterGraphics;
    std::optional<Renderers> _hoverboardRenderers;
    std::optional<Materials> _hoverboardMaterialsCache;  // what the board wears otherwise
    Engine::Ref<Engine::Animator> _warpEffectAnimator;   // while it waits to play
    float _timer = 0.0f;
    float _warpPlayTime = 0.0f;
    float _teleportDuration = 0.0f;  // seconds
    Engine::Tween _scaleTween;
    Engine::Tween _offsetTween;
};

/// Hides the runner and his board, and plays an animation of its own in their place. Nothing uses it yet: boards have a
/// DefaultTeleportEffectController.
class AnimatedTeleportEffectController : public TeleportEffectController {
public:
    void Initialize(CharacterInfo& character) override;
    void Cleanup() override;

protected:
    void OnLaneChangingStarted(int direction) override;
    void OnLaneChangingFinished() override {}
    void OnUpdate() override;
    void OnLateUpdate() override;

    const std::optional<Renderers>& HoverboardRenderers() const { return _hoverboardRenderers; }

private:
    friend void Describe(Engine::TypeBuilder<AnimatedTeleportEffectController>& type);
    void ShowRunner(bool visible);
    void End();

    // Set in content.
    Engine::Ref<Engine::Animator> _animator;
    float _gameSpeedMultiplier = 0.1f;  // from the runner's speed to that of the animation
    bool _reparentToCharacter = true;
    Engine::Vec3 _positionOffset;
    Engine::Ref<Engine::Transform> _endEffect;  // where the runner comes back
    float _minAnimationWaitTime = 0.05f;        // seconds until the animator shows the new state
    float _endTime = 0.2f;                      // seconds between the animation's end and the runner's return

    std::optional<Renderers> _hoverboardRenderers;
    Engine::Vec3 _startPos;
    float _timer = 0.0f;
};

/// Plays an animation in the runner's place, each time in another colour. Nothing uses it yet: boards have a
/// DefaultTeleportEffectController.
class ColorChangingTeleportEffectController final : public AnimatedTeleportEffectController {
public:
    void Initialize(CharacterInfo& character) override;

protected:
    void OnLaneChangingStarted(int direction) override;

private:
    friend void Describe(Engine::TypeBuilder<ColorChangingTeleportEffectController>& type);

    // Set in content.
    int _colorCount = 1;  // bands in the effect's texture
    Renderers _effectRenderers;
    bool _offsetInXAxis = true;  // the bands lie side by side, else one above the other

    Materials _affectedMaterials;
};

}  // namespace QARVO::Dunrail
