/*
 * Holds the player's achievements as a list of shared states, found by type name and stored as one
 * model of the profile.
 */
#pragma once

#include "Profile/ModelBase.h"

#include <memory>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

struct AchievementState {
    std::string Type;
    int Progress = 0;
    int Tier = 0;  // how many were collected

    void Merge(const AchievementState& other);  // the further of each
};

class AchievementsModel final : public ModelBase {
public:
    // A list and not a map: nothing here prevents two entries of one type, and GetByType finds the
    // first.
    std::vector<std::shared_ptr<AchievementState>> Achievements;

    std::string_view Identifier() const override { return "achievements"; }

    std::shared_ptr<AchievementState> GetByType(const std::string& type) const;
};
void Describe(Engine::TypeBuilder<AchievementsModel>& type);

}  // namespace QARVO::Dunrail::Meta
