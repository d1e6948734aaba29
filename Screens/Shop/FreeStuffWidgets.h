#pragma once

#include "Screens/Shop/ShopWidget.h"

namespace QARVO::Dunrail {

class BaseLocalized;
class ImageLoader;
class RewardedAdWatchingControl;
class RewardViewSystem;

/// Something for watching an ad.
class FreeRewardAdBasedShop final : public ShopWidget {
public:
    bool ShouldShowWidget(const Record& record) const override;
    void RefreshWidget() override;

protected:
    void OnRemoved() override;

private:
    friend void Describe(Engine::TypeBuilder<FreeRewardAdBasedShop>& type);
    void UpdateTexts();
    void UpdateAd();

    // Set in content.
    Engine::Ref<RewardedAdWatchingControl> _adsWatchingControl;
    Engine::Ref<BaseLocalized> _headlineText;     // may be none
    Engine::Ref<BaseLocalized> _descriptionText;  // may be none
};

/// A gift each week for who has signed in with his social account, and an invitation for who hasn't.
class FreeStuffSocialProviderEntry final : public ShopWidget {
public:
    bool ShouldShowWidget(const Record& record) const override;
    void BuildElement(const Record* record, int index, TryPurchase onTryPurchaseProduct) override;
    void RefreshWidget() override;

    void CollectWeeklyReward();

private:
    friend void Describe(Engine::TypeBuilder<FreeStuffSocialProviderEntry>& type);

    // Set in content.
    std::vector<Engine::Ref<Engine::SceneObject>> _getRewardWidgets;
    std::vector<Engine::Ref<Engine::SceneObject>> _connectWidgets;
    Engine::Ref<RewardViewSystem> _rewardViewSystem;
    Engine::Ref<ImageLoader> _imageLoader;

    Engine::Subscription _connected;
};

}  // namespace QARVO::Dunrail
