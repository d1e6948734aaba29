#pragma once

#include "GameData/Records/FirstDays.h"

#include <string_view>

/// A newcomer gets to know the game one thing after the other, each on a day of its own. "firstDays" in the game data
/// says when; whoever shows, drops or gives something asks here.
namespace QARVO::Dunrail::Meta::FirstDays {

/// The how-manieth day he plays. Many runs count as a day, too: so who plays all evening sees more of the game, and
/// who comes with the progress of another device sees all of it.
int Today();
void CountToday();

bool IsOpen(Data::Feature feature);
bool IsNewToday(Data::Feature feature);
bool MayTellOf(std::string_view badgePath);

void OpenAll();  // for who wants to see the game as one who has played for long

}  // namespace QARVO::Dunrail::Meta::FirstDays
