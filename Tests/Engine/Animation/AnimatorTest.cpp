/*
 * Checks the animator by what its states tell and by where it puts a bone. The fixture builds
 * clips, controllers and a figure in code, and Run steps the world at 60 frames a second. State
 * behaviours and clip events write to the shared list told, whose order several tests compare.
 * That list and the static onEnter hook outlive a test, so the fixture's constructor resets both.
 */
#include "Engine/Animation/Animator.h"

#include "Engine/World.h"
#include "Tests/ErrorLog.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

std::vector<std::string> told;

/// Tells what it hears, and may do something about it.
class StateWitness final : public AnimatorBehaviour {
public:
    std::string name;
    // Static, so a test can set it without having the behaviour in hand. It runs after the enter
    // has been told, in the midst of the animator's own callback.
    static inline std::function<void(Animator&)> onEnter;
    // Not described as a field, and set by a test on the live behaviour. A 7 that is still there
    // after a change of controller shows that the behaviour was kept, a 0 that a new one took its
    // place.
    int secret = 0;

    void OnStateEnter(Animator& animator, const AnimatorStateInfo&, int) override {
        told.push_back(name + " enter");
        if (onEnter)
            onEnter(animator);
    }
    void OnStateExit(Animator&, const AnimatorStateInfo&, int) override { told.push_back(name + " exit"); }
    // The entry to "Second" in the machine test asks for just this value.
    void OnStateMachineEnter(Animator& animator) override { animator.SetInt("Choice", 2); }
};
void Describe(TypeBuilder<StateWitness>& type) { type.Field<&StateWitness::name>(); }
const Described<StateWitness> stateWitness;

class Feet final : public Component {
public:
    void Step(std::string foot) { told.push_back("step " + foot); }
    // Destroys the figure from within the clip event that its own animator is sending.
    void End() { Destroy(Object()); }
};
void Describe(TypeBuilder<Feet>& type) {
    type.Base<Component>().Operation("Step", &Feet::Step).Operation("End", &Feet::End);
}
const Described<Feet> feet;

// Reaches a described field by its name, so that tests can fill what has no setter here. The
// dynamic_cast to void* gives the start of the whole object, from which the offset is counted,
// even when the reference is to a base. T must be the exact type of the field, and the name must
// be a described one.
template <class T>
T& Field(EngineObject& object, std::string_view name) {
    const FieldInfo* field = object.Type().FindField(name);
    return *reinterpret_cast<T*>(static_cast<std::byte*>(dynamic_cast<void*>(&object)) + field->offset);
}

struct AnimatorTest : testing::Test {
    AnimatorTest() {
        told.clear();
        StateWitness::onEnter = nullptr;
    }

    // Both keys hold the same position, so the hips stand still for the whole clip and one
    // coordinate tells how clips are blended.
    Ref<AnimationClip> Clip(std::string name, float length, bool loops, Vec3 position = {}) {
        auto& clip = world.CreateData<AnimationClip>(std::move(name));
        ClipData data;
        data.length = length;
        data.loops = loops;
        data.tracks.push_back({"Hips", {position, position}, {}, {}});
        clip.SetData(std::move(data));
        return clip;
    }
    static AnimatorState State(std::string name, Ref<AnimationClip> clip,
                               std::vector<AnimatorTransition> transitions = {}) {
        AnimatorState state;
        // Copied here and moved into the behaviour further down; the other way round the state
        // would be left without its name.
        state.name = name;
        state.clip = std::move(clip);
        state.transitions = std::move(transitions);
        auto behaviour = std::make_shared<StateWitness>();
        behaviour->name = std::move(name);
        state.behaviours = {behaviour};
        return state;
    }
    /// Runs; "Jump" and "Roll" from any state, a blend of 0.1 s; both go back to Run when they have ended.
    Ref<AnimatorController> Runner() {
        auto& controller = world.CreateData<AnimatorController>("Runner");
        Field<std::vector<AnimatorParameter>>(controller, "_parameters") = {{"Jump", AnimatorParameterKind::Trigger},
                                                                            {"Roll", AnimatorParameterKind::Trigger},
                                                                            {"Board", AnimatorParameterKind::Bool},
                                                                            {"Choice", AnimatorParameterKind::Int}};
        AnimatorLayer base;
        base.name = "Base";
        base.anyState = {{"Jump", {{"Jump"}}, {}, 0.1f}, {"Roll", {{"Roll"}}, {}, 0.1f}};
        run = Clip("Run", 1.0f, true, {1, 0, 0});
        // The way back to Run has no condition: an exit time of 1 means the end of the clip, and a
        // blend of 0 makes the change at once.
        base.machine.states = {State("Run", run), State("Jump", Clip("Jump", 0.5f, false), {{"Run", {}, 1.0f, 0.0f}}),
                               State("Roll", Clip("Roll", 0.5f, false), {{"Run", {}, 1.0f, 0.0f}})};
        AnimatorLayer top;
        top.name = "Top";
        // Without weight, Ride is entered and told like any state but does not move the hips until
        // a test raises the weight.
        top.weight = 0.0f;
        top.machine.states = {State("Ride", Clip("Ride", 1.0f, true, {3, 0, 0}))};
        Field<std::vector<AnimatorLayer>>(controller, "_layers") = {base, top};
        return controller;
    }
    // The child must be called "Hips", as the tracks of the clips are. Feet sits beside the
    // animator to answer the clip events "Step" and "End".
    Animator& Play(Ref<RuntimeAnimatorController> controller) {
        SceneObject& object = CreateObject("Figure");
        world.CreateObject("Hips", &object.GetTransform());
        object.AddComponent<Feet>();
        Animator& animator = object.AddComponent<Animator>();
        animator.SetController(std::move(controller));
        return animator;
    }
    // Adding 0.5 rounds to the nearest whole frame: 0.1 s makes 6 steps, and 0.02 s makes 1.
    void Run(float seconds) {
        for (int i = 0; i < static_cast<int>(seconds * 60.0f + 0.5f); ++i)
            world.Step(1.0f / 60.0f);
    }

