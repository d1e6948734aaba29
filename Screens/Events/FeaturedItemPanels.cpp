/*
 * Shows a character or a board as a large rendered model, with a button that leads to its menu.
 * The shared base class loads outfits, moves the model holders under a common root outside the
 * panel, and redraws the image once a model is there. Each derived panel first finds out in
 * SetData whom or what the event is about, then writes its texts and starts the load, which ends
 * in a callback. Cleanup sets a flag that those callbacks check, so a result that arrives late is
 * dropped. The render elements have to be set before the data.
 */
#include "Screens/Events/FeaturedItemPanels.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/SystemFacts.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/CrashReporting/DunrailException.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Characters.h"
#include "GameData/Records/LiveEvents.h"
#include "GameData/Records/Products.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/LiveOps/LiveEventsManager.h"
#include "Presentation/Board/BoardController.h"
#include "Presentation/Character/OutfitConfigs.h"
#include "Screens/Models/MenuCharacter.h"
#include "Screens/Run/AddedMultipliers.h"
#include "Screens/Shop/PriceDisplay.h"
#include "Screens/StateInfos.h"
#include "UI/Controls/Buttons.h"
#include "UI/Log.h"
#include "UI/Looks/RenderImage.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

void FeaturedItemPanel::OnCreated() {
    // The lambda calls a virtual method, so the click reaches whichever derived panel this is.
    _qarvoButton->OnClick.Add({this, [this] { HandleButtonClicked(); }});
}
void FeaturedItemPanel::SetRenderElements(const Engine::Ref<Engine::Camera>& renderCamera,
                                          const Engine::Ref<Engine::Transform>& modelsRoot) {
    DailyEventPanel::SetRenderElements(renderCamera, modelsRoot);
    _modelsRoot = modelsRoot;
    _eventRender->SetCamera(renderCamera);
    _eventRender->SetTarget(modelsRoot->Object());
}
void FeaturedItemPanel::Cleanup() {
    DailyEventPanel::Cleanup();
    // This is never set back to false. A panel that was cleaned up shows no further model, and
    // coming back to the event takes a new copy of the panel.
    _loadRequestCancelled = true;
    _outfitLoader.Clean();
}
void FeaturedItemPanel::OnRemoved() {
    // The host may have called Cleanup already, so every override has to bear a second call. The
    // call is virtual, which releases the board loader of a derived panel too.
    Cleanup();
    for (const auto& object : _moved)
        Engine::Destroy(object);
}
void FeaturedItemPanel::MoveToModels(const Engine::Ref<Engine::Transform>& holder) {
    // Without a models root the holder stays inside the panel and isn't listed, since it then ends
    // together with the panel.
    if (!_modelsRoot)
        return;
    holder->SetParent(_modelsRoot.Get(), false);
    _moved.push_back(holder->Object());
}
void FeaturedItemPanel::Redraw() const { _eventRender->SetDirty(); }

void FeaturedItemPanel::ShowCharacter(const std::string& characterId) {
    // The character stays hidden until his outfit has arrived, and for good if the id is unknown
    // or the load brings nothing.
    _eventCharacter->SetVisible(false);
    // The parent is moved and not the character alone, so whatever else stands in the holder goes
    // along.
    MoveToModels(_eventCharacter->GetTransform().Parent());
    const Meta::Data::CharacterData* const data =
        Meta::GameDataManager::Instance().Characters()->GetCharacter(characterId);
    if (!data)
        return;
    // An earlier request is dropped first, so that two outfits don't compete for the same
    // character.
    _outfitLoader.Clean();
    _outfitLoader.RequestCharacterOutfit(
        data->BundleID, data->GetDefaultOutfitId(), OutfitVisualMode::Menu,
        [this](const Engine::Ref<OutfitBaseConfig>& outfit) {
            // The load may end after Cleanup, or without an outfit. In both cases the character
            // remains hidden.
            if (_loadRequestCancelled || !outfit)
                return;
            _eventCharacter->Object().SetActive(true);
            _eventCharacter->SetVisible(true);
            _eventCharacter->ShowOutfitDefault(Engine::Ref<ICharacterOutfitConfig>(outfit), true);
            // The model has changed since the image was last drawn, so the image has to be marked
            // for drawing again.
            Redraw();
        },
        nullptr);
}
void FeaturedItemPanel::OpenCharacters(const Meta::CharacterOutfitIdentifier& which) const {
    auto state = std::make_shared<CharactersPanelStateInfo>();
    // The state travels in the navigation context under its own type, and tells the characters
    // view which outfit to select when it opens.
    state->AutoSelectCharacter = which;
    auto context = std::make_shared<NavigationContext>(_charactersView);
    context->Set<CharactersPanelStateInfo>(std::move(state));
    UIManager::Instance()->NavigationManager().QueueAndGoBack(std::move(context));
}

