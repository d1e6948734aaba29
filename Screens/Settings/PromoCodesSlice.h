#pragma once

#include "GameData/Records/RewardItemData.h"
#include "UI/Navigation/Slice.h"

namespace Engine {
class TextInput;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

class RewardViewSystem;

/// Takes a code that the player has found somewhere, and shows what it brings.
class PromoCodesSlice final : public Slice {
public:
    void PrepareShow() override;
    void ViewFullyShown() override;
    void PrepareHide() override;

    void HandleEnterCode();  // for the button

private:
    friend void Describe(Engine::TypeBuilder<PromoCodesSlice>& type);
    void HandleCodeAccepted(const std::vector<Meta::Data::RewardItemData>& attachments);
    void HandleCodeDeclined(int errorCode);
    void SetWaiting(bool isWaiting);

    // Set in content.
    Engine::Ref<RewardViewSystem> _rewardViewSystem;
    Engine::Ref<Engine::TextInput> _inputField;
    Engine::Ref<Engine::SceneObject> _buttonEnabled;
    Engine::Ref<Engine::SceneObject> _buttonDisabled;  // while the back end thinks
    Engine::Ref<Engine::SceneObject> _errorGroup;
    Engine::Ref<Engine::TextLabel> _errorText;

    std::vector<Engine::Subscription> _answers;
};

}  // namespace QARVO::Dunrail
