/*
 * Shows a text for some seconds when its channel is raised and hides it on the awaited gesture,
 * when time is up or when another text takes its place. Show, Hide and GiveWay share _left, which
 * is above 0 just while the text stands. Hide ends a text that has done its work; GiveWay ends one
 * that was cut short and lets a one-time text come again.
 */
#include "Screens/Run/Lesson.h"

#include "Engine/PerWorld.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/CanvasGroup.h"
#include "Foundation/Events/EventChannel.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Character/Input/QarvoInput.h"
#include "RunnerCore/Character/MainCharacterSystem.h"

namespace QARVO::Dunrail {

void Lesson::TakePlace(std::function<void()> hide) {
    static Engine::PerWorld<std::function<void()>> hideCurrent;
    // The new function is stored before the old one is called. Nothing clears it when a text hides
    // by itself, so it may be called for one long gone and must do no harm then; GiveWay leaves
    // the preference alone once _left is 0.
    if (const auto hideBefore = std::exchange(*hideCurrent, std::move(hide)))
        hideBefore();
}
void Lesson::OnEnabled() {
    _hearing = _event->Subscribe({this, &Lesson::Show});
    const auto input = QarvoInput::Instance();
    if (input && _gesture != GestureInputType::None) {
        _moves = input->OnGestureInput.Subscribe({this, [this](GestureInputType made) {
                                                      if (made == _gesture)
                                                          Hide();
                                                  }});
        _waits = input->OnExclusiveInputChanged.Subscribe({this, [this] {
                                                               if (QarvoInput::Instance()->ExclusiveInput() != _gesture)
                                                                   Hide();  // a head start has taken him from the pad
                                                           }});
    }
    Hide();
    if (input && input->ExclusiveInput() == _gesture)  // he waits for it, and a pause took the words away
        Show();
}
void Lesson::OnDisabled() {
    // Goes through GiveWay and not Hide, so that a one-time text interrupted by disabling isn't
    // counted as read.
    GiveWay();
    _hearing.End();
    _moves.End();
    _waits.End();
}
void Lesson::Hide() {
    _left = 0.0f;
    Object().Find<Engine::CanvasGroup>()->SetAlpha(0.0f);
}
/// Who was cut short hasn't been read.
void Lesson::GiveWay() {
    if (_left > 0.0f && !_once.empty())
        Engine::Preferences::SetInt(_once, 0);
    Hide();
}
bool Lesson::IsTrue() const {
    if (_once.empty())
        return true;
    // In the first lessons no hit ends a run, and a board takes the next one.
    const auto runner = _mainCharacterSystem->MainCharacter();
    return Meta::ProfileManager::IsRunTutorialCompleted() && runner &&
           runner->Stumble()->CurrentState() == CharacterStumble::State::Stumbling &&
           !runner->Stumble()->IsAutoReviveEnabled();
}
void Lesson::Show() {
    if (!IsTrue() || (!_once.empty() && Engine::Preferences::GetInt(_once) != 0))
        return;
    // Has to come before the preference and _left are set. The text that gives way may be this
    // very one, raised a second time, and its GiveWay would otherwise hide what has just been
    // shown. The reference is checked because the function can outlive the lesson.
    TakePlace([self = Engine::Ref(this)] {
        if (self)
            self->GiveWay();
    });
    if (!_once.empty())
        Engine::Preferences::SetInt(_once, 1);
    _left = _seconds;
    Object().Find<Engine::CanvasGroup>()->SetAlpha(1.0f);
}
void Lesson::OnUpdate() {
    if (_left <= 0.0f)
        return;
    _left -= Engine::Time::Delta();
    // With 2 seconds set, a one-time text that stands them out keeps its preference at 1. If the
    // runner stops stumbling after 1.5 seconds, 0.5 are left, and GiveWay writes 0 so that it can
    // come again.
    if (_left <= 0.0f)
        Hide();
    else if (!IsTrue())
        GiveWay();
}

void Describe(Engine::TypeBuilder<Lesson>& type) {
    type.Base<Engine::Component>()
        .Field<&Lesson::_event>()
        .Field<&Lesson::_gesture>()
        .Field<&Lesson::_seconds>()
        .Field<&Lesson::_once>()
        .Field<&Lesson::_mainCharacterSystem>();
}
static const Engine::Described<Lesson> lessonDescription;

}  // namespace QARVO::Dunrail
