/*
 * Plays the delivery of game data from the servers to the loaded set. A shipped set lies in the
 * application folder, a service in memory answers requests, and the tests take a
 * DefaultTolvarService through updating the manifest, staging, applying and loading. A set is
 * named by the key of its manifest, which in turn holds the key of each object's text, so a change
 * in one object gives another set. What one service applies, the next one finds in the persistent
 * folder. Some tests go through the game's own start instead, and the last ones try key finding
 * and JSON reading by themselves.
 */
#include "GameData/Delivery/DefaultTolvarService.h"
#include "GameData/Delivery/DefaultTolvarSettings.h"
#include "GameData/Delivery/ReferenceGamedataResolver.h"
#include "GameData/Delivery/TolvarHelperAsync.h"
#include "GameData/GameDataManager.h"
#include "Meta/LiveOps/DataProcessor.h"

#include "App/AppCore.h"
#include "App/AppNetwork.h"
#include "Backend/Requests/HttpRequester.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Http/HttpClient.h"
#include "Engine/Http/HttpHosts.h"
#include "Engine/Platform/Log.h"
#include "Engine/World.h"
#include "Foundation/Logging/LogChannels.h"
#include "Tests/ErrorLog.h"
#include "Tests/Finish.h"
#include "Tests/TestFolders.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

namespace QARVO::Tolvar {
namespace {

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::HasSubstr;

/// Answers from memory; whatever it doesn't know is a 404.
struct PlayedService final : HTTP::IHttpRequester {
    // A status set by hand wins over a document at the same address: with 503 in statuses the
    // caller gets 503 and no body, though the document is still there. Removing the status brings
    // the document back.
    Engine::Task<Engine::HttpResponse> Request(Engine::HttpRequest request, Engine::CancellationToken) override {
        ++requests;
        const auto document = documents.find(request.url);
        const auto status = statuses.find(request.url);
        Engine::HttpResponse answer;
        answer.status = status != statuses.end() ? status->second : document != documents.end() ? 200 : 404;
        answer.reason = "as told";
        if (answer.status == 200)
            answer.body = document->second;
        co_return answer;
    }
    std::map<std::string, std::string> documents;
    std::map<std::string, int> statuses;
    // Atomic, so that requests from several threads are all counted. Tests compare it to show how
    // often the network was asked.
    std::atomic<int> requests = 0;
};

/// A device with a shipped set, and a service that has another.
struct GameDataDelivery : testing::Test {
    // The client manifest names the shipped set by its key, so the set's manifest has to be made
    // first. Game, secret and version must agree with those in ClientManifestFor.
    GameDataDelivery() {
        settings.Game = "dunrail";
        settings.Secret = "secret";
        settings.Version = "1.0.0";
        const std::string shipped = ManifestOf({{"general", "{\"a\":1}"}, {"shop", "{}"}});
        shippedKey = KeyOf(shipped);
        folders.PutApplicationData("tolvar/gamedata/manifest.json", shipped);
        folders.PutApplicationData("tolvar/gamedata/general.json", "{\"a\":1}");
        folders.PutApplicationData("tolvar/gamedata/shop.json", "{}");
        folders.PutApplicationData("tolvar/client/manifest.json", ClientManifestFor(shippedKey));
    }

