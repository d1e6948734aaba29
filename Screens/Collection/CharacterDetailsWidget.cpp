/*
 * Shows one character's model, names and outfit buttons. LoadAndShowItem requests the configs of
 * all the character's outfits together, HandleOutfitsLoaded sorts them by outfit, and RefreshModel
 * puts the chosen one on the model, so changing outfits needs no further loading. Until a config
 * is there the spinner stands in for the model. Disabling releases the configs, and enabling loads
 * them again for the character that is still set.
 */
#include "Screens/Collection/CharacterDetailsWidget.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Text.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/LiveOps/LiveEventsManager.h"
#include "Presentation/Character/OutfitConfigs.h"
#include "Screens/Models/MenuCharacter.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

SkinnableItemDetailsWidget::ItemPointer CharacterDetailsWidget::Item() const { return _characterMetaData; }
// An item that is null or of another kind leaves no character here, which the name getters and
// load handlers allow for.
void CharacterDetailsWidget::SetItem(const ItemPointer& item) {
    _characterMetaData = std::dynamic_pointer_cast<Meta::AvailableCharacter>(item);
}

void CharacterDetailsWidget::OnEnabled() {
    // Loading is needed just when there is a character without configs. Without a character there
    // is nothing to wait for, so the spinner is put away.
    if (!_characterMetaData || !_outfitConfigs.empty())
        SetModelVisible(true);
    else
        LoadAndShowItem();
    const auto refresh = [this](const Meta::CharacterOutfitIdentifier&, Meta::RewardOrigin) {
        // The details may be open with nothing in them when a reward arrives.
        if (!_characterMetaData)
            return;
        if (auto now = AppManagers::Characters().GetCharacter(_characterMetaData->ID()))
            _characterMetaData = std::move(now);  // the manager has made it anew
        Populate();
    };
    _characterAdded = AppManagers::Characters().OnCharacterAdded.Subscribe({this, refresh});
    _outfitAdded = AppManagers::Characters().OnOutfitAdded.Subscribe({this, refresh});  // it may unlock the next
}
// The subscriptions end here because OnEnabled makes new ones.
void CharacterDetailsWidget::OnDisabled() {
    SkinnableItemDetailsWidget::OnDisabled();
    CleanupLoadedItem();
    _characterAdded.End();
    _outfitAdded.End();
}

// The model

void CharacterDetailsWidget::CleanupLoadedItem() {
    // Our own references go before the loader lets go of the assets. The map being empty is also
    // what tells OnEnabled to load again.
    _outfitConfigs.clear();
    if (_outfitsLoader)
        _outfitsLoader->ReleaseAll();
    SetModelVisible(false);
}
// Needs a character to be set. What was loaded for the one before goes first, which also brings up
// the spinner.
void CharacterDetailsWidget::LoadAndShowItem() {
    CleanupLoadedItem();
    // The loader is made once and used again, so the success handler is added once. Adding it at
    // each load would run HandleOutfitsLoaded several times over.
    if (!_outfitsLoader) {
        _outfitsLoader = std::make_unique<AbstractAssetLoaderGroup>(Engine::Ref<Engine::EngineObject>(this));
        _outfitsLoader->OnRequestsSuccess.Add({this, &CharacterDetailsWidget::HandleOutfitsLoaded});
    }
    for (const Meta::Data::OutfitData& outfit : _characterMetaData->Data->Outfits)
        _outfitsLoader->Register<OutfitBaseConfig>(
            OutfitBaseConfig::IdToOutfitConfig(_characterMetaData->ID(), outfit.ID, OutfitVisualMode::Idle));
    _outfitsLoader->Load();
}
void CharacterDetailsWidget::HandleOutfitsLoaded() {
    const std::vector<Engine::Ref<OutfitBaseConfig>> loaded = _outfitsLoader->GetRawAssets<OutfitBaseConfig>();
    // The character may have been taken away while the load was running.
    if (loaded.empty() || !_characterMetaData)
        return;
    _outfitConfigs.clear();
    for (const Meta::Data::OutfitData& outfit : _characterMetaData->Data->Outfits) {
        const std::string id = Engine::InSmallLetters(outfit.ID);
        // The loaded configs are matched by name and not by their place in the list. Case is
        // ignored and the ID may stand anywhere in the name: an outfit "redCoat" finds a config
        // named "Idle_RedCoat". Empty references are passed over, and the first match is taken.
        const auto config = std::ranges::find_if(loaded, [&id](const auto& each) {
            return each && Engine::InSmallLetters(each->Name()).find(id) != std::string::npos;
        });
        // An outfit without a config gets no entry, and RefreshModel then leaves the model as it
        // is.
        if (config != loaded.end())
            _outfitConfigs[outfit.ID] = *config;
    }
    RefreshModel();
}
void CharacterDetailsWidget::RefreshModel() {
    // Before the load has finished nothing is found and the spinner stays. HandleOutfitsLoaded
    // calls this again once the map is filled.
    const auto config = _outfitConfigs.find(SelectedSkin());
    if (config == _outfitConfigs.end())
        return;
    SetModelVisible(true);
    _characterModel->ShowOutfitIdles(Engine::Ref<ICharacterOutfitConfig>(config->second), _useUnlockIdles);
}
void CharacterDetailsWidget::SetModelVisible(bool visible) {
    // Model and spinner take turns, so one call keeps them from showing together.
    if (_loadingSpinner)
        _loadingSpinner->SetEnabled(!visible);
    _characterModel->SetVisible(visible);
}

