#include "ui/widgets/ButtonFace.h"

#include "engine/graphics/SpriteAtlas.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

namespace wendlow {

void SetButtonFace(Image& picture, const Sprite& face) {
    picture.SetSprite(&face);
    if (auto* button = picture.GetComponent<Button>())
        button->SetPressedSprite(SpriteAtlas::Find(face.name + "_Pressed"));
}

}  // namespace wendlow
