/*
 * Turns account records into JSON text and back. Writing builds nested dictionaries with the
 * Written helpers and passes them to the JSON writer; reading parses the text first and then takes
 * it apart with Record, TextOf and ListOf, which check the type of what they fetch. The stored
 * identity goes both ways, so its writer and reader must use the same member names. The state of
 * the back end is only read, and request parameters are only written. Dates have their own pair of
 * functions, which must agree on the format too.
 */
#include "Backend/Accounts/AuthJson.h"

#include "Backend/Accounts/AuthErrors.h"
#include "Engine/Json/Json.h"

#include <cstdio>

namespace QARVO::Auth::Meta {

using Engine::DateTime;
using Engine::DateTimeKind;
using Engine::JsonDict;
using Engine::JsonList;
using Engine::TimeSpan;
using Engine::Value;

namespace {

// A text that is missing becomes an empty Value, so its member is still set and TextOf reads it
// back as missing.
Value Written(const Text& text) { return text ? Value(*text) : Value(); }
std::shared_ptr<JsonDict> Written(std::initializer_list<std::pair<const char*, Value>> members) {
    auto dict = std::make_shared<JsonDict>();
    for (const auto& [name, value] : members)
        dict->Set(name, value);
    return dict;
}
// Keeps "no links known" apart from "no links": the first is an empty Value, the second an empty
// list, and ListOf tells them apart again.
Value Written(const std::optional<std::vector<AuthUserLink>>& links) {
    if (!links)
        return {};
    const auto list = std::make_shared<JsonList>();
    for (const AuthUserLink& link : *links)
        list->Add(Written({{"provider", link.Provider.ID()}, {"id", Written(link.ID)}}));
    return list;
}

Value Parsed(std::string_view text) {
    Engine::JsonReading reading = Engine::ReadJson(text, Engine::JsonRules::LastNameWins);
    if (reading.error)
        throw ParseException(reading.error->ToText());
    // A member of a local object isn't moved by a plain return; without the move the whole
    // document would be copied.
    return std::move(reading.value);
}

/// A record that must not be null.
std::shared_ptr<JsonDict> Record(const Value& value) {
    // Null gives another kind of exception than a wrong type does, so a handler for ParseException
    // doesn't catch it.
    if (value.IsNone())
        throw Engine::InvalidOperationException("typecode is null, struct not supported");
    if (auto record = value.Dict())
        return record;
    throw ParseException("an object was expected");
}
// An absent member counts as an empty record, whose fields then read as missing. A member that is
// there but null still throws.
std::shared_ptr<JsonDict> Record(const JsonDict& dict, std::string_view name) {
    const Value* const value = dict.Find(name);
    return value ? Record(*value) : std::make_shared<JsonDict>();
}
// Only none counts as missing. A number or a list throws, and the message names the member but not
// its value.
Text TextOf(const JsonDict& dict, std::string_view name) {
    const Value& value = dict[name];
    if (value.IsNone())
        return std::nullopt;
    if (const auto* const text = value.If<std::string>())
        return *text;
    throw ParseException('"' + std::string(name) + "\" is no text");
}
// Each element must be an object: a null or a bare text among them makes the whole list fail.
template <class T, class F>
std::optional<std::vector<T>> ListOf(const JsonDict& dict, std::string_view name, F read) {
    const Value& value = dict[name];
    if (value.IsNone())
        return std::nullopt;
    const auto list = value.List();
    if (!list)
        throw ParseException('"' + std::string(name) + "\" is no list");
    std::vector<T> read_;
    for (const Value& element : *list)
        read_.push_back(read(*Record(element)));
    return read_;
}
// A link without a name gets the default provider instead of being dropped.
AuthProvider ProviderOf(const Text& name) { return name ? AuthProvider(*name) : AuthProvider(); }

}  // namespace

std::string AuthJson::Serialize(const AuthStoredIdentity& identity) {
    const AuthIdentityToken& token = identity.IdentityToken;
    return Serialize(*Written(
        {{"user", Written({{"id", Written(identity.User.ID)}, {"links", Written(identity.User.Links)}})},
         {"refreshToken", Written({{"token", Written(identity.RefreshToken.Token)}})},
         {"identityToken", Written({{"token", Written(token.Token)}, {"expiresAt", DateText(token.ExpiresAt)}})}}));
}
// Serves both as the last step for a stored identity and for parameters from outside.
std::string AuthJson::Serialize(const JsonDict& parameters) {
    if (auto text = Engine::WriteJson(parameters))
        return *std::move(text);
    throw Engine::InvalidOperationException("These parameters have no JSON form.");
}

// A document without one of its three sections still loads, with that section's fields empty. A
// section of the wrong type doesn't.
template <>
AuthStoredIdentity AuthJson::Deserialize(std::string_view text) {
    const auto document = Record(Parsed(text));
    const auto user = Record(*document, "user");
    const auto token = Record(*document, "identityToken");
    AuthStoredIdentity identity;
    identity.User.ID = TextOf(*user, "id");
    identity.User.Links = ListOf<AuthUserLink>(*user, "links", [](const JsonDict& link) {
        return AuthUserLink{ProviderOf(TextOf(link, "provider")), TextOf(link, "id")};
    });
    identity.RefreshToken.Token = TextOf(*Record(*document, "refreshToken"), "token");
    identity.IdentityToken.Token = TextOf(*token, "token");
    // A missing date leaves the default in place, but one that can't be read fails the whole
    // document, so a token never gets a made-up expiry.
    if (const Text expiresAt = TextOf(*token, "expiresAt")) {
        const auto date = ReadDate(*expiresAt);
        if (!date)
            throw ParseException("\"expiresAt\" is no date");
        identity.IdentityToken.ExpiresAt = *date;
    }
    return identity;
}

template <>
std::optional<StateResponse> AuthJson::Deserialize(std::string_view text) {
    const Value value = Parsed(text);
    // Must be asked before Record, which throws on null.
    if (value.IsNone())
        return std::nullopt;
    const auto document = Record(value);
    StateResponse state;
    state.idToken = TextOf(*document, "idToken");
    state.idTokenTtl = document->GetInt("idTokenTtl");
    state.refreshToken = TextOf(*document, "refreshToken");
    // A null user is allowed here and leaves the state without one. The check comes first because
    // Record would throw.
    if (!(*document)["user"].IsNone()) {
        const auto user = Record(*document, "user");
        state.user = {TextOf(*user, "id"), ListOf<LinkResponse>(*user, "links", [](const JsonDict& link) {
                          // The back end calls the provider "type", while the stored identity
                          // calls it "provider".
                          return LinkResponse{TextOf(link, "type"), TextOf(link, "id")};
                      })};
    }
    return state;
}

// "2025-02-10T12:00:00.0000001+01:00": the fraction only when there is one; then "Z" for UTC, the way from it
// for local times, and nothing when nobody knows.

std::string AuthJson::DateText(DateTime date) {
    char text[64];
    int length = std::snprintf(text, sizeof text, "%04d-%02d-%02dT%02d:%02d:%02d", date.Year(), date.Month(),
                               date.Day(), date.Hour(), date.Minute(), date.Second());
    // Gives the free rest of the buffer. It is called anew for each piece, because length has
    // grown in between.
    const auto end = [&] { return std::pair(text + length, sizeof text - static_cast<std::size_t>(length)); };
    // Ticks within the second, padded to seven digits: 1 becomes ".0000001". Zero writes nothing.
    if (const auto fraction = static_cast<int>(date.Ticks() % TimeSpan::TicksPerSecond))
        length += std::snprintf(end().first, end().second, ".%07d", fraction);
    if (date.Kind() == DateTimeKind::Utc)
        length += std::snprintf(end().first, end().second, "Z");
    if (date.Kind() == DateTimeKind::Local) {
        // The distance from UTC comes from the date itself. -210 minutes become "-03:30": the sign
        // is written once, so both parts use the absolute value.
        const int minutes = static_cast<int>((date - date.ToUtc()).TotalMinutes());
        length += std::snprintf(end().first, end().second, "%c%02d:%02d", minutes < 0 ? '-' : '+',
                                std::abs(minutes) / 60, std::abs(minutes) % 60);
    }
    return text;
}

std::optional<DateTime> AuthJson::ReadDate(std::string_view text) {
    // Takes a fixed prefix and then exactly count digits off the front of text. On failure text
    // stays as it was.
    const auto digits = [&text](std::size_t count, std::string_view before) -> std::optional<int> {
        int number = 0;
        if (!text.starts_with(before) || text.size() < before.size() + count)
            return std::nullopt;
        for (const char digit : text.substr(before.size(), count)) {
            if (digit < '0' || digit > '9')
                return std::nullopt;
            number = number * 10 + (digit - '0');
        }
        text.remove_prefix(before.size() + count);
        return number;
    };
    // Declarators are evaluated from left to right, so each call goes on where the one before
    // stopped. Don't reorder them.
    const auto year = digits(4, ""), month = digits(2, "-"), day = digits(2, "-");
    const auto hour = digits(2, "T"), minute = digits(2, ":"), second = digits(2, ":");
    if (!year || !month || !day || !hour || !minute || !second)
        return std::nullopt;
    auto date = DateTime::From(*year, *month, *day, *hour, *minute, *second);
    // Needs all seven digits, as DateText writes them: ".5" is refused. An eighth digit is left
    // over and fails as an offset below.
    if (date && text.starts_with('.')) {
        const auto fraction = digits(7, ".");
        if (!fraction)
            return std::nullopt;
        date = *date + TimeSpan{*fraction};
    }
    // Also returns a date that couldn't be built, before anything below dereferences it.
    if (!date || text.empty())
        return date;
    if (text == "Z")
        return date->As(DateTimeKind::Utc);
    // Anything but a minus is taken for a plus; digits then refuses it if no "+" is there.
    const int sign = text.starts_with('-') ? -1 : 1;
    const auto hours = digits(2, sign < 0 ? "-" : "+"), minutes = digits(2, ":");
    if (!hours || !minutes || !text.empty())
        return std::nullopt;
    // "12:00:00+01:00" loses 60 minutes, is 11:00 in UTC, and then becomes local time. The moment
    // is kept, the written offset isn't.
    return (*date - TimeSpan::Minutes(sign * (*hours * 60 + *minutes))).As(DateTimeKind::Utc).ToLocal();
}

}  // namespace QARVO::Auth::Meta
