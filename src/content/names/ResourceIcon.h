#pragma once

#include <string>

#include "engine/ui/Image.h"

namespace wendlow {

// Shows a resource as it looks where the game is being played, since live events have goods of their own:
// <Image with="ResourceIcon" resource="Points"/>
class ResourceIcon : public Component {
public:
    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(ResourceIcon, (Component), (image, resource))

    Ref<Image> image;
    std::string resource;
};

}  // namespace wendlow
