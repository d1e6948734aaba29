/*
 * Checks what becomes of a selected character and outfit when the game data or the loaded content
 * lacks one of them. The tests start from a Wardrobe, a test world with run and menu configs for
 * torvin and mika, and either select through the CharactersManager or ask the
 * CharacterOutfitLoader directly. Answers arrive through callbacks while the world runs, so a
 * request is followed by world.Run before its result is compared. The runners have to be made
 * known before the manager refreshes its available characters.
 */
#include "Presentation/Character/CharacterSelectionSystem.h"

#include "GameData/Records/Characters.h"
#include "Presentation/Character/CharacterOutfitLoader.h"
#include "Tests/Presentation/TestFigure.h"
#include "Tests/Profile/ProfileStart.h"

namespace QARVO::Dunrail {
namespace {

struct Wardrobe : TestWorld {
    Wardrobe() {
        Engine::ContentStore::Current().Load(R"([
            {"type": "OutfitRunConfig", "name": "torvin_default_run"}, {"type": "OutfitMenuConfig", "name": "torvin_default_menu", "_highscoreAnimationOverrideTrigger": "Dance"},
            {"type": "OutfitRunConfig", "name": "mika_default_run"}, {"type": "OutfitMenuConfig", "name": "mika_default_menu"}])",
                                             "Wardrobe");
    }
    // Gives each runner the outfits default and gold in the game data, whether or not a config was
    // loaded for them. The tests live off that gap: nobody is a known character without a config,
    // and so is torvin's gold outfit.
    static void Know(std::initializer_list<const char*> runners) {
        for (const char* const id : runners) {
            auto record = std::make_shared<Meta::Data::CharacterData>();
            record->ID = id;
            record->Outfits.resize(2);
            record->Outfits[0].ID = "default";
            record->Outfits[1].ID = "gold";
            Meta::GameDataManager::Instance().Characters()->Characters.Set(id, std::move(record));
        }
    }
};

TEST(CharacterSelection, WhoIsMissingIsReplacedByTheOneThatEverybodyHas) {
    Wardrobe world;
    auto& system = world.Data<CharacterSelectionSystem>("Selection");
    std::string arrived;
    system.Init();
    // Must not lead to doubled reports; the exact string compared at the end would show a name
    // twice.
    system.Init();  // once more at the next run
    system.CharacterLoadedSuccess.Add(
        {&system, [&](const Engine::Ref<OutfitBaseConfig>& outfit) { arrived += outfit->Name() + " "; }});
    system.CharacterLoadedError.Add({&system, [&] { arrived += "error "; }});

    Wardrobe::Know({"torvin", "mika", "nobody"});
    Meta::LoadProfile();
    Meta::CharactersManager& characters = Meta::AppManagers::Characters();
    for (const char* id : {"torvin.gold", "mika.default", "nobody.default"})
        characters.AddCharacter(Meta::CharacterOutfitIdentifier::FromID(id), Meta::RewardOrigin::Shop);
    characters.ForceRefreshAvailableCharacters();
    // The refresh may already have reported an outfit, so the record starts empty here.
    arrived.clear();

    characters.SelectCharacter("mika", "default");
    world.Run(0.2f);
    characters.SelectCharacter("nobody", "default");
    world.Run(0.3f);
    EXPECT_EQ(characters.SelectedCharacter().Character, "torvin");
    // Of the loaded menu configs only torvin's has this trigger, so the menu outfit was replaced
    // along with the run outfit.
    EXPECT_EQ(system.SelectedMenuOutfit->HighscoreAnimationOverrideTrigger(), "Dance");
    characters.SelectCharacter("torvin", "gold");
    world.Run(0.2f);
    EXPECT_EQ(arrived, "mika_default_run torvin_default_run error ");
}

TEST(CharacterSelection, ShowsSomebodyForWhomANewerReleaseHasStoredAndLeavesTheSaveAlone) {
    Wardrobe world;
    auto& system = world.Data<CharacterSelectionSystem>("Selection");
    system.Init();
    Wardrobe::Know({"torvin", "mika"});
    Meta::CharactersInventoryModel& saved = Meta::LoadProfile().Characters;
    saved.AddCharacter(Meta::CharacterOutfitIdentifier("torvin", "default"));

    // An unknown outfit falls back to the default of the same character, as mika.zebra does, while
    // an unknown character falls back to torvin.
    for (const auto& [stored, shown] : {std::pair("mika.zebra", "mika_default_run"),
                                        {"torvin.zebra", "torvin_default_run"},
                                        {"okapi.default", "torvin_default_run"},
                                        {"okapi.zebra", "torvin_default_run"}}) {
        const auto selected = saved.SelectedCharacter = Meta::CharacterOutfitIdentifier::FromID(stored);
        saved.AddCharacter(selected)->LastSelectedOutfit = selected.Outfit;
        Meta::AppManagers::Characters().ForceRefreshAvailableCharacters();
        Meta::AppManagers::Characters().SelectMainCharacter();
        world.Run(0.3f);

        EXPECT_EQ(system.SelectedRunOutfit ? system.SelectedRunOutfit->Name() : "nobody", shown) << stored;
        EXPECT_EQ(saved.SelectedCharacter.ToString(), stored);
        EXPECT_TRUE(saved.HasOutfit(selected)) << stored;
        // A character that the game data doesn't know may have no card, so this holds only for
        // those that have one.
        if (const auto card = Meta::AppManagers::Characters().GetCharacter(selected.Character)) {
            EXPECT_EQ(card->GetLastSelectedOutfitOrDefault(), "default") << stored;
        }
    }
}

TEST(CharacterOutfitLoader, AnswersAgainForAnOutfitThatIsThereAndTriesAgainForOneThatWasMissing) {
    Wardrobe world;
    CharacterOutfitLoader loader;
    int first = 0, second = 0, errors = 0;
    // The counter is passed by reference to show whose success callback the loader calls, that of
    // the first request or that of the second.
    const auto ask = [&](const char* character, int& successes) {
        loader.RequestCharacterOutfit(
            character, "default", OutfitVisualMode::Run, [&](const auto&) { ++successes; }, [&] { ++errors; });
        world.Run(0.2f);
    };
    ask("mika", first);
    ask("mika", second);
    // Both answers went to the callback of the first request; the one passed with the repeated
    // request was not called.
    EXPECT_EQ(first, 2);
    EXPECT_EQ(second, 0);

    loader.Clean();
    // A failure is not remembered as an answer: the second request fails anew, which makes two
    // errors.
    ask("nobody", second);
    ask("nobody", second);
    EXPECT_EQ(errors, 2);
}

}  // namespace
}  // namespace QARVO::Dunrail
