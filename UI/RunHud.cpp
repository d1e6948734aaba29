/*
 * Draws the display of a run anew each frame and turns touches on its buttons into key presses.
 * OnLateUpdate reads the run's state, empties the list of buttons and writes the best score,
 * powers, lesson and offers. WriteButton adds each button's box and key to the list as it draws
 * it, and OnUpdate and the input's question whether a finger is over the UI look places up there.
 * What was drawn last is therefore what can be pressed. Game events reach the screen through
 * Teach, which holds a single lesson at a time.
 */
#include "UI/RunHud.h"

#include "App/AppManagers.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/World.h"
#include "Foundation/Events/EventChannel.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Character/Input/QarvoInput.h"
#include "RunnerCore/Powers/Power.h"
#include "RunnerCore/Powers/PowerSystem.h"
#include "RunnerCore/Run/CoreRunnerManager.h"
#include "RunnerCore/Run/TutorialSystem.h"
#include "RunnerCore/Score/PlayerScoreController.h"
#include "UI/Line.h"
#include "UI/RunKeys.h"

#include <cmath>

namespace QARVO::Dunrail {

using Engine::Input;
using Engine::Key;
using Engine::TouchPhase;
using Engine::Vec2;
using Meta::AppManagers;

namespace {

std::int64_t Highscore() {
    // Without a profile the best is 0, which WriteBest takes as no best at all.
    const Meta::ProfileModel* profile = Meta::ProfileManager::Current();
    return profile ? profile->Stats.Highscore : 0;
}

}  // namespace

void RunHud::OnCreated() {
    _pen.Load(*this, _camera);
    constexpr struct {
        std::string_view group, name, mesh;
        Engine::Vec3 angles;
    } signs[] = {{"jetpack", "JETPACK", "Jetpack", {0, 180, 0}},
                 {"sneakers", "SUPER JUMPS", "SneakerShoe", {0, 70, 0}},
                 {"magnet", "COIN MAGNET", "Magnet", {}},
                 {"doubleScore", "DOUBLE SCORE", "DoubleScore", {}},
                 {"mysteryMultiplier", "MORE SCORE", "DoubleScore", {}},
                 {"mysteryCoins", "DOUBLE COINS", "Coin", {}},
                 {"mysteryDoubleJump", "DOUBLE JUMPS", "SneakerShoe", {0, 70, 0}},
                 {"board", "HOVERBOARD", "Board", {-70, 0, 30}},
                 {"randomBoard", "HOVERBOARD", "Board", {-70, 0, 30}}};
    // The meshes are loaded once here, so drawing only has to look up the sign whose group matches
    // the power's. Groups may share a mesh.
    for (const auto& sign : signs)
        _powerSigns.push_back(
            {sign.group, sign.name, Engine::LoadResource<Engine::Mesh>(std::string(sign.mesh)), sign.angles});
    const std::pair<Engine::Ref<Common::EventChannel>, Lesson> lessons[] = {
        {_arrowUpEvent, {"SWIPE UP", "PRESS ^", 2.0f, GestureInputType::Up}},
        {_arrowDownEvent, {"SWIPE DOWN", "PRESS v", 2.0f, GestureInputType::Down}},
        {_arrowLeftEvent, {"SWIPE LEFT", "PRESS <", 2.0f, GestureInputType::Left}},
        {_arrowRightEvent, {"SWIPE RIGHT", "PRESS >", 2.0f, GestureInputType::Right}}};
    // The lesson is captured by value, because the array is gone by the time an arrow event
    // arrives.
    for (const auto& [arrow, lesson] : lessons)
        arrow->AddListener({this, [this, lesson] { Teach(lesson); }});
    // Making the taught move ends its lesson early: an Up gesture clears SWIPE UP, while a Left
    // one leaves it standing until its 2 seconds are over.
    QarvoInput::Instance()->OnGestureInput.Add({this, [this](GestureInputType move) {
                                                    if (move == _lesson.move)
                                                        _lesson = {};
                                                }});
    _characterStumbleEvent->AddListener({this, &RunHud::WarnOnce});
    _tutorialSystem->TutorialCompleted.Add(
        {this, [this] {
             // Names no move, so this lesson is meant to run for its 4 seconds.
             Teach({"TAP TWICE FOR A BOARD", "PRESS SPACE FOR A BOARD", 4.0f});
         }});
    // A finger counts as over the UI if it was caught on a button, even after sliding off it, or
    // if it lies on a button now. The second test also covers a touch that OnUpdate hasn't taken
    // up yet. Touches made by keys have negative ids and never count.
    Engine::World::Current().Part<Input>().SetIsOverUi([this](int fingerId) {
        const auto touches = Input::Touches();
        return fingerId >= 0 && (fingerId == _touched.finger ||
                                 std::any_of(touches.begin(), touches.end(), [&](const Engine::Touch& touch) {
                                     return touch.fingerId == fingerId &&
                                            KeyUnder(_pen.PlaceOf(touch.position)) != Key::None;
                                 }));
    });
}
// The function given to the input holds a pointer to this object, so it is taken back before the
// object goes.
void RunHud::OnRemoved() { Engine::World::Current().Part<Input>().SetIsOverUi({}); }

float RunHud::Pop::ScaleOf(std::int64_t value) {
    // A change restarts the pop at 1.6 times the size, which shrinks evenly to 1 within 0.3 s:
    // after 0.15 s it is 1.3. The time of the change stays in since, where WriteBest reads it.
    if (std::exchange(last, value) != value)
        since = Engine::Time::RealTime();
    return 1.0f + 0.6f * std::max(0.0f, 1.0f - (Engine::Time::RealTime() - since) / 0.3f);
}

// Buttons

Key RunHud::KeyUnder(Vec2 place) const {
    // The boxes are larger than what is drawn and may overlap; the button written first wins.
    const auto button = std::find_if(_buttons.begin(), _buttons.end(),
                                     [&](const Button& each) { return each.box.Contains(place); });
    return button == _buttons.end() ? Key::None : button->key;
}
// Follows one finger from its start on a button until it is lifted. The key is pressed at the
// lift, so sliding away still calls it off.
void RunHud::OnUpdate() {
    for (const Engine::Touch& touch : Input::Touches()) {
        if (touch.fingerId < 0)
            continue;  // made by a key
        const Vec2 place = _pen.PlaceOf(touch.position);
        // A second finger that starts on a button takes over, and the first one is no longer
        // followed.
        if (touch.phase == TouchPhase::Began && KeyUnder(place) != Key::None) {
            _touched = {touch.fingerId, place, KeyUnder(place)};
            _guiTapEvent->Raise();
        }
        if (touch.fingerId != _touched.finger)
            continue;
        constexpr float shortestSwipe = 3.0f;  // it steers, and presses nothing
        // Measured from where the finger began, not from the last frame. Once cleared, the key
        // doesn't come back, even if the finger returns to the button.
        if (Length(place - _touched.place) > shortestSwipe)
            _touched.key = Key::None;
        if (touch.phase == TouchPhase::Ended)
            _keys->Press(_touched.key);
        // A cancelled touch lets go of the button without pressing it.
        if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled)
            _touched = {};
    }
}

