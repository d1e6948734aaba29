#include "Presentation/Character/OutfitConfigs.h"

#include "Engine/Animation/AnimationClip.h"
#include "Engine/Animation/AnimatorController.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Format.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Presentation/Character/Eyes.h"
#include "Presentation/Character/ModelAttachPoints.h"

namespace QARVO::Dunrail {

std::string OutfitBaseConfig::IdToOutfitConfig(const std::string& characterId, const std::string& outfitId,
                                               OutfitVisualMode mode) {
    return Engine::Format("{0}_{1}_{2}", characterId, outfitId.empty() ? "default" : outfitId, mode);
}

void OutfitBaseConfig::ApplyToCharacter(ICharacterGraphics& graphics, bool /*useOutfitAnimator*/,
                                        bool spawnProps) const {
    graphics.ApplyVisuals(_visuals);
    graphics.ConfigureEyes(_eyeConfig);
    if (spawnProps)
        graphics.AddProps(_props);
}
void OutfitIdleConfig::ApplyToCharacter(ICharacterGraphics& graphics, bool /*useOutfitAnimator*/,
                                        bool spawnProps) const {
    graphics.ApplyVisuals(_visuals);
    graphics.ApplyAnimatorController(_idleAnimator);
    if (spawnProps)
        graphics.AddProps(_props);
    graphics.SetOutfitIndex(_animatorIndexParameter);
    graphics.ConfigureEyes(_eyeConfig);
}
void OutfitMenuConfig::ApplyToCharacter(ICharacterGraphics& graphics, bool useOutfitAnimator, bool spawnProps) const {
    graphics.ApplyVisuals(_visuals);
    graphics.ConfigureEyes(_eyeConfig);
    if (!useOutfitAnimator)
        return;
    if (_customizePoseVisuals)
        graphics.ApplyVisuals(_visualsForPoseAnimator);
    if (spawnProps)
        graphics.AddProps(_props);
    graphics.ApplyAnimatorController(_poseAnimator);
    graphics.SetOutfitIndex(_animatorIndexParameter);
}

void CharacterOutfit::ApplyToCharacter(ICharacterGraphics& graphics, OutfitVisualMode mode, bool usePoseAnimator,
                                       bool spawnProps) const {
    switch (mode) {
        case OutfitVisualMode::Run:
            return Run->ApplyToCharacter(graphics, usePoseAnimator, spawnProps);
        case OutfitVisualMode::Menu:
            return Menu->ApplyToCharacter(graphics, usePoseAnimator, spawnProps);
        case OutfitVisualMode::Idle:
            return Idle->ApplyToCharacter(graphics, usePoseAnimator, spawnProps);
        case OutfitVisualMode::Thumbnail:
            return Thumbnail->ApplyToCharacter(graphics, usePoseAnimator, spawnProps);
    }
}

void Describe(Engine::TypeBuilder<OutfitBaseConfig>& type) {
    type.Base<Engine::DataObject>()
        .Field("_visuals", &OutfitBaseConfig::_visuals)
        .Field("_eyeConfig", &OutfitBaseConfig::_eyeConfig)
        .Field("_props", &OutfitBaseConfig::_props, Engine::MayBeNone());
}
void Describe(Engine::TypeBuilder<OutfitRunConfig>& type) {
    type.Base<OutfitBaseConfig>()
        .Field("_sprayCanAttachPoint", &OutfitRunConfig::_sprayCanAttachPoint, Engine::MayBeNone())
        .Field("_sprayCanTemplate", &OutfitRunConfig::_sprayCanTemplate, Engine::MayBeNone())
        .Field("_idleAnimation", &OutfitRunConfig::_idleAnimation);
}
void Describe(Engine::TypeBuilder<OutfitIdleConfig>& type) {
    type.Base<OutfitBaseConfig>()
        .Field("_animatorIndexParameter", &OutfitIdleConfig::_animatorIndexParameter)
        .Field("_idleAnimator", &OutfitIdleConfig::_idleAnimator);
}
void Describe(Engine::TypeBuilder<OutfitMenuConfig>& type) {
    type.Base<OutfitBaseConfig>()
        .Field("_animatorIndexParameter", &OutfitMenuConfig::_animatorIndexParameter)
        .Field("_poseAnimator", &OutfitMenuConfig::_poseAnimator)
        .Field("_customizePoseVisuals", &OutfitMenuConfig::_customizePoseVisuals)
        .Field("_visualsForPoseAnimator", &OutfitMenuConfig::_visualsForPoseAnimator)
        .Field("_highscoreAnimationOverrideTrigger", &OutfitMenuConfig::_highscoreAnimationOverrideTrigger)
        .Field("_screenOffsets", &OutfitMenuConfig::_screenOffsets);
}
void Describe(Engine::TypeBuilder<CharacterOutfit>& type) {
    type.Field("OutfitId", &CharacterOutfit::OutfitId)
        .Field("Run", &CharacterOutfit::Run)
        .Field("Idle", &CharacterOutfit::Idle)
        .Field("Menu", &CharacterOutfit::Menu)
        .Field("Thumbnail", &CharacterOutfit::Thumbnail);
}
void Describe(Engine::TypeBuilder<CharacterConfig>& type) {
    type.Base<Engine::DataObject>()
        .Field("CharacterId", &CharacterConfig::CharacterId)
        .Field("Outfits", &CharacterConfig::Outfits);
}
void Describe(Engine::TypeBuilder<CharacterPreviewData>& type) {
    type.Field("Clips", &CharacterPreviewData::Clips)
        .Field("AnimationNames", &CharacterPreviewData::AnimationNames)
        .Field("FolderName", &CharacterPreviewData::FolderName)
        .Field("Config", &CharacterPreviewData::Config);
}
static const Engine::Described<OutfitBaseConfig> baseConfig;
static const Engine::Described<OutfitRunConfig> runConfig;
static const Engine::Described<OutfitIdleConfig> idleConfig;
static const Engine::Described<OutfitMenuConfig> menuConfig;
static const Engine::Described<CharacterOutfit> outfit;
static const Engine::Described<CharacterConfig> characterConfig;
static const Engine::Described<CharacterPreviewData> previewData;

}  // namespace QARVO::Dunrail
