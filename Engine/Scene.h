#pragma once

#include "Engine/SceneObject.h"

#include <string>
#include <vector>

namespace Engine {

/// Root objects that come and go together.
class Scene {
public:
    explicit Scene(std::string name) : _name(std::move(name)) {}

    const std::string& Name() const { return _name; }
    const std::vector<Transform*>& Roots() const { return _roots; }

private:
    friend class SceneObject;
    friend class Transform;
    friend class World;

    std::string _name;
    std::vector<Transform*> _roots;
    bool _isHidden = false;  // while it is being filled
};

}  // namespace Engine
