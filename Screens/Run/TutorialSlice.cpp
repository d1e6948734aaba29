/*
 * Turns events into short words of praise on the screen, and into a flag that stays up while the
 * hoverboard hint is due. The subscriptions last from OnEnabled to OnDisabled. One routine, _hint,
 * times the flag and is restarted by each new hint. OnDisabled stops it without lowering the flag,
 * so PrepareShow can tell that a hint was cut short and raises its event again.
 */
#include "Screens/Run/TutorialSlice.h"

#include "App/Texts/LocalizationHelper.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Variables/Variables.h"
#include "Screens/Run/Lesson.h"
#include "UI/Controls/FadingText.h"

namespace QARVO::Dunrail {

void TutorialSlice::OnEnabled() {
    _text->HideText();
    _subscriptions.push_back(_freshMovesEvent->Subscribe({this, [this] { Cheer(FreshMovesKey); }}));
    _subscriptions.push_back(_doubleTapForHoverboardEvent->Subscribe({this, &TutorialSlice::ShowHoverboardHint}));
    _subscriptions.push_back(_hoverboardEnabled->Subscribe({this, &TutorialSlice::HandleHoverboardEnabled}));
}
void TutorialSlice::PrepareShow() {
    Slice::PrepareShow();
    if (_showingHoverboardUI->Value())  // a pause took the words away
        _doubleTapForHoverboardEvent->Raise();
}
void TutorialSlice::OnDisabled() {
    _subscriptions.clear();
    _hint.Stop();
}

void TutorialSlice::Cheer(const char* key) {
    Lesson::TakePlace([text = _text] {
        if (text)
            text->HideText();
    });
    _text->ShowText(LocalizationHelper::GetString(key), _displayTime, _fadeTime);
}
void TutorialSlice::ShowHoverboardHint() {
    _showingHoverboardUI->SetValue(true);
    _hint.Stop();
    // The slice and the time are parameters, not captures: a coroutine keeps its parameters in its
    // own frame, while captures would die with this temporary lambda.
    _hint = Engine::Start(*this, [](Engine::Ref<TutorialSlice> self, float seconds) -> Engine::Routine {
        co_await Engine::Seconds(seconds);
        self->_showingHoverboardUI->SetValue(false);
    }(Engine::Ref(this), _hintTime));
}
/// The first board is the last lesson. Later ones are nothing special.
void TutorialSlice::HandleHoverboardEnabled() {
    // The first call gets the old value false and goes on; each later one gets true and returns.
    if (std::exchange(_hasUsedBoard, true))
        return;
    _hint.Stop();
    _showingHoverboardUI->SetValue(false);
    Cheer(YouRockKey);
}

void Describe(Engine::TypeBuilder<TutorialSlice>& type) {
    using Self = TutorialSlice;
    type.Base<Slice>()
        .Field<&Self::_text>()
        .Field<&Self::_displayTime>()
        .Field<&Self::_fadeTime>()
        .Field<&Self::_hintTime>()
        .Field<&Self::_freshMovesEvent>()
        .Field<&Self::_doubleTapForHoverboardEvent>()
        .Field<&Self::_hoverboardEnabled>()
        .Field<&Self::_showingHoverboardUI>();
}
static const Engine::Described<TutorialSlice> tutorialSliceDescription;

}  // namespace QARVO::Dunrail
