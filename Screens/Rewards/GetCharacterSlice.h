#pragma once

#include "Screens/Rewards/BaseRewardSlice.h"

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

class CharacterOutfitLoader;
class MenuCharacter;

/// Welcomes a character, or shows one in a new outfit.
class GetCharacterSlice final : public BaseRewardSlice {
public:
    GetCharacterSlice();
    ~GetCharacterSlice() override;

    void SetData(const std::shared_ptr<RewardSliceStateInfo>& state) override;
    void PrepareShow() override;
    void PrepareHide() override;
    void UpdateSlice() override;

    void OnTapToContinue();

private:
    friend void Describe(Engine::TypeBuilder<GetCharacterSlice>& type);

    // Set in content.
    Engine::Ref<MenuCharacter> _characterModel;
    Engine::Ref<Engine::TextLabel> _outfitNameLabel;
    // Both are seen when he comes as a reward of the season.
    Engine::Ref<Engine::SceneObject> _seasonHuntTitle;
    Engine::Ref<Engine::SceneObject> _seasonHuntTokenRoot;
    float _tapToContinueTime = 0.0f;  // seconds
    Engine::Ref<Common::EventChannel> _celebrationAudioEvent;

    float _timer = 0.0f;
    std::unique_ptr<CharacterOutfitLoader> _outfitLoader;
};

}  // namespace QARVO::Dunrail
