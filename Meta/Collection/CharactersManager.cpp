/*
 * Holds the list of characters that the player owns or could get now, and passes selecting,
 * granting and unlocking for tokens through it. An entry joins a game data record with the
 * player's inventory state, and a null State means that he doesn't own the character. The season
 * hunt's refresh builds the list from nothing and repairs the selection, while profile and game
 * data events update it in place. The inventory in the profile holds what lasts, so changes are
 * written there before the signals are raised. Much of this needs a loaded profile and game data,
 * and the list can't be filled before both are there.
 */
#include "Meta/Collection/CharactersManager.h"

#include "App/AppManagers.h"
#include "Backend/Accounts/AuthManager.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Foundation/CrashReporting/DunrailException.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Shop.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/Goals/CharacterHuntManager.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Meta/LiveOps/LiveEventsManager.h"
#include "Meta/Notices/InGameNotificationsHelper.h"
#include "Meta/Notices/InGameNotificationsManager.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Profile/ProfileManager.h"

#include <algorithm>
#include <array>

namespace QARVO::Dunrail::Meta {

static constexpr const char* CharactersProductGroupId = "characters";
// AreAllRequiredTokensOwned goes through this list, while the other token methods ask
// Currency::IsTokenType. A new token type has to be added here too, or its outfits won't count
// there.
static constexpr std::array TokenTypes{CurrencyType::SprayCan, CurrencyType::Boombox, CurrencyType::Hat,
                                       CurrencyType::Guitar, CurrencyType::UFO};

// Null is a normal answer here, so callers test it before they look anything up.
static Data::CharacterDataCollection* CharacterRecords() { return GameDataManager::Instance().Characters(); }
static Data::ProductDataCollection* CharacterProducts() { return GameDataManager::Instance().Products(); }

// Loading or merging a profile only refreshes the list. The starting roster and the repair of the
// selection hang on the season hunt's signal, through InitializeCharacters. New game data also
// raises OnAvailableCharactersRefreshed, because entries point straight into the records and
// screens have to read them again.
void CharactersManager::Initialize() {
    ProfileManager& profiles = AppManagers::Profiles();
    profiles.OnProfileLoaded.Add({this, &CharactersManager::ForceRefreshAvailableCharacters});
    profiles.OnProfileMerged.Add({this, &CharactersManager::ForceRefreshAvailableCharacters});
    AppManagers::SeasonHunt().OnSeasonHuntRefreshed.Add({this, &CharactersManager::InitializeCharacters});
    GameDataManager::Instance().OnGameDataProcessed.Add({this, [this] {
                                                             ForceRefreshAvailableCharacters();
                                                             OnAvailableCharactersRefreshed.Raise();
                                                         }});
}

// The list

bool CharactersManager::IsCharacterAvailableForPurchase(Data::CharacterData& character) const {
    // For the sign-in character this branch decides alone. Shop groups, hunts and events are not
    // asked, so he stays hidden where social rewards or the provider are not allowed, unless he is
    // owned already.
    if (IsSpecialCharacter(character.ID, SpecialCharacterType::FacebookLogin)) {
        const ProfileModel* const profile = ProfileManager::Current();
        return profile && profile->AllowsSocialRewards() &&
               AppManagers::Auth().SocialIntegration().IsProviderAllowed(Auth::Meta::AuthProvider::Facebook);
    }
    const ShopManager& shop = AppManagers::Shop();
    // One outfit on sale is enough to show the whole character. Outfits without an unlock product
    // are passed over before the shop is asked.
    if (std::ranges::any_of(character.Outfits, [&](Data::OutfitData& outfit) {
            return !outfit.UnlockProduct.empty() &&
                   shop.IsProductInGroup(outfit.UnlockProduct, CharactersProductGroupId);
        }))
        return true;
    // IsEventCharacter needs a string for its second argument. Its content is not read here, as
    // only the yes or no matters.
    std::string event;
    return IsSeasonHuntRewardCharacter(character.ID, "") ||
           AppManagers::CharacterHunt().IsCurrentHuntCharacter(character.ID) ||
           AppManagers::LiveEvents().IsEventCharacter(character, event);
}

// The order matters. The roster goes first because the list reads the inventory, and the selection
// is repaired before SelectMainCharacter tells listeners about it. The roster is given only to an
// empty inventory, so a returning player doesn't get it again.
void CharactersManager::InitializeCharacters() {
    ProfileModel* const profile = ProfileManager::Current();
    if (!profile || !CharacterRecords())
        return;
    if (profile->Characters.OwnedCharacters.IsEmpty())
        InitializeCharacterRoster();
    InitializeAvailableCharacters();
    RepairSelection();
    SelectMainCharacter();
}

// Writes straight to the inventory instead of going through AddCharacter, so OnCharacterAdded
// isn't raised from here and no notices are removed. The list doesn't know these characters until
// InitializeAvailableCharacters has run.
void CharactersManager::InitializeCharacterRoster() {
    const auto& defaults = CharacterRecords()->DefaultCharacters;
    if (!defaults)
        return;
    for (const std::string& text : defaults->StartingCharacterIDs) {
        Identifier id = Identifier::FromID(text);
        Data::CharacterData* const character = CharacterRecords()->GetCharacter(id.Character);
        // A starting ID that game data doesn't know is skipped, and the others are still given.
        if (!character)
            continue;
        // A starting ID may name just the character. He then gets the default outfit from his
        // record, so that no empty outfit is stored.
        if (id.Outfit.empty())
            id.Outfit = character->GetDefaultOutfitId();
        ProfileManager::Current()->Characters.AddCharacter(id);
    }
}

// Makes new entries for everyone, unlike TryRefreshCharacters, which keeps the old ones. The list
// is cleared before the checks, so without a profile or records it ends up empty rather than
// stale.
void CharactersManager::InitializeAvailableCharacters() {
    _availableCharacters.clear();
    const ProfileModel* const profile = ProfileManager::Current();
    if (!profile || !CharacterRecords())
        return;
    for (const auto& [id, character] : CharacterRecords()->Characters)
        if (profile->Characters.GetCharacter(id) || IsCharacterAvailableForPurchase(*character))
            _availableCharacters.push_back(Enter(*character));
}
// Reads the inventory of the current profile without testing for one, so a profile must be loaded
// by then. The state is null for a character who is shown but not owned.
CharactersManager::Character CharactersManager::Enter(Data::CharacterData& data) {
    auto entry =
        std::make_shared<AvailableCharacter>(data, ProfileManager::Current()->Characters.GetCharacter(data.ID));
    entry->Initialize(CharacterProducts());
    return entry;
}

/// What a save names may be gone. Nothing else has changed, so nothing needs to be saved.
void CharactersManager::RepairSelection() {
    // Checks the stored selection against what is owned, while SelectedCharacter checks it against
    // game data. The field is set directly and no signal is raised here, as InitializeCharacters
    // does that next. With nothing owned the selection stays as it was.
    CharactersInventoryModel& owned = ProfileManager::Current()->Characters;
    if (!owned.SelectedCharacter.Character.empty() && owned.HasOutfit(owned.SelectedCharacter))
        return;
    const auto first = owned.GetFirstAvailable();
    if (first && !first->OwnedOutfits.empty())
        owned.SelectedCharacter = Identifier(first->ID, first->OwnedOutfits[0]);
}

// Brings the list up to date without replacing entries that still belong, so a screen that holds
// one sees the new data and state through it. When the profile or records are missing, the flag
// stays set and a later call does the work.
void CharactersManager::TryRefreshCharacters() {
    const ProfileModel* const profile = ProfileManager::Current();
    if (!_refreshNeeded || !profile || !CharacterRecords())
        return;
    for (const auto& [id, character] : CharacterRecords()->Characters) {
        const auto listed = std::ranges::find(_availableCharacters, id, &AvailableCharacter::ID);
        const auto state = profile->Characters.GetCharacter(id);
        // This has to be the same test as in InitializeAvailableCharacters, or a character would
        // come and go depending on which of the two ran last.
        const bool belongs = state || IsCharacterAvailableForPurchase(*character);
        if (listed == _availableCharacters.end()) {
            if (belongs)
                _availableCharacters.push_back(Enter(*character));
        } else if (belongs) {
            (*listed)->Data = character.get();
            (*listed)->State = state;
        } else {
            // Only the list lets go of the entry here. Whoever still holds the pointer keeps a
            // living object, but GetCharacter no longer finds it.
            _availableCharacters.erase(listed);
        }
    }
    // The highest priority comes first, and equal ones keep their order. Priorities 2, 9, 5 become
    // 9, 5, 2. AddCharacter relies on this order when it looks for a place.
    std::ranges::stable_sort(_availableCharacters, std::greater(),
                             [](const Character& each) { return each->Data->Priority; });
    // Kept entries may have been given another record above, so they have to be initialized again
    // with the products, not just the new ones.
    for (const Character& character : _availableCharacters)
        character->Initialize(CharacterProducts());
    _refreshNeeded = false;
}

CharactersManager::Character CharactersManager::GetCharacter(const std::string& characterId) const {
    const auto found = std::ranges::find(_availableCharacters, characterId, &AvailableCharacter::ID);
    return found == _availableCharacters.end() ? nullptr : *found;
}

// Who runs

CharacterOutfitIdentifier CharactersManager::SelectedCharacter() const {
    // Without a profile the stored identifier is empty, which leads to the same default runner as
    // an empty save. Callers therefore get a name even before loading.
    const ProfileModel* const profile = ProfileManager::Current();
    const Identifier stored = profile ? profile->Characters.SelectedCharacter : Identifier();
    if (stored.Character.empty())
        return Identifier("torvin", "default");
    if (!CharacterRecords())
        return stored;
    // A newer release may have stored whom this one doesn't know: he keeps his place in the save until it is back.
    Data::CharacterData* const character = CharacterRecords()->GetCharacter(stored.Character);
    if (!character)
        return Identifier("torvin", "default");
    // An outfit that game data doesn't know falls back to the default one of the same character. A
    // stored "ada" with an unknown "gold" gives "ada" with "default", and the save is left alone.
    return stored.IsDefault() || character->GetOutfit(stored.Outfit) ? stored : Identifier(stored.Character, "default");
}

// Selecting the current one again does nothing and raises nothing. SelectMainCharacter is the way
// to announce him anew.
void CharactersManager::SelectCharacter(const Identifier& identifier) {
    ProfileModel* const profile = ProfileManager::Current();
    const Character entry = GetCharacter(identifier.Character);
    if (!profile || identifier == SelectedCharacter())
        return;
    if (!entry || !entry->State)
        return Engine::LogWarning("The character " + identifier.ToString() + " can't run: the player doesn't own it.");
    // The profile and the state are written before the signal, so a listener that calls
    // SelectedCharacter gets the new runner.
    profile->Characters.SelectCharacterOutfit(identifier);
    entry->State->LastSelectedOutfit = identifier.Outfit;
    OnSelectedCharacterChanged.Raise(identifier);
}

// What he has

bool CharactersManager::IsOwned(const Identifier& identifier) const {
    // An empty outfit asks about the character alone. A character who isn't listed counts as not
    // owned, so the answer depends on the list being filled.
    const Character entry = GetCharacter(identifier.Character);
    return entry && entry->IsOwned() && (identifier.Outfit.empty() || entry->IsOutfitOwned(identifier.Outfit));
}

// Grants an outfit, and with it the character if he is missing. An unknown character is logged and
// dropped, while an unknown outfit throws. The inventory is used without a test, so a profile must
// be loaded.
void CharactersManager::AddCharacter(Identifier identifier, RewardOrigin origin) {
    Character entry = GetCharacter(identifier.Character);
    if (!entry) {
        auto* const character = CharacterRecords() ? CharacterRecords()->GetCharacter(identifier.Character) : nullptr;
        if (!character)
            return Engine::LogError(
                Engine::Format("Trying to add invalid character {0}! Maybe available characters have not being "
                               "initialized yet.",
                               identifier.ToString()));
        entry = Enter(*character);
        // Puts the new entry before the first one whose priority isn't higher. With 9, 5, 2 in the
        // list, another 5 lands at index 1, ahead of its equal.
        const auto behind = std::ranges::find_if(
            _availableCharacters, [&](const Character& each) { return each->Data->Priority <= character->Priority; });
        _availableCharacters.insert(behind, entry);
    }
    if (identifier.Outfit.empty())
        identifier.Outfit = entry->Data->GetDefaultOutfitId();
    // Checked before the inventory is touched, so an outfit that doesn't exist can't get into the
    // save.
    if (!entry->Data->GetOutfit(identifier.Outfit))
        throw DunrailException(Engine::Format("No outfit found for {0}", identifier.ToString()));

    CharactersInventoryModel& inventory = ProfileManager::Current()->Characters;
    // For an outfit already owned nothing more happens: no signal, no change to notices and no new
    // selection.
    if (entry->State && entry->IsOutfitOwned(identifier.Outfit))
        return;
    // A character can't be owned through a special outfit alone, so the default one is added
    // first. Granting "gold" of a missing character raises OnCharacterAdded for his default and
    // then OnOutfitAdded for "gold". The state must be put on the entry here, because
    // SelectCharacter turns away an entry without one.
    if (!entry->State) {
        const Identifier first = Identifier::DefaultFromCharacter(identifier.Character);
        entry->State = inventory.AddCharacter(identifier.IsDefault() ? identifier : first);
        OnCharacterAdded.Raise(identifier.IsDefault() ? identifier : first, origin);
    }
    if (!entry->IsOutfitOwned(identifier.Outfit)) {
        inventory.AddCharacter(identifier);
        OnOutfitAdded.Raise(identifier, origin);
    }
    if (const Data::ProductData* const product = entry->GetProduct(identifier.Outfit))
        RemoveNotificationsOf(identifier, product);
    // During a run the runner must not change, so the new outfit is granted but not selected.
    if (!AppManagers::CoreRunner().IsInActiveRun)
        SelectCharacter(identifier);
}

// Notices about one outfit lie under different paths: the outfit itself, the free offer by product
// ID, and the event by character. Each has to be removed on its own.
void CharactersManager::RemoveNotificationsOf(const Identifier& identifier, const Data::ProductData* product) {
    using Path = InGameNotificationsHelper;
    InGameNotificationsManager& notices = AppManagers::InGameNotifications();
    notices.ClearNotifications(Path::OutfitNotification(identifier));  // who has it needs no offer of it
    if (product->IsFree()) {
        notices.RemoveNotification(Path::OutfitNotification(identifier), UINotificationType::Gift);
        notices.RemoveNotification(Path::OffersFreeNonConsumable(product->Id), UINotificationType::Generic);
    }
    if (AppManagers::LiveEvents().IsSelling(product->Id))
        RemoveCharacterNotification(identifier.Character, UINotificationType::Event);
}
void CharactersManager::AddCharacterNotification(const std::string& characterId, UINotificationType type,
                                                 Engine::DateTime expiration) {
    AppManagers::InGameNotifications().AddOrUpdateNotification(
        InGameNotificationsHelper::CharacterNotification(characterId), type, expiration, true);
}
// Builds the same path as AddCharacterNotification, so the same character ID and type are needed
// to find what was added there.
void CharactersManager::RemoveCharacterNotification(const std::string& characterId, UINotificationType type) {
    AppManagers::InGameNotifications().RemoveNotification(InGameNotificationsHelper::CharacterNotification(characterId),
                                                          type);
}

// What can be had

bool CharactersManager::IsSeasonHuntRewardCharacter(const std::string& id) const {
    return AppManagers::SeasonHunt().FindSeasonHuntCharacterReward(Identifier::FromID(id)) != nullptr;
}
bool CharactersManager::IsSeasonHuntRewardCharacter(const std::string& characterId, const std::string& outfitId) const {
    return AppManagers::SeasonHunt().FindSeasonHuntCharacterReward(Identifier(characterId, outfitId)) != nullptr;
}

// The first part of the result is the record's BundleID, not the character ID that was passed in.
// An unlisted character still gets an answer from game data with his default outfit, and an
// unknown one gives an empty identifier.
CharacterOutfitIdentifier CharactersManager::GetHuntCharacterBundle(const std::string& characterId) const {
    if (const Character entry = GetCharacter(characterId))
        return Identifier(entry->Data->BundleID, entry->GetLastSelectedOutfitOrDefault());
    auto* const character = CharacterRecords() ? CharacterRecords()->GetCharacter(characterId) : nullptr;
    return character ? Identifier(character->BundleID, character->GetDefaultOutfitId()) : Identifier();
}

// Tokens

/// The first outfit that he lacks and could have for such tokens.
static const Data::ProductData* NextFor(const AvailableCharacter& character, CurrencyType token,
                                        std::string* outfitId = nullptr) {
    // Outfits are tried in the order of the record, not by price, and whether the player can pay
    // is left to the caller.
    for (Data::OutfitData& outfit : character.Data->Outfits) {
        const Data::ProductData* const product = character.GetProduct(outfit.ID);
        if (!product || product->Cost.CurrencyType != token || character.IsOutfitOwned(outfit.ID))
            continue;
        if (outfitId)
            *outfitId = outfit.ID;
        return product;
    }
    return nullptr;
}

// Adds up full prices and doesn't subtract what is in the wallet. Missing outfits at 30 and 50
// beside an owned one at 20 give 80. Only listed characters count, and a currency that is no token
// gives 0.
int CharactersManager::GetRemainingRequiredTokens(CurrencyType token) const {
    int sum = 0;
    if (Currency::IsTokenType(token))
        for (const Character& character : _availableCharacters)
            for (Data::OutfitData& outfit : character->Data->Outfits) {
                const Data::ProductData* const product = character->GetProduct(outfit.ID);
                if (product && product->Cost.CurrencyType == token && !character->IsOutfitOwned(outfit.ID))
                    sum += product->Cost.Value;
            }
    return sum;
}
bool CharactersManager::AreAllRequiredTokensOwned() const {
    return std::ranges::all_of(TokenTypes,
                               [this](CurrencyType token) { return GetRemainingRequiredTokens(token) <= 0; });
}
// The first listed character with a missing outfit for this token wins, and target gets its price.
// If he isn't owned yet, the outfit is left empty to say that the character himself is next. With
// nothing left, target is 0 and the identifier empty.
CharacterOutfitIdentifier CharactersManager::GetNextTokenUnlockableOutfit(CurrencyType token, int& target) const {
    target = 0;
    if (Currency::IsTokenType(token))
        for (const Character& character : _availableCharacters) {
            std::string outfit;
            if (const Data::ProductData* const product = NextFor(*character, token, &outfit)) {
                target = product->Cost.Value;
                return Identifier(character->ID(), character->IsOwned() ? outfit : "");
            }
        }
    return {};
}
// Passes over what the player can't afford, so it may pick another than
// GetNextTokenUnlockableOutfit. With 40 tokens and next outfits at 50 and 30 on two characters, it
// buys the one at 30. The callback gets an empty identifier when nothing is bought.
void CharactersManager::TryUnlockTokenCharacter(CurrencyType token,
                                                std::function<void(const Identifier&)> onCharacterAdded) {
    const ProfileModel* const profile = ProfileManager::Current();
    if (profile && Currency::IsTokenType(token))
        for (const Character& character : _availableCharacters)
            if (const auto* const product = NextFor(*character, token);
                product && profile->Wallet.CanAfford(product->Cost))
                return AppManagers::Shop().TryPurchaseProduct(
                    product, [onCharacterAdded](const PurchaseEventData& result) {
                        onCharacterAdded(result.IsSuccess() && !result.Product->Items.empty()
                                             ? Identifier::FromID(result.Product->Items[0].ID)
                                             : Identifier());
                    });
    onCharacterAdded({});
}

// Special characters

static const Data::DefaultCharactersData* CharacterDefaults() {
    return CharacterRecords() ? CharacterRecords()->DefaultCharacters.get() : nullptr;
}
SpecialCharacterType CharactersManager::GetSpecialCharacterTypeFromCharacter(const std::string& id) const {
    const auto* const defaults = CharacterDefaults();
    // An empty ID has to be turned away first, or it would match a special character whose ID is
    // left empty in the data.
    if (!defaults || id.empty())
        return SpecialCharacterType::None;
    return id == defaults->FacebookLoginCharacterID ? SpecialCharacterType::FacebookLogin
           : id == defaults->FirstIAPCharacterID    ? SpecialCharacterType::FirstIAP
                                                    : SpecialCharacterType::None;
}
CharacterOutfitIdentifier CharactersManager::GetSpecialCharacterIdentifier(SpecialCharacterType type) const {
    const auto* const defaults = CharacterDefaults();
    if (!defaults || type != SpecialCharacterType::FacebookLogin || defaults->FacebookLoginCharacterID.empty())
        return {};
    // The records need no test of their own here, since CharacterDefaults gives null without them.
    auto* const character = CharacterRecords()->GetCharacter(defaults->FacebookLoginCharacterID);
    return character ? Identifier(character->ID, character->GetDefaultOutfitId()) : Identifier();
}
CharacterOutfitIdentifier CharactersManager::GiftForSigningIn() const {
    const ProfileModel* const profile = ProfileManager::Current();
    const Identifier gift = GetSpecialCharacterIdentifier(SpecialCharacterType::FacebookLogin);
    const bool isToBeHad = profile && profile->AllowsSocialRewards() && !gift.Character.empty() && !IsOwned(gift);
    return isToBeHad ? gift : Identifier();
}
// Returns an identifier only when this call granted the character. An empty one covers both a type
// without a character and one that he already owns.
CharacterOutfitIdentifier CharactersManager::TryGetSpecialCharacter(SpecialCharacterType type, RewardOrigin origin) {
    const Identifier special = GetSpecialCharacterIdentifier(type);
    if (special.Character.empty() || IsOwned(special))
        return {};
    AddCharacter(special, origin);
    return special;
}

}  // namespace QARVO::Dunrail::Meta
