/*
 * Shows the unread letters one at a time. OpenMail fills the sheet with the next letter, and the
 * buttons all end in Settle, which starts TakeAll as a detached task. TakeAll claims the gifts,
 * marks the letter as read and then calls GoOn, which opens the next letter or leaves the screen.
 * _currentMail is the letter on show, _isSettling keeps a second task from starting meanwhile, and
 * _autoNext tells a late task whether the screen is still up.
 */
#include "Screens/Mail/MailboxSlice.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationManager.h"
#include "Engine/Platform/SystemServices.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Layout.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Events/EventChannel.h"
#include "Meta/LiveOps/MailBoxManager.h"
#include "Screens/Rewards/RewardItemWidget.h"
#include "Screens/Rewards/RewardViewSystem.h"
#include "UI/Looks/ImageLoader.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

static constexpr float HighestSheet = 1640.0f, HighestPicture = 600.0f;  // so that the words below it are seen, too

// The integer division gives the whole factor: 300 x 200 grows by 1024 / 300 = 3 to 900 x 600, and
// 700 x 500 keeps its size. Larger pictures shrink by a fraction: 2048 x 1024 becomes 1024 x 512.
std::optional<Engine::Vec2> MailPictureSize(int width, int height) {
    constexpr int largest = 1024;
    if (width < 1 || height < 1)
        return {};
    const Engine::Vec2 size{static_cast<float>(width), static_cast<float>(height)};
    const int larger = std::max(width, height);
    return size * (larger <= largest ? static_cast<float>(largest / larger)
                                     : static_cast<float>(largest) / static_cast<float>(larger));
}

void MailboxSlice::PrepareShow() {
    Slice::PrepareShow();
    // 0 means not measured yet. Measuring again later could take the height that a picture has
    // stretched the sheet to.
    if (_plainHeight == 0.0f)
        _plainHeight = _sheet->Size().y;
    _autoNext = true;
    _autoClose = !OpenMail();
}
void MailboxSlice::UpdateSlice() {
    Slice::UpdateSlice();
    NavigationManager& navigation = UIManager::Instance()->NavigationManager();
    // PrepareShow only notes that there is no letter; going back has to wait until the navigation
    // is ready. The flag is cleared first, so this happens once.
    if (_autoClose && navigation.IsReadyForNavigation()) {
        _autoClose = false;
        navigation.GoBack();
    }
}
void MailboxSlice::PrepareHide() {
    Slice::PrepareHide();
    // A TakeAll that ends after this must neither open a letter nor go back from whatever screen
    // is up by then.
    _autoNext = false;
}

// One letter

bool MailboxSlice::OpenMail() {
    if (!AppManagers::MailBox().TryGetUnreadMail(_currentMail))
        return false;
    // The widgets are reused from letter to letter, so everything optional is hidden here and the
    // sheet gets its plain height back before this letter switches on what it needs.
    for (const auto& part : {_attachmentGroup, _claimButton, _acceptButton, _openLinkButton, _closeButton})
        part->SetActive(false);
    _dynamicImageContainer->Object().SetActive(false);
    _sheet->SetSize(Engine::Axis::Vertical, _plainHeight);
    for (const auto& attachment : _createdAttachments)
        Engine::Destroy(attachment);
    _createdAttachments.clear();

    // A letter may bring a localization key or plain text; what isn't found as a key is shown as
    // it is.
    const auto text = [](const std::string& keyOrText) {
        return AppManagers::Localization().GetOrDefault(keyOrText, keyOrText);
    };
    _headerText->SetText(text(_currentMail->Header));
    _bodyText->SetText(text(_currentMail->Body));
    if (_currentMail->HasAttachments())
        ShowAttachments();
    if (_currentMail->HasImageReferences())
        ShowPicture();
    const bool hasLink = _currentMail->HasLink();
    // Gifts alone leave the claim button, a link alone leaves the link and close buttons, both
    // together leave all three, and a plain letter has just the accept button.
    _openLinkButton->SetActive(hasLink);
    _closeButton->SetActive(hasLink);
    _acceptButton->SetActive(!hasLink && !_currentMail->HasAttachments());  // it would take them, too
    if (hasLink)
        _openLinkText->SetText(text(_currentMail->LinkLabel));
    return true;
}
void MailboxSlice::ShowAttachments() {
    _attachmentGroup->SetActive(true);
    _claimButton->SetActive(true);
    for (const auto& reward : _currentMail->Attachments) {
        RewardItemWidget& item = Engine::Copy(*_attachment, &_attachmentGroup->GetTransform());
        item.Object().SetActive(true);
        item.SetRenderElements(_3dModelCamera, _3dModelRoot);
        item.SetData(reward, false, true);
        // Kept so that the next OpenMail can destroy the copies; the template itself never gets
        // into this list.
        _createdAttachments.emplace_back(item.Object());
    }
}
void MailboxSlice::ShowPicture() {
    const auto& picture = _currentMail->ImageReferences.front();
    auto size = MailPictureSize(picture.Width, picture.Height);
    if (!size)
        return;
    // Shrinks to fit the width of the text and the highest picture, and never enlarges. 1024 x 512
    // over a text 800 wide is scaled by 0.78 to 800 x 400, which makes a sheet of 1000 grow to
    // 1400.
    const float widest = _bodyText->GetTransform().Rectangle()->Size().x;
    *size = *size * std::min({1.0f, widest / size->x, HighestPicture / size->y});
    _sheet->SetSize(Engine::Axis::Vertical, std::min(_plainHeight + size->y, HighestSheet));
    _dynamicImageContainer->Object().SetActive(true);
    // Read, changed and written back, so that the other layout values stay as they are.
    Engine::LayoutValues values = _dynamicImageContainer->Values();
    values.preferredWidth = size->x;
    values.preferredHeight = size->y;
    _dynamicImageContainer->SetValues(values);
    _dynamicImage->RequestExternal(picture.URL);
}
void MailboxSlice::HandleOpenLink() {
    if (_currentMail && _currentMail->HasLink())
        Engine::OpenLink(_currentMail->Link);
    // Following the link settles the letter as well, gifts included.
    Settle();
}

