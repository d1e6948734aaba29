#pragma once

#include "GameData/ItemIdentifiers.h"
#include "Screens/Shop/NotEnoughCurrencySlice.h"

namespace QARVO::Dunrail {

class BaseLocalized;
class CharacterRenderImage;
class EventCoinsMiniBar;
class HoverboardRenderImage;
class PriceDisplay;
class UITimeIndicator;
struct IContentRenderImage;

namespace Meta::Data {
struct ProductData;
}

/// What the player wanted to buy with event coins.
template <class T>
class AbstractNotEnoughEventCoinsPreview : public Engine::Component {
public:
    virtual void SetData(const T& id) = 0;
    virtual IContentRenderImage& RenderImage() const = 0;
    void SetRenderElements(const Engine::Ref<Engine::Camera>& renderCamera,
                           const Engine::Ref<Engine::Transform>& modelRoot);
};
class NotEnoughEventCoinsBoardPreview final : public AbstractNotEnoughEventCoinsPreview<Meta::BoardUpgradeIdentifier> {
public:
    void SetData(const Meta::BoardUpgradeIdentifier& id) override;
    IContentRenderImage& RenderImage() const override;

private:
    friend void Describe(Engine::TypeBuilder<NotEnoughEventCoinsBoardPreview>& type);
    Engine::Ref<HoverboardRenderImage> _renderImage;  // set in content
};
class NotEnoughEventCoinsCharacterPreview final
    : public AbstractNotEnoughEventCoinsPreview<Meta::CharacterOutfitIdentifier> {
public:
    void SetData(const Meta::CharacterOutfitIdentifier& id) override;
    IContentRenderImage& RenderImage() const override;

private:
    friend void Describe(Engine::TypeBuilder<NotEnoughEventCoinsCharacterPreview>& type);
    Engine::Ref<CharacterRenderImage> _renderImage;  // set in content
};

/// Sells the event coins that are missing for keys.
class NotEnoughEventCoinsSlice final : public NotEnoughCurrencySlice {
public:
    /// Grows with what is missing, but never above the maximum: whoever lacks many pays less for each.
    static int KeyCost(int missing, float max, float steepness, float sheerness);

    NotEnoughEventCoinsSlice();
    ~NotEnoughEventCoinsSlice() override;

    void PrepareShow() override;
    void UpdateSlice() override;

    void OnBuyMissingEventCoins();

private:
    friend void Describe(Engine::TypeBuilder<NotEnoughEventCoinsSlice>& type);
    void ShowWanted(const Meta::Data::ProductData& product);

    // Set in content.
    Engine::Ref<NotEnoughEventCoinsCharacterPreview> _characterWidget;  // both are hidden until one is chosen
    Engine::Ref<NotEnoughEventCoinsBoardPreview> _boardWidget;
    Engine::Ref<Engine::Camera> _renderCamera;
    Engine::Ref<Engine::Transform> _characterElementsRoot;
    Engine::Ref<Engine::Transform> _boardElementsRoot;
    Engine::Ref<PriceDisplay> _priceDisplay;
    Engine::Ref<BaseLocalized> _missingCoinsLocalized;
    Engine::Ref<EventCoinsMiniBar> _eventCoinsTopBar;
    Engine::Ref<UITimeIndicator> _timeIndicator;

    int _missingEventCoins = 0;
    Meta::Currency _currency;  // the price, in keys
    std::unique_ptr<Meta::Data::ProductData> _offer;
};

}  // namespace QARVO::Dunrail
