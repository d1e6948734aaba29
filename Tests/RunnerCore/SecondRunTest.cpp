/*
 * Plays the same run three times in one world and compares what can be seen and heard at fixed
 * frames, so that anything left over from an earlier run turns up as a difference. The first round
 * chooses the keys, by a fixed plan and the autopilot, and takes a Sight of the scenes every 32
 * frames; the later rounds press the same keys and compare their own Sight with the one of the
 * same frame. This works only because the track's seed is fixed and Restart sets the random
 * generators back before each run. The differences are collected as text and checked once after
 * the last round.
 */
#include "Engine/Animation/Animator.h"
#include "Engine/Audio/AudioClip.h"
#include "Engine/Audio/AudioSource.h"
#include "Engine/Platform/DateTime.h"
#include "Engine/Random.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/Rendering/ParticleSystem.h"
#include "Engine/Ui/CanvasGroup.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/Sprite.h"
#include "Foundation/Random/MTRandomGen.h"
#include "Foundation/Random/QarvoRandomContainer.h"
#include "Foundation/Variables/ToggleValue.h"
#include "Presentation/Character/CharacterGraphics.h"
#include "Presentation/Character/CharacterGraphicsController.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Track/Route/RouteConfig.h"
#include "Tests/KeepsPicture.h"
#include "Tests/RunnerCore/Autopilot.h"
#include "Tests/Screens.h"
#include "Tests/Server/ServedByBackEnd.h"

#include <set>

namespace QARVO::Dunrail {
namespace {

using namespace Engine;

/// What can be seen and heard, a line for each thing: where it is, how it looks, in which movement it is.
class Sight {
public:
    /// Without what has one of these names, and all below it.
    explicit Sight(const std::set<std::string>& without) : _without(without) {
        // Everything is turned into text here, so a Sight still tells how things were when the
        // objects have long changed or gone.
        for (const auto& scene : World::Current().Scenes())
            for (const Transform* const root : scene->Roots())
                Add(root->Object(), "");
    }
    /// What only one of the two has.
    friend std::string Difference(const Sight& first, const Sight& second) {
        // The second pass swaps the roles. A thing that only moved gives two lines: "-" with its
        // old place and "+" with its new one.
        std::string lines;
        for (const auto& [here, there, sign] :
             {std::tuple(&first, &second, "\n- "), std::tuple(&second, &first, "\n+ ")})
            for (const std::string& line : here->_lines)
                if (!there->_lines.contains(line))
                    lines += sign + line;
        return lines;
    }

private:
    void Add(const SceneObject& object, const std::string& above) {
        // An object that is inactive or faded out ends the branch, so its children aren't looked
        // at either.
        const auto group = object.Find<CanvasGroup>();
        if (!object.IsActiveInTree() || (group && group->Alpha() < 0.01f))
            return;
        // A copy counts under the name of its template: "Coin(Clone)" becomes "Coin". Without the
        // suffix, find gives npos and substr keeps the whole name.
        const std::string name = object.Name().substr(0, object.Name().find("(Clone)"));
        if (_without.contains(name))
            return;
        const std::string path = above + "/" + name;
        for (const auto& component : object.Components())
            if (const std::string look = component->IsOn() ? LookOf(*component) : ""; !look.empty())
                _lines.insert(path + " " + look);
        for (int i = 0; i < object.GetTransform().ChildCount(); ++i)
            Add(object.GetTransform().Child(i).Object(), path);
    }
    // The first check that fits decides. A part that fits but is idle, such as a stopped particle
    // system or a silent source, falls through to the empty text, and Add then writes no line for
    // it.
    static std::string LookOf(Component& part) {
        if (const auto* const label = As<TextLabel>(part))
            return '"' + WithoutNumbers(label->Text()) + '"' + PlaceOf(part);
        if (const auto* const image = As<Image>(part))
            return NameOf(image->GetSprite()) + PlaceOf(part);
        if (const auto* const shape = As<MeshRenderer>(part))
            return NameOf(shape->SharedMaterial()) + PlaceOf(part);
        if (const auto* const body = As<SkinnedMeshRenderer>(part); body && body->IsVisible())
            return NameOf(body->GetMesh()) + PlaceOf(part);
        if (const auto* const particles = As<ParticleSystem>(part); particles && !particles->IsStopped())
            return "sparkles";
        if (const auto* const animator = As<Animator>(part); animator && animator->Controller())
            return "moves" + MovementOf(*animator);
        if (const auto* const sound = As<AudioSource>(part); sound && sound->IsPlaying())
            return "plays " + NameOf(sound->Clip());
        return "";
    }
    // Only the names of the clips count, not how far they have played. Layers with next to no
    // weight are left out, since they don't shape the pose.
    static std::string MovementOf(const Animator& animator) {
        std::vector<Animator::PlayingClip> clips;
        for (int layer = 0; layer < animator.LayerCount(); ++layer)
            if (animator.LayerWeight(layer) > 0.01f)
                animator.Clips(layer, clips);
        std::string names;
        for (const auto& playing : clips)
            names += " " + NameOf(playing.clip);
        return names;
    }
    template <class T>
    static std::string NameOf(const Ref<T>& object) {
        // A missing sprite or material is named too, so that losing one between two runs shows as
        // a difference.
        return object ? object->Name() : "nothing";
    }
    static std::string PlaceOf(const Component& part) {
        if (part.Object().Find<Animator>(Scope::Parents))
            return "";  // its movement says where it is
        const Transform& transform = part.GetTransform();
        const Vec3 at = transform.Rectangle() ? transform.LocalPosition() : transform.Position();
        const Vec3 size = transform.LocalScale();
        char text[100];
        // Rounded to whole units and tenths of a size, so that most tiny deviations disappear:
        // 12.3 and 12.4 both read 12.
        std::snprintf(text, sizeof text, " at %.0f %.0f %.0f, size %.1f %.1f", at.x, at.y, at.z, size.x, size.y);
        return text;
    }
    static std::string WithoutNumbers(std::string_view text) {  // they are progress
        // Separators go along with the digits, so "1,250 m" and "980 m" both become " m". The cast
        // is needed because isdigit is undefined for negative values, which the bytes of non-ASCII
        // text can have as char.
        std::string plain;
        for (const char c : text)
            if (!std::isdigit(static_cast<unsigned char>(c)) && c != ',' && c != '.')
                plain += c;
        return plain;
    }

