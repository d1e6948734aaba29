#pragma once

#include "Engine/DataObject.h"

namespace QARVO::Dunrail {

enum class BlockColliderType {
    Box = 0,
    Ramp = 1,         // rises along the track
    ReverseRamp = 2,  // falls along the track
};

/// What all blocks of one kind have in common: how the runner meets them.
class BlockConfig final : public Engine::DataObject {
public:
    // Set in content.
    BlockColliderType ColliderType = BlockColliderType::Box;
    bool GenerateThinCollider = false;  // only the top storey is solid
    bool IsClimbable = false;
    bool UseBlockModel = false;  // the theme gives it a model
    bool ShouldClearOnRevive = false;

    // By what the speed of a runner on such a block is multiplied.
    float SpeedModifier() const { return _speedModifier >= 0.0f ? _speedModifier : -1.0f / _speedModifier; }
    float LaneChangeSpeedModifier() const {
        const auto modifier = static_cast<float>(_changeLaneSpeedModifier);
        return modifier >= 0.0f ? modifier : -1.0f / modifier;
    }

private:
    friend void Describe(Engine::TypeBuilder<BlockConfig>& type);

    // Negative ones divide: -2 halves the speed.
    float _speedModifier = 1.0f;
    int _changeLaneSpeedModifier = 1;
};

}  // namespace QARVO::Dunrail
