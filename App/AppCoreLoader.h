#pragma once

#include "Engine/Component.h"

namespace QARVO::Dunrail {

/// Brings up what the whole game stands on, before anything else of the first scene, and lets the managers of
/// the player's progress work in each frame. There is one in the whole game.
class AppCoreLoader final : public Engine::Component {
protected:
    void OnCreated() override;
    void OnUpdate() override;
};
void Describe(Engine::TypeBuilder<AppCoreLoader>& type);

}  // namespace QARVO::Dunrail
