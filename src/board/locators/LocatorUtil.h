/*
 * Collects numbered child objects of a parent as typed components, in the order of their numbers.
 */
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"

namespace wendlow {

class LocatorUtil {
public:
    // The children named after the prefix and 1, 2, ... up to the first that is missing or no T.
    template <class T>
    static std::vector<Ref<T>> FindLocators(const SceneObject& parent, std::string_view locatorPrefix, int locatorMax,
                                            bool suppressDebugLog = true) {
        std::vector<Ref<T>> locators;
        // Numbers must run from 1 without a gap: with the prefix "Stop" and a maximum of 5, the
        // children Stop1, Stop2 and Stop4 give two locators.
        for (int i = 1; i <= locatorMax; ++i) {
            const std::string name = std::string(locatorPrefix) + std::to_string(i);
            const SceneObject* child = parent.FindChild(name);
            T* locator = child ? child->GetComponent<T>() : nullptr;
            if (!locator) {
                // With logging on, any list shorter than locatorMax brings one warning, even if it
                // is complete.
                if (!suppressDebugLog)
                    Log::Warning("Cannot find " + name + " below " + parent.GetName() + ".");
                break;
            }
            locators.push_back(locator);
        }
        return locators;
    }
};

}  // namespace wendlow
