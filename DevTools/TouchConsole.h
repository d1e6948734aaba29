#pragma once

#include "Engine/Component.h"
#include "Foundation/Systems/LastingSingletons.h"

#include <functional>
#include <string>
#include <utility>
#include <vector>

// A console on the phone's screen. This build has none: its parts stay, so that code that offers commands to it
// needs no change.

namespace QARVO::TouchConsole {

enum class SelectedTouchDetector { NONE, TWO_FINGER_SWIPE_DOWN, THREE_FINGERS_HELD, SINGLE_FINGER_HELD };

struct TouchConsoleSettings {
    bool AutoSetGameVersion = true;
    bool EnableInEditor = true;
    std::string GameVersion;
    std::string OpenAndCloseKeys = "~\\`|§±";
    bool ShowOnException = true;
    SelectedTouchDetector TouchDetector = SelectedTouchDetector::THREE_FINGERS_HELD;
};

struct TouchConsoleConstants {
    static constexpr const char* TouchConsoleName = "DebugConsole";
    static constexpr const char* ResourcesPath = "GeneratedBuildResources/DebugConsole";
};

class TouchConsoleBridge final : public Singletons::Singleton<TouchConsoleBridge> {
public:
    using GameInfo = std::vector<std::pair<std::string, std::string>>;
    static inline std::function<GameInfo()> GameInfoProvider;

    void Initialize() override {}
    static bool IsConsoleVisible() { return false; }
};

struct CommandHandlers {
    static void RegisterCommandHandlers(const auto&...) {}
    static void RegisterCommandHandler(const auto&...) {}
};

/// Makes the console when its scene begins. Nothing uses it yet.
class TouchConsoleIntializer final : public Engine::Component {
protected:
    void OnCreated() override { (void)TouchConsoleBridge::Instance(); }
};

}  // namespace QARVO::TouchConsole
