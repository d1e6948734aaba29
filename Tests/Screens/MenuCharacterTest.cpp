/*
 * Checks how a character on a menu screen vanishes and returns, and where it stands. MenuStage
 * builds a character with a model of its own and a board whose material can be shifted; the tests
 * spawn an effect on it, call TeleportStart and TeleportEnd, and let time run in between. Effects
 * have to be initialized with the character before they are started, which Effect does. The last
 * test leaves teleporting aside and changes outfits to see that the placement of one doesn't stick
 * to the next.
 */
#include "Screens/Models/MenuCharacter.h"

#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Presentation/Theme/ShaderConstants.h"
#include "Screens/Models/MenuTeleportEffects.h"
#include "Tests/Presentation/TestFigure.h"

namespace QARVO::Dunrail {
namespace {

/// A character on a screen, and a board with three coloured bands beside the effect under test.
struct MenuStage : TestFigure {
    // The order of the members matters, as the character takes a reference to the model that was
    // copied just before it. Afterwards the model is hung under the character, so that shrinking
    // the character shrinks the model too.
    MenuStage()
        : Model(*Engine::Copy(Graphics->ModelGraphics()->Object()).Find<CharacterGraphics>()),
          Character(Spawn<MenuCharacter>("Character", {{"_characterGraphics", Engine::Ref(Model)}})),
          Board(CreateObject("Board", &CreateObject("BoardRoot").GetTransform())) {
        Model.GetTransform().SetParent(&Character.GetTransform(), false);
        Board.AddComponent<Engine::MeshRenderer>().SetMaterial(CreateData<Engine::Material>("BoardLook"));
    }
    // Spawns an effect with the given fields and ties it to this stage's character, ready to
    // start.
    template <class T>
    T& Effect(Fields fields) {
        T& effect = Spawn<T>("Effect", fields);
        effect.Initialize(Character);
        return effect;
    }
    // A character can be hidden by its scale or by a renderer that is switched off, so both are
    // looked at. The lossy scale includes that of the parents, and so the one an effect sets on
    // the character.
    bool IsCharacterShown() const {
        return Model.GetTransform().LossyScale().x > 0.0f &&
               Model.Object().FindAll<Engine::SkinnedMeshRenderer>(Engine::Scope::ActiveTree).front()->IsEnabled();
    }

