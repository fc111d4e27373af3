#!/usr/bin/python3
"""The pictures of the guild chat: speech bubbles, the notes on which portraits are asked for, and the faces of members."""
from artkit import *
from icons import villager

FACES = [("#FFD0A6", GREEN, HONEY, "#A65B32", "#BFE3D0"), ("#C98F66", ROOF, CREAM, "#2F2430", "#F8D9A8"),
         ("#F2C29B", VIOLET, "#FFB27A", "#7A4A30", "#D9CDF0"), ("#8E5E42", HONEY, ROOF, "#2F2430", "#BFE0F2"),
         ("#F6CDA8", BLUE, WHITE, "#D98A3A", "#F6C9BE"), ("#E2AE85", "#6FB04C", VIOLET, "#5C3A2C", "#FBE6A2")]


def bubble(colour, side):
    """Stretches to its text; the tail points to who speaks, at the upper corner."""
    art = Art(110, 84, border=(44, 36, 44, 36))
    shape = rrect(17, 6, 76, 70, 24)
    tail = "M24 46Q16 25 6 15L42 10Z"
    art.push("" if side == "Left" else "translate(110 0) scale(-1 1)")
    art.stroke(shape + tail, INK, 9).fill(shape + tail, colour)
    art.push(clip=shape).fill("M0 68H110V84H0Z", shadow(colour, .16)).pop()
    art.stroke("M38 13H78", WHITE, 4, .7)
    return art.pop()


def note(colour, edge):
    """A sheet pinned to the board."""
    art = Art(120, 120, border=(44, 48, 44, 48))
    art.solid(rrect(4, 4, 112, 110, 28), edge, 0, line=5, detail=lambda: art.fill("M0 104H120V120H0Z", shadow(edge, .3)))
    art.fill(rrect(13, 13, 94, 86, 20), colour)
    return art.stroke(rrect(17, 17, 86, 78, 16), WHITE, 3, .7)


def strip(colour):
    """Behind what a note says above."""
    art = Art(60, 60, border=(22, 22, 22, 22))
    return art.fill(rrect(0, 0, 60, 60, 18), colour)


def face(skin, hat, band, hair, ground):
    art = Art(112, 112)
    art.solid(ellipse(56, 56, 50), ground, 0, line=5)
    art.push(clip=ellipse(56, 56, 47))
    villager(art, 56, 62, skin, hat, band, hair)
    return art.pop().stroke(ellipse(56, 56, 46), WHITE, 4, .8)


def paper_plane(art):
    """To send what was written."""
    art.solid(poly([(10, 58, 5), (118, 14, 6), (88, 112, 6), (58, 84, 4)], 6), CREAM, 5, "#E6CFA4", line=6)
    art.solid(poly([(44, 76, 4), (118, 14, 4), (62, 86, 4), (50, 110, 5)], 5), SKY, 4, line=6)


def portraits(art):
    """Two cards that change hands."""
    for x, y, turn, colour in ((46, 62, -12, SKY), (80, 68, 10, HONEY)):
        art.push(f"translate({x} {y}) rotate({turn})")
        art.solid(rrect(-30, -44, 60, 84, 10), CREAM, 4, line=5).fill(rrect(-22, -36, 44, 52, 7), colour)
        art.fill(ellipse(0, -14, 11), "#F2C29B").fill("M-17 16Q-16 -2 0 -2Q16 -2 17 16Z", ROOF)
        art.pop()
    art.solid(heart(96, 32, 21), RED, 4, line=5)


if __name__ == "__main__":
    for side, colour in (("Left", CREAM), ("Right", "#CDEFA8")):
        bubble(colour, side).save("social", "Chat_Bubble_" + side)
    note("#FFF3D2", HONEY).save("social", "Chat_Request")
    note("#E3F3FB", "#7FB9DE").save("social", "Chat_Request_Event")
    strip("#FFDF94").save("social", "Chat_RequestTitle")
    strip("#BBDFF3").save("social", "Chat_RequestTitle_Event")
    for number, colours in enumerate(FACES):
        face(*colours).save("social", f"Chat_Face_{number + 1}")
    for name, paint in (("ButtonIcon_Send", paper_plane), ("ButtonIcon_Portraits", portraits)):
        picture = Art(128, 128)
        paint(picture)
        picture.save("icons", name)
