/*
 * Checks the life of a component that comes into being when it is first asked for. It has to
 * survive the unloading of a scene, give way to a copy placed in the world, and not come back once
 * the game quits. Each test builds its own TestWorld before it touches the singleton.
 */
#include "Foundation/Singletons/SingletonComponentManager.h"
#include "Tests/TestWorld.h"

namespace QARVO::Dunrail {
namespace {

using Components::Utilities::SingletonComponent;
using Components::Utilities::SingletonComponentManager;

class Lantern final : public SingletonComponent<Lantern> {};
void Describe(Engine::TypeBuilder<Lantern>& type) { type.Base<Engine::Component>().CreatedAt(Lantern::CreationOrder); }
const Engine::Described<Lantern> lantern;

TEST(SingletonComponent, IsMadeAtFirstUseAndOutlivesItsScene) {
    TestWorld world;
    EXPECT_FALSE(Lantern::IsInstantiated());
    Engine::Scene& scene = world.LoadScene("Scene", [] {});
    // The scene is active when the lantern is made, so the unload below would take the lantern
    // along if it belonged there.
    world.SetActiveScene(scene);

    const Engine::Ref<Lantern> made = Lantern::Instance();
    world.UnloadScene(scene);
    world.Step(0.01f);

    EXPECT_EQ(Lantern::Instance(), made);
    EXPECT_FALSE(made->IsSavedInHierarchy());

    Engine::Destroy(made->Object());
    EXPECT_FALSE(Lantern::IsInstantiated());
    EXPECT_NE(Lantern::Instance(), made);
}

TEST(SingletonComponent, GivesWayToTheCopyOfAScene) {
    TestWorld world;
    const Engine::Ref<Lantern> onDemand = Lantern::Instance();

    const Engine::Ref<Lantern> placed = world.Spawn<Lantern>("Placed");

    // A Ref turns false once its target is destroyed. No Step runs in between, so the exchange has
    // to happen within Spawn.
    EXPECT_FALSE(onDemand);
    EXPECT_EQ(Lantern::Instance(), placed);
    EXPECT_EQ(SingletonComponentManager::Instance().FindSingleton<Lantern>(), placed);
}

TEST(SingletonComponent, AVisibleOneStaysWhenAHiddenOneComes) {
    TestWorld world;
    const Engine::Ref<Lantern> old = Lantern::Instance();
    old->SetSavedInHierarchy(true);
    Engine::SceneObject& object = world.CreateObject("Newcomer");
    // Both flags are set before the second lantern is added, so they already count whenever the
    // two are compared.
    object.SetHideFlags(Engine::HideFlags::HideAndDontSave);

    object.AddComponent<Lantern>();
    world.Step(0.01f);

    EXPECT_EQ(Lantern::Instance(), old);
}

TEST(SingletonComponent, IsNotMadeAnewWhileTheGameQuits) {
    TestWorld world;
    const Engine::Ref<Lantern> old = Lantern::Instance();
    world.Quit();
    EXPECT_EQ(Lantern::Instance(), old);
    Engine::Destroy(old->Object());
    // Quitting refuses only the creation: the old lantern was still handed out above, and after
    // its end the result is an empty Ref.
    EXPECT_FALSE(Lantern::Instance());
}

}  // namespace
}  // namespace QARVO::Dunrail
