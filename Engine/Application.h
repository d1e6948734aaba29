#pragma once

#include "Engine/Event.h"

namespace Engine {

/// What happens to the program as a whole. All events come on the main thread.
class Application {
public:
    static bool IsMainThread();
    static bool IsQuitting();  // from the quit notification on
    static bool IsPlaying() { return true; }
    static bool IsEditor() { return false; }
    static bool IsDebugBuild();
    static void SetKeepAwake(bool keepAwake);  // the screen stays on
    static bool KeepsAwake();

    static Signal<bool>& OnFocus();  // has focus. Nothing is reported at start
    static Signal<bool>& OnPause();  // is paused
    static Signal<>& OnQuit();
};

}  // namespace Engine
