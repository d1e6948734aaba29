/*
 * Tests pools that park copies of templates and hand them out again instead of creating new ones.
 * A SpawnPool holds one TemplatePool for each template it knows, and the PoolManager finds pools
 * by name and runs the balancing that fills and culls them over several frames. Spawning takes a
 * parked copy if there is one, and despawning deactivates it and parks it. The manager's state is
 * reached through static calls, so the tests use it beside the fixture's own pool.
 */
#include "Components/Pools/PoolManager.h"
#include "Components/Pools/PooledObjects.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Platform/Log.h"
#include "Tests/Allocations.h"
#include "Tests/TestWorld.h"

#include <gmock/gmock.h>

namespace QARVO::Dunrail {
namespace {

using Components::PoolManager;
using Components::SpawnPool;
using Components::TemplatePool;
using Engine::SceneObject;

/// A world with one pool and a template to hand out copies of.
struct Pools : testing::Test {
    TestWorld world;
    SceneObject& coin = world.CreateTemplate("Coin");
    const Engine::Ref<SpawnPool> pool = PoolManager::Pools().Create("Items");

    // Gives up after 100 frames, so balancing that never ends makes a test fail rather than hang.
    int Balance() {  // frames until it has ended
        int frames = 0;
        PoolManager::SetBalancingEnabled(true);
        for (; PoolManager::Working() && frames < 100; ++frames)
            world.Step(0.01f);
        return frames;
    }
};

TEST_F(Pools, HandOutTheCopyThatWasParkedLast) {
    const auto first = pool->Spawn(coin, {1, 2, 3}, {});
    const auto second = pool->Spawn(coin);
    pool->Despawn(*first);
    pool->Despawn(*second);
    EXPECT_FALSE(second->IsActiveInTree());

    SceneObject& parent = world.CreateObject("Chunk");
    // Parked copies are handed out last in, first out, so second comes back before first. It takes
    // the new position and parent, not those of its earlier use.
    const auto third = pool->Spawn(coin, {4, 5, 6}, {}, &parent.GetTransform());

    EXPECT_EQ(third, second);
    EXPECT_TRUE(third->IsActiveInTree());
    EXPECT_EQ(third->GetTransform().Position(), Engine::Vec3(4, 5, 6));
    EXPECT_EQ(third->GetTransform().Parent(), &parent.GetTransform());
    EXPECT_EQ(first->Name(), "Coin(Clone)001");
}

TEST_F(Pools, TakeNoMemoryForACopyThatIsThere) {
    SceneObject& chunk = world.CreateObject("Chunk");
    const auto useOne = [&] { pool->Despawn(*pool->Spawn(coin, {1, 2, 3}, {}, &chunk.GetTransform())); };
    useOne();
    // The first round creates the copy and the second reuses it, so whatever is allocated once is
    // there before the count is taken.
    useOne();
    const long before = AllocationCount();
    for (int i = 0; i < 100; ++i)
        useOne();
    EXPECT_EQ(AllocationCount(), before);
}

/// Hears of its own coming and going.
class Listener final : public Engine::Component {
public:
    void OnSpawned(Engine::Ref<SpawnPool> pool) { heard += "+" + pool->poolName; }
    void OnDespawned(Engine::Ref<SpawnPool> pool) { heard += "-" + pool->poolName; }
    std::string heard;
};
void Describe(Engine::TypeBuilder<Listener>& type) {
    type.Named("QARVO.Test.PoolListener")
        .Base<Engine::Component>()
        .Operation("OnSpawned", &Listener::OnSpawned)
        .Operation("OnDespawned", &Listener::OnDespawned);
}
const Engine::Described<Listener> listener;

TEST_F(Pools, TellTheirCopiesWhenContentWantsIt) {
    coin.AddComponent<Listener>();
    pool->sendSpawnMessages = true;
    const auto copy = pool->Spawn(coin);
    pool->Despawn(*copy);
    EXPECT_EQ(copy->Find<Listener>()->heard, "+Items-Items");
}

TEST_F(Pools, TakeInWhatASceneMadeItself) {
    // The item names its template only by text, so the pool has to know the coin before the item
    // looks for it.
    pool->GetTemplatePool(coin);
    const auto& item = world.Spawn<Components::PreRuntimePoolItem>(
        "Lying coin", {{"poolName", std::string("Items")}, {"templateName", std::string("Coin")}});
    world.Step(0.01f);
    EXPECT_FALSE(item.Object().IsActiveInTree());
    // The pool hands out the very object that lay in the scene and creates no other.
    EXPECT_EQ(pool->Spawn(coin).Get(), &item.Object());
}

TEST_F(Pools, KnowTheTemplatesThatContentListsInThem) {
    Engine::ContentStore::Current().Load(R"([
        {"template": "Star"},
        {"template": "SkyPool", "components": {"SpawnPool": {"_templatePoolGroups": [{"templatePools": [
            {"template": "Star", "preloadAmount": 4, "cullDespawned": true, "cullAbove": 2},
            {"preloadAmount": 1}]}]}}}])",
                                         "Sky.json");
    const auto sky = PoolManager::Pools().TryGetValue("Sky");
    EXPECT_FALSE(sky);  // a template is no pool yet
    Engine::Copy(*Engine::LoadResource<SceneObject>("SkyPool"));
    // The list asks for 4 copies ahead but culls above 2, so 2 remain. Its second entry names no
    // template and adds no pool.
    Balance();
    EXPECT_EQ(PoolManager::Pools()["Sky"]->TemplatePoolCount(), 1);
    EXPECT_EQ(PoolManager::Pools()["Sky"]->GetTemplatePool(0).TotalCount(), 2);
    EXPECT_TRUE(PoolManager::Pools()["Sky"]->Spawn("Star"));
}

