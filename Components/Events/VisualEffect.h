#pragma once

#include "Engine/Event.h"
#include "Engine/Ref.h"

namespace QARVO::Components::Base {

namespace Interfaces {
struct IVisualEffect;
}
namespace Events {
using VisualEffectEvent = Engine::Event<Engine::Ref<Interfaces::IVisualEffect>>;
}

namespace Interfaces {

/// A component that shows something which can be played: once, or again and again.
struct IVisualEffect {
    virtual ~IVisualEffect() = default;
    virtual Events::VisualEffectEvent& OnPlay() = 0;
    virtual Events::VisualEffectEvent& OnLoop() = 0;
    virtual Events::VisualEffectEvent& OnStop() = 0;
    virtual bool IsAutoPlay() const = 0;
    virtual bool IsPlaying() const = 0;
    virtual void Play() = 0;
    virtual void Stop() = 0;
};

}  // namespace Interfaces
}  // namespace QARVO::Components::Base