    using Objects = std::vector<std::pair<std::string, std::string>>;
    // The key comes from the text given here, byte for byte. A file that later holds "{ }" where
    // the manifest was made from "{}" no longer matches, though both mean the same in JSON.
    static std::string ManifestOf(const Objects& objects) {
        GamedataManifest manifest;
        manifest.Game = "dunrail";
        manifest.Version = "x";
        for (const auto& [name, text] : objects)
            manifest.Objects.Add(name, {name + ".json", KeyOf(text)});
        return TolvarJson::Serialize(manifest);
    }
    // Only the set's key varies. A test that changes the settings changes the address the manifest
    // is asked at, not what the manifest says.
    static std::string ClientManifestFor(const std::string& set) {
        ClientManifest manifest;
        manifest.Game = "dunrail";
        manifest.Secret = "secret";
        manifest.Version = "1.0.0";
        manifest.Platform = "android";
        manifest.Lifecycle = ManifestLifecycle::production;
        manifest.Gamedata = set;
        return TolvarJson::Serialize(manifest);
    }
    std::string AddressOf(const std::string& set, const std::string& file) const {
        return "https://gamedata.invalid/v1.0/" + settings.Game + "/" + set + "/" + file;
    }
    std::string ClientManifestAddress() const {
        return URL::ForClientManifest("manifests.invalid",
                                      {settings.Game, settings.Version, "android", settings.Secret});
    }
    /// Gives the new set's key.
    std::string Publish(const Objects& objects) {
        // The address of a set follows from its content, so a set published earlier stays
        // reachable under its own key. Only the entry for the client manifest is overwritten, and
        // it is what makes the new set the current one.
        const std::string manifest = ManifestOf(objects), key = KeyOf(manifest);
        service->documents[AddressOf(key, "manifest.json")] = manifest;
        for (const auto& [name, text] : objects)
            service->documents[AddressOf(key, name + ".json")] = text;
        service->documents[ClientManifestAddress()] = ClientManifestFor(key);
        return key;
    }

    // Goes through a whole delivery with a service of its own, which is gone when this returns. A
    // later Start() therefore has to find the set by what was written to the device.
    void TakeWhatIsPublished() {
        const auto game = Start();
        game->UpdateManifest({});
        game->StageGamedataUpdate({});
        game->ApplyGamedataUpdate({});
    }

    /// The game's next start.
    std::unique_ptr<DefaultTolvarService> Start() {
        // Takes the settings as they are at this moment, so a test has to change them before the
        // call. The folders and the played service stay the same from one start to the next.
        return DefaultTolvarBuilder::FromSettings(settings, Core::Logging::Log::Null, service);
    }
    static std::vector<std::string> Texts(const GamedataObjects& objects) {
        std::vector<std::string> texts;
        for (const GamedataObject& object : objects)
            texts.push_back(object.Bytes);
        return texts;
    }
    std::vector<std::string> Kept(const char* folder) const {
        std::vector<std::string> files;
        // With an error code the iterator of a folder that doesn't exist equals the end, which
        // gives an empty list; without it the constructor would throw.
        std::error_code missing;
        for (const auto& file : fs::directory_iterator(fs::path(folders.Persistent()) / "tolvar" / folder, missing))
            files.push_back(file.path().filename());
        // The order of a directory is unspecified, while ElementsAre compares in order.
        std::sort(files.begin(), files.end());
        return files;
    }

