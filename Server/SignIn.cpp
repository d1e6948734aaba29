/*
 * Puts a local Facebook and a local Play Games in the place of the engine's current services and
 * answers for both from one JSON tree of people and house runners. The two share a desk, which
 * settles who signs in, whether that succeeds and when the caller hears of it. Who is signed in
 * stands only in the preferences, under one key for each service, so the sessions are independent
 * and are read anew at each question. A sign-in therefore runs from the service through the desk
 * to the preferences, and only then to the caller.
 */
#include "Server/SignIn.h"

#include "Engine/Json/Json.h"
#include "Engine/Json/JsonMake.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/Platform/SystemServices.h"
#include "Engine/Task.h"
#include "Engine/World.h"

namespace Server {

using Engine::JsonDict;
using Engine::MakeDict;
using Engine::MakeList;
using Engine::Value;

/// What both services have in common: who there is, and how somebody signs in.
struct SignInDesk {
    std::shared_ptr<JsonDict> content;
    SignInNotice notice;
    SignInBehaviour behaviour;

    std::shared_ptr<JsonDict> Find(const std::string& id) const {
        // People come before house runners, so a person wins where both lists hold the same id.
        // Entries that are not dictionaries are passed over. Both lists must be in the content,
        // even if they are empty.
        for (const char* const list : {"people", "houseRunners"})
            for (const Value& each : *content->GetList(list))
                if (const auto person = each.Dict(); person && person->GetString("id") == id)
                    return person;
        return nullptr;
    }
    std::string NameOf(const std::string& id) const {
        const auto person = Find(id);
        return person ? person->GetString("name").value_or("") : "";
    }
    // An id set by the behaviour is taken without a look at the content. Otherwise the first of
    // "people" comes, never a house runner.
    std::string WhoComes() const {
        if (!behaviour.person.empty())
            return behaviour.person;
        const auto people = content->GetList("people");
        const auto first = people->Count() > 0 ? (*people)[0].Dict() : nullptr;
        return first ? first->GetString("id").value_or("") : "";
    }

    /// Signs somebody in for that service, or doesn't.
    void Receive(const char* session, const std::string& service, std::function<void(bool)> done) const {
        // This stands before the test for Never, so a sign-in without an answer can also leave the
        // world without focus.
        if (behaviour.takesFocus)
            Engine::World::Current().Focus(false);
        if (behaviour.answer == SignInBehaviour::Answer::Never)
            return;
        // Person and behaviour are copied here, so a later Behave() does not change a sign-in
        // under way, and the answer needs no pointer to the desk. The session key is kept as a
        // bare pointer and must outlive the answer, as the constants below do.
        auto end = [session, who = WhoComes(), how = behaviour, done = std::move(done)] {
            const bool isAccepted = how.answer == SignInBehaviour::Answer::Accept;
            // The session is saved before done is called, so the caller already finds it there. A
            // cancelled sign-in leaves an earlier session as it was.
            if (isAccepted) {
                Engine::Preferences::SetText(session, who);
                Engine::Preferences::Save();
            }
            if (how.takesFocus)
                Engine::World::Current().Focus(true);
            done(isAccepted);
        };
        // Here done runs before Receive() returns, and the notice is neither shown nor marked as
        // known.
        if (behaviour.answersWithinTheCall)
            return end();
        constexpr const char* known = "SignInExplained";
        // One mark serves both services: who has read the notice for Facebook does not get it for
        // Play Games. Without a notice the mark is not set.
        if (!notice || Engine::Preferences::Has(known))
            return Engine::Post(std::move(end));
        // Marked before the alert is shown, so another sign-in begun while it is open brings no
        // second one.
        Engine::Preferences::SetInt(known, 1);
        Engine::ShowAlert(notice(service), std::move(end));
    }
};

namespace {

constexpr const char* facebookSession = "SignedInToFacebook";
constexpr const char* playSession = "SignedInToPlayGames";

std::string SessionOf(const char* session) { return Engine::Preferences::GetText(session); }
void EndSession(const char* session) {
    Engine::Preferences::Delete(session);
    Engine::Preferences::Save();
}

class Facebook final : public Engine::FacebookService {
public:
    explicit Facebook(std::shared_ptr<SignInDesk> desk) : _desk(std::move(desk)) {}

