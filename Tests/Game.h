#pragma once

#include "App/AppManagers.h"
#include "DevTools/TryOut.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Input/Input.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/Platform/Stopwatch.h"
#include "Engine/Workers.h"
#include "Foundation/Variables/Variables.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/RewardedPopups.h"
#include "GameData/Records/RunConfiguration.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Run/RunStateSystem.h"
#include "Tests/Finish.h"
#include "Tests/TestWorld.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

/// The whole game with its own content, played by keys. A busy machine changes nothing: its work is cut into the same
/// frames each time.
class Game : public TestWorld {
public:
    enum class Player { Experienced, Newcomer };

    ~Game() {
        Engine::WorkAtOnce(false);
        Engine::Stopwatch::GoByLooks(false);
    }
    explicit Game(Player player = Player::Experienced) {
        Engine::WorkAtOnce();
        Engine::Stopwatch::GoByLooks();
        if (player == Player::Experienced) {
            Engine::Preferences::SetInt("RunTutorialCompleted", 1);
        }
        for (const std::string folder : {"tolvar", "environments", "Languages"}) {
            const std::filesystem::path own = Engine::Folders::ApplicationData() + "/" + folder;
            if (!std::filesystem::exists(own))  // a second start on the same folders
                std::filesystem::create_directory_symlink(Engine::ContentStore::ShippedFolder() / folder, own);
        }
        auto& content = Engine::ContentStore::Current();
        content.Load(Engine::ContentStore::ShippedFolder());
        content.LoadScene("Start");
        _run = FindData<RunStateSystem>();
        for (int frame = 0; State().empty(); ++frame) {
            if (frame == 600)
                throw std::runtime_error("The game has not started after 10 seconds.");
            DevTools::AnswerAgeGate();
            Frame();
        }
        if (player == Player::Newcomer)
            return;
        Finish(DevTools::BeExperienced());
        Meta::GameDataManager::Instance().RewardedPopups()->MinHoursForFirstPopup = 40;  // none opens by itself
        for (const auto& [currency, amount] :
             {std::pair(Meta::CurrencyType::Hoverboards, 50), std::pair(Meta::CurrencyType::HeadStarts, 5),
              std::pair(Meta::CurrencyType::ScoreBoosters, 5), std::pair(Meta::CurrencyType::Keys, 8)})
            Meta::ProfileManager::Current()->Wallet.SetCurrency(currency, amount);
    }

    void Press(Engine::Key key) { Part<Engine::Input>().Press(key); }
    void Frame() { Step(1.0f / 60.0f); }

    /// Where the run's machine stands.
    const std::string& State() const { return _run->StateName(); }

    /// How many seconds it took to get there; fails after that many.
    float Until(std::string_view state, float atMost) {
        float seconds = 0.0f;
        for (; State() != state && seconds < atMost; seconds += 1.0f / 60.0f)
            Frame();
        EXPECT_EQ(State(), state) << "after " << seconds << " seconds";
        return seconds;
    }
    static std::string View() {
        const NavigationManager& screens = UIManager::Instance()->NavigationManager();
        return screens.HasCurrentView() ? screens.CurrentView()->Name() : "";
    }
    /// Where a key starts a run, with the track laid: at home, or on the last run's result. A start that gets nowhere
    /// ends the test.
    void OpenMenu() {
        const auto preparing = FindData<Common::BoolVariable>("Preparing");
        for (int frame = 0;
             State() != "Reset" || preparing->Value() || !(View().starts_with("10") || View() == "810_EndRun");
             ++frame) {
            if (View() == "800_Highscore" && frame % 60 == 59)
                Press(Engine::Key::Enter);
            if (View().starts_with("42") && frame % 60 == 59)  // an offer
                Press(Engine::Key::Escape);
            if (frame > 10 * 60)
                throw std::runtime_error("the menu didn't open within ten seconds; the run is in \"" + State() +
                                         "\", the screen shows \"" + View() + '"');
            Frame();
        }
    }
    /// How many seconds it took from the key in the menu.
    float StartRun() {
        OpenMenu();
        Run(0.5f);  // until he has seen that
        Press(Engine::Key::Enter);
        Frame();
        if (View() == "810_EndRun")  // that ended its count
            Press(Engine::Key::Enter);
        return Until("Playing", 5.0f);
    }

    /// Also in a first run, or after a few steps, which have none: for a key, then for two, then for four.
    static void AllowSecondChances() {
        Meta::GameDataManager::Instance().RunConfiguration()->ReviveCosts = {.ReviveTime = 5.0f,
                                                                             .MinTimeToDismiss = 0.25f,
                                                                             .BaseKeyCost = 1,
                                                                             .KeyCostMultiplier = 2,
                                                                             .KeyCostCap = 64,
                                                                             .ReviveWithAdsPerRunCap = 3,
                                                                             .FirstAllowedRunForAdsRevive = 1,
                                                                             .FirstAllowedRunForKeysRevive = 1};
    }

    /// As designers sell it today. A test that needs a price of its own sets it here.
    static Meta::Data::ProductData& Product(const std::string& id) {
        return *Meta::GameDataManager::Instance().Products()->GetProduct(id);
    }

    CharacterInfo& Runner() const { return *FindData<MainCharacterSystem>()->MainCharacter(); }

private:
    Engine::Ref<RunStateSystem> _run;
};

}  // namespace QARVO::Dunrail
