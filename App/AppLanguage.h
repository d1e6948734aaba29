#pragma once

#include "Engine/Platform/Culture.h"

#include <string>

namespace QARVO::Dunrail {

/// Which language the player's device speaks, and where it is at home.
class AppLanguage {
public:
    AppLanguage();

    const Engine::Culture& DeviceCultureInfo() const { return *_culture; }
    const std::string& DeviceRegion() const { return _region; }  // "us", in small letters

private:
    const Engine::Culture* _culture;
    std::string _region;
};

}  // namespace QARVO::Dunrail
