#pragma once

#include "Engine/DataObject.h"
#include "Presentation/Animation/AnimatorStateConstraints.h"
#include "Presentation/Character/CharacterGraphics.h"
#include "Screens/Models/MenuModelOffset.h"

#include <string>
#include <vector>

namespace QARVO::Dunrail {

class CharacterEyesConfig;
class ModelAttachPointType;

/// For what an outfit is made: each has its own meshes.
enum class OutfitVisualMode { Run, Menu, Idle, Thumbnail };

/// Dresses a character's model.
class OutfitBaseConfig : public Engine::DataObject {
public:
    static std::string IdToOutfitConfig(const std::string& characterId, const std::string& outfitId,
                                        OutfitVisualMode mode);

    virtual void ApplyToCharacter(CharacterGraphics& graphics, bool useOutfitAnimator, bool spawnProps) const;

protected:
    friend void Describe(Engine::TypeBuilder<OutfitBaseConfig>& type);

    // Set in content.
    CharacterOutfitVisuals _visuals;
    Engine::Ref<CharacterEyesConfig> _eyeConfig;
    Engine::Ref<Engine::SceneObject> _props;
};

class OutfitRunConfig final : public OutfitBaseConfig {
public:
    const AnimatorStateConstraints& IdleAnimation() const { return _idleAnimation; }
    const Engine::Ref<ModelAttachPointType>& SprayCanAttachPoint() const { return _sprayCanAttachPoint; }
    const Engine::Ref<Engine::SceneObject>& SprayCanTemplate() const { return _sprayCanTemplate; }

private:
    friend void Describe(Engine::TypeBuilder<OutfitRunConfig>& type);

    Engine::Ref<ModelAttachPointType> _sprayCanAttachPoint;
    Engine::Ref<Engine::SceneObject> _sprayCanTemplate;
    AnimatorStateConstraints _idleAnimation{"IdlePaint"};
};

class OutfitIdleConfig final : public OutfitBaseConfig {
public:
    void ApplyToCharacter(CharacterGraphics& graphics, bool useOutfitAnimator,
                          bool spawnProps) const override;
    const Engine::Ref<Engine::RuntimeAnimatorController>& IdleAnimator() const { return _idleAnimator; }

private:
    friend void Describe(Engine::TypeBuilder<OutfitIdleConfig>& type);

    int _animatorIndexParameter = 0;
    Engine::Ref<Engine::RuntimeAnimatorController> _idleAnimator;
};

/// For menus and thumbnails.
class OutfitMenuConfig final : public OutfitBaseConfig, public IModelOffsetProvider {
public:
    void ApplyToCharacter(CharacterGraphics& graphics, bool useOutfitAnimator,
                          bool spawnProps) const override;
    void ApplyModelOffsetForScreen(MenuModelPlacement placement, Engine::Transform& modelRoot) const {
        TryToApplyOffset(*this, placement, modelRoot);
    }
    const Engine::Ref<Engine::RuntimeAnimatorController>& PoseAnimator() const { return _poseAnimator; }
    const std::string& HighscoreAnimationOverrideTrigger() const {
        return _highscoreAnimationOverrideTrigger;
    }
    const std::vector<MenuModelTransformOffset>& Offsets() const override { return _screenOffsets; }

private:
    friend void Describe(Engine::TypeBuilder<OutfitMenuConfig>& type);

    int _animatorIndexParameter = 0;
    Engine::Ref<Engine::RuntimeAnimatorController> _poseAnimator;
    bool _customizePoseVisuals = false;
    CharacterOutfitVisuals _visualsForPoseAnimator;
    std::string _highscoreAnimationOverrideTrigger;
    std::vector<MenuModelTransformOffset> _screenOffsets;
};

/// All looks of one outfit.
struct CharacterOutfit {
    std::string OutfitId;
    Engine::Ref<OutfitBaseConfig> Run;
    Engine::Ref<OutfitIdleConfig> Idle;
    Engine::Ref<OutfitMenuConfig> Menu;
    Engine::Ref<OutfitMenuConfig> Thumbnail;

    void ApplyToCharacter(CharacterGraphics& graphics, OutfitVisualMode mode, bool usePoseAnimator,
                          bool spawnProps) const;
};

class CharacterConfig final : public Engine::DataObject {
public:
    std::string CharacterId;
    std::vector<CharacterOutfit> Outfits;
};

}  // namespace QARVO::Dunrail
