#pragma once

#include "Foundation/Logging/Log.h"

namespace QARVO::Dunrail {

/// The logs of the component library, each on the channel of its name.
class AppLegacyLoggers {
public:
    static const AppLegacyLoggers& Instance();

    Core::Logging::Log Localization, Ads, Singletons, StateMachine, UI, EngineCollections, AnimationEvents, Utilities,
        Validation, VisualStateMachine, Meta, PoolManager, Json, Events, EditorExtensions, ComponentsManager,
        DeviceRatingSystem;

private:
    AppLegacyLoggers();
};

}  // namespace QARVO::Dunrail
