#include "board/BoardLandscape.h"

#include "board/MovingPart.h"
#include "engine/graphics/SpriteAtlas.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"

namespace wendlow {

WENDLOW_REGISTER(BoardLandscape)

namespace {

constexpr float MIDDLE = 540;
constexpr float WIDTH = 1080;
constexpr float WIDEST = 1440;    // on a tablet
constexpr float FIRST_ROW = 300;  // the lower edge of the first workshop's terrace

// What grows and stands on a terrace whose workshop is on the left; the others are mirrored. From the row's lower edge.
struct Decoration {
    std::string_view sprite;
    Vec2 position;
};
constexpr Decoration ROW_DECORATIONS[][3] = {
    {{"Decor_Tree1", {36, 312}}, {"Decor_Pine1", {1064, 330}}, {"Decor_Lantern", {630, 134}}},
    {{"Decor_Pine2", {30, 312}}, {"Decor_Bush1", {1050, 346}}, {"Decor_Flowers", {636, 140}}},
    {{"Decor_Tree2", {30, 312}}, {"Decor_Tree1", {1070, 328}}, {"Decor_Lantern", {630, 134}}},
    {{"Decor_Pine1", {34, 312}}, {"Decor_Bush2", {1050, 346}}, {"Decor_Flowers", {636, 140}}},
};

}  // namespace

// The lowest part first in the list of the landscape's heights, the farthest first in the order of drawing.
void BoardLandscape::Build(int workshopCount, std::string_view seasonName) {
    m_seasonPart = seasonName.empty() || seasonName == "Summer" ? "" : "_" + std::string(seasonName);
    const float summit = FIRST_ROW + ROW_HEIGHT * static_cast<float>(workshopCount);
    backdrop->DestroyChildrenNow();
    foreground->DestroyChildrenNow();

    for (const OptionalRef<SceneObject>& object : onSummit)
        if (object)
            object->GetRect().SetAnchoredPosition(object->GetRect().GetAnchoredPosition() + Vec2{0, summit});
    BuildSky(summit);
    AddTerrace("Terrace_Summit", summit);
    for (int row = workshopCount - 1; row >= 0; --row)
        BuildRow(row);
    AddTerrace("Terrace_Lowest", FIRST_ROW - ROW_HEIGHT);
    AddTerrace("Terrace_Cliff", -560);
    AddCloudSea(*backdrop, 3, -640);
    AddCloudSea(*foreground, 2, -720);
    AddCloudSea(*foreground, 1, -800);
}

void BoardLandscape::BuildSky(float summit) {
    SceneObject& sky = Add(*backdrop, "Sky_" + hour, {MIDDLE, summit + 300});
    sky.GetComponent<Image>()->SetKeepAspect(false);
    sky.GetRect().SetSize({WIDEST, 1100});
    const auto add = [&](const std::string& sprite, Vec2 place) -> MovingPart& {
        return AddMoving(*backdrop, sprite, place + Vec2{0, summit});
    };
    const std::string accent = "Accent_" + hour + "_";
    if (hour == "Morning") {
        add(accent + "Sun", {250, 900}).Configure(PartMotion::Sway, 60, 8);
        add(accent + "Balloon1", {800, 1080}).Configure(PartMotion::Fly, 40, 60);
        add(accent + "Balloon2", {330, 1200}).Configure(PartMotion::Fly, 52, 44);
    } else if (hour == "Noon") {
        add(accent + "Sun", {820, 1130}).Configure(PartMotion::Sway, 60, 8);
        add(accent + "Birds1", {300, 1000}).Configure(PartMotion::Drift, 90, 1100);
        add(accent + "Birds2", {100, 1160}).Configure(PartMotion::Drift, 70, 1200);
    } else {
        add(accent + "Stars", {MIDDLE, 1100});
        add(accent + "Moon", {260, 1110});
    }
    for (int i = 0; i < 3; ++i) {
        const float place = static_cast<float>(i);
        add("Cloud_Small" + std::to_string(i + 1), {-380, 880 + 130 * place})
            .Configure(PartMotion::Drift, 190 + 50 * place, 1840, 50 + 60 * place);
    }
}

void BoardLandscape::BuildRow(int row) {
    const bool isLeft = row % 2 == 0;
    const Vec2 corner{0, FIRST_ROW + ROW_HEIGHT * static_cast<float>(row)};
    AddTerrace(isLeft ? "Terrace_Left" : "Terrace_Right", corner.y);
    for (const Decoration& decoration : ROW_DECORATIONS[static_cast<size_t>(row) % std::size(ROW_DECORATIONS)]) {
        const Vec2 place = decoration.position;
        Add(*backdrop, std::string(decoration.sprite) + m_seasonPart,
            corner + Vec2{isLeft ? place.x : WIDTH - place.x, place.y});
    }
}

// A wide screen shows more on both sides: there it goes on as its own mirror image, which joins without a seam. It reaches
// a little over the terrace above, so that rounding leaves no gap between them.
void BoardLandscape::AddTerrace(const std::string& sprite, float height) {
    constexpr Vec2 OVERLAP{0, 3};
    for (const float side : {-1.f, 1.f, 0.f}) {
        SceneObject& terrace = Add(*backdrop, sprite + m_seasonPart, {MIDDLE + side * WIDTH, height});
        terrace.GetComponent<Image>()->SetKeepAspect(false);
        terrace.GetRect().SetSize(terrace.GetRect().GetSize() + OVERLAP);
        if (side != 0)
            terrace.GetRect().SetScale(Vec2{-1, 1});
    }
}

// Strips side by side, so that they can drift on without an end.
void BoardLandscape::AddCloudSea(SceneObject& parent, int depth, float height) {
    const std::string sprite = "Cloud_Sea" + std::to_string(depth) + "_" + hour;
    const float seconds = 90 * static_cast<float>(depth + 1);
    for (const float x : {MIDDLE - 2 * WIDTH, MIDDLE - WIDTH, MIDDLE, MIDDLE + WIDTH})
        AddMoving(parent, sprite, {x, height}).Configure(PartMotion::Drift, seconds, WIDTH);
}

SceneObject& BoardLandscape::Add(SceneObject& parent, const std::string& sprite, Vec2 position) {
    SceneObject& object = SceneObject::Create(sprite, &parent);
    Image& image = object.AddComponent<Image>();
    image.SetTouchable(false);
    Place(image, sprite, position);
    return object;
}

MovingPart& BoardLandscape::AddMoving(SceneObject& parent, const std::string& sprite, Vec2 position) {
    MovingPart& part = SceneObject::Create(sprite, &parent).AddComponent<MovingPart>();
    Place(part, sprite, position);
    return part;
}

void BoardLandscape::Place(Image& image, const std::string& sprite, Vec2 position) {
    const Sprite* picture = SpriteAtlas::Get(sprite);
    image.SetSprite(picture);
    RectTransform& rect = image.GetRect();
    rect.SetAnchors({}, {});
    rect.SetPivot(picture->pivot);
    rect.SetSize(picture->size);
    rect.SetAnchoredPosition(position);
}

}  // namespace wendlow
