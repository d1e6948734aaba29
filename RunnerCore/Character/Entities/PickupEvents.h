/*
 * Defines what listeners receive on a pickup: the entity itself in one event, a PowerConfig in the
 * other.
 */
#pragma once

#include "Engine/Event.h"

namespace QARVO::Dunrail {

class EntityController;
class PowerConfig;

struct EntityPickedUpEventArgs {
    Engine::Ref<EntityController> Entity;
};
using EntityPickedUpEvent = Engine::Event<EntityPickedUpEventArgs>;

struct PowerupPickedUpEventArgs {
    Engine::Ref<PowerConfig> Config;
};
using PowerupPickedUpEvent = Engine::Event<PowerupPickedUpEventArgs>;

}  // namespace QARVO::Dunrail
