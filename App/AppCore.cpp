/*
 * Gives the game one place to ask for device, version, time and network, built by the first call
 * to Instance(). The constructor passes platform, region, language and network type on to
 * Crashlytics. The life-cycle relay only arrives with Initialize, so until then the network hears
 * nothing of focus or quit.
 */
#include "App/AppCore.h"

#include "App/AppLifeCycle.h"
#include "App/AppNetwork.h"
#include "App/MadeOnce.h"
#include "Engine/Application.h"
#include "Engine/PerWorld.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/Files.h"
#include "Engine/SceneObject.h"
#include "Engine/Text.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"
#include "Foundation/Versions/GameVersion.h"

namespace QARVO::Dunrail {

static void TellNetworkType(bool isOnline) {
    FirebaseCrashlyticsWrapper::SetNetworkType(Engine::Device::Current().reachability, isOnline);
}

AppCore& AppCore::Instance() {
    static Engine::PerWorld<MadeOnce<AppCore>> instance;
    return instance->Get();
}

// The network keeps a reference to _time, which the header declares before _network, so the clock
// is built earlier and destroyed later.
AppCore::AppCore() : _deviceName(Engine::Device::Current().model), _network(std::make_unique<AppNetwork>(_time)) {
    // Without GameVersion data the version stays empty.
    if (const auto version = Engine::World::Current().FindData<Common::GameVersion>())
        _version = version->GetCleanVersion();
    FirebaseCrashlyticsWrapper::SetPlatform(Platform);
    FirebaseCrashlyticsWrapper::SetRegion(Language.DeviceRegion());
    FirebaseCrashlyticsWrapper::SetLanguage(Engine::InSmallLetters(Language.DeviceCultureInfo().name));
    _network->AvailabilityChanged.Add({this, [](bool isOnline) { TellNetworkType(isOnline); }});
    // The event only reports changes, so the state at the start has to be told here.
    TellNetworkType(_network->IsAvailable());
}
AppCore::~AppCore() = default;

std::string AppCore::PersistentPath() { return Engine::Folders::Persistent(); }
std::string AppCore::DataPath() { return Engine::Folders::ApplicationData(); }
bool AppCore::IsNetworkAvailable() { return Network().IsAvailable(); }
Engine::Event<bool>& AppCore::OnFocusChanged() { return Engine::Application::OnFocus(); }

void AppCore::Initialize(Engine::SceneObject& object) {
    _lifeCycle = object.AddComponent<AppLifeCycle>();
    _network->Initialize(*_lifeCycle);
}

}  // namespace QARVO::Dunrail
