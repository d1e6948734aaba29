#include "Engine/Input/Input.h"

#include "Engine/Screen.h"
#include "Engine/Ui/Pointers.h"
#include "Engine/World.h"

namespace Engine {

static const RegisteredPart<Input> input;

Key KeyNamed(std::string_view name) {
    static constexpr std::pair<std::string_view, Key> named[] = {
        {"Enter", Key::Enter}, {"Return", Key::Enter}, {"Escape", Key::Escape},
        {"Space", Key::Space}, {"Left", Key::Left},    {"Right", Key::Right},
        {"Up", Key::Up},       {"Down", Key::Down},    {"Left Ctrl", Key::LeftControl}};
    constexpr std::string_view onNumberPad = "Keypad ";
    if (name.starts_with(onNumberPad))
        name.remove_prefix(onNumberPad.size());
    for (const auto& [text, key] : named)
        if (text == name)
            return key;
    return name.size() == 1 ? Key(name[0]) : Key::None;
}

std::span<const Touch> Input::Touches() {
    const Input& part = World::Current().Part<Input>();
    return part._isCovered ? part._canceled : part._touches;
}
std::span<const Touch> Input::TouchesOnCover() {
    const Input& part = World::Current().Part<Input>();
    return part._isCovered ? std::span<const Touch>(part._touches) : std::span<const Touch>();
}
bool Input::HasGoneDown(Key key) const {
    return std::ranges::any_of(_keyStrokes,
                               [&](const KeyStroke& stroke) { return stroke.key == key && !stroke.isRepeat; });
}
bool Input::WentDown(Key key) {
    const Input& part = World::Current().Part<Input>();
    return !part._isCovered && part.HasGoneDown(key);
}
std::span<const KeyStroke> Input::KeyStrokes() {
    const Input& part = World::Current().Part<Input>();
    return part._isCovered ? std::span<const KeyStroke>() : part._keyStrokes;
}
bool Input::WentDownOnCover(Key key) {
    const Input& part = World::Current().Part<Input>();
    return part._isCovered && part.HasGoneDown(key);
}
void Input::SetIsCovered(bool isCovered) { World::Current().Part<Input>()._willBeCovered = isCovered; }
std::optional<Vec2> Input::MousePlace() {
    const Input& part = World::Current().Part<Input>();
    return part._isCovered ? std::nullopt : part._mouse;
}
Vec2 Input::Wheel() { return World::Current().Part<Input>()._wheel; }
const std::string& Input::TypedText() { return World::Current().Part<Input>()._typed; }
int Input::ErasedLetters() { return World::Current().Part<Input>()._erased; }
bool Input::IsWriting() { return World::Current().Part<Input>()._isWriting; }
bool Input::IsPlayedByKeys() {
    const Input& part = World::Current().Part<Input>();
    return part._hasKeyboard && (part._wasKeyLast || part._suggestsKeys);
}
void Input::SuggestKeys(bool doesSuggest) {
    Input& part = World::Current().Part<Input>();
    part._suggestsKeys = doesSuggest && !part._hasTouchScreen;
}
Event<>& Input::OnOtherHand() { return World::Current().Part<Input>()._otherHand; }
bool Input::AreKeysAtHand() {
    const Input& part = World::Current().Part<Input>();
    return part._hasKeyboard && (part._wasKeyLast || !part._hasTouchScreen);
}
bool Input::IsOverUi(int fingerId) { return Pointers::IsOverGraphic(fingerId); }

void Input::Finger(int fingerId, TouchPhase phase, Vec2 pixels) {
    _wasKeyLast = fingerId == KeyFinger;
    if (!_wasKeyLast)
        _mouse.reset();  // the window tells where the mouse is when it lets go; a finger is nowhere then
    _reported.push_back({fingerId, pixels, phase});
}

void Input::CancelFingers() {
    std::vector<Touch> all = _touches;
    all.insert(all.end(), _reported.begin(), _reported.end());
    for (const Touch& touch : all)
        _reported.push_back({touch.fingerId, touch.position, TouchPhase::Canceled});
}

void Input::Press(Key key) {
    const bool isHeard = !_isWriting || key == Key::Enter || key == Key::Escape;
    if (!isHeard || key == Key::None)  // such as that for the volume, beside a hand on the mouse
        return;
    _keysReported.push_back({key});
    _wasKeyLast = true;
    const Vec2 middle = Screen::Size() * 0.5f;
    const auto stroke = [&](Vec2 way) {
        Finger(KeyFinger, TouchPhase::Began, middle);
        Finger(KeyFinger, TouchPhase::Ended, middle + way * (Screen::Size().y * 0.1f));
    };
    struct Way {
        Key arrow, letter;
        Vec2 direction;
    };
    static constexpr Way ways[] = {{Key::Left, Key('A'), {-1.0f, 0.0f}},
                                   {Key::Right, Key('D'), {1.0f, 0.0f}},
                                   {Key::Up, Key('W'), {0.0f, 1.0f}},
                                   {Key::Down, Key('S'), {0.0f, -1.0f}}};
    for (const Way& way : ways)
        if (key == way.arrow || key == way.letter)
            return stroke(way.direction);
    if (key == Key::Space) {
        stroke({});
        stroke({});
    }
}

void Input::Repeat(Key key) {
    if (!_isWriting)
        _keysReported.push_back({key, true});
}

void Input::Run(Phase phase) {
    if (phase != Phase::Platform)
        return;
    std::swap(_keyStrokes, _keysReported);
    _keysReported.clear();
    _wheel = std::exchange(_wheelReported, {});
    _typed.clear();
    _typed.swap(_typedReported);
    _erased = std::exchange(_erasedReported, 0);
    FollowCover();
    SampleFingers();
    if (const bool isByKeys = IsPlayedByKeys(); std::exchange(_toldOfKeys, isByKeys) != isByKeys)
        _otherHand.Raise();
}

/// A finger that is down while the cover comes or goes belongs to neither side from then on.
void Input::FollowCover() {
    _canceled.clear();
    if (std::exchange(_isCovered, _willBeCovered) != _isCovered) {
        for (const Touch& touch : std::exchange(_touches, {}))
            if (touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Canceled)
                _canceled.push_back({touch.fingerId, touch.position, TouchPhase::Canceled});
    }
    if (_isCovered) {
        _wheel = {};
        _typed.clear();
        _erased = 0;
    }
}

void Input::SampleFingers() {
    std::erase_if(_touches, [](const Touch& touch) {
        return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled;
    });
    for (Touch& touch : _touches)
        touch.phase = TouchPhase::Stationary;

    // Moves of one frame are one; anything else that the same finger did must wait for the next frame.
    const auto isNews = [](const Touch& touch) { return touch.phase != TouchPhase::Stationary; };
    std::size_t kept = 0;
    for (const Touch report : _reported) {
        const auto isSameFinger = [&](const Touch& touch) { return touch.fingerId == report.fingerId; };
        const auto shown = std::find_if(_touches.begin(), _touches.end(), isSameFinger);
        const bool waits = std::any_of(_reported.begin(), _reported.begin() + kept, isSameFinger);
        if (waits || (shown != _touches.end() && isNews(*shown) &&
                      !(shown->phase == TouchPhase::Moved && report.phase == TouchPhase::Moved))) {
            _reported[kept++] = report;
        } else if (shown != _touches.end()) {
            *shown = report;
        } else if (report.phase == TouchPhase::Began) {
            _touches.push_back(report);
        }
    }
    _reported.resize(kept);
}

}  // namespace Engine
