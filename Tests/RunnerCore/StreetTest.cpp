/*
 * Checks that the shipped track can be run: whole routes with the autopilot, and each piece by
 * itself from several lanes and at several speeds, after a revival, and by its colliders alone.
 * Street joins runner, stumbling and track generation and moves them on together, frame by frame;
 * its Start has to come before Frame or Play. OnePiece lays one chosen piece between calm ones on
 * a Street, while GroundPlan measures a piece without running it. Where a way has to be searched
 * for, the autopilot tries first, and then random gestures from a fixed seed are mixed in.
 */
#include "Foundation/Systems/WorkerQueue.h"
#include "Presentation/Audio/TrackSound.h"
#include "Presentation/Theme/ThemeConfig.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Character/Input/QarvoInput.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Run/ReviveSystem.h"
#include "RunnerCore/Track/Chunks/WorldConstants.h"
#include "RunnerCore/Track/Route/RouteConfig.h"
#include "RunnerCore/Track/Route/RouteGenerationSystem.h"
#include "RunnerCore/Track/Sections/Scheduler.h"
#include "Tests/RunnerCore/Autopilot.h"
#include "Tests/RunnerCore/MortalRunner.h"

namespace QARVO::Dunrail {
namespace {

/// The game's own street, and its own runner.
struct Street : TestWorld {
    Street() {
        auto& content = Engine::ContentStore::Current();
        content.Load(Engine::ContentStore::ShippedFolder());
        // Comes after the shipped content because it refers to MainScheduler by name.
        content.Load(SeededRoute, "Street");
        Provide(FindData<MainCharacterSystem>());
        Runner = &*Engine::Copy(*content.FindTemplate("RunCharacter")).Find<CharacterMotor>();
        Stumble = &*Runner->Object().Find<CharacterStumble>();
        Route = &*FindData<RouteGenerationSystem>();
        Route->Initialize();
        Route->PrepareTheme(FindData<ThemeConfig>());
    }
    void Start(const char* route = "MainRoute") { Start(FindData<RouteConfig>(route)); }
    // Can be called again on the same Street; each call prepares the track anew and brings the
    // runner back to its start. The elapsed time lets him begin as fast as after that many seconds
    // of a run.
    void Start(const Engine::Ref<RouteConfig>& route, float elapsedRunTime = 0.0f) {
        Shift = 0.0f;
        Route->Prepare(route);
        // The track is built bit by bit, by Process and by queued work, so frames pass until both
        // are done. Only then is he put at its start.
        do {
            Step(1.0f / 60.0f);
            Route->Process({});
        } while (Route->IsWorking() || Common::WorkerQueue::Instance()->HasQueuedWork());
        Runner->Teleport(Route->StartPos());
        Runner->ResetMotor(false);
        Stumble->InitializeStumble();
        Runner->StartMotor(elapsedRunTime);
    }
    // The track is processed after the runner has moved, so that it follows where he is now.
    void Frame() {
        Step(1.0f / 60.0f);
        Runner->UpdateMovement();
        Stumble->UpdateStumbleState();
        Route->Process(Runner->WorldBodyCenterPosition());
        if (Route->ShouldResetWorld()) {
            // Runner and track go back by the same distance in the same frame, or he would land on
            // another part of the track. With a distance of 1000, z 1003 becomes 3 and Shift grows
            // by 1000, so WayFromStart still gives 1003.
            const float back = Route->WorldResetDistance();
            Runner->WorldReposition(back);
            Route->WorldReposition(back);
            Shift += back;
        }
    }
    // The gesture goes in before the frame, so it takes effect in that very frame. A tap is an
    // event of the input, while the others go to the state the motor is in.
    void Play(GestureInputType gesture) {
        if (gesture == GestureInputType::SingleTap)
            QarvoInput::Instance()->OnSingleTap.Raise();
        else if (gesture != GestureInputType::None)
            Runner->CurrentState()->ProcessInput(gesture);
        Frame();
    }
    /// What the track is built of. Several sections share some pieces.
    SectionConfig::Chunks Pieces() const {
        SectionConfig::Chunks pieces = FindData<Scheduler>("MainScheduler")->GetAllChunkTemplates();
        // unique drops only neighbours, so sorting has to bring the repeated ones together first.
        // It also gives the tests the same order each time, and with it the same whims for each
        // piece.
        std::sort(pieces.begin(), pieces.end(), [](const auto& a, const auto& b) { return a->Name() < b->Name(); });
        pieces.erase(std::unique(pieces.begin(), pieces.end()), pieces.end());
        // Without pieces, the tests that loop over them would pass without testing anything.
        EXPECT_GT(pieces.size(), 20u);
        return pieces;
    }
    // Where he would be if the world had never moved back, so it can be compared across a reset.
    Engine::Vec3 WayFromStart() const { return Runner->WorldPlacerPosition() + Engine::Forward * Shift; }