// What is told when

float RunHud::Top() const { return _pen.Right() < 25.0f ? 44.0f : 47.0f; }  // long phones have a camera there
// Counted from the middle of the screen, so its negative is the left edge. A right end of 30 gives
// 27.5, one of 110 gives 104.
float RunHud::Side() const { return _pen.Right() - (_pen.Right() > 100.0f ? 6.0f : 2.5f); }  // turned

void RunHud::OnLateUpdate() {
    // Also kept for WarnOnce, which is called by an event and not from here.
    _state = _keys->RunState();
    _pen.Begin();
    // Emptied in each state, so a button that isn't written this frame can't be pressed either.
    _buttons.clear();
    if (_state == "Playing") {
        WriteBest();
        WritePowers();
        WriteLesson();
        WriteOffers();
    } else if (_state == "BeingMoved") {
        WriteNote("TRY AGAIN!", {0, 17}, 4, _plain);
    }
    _pen.End();
}

void RunHud::WriteBest() {
    // The score so far is the points earned plus the coin points. With a best of 9000 and 7000
    // reached, 2000 are missing; that is less than a third of the best, so the note appears and
    // says 2001, since an equal score doesn't beat it.
    const std::int64_t best = Highscore();
    const std::int64_t missing =
        best - AppManagers::CoreRunner().RunSessionData().PointsEarned() - _scoreController->CoinPoints();
    const bool isBest = best > 0 && missing < 0;
    // Called each frame, also when nothing is written, so that since holds the moment at which the
    // best was passed. The note below stays for 2 seconds from then.
    const float scale = _bestPop.ScaleOf(isBest);
    if (isBest && Engine::Time::RealTime() - _bestPop.since < 2.0f)
        WriteNote("NEW BEST!", {0, Top() - 17}, 4 * scale, _bright);
    else if (best > 0 && !isBest && missing < best / 3 && !NamesPower())
        WriteNote(Line(missing + 1, " TO BEST"), {Side(), Top() - 14}, 2.2f, _plain, Align::Right);
}

