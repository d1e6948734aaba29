/*
 * Pins down the rules of the object world: references, hooks and their order, failures, copies,
 * events, routines and type descriptions. Test components tell their hooks to one shared story,
 * which the fixture clears before a case begins. A case then changes objects, steps the world
 * frame by frame, and compares the story or a counter. Components that live in a world here are
 * first described by a Describe function and a static Described object.
 */
#include "Engine/PerWorld.h"
#include "Foundation/Events/EventChannel.h"
#include "Tests/Engine/Gate.h"
#include "Tests/ErrorLog.h"

#include <gtest/gtest.h>

#include <set>
#include <thread>

namespace Engine {
namespace {

// Entries read like "w.created". Just the Spine fixture clears the list, so a case that compares
// the story has to be built on it.
std::vector<std::string> story;
void Tell(const Component& teller, const char* what) { story.push_back(teller.Name() + "." + what); }

class Witness : public Component {
public:
    Event<int> Struck;
    void Strike(int value) { heard = value; }
    void Hide() { Object().SetActive(false); }
    int heard = 0;

protected:
    void OnCreated() override { Tell(*this, "created"); }
    void OnEnabled() override { Tell(*this, "enabled"); }
    void OnReady() override { Tell(*this, "start"); }
    void OnUpdate() override { Tell(*this, "update"); }
    void OnLateUpdate() override { Tell(*this, "late"); }
    void OnDisabled() override { Tell(*this, "disabled"); }
    void OnRemoved() override { Tell(*this, "destroyed"); }
};
// Wired events look an operation up by the text given here, so "Strike" has to match what the
// wired case asks for.
void Describe(TypeBuilder<Witness>& type) {
    type.Base<Component>()
        .Field<&Witness::Struck>()
        .Operation("Strike", &Witness::Strike)
        .Operation("Hide", &Witness::Hide);
}
const Described<Witness> witness;

/// Adds a witness from its update, fails in every third one and destroys itself in the fifth.
class Troubled final : public Component {
protected:
    void OnUpdate() override {
        // The counter is static and outlives the component, so it can still be read after the
        // fifth update. The fixture sets it back to 0.
        ++updates;
        if (updates == 1)
            World::Current().CreateObject("made").AddComponent<Witness>();
        if (updates == 3)
            throw std::runtime_error("third");
        if (updates == 5) {
            World::Current().Destroy(Object());
            // Reading the name after Destroy shows that an object stays whole until the hook that
            // ended it has returned.
            afterEnd = Name();
        }
    }

public:
    static inline int updates = 0;
    static inline std::string afterEnd;
};
void Describe(TypeBuilder<Troubled>& type) { type.Base<Component>(); }
const Described<Troubled> troubled;

class Quiet final : public Component {};
void Describe(TypeBuilder<Quiet>& type) { type.Base<Component>(); }
const Described<Quiet> quiet;

struct Spine : testing::Test {
    Spine() {
        story.clear();
        Troubled::updates = 0;
    }
    // Declared before the world and so destroyed after it: the log is still there while the world
    // is taken down.
    ErrorLog errors;
    World world;
};

TEST_F(Spine, ARefReadsNoneAfterDeathAndStaysEqualToItself) {
    SceneObject& object = world.CreateObject("a");
    const Ref<SceneObject> ref(object);
    const Ref<SceneObject> other(ref);
    world.Destroy(object);
    // A new object might take the dead one's place in memory. The old reference must neither come
    // alive through it nor equal it.
    SceneObject& successor = world.CreateObject("b");
    EXPECT_FALSE(ref);
    EXPECT_EQ(ref, other);
    EXPECT_NE(ref, Ref<SceneObject>(successor));
    EXPECT_THROW(ref->Name(), std::runtime_error);
}

TEST_F(Spine, HooksOfOneLife) {
    SceneObject& object = world.CreateObject("w");
    object.AddComponent<Witness>();
    world.Step(0.01f);
    object.SetActive(false);
    object.SetActive(true);
    // Destroy disables at once, while OnRemoved waits for the step. Being hidden and shown again
    // before that brings no second start, and the dead object gets no more updates.
    world.Destroy(object);
    world.Step(0.01f);
    EXPECT_EQ(story, (std::vector<std::string>{"w.created", "w.enabled", "w.start", "w.update", "w.late", "w.disabled",
                                               "w.enabled", "w.disabled", "w.destroyed"}));
}

TEST_F(Spine, WhatAnUpdateMakesStartsInThatFrameAndUpdatesInTheNext) {
    world.CreateObject("t").AddComponent<Troubled>();
    world.Step(0.01f);
    // The new witness is started and gets its late update in this frame, but no update. That comes
    // as the fifth entry, at index 4, in the frame after.
    EXPECT_EQ(story, (std::vector<std::string>{"made.created", "made.enabled", "made.start", "made.late"}));
    world.Step(0.01f);
    EXPECT_EQ(story.at(4), "made.update");
}

TEST_F(Spine, AFailureStopsNobodyElseAndSelfDestructionFinishes) {
    world.CreateObject("t").AddComponent<Troubled>();
    for (int i = 0; i < 7; ++i)
        world.Step(0.01f);
    // The message names class, hook, object and error. The throw in the third update doesn't keep
    // the fourth and fifth from coming, and the last two of the seven steps find nobody to update.
    errors.Expect("Engine.(anonymous namespace).Troubled::OnUpdate of \"t\": third");
    EXPECT_EQ(Troubled::updates, 5);
    EXPECT_EQ(Troubled::afterEnd, "t");
}

TEST_F(Spine, AConditionThatFailsEndsItsRoutineAlone) {
    // The condition is passed as an argument and not captured. Arguments are kept in the
    // coroutine's frame, while captures would die with the temporary lambda at the first wait.
    const auto waitFor = [&](bool (*condition)()) {
        return Start(world.CreateObject("r").AddComponent<Quiet>(),
                     [](auto isOver) -> Routine { co_await Until(isOver); }(condition));
    };
    const auto failing = waitFor([]() -> bool { throw std::runtime_error("never"); });
    const auto waiting = waitFor([] { return false; });
    for (int i = 0; i < 3; ++i)
        world.Step(0.01f);
    errors.Expect("routine of \"r\": never");
    EXPECT_FALSE(failing.IsRunning());
    EXPECT_TRUE(waiting.IsRunning());
}

TEST_F(Spine, TheFrameForgetsClassesWithoutUpdate) {
    world.CreateObject("q").AddComponent<Quiet>();
    world.Step(0.01f);
    // Quiet doesn't override OnUpdate, and one frame is enough for its type to say so. Troubled
    // overrides it and keeps its flag.
    EXPECT_FALSE(Types::Of<Quiet>().hasUpdate);
    EXPECT_TRUE(Types::Of<Troubled>().hasUpdate);
}

TEST_F(Spine, ACopyRefersToItsOwnPartsAndSharesTheRest) {
    using QARVO::Common::EventChannel;
    using QARVO::Dunrail::Gate;
    auto& opened = world.CreateData<EventChannel>("GateOpened");
    SceneObject& gates = world.CreateTemplate("Gates");
    auto& first = gates.AddComponent<Gate>();
    auto& second = gates.AddComponent<Gate>();
    const TypeInfo& type = Types::Of<Gate>();
    // Writes a field through its description: the address of the component plus the field's
    // offset, with the setter of the field's type.
    const auto set = [&](Gate& gate, std::string_view field, const Value& value) {
        const FieldInfo* info = type.FindField(field);
        info->type->set(reinterpret_cast<std::byte*>(&gate) + info->offset, value);
    };
    set(first, "_next", Ref<Gate>(second));
    set(first, "_opened", Ref<EventChannel>(opened));
    set(first, "_reach", 7.0f);

    const SceneObject& copy = Copy(gates);

    // Starts from a Component, so the offset fits just as long as that base lies at the very
    // beginning of the class. The case about descriptions below sees to that.
    const auto get = [&](const Component& gate, std::string_view field) -> const void* {
        return reinterpret_cast<const std::byte*>(&gate) + type.FindField(field)->offset;
    };
    const Component& copied = *copy.Components()[0];
    EXPECT_EQ(copy.Name(), "Gates(Clone)");
    // In the template the first gate points to the second. The copy must point to its own second
    // gate, while the channel outside the template is shared by both.
    EXPECT_EQ(static_cast<const Ref<Gate>*>(get(copied, "_next"))->Get(), copy.Components()[1].get());
    EXPECT_EQ(static_cast<const Ref<EventChannel>*>(get(copied, "_opened"))->Get(), &opened);
    EXPECT_EQ(*static_cast<const float*>(get(copied, "_reach")), 7.0f);
    EXPECT_EQ(type.name, "QARVO.Dunrail.Gate");
    EXPECT_EQ(Types::Of<QARVO::Common::EventChannelInt>().base->FindOperation("Raise")->name, "Raise");
}

TEST_F(Spine, ARebuiltListenerIsFoundAndADeadOneIsNotCalled) {
    Event<int> event;
    SceneObject& object = world.CreateObject("a");
    auto& one = object.AddComponent<Witness>();
    event.Add({&one, &Witness::Strike});
    event.Add({&one, &Witness::Strike});
    // Listeners are equal if owner and method are, so one built on the spot finds the one added
    // before. Remove takes away one of the two equal ones, so the 3 still arrives and, after the
    // next Remove, the 4 doesn't.
    event.Remove({&one, &Witness::Strike});
    event.Raise(3);
    EXPECT_EQ(one.heard, 3);
    event.Remove({&one, &Witness::Strike});
    event.Raise(4);
    EXPECT_EQ(one.heard, 3);
    int count = 0;
    // A lambda gets an owner as well. That is what silences it after the object's death below,
    // though nobody removes it.
    event.Add({&one, [&count](int) { ++count; }});
    event.Add({&one, &Witness::Hide});
    event.Raise(5);
    EXPECT_EQ(count, 1);
    EXPECT_FALSE(object.IsActive());
    world.Destroy(object);
    event.Raise(6);
    EXPECT_EQ(count, 1);
}

TEST_F(Spine, ASubscriptionEndsWithItsToken) {
    Event<int> event;
    auto& one = world.CreateObject("a").AddComponent<Witness>();
    {
        // The token removes the listener at the closing brace, so it has to be kept for as long as
        // calls are wanted.
        const Subscription subscription = event.Subscribe({&one, &Witness::Strike});
        event.Raise(3);
    }
    event.Raise(4);
    EXPECT_EQ(one.heard, 3);
}

TEST_F(Spine, AWiredOperationTakesTheArgumentOrItsConstant) {
    auto& one = world.CreateObject("a").AddComponent<Witness>();
    Event<int> event;
    event.Wired.Add(one, "Strike");
    event.Raise(7);
    EXPECT_EQ(one.heard, 7);
    // Both wirings are called in the order in which they were added: the first passes the 7 on,
    // and the second puts its constant 9 over it.
    event.Wired.Add(one, "Strike", 9);
    event.Raise(7);
    EXPECT_EQ(one.heard, 9);
}

TEST_F(Spine, TwoThreadsAddAThousandListenersEachWhileAThirdReadsThem) {
    Listeners<int> listeners;
    auto& one = world.CreateObject("a").AddComponent<Witness>();
    const auto add = [&] {
        for (int i = 0; i < 1000; ++i)
            listeners.Add({&one, &Witness::Strike});
    };
    std::thread a(add), b(add);
    // Reads until both threads have added their 1000. What is seen at first may be any part of
    // that, so the loop checks that a list holds together and not how fast it grows.
    for (std::size_t seen = 0; seen < 2000;) {
        const auto now = listeners.Now();
        seen = now.Size();
        for (std::size_t i = 0; i < seen; ++i)
            ASSERT_TRUE(now.HasLivingOwner(i));
        // What Now returned must keep its size while others add, or the loop above could run into
        // entries that are half made.
        ASSERT_EQ(now.Size(), seen);
    }
    a.join();
    b.join();
    EXPECT_EQ(listeners.Now().Size(), 2000u);
}

// The first part runs within Start, so steps is 1 at once, 3 after one wait and 4 after the
// second. With its own host as the victim it still reaches 3, then doesn't wake from the second
// wait. The counter is reached through a pointer and must outlive the routine.
Routine Count(int* steps, Component* victim) {
    ++*steps;
    co_await NextFrame();
    ++*steps;
    if (victim)
        World::Current().Destroy(*victim);
    ++*steps;
    co_await NextFrame();
    ++*steps;
}
Routine Outer(int* steps) {
    co_await Count(steps, nullptr);
    *steps += 100;
}
/// Waits twice, and says what it finds done.
Routine Watch(std::string* seen, Wait wait) {
    // The last entry of the story tells at which moment of the frame the routine was woken. The
    // wait is taken by value, so it lives in the routine's frame and can be used twice.
    for (int i = 0; i < 2; ++i) {
        co_await wait;
        *seen += story.empty() ? "nothing " : story.back() + " ";
    }
}

TEST_F(Spine, ARoutineSeesWhatItsMomentOfTheFrameHasBrought) {
    auto& host = world.CreateObject("a").AddComponent<Witness>();
    struct Case {
        Wait wait;
        const char* after[3];  // what it has seen after each frame
    };
    // NextFrame wakes after the updates, EndOfFrame after the late ones. Seconds(0.015f) isn't
    // over at 0.01 but is at 0.02; its second wait starts there and has come to just 0.01 in the
    // third frame, so one entry remains.
    for (const Case& each : {Case{NextFrame(), {"a.update ", "a.update a.update ", "a.update a.update "}},
                             Case{EndOfFrame(), {"a.late ", "a.late a.late ", "a.late a.late "}},
                             Case{Seconds(0.015f), {"", "a.update ", "a.update "}}}) {
        std::string seen;
        world.Step(0.01f);
        Start(host, Watch(&seen, each.wait));
        for (const char* expected : each.after) {
            world.Step(0.01f);
            EXPECT_EQ(seen, expected);
        }
        // The routine writes through a pointer to seen, which ends with this round. In the case
        // with seconds it would still be waiting.
        StopAll(host);
    }
}

TEST_F(Spine, ARoutineEndsWithTheSightOfItsObjectNotWithItsComponent) {
    auto& host = world.CreateObject("a").AddComponent<Witness>();
    std::string seen;
    const RoutineHandle handle = Start(host, Watch(&seen, NextFrame()));
    // A disabled component keeps its routines running. Hiding the object ends them at once,
    // without a step, and a routine started on a hidden object doesn't run and is reported.
    host.SetEnabled(false);
    world.Step(0.01f);
    EXPECT_TRUE(handle.IsRunning());
    host.Object().SetActive(false);
    EXPECT_FALSE(handle.IsRunning());
    EXPECT_FALSE(Start(host, Watch(&seen, NextFrame())).IsRunning());
    errors.Expect("which is not active");
}

Routine Fails() {
    co_await NextFrame();
    throw std::runtime_error("routine");
}

TEST_F(Spine, ARoutineMayDestroyItsHostAndEndsAtItsNextWait) {
    auto& host = world.CreateObject("a").AddComponent<Witness>();
    int steps = 0;
    const RoutineHandle handle = Start(host, Count(&steps, &host));
    EXPECT_EQ(steps, 1);
    for (int i = 0; i < 4; ++i)
        world.Step(0.01f);
    // 1 from Start, then 2 and 3 around the destruction of the host. A 4 would mean that the
    // routine went on after its next wait.
    EXPECT_EQ(steps, 3);
    EXPECT_FALSE(handle.IsRunning());
}

TEST_F(Spine, AnOuterRoutineGoesOnInTheStepInWhichTheInnerOneEnds) {
    auto& host = world.CreateObject("a").AddComponent<Witness>();
    int steps = 0;
    Start(host, Outer(&steps));
    world.Step(0.01f);
    // The inner routine brings 1 at Start and 3 after this frame. The next frame brings its 4 and,
    // without waiting for another, the outer one's 100.
    EXPECT_EQ(steps, 3);
    world.Step(0.01f);
    EXPECT_EQ(steps, 104);
}

/// Starts a routine at its end.
struct LastWord {
    Component& host;
    int& steps;
    // Runs when the last owner of the condition lets go, that is in the middle of taking an ended
    // routine down. The host's routines thus grow while others are being cleared away.
    ~LastWord() { Start(host, Count(&steps, nullptr)); }
};

TEST_F(Spine, WhatAnEndedRoutineWaitedForMayStartOthersWhenItGoes) {
    auto& host = world.CreateObject("a").AddComponent<Witness>();
    int steps = 0;
    std::string seen;
    for (int i = 0; i < 3; ++i)
        Start(host, Watch(&seen, Until([word = std::make_shared<LastWord>(host, steps)] { return false; })));
    StopAll(host);
    world.Step(0.01f);
    // A 3 means that the stopped routines were let go during this step: three new ones have done
    // their first part. Had it happened in StopAll, this step would have brought them to 9. Each
    // ends at 4, 12 in all.
    EXPECT_EQ(steps, 3);
    for (int i = 0; i < 4; ++i)
        world.Step(0.01f);
    EXPECT_EQ(steps, 12);
}

TEST_F(Spine, StepAfterAFailureReportsTheEnd) {
    // No host runs this one; it is stepped by hand. The first step reaches the wait, the second
    // throws to the caller, and the third says that it is over and doesn't resume it.
    Routine routine = Fails();
    EXPECT_TRUE(routine.Step());
    EXPECT_THROW(routine.Step(), std::runtime_error);
    EXPECT_FALSE(routine.Step());
}

/// Something that a mirrored chunk turns round.
struct IMirrored {
    virtual ~IMirrored() = default;
    virtual int Mirror() = 0;
};
class Listening : public Component {
public:
    void Hear(int) { ++heard; }
    void Forget(Event<int>& event) { event.Remove({this, &Listening::Hear}); }
    int heard = 0;
};
class Ramp final : public Listening, public IMirrored {
public:
    int Mirror() override { return ++mirrored; }
    // Hear is inherited, so &Ramp::Hear is a pointer to a member of Listening, and the owner is
    // given as a Ramp. Forget builds its listener from the base class, and the two must still be
    // equal.
    void Listen(Event<int>& event) { event.Add({this, &Ramp::Hear}); }
    int mirrored = 0;
    static inline Ref<Ramp> kept;
    static inline bool sameInItsDestroyedHook = false;

protected:
    // The component already counts as dead here: kept reads as none, yet equals a reference made
    // from this, as both name the same component.
    void OnRemoved() override { sameInItsDestroyedHook = kept == Ref<Ramp>(this) && !kept; }
};
void Describe(TypeBuilder<Listening>& type) { type.Base<Component>().Operation("Hear", &Listening::Hear); }
void Describe(TypeBuilder<Ramp>& type) { type.Base<Listening>(); }
const Described<Listening> listening;
const Described<Ramp> ramp;

TEST_F(Spine, ARefMayNameAnInterface) {
    SceneObject& object = world.CreateObject("a");
    auto& one = object.AddComponent<Ramp>();
    // The interface is the second base, so its address isn't that of the component. The reference
    // must still notice when the component dies.
    const Ref<IMirrored> mirrored = object.Find<IMirrored>();
    EXPECT_EQ(mirrored->Mirror(), 1);
    Ramp::kept = one;
    world.Destroy(object);
    EXPECT_FALSE(mirrored);
    world.Step(0.01f);
    EXPECT_TRUE(Ramp::sameInItsDestroyedHook);
}

TEST_F(Spine, ABaseClassRemovesWhatADerivedClassAdded) {
    Event<int> event;
    auto& one = world.CreateObject("a").AddComponent<Ramp>();
    one.Listen(event);
    event.Raise(1);
    one.Forget(event);
    event.Raise(1);
    EXPECT_EQ(one.heard, 1);
}

TEST(Statics, AreFreshInEveryWorld) {
    // One static for the whole program, but its content belongs to the world of the moment. The 1
    // goes with the first world at the closing brace, and the second finds an empty list.
    static PerWorld<std::vector<int>> pools;
    {
        World world;
        pools->push_back(1);
        EXPECT_EQ(pools->size(), 1u);
    }
    World world;
    EXPECT_TRUE(pools->empty());
}

struct Disordered : Component {
    int a = 0, b = 0;
};
// Names b before a, against the order in which they are declared. The builder itself accepts the
// class and refuses while the fields are added.
void Describe(TypeBuilder<Disordered>& type) { type.Base<Component>().Field<&Disordered::b>().Field<&Disordered::a>(); }
// With the interface in front, Component doesn't lie at the start, and offsets added to a
// Component pointer would miss. The builder's constructor throws before a field is named.
struct InterfaceFirst : IMirrored, Component {
    int Mirror() override { return 0; }
};

TEST(Description, RefusesWhatWouldLieAboutOffsetsAndOrder) {
    TypeInfo info;
    TypeBuilder<Disordered> disordered(info);
    EXPECT_THROW(Describe(disordered), std::logic_error);
    TypeInfo other;
    EXPECT_THROW(TypeBuilder<InterfaceFirst>{other}, std::logic_error);
}

/// Hides its object as soon as it exists.
class Shy final : public Component {
protected:
    void OnCreated() override {
        Tell(*this, "created");
        // This happens before OnEnabled would be called, so whoever adds the component has to look
        // at the object's state again after OnCreated.
        Object().SetActive(false);
    }
    void OnEnabled() override { Tell(*this, "enabled"); }
    void OnReady() override { Tell(*this, "start"); }
    void OnDisabled() override { Tell(*this, "disabled"); }
};
void Describe(TypeBuilder<Shy>& type) { type.Base<Component>(); }
const Described<Shy> shy;

TEST_F(Spine, AComponentThatHidesItselfWaitsForTheRestOfItsHooks) {
    SceneObject& object = world.CreateObject("s");
    object.AddComponent<Shy>();
    world.Step(0.01f);
    // No "disabled" either: what was not enabled has nothing to end. Start waits as well, until
    // the object is shown.
    EXPECT_EQ(story, std::vector<std::string>{"s.created"});
    object.SetActive(true);
    world.Step(0.01f);
    EXPECT_EQ(story, (std::vector<std::string>{"s.created", "s.enabled", "s.start"}));
}

/// Ends itself, or shows its object again, when it is hidden.
class Stubborn final : public Component {
public:
    bool endsItself = false;

protected:
    void OnEnabled() override { Tell(*this, "enabled"); }
    void OnDisabled() override {
        Tell(*this, "disabled");
        // This hook is called from within Destroy, so the call below asks for an end that is
        // already under way. It must not run the hooks a second time.
        if (endsItself)
            Destroy(*this);
        else
            Object().SetActive(true);
    }
    void OnRemoved() override { Tell(*this, "removed"); }
};
void Describe(TypeBuilder<Stubborn>& type) { type.Base<Component>(); }
const Described<Stubborn> stubborn;

TEST_F(Spine, NobodyEscapesHisEndInItsHooks) {
    auto& loyal = CreateObject("a").AddComponent<Stubborn>();
    loyal.endsItself = true;
    Destroy(loyal);
    SceneObject& object = CreateObject("b");
    object.AddComponent<Stubborn>();
    Destroy(object);
    world.Step(0.01f);
    // Showing the object again brings no second "b.enabled", and ending twice no second
    // "a.disabled". Both are disabled at once; the removals follow in the step, in the order of
    // the calls to Destroy.
    EXPECT_EQ(story, (std::vector<std::string>{"a.enabled", "a.disabled", "b.enabled", "b.disabled", "a.removed",
                                               "b.removed"}));
}

TEST_F(Spine, ATemplateOfThreeLevelsIsCopiedActiveAndHidden) {
    SceneObject& root = world.CreateTemplate("1");
    SceneObject& middle = world.CreateTemplate("2");
    SceneObject& leaf = world.CreateTemplate("3");
    middle.GetTransform().SetParent(&root.GetTransform(), false);
    leaf.GetTransform().SetParent(&middle.GetTransform(), false);
    for (SceneObject* object : {&root, &middle, &leaf})
        object->AddComponent<Witness>();
    // Components on a template get no hooks; those begin with a copy.
    EXPECT_TRUE(story.empty());
    Copy(root);
    // Goes from the root down, with created and enabled together for each object. The root alone
    // gets "(Clone)" added to its name.
    EXPECT_EQ(story, (std::vector<std::string>{"1(Clone).created", "1(Clone).enabled", "2.created", "2.enabled",
                                               "3.created", "3.enabled"}));
    story.clear();
    SceneObject& hidden = world.CreateObject("hidden");
    hidden.SetActive(false);
    // Under a hidden parent not even OnCreated is called. Showing the parent makes up for it:
    // three objects with two hooks each are 6 entries.
    Copy(root, &hidden.GetTransform());
    EXPECT_TRUE(story.empty());
    hidden.SetActive(true);
    EXPECT_EQ(story.size(), 6u);
}

TEST_F(Spine, AListenerMayDestroyTheHolderOfTheEvent) {
    SceneObject& holder = world.CreateObject("h");
    auto& one = holder.AddComponent<Witness>();
    auto& other = world.CreateObject("o").AddComponent<Witness>();
    auto event = std::make_unique<Event<int>>();
    event->Add({&other, [&](int) {
                    // Destroys the event in the middle of its own Raise, along with the place
                    // where this lambda was stored. Raise has to hold on to the listeners itself
                    // until it is through.
                    event.reset();
                    world.Destroy(holder);
                }});
    event->Add({&one, &Witness::Strike});
    event->Add({&other, &Witness::Strike});
    event->Raise(5);
    // The holder died before its turn and is passed over, while the listener after it still gets
    // the 5.
    EXPECT_EQ(one.heard, 0);
    EXPECT_EQ(other.heard, 5);
}

}  // namespace
}  // namespace Engine
