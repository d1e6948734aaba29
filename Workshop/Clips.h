#pragma once

#include "Workshop/Figure.h"

namespace Workshop {

/// Writes the animation clips of a ".clips" file, which moves the joints of a figure by formulas.
///
///     figure Torvin
///     joint legs  LegL -x, LegR -x     degrees about an axis of each bone; a value for each, or one for all
///     joint y     Hips move.y          a shift along an axis, in units; scale.y stretches
///     joint fade  Panel CanvasGroup.alpha   a field of a component; "active" shows and hides the object
///     rest elbows 15                   where a joint is when a clip doesn't name it
///
///     Run 0.5 loop                     name and length of a clip; without "loop" it stays on its last pose
///       legs 48s, -48s                 u runs from 0 to 1 over the clip; s = sin 2 pi u, c = cos 2 pi u
///     Land 0.15
///       let w = 1 - u                  a name for a part of the formulas below
///       like Run 2u                    starts from another clip's joints, at that u
///       call Hidden at 1.8             calls an operation of the animated object after so many seconds
///
/// A figure may be "none": then the first and only bone is the animated object itself.
void WriteClips(const Recipe& recipe, const std::map<std::string, Figure>& figures,
                const std::filesystem::path& folder);

}  // namespace Workshop
