/*
 * Runs the game's start with small steps made for the test and writes down, in one story, which
 * steps began and where the progress bar went. Start loads content made up on the spot, with one
 * list of steps for the bootstrap template and one for the Main scene, and its constructor has run
 * the frames by the time a test looks. Further tests damage a save on disk to see what the player
 * is told, and let a focus listener fail.
 */
#include "App/AppCore.h"
#include "App/AppLifeCycle.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Platform/Format.h"
#include "Foundation/Variables/Variables.h"
#include "Start/BootstrapItemAsync.h"
#include "Start/BootstrapItemStateInfoAsync.h"
#include "Tests/Game.h"
#include "UI/Navigation/DialogWindow.h"

#include <gmock/gmock.h>

namespace QARVO::Dunrail {
namespace {

using testing::ElementsAre;

/// Does what its name says, in the next frame.
class NamedStep final : public BootstrapItemAsync {
protected:
    Engine::Task<void> RefreshImplementation() override {
        co_await Engine::NextFrame();
        if (Name() == "Broken")
            throw std::runtime_error("out of steam");
        // The values -1 and 7 lie outside 0 to 1; the first test below expects them to count as 0
        // and 1.
        if (Name() == "Slow")
            for (const float progress : {-1.0f, 0.5f, 7.0f})
                OnLoadStepComplete(progress);
    }
};
void Describe(Engine::TypeBuilder<NamedStep>& type) { type.Base<BootstrapItemAsync>(); }
const Engine::Described<NamedStep> namedStep;

/// The game's start with steps of our own, and what can be seen of it.
class Start : public TestWorld {
public:
    Start(const std::string& firstSteps, const std::string& secondSteps) {
        // Braces are doubled because Format fills {0} and {1} with the steps; a single brace in
        // new content would be taken for a placeholder.
        Engine::ContentStore::Current().Load(Engine::Format(R"([
            {{"type": "GameVersion", "name": "Version"}},
            {{"type": "DeviceQualityRating", "name": "Rating"}},
            {{"type": "DeviceQualityConfig", "name": "Quality", "_deviceQualityProfiles": [{{"_deviceLevel": "VeryLow"}}]}},
            {{"type": "DeviceRatingSystem", "name": "DeviceRating", "_config": "Quality", "_version": "Version",
                "_deviceQualityRating": "Rating"}},
            {{"template": "Blank", "components": {{"Slice": {{"_sliceName": "Blank"}}}}}},
            {{"type": "ViewConfig", "name": "Loading", "_sliceConfigList": [{{"_slice": "Blank"}}]}},
            {{"type": "NamedStep", "name": "One"}}, {{"type": "NamedStep", "name": "Two"}},
            {{"type": "NamedStep", "name": "Slow"}}, {{"type": "NamedStep", "name": "Broken"}},
            {{"type": "NamedStep", "name": "Off", "_isEnabled": false}},
            {{"type": "DunrailBootstrapItemAsyncComposite", "name": "Both", "_bootstrapItems": ["Broken", "Off", "Two"]}},
            {{"template": "Bootstrap", "components": {{"BootstrapAsync": {{"_bootstrapItems": [{0}]}}}}}},
            {{"scene": "Start", "objects": [{{"name": "Shell", "components": {{"AppCoreLoader": {{}},
                "BootstrapsLoader": {{"_bootstrapTemplate": "Bootstrap", "_loadingViewConfig": "Loading"}}}}}}]}},
            {{"scene": "Main", "objects": [
                {{"name": "Scene", "components": {{"SceneContext": {{"_sceneName": "Main", "_container": "/Content"}}}}}},
                {{"name": "Content", "active": false, "components": {{"BootstrapStartAsync": {{"_bootstrapItems": [{1}]}}}}}}]}}
            ])",
                                                            firstSteps, secondSteps),
                                             "Start.json");
        Engine::ContentStore::Current().LoadScene("Start");
        // Subscribed before the first frame is stepped, so that the first step gets into the story
        // too.
        _began = BootstrapItemAsync::OnStartRefresh.Subscribe(
            {this, [this](const std::string& step) { story.push_back(step); }});
        // The number of frames is fixed, because a start that fails has no end to wait for. The
        // bar comes with an open view, so it is looked for in each frame until it is found.
        for (int frame = 0; frame < 40; ++frame) {
            Step(0.01f);
            const auto& context = UIManager::Instance()->NavigationManager().CurrentViewContext();
            if (context && !_bar) {
                _bar = context->TryGet<BootstrapItemStateInfoAsync>();
                _moved = _bar->OnBootstrapItemChanged.Subscribe(
                    {this, [this] { story.push_back(Engine::Format("{0:0.###}", _bar->Progress)); }});
            }
        }
    }

    std::vector<std::string> story;  // steps that began, and where the bar went

private:
    std::shared_ptr<BootstrapItemStateInfoAsync> _bar;
    Engine::Subscription _began, _moved;
};

