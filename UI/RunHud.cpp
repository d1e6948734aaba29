#include "UI/RunHud.h"

#include "App/AppManagers.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Types.h"
#include "Engine/World.h"
#include "Foundation/Variables/Variables.h"
#include "RunnerCore/Powers/Power.h"
#include "RunnerCore/Powers/PowerSystem.h"
#include "RunnerCore/Run/ReviveSystem.h"
#include "RunnerCore/Score/PlayerScoreController.h"
#include "UI/RunKeys.h"

#include <charconv>
#include <cmath>

namespace QARVO::Dunrail {

using Engine::Input;
using Engine::Key;
using Engine::TouchPhase;
using Engine::Vec2;
using Meta::AppManagers;

namespace {

constexpr Vec2 Margin{2.0f, 3.0f};  // of the screen; above it phones have their cameras

/// Words and numbers in a row, without a heap: this is written in each frame.
class Line {
public:
    template <class... Part>
    explicit Line(const Part&... parts) {
        (Add(parts), ...);
    }
    operator std::string_view() const { return {_text.data(), _length}; }

private:
    void Add(std::string_view words) {
        words = words.substr(0, _text.size() - _length);
        _length += words.copy(_text.data() + _length, words.size());
    }
    void Add(const char* words) { Add(std::string_view(words)); }
    void Add(char letter) { Add(std::string_view(&letter, 1)); }
    template <std::integral T>
    void Add(T number) {
        char* const end = std::to_chars(_text.data() + _length, _text.data() + _text.size(), number).ptr;
        _length = static_cast<std::size_t>(end - _text.data());
    }

