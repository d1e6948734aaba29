/*
 * Converts between world, viewport and screen places and builds the matrices for drawing.
 * HalfHeight is the common base of the projection and the conversions, so both follow the lens,
 * the zoom and the picture's shape alike. It is worked out anew at each call from the settings and
 * the screen. While enabled, a camera is listed in the world's Rendering, where Main looks for it.
 */
#include "Engine/Rendering/Camera.h"

#include "Engine/Layers.h"
#include "Engine/Rendering/Rendering.h"
#include "Engine/Screen.h"
#include "Engine/World.h"

namespace Engine {

float Camera::Aspect() const { return Screen::Aspect(); }

Ref<Camera> Camera::Main() {
    const auto& all = World::Current().Part<Rendering>().Cameras();
    // Of several with the same depth, the first in the list is taken.
    const auto first = std::ranges::min_element(all, {}, &Camera::_depth);
    return first == all.end() ? Ref<Camera>() : Ref<Camera>(*first);
}

float Camera::HalfHeight() const {
    if (IsFlat())
        return _orthographicHeight * 0.5f;
    constexpr float upright = 9.0f / 16.0f, wide = 16.0f / 9.0f;
    const float width = std::clamp((Aspect() - upright) / (wide - upright), 0.0f, 1.0f);
    // At an aspect of 0.5 this is 1.125, and 0.5 * 1.125 is again 9/16, so the visible width stays
    // that of the 9 to 16 picture.
    const float narrow = _keepsWidth ? std::max(upright / Aspect(), 1.0f) : 1.0f;
    return std::tan(_fieldOfView * 0.5f * ToRadians) * narrow / Lerp(1.0f, _wideZoom, width);
}

Vec3 Camera::WorldToViewport(Vec3 point) const {
    const Vec3 seen = WorldToView().Point(point);
    const float halfHeight = HalfHeight() * (IsFlat() ? 1.0f : seen.z);
    // A point level with a perspective camera has z 0 and would divide by zero; it gets the middle
    // of the picture. Points behind the camera come out mirrored, with a negative z to tell them
    // by.
    if (halfHeight == 0.0f)
        return {0.5f, 0.5f, 0.0f};
    return {0.5f + _lensShift.x + 0.5f * seen.x / (halfHeight * Aspect()),
            0.5f + _lensShift.y + 0.5f * seen.y / halfHeight, seen.z};
}
Vec3 Camera::ViewportToWorld(float x, float y, float distance) const {
    if (IsFlat())
        return GetTransform().Position() + ViewportRay(x, y) + GetTransform().Forward() * (distance - 1.0f);
    return GetTransform().Position() + ViewportRay(x, y) * distance;
}
Vec3 Camera::ScreenToWorld(float x, float y, float distance) const {
    const Vec2 size = Screen::Size();
    return ViewportToWorld(x / size.x, y / size.y, distance);
}
// Undoes the steps of WorldToViewport: takes the lens shift off, then stretches 0 to 1 into -1 to
// 1. The ray has z 1 before it is turned, so it is longer than 1 away from the axis, and a
// distance multiplied with it counts along the camera's z.
Vec3 Camera::ViewportRay(float x, float y) const {
    const float halfHeight = HalfHeight();
    return GetTransform().Rotation() * Vec3{(2.0f * (x - _lensShift.x) - 1.0f) * halfHeight * Aspect(),
                                            (2.0f * (y - _lensShift.y) - 1.0f) * halfHeight, 1.0f};
}
std::optional<Color> Camera::Ground() const { return _ground.a > 0.0f ? std::optional(_ground) : std::nullopt; }

Mat4 Camera::WorldToView() const {
    const Quat turned = GetTransform().Rotation().Inverse();
    // Moves by the turned, negated position, as the rotation is applied first. The scale is One:
    // that of the camera's object doesn't count.
    return Mat4::Placed(turned * -GetTransform().Position(), turned, One);
}
Mat4 Camera::Projection() const {
    const float scale = 1.0f / HalfHeight(), depth = _farPlane - _nearPlane;
    Mat4 projection;
    projection.m[0][0] = scale / Aspect();
    projection.m[1][1] = scale;
    if (IsFlat()) {
        projection.m[2][2] = 2.0f / depth;
        projection.m[3][2] = -(_farPlane + _nearPlane) / depth;
        // Clip space is 2 wide, so a shift of 0.25 moves the picture by 0.5. Here w stays 1; in
        // perspective the shift is multiplied by z instead, because the division by w takes z out
        // again.
        projection.m[3][0] = 2.0f * _lensShift.x;
        projection.m[3][1] = 2.0f * _lensShift.y;
        return projection;
    }
    projection.m[2][0] = 2.0f * _lensShift.x;
    projection.m[2][1] = 2.0f * _lensShift.y;
    projection.m[2][2] = (_farPlane + _nearPlane) / depth;
    // Puts the forward distance into w. With the two depth terms, the near plane then lands at -1
    // and the far plane at 1.
    projection.m[2][3] = 1.0f;
    projection.m[3][2] = -2.0f * _farPlane * _nearPlane / depth;
    projection.m[3][3] = 0.0f;
    return projection;
}

void Camera::Attach(const CommandList& commands) { _commands.push_back(&commands); }
// Removes every entry of this list, also when it was attached more than once.
void Camera::Detach(const CommandList& commands) { std::erase(_commands, &commands); }

void Camera::OnCreated() {
    // Without named layers the mask keeps all its bits; with some, it is built up from nothing.
    if (!_layers.empty())
        _mask = 0;
    for (const std::string& layer : _layers)
        _mask |= LayerMask({layer});
}
void Camera::OnEnabled() { World::Current().Part<Rendering>().Add(*this); }
void Camera::OnDisabled() { World::Current().Part<Rendering>().Remove(*this); }

void Describe(TypeBuilder<Camera>& type) {
    type.Base<Component>()
        .Field("fieldOfView", &Camera::_fieldOfView)
        .Field("keepsWidth", &Camera::_keepsWidth)
        .Field("wideZoom", &Camera::_wideZoom)
        .Field("orthographicHeight", &Camera::_orthographicHeight)
        .Field("lensShift", &Camera::_lensShift)
        .Field("ground", &Camera::_ground)
        .Field("seesWeather", &Camera::_seesWeather)
        .Field("nearPlane", &Camera::_nearPlane)
        .Field("farPlane", &Camera::_farPlane)
        .Field("depth", &Camera::_depth)
        .Field("layers", &Camera::_layers);
}
static const Described<Camera> camera;

}  // namespace Engine
