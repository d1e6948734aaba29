#pragma once

#include "Engine/Component.h"
#include "Engine/DataObject.h"
#include "Engine/Event.h"
#include "Engine/Screen.h"
#include "Engine/Ui/Canvas.h"

#include <string>
#include <vector>

namespace QARVO::Dunrail {

/// What is free on the screen of one kind of phone, in pixels: left, bottom, width and height.
struct SafeAreaProfile {
    std::string _model;  // a part of the device's model name
    Engine::Vec4 _portraitSafeArea;
    Engine::Vec4 _portraitUpsideDownSafeArea;

    const std::string& Model() const { return _model; }
    Engine::Rect PortraitSafeArea() const { return ToRect(_portraitSafeArea); }
    Engine::Rect PortraitUpsideDownSafeArea() const { return ToRect(_portraitUpsideDownSafeArea); }

private:
    static Engine::Rect ToRect(Engine::Vec4 area) { return {{area.x, area.y}, {area.x + area.z, area.y + area.w}}; }
};

/// Knows phones that report their safe area badly. The first profile that fits counts. Nothing uses it yet.
class SafeAreaProfiles final : public Engine::DataObject {
public:
    Engine::Rect GetSafeAreaForDevice() const;

private:
    friend void Describe(Engine::TypeBuilder<SafeAreaProfiles>& type);
    std::vector<SafeAreaProfile> _profiles;
};

/// Watches which part of the screen is free of notches and round corners. Sits on a canvas of the screens'
/// root.
class SafeAreaProvider final : public Engine::Component, public Engine::RectChangedHandler {
public:
    // The same for the whole game.
    static Engine::Vec2 CurrentScreen();  // (0, 0) before the first refresh
    static Engine::Rect CurrentSafeArea();
    static Engine::Rect PlatformSafeArea();
    static Engine::ScreenOrientation CurrentOrientation();
    static Engine::Event<>& OnSafeAreaChanged();

    void Initialize();
    Engine::Rect GetCurrentArea();
    bool RefreshOrientation();  // whether it is another one
    void RefreshArea();

    void OnRectChanged() override;

protected:
    void OnCreated() override;
    void OnReady() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<SafeAreaProvider>& type);

    Engine::Ref<SafeAreaProfiles> _profiles;  // set in content; may be none

    bool _initialized = false;
    float _orientationCheckDelay = 2.0f;  // seconds
};

}  // namespace QARVO::Dunrail
