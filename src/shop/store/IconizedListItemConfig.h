#pragma once

#include <string>

#include "engine/base/Object.h"
#include "engine/base/OrderedMap.h"
#include "engine/reflection/Describe.h"
#include "progression/prerequisites/IPrerequisite.h"

namespace wendlow {

struct Sprite;

// A row with an icon, a name and a description, in which an item of the shop tells what it gives.
class IconizedListItemConfig : public Object {
public:
    bool appendEventTemplateName = false;  // to all keys, while a live event can be played
    std::string iconKey;
    std::string iconName;  // a sprite, used without a key
    std::string nameKey;
    std::string descriptionKey;
    OrderedMap<std::string, std::string> replacementKeys;  // text key by placeholder
    Prerequisites prereqs;

    std::string GetEventSuffix() const;
    OrderedMap<std::string, std::string> GetReplacements() const;
    std::string LocalizeName() const;
    bool HasDescription() const;
    std::string LocalizeDescription() const;  // empty without one
    const Sprite* LoadIcon() const;           // null without one

    WENDLOW_DESCRIBE(IconizedListItemConfig, (),
                     (appendEventTemplateName, iconKey, iconName, nameKey, descriptionKey, replacementKeys, prereqs))
};

}  // namespace wendlow
