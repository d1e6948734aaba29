/*
 * Answers requests without a server, at one of two levels. The HTTP client turns a request's path
 * and method into a folder and lets its subclass read the response file there; the resolver goes
 * no further than the method and the last part of the path, and calls a registered function that
 * makes the response object. Both look up the settings of their service at the start of a call and
 * apply the delay after the answer is ready. The forced status code applies to the HTTP client
 * alone.
 */
#include "Backend/Accounts/MockBackEnd.h"

#include "Backend/Requests/AppServicesSettings.h"
#include "Engine/Platform/Files.h"
#include "Engine/Text.h"
#include "Foundation/Settings/Settings.h"
#include "Foundation/Storage/FileStorage.h"

#include <filesystem>

namespace QARVO::Dunrail::Meta {

namespace {

// Gives a copy, so a coroutine can keep it across its awaits whatever becomes of the settings
// object. A service without an entry gets the defaults.
AppServiceSettings SettingsOf(const std::string& service) {
    const AppServiceSettings* const known = Core::Settings::Settings::Fetch<AppServicesSettings>()->Get(service);
    return known ? *known : AppServiceSettings();
}
std::string PathIn(const std::string& url) {
    const std::size_t scheme = url.find("://");
    const std::size_t path = url.find('/', scheme == url.npos ? 0 : scheme + 3);
    // With neither mark, npos minus path exceeds what is left, and substr stops at the end of the
    // url.
    return path == url.npos ? "" : url.substr(path, url.find_first_of("?#", path) - path);
}

}  // namespace

Engine::Task<Engine::HttpResponse> MockHttpClient::Send(Engine::HttpRequest request,
                                                        Engine::CancellationToken cancellation) {
    const AppServiceSettings settings = SettingsOf(_serviceName);
    Engine::HttpResponse response{200};
    // Other methods read no file and keep the 200 with an empty body.
    if (request.method == "GET" || request.method == "POST") {
        try {
            // PathIn gives either nothing or a text that begins with a slash, so none is put
            // between it and the service name.
            response.body = ReadResponse("Test/ServicesMockData/" + _serviceName + PathIn(request.url) + "/" +
                                         Engine::InSmallLetters(request.method));
        } catch (const std::exception&) {
            response.status = 404;
        }
    }
    // Comes after the reading, so that it also replaces the 404 of a missing file. A body that was
    // read stays in the response.
    if (settings.EnforceStatusCode)
        response.status = static_cast<int>(settings.DefaultStatusCode);
    if (settings.DelayInMS > 0)
        co_await Engine::Delay(settings.DelayInMS, std::move(cancellation));
    co_await Engine::Yield();
    co_return response;
}
std::string MockHttpClientEditor::ReadResponse(const std::string& folder) const {
    const Core::Storage::FileStorage storage(Engine::Folders::ApplicationData() + "/" + folder);
    return Core::Storage::Convert::ToString(storage.ReadStream(ResponseFile));
}
std::string MockHttpClientPackagedFiles::ReadResponse(const std::string& folder) const {
    return Engine::PackedFiles::ReadText(folder + "/" + ResponseFile);
}

// emplace leaves an existing entry alone, so a second registration throws and the first function
// stays in force.
void MockRequestResolver::RegisterResolver(const std::string& method, const std::string& url, Factory factory) {
    if (!_resolvers.emplace(std::pair(method, url), std::move(factory)).second)
        throw Engine::DuplicateKeyException("There is an answer for " + method + " " + url + " already.");
}
// The pointer leads into a std::map, whose elements stay where they are when others are added.
const MockRequestResolver::Factory* MockRequestResolver::Get(const std::string& method, const std::string& url) const {
    const auto found = _resolvers.find({method, url});
    return found == _resolvers.end() ? nullptr : &found->second;
}

Reply<RestResponse> MockRequestResolver::SendRequest(const Engine::TypeInfo& response, std::string method,
                                                     std::string url, std::optional<std::string> /*content*/,
                                                     bool /*addAuthToken*/) {
    const AppServiceSettings settings = SettingsOf(_id);
    const std::string key = std::filesystem::path(PathIn(url)).stem();
    std::shared_ptr<RestResponse> answer;
    if (const Factory* const factory = Get(method, key)) {
        answer = (*factory)();
        const RestResponse* const given = answer.get();
        if (given && !Engine::Types::Of(typeid(*given)).DerivesFrom(response))
            answer = nullptr;  // it is the answer to another question
    } else {
        // An unknown call still gets an object of the type that was asked for, so the caller can
        // read its status like that of a real reply.
        answer = std::static_pointer_cast<RestResponse>(response.MakeShared());
        answer->StatusCode = HttpStatusCode::NotFound;
        answer->RawResponse = "";
    }
    if (settings.DelayInMS > 0)
        co_await Engine::Delay(settings.DelayInMS);
    co_await Engine::Yield();
    co_return answer;
}

}  // namespace QARVO::Dunrail::Meta