/// Its name stands beside its sign for a moment.
static bool IsNew(const Power& power) {
    // For a power of 10 seconds this is its first second.
    return power.Status() == Power::StatusType::Active && power.ActiveDurationRatio() > 0.9f;
}
// While a name is shown, WriteBest holds back its count of missing points.
bool RunHud::NamesPower() const {
    return std::ranges::any_of(_powerSystem->ActivePowers(), [](const auto& power) { return IsNew(*power); });
}

/// Each power with its sign, and a bar for what is left of its time. A new one also tells its name.
void RunHud::WritePowers() {
    float y = Top() - 12.0f;
    for (const Engine::Ref<Power>& power : _powerSystem->ActivePowers()) {
        // Signs are found by the power's group. A power without a sign, or one that isn't active,
        // is skipped before y moves, so it leaves no gap in the column.
        const auto sign = std::find_if(_powerSigns.begin(), _powerSigns.end(), [&](const PowerSign& each) {
            return each.group == power->Config()->MutexGroupName;
        });
        if (power->Status() != Power::StatusType::Active || sign == _powerSigns.end())
            continue;
        const float left = -Side();
        _pen.Fill({{left, y - 2.6f}, {left + 17.5f, y + 2.6f}}, _ground, 3);
        _pen.Fill({{left, y - 2.6f}, {left + 5.4f, y + 2.6f}}, _quietButton, 2);
        _pen.Draw(sign->mesh, {left + 2.7f, y + 0.2f}, 0.6f, sign->angles, _plain);
        // Ten units long when full: with a quarter of the time left, 2.5.
        _pen.Fill({{left + 6.4f, y - 0.7f}, {left + 6.4f + 10.0f * power->ActiveDurationRatio(), y + 0.7f}},
                  _bar, 1);
        if (IsNew(*power))
            WriteNote(sign->name, {left + 19.0f, y - 1.2f}, 2.4f, _bright, Align::Left);
        y -= 6.0f;
    }
}

