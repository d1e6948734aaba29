/*
 * Follows asset requests from loading to release, through clients, groups and components. Clients
 * write what they hear into one shared text, so a single comparison checks who was told, in which
 * order and how often. Answers come in later frames, so a test asks, lets the world settle and
 * only then looks. A request goes back to Idle when its last client has left, which the tests use
 * to see that nobody is still held.
 */
#include "GameData/Assets/AssetLoaderGroup.h"

#include "Analytics/AnalyticsManager.h"
#include "App/AppManagers.h"
#include "Engine/Content/TextAsset.h"
#include "Engine/Http/HttpHosts.h"
#include "Engine/Rendering/Png.h"
#include "Engine/Rendering/Texture.h"
#include "Engine/Types.h"
#include "Foundation/Systems/NamedDataAsset.h"
#include "GameData/Assets/AssetLoader.h"
#include "Tests/TestFolders.h"
#include "Tests/TestWorld.h"

namespace QARVO::Dunrail {
namespace {

using Common::KeyDataAsset;
using Engine::HttpHosts;
using Status = AssetRequest::RequestStatus;

/// Notes what it hears, and may do something then.
struct Client final : IAssetClient {
    explicit Client(std::string name, std::string& log) : name(std::move(name)), log(log) {}
    void OnAssetLoadSuccess(AssetRequest& request) override { Hear("+", request); }
    void OnAssetLoadError(AssetRequest& request) override { Hear("-", request); }
    void Hear(const char* result, AssetRequest& request) {
        // Written before the reaction runs, so the log keeps the order of telling even if the
        // reaction removes clients.
        log += name + result + " ";
        if (then)
            then(request);
    }

    std::string name;
    std::string& log;
    std::function<void(AssetRequest&)> then;
};

// TestFolders is a base and the world a member, so the folders are there before the world starts
// and go after it has ended.
struct Assets : testing::Test, private TestFolders {
    Assets() {
        world.CreateData<KeyDataAsset>("Torvin_Run");
        world.CreateData<KeyDataAsset>("torvin_menu");
        // Answers for this host without a network: 200 if the address ends with "Note", 404
        // otherwise. The body is read from the fixture when a request comes.
        HttpHosts::Lead("pictures.test", [this](const Engine::HttpRequest& request) {
            return Engine::HttpResponse{.status = request.url.ends_with("Note") ? 200 : 404, .body = answer};
        });
    }
    // The handler holds this fixture's address, so it has to go before the fixture does.
    ~Assets() override { HttpHosts::Forget(); }
    void Settle() {
        for (int i = 0; i < 12; ++i)
            world.Step(0.01f);
    }
    // Spelled unlike the asset "Torvin_Run" on purpose: names are found whatever their case.
    AssetRequest& Run() { return *AssetManager::Instance().GetRequest<KeyDataAsset>("TORVIN_run"); }

