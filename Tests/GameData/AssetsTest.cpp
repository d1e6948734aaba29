#include "GameData/Assets/AssetLoaderGroup.h"

#include "Foundation/Systems/NamedDataAsset.h"
#include "Tests/TestWorld.h"

namespace QARVO::Dunrail {
namespace {

using Common::KeyDataAsset;

struct AssetGroup : testing::Test {
    AssetGroup() {
        world.CreateData<KeyDataAsset>("Torvin_Run");
        world.CreateData<KeyDataAsset>("torvin_menu");
        group.OnRequestsSuccess.Add({&world.CreateData<KeyDataAsset>("listener"), [this] { ++successes; }});
        group.OnRequestsError.Add({&world.CreateData<KeyDataAsset>("listener2"), [this] { ++errors; }});
    }
    void Settle() {
        for (int i = 0; i < 5; ++i)
            world.Step(0.01f);
    }
    TestWorld world;
    AbstractAssetLoaderGroup group;
    int successes = 0;
    int errors = 0;
};

TEST_F(AssetGroup, TellsOnceWhenAllAreThereAndNeverInsideTheCall) {
    group.Register<KeyDataAsset>("TORVIN_run");
    group.Register<KeyDataAsset>("torvin_menu");
    group.Load();
    EXPECT_EQ(successes, 0);
    Settle();
    EXPECT_EQ(successes, 1);
    EXPECT_EQ(group.GetAsset<KeyDataAsset>("torvin_run")->Name(), "Torvin_Run");

    AbstractAssetLoaderGroup late;  // everything is loaded already, so it hears of each
    late.OnRequestsSuccess.Add({&world.CreateData<KeyDataAsset>("listener3"), [this] { ++successes; }});
    late.Register<KeyDataAsset>("torvin_run");
    late.Register<KeyDataAsset>("torvin_menu");
    late.Load();
    Settle();
    EXPECT_EQ(successes, 3);
}

TEST_F(AssetGroup, NamesWhatFailed) {
    group.Register<KeyDataAsset>("nobody");
    group.Register<KeyDataAsset>("torvin_menu");
    group.Load();
    Settle();
    EXPECT_EQ(errors, 1);
    EXPECT_EQ(successes, 0);
    EXPECT_EQ(group.GetFirstFailed(), "nobody");
    world.errors.Expect("There is no asset \"nobody\".");
}

TEST_F(AssetGroup, ReleasedInTheMiddleItHearsNothing) {
    group.Register<KeyDataAsset>("torvin_menu");
    group.Load();
    world.Step(0.01f);
    group.ReleaseAll();
    Settle();
    EXPECT_EQ(successes + errors, 0);
    EXPECT_EQ(AssetManager::Instance().GetRequest<KeyDataAsset>("torvin_menu")->Status(),
              AssetRequest::RequestStatus::Idle);
}

}  // namespace
}  // namespace QARVO::Dunrail
