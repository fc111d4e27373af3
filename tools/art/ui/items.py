#!/usr/bin/env python3
"""What lies in the player's chest: keepsakes with a use, and the badges of live events and festivals."""
from artkit import *
from icons import button, glint, tea_leaf

PAPER = "#FFF3D6"
BRASS = "#F2B544"


def honey_dipper(art):
    art.push("rotate(38 80 80)")
    art.solid(rrect(72, 64, 16, 92, 8), "#D79A57", 5)
    for y, width in ((12, 34), (27, 48), (42, 52), (57, 38)):
        art.solid(rrect(80 - width / 2, y, width, 15, 7), HONEY, 5, "#D9822B")
    art.pop()
    art.solid("M112 66Q124 88 118 98A11 11 0 0 1 98 92Q98 82 112 66Z", HONEY, 5, "#D9822B")
    glint(art, "M98 34Q106 36 110 44")


def kite_tail(art):
    art.rope("M72 76Q66 108 98 104T136 140", CREAM, 5, 4)
    art.solid(poly([(50, 8), (96, 38), (74, 84), (14, 50)], 6), ROOF, 8, line=6,
              detail=lambda: art.fill("M50 8L74 84L110 40V0Z", HONEY))
    art.stroke("M50 10L73 82M16 50L94 39", INK, 4)
    for x, y, turn, colour in ((84, 106, 20, BLUE), (122, 120, 60, GREEN)):
        art.push(f"translate({x} {y}) rotate({turn})")
        for side in (-1, 1):
            art.solid(poly([(side * 3, 0), (side * 25, -16), (side * 25, 16)], 5), colour, 4, line=4.5)
        art.solid(ellipse(0, 0, 7), light(colour), 3, line=4.5).pop()


def paper_star(art):
    art.glow(80, 84, 78, "#FFD45E", .9)
    art.rope("M80 4V28", WOOD, 4, 4)
    art.solid(star(80, 86, 64, 30, 5, 7), "#FFD45E", 0, line=6, detail=lambda: [
        art.fill(poly([(80, 86, 0), (80 + 70 * math.cos(a), 86 + 70 * math.sin(a), 0),
                       (80 + 32 * math.cos(a + math.pi / 5), 86 + 32 * math.sin(a + math.pi / 5), 0)], 0), "#F09A3C")
        for a in (math.radians(-90 + i * 72) for i in range(5))])
    art.fill(ellipse(80, 86, 15), WHITE, .9)


def throwing_wheel(art):
    art.solid(rrect(68, 108, 24, 38, 6), WOOD, 6)
    art.solid(ellipse(80, 146, 42, 10), WOOD, 5)
    art.solid(ellipse(80, 106, 62, 17), "#A96F3C", 8, "#7E4D2C")
    art.solid("M50 98Q34 66 56 46Q50 36 54 26H106Q110 36 104 46Q126 66 110 98Q80 110 50 98Z", "#DE8250", 10)
    art.solid(ellipse(80, 27, 27, 8), "#8F4A36", 0)
    art.stroke("M46 70Q80 82 114 70", "#B65D3D", 5, .8)
    glint(art, "M53 62Q50 72 54 82")


def blow_pipe(art):
    art.push("rotate(-42 80 80)")
    art.solid(rrect(-4, 74, 92, 12, 6), STONE, 4)
    art.solid(rrect(-8, 70, 30, 20, 8), WOOD, 5).pop()
    art.glow(104, 56, 60, "#FF9E5E", .7)
    art.solid(blob([(66, 94), (72, 54), (104, 18), (142, 24), (144, 62), (108, 92)]), "#8FDDE8", 10, "#4FA9C9")
    art.fill(blob([(68, 92), (74, 66), (94, 84)]), "#FFB35E", .85)
    glint(art, "M88 50Q96 34 112 30", 8)
    art.fill(ellipse(126, 32, 4.5), WHITE, .9)


def tea_caddy(art):
    art.solid(rrect(30, 46, 100, 104, 12), "#4E9A87", 10, line=6, detail=lambda: (
        art.fill("M0 60H160V68H0Z", BRASS), art.fill("M0 134H160V141H0Z", BRASS)))
    art.solid(rrect(24, 30, 112, 24, 9), BRASS, 6, line=6)
    art.solid(ellipse(80, 22, 12, 10), BRASS, 4)
    art.solid(ellipse(80, 102, 29), PAPER, 4)
    tea_leaf(art, 80, 120, 36, 12)
    glint(art, "M40 78V122")


def porter_boots(art):
    for x, y in ((8, -8), (-22, 12)):
        art.push(f"translate({x} {y})")
        art.solid("M52 24H96L94 90Q134 92 138 122V128H50Z", "#A7663C", 9, line=6)
        art.solid(rrect(46, 124, 96, 14, 6), "#5B3B33", 4)
        art.solid(rrect(46, 16, 56, 20, 9), RED, 5)
        art.stroke("M82 58L98 62M82 74L100 78", CREAM, 5).pop()