    Engine::World world;
    const TestFolders folders;
    DefaultTolvarSettings settings;
    std::string shippedKey;
    // Shared with the services that Start() makes, so a test can change the answers while one of
    // them is in use.
    std::shared_ptr<PlayedService> service = std::make_shared<PlayedService>();
};

TEST_F(GameDataDelivery, ANewerSetIsFetchedBesideTheGameAndUsedFromTheNextLoadOn) {
    const std::string newer = Publish({{"general", "{\"a\":2}"}, {"shop", "{}"}});
    {
        const auto game = Start();
        // The second value tells whether the published set is another than the one in use: true
        // here, false below once the set is pinned.
        EXPECT_TRUE(game->UpdateManifest({}).second);
        // Knowing of a newer set doesn't bring it into use; until it is staged and applied,
        // loading gives the shipped one.
        EXPECT_THAT(Texts(game->LoadGamedata({}).Objects), ElementsAre("{\"a\":1}", "{}"));
        game->StageGamedataUpdate({});
        // One set is already staged and waits to be applied, so staging again is an error.
        EXPECT_THROW(game->StageGamedataUpdate({}), TolvarException);
        game->ApplyGamedataUpdate({});
        // Applying changes what the next load takes, not what is loaded already.
        EXPECT_EQ(game->GamedataLoaded().Key, shippedKey);
    }
    const auto next = Start();
    const auto loaded = next->LoadGamedata({});
    EXPECT_THAT(Texts(loaded.Objects), ElementsAre("{\"a\":2}", "{}"));
    EXPECT_EQ(loaded.Origin, GamedataOrigin::Pinned);
    EXPECT_FALSE(next->UpdateManifest({}).second);
    EXPECT_THAT(Kept("gamedata/manifest"), ElementsAre(newer));

    settings.Version = "1.1.0";  // another build goes by what came with it
    EXPECT_EQ(Start()->LoadGamedata({}).Origin, GamedataOrigin::Static);
}

TEST_F(GameDataDelivery, APinThatLostItsFilesCanBeForgotten) {
    Publish({{"general", "{\"a\":2}"}});
    const auto game = Start();
    game->UpdateManifest({});
    game->StageGamedataUpdate({});
    game->ApplyGamedataUpdate({});
    fs::remove_all(fs::path(folders.Persistent()) / "tolvar/gamedata");
    // A pin whose files are gone doesn't fall back to the shipped set by itself: loading throws
    // until ClearPin() is called.
    EXPECT_THROW(game->LoadGamedata({}), NotfoundException);
    game->ClearPin();
    EXPECT_EQ(game->LoadGamedata({}).Origin, GamedataOrigin::Static);
}

TEST_F(GameDataDelivery, DamagedFilesAreFetchedAnewAndNeverEndTheStart) {
    Publish({{"general", "{\"a\":2}"}, {"shop", "{\"b\":2}"}});
    TakeWhatIsPublished();
    int damaged = 0;
    for (const char* const folder : {"client", "gamedata"})
        for (const auto& file : fs::recursive_directory_iterator(fs::path(folders.Persistent()) / "tolvar" / folder))
            if (file.is_regular_file()) {
                // Opening the stream empties the file, so this half document is all that is left
                // in it.
                std::ofstream(file.path()) << "{ half";
                ++damaged;
            }
    // The set's manifest, its two objects and one file under client make 4. Without the count, a
    // loop that found no files would damage nothing and the test would still pass.
    EXPECT_EQ(damaged, 4);

    const auto game = Start();
    // The client manifest on the device can't be read, so the shipped one answers in its place,
    // without an exception.
    EXPECT_EQ(game->LoadManifest({}).Gamedata, shippedKey);
    game->ClearPin();
    // The damaged files still lie under their old names, and the same set is pulled again. Their
    // mere presence must not pass for a complete set, or the load below would meet the broken
    // text.
    TakeWhatIsPublished();
    EXPECT_THAT(Texts(Start()->LoadGamedata({}).Objects), ElementsAre("{\"a\":2}", "{\"b\":2}"));
}

TEST_F(GameDataDelivery, ABrokenPullLeavesNothingThatPassesForWhole) {
    const std::string key = Publish({{"general", "{\"a\":2}"}, {"shop", "{\"b\":2}"}});
    const std::string object = AddressOf(key, "shop.json");
    const auto game = Start();
    game->UpdateManifest({});

    service->documents[object] = "{\"b\":";  // cut off on its way
    // The text arrives with status 200 but doesn't match the key that the set's manifest holds for
    // it.
    EXPECT_THROW(game->StageGamedataUpdate({}), ValidationException);
    // The cut text stays in documents, but from here on the status decides: 404 is reported as not
    // found, 503 as being offline.
    service->statuses[object] = 404;
    EXPECT_THROW(game->StageGamedataUpdate({}), NotfoundException);
    service->statuses[object] = 503;
    EXPECT_THROW(game->StageGamedataUpdate({}), HTTP::OfflineException);
    // None of the three failed pulls counts as staged, so there is nothing to apply.
    EXPECT_THROW(game->ApplyGamedataUpdate({}), TolvarException);

    service->statuses.clear();
    service->documents[object] = "{\"b\":2}";
    // The same service can try again without a new start or another look at the client manifest.
    game->StageGamedataUpdate({});
    game->ApplyGamedataUpdate({});
    EXPECT_THAT(Texts(game->LoadGamedata({}).Objects), ElementsAre("{\"a\":2}", "{\"b\":2}"));
}

TEST_F(GameDataDelivery, TheShippedSetNeedsNoNetworkAndIsChecked) {
    const auto game = Start();
    EXPECT_EQ(game->LoadManifest({}).Gamedata, shippedKey);
    // The second argument limits the load to the objects it names. A name that the set's manifest
    // lacks is an error, not an empty result.
    EXPECT_THAT(Texts(game->LoadGamedata({}, {{"shop"}}).Objects), ElementsAre("{}"));
    EXPECT_THROW(game->LoadGamedata({}, {{"nothing"}}), ValidationException);
    EXPECT_EQ(service->requests, 0);

    // The blank leaves the meaning alone but changes the key. The service has loaded from this
    // folder before and must still notice, so the text is checked at each load; a mismatch counts
    // as not found.
    folders.PutApplicationData("tolvar/gamedata/shop.json", "{ }");
    EXPECT_THROW(game->LoadGamedata({}), NotfoundException);
}

TEST_F(GameDataDelivery, AVariantThatTheServiceLacksGetsTheCommonManifest) {
    Publish({{"general", "{}"}});
    const auto game = Start();
    game->SetExperiment({"prices", "low"});
    EXPECT_TRUE(game->UpdateManifest({}).second);
    // The first request, for the variant's manifest, ends in a 404, and the second gets the common
    // one. Only the common address is in the service's documents.
    EXPECT_EQ(service->requests, 2);
}

TEST_F(GameDataDelivery, NobodyEverReadsTheSecret) {
    // A failure is where an address is most likely to be written out, both in the log and in the
    // exception, so both are gathered in lines. The level is All to let the finest messages
    // through.
    service->statuses[ClientManifestAddress()] = 500;
    std::string lines;
    const auto reading = Engine::ReadLog([&lines](const Engine::LogLine& line) { lines += line.text; });
    const auto channel = Core::Logging::LogChannels::Engine("delivery test", Core::Logging::LogLevel::All);
    const auto game = DefaultTolvarBuilder::FromSettings(settings, Core::Logging::Log(channel), service);
    try {
        game->UpdateManifest({});
        FAIL();
    } catch (const HTTP::NetworkException& error) {
        EXPECT_THAT(error.Message(), HasSubstr("status: 500 reason: as told"));
        lines += error.ToString();
    }
    // The address must appear without its secret part. This also proves that something was logged
    // at all; with empty lines the next check would pass for nothing.
    EXPECT_THAT(lines, HasSubstr("https://manifests.invalid/v1.0/dunrail/1.0.0/android/manifest.json"));
    EXPECT_THAT(lines, testing::Not(HasSubstr("secret")));
}

TEST_F(GameDataDelivery, TheStartForgetsAPinnedSetThatNobodyCanRead) {
    settings = *Core::Settings::Settings::Fetch<DefaultTolvarSettings>();  // those that the start goes by
    // Publish() takes the key from this broken text, so it passes every check of keys on its way
    // to the device and fails only when it is read as JSON.
    Publish({{"general", "{ half an obj"}});
    TakeWhatIsPublished();

    auto& helper = Dunrail::TolvarHelperAsync::Instance();
    // The steps build on each other: the helper needs its client before it can set up the
    // manifest, and the data must have arrived before it is deserialized and applied.
    helper.Initialize(std::make_shared<Engine::HttpClient>());
    Finish(helper.SetupClientManifest("default", "default"));
    helper.StartBackgroundLoading();
    Finish(helper.WaitForData());
    helper.ApplyGameData(Finish(helper.FirstTimeDeserializeGameData()));

    EXPECT_TRUE(Dunrail::Meta::GameDataManager::Instance().General());
    EXPECT_EQ(Dunrail::Meta::GameDataManager::Instance().GamedataHash(), shippedKey);
    // A fresh service loads the shipped set too, so the pin was really removed from the device and
    // not just passed over for this one start.
    EXPECT_EQ(Start()->LoadGamedata({}).Origin, GamedataOrigin::Static);
}

/// The game reads its data without looking twice: what would break it must never come into use.
TEST_F(GameDataDelivery, OnlyASetThatWouldBreakTheGameIsRefused) {
    settings = *Core::Settings::Settings::Fetch<DefaultTolvarSettings>();
    // The game's own shipped data, not the fixture's two small objects: a set has to hold
    // everything the game needs to get through its check.
    const fs::path own = Engine::ContentStore::ShippedFolder() / "tolvar/gamedata";
    Objects whole;
    const auto manifest = TolvarJson::Deserialize<GamedataManifest>(Engine::Files::ReadText(own / "manifest.json"));
    for (const auto& [name, object] : manifest->Objects)
        whole.emplace_back(name, Engine::Files::ReadText(own / object.Filename));
    // Two steps up from tolvar/gamedata is the shipped folder. Linking its Languages lets the game
    // find its texts in the test's application folder.
    fs::create_directory_symlink(own.parent_path().parent_path() / "Languages",
                                 folders.ApplicationData() + "/Languages");
    Objects holed = whole;
    std::erase_if(holed, [](const auto& object) { return object.first == "general"; });
    // The helper below uses a real HttpClient, so its hosts are led to the played service's
    // documents. The statuses map plays no part here.
    for (const std::string host : {"manifests.invalid", "gamedata.invalid", "backend.test"})
        Engine::HttpHosts::Lead(host, [this](const Engine::HttpRequest& request) {
            const auto document = service->documents.find(request.url);
            return document == service->documents.end() ? Engine::HttpResponse{404, "", {}}
                                                        : Engine::HttpResponse{200, "", {}, document->second};
        });
    Finish(Dunrail::AppCore::Network().UpdateNetworkReachability());
    ErrorLog errors;
    // Makes a new helper each time instead of taking Instance(), so no state of one start reaches
    // the next.
    const auto start = [] {
        Dunrail::TolvarHelperAsync helper;
        helper.Initialize(std::make_shared<Engine::HttpClient>());
        Finish(helper.SetupClientManifest("default", "default"));
        helper.StartBackgroundLoading();
        Finish(helper.WaitForData());
    };

    // Without "general" the set is refused with a message, and the device stays with the shipped
    // one.
    Publish(holed);
    start();
    EXPECT_THAT(errors.Take(), testing::Contains(HasSubstr("general.json: is missing")));
    EXPECT_EQ(Start()->LoadGamedata({}).Origin, GamedataOrigin::Static);

    // Oddities that a set may have and still be used. The rows apply in order, each to the first
    // match in its object: the row that writes productType 2 stands before the one that inserts
    // another "Character" product, which it could otherwise hit instead.
    const struct {
        const char *object, *was, *is;
    } changes[] = {
        {"missions", R"("target":"Jump")", R"("target":"SkipMissions")"},  // for which this release has no words
        {"scheduler", "T00:00:00Z", "T00:00:00.000Z"},
        {"scheduler", R"("timeSlots":[)",
         R"("timeSlots":[{"id":"hour","startTime":"2024-01-01T10:00:00Z","duration":3600,"repeats":{"frequency":"Daily"}},)"},
        {"products", R"("productType":"Character")", R"("productType":2)"},
        {"products", R"("products":{)",
         R"("products":{"again":{"id":"again","productType":"Character","cost":{"currencyType":"Coins","value":1},"items":[{"type":"Character","id":"sprocka.default"}]},)"},
        {"achievements", R"("value":10}}])",
         R"("value":10}},{"goal":9999999,"reward":{"type":"Currency","id":"Keys","value":1}}])"},
    };
    for (auto& [name, text] : whole) {
        for (const auto& [object, was, is] : changes)
            if (name == object) {
                // Stops with the text that was looked for when the shipped data no longer holds
                // it, since replacing at npos would throw.
                ASSERT_NE(text.find(was), text.npos) << was;
                text.replace(text.find(was), std::strlen(was), is);
            }
        // Puts an unknown field first in each object. The comma at its end requires that the
        // object already has a field.
        text.insert(text.find('{') + 1, R"("ofTheNextRelease":{"a":1},)");
    }
    // The texts have changed, so their keys are taken anew; the manifest matches them and only
    // their content is odd.
    const std::string odd = Publish(whole);
    start();
    EXPECT_EQ(Start()->LoadGamedata({}).Set.Identifier.Key, odd) << testing::PrintToString(errors.Take());
    // The handlers hold a pointer to this fixture and must not outlive it.
    Engine::HttpHosts::Forget();
}

TEST_F(GameDataDelivery, ANewDayKeepsTheSetThatTheDeviceHasFetched) {
    settings = *Core::Settings::Settings::Fetch<DefaultTolvarSettings>();
    const std::string newer = Publish({{"general", "{}"}});
    TakeWhatIsPublished();

    Dunrail::TolvarHelperAsync::Instance().Initialize(std::make_shared<Engine::HttpClient>());
    Finish(Dunrail::Meta::DataProcessor::LoadAndProcessData());
    // The newer set was published only to the played service, which this helper's client doesn't
    // ask, so it can come only from the device. The shipped key here would mean that the pin was
    // lost.
    EXPECT_EQ(Dunrail::Meta::GameDataManager::Instance().GamedataHash(), newer);
}

TEST(GamedataReferences, ANameStandsForTheKeyInTheAnswer) {
    // Forty lowercase hex digits make a key, and text around it does no harm. Forty-one in a row
    // are no key, not even their first forty, and capitals don't count.
    const std::string key(40, 'a');
    EXPECT_EQ(FindKey(key + "\n"), key);
    EXPECT_EQ(FindKey("the key is " + key), key);
    EXPECT_EQ(FindKey(key + "b"), "");
    EXPECT_EQ(FindKey(std::string(40, 'A')), "");
}

TEST(TolvarJson, ReadsDocumentsByTheirRules) {
    const Engine::World world;
    // Of two equal names the last wins, names are matched by case, so "Version" leaves Version
    // empty, and unknown fields are skipped with all they hold.
    const auto manifest = TolvarJson::Deserialize<ClientManifest>(
        R"({"game":"a","game":"b","Version":"no","more":{"x":[1]},"lifecycle":"retired"})");
    EXPECT_EQ(manifest->Game, "b");
    EXPECT_EQ(manifest->Version, "");
    EXPECT_EQ(manifest->Lifecycle, ManifestLifecycle::retired);
    EXPECT_FALSE(manifest->IsValid());
    // The document null gives an empty pointer, which callers have to tell from a manifest with
    // empty fields.
    EXPECT_FALSE(TolvarJson::Deserialize<ClientManifest>("null"));
    EXPECT_EQ(TolvarJson::Deserialize<ClientManifest>("{\"lifecycle\":\"odd\"}")->Lifecycle,
              ManifestLifecycle::unknown);
    try {
        TolvarJson::Deserialize<ClientManifest>("{\"secret\":\"xyz\" }}");
        FAIL();
    } catch (const ParsingException& error) {
        // The second closing brace is the 18th character. The message gives the place but doesn't
        // quote the text, which may hold a secret.
        EXPECT_THAT(error.Message(), testing::AllOf(HasSubstr("column 18"), testing::Not(HasSubstr("xyz"))));
    }
}

}  // namespace
}  // namespace QARVO::Tolvar
