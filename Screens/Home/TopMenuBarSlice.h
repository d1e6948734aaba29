#pragma once

#include "Engine/Math.h"
#include "Engine/Routine.h"
#include "UI/Controls/Tooltips.h"
#include "UI/Navigation/Slice.h"

namespace QARVO::Common {
class EventChannel;
}
namespace Engine {
class Animator;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

class MapConfig;
class NotEnoughCurrencySystem;
class StackedMultiplierListWidget;

/// Explains what the player's multiplier is made of, and where more of it is to be had.
class TopBarMultiplierTip final : public PassingTip {
public:
    static constexpr const char* HeaderTextId = "increaseMultiplierTip";
    static constexpr const char* CitiesTextId = "purchaseCitesTip";

    void Show();
    void ShowAt(const Engine::Transform& reference);

private:
    friend void Describe(Engine::TypeBuilder<TopBarMultiplierTip>& type);

    // Set in content.
    Engine::Color _missionTargetColor{0.0f, 0.0f, 1.0f, 1.0f};
    Engine::Color _cityTargetColor{0.0f, 0.0f, 1.0f, 1.0f};
    Engine::Color _greyColor{0.5f, 0.5f, 0.5f, 1.0f};
    Engine::Color _dimColor{0.0f, 0.0f, 1.0f, 1.0f};
    Engine::Ref<StackedMultiplierListWidget> _characterMultiplierList;  // may be none, as the next
    Engine::Ref<StackedMultiplierListWidget> _boardMultiplierList;
    Engine::Ref<Engine::TextLabel> _headerText;
    Engine::Ref<Engine::TextLabel> _cityTipText;
};

/// The player's coins and keys, and what multiplies his points, over menus and a run's result.
class TopMenuBarSlice final : public Slice {
public:
    void PrepareShow() override;
    void UpdateContext() override;  // it stays where one screen follows another
    void PrepareHide() override;

    // For its buttons.
    void ShowMultiplierTip() { _multiplierTipWidget->Show(); }
    void ShowCurrencyView();  // offers boards

private:
    friend void Describe(Engine::TypeBuilder<TopMenuBarSlice>& type);
    void RefreshMultiplierLabel();
    void HandleUpdateCityMultiplier();
    void HandleOnPopMultiplier();

    // Set in content.
    Engine::Ref<Engine::TextLabel> _multiplierText;
    Engine::Ref<TopBarMultiplierTip> _multiplierTipWidget;
    Engine::Ref<MapConfig> _mapConfig;
    Engine::Ref<Common::EventChannel> _updateCityMultiplierEvent;
    Engine::Ref<Common::EventChannel> _popMultiplierEvent;
    Engine::Ref<Engine::Animator> _multiplierAnimator;
    Engine::Ref<NotEnoughCurrencySystem> _notEnoughCurrencySystem;

    Engine::RoutineHandle _refresh;
    std::vector<Engine::Subscription> _subscriptions;
};

}  // namespace QARVO::Dunrail
