/*
 * Declares the data that says how a character looks in each outfit. A character holds outfits, and
 * an outfit holds one config each for running, idling, menus and thumbnails, all built on a common
 * base with visuals, eyes and props. The interfaces let callers ask for only the part they need,
 * such as the spray can of a run config. The Describe functions name the private fields that
 * content fills, and are therefore friends of the configs.
 */
#pragma once

#include "Engine/DataObject.h"
#include "Presentation/Animation/AnimatorStateConstraints.h"
#include "Presentation/Character/CharacterGraphics.h"
#include "Presentation/Character/MenuModelOffset.h"

#include <string>
#include <vector>

namespace QARVO::Dunrail {

// A declaration is enough, as this header only holds references to these two.
class CharacterEyesConfig;
class ModelAttachPointType;

/// For what an outfit is made: each has its own meshes.
enum class OutfitVisualMode { Run, Menu, Idle, Thumbnail };

/// Dresses a character's model.
struct ICharacterOutfitConfig {
    virtual ~ICharacterOutfitConfig() = default;
    // Among the configs here only the menu one heeds useOutfitAnimator.
    virtual void ApplyToCharacter(ICharacterGraphics& graphics, bool useOutfitAnimator, bool spawnProps) const = 0;
};
/// What he does and holds before a run.
struct ICharacterOutfitRunConfig {
    virtual ~ICharacterOutfitRunConfig() = default;
    virtual const AnimatorStateConstraints& IdleAnimation() const = 0;
    // Both this and the template may be none, so callers must check them before use.
    virtual const Engine::Ref<ModelAttachPointType>& SprayCanAttachPoint() const = 0;
    virtual const Engine::Ref<Engine::SceneObject>& SprayCanTemplate() const = 0;
};
struct ICharacterOutfitMenuConfig {
    virtual ~ICharacterOutfitMenuConfig() = default;
    virtual const std::string& HighscoreAnimationOverrideTrigger() const = 0;  // empty: as all others
};
/// Only tells that an outfit is one for idling.
struct ICharacterOutfitIdleConfig {
    virtual ~ICharacterOutfitIdleConfig() = default;
};

class OutfitBaseConfig : public Engine::DataObject, public ICharacterOutfitConfig {
public:
    static std::string IdToOutfitConfig(const std::string& characterId, const std::string& outfitId,
                                        OutfitVisualMode mode);

    void ApplyToCharacter(ICharacterGraphics& graphics, bool useOutfitAnimator, bool spawnProps) const override;

protected:
    friend void Describe(Engine::TypeBuilder<OutfitBaseConfig>& type);

    // Set in content.
    CharacterOutfitVisuals _visuals;
    Engine::Ref<CharacterEyesConfig> _eyeConfig;
    Engine::Ref<Engine::SceneObject> _props;
};

// Adds no dressing of its own: ApplyToCharacter is the one of the base, which sets no animator.
class OutfitRunConfig final : public OutfitBaseConfig, public ICharacterOutfitRunConfig {
public:
    // These return references into the config, valid only as long as it lives.
    const AnimatorStateConstraints& IdleAnimation() const override { return _idleAnimation; }
    const Engine::Ref<ModelAttachPointType>& SprayCanAttachPoint() const override { return _sprayCanAttachPoint; }
    const Engine::Ref<Engine::SceneObject>& SprayCanTemplate() const override { return _sprayCanTemplate; }

private:
    friend void Describe(Engine::TypeBuilder<OutfitRunConfig>& type);

    Engine::Ref<ModelAttachPointType> _sprayCanAttachPoint;
    Engine::Ref<Engine::SceneObject> _sprayCanTemplate;
    // Stays in force unless content sets another value.
    AnimatorStateConstraints _idleAnimation{"IdlePaint"};
};

class OutfitIdleConfig final : public OutfitBaseConfig, public ICharacterOutfitIdleConfig {
public:
    void ApplyToCharacter(ICharacterGraphics& graphics, bool useOutfitAnimator, bool spawnProps) const override;
    const Engine::Ref<Engine::RuntimeAnimatorController>& IdleAnimator() const { return _idleAnimator; }
    // Takes effect at the next ApplyToCharacter; nothing is passed on to characters dressed
    // before.
    void SetIdleAnimator(Engine::Ref<Engine::RuntimeAnimatorController> animator) { _idleAnimator = animator; }

private:
    friend void Describe(Engine::TypeBuilder<OutfitIdleConfig>& type);

    int _animatorIndexParameter = 0;
    Engine::Ref<Engine::RuntimeAnimatorController> _idleAnimator;
};

/// Dresses a runner for menus and thumbnails.
class OutfitMenuConfig final : public OutfitBaseConfig, public ICharacterOutfitMenuConfig, public IModelOffsetProvider {
public:
    void ApplyToCharacter(ICharacterGraphics& graphics, bool useOutfitAnimator, bool spawnProps) const override;
    void ApplyModelOffsetForScreen(MenuModelPlacement placement, Engine::Transform& modelRoot) const {
        // A screen without an entry is no error: the model then keeps its place, rotation and
        // scale.
        TryToApplyOffset(*this, placement, modelRoot);
    }
    const Engine::Ref<Engine::RuntimeAnimatorController>& PoseAnimator() const { return _poseAnimator; }
    void SetPoseAnimator(Engine::Ref<Engine::RuntimeAnimatorController> animator) { _poseAnimator = animator; }
    const std::string& HighscoreAnimationOverrideTrigger() const override { return _highscoreAnimationOverrideTrigger; }
    // The order counts, since the first entry for a screen wins.
    const std::vector<MenuModelTransformOffset>& Offsets() const override { return _screenOffsets; }

private:
    friend void Describe(Engine::TypeBuilder<OutfitMenuConfig>& type);

    int _animatorIndexParameter = 0;
    Engine::Ref<Engine::RuntimeAnimatorController> _poseAnimator;
    bool _customizePoseVisuals = false;
    // Read only when the flag above is set and the pose animator is used.
    CharacterOutfitVisuals _visualsForPoseAnimator;
    std::string _highscoreAnimationOverrideTrigger;
    std::vector<MenuModelTransformOffset> _screenOffsets;
};

/// All looks of one outfit.
struct CharacterOutfit {
    std::string OutfitId;
    // Held as the base type, so code that wants the spray can or the idle animation has to cast to
    // the run interface.
    Engine::Ref<OutfitBaseConfig> Run;
    Engine::Ref<OutfitIdleConfig> Idle;
    Engine::Ref<OutfitMenuConfig> Menu;
    // Same class as Menu, so a thumbnail can have its own pose and offsets.
    Engine::Ref<OutfitMenuConfig> Thumbnail;

    void ApplyToCharacter(ICharacterGraphics& graphics, OutfitVisualMode mode, bool usePoseAnimator,
                          bool spawnProps) const;
};

class CharacterConfig final : public Engine::DataObject {
public:
    std::string CharacterId;
    std::vector<CharacterOutfit> Outfits;
};

/// What a tool shows a character's movements with.
struct CharacterPreviewData {
    std::vector<Engine::Ref<Engine::AnimationClip>> Clips;
    std::vector<std::string> AnimationNames;
    std::string FolderName;
    Engine::Ref<CharacterConfig> Config;
};

}  // namespace QARVO::Dunrail
