#pragma once

#include "Engine/Component.h"

#include <functional>
#include <string_view>
#include <vector>

namespace Engine {
class ClipPlayer;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

class ViewConfig;

/// The kinds of banners. There is one banner of each.
enum class DropdownType {
    WordHuntProgressDropdown,
    WordHuntCompleteRewardDropdown,
    MissionCompleteDropdown,
    MissionSetCompleteDropdown,
    CurrencyDropdown,
    UserWarningDropdown,
    AchievementCompleteDropdown,
    SeasonHuntRewardDropdown,
    GenericDropdown,
    ZentrikUnlockDropdown,
    ChallengeDropdown,
    MaxDropDownTypes,
};

enum class SoundType { Normal, Special };

/// A banner that slides down over whatever is shown, and goes away by itself: its clip ends with a call of
/// OnDropdownHidden.
class Dropdown : public Engine::Component {
public:
    static constexpr std::string_view DropDownAnim = "DropDown_Anim_01";
    using Views = std::vector<Engine::Ref<ViewConfig>>;

    SoundType Sound = SoundType::Normal;

    DropdownType DropDownType() const { return _dropdownType; }
    Views& Exclusions() { return _exclusions; }
    Views& ExclusiveShow() { return _exclusiveShow; }

    bool ShouldShow() const;  // over the present view
    virtual void Show();
    void OnDropdownHidden();
    void Configure(std::function<void()> onHideFn) { _onHideFunction = std::move(onHideFn); }

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<Dropdown>& type);

    // Set in content.
    SoundType _soundType = SoundType::Normal;
    DropdownType _dropdownType = DropdownType::GenericDropdown;
    Views _exclusions;     // where it must not show
    Views _exclusiveShow;  // when there are any: the only ones where it may
    Engine::Ref<Engine::ClipPlayer> _animation;

    std::function<void()> _onHideFunction;
    bool _active = false;  // on screen
};
void Describe(Engine::TypeBuilder<Dropdown>& type);

/// Shows a text.
class GenericDropdown final : public Dropdown {
public:
    void Initialize(std::string_view text);

private:
    friend void Describe(Engine::TypeBuilder<GenericDropdown>& type);
    Engine::Ref<Engine::TextLabel> _labelText;
};

/// Says the same each time: its template holds all of it.
class ChallengeDropdown final : public Dropdown {};

}  // namespace QARVO::Dunrail
