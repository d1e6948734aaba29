#pragma once

#include "Engine/Component.h"
#include "Engine/Routine.h"

namespace QARVO::Dunrail {

class Block;

/// Lets its block rise out of the ground when it is shown. Nothing uses it yet.
class BlockRaiser final : public Engine::Component {
protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<BlockRaiser>& type);
    Engine::Routine Raise();
    void SetHeight(float y);

    float _raiseDuration = 0.3f;  // set in content; seconds

    Engine::Ref<Block> _block;
    float _targetY = 0.0f;
};

}  // namespace QARVO::Dunrail