    // The fixed seed lets two streets lay the same track.
    static constexpr const char* SeededRoute = R"(
        {"type": "RouteConfig", "name": "SeededRoute", "_scheduler": "MainScheduler",
         "_forceSeed": {"On": true, "Value": 4711}})";

    CharacterMotor* Runner = nullptr;
    CharacterStumble* Stumble = nullptr;
    RouteGenerationSystem* Route = nullptr;
    float Shift = 0.0f;  // by which the world has moved back
};

// Not how well the autopilot plays, but whether there is always a way, and the ground always carries.
TEST(Street, CanBeRun) {
    Street street;
    Autopilot pilot(*street.Runner);
    constexpr int Runs = 6;
    constexpr float Longest = 120.0f;
    // Starts at the height of the ground, so only sinking below it changes the value.
    float total = 0.0f, lowest = 0.0f;
    for (int run = 0; run < Runs; ++run) {
        street.Start();
        for (float seconds = 0.0f; seconds < Longest && street.Stumble->IsAlive(); seconds += 1.0f / 60.0f) {
            street.Play(pilot.Next());
            total += 1.0f / 60.0f;
            lowest = std::min(lowest, street.Runner->WorldPlacerPosition().y);
        }
    }
    // An average: the six runs together must last more than 180 seconds, so a short one can be
    // made up for by the others.
    EXPECT_GT(total / Runs, 30.0f);
    EXPECT_GT(lowest, -0.1f);
}

TEST(Street, NobodyNoticesThatTheWorldMovesBack) {
    std::vector<GestureInputType> gestures;
    std::vector<Engine::Vec3> way;
    {
        // The block ends this street before the next one is built, so there is only one at a time.
        Street street;
        Autopilot pilot(*street.Runner);
        street.Start("SeededRoute");
        for (int frame = 0; frame < 60 * 60 && street.Stumble->IsAlive(); ++frame) {
            gestures.push_back(pilot.Next());
            street.Play(gestures.back());
            way.push_back(street.WayFromStart());
        }
    }
    // Far enough for the second street, which goes back after 1000 units, to do so at least four
    // times.
    ASSERT_GT(way.back().z, 5000.0f);

    Street moving;
    TestWorld::Fill(*moving.Route, {{"_worldResetDistance", 1000.0f}});
    moving.Start("SeededRoute");
    for (std::size_t frame = 0; frame < gestures.size(); ++frame) {
        // The recorded gestures are played, not the autopilot asked again, so that both runs get
        // the same input and only the resets differ.
        moving.Play(gestures[frame]);
        // The small tolerance is for rounding, since floats are coarser far from the origin. It
        // stops at the first frame that is off, because those after it would be off as well.
        ASSERT_LT(Distance(moving.WayFromStart(), way[frame]), 0.2f) << "after " << frame / 60 << " seconds";
    }
    EXPECT_GE(moving.Shift, 4000.0f);
}

/// Plays like the autopilot, but with whims, so that many tries find ways that it doesn't see.
static GestureInputType NextWithWhims(Autopilot& pilot, QarvoRandom& whims) {
    // A whim comes about once in forty frames, and the autopilot isn't asked in that frame.
    return whims.Range(0, 40) == 0 ? static_cast<GestureInputType>(whims.Range(1, 5)) : pilot.Next();
}
static float Length(const Chunk& piece) {
    return WorldConstants::WorldFromCellPosition(piece.Info().ExitAnchorOffset).z;
}

/// A track of one piece, with a calm one before it and nothing but calm ones behind.
class OnePiece {
public:
    // The piece's section is only the introduction; after it the scheduler has nothing but the
    // calm section to choose from. A repeat distance of 0 lets that one follow itself.
    explicit OnePiece(Street& street) : _street(street) {
        const auto calmSection = street.FindData<SectionConfig>("SecFallback");
        _calm = calmSection->GetChunkTemplates()[0];
        auto& section = street.Data<SectionSequentialConfig>("OnePiece");
        _section = section;
        auto& scheduler = street.Data<WeightedScheduler>(
            "OnePieceScheduler", {{"_entries", std::vector<WeightedScheduler::SpawnEntry>{{calmSection, 1}}},
                                  {"_introSection", Engine::Ref<SectionConfig>(section)},
                                  {"_minimumRepeatDistance", 0.0f}});
        _route = street.Data<RouteConfig>("OnePieceRoute", {{"_scheduler", Engine::Ref<Scheduler>(scheduler)}});
    }
    // The pieces have to be in the section before the street starts, since that builds the track.
    // The lane is a sideways distance in units, -20, 0 or 20, and is applied last because the
    // street puts him in the middle.
    void Start(const Engine::Ref<Chunk>& piece, float lane, float elapsedRunTime) {
        _section->Chunks = {_calm, piece, _calm};
        _street.Start(_route, elapsedRunTime);
        _street.Runner->Teleport(_street.Route->StartPos() + Engine::Right * lane);
    }
    // The calm piece lies between the start and the chosen one, so its length is added.
    float StartOfPiece() const { return _street.Route->StartPos().z + Length(*_calm); }

private:
    Street& _street;
    Engine::Ref<Chunk> _calm;
    Engine::Ref<SectionSequentialConfig> _section;
    Engine::Ref<RouteConfig> _route;
};

TEST(Street, EveryPieceHasAWayFromEveryLaneAtEverySpeed) {
    Street street;
    OnePiece track(street);

    Autopilot pilot(*street.Runner);
    QarvoRandom whims(std::make_shared<MTRandomGen>(1));
    bool isUnhurt = false;
    // A stumble counts as a failure here even if he lives on. The listener is added once and
    // changes the shared flag, which each try sets to true again.
    street.Stumble->OnStumble.Add({street.Stumble, [&](const DeathCause&) { isUnhurt = false; }});
    const auto comesThrough = [&](const Engine::Ref<Chunk>& piece, float lane, float elapsedRunTime, bool withWhims) {
        track.Start(piece, lane, elapsedRunTime);
        const float end = track.StartOfPiece() + Length(*piece);
        for (isUnhurt = true; isUnhurt && street.Stumble->IsAlive() && street.WayFromStart().z < end;)
            street.Play(withWhims ? NextWithWhims(pilot, whims) : pilot.Next());
        return isUnhurt && street.Stumble->IsAlive();
    };
    for (const Engine::Ref<Chunk>& piece : street.Pieces())
        for (const auto& [lane, name] : {std::pair(-20.0f, "left"), {0.0f, "middle"}, {20.0f, "right"}})
            for (const float elapsedRunTime : {0.0f, 60.0f, 120.0f}) {
                // The first try is the autopilot's own, the later ones have whims. These go on
                // from one try to the next without a new seed, so each try differs, and yet the
                // whole test repeats itself.
                int tries = 0;
                while (!comesThrough(piece, lane, elapsedRunTime, tries > 0) && tries < 300)
                    ++tries;
                EXPECT_LT(tries, 300) << "nobody gets through " << piece->Name() << " unhurt who comes in the " << name
                                      << " lane, as fast as after " << elapsedRunTime << " seconds of a run";
            }
}

TEST(Street, WhoeverIsRevivedHasAWayOn) {
    Street street;
    OnePiece track(street);
    const auto revives = street.FindData<ReviveSystem>();
    Autopilot pilot(*street.Runner);
    QarvoRandom whims(std::make_shared<MTRandomGen>(1));
    bool hasWhims = false;
    const auto play = [&] { street.Play(hasWhims ? NextWithWhims(pilot, whims) : pilot.Next()); };
    const auto livesOn = [&](const Engine::Ref<Chunk>& piece, float way) {
        constexpr float TimeToLive = 3.0f;  // seconds
        track.Start(piece, 0.0f, 0.0f);     // the slower he is, the less is cleared
        while (street.Stumble->IsAlive() && street.WayFromStart().z < track.StartOfPiece() + way)
            play();
        // He is moved to a lane first, because the area is cleared around the place from which he
        // will run on. The motor then gets his own elapsed time back, so he doesn't start over as
        // at the beginning of a run.
        street.Runner->MoveToNearestLane();
        revives->ClearArea(street.Runner->WorldPlacerPosition());
        street.Stumble->Revive();
        street.Runner->StartMotor(street.Runner->ElapsedRunTime());
        for (float seconds = 0.0f; seconds < TimeToLive && street.Stumble->IsAlive(); seconds += 1.0f / 60.0f)
            play();
        return street.Stumble->IsAlive();
    };
    constexpr int Tries = 60;
    // Starts before the piece, on the calm one: a piece 200 units long is tried at -100, -10, 80
    // and 170.
    for (const Engine::Ref<Chunk>& piece : street.Pieces())
        for (float way = -100.0f; way < Length(*piece); way += 90.0f) {
            int tries = 0;
            // Only failed tries are counted, so reaching 60 means that nobody lived on.
            for (hasWhims = false; tries < Tries && !livesOn(piece, way); hasWhims = true)
                ++tries;
            EXPECT_LT(tries, Tries) << piece->Name() << ", revived " << way << " units behind its start";
        }
}

TEST(Street, LetsBirdsTakeOffBeforeHimEachTime) {
    Street street;
    OnePiece track(street);
    for (const char* time : {"the first time", "when the same birds serve again"}) {
        Engine::Ref<TrackSound> flock;
        while (!flock) {  // they come only now and then
            track.Start(Engine::ContentStore::Current().FindTemplate("BirdWay")->Find<Chunk>(), 0.0f, 0.0f);
            flock = Engine::FindInScenes<TrackSound>();
        }
        const auto isFlying = [&] { return flock->GetTransform().Child(1).Object().IsActive(); };
        // Taken before he runs, as the point from which the distance to the birds is measured.
        const float place = flock->GetTransform().Parent()->Position().z;
        while (street.Runner->WorldPlacerPosition().z < place - 80.0f)
            street.Frame();
        // Both sides are checked: still sitting 80 units before their place, and in the air with
        // their sound 20 frames later. The second round shows whether they sit again after having
        // flown.
        EXPECT_FALSE(isFlying()) << time;
        for (int frame = 0; frame < 20; ++frame)
            street.Frame();
        EXPECT_TRUE(isFlying()) << time;
        EXPECT_TRUE(flock->AudioSources().front()->IsPlaying()) << time;
        for (int frame = 0; frame < 120; ++frame)
            street.Frame();
    }
}

/// A piece of track as who runs on the ground meets it, cell by cell.
class GroundPlan {
public:
    // The piece has to stand at the origin of the world, since its colliders are probed there. A
    // cell is closed only if it is solid both low and high; what blocks just one of the two
    // heights still leaves a way over or under it.
    explicit GroundPlan(const Chunk& piece) : _cells(piece.Info().ExitAnchorOffset.z) {
        for (int lane = 0; lane < 3; ++lane)
            for (int cell = 0; cell < _cells; ++cell)
                _isClosed[lane].push_back(IsSolid(lane, cell, 2.0f) && IsSolid(lane, cell, 14.0f));
    }

