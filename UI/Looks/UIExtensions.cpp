/*
 * Small helpers that turn rectangles into world, local or pixel bounds, and test whether one is
 * visible. The bounds are built from two opposite corners, 0 as the minimum and 2 as the maximum.
 */
#include "UI/Looks/UIExtensions.h"

#include "Engine/SceneObject.h"
#include "Engine/Ui/Layout.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/TextLabel.h"
#include "UI/Looks/SafeAreaProvider.h"

#include <array>

namespace QARVO::Dunrail {

using Engine::Rect;
using Engine::RectTransform;
using Engine::Vec2;
using Engine::Vec3;

void UIExtensions::CopyLayout(Engine::LayoutElement& layoutElement, const Engine::LayoutElement& otherLayoutElement) {
    layoutElement.SetValues(otherLayoutElement.Values());
}

Rect UIExtensions::GetWorldRect(const RectTransform& rectangle) {
    std::array<Vec3, 4> corners;
    Rect worldRect;
    GetWorldRectNoAlloc(rectangle, corners, worldRect);
    return worldRect;
}
// Fills the caller's corners as well as the result, so repeated calls can share one buffer.
void UIExtensions::GetWorldRectNoAlloc(const RectTransform& rectangle, Corners corners, Rect& worldRect) {
    rectangle.WorldCorners(corners);
    worldRect = {{corners[0].x, corners[0].y}, {corners[2].x, corners[2].y}};
}
void UIExtensions::GetLocalRectRelativeTo(const RectTransform& source, const RectTransform& target, Corners corners,
                                          Rect& rect) {
    source.WorldCorners(corners);
    // Goes through world space, so source and target need not be related in the hierarchy.
    const Vec3 min = target.GetTransform().ToLocal(corners[0]), max = target.GetTransform().ToLocal(corners[2]);
    rect = {{min.x, min.y}, {max.x, max.y}};
}

bool UIExtensions::IsInsideViewport(const RectTransform& target, const Engine::Camera& camera,
                                    const RectTransform* viewport) {
    // Without a viewport this relies on SafeAreaProvider having refreshed, as the screen is (0, 0)
    // before.
    Rect seen = viewport ? viewport->PixelsFor(camera) : Rect{{}, SafeAreaProvider::CurrentScreen()};
    // One pixel less at each side, so a rectangle that merely touches the edge doesn't count. Of 0
    // to 100, 1 to 99 remains, and a target that starts at 99.5 is out.
    seen = {seen.min + Vec2{1.0f, 1.0f}, seen.max - Vec2{1.0f, 1.0f}};
    const Rect own = target.PixelsFor(camera);
    return own.min.x <= seen.max.x && own.min.y <= seen.max.y && own.max.x >= seen.min.x && own.max.y >= seen.min.y;
}

void TextComponentExtensions::TrySetHtmlColor(Engine::TextLabel& text, std::string_view colorRGB) {
    if (const auto color = Engine::ParseHtmlColor(colorRGB))
        text.SetColor(*color);
}

}  // namespace QARVO::Dunrail