    TestWorld world;
    std::string heard;
    std::string answer = "hello";
};

TEST_F(Assets, AreLoadedOnceForAllAndToldFromTheLastClientOn) {
    Client first("first", heard), leaving("leaving", heard);
    // Leaves while it is being told, so the telling must bear a list of clients that shrinks under
    // it.
    leaving.then = [&](AssetRequest& request) { request.RemoveClient(leaving); };
    Run().Load(first);
    // A client that asks twice is entered once: "first+" comes a single time.
    Run().Load(first);
    Run().Load(leaving);
    EXPECT_EQ(heard, "") << "never inside the call";
    Settle();
    EXPECT_EQ(heard, "leaving+ first+ ");
    EXPECT_EQ(Run().GetAsset<KeyDataAsset>()->Name(), "Torvin_Run");

    Client late("late", heard), gone("gone", heard);
    // The asset is there already, yet this client too is told only in a later frame. That gives
    // the next one time to leave unheard.
    Run().Load(late);
    Run().Load(gone);
    Run().RemoveClient(gone);
    Settle();
    EXPECT_EQ(heard, "leaving+ first+ late+ ");

    Run().RemoveClient(first);
    // One client, "late", still holds the request; the others have left.
    EXPECT_EQ(Run().Status(), Status::Completed);
    Run().RemoveClient(late);
    EXPECT_EQ(Run().Status(), Status::Idle);
}

TEST_F(Assets, AreToldOnceToEachAlsoWhenOneSendsAnotherAway) {
    Client first("first", heard), second("second", heard), third("third", heard);
    // The last client is told first, so it can send the first away before its turn. The second
    // must still hear, and only once.
    third.then = [&](AssetRequest& request) { request.RemoveClient(first); };
    for (Client* const each : {&first, &second, &third})
        Run().Load(*each);
    Settle();
    EXPECT_EQ(heard, "third+ second+ ");
}

TEST_F(Assets, OfOneNameMayBeOfTwoKinds) {
    world.CreateData<Engine::TextAsset>("torvin_run");
    Client client("client", heard);
    // Name and type together choose the request, so this is another one than Run() although the
    // names match.
    AssetRequest& text = *AssetManager::Instance().GetRequest<Engine::TextAsset>("torvin_run");
    Run().Load(client);
    text.Load(client);
    Settle();
    EXPECT_TRUE(Run().GetAsset<KeyDataAsset>());
    EXPECT_TRUE(text.GetAsset<Engine::TextAsset>());
    // Goes by name alone and so frees the client from the requests of both kinds.
    AssetManager::Instance().ReleaseRequest("torvin_run", client);
    EXPECT_EQ(Run().Status(), Status::Idle);
    EXPECT_EQ(text.Status(), Status::Idle);
}

TEST_F(Assets, LeaveNobodyBehindWhenAClientDies) {
    std::optional<Client> client(std::in_place, "client", heard);
    Run().Load(*client);
    // Dies without RemoveClient. A request that still held it would call a destroyed object in the
    // frames that follow.
    client.reset();
    Settle();
    EXPECT_EQ(heard, "");
    EXPECT_EQ(Run().Status(), Status::Idle);
}

TEST_F(Assets, LoadFiveAtATime) {
    // Requests refer to their clients, so each has its own allocation and stays in place while the
    // vector grows.
    std::vector<std::unique_ptr<Client>> clients;
    for (int i = 0; i < 6; ++i) {
        clients.push_back(std::make_unique<Client>("", heard));
        AssetManager::Instance().GetRequest<KeyDataAsset>("asset" + std::to_string(i))->Load(*clients.back());
    }
    // Numbers 0 to 4 fill the five slots, and number 5 waits until one is free. No asset has these
    // names, so all six end with an error.
    EXPECT_EQ(AssetManager::Instance().GetRequest<KeyDataAsset>("asset4")->Status(), Status::Loading);
    EXPECT_EQ(AssetManager::Instance().GetRequest<KeyDataAsset>("asset5")->Status(), Status::WaitingForLoadingSlot);
    Settle();
    EXPECT_EQ(heard, "- - - - - - ");
    EXPECT_EQ(Meta::AppManagers::Analytics().LastEvents().size(), 6u) << "each failure is reported";
}

TEST_F(Assets, ComeFromOtherComputersToo) {
    Client client("text", heard);
    AssetRequest& text = *AssetManager::Instance().GetExternalRequest<Engine::TextAsset>("http://pictures.test/Note");
    text.Load(client);
    Settle();
    EXPECT_EQ(text.GetAsset<Engine::TextAsset>()->Bytes(), "hello");
    text.RemoveClient(client);
    EXPECT_EQ(text.Status(), Status::Idle);

    // With the question mark the first address no longer ends in "Note" and gets a 404; for the
    // second host no handler was set.
    for (const char* address : {"http://pictures.test/Note?", "http://nobody.test/x"}) {  // no good answer; none
        heard.clear();
        AssetManager::Instance().GetExternalRequest<Engine::Texture>(address)->Load(client);
        Settle();
        EXPECT_EQ(heard, "text- ") << address;
    }
    world.errors.Expect("Failed to Load - http://nobody.test/x");
}

TEST_F(Assets, InAGroupAreToldOfOnceAllAreThere) {
    int successes = 0, errors = 0;
    const auto listen = [&](AbstractAssetLoaderGroup& group) {
        group.OnRequestsSuccess.Add({&world.CreateData<KeyDataAsset>("listener"), [&] { ++successes; }});
        group.OnRequestsError.Add({&world.CreateData<KeyDataAsset>("listener"), [&] { ++errors; }});
    };
    AbstractAssetLoaderGroup group, late, broken;
    listen(group), listen(late), listen(broken);
    // Both groups name the same two assets, but only the first is loaded now.
    for (AbstractAssetLoaderGroup* each : {&group, &late}) {
        each->Register<KeyDataAsset>("TORVIN_run");
        each->Register<KeyDataAsset>("torvin_menu");
    }
    group.Load();
    Settle();
    EXPECT_EQ(successes, 1);
    EXPECT_EQ(group.GetAsset<KeyDataAsset>("torvin_run")->Name(), "Torvin_Run");

    late.Load();  // everything is loaded already, so it hears of each
    Settle();
    // Each of the two answers finds the whole group loaded, so late succeeds twice: 1 + 2 = 3.
    EXPECT_EQ(successes, 3);

    broken.Register<KeyDataAsset>("nobody");
    broken.Register<KeyDataAsset>("torvin_menu");
    broken.Load();
    Settle();
    // One of the two assets was found, but a group with a failure reports the error once and no
    // success.
    EXPECT_EQ(errors, 1);
    EXPECT_EQ(broken.GetFirstFailed(), "nobody");

    broken.Load();
    broken.ReleaseAll();  // in the middle it hears nothing more
    Settle();
    EXPECT_EQ(errors, 1);
    EXPECT_EQ(successes, 3);
}

// Notes each callback in the order it comes, so one text shows the whole course of a request.
class Frame final : public AbstractAssetLoaderBehavior<KeyDataAsset> {
public:
    std::string told;

protected:
    void OnRequestStarted() override { told += "start "; }
    void OnRequestStopped() override { told += "stop "; }
    void OnRequestSuccess(const Engine::Ref<KeyDataAsset>& asset) override { told += asset->Name() + " "; }
    void OnRequestError() override { told += "error "; }
};
void Describe(Engine::TypeBuilder<Frame>& type) { type.Base<Engine::Component>(); }
const Engine::Described<Frame> frame;

TEST_F(Assets, StayWithAComponentThatIsOffButItHearsOfThemOnlyWhenItIsOn) {
    Frame& picture = world.Spawn<Frame>("Frame");
    picture.Request("torvin_run");
    picture.Request("torvin_run");
    picture.Request("torvin_menu");
    Settle();
    // Three requests give two pairs: the repeated name changes nothing, and "stop" comes even
    // before the first start. Torvin_Run was replaced before any frame passed, so it isn't told.
    EXPECT_EQ(picture.told, "stop start stop start torvin_menu ");

    picture.told.clear();
    picture.SetEnabled(false);
    picture.Request("torvin_run");
    Settle();
    // While the component is off, neither the change of request nor the loaded asset is told. Both
    // are made up for once it is on again.
    EXPECT_EQ(picture.told, "");
    picture.SetEnabled(true);
    Settle();
    EXPECT_EQ(picture.told, "start Torvin_Run ");

    // Destroying the object must release its request as well, or the asset would stay loaded with
    // nobody using it.
    Engine::Destroy(picture.Object());
    Settle();
    EXPECT_EQ(Run().Status(), Status::Idle);
}

}  // namespace
}  // namespace QARVO::Dunrail
