#pragma once

#include "Workshop/Recipe.h"

namespace Workshop {

/// Makes an animator controller of an ".animator" file, which lists the states of each layer and the ways
/// between them:
///
///     triggers Jump Roll          parameters; also bools, floats and ints, as in "Speed=1"
///     clips RunHigh               more clips, which only override controllers play
///     blend 0.08                  seconds for which two states mix, for the ways that follow
///     layer Base                  begins with its first state
///       any Roll on Jump Roll     a way from every state
///       state Run speed Speed     plays the clip "Run"; the parameter "Speed" multiplies its speed
///       state Nothing clip none
///       state Land clip SoftLand
///         to Run at 1             after one play of the clip; with "on" also only then
///         plays Kind SoftLand HardLand   instead of one clip: the first while "Kind" is 0, the next at 1
///         does StateLifetimeEvents {"_onStateExit": "RollEnded"}
///
/// Behind "on" stands what must hold, all of it: "Jump" is set, "!Jump" isn't, "Speed>2" is above, below (<)
/// or equal (=). A number behind a layer's name is its weight.
void WriteController(const Recipe& recipe, const std::filesystem::path& folder);

}  // namespace Workshop
