/*
 * Fills one card with one reward. SetData first clears the card, then branches on the reward's
 * type to a method that turns on the parts it needs and sets their text, icon or model. The
 * branches rely on the state Cleanup leaves behind: both roots off, the inline icon off, the main
 * icon on. Labels get functions that produce their text, and what these capture is copied, so they
 * do not depend on the reward still being there. A design may lack parts, so the references to
 * them are tested before use.
 */
#include "Screens/Rewards/RewardItemWidget.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Format.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/TextLabel.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/LootTables.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Screens/Models/ContentRenderImages.h"
#include "Screens/Rewards/UIItemVisualsSystem.h"
#include "Screens/Run/AddedMultipliers.h"
#include "UI/Log.h"

namespace QARVO::Dunrail {

using Meta::Data::RewardType;

// These overloads let the branches below switch a part on or off without asking first whether the
// design has it.
static void SetShown(const Engine::Ref<Engine::SceneObject>& object, bool isShown) {
    if (object)
        object->SetActive(isShown);
}
static void SetShown(const Engine::Ref<Engine::Image>& image, bool isShown) {
    if (image)
        image->SetEnabled(isShown);
}
static void SetLabel(const Engine::Ref<RichTextLocalized>& label, BaseLocalized::TextFunction name) {
    if (label)
        label->SetText(std::move(name));
}

void RewardItemWidget::SetRenderElements(const Engine::Ref<Engine::Camera>& renderCamera,
                                         const Engine::Ref<Engine::Transform>& modelRoot) {
    if (_characterRenderImage)
        _characterRenderImage->SetRenderElements(renderCamera, modelRoot);
    if (_hoverboardRenderImage)
        _hoverboardRenderImage->SetRenderElements(renderCamera, modelRoot);
}

/// Cards serve one reward after the other, so nothing of the last one may stay or still arrive.
void RewardItemWidget::Cleanup() {
    if (_characterRenderImage)
        _characterRenderImage->Cleanup();
    if (_hoverboardRenderImage)
        _hoverboardRenderImage->Cleanup();
    // A picture requested for the last reward could otherwise arrive late and land on the next
    // one.
    if (_iconImageLoader)
        _iconImageLoader->Clean();
    if (_multiplierWidget)
        _multiplierWidget->Hide();
    // The copy that ShowModel made belongs to this card. It has to go before the next reward puts
    // its own copy under the same root.
    Engine::Destroy(_model);
    SetShown(_inlineTextIcon, false);
    SetShown(_cityRewardDisplayRoot, false);
    SetShown(_nonCityRewardDisplayRoot, false);
    // Characters and boards hide the icon. The other kinds set a sprite without turning the image
    // on, so it has to be visible again here.
    SetShown(_iconImage, true);
}
// Drops only the picture still being loaded. Texts, roots and model stay as they are until the
// next Cleanup.
void RewardItemWidget::OnDisabled() {
    if (_iconImageLoader)
        _iconImageLoader->Clean();
}

// The two flags do not reach every kind: show3DModel matters for boxes and currencies, showText
// for boxes alone.
void RewardItemWidget::SetData(const Reward& reward, bool show3DModel, bool showText) {
    Cleanup();
    switch (reward.Type) {
        case RewardType::LootBox:
            return ShowLootBox(reward.ID, show3DModel, showText);
        case RewardType::Currency:
            return ShowCurrency(reward.GetCurrencyType(), reward.Value, show3DModel);
        case RewardType::Character:
            return ShowCharacter(reward.GetCharacterOutfitId());
        case RewardType::Hoverboard:
            return ShowBoard(reward.GetBoardUpgradeId());
        case RewardType::City:
            return ShowCity(reward.ID);
        case RewardType::Upgrade:
            return ShowUpgrade(reward.ID);
        case RewardType::Trophy:
            return ShowTrophy(reward.ID);
        // Nothing stands for this kind, so the card stays as Cleanup left it.
        case RewardType::Default:
            return;
    }
}

// The model passed in is a template shared with others, so the card shows a copy under its own
// root and remembers it for Cleanup. Without a template or a root there is no model.
void RewardItemWidget::ShowModel(const Engine::Ref<Engine::SceneObject>& model) {
    if (model && _3DModelRoot)
        _model = Engine::Ref(&Engine::Copy(*model, _3DModelRoot.Get()));
}

void RewardItemWidget::ShowLootBox(const std::string& id, bool show3DModel, bool showText) {
    if (!_itemVisualsSystem)
        return;
    SetShown(_nonCityRewardDisplayRoot, true);
    const Meta::Data::LootBoxData* const box = Meta::GameDataManager::Instance().LootBoxes()->GetLootBoxData(id);
    if (!box)
        return UiLog().ErrorFormat("No loot box data found for {0}. Skipping reward item display.", id);
    // Just one of the three ways is taken. A card with a loader asks for the picture by the box's
    // VisualId; only a card without one takes the sprite directly from the visuals system.
    if (show3DModel)
        ShowModel(_itemVisualsSystem->GetLootBoxMenuModel(box->VisualId));
    else if (_iconImageLoader)
        _iconImageLoader->Request(box->VisualId);
    else if (_iconImage)
        _iconImage->SetSprite(_itemVisualsSystem->GetLootBoxIcon(box->VisualId));
    // The label gets the key's lookup, not its result, so the text is found when the label calls
    // the function.
    if (showText)
        SetLabel(_nameText, [name = box->Name] { return LocalizationHelper::GetString(name); });
}

void RewardItemWidget::ShowCurrency(Meta::CurrencyType type, int value, bool show3DModel) {
    if (!_itemVisualsSystem)
        return;
    SetShown(_nonCityRewardDisplayRoot, true);
    const CurrencyVisuals* const visuals = _itemVisualsSystem->GetCurrencyVisuals(type);
    if (!visuals)
        return;
    // The amount goes along because the pack's model and icon are chosen by type and value
    // together.
    if (show3DModel)
        ShowModel(_itemVisualsSystem->GetCurrencyPackMenuModel(type, value));
    else if (_iconImage)
        _iconImage->SetSprite(_itemVisualsSystem->GetCurrencyPackIcon(type, value));
    // This call is virtual: RewardItemWidgetSeparateText puts name and number into two labels
    // here, while the icon beside the text is handled the same way for both.
    SetCurrencyText(*visuals, value);
    if (_inlineTextIcon)
        _inlineTextIcon->SetSprite(visuals->Icon());
    SetShown(_inlineTextIcon, visuals->ShowIconWithAmount());
}
void RewardItemWidget::SetCurrencyText(const CurrencyVisuals& visuals, int value) {
    // Naming the currency takes precedence; a custom format is then not looked at.
    if (_showCurrencyType)
        return SetLabel(_nameText, [type = visuals.Type(), value] {
            return LocalizationHelper::GetCurrencyRewardText(type, value);
        });
    // With a custom format "x{0}" the value 5 becomes "x5". If the currency has no format, or this
    // card ignores it, "{0}" is used and the text is "5".
    const bool hasFormat = !visuals.CustomFormat().empty() && !_ignoreCustomCurrencyFormat;
    SetLabel(_nameText, [format = hasFormat ? visuals.CustomFormat() : DefaultCurrencyFormat, value] {
        return Engine::Format(format, LocalizationHelper::ToFormattedNumber(value));
    });
}

// The name does not need the visuals system, so it is set even when there is no icon to show.
void RewardItemWidget::ShowTrophy(const std::string& id) {
    SetShown(_nonCityRewardDisplayRoot, true);
    if (_iconImage && _itemVisualsSystem)
        _iconImage->SetSprite(_itemVisualsSystem->GetTrophyIcon(id));
    SetLabel(_nameText, [id] { return LocalizationHelper::GetTrophyName(id); });
}
void RewardItemWidget::ShowCharacter(const Meta::CharacterOutfitIdentifier& id) {
    SetLabel(_nameText, [id] {  // who gets another outfit has the runner already
        return id.IsDefault() ? LocalizationHelper::GetCharacterName(id.Character)
                              : LocalizationHelper::GetOutfitName(id.Character, id.Outfit);
    });
    // The rendered character takes the icon's place. Neither display root is turned on for it.
    SetShown(_iconImage, false);
    if (_characterRenderImage)
        _characterRenderImage->ShowCharacter(id.Character, id.Outfit, _characterVisualMode, true);
    // Multipliers go by the character, so the outfit makes no difference here.
    if (_multiplierWidget)
        _multiplierWidget->SetItemMultipliers(id.Character, Meta::Data::TemporaryMultiplierType::Character);
}
void RewardItemWidget::ShowBoard(const Meta::BoardUpgradeIdentifier& id) {
    // The name comes from the board alone; the upgrade only affects what is rendered.
    SetLabel(_nameText, [id] { return LocalizationHelper::GetBoardName(id.Board); });
    SetShown(_iconImage, false);
    if (_hoverboardRenderImage)
        _hoverboardRenderImage->ShowBoard(id.Board, id.Upgrade);
    if (_multiplierWidget)
        _multiplierWidget->SetItemMultipliers(id.Board, Meta::Data::TemporaryMultiplierType::Hoverboard);
}
// A city has a root and a label of its own, and is shown by name, with its icon switched off.
void RewardItemWidget::ShowCity(const std::string& id) {
    SetShown(_cityRewardDisplayRoot, true);
    SetLabel(_cityNameText, [id] { return LocalizationHelper::GetCityName(id); });
    SetShown(_cityIconImage, false);
}
void RewardItemWidget::ShowUpgrade(const std::string& id) {
    // This is the one upgrade with a text and a picture. Any other id leaves the card as Cleanup
    // left it.
    if (id != "doubleCoins")
        return;
    SetLabel(_nameText, [] { return LocalizationHelper::GetString("products.coinDoubler.name"); });
    if (_iconImageLoader)
        _iconImageLoader->Request("icon_upgrade_double_coins");
}

// The name goes into the inherited label and the amount into _numberText: with the format "x{0}",
// 5 becomes "x5". The base class's currency formats and its flag for naming the type play no part
// here.
void RewardItemWidgetSeparateText::SetCurrencyText(const CurrencyVisuals& visuals, int value) {
    SetLabel(NameText(), [type = visuals.Type()] { return LocalizationHelper::GetCurrencyName(type); });
    _numberText->SetText(Engine::Format(_numberFormat, value));
}

void Describe(Engine::TypeBuilder<RewardItemWidget>& type) {
    using Engine::MayBeNone;
    using Self = RewardItemWidget;
    // The methods above test each field marked MayBeNone before using it. A new field marked this
    // way needs the same test.
    type.Base<Engine::Component>()
        .Field<&Self::_nonCityRewardDisplayRoot>(MayBeNone())
        .Field<&Self::_nameText>(MayBeNone())
        .Field<&Self::_iconImage>(MayBeNone())
        .Field<&Self::_inlineTextIcon>(MayBeNone())
        .Field<&Self::_cityRewardDisplayRoot>(MayBeNone())
        .Field<&Self::_cityNameText>(MayBeNone())
        .Field<&Self::_cityIconImage>(MayBeNone())
        .Field<&Self::_3DModelRoot>(MayBeNone())
        .Field<&Self::_characterVisualMode>()
        .Field<&Self::_characterRenderImage>(MayBeNone())
        .Field<&Self::_hoverboardRenderImage>(MayBeNone())
        .Field<&Self::_multiplierWidget>(MayBeNone())
        .Field<&Self::_iconImageLoader>(MayBeNone())
        .Field<&Self::_itemVisualsSystem>()
        .Field<&Self::_ignoreCustomCurrencyFormat>()
        .Field<&Self::_showCurrencyType>();
}
void Describe(Engine::TypeBuilder<RewardItemWidgetSeparateText>& type) {
    using Self = RewardItemWidgetSeparateText;
    type.Base<RewardItemWidget>().Field<&Self::_numberText>().Field<&Self::_numberFormat>();
}
static const Engine::Described<RewardItemWidget> rewardItemWidget;
static const Engine::Described<RewardItemWidgetSeparateText> rewardItemWidgetSeparateText;

}  // namespace QARVO::Dunrail
