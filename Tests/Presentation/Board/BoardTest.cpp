/*
 * Checks how boards are loaded, built from upgrades and ridden, and how a teleporting board hides
 * its rider. The loader and controller tests fill the content store with a small catalogue, run a
 * loader until it answers and feed what it loaded to a copy of the board. The ride and teleport
 * tests drive a whole figure through its motor, graphics and event channels instead. Time is
 * advanced by hand with Run, so a check stands either right after a call or a chosen moment later.
 */
#include "Engine/Animation/AnimationClip.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Renderer.h"
#include "Presentation/Board/BoardUpgradeConfig.h"
#include "Presentation/Board/RunBoardController.h"
#include "Presentation/Board/Teleport/TeleportEffects.h"
#include "Tests/Presentation/TestFigure.h"

#include <gmock/gmock.h>

#include <set>

namespace QARVO::Dunrail {
namespace {

// The catalogue's gaps are deliberate: board_broken_menu has no controller, so that loading it
// must fail, and upgrade_abc_plain has a priority but neither parts nor an animation.
struct TestBoards : TestWorld {
    TestBoards() {
        Engine::ContentStore::Current().Load(R"([
            {"template": "board_abc_run", "components": {"RunBoardController": {"_root": ".", "_optionalBaseModel": "./Base"}},
                "children": [{"name": "Base"}]},
            {"template": "board_broken_menu"},
            {"template": "Wing"},
            {"type": "HoverboardAnimationData", "name": "Surf"}, {"type": "HoverboardAnimationData", "name": "Fly"},
            {"type": "BoardUpgradeConfig", "name": "upgrade_abc_Gold", "_disableOptionalBaseModel": true,
                "_modelAdditions": [{"Template": "Wing", "Position": [1, 0, 0]}, {"Template": "Wing", "Position": [-1, 0, 0]}],
                "_animationPriority": 3, "_runAnimationData": "Surf"},
            {"type": "BoardUpgradeConfig", "name": "upgrade_abc_jet", "_animationPriority": 7, "_runAnimationData": "Fly",
                "_runVfx": [{"Template": "Wing"}]},
            {"type": "BoardUpgradeConfig", "name": "upgrade_abc_plain", "_animationPriority": 9}])",
                                             "Boards");
    }
    /// How a load ended: the number of upgrades that came, -1 for a failure, -2 for silence.
    int Load(const std::string& board, BoardPurpose purpose, std::vector<std::string> upgrades) {
        // Stays at -2 if neither callback comes, so silence can be told from an empty success,
        // which gives 0.
        int result = -2, answers = 0;
        // The success callback reads through the Loader member, so that must be assigned before
        // Load is called. Both callbacks write to locals of this method, so the answer has to fall
        // within the run below.
        Loader = std::make_shared<HoverboardLoader>(
            board, purpose, std::move(upgrades),
            [&] { result = static_cast<int>(Loader->BoardUpgradeConfigs()->size()), ++answers; },
            [&] { result = -1, ++answers; });
        Loader->Load();
        Run(0.3f);
        EXPECT_LE(answers, 1);
        return result;
    }
    std::shared_ptr<HoverboardLoader> Loader;
};

TEST(HoverboardLoader, AnswersOnceAndLetsNoRunWaitForADecoration) {
    TestBoards boards;
    // Three names are asked for, but only Gold has a config in the catalogue, so one comes.
    EXPECT_EQ(boards.Load("abc", BoardPurpose::Run, {"", "default", "Gold"}), 1);
    // The lookup ignores case: GOLD finds what was loaded as Gold.
    EXPECT_EQ(boards.Loader->GetLoadedUpgradeConfigs({"GOLD"})->size(), 1u);
    EXPECT_EQ(boards.Loader->GetLoadedUpgradeConfigs({"silver"})->size(), 0u);
    // The identifier keeps the requested names in their order, also those that brought no config.
    EXPECT_EQ(boards.Loader->GetIdentifier(), "abc_Run__default_Gold");
    EXPECT_EQ(boards.Load("abc", BoardPurpose::Run, {"Gold"}), 1) << "all of it was there before";
    EXPECT_TRUE(boards.errors.Take().empty());

    // One missing upgrade costs Gold as well: the board still loads, with 0 configs, and is not
    // reported as a failure.
    EXPECT_EQ(boards.Load("abc", BoardPurpose::Run, {"Gold", "missing"}), 0);
    EXPECT_EQ(boards.Load("broken", BoardPurpose::Menu, {}), -1);
    EXPECT_EQ(boards.Load("unknown", BoardPurpose::Run, {"Gold"}), -1);
    boards.errors.Take();
}

