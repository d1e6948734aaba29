#pragma once

#include "Engine/Event.h"
#include "GameData/Records/RewardItemData.h"

#include <array>
#include <string>

namespace QARVO::Dunrail::Meta {

/// What the shop gives away: a box every few hours, one box of tokens, a weekly gift, and a thank-you for
/// following the game elsewhere.
class FreeStuffManager {
public:
    static constexpr std::array<const char*, 5> SocialMediaRewards{
        "free_social_media_facebook", "free_social_media_twitter", "free_social_media_youtube",
        "free_social_media_instagram", "free_social_media_tiktok"};

    Engine::Signal<> OnRewardClaimed;  // for following
    Engine::Signal<> FreeStuffUpdated;

    void HandleSocialMediaRewardClaimed(const std::string& url, const Data::RewardItemData& reward,
                                        const std::string& id);
    RewardOrigin GetSourceFromSocialMediaLink(const std::string& url) const;
    bool IsSocialMediaRewardClaimed(const std::string& id) const;
    bool AllSocialMediaRewardsClaimed() const;

    int GetTimeToNextFreeLootBox() const;  // seconds
    bool IsFreeLootBoxAvailable() const { return GetTimeToNextFreeLootBox() <= 0; }
    void HandleCollectFreeLootBox();  // whoever calls gives the box

    bool HasCollectedFreeTokenBox() const;
    Data::RewardItemData CollectFreeTokenBox(RewardOrigin origin);

    bool IsFacebookWeeklyGiftAvailable() const;
    void CollectWeeklyFacebookGift();  // whoever calls gives it
};

}  // namespace QARVO::Dunrail::Meta
