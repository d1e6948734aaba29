#include "Engine/Platform/CallStack.h"

#include "Engine/Platform/Format.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <algorithm>
#include <memory>

namespace Engine {

CallStack CallStack::Capture(int skip) {
    CallStack stack;
    const int all = backtrace(stack._frames.data(), stack._frames.size());
    // From the caller on. A sanitizer puts frames of its own before him.
    const auto caller = std::find(stack._frames.begin(), stack._frames.begin() + all, __builtin_return_address(0));
    const int left = std::min(static_cast<int>(caller - stack._frames.begin()) + skip, all);
    std::copy(stack._frames.begin() + left, stack._frames.begin() + all, stack._frames.begin());
    stack._count = all - left;
    return stack;
}

std::string CallStack::ToText() const {
    std::string text;
    for (int i = 0; i < _count; ++i) {
        void* const frame = _frames[i];
        Dl_info place{};
        dladdr(static_cast<std::byte*>(frame) - 1, &place);  // the call, not what comes after it
        if (!text.empty())
            text += '\n';
        if (place.dli_sname) {
            const std::unique_ptr<char, decltype(&std::free)> name(
                abi::__cxa_demangle(place.dli_sname, nullptr, nullptr, nullptr), &std::free);
            text += Format("  at {0}", name ? name.get() : place.dli_sname);
        } else {  // a tool finds the line by file and offset
            const auto offset = static_cast<std::byte*>(frame) - static_cast<std::byte*>(place.dli_fbase);
            text += Format("  at {0}+0x{1:x}", place.dli_fname, offset);
        }
    }
    return text;
}

}  // namespace Engine
