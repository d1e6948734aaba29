/*
 * Builds one shared set of logs, each opened by name through the channel registry, so a log here
 * and other code asking for the same name write to one channel.
 */
#include "Foundation/Logging/AppLegacyLoggers.h"

#include "Foundation/Logging/LogChannels.h"

namespace QARVO::Dunrail {

static Core::Logging::Log Open(const char* name) {
    return Core::Logging::Log(Core::Logging::LogChannels::Engine(name, Core::Logging::LogLevel::Error));
}

// Made at the first call and never deleted, so code that runs during exit can still log.
const AppLegacyLoggers& AppLegacyLoggers::Instance() {
    static const auto* const loggers = new AppLegacyLoggers;
    return *loggers;
}

// Ads is the one member whose channel has another name: a level override must say "AdsManager".
AppLegacyLoggers::AppLegacyLoggers()
    : Localization(Open("Localization")),
      Ads(Open("AdsManager")),
      Singletons(Open("Singletons")),
      StateMachine(Open("StateMachine")),
      UI(Open("UI")),
      EngineCollections(Open("EngineCollections")),
      AnimationEvents(Open("AnimationEvents")),
      Utilities(Open("Utilities")),
      Validation(Open("Validation")),
      VisualStateMachine(Open("VisualStateMachine")),
      Meta(Open("Meta")),
      PoolManager(Open("PoolManager")),
      Json(Open("Json")),
      Events(Open("Events")),
      EditorExtensions(Open("EditorExtensions")),
      ComponentsManager(Open("ComponentsManager")),
      DeviceRatingSystem(Open("DeviceRatingSystem")) {}

}  // namespace QARVO::Dunrail
