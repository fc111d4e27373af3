#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <functional>
#include <string>
#include <thread>
#include <vector>

namespace wendlow {

// Answers requests on loopback, and remembers what it was asked.
class LoopbackServer {
public:
    using Responder = std::function<std::string(const std::string& request)>;

    // The same to every request; nothing at all for an empty text.
    explicit LoopbackServer(std::string answer) : LoopbackServer([answer](const std::string&) { return answer; }) {}
    explicit LoopbackServer(Responder respond) : m_respond(std::move(respond)) {
        m_socket = socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        bind(m_socket, reinterpret_cast<sockaddr*>(&address), size);
        getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &size);
        listen(m_socket, 8);
        m_port = ntohs(address.sin_port);
        m_thread = std::thread([this] { Serve(); });
    }
    ~LoopbackServer() {
        shutdown(m_socket, SHUT_RDWR);
        m_thread.join();
        close(m_socket);
    }
    std::string Url(const std::string& path) const { return "http://127.0.0.1:" + std::to_string(m_port) + path; }
    // To be read when the answer has come.
    std::vector<std::string> requests;
    // Sends so many bytes and rests, again and again.
    std::atomic<size_t> bytesAtATime = 0;

private:
    // The head, and as much of the body as it announces.
    static std::string Receive(int client) {
        std::string request;
        char buffer[4096];
        size_t whole = std::string::npos;
        while (request.size() < whole) {
            const ssize_t size = recv(client, buffer, sizeof buffer, 0);
            if (size <= 0)
                break;
            request.append(buffer, static_cast<size_t>(size));
            const size_t head = request.find("\r\n\r\n");
            const size_t length = request.find("Content-Length: ");
            if (head != std::string::npos)
                whole = head + 4 + (length < head ? std::stoul(request.substr(length + 16)) : 0);
        }
        return request;
    }
    void Send(int client, const std::string& answer) const {
        const size_t step = bytesAtATime ? bytesAtATime.load() : answer.size();
        for (size_t sent = 0; sent < answer.size(); sent += step) {
            send(client, answer.data() + sent, std::min(step, answer.size() - sent), MSG_NOSIGNAL);
            if (bytesAtATime)
                std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
    }
    void Serve() {
        for (int client; (client = accept(m_socket, nullptr, nullptr)) >= 0;) {
            requests.push_back(Receive(client));
            const std::string answer = m_respond(requests.back());
            if (answer.empty()) {
                m_silent.push_back(client);
                continue;
            }
            Send(client, answer);
            close(client);
        }
        for (const int client : m_silent)
            close(client);
    }
    Responder m_respond;
    std::vector<int> m_silent;
    int m_socket;
    int m_port;
    std::thread m_thread;
};

}  // namespace wendlow
