#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"

namespace Engine {
class SceneObject;
}

namespace QARVO::Dunrail {

class ImageLoader;

/// Shows over the shop in which city the season is, while there is one.
class ShopSeasonHeaderWidget final : public Engine::Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override { _processed.End(); }

private:
    friend void Describe(Engine::TypeBuilder<ShopSeasonHeaderWidget>& type);
    void Refresh();

    // Set in content.
    Engine::Ref<ImageLoader> _seasonImageLoader;
    Engine::Ref<Engine::SceneObject> _cityImageRoot;

    Engine::Subscription _processed;
};

}  // namespace QARVO::Dunrail
