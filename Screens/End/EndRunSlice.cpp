#include "Screens/End/EndRunSlice.h"

#include "App/AppManagers.h"
#include "Engine/Routine.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Variables/Variables.h"
#include "Meta/Collection/CharactersManager.h"
#include "Presentation/Character/CharacterOutfitLoader.h"
#include "Profile/ProfileManager.h"
#include "Screens/End/EndRunSequence.h"
#include "Screens/Models/MenuCharacter.h"
#include "UI/Navigation/UIViewController.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

EndRunSlice::EndRunSlice() = default;
EndRunSlice::~EndRunSlice() = default;

void EndRunSlice::PrepareShow() {
    Slice::PrepareShow();
    _back = _backButtonEvent->Subscribe({this, [this] {
                                             if (IsOnTop())
                                                 QuitButton_OnClicked();
                                         }});
    ShowCharacter();
    if (_endSliceDisplayed->Value())
        _endRunSequence->SkipToEnd();
    else
        BuildEndRunSlice();
}
void EndRunSlice::PrepareHide() {
    Slice::PrepareHide();
    _back.End();
    CleanupCharacter();
    _endRunSequence->KillSequence();
}
void EndRunSlice::BuildEndRunSlice() {
    _endSliceDisplayed->SetValue(true);
    _endRunSequence->StartSequence();
}

/// Throws up his arms, and again every now and then.
static Engine::Routine Celebrate(Engine::Ref<MenuCharacter> runner) {
    co_await Engine::Seconds(0.8f);
    while (runner) {
        runner->TriggerTopRunCelebration();
        co_await Engine::Seconds(4.0f);
    }
}

void EndRunSlice::ShowCharacter() {
    _menuCharacter = Engine::Copy(*_menuCharacterTemplate, _menuCharacteRoot.Get());
    _menuCharacter->SetVisible(false);
    const auto& runner = AppManagers::Characters().SelectedCharacter();
    _endRunCharacterLoader = std::make_unique<CharacterOutfitLoader>();
    _endRunCharacterLoader->RequestCharacterOutfitIdle(
        runner.Character, runner.Outfit,
        [this](const Engine::Ref<OutfitBaseConfig>& outfit) {
            _menuCharacter->SetVisible(true);
            _menuCharacter->ShowOutfitIdles(outfit, false);
            Engine::Start(*this, Celebrate(_menuCharacter));
        },
        [] {});
}
void EndRunSlice::CleanupCharacter() {
    _endRunCharacterLoader.reset();
    if (_menuCharacter)
        Engine::Destroy(_menuCharacter->Object());
}

void EndRunSlice::PlayButton_OnClicked() { _playerStartedRunEvent->Raise(); }
void EndRunSlice::QuitButton_OnClicked() {
    AppManagers::Profiles().ExecuteRemoteSavePoint();
    _uiViewController->EnterHomeScreen();
}

void Describe(Engine::TypeBuilder<EndRunSlice>& type) {
    using Self = EndRunSlice;
    type.Base<Slice>()
        .Field("_endSliceDisplayed", &Self::_endSliceDisplayed)
        .Field("_endRunSequence", &Self::_endRunSequence)
        .Field("_menuCharacterTemplate", &Self::_menuCharacterTemplate)
        .Field("_menuCharacteRoot", &Self::_menuCharacteRoot)
        .Field("_playerStartedRunEvent", &Self::_playerStartedRunEvent)
        .Field("_backButtonEvent", &Self::_backButtonEvent)
        .Field("_uiViewController", &Self::_uiViewController)
        .Operation("PlayButton_OnClicked", &Self::PlayButton_OnClicked)
        .Operation("QuitButton_OnClicked", &Self::QuitButton_OnClicked);
}
static const Engine::Described<EndRunSlice> endRunSliceDescription;

}  // namespace QARVO::Dunrail