def silk_pennant(art):
    art.rope("M34 12V150", WOOD, 9, 5)
    art.solid(ellipse(34, 13, 10), BRASS, 4)
    art.solid("M40 28Q72 14 98 32T150 34L124 62L148 92Q118 98 94 84T40 86Z", BLUE, 9, line=6,
              detail=lambda: art.fill("M36 50Q68 36 96 54T156 58V72Q118 76 94 66T36 64Z", CREAM))
    art.fill(star(72, 55, 17, 8, 5, 2), HONEY)
    glint(art, "M50 36Q64 30 76 33")


def sun_dial(art):
    art.solid(poly([(46, 150), (58, 96), (102, 96), (114, 150)], 7), STONE, 10)
    art.solid(ellipse(80, 88, 66, 30), "#D8D3DE", 10, "#9D97AE", line=6)
    for i in range(8):
        a = math.radians(i * 45)
        art.stroke(f"M{80 + 48 * math.cos(a):.1f} {85 + 19 * math.sin(a):.1f}"
                   f"L{80 + 56 * math.cos(a):.1f} {85 + 23 * math.sin(a):.1f}", INK, 4)
    art.fill("M80 86L118 96L104 103Z", INK, .3)
    art.solid("M54 86L84 22L92 88Z", BRASS, 6)
    art.fill(sparkle(122, 34, 22), HONEY)


def copy_press(art):
    art.solid(rrect(22, 126, 116, 22, 8), WOOD, 7, line=6)
    art.solid(rrect(30, 22, 15, 108, 6), "#8C6FA8", 5)
    art.solid(rrect(115, 22, 15, 108, 6), "#8C6FA8", 5)
    art.solid(rrect(24, 34, 112, 20, 8), "#8C6FA8", 6)
    art.solid(rrect(72, 20, 16, 66, 5), STONE, 5)
    art.rope("M46 16H114", BRASS, 8, 4.5)
    art.solid(rrect(48, 82, 64, 18, 6), WOOD, 5)
    for i in range(3):
        art.solid(rrect(46 + i * 2, 118 - i * 7, 68, 9, 2), PAPER, 2, line=3.5)


def friendship_ribbon(art):
    for side, colour in ((-1, "#EF7C9C"), (1, "#F59BB3")):
        art.push(f"translate(80 66) scale({side} 1)")
        art.solid("M2 8L50 74L32 74L26 90L0 30Z", colour, 5)
        art.solid("M4 0Q30 -46 62 -34Q76 0 62 30Q32 36 4 6Z", colour, 8, line=6)
        art.stroke("M18 0Q36 -14 50 -12", shadow(colour, .5), 4).pop()
    art.solid(ellipse(80, 68, 19), HONEY, 5, line=6)
    art.fill(heart(80, 68, 10), RED)


def wax_seal(art):
    art.solid(rrect(16, 34, 128, 92, 10), PAPER, 8, line=6)
    art.stroke("M22 42L80 88L138 42", INK, 5)
    art.solid(blob([(80, 54), (104, 60), (116, 82), (106, 106), (82, 116), (56, 106), (46, 84), (56, 60)]), RED, 8)
    art.solid(ellipse(80, 85, 22), "#EC6E66", 0, line=3.5, ink="#A93A40")
    tea_leaf(art, 80, 100, 28, 10, "#FFC9B5")


def watering_can(art):
    art.stroke("M52 56Q50 14 92 20Q124 26 118 62", INK, 17).stroke("M52 56Q50 14 92 20Q124 26 118 62", "#C9733F", 8)
    art.solid("M52 92L18 48L30 40L62 74Z", "#DE8250", 5, "#A9573A")
    art.push("rotate(-38 22 42)").solid(rrect(2, 34, 40, 15, 7), BRASS, 4).pop()
    art.solid(rrect(48, 58, 82, 86, 12), "#DE8250", 10, "#A9573A")
    art.solid(rrect(44, 56, 90, 15, 7), BRASS, 4)
    art.fill("M89 126Q70 112 76 94Q90 98 89 126Q90 98 106 92Q110 112 89 126Z", "#8CCB5E")
    for x, y in ((10, 66), (22, 84), (6, 92)):
        art.fill(ellipse(x, y, 4, 6), "#6FC3E8")
    glint(art, "M60 82Q57 98 60 112", 7)


def tuning_fork(art):
    art.push("translate(8 10) scale(.9) rotate(24 80 80)")
    art.solid(rrect(73, 92, 14, 52, 6), "#C7D3E3", 4)
    art.solid(ellipse(80, 146, 13), BRASS, 4)
    art.stroke("M56 16V70Q56 96 80 96T104 70V16", INK, 26).stroke("M56 16V70Q56 96 80 96T104 70V16", "#DCE6F2", 14)
    art.stroke("M52 20V66", WHITE, 4, .9).pop()
    for path in ("M16 34Q4 54 14 74", "M34 20Q28 28 26 36", "M146 62Q156 82 144 102"):
        art.stroke(path, HONEY, 7)


