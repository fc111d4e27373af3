/*
 * Gathers the parts of themes in three maps and looks them up by name. Add may run for several
 * themes: a later value or set replaces an earlier one of the same name as a whole, without
 * merging their attributes. The finders return null for an unknown name, and otherwise a pointer
 * into the map.
 */
#include "engine/views/Theme.h"

#include "engine/views/ViewLibrary.h"

namespace wendlow {

template <class Map>
static auto FindIn(const Map& map, std::string_view name) {
    // The maps compare with std::less<>, so no string has to be made of the view.
    const auto found = map.find(name);
    return found == map.end() ? nullptr : &found->second;
}

void Theme::Add(const ViewElement& theme, std::vector<ViewProblem>& problems) {
    for (const ViewElement& section : theme.children) {
        if (section.name == "Values") {
            for (const ViewAttribute& value : section.attributes)
                m_values[value.name] = value.value;
        } else if (section.name == "Styles" || section.name == "Defaults") {
            Sets& sets = section.name == "Styles" ? m_styles : m_defaults;
            for (const ViewElement& set : section.children)
                sets[set.name] = set.attributes;
        } else {
            problems.push_back({*section.file, section.line, "a theme has no part \"" + section.name + "\""});
        }
    }
}

const std::string* Theme::FindValue(std::string_view name) const {
    return FindIn(m_values, name);
}
const std::vector<ViewAttribute>* Theme::FindStyle(std::string_view name) const {
    return FindIn(m_styles, name);
}
const std::vector<ViewAttribute>* Theme::FindDefaults(std::string_view className) const {
    return FindIn(m_defaults, className);
}

}  // namespace wendlow
