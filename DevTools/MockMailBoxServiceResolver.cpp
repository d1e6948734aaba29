/*
 * Answers two mail requests with canned, successful replies. The constructor registers one
 * function per HTTP method and path; both build their reply through Success and put the same Gift
 * in it, so what the letter promises is what a claim returns.
 */
#include "DevTools/MockMailBoxServiceResolver.h"

#include "Backend/Requests/AppServices.h"
#include "Backend/Requests/Mail.h"

namespace QARVO::Dunrail::Meta {

static const Data::RewardItemData Gift{.Type = Data::RewardType::Currency, .ID = "Coins", .Value = 100};

template <class T>
static std::shared_ptr<T> Success() {
    auto response = std::make_shared<T>();
    response->IsSuccess = true;
    response->StatusCode = HttpStatusCode::OK;
    return response;
}

MockMailBoxServiceResolver::MockMailBoxServiceResolver(std::string id, std::shared_ptr<Engine::HttpClient> httpClient,
                                                       Core::Logging::Log logger)
    : MockRequestResolver(std::move(id), std::move(logger), std::move(httpClient)) {
    // Letter and reply are built inside the function, so a caller that changes what it got does
    // not alter the next answer.
    RegisterResolver("GET", "mail", [] {
        auto mail = std::make_shared<Mail>();
        mail->Header = "Test header";
        mail->Body = "Test body";
        mail->Sender = {.UID = "Test UID", .Name = "Test Sender"};
        mail->Receiver = {.UID = "Test UID", .Name = "Test Receiver"};
        mail->Attachments = {Gift};
        auto response = Success<MailResponse>();
        response->Mailbox = {mail};
        return response;
    });
    RegisterResolver("POST", "claim", [] {
        auto response = Success<MailClaimResponse>();
        response->Attachments = {Gift};
        return response;
    });
}

}  // namespace QARVO::Dunrail::Meta
