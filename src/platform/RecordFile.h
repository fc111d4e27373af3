#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace wendlow {

// A local file of records, one a line, for services that would otherwise send them away. It keeps the newest: at its
// limit the full file becomes "<name>.old" and a new one begins.
class RecordFile {
public:
    explicit RecordFile(std::filesystem::path path, int64_t limit = 1 << 20);
    ~RecordFile();
    RecordFile(const RecordFile&) = delete;
    RecordFile& operator=(const RecordFile&) = delete;

    void Write(std::string_view record);
    // Oldest first, the previous file included.
    std::vector<std::string> Read() const;

private:
    std::filesystem::path OldPath() const;
    void Open();

    std::filesystem::path m_path;
    int64_t m_limit;
    int64_t m_size = 0;
    int m_file = -1;
};

}  // namespace wendlow
