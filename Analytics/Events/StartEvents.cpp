/*
 * Fills the events about the device and about moving saved progress. The device event joins three
 * ratings from the caller with facts that it reads from the engine, and brings the name of the
 * graphics chip into one spelling so that equal chips are counted together.
 */
#include "Analytics/Events/StartEvents.h"

#include "Engine/Platform/Device.h"
#include "Engine/Platform/Format.h"
#include "Engine/Screen.h"
#include "Engine/Text.h"

namespace QARVO::Dunrail::Meta {

/// "Mali-G78 (TM)" and "mali g78" are one.
static std::string Trimmed(const std::string& gpuName) {
    // Small letters come first, since both the search for "(tm)" and the filter below know only
    // those. The mark must go before the brackets do, or its letters would stay: "Mali-G78 (TM)"
    // becomes "malig78", not "malig78tm".
    std::string name = Engine::Replaced(Engine::InSmallLetters(gpuName), "(tm)", "");
    std::erase_if(name, [](char c) { return !((c >= 'a' && c <= 'z') || (c >= '0' && c <= '9')); });
    return name;
}

DeviceInfoEvent& DeviceInfoEvent::Configure(int deviceRating, int gpuRating, int cpuRating) {
    const Engine::Device& device = Engine::Device::Current();
    const Engine::Vec2 screen = Engine::Screen::Size();
    Clear();
    AddParameter("device_rating", deviceRating);
    AddParameter("gpu_score", gpuRating);
    AddParameter("cpu_score", cpuRating);
    // Engine sizes are floating point; the cast drops any fraction.
    AddParameter("screen_height", static_cast<int>(screen.y));
    AddParameter("screen_width", static_cast<int>(screen.x));
    AddParameter("screen_ppi", device.dotsPerInch);
    AddParameter("gpu", Trimmed(device.graphicsName));
    AddParameter("gpu_ram", device.graphicsMemory);
    AddParameter("gpu_shader_level", device.graphicsShaderLevel);
    AddParameter("gpu_max_texture_size", device.maxTextureSize);
    AddParameter("cpu", device.processorType);
    AddParameter("cpu_threads", device.processorCount);
    AddParameter("cpu_frequency", device.processorFrequency);
    AddParameter("system_memory", device.systemMemory);
    return *this;
}

SaveGameTransferEvent& SaveGameTransferEvent::Configure(bool isFromCloud, TransferStatus status) {
    Clear();
    AddParameter("transfer", std::string(isFromCloud ? "Cloud" : "Local"));
    // The status is turned into text here, before it is added.
    AddParameter("status", Engine::Format("{0}", status));
    return *this;
}

}  // namespace QARVO::Dunrail::Meta