    /// The longest way that leads nowhere: he can neither go on nor change lane.
    int LongestTrap() const {
        // Whether one gets on from a cell depends only on cells behind it, so the loop goes from
        // the end to the start. The additional rows, all true, stand for the open track after the
        // piece and keep cell + length within the vector.
        std::vector<std::array<bool, 3>> leadsOn(_cells + CellsToChange + 1, {true, true, true});
        int longest = 0;
        std::array<int, 3> trap{};
        for (int cell = _cells - 1; cell >= 0; --cell)
            for (int lane = 0; lane < 3; ++lane) {
                // To change lane, the other one must be free for the whole length of the change,
                // and the cell where he arrives must lead on as well.
                const auto goesOn = [&](int to, int length) {
                    for (int i = 0; i < length; ++i)
                        if (IsClosed(to, cell + i))
                            return false;
                    return leadsOn[cell + length][to];
                };
                const bool isFree = !IsClosed(lane, cell);
                // A ramp is a way whatever stands behind it, because it leads up.
                const bool isWay =
                    isFree && (IsRamp(lane, cell) || goesOn(lane, 1) || (lane > 0 && goesOn(lane - 1, CellsToChange)) ||
                               (lane < 2 && goesOn(lane + 1, CellsToChange)));
                const auto at = static_cast<std::size_t>(lane);
                leadsOn[cell][at] = isWay;
                // Example: lane 0 is closed from cell 10 on, lane 1 at cells 8 and 9, and lane 2
                // is open. From cell 3 he still reaches lane 1 at cell 7 and then lane 2; cells 4
                // to 9 of lane 0 lead nowhere, a trap of 6.
                trap[at] = isFree && !isWay ? trap[at] + 1 : 0;
                longest = std::max(longest, trap[at]);
            }
        return longest;
    }

private:
    static constexpr int CellsToChange = 4;  // at full speed

