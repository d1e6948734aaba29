#pragma once

#include <memory>
#include <string>

namespace Engine {
class JsonDict;
}
namespace Server {
class BackEnd;
class SignIn;
}  // namespace Server

namespace Desktop {

/// Decides who answers the game's calls: the program's own back end, another one, or nobody.
///
/// The own one keeps its accounts in a file beside the player's data. With either, players sign in on this
/// computer.
class OwnServer {
public:
    enum class Way { Here, Elsewhere, Nobody };

    OwnServer(Way way, const std::string& address);
    ~OwnServer();

private:
    class File;

    void AnswerHere(const std::shared_ptr<Engine::JsonDict>& content);
    void AskElsewhere(std::string address);

    std::shared_ptr<Server::BackEnd> _backEnd;
    std::unique_ptr<Server::SignIn> _signIn;
    std::shared_ptr<File> _file;
};

}  // namespace Desktop
