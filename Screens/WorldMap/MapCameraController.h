#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Math.h"
#include "Engine/Routine.h"

namespace Engine {
class Camera;
}
namespace QARVO::Common {
class BoolVariable;
}

namespace QARVO::Dunrail {

class MapConfig;

/// Leads the camera around the globe: an outer pivot turns it about the earth's axis, an inner one tilts it towards the
/// poles.
class MapCameraController final : public Engine::Component {
public:
    void Initialize();  // when the globe appears
    void Cleanup();     // when it goes

    const Engine::Ref<Engine::Camera>& MapCamera() const { return _mapCamera; }
    float CurrentFOV() const;
    float WorldFOV() const;                // which shows the whole globe
    Engine::Vec2 CurrentRotation() const;  // x: the tilt, y: the turn; 0 to 360 degrees

    void SetRotation(float yAxisRotation, float xAxisRotation);
    void SetFieldOfViewClamped(float fov);
    /// By so many degrees. In world mode the globe can be tilted less far.
    void RotateCamera(float yAxisRotation, float xAxisRotation, bool worldMode);
    void SetLensShift(bool isCityListShown);

protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<MapCameraController>& type);
    Engine::Routine ShiftLens(Engine::Vec2 target);

    // Set in content.
    Engine::Ref<Common::BoolVariable> _isCityListShown;
    Engine::Ref<MapConfig> _mapConfig;
    Engine::Ref<Engine::Transform> _yAxis;
    Engine::Ref<Engine::Transform> _xAxis;
    Engine::Ref<Engine::Camera> _mapCamera;

    float _absoluteXRotation = 0.0f;  // the tilt, below 0 for the south
    float _wholeFOV = 0.0f;           // WorldFOV in the last frame
    Engine::RoutineHandle _lensShiftRoutine;
    Engine::Subscription _cityListShown;
};

}  // namespace QARVO::Dunrail
