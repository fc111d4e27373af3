#!/usr/bin/env python3
"""Panels, buttons, bars, badges and the other frames of the interface."""
from artkit import *


def save(art, name):
    art.save("ui", name)


def slab(art, x, y, w, h, r, face, edge, lip, line, shine=0.75):
    """A thick rounded board: outline, face, a darker lower edge of height `lip` and a lit upper rim."""
    body = rrect(x, y, w, h, r)
    top = rrect(x, y, w, h - lip, r)
    art.push(clip=body).fill(body, edge).fill(top, face)
    rim = line * 0.5 + 2.5
    art.push(clip=top)
    art.stroke(rrect(x + rim, y + rim, w - 2 * rim, h + 60, r - rim), light(face, shine), 4)
    art.pop().pop()
    return art.stroke(body, INK, line)


def panels():
    art = Art(120, 120, border=(48, 48, 48, 48))
    save(slab(art, 2.5, 2.5, 115, 115, 36, CREAM, SAND, 10, 5, 1), "Panel_Cream")

    art = Art(96, 96, border=(40, 40, 40, 40))
    body = rrect(2, 2, 92, 92, 28)
    art.push(clip=body).fill(body, "#DCC196").fill(rrect(2, 8, 92, 92, 28), "#F6E6C6").pop()
    save(art.stroke(body, "#CDAE80", 4), "Panel_Inset")

    art = Art(160, 150, border=(84, 50, 50, 84))
    bubble = "M62 3H122Q157 3 157 38V112Q157 147 122 147H62Q40 147 31 131Q22 139 4 140Q24 122 27 98V38Q27 3 62 3Z"
    save(art.solid(bubble, "#FFFDF6", 7, "#E9DCC4", line=5), "Speech_Bubble")

    art = Art(120, 66, border=(40, 0, 40, 0))
    save(slab(art, 2.5, 2.5, 115, 61, 22, WOOD, "#8F5A37", 9, 5, .4), "Panel_NamePlate")

    art = Art(144, 144, border=(60, 60, 60, 60))
    slab(art, 3, 3, 138, 138, 36, WOOD, "#8F5A37", 12, 6, 0.35)
    art.stroke(rrect(18, 18, 108, 98, 22), "#A96F3C", 4).stroke(rrect(18, 21, 108, 98, 22), "#E0A868", 3, 0.7)
    for x in (33, 111):
        for y in (33, 101):
            art.fill(ellipse(x, y + 1.5, 7), "#8F5A37").fill(ellipse(x, y, 6), "#F3D08C").fill(ellipse(x - 2, y - 2, 2), WHITE)
    save(art, "Panel_Wood")

    for place, (face, edge, _, _, _) in FRAMES.items():
        for page, paper in PAPERS.items() if not place.startswith("_League") else [("", CREAM)]:
            art = Art(176, 176, border=(76, 76, 76, 76))
            slab(art, 3, 3, 170, 170, 54, face, edge, 12, 6, 0.4)
            inner = rrect(19, 19, 138, 130, 38)
            art.push(clip=inner).fill(inner, shadow(paper, .2) if page else "#E6CC9F").fill(rrect(19, 26, 138, 140, 38), paper)
            if page:
                art.stroke(rrect(28, 34, 120, 106, 30), shadow(paper, .1), 4)
            art.pop().stroke(inner, edge, 4)
            save(art, "Dialog_Background" + page + place)


# What the pages of a dialog are written on.
PAPERS = {"": CREAM, "_Guilds": "#EAF2D0", "_Players": "#DFEFF4", "_Invitations": "#FBE3DB"}


# What dialogs are made of in the village, in the places of live events and in the higher leagues: board, edge, grooves,
# leaves, petals.
FRAMES = {
    "": (WOOD, "#8F5A37", "#A96F3C", "#6FB04C", WHITE),
    "_Frostmere": ("#86A0DC", "#4A5FA8", "#6680C4", "#6FBFD8", WHITE),
    "_Reedwater": ("#CF5F49", "#7F2F38", "#A4453F", "#4FA06A", "#FFB2CA"),
    "_League_1": ("#B4C2D6", "#66799A", "#8DA0BC", "#6FB04C", WHITE),
    "_League_2": ("#FFC94D", "#B57A1E", "#E0A52F", "#6FB04C", WHITE),
    "_League_3": ("#A884E2", "#5F3F9A", "#8862C4", "#6FB04C", WHITE),
}


