/*
 * Raises a float event with the z of this component's own transform when the chunk is prepared.
 * Where content has set no event, the call does nothing.
 */
#include "RunnerCore/Track/Chunks/LandingChunkHelper.h"

#include "Engine/Transform.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"

namespace QARVO::Dunrail {

void LandingChunkHelper::OnPrepared() {
    if (_landingPlacedEvent)
        _landingPlacedEvent->Raise(GetTransform().Position().z);
}

void Describe(Engine::TypeBuilder<LandingChunkHelper>& type) {
    type.Base<Engine::Component>().Field<&LandingChunkHelper::_landingPlacedEvent>().Operation(
        "OnPrepared", &LandingChunkHelper::OnPrepared);
}
static const Engine::Described<LandingChunkHelper> helper;

}  // namespace QARVO::Dunrail
