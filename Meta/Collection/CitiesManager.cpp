/*
 * Keeps the active cities, works out which one is featured now, and tracks which ones the player
 * owns for good or for a time. Setup rebuilds everything when a profile is loaded or merged or
 * game data is processed, and it makes sure that the fallback city is owned and tries to have a
 * valid one selected. A city object pairs its game data with an inventory state, which the profile
 * keeps only once the city is owned. Cities are compared by pointer in places, so the list has to
 * be rebuilt before the featured city is looked up in it.
 */
#include "Meta/Collection/CitiesManager.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Engine/Platform/Log.h"
#include "GameData/GameDataManager.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/Goals/SeasonHunt.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Meta/LiveOps/SchedulerManager.h"
#include "Meta/LiveOps/TimeSlotRules.h"
#include "Profile/ProfileManager.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

static Data::CityDataCollection* CityRecords() { return GameDataManager::Instance().Cities(); }

// The term is over at the very moment of expiration, as the comparison is strict. The data itself
// stays until RefreshCityStates clears it.
bool MapCity::IsTemporarilyOwned() const {
    return State->TemporarilyOwned && AppCore::ClientTime() < State->TemporarilyOwned->ExpirationTime;
}
// Starts a new term from now instead of adding to a running one. With 2 hours left and a duration
// of 24, the result is 24 hours, not 26.
void MapCity::SetTemporarilyOwned(Engine::TimeSpan duration) {
    State->TemporarilyOwned = std::make_shared<TemporarilyOwnedCityData>();
    State->TemporarilyOwned->ExpirationTime = AppCore::ClientTime() + duration;
}

void CitiesManager::Initialize() {
    AppManagers::Profiles().OnProfileLoaded.Add({this, &CitiesManager::Setup});
    AppManagers::Profiles().OnProfileMerged.Add({this, &CitiesManager::Setup});
    GameDataManager::Instance().OnGameDataProcessed.Add({this, &CitiesManager::Setup});
}

void CitiesManager::Setup() {
    if (!ProfileManager::Current())
        return;
    RefreshActiveCities();
    // Has to follow RefreshActiveCities. Otherwise _featuredCity would still be an object of the
    // old list and no longer equal the selected one.
    RefreshCityStates();
    // The check for ownership keeps OnCityOwnedStateChanged from being raised again for the
    // fallback city at each setup.
    if (const City fallback = FallbackBundledCity(); fallback && !fallback->IsPermanentlyOwned())
        SetCityPermanentlyOwned(fallback);
    // Also true when the save names a city that isn't active any more, since only active ones are
    // found.
    if (!CurrentSelectedCity())
        if (const City instead = GetCurrentFallbackCity())
            SetCurrentSelectedCity(instead->ID());
}

void CitiesManager::RefreshActiveCities() {
    _activeCities.clear();
    if (CityRecords())
        for (const Data::CityData& city : CityRecords()->CityData) {
            if (!city.IsActive)
                continue;
            auto state = ProfileManager::Current()->Cities.GetById(city.ID);
            // A city without a saved state gets a blank one that the profile doesn't know yet.
            // Keep hands it over once the city is owned.
            if (!state) {
                state = std::make_shared<CityInventoryEntry>();
                state->ID = city.ID;
            }
            _activeCities.push_back(std::make_shared<MapCity>(city, state));
        }
    OnActiveCitiesChanged.Raise();
}

CitiesManager::City CitiesManager::GetCity(const std::string& id) const {
    const auto found = std::ranges::find(_activeCities, id, &MapCity::ID);
    return found == _activeCities.end() ? nullptr : *found;
}
bool CitiesManager::IsWorldMapActive() const { return CityRecords() && CityRecords()->WorldMapActive; }

// Featured for a time