void RunHud::Teach(const Lesson& lesson) {
    // Replaces a lesson that is still shown and starts the time again.
    _lesson = lesson;
    _lessonBegan = Engine::Time::RealTime();
}
void RunHud::WarnOnce() {
    static constexpr const char* key = "WarnedOfSecondHit";
    const auto isBoard = [](const auto& power) {  // it takes the next hit
        // Leaves out the first letter to match both "board" and "randomBoard", which differ in its
        // case.
        return power->Status() == Power::StatusType::Active &&
               power->Config()->MutexGroupName.ends_with("oard");
    };
    // Checked before anything is stored: a stumble outside the run or with a board active doesn't
    // use up the one warning.
    if (_state != "Playing" || Engine::Preferences::GetInt(key) != 0 ||
        std::ranges::any_of(_powerSystem->ActivePowers(), isBoard))
        return;
    // Kept in the preferences, so the warning isn't repeated in later sessions.
    Engine::Preferences::SetInt(key, 1);
    Teach({"ONE MORE HIT ENDS IT!", "ONE MORE HIT ENDS IT!", 3.0f});
}
bool RunHud::IsTeaching() const {
    // A cleared lesson has no text, which is how an early end is told from a running one.
    return !_lesson.forKeys.empty() && Engine::Time::RealTime() - _lessonBegan < _lesson.seconds;
}
void RunHud::WriteLesson() {
    // The wording is chosen each frame, so it changes at once when the player goes from keys to
    // touch.
    if (IsTeaching())
        WriteNote(Input::IsPlayedByKeys() ? _lesson.forKeys : _lesson.forFingers, {0, 22}, 4, _bright);
}

void RunHud::WriteOffers() {
    // The places lie at the very edges of the screen; WriteButton pulls the buttons inwards until
    // they fit.
    if (_keys->OffersHeadstart())
        WriteOffer("HEAD\nSTART", -_pen.Right(), Key('H'), Meta::CurrencyType::HeadStarts);
    if (_keys->OffersScoreBooster())
        WriteOffer("MORE\nSCORE", _pen.Right(), Key('B'), Meta::CurrencyType::ScoreBoosters);
}
/// With the number that the player has of them.
void RunHud::WriteOffer(std::string_view text, float x, Key key, Meta::CurrencyType cost) {
    // The returned box is the one drawn, after any shrinking and shifting, so the number sits at
    // its upper right corner wherever the button ended up.
    const HudPen::Box button = WriteButton(text, {x, -42}, 2.3f, key, _button);
    const Line owned(Meta::ProfileManager::Current()->Wallet.GetCurrency(cost));
    // Measured before it is drawn, because the badge takes its size from the number and grows with
    // more digits.
    const HudPen::Box number = _pen.Measure(owned, {button.max.x - 1.2f, button.max.y - 1}, 2);
    _pen.Write(owned, number, _plain, {});
    _pen.Fill(number.Grown({1.1f, 0.8f}), _badge, 2);
}

// How it is told

HudPen::Box RunHud::WriteNote(std::string_view text, Vec2 place, float height, Paint paint, Align align) {
    const HudPen::Box box = _pen.Measure(text, place, height, align);
    _pen.Write(text, box, paint, _dark);
    return box;
}