    std::array<char, 64> _text;
    std::size_t _length = 0;
};

std::int64_t Highscore() {
    const Meta::ProfileModel* profile = Meta::ProfileManager::Current();
    return profile ? profile->Stats.Highscore() : 0;
}

}  // namespace

void RunHud::OnCreated() {
    _pen.Load(*this, _camera);
    constexpr struct {
        std::string_view group, mesh;
        Engine::Vec3 angles;
    } signs[] = {{"jetpack", "Jetpack", {0, 180, 0}},
                 {"sneakers", "SneakerShoe", {0, 70, 0}},
                 {"magnet", "Magnet", {}},
                 {"doubleScore", "DoubleScore", {}},
                 {"mysteryMultiplier", "DoubleScore", {}},
                 {"mysteryCoins", "Coin", {}},
                 {"mysteryDoubleJump", "SneakerShoe", {0, 70, 0}},
                 {"board", "Board", {-70, 0, 30}},
                 {"randomBoard", "Board", {-70, 0, 30}}};
    for (const auto& sign : signs)
        _powerSigns.push_back(
            {sign.group, Engine::LoadResource<Engine::Mesh>(std::string(sign.mesh)), sign.angles});
    _coin = Engine::LoadResource<Engine::Mesh>("Coin");
    // The first digit of a countdown is only told, never stored.
    for (const auto& countdown : {_countdownVariable, _pauseCountdown})
        countdown->OnChanged.Add({this, [this](int digit) { _digit = digit; }});
    Engine::World::Current().Part<Input>().SetIsOverUi([this](int fingerId) {
        const auto touches = Input::Touches();
        return std::any_of(touches.begin(), touches.end(), [&](const Engine::Touch& touch) {
            return touch.fingerId == fingerId && KeyUnder(touch.position) != Key::None;
        });
    });
}
void RunHud::OnRemoved() { Engine::World::Current().Part<Input>().SetIsOverUi({}); }

// Buttons

Key RunHud::KeyUnder(Vec2 pixels) const {
    const Vec2 place = _pen.PlaceOf(pixels);
    const auto button = std::find_if(_buttons.begin(), _buttons.end(),
                                     [&](const Button& each) { return each.box.Contains(place); });
    return button == _buttons.end() ? Key::None : button->key;
}
void RunHud::OnUpdate() {
    for (const Engine::Touch& touch : Input::Touches()) {
        const Key key = KeyUnder(touch.position);
        if (touch.phase == TouchPhase::Began)
            _pressed = key;
        else if (touch.phase == TouchPhase::Ended && std::exchange(_pressed, Key::None) == key &&
                 key != Key::None)
            Engine::World::Current().Part<Input>().Press(key);
    }
}

// What is told when

void RunHud::OnLateUpdate() {
    _pen.Begin();
    _buttons.clear();
    const std::string& state = _keys->RunState();
    if (state == "Reset")
        WriteMenu();
    else if (state == "Dead")
        WriteResult();
    else if (!state.empty())
        WriteRun();

    if (state == "Playing")
        WriteOffers();
    else if (state == "Unpause" || state == "Countdown")
        WriteTitle(Line(_digit), 5, 20);
    else if (state == "Paused") {
        WriteTitle("PAUSE", 8, 9);
        WriteButton("GO ON", {0, -8}, 5, Key::Enter);
    }
    _pen.End();
}

void RunHud::WriteMenu() {
    WriteTitle("DUNRAIL", 34, 10);
    if (const std::int64_t best = Highscore(); best > 0) {
        const int last = AppManagers::CoreRunner().RunSessionData().EndGamePoints();
        if (last > 0 && last < best)
            WriteNote(Line("LAST ", last, "   BEST ", best), {0, 29.5f}, 2.5f, _plain);
        else
            WriteNote(Line("BEST ", best), {0, 29.5f}, 2.5f, _plain);
    }
    if (_preparingRun->Value())
        return;
    const bool byFinger = Input::HasTouchScreen();
    WriteButton(byFinger ? "TAP TO RUN" : "ENTER TO RUN", {0, -31}, 5, Key::Enter);
    WriteNote(byFinger ? "SWIPE < ^ v >" : "KEYS < ^ v >", {0, -39}, 2.5f, _plain);
    WriteNote(byFinger ? "TAP TWICE: BOARD" : "SPACE: BOARD", {0, -44}, 2.5f, _plain);
}

void RunHud::WriteRun() {
    auto& run = AppManagers::CoreRunner();
    const int points = run.RunSessionData().PointsEarned();
    const float right = _pen.Right() - Margin.x, top = 47.0f - Margin.y;
    const bool isBest = points > Highscore() && Highscore() > 0;
    WriteNote(Line(points), {right, top - 4.4f}, 4.4f, isBest ? _bright : _plain, Align::Right);
    const auto coins = WriteNote(Line(run.RunSessionData().CoinsPickedUp()), {right, top - 9.8f}, 3.2f,
                                 _bright, Align::Right);
    _pen.Draw(_coin, {coins.min.x - 3.2f, top - 8.2f}, 0.6f, {}, _plain);
    const bool hasPauseButton = Input::HasTouchScreen() && _keys->RunState() == "Playing";
    if (hasPauseButton)
        WriteButton("=", {-right, top - 3.9f}, 2.7f, Key('P'), Align::Left);
    WriteNote(Line("x", run.RunMultiplier().TotalValue()),
              {-right + (hasPauseButton ? 8.0f : 1.0f), top - 4.4f}, 4.4f, _plain, Align::Left);
    if (_keys->RunState() == "Playing")
        WritePowers();
}

/// Each power with its sign, and a bar for what is left of its time.
void RunHud::WritePowers() {
    float y = 33.0f;
    for (const Engine::Ref<Power>& power : _powerSystem->ActivePowers()) {
        const auto sign = std::find_if(_powerSigns.begin(), _powerSigns.end(), [&](const PowerSign& each) {
            return each.group == power->Config()->MutexGroupName;
        });
        if (power->Status() != Power::StatusType::Active || sign == _powerSigns.end())
            continue;
        const float left = -_pen.Right() + Margin.x;
        _pen.Draw(sign->mesh, {left + 2.0f, y}, 0.6f, sign->angles, _plain);
        const HudPen::Box bar{{left + 5.0f, y - 0.8f}, {left + 15.0f, y + 0.8f}};
        _pen.Fill(bar.Grown({0.4f, 0.4f}), _ground, 2.0f);
        _pen.Fill({bar.min, {bar.min.x + 10.0f * power->ActiveDurationRatio(), bar.max.y}}, _bright);
        y -= 5.5f;
    }
}

void RunHud::WriteOffers() {
    const float side = _pen.Right() - Margin.x;
    if (_keys->OffersHeadstart())
        WriteButton("HEAD START", {-side, -44}, 2.6f, Key('H'), Align::Left);
    if (_keys->OffersScoreBooster())
        WriteButton("MORE SCORE", {side, -44}, 2.6f, Key('S'), Align::Right);
}

void RunHud::WriteResult() {
    auto& run = AppManagers::CoreRunner();
    const std::int64_t way = run.RunSessionData().PointsEarned(), coins = _scoreController->CoinPoints();
    const std::int64_t best = Highscore();
    WriteTitle(Line(way + coins), 31, 9);
    WriteNote(Line("WAY ", way, " + ", run.RunSessionData().CoinsPickedUp(), " COINS ", coins), {0, 26}, 2.5f,
              _plain);
    if (way + coins > best)
        WriteNote("NEW BEST!", {0, 19}, 4, _bright);
    else
        WriteNote(Line(best - way - coins + 1, " MORE FOR A NEW BEST"), {0, 20}, 2.5f, _bright);

    if (_reviveSystem->IsOfferedForKeys()) {
        const int cost = _reviveSystem->ReviveCost(), keys = run.GetAvailableKeysForUse();
        const char* const unit = cost == 1 ? " KEY" : " KEYS";
        if (keys >= cost)
            WriteButton(Line("GO ON FOR ", cost, unit), {0, -28}, 3, Key('R'));
        WriteNote(Line(keys >= cost ? "YOU HAVE " : "GOING ON COSTS ", keys >= cost ? keys : cost,
                       keys >= cost ? "" : unit),
                  {0, -33}, 2, _plain);
    }
    const int seconds = std::max(0, static_cast<int>(std::ceil(_keys->SecondsToAnswer())));
    WriteButton(Line("RUN AGAIN  ", seconds), {0, -43}, 5, Key::Enter);
}

// How it is told

void RunHud::WriteTitle(std::string_view text, float y, float height) {
    const HudPen::Box box = _pen.Measure(text, {0, y}, height);
    const Vec2 shadow = Vec2{0.1f, -0.1f} * height;
    _pen.Write(text, box, _bright);
    _pen.Write(text, {box.min + shadow, box.max + shadow}, _shadow, 3.0f);
}

HudPen::Box RunHud::WriteNote(std::string_view text, Vec2 place, float height, HudPen::Paint paint,
                              Align align) {
    const HudPen::Box box = _pen.Measure(text, place, height, align);
    _pen.Write(text, box, paint);
    _pen.Fill(box.Grown({height * 0.3f, height * 0.22f}), _ground, 2.0f);
    return box;
}

void RunHud::WriteButton(std::string_view text, Vec2 place, float height, Key key, Align align) {
    const bool hasLetter = !Input::HasTouchScreen() && key >= Key('A') && key <= Key('Z');
    const Line told = hasLetter ? Line(static_cast<char>(key), ": ", text) : Line(text);
    const Vec2 margin{std::max(1.8f, height * 0.6f), std::max(1.8f, height * 0.4f)};  // for a thumb
    if (align != Align::Middle)
        place.x += align == Align::Left ? margin.x : -margin.x;
    const HudPen::Box box = _pen.Measure(told, place, height, align), ground = box.Grown(margin);
    _pen.Write(told, box, _shadow);
    _pen.Fill(ground, _bright, 1.0f);
    const Vec2 drop{0, -0.7f};
    _pen.Fill({ground.min + drop, ground.max + drop}, _shadow, 2.0f);
    _buttons.push_back({ground, key});
}

void Describe(Engine::TypeBuilder<RunHud>& type) {
    type.Base<Engine::Component>()
        .Field("_keys", &RunHud::_keys)
        .Field("_camera", &RunHud::_camera)
        .Field("_plain", &RunHud::_plain)
        .Field("_bright", &RunHud::_bright)
        .Field("_shadow", &RunHud::_shadow)
        .Field("_ground", &RunHud::_ground)
        .Field("_scoreController", &RunHud::_scoreController)
        .Field("_powerSystem", &RunHud::_powerSystem)
        .Field("_reviveSystem", &RunHud::_reviveSystem)
        .Field("_preparingRun", &RunHud::_preparingRun)
        .Field("_countdownVariable", &RunHud::_countdownVariable)
        .Field("_pauseCountdown", &RunHud::_pauseCountdown);
}
static const Engine::Described<RunHud> runHud;

}  // namespace QARVO::Dunrail
