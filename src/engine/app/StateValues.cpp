#include "engine/app/StateValues.h"

#include <map>

namespace wendlow {

namespace {

std::map<std::string, StateValues::Read, std::less<>>& Kinds() {
    static std::map<std::string, StateValues::Read, std::less<>> kinds;
    return kinds;
}

}  // namespace

bool StateValues::Add(std::string_view kind, Read read) {
    return Kinds().insert_or_assign(std::string(kind), std::move(read)).second;
}

bool StateValues::HasKind(std::string_view kind) {
    return Kinds().contains(kind);
}

std::optional<double> StateValues::Get(std::string_view kind, std::string_view name) {
    const auto found = Kinds().find(kind);
    return found == Kinds().end() ? std::nullopt : found->second(name);
}

std::vector<std::string> StateValues::GetKinds() {
    std::vector<std::string> kinds;
    for (const auto& [kind, read] : Kinds())
        kinds.push_back(kind);
    return kinds;
}

}  // namespace wendlow
