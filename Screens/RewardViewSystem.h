#pragma once

#include "Foundation/Systems/DataAssetSystem.h"
#include "GameData/Records/RewardItemData.h"
#include "UI/Navigation/ViewConfig.h"

#include <memory>

namespace QARVO::Dunrail {

/// Where a reward is shown, which decides what its screen looks like.
enum class RewardPlacement {
    Default,
    OpenLootbox,
    EndRun,
    CharactersScreen,
    BoardsScreen,
    AchievementsScreen,
    DailyEventPopup,
    Store,
    NotEnoughCoinsOrKeys,
    NotEnoughEventCoins,
    SeasonHuntRewards,
    CharacterEventRewards,
    TopRunResult,
    NotEnoughOtherCurrency,
};

/// Stand-in: no screen shows rewards, so those who would open one get no context.
class RewardViewSystem final : public Common::DataAssetSystem {
public:
    using Context = std::shared_ptr<NavigationContext>;
    using View = Engine::Ref<ViewConfig>;

    void QueueRewardView(const Meta::Data::RewardItemData& /*reward*/, RewardPlacement /*placement*/,
                         const View& /*nextView*/, std::shared_ptr<StateInfo> /*state*/) {}
    Context ShowRewardView(const Meta::Data::RewardItemData& /*reward*/, RewardPlacement /*placement*/,
                           const View& /*nextView*/, std::shared_ptr<StateInfo> /*state*/) {
        return nullptr;
    }
    Context ShowQueuedLootboxRewardView(const std::string& /*lootboxId*/, Meta::RewardOrigin /*origin*/,
                                        RewardPlacement /*placement*/, const View& /*nextView*/) {
        return nullptr;
    }
};

}  // namespace QARVO::Dunrail
