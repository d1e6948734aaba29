#include "Profile/ProfileManager.h"

#include "App/AppManagers.h"

namespace QARVO::Dunrail::Meta {

ProfileModel* ProfileManager::Current() { return AppManagers::Profiles()._current.get(); }

void ProfileManager::Load(const Engine::Ref<StartingProfile>& start) {
    _current = std::make_unique<ProfileModel>();
    if (start) {
        for (const StartingProfile::Amount& amount : start->Balances()) {
            _current->Wallet.SetCurrency(amount.Type, amount.Value);
            if (amount.AllowedInRun)
                _current->Wallet.MarkCurrencyAsAllowedInRun(amount.Type);
        }
        if (start->RunTutorialCompleted())
            _current->Tutorial.MarkTutorialAsCompleted({});
    }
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
