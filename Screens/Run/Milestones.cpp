/*
 * Counts down the points that are missing to the next milestone and moves on to the following one.
 * The controller picks a widget by the milestone's type, fills it and triggers the animator's
 * "Show". The widget then listens to the points and signals once when none are missing, which
 * triggers "Hide". TellHidden raises the channel that makes the controller look for the next
 * milestone, so the chain goes on only if that is called.
 */
#include "Screens/Run/Milestones.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Animation/Animator.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Screens/Settings/ProfileImageLoaderWidget.h"
#include "UI/Line.h"
#include "UI/Looks/TextAutoSizeHelper.h"

#include <algorithm>

namespace QARVO::Dunrail {

bool ScoreMilestoneWidget::HandlesMilestoneType(MilestoneType type) const {
    return std::ranges::find(_milestoneTypes, type) != _milestoneTypes.end();
}
void ScoreMilestoneWidget::Populate(const Milestone& milestone) {
    _score = milestone.Score;
    // Forces the text to be written. The points may be the same as for the milestone before while
    // the goal is not: at 5100 points a new goal of 8000 must read 2900, though no point was
    // added.
    _lastPointsEarned = -1;
    _completionReported = false;
    _points = Meta::AppManagers::CoreRunner().RunSessionData().OnPointsChanged.Subscribe(
        {this, &ScoreMilestoneWidget::Evaluate});
    Evaluate();
}
void ScoreMilestoneWidget::Evaluate() {
    const int points = Meta::AppManagers::CoreRunner().RunSessionData().PointsEarned();
    // Limited to 0 while still signed. With a goal of 5000, 4200 points leave 800; 5100 points
    // give -100, which would turn into a huge number if it were cast first.
    const auto missing = static_cast<std::uint64_t>(std::max<std::int64_t>(0, _score - points));
    if (std::exchange(_lastPointsEarned, points) != points)
        _autoSizedScoreText->SetRapidNumberText(
            Line(Grouped{missing, Meta::AppManagers::Localization().CurrentCulture().group}));
    // Points go on rising past the goal, and each change comes through here. The flag lets the
    // signal out once, until Populate clears it.
    if (missing == 0 && !std::exchange(_completionReported, true))
        OnMilestoneCompleted.Raise();
}
void ScoreMilestoneWidget::SetTitle(const char* key) {
    // The label gets a function that looks the text up, not the finished text. The function holds
    // just the pointer, so the key must live as long as the label may call it; the string literals
    // passed here do.
    _titleText->SetText([key] { return LocalizationHelper::GetString(key); });
}

void TopRunAndHighScoreMilestoneWidget::Populate(const Milestone& milestone) {
    ScoreMilestoneWidget::Populate(milestone);
    _profileImage->SetData(milestone.Player, ProfileImageSize::Big, true);
    // Any type other than TopRun gets the high score title, so a further type assigned to this
    // widget in content would carry it too.
    SetTitle(milestone.MilestoneType == MilestoneType::TopRun ? "ui.toprun.title" : "ui.run.highScore");
}
void ChallengeMilestoneWidget::Populate(const Milestone& milestone) {
    ScoreMilestoneWidget::Populate(milestone);
    SetTitle("ui.dailyChallenge.header_04");
}

void MilestoneWidgetController::OnReady() {
    // The listeners are added once, for every widget, since the widgets share one animator and any
    // of them may be the one that completes.
    for (const auto& widget : _milestoneWidgets)
        widget->OnMilestoneCompleted.Add({this, [this] { _animator->SetTrigger("Hide"); }});
    _milestoneHiddenEvent->AddListener({this, &MilestoneWidgetController::UpdateNextMilestone});
    UpdateNextMilestone();
}
void MilestoneWidgetController::UpdateNextMilestone() {
    // All are switched off first, so at most one is seen, and none when no milestone is left or no
    // widget handles its type. In both cases "Show" isn't triggered.
    for (const auto& widget : _milestoneWidgets)
        widget->Object().SetActive(false);
    const Milestone* const next = Meta::AppManagers::CoreRunner().GetNextMilestone();
    if (!next)
        return;
    // The first match wins, so the order in content decides if two widgets list the same type.
    const auto widget = std::ranges::find_if(
        _milestoneWidgets, [next](const auto& each) { return each->HandlesMilestoneType(next->MilestoneType); });
    if (widget == _milestoneWidgets.end())
        return;
    (*widget)->Object().SetActive(true);
    (*widget)->Populate(*next);
    _animator->SetTrigger("Show");
}
void MilestoneWidgetController::TellHidden() { _milestoneHiddenEvent->Raise(); }

void Describe(Engine::TypeBuilder<ScoreMilestoneWidget>& type) {
    type.Base<Engine::Component>()
        .Field<&ScoreMilestoneWidget::_milestoneTypes>()
        .Field<&ScoreMilestoneWidget::_titleText>()
        .Field<&ScoreMilestoneWidget::_autoSizedScoreText>();
}
void Describe(Engine::TypeBuilder<TopRunAndHighScoreMilestoneWidget>& type) {
    type.Base<ScoreMilestoneWidget>().Field<&TopRunAndHighScoreMilestoneWidget::_profileImage>();
}
// Has no fields of its own to name, so it needs no access to private members and is no friend of
// the class.
static void Describe(Engine::TypeBuilder<ChallengeMilestoneWidget>& type) { type.Base<ScoreMilestoneWidget>(); }
void Describe(Engine::TypeBuilder<MilestoneWidgetController>& type) {
    type.Base<Engine::Component>()
        .Field<&MilestoneWidgetController::_milestoneWidgets>()
        .Field<&MilestoneWidgetController::_milestoneHiddenEvent>()
        .Field<&MilestoneWidgetController::_animator>()
        .Operation("TellHidden", &MilestoneWidgetController::TellHidden);
}
static const Engine::Described<ScoreMilestoneWidget> scoreMilestoneWidgetDescription;
static const Engine::Described<TopRunAndHighScoreMilestoneWidget> topRunAndHighScoreMilestoneWidgetDescription;
static const Engine::Described<ChallengeMilestoneWidget> challengeMilestoneWidgetDescription;
static const Engine::Described<MilestoneWidgetController> milestoneWidgetControllerDescription;

}  // namespace QARVO::Dunrail
