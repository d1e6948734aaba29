/*
 * Checks that the eyes follow a point by shifting a texture, that they blink and look straight
 * ahead once it is too far aside, and that changing outfits leaves no extra materials in the
 * world.
 */
#include "Presentation/Character/Eyes.h"

#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Presentation/Theme/ShaderConstants.h"
#include "Tests/Presentation/TestFigure.h"

namespace QARVO::Dunrail {
namespace {

TEST(Eyes, FollowWhatTheySeeAndBlinkWhenTheyLoseIt) {
    TestFigure figure;
    Engine::Transform& seen = Engine::CreateObject("Seen").GetTransform();
    Engine::Ref<Engine::SkinnedMeshRenderer> face;
    Engine::SearchScenes([&](Engine::Component& component) {
        if (component.Name() == "Face")
            face = component.Object().Find<Engine::SkinnedMeshRenderer>();
        return false;
    });
    const auto head = figure.Graphics->GetAttachPoint(figure.FindData<ModelAttachPointType>("AtHead"));
    // A moving head would turn away from the point that lookAt places relative to it.
    figure.Graphics->PauseAnimator();
    // Fetches the material from the renderer on each call, so it reads whichever one the face
    // wears at that moment.
    const auto offset = [&] { return face->SharedMaterials()[1]->Offset(ShaderConstants::_MainTex); };
    const auto lookAt = [&](float right, float up) {  // so far away that his glances don't count
        seen.SetPosition(head->ToWorld({right, up, 900.0f}));
        figure.Graphics->ModelGraphics()->AssignEyeFocusPoint(seen);
        figure.Step(1.0f / 60.0f);
    };

    CharacterGraphics& model = *figure.Graphics->ModelGraphics();
    // Keeps the timed blinks out of the test, so the blink seen below comes from losing the
    // target.
    model.BlinkController()->Initialize(EyeBlinkSettings{.MinTimeBetweenBlinks = 99.0f, .MaxTimeBetweenBlinks = 99.0f});
    model.EnableEyeAnimations();
    lookAt(300, 0);
    EXPECT_GT(offset().x, 0.1f);
    lookAt(-300, 200);
    EXPECT_LT(offset().x, -0.1f);
    EXPECT_LT(offset().y, -0.05f);

    // 1500 aside at 900 ahead is about 59 degrees, too far to follow, whereas 300 aside is about
    // 18 degrees.
    lookAt(1500, 0);
    EXPECT_EQ(offset(), Engine::Vec2());
    figure.Step(1.0f / 60.0f);
    EXPECT_EQ(face->BlendShapeWeight(0), 100.0f);
    figure.Run(0.2f);
    EXPECT_EQ(face->BlendShapeWeight(0), 0.0f);

    // About 36 degrees is not yet enough to win the eyes back once they have lost the target.
    lookAt(650, 0);  // nearly
    EXPECT_EQ(offset(), Engine::Vec2());
    lookAt(300, 0);
    EXPECT_GT(offset().x, 0.1f);
}

TEST(Eyes, LeaveNoMaterialsBehindWhenTheFaceIsDressedAnew) {
    const TestFigure figure;
    const auto countMaterialsInOutfit = [&](const char* outfit) {
        figure.Graphics->AssignCharacterOutfit(figure.FindData<OutfitRunConfig>(outfit));
        return std::ranges::count_if(Engine::World::Current().Data(), [](const auto& data) {
            return dynamic_cast<const Engine::Material*>(data.get()) != nullptr;
        });
    };
    // The first dressing sets the measure, because the face may get materials with any outfit;
    // coming back to the same outfit must give the same count.
    const auto before = countMaterialsInOutfit("torvin_default_run");
    countMaterialsInOutfit("torvin_rain_run");
    EXPECT_EQ(countMaterialsInOutfit("torvin_default_run"), before);
}

}  // namespace
}  // namespace QARVO::Dunrail
