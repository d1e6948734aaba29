/*
 * Keeps the mailbox button in step with the number of unread letters. It fetches the mail when
 * created and again after a profile merge, while MailUpdated leads to UpdateState, which shows or
 * hides the button. Subscriptions and fetches last until OnRemoved.
 */
#include "Screens/Mail/MailboxWidget.h"

#include "App/AppManagers.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Meta/LiveOps/MailBoxManager.h"
#include "Profile/ProfileManager.h"
#include "UI/Readouts/Breadcrumbs.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

void MailboxWidget::OnCreated() {
    // Subscribed before the first fetch, so that its update isn't missed.
    _mailUpdated = AppManagers::MailBox().MailUpdated.Subscribe({this, &MailboxWidget::UpdateState});
    _merged = AppManagers::Profiles().OnProfileMerged.Subscribe({this, [this](const auto&) {
                                                                     // Has to be set before Fetch, which is to bring the
                                                                     // letters of the merged profile.
                                                                     AppManagers::MailBox().NeedsRefresh = true;
                                                                     Fetch();
                                                                 }});
    // Shows what is known already, without waiting for the fetch.
    UpdateState();
    Fetch();
}
void MailboxWidget::Fetch() { Engine::Detach(AppManagers::MailBox().FetchMail(_cancellationToken.Token())); }
void MailboxWidget::OnRemoved() {
    _mailUpdated.End();
    _merged.End();
    // Cancels the token that each Fetch has handed on, since nobody awaits those detached tasks.
    _cancellationToken.Cancel();
}
void MailboxWidget::UpdateState() {
    const int unread = AppManagers::MailBox().UnreadCount();
    Object().SetActive(unread > 0);
    if (unread > 0)
        _notification->ShowNotification(Meta::UINotificationType::Generic, unread);
}

void Describe(Engine::TypeBuilder<MailboxWidget>& type) {
    type.Base<Engine::Component>().Field<&MailboxWidget::_notification>();
}
static const Engine::Described<MailboxWidget> mailboxWidgetDescription;

}  // namespace QARVO::Dunrail
