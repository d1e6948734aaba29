/*
 * Checks two views in a small world of their own, without starting the game. Their fields are
 * filled by name when they are spawned. The background slice gets its state through a navigation
 * context and must then show either a picture or the cylinder, while the powerup view follows two
 * event channels.
 */
#include "Screens/Models/PowerupModelView.h"
#include "Screens/Rewards/ModularBackgroundSlice.h"

#include "Engine/Ui/Image.h"
#include "Engine/Ui/Sprite.h"
#include "Foundation/Events/EventChannel.h"
#include "Tests/TestWorld.h"

namespace QARVO::Dunrail {
namespace {

TEST(ModularBackground, ShowsAPictureByKindOrTheTurningCylinder) {
    TestWorld world;
    auto& picture = world.Spawn<Engine::Image>("Picture");
    Engine::SceneObject& cylinder = world.CreateObject("Cylinder");
    const std::vector<Engine::Ref<Engine::Sprite>> sprites{world.Data<Engine::Sprite>("None"),
                                                           world.Data<Engine::Sprite>("Awards")};
    auto& slice = world.Spawn<ModularBackgroundSlice>(
        "Background", {{"_staticBackgroundTextures", sprites},
                       {"_staticBackground", Engine::Ref(picture)},
                       {"_cylinderRoot", Engine::Ref(cylinder.GetTransform())},
                       {"_cylinderParticles", Engine::Ref(world.Spawn<BackgroundCylinderParticles>("Particles"))}});
    // Makes a fresh state and context for each call. The context goes in before PrepareShow, so
    // that the state is there when the slice chooses what to show.
    const auto show = [&](StaticBackgroundKind kind) {
        const auto state = std::make_shared<ModularBackgroundStateInfo>();
        state->StaticBackgroundKind = kind;
        // Set for both kinds, but it is checked on the cylinder, whose local angle must come out
        // as 30 degrees.
        state->DynamicBackgroundSettings.CylinderRotation.Constant = {0.0f, 30.0f, 0.0f};
        const auto context = std::make_shared<NavigationContext>(Engine::Ref<ViewConfig>());
        context->Set(state);
        slice.SetNavigationContext(context);
        slice.PrepareShow();
    };

    // With two sprites in the list, this kind has to end at the last one, sprites[1], and not
    // beyond the end.
    show(StaticBackgroundKind::SeasonHuntPrize);  // there are fewer pictures than kinds
    EXPECT_EQ(picture.GetSprite(), sprites[1]);
    EXPECT_TRUE(picture.IsOn());
    EXPECT_FALSE(cylinder.IsActive());

    // Comes after a picture on the same slice, so the picture has to be switched off again and not
    // merely left out.
    show(StaticBackgroundKind::None);
    EXPECT_FALSE(picture.IsOn());
    EXPECT_TRUE(cylinder.IsActive());
    EXPECT_NEAR(cylinder.GetTransform().LocalEulerAngles().y, 30.0f, 0.01f);
}

TEST(PowerupModelView, ShowsItsModelBetweenTwoEvents) {
    TestWorld world;
    Engine::SceneObject& model = world.CreateObject("Model");
    const Engine::Ref<Common::EventChannel> on = world.Data<Common::EventChannel>("On"),
                                            off = world.Data<Common::EventChannel>("Off");
    // The view is spawned before either channel is raised, and has to hide the model without
    // waiting for an event.
    world.Spawn<PowerupModelView>(
        "View", {{"_enableChannel", on}, {"_disableChannel", off}, {"_powerupModelRoot", Engine::Ref(model)}});
    EXPECT_FALSE(model.IsActive());
    on->Raise();
    EXPECT_TRUE(model.IsActive());
    off->Raise();
    EXPECT_FALSE(model.IsActive());
}

}  // namespace
}  // namespace QARVO::Dunrail