TEST_F(Pools, KeepATemplateInOnePoolOnly) {
    const auto other = PoolManager::Pools().Create("Others");
    const auto copy = pool->Spawn(coin);

    // The coin belongs to the first pool, so the second passes the copy on to it and also fetches
    // it from there, without ever gaining a pool of its own for the coin. A template that no pool
    // knows goes to the one called Default.
    other->Despawn(*copy);

    EXPECT_EQ(other->Spawn(coin), copy);
    EXPECT_EQ(other->TemplatePoolCount(), 0);

    SceneObject& star = world.CreateTemplate("Star");
    EXPECT_EQ(PoolManager::Spawn(star)->GetTransform().Parent(),
              &PoolManager::Pools().TryGetValue("Default")->GetTransform());
}

TEST_F(Pools, PlaceANewCopyThatIsWantedAtZeroWhereThePoolStands) {
    pool->GetTransform().SetPosition({0, 0, 50});
    const auto copy = pool->Spawn(coin);
    // Zero, the position when none is given, means the pool's own place for a new copy only. A
    // parked copy is set to exactly zero, so the same call gives (0, 0, 50) first and (0, 0, 0)
    // later.
    EXPECT_EQ(copy->GetTransform().Position(), Engine::Vec3(0, 0, 50));
    pool->Despawn(*copy);
    EXPECT_EQ(pool->Spawn(coin)->GetTransform().Position(), Engine::Vec3());
}

TEST_F(Pools, RespectTheLimitOfATemplate) {
    TemplatePool& coins = pool->GetTemplatePool(coin);
    coins.limitInstances = true;
    coins.limitAmount = 2;
    const auto first = pool->Spawn(coin), second = pool->Spawn(coin);
    EXPECT_FALSE(pool->Spawn(coin));
    // The counter also includes the request that was refused: two copies made and one denied give
    // 3.
    EXPECT_EQ(coins.loadedOnDemand, 3);

    coins.limitFIFO = true;
    // With limitFIFO a full pool takes back the copy that has been out longest: first, and then
    // second, as first has just been handed out anew.
    EXPECT_EQ(pool->Spawn(coin), first);
    EXPECT_EQ(pool->Spawn(coin), second);

    coins.limitAmount = 0;
    pool->Clear();
    // With a limit of 0 and no copy in use there is nothing to take back, so even limitFIFO gives
    // nothing.
    EXPECT_FALSE(pool->Spawn(coin));
}

TEST_F(Pools, SaySoWhenSomethingIsGivenBackTwice) {
    const auto copy = pool->Spawn(coin);
    pool->Despawn(*copy);
    pool->Despawn(*copy);
    world.errors.Expect("has already been despawned");
}

TEST_F(Pools, ReplaceACopyThatDiedWithItsParent) {
    SceneObject& chunk = world.CreateObject("Chunk");
    // The parked copy stays below the chunk and dies with it. The next spawn must notice the dead
    // entry, report it and make a new copy, leaving a count of 1.
    pool->dontReparent = true;
    const auto copy = pool->Spawn(coin, &chunk.GetTransform());
    pool->Despawn(*copy);
    Engine::Destroy(chunk);

    const auto next = pool->Spawn(coin);

    ASSERT_TRUE(next);
    EXPECT_EQ(pool->GetTemplatePool(coin).TotalCount(), 1);
    world.errors.Expect("Make sure you didn't delete a despawned instance directly.");
}

TEST_F(Pools, TakeBackAfterSomeTimeOnlyWhatWasNotHandedOutAnewMeanwhile) {
    const auto copy = pool->Spawn(coin);
    pool->Despawn(*copy, 0.0f);
    EXPECT_FALSE(SpawnPool::IsSpawned(*copy));

    pool->Spawn(coin);
    // This delayed return is overtaken by the immediate one. When its 0.1 seconds are over the
    // copy has a new user, so it must do nothing.
    pool->Despawn(*copy, 0.1f);
    pool->Despawn(*copy);
    pool->Spawn(coin);  // the same copy, for somebody else
    world.Run(0.3f);
    EXPECT_TRUE(SpawnPool::IsSpawned(*copy));

    // The counterpart: without a return in between, the delay does take the copy back.
    pool->Despawn(*copy, 0.1f);
    world.Run(0.3f);
    EXPECT_FALSE(SpawnPool::IsSpawned(*copy));
}

