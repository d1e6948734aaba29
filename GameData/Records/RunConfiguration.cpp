#include "GameData/Records/RunConfiguration.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta::Data {

float ReviveHintData::GetHintActivationChance(bool isReviveBonus, int runRevives) const {
    const auto& chances = isReviveBonus ? ActivationChancesPerBonusRevive : ActivationChancesPerDefaultRevive;
    if (chances.empty())
        return 0.0f;
    const auto last = static_cast<int>(chances.size()) - 1;
    return chances[static_cast<std::size_t>(std::clamp(runRevives, 0, last))];
}

const ReviveHintData* ReviveHintsConfiguration::GetByType(ReviveHintType type) const {
    const auto found = std::find_if(ReviveHintsCollection.begin(), ReviveHintsCollection.end(),
                                    [type](const ReviveHintData& hint) { return hint.Type == type; });
    return found == ReviveHintsCollection.end() ? nullptr : &*found;
}

}  // namespace QARVO::Dunrail::Meta::Data