    CharacterGraphics& Model;
    MenuCharacter& Character;
    Engine::SceneObject& Board;
};

TEST(MenuTeleport, HidesTheCharacterUntilTheBoardsAnimationBringsHimBack) {
    MenuStage stage;
    auto& effect =
        stage.Effect<DefaultMenuTeleportEffectController>({{"_warpEffect", Engine::Ref(stage.CreateTemplate("Warp"))}});
    // An end without a start must leave the character as it was.
    effect.TeleportEnd();
    EXPECT_TRUE(stage.IsCharacterShown());

    effect.TeleportStart();
    stage.Run(0.2f);
    EXPECT_FALSE(stage.IsCharacterShown());
    effect.TeleportEnd();
    // The scale is whole again as soon as the end is called, but being visible is asked for only
    // after another 0.25 seconds.
    EXPECT_EQ(stage.Character.GetTransform().LocalScale(), Engine::One);
    stage.Run(0.25f);
    EXPECT_TRUE(stage.IsCharacterShown());

    effect.TeleportStart();
    // Only 0.05 seconds have passed, less than the 0.2 that the first round gave him to vanish. A
    // shrinking that still ran on after the end would leave him at a fraction of his size.
    stage.Run(0.05f);
    effect.TeleportEnd();  // while he still shrinks
    stage.Run(0.3f);
    EXPECT_EQ(stage.Character.GetTransform().LocalScale(), Engine::One);

    effect.TeleportStart();
    stage.Run(0.2f);
    // Cleaning up has to bring the character back by itself, as no end was called.
    effect.Cleanup();
    EXPECT_TRUE(stage.IsCharacterShown());
}

TEST(MenuTeleport, TheWarpPopsUpEachTime) {
    MenuStage stage;
    auto& effect = stage.Effect<DefaultMenuTeleportEffectController>(
        {{"_warpEffect", Engine::Ref(*Engine::ContentStore::Current().FindTemplate("MenuWarp"))}});
    for (int time = 1; time <= 3; ++time) {
        effect.TeleportStart();
        stage.Run(0.2f);
        effect.TeleportEnd();
        stage.Run(0.1f);
        // Stays zero if no ring is found, so a warp that fails to appear fails the check as well
        // as one that stays small. Repeating it three times catches a ring that grows on the first
        // start alone.
        float size = 0.0f;
        Engine::SearchScenes([&](Engine::Component& component) {
            if (component.Name().starts_with("ZapRing"))
                size = component.GetTransform().LocalScale().x;
            return false;
        });
        EXPECT_GT(size, 0.5f) << "time " << time;
        stage.Run(0.2f);
    }
}

TEST(MenuTeleport, ColoursAdvanceOneBandEachTimeAndStartAnew) {
    MenuStage stage;
    const auto renderer = stage.Board.Find<Engine::Renderer>();
    auto& effect = stage.Effect<ColorChangingMenuTeleportEffectController>(
        {{"_startWarp", Engine::Ref(stage.CreateObject("Start"))},
         {"_endWarp", Engine::Ref(stage.CreateObject("End"))},
         {"_colorCount", 4},
         {"_effectRenderers", Renderers{renderer}}});
    // The band is the horizontal offset of the texture. With four colours a step is 1 / 4, so the
    // starts give 0.25, 0.5 and 0.75, then wrap to 0 instead of 1, and the fifth gives 0.25 again.
    // Each start advances it, though no end is called in between.
    const auto band = [&] { return renderer->SharedMaterial()->Offset(ShaderConstants::_MainTex).x; };
    for (const float expected : {0.25f, 0.5f, 0.75f, 0.0f, 0.25f}) {
        effect.TeleportStart();
        EXPECT_EQ(band(), expected);
    }
    // Cleaning up returns to the first band, whichever was reached; here it was 0.25.
    effect.Cleanup();
    EXPECT_EQ(band(), 0.0f);
    effect.TeleportStart();
    stage.Run(0.1f);
    EXPECT_FALSE(stage.IsCharacterShown()) << "a showcase that was cut off doesn't block the next one";
}

TEST(MenuCharacter, StandsAtTheSamePlaceForEachOutfit) {
    MenuStage stage;
    // One outfit sets just a position and the other just a scale, both for the placement that the
    // character below is given.
    Engine::ContentStore::Current().Load(
        R"([{"type": "OutfitMenuConfig", "name": "Posing", "_visuals": {"MainMesh": "TorvinMain"},
            "_screenOffsets": [{"_placement": "ShopGrid", "_position": [0, 5, 0]}]},
            {"type": "OutfitMenuConfig", "name": "Giant", "_visuals": {"MainMesh": "TorvinMain"},
            "_screenOffsets": [{"_placement": "ShopGrid", "_useScale": true, "_scale": [2, 2, 2]}]}])",
        "Test");
    auto& character = stage.Spawn<MenuCharacter>("Other", {{"_characterGraphics", Engine::Ref(stage.Model)},
                                                           {"_screenPlacement", MenuModelPlacement::ShopGrid}});
    // Going back to the first outfit shows what is left behind: the scale of 2 must be undone, and
    // the height of 5 must be set and not added a second time.
    for (const char* const outfit : {"Posing", "Giant", "Posing"})
        character.ShowOutfitDefault(stage.FindData<OutfitMenuConfig>(outfit), true);
    EXPECT_EQ(character.GetTransform().LocalPosition(), (Engine::Vec3{0, 5, 0}));
    EXPECT_EQ(character.GetTransform().LocalScale(), Engine::One);
}

}  // namespace
}  // namespace QARVO::Dunrail
