#include "Profile/ProfileManager.h"

#include "App/AppManagers.h"
#include "Engine/Platform/Preferences.h"

#include <algorithm>
#include <limits>

namespace QARVO::Dunrail::Meta {

static const std::string TutorialKey = "RunTutorialCompleted", HighscoreKey = "Highscore";

ProfileModel* ProfileManager::Current() { return AppManagers::Profiles()._current.get(); }

bool ProfileManager::IsRunTutorialCompleted() {
    const ProfileModel* const profile = Current();
    return !profile || profile->Tutorial.RunTutorialCompleted();
}

void ProfileManager::Load(const Engine::Ref<StartingProfile>& start) {
    _current = std::make_unique<ProfileModel>();
    if (start) {
        for (const StartingProfile::Amount& amount : start->Balances()) {
            _current->Wallet.SetCurrency(amount.Type, amount.Value);
            if (amount.AllowedInRun)
                _current->Wallet.MarkCurrencyAsAllowedInRun(amount.Type);
        }
        if (start->RunTutorialCompleted() || Engine::Preferences::GetInt(TutorialKey) != 0)
            _current->Tutorial.MarkTutorialAsCompleted({});
        _current->Stats.SetHighscore(Engine::Preferences::GetInt(HighscoreKey));
        _current->Stats.OnHighScoreChanged.Add(
            {this, [](std::int64_t score) {
                 constexpr std::int64_t most = std::numeric_limits<int>::max();
                 Engine::Preferences::SetInt(HighscoreKey, static_cast<int>(std::min(score, most)));
                 Engine::Preferences::Save();  // it is rare, and too dear to be lost with the next crash
             }});
    }
    _current->Tutorial.OnChanged.Add({this, [this] {
                                          if (_current->Tutorial.RunTutorialCompleted())
                                              Engine::Preferences::SetInt(TutorialKey, 1);
                                      }});
    OnProfileLoaded.Raise(*_current);
}

void Describe(Engine::TypeBuilder<StartingProfile::Amount>& type) {
    type.Field("Type", &StartingProfile::Amount::Type)
        .Field("Value", &StartingProfile::Amount::Value)
        .Field("AllowedInRun", &StartingProfile::Amount::AllowedInRun);
}
void Describe(Engine::TypeBuilder<StartingProfile>& type) {
    type.Base<Engine::DataObject>()
        .Field("_balances", &StartingProfile::_balances)
        .Field("_runTutorialCompleted", &StartingProfile::_runTutorialCompleted);
}
static const Engine::Described<StartingProfile::Amount> amount;
static const Engine::Described<StartingProfile> startingProfile;

}  // namespace QARVO::Dunrail::Meta