def sprig(art, x, y, flip, leaves="#6FB04C", petals=WHITE):
    """A little tuft of leaves and a flower that grows over the end of a sign."""
    art.push(f"translate({x} {y}) scale({flip} 1)")
    for angle, length, colour in ((-58, 36, leaves), (12, 34, leaves), (-24, 42, MEADOW if leaves == "#6FB04C" else light(leaves, .25))):
        leaf = f"M0 0C{length * .3} -14 {length * .8} -12 {length} 0C{length * .8} 12 {length * .3} 14 0 0Z"
        art.push(f"rotate({angle})").solid(leaf, colour, 4, line=4).stroke(f"M8 0H{length * .65}", shadow(colour), 2.5).pop()
    art.pop()
    for i in range(5):
        a = math.radians(i * 72 - 90)
        art.solid(ellipse(x + 10 * math.cos(a), y + 10 * math.sin(a), 8.5), petals, 2, "#D9D3EC", line=3.5)
    for i in range(5):
        a = math.radians(i * 72 - 90)
        art.fill(ellipse(x + 8 * math.cos(a), y + 8 * math.sin(a), 7), petals)
    art.solid(ellipse(x, y, 6), HONEY, 2, line=2.5)


def headers():
    for place, (face, edge, groove, leaves, petals) in FRAMES.items():
        art = Art(320, 136, border=(110, 0, 110, 0))
        slab(art, 22, 20, 276, 106, 30, face, edge, 12, 6, 0.4)
        art.stroke("M44 52H60M260 52H276M40 88H56M262 88H280", groove, 5)
        sprig(art, 38, 38, 1, leaves, petals)
        sprig(art, 284, 102, -1, leaves, petals)
        save(art, "Dialog_Header" + place)

    art = Art(300, 120, border=(100, 0, 100, 0))
    for flip in ("", "translate(300 0) scale(-1 1)"):
        art.push(flip)
        art.solid(poly([(6, 36), (78, 36), (78, 112), (6, 112), (28, 74)], 5), shadow(ROOF, 0.2), 0)
        art.solid(poly([(44, 92), (78, 92), (78, 112)], 3), "#8E3A45", 0)
        art.pop()
    body = poly([(44, 10), (256, 10), (256, 94), (44, 94)], 9)
    art.solid(body, ROOF, 0, detail=lambda: art.fill("M0 82H300V100H0Z", shadow(ROOF)).fill("M0 10H300V18H0Z", light(ROOF, .4)))
    art.stroke("M52 27H248M52 73H248", "#FFD9A8", 3, 0.75)
    save(art, "Ribbon")


def buttons():
    for name, colour in dict(Green=GREEN, Blue=BLUE, Honey=HONEY, Violet=VIOLET, Red=RED, Disabled=GREY).items():
        edge = mix(shadow(colour, 0.3), INK, 0.12)
        for suffix, drop, lip in (("", 0, 14), ("_Pressed", 8, 6)):
            art = Art(120, 120, border=(48, 44, 48, 50))
            face = colour if not drop else mix(colour, edge, 0.14)
            slab(art, 2.5, 2.5 + drop, 115, 115 - drop, 38, face, edge, lip, 5, 0.36)
            if name != "Disabled" and not drop:
                art.stroke("M21 33C23 26 27 22 33 20", WHITE, 6, 0.85)
            save(art, f"Button_{name}{suffix}")

    for name, face, edge in (("", CREAM, "#D9B987"), ("_Blue", "#9FD4EC", "#4F93B8")):
        for suffix, drop, lip in (("", 0, 12), ("_Pressed", 7, 5)):
            art = Art(128, 128)
            slab(art, 3, 3 + drop, 122, 122 - drop, 61, face, edge, lip, 5, 1)
            save(art, f"Button_Round{name}{suffix}")


def bars():
    art = Art(64, 48, border=(24, 0, 24, 0))
    body = rrect(2.5, 2.5, 59, 43, 22)
    art.push(clip=body).fill(body, "#6E5560").fill(rrect(2.5, 10, 59, 43, 22), "#8A707A").pop().stroke(body, INK, 5)
    save(art, "Bar_Back")
    for name, colour in dict(Green="#7CD367", Honey=HONEY, Blue="#62BDE8").items():
        art = Art(52, 36, border=(18, 0, 18, 0))
        body = rrect(0, 0, 52, 36, 18)
        art.push(clip=body).fill(body, shadow(colour)).fill(rrect(0, -8, 52, 36, 16), colour)
        art.stroke("M16 9H36", light(colour, 0.75), 6).pop()
        save(art, f"Bar_Fill_{name}")

    art = Art(1320, 40)
    for x in range(-60, 1320, 60):
        art.fill(f"M{x} 40L{x + 40} 0H{x + 70}L{x + 30} 40Z", WHITE, 0.28)
    save(art, "Bar_Stripes")


