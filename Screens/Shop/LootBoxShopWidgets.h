#pragma once

#include "Screens/Shop/ProductShopWidget.h"

namespace QARVO::Dunrail {

class BreadcrumbNotificationNode;
class RewardViewSystem;
class ViewConfig;

/// A box, with a button that tells what may be in it. While it is new to the player, it sparkles.
class LootBoxProductShopWidget : public ProductShopWidget {
public:
    void RefreshWidget() override;

    void HandleOnClickInfoButton();
    void ClearNotification();

protected:
    bool RefreshNotification();  // whether there is one
    static void ShowEffect(const Engine::Ref<Engine::SceneObject>& effect, bool isShown);

private:
    friend void Describe(Engine::TypeBuilder<LootBoxProductShopWidget>& type);

    // Set in content.
    Engine::Ref<BreadcrumbNotificationNode> _notificationNode;  // may be none
    Engine::Ref<ViewConfig> _lootBoxContentPopupView;
    std::vector<Engine::Ref<Engine::SceneObject>> _fxs;
};
void Describe(Engine::TypeBuilder<LootBoxProductShopWidget>& type);

/// A box of tokens. The first one is a present.
class TokenBoxShopWidget final : public LootBoxProductShopWidget {
public:
    std::string GetBreadcrumbNotificationPath(const Record& record) const override;
    void RefreshWidget() override;

    void GiveFreeTokenBox();

private:
    friend void Describe(Engine::TypeBuilder<TokenBoxShopWidget>& type);

    // Set in content.
    Engine::Ref<Engine::SceneObject> _freePurchaseButton;
    Engine::Ref<RewardViewSystem> _rewardViewSystem;
};

/// A box that is free again some hours after the last one.
class FreeLootBoxShopWidget final : public LootBoxProductShopWidget {
public:
    static constexpr const char* CollectedKey = "ui.flow.collected";

    std::string GetBreadcrumbNotificationPath(const Record& record) const override;
    void RefreshWidget() override;

    void HandleOnCollectButtonClicked();

protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<FreeLootBoxShopWidget>& type);
    void UpdateFX();

    // Set in content.
    Engine::Ref<Engine::SceneObject> _collectButton;
    Engine::Ref<Engine::SceneObject> _collectedCheckmark;
    Engine::Ref<BaseLocalized> _nameText;
    Engine::Ref<Engine::SceneObject> _timerRoot;
    Engine::Ref<Engine::SceneObject> _starsFX;  // these are seen while the box can be had; each may be none
    Engine::Ref<Engine::SceneObject> _maskGroup;
    Engine::Ref<Engine::SceneObject> _groupFX;
    Engine::Ref<Engine::SceneObject> _shinningStar;

    Engine::Subscription _purchase;
};

}  // namespace QARVO::Dunrail
