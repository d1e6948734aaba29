/*
 * Extends the test track's runner with the components for stumbling, dying and graphics, and wires
 * them to shared data and event channels. The constructor leaves him ready to run; tests then
 * advance him with RunOn and read Stumble and Stumbles.
 */
#pragma once

#include "Presentation/Character/CharacterGraphicsController.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "Tests/RunnerCore/TestTrack.h"

namespace QARVO::Dunrail {

/// A runner on the track who can stumble and die.
struct MortalRunner : TestTrack {
    MortalRunner() {
        Engine::SceneObject& object = Runner->Object();
        // The object stays inactive until all fields are filled, so that nothing started by
        // activation meets an empty reference.
        object.SetActive(false);
        auto& alive = Data<Common::BoolVariable>("IsAlive");
        Common::BoolReference aliveReference;
        // CharacterStumble and CharacterInfo share this one variable, so both see the same life
        // and death.
        aliveReference.SharedVariable = alive;
        Stumble = &object.AddComponent<CharacterStumble>();
        Fill(*Stumble, {{"_isAlive", aliveReference}, {"_startStumbled", false}});
        auto& graphics = object.AddComponent<CharacterGraphicsController>();
        auto& info = object.AddComponent<CharacterInfo>();
        Fill(info, {{"_characterMotor", Engine::Ref(*Runner)},
                    {"_characterStumble", Engine::Ref(*Stumble)},
                    {"_graphicsController", Engine::Ref(graphics)},
                    {"_characterMotorEvents", Runner->Events()},
                    {"_characterDiedEvent", Channel("Died")},
                    {"_playerMovedEvent", Channel("TakenBack")},
                    {"_characterStumbleTwiceEvent", Channel("StumbledTwice")},
                    {"_characterHitEvent", Channel("Hit")},
                    {"_isAlive", Engine::Ref(alive)}});
        object.SetActive(true);
        info.PreRunSetup({});
        Stumble->OnStumble.Add({Stumble, [this](const DeathCause&) { ++Stumbles; }});
    }
    // Moves the track first and then updates the stumble state, once per frame of 1/60 s. Run
    // alone would leave that state untouched.
    void RunOn(float seconds) {
        for (float t = 0.0f; t < seconds; t += 1.0f / 60.0f) {
            TestTrack::Run(1.0f / 60.0f);
            Stumble->UpdateStumbleState();
        }
    }

    CharacterStumble* Stumble = nullptr;
    int Stumbles = 0;
};

}  // namespace QARVO::Dunrail
