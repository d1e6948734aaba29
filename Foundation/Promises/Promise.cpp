/*
 * Lets a routine wait for a group of promises, whether they resolve or reject.
 */
#include "Foundation/Promises/Promise.h"

#include <algorithm>

namespace QARVO::Common {

// Taken by value, so the routine keeps the promises alive while it waits.
Engine::Routine WaitForPromise(std::vector<std::shared_ptr<IPromise>> promises) {
    while (std::any_of(promises.begin(), promises.end(), [](const auto& each) { return each->Pending(); }))
        co_await Engine::NextFrame();
}

}  // namespace QARVO::Common
