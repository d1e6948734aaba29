/*
 * Runs the buttons that stand for one skin each: they pass a tap on to a callback and show icon,
 * selection frame, lock and notification. The base class does the shared work and asks its
 * subclasses only for the notification path. Outfit buttons take their colours straight from the
 * outfit's data. Board upgrade buttons put their look together from three sources: the variation,
 * the defaults of its power, and the defaults set in content.
 */
#include "Screens/Collection/NonConsumableItemSkinButton.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Foundation/Math/ColorHelper.h"
#include "GameData/Records/Boards.h"
#include "GameData/Records/Characters.h"
#include "Meta/Notices/InGameNotificationsHelper.h"
#include "RunnerCore/Powers/HoverboardSystem.h"
#include "UI/Readouts/Breadcrumbs.h"

namespace QARVO::Dunrail {

// Also takes the frame away, so a button that is used again for another skin starts out
// unselected. Whoever wants it selected has to say so after this call.
void NonConsumableItemSkinButton::SetData(std::string skinId, SelectedCallback selectedCallback) {
    _skinId = std::move(skinId);
    _selectedCallback = std::move(selectedCallback);
    SetSelectionState(false);
}
void NonConsumableItemSkinButton::SetSelectionState(bool selected) { _selectedOutfitFrame->SetEnabled(selected); }
void NonConsumableItemSkinButton::SetLocked(bool isLocked) { _lockedOutfitIndicator->SetActive(isLocked); }
void NonConsumableItemSkinButton::OnButtonSelected() {
    // The copy keeps the running function alive if the member is replaced during the call. An
    // empty callback is skipped.
    if (const SelectedCallback callback = _selectedCallback)  // which may give this button another one
        callback(*this);
}

// For an owned item the node is only switched off and keeps its path. Otherwise the path is set
// and checked before the node's object is turned on.
void NonConsumableItemSkinButton::UpdateButtonNotifications(const std::string& itemId, bool isOwned) {
    if (!isOwned)
        InitializeNotification(GetNotificationPath(itemId, _skinId));
    if (_notificationNode)
        _notificationNode->Object().SetActive(!isOwned);
}
void NonConsumableItemSkinButton::InitializeNotification(std::string path) {
    if (!_notificationNode)
        return;
    // The path goes in first, so the check runs with the new one in place and not with that of an
    // earlier skin.
    _notificationNode->SetPath(std::move(path));
    _notificationNode->CheckForNotifications();
}

void NonConsumableItemSkinButton::SetIcon(std::string_view backgroundColor, std::string_view foregroundColor,
                                          const Engine::Ref<Engine::Sprite>& sprite) {
    SetBackgroundColor(backgroundColor);
    SetForegroundColor(foregroundColor);
    SetIcon(sprite);
}
void NonConsumableItemSkinButton::SetIcon(const Engine::Ref<Engine::Sprite>& sprite) {
    if (sprite)
        _iconForeground->SetSprite(sprite);
}
void NonConsumableItemSkinButton::SetBackgroundColor(Engine::Color color) { _iconBackground->SetColor(color); }
void NonConsumableItemSkinButton::SetForegroundColor(Engine::Color color) { _iconForeground->SetColor(color); }
// Hands the default colour from content along for text that holds no colour, such as the empty
// strings from UpdateIcon.
Engine::Color NonConsumableItemSkinButton::ParseIconColor(std::string_view text) const {
    return Common::ColorHelper::ParseHTMLColor(text, _defaultIconColor);
}

// Outfits

void OutfitButtonWidget::SetData(const Meta::Data::OutfitData& outfitData, SelectedCallback callback) {
    SetData(outfitData.ID, std::move(callback));
    // The empty sprite leaves the picture as it is, so outfits differ here only in their two
    // colours.
    SetIcon(outfitData.IconBackgroundColor, outfitData.IconForegroundColor, {});
}
std::string OutfitButtonWidget::GetNotificationPath(const std::string& itemId, const std::string& skinId) const {
    return Meta::InGameNotificationsHelper::OutfitNotification(itemId, skinId);
}

// Upgrades of boards

void BoardUpgradeButtonWidget::SetData(std::string upgradeId, const Meta::Data::BoardVariationData* variationData,
                                       SelectedCallback callback) {
    SetData(std::move(upgradeId), std::move(callback));
    UpdateIcon(variationData);
}
void BoardUpgradeButtonWidget::SetUpgradePurchaseState(bool isOwned) {
    if (_upgradeOwnedIndicator)
        _upgradeOwnedIndicator->SetActive(isOwned);
}
void BoardUpgradeButtonWidget::SetUpgradeOn(bool isOn) {
    if (_upgradeOnIndicator)
        _upgradeOnIndicator->SetActive(isOn);
}
// Turns the clickable part on or off as an object; the stored skin and callback stay.
void BoardUpgradeButtonWidget::SetClickable(bool clickable) { _button->SetActive(clickable); }
std::string BoardUpgradeButtonWidget::GetNotificationPath(const std::string& itemId, const std::string& skinId) const {
    return Meta::InGameNotificationsHelper::BoardUpgradeNotification(itemId, skinId);
}

/// What the upgrade says of its own look comes before what all boards with that power look like.
void BoardUpgradeButtonWidget::UpdateIcon(const Meta::Data::BoardVariationData* variation) {
    // The loader is cleaned and the defaults are set before anything else. A part for which
    // neither variation nor power has a value then ends up at its default, not at the look of the
    // upgrade shown before.
    _imageLoader->Clean();
    SetIcon({}, {}, _defaultIcon);
    // Without a variation this asks for the visuals of None. The answer may be null, which the
    // checks below allow for.
    const HoverboardPowerUIVisuals* const power =
        _hoverboardSystem->GetDefaultVisualsForPower(variation ? variation->PowerType : HoverboardPowerType::None);
    // Background, foreground and icon are chosen one by one. A variation that names only a
    // background keeps that one and takes foreground and icon from its power.
    if (variation && !variation->IconBackgroundColor.empty())
        SetBackgroundColor(variation->IconBackgroundColor);
    else if (power)
        SetBackgroundColor(power->BackgroundIconColor);
    if (variation && !variation->IconForegroundColor.empty())
        SetForegroundColor(variation->IconForegroundColor);
    else if (power)
        SetForegroundColor(power->ForegroundIconColor);
    // With an override the power's icon isn't used at all; until the loader sets a picture, the
    // default from above is what was put there.
    if (variation && !variation->OverrideIcon.empty())
        _imageLoader->Request(variation->OverrideIcon);
    else if (power)
        SetIcon(power->Icon);
}

void Describe(Engine::TypeBuilder<NonConsumableItemSkinButton>& type) {
    using Self = NonConsumableItemSkinButton;
    // The notification node may be none, and the code checks for it. The images and the lock
    // indicator are used without a check, so content has to set them.
    type.Base<Engine::Component>()
        .Field<&Self::_iconBackground>()
        .Field<&Self::_iconForeground>()
        .Field<&Self::_defaultIconColor>()
        .Field<&Self::_selectedOutfitFrame>()
        .Field<&Self::_lockedOutfitIndicator>()
        .Field<&Self::_notificationNode>(Engine::MayBeNone())
        .Operation("OnButtonSelected", &Self::OnButtonSelected);
}
static void Describe(Engine::TypeBuilder<OutfitButtonWidget>& type) { type.Base<NonConsumableItemSkinButton>(); }
void Describe(Engine::TypeBuilder<BoardUpgradeButtonWidget>& type) {
    using Self = BoardUpgradeButtonWidget;
    // Only the two indicators are checked before use. Loader, hoverboard system and clickable part
    // have to be set.
    type.Base<NonConsumableItemSkinButton>()
        .Field<&Self::_defaultIcon>()
        .Field<&Self::_imageLoader>()
        .Field<&Self::_upgradeOwnedIndicator>(Engine::MayBeNone())
        .Field<&Self::_upgradeOnIndicator>(Engine::MayBeNone())
        .Field<&Self::_hoverboardSystem>()
        .Field<&Self::_button>();
}
static const Engine::Described<NonConsumableItemSkinButton> nonConsumableItemSkinButton;
static const Engine::Described<OutfitButtonWidget> outfitButtonWidget;
static const Engine::Described<BoardUpgradeButtonWidget> boardUpgradeButtonWidget;

}  // namespace QARVO::Dunrail
