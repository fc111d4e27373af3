/*
 * Carries out web requests on one network thread and brings the results back to the main loop.
 * Send opens a call with the Dispatcher and queues a Transfer; the Engine's thread drives it
 * through curl and closes the call once the result stands, and the delivery then reads that result
 * on the main loop. The Dispatcher must outlive the client, whose thread still closes calls as it
 * ends.
 */
#include "platform/HttpClient.h"

#include <curl/curl.h>
#include <fmt/format.h>

#include <atomic>
#include <cstdio>
#include <mutex>
#include <thread>

namespace wendlow {

namespace {

constexpr long MOST_REDIRECTS = 5;

// Joins escaped pairs: {"a", "x y"} and {"b", "1&2"} become "a=x%20y&b=1%262".
std::string EncodeForm(const std::vector<std::pair<std::string, std::string>>& form) {
    const auto escape = [](const std::string& text) {
        char* escaped = curl_easy_escape(nullptr, text.c_str(), static_cast<int>(text.size()));
        std::string result(escaped ? escaped : "");
        curl_free(escaped);
        return result;
    };
    std::string body;
    for (const auto& [key, value] : form)
        body += (body.empty() ? "" : "&") + escape(key) + "=" + escape(value);
    return body;
}

}  // namespace

// Shared by the main loop and the network thread without a lock: the main loop fills in kind,
// request and form before Add, and reads answer and error after Close. In between it touches just
// the atomics.
struct HttpClient::Transfer {
    enum class Kind { Get, Head, Post };
    Kind kind = Kind::Get;
    HttpRequest request;
    std::string form;
    HttpAnswer answer;
    ServiceError error;
    std::atomic<int64_t> received = 0;
    std::atomic<int64_t> expected = 0;
    std::atomic<bool> cancelled = false;

    // The rest belongs to the network thread.
    Dispatcher::CallId call = 0;
    CURL* handle = nullptr;
    std::FILE* file = nullptr;
    std::filesystem::path part;
    char message[CURL_ERROR_SIZE] = "";

    void Begin();
    void End(CURLcode code);
    size_t Write(const char* data, size_t size);

private:
    void SetOptions();
    void FinishFile();
};

void HttpClient::Transfer::Begin() {
    handle = curl_easy_init();
    if (!request.file.empty()) {
        // The call's number keeps two downloads to the same path apart: call 7 writes "map.bin" to
        // "map.bin.part7" first.
        part = std::filesystem::path(request.file) += fmt::format(".part{}", call);
        file = std::fopen(part.c_str(), "wb");
    }
    SetOptions();
}

void HttpClient::Transfer::SetOptions() {
    const bool secure = request.url.starts_with("https:");
    curl_easy_setopt(handle, CURLOPT_URL, request.url.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    // A request that began encrypted may not be redirected to plain http.
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, secure ? "https" : "http,https");
    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, kind == Kind::Post ? 0L : 1L);
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, MOST_REDIRECTS);
    curl_easy_setopt(handle, CURLOPT_SSL_VERIFYPEER, 1L);
    curl_easy_setopt(handle, CURLOPT_SSL_VERIFYHOST, 2L);
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle, CURLOPT_ERRORBUFFER, message);
    curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(request.timeout * 1000));
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, 1L);
    // curl takes whole seconds here and reads 0 as no limit, so 0.5 is raised to 1.
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, std::max(1L, static_cast<long>(request.timeout)));
    curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, static_cast<long>(request.totalTimeout * 1000));
    if (kind == Kind::Head)
        curl_easy_setopt(handle, CURLOPT_NOBODY, 1L);
    if (kind == Kind::Post) {
        curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(form.size()));
        // curl keeps the pointer and copies nothing, so `form` must stay unchanged until the
        // handle is gone.
        curl_easy_setopt(handle, CURLOPT_POSTFIELDS, form.c_str());
    }
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, this);
    curl_easy_setopt(
        handle, CURLOPT_WRITEFUNCTION, +[](char* data, size_t, size_t size, void* transfer) {
            return static_cast<Transfer*>(transfer)->Write(data, size);
        });
}

