/*
 * Checks the scheduler that gives registered objects a turn in each frame, and a toggle that
 * remembers its first value. Bells write their name and the state of the game into a shared story,
 * from which the tests read the order of turns. The first Step of a new world is spent on the
 * scheduler's start, so turns are checked from the second on.
 */
#include "Foundation/Tickable/TickableScheduler.h"
#include "Foundation/Toggles/NumericToggle.h"
#include "Tests/TestWorld.h"

namespace QARVO::Components::Utilities {
namespace {

struct Bell : Tickable::ITickable {
    explicit Bell(std::string* into, char tone) : story(into), name(tone) {}
    bool IsTickable() const override { return true; }
    void OnTick(bool isFocused, bool isPaused, float, float, float whilePlaying) override {
        *story += name;
        *story += isFocused ? "f" : "";
        *story += isPaused ? "p" : "";
        unscaled = whilePlaying;
        // Runs inside the tick, so a test can change the scheduler's list while the scheduler is
        // going through it.
        if (whenRung)
            whenRung();
    }
    std::string* story;
    char name;
    float unscaled = -1.0f;
    std::function<void()> whenRung;
};

TEST(Tickables, HaveTheirTurnsNewestFirstAlsoWhenSomeLeaveMeanwhile) {
    Dunrail::TestWorld world;
    std::string story;
    const auto a = std::make_shared<Bell>(&story, 'a'), b = std::make_shared<Bell>(&story, 'b'),
               c = std::make_shared<Bell>(&story, 'c');
    auto& scheduler = *Tickable::TickableScheduler::Instance();
    // Registering a twice gives it two places and therefore two turns per frame.
    for (const auto& bell : {a, b, c, a})
        scheduler.RegisterTickable(bell);
    world.Step(0.01f);  // its start
    story.clear();

    world.Step(0.01f);
    EXPECT_EQ(story, "acba");

    story.clear();
    // Captures by reference, so that c does not keep itself alive through its own callback. The
    // places are a, b, c, a and are visited from the back. After a and c have rung, the three
    // removals leave a single a. The place after c is then gone and is passed over, and the
    // remaining a rings last.
    c->whenRung = [&] {
        scheduler.UnregisterTickable(c);
        scheduler.UnregisterTickable(b);
        scheduler.UnregisterTickable(a);
    };
    world.Focus(true);
    world.Pause(true);
    world.Step(0.01f);
    EXPECT_EQ(story, "afpcfpafp") << "places that are gone are passed over";
}

TEST(Tickables, KnowTheFrameTimeWithoutItsScale) {
    Dunrail::TestWorld world;
    std::string story;
    const auto bell = std::make_shared<Bell>(&story, 'a');
    Tickable::TickableScheduler::Instance()->RegisterTickable(bell);
    Engine::Time::SetScale(0.5f);
    world.Step(0.02f);
    world.Step(0.02f);
    // Half speed must not show here: the bell gets the full 0.02 of the step.
    EXPECT_FLOAT_EQ(bell->unscaled, 0.02f);
    Engine::Time::SetScale(0.0f);
    world.Step(0.02f);
    EXPECT_EQ(bell->unscaled, 0.0f);
}

TEST(ANumericToggle, ShowsItsMessageWhileItHasItsFirstValue) {
    Data::NumericIntToggle toggle(3, true, "lives");
    toggle.SetValue(4);
    EXPECT_FALSE(toggle.ShowInspectorMessage());
    toggle.SetValue(3);
    EXPECT_TRUE(toggle.ShowInspectorMessage());
    toggle.SetValue(5);
    toggle.SetIsEnabled(false);
    // Reset brings back the first value and the enabled state but does not notify, so the message
    // stays as SetValue(5) left it.
    toggle.Reset();
    EXPECT_EQ(toggle.Value(), 3);
    EXPECT_TRUE(toggle.IsEnabled());
    EXPECT_FALSE(toggle.ShowInspectorMessage()) << "a reset tells nobody";
}

}  // namespace
}  // namespace QARVO::Components::Utilities
