#pragma once

#include <functional>

namespace QARVO::Dunrail {

/// What an opener tells the screen that he opens. Each kind has its own fields.
struct StateInfo {
    virtual ~StateInfo() = default;
};

/// For screens that only report back.
struct SimpleCallbackStateInfo final : StateInfo {
    std::function<void()> Callback;
};

}  // namespace QARVO::Dunrail
