#pragma once

#include "Engine/Component.h"
#include "Engine/DataObject.h"
#include "Engine/Math.h"

#include <optional>
#include <vector>

namespace Engine {
class Material;
class SkinnedMeshRenderer;
}  // namespace Engine

namespace QARVO::Dunrail {

class BlendShapeListener;
class CharacterGraphics;

struct EyeBlinkSettings {
    bool Enable = true;
    float BlinkDuration = 0.15f;  // seconds
    float MinTimeBetweenBlinks = 0.4f;
    float MaxTimeBetweenBlinks = 5.7f;
};

struct EyeFocusSettings {
    bool Enable = true;
    int EyeMaterialIndex = 0;
    Engine::Vec2 FocusAreaSize{25.0f, 20.0f};
    Engine::Vec2 TextureOffsetLimit{0.5f, 0.5f};  // radians to which the eyes can turn
    Engine::Vec2 OutOfFocusOffsetDecrease{0.1f, 0.1f};
    float MaxTimeBetweenShifts = 1.0f;  // seconds between glances
    float MinTimeBetweenShifts = 0.1f;
};

/// How the eyes of an outfit behave.
class CharacterEyesConfig final : public Engine::DataObject {
public:
    void ApplyToCharacter(CharacterGraphics& graphics) const;

private:
    friend void Describe(Engine::TypeBuilder<CharacterEyesConfig>& type);

    EyeBlinkSettings _blinkSettings;
    EyeFocusSettings _focusSettings;
};

/// Closes the eyes now and then.
class CharacterBlinkController final : public Engine::Component {
public:
    bool IsEyeBeingAnimated = false;  // set by the model in each frame

    void AssignMeshRenderer(Engine::Ref<Engine::SkinnedMeshRenderer> face);
    void AssignHeadBlendShapeListener(Engine::Ref<BlendShapeListener> listener);
    void Initialize(std::optional<EyeBlinkSettings> settings);
    void EnableBlinkIfValid();
    void DisableBlink();
    void Blink();  // as soon as possible

protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<CharacterBlinkController>& type);
    void ToggleBlink();
    float GetBlinkWaitTime() const;

    // Set in content.
    int _blinkBlendShapeIndex = 0;
    float _closedEyeValue = 100.0f;
    float _openEyeValue = 0.0f;

    Engine::Ref<Engine::SkinnedMeshRenderer> _faceRenderer;
    Engine::Ref<BlendShapeListener> _headBlendShapeListener;
    float _blinkTimer = 0.0f;
    float _blinkWaitTime = 0.0f;
    bool _isBlinking = false;
    std::optional<EyeBlinkSettings> _blinkSettings;
};

/// Turns the eyes to a point, with small glances around it, by moving the texture of the eyes.
class CharacterEyeFocusController final : public Engine::Component {
public:
    bool IsEyeBeingAnimated = false;  // set by the model in each frame

    void AssignMeshRenderer(Engine::Ref<Engine::SkinnedMeshRenderer> face);
    void AssignScreenFocusPoint(Engine::Ref<Engine::Transform> focusPoint);
    void Initialize(CharacterGraphics& graphics, std::optional<EyeFocusSettings> settings);
    void EnableEyeFocusIfValid();
    void CacheMaterials();
    bool IsOffsetWithinLimit(float x, float y) const;

protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<CharacterEyeFocusController>& type);
    enum class FocusState { LookingAway, LookingAtFocusPoint };

    void Glance();
    Engine::Vec2 Aim() const;
    void TurnEyes(Engine::Vec2 angles);  // as far as they can, unless they look away
    void SetEyeOffset(Engine::Vec2 angles);

    // Set in content.
    Engine::Vec2 _textureOffsetMultiplier{0.1f, 0.1f};  // texture units for each radian
    Engine::Ref<Engine::Transform> _headTransform;
    Engine::Ref<Engine::Transform> _defaultFocusOrigin;
    Engine::Ref<Engine::Transform> _focusOriginWhenAnimated;
    Engine::Ref<Engine::Transform> _focusTargetWhenAnimated;
    Engine::Vec2 _focusAreaScale{1.0f, 1.0f};
    bool _debugMode = false;  // the eyes follow the point exactly

    Engine::Ref<Engine::Transform> _defaultFocusTarget;
    Engine::Ref<CharacterBlinkController> _blinkController;
    Engine::Ref<Engine::SkinnedMeshRenderer> _faceRenderer;
    std::vector<Engine::Ref<Engine::Material>> _faceRendererMaterialsCache;
    std::optional<EyeFocusSettings> _focusSettings;
    FocusState _currentState = FocusState::LookingAtFocusPoint;
    float _focusShiftTimer = 0.0f;
    float _focusShiftWaitTime = 0.0f;
    Engine::Vec3 _originalFocusPosition;
    Engine::Vec2 _currentOffsetLimits;
    Engine::Vec2 _focusAreaSize;
};

}  // namespace QARVO::Dunrail
