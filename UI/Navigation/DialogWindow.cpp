/*
 * Fills a dialog's labels and buttons from the state in its navigation context, and closes it by
 * going back. PrepareShow and UpdateContext both read the context afresh, so a slice that is
 * handed another question shows that one. A button press runs through ReportResultAndClose, which
 * goes back first and then tells the waiting callback. Without a state the window only marks
 * itself, and UpdateSlice closes it once going back is possible.
 */
#include "UI/Navigation/DialogWindow.h"

#include "App/Texts/LocalizationHelper.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

void UIDialogWindow::PrepareShow() {
    Slice::PrepareShow();
    SetDialogContentFromContext();
}
void UIDialogWindow::UpdateContext() {
    Slice::UpdateContext();
    SetDialogContentFromContext();
}
void UIDialogWindow::UpdateSlice() {
    Slice::UpdateSlice();
    // Asked on each update until CanGoBack agrees; the flag falls first, so GoBack is requested
    // only once for it.
    if (_hasNothingToSay && CanGoBack()) {
        _hasNothingToSay = false;
        UIManager::Instance()->NavigationManager().GoBack();
    }
}

void UIDialogWindow::SetDialogContentFromContext() {
    // TryGet finds exactly this kind: a state stored under a type derived from
    // UIDialogWindowStateInfo counts as missing here.
    const auto state = NavigationContext() ? NavigationContext()->TryGet<UIDialogWindowStateInfo>() : nullptr;
    if (state)
        return SetDialogContentFromStateInfo(*state);
    Engine::LogWarning("No state info given to DialogWindow. Closing immediately");
    // GoBack is refused while a navigation runs, and this may be called in the middle of one, so
    // closing is left to UpdateSlice.
    _hasNothingToSay = true;
}
void UIDialogWindow::SetDialogContentFromStateInfo(const UIDialogWindowStateInfo& stateInfo) {
    _cornerCloseButton->SetActive(stateInfo.ShowCornerCloseButton);
    _cornerCloseResult = stateInfo.CornerCloseButtonResult;
    _headerText->SetText(stateInfo.HeaderText);
    _contentText->SetText(stateInfo.ContentText);
    _positiveButtonText->SetText(stateInfo.PositiveButtonText);
    _negativeButtonText->SetText(stateInfo.NegativeButtonText);
    // A Message keeps its negative button hidden, though the text is set all the same.
    _negativeButton->SetActive(stateInfo.DialogWindowType == UIDialogWindowType::Choice);
    _onResultCallback = stateInfo.OnResultCallback;
    _reportedResult = false;  // an older question may lie below the one that was answered
}

void UIDialogWindow::ReportResultAndClose(UIDialogWindowResult dialogWindowResult) {
    NavigationManager& navigation = UIManager::Instance()->NavigationManager();
    // A press during a navigation would be used up, and the window stay for good.
    if (_reportedResult || !navigation.CanNavigate())
        return;
    _reportedResult = true;
    // Taken out before GoBack, which may hand this same slice the context of an older question and
    // so overwrite _onResultCallback. The local copy still answers the question that was pressed.
    const auto callback = std::exchange(_onResultCallback, nullptr);
    navigation.GoBack();
    if (callback)
        callback(dialogWindowResult);
}

std::string UIDialogWindowHelper::DefaultOKText() { return LocalizationHelper::GetString(OkKey); }
std::string UIDialogWindowHelper::DefaultCancelText() { return LocalizationHelper::GetString(CancelKey); }
std::string UIDialogWindowHelper::DefaultYesText() { return LocalizationHelper::GetString(YesKey); }
std::string UIDialogWindowHelper::DefaultNoText() { return LocalizationHelper::GetString(NoKey); }
std::string UIDialogWindowHelper::DefaultLeaveText() { return LocalizationHelper::GetString(LeaveKey); }
std::string UIDialogWindowHelper::DefaultStayText() { return LocalizationHelper::GetString(StayKey); }

static void Describe(Engine::TypeBuilder<UIDialogWindowStateInfo>& type) {
    using Info = UIDialogWindowStateInfo;
    type.Base<StateInfo>()
        .Field<&Info::DialogWindowType>()
        .Field<&Info::ShowCornerCloseButton>()
        .Field<&Info::CornerCloseButtonResult>()
        .Field<&Info::HeaderText>()
        .Field<&Info::ContentText>()
        .Field<&Info::PositiveButtonText>()
        .Field<&Info::NegativeButtonText>();
}
// The strings name the button handlers for content and don't follow when a method is renamed.
void Describe(Engine::TypeBuilder<UIDialogWindow>& type) {
    type.Base<Slice>()
        .Field<&UIDialogWindow::_headerText>()
        .Field<&UIDialogWindow::_contentText>()
        .Field<&UIDialogWindow::_positiveButtonText>()
        .Field<&UIDialogWindow::_negativeButtonText>()
        .Field<&UIDialogWindow::_cornerCloseButton>()
        .Field<&UIDialogWindow::_negativeButton>()
        .Operation("HandleOnClickCornerCloseButton", &UIDialogWindow::HandleOnClickCornerCloseButton)
        .Operation("ReportPositiveResult", &UIDialogWindow::ReportPositiveResult)
        .Operation("ReportNegativeResult", &UIDialogWindow::ReportNegativeResult);
}
static const Engine::Described<UIDialogWindowStateInfo> uIDialogWindowStateInfoDescription;
static const Engine::Described<UIDialogWindow> uIDialogWindowDescription;

}  // namespace QARVO::Dunrail
