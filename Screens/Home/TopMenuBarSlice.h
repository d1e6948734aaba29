#pragma once

#include "UI/Navigation/Slice.h"

namespace QARVO::Common {
class EventChannel;
}
namespace Engine {
class Animator;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

class NotEnoughCurrencySystem;

/// The player's coins and keys, and what multiplies his points, over menus and a run's result.
class TopMenuBarSlice final : public Slice {
public:
    void PrepareShow() override;
    void PrepareHide() override;

    void ShowCurrencyView();  // for the button: offers boards

private:
    friend void Describe(Engine::TypeBuilder<TopMenuBarSlice>& type);
    void RefreshMultiplierLabel();
    void HandleOnPopMultiplier();

    // Set in content.
    Engine::Ref<Engine::TextLabel> _multiplierText;
    Engine::Ref<Common::EventChannel> _popMultiplierEvent;
    Engine::Ref<Engine::Animator> _multiplierAnimator;
    Engine::Ref<NotEnoughCurrencySystem> _notEnoughCurrencySystem;

    std::vector<Engine::Subscription> _subscriptions;
};

}  // namespace QARVO::Dunrail
