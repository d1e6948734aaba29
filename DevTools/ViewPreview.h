#pragma once

#include <string>

namespace QARVO::Dunrail::DevTools {

/// Opens a view by itself, with examples of what code will write in it: "220_Pause", or the name of one of its slices.
class ViewPreview {
public:
    explicit ViewPreview(std::string name) : _name(std::move(name)) {}

    /// Called once a frame. It waits until the game has started.
    void Update();

private:
    std::string _name;
    bool _hasOpened = false;
};

}  // namespace QARVO::Dunrail::DevTools