// A board for sale

void WildWednesdayPanel::SetData(const std::string& eventId) {
    // The base class goes first because TryGetEventProduct looks up the products by EventId(),
    // which the base keeps.
    FeaturedItemPanel::SetData(eventId);
    try {
        TryGetEventProduct();
    } catch (const DunrailException& failure) {
        // An event without a usable product is reported and the panel stays up without a model.
        // The item keeps its default value, and the texts that would name it aren't written again.
        return FirebaseCrashlyticsWrapper::LogException(failure);
    }
    ShowEventProduct();
    // Headline and description are formatted with the product's name, which isn't known until the
    // product has been found.
    SetDescriptionBoxTexts();
}
void WildWednesdayPanel::TryGetEventProduct() {
    const auto products = AppManagers::LiveEvents().GetProductsForEvent(EventId());
    const std::string where = "event " + EventId() + ". Time: " + Engine::SystemText(AppCore::Time().ClientTime());
    if (products.empty())
        throw DunrailException("No products found for " + where);
    // The first product stands for the event, and further ones are ignored. A null entry and a
    // product without a main item both end up as null here and are reported alike.
    const Meta::Data::RewardItemData* const item = products[0] ? products[0]->GetMainItem() : nullptr;
    if (!item)
        throw DunrailException("Null product found for " + where);
    // Kept by value, because the texts, the board's callback and the button use it long after this
    // call.
    _eventProductItem = *item;
    if (_priceDisplay) {
        _priceDisplay->SetPriceOf(*products[0]);
        // The price disappears for a product that the player owns already.
        _priceDisplay->Object().SetActive(!AppManagers::Shop().IsProductOwned(*products[0]));
    }
}
void WildWednesdayPanel::ShowEventProduct() {
    // A character goes to the shared loader and a board to the one below. A product of another
    // type shows no model at all.
    if (_eventProductItem.Type == Meta::Data::RewardType::Character)
        return ShowCharacter(Meta::CharacterOutfitIdentifier::FromID(_eventProductItem.ID).Character);
    if (!IsBoard())
        return;
    MoveToModels(_boardRoot);
    const auto board = Meta::BoardUpgradeIdentifier::FromID(_eventProductItem.ID);
    // The loader of an earlier call gives back what it holds before it is replaced.
    if (_boardLoader)
        _boardLoader->Release();
    _boardLoader = std::make_unique<HoverboardLoader>(
        board.Board, BoardPurpose::Menu, board.Upgrades(), [this] { HandleBoardLoaded(); }, nullptr);
    _boardLoader->Load();
}
void WildWednesdayPanel::HandleBoardLoaded() {
    if (IsCancelled())
        return;
    _boardRoot->Object().SetActive(true);
    BoardController& board = Engine::Copy(*_boardLoader->GetBoardController(), _boardRoot.Get());
    // A board without upgrade configs is initialized with an empty set of them.
    board.Initialize(_boardLoader->BoardUpgradeConfigs().value_or(HoverboardLoader::Configs()));
    Redraw();
}
void WildWednesdayPanel::Cleanup() {
    // The base class sets the cancelled flag first, so HandleBoardLoaded already does nothing
    // while the loader is being released.
    FeaturedItemPanel::Cleanup();
    if (_boardLoader)
        _boardLoader->Release();
}

