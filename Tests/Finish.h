#pragma once

#include "Engine/Task.h"
#include "Engine/World.h"

#include <chrono>
#include <stdexcept>
#include <thread>

/// Lets frames pass until the task is done, and gives what it gave. Ten real seconds are the most.
template <class T>
T Finish(Engine::Task<T> task, float frame = 0.001f) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    while (!task.IsDone()) {
        if (std::chrono::steady_clock::now() > end)
            throw std::runtime_error("the task never ended");
        Engine::World::Current().Step(frame);
        if (!task.IsDone())
            std::this_thread::sleep_for(std::chrono::microseconds(200));  // others are at work
    }
    return task.Result();
}
