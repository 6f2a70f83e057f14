#!/usr/bin/env python3
"""Draws the cloths and the plants of the dye house into assets/.

A cloth is 380 by 400. Each of its regions is a white picture of its own, which the game tints; over
them lie white seams, so that neighbours of one colour stay apart. A region: its box (x, y, width,
height), its shapes, and where its mark goes."""
import pathlib

ASSETS = pathlib.Path(__file__).parent / "assets"
WIDTH, HEIGHT = 380, 400
HEM = "V386Q332 400 285 386T190 386T95 386T0 386Z"
BASE = ((0, 0, WIDTH, HEIGHT), f'<path d="M0 0H380{HEM}"/>')


def path(d):
    return f'<path d="{d}"/>'


def ellipse(x, y, a, b, turn=0):
    return f'<ellipse cx="{x}" cy="{y}" rx="{a}" ry="{b}" transform="rotate({turn} {x} {y})"/>'


def ground(*mark):
    return (*BASE, mark)


def bottom(top, start, *mark):
    """From a line down to the hem."""
    return ((0, top, WIDTH, HEIGHT - top), path(start + HEM), mark)


def around(shape, turns):
    return "".join(f'<g transform="rotate({turn} 190 190)">{shape}</g>' for turn in turns)


PETALS = around(ellipse(190, 118, 42, 56), range(0, 360, 60))
LEAVES = around(path("M190 94Q248 58 190 4Q132 58 190 94Z"), (62, 180, 298))
CLOTHS = {
    "31": [ground(54, 54),
           bottom(150, "M0 296L104 172L184 262L262 158L380 304", 190, 334),
           ((124, 34, 132, 132), ellipse(190, 96, 62, 62), (190, 96))],
    "32": [ground(48, 336),
           ((58, 58, 264, 264), PETALS, (190, 106)),
           ((140, 140, 100, 100), ellipse(190, 190, 46, 46), (190, 190))],
    "41": [ground(48, 336),
           ((10, 50, 360, 330), LEAVES, (190, 340)),
           ((58, 58, 264, 264), PETALS, (190, 106)),
           ((140, 140, 100, 100), ellipse(190, 190, 46, 46), (190, 190))],
    "42": [ground(54, 54),
           bottom(280, "M0 312Q48 284 95 312T190 312T285 312T380 312", 190, 352),
           ((250, 96, 110, 180), path("M262 186Q312 120 350 104Q326 186 350 268Q312 252 262 186Z"),
            (314, 186)),
           ((36, 96, 250, 180), path("M40 186Q90 100 176 104Q250 110 282 186Q250 262 176 268"
                                     "Q90 272 40 186Z"), (188, 186))],
    "51": [ground(190, 40),
           bottom(300, "M0 336Q190 288 380 336", 190, 352),
           ((60, 170, 260, 150), ellipse(126, 244, 68, 54, -28) + ellipse(254, 244, 68, 54, 28),
            (116, 256)),
           ((20, 60, 340, 180), ellipse(104, 144, 84, 66, 28) + ellipse(276, 144, 84, 66, -28),
            (276, 136)),
           ((158, 90, 64, 206), ellipse(190, 194, 27, 98), (190, 190))],
    "52": [ground(54, 54),
           bottom(290, "M0 322Q190 284 380 322", 60, 350),
           ((90, 170, 200, 160), path("M96 176H284V324H96Z"), (128, 250)),
           ((56, 66, 268, 130), path("M62 190L190 72L318 190Z"), (190, 150)),
           ((158, 216, 80, 112), path("M164 324V256Q164 222 198 222Q232 222 232 256V324Z"),
            (198, 276))],
    "61": [ground(322, 50),
           ((20, 24, 112, 112), ellipse(76, 80, 50, 50), (76, 80)),
           bottom(280, "M0 316Q48 292 95 316T190 316T285 316T380 316", 190, 356),
           ((62, 252, 262, 76), path("M68 258H318Q300 322 262 322H128Q86 322 68 258Z"), (194, 290)),
           ((196, 44, 142, 204), path("M202 52Q296 130 332 242H202Z"), (238, 196)),
           ((76, 94, 114, 154), path("M184 102V242H82Q112 148 184 102Z"), (152, 204))],
    "62": [ground(46, 46),
           bottom(310, "M0 322Q190 392 380 322", 48, 356),
           ((66, 22, 248, 274), path("M190 28Q308 32 308 142Q300 232 226 290H154Q80 232 72 142"
                                     "Q72 32 190 28Z"), (100, 140)),
           ((106, 22, 168, 274), path("M190 28Q268 50 268 142Q262 232 212 290H168Q118 232 112 142"
                                      "Q112 50 190 28Z"), (240, 176)),
           ((146, 22, 88, 274), path("M190 28Q228 60 228 142Q226 232 202 290H178Q154 232 152 142"
                                     "Q152 60 190 28Z"), (190, 96)),
           ((146, 302, 88, 62), path("M152 308H228L220 346Q218 358 206 358H174Q162 358 160 346Z"),
            (190, 332))],
}
# What is drawn on the seams, in white.
DETAILS = {
    "42": '<circle cx="104" cy="166" r="11" fill="#fff" stroke="none"/>',
    "51": '<path d="M178 100Q170 64 146 56M202 100Q210 64 234 56"/>',
    "62": '<path d="M160 290V308M220 290V308"/>',
}

