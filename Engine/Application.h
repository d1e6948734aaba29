#pragma once

#include "Engine/Event.h"

namespace Engine {

/// What happens to the program as a whole. All events come on the main thread; a listener
/// that fails stops none of the others, for some of them save.
class Application {
public:
    static bool IsMainThread();
    static bool IsQuitting();  // from the quit notification on
    static void Quit();        // as if the player had closed the window: everybody saves first
    static bool IsAskedToQuit();
    static bool IsPlaying() { return true; }
    static bool IsEditor() { return false; }
    static bool IsDebugBuild();
    static void SetKeepAwake(bool keepAwake);  // the screen stays on
    static bool KeepsAwake();

    static Event<bool>& OnFocus();  // has focus. Nothing is reported at start
    static Event<bool>& OnPause();  // is paused
    static Event<>& OnQuit();
    static Event<>& OnLowMemory();  // the device asks for some back; a desktop never does
};

}  // namespace Engine
