/*
 * Checks how happenings on an object, such as being enabled, playing a clip or being touched,
 * reach the listeners that designers wire up. Wire builds a trigger as a scene file would, and its
 * callback adds the name of the subtype to told. A test then makes something happen and compares
 * told, which shows the order as well as the number of calls. The last tests go without triggers
 * and call an invoker, a handler or an event directly.
 */
#include "Components/Events/AnimationEventInvoker.h"
#include "Components/Events/AnimationEvents/AnimationEventsHandler.h"
#include "Components/Events/CountableEvent.h"
#include "Components/Events/EventTrigger.h"
#include "Tests/TestWorld.h"

#include "Engine/Animation/ClipPlayer.h"

namespace QARVO::Components::Events {
namespace {

struct Triggers : testing::Test {
    /// A trigger on the object whose firing is told.
    template <class Type, class Subtype>
    void Wire(Engine::SceneObject& object, Subtype subtype, bool firesAtOnce = false,
              Engine::Ref<Engine::SceneObject> target = {}) {
        auto& type = world.Data<Type>("type", {{"_eventSubtype", subtype}, {"_willExecuteImmediately", firesAtOnce}});
        const bool wasActive = object.IsActive();
        // The trigger must not wake before its fields are set, so the object sleeps meanwhile.
        // Switching it on again below can already fire this trigger and those wired earlier.
        object.SetActive(false);
        auto& trigger = object.AddComponent<EventTrigger>();
        const Engine::TypeInfo& info = trigger.Type();
        // The fields are set through the type information, as loading a scene would do it. The
        // value handed over must have exactly the type of the field, since it passes through an
        // untyped address.
        info.FindField("_eventType")->type->set(info.FindField("_eventType")->In(&trigger), Engine::Ref<Type>(type));
        info.FindField("_target")->type->set(info.FindField("_target")->In(&trigger), target);
        auto& callback = *static_cast<Engine::Event<>*>(info.FindField("_onCallback")->In(&trigger));
        // Copied into the callback, as it has to outlast this call.
        const std::string name = Engine::NameOf(Engine::EnumInfoOf<Subtype>(), static_cast<int>(subtype));
        callback.Add({&trigger, [this, name] { told += name + " "; }});
        object.SetActive(wasActive);
    }

