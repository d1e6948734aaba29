/*
 * Shows the characters of the current hunt as a row around the active one and lets the player skip
 * ahead for keys or by watching an ad. Each shown character borrows one model and one render image
 * from two queues of free ones, and gives them back once its position is Past. A skip moves
 * everybody one position down, frees the places of those who fell out and loads a new Future
 * character into one of them. The buttons are then refreshed from the positions. The camera and
 * models root have to be set before the data, because SetData builds the whole row.
 */
#include "Screens/Events/WordyWeekendPanel.h"

#include "Ads/AdPlacementsManager.h"
#include "App/AppManagers.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Goals/CharacterHuntManager.h"
#include "Presentation/Character/CharacterGraphics.h"
#include "Profile/ProfileManager.h"
#include "Screens/Ads/AdsButtonWidget.h"
#include "Screens/Collection/CharacterActionButtonWidget.h"
#include "Screens/Models/MenuCharacter.h"
#include "Screens/Season/WordHunt.h"
#include "Screens/Shop/NotEnoughCurrencySystem.h"
#include "Screens/Shop/PriceDisplay.h"
#include "UI/Looks/RenderImage.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Meta::AppManagers;

// One character of the row

void HuntCharacterInfo::SetPosition(HuntCharacterPosition position) {
    _position = position;
    if (const auto animator = RenderImage->Object().Find<Engine::Animator>())
        animator->SetInt("Position", static_cast<int>(position));
    // The active character alone is animated, while the others hold still. This runs at every
    // change of position, so a character starts moving when it becomes active.
    if (position == HuntCharacterPosition::Active)
        MenuCharacter->CharacterGraphics()->UnpauseAnimator();
    else
        MenuCharacter->CharacterGraphics()->PauseAnimator();
}
void HuntCharacterInfo::Load(const std::string& bundle, const std::string& outfit) {
    // If the load fails, the character becomes Past. At then no longer finds it in its former
    // position, and its model and image return to the queues the next time PrepareFutureCharacter
    // runs.
    _loader.RequestCharacterOutfit(
        bundle, outfit, OutfitVisualMode::Menu, [this](const Engine::Ref<OutfitBaseConfig>& config) { Show(config); },
        [this] { SetPosition(HuntCharacterPosition::Past); });  // which frees its place
}
void HuntCharacterInfo::Show(const Engine::Ref<OutfitBaseConfig>& outfit) {
    static constexpr const char* triggers[] = {"Past", "Previous", "Active", "Next", "Future"};
    RenderImage->SetEnabled(true);
    RenderImage->SetTarget(MenuCharacter->Object());
    // The position is read when the load ends, not when it was requested, since a skip may have
    // moved the character meanwhile. Adding 2 turns the values -2 to 2 into indices 0 to 4: for
    // example, 0 gives triggers[2], "Active", and -1 gives "Previous".
    if (const auto animator = RenderImage->Object().Find<Engine::Animator>())
        animator->SetTrigger(triggers[static_cast<int>(_position) + 2]);
    MenuCharacter->Object().SetActive(true);
    MenuCharacter->SetVisible(true);
    MenuCharacter->ShowOutfitDefault(Engine::Ref<ICharacterOutfitConfig>(outfit), true);
    RenderImage->SetDirty();
}

// The row

void WordyWeekendPanel::SetData(const std::string& eventId) {
    DailyEventPanel::SetData(eventId);
    DisplayCharacterHunt();
}
void WordyWeekendPanel::SetRenderElements(const Engine::Ref<Engine::Camera>& renderCamera,
                                          const Engine::Ref<Engine::Transform>& modelsRoot) {
    DailyEventPanel::SetRenderElements(renderCamera, modelsRoot);
    for (const auto& image : _characterRenderImages)
        image->SetCamera(renderCamera);
    _modelsRoot = modelsRoot;
}
void WordyWeekendPanel::Cleanup() {
    DailyEventPanel::Cleanup();
    DismissAdsButton();
    // Pending loads would call back into these infos, so they are stopped together with the
    // panel's work.
    for (const Info& info : _huntCharactersInfo)
        info->CancelLoading();
}
void WordyWeekendPanel::OnRemoved() {
    Cleanup();
    // The holder was moved under the models root and doesn't end with this panel, so it is
    // destroyed by hand.
    Engine::Destroy(_moved);
}

