/*
 * Lets the player resume or quit a paused run, by button or with the back key, which counts as
 * resuming. Both ways share _resumedOrQuit, so that a second press does nothing while the first is
 * under way. Quitting asks first, and only the answer to leave raises the channel; any other
 * answer frees the buttons again.
 */
#include "Screens/Run/PauseSlice.h"

#include "App/Texts/LocalizationHelper.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Screens/Missions/MissionStatusOverview.h"
#include "UI/Navigation/DialogWindow.h"
#include "UI/Navigation/ViewConfig.h"

namespace QARVO::Dunrail {

void PauseSlice::PrepareShow() {
    Slice::PrepareShow();
    _missionStatusOverview->PrepareShow();
    // Settings and offers open over it.
    _back = ListenOnTop(_backHandlingEvent, [this] { HandleOnResumeButtonClicked(); });
}
void PauseSlice::PrepareHide() {
    Slice::PrepareHide();
    _missionStatusOverview->PrepareHide();
    // From here on the back key no longer resumes the run.
    _back.End();
}

/// What lay over it has gone, and may have taken the question along without an answer.
void PauseSlice::UpdateContext() {
    Slice::UpdateContext();
    _resumedOrQuit = false;
}

void PauseSlice::HandleOnResumeButtonClicked() {
    // The flag is set before the channel is raised, so a call that comes back here while the
    // listeners run can't raise it twice.
    if (!std::exchange(_resumedOrQuit, true))
        _playerUnpausedRun->Raise();
}
void PauseSlice::HandleOnQuitButtonClicked() {
    if (std::exchange(_resumedOrQuit, true))
        return;
    auto question = std::make_shared<UIDialogWindowStateInfo>();
    question->DialogWindowType = UIDialogWindowType::Choice;
    question->HeaderText = LocalizationHelper::GetString(LeavingHeaderKey);
    question->ContentText = LocalizationHelper::GetString(LeavingContentKey);
    // Staying is the positive answer and leaving the negative one. HandleOnQuitDialogResult relies
    // on this, so the two texts can't be swapped alone.
    question->PositiveButtonText = UIDialogWindowHelper::DefaultStayText();
    question->NegativeButtonText = UIDialogWindowHelper::DefaultLeaveText();
    // The dialog keeps this function and may outlast the slice, so it holds a reference that is
    // checked before use.
    question->OnResultCallback = [self = Engine::Ref(this)](UIDialogWindowResult result) {
        if (self)
            self->HandleOnQuitDialogResult(result);
    };
    // Refused because of another request, it would leave him here with dead buttons.
    _confirmView->NavigateToHereAnyway(std::move(question));
}
void PauseSlice::HandleOnQuitDialogResult(UIDialogWindowResult result) {
    // Set before the channel is raised, as the slice may be gone afterwards. Leaving keeps the
    // buttons locked; staying unlocks them for another try.
    _resumedOrQuit = result == UIDialogWindowResult::Negative;
    if (_resumedOrQuit)
        _playerQuitRun->Raise();  // the next view may end this slice
}

void Describe(Engine::TypeBuilder<PauseSlice>& type) {
    type.Base<Slice>()
        .Field<&PauseSlice::_missionStatusOverview>()
        .Field<&PauseSlice::_confirmView>()
        .Field<&PauseSlice::_playerUnpausedRun>()
        .Field<&PauseSlice::_playerQuitRun>()
        .Field<&PauseSlice::_backHandlingEvent>()
        .Operation("HandleOnResumeButtonClicked", &PauseSlice::HandleOnResumeButtonClicked)
        .Operation("HandleOnQuitButtonClicked", &PauseSlice::HandleOnQuitButtonClicked);
}
static const Engine::Described<PauseSlice> pauseSliceDescription;

}  // namespace QARVO::Dunrail
