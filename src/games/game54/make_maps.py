"""Writes assets/Game54MapDateConfig.json: small pictures as blankets, each cut in two ways.

Pieces are of much the same size, all different, and seldom plain rectangles.
"""
import json
import random
from pathlib import Path

WOOL = {
    "T": "#2FB5B0",
    "R": "#F4574A",
    "W": "#FFFFFF",
    "C": "#FFE0AC",
    "G": "#5BBE5E",
    "B": "#6AA8FF",
    "Y": "#FFD23F",
    "O": "#FF9A3D",
    "K": "#FF7FAA",
    "P": "#9C7DFF",
    "N": "#8A5A3C",
}
# With the number of pieces.
BLANKETS = [
    ("mushroom", 3, "TRRT RWRR TCCT"),
    ("ice cream", 3, "PKKP KKWK POOP POOP"),
    ("house", 4, "BRRB RRRR CCNC CCNC"),
    ("fish", 4, "TOOTO ONOOO OOOOO TOOTO"),
    ("heart", 5, "PKPKP KWKKK KKKKK PKKKP PPKPP"),
    ("tulip", 5, "BRYRB BRRRB BBGBB BGGGB BBGBB"),
    ("duck", 6, "BNYBBB OYYBBY BYYYYY BYYYYB TTTTTT"),
    ("boat", 6, "BBRBBB BBRRBB BBRRRB BNNNNB TTTTTT"),
    ("cat", 7, "OTTTTO OOOOOO ONOONO OOKKOO OOOOOO TOOOOT"),
    ("strawberry", 7, "BGGGGB RRGGRR RYRRYR RRRRRR BRYRRB BBRRBB"),
    ("toadstool", 8, "TTRRRTT TRRWRRT RWRRRWR RRRWRRR TTCCCTT GGCCCGG"),
    ("butterfly", 8, "KKTNTKK KYKNKYK KKKNKKK TPPNPPT TPYNYPT TPPTPPT"),
]
CUTS = 2
SMALLEST = 3
ROWS, COLUMNS = 3, 4  # of a piece, so that it is seen well in its slot


def corner(piece):
    return min(r for r, c in piece), min(c for r, c in piece)


def shape(piece):
    top, left = corner(piece)
    return frozenset((r - top, c - left) for r, c in piece)


def is_good(pieces, most):
    shapes = [shape(piece) for piece in pieces]
    if len(set(shapes)) < len(shapes):
        return False
    rectangles = 0
    for cells in shapes:
        rows, columns = max(r for r, c in cells) + 1, max(c for r, c in cells) + 1
        if not SMALLEST <= len(cells) <= most or rows > ROWS or columns > COLUMNS:
            return False
        rectangles += len(cells) == rows * columns
    return rectangles <= 1


def cut(rows, columns, count, chance):
    """Pieces grow in turns from random cells until nothing is left."""
    cells = {(r, c) for r in range(rows) for c in range(columns)}
    while True:
        pieces = [{cell} for cell in chance.sample(sorted(cells), count)]
        free = cells - set().union(*pieces)
        while free:
            for piece in sorted(pieces, key=lambda piece: (len(piece), chance.random())):
                beside = [
                    (r, c)
                    for r, c in sorted(free)
                    if piece & {(r - 1, c), (r + 1, c), (r, c - 1), (r, c + 1)}
                ]
                if beside:
                    piece.add(chance.choice(beside))
                    free -= piece
                    break
        if is_good(pieces, rows * columns // count + 2):
            return sorted(pieces, key=min)


def color(letter):
    parts = (int(WOOL[letter][i : i + 2], 16) / 255 for i in (1, 3, 5))
    return ",".join(f"{part:.3g}" for part in parts) + ",1"


def main():
    chance = random.Random(54)
    lines = []
    for _ in range(CUTS):
        for name, count, picture in BLANKETS:
            rows = picture.split()
            pieces = cut(len(rows), len(rows[0]), count, chance)
            grids = [
                {
                    "Dim": f"{r},{c}",
                    "GroupID": next(i for i, piece in enumerate(pieces) if (r, c) in piece),
                    "Active": "1",
                    "Color": color(letter),
                }
                for r, row in enumerate(rows)
                for c, letter in enumerate(row)
            ]
            blanket = {
                "PassID": str(len(lines)),
                "Motif": name,
                "Dim": f"{len(rows)},{len(rows[0])}",
                "GridList": grids,
            }
            lines.append(json.dumps(blanket, separators=(",", ":")))
    path = Path(__file__).parent / "assets/Game54MapDateConfig.json"
    path.write_text("[\n" + ",\n".join(lines) + "\n]\n")


main()
