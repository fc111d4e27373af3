/*
 * Appends records as lines to a file whose size Open measures and Write keeps count of, swaps the
 * full file for a new one, and reads both back.
 */
#include "platform/RecordFile.h"

#include <fcntl.h>
#include <unistd.h>

#include <fstream>

namespace wendlow {

RecordFile::RecordFile(std::filesystem::path path, int64_t limit) : m_path(std::move(path)), m_limit(limit) {
    Open();
}

RecordFile::~RecordFile() {
    if (m_file >= 0)
        close(m_file);
}

std::filesystem::path RecordFile::OldPath() const {
    return std::filesystem::path(m_path) += ".old";
}

void RecordFile::Open() {
    m_file = open(m_path.c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0600);
    // What earlier runs wrote counts towards the limit too.
    m_size = m_file >= 0 ? lseek(m_file, 0, SEEK_END) : 0;
}

void RecordFile::Write(std::string_view record) {
    // Checked before writing, so a file can pass the limit by one record: at a limit of 100 and a
    // size of 99, 50 more bytes make 149, and the next Write changes files. The rename replaces an
    // older ".old".
    if (m_size >= m_limit) {
        close(m_file);
        std::error_code ignored;
        std::filesystem::rename(m_path, OldPath(), ignored);
        Open();
    }
    std::string line(record);
    // A line break inside a record would make Read see two.
    std::replace(line.begin(), line.end(), '\n', ' ');
    line += '\n';
    if (m_file >= 0 && write(m_file, line.data(), line.size()) > 0)
        m_size += static_cast<int64_t>(line.size());
}

std::vector<std::string> RecordFile::Read() const {
    std::vector<std::string> records;
    for (const std::filesystem::path& path : {OldPath(), m_path}) {
        std::ifstream file(path);
        for (std::string line; std::getline(file, line);)
            records.push_back(line);
    }
    return records;
}

}  // namespace wendlow
