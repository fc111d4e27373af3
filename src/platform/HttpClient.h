#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "platform/Dispatcher.h"

namespace wendlow {

struct HttpRequest {
    std::string url;
    // Seconds to connect, and to go without a byte.
    double timeout = 10;
    // Seconds for the whole request; 0 for no end.
    double totalTimeout = 0;
    // Where the body goes instead of into memory. It appears there only when it is whole.
    std::filesystem::path file;
};

struct HttpAnswer {
    int status = 0;
    std::string body;
    int64_t contentLength = -1;  // as the server tells it; -1 when it doesn't
};

// Web requests that never block the main loop. Certificates are always checked. An answer of 400 or above is an error
// with its httpCode, except for posts, whose answer is handed over as it is.
class HttpClient {
public:
    using Answer = Dispatcher::Answer<HttpAnswer>;

    explicit HttpClient(Dispatcher& dispatcher);
    ~HttpClient();  // abandons what is under way

    Dispatcher::CallId Get(const HttpRequest& request, const Object* owner, Answer answer);
    // Asks for the headers alone.
    Dispatcher::CallId Head(const HttpRequest& request, const Object* owner, Answer answer);
    Dispatcher::CallId PostForm(const HttpRequest& request,
                                const std::vector<std::pair<std::string, std::string>>& form, const Object* owner,
                                Answer answer);
    void Cancel(Dispatcher::CallId call);
    // Of a request under way; nothing of any other.
    struct Progress {
        int64_t received = 0;
        int64_t expected = 0;  // 0 when the server doesn't tell
    };
    Progress GetProgress(Dispatcher::CallId call) const;

    // The most that is held in memory of one body.
    static constexpr int64_t BODY_LIMIT = 64 << 20;

private:
    struct Transfer;
    class Engine;
    Dispatcher::CallId Send(std::shared_ptr<Transfer> transfer, const HttpRequest& request, const Object* owner,
                            Answer answer);

    Dispatcher& m_dispatcher;
    std::unique_ptr<Engine> m_engine;
    std::map<Dispatcher::CallId, std::weak_ptr<Transfer>> m_transfers;
};

}  // namespace wendlow
