/*
 * Checks who hears a raise when the listeners change, repeat, throw or lead on to another channel.
 * A listener is given as an object together with a call, and RemoveListener finds it by the same
 * pair. The later tests chain events: a reference and a handler each pass a raise on to a second
 * channel.
 */
#include "Foundation/Events/EventChannel.h"

#include "Foundation/Events/EventChannelParts.h"
#include "Tests/TestWorld.h"

namespace QARVO::Common {
namespace {

using Dunrail::TestWorld;

struct Listener : std::enable_shared_from_this<Listener> {
    std::vector<int> heard;
    void Hear(int value) { heard.push_back(value); }
};

TEST(EventChannel, AListChangedDuringARaiseCountsFromTheNextOneOn) {
    TestWorld world;
    auto& channel = world.CreateData<EventChannelInt>("Numbers");
    const auto leaving = std::make_shared<Listener>(), coming = std::make_shared<Listener>();
    // Changes the list from inside a raise. The first raise still goes by the old list, so the
    // leaving listener hears 1 although it has just been removed, and the coming one hears only 2.
    // What is added during the second raise would count from a third.
    channel.AddListener({leaving.get(), [&](int) {
                             channel.RemoveListener({leaving.get(), &Listener::Hear});
                             channel.AddListener({coming.get(), &Listener::Hear});
                         }});
    channel.AddListener({leaving.get(), &Listener::Hear});
    channel.Raise(1);
    channel.Raise(2);
    EXPECT_EQ(leaving->heard, std::vector<int>{1});
    EXPECT_EQ(coming->heard, std::vector<int>{2});
}

TEST(EventChannel, AddedTwiceAndRemovedOnceHearsOnce) {
    TestWorld world;
    auto& channel = world.CreateData<EventChannelInt>("Numbers");
    const auto listener = std::make_shared<Listener>();
    channel.AddListener({listener.get(), &Listener::Hear});
    channel.AddListener({listener.get(), &Listener::Hear});
    // Equal entries are kept apart, so one removal takes away one of the two.
    channel.RemoveListener({listener.get(), &Listener::Hear});
    channel.Raise(3);
    EXPECT_EQ(listener->heard, std::vector<int>{3});
    channel.RemoveAllListeners();
    channel.Raise(4);
    EXPECT_EQ(listener->heard.size(), 1u);
}

TEST(EventChannel, AFailingListenerEndsATypedRaiseAndThRaiserHearsOfIt) {
    TestWorld world;
    auto& channel = world.CreateData<EventChannelInt>("Numbers");
    const auto listener = std::make_shared<Listener>();
    // Added first, so its exception leaves Raise before the second listener gets its turn.
    channel.AddListener({listener.get(), [](int) { throw std::runtime_error("no"); }});
    channel.AddListener({listener.get(), &Listener::Hear});
    EXPECT_THROW(channel.Raise(1), std::runtime_error);
    EXPECT_TRUE(listener->heard.empty());
}

TEST(EventChannel, AReferenceRunsItsOwnCallsAndThenTheChannel) {
    TestWorld world;
    EventChannelReference reference;
    auto& target = world.CreateData<EventChannel>("Target");
    int raised = 0;
    target.AddListener({&target, [&] { ++raised; }});
    // The reference is given no channel of its own, so the count can only come from this call.
    reference.AddListener({&target, &EventChannel::Raise});
    reference.Raise();
    EXPECT_EQ(raised, 1);
}

TEST(EventChannel, AHandlerPassesItOnOnceHoweverOftenItWasSwitchedOn) {
    TestWorld world;
    EventChannelWrapper wrapper{world.Channel("Struck"), {}};
    wrapper.Event.Wired.Add(*world.Channel("Rang"), "Raise");
    // The second entry is empty: the handler has to pass over a wrapper without a channel.
    auto& handler =
        world.Spawn<EventChannelHandler>("Bell", {{"_events", std::vector<EventChannelWrapper>{wrapper, {}}}});
    // Switching off must undo the subscription; otherwise switching on again would add a second
    // one and Rang would be raised twice.
    handler.SetEnabled(false);
    handler.SetEnabled(true);
    wrapper.Channel->Raise();
    EXPECT_EQ(world.Raised("Rang"), 1);
}

}  // namespace
}  // namespace QARVO::Common
