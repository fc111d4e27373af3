/*
 * Splits a text table into rows, consuming m_rest from the front. ReadRow takes one line into
 * m_line and cuts it into cells; ReadQuoted fetches further lines itself while a quote is open.
 */
#include "content/assets/TableReader.h"

namespace wendlow {

bool TableReader::ReadRow(std::vector<std::string>& cells) {
    cells.clear();
    // Skips line ends and other control characters before a row. The cast keeps UTF-8 bytes from
    // counting as negative.
    while (!m_rest.empty() && static_cast<unsigned char>(m_rest.front()) < 0x20)
        m_rest.remove_prefix(1);
    if (m_rest.empty())
        return false;
    ReadLine();
    std::string cell;
    for (size_t place = 0; place < m_line.size();) {
        const char c = m_line[place++];
        if (c == '"') {
            // Text between the last comma and the opening quote is dropped.
            cell.clear();
            place = ReadQuoted(place, cell);
        } else if (c != ',') {
            cell += c;
            continue;
        }
        cells.push_back(std::move(cell));
        cell.clear();
    }
    // So "a,b," gives two cells, but "a,,b" gives three.
    if (!cell.empty())
        cells.push_back(std::move(cell));
    return true;
}

size_t TableReader::ReadQuoted(size_t place, std::string& cell) {
    while (true) {
        // The quote is still open at the line's end, so the cell goes on in the next line, or ends
        // with the table.
        if (place >= m_line.size()) {
            if (m_rest.empty())
                return place;
            cell += '\n';
            ReadLine();
            place = 0;
            continue;
        }
        const char c = m_line[place++];
        if (c != '"') {
            cell += c;
        } else if (place < m_line.size() && m_line[place] == '"') {
            cell += '"';
            ++place;
        } else {
            // The comma is swallowed here, else ReadRow would add an empty cell for it.
            return place < m_line.size() && m_line[place] == ',' ? place + 1 : place;
        }
    }
}

const std::string& TableReader::ReadLine() {
    const size_t end = std::min(m_rest.find_first_of("\r\n"), m_rest.size());
    m_line = m_rest.substr(0, end);
    m_rest.remove_prefix(std::min(end + 1, m_rest.size()));
    for (size_t escape = m_line.find("\\n"); escape != std::string::npos; escape = m_line.find("\\n", escape))
        m_line.replace(escape, 2, "\n");
    return m_line;
}

}  // namespace wendlow
