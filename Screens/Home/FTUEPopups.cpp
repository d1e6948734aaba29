/*
 * Holds the pop-ups that introduce newcomers to parts of the game, and the screen for connecting
 * to Facebook. Each pop-up built on FTUEPopupBase reports its step when it is shown, and its
 * button first goes back and then does what is special to it: opens another view, or hands out a
 * gift. Those with a character load his outfit while they prepare to show and drop the loader when
 * they prepare to hide.
 */
#include "Screens/Home/FTUEPopups.h"

#include "Analytics/AnalyticsEventController.h"
#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "Backend/Accounts/AuthManager.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/SystemServices.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Economy/FreeStuffManager.h"
#include "Meta/Notices/InGameNotificationsHelper.h"
#include "Meta/Notices/InGameNotificationsManager.h"
#include "Presentation/Animation/AnimatorNames.h"
#include "Presentation/Character/CharacterOutfitLoader.h"
#include "Profile/ProfileManager.h"
#include "Screens/Rewards/RewardViewSystem.h"
#include "Screens/Settings/ConnectSocialProviderWidget.h"
#include "Screens/Shop/NotEnoughCurrencySystem.h"
#include "UI/Controls/Touches.h"
#include "UI/Log.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;
using Notices = Meta::InGameNotificationsHelper;

void SendFTUEStep(const Engine::Component& screen, const Engine::Ref<Meta::SendFTUEStepEvent>& step) {
    // The step set in content comes first, then one found from the screen's own object. If there
    // is neither, only the report is lost and the pop-up works as usual.
    if (const auto sender = step ? step : screen.Object().Find<Meta::SendFTUEStepEvent>())
        sender->SendAnalyticsEvent();
    else
        UiLog().Warning(" Missing reference for FTUEStepEvent. Analytics event will not be sent");
}

/// Skips the check for two requests in one frame: the pop-up has just gone back.
static void OpenAfterPopup(const Engine::Ref<ViewConfig>& view) {
    UIManager::Instance()->NavigationManager().QueueNavigation(view, true);
}

void FTUEPopupBase::Show() {
    Slice::Show();
    SendFTUEStep(*this, _ftueStepEvent);
}
// Derived pop-ups call this before anything else, so that the step back is meant for the pop-up
// and not for the view they queue after it.
void FTUEPopupBase::ButtonAction() { UIManager::Instance()->NavigationManager().GoBack(); }

void FTUECloudSave::ButtonAction() {
    FTUEPopupBase::ButtonAction();
    OpenAfterPopup(_cloudSaveView);
}
void FTUEConnectFBCollectCharacter::ButtonAction() {
    FTUEPopupBase::ButtonAction();
    OpenAfterPopup(_connectView);
}

// Pop-ups in which somebody stands

FTUECharacterPopup::FTUECharacterPopup() = default;
// Defined here, where CharacterOutfitLoader is a complete type: deleting the loader that
// _outfitLoader owns requires that.
FTUECharacterPopup::~FTUECharacterPopup() = default;

void FTUECharacterPopup::PrepareShow() {
    FTUEPopupBase::PrepareShow();
    // Hidden until the outfit has arrived, so that nobody sees the model without it or in the one
    // from last time. It stays hidden if the character is unknown, has no skins or gets no outfit;
    // the rest of the pop-up doesn't depend on it.
    _characterGraphics->Object().SetActive(false);
    const auto character = AppManagers::Characters().GetCharacter(CharacterId());
    if (!character || character->SkinCount() == 0)
        return;
    _outfitLoader = std::make_unique<CharacterOutfitLoader>();
    // Asks for the character's first skin. The callback uses this, so the request must not outlast
    // the pop-up; the loader is therefore kept as a member and not as a local.
    _outfitLoader->RequestCharacterOutfit(
        character->Data->BundleID, character->GetSkinId(0), OutfitVisualMode::Menu,
        [this](const Engine::Ref<OutfitBaseConfig>& outfit) {
            _characterGraphics->Object().SetActive(true);
            outfit->ApplyToCharacter(*_characterGraphics, true, true);
            _characterGraphics->Animator()->SetTrigger(CharacterAnimatorConstants::ParamTrigger_ScrollPose);
        },
        [] {});
}
void FTUECharacterPopup::PrepareHide() {
    FTUEPopupBase::PrepareHide();
    // A new loader is made at each PrepareShow, so nothing of this one is needed again.
    _outfitLoader.reset();
}

void FTUEFacebook::ButtonAction() {
    FTUEPopupBase::ButtonAction();
    // Asked when the button is pressed and not when the pop-up opens, as the player may have
    // connected in between.
    const bool isConnected = AppManagers::Auth().IsConnectedToProvider(Auth::Meta::AuthProvider::Facebook);
    OpenAfterPopup(isConnected ? _topRunView : _facebookView);
}

void FTUEHoverboardSlice::PrepareShow() {
    // Takes the number from the same constant as the gift in ButtonAction, so the button can't
    // promise another amount than the wallet gets.
    _buttonText->SetText(
        Engine::Format(LocalizationHelper::GetFtueText(FtueHoverboardsEntry, ButtonTextId), FreeHoverboardCount));
    FTUECharacterPopup::PrepareShow();
}
void FTUEHoverboardSlice::ButtonAction() {
    FTUEPopupBase::ButtonAction();
    // The gift is in the wallet before the currency screen for hoverboards opens.
    Meta::ProfileManager::Current()->Wallet.AddCurrency(Meta::CurrencyType::Hoverboards, FreeHoverboardCount,
                                                        Meta::RewardOrigin::Run);
    _notEnoughCurrencySystem->Show(Meta::CurrencyType::Hoverboards, {});
}
// Leaves without the gift. It has to name the base, because this class's own ButtonAction would
// add the hoverboards.
void FTUEHoverboardSlice::Close() { FTUEPopupBase::ButtonAction(); }

