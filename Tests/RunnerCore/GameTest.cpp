/*
 * Plays whole games without a screen or a person and checks what must hold in any of them. A
 * player made of an autopilot and fixed rhythms chooses a key, the key is pressed, a frame runs,
 * and what came up is counted. Fixed clocks and seeds make the long games repeatable. On top of
 * this the tests compare a shifted world with one at rest, mix in random input, watch the camera
 * picture, check landings, and measure time and memory.
 */
#include "Engine/Platform/DateTime.h"
#include "Engine/Platform/TypeNames.h"
#include "Engine/Random.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Screen.h"
#include "Foundation/Random/MTRandomGen.h"
#include "Foundation/Random/QarvoRandom.h"
#include "Presentation/Camera/CameraController.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Character/GuardAndDogBehaviour.h"
#include "RunnerCore/Character/GuardAndDogGraphics.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Character/Motor/CharacterMotorEvents.h"
#include "RunnerCore/Character/Motor/SpecialStates.h"
#include "RunnerCore/Track/Chunks/ChunkBuilder.h"
#include "RunnerCore/Track/Chunks/DunrailChunk.h"
#include "RunnerCore/Track/Route/RouteGenerationSystem.h"
#include "Tests/Allocations.h"
#include "Tests/Game.h"
#include "Tests/RunnerCore/Autopilot.h"

#include <malloc.h>
#include <time.h>
#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <map>

namespace QARVO::Dunrail {
namespace {

using Engine::Key;
using RunnerCore::Character::DeterministicJumpingState;

/// Plays run after run, uses all that a run offers, and counts what came up.
class LongGame : public Game {
public:
    // The base is built before the members, so the runner and his motor exist by the time the
    // pilot takes hold of them.
    explicit LongGame(Player player = Player::Experienced) : Game(player), _pilot(*Runner().Motor()) {
        for (const auto& data : World::Data())
            if (auto* channel = dynamic_cast<Common::EventChannel*>(data.get())) {
                // Naming the entry creates it with a count of zero, so that a channel which was
                // never raised still appears in the printed list.
                Seen["channel"][channel->Name()];
                channel->AddListener({channel, [this, channel] { ++Seen["channel"][channel->Name()]; }});
            }
        Runner().Stumble()->OnKilled.Add(
            {&Runner(), [this](const DeathCause& cause) { ++Seen["death"][cause.ToString()]; }});
    }

    // Choosing and pressing stay outside the measured span, and so does the counting afterwards. A
    // frame's cost is kept only if the game is in a run once the frame is over.
    void Play(float seconds) {
        for (float t = 0.0f; t < seconds; t += 1.0f / 60.0f) {
            const Key key = Choose();
            // Choose has already advanced the frame number. The time lies 5 ms before the full
            // frame, so frame 60 is written as 0.995.
            if (key != Key::None)
                Keys << static_cast<float>(_frame) / 60.0f - 0.005f << " key " << NameOf(key) << '\n';
            Press(key);
            const FrameCost before = CostSoFar();
            Frame();
            if (State() == "Playing")
                Costs.push_back(
                    {CostSoFar().milliseconds - before.milliseconds, CostSoFar().allocations - before.allocations});
            Count();
        }
    }

    struct FrameCost {
        double milliseconds;  // of processor time
        long allocations;
    };
    std::vector<FrameCost> Costs;  // of the frames of a run
    static FrameCost CostSoFar() {
        timespec time;
        // This clock counts only the processor time of the calling thread, so waiting and other
        // threads don't add to a frame. 2 s and 500000 ns become 2000.5 ms.
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return {static_cast<double>(time.tv_sec) * 1e3 + time.tv_nsec * 1e-6, AllocationCount()};
    }

    static std::string NameOf(Key key) {
        switch (key) {
            case Key::Enter:
                return "Return";
            case Key::Space:
                return "Space";
            case Key::Escape:
                return "Escape";
            case Key::Left:
                return "Left";
            case Key::Right:
                return "Right";
            case Key::Up:
                return "Up";
            case Key::Down:
                return "Down";
            default:
                // The other keys are letters whose value is their character, so Key('P') becomes
                // "P". Key::None has no name here, and Play leaves it out before calling.
                return std::string(1, static_cast<char>(key));
        }
    }

