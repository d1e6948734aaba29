#pragma once

#include "Engine/Platform/DateTime.h"
#include "Engine/Ref.h"
#include "GameData/ItemIdentifiers.h"
#include "GameData/Records/RewardItemData.h"
#include "Meta/Competition/TopRunResult.h"
#include "UI/Navigation/StateInfo.h"

#include <functional>
#include <memory>
#include <string>

namespace QARVO::Dunrail {

class ViewConfig;
namespace Meta {
class Achievement;
struct ISeasonHuntManager;
namespace Data {
struct LootBoxData;
}
}  // namespace Meta

/// What the revive screen has to offer.
struct RunReviveStateInfo final : StateInfo {
    bool ReviveForKeys = false;
    bool ReviveForAds = false;
    int CurrentKeys = 0;
    int KeyCost = 0;
};

enum class ReviveChoiceType { None, Key, Ad, Ad_With_Bonus };

/// What the player made of the offer, for analytics.
struct ReviveChoiceInfo {
    ReviveChoiceType Choice = ReviveChoiceType::None;
    bool Revived = false;
    bool KeyReviveOffered = false;
    bool AdReviveOffered = false;
    bool BonusReviveOffered = false;
};

/// A screen that its opener waits for.
struct ClosableStateInfo : StateInfo {
    std::function<void()> CloseCallback;
};
struct NewHighScoreStateInfo final : ClosableStateInfo {};
/// What a view shows as the player's reward. Its opener may attach callbacks until it closes.
struct RewardSliceStateInfo final : ClosableStateInfo {
    Meta::Data::RewardItemData RewardData;
    Engine::Ref<ViewConfig> NextView;  // none: back to where it was opened
    std::function<void()> RewardDisplayedCallback;
};
/// Says what the player was given, over the screen that shows it.
struct RewardDetailsStateInfo final : StateInfo {
    Meta::Data::RewardItemData Reward;
};
struct LootTableContentPopupStateInfo final : StateInfo {
    const Meta::Data::LootBoxData* LootBoxData = nullptr;
};
struct OpenLootboxStateInfo final : StateInfo {
    bool GoThroughQueue = true;  // opens all boxes that wait
};

/// Which city the season is about, for the pop-up that welcomes to it.
struct FeaturedCityStateInfo final : StateInfo {
    std::string cityId;
    std::string eventCoinsVisualsId;
    std::string tokenVisualsId;
    Engine::DateTime endSeasonTime;
    std::function<void()> ButtonCallback;  // may be none
};
/// The city that was only lent to the player, and goes now.
struct CityExpirationContext final : StateInfo {
    std::string CityName;
};
/// Which award is being collected.
struct AchievementRewardStateInfo final : StateInfo {
    std::shared_ptr<Meta::Achievement> Achievement;
};

/// Whom the list of runners or boards begins with. Without a skin it is the first one.
struct CharactersPanelStateInfo final : StateInfo {
    Meta::CharacterOutfitIdentifier AutoSelectCharacter;
};
struct BoardsPanelStateInfo final : StateInfo {
    Meta::BoardUpgradeIdentifier AutoSelectBoard;
};
/// To which reward the season's track scrolls.
struct SeasonHuntPanelStateInfo final : StateInfo {
    const Meta::Data::RewardItemData* AutoScrollReward = nullptr;
};

struct SeasonHuntRewardStateInfo final : StateInfo {};
struct CharacterHuntRewardStateInfo final : StateInfo {
    int NameIndex = 0;
    std::string CharacterName;
};

/// What the next reward of the season costs, and who sells it.
struct SkipSeasonTierPopupStateInfo final : StateInfo {
    Meta::Currency SkipPrice;
    Meta::ISeasonHuntManager* SeasonHuntManager = nullptr;
};
/// How the player has ended the week before.
struct GetResultStateInfo final : StateInfo {
    Meta::TopRunResult Result;
};

}  // namespace QARVO::Dunrail
