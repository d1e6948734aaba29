#include "Desktop/Game.h"

#include "App/AppNetwork.h"
#include "App/Texts/DesktopLocale.h"
#include "Desktop/FrameTimes.h"
#include "Desktop/Gestures.h"
#include "Desktop/Machine.h"
#include "Desktop/Pictures.h"
#include "Desktop/SoundFile.h"
#include "DevTools/ChunkSheet.h"
#include "DevTools/Testlab/Launch.h"
#include "DevTools/ToolsPanel.h"
#include "DevTools/TryOut.h"
#include "DevTools/ViewPreview.h"
#include "Engine/Application.h"
#include "Engine/Audio/Audio.h"
#include "Engine/Audio/AudioDevice.h"
#include "Engine/Content/ContentFiles.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Input/Input.h"
#include "Engine/Platform/DateTime.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/Log.h"
#include "Engine/Platform/Reports.h"
#include "Engine/Platform/Stopwatch.h"
#include "Engine/Platform/SystemServices.h"
#include "Engine/Random.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/OpenGl/OpenGlGraphics.h"
#include "Engine/Rendering/Rendering.h"
#include "Engine/Rendering/Sketch.h"
#include "Engine/Screen.h"
#include "Engine/Window.h"
#include "Engine/Workers.h"
#include "Engine/World.h"
#include "Foundation/Events/EventChannel.h"
#include "Profile/ProfileManager.h"
#include "Screens/Ads/Postcard.h"
#include "Server/Ads.h"
#include "UI/Looks/RenderImage.h"

#include <chrono>
#include <cstdlib>
#include <thread>

namespace Desktop {
namespace {

using Clock = std::chrono::steady_clock;
using Kind = Engine::WindowEvent::Kind;
namespace DevTools = QARVO::Dunrail::DevTools;

double Seconds(Clock::duration duration) { return std::chrono::duration<double>(duration).count(); }

const auto started = Clock::now();

class Game {
public:
    explicit Game(CommandLine line)
        : _line(std::move(line)), _window({.title = "Dunrail", .size = _line.size, .isOffscreen = _line.isOffscreen}) {
        if (!_line.gestures.empty())
            _gestures.emplace(_line.gestures);
        FixChance();
        const auto mixer = std::make_shared<Engine::Mixer>();
        if (!_line.sound.empty())
            _soundFile.emplace(_line.sound, mixer);
        else if (!_line.isOffscreen)
            _sound.emplace(mixer);
        if (_soundFile || (_sound && _sound->IsHeard()))  // a mixer that nobody listens to would keep all it is told
            _world.Part<Engine::Audio>().PlayOn(mixer);
        _world.Part<Engine::Rendering>().DrawOn(&_graphics);
        FitScreen(_window.Size());
        _world.Part<Engine::Input>().SetHasTouchScreen(_line.isPhone || _window.HasTouchScreen());
        _world.Part<Engine::Input>().SetHasKeyboard(!_line.isPhone);
        if (!_line.isOffscreen && !_line.seed) {
            TellOfMachine(Engine::Device::Current());
            _graphics.TellOfAdapter(Engine::Device::Current());
        }
        Surround();
        for (const char* const keyword : {"SHADER_QUALITY_HIGH", "OBJECT_RIMLIGHT"})
            Engine::Quality::SetShaderKeyword(keyword, true);  // until the device is rated: most keep both
        auto& content = Engine::ContentStore::Current();
        content.Load(_files);
        _isPrepared = !IsPlayed() && _world.Part<Engine::Rendering>().Prepare();
        if (!_line.language.empty())
            DevTools::Speak(_line.language);
        if (_line.wantsChunks)
            DevTools::ShowAllChunks();
        else
            content.LoadScene("Start");
        if (_line.scenario)
            DevTools::Test(*_line.scenario, _line.results);
        if (_line.wantsSketches)
            Engine::Sketch::Begin(_world.FindData<Engine::Material>("SeeThrough"));
        if (_line.frames || _line.seconds)
            TimeTheStart();
    }

    /// Whether it ended because there is something new to see.
    bool Run() {
        auto last = Clock::now();
        while (!IsOver()) {
            const auto now = Clock::now();
            const double passed = Seconds(now - last);
            last = now;
            Frame(_line.fixedStep ? 1.0f / *_line.fixedStep : static_cast<float>(passed));
            if (!_line.isOffscreen && !IsStarting())
                KeepPace(now);
            if (!_line.watched.empty())
                Watch(now);
        }
        if (!_end)
            _world.Focus(false);  // who only plays for some frames wants to find his game again, too
        if (!HasEnded())
            _world.Quit();
        if (_line.frames || _line.seconds)
            _times.Print();
        _pictures.CheckThatAllAreTaken();
        return _contentHasChanged;
    }

private:
    /// By somebody who watches: what must repeat itself, or is shown once, has no use for a quick start.
    bool IsPlayed() const { return !_line.seed && !_line.fixedStep && _line.screenshots.empty() && !_line.wantsChunks; }