    std::string told;  // until the very end of the world
    Dunrail::TestWorld world;
};

TEST_F(Triggers, ShareOneInvokerAndFireForTheirOwnHappening) {
    Engine::SceneObject& lamp = world.CreateObject("Lamp");
    Wire<LifecycleEventType>(lamp, LifecycleSubtype::OnEnable);
    Wire<LifecycleEventType>(lamp, LifecycleSubtype::OnDisable);
    // Wiring the second trigger switched the lamp off and on, so the first may have spoken
    // already.
    told.clear();
    lamp.SetActive(false);
    lamp.SetActive(true);
    EXPECT_EQ(told, "OnDisable OnEnable ");
    // Two triggers of one kind on the same object share a single invoker.
    EXPECT_EQ(lamp.FindAll<LifecycleEventInvoker>().size(), 1u);
}

TEST_F(Triggers, WatchTheObjectThatDesignersName) {
    Engine::SceneObject &lamp = world.CreateObject("Lamp"), &door = world.CreateObject("Door");
    // The trigger sits on the lamp but watches the door, so switching the lamp off later adds
    // nothing.
    Wire<LifecycleEventType>(lamp, LifecycleSubtype::OnDisable, false, door);
    door.SetActive(false);
    EXPECT_EQ(told, "OnDisable ");
    lamp.SetActive(false);
    EXPECT_EQ(told, "OnDisable ");
}

TEST_F(Triggers, MayFireWheneverTheyAreEnabled) {
    Engine::SceneObject& lamp = world.CreateObject("Lamp");
    // It fires each time it is enabled and does not wait for its subtype: once as Wire switches
    // the lamp back on, and once for the SetActive(true) below. Nothing has been destroyed by
    // then.
    Wire<LifecycleEventType>(lamp, LifecycleSubtype::OnDestroy, true);
    lamp.SetActive(false);
    lamp.SetActive(true);
    EXPECT_EQ(told, "OnDestroy OnDestroy ");
}

TEST_F(Triggers, HearAnAnimationBeginLoopAndEnd) {
    auto& clip = world.Data<Engine::AnimationClip>("Wave");
    Engine::ClipData data;
    data.length = 1.0f;
    data.loops = true;
    clip.SetData(data);
    Engine::SceneObject& flag = world.CreateObject("Flag");
    auto& player = flag.AddComponent<Engine::ClipPlayer>();
    for (const auto subtype :
         {AnimationSubtype::OnAnimationPlay, AnimationSubtype::OnAnimationLoop, AnimationSubtype::OnAnimationStop})
        Wire<BaseAnimationEventType>(flag, subtype);
    player.SetClip(Engine::Ref(clip));
    player.Play();
    // In 1.5 seconds a clip of 1 second starts over once, so there is one loop to tell of.
    world.Run(1.5f);
    EXPECT_EQ(told, "OnAnimationPlay OnAnimationLoop ");
    player.Stop();
    // The world has to run a little before the stop is noticed. The last 0.1 seconds are too short
    // for another loop.
    world.Run(0.1f);
    player.Play();
    world.Run(0.1f);
    EXPECT_EQ(told, "OnAnimationPlay OnAnimationLoop OnAnimationStop OnAnimationPlay ");
}

TEST_F(Triggers, TellWhereAFingerLies) {
    auto& invoker = world.Spawn<UIEventInvoker>("Button");
    float x = 0.0f;
    invoker._OnPointerDown.Add(
        {&invoker, [&x](const Engine::Value& event) { x = event.As<Engine::PointerEvent>().position.x; }});
    Engine::PointerEvent touch;
    touch.position.x = 5.0f;
    invoker.OnPointerDown(touch);
    EXPECT_EQ(x, 5.0f);
}

TEST_F(Triggers, ClipEventsReachListenersOfTheirKindOnly) {
    using namespace AnimationEvents;
    auto &step = world.Data<AnimationClipEventType>("Step"), &jump = world.Data<AnimationClipEventType>("Jump");
    auto& handler = world.Spawn<AnimationEventsHandler>("Dog");
    handler.AnimationClipEventEntries.resize(2);
    handler.AnimationClipEventEntries[0].AnimationClipEventType = step;
    handler.AnimationClipEventEntries[1].AnimationClipEventType = jump;
    const auto tell = [&](auto& event, const char* what) {
        event.Add({&handler, [this, what](Engine::Ref<AnimationClipEventType>) { told += what; }});
    };
    tell(handler.OnAnimationClipEvent, "any ");
    tell(handler.AnimationClipEventEntries[0].OnAnimationClipEvent, "step ");
    tell(handler.AnimationClipEventEntries[1].OnAnimationClipEvent, "jump ");
    // The general event comes first, then the entry of the same kind. The entry for step stays
    // silent.
    handler.Animator_OnAnimationClipEvent(Engine::Ref<Engine::EngineObject>(&jump));
    // The handler is an engine object but no clip event type, so even the general event ignores
    // it.
    handler.Animator_OnAnimationClipEvent(Engine::Ref<Engine::EngineObject>(&handler));
    EXPECT_EQ(told, "any jump ");
}

TEST(CountableEvents, InsistOnAListener) {
    CountableEvent event(true);
    // Made with true, the event treats a call that nobody hears as an error.
    EXPECT_THROW(event.Invoke(), ListenerRequiredException);
    int heard = 0;
    const Engine::Delegate<> listener(&event, [&] { ++heard; });
    event.AddListener(listener);
    event.Invoke();
    event.RemoveListener(listener);
    // Removing it a second time must do nothing. The count stays at 0 and does not go below.
    event.RemoveListener(listener);
    EXPECT_EQ(event.ListenerCount(), 0);
    EXPECT_EQ(heard, 1);
}

}  // namespace
}  // namespace QARVO::Components::Events