    /// Of the frames of a run: those that took no memory.
    double QuietShare() const {
        // With no frames counted this divides zero by zero, and the result fails every comparison
        // with a limit.
        const auto quiet =
            std::count_if(Costs.begin(), Costs.end(), [](const FrameCost& cost) { return cost.allocations == 0; });
        return static_cast<double>(quiet) / static_cast<double>(Costs.size());
    }

    void PrintCosts() {
        // This reorders the costs in place, so afterwards they no longer tell which frame came
        // when. The percentile and the worst frame below rely on the ascending order, and on there
        // being at least one cost.
        std::sort(Costs.begin(), Costs.end(),
                  [](const FrameCost& a, const FrameCost& b) { return a.milliseconds < b.milliseconds; });
        double sum = 0.0;
        for (const FrameCost& cost : Costs)
            sum += cost.milliseconds;
        const auto count = static_cast<double>(Costs.size());
        // 3600 frames are 60 s of play; if they cost 600 ms in sum, that is 100 times as fast as
        // played. Of 10000 costs, the percentile is the one at index 9990.
        std::printf(
            "runs %.0f times as fast as played; a frame: mean %.3f ms, 99.9th percentile %.2f ms, worst %.2f "
            "ms; %.1f%% of them take no memory\n",
            count * 1000.0 / 60.0 / sum, sum / count, Costs[Costs.size() * 999 / 1000].milliseconds,
            Costs.back().milliseconds, 100.0 * QuietShare());
    }

    /// What was pressed, in the form of ./play --gestures. Unless opened, nobody writes it.
    std::ofstream Keys;

    // Counts by kind and then by name. The kinds are channel, death, run state, motor state and
    // chunk.
    std::map<std::string, std::map<std::string, int>> Seen;

    // Picks the key for one frame and advances the frame number, so it should be called at most
    // once a frame. The checks stand in order of precedence: the first that returns a key hides
    // the later ones. In frame 10500, for example, Space wins and the event due every 3500 frames
    // is left out.
    Key Choose() {
        ++_frame;
        if (State() != "Playing") {
            // In menus he acts only every 90 frames, which is 1.5 s at 60 frames a second, and
            // gives each view time to open.
            if (_frame % 90 != 0)
                return Key::None;
            // The view where he must go back is asked first, so it gets Escape even in a frame
            // divisible by 540. Elsewhere every sixth press is R and the others are Enter.
            return View().starts_with("24") ? Key::Escape  // he has nothing left to pay with
                   : _frame % 540 == 0      ? Key('R')
                                            : Key::Enter;
        }
        // Each at its own rhythm, so that all of them meet sooner or later.
        if (_frame % 1500 == 0)
            return Key::Space;
        if (_frame % 2900 == 0)
            return Key('P');
        // 97 is odd, so its multiples alternate: frame 97 gives H, frame 194 gives B.
        if (_frame % 97 == 0)
            return _frame % 2 ? Key('H') : Key('B');
        // This raises an event instead of pressing a key, and the frame goes on to the checks
        // below. A replay of the chosen keys alone would not repeat it.
        if (_frame % 3500 == 0)  // lies on the track during live events only
            FindData<Common::EventChannel>("MysteryPowerupPickedUp")->Raise();
        // This interrupts jumps and flights now and then, whatever the pilot has in mind.
        if (_frame % 61 == 0 && !Runner().Motor()->Grounded())
            return Key::Down;
        if (_frame < _handsFreeFrom)  // a key takes some frames to become a movement
            return Key::None;
        const Key key = KeyFor(_pilot.Next());
        // A key in frame 100 keeps the pilot from being asked again before frame 105. The keys at
        // fixed rhythms above don't wait for this.
        if (key != Key::None)
            _handsFreeFrom = _frame + 5;
        return key;
    }

private:
    void Count() {
        ++Seen["run state"][State()];
        const CharacterMotor& motor = *Runner().Motor();
        // A state is counted when it becomes current, not in every frame. Holding the last one by
        // shared pointer keeps its address from being reused, so a new state can't be mistaken for
        // it.
        if (const auto state = motor.CurrentState(); state && state != _lastMotorState) {
            _lastMotorState = state;
            // typeid looks through a reference to a polymorphic object and finds the actual class;
            // applied to the pointer it would name only the pointer's type.
            const MotorState& current = *state;
            ++Seen["motor state"][Engine::ShortNameOf(typeid(current))];
        }
        const float z = motor.WorldPlacerPosition().z;
        const auto& builder = FindData<RouteGenerationSystem>()->Context().ChunkBuilder;
        if (!builder || State() != "Playing")
            return;
        for (const auto& chunk : builder->Chunks()) {
            const float start = chunk->GetTransform().Position().z;
            // A chunk counts when its start lies at most three frames of running behind him: at a
            // speed of 120 that is 6 units. The window is wider than one step so that no start is
            // skipped, and the last chunk is remembered so that it isn't counted again in the next
            // frame.
            if (start <= z && start > z - 3.0f * motor.ForwardSpeedTarget() / 60.0f && chunk != _lastChunk) {
                // What follows the first bracket is cut off, so that copies of a chunk share one
                // count. A name without a bracket stays whole.
                ++Seen["chunk"][chunk->Name().substr(0, chunk->Name().find('('))];
                _lastChunk = chunk;
            }
        }
    }