def hud():
    art = Art(96, 80, border=(40, 0, 40, 0))
    save(slab(art, 2.5, 2.5, 91, 75, 37, CREAM, SAND, 8, 5, 1), "HUDElement_ResourceFrame")

    art = Art(190, 190)
    shield = poly([(95, 8, 20), (178, 40, 26), (172, 122, 40), (95, 184, 26), (18, 122, 40), (12, 40, 26)])
    art.solid(shield, WOOD, 9, line=7)
    inner = poly([(95, 28, 14), (160, 53, 18), (154, 114, 34), (95, 162, 18), (36, 114, 34), (30, 53, 18)])

    def peaks():
        art.fill("M0 150L44 92L60 106L95 50L130 106L146 92L190 150V190H0Z", "#BFE6F0", 0.8)
        art.fill("M95 50L113 79L103 74L95 84L87 74L77 79Z", WHITE)
        art.fill("M0 130Q50 108 100 128T190 126V190H0Z", "#C7E6A2", 0.9)
    art.solid(inner, CREAM, 0, line=5, detail=peaks)
    save(art, "HUDElement_Plaque")
    save(art, "Plaque_Level1")

    art = Art(1080, 220)
    art.fill(rrect(-40, 44, 1160, 240, 0), "#B2763F")
    art.fill("M0 44H1080V98H0Z", WOOD)
    for y in (98, 158):
        art.stroke(f"M0 {y}H1080", "#8F5A37", 5).stroke(f"M0 {y + 5}H1080", "#D39C5F", 3, 0.8)
    for x, y in ((90, 80), (330, 128), (560, 82), (800, 132), (1010, 84), (200, 186), (680, 190), (930, 188)):
        art.stroke(f"M{x - 34} {y}q34 -9 68 0M{x - 16} {y + 9}q20 -5 38 0", "#95602F", 4, 0.6)
    tufts, x, step = [(0, 34)], 0, 0
    while x < 1080:
        width = min((46, 62, 38, 54, 70, 44)[step % 6], 1080 - x)
        tufts += [(x + width * 0.5, (24, 16, 28, 20, 14, 26)[step % 6]), (x + width, 34)]
        x, step = x + width, step + 1
    # On to the mirror images beside it.
    tufts = [(-px, py) for px, py in tufts[2:0:-1]] + tufts + [(2160 - px, py) for px, py in tufts[-2:-4:-1]]
    low = [(px, py + 40 + (8 if i % 2 else -4)) for i, (px, py) in enumerate(tufts)]
    turf = blob(tufts, False) + "L" + blob(list(reversed(low)), False)[1:] + "Z"
    art.fill(turf, "#5E3B2A", 0.35, ' transform="translate(0 9)"')
    art.solid(turf, MEADOW, 0, line=6, detail=lambda: art.stroke(blob([(px, py + 9) for px, py in tufts], False), light(MEADOW, .5), 5))
    for i, x in enumerate((64, 246, 418, 655, 842, 1012)):
        y, colour = (40, 36, 42)[i % 3], (WHITE, "#FFB7C5", HONEY)[i % 3]
        for k in range(5):
            a = math.radians(k * 72 - 90)
            art.fill(ellipse(x + 7 * math.cos(a), y + 7 * math.sin(a), 6), colour)
        art.fill(ellipse(x, y, 4.5), ROOF if colour == HONEY else HONEY)
    save(art, "NavBar_Background")


def tabs_and_notes():
    for name, face, edge, top in (("Normal", "#E2BD86", "#B98C55", 14), ("Selected", CREAM, CREAM, 3),
                                  ("Selected_Players", PAPERS["_Players"], CREAM, 3)):
        art = Art(120, 110, border=(48, 50, 48, 20))
        body = f"M3 125V{top + 32}a32 32 0 0 1 32 -32h50a32 32 0 0 1 32 32V125Z"
        art.push(clip=body).fill(body, face).stroke(f"M9 125V{top + 32}a26 26 0 0 1 26 -26h50a26 26 0 0 1 26 26V125", light(face, .8), 4)
        if name == "Normal":
            art.fill("M0 96H120V110H0Z", edge, 0.55)
        art.pop().stroke(body, INK, 5)
        save(art, f"Tab_{name}")

    art = Art(96, 96, border=(40, 40, 40, 40))
    save(slab(art, 2.5, 2.5, 91, 91, 28, WHITE, "#CFE4EC", 7, 5, 1), "Tooltip")
    art = Art(80, 72, border=(36, 0, 36, 0))  # takes the colour of its rarity
    save(slab(art, 2.5, 2.5, 75, 67, 33, WHITE, "#D3CDD6", 8, 5, 1), "RarityTag")
    art = Art(56, 40, pivot=(0.5, 1))
    art.fill("M4 0L28 36L52 0Z", WHITE).stroke("M4 2L24 32Q28 37 32 32L52 2", INK, 5)
    save(art, "Tooltip_Arrow")

    art = Art(120, 112, border=(48, 46, 48, 46))
    slab(art, 2.5, 2.5, 115, 107, 34, "#5C4654", "#46343F", 8, 5, 0.16)
    art.stroke(rrect(12, 12, 96, 82, 25), HONEY, 3.5)
    save(art, "Toast")

    art = Art(80, 80, border=(32, 32, 32, 32))
    body = rrect(2.5, 2.5, 75, 75, 24)
    art.push(clip=body).fill(body, "#E4D5C0").fill(rrect(2.5, 9, 75, 80, 22), WHITE).pop().stroke(body, "#8C7068", 5)
    save(art, "InputField")


