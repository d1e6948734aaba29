#pragma once

#include "Engine/Math.h"

#include <span>
#include <string_view>

namespace Engine {
class Camera;
class LayoutElement;
class RectTransform;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

/// What lists and viewport checks ask of rectangles. Corners are scratch space of the caller, who keeps it.
struct UIExtensions {
    using Corners = std::span<Engine::Vec3, 4>;

    static void CopyLayout(Engine::LayoutElement& layoutElement, const Engine::LayoutElement& otherLayoutElement);
    static Engine::Rect GetWorldRect(const Engine::RectTransform& rectangle);
    static void GetWorldRectNoAlloc(const Engine::RectTransform& rectangle, Corners corners, Engine::Rect& worldRect);
    static void GetLocalRectRelativeTo(const Engine::RectTransform& source, const Engine::RectTransform& target,
                                       Corners corners, Engine::Rect& rect);

    /// Whether any of it can be seen there; without a viewport, on the whole screen.
    static bool IsInsideViewport(const Engine::RectTransform& target, const Engine::Camera& camera,
                                 const Engine::RectTransform* viewport);
};

struct TextComponentExtensions {
    static void TrySetHtmlColor(Engine::TextLabel& text,
                                std::string_view colorRGB);  // changes nothing if it is none
};

}  // namespace QARVO::Dunrail
