/*
 * Picks one tier of a season as its goal and shows that tier's first displayed reward with the
 * token count towards it. Show makes the choice, and hides the object when there is no reward to
 * show or the season has expired. Disabling it forgets the tier and cleans up the prize, while a
 * click raises OnClick with the remembered tier index.
 */
#include "Screens/Season/SeasonStar.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Meta/Goals/SeasonHunt.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Screens/Rewards/RewardItemWidget.h"

#include <algorithm>

namespace QARVO::Dunrail {

void SeasonStar::Show(const Meta::SeasonHunt& season, const Engine::Ref<Engine::Camera>& renderCamera,
                      const Engine::Ref<Engine::Transform>& modelRoot) {
    const Meta::SeasonHuntManager& manager = Meta::AppManagers::SeasonHunt();
    const auto isAhead = [](const auto& tier) { return tier->HasSpecialVisuals() && !tier->IsMainRewardClaimed(); };
    // One true flag in isOther is enough to rule a tier out, so it counts as new only when none of
    // its rewards is flagged.
    const auto isNew = [&](const auto& tier) {  // he may have it from an earlier season
        std::vector<bool> isOther;
        manager.GetActualSeasonHuntRewards(*tier->MainRewardData, &isOther);
        return isAhead(tier) && std::ranges::find(isOther, true) == isOther.end();
    };
    // The first new tier wins, then the first special one still unclaimed, then the last tier.
    // Without tiers, star stays at the end, rewards stay empty and the object is hidden.
    auto star = std::ranges::find_if(season.Tiers, isNew);
    if (star == season.Tiers.end())
        star = std::ranges::find_if(season.Tiers, isAhead);
    if (star == season.Tiers.end() && !season.Tiers.empty())
        --star;  // the last prize of all
    const auto rewards = star == season.Tiers.end() ? std::vector<Meta::Data::RewardItemData>()
                                                    : manager.GetDisplayedTierRewards((*star)->TierIndex);
    const bool isShown = !rewards.empty() && !season.IsExpired();
    Object().SetActive(isShown);
    if (!isShown)
        return;
    const Meta::SeasonHuntTier& tier = **star;
    // The count stops at the goal: 130 tokens towards a tier of 100 read as 100/100.
    _tokens->SetText(LocalizationHelper::ToFormattedNumber(std::min(season.CurrentTokens(), tier.TokensRequired())) +
                     '/' + LocalizationHelper::ToFormattedNumber(tier.TokensRequired()));
    if (std::exchange(_tier, tier.TierIndex) == _tier)
        return;
    _prize->SetRenderElements(renderCamera, modelRoot);
    _prize->SetData(rewards.front());
}
void SeasonStar::OnDisabled() {
    _tier = -1;
    if (_prize)
        _prize->Cleanup();  // its model may still be on its way
}
void SeasonStar::Click() { OnClick.Raise(_tier); }

void Describe(Engine::TypeBuilder<SeasonStar>& type) {
    type.Base<Engine::Component>().Field<&SeasonStar::_prize>().Field<&SeasonStar::_tokens>().Operation(
        "Click", &SeasonStar::Click);
}
static const Engine::Described<SeasonStar> seasonStar;

}  // namespace QARVO::Dunrail