TEST(TheStart, FillsOneBarWithAllItsSteps) {
    const Start start(R"("One", "Off", "Slow")", R"("Two")");
    // The first list fills the bar to 0.5, the second the rest. Off is disabled and takes no
    // share, so One and Slow get 0.25 each; Slow at half its way stands at 0.25 + 0.5 * 0.25 =
    // 0.375.
    EXPECT_THAT(start.story, ElementsAre("0", "One", "0.25",                             //
                                         "0.25", "Slow", "0.25", "0.375", "0.5", "0.5",  //
                                         "0.5", "Two", "1"));
}

TEST(TheStart, ShowsTheSecondHalfAlsoWhenAStepFailed) {
    Start start(R"("Broken", "One")", R"("Two")");
    start.errors.Expect("Bootstrap failed at item Broken.: out of steam");
    // One doesn't begin after Broken has failed, yet the bar goes to 0.5 and the second list runs.
    EXPECT_THAT(start.story, ElementsAre("0", "Broken", "0.5", "Two", "1"));
    EXPECT_EQ(start.ActiveScene().Name(), "Main");
}

TEST(TheStart, EndsWithAFailureInItsSecondHalf) {
    Start start("", R"("Both", "One")");
    start.errors.Expect("out of steam");
    // Within the composite, Two still begins after Broken; outside it, One doesn't begin after
    // Both, and the bar stays at 0.5.
    EXPECT_THAT(start.story, ElementsAre("0.5", "Both", "Broken", "Two"));
}

/// Holds what another device of the player has saved.
struct FilledCloud final : Meta::IProfileCloud {
    std::string copy;

    bool IsAllowToSyncToCloud() const override { return true; }
    bool IsAvailable() const override { return true; }
    std::string GetUserId() const override { return "ann"; }
    Engine::Task<Copy> GetProfile() override { co_return Copy{true, copy, 2}; }
    // Reports success and keeps nothing, so the test alone decides what copy holds.
    Engine::Task<Receipt> StoreProfile(std::string, int) override { co_return Receipt{true, ""}; }
};

TEST(TheStart, TellsWhatADamagedSaveHasCost) {
    // Lives for the whole test, so what the first game wrote is still there for the later starts.
    const TestFolders folders;
    FilledCloud cloud;
    {
        Game before;
        Meta::ProfileModel& profile = *Meta::ProfileManager::Current();
        profile.CloudSync.LastSync = "hash";
        cloud.copy = Meta::AppManagers::Profiles().GenerateRemoteData(profile);
        before.Focus(false);
        // The writes must be done before wallet.json is damaged below, or a late one could put a
        // whole file back.
        Meta::ProfileSaveProcessor::WaitForWrites();
    }
    const std::string ours = R"("wallet":{"version":2)", later = R"("wallet":{"version":3)";
    // The cases are an empty copy, a good one, and one whose wallet version 3 can't be read. They
    // are built before the loop, so assigning cloud.copy inside it doesn't change later rounds. If
    // the text in ours isn't found, replace throws.
    for (const auto& [copy, lost] :
         {std::pair(std::string(), "\nLost: Coins, Keys"),
          {cloud.copy, ""},
          {std::string(cloud.copy).replace(cloud.copy.find(ours), ours.size(), later), "\nLost: Coins, Keys"}}) {
        Engine::Files::WriteText(folders.Persistent() + "/profile/wallet.json", "{");
        cloud.copy = copy;
        TestWorld world;
        if (copy.find(later) != copy.npos)
            world.errors.Expect("Failed to read version - 3");
        Engine::WorkAtOnce();
        Engine::ContentStore::Current().Load(Engine::ContentStore::ShippedFolder());
        Engine::ContentStore::Current().LoadScene("Start");
        Meta::AppManagers::Profiles().ConnectCloud(&cloud);
        std::shared_ptr<UIDialogWindowStateInfo> message;
        for (int frame = 0; frame < 600 && !message; ++frame) {
            world.Step(1.0f / 60.0f);
            if (const auto& context = UIManager::Instance()->NavigationManager().CurrentViewContext())
                message = context->TryGet<UIDialogWindowStateInfo>();
        }
        // Switched back before the assertion, which leaves the test when it fails and would carry
        // the setting into the next one.
        Engine::WorkAtOnce(false);
        ASSERT_TRUE(message);
        EXPECT_EQ(message->ContentText, "What's left of it is in " + folders.Persistent() + "/profile" + lost);
    }
}

/// Else a badge that fails costs the player his progress.
TEST(LosingFocus, ReachesAllListenersAfterOneFailed) {
    Start start("", "");
    auto& focus = AppCore::Instance().LifeCycle()->OnApplicationFocusEvent;
    std::vector<bool> heard;
    // Added first, so that an exception getting out of the event would keep the second listener
    // from hearing anything.
    focus.Add({&start, [](bool) { throw std::runtime_error("no badge"); }});
    focus.Add({&start, [&](bool hasFocus) { heard.push_back(hasFocus); }});

    start.Focus(false);
    start.Focus(true);

    EXPECT_THAT(heard, ElementsAre(false, true));
    start.errors.Expect("no badge");
}

}  // namespace
}  // namespace QARVO::Dunrail