void FTUEMissionsSlice::ButtonAction() {
    FTUEPopupBase::ButtonAction();
    OpenAfterPopup(_missionsView);
}

void FTUETokenBox::PrepareShow() {
    FTUEPopupBase::PrepareShow();
    // Opening the pop-up is enough to clear the main notice. The one for the gift stays until the
    // box is really collected.
    AppManagers::InGameNotifications().ClearNotifications(Notices::FreeTokenBoxMain());
}
void FTUETokenBox::ButtonAction() {
    FTUEPopupBase::ButtonAction();
    Meta::FreeStuffManager& gifts = AppManagers::FreeStuff();
    // The box may have been collected since the pop-up opened. It has gone back by now in either
    // case, and here nothing is given and the notices are left as they are.
    if (gifts.HasCollectedFreeTokenBox())  // the shop gives it, too
        return;
    // Collecting happens in the argument, so the box is already booked when the view shows what
    // was in it.
    _rewardViewSystem->ShowRewardView(gifts.CollectFreeTokenBox(Meta::RewardOrigin::FTUE), RewardPlacement::Store, {},
                                      nullptr);
    AppManagers::InGameNotifications().ClearNotifications(Notices::FreeTokenBoxGift());
    // PrepareShow has cleared this one before; it is done again in case it has come back while the
    // pop-up was open.
    AppManagers::InGameNotifications().ClearNotifications(Notices::FreeTokenBoxMain());
}

void FacebookConnectSlice::PrepareShow() {
    // Built on Slice and not on FTUEPopupBase, so it reports no step when shown.
    Slice::PrepareShow();
    _connectFacebookWidget->RefreshState();
    // An empty character means that signing in brings no gift, and then the text must not promise
    // one.
    const bool pays = !AppManagers::Characters().GiftForSigningIn().Character.empty();
    _descriptionText->SetText(LocalizationHelper::GetString(pays ? DescriptionKey : DescriptionNoRewardKey));
    // Lasts from here until Hide. The number of the link is ignored: each link is simply opened.
    _clicks = _clickLink->OnLinkClicked.Subscribe({this, [](std::string link, int) { Engine::OpenLink(link); }});
}
void FacebookConnectSlice::Hide() {
    Slice::Hide();
    _clicks.End();
}

void Describe(Engine::TypeBuilder<FTUEPopupBase>& type) {
    type.Base<Slice>()
        .Field<&FTUEPopupBase::_ftueStepEvent>(Engine::MayBeNone())
        .Operation("ButtonAction", &FTUEPopupBase::ButtonAction);
}
void Describe(Engine::TypeBuilder<FTUECloudSave>& type) {
    type.Base<FTUEPopupBase>().Field<&FTUECloudSave::_cloudSaveView>();
}
void Describe(Engine::TypeBuilder<FTUEConnectFBCollectCharacter>& type) {
    type.Base<FTUEPopupBase>().Field<&FTUEConnectFBCollectCharacter::_connectView>();
}
void Describe(Engine::TypeBuilder<FTUECharacterPopup>& type) {
    type.Base<FTUEPopupBase>().Field<&FTUECharacterPopup::_characterGraphics>();
}
void Describe(Engine::TypeBuilder<FTUEFacebook>& type) {
    type.Base<FTUECharacterPopup>().Field<&FTUEFacebook::_facebookView>().Field<&FTUEFacebook::_topRunView>();
}
void Describe(Engine::TypeBuilder<FTUEHoverboardSlice>& type) {
    type.Base<FTUECharacterPopup>()
        .Field<&FTUEHoverboardSlice::_buttonText>()
        .Field<&FTUEHoverboardSlice::_notEnoughCurrencySystem>()
        .Operation("Close", &FTUEHoverboardSlice::Close);
}
void Describe(Engine::TypeBuilder<FTUEMissionsSlice>& type) {
    type.Base<FTUECharacterPopup>().Field<&FTUEMissionsSlice::_missionsView>();
}
void Describe(Engine::TypeBuilder<FTUETokenBox>& type) {
    type.Base<FTUEPopupBase>().Field<&FTUETokenBox::_rewardViewSystem>();
}
void Describe(Engine::TypeBuilder<FacebookConnectSlice>& type) {
    using Self = FacebookConnectSlice;
    type.Base<Slice>()
        .Field<&Self::_connectFacebookWidget>()
        .Field<&Self::_descriptionText>()
        .Field<&Self::_clickLink>();
}
// As with the other descriptions, it is the construction at program start that counts; a new
// pop-up needs its own line here besides its Describe.
static const Engine::Described<FTUEPopupBase> ftuePopupBase;
static const Engine::Described<FTUECloudSave> ftueCloudSave;
static const Engine::Described<FTUEConnectFBCollectCharacter> ftueConnectFBCollectCharacter;
static const Engine::Described<FTUECharacterPopup> ftueCharacterPopup;
static const Engine::Described<FTUEFacebook> ftueFacebook;
static const Engine::Described<FTUEHoverboardSlice> ftueHoverboardSlice;
static const Engine::Described<FTUEMissionsSlice> ftueMissionsSlice;
static const Engine::Described<FTUETokenBox> ftueTokenBox;
static const Engine::Described<FacebookConnectSlice> facebookConnectSlice;

}  // namespace QARVO::Dunrail