TEST_F(Pools, HaveNamesWithoutTheWordPool) {
    EXPECT_EQ(pool->Name(), "ItemsPool");
    EXPECT_EQ(pool->poolName, "Items");
    const auto widgets = PoolManager::Pools().Create("OffersWidgetPool");
    EXPECT_EQ(widgets->Name(), "OffersWidgetPoolPool");
    EXPECT_EQ(PoolManager::Pools().TryGetValue("OffersWidgetPool"), widgets);
    // "OffersWidget" and "OffersWidgetPool" count as one name, so it is taken already.
    EXPECT_FALSE(PoolManager::Pools().Create("OffersWidget"));

    Engine::Destroy(widgets->Object());  // its name is free at once, though its end comes with the frame's
    const auto next = PoolManager::Pools().Create("OffersWidget");
    world.Step(0.01f);
    // The old pool's late end must not remove the entry that the new one has made under the same
    // name.
    EXPECT_EQ(PoolManager::Pools()["OffersWidget"], next);
}

TEST_F(Pools, KeepTheFirstOfTwoWithOneName) {
    SceneObject& object = world.CreateObject("ItemsPool");
    object.AddComponent<SpawnPool>();
    // The component takes its name from the object, "ItemsPool" without its ending, and so
    // collides with the fixture's pool.
    EXPECT_THAT(world.errors.Take(), testing::ElementsAre(testing::HasSubstr("'Items' already exists")));

    Engine::Destroy(object);
    world.Step(0.01f);

    EXPECT_THAT(world.errors.Take(), testing::ElementsAre(testing::HasSubstr("Unable to remove 'Items'")));
    // The refused pool also tries to sign off when it is destroyed; that attempt must leave the
    // first one's entry alone.
    EXPECT_EQ(PoolManager::Pools()["Items"], pool);
}

TEST_F(Pools, AreFilledAheadAndCulledAFewCopiesInEachFrame) {
    TemplatePool& coins = pool->GetTemplatePool(coin);
    coins.preloadAmount = 5;
    PoolManager::SetBalancingBudgetMS(0);  // one operation in each frame
    std::vector<float> progress;
    PoolManager::BeginBalancing([&](float done) { progress.push_back(done); });

    EXPECT_GE(Balance(), 5);
    EXPECT_EQ(coins.Despawned().size(), 5u);
    // Each of the 5 copies adds a fifth, from 0.0 to 1.0, and the end reports 1.0 once more.
    EXPECT_THAT(progress, testing::ElementsAre(0.0f, 0.2f, 0.4f, 0.6f, 0.8f, 1.0f, 1.0f));

    coins.cullDespawned = true;
    coins.cullAbove = 2;
    Balance();
    EXPECT_EQ(coins.TotalCount(), 2);
}

TEST_F(Pools, EndTheirBalancingWhateverHappensMeanwhile) {
    SceneObject& star = world.CreateTemplate("Star");
    pool->GetTemplatePool(coin).preloadAmount = 100;
    PoolManager::GetDefaultSpawnPool()->GetTemplatePool(star).preloadAmount = 100;
    PoolManager::SetBalancingBudgetMS(0);
    PoolManager::SetBalancingEnabled(true);
    // With one operation in each frame, 0.1 seconds cannot finish 200 copies, so the next calls
    // hit the balancing midway.
    world.Run(0.1f);
    ASSERT_TRUE(PoolManager::Working());

    pool->WipeSpawnPool();  // a theme changes: the rest goes on
    world.Run(0.5f);
    EXPECT_GT(PoolManager::Pools()["Default"]->GetTemplatePool(star).TotalCount(), 10);

    PoolManager::Pools()["Default"]->Clear();  // it hosts the routine
    // Clearing the hosting pool stops the routine, and Working() must say so at once; if it stayed
    // true, a new start could be taken for one still running.
    EXPECT_FALSE(PoolManager::Working());
    PoolManager::TriggerPoolBalancing();
    EXPECT_TRUE(PoolManager::Working());
}

TEST_F(Pools, StopCullingWhileAllCopiesAreInUse) {
    TemplatePool& coins = pool->GetTemplatePool(coin);
    coins.cullDespawned = true;
    coins.cullAbove = 1;
    coins.preloadAmount = 10;
    const auto first = pool->Spawn(coin), second = pool->Spawn(coin);
    // Two copies exceed the limit of 1, but both are in use and cannot be culled. Balancing has to
    // end instead of waiting for one to return.
    EXPECT_LT(Balance(), 5);

    pool->Despawn(*first);
    Balance();
    // Once first is parked it can be culled, and the copy still in use is the one that remains.
    EXPECT_EQ(coins.TotalCount(), 1);
    EXPECT_TRUE(second);
}

}  // namespace
}  // namespace QARVO::Dunrail
