#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"
#include "Engine/Tween.h"
#include "Presentation/Board/Teleport/TeleportEffectController.h"
#include "Presentation/Board/Teleport/TeleportEffectHelper.h"

namespace QARVO::Dunrail {

class MenuCharacter;
class ModelAttachPointType;

/// Shows in a menu that a board teleports: the character vanishes and comes back in the middle of the board's
/// own animation, which calls TeleportStart and TeleportEnd. It lies beside the parts of the board's model.
class MenuTeleportEffectController : public Engine::Component {
public:
    virtual void Initialize(const Engine::Ref<MenuCharacter>& menuCharacter) { _character = menuCharacter; }
    virtual void Cleanup() = 0;
    virtual void TeleportStart() = 0;
    virtual void TeleportEnd() = 0;

    const Engine::Ref<MenuCharacter>& Character() const { return _character; }

protected:
    void OnCreated() override;
    void OnUpdate() override;
    virtual void UpdateState() = 0;  // each frame of a teleport

    void EnterState(TeleportEffectState state);
    void EnableDisableRenderers(bool value);
    void ShowCharacter(bool visible);

    TeleportEffectState _teleportState = TeleportEffectState::None;
    float _timer = 0.0f;             // seconds in this state
    Renderers _hoverboardRenderers;  // set in content, or found

private:
    friend void Describe(Engine::TypeBuilder<MenuTeleportEffectController>& type);
    bool _lookForHoverboardRenderers = false;
    Engine::Ref<MenuCharacter> _character;
};

/// Shrinks him in a glowing material, and lets him pop up in a warp.
class DefaultMenuTeleportEffectController final : public MenuTeleportEffectController {
public:
    void Cleanup() override;
    void TeleportStart() override;
    void TeleportEnd() override;

protected:
    void UpdateState() override;

private:
    friend void Describe(Engine::TypeBuilder<DefaultMenuTeleportEffectController>& type);
    void GiveBoardBack();

    // Set in content.
    Engine::Ref<Engine::Material> _teleportFXMaterial;
    Engine::Ref<Engine::SceneObject> _warpEffect;  // a template
    Engine::Ref<ModelAttachPointType> _warpAttachPoint;
    Engine::Vec3 _endModelScale;
    float _teleportStartDuration = 0.15f;  // seconds
    float _teleportEndDuration = 0.2f;

    Engine::Ref<Engine::SceneObject> _warp;  // made at the first teleport
    std::optional<Materials> _hoverboardMaterialsCache;
    Engine::Tween _scaleTween;
};

/// Hides him between two warps. Nothing uses it yet: boards have a DefaultMenuTeleportEffectController.
class SimpleWarpsMenuTeleportEffectController : public MenuTeleportEffectController {
public:
    void Initialize(const Engine::Ref<MenuCharacter>& menuCharacter) override;
    void Cleanup() override;
    void TeleportStart() override;
    void TeleportEnd() override;

protected:
    void UpdateState() override;

private:
    friend void Describe(Engine::TypeBuilder<SimpleWarpsMenuTeleportEffectController>& type);
    void PlayNextWarp();
    void ShowAll(bool visible);

    // Set in content.
    Engine::Ref<Engine::SceneObject> _startWarp;
    Engine::Ref<Engine::SceneObject> _endWarp;
    Engine::Ref<ModelAttachPointType> _warpAttachPoint;
    Engine::Vec3 _scale = Engine::One;
    float _teleportEndDuration = 0.2f;  // seconds

    Engine::Quat _startWarpRotation;
    Engine::Quat _endWarpRotation;
    bool _isInitialized = false;
    bool _hidShadow = false;
};

/// Hides him between two warps, each time in the next colour. Nothing uses it yet: boards have a
/// DefaultMenuTeleportEffectController.
class ColorChangingMenuTeleportEffectController final : public SimpleWarpsMenuTeleportEffectController {
public:
    void Cleanup() override;
    void TeleportStart() override;

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<ColorChangingMenuTeleportEffectController>& type);

    // Set in content.
    int _colorCount = 1;  // bands in the effect's texture
    Renderers _effectRenderers;
    bool _offsetInXAxis = true;  // the bands lie side by side, else one above the other

    Materials _affectedMaterials;
};

}  // namespace QARVO::Dunrail
