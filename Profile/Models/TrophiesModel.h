#pragma once

#include "Profile/ModelBase.h"

#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

/// The trophies that the player has earned, and how far they complete a set of them.
class TrophiesModel final : public ModelBase {
public:
    using TrophySet = std::vector<std::string>;

    std::vector<std::string> TrophiesEarned;

    std::string_view Identifier() const override { return "trophies"; }

    void AddTrophy(const std::string& id);
    void RemoveTrophy(const std::string& id);

    bool IsSetComplete(const TrophySet& set) const;  // an empty one is
    std::vector<bool> CheckTrophySet(const TrophySet& set) const;
    int CountEarnedTrophies(const TrophySet& set) const;
    std::vector<std::string> GetMissingTrophies(const TrophySet& set) const;
    void RemoveTrophySet(const TrophySet& set);

private:
    bool Has(const std::string& id) const;
};
void Describe(Engine::TypeBuilder<TrophiesModel>& type);

}  // namespace QARVO::Dunrail::Meta
