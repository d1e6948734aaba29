#pragma once

#include "Engine/Math.h"
#include "Screens/Collection/SkinnableItemActionButton.h"

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

class HoverboardSystem;
namespace Meta {
class AvailableBoard;
}

/// What can be done with a board and the upgrade that is looked at. Upgrades that the player has are switched
/// on and off.
class BoardActionButtonWidget final : public SkinnableItemActionButton {
public:
    static constexpr const char *UnlockFirstKey = "ui.boards.unlockFirst", *OnKey = "ui.me.on", *OffKey = "ui.me.off";

    std::string GetButtonType() override;
    void ToggleSelected() override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.clear(); }
    void OnButtonClicked(const std::string& state) override;
    void OnToggleClicked(const std::string& state, bool isOn) override;

private:
    friend void Describe(Engine::TypeBuilder<BoardActionButtonWidget>& type);
    Meta::AvailableBoard* Board() const;
    void ShowWhetherItIsOn();
    void ShowLockedBanner();

    // Set in content.
    Engine::Ref<ToggleButton> _turnOnToggle;
    Engine::Ref<Engine::TextLabel> _lockedText;
    Engine::Ref<PriceDisplay> _lockedPrice;
    Engine::Color _nextUnlockableColor{0.0f, 0.0f, 0.0f, 1.0f};
    Engine::Ref<HoverboardSystem> _hoverboardSystem;

    std::vector<Engine::Subscription> _subscriptions;
};

}  // namespace QARVO::Dunrail