def star_chart(art):
    art.solid(rrect(22, 30, 116, 98, 6), "#37517E", 8, "#273B60")
    art.stroke("M44 98L62 62L88 78L114 60", "#9FC4F0", 4)
    for x, y, size in ((44, 98, 10), (62, 62, 13), (88, 78, 10), (114, 60, 14), (106, 104, 8)):
        art.fill(star(x, y, size, size * .45, 5, 2), "#FFD45E")
    for y in (18, 122):
        art.solid(rrect(14, y, 132, 20, 9), PAPER, 5)
        art.solid(rrect(6, y + 3, 14, 14, 5), WOOD, 3, line=5).solid(rrect(140, y + 3, 14, 14, 5), WOOD, 3, line=5)


# --- Badges -----------------------------------------------------------------------------------------------------

def badge(art, ribbon, rim, ground, detail):
    for side in (-1, 1):
        art.push(f"translate(80 96) scale({side} 1)").solid("M8 0L46 -8L52 54L32 46L20 60Z", ribbon, 5).pop()
    art.solid(gear(80, 70, 66, 58, 14, 5), rim, 7, line=6)
    art.solid(ellipse(80, 70, 45), ground, 0, detail=detail)
    glint(art, "M46 54Q52 40 64 34")


def frostmere_badge(art):
    def flake():
        art.fill("M20 92Q52 78 82 92T140 88V130H20Z", WHITE)
        for i in range(3):
            art.push(f"rotate({i * 60} 80 68)")
            art.stroke("M80 38V98M70 46L80 54L90 46M70 90L80 82L90 90", WHITE, 6).pop()
    badge(art, "#4F86C6", "#DCEBFA", "#5FA8DC", flake)


def reedwater_badge(art):
    def lantern():
        art.fill("M20 90Q50 82 80 90T140 90V130H20Z", "#2F7F95")
        art.glow(80, 68, 42, "#FFB75E")
        art.solid(ellipse(80, 68, 22, 20), RED, 5)
        art.stroke("M80 49V87M69 52Q63 68 69 84M91 52Q97 68 91 84", "#FFD178", 3.5)
        art.solid(rrect(70, 43, 20, 8, 3), BRASS, 2, line=4).solid(rrect(70, 85, 20, 8, 3), BRASS, 2, line=4)
        art.stroke("M80 34V42M80 93V106", BRASS, 4)
    badge(art, "#B8434E", BRASS, "#37517E", lantern)


def festival_rosette(art):
    for side in (-1, 1):
        art.push(f"translate(80 92) scale({side} 1)").solid("M4 0L36 -8L54 54L36 48L26 62Z", MEADOW, 5).pop()
    for i in range(12):
        art.push(f"rotate({i * 30} 80 68)").solid(ellipse(80, 20, 17, 18), (ROOF, CREAM)[i % 2], 4).pop()
    art.solid(ellipse(80, 68, 41), HONEY, 7, line=6)
    art.fill(star(80, 68, 27, 12, 5, 4), WHITE)


ITEMS = {
    "HoneyDipper": honey_dipper,
    "KiteTail": kite_tail,
    "PaperStar": paper_star,
    "ThrowingWheel": throwing_wheel,
    "BlowPipe": blow_pipe,
    "TeaCaddy": tea_caddy,
    "PorterBoots": porter_boots,
    "WateringCan": watering_can,
    "TuningFork": tuning_fork,
    "StarChart": star_chart,
    "SilkPennant": silk_pennant,
    "SunDial": sun_dial,
    "CopyPress": copy_press,
    "FriendshipRibbon": friendship_ribbon,
    "WaxSeal": wax_seal,
    "FrostmereBadge": frostmere_badge,
    "ReedwaterBadge": reedwater_badge,
    "FestivalRosette": festival_rosette,
}


def chest(art):
    """The button that opens it all: a travelling chest."""
    art.solid(rrect(16, 52, 96, 56, 9), WOOD, 8)
    art.solid("M16 56V42Q18 18 44 18H84Q110 18 112 42V56Z", "#DDA25E", 7)
    for x in (30, 84):
        art.solid(rrect(x, 18, 14, 90, 3), BRASS, 3, line=4)
    art.solid(rrect(52, 48, 24, 26, 6), BRASS, 4)
    art.fill(ellipse(64, 59, 4), INK).stroke("M64 60V66", INK, 4)


if __name__ == "__main__":
    for name, draw in ITEMS.items():
        art = Art(160, 160)
        draw(art)
        art.save("items", "ItemIcon_" + name)
    art = Art(128, 128)
    chest(art)
    art.save("icons", "ButtonIcon_Inventory")
