/*
 * Decides what the button under a character offers, fills in the texts that depend on the player's
 * state, and carries out the tap. GetButtonType works the type out of ownership, locks, price and
 * special ways to get the character; the callbacks hooked in OnCreated then fill the token and
 * locked looks. While enabled, the widget listens to the characters manager and the wallet, and
 * refreshes when something it has shown may be out of date.
 */
#include "Screens/Collection/CharacterActionButtonWidget.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "GameData/Records/Products.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Shop/PriceDisplay.h"
#include "UI/Log.h"
#include "UI/Readouts/UIHelper.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

void CharacterActionButtonWidget::OnCreated() {
    SkinnableItemActionButton::OnCreated();
    // These two types have texts that depend on the item and the wallet, so they are filled
    // whenever the type is shown and not just once.
    HookOnShowCallback(ActionButtonType::Tokens, [this] { ShowTokenPrice(); });
    HookOnShowCallback(ActionButtonType::Locked, [this] { ShowLockedBanner(); });
}
void CharacterActionButtonWidget::OnEnabled() {
    Meta::CharactersManager& characters = AppManagers::Characters();
    // One handler serves new characters and new outfits, because both change what the button may
    // offer. The outfit is dropped: it is enough to know whose button is concerned.
    const auto added = [this](const Meta::CharacterOutfitIdentifier& id, Meta::RewardOrigin) {
        HandleCharacterAdded(id.Character);
    };
    // Starting from an empty list keeps handlers from being subscribed twice if enabling comes
    // again without a disabling between.
    _subscriptions.clear();
    _subscriptions.push_back(characters.OnSelectedCharacterChanged.Subscribe(
        {this, [this](const Meta::CharacterOutfitIdentifier&) { RefreshIfShown(); }}));
    _subscriptions.push_back(characters.OnCharacterAdded.Subscribe({this, added}));
    _subscriptions.push_back(characters.OnOutfitAdded.Subscribe({this, added}));
    _subscriptions.push_back(Meta::ProfileManager::Current()->Wallet.OnCurrencyUpdated.Subscribe(
        {this, [this](const Meta::Currency& currency, int, Meta::RewardOrigin) {
             HandleCurrencyUpdated(currency.CurrencyType);
         }}));
    RefreshIfShown();  // it may have been told what to sell before it was there
}
// Null when there is no item or it is not a character. GetButtonType and ShowLockedBanner use the
// result unchecked, so they need a character to be set.
Meta::AvailableCharacter* CharacterActionButtonWidget::Character() const {
    return dynamic_cast<Meta::AvailableCharacter*>(Item().get());
}

std::string CharacterActionButtonWidget::GetButtonType() {
    const Meta::AvailableCharacter& character = *Character();
    const std::string &id = character.ID(), &outfit = SelectedSkin();
    const Meta::CharactersManager& characters = AppManagers::Characters();
    // Both must be owned to select. An owned character in an outfit that is not owned goes on to
    // the cases below, so it can still come out as locked or for sale.
    if (character.IsOwned() && character.IsOutfitOwned(outfit))
        return characters.IsSelected(id, outfit) ? ActionButtonType::Selected : ActionButtonType::Select;
    // The order of the cases matters: a locked outfit is reported as locked even if it has a price
    // in tokens.
    if (character.IsOutfitLocked(outfit))
        return ActionButtonType::Locked;
    if (Product() && Product()->Cost.IsToken())
        return ActionButtonType::Tokens;
    if (!character.IsOwned() && characters.IsSpecialCharacter(id, Meta::SpecialCharacterType::FacebookLogin))
        return ActionButtonType::FacebookLogin;
    // A season hunt reward that is on offer falls through to Purchase, so the offer wins over the
    // way to the hunt.
    if (characters.IsSeasonHuntRewardCharacter(id, outfit) && !IsOnOffer())
        return ActionButtonType::ViewSeasonHunt;
    return ActionButtonType::Purchase;
}

// The state is the type that GetButtonType gave. One without a branch here is logged and changes
// nothing.
void CharacterActionButtonWidget::OnButtonClicked(const std::string& state) {
    if (!Item())
        return;
    if (state == ActionButtonType::Select)
        AppManagers::Characters().SelectCharacter(Item()->ID(), SelectedSkin());
    else if (state == ActionButtonType::Purchase || state == ActionButtonType::Tokens)
        OnPurchaseButtonPressed();
    else if (state == ActionButtonType::ViewSeasonHunt)
        ViewSeasonHunt(AppManagers::SeasonHunt().FindSeasonHuntCharacterReward(
            Meta::CharacterOutfitIdentifier(Item()->ID(), SelectedSkin())));
    else
        UiLog().Error("Nothing can be done with a character by the button \"" + state + "\"");
}

/// The manager makes the characters anew when the player gets one.
void CharacterActionButtonWidget::HandleCharacterAdded(const std::string& characterId) {
    // Others' additions don't concern this button.
    if (!Item() || Item()->ID() != characterId)
        return;
    // The item held so far still tells the old ownership, so the new one has to be in place before
    // the refresh asks for the type. If the manager finds none, the old one stays.
    if (auto character = AppManagers::Characters().GetCharacter(characterId))
        Initialize(std::move(character));
    RefreshIfShown();
}
// Currencies that are not tokens can't change this text. Another look of the button needs nothing
// either, since its token price is filled when it is next shown.
void CharacterActionButtonWidget::HandleCurrencyUpdated(Meta::CurrencyType currency) {
    if (Item() && Meta::Currency::IsTokenType(currency) && IsCurrentType(ActionButtonType::Tokens))
        ShowTokenPrice();
}

void CharacterActionButtonWidget::ShowTokenPrice() {
    if (const Meta::Data::ProductData* const product = Product()) {
        // Just enough counts as enough: with a price of 50, owning 49 gives FindTokensKey and
        // owning 50 gives EnoughTokensKey.
        const int owned = Meta::ProfileManager::Current()->Wallet.GetCurrency(product->Cost.CurrencyType);
        _tokenButtonPrice->SetTokenPrice(product->Cost, owned, "{0}/{1}");
        // Enough of them bring him at once. Only one who costs less today waits for a tap.
        _tokenText->SetKey(owned < product->Cost.Value ? FindTokensKey : EnoughTokensKey);
    }
}
/// Outfits come one after the other, and the first of them is the character itself.
void CharacterActionButtonWidget::ShowLockedBanner() {
    // Names what has to be unlocked first. For a character that is not owned this is the
    // character; for an owned one it is the next outfit that can be unlocked, or the character
    // again if there is no such outfit.
    const Meta::AvailableCharacter& character = *Character();
    const Meta::Data::OutfitData* const next = character.GetNextUnlockableOutfitData();
    const std::string name = character.IsOwned() && next ? LocalizationHelper::GetOutfitName(character.ID(), next->ID)
                                                         : LocalizationHelper::GetCharacterName(character.ID());
    _lockedText->SetText(
        AppManagers::Localization().FormatString(UnlockFirstKey, UIHelper::ColorText(name, _nextUnlockableColor)));
}

void Describe(Engine::TypeBuilder<CharacterActionButtonWidget>& type) {
    using Self = CharacterActionButtonWidget;
    type.Base<SkinnableItemActionButton>()
        .Field<&Self::_tokenButtonPrice>()
        .Field<&Self::_tokenText>()
        .Field<&Self::_lockedText>()
        .Field<&Self::_nextUnlockableColor>();
}
static const Engine::Described<CharacterActionButtonWidget> characterActionButtonWidget;

}  // namespace QARVO::Dunrail
