#pragma once

#include "Engine/Component.h"
#include "Engine/Input/Input.h"
#include "Engine/Routine.h"
#include "Foundation/Systems/DataAssetSystem.h"
#include "GameData/Currency.h"

namespace Engine {
class TextLabel;
}
namespace QARVO::Common {
class EventChannel;
}

// Small things that content puts wherever somebody wants to measure or to poke the game.

namespace QARVO::Dunrail {

class MainCharacterSystem;
class RouteGenerationSystem;
class ViewConfig;

/// Takes pictures of the game, larger than the screen. Nothing uses it yet: `./play --screenshot` takes them as large
/// as the window.
class ScreenshotTaker final : public Engine::Component {
public:
    static constexpr const char* SCREENSHOT_TIME_FORMAT = "{0:D2}.{1:D2}.{2:D2}";
    static constexpr const char* SCREENSHOT_FILE_FORMAT = "Screenshot - @{0}x - {1}{2}";
    static constexpr const char* SCREENSHOT_EXTENSION = ".png";

    void TakeScreenshot();  // at the end of the frame

protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<ScreenshotTaker>& type);

    // Set in content.
    std::string _screenshotPath = "Screenshots";  // a folder
    int _supersizeFactor = 4;
    float _captureInterval = 1.0f;  // seconds; 0: only when somebody asks
    Engine::Key _manualCaptureKey = Engine::Key::Space;

    float _captureTimer = 0.0f;
};

/// Says which chunk the runner is on.
class CurrentChunkLabel final : public Engine::Component {
protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<CurrentChunkLabel>& type);
    void Refresh();

    // Set in content.
    Engine::Ref<Engine::TextLabel> _chunkText;
    std::string _textFormat = "Chunk: {0}";
    float _refreshRate = 0.5f;  // seconds
    Engine::Ref<RouteGenerationSystem> _routeSystem;
    Engine::Ref<MainCharacterSystem> _characterSystem;

    float _timer = 0.0f;
};

/// Opens its view with the key 0, from anywhere.
class UIViewTester final : public Engine::Component {
protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<UIViewTester>& type);
    Engine::Ref<ViewConfig> _view;  // set in content
};

class AddCurrencyButton final : public Engine::Component {
public:
    void AddCurrency();

private:
    friend void Describe(Engine::TypeBuilder<AddCurrencyButton>& type);
    Meta::CurrencyType _currencyType = Meta::CurrencyType::None;  // set in content
    int _addedAmount = 1;
};

class WorldMapDebugItem final : public Engine::Component {
public:
    void UnlockAllCitiesClicked();
};

/// A place for what somebody wants to try in each frame of a run. Nothing uses it yet.
class RunDebugSystem final : public Common::DataAssetSystem {
public:
    struct InputEventWrapper {
        Engine::Key KeyCode = Engine::Key::None;
        Engine::Ref<Common::EventChannel> Event;
        std::string SpawnID;
    };
    void UpdateRun() {}
};

/// Whether a random source can be put back where another one stood.
struct MTRandomGenTest {
    static std::string TestIncrement();  // ends in "SUCCESS", or tells each draw that differs
};

}  // namespace QARVO::Dunrail
