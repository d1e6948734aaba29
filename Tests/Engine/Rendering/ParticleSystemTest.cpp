#include "Engine/Rendering/ParticleSystem.h"

#include "Engine/SceneObject.h"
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
    world.Run(2.0f);
    EXPECT_EQ(listener.ends, 2);
}

}  // namespace
}  // namespace Engine
