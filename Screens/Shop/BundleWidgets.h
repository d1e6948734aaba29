#pragma once

#include "Engine/Math.h"
#include "GameData/Records/RewardItemData.h"
#include "Screens/Shop/ProductShopWidget.h"
#include "Screens/Shop/ProductWidget.h"

namespace Engine {
class Image;
}

namespace QARVO::Dunrail {

class ThumbnailsLayoutWidget;
class UIElementSpawner;
class UIItemVisualsSystem;

/// One line of the list of what a bundle holds. What the player has already looks different.
class PromotionInfoItem final : public Engine::Component {
public:
    void SetData(const Meta::Data::RewardItemData& reward);
    void SetOwned(bool isOwned);

private:
    friend void Describe(Engine::TypeBuilder<PromotionInfoItem>& type);

    // Set in content.
    Engine::Color _ownedTextColor{0.0f, 0.0f, 0.0f, 0.0f};
    Engine::Color _ownedBGColor{0.0f, 0.0f, 0.0f, 0.0f};
    Engine::Color _originalColor{1.0f, 1.0f, 1.0f, 1.0f};
    Engine::Ref<BaseLocalized> _text;
    Engine::Ref<Engine::TextLabel> _TMP_Text;  // the same label
    Engine::Ref<Engine::Image> _icon;
    Engine::Ref<Engine::SceneObject> _ownedIndicator;
    Engine::Ref<Engine::Image> _backgroundImage;
    Engine::Ref<UIItemVisualsSystem> _itemVisualsSystem;

    std::optional<Engine::Color> _textColor;  // as content has it, once it has been changed
};

/// Lists what a bundle holds, beside the button that asked for it.
class PromotionInfoWidget final : public Engine::Component {
public:
    using Rewards = std::vector<Meta::Data::RewardItemData>;

    void SetData(const Rewards& rewards, const Engine::Ref<Engine::Transform>& referenceTransform);
    void Close();
    void Cleanup();

private:
    friend void Describe(Engine::TypeBuilder<PromotionInfoWidget>& type);

    // Set in content.
    Engine::Ref<PromotionInfoItem> _rowTemplate;
    Engine::Ref<Engine::Transform> _positionRoot;  // may be none: it stays in its place
    Engine::Ref<Engine::SceneObject> _canvasRootObject;
    Engine::Ref<UIElementSpawner> _spawner;

    std::vector<Engine::Ref<PromotionInfoItem>> _instantiatedRows;
    const Rewards* _lastDisplayedProducts = nullptr;
};

enum class InfoButtonDisplayMode { AlwaysShow, ShowIfContainsNonConsumable };

/// A card with a bundle, and small pictures of what it holds.
class BundleWidget final : public ProductWidget {
public:
    void SetRenderElements(const Engine::Ref<Engine::Camera>& renderCamera,
                           const Engine::Ref<Engine::Transform>& modelRoot) override;
    void Cleanup() override;

    void HandleInfoButtonClicked();
    const Engine::Ref<ThumbnailsLayoutWidget>& Thumbnails() const { return _thumbnailsLayoutWidget; }

protected:
    void SetProductItemVisuals(const Product& product) override;

private:
    friend void Describe(Engine::TypeBuilder<BundleWidget>& type);
    void SetInfoButton(const Product& product);

    // Set in content. Each reference may be none.
    bool _onlyShowConsumables = true;
    Engine::Ref<ThumbnailsLayoutWidget> _thumbnailsLayoutWidget;
    InfoButtonDisplayMode _infoButtonDisplayMode = InfoButtonDisplayMode::ShowIfContainsNonConsumable;
    Engine::Ref<PromotionInfoWidget> _infoWidget;
    Engine::Ref<QARVOButton> _infoButton;

    Engine::Subscription _info;
};

/// A bundle on a shop page. Of value packs only that is shown which the player can buy next.
class BundleShopWidget final : public ProductShopWidget {
public:
    bool ShouldShowWidget(const Record& record) const override;

private:
    friend void Describe(Engine::TypeBuilder<BundleShopWidget>& type);
    bool _isValuePack = false;  // set in content
};

/// The next value pack, whichever that is.
class DynamicBundleShopWidget final : public ProductShopWidget {
public:
    bool ShouldShowWidget(const Record& record) const override;
    void BuildElement(const Record* record, int index, TryPurchase onTryPurchaseProduct) override;
    void RefreshWidget() override;
    void CleanupElement() override;

private:
    friend void Describe(Engine::TypeBuilder<DynamicBundleShopWidget>& type);
    Engine::Subscription _sold;
};

}  // namespace QARVO::Dunrail