TEST(BoardController, IsBuiltFromItsUpgrades) {
    TestBoards boards;
    boards.Load("abc", BoardPurpose::Run, {"Gold", "jet", "plain"});
    // Works on a copy, so that the template in the store keeps its single child. The cast to a
    // reference throws if the board has another type of controller.
    auto& board = dynamic_cast<RunBoardController&>(Engine::Copy(*boards.Loader->GetBoardController()));
    const BoardController::Configs all = *boards.Loader->BoardUpgradeConfigs();
    const auto count = [&] { return boards.Run(0.02f), board.GetTransform().ChildCount(); };

    board.Initialize(all);
    // The base model, two wings from Gold and one from the effects of jet; plain adds nothing.
    EXPECT_EQ(count(), 1 + 2 + 1);
    EXPECT_FALSE(board.GetTransform().Child(0).Object().IsActive());
    // plain has the highest priority, 9, but no animation, so it is passed over; jet with 7 then
    // beats Gold with 3.
    EXPECT_EQ(board.GetRunAnimationData()->Name(), "Fly") << "the highest that has any";
    // The reference turns false once the part is destroyed, which shows whether the second
    // Initialize rebuilt it.
    const Engine::Ref<Engine::Transform> part(board.GetTransform().Child(1));
    board.Initialize(all);
    EXPECT_TRUE(part) << "the same ones again";

    // Only jet is left: the wings of Gold must go, and the base model that Gold had switched off
    // must return.
    board.Initialize({all[1]});
    EXPECT_EQ(count(), 1 + 1);
    EXPECT_TRUE(board.GetTransform().Child(0).Object().IsActive());
    board.Initialize({});
    EXPECT_EQ(count(), 1);
    EXPECT_FALSE(board.GetRunAnimationData());
}

TEST(Boards, EachIsRiddenInItsOwnWay) {
    TestFigure figure;
    const int layer = figure.Animator->LayerIndex("Hoverboard");
    std::set<std::string> clips;
    // Notes only clips that have nearly full weight, so those still fading in or out are not
    // counted.
    const auto look = [&](float seconds) {
        figure.Run(seconds);
        std::vector<Engine::Animator::PlayingClip> playing;
        figure.Animator->Clips(layer, playing);
        for (const auto& each : playing)
            if (each.clip && each.weight > 0.99f)
                clips.insert(each.clip->Name());
    };
    for (const char* const board : {"default", "bouncer", "drifter", "comet", "sledge", "switch", "trolley"}) {
        const auto model = Engine::ContentStore::Current().FindTemplate(std::string("board_") + board + "_run");
        const auto ride = std::make_shared<Hoverboard>();
        ride->AnimationData = model->Find<RunBoardController>()->GetRunAnimationData();
        figure.Graphics->SetHoverboardState(true, ride, false);
        look(0.7f);
        figure.Motor->Jump();
        look(0.2f);
        figure.Graphics->SetHoverboardState(false, ride, false);
        // Time to land and to let the riding pose fade before the next board comes.
        figure.Run(1.0f);
    }
    // One clip for riding and one for jumping on each of seven boards. The set drops duplicates,
    // so two boards sharing a clip would give fewer than 14.
    EXPECT_THAT(clips, testing::SizeIs(2 * 7));
}

