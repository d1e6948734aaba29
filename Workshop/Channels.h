#pragma once

#include "Workshop/Recipe.h"

namespace Workshop {

/// Makes the channels and variables of a ".channels" file, and wires them to the fields that use them.
///
///     EventChannel                     the class of those that follow
///       PlayerDied     _playerDiedEvent _characterDied
///     BoolVariable
///       IsAlive = true    _isAlive HoverboardSystem._alive
///
/// Behind the name stand the fields that refer to it, in whatever class, unless one is named. A list refers to
/// all that name it. An object that says something else itself keeps that.
void WriteChannels(const Recipe& recipe, const std::filesystem::path& folder);

}  // namespace Workshop