    // Declared before the world, so it is there before the world is made and until after it is
    // gone.
    ErrorLog errors;
    World world;
    Ref<AnimationClip> run;
};

// Jump is taken first because it stands first in anyState, though Roll was set first. "Run exit"
// comes before "Roll enter", so the first change is complete before the second begins. The blend
// of 0.1 s and the 0.5 s of Roll fit into the one second, which therefore ends in Run again.
TEST_F(AnimatorTest, TwoTriggersOfOneFrameAreTakenOneAfterTheOther) {
    Animator& animator = Play(Runner());
    EXPECT_TRUE(animator.State(0).IsName("Run"));  // at once
    Run(0.1f);
    animator.SetTrigger("Roll");
    animator.SetTrigger("Jump");
    Run(1.0f);
    EXPECT_EQ(told, (std::vector<std::string>{"Run enter", "Ride enter", "Jump enter", "Run exit", "Roll enter",
                                              "Jump exit", "Run enter", "Roll exit"}));
    EXPECT_FALSE(animator.GetBool("Jump"));
    EXPECT_EQ(animator.GetFloat("Unknown"), 0.0f);
}

// An override of the same base controller exchanges clips and keeps the state's time, the
// parameters, the weights and the behaviours. The second call of Runner makes a controller that
// looks the same but is another object, so all of that starts afresh.
TEST_F(AnimatorTest, OtherClipsKeepAllElseAndAnotherControllerNothing) {
    const auto base = Runner();
    Animator& animator = Play(base);
    auto& sneakers = world.CreateData<AnimatorOverrideController>("Sneakers");
    Field<Ref<AnimatorController>>(sneakers, "_controller") = base;
    const auto high = Clip("RunHigh", 1.0f, true);
    Field<std::vector<AnimatorOverrideController::Override>>(sneakers, "_overrides") = {{run, high}};
    Run(2.5f);
    animator.SetBool("Board", true);
    animator.SetLayerWeight(1, 0.5f);
    animator.Behaviours<StateWitness>().front()->secret = 7;

    animator.SetController(Ref<RuntimeAnimatorController>(sneakers));
    EXPECT_NEAR(animator.State(0).normalizedTime, 2.5f, 0.02f);  // it keeps growing
    EXPECT_TRUE(animator.GetBool("Board"));
    EXPECT_EQ(animator.LayerWeight(1), 0.5f);
    EXPECT_EQ(animator.Behaviours<StateWitness>().front()->secret, 7);
    std::vector<Animator::PlayingClip> clips;
    animator.Clips(0, clips);
    ASSERT_EQ(clips.size(), 1u);
    EXPECT_EQ(clips[0].clip, high);
    EXPECT_EQ(clips[0].weight, 1.0f);

    animator.SetController(Ref<RuntimeAnimatorController>(Runner()));
    EXPECT_FALSE(animator.GetBool("Board"));
    EXPECT_EQ(animator.Behaviours<StateWitness>().front()->secret, 0);
}

TEST_F(AnimatorTest, ClipEventsComeOnceInEachLoop) {
    Play(Runner());
    run->SetEvents({{0.5f, "Step", "right"}, {0.0f, "Step", "left"}});
    // Passes 0, 0.5, 1.0 and 1.5 s and stops well short of 2.0, so a frame more or less does not
    // change the count.
    Run(1.75f);
    std::erase_if(told, [](const std::string& line) { return !line.starts_with("step"); });
    EXPECT_EQ(told, (std::vector<std::string>{"step left", "step right", "step left", "step right"}));
    // The clip stands at 1.75, so 0.9 of this loop is reached about 0.15 s into the next run, and
    // the remaining frames go on without the figure.
    run->SetEvents({{0.9f, "End", {}}});
    Run(0.5f);  // destroys the figure, and nothing else happens
}

