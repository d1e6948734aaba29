/*
 * Declares the buttons with which a player picks one skin of an item. The base class keeps the
 * skin's id, the callback and the common visuals, and its subclasses fill these from their own
 * data records. They also supply the notification path through a virtual call. An owner calls
 * SetData first, then sets selection, lock and notification, and learns of a tap through the
 * callback, which gets the button itself and can ask it for its skin.
 */
#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"
#include "UI/Looks/ImageLoader.h"

#include <functional>
#include <string>
#include <string_view>

namespace Engine {
class Image;
}

namespace QARVO::Dunrail {

class BreadcrumbNotificationNode;
class HoverboardSystem;
namespace Meta::Data {
struct BoardVariationData;
struct OutfitData;
}  // namespace Meta::Data

/// Stands for one skin of an item: an outfit, or a board's upgrade.
class NonConsumableItemSkinButton : public Engine::Component {
public:
    using SelectedCallback = std::function<void(NonConsumableItemSkinButton&)>;

    void SetData(std::string skinId, SelectedCallback selectedCallback);
    void SetSelectionState(bool selected);
    void SetLocked(bool isLocked);
    void OnButtonSelected();  // for its button

    // Takes the id of the item, not of the skin. The skin's id comes from SetData, which therefore
    // has to be called before.
    void UpdateButtonNotifications(const std::string& itemId, bool isOwned);
    // Does nothing if content has set no notification node.
    void InitializeNotification(std::string path);
    const Engine::Ref<BreadcrumbNotificationNode>& NotificationNode() const { return _notificationNode; }

    // Sets both colours even if there is no sprite; only the picture is left alone then.
    void SetIcon(std::string_view backgroundColor, std::string_view foregroundColor,
                 const Engine::Ref<Engine::Sprite>& sprite);
    void SetIcon(const Engine::Ref<Engine::Sprite>& sprite);  // none: the same as before
    void SetBackgroundColor(Engine::Color color);
    void SetBackgroundColor(std::string_view color) { SetBackgroundColor(ParseIconColor(color)); }
    void SetForegroundColor(Engine::Color color);
    void SetForegroundColor(std::string_view color) { SetForegroundColor(ParseIconColor(color)); }

    const std::string& SkinId() const { return _skinId; }

protected:
    friend void Describe(Engine::TypeBuilder<NonConsumableItemSkinButton>& type);
    // Called only while the item isn't owned, as an owned one needs no path.
    virtual std::string GetNotificationPath(const std::string& itemId, const std::string& skinId) const = 0;
    Engine::Color ParseIconColor(std::string_view text) const;

private:
    // Set in content.
    Engine::Ref<Engine::Image> _iconBackground;
    Engine::Ref<Engine::Image> _iconForeground;
    Engine::Color _defaultIconColor;
    Engine::Ref<Engine::Image> _selectedOutfitFrame;
    Engine::Ref<Engine::SceneObject> _lockedOutfitIndicator;
    Engine::Ref<BreadcrumbNotificationNode> _notificationNode;  // may be none

    // Empty until SetData. It is also the second half of what the notification path is made from.
    std::string _skinId;
    SelectedCallback _selectedCallback;
};
void Describe(Engine::TypeBuilder<NonConsumableItemSkinButton>& type);

class OutfitButtonWidget final : public NonConsumableItemSkinButton {
public:
    using NonConsumableItemSkinButton::SetData;
    // Without the using-declaration above, this overload would hide the inherited one that takes
    // an id.
    void SetData(const Meta::Data::OutfitData& outfitData, SelectedCallback callback);

protected:
    std::string GetNotificationPath(const std::string& itemId, const std::string& skinId) const override;
};

class BoardUpgradeButtonWidget final : public NonConsumableItemSkinButton {
public:
    using NonConsumableItemSkinButton::SetData;
    // The variation may be null; the look then comes from the visuals for no power, or from the
    // defaults.
    void SetData(std::string upgradeId, const Meta::Data::BoardVariationData* variationData, SelectedCallback callback);
    // Bought and switched on are separate marks, so an upgrade can show as owned but off.
    void SetUpgradePurchaseState(bool isOwned);
    void SetUpgradeOn(bool isOn);
    void SetClickable(bool clickable);

protected:
    std::string GetNotificationPath(const std::string& itemId, const std::string& skinId) const override;

private:
    friend void Describe(Engine::TypeBuilder<BoardUpgradeButtonWidget>& type);
    void UpdateIcon(const Meta::Data::BoardVariationData* variation);

    // Set in content.
    Engine::Ref<Engine::Sprite> _defaultIcon;
    // Asked for a picture only when the variation names an icon of its own.
    Engine::Ref<ImageLoader> _imageLoader;
    Engine::Ref<Engine::SceneObject> _upgradeOwnedIndicator;  // these two may be none
    Engine::Ref<Engine::SceneObject> _upgradeOnIndicator;
    Engine::Ref<HoverboardSystem> _hoverboardSystem;
    Engine::Ref<Engine::SceneObject> _button;  // the part that can be clicked
};

}  // namespace QARVO::Dunrail
