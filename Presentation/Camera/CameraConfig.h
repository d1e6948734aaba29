#pragma once

#include "Engine/DataObject.h"
#include "Engine/Event.h"
#include "Engine/Math.h"

#include <vector>

namespace Engine {
class Camera;
class Transform;
template <class T>
class TypeBuilder;
}  // namespace Engine
namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

class CameraModifier;

/// One way of looking at the runner: where the camera stands, how fast it follows, and what changes that.
class CameraConfig final : public Engine::DataObject {
public:
    int Priority() const { return _priority; }
    Engine::Vec3 Speed() const { return _speed; }
    Engine::Vec3 Offset() const { return _offset; }
    Engine::Vec3 OffsetBias() const { return _offsetBias; }
    float FieldOfView() const { return _fieldOfView; }
    bool ApplyInstantly() const { return _applyInstantly; }
    const std::vector<Engine::Ref<CameraModifier>>& Modifiers() const { return _modifiers; }

private:
    friend void Describe(Engine::TypeBuilder<CameraConfig>& type);

    // Set in content.
    int _priority = 0;                       // of several that want to be used, the lowest is
    Engine::Vec3 _speed = Engine::One;       // times the frame time: the part of the way made good
    Engine::Vec3 _offset = Engine::One;      // from the runner
    Engine::Vec3 _offsetBias = Engine::One;  // times the place that results; x 0 keeps to the middle of the track
    float _fieldOfView = 68.0f;              // degrees
    bool _applyInstantly = false;            // also while the runner is in the air
    std::vector<Engine::Ref<CameraModifier>> _modifiers;
};

/// A camera config that is wanted, or not. Flight has one; others are switched by channels.
class CameraConfigWrapper : public std::enable_shared_from_this<CameraConfigWrapper> {
public:
    virtual ~CameraConfigWrapper() = default;
    virtual void Initialize() { SetIsActive(false); }
    virtual void Uninitialize() {}

    const Engine::Ref<CameraConfig>& Config() const { return _config; }
    bool IsActive() const { return _isActive; }
    void SetIsActive(bool isActive);

    Engine::Signal<Engine::Ref<CameraConfig>> StateChanged;

private:
    friend void Describe(Engine::TypeBuilder<CameraConfigWrapper>& type);
    Engine::Ref<CameraConfig> _config;  // set in content
    bool _isActive = false;
};

class CameraConfigEventWrapper final : public CameraConfigWrapper {
public:
    void Initialize() override;
    void Uninitialize() override;

private:
    friend void Describe(Engine::TypeBuilder<CameraConfigEventWrapper>& type);
    void SwitchOn() { SetIsActive(true); }
    void SwitchOff() { SetIsActive(false); }

    // Set in content; either may be missing.
    Engine::Ref<Common::EventChannel> _onEvent;
    Engine::Ref<Common::EventChannel> _offEvent;

    Engine::Subscription _on, _off;
};

/// What the modifiers of a config work on, one after the other, in each frame.
struct CameraContext {
    Engine::Ref<Engine::Camera> Camera;
    Engine::Vec3 Focus;                     // looked at, from the camera's place
    Engine::Ref<Engine::Transform> Anchor;  // the runner
    Engine::Vec3 Position;                  // where the camera wants to be
    Engine::Vec3 FocusOffset;
    float FieldOfView = 0.0f;
    float Lean = 0.0f;  // to the right, degrees
    Engine::Vec3 Speed;
};

/// Changes where the camera wants to be, after those before it in its config's list.
///
/// All are shared data: what one remembers carries over from run to run.
class CameraModifier : public Engine::DataObject {
public:
    static constexpr float FrameCapYMin = -25.0f;  // how far the camera may leave its usual height
    static constexpr float FrameCapYMax = 0.0f;

    virtual bool Apply(CameraContext& context) = 0;  // true when it decided on its own

    const Engine::Ref<CameraConfig>& Config() const { return _config; }  // of the list that is being applied
    void SetConfig(Engine::Ref<CameraConfig> config) { _config = config; }

protected:
    Engine::Vec3 OffsetPosition(const CameraContext& context) const;
    Engine::Vec3 ClampPosition(const CameraContext& context, Engine::Vec3 position) const;

private:
    Engine::Ref<CameraConfig> _config;
};

}  // namespace QARVO::Dunrail