    /// All that lets one run differ from the next: chance, the hour, and what workers and the back end bring when they
    /// are ready.
    void FixChance() {
        if (_line.seed) {
            Engine::Random::Seed(*_line.seed);
            _clock.emplace(*Engine::DateTime::From(2026, 6, 1, 12, 0, 0, Engine::DateTimeKind::Utc));
        }
        if (!_line.clock.empty())  // the device's own: the back end and what is saved must see the same day
            _clock.emplace(DevTools::Moment(_line.clock).ToUtc(), _line.seed ? "UTC" : std::getenv("TZ"));
        if (_line.seed && _line.fixedStep)
            Engine::Stopwatch::GoByLooks();
        QARVO::Dunrail::AppNetwork::AsksByItself = !_line.seed && !_line.fixedStep;
        if (IsPlayed())
            Engine::ContentStore::Current().ReadLate();
        else
            Engine::WorkAtOnce();
    }

    void FitScreen(Engine::Vec2 pixels) const {
        constexpr float shareOfNotch = 1.0f / 24.0f;
        Engine::Screen::SetSize(pixels);
        if (_line.hasNotch)
            Engine::Screen::SetSafeArea(Engine::Rect{{}, {pixels.x, pixels.y * (1.0f - shareOfNotch)}});
    }

    static void Tell(std::string_view what) {
        std::printf("%5.2f s  %.*s\n", Seconds(Clock::now() - started), static_cast<int>(what.size()), what.data());
    }
    void TimeTheStart() {
        Tell("content loaded");
        _steps = Engine::ReadLog([](const Engine::LogLine& line) {
            if (line.text.find("Step Refresh - ") != line.text.npos)
                Tell(line.text);
        });
        if (const auto home = _world.FindData<QARVO::Common::EventChannelBool>("DropdownsAllowed"))
            home->AddListener({home.Get(), [](bool) { Tell("home screen"); }});
    }

    /// Lets the game know where it runs, and ask others.
    void Surround() const {
        QARVO::Dunrail::SetLocale(QARVO::Dunrail::FindDesktopLocale());
        Engine::AdNetwork::SetCurrent(
            std::make_shared<Server::Ads>([](Server::Ads::Kind, const std::string&, Server::Ads::Ended ended) {
                QARVO::Dunrail::Postcard::Show(std::move(ended));
            }));
        if (!_line.isOffscreen)
            Engine::SystemServices::SetCurrent(Engine::SystemServices::OfDesktop());
    }