void CitiesManager::SetFeaturedCity(const Data::FeatureCityData* featured) {
    const City previous = std::exchange(_featuredCity, featured ? GetCity(featured->FeaturedCityID) : nullptr);
    _featuredCityTimeSlot = featured ? featured->TimeSlot : nullptr;
    // Compares IDs, not pointers, because a rebuilt list holds new objects for the same cities.
    // The same featured city after a new setup raises nothing.
    if (featured ? !previous || previous->ID() != featured->FeaturedCityID : previous != nullptr)
        OnFeaturedCityChanged.Raise(previous, _featuredCity);
}
CitiesManager::City CitiesManager::FallbackBundledCity() const {
    return CityRecords() ? GetCity(CityRecords()->FallbackBundledCityID) : nullptr;
}
std::string CitiesManager::GetFeaturedOrDefault() const {
    const City city = GetCurrentFallbackCity();
    return city ? city->ID() : std::string();
}
// If slots overlap, the first one in the order of the data wins. Entries without a time slot are
// passed over.
const Data::FeatureCityData* CitiesManager::FeaturedAt(Engine::DateTime time) const {
    if (CityRecords())
        for (const Data::FeatureCityData& each : CityRecords()->FeaturedCityData) {
            if (!each.TimeSlot)
                continue;
            const Engine::DateTime first =
                AppManagers::Scheduler().GetActualStartTime(*each.TimeSlot, ProfileManager::Current());
            if (TimeSlotRules::Status(*each.TimeSlot, first, time).Happening)
                return &each;
        }
    return nullptr;
}
// Gives 0 both for the city featured now and for one that has no turn within the days searched, so
// 0 alone doesn't tell them apart.
int CitiesManager::DaysUntilFeatured(const std::string& cityId) const {
    if (_featuredCity && _featuredCity->ID() == cityId)
        return 0;
    constexpr int farthest = 60;  // each has its turn by then
    const Engine::DateTime today = AppCore::ClientTime().Date();
    // Each step looks at the start of a calendar day, so the hour of the call doesn't matter. A
    // city first featured at the start of the day after tomorrow gives 2, in the morning as in the
    // evening.
    for (int days = 1; days <= farthest; ++days) {
        const auto* const featured = FeaturedAt(today.AddDays(days));
        if (featured && featured->FeaturedCityID == cityId)
            return days;
    }
    return 0;
}
bool CitiesManager::ShouldShowNewFeaturedCityPopup() const {
    // The profile needs no test of its own: without one no city is selected, and the comparison
    // before it fails.
    return _featuredCity && CurrentSelectedCity() == _featuredCity &&
           ProfileManager::Current()->Cities.LastFeaturedCityShownId != _featuredCity->ID();
}
void CitiesManager::FlagFeaturedCityPopupAsShown() {
    if (_featuredCity)
        ProfileManager::Current()->Cities.SetLastSeenFeaturedCity(_featuredCity->ID());
}
CharacterOutfitIdentifier CitiesManager::GetWelcomePopupCharacterId() const {
    const auto& season = AppManagers::SeasonHunt().CurrentSeasonHunt;
    const Data::RewardItemData* last = nullptr;
    // Each tier overwrites the one before, so only the last tier counts. If that has no character
    // reward, the result is empty.
    if (season)
        for (const auto& tier : season->Tiers)
            last = tier->MainRewardData->GetCharacterReward();
    return last ? CharacterOutfitIdentifier::FromID(last->ID) : CharacterOutfitIdentifier();
}

// Where he runs

CitiesManager::City CitiesManager::CurrentSelectedCity() const {
    const ProfileModel* const profile = ProfileManager::Current();
    return profile ? GetCity(profile->Cities.SelectedCityID) : nullptr;
}
void CitiesManager::SetCurrentSelectedCity(const std::string& cityId) {
    ProfileModel* const profile = ProfileManager::Current();
    // Listeners may get null here, when the ID stored is not that of an active city.
    if (profile && profile->Cities.SetSelectedCity(cityId))
        OnCurrentSelectedCityChanged.Raise(GetCity(cityId));
}
bool CitiesManager::IsSelectedCityExpired() const {
    const City selected = CurrentSelectedCity();
    // The featured city can be played without owning it, so it doesn't count as expired while its
    // turn lasts.
    return selected && selected != _featuredCity && !selected->IsOwned();
}

// What he owns

int CitiesManager::OwnedCitiesAmount() const {
    const ProfileModel* const profile = ProfileManager::Current();
    return profile ? profile->Cities.OwnedCitiesAmount() : 0;
}
Engine::TimeSpan CitiesManager::TemporaryOwnedDuration() const {
    return Engine::TimeSpan::Seconds(CityRecords() ? CityRecords()->TemporaryOwnedDurationSeconds : 0);
}

void CitiesManager::RefreshCityStates() {
    SetFeaturedCity(FeaturedAt(AppCore::ClientTime()));
    // Goes through a copy, because a listener of the signal below may cause the list to be rebuilt
    // during the loop.
    for (const City& city : std::vector(_activeCities)) {
        if (!city->State->TemporarilyOwned || city->IsTemporarilyOwned())
            continue;
        // Cleared before the signal, so that listeners see the new state and the next refresh
        // doesn't report the same end again. A city also owned for good keeps its entry in the
        // profile.
        city->ClearTemporarilyOwnedState();
        if (!city->IsPermanentlyOwned())
            ProfileManager::Current()->Cities.RemoveCityState(city->State);
        OnCityOwnedStateChanged.Raise(city);
    }
}

/// A screen may hold a city from before the list was built anew.
CitiesManager::City CitiesManager::LiveOneOf(const City& city) const {
    const City live = GetCity(city->ID());
    return live ? live : city;
}
void CitiesManager::Keep(const City& city) {
    ProfileManager::Current()->Cities.AddCityState(city->State);
    OnCityOwnedStateChanged.Raise(city);
}
void CitiesManager::SetCityPermanentlyOwned(const City& city) {
    // The change has to go to the object in the list, or other holders of the city wouldn't see
    // it.
    const City live = LiveOneOf(city);
    live->SetPermanentlyOwned();
    Keep(live);
}
void CitiesManager::SetCityTemporarilyOwned(const City& city) {
    const City live = LiveOneOf(city);
    live->SetTemporarilyOwned(TemporaryOwnedDuration());
    Keep(live);
}

void CitiesManager::TryPurchaseCity(const std::string& cityId, PurchaseCallback callback) {
    const City city = GetCity(cityId);
    // An unknown city still goes to the shop, as a null product, so the answer to the callback is
    // left to the shop in both cases.
    AppManagers::Shop().TryPurchaseProduct(city ? city->MapCityData->UnlockProduct : nullptr, std::move(callback));
}

}  // namespace QARVO::Dunrail::Meta
