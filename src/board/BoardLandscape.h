#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class Image;
class MovingPart;

// The mountainside on which the village stands, as high as the workshops need it, in the colours of the season and of
// the hour.
class BoardLandscape : public BaseBehaviour {
public:
    static constexpr float ROW_HEIGHT = 390;

    void Build(int workshopCount, std::string_view seasonName);

private:
    WENDLOW_DESCRIBE(BoardLandscape, (BaseBehaviour), (backdrop, foreground, hour, onSummit))

    void BuildSky(float summit);
    void BuildRow(int row);
    void AddTerrace(const std::string& sprite, float height);
    void AddCloudSea(SceneObject& parent, int depth, float height);
    SceneObject& Add(SceneObject& parent, const std::string& sprite, Vec2 position);
    MovingPart& AddMoving(SceneObject& parent, const std::string& sprite, Vec2 position);
    static void Place(Image& image, const std::string& sprite, Vec2 position);

    Ref<SceneObject> backdrop;                       // behind all buildings
    Ref<SceneObject> foreground;                     // the clouds before the harbour
    std::string hour = "Noon";                       // Morning, Noon or Evening
    std::vector<OptionalRef<SceneObject>> onSummit;  // their height counts from the summit's lower edge
    std::string m_seasonPart;
};

}  // namespace wendlow
