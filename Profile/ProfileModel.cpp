/*
 * Lists the profile's models so that loading and saving can go through them alike, and pulls
 * stored times that lie ahead of the clock back to now.
 */
#include "Profile/ProfileModel.h"

namespace QARVO::Dunrail::Meta {

// The pointers lead into this profile and are good only while it lives. The local provider neither
// loads nor saves a model that is left out here.
std::vector<ModelBase*> ProfileModel::Models() {
    return {&Wallet,     &DataConsent, &Settings,       &Stats,         &Identity, &Boards,
            &Characters, &Cities,      &Missions,       &Achievements,  &Trophies, &TopRun,
            &Challenge,  &SeasonHunt,  &WordHunt,       &CharacterHunt, &Tutorial, &InGameNotifications,
            &RateApp,    &AdPlacement, &RewardedPopups, &UISeen,        &Shop,     &Upgrades,
            &Revive,     &CloudSync,   &WalletOnRun};
}

void ProfileModel::ForgetTheFuture(Engine::DateTime now) {
    const auto mend = [now](ModelBase& model, Engine::DateTime& time) {
        // At 10:00 a time of 12:00 becomes 10:00 and its model is marked for saving; one of 9:00
        // stays, and its model isn't marked.
        if (time <= now)
            return;
        time = now;
        model.MarkAsDirty();
    };
    mend(AdPlacement, AdPlacement.AdPlacementsDailyViews.LastCapReset);
    mend(Missions, Missions.CurrentCompleteWithAdsMissionSetAt);
    mend(RewardedPopups, RewardedPopups.LastCapReset);
    mend(RewardedPopups, RewardedPopups.LastTimeShown);
    mend(RewardedPopups, RewardedPopups.LastTimeOfflineEarningsGiven);
    mend(Shop, Shop.LastCollectedFreeLootboxTime);
    for (const auto& [id, offer] : Shop.ResolvedPromotions)
        mend(Shop, offer->OfferTime);
    mend(Tutorial, Tutorial.TutorialCompletionTime);  // a newcomer's offer begins with it
}

}  // namespace QARVO::Dunrail::Meta
