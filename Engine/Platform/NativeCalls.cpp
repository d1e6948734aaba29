/*
 * Keeps one service per world, made on first use, and supplies the answers of a device without
 * native code. Calls to static methods are only written down as text.
 */
#include "Engine/Platform/NativeCalls.h"

#include "Engine/PerWorld.h"

namespace Engine {

static PerWorld<std::shared_ptr<NativeCalls>> current;

NativeCalls& NativeCalls::Current() {
    // Also covers SetCurrent with null: the next look makes a fresh service whose list of calls is
    // empty.
    if (!*current)
        *current = std::make_shared<NativeCalls>();
    return **current;
}
void NativeCalls::SetCurrent(std::shared_ptr<NativeCalls> calls) { *current = std::move(calls); }

void NativeCalls::RequestTrackingPermission(bool, std::function<void(int)> callback) { callback(TrackingNotSupported); }
bool NativeCalls::RequestAdvertisingId(AdvertisingIdCallback) { return false; }

void NativeCalls::CallStatic(const std::string& className, const std::string& method, const std::vector<bool>& flags) {
    std::string arguments;
    for (const bool flag : flags)
        arguments += std::string(arguments.empty() ? "" : ", ") + (flag ? "true" : "false");
    _calls.push_back(className + "." + method + "(" + arguments + ")");
}

}  // namespace Engine