INK = "#8A3418"


def line(d, width, color=INK):
    return (f'<path d="{d}" fill="none" stroke="{color}" stroke-width="{width}" '
            'stroke-linecap="round" stroke-linejoin="round"/>')


def dot(x, y, r, color=INK):
    return f'<circle cx="{x}" cy="{y}" r="{r}" fill="{color}"/>'


def oval(x, y, a, b, turn=0, color=INK):
    return (f'<ellipse cx="{x}" cy="{y}" rx="{a}" ry="{b}" fill="{color}" '
            f'transform="rotate({turn} {x} {y})"/>')


def fill(d, width=0):
    return (f'<path d="{d}" fill="{INK}" stroke="{INK}" stroke-width="{width}" '
            'stroke-linejoin="round"/>')


# In one ink, so that none gives its colour away.
PLANTS = [
    # fern
    line("M0 42V-34", 7) + "".join(
        oval(-17 - i * 1.5, y - 6, 17 + i, 8, 28) + oval(17 + i * 1.5, y - 6, 17 + i, 8, -28)
        for i, y in enumerate((-26, -8, 10, 26))) + oval(0, -40, 8, 13),
    # berries
    line("M0 -44Q-2 -20 -20 0M0 -44Q4 -20 22 2M0 -44V22", 6) + dot(-22, 6, 17) + dot(23, 8, 17) +
    dot(0, 28, 18) + oval(20, -36, 18, 9, -24) + dot(-27, 0, 5, "#fff") + dot(18, 2, 5, "#fff") +
    dot(-5, 22, 5, "#fff"),
    # beet
    fill("M0 -20Q34 -14 30 12Q24 30 6 36L0 48L-6 36Q-24 30 -30 12Q-34 -14 0 -20Z", 4) +
    line("M0 -20V-46M0 -22Q-8 -38 -20 -42M0 -22Q8 -38 20 -42", 8) +
    line("M-14 6Q0 14 14 6M-10 20Q0 26 10 20", 5, "#fff"),
    # ginkgo
    fill("M0 10Q-24 4 -46 -4Q-42 -40 -8 -42Q-2 -42 0 -22Q2 -42 8 -42Q42 -40 46 -4Q24 4 0 10Z") +
    line("M0 8Q2 28 10 44", 7) + line("M-4 0L-24 -22M4 0L24 -22", 5, "#fff"),
    # flower
    "".join(f'<g transform="rotate({turn})">{oval(0, -25, 15, 20)}</g>'
            for turn in range(0, 360, 72)) + dot(0, 0, 11, "#fff") + dot(0, 0, 6),
    # acorn
    fill("M-24 -4H24Q24 30 0 46Q-24 30 -24 -4Z", 4) + line("M0 -30V-46", 8) +
    fill("M-32 -10Q-28 -34 0 -34Q28 -34 32 -10Z", 6) + line("M-28 -3H28", 5, "#fff"),
    # tea leaf
    fill("M-34 36Q-44 -34 38 -42Q40 38 -34 36Z", 4) + line("M-44 46L16 -20", 7) +
    line("M-34 36L20 -24M-14 14L-16 -8M-14 14L10 14M4 -6L2 -24M4 -6L22 -6", 5, "#fff"),
    # clover
    "".join(f'<g transform="rotate({turn})"><path d="M0 -4Q-36 -22 -20 -40Q-8 -48 0 -34'
            f'Q8 -48 20 -40Q36 -22 0 -4Z" fill="{INK}"/></g>' for turn in (0, 115, 245)) +
    line("M0 0Q2 26 14 44", 7),
]
COLORS = ["#F4574A", "#3F7FE8", "#FFC53D", "#35B07F"]


def svg(box, inner):
    return (f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="{" ".join(map(str, box))}">'
            f"{inner}</svg>\n")


