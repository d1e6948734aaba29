#pragma once

#include <array>
#include <string>

namespace Engine {

/// Who called whom, at the moment of its capture. Names are only looked up when somebody reads it.
class CallStack {
public:
    /// Leaves out itself and `skip` callers: 0 begins with the function that calls it.
    [[gnu::noinline]] static CallStack Capture(int skip = 0);

    std::string ToText() const;  // "  at QARVO::Dunrail::Gate::Open()", one line each, innermost first

private:
    std::array<void*, 48> _frames;
    int _count = 0;
};

}  // namespace Engine