void WordyWeekendPanel::DisplayCharacterHunt() {
    using Position = HuntCharacterPosition;
    _characterHuntDisplay->SetActive(true);
    Meta::CharacterHuntManager& hunt = AppManagers::CharacterHunt();
    // The set of characters is read right after this, so the hunt is brought up to date first.
    hunt.Refresh();
    const std::vector<std::string>& names = hunt.GetCharacterSet();
    if (names.empty())
        return;
    if (_modelsRoot && !_huntCharacters.empty()) {
        // The parent of the first character is taken as the holder of the whole row, and one move
        // brings along all that stand in it.
        Engine::Transform* const holder = _huntCharacters.front()->GetTransform().Parent();
        holder->SetParent(_modelsRoot.Get(), false);
        _moved = holder->Object();
    }
    // The old infos go before the queues are filled again. Otherwise a model or image could belong
    // to an old info and a new one at once.
    _huntCharactersInfo.clear();
    _freeRenderImages.assign(_characterRenderImages.begin(), _characterRenderImages.end());
    _freeMenuCharacters.assign(_huntCharacters.begin(), _huntCharacters.end());
    for (const auto& image : _characterRenderImages)
        image->SetEnabled(false);  // until there is somebody on it

    const auto last = static_cast<int>(names.size()) - 1;
    // The stored index can lie past the end. With 5 names last is 4, so an index of 5 becomes 4:
    // the last character stays active and nobody is next.
    const int now = std::clamp(Meta::ProfileManager::Current()->CharacterHunt.CurrentWordIndex, 0, last);
    const auto name = [&names](int index) { return names[index]; };
    // This order decides who gets a place when models or images are scarce, as each call takes one
    // from the front. With 5 names and now at 2, the calls are for 1, 3 and 2, and then 4 as
    // Future.
    if (now > 0)
        PrepareCharacter(name(now - 1), Position::Previous);
    if (now < last)
        PrepareCharacter(name(now + 1), Position::Next);
    PrepareCharacter(name(now), Position::Active);
    PrepareFutureCharacter();
    InitializeAdsButton();
    RefreshCharacterHuntElements();
}
void WordyWeekendPanel::PrepareCharacter(const std::string& characterId, HuntCharacterPosition position) {
    // Each character needs one of both, and without them it is left out silently. At then returns
    // null for its position, which the buttons have to cope with.
    if (_freeMenuCharacters.empty() || _freeRenderImages.empty())
        return;
    auto info = std::make_unique<HuntCharacterInfo>();
    info->CharacterId = characterId;
    info->MenuCharacter = _freeMenuCharacters.front();
    info->RenderImage = _freeRenderImages.front();
    _freeMenuCharacters.pop_front();
    _freeRenderImages.pop_front();
    info->RenderImage->Object().SetActive(true);
    // Needs the model and image assigned above, and comes before Load because both outcomes of a
    // load work with the position.
    info->SetPosition(position);
    const auto look = AppManagers::Characters().GetHuntCharacterBundle(characterId);
    info->Load(look.Character, look.Outfit);
    // The load's callbacks hold the address of the info. The vector stores pointers, so growing or
    // erasing moves those and leaves the infos where they are.
    _huntCharactersInfo.push_back(std::move(info));
}
void WordyWeekendPanel::PrepareFutureCharacter() {
    const Meta::CharacterHuntModel& model = Meta::ProfileManager::Current()->CharacterHunt;
    const Meta::WordHuntModel letters(model);
    _characterHuntState->SetData(&letters, AppManagers::CharacterHunt().CharacterHuntInstance);
    // Places are freed before the new character is prepared below, as the queues may be empty
    // until then. They go to the back of the queues, so those that have been free longest are used
    // first.
    std::erase_if(_huntCharactersInfo, [this](const Info& info) {
        if (info->Position() != HuntCharacterPosition::Past)
            return false;
        info->RenderImage->SetEnabled(false);
        _freeMenuCharacters.push_back(info->MenuCharacter);
        _freeRenderImages.push_back(info->RenderImage);
        return true;
    });
    const std::vector<std::string>& names = AppManagers::CharacterHunt().GetCharacterSet();
    // Future stands two after the current one. With 5 names, an index of 2 gives 4 and fills the
    // place, while 3 gives 5 and leaves it empty.
    const auto future = static_cast<std::size_t>(model.CurrentWordIndex + 2);
    if (future < names.size())
        PrepareCharacter(names[future], HuntCharacterPosition::Future);
}
const HuntCharacterInfo* WordyWeekendPanel::At(HuntCharacterPosition position) const {
    // The projection is invoked on a unique_ptr, which it dereferences by itself. A character
    // whose load failed counts as Past here.
    const auto found = std::ranges::find(_huntCharactersInfo, position, &HuntCharacterInfo::Position);
    return found == _huntCharactersInfo.end() ? nullptr : found->get();
}