def seams(name):
    """The outlines of all regions but the ground; each region covers those below it."""
    masks, lines = "", ""
    regions = CLOTHS[name][1:]
    for at, region in enumerate(regions):
        above = "".join(other[1] for other in regions[at + 1:])
        masks += (f'<mask id="m{at}" maskUnits="userSpaceOnUse" x="0" y="0" width="380" '
                  f'height="400"><rect width="380" height="400" fill="#fff"/><g fill="#000">{above}'
                  '</g></mask>')
        lines += f'<g mask="url(#m{at})">{region[1]}</g>'
    return (f'<clipPath id="c">{BASE[1]}</clipPath>{masks}<g clip-path="url(#c)"><g fill="none" '
            'stroke="#fff" stroke-width="7" stroke-linejoin="round" stroke-linecap="round">'
            f'{lines}{DETAILS.get(name, "")}</g><path d="M340 0H380V390Q356 394 340 396Z" '
            'fill="#5A2408" opacity="0.09"/></g>')


def write(name, text):
    (ASSETS / name).write_text(text, encoding="utf-8")


def main():
    rows = ["name,source,size"]
    for at, plant in enumerate(PLANTS):
        write(f"DefaultLoad/plant{at}.svg", svg((-50, -50, 100, 100), plant))
        rows.append(f"plant{at},plant{at}.svg,112 112")
    for name, regions in CLOTHS.items():
        graphs, marks = "", ""
        for at, (box, shapes, (x, y)) in enumerate(regions):
            write(f"DefaultLoad/cloth{name}_{at}.svg", svg(box, f'<g fill="#fff">{shapes}</g>'))
            rows.append(f"cloth{name}_{at},cloth{name}_{at}.svg,{box[2]} {box[3]}")
            graphs += (f'    <Image sprite="cloth{name}_{at}" left="{box[0]}" top="{box[1]}" '
                       f'size="{box[2]} {box[3]}"/>\n')
            marks += (f'    <Use template="Game/SingleGame/SingleGame26/Prefab/Game26Mark" '
                      f'left="{x - 26}" top="{y - 26}"/>\n')
        write(f"DefaultLoad/seams{name}.svg", svg(BASE[0], seams(name)))
        rows.append(f"seams{name},seams{name}.svg,{WIDTH} {HEIGHT}")
        write(f"Game26Cloth{name}.xml",
              f'<Game26ImageItem size="{WIDTH} {HEIGHT}" touch="none">\n'
              f'  <Group name="Graphs">\n{graphs}  </Group>\n'
              f'  <Image sprite="seams{name}" size="{WIDTH} {HEIGHT}"/>\n'
              f'  <Group name="marks">\n{marks}  </Group>\n</Game26ImageItem>\n')
    rod = ('<path d="M14 36H394V436H14Z" fill="#E9C8B6" opacity="0.55"/>'
           '<rect x="0" y="4" width="432" height="26" rx="13" fill="#D9A066"/>')
    write("DefaultLoad/rod.svg", svg((0, 0, 432, 440), rod))
    rows.append("rod,rod.svg,432 440")
    pegs = "".join(f'<rect x="{x}" y="0" width="34" height="52" rx="12" fill="#fff"/>'
                   for x in (0, 274))
    write("DefaultLoad/pegs.svg", svg((0, 0, 308, 52), pegs))
    rows += ["pegs,pegs.svg,308 52", "vats,vats.svg,984 840"]
    write("DefaultLoad/sprites.csv", "\n".join(rows) + "\n")

    cloth = "".join(f'<g fill="{color}">{region[1]}</g>'
                    for color, region in zip((COLORS[1], COLORS[3], COLORS[0], COLORS[2]),
                                             CLOTHS["41"]))
    write("GameDisPlay/game26.svg", svg((0, 0, 360, 360), (
        '<rect x="14" y="22" width="332" height="24" rx="12" fill="#D9A066"/>'
        '<path d="M54 36H326V330H54Z" fill="#8A3418" opacity="0.18"/>'
        f'<g transform="translate(42 36) scale(0.73)">{cloth}{seams("41")}</g>'
        '<rect x="70" y="12" width="28" height="44" rx="10" fill="#fff"/>'
        '<rect x="254" y="12" width="28" height="44" rx="10" fill="#fff"/>'
        '<rect x="218" y="222" width="128" height="128" rx="36" fill="#E3A18C"/>'
        '<rect x="218" y="212" width="128" height="128" rx="36" fill="#fff"/>'
        f'<g transform="translate(282 276)">{PLANTS[3]}</g>')))
    write("GameDisPlay/sprites.csv", "name,source,size,border,margin,scale\ngame26,game26.svg,360,,,1\n")


main()