def controls():
    for name, colour, x in (("On", GREEN, 108), ("Off", "#AFA39E", 44)):
        art = Art(152, 88)
        body = rrect(3, 6, 146, 76, 38)
        art.push(clip=body).fill(body, shadow(colour)).fill(rrect(3, 15, 146, 80, 38), colour).pop().stroke(body, INK, 5)
        if name == "On":
            art.stroke("M32 45L44 57L66 33", WHITE, 9)
        else:
            art.stroke("M96 34L116 54M116 34L96 54", WHITE, 8, 0.9)
        art.solid(ellipse(x, 42, 36), CREAM, 6, SAND).stroke(f"M{x - 21} 34q5 -12 17 -15", WHITE, 5)
        save(art, f"Toggle_{name}")

    art = Art(84, 84)
    art.solid(ellipse(42, 42, 38), HONEY, 7).solid(ellipse(42, 42, 17), CREAM, 0, line=4).stroke("M17 34q5 -12 17 -17", WHITE, 5)
    save(art, "Slider_Knob")


def basics():
    art = Art(128, 128, border=(60, 60, 60, 60))
    art.add('<filter id="b" x="-50%" y="-50%" width="200%" height="200%"><feGaussianBlur stdDeviation="11"/></filter>')
    art.fill(rrect(28, 28, 72, 72, 26), INK, 0.5, ' filter="url(#b)"')
    save(art, "Shadow_Soft")
    save(Art(8, 8).fill("M0 0H8V8H0Z", WHITE), "White")
    save(Art(128, 128).fill(ellipse(64, 64, 63), WHITE), "Circle")

    art = Art(16, 32, border=(0, 8, 0, 8))
    art.fill(rrect(0, 0, 16, 32, 8), WHITE)
    save(art, "Capsule")

    art = Art(180, 180)
    art.stroke(ellipse(90, 90, 74), INK, 31).stroke(ellipse(90, 90, 74), "#7D6470", 21).stroke(ellipse(90, 92, 76), "#947B85", 14)
    save(art, "Ring_Back")
    art = Art(180, 180)
    art.stroke(ellipse(90, 90, 74), "#55B04F", 21).stroke(ellipse(90, 90, 76), "#84DC6C", 14).stroke(ellipse(90, 90, 79), "#C4F5A4", 4)
    save(art, "Ring_Fill")


def dots():
    art = Art(64, 64, border=(30, 0, 30, 0))
    save(slab(art, 2.5, 2.5, 59, 59, 29, ROOF, shadow(ROOF, .35), 6, 5, 0.5), "Badge")
    for name, colour in (("RedDot", RED), ("RedDot_Yellow", HONEY), ("RedDot_Green", GREEN)):
        art = Art(64, 64)
        art.solid(ellipse(32, 32, 28.5), colour, 5, line=5).stroke("M13 25q3 -7 9 -10", WHITE, 4, 0.8)
        if name == "RedDot_Green":
            art.rope("M32 45V22M22 31L32 21L42 31", WHITE, 6.5, 2)
        else:
            art.rope("M32 17V34M32 46V46.1", WHITE, 7.5, 2)
        save(art, name)
    for name, colour in (("PlusGlow", "#A8F07A"), ("PlusGlow_Yellow", "#FFD24A")):
        art = Art(130, 130)
        save(art.fill(star(65, 65, 64, 40, 10, 4), colour, 0.85).fill(ellipse(65, 65, 40), WHITE, 0.5), name)


if __name__ == "__main__":
    for group in (panels, headers, buttons, bars, hud, tabs_and_notes, controls, basics, dots):
        group()
