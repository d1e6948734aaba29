#pragma once

#include "Engine/Component.h"

#include <vector>

namespace Engine {
class SkinnedMeshRenderer;
}

namespace QARVO::Dunrail {

enum class BlendShapeControlParameter {
    Position_X,
    Position_Y,
    Position_Z,
    Rotation_X,  // components of the quaternion, not angles
    Rotation_Y,
    Rotation_Z,
    Scale_X,
    Scale_Y,
    Scale_Z,
};

/// Shapes a mesh after a node that animations move, so that one of them drives the face and all props.
class BlendShapeListener : public Engine::Component {
public:
    struct BlendShapeConnection {
        BlendShapeControlParameter Source = BlendShapeControlParameter::Position_X;
        int TargetIndex = 0;
        bool Disabled = false;  // at run time
    };

    virtual void AssignController(Engine::Ref<Engine::Transform> blendShapeController) {
        _blendShapeController = std::move(blendShapeController);
    }
    void SetBlendShapeEnabled(int index, bool enabled);

protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<BlendShapeListener>& type);
    float GetParameterValue(BlendShapeControlParameter parameter) const;
    float GetAdjustedValue(float value) const;

    // Set in content.
    std::vector<BlendShapeConnection> _connections;
    bool _adjustBlendShapes = true;  // 0 to 1, either way, becomes 0 to 100

    Engine::Ref<Engine::SkinnedMeshRenderer> _renderer;
    Engine::Ref<Engine::Transform> _blendShapeController;
};

}  // namespace QARVO::Dunrail
