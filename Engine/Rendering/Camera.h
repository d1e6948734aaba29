#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"

#include <optional>
#include <string>
#include <vector>

namespace Engine {

class CommandList;

/// Where from, and how wide, the world is seen. It looks along its object's z.
///
/// With an orthographic height it is flat: things far away look no smaller. Screens are seen so.
///
/// Viewport places run from (0, 0) at the lower left to (1, 1); screen places are the same in pixels.
class Camera final : public Component {
public:
    static Ref<Camera> Main();  // of those that are on, the one that draws first

    float FieldOfView() const { return _fieldOfView; }
    void SetFieldOfView(float degrees) { _fieldOfView = degrees; }
    bool IsFlat() const { return _orthographicHeight > 0.0f; }
    void SetOrthographicHeight(float height) { _orthographicHeight = height; }
    float NearPlane() const { return _nearPlane; }
    void SetNearPlane(float distance) { _nearPlane = distance; }
    float FarPlane() const { return _farPlane; }
    void SetFarPlane(float distance) { _farPlane = distance; }
    float Depth() const { return _depth; }
    void SetDepth(float depth) { _depth = depth; }
    bool SeesWeather() const { return _seesWeather; }
    Vec2 LensShift() const { return _lensShift; }
    void SetLensShift(Vec2 shift) { _lensShift = shift; }
    std::optional<Color> Ground() const;  // none: what cameras of lower depth have drawn, or the sky
    int Layers() const { return _mask; }  // as bits
    void SetLayers(int mask) { _mask = mask; }
    float Aspect() const;      // width by height
    float HalfHeight() const;  // of what it sees at a distance of 1, or, flat, at any

    Vec3 WorldToViewport(Vec3 point) const;  // z is the distance along the camera's z
    Vec3 ViewportToWorld(float x, float y, float distance) const;
    Vec3 ScreenToWorld(float x, float y, float distance) const;
    Vec3 ViewportRay(float x, float y) const;  // its direction from the camera's place; flat, a place at distance 1

    /// Drawn in each frame until they are detached, in the order of attaching. The list must live as long.
    void Attach(const CommandList& commands);
    void Detach(const CommandList& commands);

    Mat4 WorldToView() const;  // right, up, and forward as z
    Mat4 Projection() const;   // to OpenGL's clip space

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Rendering;
    friend void Describe(TypeBuilder<Camera>& type);

    // Set in content.
    float _fieldOfView = 60.0f;        // from the lower to the upper edge, degrees
    bool _keepsWidth = false;          // in one narrower than 9 to 16 it sees no less at the sides than there
    float _wideZoom = 1.0f;            // how much larger all is shown in a picture of 16 to 9 than in an upright one
    float _orthographicHeight = 0.0f;  // of what a flat one sees, units; 0: it isn't flat
    Vec2 _lensShift;                   // by how much the picture is moved to the right and up, as a share of its size
    Color _ground{0.0f, 0.0f, 0.0f, 0.0f};  // paints over all behind what it sees, unless it is transparent
    bool _seesWeather = true;  // else a clear morning: for models on screens, wherever and whenever the run is
    float _nearPlane = 0.3f;
    float _farPlane = 1000.0f;
    float _depth = 0.0f;               // cameras with a higher one draw over those with a lower one
    std::vector<std::string> _layers;  // names of those that it sees; empty: all

    int _mask = -1;
    std::vector<const CommandList*> _commands;
};

}  // namespace Engine
