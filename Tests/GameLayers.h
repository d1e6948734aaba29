/*
 * Fills a test world with a layer table, so that code under test finds the game's layers by name.
 * Each row is a name followed by two lists of other layers' names, and only Character and
 * LanePushTrigger have entries in them.
 */
#pragma once

#include "Engine/Layers.h"
#include "Tests/TestWorld.h"

namespace QARVO::Dunrail {

/// Gives a test world the layers of the game.
inline void UseGameLayers(TestWorld& world) {
    // The lists refer to layers by their text. Whoever renames a row below has to rename it here
    // and in the trigger lists too.
    const std::vector<std::string> solid{"Default", "Environment", "Ground", "UpperFloor", "Entity"};
    world.Data<Engine::LayerTable>(
        "Layers", {{"layers", std::vector<Engine::Layer>{
                                  {"Default", {}, {}},
                                  {"Environment", {}, {}},
                                  {"Ground", {}, {}},
                                  {"UpperFloor", {}, {}},
                                  {"Entity", {}, {}},
                                  {"Character", solid, {"CharacterTrigger", "EnvironmentTrigger", "EntityTrigger"}},
                                  {"CharacterNoCollision", {}, {}},
                                  {"CharacterTrigger", {}, {}},
                                  {"EnvironmentTrigger", {}, {}},
                                  {"EntityTrigger", {}, {}},
                                  {"LanePushTrigger", {}, {"Pickup"}},
                                  {"Pickup", {}, {}},
                              }}});
}

}  // namespace QARVO::Dunrail
