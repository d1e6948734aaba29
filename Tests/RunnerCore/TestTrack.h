/*
 * Gives tests of the runner's motor a plain track and a record of what happens on it. The
 * constructor loads the tuning, sets up the runner and the floor, and subscribes to the motor's
 * events. A test then places boxes, calls Run once or several times, and looks at Happenings and
 * Feet. Run counts the time itself, and that time is what each Happening gets.
 */
#pragma once

#include "Engine/Content/ContentStore.h"
#include "Engine/Physics/CapsuleMover.h"
#include "Engine/Platform/Files.h"
#include "RunnerCore/Character/Abilities/CharacterMotorAbilities.h"
#include "RunnerCore/Character/Motor/CharacterCollision.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Character/Motor/CharacterMotorConfig.h"
#include "RunnerCore/Character/Motor/CharacterMotorEvents.h"
#include "Tests/GameLayers.h"

#include <cmath>

namespace QARVO::Dunrail {

/// Something that happened to the runner, and when.
struct Happening {
    std::string what;
    float when;  // seconds after the start

    // The tolerance allows for rounded times in a test, but is much shorter than a frame: 0.45
    // equals 0.451, while one frame later at 60 per second is a difference.
    friend bool operator==(const Happening& a, const Happening& b) {
        return a.what == b.what && std::abs(a.when - b.when) <= 0.002f;
    }
    friend std::ostream& operator<<(std::ostream& out, const Happening& each) {
        return out << each.what << " at " << each.when;
    }
};

/// A straight track with a floor at height 0, boxes on it, and a runner with the tuning of the game.
class TestTrack : public TestWorld {
public:
    TestTrack() {
        // The layers come first, since the template and Box use them by name. The tuning is loaded
        // before the template that refers to RunnerMotor.
        UseGameLayers(*this);
        auto& content = Engine::ContentStore::Current();
        content.Load(Engine::Files::ReadText(Engine::ContentStore::ShippedFolder() / "Run/Motor.json"), "Motor.json");
        content.Load(RunnerContent, "TestTrack");
        Runner = &*Engine::Copy(*content.FindTemplate("Runner")).Find<CharacterMotor>();
        Box({-30, -1, -100}, {30, 0, 4000}, "Ground");
        Listen();
        Runner->ResetMotor(false);
    }

    Engine::BoxCollider& Box(Engine::Vec3 min, Engine::Vec3 max, const char* layer = "Environment",
                             float pitch = 0.0f) {
        Engine::SceneObject& object = CreateObject("Box");
        object.SetLayer(Engine::LayerIndex(layer));
        // The corners hold before turning, as pitch turns the box around its centre. The floor,
        // from z -100 to 4000, gets its centre at z 1950 and a length of 4100.
        object.GetTransform().SetPosition((min + max) * 0.5f);
        object.GetTransform().SetEulerAngles({pitch, 0.0f, 0.0f});
        auto& box = object.AddComponent<Engine::BoxCollider>();
        box.SetSize(max - min);
        return box;
    }

    /// Runs from the origin, and does something at one moment.
    void Run(float seconds, int framesPerSecond = 60, float when = -1.0f, const std::function<void()>& act = {}) {
        // Only the first call puts him at the start and drops what was noted while setting up;
        // later calls run on from where he is.
        if (_seconds == 0.0) {
            Runner->Teleport({});
            Runner->StartMotor(0.0f);
            Happenings.clear();
        }
        const double frame = 1.0 / framesPerSecond;
        // Half a frame of tolerance keeps rounding from adding or losing a frame: 0.5 seconds at
        // 60 per second are 30 frames.
        for (const double end = _seconds + seconds; _seconds < end - frame / 2;) {
            // The moment counts from the start of the first Run, not of this call. It is hit by
            // the frame that begins nearest to it, and the default of -1 by none.
            if (act && std::abs(_seconds - when) < frame / 2)
                act();
            // Time goes on before the step, so what happens in a frame is noted with the time of
            // its end.
            _seconds += frame;
            Step(static_cast<float>(frame));
            Runner->UpdateMovement();
        }
    }
    Engine::Vec3 Feet() const { return Runner->WorldPlacerPosition(); }

    CharacterMotor* Runner = nullptr;
    std::vector<Happening> Happenings;

private:
    void Note(std::string what) { Happenings.push_back({std::move(what), static_cast<float>(_seconds)}); }

    void Listen() {
        CharacterMotorEvents& events = *Runner->Events();
        // The stored handlers copy the name pointer, which is fine for string literals because
        // they live as long as the program.
        const auto note = [&](Engine::Event<>& event, const char* name) {
            event.Add({Runner, [this, name] { Note(name); }});
        };
        note(events.OnLand, "Land");
        note(events.OnFallStarted, "Fall");
        note(events.OnRollStarted, "Roll");
        note(events.OnRollFinished, "RollEnd");
        note(events.OnDiveStarted, "Dive");
        note(events.OnFlightStarted, "Flight");
        note(events.OnFlightFinished, "FlightEnd");
        note(events.OnLaneChangeFinished, "LaneChangeEnd");
        events.OnJumpStarted.Add({Runner, [this](JumpEventData) { Note("Jump"); }});
        events.OnLaneChangeStarted.Add({Runner, [this](int lanes) { Note(lanes > 0 ? "ToRight" : "ToLeft"); }});
        const auto noteHit = [&](Engine::Event<CollisionEventData>& event, const char* name) {
            event.Add({Runner, [this, name](const CollisionEventData& hit) {
                           // The kind of impact is appended to the name, so that tests can tell
                           // hits of the same event apart.
                           Note(name + Engine::NameOf(Engine::EnumInfoOf<HorizontalImpactType>(),
                                                      static_cast<int>(hit.HorizontalImpact)));
                       }});
        };
        noteHit(events.OnLaneChangeFrontalImpact, "Clipped");
        noteHit(events.OnFrontalImpact, "Hit");
        noteHit(events.OnLowerImpact, "Stepped");
        noteHit(events.OnUpperImpact, "Head");
        noteHit(events.OnSideImpact, "Side");
    }

    // The capsule is 10 high with its centre at 5, so its lower end is at the object's own height
    // and he stands on the floor at 0.
    static constexpr const char* RunnerContent = R"([
        {"template": "Runner", "layer": "Character", "components": {
            "CapsuleMover": {"height": 10, "radius": 1.5, "center": [0, 5, 0], "skinWidth": 0.1},
            "CharacterMotorEvents": {},
            "CharacterMotorAbilities": {"_shrinkAbility": "ShrinkForRoll", "_fastDiveAbility": "FastDive"},
            "CharacterCollision": {"_motor": ".", "_config": "RunnerMotor", "_controller": "."},
            "CharacterMotor": {"_config": "RunnerMotor", "_events": ".", "_abilities": ".", "_collision": ".",
                               "_controller": "."}}}])";

    // Zero also means that no Run has begun. A double keeps the error small when many frames are
    // added up.
    double _seconds = 0.0;
};

}  // namespace QARVO::Dunrail
