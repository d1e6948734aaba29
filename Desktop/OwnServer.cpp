/*
 * Sets up who answers calls to the two host names below. Game data comes from the shipped
 * manifest; accounts come from a back end in this process or from a given address, and with
 * Way::Nobody no host is set up at all. The own back end answers first, and a snapshot of its
 * accounts then goes to the pool, where File writes it. The persistent folder has to be set before
 * construction, for File looks it up then.
 */
#include "Desktop/OwnServer.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationManager.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Http/HttpHosts.h"
#include "Engine/Http/Url.h"
#include "Engine/Json/Json.h"
#include "Engine/Platform/Exception.h"
#include "Engine/Platform/Files.h"
#include "Engine/Platform/Log.h"
#include "Engine/Platform/SecureStore.h"
#include "Engine/Text.h"
#include "Server/BackEnd.h"
#include "Server/SignIn.h"

#include <mutex>

namespace Desktop {

using Engine::Files;
using Engine::HttpHosts;

static constexpr const char* backEndHost = "backend.test";
static constexpr const char* gameDataHost = "manifests.invalid";

/// Written on the pool. A text that is older than the one in the file is dropped.
class OwnServer::File {
public:
    std::string Read() const {
        try {
            return Files::ReadText(_path);
        } catch (const Engine::FileNotFoundException&) {
            // No file yet means no accounts yet. Other failures go on to AnswerHere, which puts
            // the file aside.
            return "";
        }
    }
    /// Where that fails, nothing takes its place: somebody may still open the folder.
    void PutAside() {
        try {
            Files::Rename(_path, _path + ".damaged");
        } catch (const std::exception& failure) {
            // From now on Write does nothing, or it would overwrite the accounts that couldn't be
            // moved away.
            _isUnread = true;
            Engine::LogError("The accounts of this computer aren't kept: " + std::string(failure.what()));
        }
    }

    // Numbers start at 1, above the initial _written, so the first text isn't dropped.
    int Next() { return ++_last; }
    void Write(int number, const std::string& text) {
        const std::scoped_lock lock(_mutex);
        // The pool may run tasks out of order: if text 3 is written before text 2 gets here, 2 is
        // dropped.
        if (number < _written || _isUnread)
            return;
        _written = number;
        try {
            Files::MakeFolders(_folder);
            Files::WriteText(_path, text, Engine::Access::Owner);  // whoever has the tokens is the player
        } catch (const std::exception& failure) {
            Engine::LogError("The accounts of this computer can't be kept: " + std::string(failure.what()));
        }
    }

private:
    const std::string _folder = Engine::Folders::Persistent();
    const std::string _path = _folder + "/server.json";
    std::atomic<int> _last = 0;
    std::mutex _mutex;
    int _written = 0;
    bool _isUnread = false;
};

OwnServer::OwnServer(Way way, const std::string& address) {
    if (way == Way::Nobody)
        return;
    HttpHosts::OpenNetwork();
    // Nobody publishes game data here: the newest is what came with the game.
    HttpHosts::Lead(gameDataHost, [manifest = Engine::ContentStore::ShippedFolder() /
                                              "tolvar/client/manifest.json"](const Engine::HttpRequest&) {
        // Read anew for each request, so nothing of it is held in memory.
        return Engine::HttpResponse{200, "OK", {}, Files::ReadText(manifest)};
    });
    const auto file = Engine::ContentStore::ShippedFolder() / "server/backend.json";
    const auto content = Engine::ReadJson(Files::ReadText(file)).value.Dict();
    if (!content)
        throw std::runtime_error(file.string() + " is no JSON object");
    // The texts are looked up when the alert is needed, not while this is constructed.
    _signIn = std::make_unique<Server::SignIn>(content, [](const std::string& service) {
        const auto& texts = QARVO::Dunrail::Meta::AppManagers::Localization();
        return Engine::Alert{service, texts.FormatString("ui.signIn.onlyHere", service),
                             texts.GetString("ui.common.ok")};
    });
    if (way == Way::Here)
        AnswerHere(content);
    else
        AskElsewhere(address);
}

void OwnServer::AskElsewhere(std::string address) {
    if (!Engine::IsSafeForSecrets(address))
        throw std::runtime_error("--server needs an address that begins with https://, for each call carries a token");
    // Without slashes at the end, a path that begins with one can follow directly.
    while (address.ends_with('/'))
        address.pop_back();
    HttpHosts::Redirect(backEndHost, address);
    // An identity of one back end is worth nothing to another one.
    const std::string host = address.substr(address.find("://") + 3);
    // Cuts off the path and replaces the colon of a port: the host "server:8443" gets the section
    // "server_8443".
    Engine::SecureStore::SetSection(Engine::Replaced(host.substr(0, host.find('/')), ":", "_"));
}

void OwnServer::AnswerHere(const std::shared_ptr<Engine::JsonDict>& content) {
    _file = std::make_shared<File>();
    try {
        // Accounts that can't be read or understood must not keep the game from starting, so it
        // goes on with empty ones.
        _backEnd = std::make_shared<Server::BackEnd>(content, _file->Read());
    } catch (const std::exception& failure) {
        Engine::LogError("The accounts of this computer begin anew: " + std::string(failure.what()));
        _file->PutAside();
        _backEnd = std::make_shared<Server::BackEnd>(content, "");
    }
    HttpHosts::Lead(backEndHost, [backEnd = _backEnd, kept = _file](const Engine::HttpRequest& request) {
        Engine::HttpResponse answer = backEnd->Answer(request);
        // Only a POST leads to saving. Number and text are taken before the pool gets the task, so
        // the text is a copy that later calls don't change.
        if (request.method == "POST")
            Engine::Detach(Engine::RunOnPool(
                [kept, number = kept->Next(), text = backEnd->AccountsText()] { kept->Write(number, text); }));
        return answer;
    });
}
// The answering function and the tasks on the pool share ownership of back end and file, so a
// write that is under way can still finish.
OwnServer::~OwnServer() { HttpHosts::Forget(); }

}  // namespace Desktop
