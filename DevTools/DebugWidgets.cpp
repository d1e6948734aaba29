/*
 * Holds small components for measuring and trying things in a running game, and a check of the
 * random source. The screenshot taker and the chunk label each keep a timer that they move on in
 * OnUpdate; the view tester waits for a key there. The currency button and the city item act only
 * when their operation is called. The Describe functions at the end name the fields and operations
 * of each component.
 */
#include "DevTools/DebugWidgets.h"

#include "App/AppManagers.h"
#include "Engine/Platform/DateTime.h"
#include "Engine/Platform/Files.h"
#include "Engine/Platform/Format.h"
#include "Engine/Rendering/Png.h"
#include "Engine/Rendering/Rendering.h"
#include "Engine/Rendering/Texture.h"
#include "Engine/SceneObject.h"
#include "Engine/Screen.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Engine/World.h"
#include "Foundation/Random/MTRandomGen.h"
#include "Meta/Collection/CitiesManager.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Track/Route/RouteGenerationSystem.h"
#include "UI/Navigation/ViewConfig.h"

namespace QARVO::Dunrail {

void ScreenshotTaker::OnUpdate() {
    if (_captureInterval > 0.0f) {
        if (_captureTimer >= _captureInterval) {
            TakeScreenshot();
            // Subtracting keeps what was over: at 1.02 with an interval of 1, 0.02 counts towards
            // the next picture, so late frames don't slow the average pace.
            _captureTimer -= _captureInterval;
        }
        _captureTimer += Engine::Time::Delta();
    }
    // Stands outside the timer's condition, so the key works with an interval of 0 too.
    if (Engine::Input::WentDown(_manualCaptureKey))
        TakeScreenshot();
}
void ScreenshotTaker::TakeScreenshot() {
    // The folder and the factor are parameters and not captures: parameters are copied into the
    // routine and last across its wait, while captures would go with this temporary lambda.
    Engine::Start(*this, [](std::string folder, int factor) -> Engine::Routine {
        // Waits until the frame is complete; the size is read only afterwards.
        co_await Engine::EndOfFrame();
        const Engine::Vec2 size = Engine::Screen::Size() * static_cast<float>(factor);
        Engine::Texture large;
        large.SetTarget(static_cast<int>(size.x), static_cast<int>(size.y));
        const Engine::Pixels picture = Engine::World::Current().Part<Engine::Rendering>().Capture(large);
        if (picture.pixels.empty())
            co_return;  // nothing is drawn here
        Engine::Files::MakeFolders(folder);
        const Engine::DateTime now = Engine::DateTime::Now();
        // With factor 4 at 08:05:09 the file is "Screenshot - @4x - 08.05.09.png".
        const std::string time = Engine::Format(SCREENSHOT_TIME_FORMAT, now.Hour(), now.Minute(), now.Second());
        Engine::WritePng(picture,
                         folder + "/" + Engine::Format(SCREENSHOT_FILE_FORMAT, factor, time, SCREENSHOT_EXTENSION));
    }(_screenshotPath, _supersizeFactor));
}

void CurrentChunkLabel::OnCreated() {
    // The text is written at once, so the timer starts full and the next refresh comes one whole
    // _refreshRate later.
    _timer = _refreshRate;
    Refresh();
}
void CurrentChunkLabel::OnUpdate() {
    _timer -= Engine::Time::Delta();
    if (_timer > 0.0f)
        return;
    _timer = _refreshRate;
    Refresh();
}
void CurrentChunkLabel::Refresh() {
    const auto runner = _characterSystem->MainCharacter();
    const auto& track = _routeSystem->Context().ChunkBuilder;
    // While there is no runner or no track, the label keeps its last text.
    if (!runner || !track)
        return;
    if (const auto chunk = track->FindCurrentChunk(runner->Motor()->WorldBodyCenterPosition()))
        _chunkText->SetText(Engine::Format(_textFormat, chunk->Name()));
}

// Otherwise the object would go with its scene, and the key would stop working.
void UIViewTester::OnCreated() { Object().SurviveSceneLoads(); }
void UIViewTester::OnUpdate() {
    if (Engine::Input::WentDown(Engine::Key('0')))
        _view->NavigateToHere();
}

void AddCurrencyButton::AddCurrency() {
    Meta::ProfileManager::Current()->Wallet.AddCurrency(_currencyType, _addedAmount, Meta::RewardOrigin::Default);
}
void WorldMapDebugItem::UnlockAllCitiesClicked() {
    auto& cities = Meta::AppManagers::Cities();
    for (const auto& city : std::vector(cities.GetCities()))  // each that is his makes the list anew
        if (!city->IsPermanentlyOwned())
            cities.SetCityPermanentlyOwned(city);
}

std::string MTRandomGenTest::TestIncrement() {
    MTRandomGen first(123554);
    // Moves the first source well away from its start, so that the second can only agree if seed
    // and increment together hold the whole position.
    for (int i = 0; i < 10000; ++i)
        first.NextUint();
    MTRandomGen second(first.Seed(), first.SeedIncrement());
    std::string faults;
    for (int i = 0; i < 100; ++i) {
        // Both draw once in each step, also after a difference, so the two stay at the same
        // position. The number reported counts from the first source's start: i = 5 is draw 10005.
        const std::uint32_t a = first.NextUint(), b = second.NextUint();
        if (a != b)
            faults += Engine::Format(" Increment: {0} {1}/{2} FAIL\n", 10000 + i, a, b);
    }
    return "MTRandomGenTest.TestIncrement: " + (faults.empty() ? "SUCCESS" : "FAILED\n" + faults);
}

void Describe(Engine::TypeBuilder<ScreenshotTaker>& type) {
    using Self = ScreenshotTaker;
    // Lists only what content sets. _captureTimer belongs to the running object and is left out.
    type.Base<Engine::Component>()
        .Field<&Self::_screenshotPath>()
        .Field<&Self::_supersizeFactor>()
        .Field<&Self::_captureInterval>()
        .Field<&Self::_manualCaptureKey>();
}
void Describe(Engine::TypeBuilder<CurrentChunkLabel>& type) {
    using Self = CurrentChunkLabel;
    type.Base<Engine::Component>()
        .Field<&Self::_chunkText>()
        .Field<&Self::_textFormat>()
        .Field<&Self::_refreshRate>()
        .Field<&Self::_routeSystem>()
        .Field<&Self::_characterSystem>();
}
void Describe(Engine::TypeBuilder<UIViewTester>& type) { type.Base<Engine::Component>().Field<&UIViewTester::_view>(); }
void Describe(Engine::TypeBuilder<AddCurrencyButton>& type) {
    type.Base<Engine::Component>()
        .Field<&AddCurrencyButton::_currencyType>()
        .Field<&AddCurrencyButton::_addedAmount>()
        .Operation("AddCurrency", &AddCurrencyButton::AddCurrency);
}
// This component has no private fields and so no friend declaration in the header, which lets the
// function be static, unlike those above. The same goes for RunDebugSystem.
static void Describe(Engine::TypeBuilder<WorldMapDebugItem>& type) {
    type.Base<Engine::Component>().Operation("UnlockAllCitiesClicked", &WorldMapDebugItem::UnlockAllCitiesClicked);
}
static void Describe(Engine::TypeBuilder<RunDebugSystem>& type) { type.Base<Common::DataAssetSystem>(); }
static const Engine::Described<ScreenshotTaker> screenshotTaker;
static const Engine::Described<CurrentChunkLabel> currentChunkLabel;
static const Engine::Described<UIViewTester> uiViewTester;
static const Engine::Described<AddCurrencyButton> addCurrencyButton;
static const Engine::Described<WorldMapDebugItem> worldMapDebugItem;
static const Engine::Described<RunDebugSystem> runDebugSystem;

}  // namespace QARVO::Dunrail
