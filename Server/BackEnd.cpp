/*
 * Answers the game's HTTP requests from accounts kept in memory and from mails and codes in the
 * content. The public Answer takes the lock, lets the inner one pick a handler by method and path,
 * and makes a response of the JSON returned or the Refusal thrown. Apart from the bare root and
 * signing in, a request needs a user, whose account reaches the handler in a Call and is changed
 * in place. The handlers rely on the lock already held.
 */
#include "Server/BackEnd.h"

#include "Engine/Json/JsonMake.h"
#include "Engine/Json/JsonObject.h"
#include "Engine/Text.h"
#include "Server/Form.h"
#include "Server/Times.h"

#include <algorithm>

namespace Server {

using Engine::DateTime;
using Engine::JsonDict;
using Engine::MakeDict;
using Engine::MakeList;
using Engine::Value;

// The parameter has been moved from when _house is made, so _house reads the member, which must be
// declared before it.
BackEnd::BackEnd(std::shared_ptr<JsonDict> content, const std::string& accounts, Rules rules)
    : _content(std::move(content)), _house(*_content), _rules(std::move(rules)) {
    Engine::Types::Fill();  // the program starts its back end before there is a world
    if (!accounts.empty())
        Engine::OverwriteFromJson(_accounts, accounts);
}
std::string BackEnd::AccountsText() const {
    // Keeps the text from being written while a request is halfway through its changes.
    const std::scoped_lock lock(_mutex);
    return Engine::WriteObject(_accounts);
}

Engine::HttpResponse BackEnd::Answer(const Engine::HttpRequest& request) {
    const std::scoped_lock lock(_mutex);
    Engine::HttpResponse response{200, "OK", {{"Date", HttpDate(DateTime::UtcNow())}}};
    // The search starts behind the three characters of "://", so the slash found is the first one
    // after the host. An address without one counts as "/".
    const std::size_t path = request.url.find('/', request.url.find("://") + 3);
    try {
        // A handler that returns null gives a plain 200 with an empty body.
        if (const Json body =
                Answer(request.method, path == request.url.npos ? "/" : request.url.substr(path), request))
            response.body = *Engine::WriteJson(*body);
    } catch (const Refusal& refusal) {
        response.status = refusal.status;
        response.reason = refusal.reason;
        response.body = *Engine::WriteJson(*MakeDict({{"error", refusal.reason}, {"kind", 1}}));
    }
    return response;
}

BackEnd::Json BackEnd::Answer(const std::string& method, const std::string& path, const Engine::HttpRequest& request) {
    // Matched whole, method and path together. Reading a challenge's group is not listed, because
    // its path contains the challenge's id.
    static const std::pair<const char*, Json (BackEnd::*)(const Call&)> calls[] = {
        {"GET /v1.0/profile", &BackEnd::GetProfile},
        {"POST /v1.0/profile", &BackEnd::StoreProfile},
        {"POST /v1.0/friends/social/link", &BackEnd::LinkToFriends},
        {"POST /v1.0/friends/social/unlink", &BackEnd::UnlinkFromFriends},
        {"POST /v1.0/friends/social/befriend", &BackEnd::Befriend},
        {"GET /v1.0/friends", &BackEnd::GetFriends},
        {"POST /v1.0/metrics", &BackEnd::PostMetrics},
        {"POST /v1.0/metrics/friends", &BackEnd::GetFriendMetrics},
        {"GET /v1.0/mail", &BackEnd::GetMail},
        {"POST /v1.0/mail/claim", &BackEnd::ClaimMail},
        {"POST /v1.0/mail/read", &BackEnd::ReadMail},
        {"POST /v1.0/promocode/redeem", &BackEnd::RedeemCode},
        {"POST /v1.0/challenge/score", &BackEnd::SubmitScores},
        {"POST /v1.0/challenge/group", &BackEnd::JoinChallenge},
        {"GET /v2.0/tournament/group", &BackEnd::Tournament},
        {"POST /v2.0/tournament/group", &BackEnd::JoinTournament},
    };
    constexpr std::string_view auth = "/v1.0/auth/", challenge = "/v1.0/challenge/", group = "/group";

    if (path == "/")
        return nullptr;  // only to see whether anybody is there
    const Value sent = request.body.empty() ? Value() : Engine::ReadJson(request.body).value;
    const Json body = sent.Dict();
    if (!request.body.empty() && !body)
        throw Refusal{400, "No JSON object"};
    // Without a body the handlers get an empty dictionary, so they can ask for keys without
    // testing for null.
    const JsonDict& given = body ? *body : *JsonDict::SharedEmpty();
    // Has to come before UserOf, since somebody who is just signing in may have no user to show
    // yet.
    if (path.starts_with(auth))
        return Auth(path.substr(auth.size()), request, given);

    const std::string user = UserOf(request);
    const Call call{user, *_accounts.byUser.Find(user), given};
    for (const auto& [name, answer] : calls)
        if (method + " " + path == name)
            return (this->*answer)(call);
    // Cuts the id from the middle: "/v1.0/challenge/abc/group" has 25 characters, less 16 in front
    // and 6 behind leaves the 3 of "abc".
    if (method == "GET" && path.starts_with(challenge) && path.ends_with(group))
        return Challenge(call, path.substr(challenge.size(), path.size() - challenge.size() - group.size()));
    throw Refusal{404, "Nothing here"};
}

BackEnd::Json BackEnd::GetProfile(const Call& call) {
    if (call.account.profileUpdated == 0)
        throw Refusal{404, "No profile"};
    return MakeDict({{"updated", TimeText(DateTime(call.account.profileUpdated))},
                     {"hash", ""},
                     {"profile", call.account.profile},
                     {"version", call.account.profileVersion}});
}
// The profile is kept as text without being parsed, and replaces the old copy whatever the two
// versions are. The time is this side's, not the sender's.
BackEnd::Json BackEnd::StoreProfile(const Call& call) {
    call.account.profile = call.body.GetString("profile").value_or("");
    call.account.profileVersion = call.body.GetInt("version");
    call.account.profileUpdated = DateTime::UtcNow().Ticks();
    return nullptr;
}

BackEnd::Json BackEnd::LinkToFriends(const Call& call) {
    call.account.toldIds.Set(std::to_string(call.body.GetInt("provider")), call.body.GetString("id").value_or(""));
    return MakeDict({});
}
BackEnd::Json BackEnd::UnlinkFromFriends(const Call& call) {
    call.account.toldIds.Remove(std::to_string(call.body.GetInt("provider")));
    return MakeDict({});
}
BackEnd::Json BackEnd::Befriend(const Call& call) {
    std::vector<std::string> ids;
    for (const Value& id : *call.body.GetList("ids"))
        ids.push_back(id.As<std::string>());
    // Replaces the earlier list for this provider, so the caller must send all ids and not just
    // new ones.
    call.account.friendIds.Set(std::to_string(call.body.GetInt("provider")), std::move(ids));
    return MakeDict({});
}
// Compares the ids that the caller sent to Befriend with those that others told of themselves in
// LinkToFriends, provider by provider. It works one way: the other user need not know the caller.
// Somebody matched through two providers is listed twice, and total counts both.
BackEnd::Json BackEnd::GetFriends(const Call& call) {
    std::vector<Value> friends;
    const auto add = [&friends](const std::string& uid, const std::string& provider, const std::string& id) {
        friends.push_back(
            MakeDict({{"uid", uid},
                      {"socialIds", MakeList({MakeDict({{"provider", std::atoi(provider.c_str())}, {"id", id}})})},
                      {"metadata", MakeList({})}}));
    };
    for (const auto& [provider, ids] : call.account.friendIds)
        for (const std::string& id : ids) {
            for (const auto& [user, account] : _accounts.byUser)
                if (const std::string* const told = account.toldIds.Find(provider);
                    told && *told == id && user != call.user)
                    add(user, provider, id);
            // A house runner has no account here, so his id serves as the uid too.
            if (_rules.isForOnePlayer && _house.Find(id))
                add(id, provider, id);
        }
    // Counted first, because the next line moves the list away.
    const auto total = static_cast<int>(friends.size());
    return MakeDict({{"friends", MakeList(std::move(friends))}, {"total", total}});
}

BackEnd::Json BackEnd::PostMetrics(const Call& call) {
    Account& account = call.account;
    for (const auto& [id, metric] : *call.body.GetDict("metrics"))
        if (const auto told = metric.Dict())
            account.metrics.Set(id, told->GetInt64("value"));
    // Comes after the loop, so that it sees the new values.
    KeepRecord(account);
    return MakeDict({});
}
BackEnd::Json BackEnd::GetFriendMetrics(const Call& call) {
    constexpr int most = 150;
    const auto uids = call.body.GetList("uids");
    // 150 players are still answered, 151 are refused.
    if (uids->Count() > most)
        throw Refusal{400, "Too many players"};
    std::vector<Value> metrics;
    for (const Value& uid : *uids) {
        const std::string id = uid.As<std::string>();
        Engine::OrderedMap<std::string, std::int64_t> known;
        // An account goes before a house runner of the same id. An id that is neither still gets
        // an item, with no entries.
        if (const Account* const account = _accounts.byUser.Find(id)) {
            known = account->metrics;
        } else if (const auto* const runner = _house.Find(id)) {
            // Tournaments count whole weeks, the one before his first start, too: no best run may be below theirs.
            const DateTime since(call.account.since), firstWeek = MondayOf(since).AddDays(-7), now = DateTime::UtcNow();
            const auto level = LevelOf(call.account);
            // The start is the caller's, not the runner's. If it was Wednesday the 10th, the best
            // counts from Monday the 1st, but the runs only from the 10th.
            known.Set("0", HouseRunners::Between(*runner, firstWeek, now, level).best);
            known.Set("1", HouseRunners::Between(*runner, since, now, level).runs);
        }
        const auto entries = MakeDict({});
        for (const auto& [number, value] : known)
            entries->Set(number, MakeDict({{"id", std::atoi(number.c_str())}, {"value", value}}));
        metrics.push_back(MakeDict({{"uid", id}, {"entries", entries}}));
    }
    return MakeDict({{"metrics", MakeList(std::move(metrics))}});
}

BackEnd::Json BackEnd::GetMail(const Call& call) {
    std::vector<Value> mails;
    for (const Value& each : *_content->GetList("mails")) {
        const Json mail = each.Dict();
        // Claiming does not take a mail off this list; only reading does.
        if (!mail || std::ranges::count(call.account.readMails, mail->GetString("id").value_or("")) > 0)
            continue;
        // A copy, because the date differs from player to player and the content is shared by them
        // all.
        const auto sent = std::make_shared<JsonDict>(*mail);
        sent->Set("sent", TimeText(DateTime(call.account.since)));
        mails.push_back(sent);
    }
    return MakeDict({{"mail", MakeList(std::move(mails))}});
}
BackEnd::Json BackEnd::ClaimMail(const Call& call) {
    // The same again until it has been read: whoever missed the answer may ask once more.
    const std::string id = call.body.GetString("id").value_or("");
    for (const Value& each : *_content->GetList("mails"))
        if (const Json mail = each.Dict();
            mail && mail->GetString("id") == id && std::ranges::count(call.account.readMails, id) == 0)
            return MakeDict({{"attachments", mail->GetList("attachments")}});
    throw Refusal{404, "No such mail"};
}
// Ends the life of a mail for this player: GetMail leaves it out from now on, and ClaimMail
// answers 404.
BackEnd::Json BackEnd::ReadMail(const Call& call) {
    call.account.readMails.push_back(call.body.GetString("id").value_or(""));
    return MakeDict({});
}
BackEnd::Json BackEnd::RedeemCode(const Call& call) {
    const std::string typed = call.body.GetString("code").value_or("");
    for (const auto& [code, gifts] : *_content->GetDict("codes")) {
        // Neither case nor surrounding blanks matter, so " ab12 " finds "AB12". Used codes are
        // compared in the content's spelling, not the typed one.
        if (!Engine::AreEqualInAnyCase(code, Engine::Trimmed(typed)))
            continue;
        if (std::ranges::count(call.account.usedCodes, code) > 0)
            throw Refusal{409, "Used before"};
        // The same each time, for an answer may get lost. The player's wallet knows what it has had.
        return MakeDict({{"attachments", gifts}});
    }
    throw Refusal{403, "No such code"};
}

}  // namespace Server
