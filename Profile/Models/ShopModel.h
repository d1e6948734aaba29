#pragma once

#include "Engine/OrderedMap.h"
#include "Profile/ModelBase.h"

#include <memory>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

/// A promotion that this player was offered, and with which product.
struct ResolvedPromotionInstance {
    Engine::DateTime OfferTime;
    std::string TimeSlotId;
    std::string ProductOffered;
};

/// What the player got for nothing, and what he was offered.
class ShopModel final : public ModelBase {
public:
    Engine::OrderedMap<std::string, std::shared_ptr<ResolvedPromotionInstance>> ResolvedPromotions;
    std::vector<std::string> SocialMediaRewardsClaimed;
    Engine::DateTime LastCollectedFreeLootboxTime;
    int LastWeekFacebookGiftWasCollected = 0;  // the week's occurrence of its time slot
    bool FreeTokenBoxClaimed = false;

    std::string_view Identifier() const override { return "freeContent"; }

    void SetFreeTokenClaimed() { Set(FreeTokenBoxClaimed, true); }
    void SetLastWeekFacebookGiftWasCollected(int occurrence) { Set(LastWeekFacebookGiftWasCollected, occurrence); }
    void UpdateLastCollectedFreeLootboxTime(Engine::DateTime time) { Set(LastCollectedFreeLootboxTime, time); }
    void AddSocialMediaRewardsClaimed(const std::string& id);

    std::shared_ptr<ResolvedPromotionInstance> GetResolvedPromotion(const std::string& promotionId) const;
    Engine::DateTime GetResolvedPromotionTime(const std::string& timeSlotId) const;  // never, when none
    void SaveResolvedPromotion(const std::string& promotionId, std::string timeSlotId, std::string productId);
};
void Describe(Engine::TypeBuilder<ShopModel>& type);

}  // namespace QARVO::Dunrail::Meta
