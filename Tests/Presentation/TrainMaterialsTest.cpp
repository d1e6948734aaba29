/*
 * Gives each train its own copies of the materials on its cars, and checks that a displacement, a
 * quality refresh or blinking lamps on one train leaves a second train with the same paint
 * unchanged. A small hierarchy of a root and two cars stands in for a train. The world has to step
 * once after a train is built, and again after a refresh, before the materials on the cars are
 * looked at.
 */
#include "Presentation/Theme/TrainMaterials.h"

#include "Engine/Content/ContentStore.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/SceneObject.h"
#include "Foundation/DeviceRating/DeviceQualityFeatureController.h"
#include "Presentation/Theme/ShaderConstants.h"
#include "Presentation/Theme/ThemeConfig.h"
#include "Presentation/Theme/ThemeSystem.h"
#include "Tests/TestWorld.h"

namespace QARVO::Dunrail {
namespace {

using Common::DeviceRating::DeviceQualityFeatureController;
using Engine::Ref;

// The members are initialised before the constructor body runs, so the helper is already on the
// root when the cars are attached. It can only find them later, which is why the tests step the
// world before they use it.
struct Train {
    explicit Train(Ref<Engine::Material> paint) {
        for (Engine::MeshRenderer** car : {&front, &back}) {
            Engine::SceneObject& object = Engine::CreateObject("Car");
            object.GetTransform().SetParent(&root.GetTransform(), false);
            *car = &object.AddComponent<Engine::MeshRenderer>();
            (*car)->SetMaterials({paint});
        }
    }
    Engine::SceneObject& root = Engine::CreateObject("Train");
    Engine::MeshRenderer* front = nullptr;
    Engine::MeshRenderer* back = nullptr;
    TrainMaterialHelper& helper = root.AddComponent<TrainMaterialHelper>();
};

TEST(TrainMaterials, EachTrainIsDisplacedByItself) {
    TestWorld world;
    auto& paint = world.CreateData<Engine::Material>("Paint");
    const Train one(paint), other(paint);
    world.Step(0.01f);

    one.helper.Displace(40.0f);

    EXPECT_EQ(one.front->SharedMaterial(), one.back->SharedMaterial());
    EXPECT_EQ(one.front->SharedMaterial()->Name(), "[CACHED]Paint");
    EXPECT_EQ(one.front->SharedMaterial()->Float(ShaderConstants::_Displacement), 40.0f);
    EXPECT_EQ(other.front->SharedMaterial()->Float(ShaderConstants::_Displacement), 0.0f);
}

TEST(TrainMaterials, SurviveAChangeOfQuality) {
    TestWorld world;
    auto& paint = world.CreateData<Engine::Material>("Paint");
    auto& plain = world.CreateData<Engine::Material>("Plain");
    const Train train(paint);
    world.Step(0.01f);

    // The back car gets a material that had no part in the first step, so the refresh must cache a
    // copy of it too, under the id of the original.
    train.back->SetMaterials({plain});
    DeviceQualityFeatureController::RaiseRefreshEvent();
    world.Step(0.01f);

    ASSERT_TRUE(train.front->SharedMaterial());
    EXPECT_EQ(train.front->SharedMaterial(), train.helper.GetCachedMaterial(paint.InstanceId()));
    EXPECT_EQ(train.back->SharedMaterial(), train.helper.GetCachedMaterial(plain.InstanceId()));
}

TEST(MovingTrainBlinker, SwitchesTheLampsOfItsOwnTrain) {
    TestWorld world;
    Engine::ContentStore::Current().Load(
        R"([{"type": "Material", "name": "Lamps", "color": [1, 0.5, 0, 1]},
            {"type": "ThemeConfig", "name": "oslo_config", "Lights": "Lamps"}])",
        "Themes.json");
    auto& themes = world.Data<ThemeSystem>("Themes");
    themes.SelectTheme("Oslo");
    world.Run(0.5f);
    // The second train takes its paint from the first before any step, so both start from the same
    // lamps.
    const Train one(world.FindData<Engine::Material>("Lamps")), other(one.front->SharedMaterial());
    auto& config = world.Data<MovingTrainBlinkerConfig>(
        "Flash", {{"Animation", Engine::Curve::Linear()}, {"Duration", 0.2f}, {"Loops", 2}});
    auto& blinker =
        world.Spawn<MovingTrainBlinker>("Warning", {{"_themeSystem", Ref(themes)}, {"_config", Ref(config)}});
    blinker.GetTransform().SetParent(&one.root.GetTransform(), false);
    world.Step(0.01f);

    std::string seen;
    blinker.OnCharacterEnter({});
    // Nine samples of 0.045 s reach 0.405 s, just past two loops of 0.2 s. With the linear curve
    // the alphas are about 0.23, 0.45, 0.68 and 0.9, then 0.13, 0.35, 0.58 and 0.8, and the last
    // sample finds the lamps lit again.
    for (int i = 0; i < 9; ++i) {
        world.Step(0.045f);
        seen += one.front->SharedMaterial()->MainColor().a > 0.5f ? '*' : '.';
        EXPECT_EQ(other.front->SharedMaterial()->MainColor().a, 1.0f);
    }
    EXPECT_EQ(seen, "..**..***");
}

}  // namespace
}  // namespace QARVO::Dunrail
