#include "UI/RunHud.h"

#include "App/AppManagers.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Time.h"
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

constexpr float Margin = 2.5f;  // at both sides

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
    _key = Engine::LoadResource<Engine::Mesh>("Key");
    // The first digit of a countdown is only told, never stored.
    for (const auto& countdown : {_countdownVariable, _pauseCountdown})
        countdown->OnChanged.Add({this, [this](int digit) { _digit = digit; }});
    Engine::World::Current().Part<Input>().SetIsOverUi([this](int fingerId) {
        const auto touches = Input::Touches();
        return fingerId >= 0 && (fingerId == _touched.finger ||
                                 std::any_of(touches.begin(), touches.end(), [&](const Engine::Touch& touch) {
                                     return touch.fingerId == fingerId &&
                                            KeyUnder(_pen.PlaceOf(touch.position)) != Key::None;
                                 }));
    });
}
void RunHud::OnRemoved() { Engine::World::Current().Part<Input>().SetIsOverUi({}); }

float RunHud::Pop::ScaleOf(std::int64_t value) {
    if (std::exchange(last, value) != value)
        since = Engine::Time::RealTime();
    return 1.0f + 0.6f * std::max(0.0f, 1.0f - (Engine::Time::RealTime() - since) / 0.3f);
}

// Buttons

Key RunHud::KeyUnder(Vec2 place) const {
    const auto button = std::find_if(_buttons.begin(), _buttons.end(),
                                     [&](const Button& each) { return each.box.Contains(place); });
    return button == _buttons.end() ? Key::None : button->key;
}
void RunHud::OnUpdate() {
    for (const Engine::Touch& touch : Input::Touches()) {
        if (touch.fingerId < 0)
            continue;  // made by a key
        const Vec2 place = _pen.PlaceOf(touch.position);
        if (touch.phase == TouchPhase::Began && KeyUnder(place) != Key::None)
            _touched = {touch.fingerId, place, KeyUnder(place)};
        if (touch.fingerId != _touched.finger)
            continue;
        constexpr float shortestSwipe = 3.0f;  // it steers, and presses nothing
        if (Length(place - _touched.place) > shortestSwipe)
            _touched.key = Key::None;
        if (touch.phase == TouchPhase::Ended)
            _keys->Press(_touched.key);
        if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled)
            _touched = {};
    }
}

// What is told when

float RunHud::Top() const { return _pen.Right() < 25.0f ? 44.0f : 47.0f; }  // long phones have a camera there
float RunHud::Age() const { return Engine::Time::RealTime() - _stateBegan; }

void RunHud::OnLateUpdate() {
    const std::string& state = _keys->RunState();
    if (_state != state) {
        _state = state;
        _stateBegan = Engine::Time::RealTime();
    }
    _pen.Begin();
    _buttons.clear();
    if (state == "Dead" || state == "Paused")
        _pen.Fill({{-_pen.Right(), -50}, {_pen.Right(), 50}}, _dim, 9);
    if (state == "Reset")
        WriteMenu();
    else if (state == "Dead")
        WriteResult();
    else if (!state.empty())
        WriteRun();

    if (state == "Playing") {
        WriteOffers();
    } else if (state == "Unpause" || state == "Countdown") {
        WriteTitle(Line(_digit), 8, 18 * _digitPop.ScaleOf(_digit));
    } else if (state == "Paused") {
        WriteTitle("PAUSE", 10, 9);
        WriteButton("GO ON", {0, -8}, 4.5f, Key::Enter, _button);
    }
    _pen.End();
}

void RunHud::WriteMenu() {
    const float beat = std::sin(Engine::Time::RealTime() * 4.0f);
    WriteTitle("DUNRAIL", Top() - 13, 10, 2.5f);
    if (const std::int64_t best = Highscore(); best > 0) {
        const int last = AppManagers::CoreRunner().RunSessionData().EndGamePoints();
        WriteNote(last > 0 && last < best ? Line("LAST ", last, "   BEST ", best) : Line("BEST ", best),
                  {0, Top() - 18}, 2.6f, _plain);
    }
    if (_preparingRun->Value())
        return;
    const bool byKeys = Input::IsPlayedByKeys();
    WriteButton(byKeys ? "PLAY" : "TAP TO RUN", {0, -29}, 4.6f + 0.15f * beat, Key::Enter, _button);
    WriteNote(byKeys ? "KEYS < ^ v >" : "SWIPE < ^ v >", {0, -39.5f}, 2.6f, _plain);
    WriteNote(byKeys ? "SPACE: HOVERBOARD" : "TAP TWICE: HOVERBOARD", {0, -44}, 2.2f, _plain);
}

