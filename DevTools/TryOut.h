#pragma once

#include <string>

/// A run with what somebody is building. Each of these is called once the player's profile is there, and says
/// which name was probably meant when there is none such.
namespace QARVO::Dunrail::DevTools {

void PlayOnly(const std::string& chunkOrSection);  // the track is nothing else

// Until screens can choose them.
void RunAs(const std::string& runner);
void RideOn(const std::string& board);
void RunIn(const std::string& city);

}  // namespace QARVO::Dunrail::DevTools
