/*
 * Checks that a storyboard clip divides its time evenly among its pictures and shows them on the
 * image that its track is bound to. The content is loaded from JSON, the screen is copied from its
 * template, and the player is then set to chosen times by hand.
 */
#include "Presentation/Animation/Storyboard.h"

#include "Engine/Content/ContentStore.h"
#include "Engine/Rendering/Texture.h"
#include "Engine/Ui/Image.h"
#include "Tests/TestWorld.h"

namespace QARVO::Dunrail {
namespace {

TEST(Storyboard, ShowsEachPictureForItsShareOfTheClip) {
    TestWorld world;
    Engine::ContentStore::Current().Load(R"([
        {"type": "Texture", "name": "A"}, {"type": "Texture", "name": "B"}, {"type": "Texture", "name": "C"}, {"type": "Texture", "name": "D"},
        {"type": "StoryboardClip", "name": "Story", "template": {"Frames": ["A", "B", "C", "D"]}},
        {"type": "StoryboardClip", "name": "Nothing"},
        {"type": "StoryboardTrack", "name": "Track", "clips": [{"clip": "Story", "duration": 2}, {"clip": "Nothing", "duration": 9}]},
        {"template": "Screen", "components": {"RawImage": {}, "TimelinePlayer": {"playsAtOnce": false,
            "tracks": [{"track": "Track", "object": "."}]}}}])",
                                         "Storyboard");
    Engine::SceneObject& screen = Engine::Copy(*Engine::ContentStore::Current().FindTemplate("Screen"));
    const auto player = screen.Find<Engine::TimelinePlayer>();
    player->Play();
    // Four pictures in 2 seconds get 0.5 each, so 0.49 is still A and 0.5 is already B. At 5.0 the
    // story is over and D stays, because the clip without frames changes nothing.
    for (const auto& [time, picture] :
         {std::pair{0.0, "A"}, {0.49, "A"}, {0.5, "B"}, {1.0, "C"}, {1.5, "D"}, {1.99, "D"}, {5.0, "D"}}) {
        player->Evaluate(time);
        EXPECT_EQ(screen.Find<Engine::RawImage>()->GetTexture()->Name(), picture) << time;
    }
    // The last Evaluate left the player at 5.0, so five seconds more carry it past the end of the
    // longest clip at 9.
    world.Run(5.0f);
    EXPECT_FALSE(player->IsPlaying());
}

}  // namespace
}  // namespace QARVO::Dunrail
