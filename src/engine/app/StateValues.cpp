#include "engine/app/StateValues.h"

#include <map>

namespace wendlow {

namespace {

std::map<std::string, std::vector<StateValues::Read>, std::less<>>& Kinds() {
    static std::map<std::string, std::vector<StateValues::Read>, std::less<>> kinds;
    return kinds;
}

}  // namespace

bool StateValues::Add(std::string_view kind, Read read) {
    Kinds()[std::string(kind)].push_back(std::move(read));
    return true;
}

bool StateValues::HasKind(std::string_view kind) {
    return Kinds().contains(kind);
}

std::optional<double> StateValues::Get(std::string_view kind, std::string_view name) {
    if (const auto found = Kinds().find(kind); found != Kinds().end())
        for (const Read& read : found->second)
            if (const std::optional<double> value = read(name))
                return value;
    return std::nullopt;
}

std::vector<std::string> StateValues::GetKinds() {
    std::vector<std::string> kinds;
    for (const auto& [kind, readers] : Kinds())
        kinds.push_back(kind);
    return kinds;
}

}  // namespace wendlow
