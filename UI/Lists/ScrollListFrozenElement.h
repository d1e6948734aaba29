#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"

#include <array>

namespace Engine {
class RectTransform;
class ScrollView;
}  // namespace Engine

namespace QARVO::Dunrail {

/// Keeps a row in sight: while the real one is scrolled away, a copy of it stands at the edge of the list.
class ScrollListFrozenElement final : public Engine::Component {
public:
    enum class Mode {
        Default,             // wherever the row has left
        FreezeBelowMinimum,  // only at the lower or left end
        FreezeAboveMaximum,
    };

    void Initialize(Engine::Ref<Engine::RectTransform> referenceElement);
    void Refresh();

protected:
    void OnReady() override;

private:
    friend void Describe(Engine::TypeBuilder<ScrollListFrozenElement>& type);
    bool IsInside(Engine::Axis axis) const;

    // Set in content.
    Engine::Ref<Engine::ScrollView> _scrollRect;
    Engine::Ref<Engine::SceneObject> _frozenElement;
    Mode _mode = Mode::Default;

    Engine::Ref<Engine::RectTransform> _referenceElement;  // the real row
    Engine::Rect _viewportWorldRect;
    Engine::Rect _elementWorldRect;
    std::array<Engine::Vec3, 4> _fourCornersArray;
};

}  // namespace QARVO::Dunrail
