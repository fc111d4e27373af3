#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class Image;
class MovingPart;

// What the workshops stand on, as high as they need it: the village's mountainside in the colours of the season and of
// the hour, or another place.
class BoardLandscape : public BaseBehaviour {
public:
    static constexpr float ROW_HEIGHT = 390;

    void Build(int workshopCount, std::string_view seasonName);

private:
    WENDLOW_DESCRIBE(BoardLandscape, (BaseBehaviour), (backdrop, foreground, ground, sea, hour, onSummit))

    void BuildSky(float summit);
    void BuildRow(int row);
    void AddGround(const std::string& part, float height);
    void AddCloudSea(SceneObject& parent, int depth, float height, float stretch = 1);
    SceneObject& Add(SceneObject& parent, const std::string& sprite, Vec2 position);
    MovingPart& AddMoving(SceneObject& parent, const std::string& sprite, Vec2 position);
    static void Place(Image& image, const std::string& sprite, Vec2 position);

    Ref<SceneObject> backdrop;                       // behind all buildings
    Ref<SceneObject> foreground;                     // the clouds before the harbour
    std::string ground = "Terrace";                  // what the names of its pictures begin with
    std::string sea = "Cloud_Sea";                   // the same, of the strips that drift below
    std::string hour = "Noon";                       // the sky: an hour of the village, or another place
    std::vector<OptionalRef<SceneObject>> onSummit;  // their height counts from the summit's lower edge
    std::string m_seasonPart;
};

}  // namespace wendlow
