/*
 * Lines up places on a track, lets the spawn controller fill them and reads the result as a string
 * with one letter for each place. A test stores its spawn sets with Use, which also resets the
 * controller, and then calls Place one or more times. The places of later calls lie further along
 * the same track, so distances carry over from one call to the next. The expected strings follow
 * from distances, weights, priorities and groups, not from the luck of the draw.
 */
#include "GameData/GameDataManager.h"
#include "RunnerCore/Track/Spawning/SpawnController.h"
#include "RunnerCore/Track/Spawning/SpawnLocation.h"
#include "RunnerCore/Track/Spawning/Spawner.h"
#include "Tests/RunnerCore/Track/TrackContent.h"

namespace QARVO::Dunrail {
namespace {

using Group = Meta::Data::SpawnLocationGroup;
using Set = Meta::Data::SpawnSetData;

/// Places on the track, 100 units apart, that the controller fills with keys, gems and boxes.
struct Spawning : testing::Test {
    // world is declared before controller, so it is ready when Load runs in the initializer. Load
    // must not use z, which gets its value only afterwards.
    Spawning() : controller(Load()) { world.Provide(controller); }

    SpawnController& Load() {
        world.Load(R"([
            {"template": "KeyItem"}, {"template": "GemItem"}, {"template": "BoxItem"},
            {"type": "SingleSpawner", "name": "KeySpawner", "_template": "KeyItem"},
            {"type": "SingleSpawner", "name": "GemSpawner", "_template": "GemItem"},
            {"type": "SingleSpawner", "name": "BoxSpawner", "_template": "BoxItem"},
            {"type": "SpawnID", "name": "Key", "_spawner": "KeySpawner"},
            {"type": "SpawnID", "name": "Gem", "_spawner": "GemSpawner"},
            {"type": "SpawnID", "name": "Box", "_spawner": "BoxSpawner"},
            {"type": "SpawnID", "name": "Token"},
            {"type": "SpawnIDCollection", "name": "Ids", "_loadedAssets": ["Key", "Gem", "Box", "Token"]},
            {"type": "QarvoRandomContainer", "name": "Random"},
            {"type": "SpawnController", "name": "Controller", "_qarvoRandomContainer": "Random", "_spawnIds": "Ids",
             "_tokenSpawnID": "Token"}])");
        return world.Named<SpawnController>("Controller");
    }

    void Use(std::vector<Set> sets) {
        Meta::GameDataManager::Instance().SpawnData()->SpawnSets = std::move(sets);
        // The reset follows the new sets so that the controller starts over with them. z goes on,
        // so the track itself doesn't start again.
        controller.ResetSpawnController();
    }
    /// One letter for each place: "K" for a key, "." for nothing.
    std::string Place(int count, Group group = Group::Easy) {
        std::vector<SpawnLocation*> places;
        for (int i = 0; i < count; ++i) {
            auto& place = world.Spawn<SpawnLocation>("Place", {{"_spawnGroup", group}});
            // z is kept between calls: after Place(5) the next place lies at 600.
            place.GetTransform().SetPosition({0, 0, z += 100.0f});
            places.push_back(&place);
        }
        // The places must all stand at their positions before the controller looks at them. An
        // item then shows as the first child of its place, and KeyItem gives "K".
        controller.UpdateSpawns();
        std::string items;
        for (SpawnLocation* place : places) {
            place->Spawn();
            items += place->GetTransform().ChildCount() ? place->GetTransform().Child(0).Name()[0] : '.';
        }
        return items;
    }

