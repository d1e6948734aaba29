#pragma once

#include <string>
#include <string_view>

namespace QARVO::Dunrail {

namespace Meta {
struct MissionEntry;
}

/// What is to be done, with the number in that colour ("#FFC81F"; none: as the rest).
std::string GetMissionDescription(const Meta::MissionEntry& mission, std::string_view color = {});

}  // namespace QARVO::Dunrail
