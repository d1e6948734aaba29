#pragma once

#include "Engine/Component.h"

namespace QARVO::Common {
class EventChannelFloat;
}

namespace QARVO::Dunrail {

/// On the chunk on which a flight lands: tells where it was placed. Wired to the chunk's OnPrepared.
class LandingChunkHelper final : public Engine::Component {
public:
    void OnPrepared();

private:
    friend void Describe(Engine::TypeBuilder<LandingChunkHelper>& type);
    Engine::Ref<Common::EventChannelFloat> _landingPlacedEvent;  // set in content; carries the world's z
};

}  // namespace QARVO::Dunrail
