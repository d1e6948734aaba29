#pragma once

#include "Screens/Shop/SectionHeaderWidget.h"

namespace QARVO::Dunrail {

class ImageLoader;
class QARVOButton;
class RewardItemWidget;

// Thanks for following the game elsewhere. Who is too young for such services sees none of these.

class SocialMediaBannerWidget final : public SectionHeaderWidget {
public:
    bool ShouldShowWidget(const Record& record) const override;
};

/// Says thank you once there is nothing left to take.
class SocialMediaSectionHeaderWidget final : public SectionHeaderWidget {
public:
    static constexpr const char* HeadlineAllRewardsClaimed = "ui.store.socialMediaRewardsHeadline2";

    bool ShouldShowWidget(const Record& record) const override;

protected:
    void UpdateHeader() override;
};

/// Pays once for a visit to one of the game's pages. Afterwards it only leads there.
class SocialMediaRewardWidget final : public ShopWidget {
public:
    Engine::Signal<> OnStateChanged;

    bool ShouldShowWidget(const Record& record) const override;
    void RefreshWidget() override;

private:
    friend void Describe(Engine::TypeBuilder<SocialMediaRewardWidget>& type);
    const Meta::Data::RewardItemData* Reward() const;  // none without one
    void HandleClaimReward();
    void HandleVisitSite() const;

    // Set in content.
    Engine::Ref<Engine::SceneObject> _claimRoot;
    Engine::Ref<Engine::SceneObject> _visitRoot;
    Engine::Ref<QARVOButton> _claimButton;
    Engine::Ref<QARVOButton> _visitButton;
    Engine::Ref<ImageLoader> _iconSmallLoader;
    Engine::Ref<ImageLoader> _iconBigLoader;
    Engine::Ref<RewardItemWidget> _rewardItemWidget;

    Engine::Subscription _claimClick, _visitClick;
};

}  // namespace QARVO::Dunrail
