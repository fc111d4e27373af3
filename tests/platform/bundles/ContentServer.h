/*
 * Serves packed bundles over loopback and can damage its answers on demand. Files are written
 * first, then published by the packing script into the folder that requests are answered from. The
 * public switches are read anew for each request, so a test can change them between two fetches.
 */
#pragma once

#include <fmt/format.h>

#include <atomic>
#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "BuildPaths.h"
#include "tests/platform/LoopbackServer.h"
#include "tests/platform/TemporaryFolder.h"

namespace wendlow {

// A content server with bundles that the packing script has made of the test's files.
class ContentServer {
public:
    void Write(const std::string& name, const std::string& text) const {
        const std::filesystem::path file = m_folder.path / "content" / name;
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file, std::ios::binary) << text;
    }
    // Gives the name of the new version.
    std::string Publish(const std::string& name = "content") const {
        const std::string command =
            fmt::format("python3 '{}/tools/bundles/make_bundles.py' '{}/content' '{}/served' --name {}",
                        WENDLOW_SOURCE_DIR, m_folder.path.string(), m_folder.path.string(), name);
        return std::system(command.c_str()) == 0 ? Read("versions/Standalones_current.info") : std::string();
    }
    std::string Read(const std::string& name) const {
        // A missing file gives an empty string, which the server below answers with 404.
        std::ifstream stream(m_folder.path / "served" / name, std::ios::binary);
        return std::string(std::istreambuf_iterator<char>(stream), {});
    }

    // What the next answers shall be like.
    std::atomic<size_t> cutAfter = 0;
    std::atomic<bool> spoil = false;
    std::atomic<int> silentHeads = 0;  // that say no size
    LoopbackServer server{[this](const std::string& request) {
        // From "GET /maps HTTP/1.1" this takes what lies between the first slash and the next
        // blank: "maps".
        const size_t name = request.find('/') + 1;
        std::string body = Read(request.substr(name, request.find(' ', name) - name));
        if (body.empty())
            return std::string("HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\nConnection: close\r\n\r\n");
        // One flipped bit leaves the length as it was, so the header stays true.
        if (spoil)
            body[body.size() / 2] ^= 1;
        const bool isHead = request.starts_with("HEAD");
        if (isHead && silentHeads > 0 && silentHeads-- > 0)
            return std::string("HTTP/1.1 200 OK\r\nConnection: close\r\n\r\n");
        // The size is that of the whole body, also when cutAfter shortens what follows.
        std::string answer =
            fmt::format("HTTP/1.1 200 OK\r\nContent-Length: {}\r\nConnection: close\r\n\r\n", body.size());
        return isHead ? answer : answer + (cutAfter ? body.substr(0, cutAfter) : body);
    }};

private:
    TemporaryFolder m_folder;
};

}  // namespace wendlow