// Its outfits

void CharacterDetailsWidget::BuildSkinButton(NonConsumableItemSkinButton& button, int index) {
    // There may be more buttons than outfits. A button is hidden when its index has no outfit, and
    // switched on again when a later character has one there.
    const Meta::Data::OutfitData* const outfit = _characterMetaData->Data->GetOutfit(index);
    button.Object().SetActive(outfit != nullptr);
    if (!outfit)
        return;
    // A button of another kind gets no outfit data but still shows its lock and its news.
    if (auto* const outfitButton = dynamic_cast<OutfitButtonWidget*>(&button))
        outfitButton->SetData(*outfit, SkinButtonCallback());
    button.SetLocked(_characterMetaData->IsOutfitLocked(outfit->ID));
    button.UpdateButtonNotifications(_characterMetaData->ID(), _characterMetaData->IsOutfitOwned(outfit->ID));
}
void CharacterDetailsWidget::HandleSkinButtonSelected(NonConsumableItemSkinButton& button) {
    // The base class handles the tap first, because RefreshModel reads the chosen skin afresh.
    SkinnableItemDetailsWidget::HandleSkinButtonSelected(button);
    RefreshModel();
}
void CharacterDetailsWidget::UpdateActionButton(const std::string& skinId) {
    // The banner goes by the type of the button, so the button has to be updated before it is
    // asked.
    SkinnableItemDetailsWidget::UpdateActionButton(skinId);
    _facebookBanner->SetActive(ActionButton()->IsCurrentType(ActionButtonType::FacebookLogin));
}

std::string CharacterDetailsWidget::GetCurrentEventId() const {
    std::string event;
    // The ID is passed on just when the manager says yes; otherwise the result is empty, whatever
    // was written into the string. It needs a character to be set.
    return AppManagers::LiveEvents().IsEventCharacter(*_characterMetaData->Data, event) ? event : std::string();
}
std::string CharacterDetailsWidget::GetLocalizedItemName() const {
    return _characterMetaData ? LocalizationHelper::GetCharacterName(_characterMetaData->ID()) : std::string();
}
std::string CharacterDetailsWidget::GetLocalizedSkinName() const {
    return _characterMetaData ? LocalizationHelper::GetOutfitName(_characterMetaData->ID(), SelectedSkin())
                              : std::string();
}

void Describe(Engine::TypeBuilder<CharacterDetailsWidget>& type) {
    using Self = CharacterDetailsWidget;
    // The spinner is the one field here that content may leave out, which is why SetModelVisible
    // tests it.
    type.Base<SkinnableItemDetailsWidget>()
        .Field<&Self::_loadingSpinner>(Engine::MayBeNone())
        .Field<&Self::_characterModel>()
        .Field<&Self::_useUnlockIdles>()
        .Field<&Self::_facebookBanner>();
}
static const Engine::Described<CharacterDetailsWidget> characterDetailsWidget;

}  // namespace QARVO::Dunrail
