/*
 * Keeps the list of cities that are owned for good or lent until some time, and which one is
 * selected. Cities are found by walking the list, and entries are shared with the callers that add
 * them. Whether a loan has run out is not examined here: ownership questions look at the permanent
 * flag alone.
 */
#include "Profile/Models/CityInventoryModel.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

void TemporarilyOwnedCityData::Merge(const TemporarilyOwnedCityData& other) {
    ExpirationTime = std::max(ExpirationTime, other.ExpirationTime);
}
// Permanent ownership on either side wins, and a loan then no longer matters. With two loans the
// later end stays: one to day 5 and one to day 8 give day 8. A loan found only in the other entry
// is taken over as the same shared object, not as a copy.
void CityInventoryEntry::Merge(const CityInventoryEntry& other) {
    if (other.IsPermanentlyOwned)
        IsPermanentlyOwned = true;
    else if (IsPermanentlyOwned || !other.TemporarilyOwned)
        return;
    else if (TemporarilyOwned)
        TemporarilyOwned->Merge(*other.TemporarilyOwned);
    else
        TemporarilyOwned = other.TemporarilyOwned;
}

std::shared_ptr<CityInventoryEntry> CityInventoryModel::GetById(const std::string& id) const {
    const auto found = std::ranges::find(Entries, id, [](const auto& entry) { return entry->ID; });
    return found == Entries.end() ? nullptr : *found;
}
// A lent city gives false, though GetById finds it.
bool CityInventoryModel::HasCity(const std::string& id) const {
    const auto entry = GetById(id);
    return entry && entry->IsPermanentlyOwned;
}
int CityInventoryModel::OwnedCitiesAmount() const {
    return static_cast<int>(
        std::ranges::count_if(Entries, [](const auto& entry) { return entry->IsPermanentlyOwned; }));
}
// Compares pointers, not ids. An entry listed already is not added twice, but the notification
// still goes out, so this can also announce a change made to it.
void CityInventoryModel::AddCityState(const std::shared_ptr<CityInventoryEntry>& entry) {
    if (std::ranges::find(Entries, entry) == Entries.end())
        Entries.push_back(entry);
    NotifyChanges();
}
void CityInventoryModel::RemoveCityState(const std::shared_ptr<CityInventoryEntry>& entry) {
    // Matches the id as well, so another object for the same city will do. Its ID is read, so
    // entry must not be null.
    const auto found =
        std::ranges::find_if(Entries, [&](const auto& each) { return each == entry || each->ID == entry->ID; });
    if (found == Entries.end())
        return;
    Entries.erase(found);
    NotifyChanges();
}
bool CityInventoryModel::SetSelectedCity(const std::string& id) {
    if (id == SelectedCityID)
        return false;
    // Must be read before Set overwrites the id. From none to A the result is false, from A to B
    // true, and from B to B false.
    const bool wasAnotherSelected = !SelectedCityID.empty();
    Set(SelectedCityID, id);
    return wasAnotherSelected;
}

static void Describe(Engine::TypeBuilder<TemporarilyOwnedCityData>& type) {
    type.Field("expirationTime", &TemporarilyOwnedCityData::ExpirationTime);
}
static void Describe(Engine::TypeBuilder<CityInventoryEntry>& type) {
    type.Field("id", &CityInventoryEntry::ID)
        .Field("isPermanentlyOwned", &CityInventoryEntry::IsPermanentlyOwned)
        .Field("temporarilyOwned", &CityInventoryEntry::TemporarilyOwned);
}
void Describe(Engine::TypeBuilder<CityInventoryModel>& type) {
    type.Base<ModelBase>()
        .Field("owned", &CityInventoryModel::Entries)
        .Field("selectedCityId", &CityInventoryModel::SelectedCityID)
        .Field("newFeaturedCityPopupShownForID", &CityInventoryModel::LastFeaturedCityShownId);
}
static const Engine::Described<TemporarilyOwnedCityData> temporarilyOwnedCityData;
static const Engine::Described<CityInventoryEntry> cityInventoryEntry;
static const Engine::Described<CityInventoryModel> cityInventoryModel;

}  // namespace QARVO::Dunrail::Meta
