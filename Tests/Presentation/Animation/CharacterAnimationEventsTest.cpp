/*
 * Checks that moments set on a clip are told to a listener in order and once in each loop,
 * whatever the length of the frames. Moments builds an animator with one looping or single clip
 * and a witness that joins the names it hears into a string. The tests advance the animator by
 * chosen steps and compare that string, so both a wrong order and a repetition show.
 */
#include "Presentation/Animation/CharacterAnimationEvents.h"

#include "Engine/Content/ContentStore.h"
#include "Tests/Allocations.h"
#include "Tests/TestWorld.h"

namespace QARVO::Dunrail {
namespace {

/// Writes down what it hears.
class MomentWitness final : public Engine::Component, public ICharacterAnimationEventListener {
public:
    void OnEventTriggered(const Engine::Ref<CharacterAnimationEventType>& type) override { heard += type->Name(); }
    std::string heard;
};
void Describe(Engine::TypeBuilder<MomentWitness>& type) { type.Base<Engine::Component>(); }
// Registers the type before any test runs, so that it can be spawned like the game's own
// components.
const Engine::Described<MomentWitness> momentWitness;

/// A clip of one second that loops, with moments in it, at a frame rate that each test chooses.
struct Moments : TestWorld {
    // The events are a JSON list and go unchanged into the controller. The clip is added first
    // because the state names it.
    explicit Moments(const std::string& events, bool loops = true) {
        Engine::AnimationClip& clip = CreateData<Engine::AnimationClip>("Wave");
        clip.SetData({1.0f, 30.0f, loops, {}});
        Engine::ContentStore::Current().Add(clip);
        Engine::ContentStore::Current().Load(
            R"([{"type": "CharacterAnimationEventType", "name": "A"}, {"type": "CharacterAnimationEventType", "name": "B"},
                {"type": "AnimatorController", "name": "C", "_layers": [{"name": "Base", "machine": {"states": [
                    {"name": "Wave", "clip": "Wave", "behaviours": [{"type": "CharacterAnimationEventTrigger",
                     "_eventsByClip": [{"Clip": "Wave", "Events": )" +
                events + "}]}]}]}}]}]",
            "Moments");
        Animator = &CreateObject("Figure").AddComponent<Engine::Animator>();
        Animator->SetController(FindData<Engine::AnimatorController>("C"));
        Listener = &Spawn<MomentWitness>("Listener");
        Animator->Behaviours<CharacterAnimationEventTrigger>()[0]->SetListener(Listener);
    }
    // Moves only the animator, by exactly the given steps. The witness is emptied on return, so a
    // second call tells only what is new.
    std::string After(std::initializer_list<float> steps) {
        for (const float seconds : steps)
            Animator->Advance(seconds);
        return std::exchange(Listener->heard, "");
    }
    Engine::Animator* Animator = nullptr;
    MomentWitness* Listener = nullptr;
};

TEST(CharacterAnimationEvents, EachMomentIsToldOnceInEachLoopHoweverLongAFrameIs) {
    // Listed with the later one first, so the expected "AB" also proves that time decides the
    // order.
    const char* const two = R"([{"Time": 0.8, "EventType": "B"}, {"Time": 0.2, "EventType": "A"}])";
    EXPECT_EQ(Moments(two).After({0.1f, 0.2f, 0.3f, 0.3f}), "AB");
    EXPECT_EQ(Moments(two).After({0.1f, 0.8f}), "AB");
    // The steps end at 0.9, 1.25 and 1.85: the first passes A and B, the second A of the next
    // loop, the third its B.
    EXPECT_EQ(Moments(two).After({0.9f, 0.35f, 0.6f}), "ABAB");
    EXPECT_EQ(Moments(two).After({0.7f, 0.4f}), "AB") << "B lies between the last frame of a loop and its end";
    // Without a loop nothing comes again once the end is reached, however long it goes on.
    EXPECT_EQ(Moments(two, false).After({0.9f, 0.5f, 0.5f}), "AB");
    EXPECT_EQ(Moments(two, false).After({1.2f}), "AB") << "a clip shorter than a frame";

    const char* const start = R"([{"Time": 0, "EventType": "A"}])";
    // The steps end at 0.1, 0.6, 1.1, 1.6 and 2.1, so the start of a loop is met three times.
    EXPECT_EQ(Moments(start).After({0.1f, 0.5f, 0.5f, 0.5f, 0.5f}), "AAA");
    // Of two moments at the same time only the one listed first is told.
    EXPECT_EQ(Moments(R"([{"Time": 0.5, "EventType": "A"}, {"Time": 0.5, "EventType": "B"}])").After({0.6f}), "A");
}

TEST(CharacterAnimationEvents, AStateThatGoesOnTakesNoMemory) {
    Moments moments("[]");
    // Two steps go ahead of the count, so that memory taken once at the start is not held against
    // the hundred that follow.
    moments.After({0.1f, 0.1f});
    const long before = AllocationCount();
    for (int i = 0; i < 100; ++i)
        moments.Animator->Advance(0.1f);
    EXPECT_EQ(AllocationCount(), before);
}

TEST(CharacterAnimationEvents, AListenerThatIsGoneHearsNothing) {
    Moments moments(R"([{"Time": 0.5, "EventType": "A"}])");
    // The moment at 0.5 is passed right after the listener is destroyed. Nothing is compared: the
    // test passes if telling it does no harm.
    Engine::Destroy(moments.Listener->Object());
    moments.Animator->Advance(0.7f);
    moments.Run(0.1f);
}

}  // namespace
}  // namespace QARVO::Dunrail
