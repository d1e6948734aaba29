#pragma once

#include "Engine/Math.h"
#include "GameData/ItemIdentifiers.h"
#include "Screens/Rewards/BaseRewardSlice.h"

namespace QARVO::Dunrail {

class BaseLocalized;
class CharacterSelectionSystem;
class MenuCharacter;

/// Shows the runner on a board that the player was given, from one side after the other.
class GetBoardSlice final : public BaseRewardSlice {
public:
    void SetData(const std::shared_ptr<RewardSliceStateInfo>& state) override;
    void PrepareShow() override;
    void UpdateSlice() override;

    void OnTapToContinue();

private:
    friend void Describe(Engine::TypeBuilder<GetBoardSlice>& type);
    void HandleBoardLoaded();
    static std::string NameOf(const Meta::BoardUpgradeIdentifier& id);

    // Set in content. Times are in seconds.
    Engine::Ref<MenuCharacter> _characterModel;
    Engine::Ref<BaseLocalized> _localizedBoardName;
    Engine::Ref<Engine::Transform> _rotatingTransform;
    std::vector<Engine::Vec3> _targetAngles;  // degrees, in turn
    float _switchRotationTime = 1.0f;
    float _tapToContinueTime = 0.0f;
    Engine::Ref<CharacterSelectionSystem> _charactersSystem;
    Engine::Ref<Common::EventChannel> _celebrationAudioEvent;

    Meta::BoardUpgradeIdentifier _boardUpgradeId;
    float _timer = 0.0f;
};

}  // namespace QARVO::Dunrail
