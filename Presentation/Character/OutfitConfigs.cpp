/*
 * Dresses a character for one of four uses: running, menu, idling or thumbnail. An outfit picks
 * the config for the asked mode, and that config passes its visuals, eyes, props and animator on
 * to the graphics it is given. The configs keep no record of what they have dressed, so one can
 * serve several characters. Which steps run depends on the kind of config and, for menus and
 * thumbnails, on whether the pose animator is wanted.
 */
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
    // An empty outfit id becomes "default", so a character "a" without one gives a name beginning
    // with "a_default_".
    return Engine::Format("{0}_{1}_{2}", characterId, outfitId.empty() ? "default" : outfitId, mode);
}

void OutfitBaseConfig::ApplyToCharacter(ICharacterGraphics& graphics, bool /*useOutfitAnimator*/,
                                        bool spawnProps) const {
    // No animator is set here, whatever the flag says; run configs use this version, as they do
    // not override it.
    graphics.ApplyVisuals(_visuals);
    graphics.ConfigureEyes(_eyeConfig);
    if (spawnProps)
        graphics.AddProps(_props);
}
void OutfitIdleConfig::ApplyToCharacter(ICharacterGraphics& graphics, bool /*useOutfitAnimator*/,
                                        bool spawnProps) const {
    graphics.ApplyVisuals(_visuals);
    // The idle animator is applied whatever the flag says.
    graphics.ApplyAnimatorController(_idleAnimator);
    if (spawnProps)
        graphics.AddProps(_props);
    graphics.SetOutfitIndex(_animatorIndexParameter);
    graphics.ConfigureEyes(_eyeConfig);
}
void OutfitMenuConfig::ApplyToCharacter(ICharacterGraphics& graphics, bool useOutfitAnimator, bool spawnProps) const {
    graphics.ApplyVisuals(_visuals);
    graphics.ConfigureEyes(_eyeConfig);
    // Visuals and eyes are done by now and apply in both cases. Props go with the pose here, so
    // without its animator none are added even if spawnProps is true.
    if (!useOutfitAnimator)
        return;
    // These go on after the base visuals, and only along with the pose animator.
    if (_customizePoseVisuals)
        graphics.ApplyVisuals(_visualsForPoseAnimator);
    if (spawnProps)
        graphics.AddProps(_props);
    graphics.ApplyAnimatorController(_poseAnimator);
    graphics.SetOutfitIndex(_animatorIndexParameter);
}

void CharacterOutfit::ApplyToCharacter(ICharacterGraphics& graphics, OutfitVisualMode mode, bool usePoseAnimator,
                                       bool spawnProps) const {
    // The config of the asked mode must be set, as the call goes straight through it. Run and Idle
    // ignore usePoseAnimator; Menu and Thumbnail are of the same class and heed it.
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
    // Of these three only the props are marked as optional in content.
    type.Base<Engine::DataObject>()
        .Field<&OutfitBaseConfig::_visuals>()
        .Field<&OutfitBaseConfig::_eyeConfig>()
        .Field<&OutfitBaseConfig::_props>(Engine::MayBeNone());
}
void Describe(Engine::TypeBuilder<OutfitRunConfig>& type) {
    // An outfit may go without a spray can, but its idle animation is not marked as optional.
    type.Base<OutfitBaseConfig>()
        .Field<&OutfitRunConfig::_sprayCanAttachPoint>(Engine::MayBeNone())
        .Field<&OutfitRunConfig::_sprayCanTemplate>(Engine::MayBeNone())
        .Field<&OutfitRunConfig::_idleAnimation>();
}
void Describe(Engine::TypeBuilder<OutfitIdleConfig>& type) {
    type.Base<OutfitBaseConfig>()
        .Field<&OutfitIdleConfig::_animatorIndexParameter>()
        .Field<&OutfitIdleConfig::_idleAnimator>();
}
void Describe(Engine::TypeBuilder<OutfitMenuConfig>& type) {
    type.Base<OutfitBaseConfig>()
        .Field<&OutfitMenuConfig::_animatorIndexParameter>()
        .Field<&OutfitMenuConfig::_poseAnimator>()
        .Field<&OutfitMenuConfig::_customizePoseVisuals>()
        .Field<&OutfitMenuConfig::_visualsForPoseAnimator>()
        .Field<&OutfitMenuConfig::_highscoreAnimationOverrideTrigger>()
        .Field<&OutfitMenuConfig::_screenOffsets>();
}
void Describe(Engine::TypeBuilder<CharacterOutfit>& type) {
    type.Field<&CharacterOutfit::OutfitId>()
        .Field<&CharacterOutfit::Run>()
        .Field<&CharacterOutfit::Idle>()
        .Field<&CharacterOutfit::Menu>()
        .Field<&CharacterOutfit::Thumbnail>();
}
void Describe(Engine::TypeBuilder<CharacterConfig>& type) {
    type.Base<Engine::DataObject>().Field<&CharacterConfig::CharacterId>().Field<&CharacterConfig::Outfits>();
}
void Describe(Engine::TypeBuilder<CharacterPreviewData>& type) {
    type.Field<&CharacterPreviewData::Clips>()
        .Field<&CharacterPreviewData::AnimationNames>()
        .Field<&CharacterPreviewData::FolderName>()
        .Field<&CharacterPreviewData::Config>();
}
static const Engine::Described<OutfitBaseConfig> baseConfig;
static const Engine::Described<OutfitRunConfig> runConfig;
static const Engine::Described<OutfitIdleConfig> idleConfig;
static const Engine::Described<OutfitMenuConfig> menuConfig;
static const Engine::Described<CharacterOutfit> outfit;
static const Engine::Described<CharacterConfig> characterConfig;
static const Engine::Described<CharacterPreviewData> previewData;

}  // namespace QARVO::Dunrail