void RunHud::WriteRun() {
    auto& run = AppManagers::CoreRunner();
    const int points = run.RunSessionData().PointsEarned(), multiplier = run.RunMultiplier().TotalValue();
    const float right = _pen.Right() - Margin, top = Top();
    const bool isBest = points > Highscore() && Highscore() > 0;
    WriteNote(Line(points), {right, top - 4.4f}, 4.4f, isBest ? _bright : _plain, Align::Right);
    const auto coins =
        WriteNote(Line(run.RunSessionData().CoinsPickedUp()), {right, top - 9.4f}, 3, _bright, Align::Right);
    _pen.Draw(_coin, {coins.min.x - 2.8f, top - 7.9f}, 0.55f, {}, _plain);

    float left = -right;
    if (_state == "Playing")
        left = WriteButton("=", {left + 3, top - 3}, 2.8f, Key('P'), _quietButton).max.x + 2;
    WriteNote(Line("x", multiplier), {left, top - 4.4f}, 4.4f * _multiplierPop.ScaleOf(multiplier), _plain,
              Align::Left);
    const float scale = _bestPop.ScaleOf(isBest);
    if (isBest && Engine::Time::RealTime() - _bestPop.since < 2.0f)
        WriteNote("NEW BEST!", {0, top - 17}, 4 * scale, _bright);
    if (_state == "Playing")
        WritePowers();
}

/// Each power with its sign, and a bar for what is left of its time.
void RunHud::WritePowers() {
    float y = Top() - 12.0f;
    for (const Engine::Ref<Power>& power : _powerSystem->ActivePowers()) {
        const auto sign = std::find_if(_powerSigns.begin(), _powerSigns.end(), [&](const PowerSign& each) {
            return each.group == power->Config()->MutexGroupName;
        });
        if (power->Status() != Power::StatusType::Active || sign == _powerSigns.end())
            continue;
        const float left = -_pen.Right() + Margin;
        _pen.Draw(sign->mesh, {left + 2.5f, y}, 0.75f, sign->angles, _plain);
        const HudPen::Box bar{{left + 6.0f, y - 0.7f}, {left + 16.0f, y + 0.7f}};
        _pen.Fill(bar.Grown({0.5f, 0.5f}), _ground, 2);
        _pen.Fill({bar.min, {bar.min.x + 10.0f * power->ActiveDurationRatio(), bar.max.y}}, _bar, 1);
        y -= 6.0f;
    }
}

void RunHud::WriteOffers() {
    const float side = _pen.Right() - Margin - 6.5f;
    if (_keys->OffersHeadstart())
        WriteButton("HEAD\nSTART", {-side, -42}, 2.3f, Key('H'), _button);
    if (_keys->OffersScoreBooster())
        WriteButton("MORE\nSCORE", {side, -42}, 2.3f, Key('S'), _button);
}

void RunHud::WriteResult() {
    const auto& run = AppManagers::CoreRunner().RunSessionData();
    const std::int64_t way = run.PointsEarned(), coins = _scoreController->CoinPoints();
    const float counted = Engine::Clamp01((Age() - 0.4f) / 0.5f);  // the points of the coins join the others
    WriteTitle(Line(way + static_cast<std::int64_t>(static_cast<float>(coins) * counted)), 26, 10);
    WriteNote(Line("WAY ", way, " + ", run.CoinsPickedUp(), " COINS ", coins), {0, 20}, 2.4f, _plain);
    WriteGoal(way + coins, Highscore());
    if (!_keys->CanLeaveResult())
        return;
    WriteReviveOffer();
    WriteButton("RUN AGAIN", {0, -37}, 4.6f, Key::Enter, _button);
}

void RunHud::WriteGoal(std::int64_t points, std::int64_t best) {
    if (points > best) {
        WriteNote("NEW BEST!", {0, 10}, 4.5f * _bestPop.ScaleOf(points), _bright);
        return;
    }
    const HudPen::Box bar{{-18, 13}, {18, 14.6f}};
    _pen.Fill(bar.Grown({0.6f, 0.6f}), _ground, 2);
    const float share = static_cast<float>(points) / static_cast<float>(best);
    _pen.Fill({bar.min, {-18 + 36 * share, bar.max.y}}, _bar, 1);
    WriteNote(Line(best - points + 1, " MORE FOR A NEW BEST"), {0, 8}, 2.4f, _bright);
}

