/*
 * Checks that the queue at the end of a run skips each celebration that has no cause and finishes
 * with the end view. The queue shows one view, puts a callback into its context and goes on only
 * when that callback is called. A new highscore in the session data is the cause used here.
 */
#include "RunnerCore/Run/EndGameCelebrationQueue.h"

#include "App/AppManagers.h"
#include "Engine/Content/ContentStore.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Screens/StateInfos.h"
#include "Tests/Profile/ProfileStart.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {
namespace {

TEST(EndGameCelebrationQueue, OpensTheEndViewAtOnceWhenThereIsNothingToCelebrate) {
    TestWorld world;
    Meta::LoadProfile();
    using Step = EndGameCelebrationQueue::EndGameCelebrationStep;
    // Both views copy one layout and change without animation, so only their identity tells them
    // apart and no waiting blurs the result.
    Engine::ContentStore::Current().Load(R"([{"type": "InstantTransitionConfig", "name": "Instant"},
        {"template": "Blank", "components": {"Slice": {"_sliceName": "Blank"}}},
        {"type": "ViewConfig", "name": "End", "_showTransitionConfig": "Instant", "_sliceConfigList": [{"_slice": "Blank"}]},
        {"type": "ViewConfig", "name": "Record", "copyOf": "End"}])",
                                         "Views.json");
    const Engine::Ref<ViewConfig> end = world.FindData<ViewConfig>("End"),
                                  record = world.FindData<ViewConfig>("Record");
    auto& queue = world.Data<EndGameCelebrationQueue>(
        "Celebrations",
        {{"_celebrationOrder", std::vector{Step::NewHighscore, Step::PendingLootboxes, Step::SeasonHuntRewards,
                                           Step::CharacterEventRewards, Step::Interstitial}},
         {"_endView", end},
         {"_newHighscoreView", record}});
    const auto shown = [] { return UIManager::Instance()->NavigationManager().CurrentView(); };
    queue.GoThroughCelebrationQueue();
    EXPECT_EQ(shown(), end);
    Meta::AppManagers::CoreRunner().RunSessionData().SetIsNewHighScore(true);
    queue.GoThroughCelebrationQueue();
    world.Run(0.05f);  // one view a frame
    EXPECT_EQ(shown(), record);
    const auto context = UIManager::Instance()->NavigationManager().CurrentViewContext();
    // Stands for the player closing the view. The callback leads on to the next step with a cause,
    // and as there is none, to the end view.
    context->Get<NewHighScoreStateInfo>()->CloseCallback();
    world.Run(0.05f);
    EXPECT_EQ(shown(), end);
}

}  // namespace
}  // namespace QARVO::Dunrail
