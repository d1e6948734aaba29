/*
 * Keeps the screen size, safe area and orientation in one record per world, which the static
 * getters read and the component refreshes. A refresh takes the area from a device profile if
 * profiles are set, else from the platform, and raises the event only if the area differs. Size is
 * compared in each update, orientation at intervals.
 */
#include "UI/Looks/SafeAreaProvider.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/PerWorld.h"
#include "Engine/Platform/Device.h"
#include "Engine/Time.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

using Engine::Rect;
using Engine::Screen;

namespace {
constexpr float SecondsBetweenChecks = 2.0f;

// Until the first refresh the areas are one unit wide and high, and the screen is (0, 0).
struct Known {
    Engine::Vec2 screen;
    Rect safeArea{{0.0f, 0.0f}, {1.0f, 1.0f}};
    Rect platformSafeArea{{0.0f, 0.0f}, {1.0f, 1.0f}};
    Engine::ScreenOrientation orientation = Engine::ScreenOrientation::Portrait;
    Engine::Event<> changed;
};
Engine::PerWorld<Known> known;
}  // namespace

// A profile fits if its text occurs anywhere in the device's model name, so a short text placed
// early can hide a longer one after it. If none fits, or the device gives no model name, the
// platform's area counts.
Rect SafeAreaProfiles::GetSafeAreaForDevice() const {
    const std::string& model = Engine::Device::Current().model;
    if (!model.empty())
        for (const SafeAreaProfile& profile : _profiles)
            if (model.find(profile.Model()) != model.npos)
                return Screen::Orientation() == Engine::ScreenOrientation::Portrait
                           ? profile.PortraitSafeArea()
                           : profile.PortraitUpsideDownSafeArea();
    return Screen::SafeArea();
}

Engine::Vec2 SafeAreaProvider::CurrentScreen() { return known->screen; }
Rect SafeAreaProvider::CurrentSafeArea() { return known->safeArea; }
Rect SafeAreaProvider::PlatformSafeArea() { return known->platformSafeArea; }
Engine::ScreenOrientation SafeAreaProvider::CurrentOrientation() { return known->orientation; }
Engine::Event<>& SafeAreaProvider::OnSafeAreaChanged() { return known->changed; }

// Only the first call does anything, so GetCurrentArea may come before OnCreated.
void SafeAreaProvider::Initialize() {
    if (std::exchange(_initialized, true))
        return;
    // Orientation goes first, so that listeners of the area's event already read the new one.
    RefreshOrientation();
    RefreshArea();
}
Rect SafeAreaProvider::GetCurrentArea() {
    Initialize();
    return CurrentSafeArea();
}
bool SafeAreaProvider::RefreshOrientation() {
    const Engine::ScreenOrientation now = Screen::Orientation();
    // Stores the new orientation in passing, so a second call in a row returns false.
    return std::exchange(known->orientation, now) != now;
}
void SafeAreaProvider::RefreshArea() {
    known->screen = Screen::Size();
    known->platformSafeArea = Screen::SafeArea();
    const Rect now = _profiles ? _profiles->GetSafeAreaForDevice() : PlatformSafeArea();
    // The area is stored before the event is raised, since listeners such as SafeAreaAnchoring
    // read it back through CurrentSafeArea.
    if (std::exchange(known->safeArea, now) != now)
        known->changed.Raise();
}

void SafeAreaProvider::OnCreated() { Initialize(); }
void SafeAreaProvider::OnReady() {
    RefreshOrientation();
    RefreshArea();
}
void SafeAreaProvider::OnRectChanged() { RefreshArea(); }
void SafeAreaProvider::OnUpdate() {
    // The stored size is updated by RefreshArea, so this is true once per change.
    if (known->screen != Screen::Size())  // no rectangle changes in a window that keeps its shape
        RefreshArea();
    // Turning a screen upside down leaves its size as it was, so the comparison above can't notice
    // it.
    _orientationCheckDelay -= Engine::Time::Delta();
    if (_orientationCheckDelay > 0.0f)
        return;
    _orientationCheckDelay = SecondsBetweenChecks;
    if (RefreshOrientation())
        RefreshArea();
}

static void Describe(Engine::TypeBuilder<SafeAreaProfile>& type) {
    type.Field<&SafeAreaProfile::_model>()
        .Field<&SafeAreaProfile::_portraitSafeArea>()
        .Field<&SafeAreaProfile::_portraitUpsideDownSafeArea>();
}
void Describe(Engine::TypeBuilder<SafeAreaProfiles>& type) {
    type.Base<Engine::DataObject>().Field<&SafeAreaProfiles::_profiles>();
}
void Describe(Engine::TypeBuilder<SafeAreaProvider>& type) {
    type.Base<Engine::Component>().Field<&SafeAreaProvider::_profiles>(Engine::MayBeNone());
}
static const Engine::Described<SafeAreaProfile> profile;
static const Engine::Described<SafeAreaProfiles> profiles;
static const Engine::Described<SafeAreaProvider> provider;

}  // namespace QARVO::Dunrail
