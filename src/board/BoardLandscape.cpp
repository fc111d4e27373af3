#include "board/BoardLandscape.h"

#include <span>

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

// What grows and stands in a row whose workshop is on the left; the others are mirrored. From the row's lower edge.
struct Decoration {
    std::string_view sprite;
    Vec2 position;
    float flight = 0;  // half the width of its rounds
};
using RowDecorations = Decoration[3];
constexpr RowDecorations VILLAGE[] = {
    {{"Decor_Tree1", {36, 312}}, {"Decor_Pine1", {1064, 330}}, {"Decor_Lantern", {630, 134}}},
    {{"Decor_Pine2", {30, 312}}, {"Decor_Bush1", {1050, 346}}, {"Decor_Flowers", {636, 140}}},
    {{"Decor_Tree2", {30, 312}}, {"Decor_Tree1", {1070, 328}}, {"Decor_Lantern", {630, 134}}},
    {{"Decor_Pine1", {34, 312}}, {"Decor_Bush2", {1050, 346}}, {"Decor_Flowers", {636, 140}}},
};
constexpr RowDecorations FROSTMERE[] = {
    {{"Frostmere_Pine", {36, 236}}, {"Frostmere_Pine", {1058, 96}}, {"Frostmere_Light", {652, 98}}},
    {{"Frostmere_Snowman", {40, 250}}, {"Frostmere_Pine", {1064, 90}}, {"Frostmere_Light", {652, 98}}},
};
constexpr RowDecorations REEDWATER[] = {
    {{"Reedwater_Lamps", {96, 228}},
     {"Accent_Reedwater_Fireflies1", {700, 320}, 60},
     {"Accent_Reedwater_Fireflies2", {60, 330}, 44}},
    {{"Reedwater_Palm", {26, 224}},
     {"Accent_Reedwater_Fireflies2", {860, 330}, 70},
     {"Accent_Reedwater_Fireflies1", {90, 350}, 50}},
};

std::span<const RowDecorations> GetDecorations(std::string_view ground) {
    if (ground == "Frostmere")
        return FROSTMERE;
    return ground == "Reedwater" ? std::span<const RowDecorations>(REEDWATER) : VILLAGE;
}

// What moves in the sky of an hour. From the summit's lower edge.
struct SkyPiece {
    std::string_view hour;
    std::string_view sprite;
    Vec2 position;
    PartMotion motion = PartMotion::Wave;
    float seconds = 1;
    float amount = 0;
};
constexpr SkyPiece SKY_PIECES[] = {
    {"Morning", "Accent_Morning_Sun", {250, 900}, PartMotion::Sway, 60, 8},
    {"Morning", "Accent_Morning_Balloon1", {800, 1080}, PartMotion::Fly, 40, 60},
    {"Morning", "Accent_Morning_Balloon2", {330, 1200}, PartMotion::Fly, 52, 44},
    {"Noon", "Accent_Noon_Sun", {820, 1130}, PartMotion::Sway, 60, 8},
    {"Noon", "Accent_Noon_Birds1", {300, 1000}, PartMotion::Drift, 90, 1100},
    {"Noon", "Accent_Noon_Birds2", {100, 1160}, PartMotion::Drift, 70, 1200},
    {"Evening", "Accent_Evening_Stars", {MIDDLE, 1100}},
    {"Evening", "Accent_Evening_Moon", {260, 1110}},
    {"Frostmere", "Accent_Evening_Stars", {MIDDLE, 1100}},
    {"Frostmere", "Accent_Frostmere_Aurora1", {MIDDLE - 460, 900}, PartMotion::Fly, 34, 70},
    {"Frostmere", "Accent_Frostmere_Aurora2", {MIDDLE + 460, 940}, PartMotion::Fly, 46, 90},
    {"Frostmere", "Accent_Frostmere_Aurora1", {MIDDLE + 60, 1010}, PartMotion::Fly, 40, 120},
    {"Reedwater", "Accent_Reedwater_Heron1", {-60, 860}, PartMotion::Drift, 60, 1300},
    {"Reedwater", "Accent_Reedwater_Heron2", {-190, 930}, PartMotion::Drift, 64, 1400},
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
    AddGround("_Summit", summit);
    for (int row = workshopCount - 1; row >= 0; --row)
        BuildRow(row);
    AddGround("_Lowest", FIRST_ROW - ROW_HEIGHT);
    AddGround("_Cliff", -560);
    AddCloudSea(*backdrop, 3, -640);
    AddCloudSea(*foreground, 2, -720);
    AddCloudSea(*foreground, 1, -800);
    // A long screen shows what lies below: the nearest strip goes on there as its own mirror image, drawn out.
    AddCloudSea(*foreground, 1, -800, -3);
}

