/*
 * Decides what a press of Escape does on the current view. If overrides are set for the view's
 * name, they are carried out and nothing else happens; otherwise popups are told to close and
 * navigation goes back. Quitting goes through a dialog, and the application ends only on its
 * negative answer.
 */
#include "UI/Navigation/AndroidBackHandler.h"

#include "Ads/Library/AdManager.h"
#include "App/Texts/LocalizationHelper.h"
#include "Engine/Application.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Input/Input.h"
#include "Engine/Platform/Log.h"
#include "Engine/Types.h"
#include "Foundation/Debug/DebugGameSettings.h"
#include "Foundation/Events/EventChannel.h"
#include "UI/Controls/Glance.h"
#include "UI/Navigation/DialogWindow.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

void AndroidBackHandler::OnUpdate() {
    NavigationManager& navigation = UIManager::Instance()->NavigationManager();
    // The press is dropped, not kept for later, while navigation is busy, no view is open or an ad
    // is showing. The check for a current view must pass before its name is read below.
    if (!navigation.IsReadyForNavigation() || !navigation.HasCurrentView() || Ads::AdManager::Instance().IsAdActive() ||
        !Engine::Input::WentDown(Engine::Key::Escape) || !Glance::AtView().TakesPress())
        return;
    const std::string view = navigation.CurrentView()->Name();
    bool isHandled = false;
    // Runs over a copy, because handling raises events whose listeners could change the list.
    // There is no break: if two entries name the same view, both are carried out.
    for (const ViewHandling& each : std::vector(_backHandlingOverrides))
        if (each.View && each.View->Name() == view) {
            // Set for BackHandling::None, too, which is how a view blocks the way back.
            isHandled = true;
            Handle(each.Handling);
        }
    if (isHandled)
        return;
    Tell("GOBACK!");
    Raise(_guiClosePopupEvent);
    navigation.GoBack();
}

// Logs only if the debug settings are there and their switch is on.
void AndroidBackHandler::Tell(std::string_view what) const {
    if (_debugGameSettings && _debugGameSettings->DebugAndroidBackButtonInput)
        Engine::LogInfo(what);
}

void AndroidBackHandler::Handle(BackHandling handling) {
    // Popups are told to close before the pause event, the quit window or the back event follows.
    if (handling != BackHandling::None)
        Raise(_guiClosePopupEvent);
    switch (handling) {
        case BackHandling::None:
            return Tell("BackHandling override - None: do nothing");
        case BackHandling::FirePauseEvent:
            Tell("BackHandling override - FirePauseEvent");
            return _playerPausedRunEvent->Raise();
        case BackHandling::QuitApplication:
            Tell("BackHandling override - QuitApplication");
            return PrepareAndShowQuitView();
        case BackHandling::FireAndroidBackEvent:
            Tell("BackHandling override - FireAndroidBackEvent");
            return _backHandlingEvent->Raise();
    }
    // Reached only with a value outside the enumeration, as each named case returns.
    Tell("BackHandling override - Default: do nothing");
}

/// Staying is the positive answer, so whoever closes the window stays, too.
void AndroidBackHandler::PrepareAndShowQuitView() {
    auto state = std::make_shared<UIDialogWindowStateInfo>();
    state->DialogWindowType = UIDialogWindowType::Choice;
    state->ShowCornerCloseButton = true;
    // The corner button gives the same result as the "stay" button.
    state->CornerCloseButtonResult = UIDialogWindowResult::Positive;
    state->HeaderText = LocalizationHelper::GetCommonText("quit");
    state->ContentText = LocalizationHelper::GetShortText("quit");
    state->PositiveButtonText = LocalizationHelper::GetCommonText("stay");
    state->NegativeButtonText = LocalizationHelper::GetCommonText("quit");
    state->OnResultCallback = [](UIDialogWindowResult result) {
        // Acts on the one result that means quitting, so any other one leaves the game running.
        if (result == UIDialogWindowResult::Negative)
            Engine::Application::Quit();
    };
    // The state is handed over here and must not be used afterwards.
    _quitAppView->NavigateToHere(std::move(state));
}

void Describe(Engine::TypeBuilder<ViewHandling>& type) {
    type.Field<&ViewHandling::View>().Field<&ViewHandling::Handling>();
}
void Describe(Engine::TypeBuilder<AndroidBackHandler>& type) {
    type.Base<Engine::Component>()
        .Field<&AndroidBackHandler::_debugGameSettings>(Engine::MayBeNone())
        .Field<&AndroidBackHandler::_playerPausedRunEvent>()
        .Field<&AndroidBackHandler::_backHandlingEvent>()
        .Field<&AndroidBackHandler::_guiClosePopupEvent>(Engine::MayBeNone())
        .Field<&AndroidBackHandler::_quitAppView>()
        .Field<&AndroidBackHandler::_backHandlingOverrides>();
}
static const Engine::Described<ViewHandling> viewHandlingDescription;
static const Engine::Described<AndroidBackHandler> androidBackHandlerDescription;

}  // namespace QARVO::Dunrail
