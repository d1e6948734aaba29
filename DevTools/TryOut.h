#pragma once

#include "Engine/Platform/DateTime.h"
#include "Engine/Task.h"

#include <string>

/// The game with what somebody is building. Most of these are called once the player's profile is there, and
/// say which name was probably meant when there is none such.
namespace QARVO::Dunrail::DevTools {

// Before the game starts.
Engine::DateTime Moment(const std::string& dayAndTime);  // "24/12/26 08:00:00"
void Speak(const std::string& language);                 // "pt-br"

/// For games that nobody watches: whoever is asked for his age there is 30. Call it in each frame.
void AnswerAgeGate();

/// The player is no newcomer, gets all offers, and has seen what is new today: nothing opens over home by itself.
Engine::Task<void> BeExperienced();

void PlayOnly(const std::string& chunkOrSection);  // the track is nothing else
bool RunIn(const std::string& city);               // as a guest; false while no city is known yet

}  // namespace QARVO::Dunrail::DevTools
