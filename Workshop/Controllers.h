#pragma once

#include "Workshop/Recipe.h"

namespace Workshop {

/// Makes an animator controller of an ".animator" file, which lists the states of each layer and the ways
/// between them.
///
///     triggers Jump Roll               parameters; also bools, floats and ints, with a start value as in
///     "Speed=1" blend 0.08                       seconds for which two states mix, for the ways that follow
///     layer Base                       its first state is the one to begin with; a number behind the name is
///     its weight
///       any Roll on Jump Roll          a way from every state, when all of these hold: a trigger or bool is
///       set, any Fall on !Jump Speed>2      "!" it isn't, or a number is above, below or equal state Run
///       speed Speed          plays the clip "Run"; the parameter "Speed" multiplies its speed state Nothing
///       clip none state Land clip SoftLand
///         to Run at 1                  after one play of the clip; with "on" also only then
///         does StateLifetimeEvents {"_onStateExit": "RollEnded"}
///     clips RunHigh                    more clips, which only override controllers play
void WriteController(const Recipe& recipe, const std::filesystem::path& folder);

}  // namespace Workshop
