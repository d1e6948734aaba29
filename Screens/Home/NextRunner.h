#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"

#include <memory>
#include <vector>

namespace Engine {
class Camera;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

class CharacterRenderImage;
class PriceDisplay;
class ProgressBar;
class ViewConfig;

namespace Meta {
class AvailableCharacter;
}

/// What the player is running for: the runner who is closest to joining him, and how much is missing. It
/// hides when all are his.
class NextRunner final : public Engine::Component {
public:
    void Look();     // for the button: opens the runners where he stands
    void Inspect();  // or, over whatever is open, him alone

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<NextRunner>& type);
    void Refresh();

    // Set in content.
    Engine::Ref<CharacterRenderImage> _picture;
    Engine::Ref<Engine::Camera> _camera;
    Engine::Ref<Engine::Transform> _stand;
    Engine::Ref<Engine::TextLabel> _name;
    Engine::Ref<ProgressBar> _progress;
    Engine::Ref<PriceDisplay> _price;
    Engine::Ref<Engine::SceneObject> _affordable;  // shown when he can be had now
    Engine::Ref<ViewConfig> _view;                 // of the runners, or of one
    bool _isOnlyFirst = false;                     // whoever is meant to join first, and nobody after him

    std::shared_ptr<Meta::AvailableCharacter> _next;
    std::vector<Engine::Subscription> _subscriptions;
};

}  // namespace QARVO::Dunrail
