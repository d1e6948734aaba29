#pragma once

#include <functional>

namespace QARVO::Dunrail {

/// What an opener tells the screen that he opens. Each kind has its own fields.
struct StateInfo {
    virtual ~StateInfo() = default;
};

/// Whom a screen calls that only reports back.
struct SimpleCallbackStateInfo final : StateInfo {
    std::function<void()> Callback;
};

}  // namespace QARVO::Dunrail
