#include "RunnerCore/Track/Dressing/CombinedMeshes.h"

#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Presentation/Theme/ThemedAsset.h"
#include "Tests/MeshOf.h"
#include "Tests/TestWorld.h"

namespace QARVO::Dunrail {
namespace {

TEST(CombinedMeshes, JoinWhatWearsOneMaterialAndGiveItBack) {
    TestWorld world;
    auto& paint = world.CreateData<Engine::Material>("Paint");
    Engine::Mesh& mesh = Engine::MeshOf(9000);  // two fit into one mesh, three don't
    auto& combined = Engine::CreateObject("CombinedMeshes").AddComponent<CombinedMeshes>();
    combined.GetTransform().SetPosition({0, 0, 100});
    std::vector<Engine::Ref<Engine::MeshRenderer>> houses;
    for (int i = 0; i < 3; ++i) {
        auto& house = Engine::CreateObject("House");
        house.GetTransform().SetPosition({0, 0, 110.0f + static_cast<float>(i)});
        house.AddComponent<Engine::MeshFilter>().SetMesh(mesh);
        houses.emplace_back(house.AddComponent<Engine::MeshRenderer>())->SetMaterials({paint});
        combined.GenerateCombinableCache(house.AddComponent<ThemedAsset>(), house.GetTransform(), true, true);
    }

    Engine::Start(combined, combined.CombineMeshes(combined.CombinableCache().at(paint), paint));
    for (int frame = 0; frame < 4; ++frame)
        world.Step(0.01f);

    EXPECT_FALSE(houses[0]->IsEnabled());
    ASSERT_EQ(combined.GetTransform().ChildCount(), 2);
    const auto large = combined.GetTransform().Child(0).Object().Find<Engine::MeshFilter>()->GetMesh();
    EXPECT_EQ(large->VertexCount(), 18000);
    EXPECT_EQ(large->Data().vertices.back().position, Engine::Vec3(0, 0, 11));

    combined.Clear();
    world.Step(0.01f);
    EXPECT_TRUE(houses[0]->IsEnabled());
    EXPECT_FALSE(large);
}

}  // namespace
}  // namespace QARVO::Dunrail
