#pragma once

#include "Engine/Json/JsonTree.h"
#include "Engine/Platform/SignIn.h"
#include "Engine/Platform/SystemServices.h"

#include <functional>
#include <memory>

namespace Server {

/// What happens when somebody signs in. Tests change it; players are simply accepted.
struct SignInBehaviour {
    enum class Answer { Accept, Cancel, Never };

    std::string person = {};  // his id; "": the first of the list
    Answer answer = Answer::Accept;
    bool answersWithinTheCall = false;
    bool takesFocus = false;  // as the sign-in screen of a phone does
};

struct SignInDesk;

/// What a player is told when he signs in for the first time, in his language.
using SignInNotice = std::function<Engine::Alert(const std::string& service)>;

/// Facebook and Play Games, as far as the game can tell. They know the people of the back end's content, and
/// nothing leaves this computer.
class SignIn {
public:
    explicit SignIn(std::shared_ptr<Engine::JsonDict> content, SignInNotice notice = {});  // takes the place of both
    ~SignIn();
    SignIn(const SignIn&) = delete;

    void Behave(SignInBehaviour behaviour);

private:
    std::shared_ptr<SignInDesk> _desk;
};

}  // namespace Server
