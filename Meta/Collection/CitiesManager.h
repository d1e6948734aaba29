#pragma once

#include "Engine/Event.h"
#include "GameData/ItemIdentifiers.h"
#include "GameData/Records/Cities.h"
#include "Meta/Collection/SkinnableItem.h"
#include "Meta/Economy/Purchase.h"
#include "Profile/Models/CityInventoryModel.h"

#include <memory>
#include <vector>

namespace QARVO::Dunrail::Meta {

/// A city of the world tour, and whether the player owns it: for good, or for a while.
class MapCity final : public INonConsumableItem {
public:
    const Data::CityData* MapCityData;
    std::shared_ptr<CityInventoryEntry> State;  // the profile's, or a new one that it doesn't hold yet

    MapCity(const Data::CityData& data, std::shared_ptr<CityInventoryEntry> state)
        : MapCityData(&data), State(std::move(state)) {}

    const std::string& ID() const override { return MapCityData->ID; }
    bool IsOwned() const override { return IsPermanentlyOwned() || IsTemporarilyOwned(); }
    bool IsPermanentlyOwned() const { return State->IsPermanentlyOwned; }
    bool IsTemporarilyOwned() const;

    void SetPermanentlyOwned() { State->IsPermanentlyOwned = true; }
    void SetTemporarilyOwned(Engine::TimeSpan duration);
    void ClearTemporarilyOwnedState() { State->TemporarilyOwned = nullptr; }
};

/// The cities of the world tour: which there are, which one is featured now, and where the player runs.
class CitiesManager {
public:
    using City = std::shared_ptr<MapCity>;  // screens keep them while the list is built anew

    Engine::Signal<const City&, const City&> OnFeaturedCityChanged;  // the one before, and the new one
    Engine::Signal<const City&> OnCurrentSelectedCityChanged;
    Engine::Signal<const City&> OnCityOwnedStateChanged;
    Engine::Signal<> OnActiveCitiesChanged;

    void Initialize();
    const std::vector<City>& GetCities() const { return _activeCities; }
    City GetCity(const std::string& id) const;
    bool IsWorldMapActive() const;

    // Featured for a time

    const City& FeaturedCity() const { return _featuredCity; }
    const Data::TimeSlotData* FeaturedCityTimeSlot() const { return _featuredCityTimeSlot; }
    void SetFeaturedCity(const Data::FeatureCityData* featured);
    City FallbackBundledCity() const;  // that everybody owns
    City GetCurrentFallbackCity() const { return _featuredCity ? _featuredCity : FallbackBundledCity(); }
    std::string GetFeaturedOrDefault() const;                // its id
    int DaysUntilFeatured(const std::string& cityId) const;  // 0 while it is, and when nobody knows
    bool ShouldShowNewFeaturedCityPopup() const;
    void FlagFeaturedCityPopupAsShown();
    CharacterOutfitIdentifier GetWelcomePopupCharacterId() const;  // whom the season gives in the end

    // Where he runs

    City CurrentSelectedCity() const;
    void SetCurrentSelectedCity(const std::string& cityId);
    bool IsSelectedCityExpired() const;

    // What he owns

    int OwnedCitiesAmount() const;  // for good
    Engine::TimeSpan TemporaryOwnedDuration() const;
    void RefreshCityStates();  // ends what was lent
    void SetCityPermanentlyOwned(const City& city);
    void SetCityTemporarilyOwned(const City& city);
    void TryPurchaseCity(const std::string& cityId, PurchaseCallback callback);

private:
    void Setup();
    void RefreshActiveCities();
    const Data::FeatureCityData* FeaturedAt(Engine::DateTime time) const;
    City LiveOneOf(const City& city) const;
    void Keep(const City& city);

    std::vector<City> _activeCities;
    City _featuredCity;
    const Data::TimeSlotData* _featuredCityTimeSlot = nullptr;
};

}  // namespace QARVO::Dunrail::Meta
