#pragma once

#include "Engine/Component.h"

#include <vector>

namespace QARVO::Dunrail {

/// Squashes a plain capsule that stands for a character while it rolls. The events of the roll call it.
/// Nothing uses it yet.
class CharacterCapsuleAnimations final : public Engine::Component {
public:
    void Event_StartRoll();
    void Event_FinishRoll();
};

/// Shows one of several models, another one each time. Nothing uses it yet.
class ChoseModel final : public Engine::Component {
protected:
    void OnReady() override;

private:
    friend void Describe(Engine::TypeBuilder<ChoseModel>& type);

    // Set in content.
    std::vector<Engine::Ref<Engine::SceneObject>> _models;  // templates
    Engine::Ref<Engine::SceneObject> _parent;               // gets the model, and gives it its layer
};

}  // namespace QARVO::Dunrail
