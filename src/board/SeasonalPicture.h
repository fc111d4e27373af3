#pragma once

#include <string>

#include "engine/ui/Image.h"

namespace wendlow {

// Shows a thing of the village as the season leaves it, or as it looks in the place of a live event:
// <Image with="SeasonalPicture" picture="Decor_Bench"/>
class SeasonalPicture : public Component {
public:
    // Buildings go through their pool from one village to the next.
    void OnEnabled() override;

private:
    WENDLOW_DESCRIBE(SeasonalPicture, (Component), (image, picture))

    Ref<Image> image;
    std::string picture;  // its name in summer
};

}  // namespace wendlow
