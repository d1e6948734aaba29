#pragma once

#include "Engine/Ref.h"
#include "Engine/Task.h"

#include <optional>
#include <string>
#include <vector>

namespace QARVO::Dunrail {
class NavigationManager;
class ViewConfig;
}  // namespace QARVO::Dunrail

namespace QARVO::Dunrail::DevTools {

/// Opens a view by itself, with examples of what code will write in it: "220_Pause", or the name of one of its slices.
///
/// The arrow keys lead to the next one and back. "all" begins with the first.
class ViewPreview {
public:
    explicit ViewPreview(std::string name) : _name(std::move(name)) {}

    /// Called once a frame. It waits until the game has started.
    void Update();

    /// What it shows by now has come to rest.
    bool IsStill() const { return _secondsShown > SecondsToRest; }
    const std::string& Shown() const;  // the view's name
    bool ShowNext(int step = 1);       // false: that was the last one

private:
    static constexpr float SecondsToRest = 1.5f;  // what moves in a view has arrived by then

    void Begin(NavigationManager& navigation);
    void LoadScene(const std::string& name);  // in place of the one before; empty: none

    std::string _name;
    std::vector<Engine::Ref<ViewConfig>> _views;  // none before the game has started
    std::size_t _current = 0;
    std::size_t _home = 0;  // how deep the home screen lies in the history
    std::string _scene;     // beside the game's own
    bool _isOpen = false;
    std::optional<Engine::Task<void>> _experience;  // the player's
    int _framesForLetters = 0;                      // that it has waited for the player's mail
    float _secondsShown = 0.0f;
};

}  // namespace QARVO::Dunrail::DevTools
