#pragma once

#include "Analytics/Attribution/AppUserAttribution.h"
#include "App/AppLanguage.h"
#include "App/AppNativeStoreManager.h"
#include "App/AppStorageSpace.h"
#include "App/AppTime.h"
#include "App/Consent/AppATTDialog.h"
#include "Engine/Event.h"
#include "Engine/Ref.h"

namespace Engine {
class SceneObject;
}

namespace QARVO::Dunrail {

class AppLifeCycle;
class AppNetwork;

/// What the game asks of the device it runs on, and of the time. Made on first use, which is the start of the
/// first scene.
class AppCore {
public:
    static AppCore& Instance();

    static constexpr const char* Platform = "google";  // by which the back end knows this kind of game
    static const std::string& DeviceName() { return Instance()._deviceName; }
    static const std::string& Version() { return Instance()._version; }
    static std::string PersistentPath();  // where the game may write
    static std::string DataPath();        // what it came with

    static AppTime& Time() { return Instance()._time; }
    static AppNetwork& Network() { return *Instance()._network; }

    static Engine::DateTime ClientTime() { return Time().ClientTime(); }
    static bool IsNetworkAvailable();
    static Engine::Event<bool>& OnFocusChanged();  // has focus; also in worlds that never started the game

    AppCore();
    ~AppCore();
    void Initialize(Engine::SceneObject& object);                              // gives it the life-cycle relay
    const Engine::Ref<AppLifeCycle>& LifeCycle() const { return _lifeCycle; }  // none before

    const AppStorageSpace StorageSpace{};
    const AppLanguage Language;
    const AppNativeStoreManager NativeStoreManager;
    AppATTDialog ATTDialog;
    AppUserAttribution UserAttribution;

private:
    std::string _deviceName;
    std::string _version;
    AppTime _time;
    std::unique_ptr<AppNetwork> _network;
    Engine::Ref<AppLifeCycle> _lifeCycle;
};

}  // namespace QARVO::Dunrail
