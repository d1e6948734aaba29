#pragma once

#include "Engine/SceneObject.h"

#include <optional>
#include <string>

namespace QARVO::Dunrail {

/// What a tab's badge tells of: "torvin.sailor" below the badge's own path. None without news or badge.
std::optional<std::string> NewsOfTab(const Engine::Ref<Engine::SceneObject>& badge);
void LookForNews(const Engine::Ref<Engine::SceneObject>& badge);

}  // namespace QARVO::Dunrail