    /// A weak or hot device draws fewer frames, but evenly. The display waits for the rest of the time.
    void KeepPace(Clock::time_point frameBegan) const {
        const int most = _window.IsMinimized() ? 20 : Engine::Quality::TargetFrameRate();
        if (most > 0 && most < Engine::Quality::Uncapped)
            std::this_thread::sleep_until(frameBegan + std::chrono::microseconds(800'000 / most));
    }

    /// Once there is a player who can choose, and before his first track is laid.
    void TryOut() {
        if (!_line.city.empty() && QARVO::Dunrail::Meta::ProfileManager::Current() && DevTools::RunIn(_line.city))
            _line.city.clear();
        if (_hasTriedOut || !QARVO::Dunrail::Meta::ProfileManager::Current())
            return;
        _hasTriedOut = true;
        if (!_line.chunk.empty())
            DevTools::PlayOnly(_line.chunk);
        if (_line.wantsTools)
            DevTools::ShowTools();
        if (_line.wantsAnimations)
            DevTools::ShowAnimations();
    }

    void Watch(Clock::time_point now) {
        if (Seconds(now - _lastLook) < 1.0)
            return;
        _lastLook = now;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(_line.watched))
            _contentHasChanged = _contentHasChanged || entry.last_write_time() > _startOfWatch;
    }

    bool HasEnded() const { return _end && _time >= _end->time && _frame >= _end->frame; }
    bool IsOver() const {
        return HasEnded() || _pictures.HasSheet() || (_line.endsWithPictures && _pictures.AreTaken()) ||
               _contentHasChanged || (_line.frames && _frame >= *_line.frames) ||
               (_line.seconds && _time >= *_line.seconds);
    }

    void Frame(float seconds) {
        ++_frame;
        // From the number of frames: small errors would add up, and gestures come a frame late after a
        // minute.
        _time = _line.fixedStep ? _frame / static_cast<double>(*_line.fixedStep) : _time + static_cast<double>(seconds);
        if (_clock)
            _clock->Advance(Engine::TimeSpan::Seconds(seconds));
        TryOut();
        if (_line.isOffscreen || !_line.view.empty())
            DevTools::AnswerAgeGate();
        if (!_line.view.empty())
            _view.Update();
        _window.SetIsWriting(Engine::Input::IsWriting());
        for (const Engine::WindowEvent& event : _window.Poll())
            React(event);
        if (_gestures)
            for (const Engine::WindowEvent& event : _gestures->Until(_time, Engine::Screen::Size()))
                React(event);
        EndWhenAsked();
        if (HasEnded())
            _world.Quit();

        if (HasSlept())
            BringPicturesAnew();
        auto& rendering = _world.Part<Engine::Rendering>();
        const bool isSeen = IsFrameSeen();
        rendering.DrawOn(isSeen ? &_graphics : nullptr);
        const auto begin = Clock::now();
        if (isSeen && _hasShown && !_isPrepared)
            _isPrepared = rendering.Prepare(8.0);
        _world.Step(seconds);
        if (_soundFile)
            _soundFile->ListenUntil(_time);
        const auto stepped = Clock::now();
        if (!rendering.holdsPicture)
            _pictures.Take(_graphics, _time, IsOver());
        const auto shown = Clock::now();
        if (isSeen && !rendering.holdsPicture) {
            _lastShown = shown;
            _window.Show(_isPrepared && !IsStarting());
            if (!std::exchange(_hasShown, true) && (_line.frames || _line.seconds))
                Tell("first picture");
        }
        if ((_line.frames || _line.seconds) && (isSeen || !IsStarting()))
            _times.Add(Seconds(stepped - begin + (Clock::now() - shown)), _time);
    }

    /// The steps of the start go on from frame to frame, and the player waits for each.
    bool IsStarting() const { return IsPlayed() && Seconds(Clock::now() - started) < 3.0; }
    /// Without a display nobody sees what lies between two pictures. While the game starts, it draws no more than a
    /// display shows, and at first far less: without a graphics card, each picture of the loading bar holds up the
    /// start. Who has closed the game waits only for the last one, which --screenshot may keep.
    bool IsFrameSeen() const {
        if (_window.IsMinimized() || (_end && !HasEnded()))
            return false;
        if (_line.isOffscreen && !_line.screenshots.empty())
            return _pictures.AreDue(_time, IsOver());
        const auto now = Clock::now();
        return !IsStarting() || Seconds(now - _lastShown) > 1.0 / (Seconds(now - started) < 0.5 ? 20.0 : 60.0);
    }

    void BringPicturesAnew() {
        _graphics.BringAllAnew();
        Engine::SearchScenes([](Engine::Component& component) {
            if (auto* const model = Engine::As<QARVO::Dunrail::RenderImage>(component))
                model->SetDirty();  // a still one is drawn only once
            return false;
        });
    }

    void React(const Engine::WindowEvent& event) {
        auto& input = _world.Part<Engine::Input>();
        if (event.kind == Kind::PointerDown)
            input.Finger(event.finger, Engine::TouchPhase::Began, event.place);
        else if (event.kind == Kind::PointerMove)
            input.Finger(event.finger, Engine::TouchPhase::Moved, event.place);
        else if (event.kind == Kind::PointerUp)
            input.Finger(event.finger, Engine::TouchPhase::Ended, event.place);
        else if (event.kind == Kind::Hover)
            input.Hover(event.place);
        else if (event.kind == Kind::Wheel)
            input.TurnWheel(event.place);
        else if (event.kind == Kind::Text)
            input.Type(event.key);
        else if (event.kind == Kind::Erase)
            input.Erase();
        else if (event.kind == Kind::KeyDown)
            input.Press(Engine::KeyNamed(event.key));
        else if (event.kind == Kind::KeyRepeat)
            input.Repeat(Engine::KeyNamed(event.key));
        else if (event.kind == Kind::Resized)
            FitScreen(event.place);
        else if (event.kind == Kind::FocusGained)
            _world.Focus(true);
        else if (event.kind == Kind::FocusLost) {
            input.CancelFingers();
            _world.Focus(false);
        } else if (event.kind == Kind::Closed) {
            Engine::Application::Quit();
        }
    }
    void EndWhenAsked() {
        if (!Engine::Application::IsAskedToQuit() || _end)
            return;
        _world.Focus(false);  // everybody saves now, and needs a moment and some frames to finish
        _end = {_time + 0.5, _frame + 30};
    }

    CommandLine _line;
    Engine::ContentFiles _files{Engine::ContentStore::ShippedFolder()};  // read while the window opens
    std::optional<Engine::ChosenClock> _clock;  // a chosen day; and what is drawn by the clock must repeat itself, too
    Engine::Window _window;
    Engine::OpenGlGraphics _graphics;
    Engine::World _world;
    std::optional<Engine::AudioDevice> _sound;
    std::optional<SoundFile> _soundFile;
    std::optional<Gestures> _gestures;
    DevTools::ViewPreview _view{_line.view};
    Pictures _pictures{_line.screenshots, _line.view == "all" ? &_view : nullptr};
    FrameTimes _times;
    double _time = 0.0;
    int _frame = 0;
    Engine::Subscription _steps;  // of the start, as the log tells them
    bool _isPrepared = false;     // all that can be drawn
    bool _hasShown = false;
    Clock::time_point _lastShown;
    bool _hasTriedOut = false;
    const std::filesystem::file_time_type _startOfWatch = std::filesystem::file_time_type::clock::now();
    Clock::time_point _lastLook;
    bool _contentHasChanged = false;
    struct Moment {
        double time;
        int frame;
    };
    std::optional<Moment> _end;  // once he quits: when both are reached
};

}  // namespace

bool Play(const CommandLine& line) { return Game(line).Run(); }

}  // namespace Desktop
