#pragma once

namespace wendlow {

class Image;
struct Sprite;

// Gives a button's picture another look; pressed, it shows the sprite of the same name that ends with `_Pressed`.
void SetButtonFace(Image& picture, const Sprite& face);

}  // namespace wendlow
