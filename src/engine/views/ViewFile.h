#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace wendlow {

struct ViewProblem;

struct ViewAttribute {
    std::string name;
    std::string value;
};

// An element of a view file as it is written.
struct ViewElement {
    std::string name;
    std::vector<ViewAttribute> attributes;
    std::vector<ViewElement> children;
    std::shared_ptr<const std::string> file;
    int line = 0;
    bool isBroken = false;  // stands for a file that couldn't be read

    const std::string* Find(std::string_view attribute) const;
};

// Null, with the problem, when the text is no XML.
std::unique_ptr<ViewElement> ParseViewFile(std::string_view xml, const std::string& file,
                                           std::vector<ViewProblem>& problems);

std::vector<std::string> SplitWords(std::string_view text);

}  // namespace wendlow
