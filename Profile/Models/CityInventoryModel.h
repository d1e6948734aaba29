#pragma once

#include "Profile/ModelBase.h"

#include <memory>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

struct TemporarilyOwnedCityData {
    Engine::DateTime ExpirationTime;

    void Merge(const TemporarilyOwnedCityData& other);  // the later end
};

/// A city that is owned for good, or lent for a time.
struct CityInventoryEntry {
    std::string ID;
    bool IsPermanentlyOwned = false;
    std::shared_ptr<TemporarilyOwnedCityData> TemporarilyOwned;  // none unless the city is lent

    void Merge(const CityInventoryEntry& other);
};

class CityInventoryModel final : public ModelBase {
public:
    std::vector<std::shared_ptr<CityInventoryEntry>> Entries;
    std::string SelectedCityID;
    std::string LastFeaturedCityShownId;  // whose announcement was shown last

    std::string_view Identifier() const override { return "cities"; }

    std::shared_ptr<CityInventoryEntry> GetById(const std::string& id) const;
    bool HasCity(const std::string& id) const;  // for good
    int OwnedCitiesAmount() const;
    void AddCityState(const std::shared_ptr<CityInventoryEntry>& entry);
    void RemoveCityState(const std::shared_ptr<CityInventoryEntry>& entry);
    bool SetSelectedCity(const std::string& id);  // whether another one was selected before
    void SetLastSeenFeaturedCity(std::string id) { Set(LastFeaturedCityShownId, std::move(id)); }
};
void Describe(Engine::TypeBuilder<CityInventoryModel>& type);

}  // namespace QARVO::Dunrail::Meta
