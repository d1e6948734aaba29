#pragma once

#include "Engine/Component.h"
#include "Foundation/Variables/ToggleValue.h"

#include <array>
#include <vector>

namespace Engine {
class Animator;
class Material;
class Mesh;
class RuntimeAnimatorController;
class SkinnedMeshRenderer;
}  // namespace Engine

namespace QARVO::Dunrail {

class BlendShapeListener;
class CharacterBlinkController;
class CharacterEyeFocusController;
class CharacterEyesConfig;
class CharacterGraphics;
class ModelAttachPoints;

/// A mesh that an outfit may leave out.
struct ToggleMesh final : Common::ToggleValue<Engine::Ref<Engine::Mesh>> {};

/// What an outfit looks like.
struct CharacterOutfitVisuals {
    Engine::Ref<Engine::Material> Material;
    Engine::Ref<Engine::Mesh> HeadMesh;
    Engine::Ref<Engine::Mesh> MainMesh;
    ToggleMesh ExtraMesh;

    /// What is set in `overrides`, and the base for the rest.
    static CharacterOutfitVisuals GetOverriddenVisuals(const CharacterOutfitVisuals& base,
                                                       const CharacterOutfitVisuals& overrides);
};

/// Something of an outfit that moves with the character.
struct ICharacterAnimationProp {
    virtual ~ICharacterAnimationProp() = default;
    virtual void Initialize(CharacterGraphics& graphics) = 0;
    virtual void Refresh(CharacterGraphics& graphics) = 0;
    virtual void Cleanup() = 0;
};

/// What outfits dress.
struct ICharacterGraphics {
    virtual ~ICharacterGraphics() = default;
    virtual const Engine::Ref<Engine::Animator>& Animator() const = 0;
    virtual int OutfitIndex() const = 0;
    virtual void SetOutfitIndex(int index) = 0;
    virtual void ApplyVisuals(const CharacterOutfitVisuals& visuals) = 0;
    /// None changes nothing.
    virtual void ApplyAnimatorController(const Engine::Ref<Engine::RuntimeAnimatorController>& controller) = 0;
    /// The spawned objects; none without a template, or when its root has no script for props.
    virtual std::vector<Engine::Ref<Engine::SceneObject>> AddProps(
        const Engine::Ref<Engine::SceneObject>& propsTemplate) = 0;
    virtual void ConfigureEyes(const Engine::Ref<CharacterEyesConfig>& eyes) = 0;  // none: those of the model
};

/// A character's model: its animator, its meshes, its eyes. Outfits dress it; whoever shows it drives its
/// animator.
class CharacterGraphics final : public Engine::Component, public ICharacterGraphics {
public:
    const Engine::Ref<Engine::Animator>& Animator() const override { return _animator; }
    const Engine::Ref<ModelAttachPoints>& AttachPoints() const { return _attachPoints; }
    const Engine::Ref<CharacterBlinkController>& BlinkController() const { return _blinkController; }
    const Engine::Ref<CharacterEyeFocusController>& EyeFocusController() const { return _eyeFocusController; }
    const Engine::Ref<Engine::Transform>& BlendShapeControlTransform() const { return _blendShapeControlTransform; }
    int RendererLayer() const;

    void ApplyVisuals(const CharacterOutfitVisuals& visuals) override;
    void ApplyAnimatorController(const Engine::Ref<Engine::RuntimeAnimatorController>& controller) override;
    void UseMenuAnimations();
    void UseRunAnimations();
    int OutfitIndex() const override { return _outfitIndex; }
    void SetOutfitIndex(int index) override;

    void SetMaterials(const Engine::Ref<Engine::Material>& material);  // until they are reset
    void ResetMaterials();
    void SetRenderersEnabled(bool enabled);
    void PauseAnimator();
    void UnpauseAnimator();

    std::vector<Engine::Ref<Engine::SceneObject>> AddProps(
        const Engine::Ref<Engine::SceneObject>& propsTemplate) override;
    void RefreshProps();
    void CleanupProps();
    void Cleanup() { CleanupProps(); }

    void ConfigureEyes(const Engine::Ref<CharacterEyesConfig>& eyes) override;
    void AssignEyeFocusPoint(const Engine::Ref<Engine::Transform>& focusPoint);
    void EnableEyeAnimations();
    void DisableEyeAnimations();

protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<CharacterGraphics>& type);
    std::array<Engine::SkinnedMeshRenderer*, 5> Renderers() const;  // none for those that are missing
    static void SetMaterial(Engine::SkinnedMeshRenderer* renderer, const Engine::Ref<Engine::Material>& material);

    // Set in content.
    Engine::Ref<Engine::Animator> _animator;
    Engine::Ref<Engine::SkinnedMeshRenderer> _mainRenderer;
    Engine::Ref<Engine::SkinnedMeshRenderer> _headRenderer;
    Engine::Ref<Engine::SkinnedMeshRenderer> _outfitRenderer;
    Engine::Ref<Engine::SkinnedMeshRenderer> _sneakersRenderer;  // these two keep materials of their own
    Engine::Ref<Engine::SkinnedMeshRenderer> _jumpersRenderer;
    Engine::Ref<Engine::RuntimeAnimatorController> _menuAnimatorController;
    Engine::Ref<Engine::RuntimeAnimatorController> _runAnimatorController;
    Engine::Ref<ModelAttachPoints> _attachPoints;
    Engine::Ref<Engine::Transform> _blendShapeControlTransform;
    Engine::Ref<Engine::Transform> _eyeControlSwitchTransform;  // above 0.5 an animation moves the eyes
    Engine::Ref<BlendShapeListener> _headBlendShapeListener;
    Engine::Ref<CharacterBlinkController> _blinkController;
    Engine::Ref<CharacterEyeFocusController> _eyeFocusController;
    Engine::Ref<CharacterEyesConfig> _defaultEyeConfig;

    Engine::Ref<Engine::Material> _sneakersMaterial;
    Engine::Ref<Engine::Material> _jumpersMaterial;
    Engine::Ref<Engine::Material> _outfitMaterial;
    int _outfitIndex = 0;
    Engine::Ref<ICharacterAnimationProp> _currentProps;
};

}  // namespace QARVO::Dunrail
