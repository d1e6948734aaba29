#pragma once

#include "Engine/Ref.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {
class AnimationClip;
}

namespace QARVO::Dunrail {

class CharacterConfig;

/// Whom the previewer shows, in what, and what he does. Its parts share the default one.
struct AnimPreviewerSelection {
    static constexpr const char* DefaultCharacterSelected = "torvin";
    static constexpr const char* DefaultOutfit = "default";
    static constexpr const char* DefaultAnimation = "FestiveTorvin_Breathe";

    std::string CharacterID = DefaultCharacterSelected;
    std::string OutfitID = DefaultOutfit;
    std::string Animation = DefaultAnimation;
    std::string BoardID;  // empty: none, as the next
    std::string BoardVariantID;
    bool ShowProps = true;

    static const std::shared_ptr<AnimPreviewerSelection>& Default();
};

/// What there is to preview: all that has art. `DebugContentInjector` explains the folders.
///
/// Each list is built when it is first asked for. Without its folder that fails.
struct AnimPreviewerSelectorHelper {
    static std::vector<std::string> GetCharactersList();
    static std::vector<std::string> GetCharacterOutfits(const std::string& id);
    static std::vector<std::vector<std::string>> GetOutfitsList();
    static std::vector<std::string> GetBoardsList();
    static std::vector<std::string> GetBoardUpgrades(const std::string& id);

    static Engine::Ref<CharacterConfig> GetCharacterConfig(const std::string& id);  // or none
    /// Of all characters; the first one that is named after this character comes first from now on.
    static const std::vector<std::string>& CharacterAnimationsList(const std::string& characterID);
    static Engine::Ref<Engine::AnimationClip> GetCharacterAnimationClip(std::string_view clipName);
    static Engine::Ref<Engine::AnimationClip> GetCharacterAnimationClip(const std::string& charID,
                                                                        std::string_view clipName);
};

}  // namespace QARVO::Dunrail
