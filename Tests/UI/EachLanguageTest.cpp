/*
 * Walks through the game in each available language and gathers texts that don't fit their places.
 * Wanderer repeats one round: let time pass, look for faults, then tap the button it has tapped
 * least, or press a key if there is none. What it finds adds up in one string that must stay
 * empty. Date and random seed are set before the player is made, to keep the walk repeatable.
 */
#include "App/AppCore.h"
#include "App/AppNetwork.h"
#include "App/Texts/LocalizationManager.h"
#include "DevTools/ViewCheck.h"
#include "Engine/Random.h"
#include "Tests/Finish.h"
#include "Tests/Meta/Days.h"
#include "Tests/Screens.h"
#include "Tests/Server/ServedByBackEnd.h"
#include "UI/Controls/Clickable.h"

namespace QARVO::Dunrail {
namespace {

/// Can pay for everything, and always taps what he has tapped least: so he meets prizes, names and news that no
/// example shows.
class Wanderer : public ScreenGame {
public:
    void Wander(int steps) {
        for (; steps > 0; --steps) {
            Pass(1.2f);
            Look();
            if (const auto button = LeastTapped()) {
                const Engine::Vec2 place = MiddleOf(button->Object());
                Part<Engine::Input>().Finger(0, Engine::TouchPhase::Began, place);
                Frame();
                Part<Engine::Input>().Finger(0, Engine::TouchPhase::Ended, place);
            } else {
                // With no button left to tap, every third step tries Enter: steps 500 and 499
                // press Escape, 498 presses Enter.
                Press(steps % 3 == 0 ? Engine::Key::Enter : Engine::Key::Escape);
            }
        }
    }
    std::string faults;  // a line each

private:
    // Takes coarse steps to save work: 1.2 seconds are about 24 of them, against 72 frames at 60 a
    // second.
    void Pass(float seconds) {
        for (double end = Engine::Time::Now() + seconds; Engine::Time::Now() < end;)
            Step(0.05f);
    }
    /// What moves may be too small for a moment.
    void Look() {
        const std::vector<std::string> found = DevTools::FindFaultsOfTexts();
        if (found.empty())
            return;
        // A fault counts if it is still there after this pause, and is noted once, with the view
        // where it was first met.
        Pass(0.3f);
        for (const std::string& fault : DevTools::FindFaultsOfTexts())
            if (std::ranges::find(found, fault) != found.end() && faults.find(fault) == faults.npos)
                faults += "\n" + View() + " " + fault;
    }
    Engine::Ref<Clickable> LeastTapped() {
        Engine::Ref<Clickable> best;
        // Starting at 3 shuts out buttons tapped three times already. The pointer later moves to
        // the count of the best button so far, which stays valid because a map doesn't move its
        // entries when others are added.
        int none = 3, *fewest = &none;  // that often is enough
        std::vector<Engine::Ref<Slice>> slices;
        Navigation().SliceManager().AddAllActiveSlices(slices);
        for (const auto& slice : slices)
            for (const auto& button : slice->Object().FindAll<Clickable>(Engine::Scope::ActiveTree)) {
                // A button whose middle is covered by something else couldn't be tapped there, so
                // it is passed over.
                const auto met = Engine::Pointers::Under(MiddleOf(button->Object()));
                if (!met || !met->GetTransform().IsChildOf(button->GetTransform()))
                    continue;
                // The label texts belong to the name, so the same button with new words counts as
                // a new one.
                std::string name = View() + button->GetTransform().Parent()->Name() + button->Name();
                for (const auto& label : button->Object().FindAll<Engine::TextLabel>(Engine::Scope::ActiveTree))
                    name += label->Text();
                if (int& taps = _taps[name]; taps < *fewest) {
                    fewest = &taps;
                    best = button;
                }
            }
        // Counts the tap for the chosen button, or raises the local number if none was found.
        ++*fewest;
        return best;
    }

    std::map<std::string, int> _taps;
};

class EachLanguage : public testing::TestWithParam<const char*> {};

TEST_P(EachLanguage, HasRoomForItsWordsWhereverAPlayerGoes) {
    const TestFolders folders;
    BackEndOfATest backEnd;
    const Meta::Clock clock(*Engine::DateTime::From(2030, 6, 5, 12), "UTC");
    Engine::Random::Seed(1);
    Wanderer player;
    Engine::Screen::SetSize({540.0f, 960.0f});
    Finish(AppCore::Network().UpdateNetworkReachability());
    Finish(Meta::AppManagers::Localization().Load(*Engine::Culture::Find(GetParam())));
    Meta::ProfileManager::Current()->Wallet.SetCurrency(Meta::CurrencyType::Coins, 900'000);
    Meta::ProfileManager::Current()->Wallet.SetCurrency(Meta::CurrencyType::Keys, 900);

    player.Wander(500);

    EXPECT_EQ(player.faults, "");
}
INSTANTIATE_TEST_SUITE_P(Spoken, EachLanguage, testing::ValuesIn(Meta::LocalizationManager::AvailableLanguages));

}  // namespace
}  // namespace QARVO::Dunrail