// Returning less than `size` makes curl end the transfer with a write error; that is how a part
// that could not be opened, a full disk or a body above BODY_LIMIT stops it. A body that goes to a
// file has no such limit.
size_t HttpClient::Transfer::Write(const char* data, size_t size) {
    if (received == 0) {
        curl_off_t length = 0;
        curl_easy_getinfo(handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
        expected = std::max<curl_off_t>(length, 0);
    }
    received += static_cast<int64_t>(size);
    if (!request.file.empty())
        return file ? std::fwrite(data, 1, size, file) : 0;
    if (received > BODY_LIMIT)
        return 0;
    answer.body.append(data, size);
    return size;
}

// Closes before renaming, since buffered bytes may fail to reach the disk as late as in fclose.
// After an error, a failed rename included, the part is removed.
void HttpClient::Transfer::FinishFile() {
    const bool written = file && std::fclose(file) == 0;
    std::error_code failure;
    if (!error && written)
        std::filesystem::rename(part, request.file, failure);
    if (!error && (!written || failure))
        error = {CURLE_WRITE_ERROR, "WriteError", fmt::format("Cannot write {}", request.file.string())};
    if (error)
        std::filesystem::remove(part, failure);
}

// Turns curl's result into `answer` and `error`. The handle must still exist for
// curl_easy_getinfo, and the error must be set before FinishFile, which would otherwise move the
// body of a 404 to the requested path.
void HttpClient::Transfer::End(CURLcode code) {
    long status = 0;
    curl_off_t length = -1;
    curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
    curl_easy_getinfo(handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
    answer.status = static_cast<int>(status);
    answer.contentLength = length;
    if (code != CURLE_OK) {
        const char* name = code == CURLE_OPERATION_TIMEDOUT ? "TimeOut" : "ConnectionError";
        error = {code, name, *message ? message : curl_easy_strerror(code), answer.status};
    } else if (status >= 400 && kind != Kind::Post) {
        error = {CURLE_HTTP_RETURNED_ERROR, "HttpError", fmt::format("The server answered {}", status), answer.status};
    }
    if (!request.file.empty())
        FinishFile();
    curl_easy_cleanup(handle);
    handle = nullptr;
}

// The network thread.
class HttpClient::Engine {
public:
    // The static runs curl's global start once, however many engines are made. The thread starts
    // last because Loop uses m_multi at once.
    explicit Engine(Dispatcher& dispatcher) : m_dispatcher(dispatcher) {
        static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
        (void)ready;
        m_multi = curl_multi_init();
        m_thread = std::thread([this] { Loop(); });
    }
    // The join comes before the cleanup because Loop uses m_multi to its end; the wake-up saves
    // waiting out its poll.
    ~Engine() {
        m_ending = true;
        Wake();
        m_thread.join();
        curl_multi_cleanup(m_multi);
    }
    void Add(std::shared_ptr<Transfer> transfer) {
        {
            const std::lock_guard lock(m_mutex);
            m_added.push_back(std::move(transfer));
        }
        Wake();
    }
    void Wake() { curl_multi_wakeup(m_multi); }

private:
    // A round begins what is new, lets curl work, finishes what is done and then what was
    // cancelled. The poll sleeps for up to a second, but network activity or Wake ends it sooner.
    // At the end, running transfers are finished as aborted, which closes their files and removes
    // the parts.
    void Loop() {
        while (!m_ending) {
            BeginAdded();
            int running = 0;
            curl_multi_perform(m_multi, &running);
            int left = 0;
            // Finish gets copies of the message's fields, as removing the handle makes the message
            // itself invalid.
            while (const CURLMsg* done = curl_multi_info_read(m_multi, &left))
                Finish(done->easy_handle, done->data.result);
            StopCancelled();
            curl_multi_poll(m_multi, nullptr, 0, 1000, nullptr);
        }
        while (!m_running.empty())
            Finish(m_running.begin()->first, CURLE_ABORTED_BY_CALLBACK);
    }
    void BeginAdded() {
        std::vector<std::shared_ptr<Transfer>> added;
        {
            // Swapping keeps the lock short, so Add doesn't hold up the main loop while files are
            // opened here.
            const std::lock_guard lock(m_mutex);
            added.swap(m_added);
        }
        for (auto& transfer : added) {
            transfer->Begin();
            curl_multi_add_handle(m_multi, transfer->handle);
            m_running[transfer->handle] = std::move(transfer);
        }
    }
    void StopCancelled() {
        std::vector<CURL*> cancelled;
        for (const auto& [handle, transfer] : m_running) {
            if (transfer->cancelled)
                cancelled.push_back(handle);
        }
        for (CURL* handle : cancelled)
            Finish(handle, CURLE_ABORTED_BY_CALLBACK);
    }
    // `handle` must be in m_running. curl wants it out of the multi handle before End frees it,
    // and Close comes last because the main loop may read the result from then on.
    void Finish(CURL* handle, CURLcode code) {
        const auto found = m_running.find(handle);
        const std::shared_ptr<Transfer> transfer = std::move(found->second);
        m_running.erase(found);
        curl_multi_remove_handle(m_multi, handle);
        transfer->End(code);
        m_dispatcher.Close(transfer->call);
    }

    Dispatcher& m_dispatcher;
    CURLM* m_multi;
    std::mutex m_mutex;
    std::vector<std::shared_ptr<Transfer>> m_added;
    std::map<CURL*, std::shared_ptr<Transfer>> m_running;
    std::atomic<bool> m_ending = false;
    std::thread m_thread;
};

HttpClient::HttpClient(Dispatcher& dispatcher)
    : m_dispatcher(dispatcher), m_engine(std::make_unique<Engine>(dispatcher)) {}

HttpClient::~HttpClient() = default;

Dispatcher::CallId HttpClient::Get(const HttpRequest& request, const Object* owner, Answer answer) {
    return Send(std::make_shared<Transfer>(), request, owner, std::move(answer));
}

Dispatcher::CallId HttpClient::Head(const HttpRequest& request, const Object* owner, Answer answer) {
    auto transfer = std::make_shared<Transfer>();
    transfer->kind = Transfer::Kind::Head;
    return Send(std::move(transfer), request, owner, std::move(answer));
}

Dispatcher::CallId HttpClient::PostForm(const HttpRequest& request,
                                        const std::vector<std::pair<std::string, std::string>>& form,
                                        const Object* owner, Answer answer) {
    auto transfer = std::make_shared<Transfer>();
    transfer->kind = Transfer::Kind::Post;
    transfer->form = EncodeForm(form);
    return Send(std::move(transfer), request, owner, std::move(answer));
}

Dispatcher::CallId HttpClient::Send(std::shared_ptr<Transfer> transfer, const HttpRequest& request, const Object* owner,
                                    Answer answer) {
    transfer->request = request;
    // Without this the map would keep an entry for each request ever sent.
    std::erase_if(m_transfers, [](const auto& entry) { return entry.second.expired(); });
    const Dispatcher::CallId call = m_dispatcher.Open(
        "http", owner,
        [transfer, answer = std::move(answer)](const ServiceError& fault) {
            const ServiceError& error = fault ? fault : transfer->error;
            if (answer)
                answer(error ? Outcome<HttpAnswer>(error) : std::move(transfer->answer));
        },
        [&](Dispatcher::CallId opened) {
            // Set before Add, since the thread names the part after it and closes the call with
            // it.
            transfer->call = opened;
            m_engine->Add(transfer);
        });
    m_transfers[call] = transfer;
    return call;
}

// The Dispatcher is told first, so no answer comes even if the transfer ends at this moment. The
// wake-up then lets the thread stop it without waiting out its poll.
void HttpClient::Cancel(Dispatcher::CallId call) {
    m_dispatcher.Cancel(call);
    const auto found = m_transfers.find(call);
    if (found == m_transfers.end())
        return;
    if (const auto transfer = found->second.lock())
        transfer->cancelled = true;
    m_engine->Wake();
}

HttpClient::Progress HttpClient::GetProgress(Dispatcher::CallId call) const {
    const auto found = m_transfers.find(call);
    const auto transfer = found == m_transfers.end() ? nullptr : found->second.lock();
    return transfer ? Progress{transfer->received, transfer->expected} : Progress{};
}

}  // namespace wendlow
