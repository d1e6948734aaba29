/*
 * Fills three readouts: how near the points come to the best run, which open mission is nearest to
 * its goal, and what the last run reached. BestRunBar is given its points from outside, as often
 * as they change, while the other two fill themselves in OnEnabled and so show the state of that
 * moment. They read the profile and run data afresh and keep no copy.
 */
#include "Screens/End/RunWorth.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "Engine/Platform/Format.h"
#include "Engine/SceneObject.h"
#include "Engine/Tween.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Banners/GameDropdowns.h"
#include "Screens/Missions/MissionText.h"
#include "UI/Line.h"
#include "UI/Readouts/ProgressBar.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Meta::AppManagers;

void BestRunBar::ShowPoints(int points) {
    const Meta::UserStatsModel& stats = Meta::ProfileManager::Current()->Stats;
    const std::int64_t best = stats.Highscore;
    const RunSessionData& run = AppManagers::CoreRunner().RunSessionData();
    // Goes by the run's final points, not by those counted so far. With a stored best of 5000 a
    // record run of 5200 shows the label; if the stored best has meanwhile become 6000, it stays
    // hidden.
    _record->Object().SetActive(run.IsNewHighScore() && run.EndGamePoints() >= best);  // another device may know better
    _record->SetText(LocalizationHelper::GetString(stats.TotalRuns > 1 ? "ui.highscore.title" : "ui.end.beatIt"));
    // 2500 points against a best of 10000 fill a quarter. Without a best the bar stays empty,
    // which also avoids dividing by zero.
    _bar->Set(best > 0 ? static_cast<float>(points) / static_cast<float>(best) : 0.0f);
    _bar->UpdateVisuals(true);
    _text->SetText(Engine::Format(LocalizationHelper::GetString("ui.end.toBest"),
                                  LocalizationHelper::ToFormattedNumber(best - points)));
}

void NextMission::OnEnabled() {
    // Completed missions and those without a positive goal are passed over. Only a greater
    // progress replaces the choice, so of 0.4, 0.8 and 0.8 the second mission wins.
    std::shared_ptr<Meta::MissionEntry> next;
    for (const auto& mission : Meta::ProfileManager::Current()->Missions.ActiveMissions)
        if (!mission->Completed && mission->Goal > 0 &&
            (!next || mission->NormalizedProgress() > next->NormalizedProgress()))
            next = mission;
    _task->SetActive(next != nullptr);
    if (!next)
        return;
    _bar->Set(next->NormalizedProgress());
    _bar->UpdateVisuals(true);
    _text->SetText(GetMissionDescription(*next));
    _progressText->SetText(Line(next->Progress, "/", next->Goal));
}

void ReachedInRun::OnEnabled() {
    const std::vector<std::string>& lines = ReachedInLastRun();
    // The cards set the limit: with three cards, five lines show the first three, and a single
    // line hides two cards.
    for (std::size_t i = 0; i < _cards.size(); ++i) {
        _cards[i]->SetActive(i < lines.size());
        if (i >= lines.size())
            continue;
        // Each card needs a label at the same index; at() throws if the list of texts is shorter.
        _texts.at(i)->SetText(lines[i]);
        Engine::Transform& card = _cards[i]->GetTransform();
        // Shrunk at once, because the tween waits first: the cards grow after 0.6, 0.8, 1.0
        // seconds and so on, and would otherwise stand there in full size until then.
        card.SetLocalScale({});
        Engine::TweenLocalScale(card, Engine::One, 0.3f,
                                {.ease = Engine::Ease::OutBack, .delay = 0.6f + 0.2f * static_cast<float>(i)});
    }
}

void Describe(Engine::TypeBuilder<BestRunBar>& type) {
    type.Base<Engine::Component>().Field<&BestRunBar::_bar>().Field<&BestRunBar::_text>().Field<&BestRunBar::_record>();
}
void Describe(Engine::TypeBuilder<NextMission>& type) {
    type.Base<Engine::Component>()
        .Field<&NextMission::_task>()
        .Field<&NextMission::_bar>()
        .Field<&NextMission::_text>()
        .Field<&NextMission::_progressText>();
}
void Describe(Engine::TypeBuilder<ReachedInRun>& type) {
    type.Base<Engine::Component>().Field<&ReachedInRun::_cards>().Field<&ReachedInRun::_texts>();
}
static const Engine::Described<BestRunBar> bestRunBar;
static const Engine::Described<NextMission> nextMission;
static const Engine::Described<ReachedInRun> reachedInRun;

}  // namespace QARVO::Dunrail
