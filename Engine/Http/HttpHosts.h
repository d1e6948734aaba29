#pragma once

#include "Engine/Http/HttpClient.h"

#include <functional>
#include <optional>

namespace Engine {

/// Who answers for a host. Nobody does until the program or a test says so: no test leaves the machine by
/// accident.
class HttpHosts {
public:
    /// Called on the thread that sends, or on the main thread in a later frame. An HttpException is a failed
    /// exchange; the answer's milliseconds pass before it arrives.
    using Answer = std::function<HttpResponse(const HttpRequest&)>;

    static void Lead(std::string host, Answer answer);            // a function answers
    static void Redirect(std::string host, std::string address);  // the same requests go to that address
    static void OpenNetwork();  // all other hosts are real, but for those that end in ".test" and ".invalid"
    static void Forget();

    struct Way {
        Answer answer;
        std::string address;  // when there is no function; empty: where the request says
    };
    static Way To(const std::string& host);
};

}  // namespace Engine
