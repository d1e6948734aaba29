/*
 * Plays an HTTP/1.1 server on the loopback address. One thread accepts connections and gives each
 * its own thread, which gathers bytes until a request is whole, passes it to the answer function
 * and sends the result back unchanged. A connection carries one request after another until the
 * peer leaves, an answer is cut off or the port is destroyed. The answer function can run on
 * several threads at once, so it must guard what it shares.
 */
#pragma once

#include "Engine/Http/HttpClient.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <functional>
#include <thread>

/// A real port of this machine. A function answers its requests with the bytes to send back: "" is no answer,
/// and who promises a longer body than he sends cuts it off.
class LocalPort {
public:
    using Answer = std::function<std::string(const Engine::HttpRequest&)>;

    explicit LocalPort(Answer answer) : _answer(std::move(answer)), _socket(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t length = sizeof address;
        // The port in the address is 0, so the system picks a free one, and getsockname then tells
        // which.
        bind(_socket, reinterpret_cast<sockaddr*>(&address), length);
        listen(_socket, 16);
        getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &length);
        _port = ntohs(address.sin_port);
        // Started last, because the thread needs the socket already listening.
        _listener = std::jthread([this] {
            for (int client; (client = accept(_socket, nullptr, nullptr)) >= 0;)
                _clients.emplace_back([this, client] { Serve(client); });
        });
    }
    // The order matters: the flag and the shutdown end the loops, joining the listener ensures
    // that no connection is added any more, and clearing the list joins the connection threads.
    // The socket is closed when nobody uses it.
    ~LocalPort() {
        _isOver = true;
        shutdown(_socket, SHUT_RDWR);
        _listener.join();
        _clients.clear();
        close(_socket);
    }
    std::string Address() const { return "http://127.0.0.1:" + std::to_string(_port); }

    static std::string Text(const Engine::HttpResponse& response) {
        // Status 200, "OK" and the body "text" give "HTTP/1.1 200 OK", "Content-Length: 4", an
        // empty line and "text".
        std::string text = "HTTP/1.1 " + std::to_string(response.status) + " " + response.reason + "\r\n";
        for (const auto& [name, value] : response.headers)
            text += name + ": " + value + "\r\n";
        return text + "Content-Length: " + std::to_string(response.body.size()) + "\r\n\r\n" + response.body;
    }

private:
    void Serve(int client) {
        const timeval patience{0, 50'000};  // to hear of the end
        setsockopt(client, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        std::string got;
        char part[65536];
        while (!_isOver) {
            // After 50 ms without data this gives -1, adds nothing and lets the loop look at
            // _isOver again. 0 means that the peer has closed.
            const ssize_t count = recv(client, part, sizeof part, 0);
            if (count == 0)
                break;
            if (count > 0)
                got.append(part, count);
            const std::size_t head = got.find("\r\n\r\n");
            if (head == got.npos)
                continue;
            Engine::HttpRequest request = Head(got.substr(0, head));
            const std::string* const length = request.headers.Find("Content-Length");
            const std::size_t size = length ? std::stoul(*length) : 0;
            // With the head ending at 50 and a length of 10, the request is whole at 64 bytes, 4
            // of them the empty line.
            if (got.size() < head + 4 + size)
                continue;
            request.body = got.substr(head + 4, size);
            // What follows the body is the start of the next request and stays.
            got.erase(0, head + 4 + size);
            if (!Send(client, _answer(request)))
                break;
        }
        close(client);
    }
    Engine::HttpRequest Head(const std::string& text) const {
        Engine::HttpRequest request;
        // In "GET /a HTTP/1.1" the path starts at 4, which leaves "GET" before the space.
        const std::size_t path = text.find(' ') + 1;
        request.method = text.substr(0, path - 1);
        request.url = Address() + text.substr(path, text.find(' ', path) - path);
        // Each line break starts a header. The last header has none after it, so its length comes
        // out huge and substr stops at the end of the text.
        for (std::size_t at = text.find("\r\n"); at != text.npos; at = text.find("\r\n", at + 2)) {
            const std::size_t colon = text.find(": ", at);
            request.headers.Add(text.substr(at + 2, colon - at - 2),
                                text.substr(colon + 2, text.find("\r\n", colon) - colon - 2));
        }
        return request;
    }
    /// False when the answer was cut off.
    static bool Send(int client, const std::string& answer) {
        for (std::size_t sent = 0; sent < answer.size();) {
            // The system may take only a part, hence the loop. MSG_NOSIGNAL turns a vanished peer
            // into an error instead of a signal that ends the process.
            const ssize_t count = send(client, answer.data() + sent, answer.size() - sent, MSG_NOSIGNAL);
            if (count <= 0)
                return false;
            sent += count;
        }
        // The name with its colon and space is 16 characters long. A promise of 100 with 4 bytes
        // sent gives false, and Serve closes; an answer without this header, "" too, keeps the
        // connection open.
        const std::size_t length = answer.find("Content-Length: ");
        return length == answer.npos ||
               std::stoul(answer.substr(length + 16)) == answer.size() - answer.find("\r\n\r\n") - 4;
    }

    Answer _answer;
    int _socket;
    int _port = 0;
    std::atomic<bool> _isOver = false;
    // Added to by the listener thread alone, and cleared after that has been joined, so it needs
    // no lock.
    std::vector<std::jthread> _clients;
    std::jthread _listener;
};