    bool IsInitialized() const override { return _isInitialized; }
    void Initialize(std::function<void()> done) override {
        // True at once, while done comes later through the posted task.
        _isInitialized = true;
        Engine::Post(std::move(done));
    }
    bool IsLoggedIn() const override { return !SessionOf(facebookSession).empty(); }
    std::optional<AccessToken> CurrentAccessToken() const override {
        const std::string id = SessionOf(facebookSession);
        return id.empty() ? std::nullopt : std::optional(AccessToken{id, "facebook." + id + ".session"});
    }
    // The permissions are ignored and the result is dropped, so the caller has to ask IsLoggedIn()
    // in done whether it worked.
    void LogIn(std::vector<std::string>, std::function<void()> done) override {
        _desk->Receive(facebookSession, "Facebook", [done = std::move(done)](bool) { done(); });
    }
    void LogOut() override { EndSession(facebookSession); }
    void SetDataProcessingOptions(std::vector<std::string>, int, int) override {}

    void Get(std::string path, std::function<void(GraphResult)> done) override {
        // The answer is worked out during the call and only delivered later, so a LogOut() in
        // between does not change it.
        Engine::Post([result = Answer(path), done = std::move(done)] { done(result); });
    }

private:
    GraphResult Answer(const std::string& path) const {
        // The first text of a result is the error, the second the JSON; each return fills just one
        // of them.
        if (!IsLoggedIn())
            return {"Nobody is signed in.", ""};
        // The id lies between the first character and the next slash or question mark:
        // "/42/picture?x" finds the slash at 3 and takes 2 characters, "42". With neither, as in
        // "/42", the count is huge and substr stops at the end of the path.
        const std::string who = path.substr(1, path.find_first_of("/?", 1) - 1);
        // Comes before the search for the user, because "me" would be looked up like any other id.
        if (path.starts_with("/me/friends"))
            return {"", *Engine::WriteJson(*MakeDict({{"data", Friends()}}))};
        if (!_desk->Find(who))
            return {"There is no such user.", ""};
        if (path.find("/picture?") != path.npos) {
            const std::string picture = _desk->Find(who)->GetString("picture").value_or("");
            return {"", *Engine::WriteJson(
                            *MakeDict({{"data", MakeDict({{"is_silhouette", picture.empty()}, {"url", picture}})}}))};
        }
        return {"", *Engine::WriteJson(*MakeDict({{"id", who}, {"first_name", _desk->NameOf(who)}}))};
    }
    std::shared_ptr<Engine::JsonList> Friends() const {
        std::vector<Value> friends;
        const auto add = [&friends](const JsonDict& person) {
            friends.push_back(MakeDict({{"id", person["id"]}, {"first_name", person["name"]}}));
        };
        // The player is not his own friend, so the one signed in is left out. House runners count
        // only when marked as friends.
        for (const Value& each : *_desk->content->GetList("people"))
            if (const auto person = each.Dict(); person && person->GetString("id") != SessionOf(facebookSession))
                add(*person);
        for (const Value& each : *_desk->content->GetList("houseRunners"))
            if (const auto runner = each.Dict(); runner && runner->GetBool("isFriend"))
                add(*runner);
        return MakeList(std::move(friends));
    }

    std::shared_ptr<SignInDesk> _desk;
    bool _isInitialized = false;
};

class PlayGames final : public Engine::PlayGamesService {
public:
    explicit PlayGames(std::shared_ptr<SignInDesk> desk) : _desk(std::move(desk)) {}

    void Initialize(const Configuration&) override {}
    User LocalUser() const override {
        const std::string id = SessionOf(playSession);
        return {!id.empty(), id, _desk->NameOf(id)};
    }
    void Authenticate(std::function<void(bool)> done) override {
        _desk->Receive(playSession, "Play Games", std::move(done));
    }
    void RequestServerAuthCode(std::function<void(std::string)> done) override {
        // The number makes each code of this object differ: for the id "7" first "play.7.1", then
        // "play.7.2".
        Engine::Post([code = "play." + SessionOf(playSession) + "." + std::to_string(++_codes),
                      done = std::move(done)] { done(code); });
    }
    void SignOut() override { EndSession(playSession); }

private:
    std::shared_ptr<SignInDesk> _desk;
    int _codes = 0;
};

}  // namespace

SignIn::SignIn(std::shared_ptr<JsonDict> content, SignInNotice notice) : _desk(std::make_shared<SignInDesk>()) {
    _desk->content = std::move(content);
    _desk->notice = std::move(notice);
    // Both services hold the same desk, which is how Behave() reaches them after they are handed
    // over, and they keep it alive if they outlast this object.
    Engine::FacebookService::SetCurrent(std::make_shared<Facebook>(_desk));
    Engine::PlayGamesService::SetCurrent(std::make_shared<PlayGames>(_desk));
}
SignIn::~SignIn() {
    // Leaves no service at all; those that were current before the constructor do not return.
    Engine::FacebookService::SetCurrent(nullptr);
    Engine::PlayGamesService::SetCurrent(nullptr);
}
void SignIn::Behave(SignInBehaviour behaviour) { _desk->behaviour = std::move(behaviour); }

}  // namespace Server
