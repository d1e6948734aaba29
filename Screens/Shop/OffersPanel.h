#pragma once

#include "Engine/Platform/DateTime.h"
#include "Screens/Shop/SectionHeaderWidget.h"
#include "Screens/Shop/ShopScrollablePanel.h"
#include "Screens/Shop/ShopWidgetGroup.h"

namespace QARVO::Dunrail {

class EventCoinsMiniBar;
class UITimeUpdater;

/// The page of promotions.
class OffersPanel final : public ShopScrollablePanel {
protected:
    void OnCreated() override;
    void OnReady() override;
    void HandleOnPurchaseSucceeded() override;
    const std::vector<Meta::Data::ShopLayoutData>* GetLayoutData() const override;

private:
    friend void Describe(Engine::TypeBuilder<OffersPanel>& type);

    Engine::Ref<EventCoinsMiniBar> _ecMiniBar;  // set in content

    Engine::Subscription _owned, _newSeason;
};

/// All promotions of one group, as many as are on: wide ones below each other, then small ones in a grid.
class SmartPromotionGroupWidget final : public ShopWidgetGroup {
public:
    void RefreshWidget() override { BuildGroup(); }

    /// Takes away what has nothing left to sell. False when there was nothing before.
    bool UpdateGroupContent();
    bool IsEmpty() const { return Widgets().empty(); }

private:
    friend void Describe(Engine::TypeBuilder<SmartPromotionGroupWidget>& type);
    void BuildGroup();
    Engine::Transform& AddRow(const char* layoutName);

    Engine::Ref<ShopWidgetCollection> _shopWidgetCollection;  // set in content
};

/// Heads a group, and counts down to the end of what ends first in it.
class PromotionGroupSectionHeaderWidget final : public SectionHeaderWidget {
public:
    static constexpr const char* CountDownTextKey = "ui.eventShop.endsIn";

    void RefreshWidget() override;

private:
    friend void Describe(Engine::TypeBuilder<PromotionGroupSectionHeaderWidget>& type);
    void UpdateExpiration();
    void ShowExpired(bool isExpired);

    // Set in content.
    Engine::Ref<UITimeUpdater> _timeIndicator;
    Engine::Ref<Engine::SceneObject> _timerContainerRoot;
    Engine::Ref<Engine::SceneObject> _expiredOffersRoot;
    bool _showExpiredWhenAllAreOwned = false;

    Engine::DateTime _currentExpirationTime;
    Engine::Subscription _expired;
};

}  // namespace QARVO::Dunrail
