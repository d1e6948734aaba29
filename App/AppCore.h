#pragma once

#include "App/AppTime.h"
#include "Engine/Event.h"
#include "Engine/Ref.h"

namespace Engine {
class SceneObject;
}

namespace QARVO::Dunrail {

class AppLifeCycle;

/// What the game asks of the device it runs on. Made on first use, which is the start of the first scene.
class AppCore {
public:
    static AppCore& Instance();
    static AppTime& Time() { return Instance()._time; }

    static Engine::DateTime ClientTime() { return Time().ClientTime(); }
    static bool IsNetworkAvailable() { return false; }
    static Engine::Event<bool>& OnFocusChanged();  // has focus; also in worlds that never started the game

    void Initialize(Engine::SceneObject& object);  // gives it the life-cycle relay
    const Engine::Ref<AppLifeCycle>& LifeCycle() const { return _lifeCycle; }  // none before

private:
    AppTime _time;
    Engine::Ref<AppLifeCycle> _lifeCycle;
};

}  // namespace QARVO::Dunrail
