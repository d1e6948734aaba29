#pragma once

#include "Engine/Rendering/Graphics.h"

#include <filesystem>
#include <string>
#include <vector>

namespace QARVO::Dunrail::DevTools {

/// Small pictures side by side, each with its name below.
class ViewSheet {
public:
    void Add(std::string name, const Engine::Pixels& picture);
    Engine::Pixels Whole() const;

private:
    struct Small {
        std::string name;
        Engine::Pixels picture;
    };
    std::vector<Small> _all;
};

}  // namespace QARVO::Dunrail::DevTools
