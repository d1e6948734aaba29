#pragma once

#include "Backend/Requests/Mail.h"
#include "Engine/Event.h"
#include "Engine/Task.h"

#include <memory>
#include <optional>
#include <string>

namespace QARVO::Dunrail::Meta {

/// The letters to the player that the back end keeps for him.
///
/// One that can't be marked as read comes again, and so does the answer to a claim. So the wallet knows which ones he
/// has emptied: no gift is given twice.
class MailBoxManager {
public:
    using MailPtr = std::shared_ptr<Mail>;

    Engine::Signal<> MailUpdated;
    std::vector<MailPtr> Mailbox;
    bool NeedsRefresh = false;  // the next fetch doesn't wait until five minutes have passed

    int UnreadCount() const;
    bool TryGetUnreadMail(MailPtr& mail) const;  // the first one

    Engine::Task<void> FetchMail(Engine::CancellationToken cancellation);  // never fails
    Engine::Task<void> MarkRead(MailPtr mail);                             // then it is gone
    Engine::Task<std::optional<std::vector<Data::RewardItemData>>> ClaimMail(MailPtr mail);
    void OnMailUpdated() { MailUpdated.Raise(); }

private:
    Engine::DateTime _lastFetch;
};

}  // namespace QARVO::Dunrail::Meta
