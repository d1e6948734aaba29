/*
 * Each update opens the gate once the runner is within reach before it along z, and announces the
 * change from closed to open. Passing the gate does not close it again.
 */
#include "Tests/Engine/Gate.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"

namespace QARVO::Dunrail {

void Gate::Open() { _openness = 1.0f; }
void Gate::Close() { _openness = 0.0f; }
void Gate::OnEnabled() { _openness = 0.0f; }

void Gate::OnUpdate() {
    // Positive while the runner is at a smaller z: gate at 0 and runner at -50 give 50.
    const float distance = GetTransform().Position().z - _runner->Position().z;
    // Read before Open(), so that an already open gate raises nothing.
    const bool wasOpen = IsOpen();
    if (distance > 0.0f && distance < _reach)
        Open();

    if (!wasOpen && IsOpen())
        _opened->Raise();
}

void Describe(Engine::TypeBuilder<Gate>& type) {
    type.Base<Engine::Component>()
        .Field<&Gate::_reach>()
        .Field<&Gate::_secondsToOpen>()
        .Field<&Gate::_opened>()
        .Field<&Gate::_runner>()
        .Field<&Gate::_next>()
        .Field<&Gate::_neighbours>()
        .Operation("Open", &Gate::Open)
        .Operation("Close", &Gate::Close);
}
static const Engine::Described<Gate> gate;

}  // namespace QARVO::Dunrail
