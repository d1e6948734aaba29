#pragma once

#include <functional>

namespace Engine {

/// Calls the function with each number from 0 to count - 1, in any order, and returns when all calls are done. Workers
/// that have time help; nobody waits for those that are busy. The function must not throw.
void ShareOut(int count, const std::function<void(int)>& work);

/// From now on, what the pool's workers would do is done at once by whoever asks. So a replay gets the same
/// results in the same frames, however fast these pass.
void WorkAtOnce(bool atOnce = true);
bool WorksAtOnce();

}  // namespace Engine