void WordyWeekendPanel::RefreshCharacterHuntElements() {
    if (_previousCompletedCheck)
        _previousCompletedCheck->SetActive(
            Meta::ProfileManager::Current()->CharacterHunt.HasCompletedPreviousCharacter);
    PrepareCharacterHuntSkip();
    UpdateHuntButton();
}
void WordyWeekendPanel::UpdateHuntButton() {
    const HuntCharacterInfo* const active = At(HuntCharacterPosition::Active);
    const auto character = active ? AppManagers::Characters().GetCharacter(active->CharacterId) : nullptr;
    // The button is hidden both when no one is active in the row and when the active id belongs to
    // no known character.
    _characterButton->Object().SetActive(character != nullptr);
    if (!character)
        return;
    _characterButton->Initialize(character);
    _characterButton->SetSelectedSkin(character->GetLastSelectedOutfitOrDefault());
}

// Skipping

void WordyWeekendPanel::PrepareCharacterHuntSkip() {
    // Skipping needs somebody to move up. The group is therefore hidden at the last character, and
    // also when the next one found no place or failed to load.
    const bool hasNext = At(HuntCharacterPosition::Next) != nullptr;
    _characterSkipGroup->SetActive(hasNext);
    if (!hasNext)
        return;
    _characterSkipPriceDisplay->SetPrice(AppManagers::CharacterHunt().GetCharacterHuntSkipCost(), false);
    UpdateSkipButtons();
}
void WordyWeekendPanel::UpdateSkipButtons() {
    const Meta::AdPlacementOptionsId id = Meta::AdPlacementOptionsId::SkipCharacterID;
    const Meta::AdPlacementsManager& placements = AppManagers::AdPlacements();
    const HuntCharacterInfo* const active = At(HuntCharacterPosition::Active);
    // The film is offered if an ad is there, its placement exists and isn't capped, and the active
    // character is available. If one of these fails, the keys take its place, so exactly one of
    // the two is visible.
    const bool isForFilm = _isAdAvailable && placements.GetAdPlacement(id) && !placements.IsRewardedAdCapped(id) &&
                           active && AppManagers::Characters().IsAvailable(active->CharacterId);
    _characterSkipAds->SetActive(isForFilm);
    _characterSkipKeys->SetActive(!isForFilm);
}
void WordyWeekendPanel::InitializeAdsButton() {
    auto* const placement = AppManagers::AdPlacements().GetAdPlacement(Meta::AdPlacementOptionsId::SkipCharacterID);
    if (!placement)
        return;
    // Runs again after each film, so the former subscriptions are dropped first. Otherwise one
    // film could count as several skips.
    _film.clear();
    _film.push_back(_characterSkipAdsButton->OnWatchedAdSuccess.Subscribe({this, [this] { HandleAdEnded(true); }}));
    _film.push_back(_characterSkipAdsButton->OnWatchedAdFailure.Subscribe({this, [this] { HandleAdEnded(false); }}));
    _film.push_back(_characterSkipAdsButton->OnAdRequestFailure.Subscribe({this, [this] {
                                                                               _isAdAvailable = false;
                                                                               UpdateSkipButtons();
                                                                           }}));
    // Comes after the subscriptions, so that a request that fails at once is still heard.
    _characterSkipAdsButton->Initialize(placement, Ads::Services::RequestType::Single);
}
void WordyWeekendPanel::HandleAdEnded(bool wasWatched) {
    DismissAdsButton();
    // The hunt may have ended while the film was running, and then there is nothing to skip.
    if (wasWatched && AppManagers::CharacterHunt().IsHappening())
        SkipCharacterHunt();
    // Whatever the outcome, the button is set up anew for the next film.
    InitializeAdsButton();
    UpdateSkipButtons();
}
void WordyWeekendPanel::SkipCharacterHuntKeys() {
    if (!AppManagers::CharacterHunt().IsHappening())
        return;
    Meta::WalletModel& wallet = Meta::ProfileManager::Current()->Wallet;
    const Meta::Currency cost = AppManagers::CharacterHunt().GetCharacterHuntSkipCost();
    if (wallet.CanAfford(cost)) {
        wallet.RemoveCurrency(cost);
        return SkipCharacterHunt();
    }
    _notEnoughCurrencySystem->Show(cost.CurrencyType, wallet.GetMissingCurrency(cost).Value,
                                   [self = Engine::Ref(this), system = _notEnoughCurrencySystem](bool hasEnough) {
                                       system->Dismiss(true);
                                       if (self && hasEnough)
                                           self->SkipCharacterHuntKeys();
                                   });
}
void WordyWeekendPanel::SkipCharacterHunt() {
    // Hidden while the row changes, and shown again by RefreshCharacterHuntElements if there is
    // still a next character.
    _characterSkipGroup->SetActive(false);
    AppManagers::CharacterHunt().CharacterHuntCharacterSkipped();
    // Each position drops by one: Future becomes Next, Next becomes Active, Active becomes
    // Previous and Previous becomes Past. Those already Past are left out, since one less would
    // fall outside the triggers that Show picks from.
    for (const Info& info : _huntCharactersInfo)
        if (info->Position() != HuntCharacterPosition::Past)
            info->SetPosition(static_cast<HuntCharacterPosition>(static_cast<int>(info->Position()) - 1));
    // Follows the shift, because the character that has just become Past gives up the place that
    // the new Future one needs. The buttons come last, as they read the finished row.
    PrepareFutureCharacter();
    RefreshCharacterHuntElements();
}

void Describe(Engine::TypeBuilder<WordyWeekendPanel>& type) {
    using Self = WordyWeekendPanel;
    // Beside the fields, the skip for keys is exposed under a name, so that it can be reached
    // without a call in this code.
    type.Base<DailyEventPanel>()
        .Field<&Self::_characterHuntDisplay>()
        .Field<&Self::_characterHuntState>()
        .Field<&Self::_characterSkipGroup>()
        .Field<&Self::_characterSkipKeys>()
        .Field<&Self::_characterSkipPriceDisplay>()
        .Field<&Self::_characterSkipAds>()
        .Field<&Self::_characterSkipAdsButton>()
        .Field<&Self::_characterRenderImages>()
        .Field<&Self::_previousCompletedCheck>(Engine::MayBeNone())
        .Field<&Self::_huntCharacters>()
        .Field<&Self::_characterButton>()
        .Field<&Self::_notEnoughCurrencySystem>()
        .Operation("SkipCharacterHuntKeys", &Self::SkipCharacterHuntKeys);
}
static const Engine::Described<WordyWeekendPanel> wordyWeekendPanel;

}  // namespace QARVO::Dunrail
