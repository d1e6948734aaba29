/*
 * Signs the player in through FacebookAuthentication and asks Facebook's graph for names, friends
 * and pictures. QueryGraphAsync turns the service's callback into a coroutine, and ReadGraph
 * parses the answer into one of the structs below. InitializeProviderAsync comes first: it starts
 * the service and picks up a session that is already there, while ConnectToProvider refuses as
 * long as the service isn't initialized. _isConnected gates UserID and GetFriendsAsync, so it has
 * to be set before either is of use.
 */
#include "Backend/Providers/FacebookSocialProvider.h"

#include "Components/Json/JsonApi.h"
#include "Engine/Completion.h"
#include "Engine/Http/Url.h"
#include "Engine/Platform/Log.h"
#include "Engine/Rendering/Texture.h"
#include "Engine/World.h"
#include "Foundation/CrashReporting/DunrailException.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"

namespace QARVO::Dunrail::Meta {

using Engine::FacebookService;
using Engine::Task;

// What Facebook's graph answers, under its own names.

struct FBFriendGraphEntry {
    std::string first_name;
    std::string id;
};
struct FBGraphPagination {
    std::string next;  // the query of the next page
};
struct FBFriendsGraphResult {
    // An optional keeps a missing list apart from an empty one: GetFriendsAsync throws for the
    // first and adds nobody for the second.
    std::optional<std::vector<FBFriendGraphEntry>> data;
    FBGraphPagination paging;
};
struct FBNameGraphResult {
    std::string first_name;
    std::string id;
};
struct FBProfileImageResultData {
    bool is_silhouette = false;
    std::string url;
};
struct FBProfileImageResult {
    std::shared_ptr<FBProfileImageResultData> data;
};

void Describe(Engine::TypeBuilder<FBFriendGraphEntry>& type) {
    type.Field<&FBFriendGraphEntry::first_name>().Field<&FBFriendGraphEntry::id>();
}
void Describe(Engine::TypeBuilder<FBGraphPagination>& type) { type.Field<&FBGraphPagination::next>(); }
void Describe(Engine::TypeBuilder<FBFriendsGraphResult>& type) {
    type.Field<&FBFriendsGraphResult::data>().Field<&FBFriendsGraphResult::paging>();
}
void Describe(Engine::TypeBuilder<FBNameGraphResult>& type) {
    type.Field<&FBNameGraphResult::first_name>().Field<&FBNameGraphResult::id>();
}
void Describe(Engine::TypeBuilder<FBProfileImageResultData>& type) {
    type.Field<&FBProfileImageResultData::is_silhouette>().Field<&FBProfileImageResultData::url>();
}
void Describe(Engine::TypeBuilder<FBProfileImageResult>& type) { type.Field<&FBProfileImageResult::data>(); }
// Each struct that ReadGraph fills has its object here, and so does each struct nested in one.
static const Engine::Described<FBFriendGraphEntry> friendGraphEntry;
static const Engine::Described<FBGraphPagination> graphPagination;
static const Engine::Described<FBFriendsGraphResult> friendsGraphResult;
static const Engine::Described<FBNameGraphResult> nameGraphResult;
static const Engine::Described<FBProfileImageResultData> profileImageResultData;
static const Engine::Described<FBProfileImageResult> profileImageResult;

namespace {

const std::vector<std::string> FacebookSDKNeededPermissions = {"public_profile", "user_friends"};

/// None when nobody can read it. The addresses in it may hold the access token, so no log line quotes it.
template <class T>
std::shared_ptr<T> ReadGraph(const std::string& text) {
    Components::Json::JsonContext context;
    context.OmitExcerpts = true;
    try {
        return Components::Json::JsonApi::Deserialize<T>(text, &context);
    } catch (const std::exception&) {
        return nullptr;
    }
}
// Records the failure without throwing, so the caller can go on and return what it has.
void Report(const std::string& what) {
    FirebaseCrashlyticsWrapper::LogException(DunrailException(what));
    Engine::LogError(what);
}

Engine::Ref<Engine::Texture> ReadPicture(const std::string& bytes) {
    // Made before the bytes are known to be readable, so a failed read has to destroy it again;
    // the caller then gets an empty Ref.
    Engine::Texture& picture = Engine::World::Current().CreateData<Engine::Texture>("ProfileImage");
    try {
        picture.ReadPng(bytes);
        return picture;
    } catch (const std::exception&) {
        Engine::Destroy(picture);
        return {};
    }
}

}  // namespace

// The base class is initialized first and is passed the logger as it is; only then is it moved
// into _authentication.
FacebookSocialProvider::FacebookSocialProvider(Core::Logging::Log logger,
                                               std::shared_ptr<Engine::HttpClient> httpClient)
    : SocialProvider(logger), _authentication(std::move(logger)), _httpClient(std::move(httpClient)) {}

void FacebookSocialProvider::LogFailure(const char* what, const std::exception_ptr& failure) const {
    _logger.Exception(DunrailException(what, failure));
}
std::string FacebookSocialProvider::UserID() const {
    // Read from the service at each call, so the id is empty once the token is gone, even while
    // _isConnected is true.
    const auto token = FacebookService::Current().CurrentAccessToken();
    return _isConnected && token ? token->userId : "";
}

// False means that the service can't be used. Nobody being signed in still gives true, and so does
// an exception from the name request, though that one leaves _isConnected false.
Task<bool> FacebookSocialProvider::InitializeProviderAsync(bool consentGiven) {
    bool isInitialized = false;
    try {
        isInitialized = co_await _authentication.Init(consentGiven);
    } catch (const std::exception&) {
        LogFailure("FacebookSocialProvider InitializeProviderAsync", std::current_exception());
        co_return false;
    }
    if (!isInitialized) {
        _logger.WarningFormat("Attempt to init Facebook failed. ConsentGiven: {0}", consentGiven);
        co_return false;
    }
    if (FacebookService::Current().IsLoggedIn()) {
        try {
            // Set before the name is requested, because UserID gives an empty string while it is
            // false. The catch below takes it back.
            _isConnected = true;
            _name = co_await RequestNameAsync(UserID());
        } catch (const std::exception&) {
            LogFailure("FacebookSocialProvider Initial RequestNameAsync", std::current_exception());
            _isConnected = false;
        }
    }
    co_return true;
}

Task<bool> FacebookSocialProvider::ConnectToProvider() {
    const FacebookService& service = FacebookService::Current();
    // Neither case needs a login: without the service none is possible, and with somebody signed
    // in none is due. So the answer is simply whether the service is initialized.
    if (!service.IsInitialized() || service.IsLoggedIn()) {
        co_await Engine::Yield();
        _isConnected = service.IsInitialized();
        co_return _isConnected;
    }
    try {
        co_await _authentication.RequestCredentials({}, FacebookSDKNeededPermissions);
        // The service is asked again, and the flag is set before UserID is used on the next lines.
        _isConnected = service.IsLoggedIn();
        if (_isConnected)
            _name = co_await RequestNameAsync(UserID());
    } catch (const std::exception&) {
        LogFailure("FacebookSocialProvider ConnectToProvider", std::current_exception());
        _isConnected = false;
    }
    co_return _isConnected;
}
Task<void> FacebookSocialProvider::DisconnectFromProvider() {
    const FacebookService& service = FacebookService::Current();
    if (_isConnected && service.IsInitialized() && service.IsLoggedIn()) {
        _authentication.Disconnect();
        _isConnected = false;
    }
    co_return;
}
Task<Auth::Meta::AuthProviderCredentials> FacebookSocialProvider::GetAuthCredentials() {
    // May start a login of its own if the session has run out. Unlike in ConnectToProvider, a
    // failure here is thrown to the caller.
    const auto credentials = co_await _authentication.RequestCredentials({}, FacebookSDKNeededPermissions);
    co_return Auth::Meta::AuthProviderCredentials::ForFacebook(credentials.AuthToken);
}

// An error stays in the result for the caller to check; a request that the service cancelled ends
// the wait as cancelled.
Task<FacebookSocialProvider::GraphResult> FacebookSocialProvider::QueryGraphAsync(
    std::string query, Engine::CancellationToken cancellation) {
    const auto answered = std::make_shared<Engine::Completion<GraphResult>>();
    FacebookService::Current().Get(std::move(query), [answered](GraphResult result) {
        if (result.isCancelled)
            answered->Cancel();
        else
            answered->Settle(std::move(result));
    });
    GraphResult result = co_await answered->Wait();
    // The token doesn't stop the request: a cancel is noticed once the answer is in, and the
    // answer is then dropped.
    cancellation.ThrowIfCancelled();
    co_return result;
}

// A failed query falls back to the id, an unreadable answer to an empty name. For the id 42 the
// query is /42?fields=first_name, and an error yields "42" as the name.
Task<std::string> FacebookSocialProvider::RequestNameAsync(std::string userId) {
    const GraphResult result =
        co_await QueryGraphAsync("/" + Engine::EscapedSegment(userId) + "?fields=first_name", {});
    if (!result.error.empty()) {
        Engine::LogWarning("[FacebookSocialProvider] Failed to get name.\n" + result.error);
        co_return userId;
    }
    if (const auto name = ReadGraph<FBNameGraphResult>(result.text))
        co_return name->first_name;
    Report("[FacebookSocialProvider] Failed to deserialize friend name.\n");
    co_return "";
}

// Collects the friends page by page. A failed or unreadable page ends the loop but keeps what came
// before: if the first page brings 25 friends and the second fails, the caller gets those 25.
Task<std::vector<SocialProfile>> FacebookSocialProvider::GetFriendsAsync() {
    std::vector<SocialProfile> friends;
    if (!_isConnected)
        co_return friends;
    for (std::string query = "/me/friends?fields=first_name"; !query.empty();) {
        const GraphResult result = co_await QueryGraphAsync(query, {});
        if (!result.error.empty()) {
            Report("[FacebookSocialProvider] Failed to fetch friends. Error: " + result.error + ".\n");
            co_return friends;
        }
        const auto page = ReadGraph<FBFriendsGraphResult>(result.text);
        if (!page) {
            Report("[FacebookSocialProvider] failed to deserialize friends data.\n");
            co_return friends;
        }
        if (!page->data)
            throw Engine::FormatException("Facebook's answer about friends has no data.");
        for (const FBFriendGraphEntry& entry : *page->data) {
            // The reference holds only until the next emplace_back, which may move the vector's
            // storage, so it is used at once.
            const SocialProfile& profile = friends.emplace_back(SocialProfile{entry.id, entry.first_name});
            _friends.Set(entry.id, profile);
        }
        // A page that names no next one leaves this empty, which ends the loop.
        query = page->paging.next;
    }
    co_return friends;
}

// Works in two steps: the graph tells the picture's address, then the HTTP client fetches the
// file. An error in the answer, a bad status or unreadable bytes give an empty Picture, while a
// cancel throws.
Task<SocialProvider::Picture> FacebookSocialProvider::RequestProfileImageAsync(std::string userId, int sizePixels,
                                                                               Engine::CancellationToken cancellation) {
    // With redirect=0 the graph answers with JSON in place of the image itself. The size is used
    // twice, for a square: 42 and 128 give /42/picture?redirect=0&width=128&height=128.
    std::string query =
        Engine::Format("/{0}/picture?redirect=0&width={1}&height={1}", Engine::EscapedSegment(userId), sizePixels);
    // From here on the query may hold the access token, so the warning below names the user and
    // not the query.
    if (const auto token = FacebookService::Current().CurrentAccessToken(); token && !token->text.empty())
        query += "&access_token=" + token->text;
    const GraphResult result = co_await QueryGraphAsync(std::move(query), cancellation);
    if (!result.error.empty())
        Engine::LogWarning("[FacebookSocialProvider] Failed to fetch profile image for: " + userId + "\n" +
                           result.error);
    if (!result.error.empty() || result.text.empty())
        co_return Picture();
    const auto found = ReadGraph<FBProfileImageResult>(result.text);
    // A silhouette is the placeholder for somebody without a picture of his own, so it counts as
    // none.
    if (!found || !found->data || found->data->is_silhouette || found->data->url.empty())
        co_return Picture();

    const Engine::HttpResponse file = co_await _httpClient->Send({"GET", found->data->url}, cancellation);
    // Only a 2xx status with a body will do: a 404 is refused, and so is a 200 with nothing in it.
    if (file.status < 200 || file.status > 299 || file.body.empty())
        co_return Picture();
    co_return ReadPicture(file.body);
}

}  // namespace QARVO::Dunrail::Meta
