/*
 * Sends a typed code to the back end and turns the answer into rewards and events. Redeem waits
 * for the answer, then ends either in CodeDeclined with a status, or in CodeAccepted followed by
 * CodeRedeemed. The wallet's list of emptied mail also serves as the record of codes already used.
 */
#include "Meta/Economy/PromoCodesManager.h"

#include "App/AppManagers.h"
#include "Backend/Requests/AppServices.h"
#include "Engine/Platform/Exception.h"
#include "Engine/Text.h"
#include "Foundation/Logging/LogChannels.h"
#include "Meta/Economy/RewardsManager.h"
#include "Profile/ProfileManager.h"

namespace QARVO::Dunrail::Meta {

static const Core::Logging::Log& PromoCodesLog() {
    using enum Core::Logging::LogLevel;
    static const Core::Logging::Log log(
        Core::Logging::LogChannels::Engine("PromoCodesManager", Error | Warning | Info));
    return log;
}

Engine::Task<void> PromoCodesManager::Redeem(std::string code) {
    std::shared_ptr<PromoCodeRedeemResponse> response;
    try {
        response = co_await AppServices::Instance().PromoCodes.RedeemPromoCode(code);
    } catch (const std::exception& failure) {
        PromoCodesLog().Error(Engine::ToString(failure));
        // A failed request becomes a response like the others, so the branches below need no case
        // for it.
        response = std::make_shared<PromoCodeRedeemResponse>();
        response->StatusCode = HttpStatusCode::BadGateway;
    }
    // Fetched after the wait, so that no reference to a wallet is held across it.
    WalletModel& wallet = ProfileManager::Current()->Wallet;
    // " abc1 " and "ABC1" both become "code ABC1".
    const std::string opened = "code " + Engine::InCapitals(std::string(Engine::Trimmed(code)));  // however he typed it
    if (!response->IsSuccess) {
        PromoCodesLog().ErrorFormat(" Error redeeming the code. - Status Code: {0} - Error: {1}",
                                    static_cast<int>(response->StatusCode), response->RawResponse.value_or(""));
        CodeDeclined.Raise(static_cast<int>(response->StatusCode));
    } else if (!response->Attachments) {
        CodeDeclined.Raise(static_cast<int>(HttpStatusCode::BadRequest));
    } else if (wallet.HasEmptiedMail(opened)) {  // an answer may come twice, for the first one may get lost
        CodeDeclined.Raise(static_cast<int>(HttpStatusCode::Conflict));
    } else {
        // Recorded before the grant, so that whatever the grant or the events set off finds the
        // code used.
        wallet.AddEmptiedMail(opened);
        AppManagers::Rewards().AddRewardsToWallet(*response->Attachments, RewardOrigin::Promocodes);
        CodeAccepted.Raise(*response->Attachments);
        CodeRedeemed.Raise(code);
    }
}

}  // namespace QARVO::Dunrail::Meta
