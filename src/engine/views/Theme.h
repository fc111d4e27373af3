#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/views/ViewFile.h"

namespace wendlow {

// What all views share: values by name, and sets of attributes as styles and as defaults of classes.
class Theme {
public:
    void Add(const ViewElement& theme, std::vector<ViewProblem>& problems);

    const std::string* FindValue(std::string_view name) const;
    const std::vector<ViewAttribute>* FindStyle(std::string_view name) const;
    const std::vector<ViewAttribute>* FindDefaults(std::string_view className) const;

private:
    using Sets = std::map<std::string, std::vector<ViewAttribute>, std::less<>>;
    std::map<std::string, std::string, std::less<>> m_values;
    Sets m_styles;
    Sets m_defaults;
};

}  // namespace wendlow
