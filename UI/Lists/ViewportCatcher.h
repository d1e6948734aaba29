#pragma once

#include "Engine/Component.h"

#include <functional>

namespace Engine {
class Camera;
class RectTransform;
}  // namespace Engine

namespace QARVO::Dunrail {

/// Tells when a part of a screen comes into sight or leaves it.
class ViewportCatcher final : public Engine::Component {
public:
    void SetRenderElements(Engine::Ref<Engine::Camera> camera, std::function<void(bool isInside)> onInViewport);
    bool IsInsideViewport() const;

protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<ViewportCatcher>& type);

    // Set in content.
    Engine::Ref<Engine::RectTransform> _areaToCatchRect;
    Engine::Ref<Engine::RectTransform> _viewPortRect;  // none: the whole screen

    Engine::Ref<Engine::Camera> _renderCamera;
    bool _insideViewport = true;
    std::function<void(bool)> _onInViewport;
};

}  // namespace QARVO::Dunrail
