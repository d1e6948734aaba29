#pragma once

#include "Foundation/Events/EventChannel.h"

namespace QARVO::Dunrail {

class ViewConfig;

/// Somebody has opened a tab: for analytics.
struct TabNavigation {
    std::string Name;
    Engine::Ref<Dunrail::ViewConfig> ViewConfig;

    friend bool operator==(const TabNavigation&, const TabNavigation&) = default;
};
class EventChannelTabNavigation final : public Common::EventChannelOf<TabNavigation> {};

}  // namespace QARVO::Dunrail
