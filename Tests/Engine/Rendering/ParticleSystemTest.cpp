/*
 * Runs particle systems in a test world and checks when listeners hear that they stopped and how
 * large their particles are drawn. One case counts calls on a component beside the system while
 * time moves on. The other reads the instance matrix that KeepsPicture recorded.
 */
#include "Engine/Rendering/ParticleSystem.h"

#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/ParticleRenderer.h"
#include "Engine/Rendering/Shader.h"
#include "Engine/SceneObject.h"
#include "Tests/KeepsPicture.h"
#include "Tests/TestWorld.h"

namespace Engine {
namespace {

class HearsTheEnd final : public Component {
public:
    int ends = 0;

protected:
    void OnParticlesStopped() override { ++ends; }
};
void Describe(TypeBuilder<HearsTheEnd>& type) { type.Base<Component>(); }
const Described<HearsTheEnd> hearsTheEnd;

TEST(ParticleSystem, TellsOnceWhenItHasRunOutByItself) {
    QARVO::Dunrail::TestWorld world;
    // Emission lasts 0.5 and a particle lives 1.0. At 0.7 nothing new is born but some still fly;
    // at 1.7 even one born at 0.5 has been gone since 1.5.
    auto& system = world.Spawn<ParticleSystem>("Dust", {{"duration", 0.5f}, {"life", Vec2{1.0f, 1.0f}}});
    auto& listener = system.Object().AddComponent<HearsTheEnd>();

    world.Run(0.7f);
    EXPECT_FALSE(system.IsPlaying());
    EXPECT_FALSE(system.IsStopped());  // the last ones still fly
    EXPECT_EQ(listener.ends, 0);
    world.Run(1.0f);
    EXPECT_TRUE(system.IsStopped());
    world.Run(1.0f);
    EXPECT_EQ(listener.ends, 1);

    system.Play();
    system.Stop();  // before the first one is born
    world.Run(0.1f);
    EXPECT_EQ(listener.ends, 2);

    system.Play();
    world.Run(0.2f);
    EXPECT_FALSE(system.Particles().empty());
    system.Object().SetActive(false);  // into its pool: nobody may take it back again
    // Hiding cuts the flight short, which must not count as an end, so the counter stays at 2.
    world.Run(2.0f);
    EXPECT_EQ(listener.ends, 2);
}

TEST(ParticleSystem, GrowsWithItsObjectWhenItMovesWithIt) {
    QARVO::Dunrail::TestWorld world;
    const KeepsPicture graphics(world);
    auto& system = world.Spawn<ParticleSystem>(
        "Sparks", {{"rate", 0.0f}, {"burst", 1}, {"startSpeed", 0.0f}, {"stayInWorld", false}});
    auto& material = world.Data<Material>("Spark", {{"shader", Ref(world.CreateData<Shader>("Soft"))}});
    system.Object().AddComponent<ParticleRenderer>().SetMaterial(material);
    system.GetTransform().SetPosition({0, 0, 10});
    for (const float scale : {1.0f, 40.0f}) {  // units of a screen are small
        system.GetTransform().SetLocalScale(Vec3{scale, scale, scale});
        world.Step(0.01f);
        // A rate of 0 and a burst of 1 leave a single instance. As it moves with its object, the
        // first diagonal entry of its matrix follows the scale: 1, then 40.
        ASSERT_EQ(graphics.picture.instances.size(), 1u);
        EXPECT_NEAR(graphics.picture.instances[0].place[0][0], scale, 0.01f);
    }
}

}  // namespace
}  // namespace Engine