    // Read only while the constructor walks the scenes; the set belongs to the caller.
    const std::set<std::string>& _without;
    std::multiset<std::string> _lines;
};

/// In steps whose sums are exact, so that it doesn't matter when something begins. Chance repeats itself, too.
class RepeatedGame : ChosenClock, BackEndOfATest, public ScreenGame {
public:
    // Bases are built in the order they are listed, so the clock and the back end are in place
    // before ScreenGame begins, and outlast it.
    RepeatedGame() : ChosenClock(*DateTime::From(2030, 6, 5, 12)) {
        Screen::SetSize({540.0f, 960.0f});
        _graphics.camera.SetEnabled(false);
        // Every RouteConfig gets the same seed, so it doesn't matter which of them the game takes.
        Common::ToggleInt seed;  // of the track
        seed.On = true;
        seed.Value = 5;
        for (const auto& data : World::Data())
            if (auto* const route = dynamic_cast<RouteConfig*>(data.get()))
                TestWorld::Fill(*route, {{"_forceSeed", seed}});
        OpenMenu();
    }
    // To be called right before each run. It lets the seeds of Frame begin at 1 again and gives
    // each container a generator of its own, so that neither earlier draws nor those of another
    // container shift its sequence.
    void Restart() {
        _frame = 0;
        for (const auto& data : World::Data())
            if (auto* const chance = dynamic_cast<QarvoRandomContainer*>(data.get()))
                chance->Random().SetGenerator(std::make_shared<MTRandomGen>(1));
    }
    void Frame() {
        // A new seed in each frame keeps an additional draw from spreading: it can change what
        // follows in its own frame, but not the chance of later frames.
        Random::Seed(static_cast<std::uint32_t>(++_frame));
        // 1/64 is a power of two, so a float holds its multiples exactly up to 2^24 steps; 1/60
        // would be rounded from the first step on.
        Step(1.0f / 64.0f);
    }

private:
    KeepsPicture _graphics{*this};
    int _frame = 0;
};

/// What a pool, an animator or a system keeps from one run shows only in the next. A difference names what was there in
/// the first one (-) and what is there now (+).
///
/// With powers, a board, a crash that is paid for, and a pause whose countdown is cut off by another one.
TEST(SecondRun, LooksLikeTheFirst) {
    // They turn on from where they were, stand or last as chance wants it, or tell of progress.
    const std::set<std::string> others{
        "Backdrop", "Coin",  "WordLetter", "PassengerSpot",     "PowerFlash", "JetClouds", "WindLeft",   "WindRight",
        "Banners",  "Rival", "GameAudio",  "CameraReviveBurst", "PogoCloud",  "Missions",  "DizzyStars", "PrizeBurst",
        "Hints",    "Title", "Reached"};
    RepeatedGame game;
    Game::AllowSecondChances();
    Meta::ProfileModel& player = *Meta::ProfileManager::Current();
    player.Stats.Highscore = 1'000'000;
    player.Tutorial.SetFinalHoverboardNudgeShown(true);
    // Raised by frame number in each round, as if he had just picked the thing up: frame 400 is
    // 6.25 seconds into the run.
    const std::map<int, const char*> events{{200, "MagnetPickedUp"},
                                            {400, "SneakersPickedUp"},
                                            {600, "DoubleScorePickedUp"},
                                            {900, "JetpackPickedUp"},
                                            {1500, "PogostickPickedUp"}};
    // These go before whatever the autopilot wants. R follows 139 frames after the second crash,
    // and the second P comes 80 frames, or 1.25 seconds, after the Enter that ends the first
    // pause.
    const std::map<int, Key> plan{{700, Key::Space},  {2440, Key('R')}, {2700, Key('P')},
                                  {2760, Key::Enter}, {2840, Key('P')}, {2900, Key::Enter}};
    Autopilot pilot(*game.Runner().Motor());
    std::vector<Key> keys;
    std::vector<Sight> first;
    std::string differences;
    for (int round = 0; round < 3; ++round) {
        // Home has to stay for 128 frames on end, two seconds; another view in between sets the
        // count back to 0.
        for (int frame = 0, atHome = 0; atHome < 128; ++frame) {
            ASSERT_LT(frame, 6000) << "nothing leads home from " << game.View();
            atHome = game.View() == "100_Home" ? atHome + 1 : 0;
            if (atHome == 0 && frame % 64 == 63)
                game.Game::Press(game.View() == "500_LootBox" ? Key::Enter : Key::Escape);  // he may have found one
            game.Frame();
        }
        // The same amount before each run, whatever the last one spent.
        player.Wallet.SetCurrency(Meta::CurrencyType::Keys, 8);
        // The letters found decide what else lies on the track, and each jump chooses the next one.
        player.WordHunt.CurrentLetterIndex = 0;
        game.Runner().Graphics()->ModelGraphics()->Animator()->SetInt("JumpTrick", 0);
        // The way home may take a different number of frames in each round, so chance is set back
        // only now, directly before the key that starts the run.
        game.Restart();
        game.Game::Press(Key::Enter);
        for (int frame = 0; frame < 3200; ++frame) {
            if (round == 0) {
                // After a key come at least five frames without one: pressed in frame 10, the next
                // is possible in frame 16. Early on there are fewer than five to look at, and with
                // none at all all_of is true.
                const bool isFree = std::all_of(keys.end() - std::min<std::ptrdiff_t>(5, std::ssize(keys)), keys.end(),
                                                [](Key key) { return key == Key::None; });
                const auto planned = plan.find(frame);
                keys.push_back(planned != plan.end()                 ? planned->second
                               : isFree && game.State() == "Playing" ? KeyFor(pilot.Next())
                                                                     : Key::None);
            }
            game.Game::Press(keys[frame]);
            if (const auto event = events.find(frame); event != events.end())
                game.FindData<Common::EventChannel>(event->second)->Raise();
            if (frame == 2300 || frame == 2301)  // the board takes the first one
                game.Runner().Stumble()->Kill({});
            game.Frame();
            if (frame % 32 != 31 || frame < 128)
                continue;
            // The first look is at frame 159: 159 / 32 - 4 = 0. The last, at frame 3199, has index
            // 95. The first round adds its looks in the same order, so the index fits.
            const std::size_t moment = frame / 32 - 4;
            if (round == 0)
                first.emplace_back(others);
            else if (const std::string difference = Difference(first[moment], Sight(others)); !difference.empty())
                differences += "\nrun " + std::to_string(round) + ", frame " + std::to_string(frame) + difference;
        }
        // Crashes him in each frame, because a single crash may be absorbed, and presses Escape
        // once a second to get past whatever is offered to him.
        for (int frame = 0; game.State() != "Reset"; ++frame) {
            ASSERT_LT(frame, 6000) << "the run doesn't end";
            game.Runner().Stumble()->Kill({});
            if (frame % 64 == 63)
                game.Game::Press(Key::Escape);
            game.Frame();
        }
    }
    EXPECT_EQ(differences, "");
}

}  // namespace
}  // namespace QARVO::Dunrail