// Reading a letter

namespace {
/// Shows that the game is busy, for as long as it lives.
class BusyOverlay {
public:
    explicit BusyOverlay(Engine::Ref<Common::EventChannelBool> channel) : _channel(std::move(channel)) {
        _channel->Raise(true);
    }
    // A copy would raise false a second time, while the first one is still busy.
    BusyOverlay(const BusyOverlay&) = delete;
    ~BusyOverlay() {
        if (_channel)
            _channel->Raise(false);
    }

private:
    Engine::Ref<Common::EventChannelBool> _channel;
};
}  // namespace

void MailboxSlice::Settle() {
    // Without a letter the exchange isn't reached, so the flag can't get stuck. A second tap finds
    // it set and starts nothing.
    if (_currentMail && !std::exchange(_isSettling, true))
        Engine::Detach(TakeAll(this, _currentMail, _rewardViewSystem, _updateThinkingOverlay));
}
/// The back key closes the screen meanwhile, too. So this goes on without it: the player gets and sees what he was
/// sent, and the overlay goes in any case.
Engine::Task<void> MailboxSlice::TakeAll(Engine::Ref<MailboxSlice> screen, MailPtr mail,
                                         Engine::Ref<RewardViewSystem> rewardViews,
                                         Engine::Ref<Common::EventChannelBool> busyOverlay) {
    // The task works on its own parameters, as the screen may be gone after any co_await. The
    // shared pointer keeps the letter alive, too. Empty rewards mean that nothing was claimed.
    std::optional<Rewards> rewards;
    std::exception_ptr failure;
    try {
        // Lives in the try block alone, so the overlay is gone before the next letter or the
        // rewards appear, and also when a call throws.
        const BusyOverlay busy(busyOverlay);
        if (mail->HasAttachments())  // a letter that has been read is gone, and its gifts with it
            rewards = co_await AppManagers::MailBox().ClaimMail(mail);
        // A letter whose gifts didn't arrive stays unread, and the screen stays on it.
        if (rewards || !mail->HasAttachments())
            co_await AppManagers::MailBox().MarkRead(mail);
    } catch (...) {
        // Held back, so that the screen is released and gifts already claimed are shown even if
        // MarkRead has failed.
        failure = std::current_exception();
    }
    if (screen) {
        // Reset after a failure, too, so the player can tap again.
        screen->_isSettling = false;
        if (rewards || !mail->HasAttachments())
            screen->GoOn();
    }
    if (rewards)
        rewardViews->ShowMultipleRewardViews(*rewards, RewardPlacement::Default, {}, {});
    if (failure)
        std::rethrow_exception(failure);
}
// The order of the test matters: once the screen is hidden, OpenMail isn't called and _currentMail
// stays.
void MailboxSlice::GoOn() {
    if (_autoNext && !OpenMail())
        UIManager::Instance()->NavigationManager().GoBack();
}

void Describe(Engine::TypeBuilder<MailboxSlice>& type) {
    using Self = MailboxSlice;
    type.Base<Slice>()
        .Field<&Self::_rewardViewSystem>()
        .Field<&Self::_updateThinkingOverlay>()
        .Field<&Self::_sheet>()
        .Field<&Self::_headerText>()
        .Field<&Self::_bodyText>()
        .Field<&Self::_openLinkText>()
        .Field<&Self::_attachmentGroup>()
        .Field<&Self::_attachment>()
        .Field<&Self::_3dModelRoot>()
        .Field<&Self::_3dModelCamera>()
        .Field<&Self::_dynamicImage>()
        .Field<&Self::_dynamicImageContainer>()
        .Field<&Self::_acceptButton>()
        .Field<&Self::_claimButton>()
        .Field<&Self::_openLinkButton>()
        .Field<&Self::_closeButton>()
        .Operation("HandleAcceptClick", &Self::HandleAcceptClick)
        .Operation("HandleClaimClick", &Self::HandleClaimClick)
        .Operation("HandleOpenLink", &Self::HandleOpenLink)
        .Operation("HandleCloseClick", &Self::HandleCloseClick);
}
static const Engine::Described<MailboxSlice> mailboxSliceDescription;

}  // namespace QARVO::Dunrail