void RunHud::WriteReviveOffer() {
    if (!_reviveSystem->IsOfferedForKeys())
        return;
    const int cost = _reviveSystem->ReviveCost();
    const int keys = AppManagers::CoreRunner().GetAvailableKeysForUse();
    const char* const unit = cost == 1 ? " KEY" : " KEYS";
    if (keys < cost) {
        WriteNote(Line("GOING ON COSTS ", cost, unit, ", YOU HAVE ", keys), {0, -25}, 2, _plain);
        return;
    }
    const auto box = WriteButton(Line("GO ON FOR ", cost, unit), {0, -23}, 2.8f, Key('R'), _quietButton);
    const float left = box.min.x + 2, width = box.max.x - box.min.x - 4;
    _pen.Fill({{left, box.min.y - 1.8f}, {left + width * _keys->TimeToAnswer(), box.min.y - 0.8f}}, _bar, 1);
}

// How it is told

void RunHud::WriteTitle(std::string_view text, float y, float height, float bow) {
    const HudPen::Box box = _pen.Measure(text, {0, y}, height);
    _pen.Write(text, box, _bright, _dark, 0, bow);
    _pen.Write(text, box.Moved({0, -0.11f * (box.max.y - box.min.y)}), _dark, _dark, 2, bow);
}

HudPen::Box RunHud::WriteNote(std::string_view text, Vec2 place, float height, Paint paint, Align align) {
    const HudPen::Box box = _pen.Measure(text, place, height, align);
    _pen.Write(text, box, paint, _dark);
    return box;
}

HudPen::Box RunHud::WriteButton(std::string_view text, Vec2 middle, float height, Key key, Paint paint) {
    const std::size_t end = std::min(text.find('\n'), text.size());
    const std::string_view lines[] = {text.substr(0, end), text.substr(std::min(end + 1, text.size()))};
    const float step = height * 0.75f;
    HudPen::Box words = _pen.Measure(lines[0], {middle.x, middle.y - height * 0.5f}, height);
    if (!lines[1].empty()) {
        const HudPen::Box below = _pen.Measure(lines[1], {middle.x, words.min.y - step}, height);
        words = words.Moved({0, step});
        _pen.Write(lines[1], below, _dark, {});
        _pen.Write(lines[0], words, _dark, {});
        words = {{std::min(words.min.x, below.min.x), below.min.y},
                 {std::max(words.max.x, below.max.x), words.max.y}};
    } else {
        _pen.Write(lines[0], words, _dark, {});
    }
    const HudPen::Box box = words.Grown({std::max(1.6f, height * 0.7f), std::max(1.6f, height * 0.5f)});
    _pen.Fill(_touched.key == key ? box.Grown({-0.3f, -0.3f}) : box, paint, 3);
    _buttons.push_back({box, key});
    if (Input::IsPlayedByKeys()) {
        const Line name = key == Key::Enter ? Line("ENTER") : Line(static_cast<char>(key));
        const HudPen::Box tag = _pen.Measure(name, {box.max.x - 1, box.max.y - 1.2f}, 1.6f);
        _pen.Write(name, tag, _bright, _dark);
    }
    return box;
}

void Describe(Engine::TypeBuilder<RunHud>& type) {
    type.Base<Engine::Component>()
        .Field("_keys", &RunHud::_keys)
        .Field("_camera", &RunHud::_camera)
        .Field("_plain", &RunHud::_plain)
        .Field("_bright", &RunHud::_bright)
        .Field("_dark", &RunHud::_dark)
        .Field("_dim", &RunHud::_dim)
        .Field("_ground", &RunHud::_ground)
        .Field("_bar", &RunHud::_bar)
        .Field("_button", &RunHud::_button)
        .Field("_quietButton", &RunHud::_quietButton)
        .Field("_scoreController", &RunHud::_scoreController)
        .Field("_powerSystem", &RunHud::_powerSystem)
        .Field("_reviveSystem", &RunHud::_reviveSystem)
        .Field("_preparingRun", &RunHud::_preparingRun)
        .Field("_countdownVariable", &RunHud::_countdownVariable)
        .Field("_pauseCountdown", &RunHud::_pauseCountdown);
}
static const Engine::Described<RunHud> runHud;

}  // namespace QARVO::Dunrail
