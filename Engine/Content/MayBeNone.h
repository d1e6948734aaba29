#pragma once

#include "Engine/Types.h"

namespace Engine {

/// Stands behind a reference that may well be none: `.Field<&Outfit::_props>(MayBeNone())`. Only what
/// names it fills it, and nobody misses it in content.
struct MayBeNone : Marker {};

}  // namespace Engine
