#pragma once

#include "Engine/SceneObject.h"

#include <optional>
#include <string>

namespace QARVO::Dunrail {

class BreadcrumbNotificationNode;

/// What a tab's badge tells of: "torvin.sailor" below the badge's own path. None without news or badge.
std::optional<std::string> NewsOfTab(const Engine::Ref<BreadcrumbNotificationNode>& badge);
void LookForNews(const Engine::Ref<BreadcrumbNotificationNode>& badge);

}  // namespace QARVO::Dunrail
