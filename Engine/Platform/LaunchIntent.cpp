/*
 * Holds the launch intent behind a PerWorld, makes a plain one when none is set, and opens an
 * address for writing.
 */
#include "Engine/Platform/LaunchIntent.h"

#include "Engine/PerWorld.h"
#include "Engine/Platform/Exception.h"

#include <fcntl.h>
#include <unistd.h>
#include <cerrno>
#include <cstring>

namespace Engine {

static PerWorld<std::shared_ptr<LaunchIntent>> launch;

LaunchIntent& LaunchIntent::Current() {
    if (!*launch)
        *launch = std::make_shared<LaunchIntent>();
    return **launch;
}
void LaunchIntent::SetCurrent(std::shared_ptr<LaunchIntent> intent) { *launch = std::move(intent); }

int LaunchIntent::OpenForWriting(const std::string& address) {
    const int descriptor = open(address.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    if (descriptor < 0)
        throw Exception(address + " can't be written: " + std::strerror(errno));
    // A shared_ptr runs its deleter for a null pointer too, so this one exists just to close the
    // descriptor. A new call lets go of the earlier one.
    _opened = std::shared_ptr<void>(nullptr, [descriptor](void*) { close(descriptor); });
    return descriptor;
}

}  // namespace Engine
