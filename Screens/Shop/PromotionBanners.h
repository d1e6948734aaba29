#pragma once

#include "Screens/Shop/ShopWidget.h"

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

class BaseLocalized;
class UIElementColorReceiver;
class UITimeIndicator;
namespace Meta::Data {
struct PromotionData;
struct ShopPromotionDisplayData;
}  // namespace Meta::Data

/// A line of text across the page.
class BannerShopWidget : public ShopWidget {
public:
    void RefreshWidget() override;

private:
    friend void Describe(Engine::TypeBuilder<BannerShopWidget>& type);
    Engine::Ref<BaseLocalized> _bannerText;  // set in content; may be none
};
void Describe(Engine::TypeBuilder<BannerShopWidget>& type);

/// Tells that there are offers for a short time, while there are, and leads to their tab.
class LimitedDealsBannerWiget final : public BannerShopWidget {
public:
    bool ShouldShowWidget(const Record& record) const override;
    void ChooseTab(int index);
};

/// Tells of a promotion, also when all that it sells is owned.
class PromotionBannerWidget : public ShopWidget {
public:
    using Display = Meta::Data::ShopPromotionDisplayData;

    bool ShouldShowWidget(const Record& record) const override { return FindValidPromotionData(record); }
    void BuildElement(const Record* record, int index, TryPurchase onTryPurchaseProduct) override;
    void RefreshWidget() override;

protected:
    virtual Display* GetPromotionDisplayData() const;
    Meta::Data::PromotionData* PromotionData() const { return _promotionData; }

private:
    friend void Describe(Engine::TypeBuilder<PromotionBannerWidget>& type);

    // Set in content. Each may be none.
    Engine::Ref<Engine::TextLabel> _headerText;
    Engine::Ref<Engine::TextLabel> _descriptionText;
    Engine::Ref<UITimeIndicator> _timeIndicator;
    Engine::Ref<UIElementColorReceiver> _colorSchemaReceiver;

    Meta::Data::PromotionData* _promotionData = nullptr;
    Promotion* _scheduledPromotionData = nullptr;  // stays while it shows the same record
};
void Describe(Engine::TypeBuilder<PromotionBannerWidget>& type);

/// Tells of a sale of coins or keys.
class SalesBannerWidget final : public PromotionBannerWidget {
public:
    Promotion* FindValidPromotionData(const Record& record) const override;

protected:
    Display* GetPromotionDisplayData() const override;

private:
    friend void Describe(Engine::TypeBuilder<SalesBannerWidget>& type);
    Meta::CurrencyType _currencyType = Meta::CurrencyType::Coins;  // set in content
};

}  // namespace QARVO::Dunrail