HudPen::Box RunHud::WriteButton(std::string_view text, Vec2 middle, float height, Key key, Paint paint) {
    // Splits at the first line break. Without one, end is the length of the text, and the second
    // min keeps substr within it, so the second line is empty.
    const std::size_t end = std::min(text.find('\n'), text.size());
    const std::string_view first = text.substr(0, end), second = text.substr(std::min(end + 1, text.size()));
    // Apart from Enter, a key's value is taken as its character: Key('H') is written as H.
    const Line name = key == Key::Enter ? Line("ENTER") : Line(static_cast<char>(key));
    // Below a height of 2.8 the margin no longer shrinks: letters of 2.3 still get 1.96 at the
    // sides.
    const Vec2 margin = Vec2{0.7f, 0.5f} * std::max(2.8f, height);
    const float nameHeight = height * (second.empty() ? 0.6f : 0.9f);

    // The key stands before the words, on a ground of its own. All of it stays on the screen.
    const HudPen::Box cap = _pen.Measure(name, {0, middle.y - nameHeight * 0.5f}, nameHeight);
    // Room for the key's name, 0.6 of its height on both sides for its ground, and 1.1 as a gap
    // before the words. Played by touch, there is no key and no room.
    const float room = Input::IsPlayedByKeys() ? cap.Width() + 2.3f * nameHeight : 0.0f;
    const float width =
        std::max(_pen.Measure(first, {}, height).Width(), _pen.Measure(second, {}, height).Width());
    // The share of the needed width that is there: 30 units for 40 give 0.75, and letters of 4 are
    // tried again at 3. Smaller letters never widen the margin, so the next try has at least as
    // much space. Stopping at 0.99 keeps rounding from causing another round.
    const float fits = 2.0f * (Side() - margin.x) / (width + room);
    if (fits < 0.99f)
        return WriteButton(text, middle, height * fits, key, paint);
    // How far the middle may lie from the screen's. With a side of 27.5, a margin of 1.96 and a
    // content width of 12 it is 19.54, so a button wanted at 30 is centred there. It is kept from
    // going below 0 because clamp needs its limits in order.
    const float reach = std::max(0.0f, Side() - margin.x - (width + room) * 0.5f);
    const float left = std::clamp(middle.x, -reach, reach) - (width + room) * 0.5f;
    const float lift = second.empty() ? 0.0f : height * 0.7f;
    for (const auto& [line, y] : {std::pair{first, lift}, {second, -lift}})
        _pen.Write(line,
                   _pen.Measure(line, {left + room + width * 0.5f, middle.y + y - height * 0.5f}, height),
                   _dark, {});
    if (room > 0.0f) {
        // The name was measured around x = 0; it is shifted so that its ground begins exactly at
        // the left edge of the content.
        const HudPen::Box sign = cap.Moved({left + 0.6f * nameHeight - cap.min.x, 0.0f});
        _pen.Write(name, sign, _plain, {});
        _pen.Fill(sign.Grown({0.6f * nameHeight, 0.4f * nameHeight}), _ground, 2);
    }

    // Reaches from the middle to the outer edge of a line: for two lines of height 2.3, 1.15 +
    // 1.61 = 2.76.
    const float half = height * 0.5f + lift;
    const HudPen::Box box =
        HudPen::Box{{left, middle.y - half}, {left + room + width, middle.y + half}}.Grown(margin);
    // A held button is drawn a little smaller, and returns to its size once a swipe has cleared
    // the key.
    _pen.Fill(_touched.key == key ? box.Grown({-0.3f, -0.3f}) : box, paint, 3);
    // Only the box for touches is enlarged; the caller gets the drawn one.
    _buttons.push_back({box.Grown({1.5f, 1.5f}), key});  // thumbs are broad
    return box;
}

void Describe(Engine::TypeBuilder<RunHud>& type) {
    // No field is marked as one that may be none: OnCreated adds its listeners to the events
    // without asking whether they are set.
    type.Base<Engine::Component>()
        .Field("_keys", &RunHud::_keys)
        .Field("_camera", &RunHud::_camera)
        .Field("_plain", &RunHud::_plain)
        .Field("_bright", &RunHud::_bright)
        .Field("_dark", &RunHud::_dark)
        .Field("_ground", &RunHud::_ground)
        .Field("_badge", &RunHud::_badge)
        .Field("_bar", &RunHud::_bar)
        .Field("_button", &RunHud::_button)
        .Field("_quietButton", &RunHud::_quietButton)
        .Field("_guiTapEvent", &RunHud::_guiTapEvent)
        .Field("_arrowUpEvent", &RunHud::_arrowUpEvent)
        .Field("_arrowDownEvent", &RunHud::_arrowDownEvent)
        .Field("_arrowLeftEvent", &RunHud::_arrowLeftEvent)
        .Field("_arrowRightEvent", &RunHud::_arrowRightEvent)
        .Field("_characterStumbleEvent", &RunHud::_characterStumbleEvent)
        .Field("_scoreController", &RunHud::_scoreController)
        .Field("_powerSystem", &RunHud::_powerSystem)
        .Field("_tutorialSystem", &RunHud::_tutorialSystem);
}
static const Engine::Described<RunHud> runHud;

}  // namespace QARVO::Dunrail
