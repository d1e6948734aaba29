#pragma once

#include "Engine/Platform/Device.h"

namespace QARVO::Components::Utilities::Device {

/// Tells whether the player may have moved the clock. Nothing uses it yet.
struct DeviceTimeChecker {
    static bool IsDateTimeSetToAuto() { return Engine::Device::Current().hasAutomaticTime; }
};

}  // namespace QARVO::Components::Utilities::Device
