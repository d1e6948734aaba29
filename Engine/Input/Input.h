#pragma once

#include "Engine/Event.h"
#include "Engine/FramePart.h"
#include "Engine/Math.h"

#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

enum class TouchPhase { Began, Moved, Stationary, Ended, Canceled };

struct Touch {
    int fingerId = 0;
    Vec2 position;  // pixels from the lower left corner
    TouchPhase phase = TouchPhase::Began;
};

/// Letters and digits are their own upper-case character: Key('P').
enum class Key : int { None = 0, Enter = 13, Escape = 27, Space = 32, Left = 256, Right, Up, Down, LeftControl };
/// "P", "Left". Keyboards say "Return" where screens say "Enter", and "Keypad 3" for a 3.
Key KeyNamed(std::string_view name);

struct KeyStroke {
    Key key = Key::None;
    bool isRepeat = false;  // the keyboard's, while the key is held
};

/// Fingers and keys, sampled once a frame. Code asks the static functions; the window tells the others.
///
/// A finger goes through one phase a frame, however fast it was, so nobody misses its beginning or its end.
class Input final : public FramePart {
public:
    /// Of this frame; the first is the finger that came down first.
    static std::span<const Touch> Touches();
    static bool WentDown(Key key);                   // in this frame
    static std::span<const KeyStroke> KeyStrokes();  // of this frame, in their order
    static std::optional<Vec2> MousePlace();         // while it presses nothing; none where there is no mouse
    static Vec2 Wheel();                             // by how many notches it was turned in this frame: right and up

    // While a text is written. Keys for letters press nothing else then.
    static const std::string& TypedText();  // in this frame
    static int ErasedLetters();             // before that
    static bool IsWriting();

    /// While something lies over the whole game, the game sees neither fingers nor keys: what it held ends as
    /// canceled, and the cover asks for itself. It begins and ends with the next frame.
    static void SetIsCovered(bool isCovered);
    static std::span<const Touch> TouchesOnCover();
    static bool WentDownOnCover(Key key);

    /// Whether the player used keys last. Until he has used anything, a device without a touch screen means keys.
    static bool IsPlayedByKeys();
    static Event<>& OnOtherHand();  // that has changed
    /// Whether words name keys also to who has used the mouse, as he may get nowhere with it. Not on a touch screen.
    static void SuggestKeys(bool doesSuggest);
    /// Whether it is worth showing keys, and waiting for them: also to who has just used the mouse, but not to a finger
    /// on a touch screen.
    static bool AreKeysAtHand();

    static bool IsOverUi(int fingerId);  // whether anything of a screen lies under it

    // What the platform reports. The mouse is a finger, too.

    void Finger(int fingerId, TouchPhase phase, Vec2 pixels);
    void CancelFingers();  // the window lost focus: it won't hear when they are lifted
    void Press(Key key);   // an arrow key also makes a short swipe, Space a double tap
    void Repeat(Key key);  // while it is held: nothing but a stroke
    void Hover(Vec2 pixels) { _mouse = pixels; }
    void TurnWheel(Vec2 notches) { _wheelReported = _wheelReported + notches; }
    void Type(std::string_view text) { _typedReported += text; }
    void Erase() { ++_erasedReported; }
    void SetHasTouchScreen(bool has) {
        _hasTouchScreen = has;
        _wasKeyLast = !has;
    }
    void SetHasKeyboard(bool has) { _hasKeyboard = has; }

    // What the screens answer.

    void SetIsWriting(bool isWriting) { _isWriting = isWriting; }

    void Run(Phase phase) override;

private:
    static constexpr int KeyFinger = -1;

    bool HasGoneDown(Key key) const;
    void FollowCover();
    void SampleFingers();

    std::vector<Touch> _touches;   // by the time of their beginning
    std::vector<Touch> _reported;  // not yet shown, in order
    std::vector<Touch> _canceled;  // by the cover, in this frame
    bool _isCovered = false, _willBeCovered = false;
    std::vector<KeyStroke> _keyStrokes, _keysReported;
    std::optional<Vec2> _mouse;
    Vec2 _wheel, _wheelReported;
    std::string _typed, _typedReported;
    int _erased = 0, _erasedReported = 0;
    bool _isWriting = false;
    bool _hasTouchScreen = false;
    bool _hasKeyboard = true;
    bool _wasKeyLast = true;
    bool _suggestsKeys = false;
    bool _toldOfKeys = true;
    Event<> _otherHand;
};

}  // namespace Engine
