#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

// The picture and the title of the game, until the loading screen takes their place.
class GameBackgroundPanel : public BaseBehaviour {
public:
    void Deactivate();
    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(GameBackgroundPanel, (BaseBehaviour), (backgroundImage, titleArt))

    OptionalRef<SceneObject> backgroundImage;
    OptionalRef<SceneObject> titleArt;
};

}  // namespace wendlow
