#pragma once

#include <memory>

namespace Engine {

/// The steps of a frame, in order.
enum class Phase {
    Platform,    // touches and keys are sampled: input of this frame serves this frame
    Pointers,    // fingers reach what screens show, as it was last drawn
    PostedWork,  // what workers, loads and waiting tasks have finished
    Contacts,    // trigger volumes; left out while the frame time is 0
    Updates,
    Routines,
    Tweens,
    Animation,  // after parameters were set, before what follows the animated
    Particles,
    Arrangement,  // lists look at the places of their rows in their late updates
    LateUpdates,
    Layout,
    Canvases,  // screens are written as they will be seen, once all stands in its place
    Audio,
    Rendering,
    EndOfFrame,
    CleanUp,
};

/// A part of the engine that does its work in some steps of the frame: physics, animation, sound. Each world
/// has its own, made with it: World::Part<T>().
class FramePart {
public:
    virtual ~FramePart() = default;
    virtual void Run(Phase phase) = 0;  // called in every phase
};

int EnterPart(std::unique_ptr<FramePart> (*make)());  // gives its place among the parts

/// Has every world make a part of this class. Stands beside the class, in its source file.
template <class T>
struct RegisteredPart {
    RegisteredPart() {
        place = EnterPart([]() -> std::unique_ptr<FramePart> { return std::make_unique<T>(); });
    }
    static inline int place = -1;
};

}  // namespace Engine
