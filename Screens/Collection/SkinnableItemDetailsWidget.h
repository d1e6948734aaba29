#pragma once

#include "Engine/Event.h"
#include "Engine/Platform/DateTime.h"
#include "GameData/Records/LiveEvents.h"
#include "Screens/Collection/NonConsumableItemSkinButton.h"
#include "Screens/Collection/SkinnableItemActionButton.h"

#include <optional>
#include <vector>

namespace QARVO::Dunrail {

class AddedMultiplierWidget;
class BaseLocalized;
class EventNameWidget;
class UITimeIndicator;

/// Shows one character or board large, with a button for each of its skins and one for what can be done.
class SkinnableItemDetailsWidget : public Engine::Component {
public:
    using ItemPointer = std::shared_ptr<Meta::ISkinnableItem>;

    Engine::Event<std::string> OnSelectionSkinChanged;

    void DisplayItem(const ItemPointer& item, const std::string& selectedSkinId);  // no skin: the first
    virtual void SetVisible(bool visible);
    void HideSkinButtons();

    virtual ItemPointer Item() const = 0;
    virtual void SetItem(const ItemPointer& item) = 0;  // one of another kind is none
    virtual Meta::Data::TemporaryMultiplierType MultiplierType() const = 0;

    const Engine::Ref<SkinnableItemActionButton>& ActionButton() const { return _actionButton; }
    const std::string& SelectedSkin() const { return _selectedSkin; }
    const Engine::Ref<NonConsumableItemSkinButton>& SelectedSkinButton() const { return _selectedSkinButton; }

protected:
    friend void Describe(Engine::TypeBuilder<SkinnableItemDetailsWidget>& type);
    void OnDisabled() override;
    void OnUpdate() override;

    // What a kind of item adds, in the order in which it is asked for.
    virtual void LoadAndShowItem() { CleanupLoadedItem(); }
    virtual void CleanupLoadedItem() {}
    virtual void Populate();
    virtual void BuildSkinButton(NonConsumableItemSkinButton& /*button*/, int /*index*/) {}
    virtual void HandleSkinButtonSelected(NonConsumableItemSkinButton& button);
    virtual void ShowSkinDetails(const std::string& skinId);
    virtual bool ShouldShowSkinName(const std::string& /*skinId*/) const { return true; }
    virtual std::string GetLocalizedItemName() const = 0;
    virtual std::string GetLocalizedSkinName() const = 0;
    virtual void UpdateActionButton(const std::string& skinId);
    virtual std::string GetCurrentEventId() const { return {}; }
    virtual void Refresh() {}  // the same item is shown again

    void HideEventElements();
    void ShowEventBanner();
    void ShowOfferTimer(const std::string& timeSlotId);
    void ShowPromotionElements();

    const std::vector<Engine::Ref<NonConsumableItemSkinButton>>& SkinButtons() const { return _skinButtons; }
    void ForgetSelectedSkinButton() { _selectedSkinButton = {}; }
    NonConsumableItemSkinButton::SelectedCallback SkinButtonCallback();

private:
    // Set in content.
    Engine::Ref<BaseLocalized> _itemNameText;
    Engine::Ref<BaseLocalized> _skinNameText;
    Engine::Ref<Engine::SceneObject> _skinButtonsRoot;
    std::vector<Engine::Ref<NonConsumableItemSkinButton>> _skinButtons;  // as many skins can be shown
    Engine::Ref<SkinnableItemActionButton> _actionButton;
    Engine::Ref<Engine::SceneObject> _eventBanner;
    Engine::Ref<EventNameWidget> _eventName;
    Engine::Ref<Engine::SceneObject> _scoreMultiplierGroup;  // may be none
    Engine::Ref<AddedMultiplierWidget> _multiplierWidget;
    Engine::Ref<UITimeIndicator> _offerTimer;

    std::string _selectedSkin;
    Engine::Ref<NonConsumableItemSkinButton> _selectedSkinButton;
    Engine::DateTime _offerEnd;
};
void Describe(Engine::TypeBuilder<SkinnableItemDetailsWidget>& type);

}  // namespace QARVO::Dunrail
