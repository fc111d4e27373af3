#pragma once

#include <vector>

#include "engine/reflection/Describe.h"
#include "engine/scene/Component.h"
#include "engine/scene/RectTransform.h"

namespace wendlow {

class CanvasScaler;

// Places an object by the shape of the screen. `aspects` holds one entry for each known shape, separated by commas:
// height by width, then position x and y, scale, added width and height, and spacing of the layout, as far as needed.
// Between two entries the values are mixed.
class AspectFixController : public Component {
public:
    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(AspectFixController, (Component),
                     (usePosition, useScale, useAddSize, useLayoutGroupSpacing, aspects))

    struct AspectTranInfo {
        float aspect = 1;
        Vec2 position;
        float scale = 1;
        Vec2 addSize;
        float layoutGroupSpacing = 0;
    };
    static std::vector<AspectTranInfo> Parse(const std::string& text);
    static AspectTranInfo Choose(const std::vector<AspectTranInfo>& infos, float aspect);
    void Apply(const AspectTranInfo& info);

    bool usePosition = true;
    bool useScale = true;
    bool useAddSize = false;
    bool useLayoutGroupSpacing = false;
    std::string aspects;
};

// Makes an image as high as the canvas and keeps its proportions.
class FullScreenImageTransform : public Component {
public:
    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(FullScreenImageTransform, (Component), (canvasScaler))
    void Fit();

    Ref<CanvasScaler> canvasScaler;
};

}  // namespace wendlow
