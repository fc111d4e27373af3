#!/usr/bin/python3
"""The pictures of guilds: the hall where neighbours meet, and the symbols of what they do there."""
from artkit import *
from icons import villager
from title import cloud, cottage, peak


def bubble(art, x, y, w, h, colour, tail):
    body = rrect(x, y, w, h, 20)
    art.stroke(body + tail, INK, 12).solid(body + tail, colour, 0, line=0)
    art.push(clip=body + tail).fill(rrect(x, y + h - 9, w, 40, 0), shadow(colour, .2)).pop()


def chat(art):
    """Two who talk."""
    bubble(art, 40, 10, 80, 56, SKY, "M96 60L112 84L76 62Z")
    bubble(art, 8, 42, 84, 58, CREAM, "M24 92L54 94L18 120Z")
    for x in (30, 50, 70):
        art.fill(ellipse(x, 69, 6), ROOF)


def search(art):
    art.rope("M86 86L110 110", WOOD, 15, 6)
    art.solid(ellipse(54, 54, 44), "#E6B34F", 5, line=6)
    art.solid(ellipse(54, 54, 30), "#BFE7F5", 5, "#93CBE3", line=4).stroke("M36 50Q39 36 53 34", WHITE, 6)


def applicants(art):
    """Somebody at the door."""
    art.push("translate(52 58)")
    villager(art, 0, 0, "#F2C29B", "#6FB04C", HONEY, "#7A4A30")
    art.pop()
    art.solid(ellipse(98, 94, 24), GREEN, 5).rope("M98 82V106M86 94H110", WHITE, 6, 0)


def plaque(art):
    art.solid("M64 8Q88 24 116 22Q120 88 64 122Q8 88 12 22Q40 24 64 8Z", HONEY, 7, line=6)
    art.solid("M64 26Q82 37 101 37Q101 82 64 105Q27 82 27 37Q46 37 64 26Z", BLUE, 5, line=4)
    art.solid(star(64, 65, 24, 11, r=4), WHITE, 3, "#D9E6F2", line=4)


def common_plaque(art):
    """The plaque of a guild that hasn't chosen its own yet: the flag of the hall on plain wood."""
    art.solid("M64 6Q90 20 118 18Q122 90 64 124Q6 90 10 18Q38 20 64 6Z", "#C99A62", 7, line=6)
    art.solid("M64 24Q84 34 103 34Q104 82 64 107Q24 82 25 34Q44 34 64 24Z", "#F1DDB4", 4, "#E0C193", line=4)
    art.push("translate(30 30) scale(.54)")
    art.rope("M27 12V116", WOOD, 7, 5).solid(ellipse(27, 11, 8), HONEY, 2)
    art.solid(poly([(30, 20), (116, 20), (100, 52), (116, 84), (30, 84)], 5), "#4FA3D1", 6, line=7).fill(heart(66, 52, 20), WHITE)
    art.pop()


def muted(art):
    bubble(art, 12, 16, 104, 74, CREAM, "M34 84L66 86L28 114Z")
    art.rope("M22 22L104 102", RED, 11, 5)


def lantern(art, x, y, colour):
    art.glow(x, y, 46, colour, .8)
    art.solid(ellipse(x, y, 12, 14), colour, 3, line=3.5).stroke(f"M{x - 6} {y - 13}H{x + 6}M{x - 6} {y + 13}H{x + 6}", INK, 4)


def guest(art, x, y, size, *colours):
    art.push(f"translate({x} {y}) scale({size})")
    villager(art, 0, 0, *colours)
    art.pop()


def hall():
    """An evening before the guild hall: lanterns, flags, neighbours."""
    width, height = 832, 280
    art = Art(width, height)
    frame = rrect(4, 4, width - 8, height - 8, 34)
    art.push(clip=frame)
    art.fill(f"M0 0H{width}V{height}H0Z", art.gradient((0, "#5B6FB5"), (.55, "#C79BC9"), (1, "#FFD0A0")))
    for x, y, r in ((90, 40, 8), (230, 26, 6), (610, 34, 8), (760, 62, 6), (700, 24, 5), (160, 76, 5)):
        art.fill(sparkle(x, y, r), "#FFF6D8", .9)
    peak(art, 150, 60, 300, 240, "#7A80BC")
    peak(art, 690, 50, 330, 250, "#8187C2")
    cloud(art, 120, 172, 230, line=0)
    cloud(art, 730, 166, 220, line=0)
    ground = [(-20, 214), (160, 200), (416, 208), (650, 200), (860, 216)]
    art.fill(blob(ground, False) + f"V{height + 10}H-20Z", "#6FA95A").stroke(blob(ground, False), "#A5D08A", 5)
    for x, y, size, roof in ((66, 206, .85, VIOLET), (770, 208, .85, BLUE)):
        cottage(art, x, y, size, roof)
    # The hall
    art.glow(416, 190, 210, "#FFE3A0", .9)
    art.solid(rrect(286, 118, 260, 108, 8), CREAM, 8, "#E0C193")
    art.solid("M380 226V172a36 36 0 0 1 72 0V226Z", "#FFDF8A", 0, line=6).fill("M392 226V176a24 24 0 0 1 48 0V226Z", "#FFF3C4")
    for x in (318, 486):
        art.solid(rrect(x, 148, 36, 44, 10), "#FFDF8A", 0).stroke(f"M{x + 18} 150V190M{x + 2} 170H{x + 34}", INK, 4)
    art.solid(poly([(416, 34, 12), (586, 120, 10), (570, 138, 8), (262, 138, 8), (246, 120, 10)]), ROOF, 9, line=6)
    art.stroke("M318 112L416 62L514 112", light(ROOF, .4), 5, .7)
    art.solid("M416 70Q430 80 446 79Q448 112 416 128Q384 112 386 79Q402 80 416 70Z", HONEY, 4).fill(heart(416, 101, 12), ROOF)
    # Flags and lanterns from house to house
    for start, end, side in ((252, 60, -1), (580, 772, 1)):
        middle = (start + end) / 2
        art.stroke(f"M{start} 122Q{num(middle)} 176 {end} 142", INK, 4)
        for share, colour in ((.22, HONEY), (.5, "#FFB27A"), (.78, "#FFF0B0")):
            x = (1 - share) ** 2 * start + 2 * share * (1 - share) * middle + share ** 2 * end
            y = (1 - share) ** 2 * 122 + 2 * share * (1 - share) * 176 + share ** 2 * 142
            lantern(art, round(x), round(y) + 14, colour)
    guest(art, 196, 222, .86, "#F6CDA8", ROOF, CREAM, "#5C3A2C")
    guest(art, 278, 232, .92, "#C98F66", "#6FB04C", HONEY, "#2F2430")
    guest(art, 556, 232, .92, "#F2C29B", HONEY, ROOF, "#B3662F")
    guest(art, 640, 222, .86, "#E2AE85", VIOLET, SKY, "#7A4A30")
    art.pop().stroke(frame, INK, 7)
    return art.stroke(rrect(11, 11, width - 22, height - 22, 28), WHITE, 3, .45)


if __name__ == "__main__":
    for name, paint in (("ButtonIcon_Chat", chat), ("ButtonIcon_Search", search), ("ButtonIcon_Applicants", applicants),
                        ("ButtonIcon_Plaque", plaque), ("Icon_Muted", muted)):
        picture = Art(128, 128)
        paint(picture)
        picture.save("icons", name)
    picture = Art(128, 128)
    common_plaque(picture)
    picture.save("social", "Cosmetic_DefaultGuildPlaque", 1.75)
    hall().save("social", "Guild_Hall")
