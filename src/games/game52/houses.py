"""Writes assets/Game52MapDateConfig.json: what is built of gingerbread.

A biscuit is one picture that fills its rectangle. A figure that doesn't fit, that isn't in one piece, or whose
biscuits have no room beside each other at first, is refused. What stands in the middle of something must be as even
as that: between two dots nothing can lie.
"""
import json
from pathlib import Path

# Width and height in cells, in the order of the pictures.
KINDS = {
    "wall": (4, 6),
    "door": (4, 6),
    "roof": (14, 5),
    "chimney": (2, 3),
    "snow": (14, 2),
    "gable": (8, 4),
    "tower": (4, 8),
    "cone": (6, 4),
    "tree": (4, 6),
    "cane": (2, 5),
    "fence": (4, 2),
    "heart": (4, 4),
    "arch": (6, 5),
    "star": (4, 4),
}
PLAY, SHOWN = 19, 20

# Kind, row and column.
HOUSES = [
    # A hut, a tower, a hut with a fence, a barn.
    [("gable", 0, 0), ("wall", 4, 0), ("door", 4, 4)],
    [("cone", 0, 0), ("tower", 4, 1), ("fence", 10, 5)],
    [("gable", 0, 0), ("door", 4, 0), ("wall", 4, 4), ("fence", 8, 8)],
    [("roof", 0, 0), ("wall", 5, 1), ("door", 5, 5), ("wall", 5, 9)],
    # A gate between two towers, a tower in the wood, the house that all know.
    [("cone", 0, 0), ("cone", 0, 10), ("tower", 4, 1), ("tower", 4, 11), ("arch", 7, 5)],
    [("cone", 0, 4), ("tower", 4, 5), ("tree", 6, 1), ("tree", 6, 9), ("fence", 10, 13)],
    [("chimney", 0, 9), ("roof", 3, 0), ("wall", 8, 1), ("door", 8, 5), ("wall", 8, 9), ("snow", 14, 0)],
    # Two neighbours, a house of two floors, a castle.
    [("gable", 0, 0), ("gable", 0, 8), ("door", 4, 0), ("wall", 4, 4), ("wall", 4, 8), ("door", 4, 12)],
    [("gable", 0, 4), ("wall", 4, 4), ("wall", 4, 8), ("wall", 10, 4), ("door", 10, 8), ("fence", 14, 0), ("fence", 14, 12)],
    [("cone", 0, 0), ("cone", 0, 10), ("tower", 4, 1), ("tower", 4, 11), ("arch", 7, 5), ("star", 3, 6), ("snow", 12, 1)],
    # With whatever else can be baked.
    [("chimney", 0, 3), ("chimney", 0, 9), ("roof", 3, 0), ("wall", 8, 1), ("door", 8, 5), ("wall", 8, 9), ("cane", 9, 13), ("fence", 12, 15)],
    [("star", 0, 6), ("gable", 4, 0), ("gable", 4, 8), ("wall", 8, 0), ("door", 8, 4), ("door", 8, 8), ("wall", 8, 12), ("snow", 14, 1)],
    [("star", 1, 6), ("cone", 0, 0), ("cone", 0, 10), ("tower", 4, 1), ("tower", 4, 11), ("fence", 5, 6), ("arch", 7, 5), ("fence", 10, 15), ("snow", 12, 1)],
    [("heart", 0, 6), ("chimney", 1, 3), ("chimney", 1, 11), ("roof", 4, 1), ("wall", 9, 2), ("door", 9, 6), ("wall", 9, 10), ("cane", 10, 0), ("cane", 10, 14)],
]


def first_layout(sizes):
    """Bands from the upper left, the largest biscuits first, as the game lays them."""
    places = [None] * len(sizes)
    row = column = height = 0
    band = 1
    for i in sorted(range(len(sizes)), key=lambda i: -sizes[i][0] * sizes[i][1]):
        w, h = sizes[i]
        if PLAY - column < w:
            if PLAY - row >= h:
                band += 1
                row += height - (band > 2)
                column, height = 0, h + 1
        else:
            height = max(height, h + 1)
        places[i] = (row, column)
        column += w + 1
    return places


def check(number, house, sizes):
    cells = {}
    for (kind, row, column), (w, h) in zip(house, sizes):
        for cell in [(row + y, column + x) for y in range(h) for x in range(w)]:
            if cell in cells:
                raise SystemExit(f"{number}: {kind} lies on {cells[cell]}")
            cells[cell] = kind
    together = [next(iter(cells))]
    for row, column in together:
        together += [cell for cell in ((row + 1, column), (row - 1, column), (row, column + 1), (row, column - 1))
                     if cell in cells and cell not in together]
    if len(together) < len(cells):
        raise SystemExit(f"{number}: it isn't in one piece")
    for what, places in ("the figure", [p[1:] for p in house]), ("the first layout", first_layout(sizes)):
        used = set()
        for (row, column), (w, h) in zip(places, sizes):
            if row + h > PLAY or column + w > PLAY:
                raise SystemExit(f"{number}: {what} doesn't fit")
            here = {(row + y, column + x) for y in range(h) for x in range(w)}
            if used & here:
                raise SystemExit(f"{number}: {what} has biscuits on each other")
            used |= here


def main():
    rows = []
    names = list(KINDS)
    for number, house in enumerate(HOUSES, 1):
        sizes = [KINDS[kind] for kind, _, _ in house]
        check(number, house, sizes)
        high = max(row + h for (_, row, _), (_, h) in zip(house, sizes))
        wide = max(column + w for (_, _, column), (w, _) in zip(house, sizes))
        alike = {}
        for i, (kind, _, _) in enumerate(house):
            alike.setdefault(kind, []).append(i)
        rows.append({
            "MapId": number,
            "Center": f"{high // 2},{wide // 2}",
            "SizeList": [f"{w},{h}" for w, h in sizes],
            "PosList": [f"{row},{column}" for _, row, column in house],
            "ImageIds": [[names.index(kind)] for kind, _, _ in house],
            "ImageSizes": [[f"{w},{h}"] for w, h in sizes],
            "ImagePos": [["0,0"] for _ in house],
            "ImageAngles": [[0] for _ in house],
            "Sames": [group for group in alike.values() if len(group) > 1],
        })
    text = "[\n" + ",\n".join(json.dumps(row, separators=(",", ":")) for row in rows) + "\n]\n"
    (Path(__file__).parent / "assets/Game52MapDateConfig.json").write_text(text)


if __name__ == "__main__":
    main()
