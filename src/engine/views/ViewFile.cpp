#include "engine/views/ViewFile.h"

#include <algorithm>
#include <pugixml.hpp>

#include "engine/views/ViewLibrary.h"

namespace wendlow {

const std::string* ViewElement::Find(std::string_view attribute) const {
    for (const ViewAttribute& entry : attributes)
        if (entry.name == attribute)
            return &entry.value;
    return nullptr;
}

std::vector<std::string> SplitWords(std::string_view text) {
    std::vector<std::string> words;
    while (!text.empty()) {
        const size_t end = std::min(text.find_first_of(" \t\r\n,"), text.size());
        if (end > 0)
            words.emplace_back(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return words;
}

namespace {

class Reader {
public:
    Reader(std::string_view xml, const std::string& file) : m_file(std::make_shared<const std::string>(file)) {
        for (size_t i = 0; i < xml.size(); ++i)
            if (xml[i] == '\n')
                m_lineEnds.push_back(static_cast<ptrdiff_t>(i));
    }

    int LineOf(ptrdiff_t offset) const {
        return static_cast<int>(std::lower_bound(m_lineEnds.begin(), m_lineEnds.end(), offset) - m_lineEnds.begin()) +
               1;
    }

    ViewElement Read(const pugi::xml_node& node) const {
        ViewElement element{node.name(), {}, {}, m_file, LineOf(node.offset_debug())};
        for (const pugi::xml_attribute& attribute : node.attributes())
            element.attributes.push_back({attribute.name(), attribute.value()});
        for (const pugi::xml_node& child : node.children())
            if (child.type() == pugi::node_element)
                element.children.push_back(Read(child));
        return element;
    }

private:
    std::shared_ptr<const std::string> m_file;
    std::vector<ptrdiff_t> m_lineEnds;
};

}  // namespace

std::unique_ptr<ViewElement> ParseViewFile(std::string_view xml, const std::string& file,
                                           std::vector<ViewProblem>& problems) {
    const Reader reader(xml, file);
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_buffer(xml.data(), xml.size());
    if (!result || !document.document_element()) {
        problems.push_back({file, reader.LineOf(result.offset), std::string("is broken: ") + result.description()});
        return nullptr;
    }
    return std::make_unique<ViewElement>(reader.Read(document.document_element()));
}

}  // namespace wendlow
