/*
 * Follows a clip from its recipe text through the written file to the component that plays it, and
 * checks that formulas name an unknown word.
 */
#include "Workshop/Clips.h"

#include "Engine/Animation/AnimationClip.h"
#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Platform/Files.h"
#include "Engine/Ui/CanvasGroup.h"
#include "Tests/TestWorld.h"
#include "Workshop/Formula.h"
#include "Workshop/Recipe.h"

#include <gmock/gmock.h>

namespace Workshop {
namespace {

using namespace Engine;

struct Hidden final : Component {
    int calls = 0;
    void OnHidden() { ++calls; }
};
// Registers the method under its name, by which the "call OnHidden" of the recipe can reach it.
void Describe(TypeBuilder<Hidden>& type) { type.Base<Component>().Operation("OnHidden", &Hidden::OnHidden); }
const Described<Hidden> hidden;

TEST(ClipsOfScreens, FadeAndHidePartsAndCallAtTheirEnd) {
    const std::filesystem::path folder = testing::TempDir() + "clips";
    // Here u runs from 0 to 1 within one second. At 0.6 "shown" is 1.4 - 0.6 = 0.8 and the panel
    // is still on; at the end it is 0.4 and the panel is off.
    WriteClips(Recipe::FromText("figure none\njoint fade Panel CanvasGroup.alpha\njoint shown Panel active\n"
                                "Away 1\n  fade 1 - u\n  shown 1.4 - u\n  call OnHidden at 0.5\n",
                                "Screen.clips"),
               {}, folder);
    QARVO::Dunrail::TestWorld world;
    auto& clip = world.CreateData<AnimationClip>("Away");
    clip.SetData(ClipData::FromBytes(Files::ReadText(folder / "Away.clip")));
    SceneObject& object = CreateObject("Banner");
    auto& panel = world.CreateObject("Panel", &object.GetTransform()).AddComponent<CanvasGroup>();
    auto& heard = object.AddComponent<Hidden>();
    auto& player = object.AddComponent<ClipPlayer>();
    player.Add(clip, "Away");

    player.Play("Away");
    world.Run(0.4f);
    EXPECT_NEAR(panel.Alpha(), 0.6f, 0.03f);
    EXPECT_EQ(heard.calls, 0);
    world.Run(0.2f);
    EXPECT_EQ(heard.calls, 1);
    EXPECT_TRUE(panel.Object().IsActive());
    // This runs past the end, to 1.1 seconds: the last values must stay, and OnHidden must not be
    // called a second time.
    world.Run(0.5f);
    EXPECT_NEAR(panel.Alpha(), 0.0f, 0.001f);
    EXPECT_FALSE(panel.Object().IsActive());
    EXPECT_EQ(heard.calls, 1);
}

TEST(Formulas, NameTheWordThatNobodyKnows) {
    // The message must name "q" alone, even where it is glued to a number as in "52q".
    for (const char* const formula : {"52q", "52q*2", "max(0, q)", "q 52"})
        EXPECT_THAT([&] { Evaluate(formula); },
                    testing::ThrowsMessage<RecipeError>(testing::HasSubstr("nobody knows \"q\"")));
}

}  // namespace
}  // namespace Workshop
