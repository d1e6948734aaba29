/*
 * Checks two behaviours that sit on animator states: one raises an event at a set time, the other
 * picks an animation and writes its index to a parameter. Make builds clips, event channel and
 * controller from JSON around the behaviour that a test passes in. The tests then move time on or
 * call the behaviour directly, and look at the number of events or at the parameter.
 */
#include "Engine/Content/ContentStore.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Random/QarvoRandom.h"
#include "Presentation/Animation/AnimationSelectors.h"
#include "Tests/TestWorld.h"

using namespace Engine;
using namespace QARVO::Dunrail;

namespace {

/// An animator with a state "Play" of one second on each of its two layers, the second without weight.
class AnimatorBehaviours : public testing::Test {
protected:
    // The text is put unchanged into the list of behaviours of "Play", so it has to be a JSON
    // object, or several with commas between. Call it once for each test, since it creates its
    // data under fixed names.
    Animator& Make(const std::string& behaviour) {
        AnimationClip& clip = world.CreateData<AnimationClip>("Play");
        clip.SetData({1.0f, 30.0f, false, {}});
        world.CreateData<AnimationClip>("Other").SetData({1.0f, 30.0f, false, {}});
        const std::string state =
            R"({"states": [{"name": "Play", "clip": "Play", "behaviours": [)" + behaviour + R"(]}, {"name": "Rest"}]})";
        // The clips have to be in the store before the controller is loaded, because its states
        // refer to them by name.
        ContentStore::Current().Add(clip);
        ContentStore::Current().Add(*world.FindData<AnimationClip>("Other"));
        ContentStore::Current().Load(
            R"([{"type": "EventChannel", "name": "Done"},
                {"type": "AnimatorController", "name": "C", "_parameters": [
                     {"name": "Go", "kind": "Trigger"}, {"name": "Pick", "kind": "Float"}, {"name": "Flag", "kind": "Bool"}],
                 "_layers": [{"name": "Base", "machine": )" +
                state + R"(},
                             {"name": "Over", "weight": 0, "machine": )" +
                state + "}]}]",
            "Test");
        done = world.FindData<QARVO::Common::EventChannel>("Done");
        done->AddListener({done.Get(), [this] { ++raised; }});
        Animator& animator = CreateObject("Figure").AddComponent<Animator>();
        animator.SetController(world.FindData<AnimatorController>("C"));
        return animator;
    }

    TestWorld world;
    Ref<QARVO::Common::EventChannel> done;
    int raised = 0;
};

TEST_F(AnimatorBehaviours, ATimeEventComesOnceForEachPlayOfItsState) {
    Animator& animator = Make(R"({"type": "AnimatorStateTimeEvent", "_eventChannel": "Done", "_triggerTime": 0.5})");
    world.Run(0.4f);
    EXPECT_EQ(raised, 0);
    // Now 1.2 seconds have passed, beyond both the trigger at 0.5 and the end of the clip. The
    // layer without weight has the same behaviour and would make it 2 if it told as well.
    world.Run(0.8f);
    EXPECT_EQ(raised, 1) << "not again on the layer without weight";

    animator.Play("Play", 0);
    world.Run(0.3f);
    // Only 0.3 of the 0.5 seconds have passed here, so the second event comes from leaving the
    // state and not from the time.
    animator.Play("Rest", 0);  // cut short: it still tells of itself
    world.Run(0.1f);
    EXPECT_EQ(raised, 2);
}

TEST_F(AnimatorBehaviours, ASelectorChoosesAmongWhatIsAllowed) {
    Animator& animator = Make(R"({"type": "ConstrainedAnimationSelector", "_selectionParameter": "Pick",
                                  "_animations": ["Other", "Play"], "_state": "Play"})");
    auto& selector = *animator.Behaviours<ConstrainedAnimationSelector>()[0];
    // The draw cannot change the results below, as no case leaves more than one animation to
    // choose from.
    selector.SetRandom(std::make_shared<QarvoRandom>());

    struct Allowed final : IAnimationConstraintProvider {
        std::vector<std::string> animations;
        std::vector<AnimationConstraint> constraints;
        const std::vector<std::string>& Animations() const override { return animations; }
        std::vector<AnimationConstraint> Constraints() const override { return constraints; }
    } allowed;
    // The parameter is the place in "_animations": "Play" is 1. An unknown name gives -1, and
    // having nothing to choose gives 0. The third case follows the -1, so its 0 has to be written
    // and cannot be left over.
    const struct {
        std::vector<AnimationConstraint> constraints;
        float parameter;
    } cases[] = {{{{"Play", 3}, {"Other", 0}}, 1.0f}, {{{"Missing", 1}}, -1.0f}, {{}, 0.0f}, {{{"Play", 0}}, 0.0f}};
    for (const auto& each : cases) {
        allowed.constraints = each.constraints;
        selector.UpdateAnimationConstraints(&allowed);
        selector.SetParameter(animator);
        EXPECT_EQ(animator.GetFloat("Pick"), each.parameter);
    }
}

}  // namespace
