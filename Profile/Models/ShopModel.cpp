/*
 * Remembers which free rewards the player has claimed and which promotions were resolved for him.
 * SaveResolvedPromotion files an offer under its promotion id; it can then be found by that id or,
 * for its time alone, by its time slot.
 */
#include "Profile/Models/ShopModel.h"

#include "App/AppCore.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

void ShopModel::AddSocialMediaRewardsClaimed(const std::string& id) {
    // An id is kept once, and a repeated claim notifies nobody.
    if (std::ranges::find(SocialMediaRewardsClaimed, id) != SocialMediaRewardsClaimed.end())
        return;
    SocialMediaRewardsClaimed.push_back(id);
    NotifyChanges();
}

// Returns null for an unknown id. The result is shared with the model, so a change made through it
// alters the stored offer without a notification.
std::shared_ptr<ResolvedPromotionInstance> ShopModel::GetResolvedPromotion(const std::string& promotionId) const {
    const auto* const promotion = ResolvedPromotions.Find(promotionId);
    return promotion ? *promotion : nullptr;
}
Engine::DateTime ShopModel::GetResolvedPromotionTime(const std::string& timeSlotId) const {
    // The map is keyed by promotion, so the slot has to be searched for; if several offers share
    // it, the first in the map's order counts.
    for (const auto& [id, promotion] : ResolvedPromotions)
        if (promotion->TimeSlotId == timeSlotId)
            return promotion->OfferTime;
    return {};
}
void ShopModel::SaveResolvedPromotion(const std::string& promotionId, std::string timeSlotId, std::string productId) {
    // The offer time is the client time of this call, not a value from the caller.
    ResolvedPromotions.Set(promotionId, std::make_shared<ResolvedPromotionInstance>(ResolvedPromotionInstance{
                                            AppCore::ClientTime(), std::move(timeSlotId), std::move(productId)}));
    NotifyChanges();
}

static void Describe(Engine::TypeBuilder<ResolvedPromotionInstance>& type) {
    type.Field("offerTime", &ResolvedPromotionInstance::OfferTime)
        .Field("timeSlotId", &ResolvedPromotionInstance::TimeSlotId)
        .Field("productOffered", &ResolvedPromotionInstance::ProductOffered);
}
void Describe(Engine::TypeBuilder<ShopModel>& type) {
    // The stored name of SocialMediaRewardsClaimed differs from the member's; changing the string
    // would cut off what was saved under it.
    type.Base<ModelBase>()
        .Field("resolvedPromotions", &ShopModel::ResolvedPromotions)
        .Field("socialMediaLinksClicked", &ShopModel::SocialMediaRewardsClaimed)
        .Field("lastCollectedFreeLootboxTime", &ShopModel::LastCollectedFreeLootboxTime)
        .Field("lastWeekFacebookGiftWasCollected", &ShopModel::LastWeekFacebookGiftWasCollected)
        .Field("freeTokenBoxClaimed", &ShopModel::FreeTokenBoxClaimed);
}
static const Engine::Described<ResolvedPromotionInstance> resolvedPromotionInstance;
static const Engine::Described<ShopModel> shopModel;

}  // namespace QARVO::Dunrail::Meta
