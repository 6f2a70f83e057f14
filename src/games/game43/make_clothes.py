"""Writes the garments of assets/DefaultLoad: fifteen kinds, each in three patterns and colours that
nobody confuses. Picture n is kind (n - 1) // 3."""
from pathlib import Path

ASSETS = Path(__file__).parent / "assets/DefaultLoad"


def line(d, colour, width):
    return (f'<path d="{d}" fill="none" stroke="{colour}" stroke-width="{width}" stroke-linecap="round" '
            'stroke-linejoin="round"/>')


def bar(x, y, width, height, radius, colour="#fff", more=""):
    return f'<rect x="{x}" y="{y}" width="{width}" height="{height}" rx="{radius}" fill="{colour}"{more}/>'


def fringe(xs, y):
    return "".join(line(f"M{x} {y}V{y + 16}", "#fff", 9) for x in xs)


# Outline, and what is white on it.
KINDS = [
    ("M-42 -84L-96 -52L-76 -6L-54 -18V86H54V-18L76 -6L96 -52L42 -84Q0 -48 -42 -84Z",  # shirt
     line("M-42 -86Q0 -48 42 -86", "#fff", 11)),
    ("M-40 -90H26V4Q28 22 52 36Q88 56 74 80Q60 100 14 88L-24 70Q-42 58 -40 34Z",  # sock
     bar(-50, -98, 86, 32, 12) + '<path d="M52 32Q94 54 82 80Q72 96 46 94Q36 62 52 32Z" fill="#fff"/>'),
    ("M-80 40Q-84 -60 0 -62Q84 -60 80 40Z",  # woolly hat
     bar(-94, 28, 188, 46, 20) + '<circle cy="-74" r="28" fill="#fff"/>'),
    ("M-40 -88H-22Q0 -58 22 -88H40L36 -16L86 84H-86L-36 -16Z", bar(-44, -26, 88, 19, 9)),  # dress
    ("M-36 60V16Q-80 0 -74 -32Q-62 -50 -36 -24V-46Q-32 -90 12 -90Q58 -90 58 -44V60Z",  # mitten
     bar(-48, 56, 118, 40, 18)),
    ("M-70 -46H70L88 72H18L0 14L-18 72H-88Z", bar(-78, -60, 156, 32, 12)),  # shorts
    ("M-70 -84H70V70H-70Z", fringe((-62, -38, -13, 12, 37, 62), 80) + bar(-76, 34, 152, 18, 0)),  # towel
    ("M-44 -86H44L58 96H14L0 -22L-14 96H-58Z", bar(-50, -98, 100, 26, 10)),  # trousers
    ("M-40 -64H40L92 74H-92Z", bar(-48, -80, 96, 28, 12)),  # skirt
    ("M-70 76V-24Q-66 -88 0 -88Q66 -88 70 -24V40H26V-20Q24 -46 0 -46Q-24 -46 -26 -20V76Z",  # scarf
     fringe((-64, -48, -32), 82) + fringe((32, 48, 64), 46)),
    ("M-34 -82L-62 -70L-98 36L-66 52L-52 8V84H52V8L66 52L98 36L62 -70L34 -82Q0 -60 -34 -82Z",  # jumper
     line("M-100 38L-66 54M100 38L66 54", "#fff", 18) + bar(-58, 72, 116, 22, 9)),
    ("M-30 -64H30L34 -16H74V54Q74 88 40 88H-40Q-74 88 -74 54V-16H-34Z",  # apron
     line("M-28 -64Q0 -122 28 -64", "#fff", 10) + bar(-36, 14, 72, 44, 12)),
    ("M-52 -84H-26Q-22 -34 0 -34Q22 -34 26 -84H52Q48 -30 62 -8V86H-62V-8Q-48 -30 -52 -84Z",  # vest
     line("M-26 -84Q-22 -34 0 -34Q22 -34 26 -84", "#fff", 10)),
    ("M-78 30Q-80 -60 -6 -60Q64 -60 62 6Q104 8 106 34Q106 46 84 46L-70 44Z",  # cap
     line("M58 20Q88 20 98 34", "#fff", 11) + '<circle cx="-8" cy="-62" r="12" fill="#fff"/>'),
    ("M-24 -62L24 -62L44 44L0 92L-44 44Z",  # tie
     '<path d="M-26 -92H26L18 -56H-18Z" fill="#fff" stroke="#fff" stroke-width="8" stroke-linejoin="round"/>'),
]
# Ground, pattern (stripes, dots, checks, lines), its colour. Kinds that look alike have other sets.
LOOKS = [
    [("#FF6B57", "s", "#FFD9D0"), ("#4388FF", "d", "#D3E2FF"), ("#FFC23C", "c", "#FFF0C2")],
    [("#8467FF", "v", "#D8CCFF"), ("#FF8534", "d", "#FFE3C9"), ("#3CB54A", "s", "#D6F5C9")],
    [("#FF7FAF", "d", "#FFE3EC"), ("#2F4A9C", "v", "#A9BCF2"), ("#A8653A", "c", "#E9C9A8")],
]
LOOKS_OF_KINDS = (0, 2, 0, 1, 1, 0, 0, 1, 0, 2, 1, 1, 2, 1, 0)


def pattern(kind, colour):
    if kind == "s":
        return "".join(bar(-120, y, 240, 17, 0, colour) for y in range(-90, 110, 38))
    if kind == "v":
        return "".join(bar(x, -120, 15, 240, 0, colour) for x in range(-110, 120, 36))
    if kind == "d":
        return "".join(f'<circle cx="{x * 44 + 22 * (y % 2)}" cy="{y * 32}" r="9" fill="{colour}"/>'
                       for y in range(-3, 4) for x in range(-3, 4))
    half = ' opacity=".55"'
    return "".join(bar(k, -120, 20, 240, 0, colour, half) + bar(-120, k, 240, 20, 0, colour, half)
                   for k in range(-110, 120, 44))


def garment(outline, white, look):
    ground, kind, colour = look
    edge = 'stroke-width="14" stroke-linejoin="round"'
    return ('<svg xmlns="http://www.w3.org/2000/svg" viewBox="-112 -112 224 224">'
            f'<path d="{outline}" fill="#075E66" stroke="#075E66" {edge} transform="translate(0 10)"/>'
            f'<path d="{outline}" fill="{ground}" stroke="{ground}" {edge}/>'
            f'<clipPath id="c"><path d="{outline}"/></clipPath><g clip-path="url(#c)">{pattern(kind, colour)}'
            '<path d="M16 -130H130V130H44Q60 0 16 -130Z" fill="#0A2A3A" opacity=".1"/></g>'
            f"{white}</svg>\n")


rows = ["name,source,size", "foam,foam.svg,1040 240", "water,water.svg,984 1080", "bubble,bubble.svg,100",
        "scene,scene.svg,1440 340", "drum,drum.svg,144"]
for i, (outline, white) in enumerate(KINDS):
    for k, look in enumerate(LOOKS[LOOKS_OF_KINDS[i]]):
        name = f"wear{3 * i + k + 1}"
        (ASSETS / f"{name}.svg").write_text(garment(outline, white, look))
        rows.append(f"{name},{name}.svg,224")
(ASSETS / "sprites.csv").write_text("\n".join(rows) + "\n")
