/*
 * Fetches the player's mail, marks it as read and claims its attachments, with Mailbox as the
 * shared list. FetchMail rebuilds that list and is held back by a cooldown, which MarkRead lifts
 * when the back end refuses. ClaimMail notes the mail's ID in the wallet, and FetchMail uses these
 * IDs to strip attachments from mail already emptied.
 */
#include "Meta/LiveOps/MailBoxManager.h"

#include "Analytics/AnalyticsManager.h"
#include "Analytics/Events/MailReadEvent.h"
#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Backend/Requests/AppServices.h"
#include "Engine/Platform/Exception.h"
#include "Foundation/Logging/LogChannels.h"
#include "Meta/Economy/RewardsManager.h"
#include "Profile/ProfileManager.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

static constexpr double FetchCooldownMinutes = 5.0;

static const Core::Logging::Log& MailBoxLog() {
    static const Core::Logging::Log log(
        Core::Logging::LogChannels::Engine("MailBoxManager", Core::Logging::LogLevel::Error));
    return log;
}

// Reads through each pointer, which is why FetchMail leaves nulls out of the list.
int MailBoxManager::UnreadCount() const { return static_cast<int>(std::ranges::count(Mailbox, false, &Mail::IsRead)); }
bool MailBoxManager::TryGetUnreadMail(MailPtr& mail) const {
    const auto unread = std::ranges::find(Mailbox, false, &Mail::IsRead);
    mail = unread == Mailbox.end() ? nullptr : *unread;
    return mail != nullptr;
}

Engine::Task<void> MailBoxManager::FetchMail(Engine::CancellationToken cancellation) {
    const Engine::DateTime now = AppCore::ClientTime();
    // After a fetch at 12:00 a call at 12:04 ends here, and one at 12:05 goes through.
    if (now < _lastFetch.AddMinutes(FetchCooldownMinutes) && !NeedsRefresh)
        co_return;
    // Set before the request, so that a second call during the wait is held back, too.
    _lastFetch = now;
    try {
        const auto response = co_await AppServices::Instance().MailBox.GetMail(cancellation);
        // Comes before the list is touched: a cancelled fetch keeps the old mail and goes to the
        // handler below.
        cancellation.ThrowIfCancelled();
        Mailbox.clear();
        NeedsRefresh = false;
        if (response->IsSuccess)
            std::ranges::remove_copy(response->Mailbox, std::back_inserter(Mailbox), nullptr);
        else
            MailBoxLog().ErrorFormat(" Error fetching mail. Status Code: {0}", static_cast<int>(response->StatusCode));
        for (const MailPtr& mail : Mailbox)
            if (ProfileManager::Current()->Wallet.HasEmptiedMail(mail->ID))
                mail->Attachments.clear();
    } catch (const std::exception&) {
        _lastFetch = {};  // the next one need not wait
        co_return;
    }
    OnMailUpdated();
}

Engine::Task<void> MailBoxManager::MarkRead(MailPtr mail) {
    const auto response = co_await AppServices::Instance().MailBox.ReadMail(MailRequest(*mail));
    if (!response->IsSuccess) {
        // Without this the fetch would end at once if the cooldown still runs.
        NeedsRefresh = true;
        co_await FetchMail({});
        co_return;
    }
    AppManagers::Analytics().LogEvent(MailReadEvent().Configure(*mail));
    std::erase_if(Mailbox, [&](const MailPtr& other) { return other->ID == mail->ID; });  // it may have come anew
    OnMailUpdated();
}

Engine::Task<std::optional<std::vector<Data::RewardItemData>>> MailBoxManager::ClaimMail(MailPtr mail) {
    const auto response = co_await AppServices::Instance().MailBox.ClaimMail(MailRequest(*mail));
    if (response->IsSuccess && !response->Attachments.empty()) {
        WalletModel& wallet = ProfileManager::Current()->Wallet;
        // Tested after the answer, with no suspension before the ID is added: of two claims under
        // way at once, only the first gives rewards.
        if (wallet.HasEmptiedMail(mail->ID)) {  // by an earlier tap, or on another device
            mail->Attachments.clear();
            co_return std::nullopt;
        }
        wallet.AddEmptiedMail(mail->ID);
        AppManagers::Rewards().AddRewardsToWallet(response->Attachments, RewardOrigin::Mailbox);
        co_return response->Attachments;
    }
    MailBoxLog().ErrorFormat(" Error claiming mail. Status Code: {0}", static_cast<int>(response->StatusCode));
    co_return std::nullopt;
}

}  // namespace QARVO::Dunrail::Meta
