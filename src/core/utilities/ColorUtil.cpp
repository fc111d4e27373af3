#include "core/utilities/ColorUtil.h"

#include <fmt/format.h>

#include "engine/reflection/ValueTypes.h"

namespace wendlow {

std::string ColorUtil::ColorToHex(Color color) {
    return fmt::format("{:02X}{:02X}{:02X}", color.r, color.g, color.b);
}

Color ColorUtil::HexToColor(std::string_view hex) {
    Color color;
    ValueType::Of<Color>().SetText(&color, std::string("#").append(hex.substr(0, 6)));
    return color;
}

}  // namespace wendlow
