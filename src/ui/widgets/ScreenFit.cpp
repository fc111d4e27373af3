/*
 * Fits objects to the shape of the screen with two components. One reads a table of aspects from
 * text, mixes the two entries around the current aspect and applies the result once, on creation.
 * The other sizes an image on creation and again when the display changes.
 */
#include "ui/widgets/ScreenFit.h"

#include <sstream>

#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Display.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"

namespace wendlow {

WENDLOW_REGISTER(AspectFixController)
WENDLOW_REGISTER(FullScreenImageTransform)

void AspectFixController::OnCreated() {
    const std::vector<AspectTranInfo> infos = Parse(aspects);
    if (!infos.empty())
        Apply(Choose(infos, Display::GetAspect()));
}

std::vector<AspectFixController::AspectTranInfo> AspectFixController::Parse(const std::string& text) {
    std::vector<AspectTranInfo> infos;
    std::istringstream entries(text);
    for (std::string entry; std::getline(entries, entry, ',');) {
        std::istringstream values(entry);
        AspectTranInfo info;
        if (!(values >> info.aspect))
            continue;
        // A failed conversion can write 0 to its target, so the numbers go through `read`. From
        // the first failure on, the entry keeps its defaults, such as a scale of 1.
        for (float* value : {&info.position.x, &info.position.y, &info.scale, &info.addSize.x, &info.addSize.y,
                             &info.layoutGroupSpacing})
            if (float read = 0; values >> read)
                *value = read;
        infos.push_back(info);
    }
    std::sort(infos.begin(), infos.end(), [](const auto& a, const auto& b) { return a.aspect < b.aspect; });
    return infos;
}

AspectFixController::AspectTranInfo AspectFixController::Choose(const std::vector<AspectTranInfo>& infos,
                                                                float aspect) {
    // Needs a sorted list with at least one entry, which Parse and OnCreated see to. Past either
    // end the nearest entry counts. In between, low.aspect is truly below upper->aspect even with
    // duplicates, so the divisor isn't 0: 1.75 between 1.5 with scale 1 and 2 with scale 0.8 gives
    // share 0.5 and scale 0.9.
    const auto upper = std::lower_bound(infos.begin(), infos.end(), aspect,
                                        [](const AspectTranInfo& info, float value) { return info.aspect < value; });
    if (upper == infos.begin())
        return infos.front();
    if (upper == infos.end())
        return infos.back();
    const AspectTranInfo& low = *std::prev(upper);
    const float share = (aspect - low.aspect) / (upper->aspect - low.aspect);
    return {aspect, Lerp(low.position, upper->position, share), std::lerp(low.scale, upper->scale, share),
            Lerp(low.addSize, upper->addSize, share),
            std::lerp(low.layoutGroupSpacing, upper->layoutGroupSpacing, share)};
}

void AspectFixController::Apply(const AspectTranInfo& info) {
    RectTransform& rect = GetRect();
    if (usePosition)
        rect.SetAnchoredPosition(info.position);
    if (useScale)
        rect.SetScale(info.scale);
    // Added to the size the object has by now, so a second call would add it again.
    if (useAddSize)
        rect.SetSizeDelta(rect.GetSizeDelta() + info.addSize);
    LayoutGroup* group = GetComponent<LayoutGroup>();
    if (useLayoutGroupSpacing && group)
        group->SetSpacing(info.layoutGroupSpacing);
}

void FullScreenImageTransform::OnCreated() {
    if (!canvasScaler) {
        Log::Warning("Cannot fit \"" + GetObject().GetName() + "\" to the screen; no canvas is set.");
        return;
    }
    connections += Display::ChangedEvent().Subscribe([this] { Fit(); });
    Fit();
}

void FullScreenImageTransform::Fit() {
    const Image* image = GetComponent<Image>();
    const Sprite* sprite = image ? image->GetSprite() : nullptr;
    if (!sprite || sprite->size.y <= 0)
        return;
    const Vec2 reference = canvasScaler->GetReferenceResolution();
    // The canvas height when its width matches the reference: 1080 by 1920 at an aspect of 2 gives
    // 2160, and Expand takes the larger of 1920 and 2160. A sprite of 600 by 1200 then becomes
    // 1080 wide. Where neither case below applies, height stays 0 and the size is left alone.
    const float matched = reference.x * Display::GetAspect();
    float height = 0;
    if (canvasScaler->GetMode() == ScaleMode::Expand)
        height = std::max(reference.y, matched);
    else if (canvasScaler->GetMatch() < 0.1f)
        height = matched;
    if (height > 0)
        GetRect().SetSize({height * sprite->size.x / sprite->size.y, height});
}

}  // namespace wendlow