void BoardLandscape::BuildSky(float summit) {
    SceneObject& sky = Add(*backdrop, "Sky_" + hour, {MIDDLE, summit + 300});
    sky.GetComponent<Image>()->SetKeepAspect(false);
    sky.GetRect().SetSize({WIDEST, 1100});
    for (const SkyPiece& piece : SKY_PIECES)
        if (piece.hour == hour)
            AddMoving(*backdrop, std::string(piece.sprite), piece.position + Vec2{0, summit})
                .Configure(piece.motion, piece.seconds, piece.amount);
    if (sea != "Cloud_Sea")
        return;
    for (int i = 0; i < 3; ++i) {
        const float place = static_cast<float>(i);
        AddMoving(*backdrop, "Cloud_Small" + std::to_string(i + 1), {-380, summit + 880 + 130 * place})
            .Configure(PartMotion::Drift, 190 + 50 * place, 1840, 50 + 60 * place);
    }
}

void BoardLandscape::BuildRow(int row) {
    const bool isLeft = row % 2 == 0;
    const Vec2 corner{0, FIRST_ROW + ROW_HEIGHT * static_cast<float>(row)};
    AddGround(isLeft ? "_Left" : "_Right", corner.y);
    const std::span<const RowDecorations> decorations = GetDecorations(ground);
    for (const Decoration& decoration : decorations[static_cast<size_t>(row) % decorations.size()]) {
        const std::string sprite = std::string(decoration.sprite) + m_seasonPart;
        const Vec2 place =
            corner + Vec2{isLeft ? decoration.position.x : WIDTH - decoration.position.x, decoration.position.y};
        if (decoration.flight > 0)
            AddMoving(*backdrop, sprite, place)
                .Configure(PartMotion::Fly, 9 + static_cast<float>(row), decoration.flight);
        else
            Add(*backdrop, sprite, place);
    }
}

// A wide screen shows more on both sides: there it goes on as its own mirror image, which joins without a seam. It
// reaches a little over the terrace above, and its middle over both sides, so that rounding leaves no gap between them.
// On a phone the sides stay out of sight, and nothing is drawn for them.
void BoardLandscape::AddGround(const std::string& part, float height) {
    for (const float side : {-1.f, 1.f, 0.f}) {
        SceneObject& terrace = Add(*backdrop, ground + part + m_seasonPart, {MIDDLE + side * WIDTH, height});
        terrace.GetComponent<Image>()->SetKeepAspect(false);
        terrace.GetRect().SetSize(terrace.GetRect().GetSize() + Vec2{side == 0 ? 4.f : 0.f, 3});
        if (side != 0)
            terrace.GetRect().SetScale(Vec2{-1, 1});
    }
}

// Strips side by side, so that they can drift on without an end.
void BoardLandscape::AddCloudSea(SceneObject& parent, int depth, float height, float stretch) {
    const std::string sprite = sea + std::to_string(depth) + "_" + hour;
    const float seconds = 90 * static_cast<float>(depth + 1);
    for (const float x : {MIDDLE - 2 * WIDTH, MIDDLE - WIDTH, MIDDLE, MIDDLE + WIDTH}) {
        MovingPart& strip = AddMoving(parent, sprite, {x, height});
        strip.Configure(PartMotion::Drift, seconds, WIDTH);
        strip.GetRect().SetScale(Vec2{1, stretch});
    }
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
