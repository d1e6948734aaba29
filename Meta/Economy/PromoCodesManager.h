#pragma once

#include "Engine/Event.h"
#include "Engine/Task.h"
#include "GameData/Records/RewardItemData.h"

#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

/// Codes that the player types in, for which the back end grants something.
class PromoCodesManager {
public:
    Engine::Signal<const std::vector<Data::RewardItemData>&> CodeAccepted;
    Engine::Signal<int> CodeDeclined;  // the back end's status; 502 when there is no answer
    Engine::Signal<const std::string&> CodeRedeemed;

    Engine::Task<void> Redeem(std::string code);  // one of the first two events always comes
};

}  // namespace QARVO::Dunrail::Meta