    Autopilot _pilot;
    int _frame = 0;
    int _handsFreeFrom = 0;
    std::shared_ptr<MotorState> _lastMotorState;
    Engine::Ref<Chunk> _lastChunk;
};

/// What a player sees of the runner, his camera and his chasers, wherever the world lies.
struct View {
    // Places as they would be had the world never moved: Watch adds the shift back to all three.
    Engine::Vec3 runner, camera, chaser;
    int coins;
};

/// Plays the same keys on the same track, with powers, while the whole world moves back now and then.
std::vector<View> Watch(float worldResetDistance, float seconds, std::vector<Key>& keys) {
    // Clock and seed are set before the game is built, so that both games start from the same
    // conditions and differ only in the reset distance.
    Engine::ChosenClock clock(*Engine::DateTime::From(2026, 6, 1, 12, 0, 0, Engine::DateTimeKind::Utc));
    Engine::Random::Seed(2);
    LongGame game;
    TestWorld::Fill(*game.FindData<RouteGenerationSystem>(), {{"_worldResetDistance", worldResetDistance}});
    game.OpenMenu();
    DevTools::PlayOnly("LazyTrain");  // by rounding, he may touch a pad a frame later, and fly elsewhere
    std::vector<View> views;
    // An empty list means that this call chooses the keys and records them. A later call replays
    // them, and must not last longer than the first.
    const bool isFirst = keys.empty();
    float shift = 0.0f;
    bool hasMoved = false;
    // Each move back is added up, because a run can have several. The sum is what turns a present
    // place into the one of an unmoved world.
    game.Runner().Motor()->OnWorldRepositioned.Add({&game.Runner(), [&](float amount) {
                                                        shift += amount;
                                                        hasMoved = true;
                                                    }});
    // 50 s are 3000 frames, below the 3500 at which Choose would raise an event by itself that a
    // replay lacks.
    for (std::size_t frame = 0; frame < static_cast<std::size_t>(seconds * 60.0f); ++frame) {
        if (isFirst)
            keys.push_back(game.Choose());
        if (frame == 900)  // coins hang in the air then, which the world must take along
            game.FindData<Common::EventChannel>("JetpackPickedUp")->Raise();
        game.Press(keys[frame]);
        game.Frame();
        if (game.State() == "Reset" || game.State() == "EnterRun") {
            shift = 0.0f;  // the next run begins where the world begins
            // An empty view has zeros everywhere, so such frames compare as equal. One is still
            // added, because the caller matches both lists by frame.
            views.emplace_back();
            continue;
        }
        const Engine::Vec3 back = Engine::Forward * shift;
        const auto chaser = Engine::FindInScenes<GuardAndDogBehaviour>();
        views.push_back({game.Runner().Motor()->WorldPlacerPosition() + back,
                         game.FindData<MainCharacterSystem>()->MainCamera()->Camera()->GetTransform().Position() + back,
                         chaser->GetTransform().Position() + back, game.Seen["channel"]["CoinPickedUp"]});
    }
    // Makes sure that the comparison means something: the game with the short distance must really
    // have moved, and the other must not.
    EXPECT_EQ(hasMoved, worldResetDistance < 5000.0f);
    return views;
}

TEST(Game, NobodyNoticesThatTheWorldMovesBack) {
    std::vector<Key> keys;
    const auto still = Watch(50000.0f, 50.0f, keys);
    const auto moving = Watch(1000.0f, 50.0f, keys);
    for (std::size_t frame = 0; frame < still.size(); ++frame) {
        // Takes the member to compare as a pointer to member, so that one function serves runner,
        // camera and chaser.
        const auto differ = [&](Engine::Vec3 View::* what) {
            return Distance(still[frame].*what, moving[frame].*what);
        };
        ASSERT_LT(differ(&View::runner), 0.5f) << "after " << frame / 60 << " s";
        ASSERT_LT(differ(&View::camera), 0.5f) << "after " << frame / 60 << " s";
        ASSERT_LT(differ(&View::chaser), 0.5f) << "after " << frame / 60 << " s";
        // One coin of difference is allowed, as a pickup may fall into the neighbouring frame.
        ASSERT_NEAR(still[frame].coins, moving[frame].coins, 1) << "after " << frame / 60 << " s";
    }
}

/// With hands that want something else each time.
class HastyGame : public testing::TestWithParam<int> {};
// The four seeds cover each pairing of the two settings made from them below: 3 is a newcomer with
// the nudge shown, 4 experienced without it, 682 experienced with it, and 773 a newcomer without
// it.
INSTANTIATE_TEST_SUITE_P(EachSeed, HastyGame, testing::Values(3, 4, 682, 773));

TEST_P(HastyGame, TakesAnyKeyAndFingerAtAnyMomentAndUnevenFrames) {
    using enum Key;
    constexpr Key Keys[] = {Up,       Down,     Left,     Right,    Space,    Enter,
                            Key('P'), Key('R'), Key('H'), Key('B'), Key('Q'), Key('A')};
    Engine::ChosenClock clock(*Engine::DateTime::From(2026, 6, 1, 12, 0, 0, Engine::DateTimeKind::Utc));
    const int seed = GetParam();
    Engine::Random::Seed(seed);
    // The hands draw from a generator of their own, apart from the one that was seeded for the
    // game.
    QarvoRandom random(std::make_shared<MTRandomGen>(seed));
    LongGame game(seed % 2 ? Game::Player::Newcomer : Game::Player::Experienced);
    Meta::ProfileManager::Current()->Tutorial.SetFinalHoverboardNudgeShown(seed % 4 >= 2);
    for (int frame = 0; frame < 60 * 120; ++frame) {
        // About one frame in thirty gets a random key. Choose isn't called then, so its rhythms
        // stand still for that frame.
        game.Press(random.Range(0, 30) == 0 ? random.RandomElement(Keys) : game.Choose());
        const Engine::Vec2 size = Engine::Screen::Size();
        // Phase, finger and place are drawn independently, so a touch may end or move without
        // having begun.
        if (random.Range(0, 50) == 0)
            game.Part<Engine::Input>().Finger(random.Range(0, 3), static_cast<Engine::TouchPhase>(random.Range(0, 5)),
                                              {size.x * random.Range(0.0f, 1.0f), size.y * random.Range(0.0f, 1.0f)});
        // The width can come out as zero, which the game must endure as well.
        if (random.Range(0, 700) == 0)
            Engine::Screen::SetSize({200.0f * static_cast<float>(random.Range(0, 5)), 600.0f});
        if (random.Range(0, 900) == 0 && game.State() == "Playing" && game.Runner().Stumble()->IsAlive())
            game.Runner().Stumble()->Kill({});
        // Focus is lost rarely and regained about ten times as readily, so it stays away for
        // around a second on average. Regaining it may also come when it was never lost.
        if (random.Range(0, 600) == 0)
            game.Focus(false);
        if (random.Range(0, 60) == 0)
            game.Focus(true);
        // Each shorter step is drawn only if the longer one before it wasn't chosen. In between,
        // frames of 1/30 and 1/60 s alternate irregularly.
        game.Step(random.Range(0, 2000) == 0  ? 20.0f  // the lid was closed
                  : random.Range(0, 500) == 0 ? 0.33f
                  : random.Range(0, 3) == 0   ? 1.0f / 30.0f
                                              : 1.0f / 60.0f);
        const Engine::Vec3 place = game.Runner().Motor()->WorldPlacerPosition();
        // Neither long steps nor keys at odd moments may drop him through the ground or carry him
        // off to the side.
        ASSERT_GT(place.y, -0.1f) << "in frame " << frame;
        ASSERT_LT(std::abs(place.x), 20.1f) << "in frame " << frame;
    }
    // Whatever the random part left behind, with focus and a proper screen the game must find its
    // way into a run within 90 s.
    game.Focus(true);
    Engine::Screen::SetSize({540.0f, 960.0f});
    for (int frame = 0; frame < 60 * 90 && game.State() != "Playing"; ++frame) {
        // In each 250 frames, five presses of Escape fall at 200, 210, 220, 230 and 240; the usual
        // choice fills the frames between.
        const bool goesBack = frame % 250 >= 200 && frame % 10 == 0;  // out of lists where Enter leads in again
        game.Press(goesBack ? Escape : game.Choose());
        game.Frame();
    }
    EXPECT_EQ(game.State(), "Playing") << "it hangs in " << game.View();
}

TEST(Game, KeepsTheRunnerInAnUprightPictureAndTheGuardOutOfHisWay) {
    Engine::ChosenClock clock(*Engine::DateTime::From(2026, 6, 1, 12, 0, 0, Engine::DateTimeKind::Utc));
    Engine::Random::Seed(11);
    LongGame game;
    Engine::Screen::SetSize({540.0f, 960.0f});
    int framesBehindGuard = 0;
    int framesWithoutGuard = 0;
    bool isFlung = false;
    for (int frame = 0; frame < 60 * 180; ++frame) {
        game.Press(game.Choose());
        game.Frame();
        if (game.State() != "Playing")
            continue;
        const Engine::Camera& camera = *game.FindData<MainCharacterSystem>()->MainCamera()->Camera();
        const Engine::Vec3 runner = game.Runner().Motor()->WorldPlacerPosition();
        // In viewport coordinates the picture reaches from 0 to 1 on both axes, with 0 at the
        // bottom and at the left.
        const Engine::Vec3 feet = camera.WorldToViewport(runner);
        const Engine::Vec3 head = camera.WorldToViewport(runner + Engine::Up * 11.0f);
        ASSERT_GT(feet.y, 0.0f) << "in frame " << frame;
        // Above that stands the score, which he reaches only where a pad has flung him up.
        const CharacterMotor& motor = *game.Runner().Motor();
        // Once set, this stays until he touches the ground, because he may change to another state
        // while he is still high up.
        isFlung = !motor.Grounded() && (isFlung || motor.CurrentStateAs<DeterministicJumpingState>());
        ASSERT_LT(head.y, isFlung ? 1.01f : 0.87f) << "in frame " << frame;
        ASSERT_NEAR(head.x, 0.5f, 0.45f) << "in frame " << frame;

        const auto& chasers = Engine::FindInScenes<GuardAndDogBehaviour>()->Graphics();
        const Engine::Vec3 guard = chasers->GuardTransform().Position();
        // A guard who is hidden or more than 22 units behind is left out of both counts.
        if (!chasers->IsVisible() || runner.z - guard.z > 22.0f)
            continue;
        const Engine::Vec3 cap = camera.WorldToViewport(guard + Engine::Up * 12.0f);
        // The comparison adds 0 or 1. A frame counts if the top of the guard stands higher in the
        // picture than the runner's feet and nearly in line with them, so that he covers the
        // runner.
        framesBehindGuard += cap.y > feet.y + 0.02f && std::abs(cap.x - feet.x) < 0.12f;
        // Here the guard is close, yet even his cap is below the lower edge.
        framesWithoutGuard += cap.y < 0.0f;
    }
    // Short moments are tolerated: fewer than 10 frames out of 10800.
    EXPECT_LT(framesBehindGuard, 10);
    EXPECT_LT(framesWithoutGuard, 10);
}

TEST(Game, ShowsTheGuardJumpWhereTheRunnerJumped) {
    Game game;
    game.StartRun();
    game.Press(Key::Up);
    float highest = 0.0f;
    // The guard jumps later than the runner, so the highest point within a whole second is taken
    // rather than the height in one frame.
    for (int frame = 0; frame < 60; ++frame) {
        game.Frame();
        highest =
            std::max(highest, Engine::FindInScenes<GuardAndDogBehaviour>()->Graphics()->GetTransform().Position().y);
    }
    EXPECT_GT(highest, 3.0f);
}

TEST(Game, WhoComesDownFromAPogoStickHasAWayOn) {
    Engine::ChosenClock clock(*Engine::DateTime::From(2026, 6, 1, 12, 0, 0, Engine::DateTimeKind::Utc));
    Engine::Random::Seed(3);
    LongGame game;
    CharacterMotor& motor = *game.Runner().Motor();
    const auto pogo = game.FindData<Common::EventChannel>("PogostickPickedUp");
    constexpr float longEnough = 400.0f;  // the way of one whom nothing right before him has stopped
    float start = 0.0f;
    // The large starting value means that no landing has happened yet: it skips the check for
    // survival and lets the first flight begin without a wait.
    int landings = 0, sinceLanding = 1000;
    bool isInAir = false;
    motor.Events()->OnLand.Add({&game.Runner(), [&] {
                                    // The exchange clears the flag at any landing, even one that
                                    // isn't counted. Ordinary landings find it unset, and those
                                    // from a pogo stick count only if they came far enough.
                                    if (!std::exchange(isInAir, false) ||
                                        motor.WorldPlacerPosition().z < start + longEnough)
                                        return;
                                    ++landings;
                                    sinceLanding = 0;
                                }});
    while (landings < 100) {
        const Key key = game.Choose();
        game.Press(isInAir && key == Key::Down ? Key::None : key);  // who dives chooses where he lands
        game.Frame();
        const bool isAlive = game.Runner().Stumble()->IsAlive();
        // The landing is reported during Frame, so the check covers that frame and the 24 after
        // it, about 0.4 s.
        if (sinceLanding < 25)
            ASSERT_TRUE(isAlive) << sinceLanding << " frames after landing " << landings << ", by "
                                 << game.Runner().Stumble()->LastDeathCause.ToString();
        // Dying in the air cancels the flight, or else a landing in the next run would be counted
        // for it.
        isInAir = isInAir && isAlive;
        // More than 60 frames pass between a landing and the next flight, so the check above is
        // over by then.
        if (++sinceLanding > 60 && !isInAir && game.State() == "Playing" && motor.Grounded()) {
            isInAir = true;
            // The start has to be stored before the event is raised, since the landing listener
            // measures from it.
            start = motor.WorldPlacerPosition().z;
            pogo->Raise();
        }
    }
}

// GAME_MINUTES=60 plays an hour, and tells what its frames cost and how often everything came up.
// GAME_KEYS=FILE keeps the keys:
// ./play --fixed-step 60 --seed 7 --gestures FILE shows the same game.
TEST(Game, WearsNothingOut) {
    const char* const asked = std::getenv("GAME_MINUTES");
    const float minutes = asked ? std::strtof(asked, nullptr) : 6.0f;
    Engine::ChosenClock clock(*Engine::DateTime::From(2026, 6, 1, 12, 0, 0, Engine::DateTimeKind::Utc));
    Engine::Random::Seed(7);
    LongGame game;
    if (asked)
        Engine::WorkAtOnce(false);  // a player's frames don't wait for files either
    if (const char* const file = std::getenv("GAME_KEYS"))
        game.Keys.open(file);
    // Room for 61 frames a second instead of 60 spares the list from growing during play: six
    // minutes get 21960 places for about 21600 frames.
    game.Costs.reserve(static_cast<std::size_t>(minutes * 60.0f * 61.0f));
    game.Play(minutes * 30.0f);
    // The first half fills whatever is kept for reuse. Only growth during the second half shows
    // that something piles up.
    const int objects = game.ObjectCount();
    const std::size_t memory = mallinfo2().uordblks;
    game.Play(minutes * 30.0f);

    // A quarter more is allowed, as the two moments fall into different scenes: after 1000
    // objects, up to 1249 pass.
    EXPECT_LT(game.ObjectCount(), objects * 5 / 4);
    EXPECT_LE(mallinfo2().uordblks, memory * 5 / 4);  // also what is no object: listeners, texts, routines
    // Without a started run the limits on growth would hold for nothing.
    EXPECT_GT(game.Seen["channel"]["PlayerStartedRun"], 0);
    EXPECT_GT(game.QuietShare(), 0.95) << "only what appears or happens may take memory";
    if (!asked)
        return;
    std::printf("%d objects and %zu kB after half of the time, %d and %zu kB at the end\n", objects, memory / 1000,
                game.ObjectCount(), mallinfo2().uordblks / 1000);
    game.PrintCosts();
    for (const auto& [kind, counts] : game.Seen)
        for (const auto& [name, count] : counts)
            std::printf("%-12s %6d  %s\n", kind.c_str(), count, name.c_str());
}

}  // namespace
}  // namespace QARVO::Dunrail
