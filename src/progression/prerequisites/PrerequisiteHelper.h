#pragma once

#include <span>

#include "engine/base/Log.h"
#include "engine/reflection/Type.h"
#include "progression/prerequisites/IPrerequisite.h"

namespace wendlow {

// Conditions that stand together. Null entries are passed over.
class PrerequisiteHelper {
public:
    // Whether all hold; so an empty list passes. With `optionalTypes`, only entries of exactly these classes count:
    //     CheckPrerequisites(prereqs, {&Type::Of<DisabledPrerequisite>()})
    static bool CheckPrerequisites(const Prerequisites& prereqs);
    static bool CheckPrerequisites(const Prerequisites& prereqs, std::initializer_list<const Type*> optionalTypes);

    template <class T>
    static std::vector<std::shared_ptr<T>> GetPrerequisites(const Prerequisites& prereqs) {
        std::vector<std::shared_ptr<T>> found;
        for (const auto& prerequisite : prereqs)
            if (auto match = std::dynamic_pointer_cast<T>(prerequisite))
                found.push_back(std::move(match));
        return found;
    }
    template <class T>
    static std::shared_ptr<T> GetPrerequisite(const Prerequisites& prereqs) {
        const auto found = GetPrerequisites<T>(prereqs);
        if (found.size() > 1)
            Log::Warning("Multiple instances of " + std::string(Type::Of<T>().GetName()) +
                         " detected; the first instance was considered.");
        return found.empty() ? nullptr : found.front();
    }
    // The first whose check gives `valid`.
    template <class T>
    static std::shared_ptr<T> GetFirstPrerequisite(const Prerequisites& prereqs, bool valid) {
        for (const auto& prerequisite : GetPrerequisites<T>(prereqs))
            if (prerequisite->Check() == valid)
                return prerequisite;
        return nullptr;
    }
    template <class T>
    static bool HasAllPrerequisitesOfType(const Prerequisites& prereqs) {
        return !prereqs.empty() && GetPrerequisites<T>(prereqs).size() == prereqs.size();
    }

    // Change the game so that the conditions hold, or fail. True when something was changed.
    static bool TryValidateAllPrerequisites(const Prerequisites& prereqs);
    static bool TryValidateOnePrerequisite(const Prerequisites& prereqs);
    static bool TryInvalidateAllPrerequisites(const Prerequisites& prereqs);
    static bool TryInvalidateOnePrerequisite(const Prerequisites& prereqs);
};

}  // namespace wendlow
