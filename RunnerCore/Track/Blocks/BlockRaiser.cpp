/*
 * Lifts a block out of the ground to its place each time it is enabled, by moving its local height
 * over several frames.
 */
#include "RunnerCore/Track/Blocks/BlockRaiser.h"

#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "RunnerCore/Track/Blocks/Block.h"
#include "RunnerCore/Track/Chunks/WorldConstants.h"

namespace QARVO::Dunrail {

void BlockRaiser::OnCreated() {
    // The target height is read once here, before Raise first lowers the object.
    _block = Object().Find<Block>();
    _targetY = GetTransform().LocalPosition().y;
}

void BlockRaiser::OnEnabled() { Engine::Start(*this, Raise()); }
// Restores the full height even if the rise was cut short.
void BlockRaiser::OnDisabled() { SetHeight(_targetY); }

Engine::Routine BlockRaiser::Raise() {
    // Starts one full block height down, so a block two cells high begins two cells below its
    // target.
    const float below = _targetY - WorldConstants::CellHeight * static_cast<float>(_block->CellSize().y);
    for (float timer = 0.0f; timer < _raiseDuration; timer += Engine::Time::Delta()) {
        SetHeight(Engine::Lerp(below, _targetY, timer / _raiseDuration));
        co_await Engine::NextFrame();
    }
    // The loop ends without reaching the exact target, and a duration of 0 skips it, so the last
    // step is set here.
    SetHeight(_targetY);
}

void BlockRaiser::SetHeight(float y) {
    const Engine::Vec3 position = GetTransform().LocalPosition();
    GetTransform().SetLocalPosition({position.x, y, position.z});
}

void Describe(Engine::TypeBuilder<BlockRaiser>& type) {
    type.Base<Engine::Component>().Field<&BlockRaiser::_raiseDuration>();
}
static const Engine::Described<BlockRaiser> raiser;

}  // namespace QARVO::Dunrail
