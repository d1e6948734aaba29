#include "Backend/Accounts/MockBackEnd.h"

#include "Backend/Requests/AppServices.h"
#include "Backend/Requests/Mail.h"
#include "DevTools/MockMailBoxServiceResolver.h"
#include "Tests/Finish.h"
#include "Tests/TestWorld.h"

namespace QARVO::Dunrail::Meta {
namespace {

TEST(MockBackEnd, AnswersFromFiles) {
    TestWorld world;
    // The path of the URL becomes folders below the name of the service, and the method in small
    // letters is the last of them: GET /v1.0/friends is looked up in friends/v1.0/friends/get.
    const std::string folder = Engine::Folders::ApplicationData() + "/Test/ServicesMockData/friends/v1.0/friends/get";
    Engine::Files::MakeFolders(folder);
    Engine::Files::WriteText(folder + "/response.json", "{}");
    MockHttpClientEditor editor("friends");
    MockHttpClientPackagedFiles packed("friends");
    for (MockHttpClient* const client :
         {static_cast<MockHttpClient*>(&editor), static_cast<MockHttpClient*>(&packed)}) {
        // The query has a slash of its own, which must not lead to another folder.
        EXPECT_EQ(Finish(client->Send({"GET", "https://a.test/v1.0/friends?x=/y"})).body, "{}");
        // Neither POST nor PUT has a file here. The first is then 404, but the second counts as
        // done with 200.
        EXPECT_EQ(Finish(client->Send({"POST", "https://a.test/v1.0/friends"})).status, 404);
        EXPECT_EQ(Finish(client->Send({"PUT", "https://a.test/v1.0/friends"})).status, 200);
    }
}

TEST(MockBackEnd, AnswersFromFunctions) {
    TestWorld world;
    const auto resolver = std::make_shared<MockRequestResolver>("mailbox", Core::Logging::Log::Null, nullptr);
    resolver->RegisterResolver("POST", "claim", [] {
        auto response = std::make_shared<MailClaimResponse>();
        response->IsSuccess = true;
        return response;
    });
    resolver->RegisterResolver("POST", "read", [] { return std::make_shared<MailResponse>(); });
    EXPECT_ANY_THROW(resolver->RegisterResolver("POST", "read", nullptr));
    MailBoxService service;
    service.SetResolver(resolver);

    EXPECT_TRUE(Finish(service.ClaimMail({}))->IsSuccess);
    EXPECT_EQ(Finish(service.ReadMail({}))->StatusCode, HttpStatusCode::NotFound);  // it is no answer to that
    // Nothing was registered for this request at all, and it ends the same way as the wrong type
    // above.
    EXPECT_EQ(Finish(service.GetMail({}))->StatusCode, HttpStatusCode::NotFound);
}

TEST(MockBackEnd, BringsALetterWithCoins) {
    TestWorld world;
    MailBoxService service;
    service.SetResolver(std::make_shared<MockMailBoxServiceResolver>("mailbox", nullptr, Core::Logging::Log::Null));
    EXPECT_EQ(Finish(service.GetMail({}))->Mailbox.at(0)->Attachments.at(0).Value, 100);
    EXPECT_EQ(Finish(service.ClaimMail({}))->Attachments.at(0).ID, "Coins");
}

}  // namespace
}  // namespace QARVO::Dunrail::Meta
