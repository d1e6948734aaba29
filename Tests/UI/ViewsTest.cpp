#include "App/AppManagers.h"
#include "DevTools/ViewCheck.h"
#include "DevTools/ViewPreview.h"
#include "Engine/Platform/DateTime.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/Texture.h"
#include "Engine/Screen.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/MeshBuilder.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/TextLabel.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Economy/RewardsManager.h"
#include "Screens/Models/ModelWindow.h"
#include "Tests/KeepsPicture.h"
#include "Tests/Screens.h"
#include "Tests/Server/ServedByBackEnd.h"

#include <gmock/gmock.h>

#include <time.h>

namespace QARVO::Dunrail {
namespace {

struct Window {
    const char* name;
    Engine::Vec2 pixels;
    float notch;
};
void PrintTo(const Window& window, std::ostream* out) { *out << window.name; }

/// With examples of what code will write. This one finds the word that is too long for its button.
class EveryView : public testing::TestWithParam<Window> {};

TEST_P(EveryView, CanBeReadAndTouched) {
    const auto [name, pixels, notch] = GetParam();
    const Engine::ChosenClock day(*Engine::DateTime::From(2030, 6, 5, 12));  // a Wednesday: a board has its own
    Game game;
    game.OpenMenu();
    game.Part<Engine::Input>().SetHasKeyboard(notch == 0.0f);  // a phone names other gestures
    Engine::Screen::SetSafeArea(Engine::Rect{{}, {pixels.x, pixels.y - notch}});
    Engine::Screen::SetSize(pixels);
    DevTools::ViewPreview preview("all");
    int views = 0;
    std::string faults;
    do {
        for (int frame = 0; !preview.IsStill(); ++frame) {
            ASSERT_LT(frame, 600) << "a view doesn't open";
            preview.Update();
            game.Frame();
        }
        for (const std::string& fault : DevTools::FindFaultsOfView())
            faults += "\n" + preview.Shown() + " " + fault;
        ++views;
    } while (preview.ShowNext());
    EXPECT_EQ(faults, "");
    EXPECT_GT(views, 15);
}
INSTANTIATE_TEST_SUITE_P(InEachWindow, EveryView,
                         testing::Values(Window{"short", {540.0f, 960.0f}, 0.0f},
                                         Window{"long with a notch", {1080.0f, 2400.0f}, 100.0f},
                                         Window{"wide", {1280.0f, 720.0f}, 0.0f}));

/// Where a camera sees the corners of figures.
struct SeesCorners final : Engine::Graphics {
    void Prepare(const Engine::Shader&) override {}
    void Draw(const Engine::Picture& picture) override {
        for (const Engine::Batch& batch : picture.opaque)
            for (std::uint32_t corner = 0; batch.boneCount > 0 && corner < batch.mesh->Data().vertices.size();
                 ++corner) {
                const auto& vertex = batch.mesh->Data().vertices[corner];
                const Engine::Vec3 place = picture.bones[batch.firstBone + vertex.bone].Point(vertex.position);
                const auto& [x, y, z, move] = picture.worldToClip.m;
                const auto clip = x * place.x + y * place.y + z * place.z + move;
                corners.push_back({(clip[0] / clip[3] + 1.0f) * 0.5f, (clip[1] / clip[3] + 1.0f) * 0.5f});
            }
    }
    Engine::Pixels Read() override { return {}; }

