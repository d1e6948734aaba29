#include "Foundation/Systems/DataAssetSystem.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Track/Chunks/DunrailChunk.h"
#include "RunnerCore/Track/Spawning/SpawnLocation.h"
#include "RunnerCore/Track/Spawning/Spawner.h"
#include "Tests/RunnerCore/MortalRunner.h"

namespace QARVO::Dunrail {
namespace {

/// A runner whom the things on the track can find.
struct FoundRunner : MortalRunner {
    FoundRunner() {
        Load(R"([{"type": "MainCharacterSystem", "name": "MainCharacterSystem"},
                 {"template": "Coin", "components": {"CoinPickup": {"_curveItemRepositioner": "."}, "CurveItemRepositioner": {"_speedChangeEventChannel": "Faster"}}},
                 {"type": "EventChannel", "name": "Faster"}])");
        Provide(FindData<MainCharacterSystem>());
        Runner->Teleport({});
    }
    void Load(std::string_view text) { Engine::ContentStore::Current().Load(text, "Test.json"); }
};

TEST(CurveSpawner, StretchesARowOfCoinsForAFasterRunner) {
    FoundRunner track;
    track.Load(R"([
        {"type": "Curve", "name": "Arc", "_animationCurve": [[0, 0], [0.5, 1], [1, 0]], "_yScale": 20, "_zScale": 100},
        {"type": "CurveSpawner", "name": "Coins", "_template": "Coin", "_curve": "Arc", "_baseNumItems": 5,
         "_scaleWithSpeed": true, "_repositionWithSpeed": true, "_isInAir": true}])");
    Spawner& coins = *track.FindData<Spawner>("Coins");
    Engine::Transform& place = track.CreateObject("Place").GetTransform();
    track.Runner->StartMotor(0.0f);

    coins.Spawn({0, 0, 500}, place);

    ASSERT_EQ(place.ChildCount(), 5);
    EXPECT_EQ(place.Child(0).Position(), Engine::Vec3(0, 0, 450));
    EXPECT_EQ(place.Child(2).Position(), Engine::Vec3(0, 20, 500));

    place.SetPosition({0, 0, 500});
    for (int i = 0; i < 5; ++i)
        place.Child(i).SetLocalPosition({});
    track.Runner->StartMotor(60.0f);
    track.Runner->UpdateForwardSpeedTarget();
    const float faster = track.Runner->SpeedModifier();
    ASSERT_GT(faster, 1.2f);
    track.FindData<Common::EventChannel>("Faster")->Raise();
    EXPECT_FLOAT_EQ(place.Child(0).LocalPosition().z, -50.0f * faster);
    EXPECT_FLOAT_EQ(place.Child(2).LocalPosition().z, 0.0f);

    Engine::Transform& next = track.CreateObject("Next").GetTransform();
    coins.Spawn({0, 0, 500}, next);
    EXPECT_EQ(next.ChildCount(), static_cast<int>(4.5f * faster) + 1);
}

TEST(SpawnLocation, TakesItsItemAwayWhenTheRunnerFliesOver) {
    FoundRunner track;
    track.Load(R"({"type": "SingleSpawner", "name": "Coins", "_template": "Coin"})");
    std::vector<SpawnLocation*> places;
    for (const float z : {150.0f, 900.0f, 5000.0f}) {
        places.push_back(
            &track.Spawn<SpawnLocation>("Place", {{"_spawnerOverride", track.FindData<Spawner>("Coins")}}));
        places.back()->GetTransform().SetPosition({0, 0, z});
        places.back()->Spawn();
    }
    const auto items = [&] {
        std::string items;
        for (const SpawnLocation* place : places)
            items += place->GetTransform().ChildCount() ? "o" : ".";
        return items;
    };
    track.Run(0.1f);
    EXPECT_EQ(items(), "ooo");

    track.Runner->Fly(100.0f, 10.0f, 200.0f, 1.0f);
    track.Run(0.1f);

    EXPECT_EQ(items(), "o.o") << "the first one is so near that it would be seen to go";
    places[1]->Spawn();
    EXPECT_EQ(items(), "o.o");
}

TEST(MovingTrain, CarriesWhatLiesOnItsRoofUntilItMeetsTheRunner) {
    FoundRunner track;
    track.Load(R"({"template": "Piece", "components": {
            "DunrailChunk": {"_chunkBlockRenderer": ".", "_info": {"ExitAnchorOffset": [0, 0, 8]}}, "ChunkBlockRenderer": {}},
        "children": [{"name": "Train", "position": [0, 0, 45], "components": {
                          "MovingTrain": {"_chunk": "/", "_pickups": "./Roof", "_speed": 0.5}},
                      "children": [{"name": "Roof", "position": [0, 30, 0]}]}]})");
    Engine::SceneObject& piece = Engine::Copy(*Engine::ContentStore::Current().FindTemplate("Piece"));
    piece.GetTransform().SetPosition({0, 0, 355});
    const Engine::Transform& roof = piece.GetTransform().Child(0).Child(0);
    EXPECT_LT(roof.Position().y, -900.0f);

    const auto chunk = piece.Find<DunrailChunk>();
    chunk->OnGraphicsSpawnStarted.Raise(chunk);
    chunk->OnGraphicsSpawned.Raise(chunk);
    track.Step(0.01f);
    EXPECT_EQ(roof.LocalPosition(), Engine::Vec3(0, 30, 200));

    track.Runner->Teleport({0, 0, 300});
    track.Step(0.01f);
    EXPECT_EQ(roof.LocalPosition(), Engine::Vec3(0, 30, 50));

    chunk->Despawn();
    EXPECT_LT(roof.Position().y, -900.0f);
}

}  // namespace
}  // namespace QARVO::Dunrail