std::string WildWednesdayPanel::ProductName() const {
    // Whatever isn't a board is read as a character id, here and in the button's handler.
    return IsBoard()
               ? LocalizationHelper::GetBoardName(Meta::BoardUpgradeIdentifier::FromID(_eventProductItem.ID).Board)
               : LocalizationHelper::GetCharacterName(
                     Meta::CharacterOutfitIdentifier::FromID(_eventProductItem.ID).Character);
}
std::string WildWednesdayPanel::GetHeadlineText() const {
    return Engine::Format(FeaturedItemPanel::GetHeadlineText(), ProductName());
}
std::string WildWednesdayPanel::GetDescriptionText() const {
    // The text receives two values in this order: the product's name, then the localized word for
    // its kind.
    return Engine::Format(FeaturedItemPanel::GetDescriptionText(), ProductName(),
                          LocalizationHelper::GetString(IsBoard() ? BoardCollectionTextKey : CharacterCrewTextKey));
}
void WildWednesdayPanel::HandleButtonClicked() {
    if (!IsBoard())
        return OpenCharacters(Meta::CharacterOutfitIdentifier::FromID(_eventProductItem.ID));
    auto state = std::make_shared<BoardsPanelStateInfo>();
    state->AutoSelectBoard = Meta::BoardUpgradeIdentifier::FromID(_eventProductItem.ID);
    auto context = std::make_shared<NavigationContext>(_boardsView, true);  // which opens it on the boards
    context->Set<BoardsPanelStateInfo>(std::move(state));
    UIManager::Instance()->NavigationManager().QueueAndGoBack(std::move(context));
}

// A runner who brings more points

void CharacterThursdayPanel::SetData(const std::string& eventId) {
    FeaturedItemPanel::SetData(eventId);
    const auto* const multiplier = AppManagers::LiveEvents().GetEventCharacterMultiplierData(eventId);
    if (!multiplier)
        UiLog().Error("Thursday event: No multiplier found for event " + eventId + "!");
    // An empty id and a multiplier of 0 mean that the event names nobody. The description then
    // stays unformatted, no character appears and the button does nothing.
    _characterId = multiplier ? multiplier->Id : std::string();
    _multiplier = multiplier ? multiplier->Value : 0;
    // Comes after the two fields, since GetDescriptionText reads both.
    SetDescriptionBoxTexts();
    ShowCharacter(_characterId);
    if (_scoreMultiplier)
        _scoreMultiplier->SetMultiplier(_multiplier);
}
std::string CharacterThursdayPanel::GetDescriptionText() const {
    const std::string text = FeaturedItemPanel::GetDescriptionText();
    return _characterId.empty() ? text
                                : Engine::Format(text, _multiplier, LocalizationHelper::GetCharacterName(_characterId));
}
void CharacterThursdayPanel::HandleButtonClicked() {
    if (!_characterId.empty())
        OpenCharacters(Meta::CharacterOutfitIdentifier(_characterId));
}

void Describe(Engine::TypeBuilder<FeaturedItemPanel>& type) {
    using Self = FeaturedItemPanel;
    type.Base<DailyEventPanel>()
        .Field<&Self::_qarvoButton>()
        .Field<&Self::_eventRender>()
        .Field<&Self::_eventCharacter>()
        .Field<&Self::_charactersView>();
}
void Describe(Engine::TypeBuilder<WildWednesdayPanel>& type) {
    type.Base<FeaturedItemPanel>()
        .Field<&WildWednesdayPanel::_boardRoot>()
        .Field<&WildWednesdayPanel::_boardsView>()
        .Field<&WildWednesdayPanel::_priceDisplay>(Engine::MayBeNone());
}
void Describe(Engine::TypeBuilder<CharacterThursdayPanel>& type) {
    type.Base<FeaturedItemPanel>().Field<&CharacterThursdayPanel::_scoreMultiplier>(Engine::MayBeNone());
}
static const Engine::Described<FeaturedItemPanel> featuredItemPanel;
static const Engine::Described<WildWednesdayPanel> wildWednesdayPanel;
static const Engine::Described<CharacterThursdayPanel> characterThursdayPanel;

}  // namespace QARVO::Dunrail
