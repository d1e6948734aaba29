/*
 * Keeps the earned trophy ids in a plain list and answers questions about sets by searching it for
 * each id. AddTrophy keeps ids unique, which lets RemoveTrophy stop at the first match; both
 * notify even when the list stays as it was. Completeness and the earned count both derive from
 * GetMissingTrophies.
 */
#include "Profile/Models/TrophiesModel.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

bool TrophiesModel::Has(const std::string& id) const {
    return std::ranges::find(TrophiesEarned, id) != TrophiesEarned.end();
}
void TrophiesModel::AddTrophy(const std::string& id) {
    if (!Has(id))
        TrophiesEarned.push_back(id);
    NotifyChanges();
}
void TrophiesModel::RemoveTrophy(const std::string& id) {
    if (const auto found = std::ranges::find(TrophiesEarned, id); found != TrophiesEarned.end())
        TrophiesEarned.erase(found);
    NotifyChanges();
}

bool TrophiesModel::IsSetComplete(const TrophySet& set) const { return GetMissingTrophies(set).empty(); }
std::vector<bool> TrophiesModel::CheckTrophySet(const TrophySet& set) const {
    std::vector<bool> isEarned;
    // One answer per id, in the order of the set, so index 2 here belongs to set[2].
    for (const std::string& id : set)
        isEarned.push_back(Has(id));
    return isEarned;
}
int TrophiesModel::CountEarnedTrophies(const TrophySet& set) const {
    // Of three ids with one missing, 3 - 1 = 2 are earned.
    return static_cast<int>(set.size() - GetMissingTrophies(set).size());
}
std::vector<std::string> TrophiesModel::GetMissingTrophies(const TrophySet& set) const {
    std::vector<std::string> missing;
    for (const std::string& id : set)
        if (!Has(id))
            missing.push_back(id);
    return missing;
}
void TrophiesModel::RemoveTrophySet(const TrophySet& set) {
    for (const std::string& id : set)
        RemoveTrophy(id);
}

void Describe(Engine::TypeBuilder<TrophiesModel>& type) {
    type.Base<ModelBase>().Field("trophiesEarned", &TrophiesModel::TrophiesEarned);
}
static const Engine::Described<TrophiesModel> trophiesModel;

}  // namespace QARVO::Dunrail::Meta
