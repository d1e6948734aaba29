#include "Desktop/Machine.h"

#include "Engine/Platform/SystemFacts.h"

#include <SDL.h>
#include <sys/utsname.h>

#include <algorithm>
#include <ctime>
#include <fstream>
#include <utility>

namespace Desktop {

/// What Linux says of the first processor, such as "model name"; empty when it doesn't.
static std::string ProcessorFact(std::string_view name) {
    std::ifstream facts("/proc/cpuinfo");
    for (std::string line; std::getline(facts, line);)
        if (const auto colon = line.find(": "); line.starts_with(name) && colon != line.npos)
            return line.substr(colon + 2);
    return {};
}
/// In MHz; 0 when Linux doesn't tell. "cpu MHz" is what it runs at now: an idle laptop has a third of its speed there,
/// a virtual machine tells no other, and ARM not even that.
static int ProcessorFrequency() {
    std::ifstream file("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq");
    int kilohertz = 0;
    return file >> kilohertz ? kilohertz / 1000 : std::atoi(ProcessorFact("cpu MHz").c_str());
}

void TellOfMachine(Engine::Device& device) {
    if (utsname system; uname(&system) == 0) {
        device.operatingSystem = std::string(system.sysname) + " " + system.release;
        device.processorType = system.machine;  // "aarch64": ARM's own have no "model name"
    }
    device.processorCount = SDL_GetCPUCount();
    device.systemMemory = SDL_GetSystemRAM();
    if (const std::string type = ProcessorFact("model name"); !type.empty())
        device.processorType = type;
    if (const int frequency = ProcessorFrequency(); frequency > 0)
        device.processorFrequency = frequency;
    if (SDL_DisplayMode mode; SDL_GetDesktopDisplayMode(0, &mode) == 0) {
        device.resolution = std::to_string(mode.w) + " x " + std::to_string(mode.h);
        device.refreshRate = mode.refresh_rate;
    }
    for (int screen = 1; screen < SDL_GetNumVideoDisplays(); ++screen)  // the window may stand on the fastest
        if (SDL_DisplayMode mode; SDL_GetDesktopDisplayMode(screen, &mode) == 0)
            device.refreshRate = std::max(device.refreshRate, mode.refresh_rate);
}

bool HasSlept() {
    const auto asleep = [] {  // in seconds: one of these clocks stands still meanwhile
        timespec all, awake;
        clock_gettime(CLOCK_MONOTONIC, &awake);
        clock_gettime(CLOCK_BOOTTIME, &all);
        return static_cast<double>(all.tv_sec - awake.tv_sec) + 1e-9 * static_cast<double>(all.tv_nsec - awake.tv_nsec);
    };
    static double before = asleep();
    const double now = asleep();
    return now - std::exchange(before, now) > 1.0;  // less may pass between the two looks
}

}  // namespace Desktop
