#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Math.h"
#include "Presentation/Theme/ThemeConfig.h"

#include <memory>

namespace Engine {
class Renderer;
}
namespace QARVO::Common {
class BoolVariable;
}

namespace QARVO::Dunrail {

class MainCharacterSystem;
class RouteGenerationSystem;

/// One piece of the horizon: a hill, a tower.
class BackgroundLayerObject final : public Engine::Component {
public:
    const Engine::Bounds& CachedBounds() const { return _cachedBounds; }  // in the world, when it was made
    Engine::Bounds GetBounds() const;
    void SetMaterial(Engine::Ref<Engine::Material> material);

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<BackgroundLayerObject>& type);
    Engine::Ref<Engine::Renderer> _renderer;  // set in content
    Engine::Bounds _cachedBounds;
};

/// One strip of the backdrop, with all that it shows.
class BackgroundLayerController {
public:
    using Object = Engine::Ref<BackgroundLayerObject>;

    /// None for a layer of single pieces in order: such layers stay empty.
    static std::unique_ptr<BackgroundLayerController> CreateLayerController(Engine::Transform& parent,
                                                                            const BackgroundLayer& layer,
                                                                            const Engine::Material& baseMaterial);
    virtual ~BackgroundLayerController();

    void Prepare(Engine::Vec2 limits);
    virtual void Update(float delta) = 0;  // units that the runner went forward
    const std::vector<Object>& Objects() const { return _objects; }

    BackgroundLayerController(Engine::Transform& parent, const BackgroundLayer& layer,
                              const Engine::Material& baseMaterial);

protected:
    virtual void FillIn() = 0;
    Object SelectFrom(const std::vector<Object>& objects);  // as the layer's style wants; none from none
    Object Spawn(const Object& original);

    Engine::Ref<Engine::Transform> _parent;
    BackgroundLayer _config;
    Engine::Ref<Engine::Material> _sharedMaterial;  // in the layer's tint
    Engine::Vec2 _limits;
    std::vector<Object> _objects;  // from left to right

private:
    static Object RandomObjectSelector(const std::vector<Object>& objects);
    Object SequentialObjectSelector(const std::vector<Object>& objects);
    int _objectSelectorIndex = -1;  // the last one in order
};

/// Keeps the horizon ahead of the runner. Its strips slide aside while he runs.
class BackgroundController final : public Engine::Component {
public:
    void OnThemeUpdate(const Engine::Ref<ThemeConfig>& config);
    const std::vector<std::unique_ptr<BackgroundLayerController>>& Layers() const { return _layers; }

protected:
    void OnCreated() override;
    void OnUpdate() override;
    void OnRemoved() override;

private:
    friend void Describe(Engine::TypeBuilder<BackgroundController>& type);

    // Set in content.
    Engine::Ref<Common::BoolVariable> _runPaused;
    Engine::Ref<RouteGenerationSystem> _routeGenerationSystem;
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    Engine::Ref<Engine::Material> _baseMaterial;  // each layer has a tinted copy

    float _distanceFromPlayer = 0.0f;
    std::vector<std::unique_ptr<BackgroundLayerController>> _layers;
    Engine::Subscription _themeUpdate;
};

}  // namespace QARVO::Dunrail