    TrackWorld world;
    SpawnController& controller;
    float z = 0.0f;
};

TEST_F(Spawning, KeepsItemsOfASetAndOfAKindApart) {
    Use({{.ID = "Set",
          .ActivationChance = 1.0f,
          .MinDistanceToPrevious = 200,
          .SpawnEntries = {{"Key", 1, 0, {Group::Easy}}}}});
    // Keys lie at 100, 300 and 500. The last one still counts in the next call, so 600 is too near
    // and 700 is just far enough.
    EXPECT_EQ(Place(5), "K.K.K");
    EXPECT_EQ(Place(3), ".K.") << "also from one piece of track to the next";
    controller.WorldReposition(1000.0f);
    // The last key moves from 700 to -300 with the world. z has to move along, from 800 to -200,
    // so the next place at -100 is again exactly 200 away.
    z -= 1000.0f;
    EXPECT_EQ(Place(2), "K.");

    Use({{.ID = "Set",
          .ActivationChance = 1.0f,
          .SpawnEntries = {{"Key", 1, 300, {Group::Easy}}, {"Gem", 1000000, 400, {Group::Easy}}}}});
    // The gem's weight wins wherever both are allowed, at 100 and 500. At 200 and 600 the gem is
    // too near to the last one and the key steps in. At 300 and 400 both are too near.
    EXPECT_EQ(Place(6), "GK..GK");
}

TEST_F(Spawning, AsksSetsByPriorityUntilOneAllowsNoOther) {
    const Set gems{
        .ID = "Gems", .Priority = 1, .ActivationChance = 1.0f, .SpawnEntries = {{"Gem", 1, 0, {Group::Easy}}}};
    Set keys{.ID = "Keys",
             .Priority = 2,
             .ActivationChance = 1.0f,
             .MinDistanceToPrevious = 200,
             .SpawnEntries = {{"Key", 1, 0, {Group::Easy}}}};
    Use({gems, keys});
    // Keys have the higher priority number and are asked first, although they are listed last.
    // Gems get the places that are too near for a key.
    EXPECT_EQ(Place(4), "KGKG");

    keys.AllowsOtherSpawnSets = false;
    Use({gems, keys});
    // A set that allows no others also closes the places it leaves empty itself.
    EXPECT_EQ(Place(4), "K.K.");

    keys.SpawnEntries[0].SpawnID = "Token";  // there are none now, so the set must not keep others away
    Use({gems, keys});
    EXPECT_EQ(Place(2), "GG");
}

TEST_F(Spawning, LooksAtWhatAPlaceIsMadeFor) {
    // For an easy place there is only an id that isn't in the collection and a key of weight 0, so
    // it stays empty.
    Use({{.ID = "Set",
          .ActivationChance = 1.0f,
          .SpawnEntries = {
              {"Box", 1, 0, {Group::Medium}}, {"Unknown", 5, 0, {Group::Easy}}, {"Key", 0, 0, {Group::Easy}}}}});
    EXPECT_EQ(Place(1, Group::Easy), ".");
    EXPECT_EQ(Place(1, Group::Medium), "B");
}

TEST_F(Spawning, PutsAForcedItemAtTheNextPlace) {
    Use({{.ID = "Set", .ActivationChance = 1.0f, .SpawnEntries = {{"Key", 1, 0, {Group::Easy}}}}});
    controller.ForceNextSpawn(world.FindData<SpawnID>("Gem"));
    // The gem comes although the set has only keys, and the other places of that update stay
    // empty. The next update is back to normal.
    EXPECT_EQ(Place(3), "G..");
    EXPECT_EQ(Place(3), "KKK");
}

TEST_F(Spawning, ForgetsPlacesOnPartsThatWereOnlyMadeAhead) {
    Use({{.ID = "Set",
          .ActivationChance = 1.0f,
          .MinDistanceToPrevious = 1000,
          .SpawnEntries = {{"Key", 1, 0, {Group::Easy}}}}});
    world.MakeChunk("Piece", 8, R"({"name": "Place", "components": {"SpawnLocation": {"_spawnGroup": "Easy"}}})");
    // With 1000 between two keys, a key given to the place in this inactive copy could leave the
    // one at 100 empty.
    Engine::Copy(world.Template("Piece")).SetActive(false);

    EXPECT_EQ(Place(1), "K");
}

}  // namespace
}  // namespace QARVO::Dunrail