/// A runner whose board teleports him.
struct TeleportingFigure : TestFigure {
    TeleportingFigure() : Fx(CreateData<Engine::Material>("Fx")) {
        // The board must be out before its renderer can be asked for, and its material is noted
        // before the first lane change, while it still has its own look.
        Raise("HoverboardOn");
        Effect = &Spawn<DefaultTeleportEffectController>(
            "Teleport", {{"_teleportFXMaterial", Engine::Ref(Fx)}, {"_runPaused", Engine::Ref(Paused)}});
        Effect->Initialize(*Info);
        BoardMaterial = Board()->SharedMaterial();
    }
    Engine::Ref<Engine::Renderer> Board() const {
        return Graphics->PropsController()->GetCurrentHoverboardRenderers().front();
    }
    float Size() const { return Graphics->ModelGraphics()->GetTransform().LossyScale().x; }

    Engine::Material& Fx;
    Common::BoolVariable& Paused = Data<Common::BoolVariable>("Paused");
    DefaultTeleportEffectController* Effect = nullptr;
    Engine::Ref<Engine::Material> BoardMaterial;
};

TEST(DefaultTeleportEffect, TheRunnerVanishesAndComesBackWhole) {
    TeleportingFigure figure;
    figure.Motor->ChangeLane(1);
    EXPECT_EQ(figure.Board()->SharedMaterial(), Engine::Ref(figure.Fx));
    figure.Run(0.1f);
    EXPECT_LT(figure.Size(), 0.9f);
    figure.Motor->ChangeLane(-1);  // taken back: the board must not remember the glow as its own look
    figure.Run(0.8f);
    EXPECT_EQ(figure.Size(), 1.0f);
    EXPECT_EQ(figure.Board()->SharedMaterial(), figure.BoardMaterial);

    figure.Motor->ChangeLane(1);
    figure.Run(0.05f);
    // Cleanup in mid-teleport must undo everything at once: size, material, the stopped lane
    // animation and the model's parent. The run afterwards shows that no leftover animation
    // changes the size again.
    figure.Effect->Cleanup();
    EXPECT_EQ(figure.Size(), 1.0f);
    EXPECT_EQ(figure.Board()->SharedMaterial(), figure.BoardMaterial);
    EXPECT_FALSE(figure.Graphics->StopLaneChangingAnimation);
    EXPECT_EQ(figure.Graphics->ModelGraphics()->GetTransform().Parent(), &figure.Graphics->GetTransform());
    figure.Run(0.3f);
    EXPECT_EQ(figure.Size(), 1.0f);
}

TEST(DefaultTeleportEffect, WhoeverPausesSeesWhereHeRunsOn) {
    TeleportingFigure figure;
    figure.Motor->ChangeLane(1);
    figure.Run(0.1f);
    figure.Paused.SetValue(true);
    // Far less than the 0.8 seconds granted to a teleport above, so it is the pause that brings
    // him back.
    figure.Run(0.05f);
    EXPECT_EQ(figure.Size(), 1.0f);
    EXPECT_EQ(figure.Board()->SharedMaterial(), figure.BoardMaterial);
}

TEST(DefaultTeleportEffect, AFinishWithoutAStartHidesNobody) {
    TeleportingFigure figure;
    figure.Motor->Events()->OnLaneChangeFinished.Raise();
    EXPECT_EQ(figure.Size(), 1.0f);
    // A second Initialize without a Cleanup in between. One Cleanup must still end all listening,
    // or the lane change below would put the glow on the board.
    figure.Effect->Initialize(*figure.Info);  // a jetpack and a pogo stick have ended
    figure.Effect->Cleanup();
    figure.Motor->ChangeLane(1);
    EXPECT_EQ(figure.Board()->SharedMaterial(), figure.BoardMaterial) << "nobody listens any more";
}

}  // namespace
}  // namespace QARVO::Dunrail