    std::vector<Engine::Vec2> corners;  // as shares of the screen
};

/// Around its letters.
Engine::Rect InkOf(Engine::TextLabel& label) {
    const Engine::Camera& camera = *Engine::CanvasAbove(label.GetTransform())->ViewCamera();
    Engine::MeshBuilder letters;
    label.BuildMesh(letters);
    Engine::Rect ink{{1e9f, 1e9f}, {-1e9f, -1e9f}};
    for (int corner = 0; corner < letters.VertexCount(); ++corner) {
        const Engine::Vec3 at =
            camera.WorldToViewport(label.GetTransform().LocalToWorld().Point(letters.At(corner).position));
        ink = {{std::min(ink.min.x, at.x), std::min(ink.min.y, at.y)},
               {std::max(ink.max.x, at.x), std::max(ink.max.y, at.y)}};
    }
    return ink;
}

/// Models are drawn over the words of their page. Some runners wear high hats, others wide ones.
TEST(EachView, KeepsItsRunnerOffItsWords) {
    const Engine::ChosenClock day(*Engine::DateTime::From(2030, 6, 3, 12));  // a Monday: Switch has a power to name
    std::string covered;
    int figures = 0;
    for (const auto& [runner, height] : {std::pair("boxley", 960), std::pair("odile", 1200)}) {
        ScreenGame game;
        Meta::AppManagers::Characters().AddCharacter(Meta::CharacterOutfitIdentifier(runner, "default"),
                                                     Meta::RewardOrigin::Shop);
        Meta::AppManagers::Characters().SelectCharacter(runner, "default");
        game.OpenMenu();
        Engine::Screen::SetSize({540.0f, static_cast<float>(height)});
        auto& target = Engine::World::Current().CreateData<Engine::Texture>("Screen");
        target.SetTarget(540, height);
        DevTools::ViewPreview preview("all");
        do {
            for (int frame = 0; !preview.IsStill(); ++frame) {
                ASSERT_LT(frame, 600) << "a view doesn't open";
                preview.Update();
                game.Step(0.1f);
            }
            const auto& front = game.FindData<ViewConfig>(preview.Shown())->SliceConfigList().front();
            const auto slice = ScreenGame::Navigation().SliceManager().GetActiveSlice(front.SliceName());
            const auto eye = slice ? slice->Object().Find<ModelCamera>(Engine::Scope::ActiveTree) : nullptr;
            if (!eye)
                continue;
            SeesCorners seen;
            game.Part<Engine::Rendering>().DrawOn(&seen);
            game.Part<Engine::Rendering>().Capture(target, eye->Object().Find<Engine::Camera>().Get());
            game.Part<Engine::Rendering>().DrawOn(nullptr);
            figures += !seen.corners.empty();
            for (const auto& label : slice->Object().FindAll<Engine::TextLabel>(Engine::Scope::ActiveTree)) {
                const Engine::Rect ink = InkOf(*label);
                if (std::ranges::any_of(seen.corners, [&](Engine::Vec2 corner) { return ink.Contains(corner); }))
                    covered +=
                        "\n" + preview.Shown() + ": " + runner + " stands before \"" + std::string(label->Text()) + '"';
            }
        } while (preview.ShowNext());
    }
    EXPECT_EQ(covered, "");
    EXPECT_GT(figures, 10);
}

/// On some days an offer or a city opens by itself.
TEST(EachView, ShowsItselfOnEveryWeekday) {
    const BackEndOfATest backEnd;  // it has a letter
    std::string others;
    for (int day = 4; day < 11; ++day) {
        const Engine::ChosenClock clock(*Engine::DateTime::From(2027, 1, day, 12));
        Game game(Game::Player::Newcomer);
        DevTools::ViewPreview preview("all");
        do {
            for (int frame = 0; !preview.IsStill(); ++frame) {
                ASSERT_LT(frame, 100) << "a view doesn't open";
                preview.Update();
                game.Step(0.1f);
            }
            // A prize tells its name in a view of its own.
            if (game.View() != (preview.Shown() == "501_Reward" ? "510_RewardDetails" : preview.Shown()))
                others += "\n" + std::to_string(day) + " January: " + game.View() + " in place of " + preview.Shown();
        } while (preview.ShowNext());
    }
    EXPECT_EQ(others, "");
}

/// What he has, in silence, as a merge changes it.
void Have(bool isMuch) {
    using enum Meta::CurrencyType;
    Meta::ProfileModel& player = *Meta::ProfileManager::Current();
    for (const auto currency : {Coins, Keys, Hoverboards, HeadStarts, EventCoins})
        player.Wallet.Currencies[currency].Value = isMuch ? 21 : 20;  // the same packs fit what is missing
    player.Characters.OwnedCharacters.Remove("odile");
    player.Boards.OwnedBoards.Remove("sledge");
    if (isMuch) {
        player.Characters.AddCharacter(Meta::CharacterOutfitIdentifier("odile"));
        player.Boards.AddBoard("sledge", "default");
    }
    for (const auto* const power : Meta::AppManagers::Rewards().GetPurchasablePowerupUpgrades())
        player.Upgrades.PowerupLevels.Set(power->GetMainItem()->ID, isMuch ? 3 : 1);
    for (const auto& mission : player.Missions.ActiveMissions)
        mission->Progress = isMuch;
    player.SeasonHunt.CollectedTokens = isMuch ? 3 : 2;
    player.Shop.FreeTokenBoxClaimed = player.Upgrades.DoubleCoinsActive = isMuch;
}

/// Each with the place where it stands.
std::multiset<std::string> Words() {
    std::vector<Engine::Ref<Slice>> slices;
    ScreenGame::Navigation().SliceManager().AddAllActiveSlices(slices);
    std::multiset<std::string> words;
    for (const auto& slice : slices)
        for (const auto& label : slice->Object().FindAll<Engine::TextLabel>(Engine::Scope::ActiveTree))
            if (!label->Text().ends_with(" GB"))  // the disk is as full as others make it
                words.insert(slice->SliceName() + "/" + label->Name() + ": " + std::string(label->Text()));
    return words;
}

/// Whoever comes back to the open game finds on each page what he has reached elsewhere.
TEST(EachView, FollowsAnotherDevice) {
    // A run hears of it when it is over. Others go on telling what has just happened or was missing, keep whom he looks
    // at, or draw a prize or a tip each time.
    const std::set<std::string> others{"012_Loading",    "200_Game",        "242_NeedEventCoins", "306_CityReveal",
                                       "360_Characters", "370_TimedRiches", "500_LootBox",        "810_EndRun"};
    const Engine::ChosenClock day(*Engine::DateTime::From(2030, 6, 5, 12));
    ScreenGame game;
    game.OpenMenu();
    const auto wordsAfter = [&](int frames) {
        for (; frames > 0; --frames)
            game.Step(0.1f);
        return Words();
    };
    const auto wordsOpenedAnew = [&] {
        game.Navigation().NavigateTo(game.FindData<ViewConfig>("202_Empty"));
        wordsAfter(5);
        game.Navigation().GoBack();
        return wordsAfter(20);
    };
    DevTools::ViewPreview preview("all");
    int views = 0;
    do {
        for (int frame = 0; !preview.IsStill(); ++frame) {
            ASSERT_LT(frame, 600) << "a view doesn't open";
            preview.Update();
            game.Step(0.1f);
        }
        if (others.contains(preview.Shown()) || game.View() != preview.Shown())
            continue;
        wordsOpenedAnew();  // without the examples
        Have(++views % 2 == 1);
        Meta::AppManagers::Profiles().NotifyProfileMerged();
        const auto words = wordsAfter(20);
        EXPECT_THAT(words, testing::ContainerEq(wordsOpenedAnew())) << preview.Shown();
    } while (preview.ShowNext());
    EXPECT_GT(views, 15);
}

double ProcessorTime() {  // of this thread, milliseconds
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}

/// `VIEW_COSTS=1` tells the slowest frame of each opening. On a quiet machine none takes more than 33 ms.
TEST(EachView, Opens) {
    Game played;
    Engine::KeepsPicture graphics(played);
    graphics.camera.SetEnabled(false);
    played.OpenMenu();
    DevTools::ViewPreview preview("all");
    do {
        double cost = 0.0;
        for (int frame = 0; !preview.IsStill(); ++frame) {
            ASSERT_LT(frame, 600) << preview.Shown() << " doesn't open";
            const double before = ProcessorTime();
            preview.Update();
            played.Frame();
            cost = std::max(cost, ProcessorTime() - before);
        }
        if (std::getenv("VIEW_COSTS"))
            std::printf("%6.2f ms  %s\n", cost, preview.Shown().c_str());
    } while (preview.ShowNext());
}

}  // namespace
}  // namespace QARVO::Dunrail
