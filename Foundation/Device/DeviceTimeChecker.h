#pragma once

#include "Engine/Platform/Device.h"

namespace QARVO::Components::Utilities::Device {

/// Tells whether the player may have moved the clock.
struct DeviceTimeChecker {
    static bool IsDateTimeSetToAuto() { return Engine::Device::Current().hasAutomaticTime; }
};

}  // namespace QARVO::Components::Utilities::Device