TEST_F(AnimatorTest, AClipThatEndsCallsItsFirstEventOnce) {
    const auto controller = Runner();
    for (const auto& clip : controller->Clips())
        if (clip->Name() == "Jump")
            clip->SetEvents({{0.0f, "Step", "off"}, {clip->Length(), "Step", "down"}});
    Animator& animator = Play(controller);
    animator.SetTrigger("Jump");
    Run(1.0f);
    std::erase_if(told, [](const std::string& line) { return !line.starts_with("step"); });
    EXPECT_EQ(told, (std::vector<std::string>{"step off", "step down"}));
}

TEST_F(AnimatorTest, AMachineSetsItsParameterBeforeItsFirstStateIsChosen) {
    auto& controller = world.CreateData<AnimatorController>("Idle");
    Field<std::vector<AnimatorParameter>>(controller, "_parameters") = {{"Choice", AnimatorParameterKind::Int},
                                                                        {"Rest", AnimatorParameterKind::Trigger}};
    AnimatorMachine idles;
    idles.name = "Idles";
    idles.states = {State("First", Clip("First", 1, true)), State("Second", Clip("Second", 1, true))};
    // Entering the machine sets Choice to 2 through its behaviour, and only then is this entry
    // looked at. In the other order the condition would not hold yet and "Second" would not be
    // picked.
    idles.entries = {{"Second", {{"Choice", AnimatorConditionMode::Equals, 2.0f}}, {}, 0.0f}};
    idles.behaviours = {std::make_shared<StateWitness>()};
    AnimatorLayer base;
    // The transition names the machine, not one of its states; the machine's entries decide where
    // it ends.
    base.machine.states = {State("Run", Clip("Run", 1, true), {{"Idles", {{"Rest"}}, {}, 0.0f}})};
    base.machine.machines = {idles};
    Field<std::vector<AnimatorLayer>>(controller, "_layers") = {base};
    Animator& animator = Play(Ref<RuntimeAnimatorController>(controller));
    Run(0.1f);
    animator.SetTrigger("Rest");
    Run(0.1f);
    EXPECT_TRUE(animator.State(0).IsName("Second"));
}

TEST_F(AnimatorTest, PosesBlendByWeightAndFallBackToRest) {
    Animator& animator = Play(Runner());
    Transform& hips = animator.GetTransform().Child(0);
    Run(0.1f);
    EXPECT_NEAR(hips.LocalPosition().x, 1.0f, 1e-4f);
    animator.SetLayerWeight(1, 0.5f);
    Run(0.05f);
    // Half of the way from 1 on the base layer to 3 on the top layer: 1 + (3 - 1) * 0.5 = 2.
    EXPECT_NEAR(hips.LocalPosition().x, 2.0f, 1e-4f);
    animator.SetEnabled(false);
    Run(0.5f);
    // Read after the pause, so the check below shows that the animator goes on from here. Making
    // up for the half second would give 0.6 more instead of 0.1.
    const double stands = animator.State(0).normalizedTime;
    animator.SetEnabled(true);
    Run(0.1f);
    EXPECT_NEAR(animator.State(0).normalizedTime, stands + 0.1f, 0.02f);
}

TEST_F(AnimatorTest, ALoopMovesAsSmoothlyAfterAWeek) {
    Animator& animator = Play(Runner());
    // At 600,000 a float moves in steps of 1/16, and a frame of 1/144 would be lost in it, so the
    // time must be kept as a double all the way.
    animator.Play("Run", 0, 600'000.0);
    world.Step(1.0f / 144.0f);
    EXPECT_NEAR(animator.State(0).normalizedTime, 600'000.0 + 1.0 / 144.0, 1e-6);
}

TEST_F(AnimatorTest, PlayingThePresentStateOnlyMovesItsTime) {
    Animator& animator = Play(Runner());
    Run(0.1f);
    told.clear();
    // Run is playing already, so its time is moved without an exit or an enter. The unknown name
    // in the next line changes nothing at all.
    animator.Play("Run", 0, 0.5f);
    animator.Play("Nowhere", 0, 0.5f);
    Run(0.02f);
    EXPECT_EQ(told, std::vector<std::string>());
    EXPECT_NEAR(animator.State(0).normalizedTime, 0.5f, 0.03f);
    animator.Play("Jump");
    // The state has changed as soon as Play returns, before the world takes a step.
    EXPECT_TRUE(animator.State(0).IsName("Jump"));
    Run(0.02f);
    // Play tells the exit before the enter. A transition does it the other way round, even with a
    // blend of 0, as the first test shows for Roll and Run.
    EXPECT_EQ(told, (std::vector<std::string>{"Run exit", "Jump enter"}));
}

TEST_F(AnimatorTest, ACallbackMayExchangeTheController) {
    Animator& animator = Play(Runner());
    const auto other = Runner();
    // Set after Play, so the enter must come with the first step and not with SetController. The
    // controller is exchanged while one of its own behaviours is being called, and the new one has
    // the same kind of behaviour, so the hook may be reached again with that controller in place.
    StateWitness::onEnter = [&](Animator& self) { self.SetController(Ref<RuntimeAnimatorController>(other)); };
    Run(0.1f);
    EXPECT_EQ(animator.Controller(), Ref<RuntimeAnimatorController>(other));
}

}  // namespace
}  // namespace Engine