    // Lane 1 is the middle, at x 0, and the probe sits in the centre of the cell. One hit is
    // enough; with none, the reference stays empty, which IsSolid and IsRamp rely on.
    static Engine::Ref<Engine::Collider> Find(int lane, int cell, float height) {
        std::array<Engine::Ref<Engine::Collider>, 1> found;
        const Engine::Vec3 place{static_cast<float>(lane - 1) * WorldConstants::CellWidth, height,
                                 (static_cast<float>(cell) + 0.5f) * WorldConstants::CellDepth};
        Engine::OverlapBox(place, {4.0f, 0.5f, 5.0f}, Engine::LayerMask({"Environment"}), found);
        return found[0];
    }
    static bool IsSolid(int lane, int cell, float height) { return static_cast<bool>(Find(lane, cell, height)); }
    static bool IsRamp(int lane, int cell) {
        const auto found = Find(lane, cell, 2.0f);
        return found && found->Object().Tag() == "Ramp";
    }
    // Cells after the end count as open, so that a lane change may finish on the next piece.
    bool IsClosed(int lane, int cell) const { return cell < _cells && _isClosed[lane][cell]; }

    int _cells;
    std::array<std::vector<bool>, 3> _isClosed;
};

TEST(Street, NoLaneEndsBeforeTheRunnerCanSeeIt) {
    Street street;
    for (const auto& piece : street.Pieces()) {
        // Colliders can be probed only in the world, so a copy is set up. The next one stands in
        // the same place, hence it is destroyed and a step is made before going on.
        Engine::SceneObject& copy = Engine::Copy(piece->Object(), {}, {});
        EXPECT_LE(GroundPlan(*copy.Find<Chunk>()).LongestTrap(), 6)
            << piece->Name() << " has a lane that ends, and this many cells before that nobody can leave it any more";
        Engine::Destroy(copy);
        street.Step(1.0f / 60.0f);
    }
}

}  // namespace
}  // namespace QARVO::Dunrail
