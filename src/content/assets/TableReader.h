#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace wendlow {

// Reads the rows of a comma-separated table. Cells may stand in double quotes, over several lines too; a backslash with
// an "n" is a line break. Blank lines don't count, and a comma at the end of a row adds no cell.
class TableReader {
public:
    explicit TableReader(std::string_view table) : m_rest(table) {}

    // False at the end of the table.
    bool ReadRow(std::vector<std::string>& cells);

private:
    const std::string& ReadLine();
    // What of the line follows a closing quote.
    size_t ReadQuoted(size_t place, std::string& cell);

    std::string_view m_rest;
    std::string m_line;
};

}  // namespace wendlow
