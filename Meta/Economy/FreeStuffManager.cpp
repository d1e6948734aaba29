/*
 * Tracks what the shop gives away: rewards for following, a timed loot box, a single token box and
 * a weekly gift. What was taken is kept in the profile's shop model, while waiting time and gift
 * slot come from the game data. The queries cope with a missing profile; the claiming and
 * collecting methods need one and don't check availability, so ask first. Each of them saves
 * before it raises its signal, so listeners see the new state.
 */
#include "Meta/Economy/FreeStuffManager.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Shop.h"
#include "Meta/Economy/RewardsManager.h"
#include "Meta/LiveOps/SchedulerManager.h"
#include "Profile/ProfileManager.h"

#include <algorithm>
#include <limits>

namespace QARVO::Dunrail::Meta {

static ShopModel* SavedShop() {
    ProfileModel* const profile = ProfileManager::Current();
    return profile ? &profile->Shop : nullptr;
}
static const Data::FreeStuffData& FreeStuffRules() {
    static const Data::FreeStuffData none;
    Data::ShopData* const shop = GameDataManager::Instance().Shop();
    return shop ? shop->FreeStuff : none;
}

// Following

RewardOrigin FreeStuffManager::GetSourceFromSocialMediaLink(const std::string& url) const {
    static constexpr std::pair<const char*, RewardOrigin> sources[] = {{"facebook", RewardOrigin::SocialFacebook},
                                                                       {"twitter", RewardOrigin::SocialTwitter},
                                                                       {"youtube", RewardOrigin::SocialYoutube},
                                                                       {"instagram", RewardOrigin::SocialInstagram},
                                                                       {"tiktok", RewardOrigin::SocialTiktok}};
    // The first word found anywhere in the address wins, in the order of the table; upper and
    // lower case matter.
    for (const auto& [word, origin] : sources)
        if (url.find(word) != url.npos)
            return origin;
    return RewardOrigin::Default;
}
void FreeStuffManager::HandleSocialMediaRewardClaimed(const std::string& url, const Data::RewardItemData& reward,
                                                      const std::string& id) {
    AppManagers::Rewards().AddRewardToWallet(&reward, GetSourceFromSocialMediaLink(url));
    SavedShop()->AddSocialMediaRewardsClaimed(id);
    OnRewardClaimed.Raise();
}
bool FreeStuffManager::IsSocialMediaRewardClaimed(const std::string& id) const {
    return SavedShop() && std::ranges::find(SavedShop()->SocialMediaRewardsClaimed, id) !=
                              SavedShop()->SocialMediaRewardsClaimed.end();
}
bool FreeStuffManager::AllSocialMediaRewardsClaimed() const {
    return std::ranges::all_of(SocialMediaRewards, [this](const char* id) { return IsSocialMediaRewardClaimed(id); });
}

// Boxes

int FreeStuffManager::GetTimeToNextFreeLootBox() const {
    const Engine::DateTime last = SavedShop() ? SavedShop()->LastCollectedFreeLootboxTime : Engine::DateTime();
    constexpr double Most = std::numeric_limits<int>::max();
    // Never collected counts as the longest wait, so the box is ready. The clamp keeps the
    // conversion in range, also when the clock was set back and the difference is negative.
    const double since =
        last.Ticks() == 0 ? Most : std::clamp((AppCore::ClientTime() - last).TotalSeconds(), -Most, Most);
    // With a waiting time of 14400 and 4000 seconds gone, 10400 are left. Zero or less means
    // ready.
    const std::int64_t left = std::int64_t{FreeStuffRules().FreeLootBoxTime} - static_cast<std::int64_t>(since);
    return static_cast<int>(std::min(left, static_cast<std::int64_t>(Most)));
}
void FreeStuffManager::HandleCollectFreeLootBox() {
    // Only restarts the wait; the box itself isn't added here.
    SavedShop()->UpdateLastCollectedFreeLootboxTime(AppCore::ClientTime());
    FreeStuffUpdated.Raise();
}

bool FreeStuffManager::HasCollectedFreeTokenBox() const { return SavedShop() && SavedShop()->FreeTokenBoxClaimed; }
Data::RewardItemData FreeStuffManager::CollectFreeTokenBox(RewardOrigin origin) {
    SavedShop()->SetFreeTokenClaimed();
    Data::RewardItemData box;
    box.Type = Data::RewardType::LootBox;
    box.ID = "token_box";
    box.RewardOrigin = origin;
    AppManagers::Rewards().AddRewardToWallet(&box, origin);
    FreeStuffUpdated.Raise();
    // Already in the wallet: the copy is for the caller to show, not to add again.
    return box;
}

// Weekly gift

static int Week() {
    // The running number of the time slot serves as the week.
    return AppManagers::Scheduler().GetTimeSlotStatus(FreeStuffRules().WeeklyFacebookGiftTimeSlot).Occurrence;
}
bool FreeStuffManager::IsFacebookWeeklyGiftAvailable() const {
    // Any other number makes the gift available, not just a higher one.
    return SavedShop() && Week() != SavedShop()->LastWeekFacebookGiftWasCollected;
}
void FreeStuffManager::CollectWeeklyFacebookGift() {
    // Only notes the week as taken; no gift is handed out here.
    SavedShop()->SetLastWeekFacebookGiftWasCollected(Week());
    FreeStuffUpdated.Raise();
}

}  // namespace QARVO::Dunrail::Meta
