#!/usr/bin/env python3
"""Writes assets/Game25MapDataConfig.json.

A figure is a comb's size and strokes from point to point. A point is written as half steps from the
left end of the middle row, and rows below it."""
import json
import pathlib

FIGURES = [
    ("pennant", 3, "1,-1 4,0 1,1 1,-1"),
    ("kite", 3, "0,0 3,-1 4,0 3,1 0,0 4,0"),
    ("arrow", 5, "0,0 4,-2 8,0; 4,-2 4,2"),
    ("house", 5, "1,-1 4,-2 7,-1 7,1 1,1 1,-1 7,-1"),
    ("gem", 5, "0,0 2,-2 6,-2 8,0 4,2 0,0 8,0"),
    ("heart", 5, "4,2 0,0 2,-2 4,0 6,-2 8,0 4,2"),
    ("fish", 5, "0,0 3,-1 6,0 3,1 0,0; 6,0 7,-1 7,1 6,0"),
    ("boat", 5, "0,0 2,2 6,2 8,0 4,0 0,0; 4,0 4,-2 8,0"),
    ("butterfly", 7, "6,0 2,-2 2,2 6,0 10,-2 10,2 6,0; 5,-3 6,0 7,-3"),
    ("crown", 7, "2,2 1,-1 4,0 6,-2 8,0 11,-1 10,2 2,2"),
    ("umbrella", 7, "0,0 3,-3 9,-3 12,0 6,0 0,0; 6,0 6,2 4,2"),
    ("cat", 7, "2,-2 5,-1 7,-1 10,-2 12,0 9,3 3,3 0,0 2,-2"),
    # For the tutorial.
    ("hook", 3, "1,-1 4,0 1,1"),
]


def cells(size):
    middle = (size + 1) // 2 - 1
    return [(row, column) for row in range(2 * ((size - 1) // 2) + 1)
            for column in range(size - abs(row - middle))]


def name(cell):
    return f"{cell[0]}-{cell[1]}"


def figure(size, strokes):
    """The points with those that they are joined to."""
    middle = (size + 1) // 2 - 1
    joined = {}
    for stroke in strokes.split(";"):
        points = []
        for point in stroke.split():
            x, y = map(int, point.split(","))
            assert (x - abs(y)) % 2 == 0, point
            points.append((y + middle, (x - abs(y)) // 2))
            assert points[-1] in cells(size), point
        for one, other in zip(points, points[1:]):
            joined.setdefault(one, []).append(other)
            joined.setdefault(other, []).append(one)
    return joined


def main():
    rows = []
    for number, (_, size, strokes) in enumerate(FIGURES, 1):
        joined = figure(size, strokes)
        entries = [{"Dim": name(cell), "IsTarget": "1", "Connection": [name(c) for c in others]}
                   for cell, others in sorted(joined.items())]
        places = [{"Dim": name(cell), "IsTarget": "0"} for cell in cells(size)
                  if cell not in joined]
        rows.append({"PassName": str(number), "MapData": {
            "Dim": str(size), "Checker": entries + places, "AnswerChecker": entries}})
    text = "[\n" + ",\n".join(json.dumps(row, separators=(",", ":")) for row in rows) + "\n]\n"
    path = pathlib.Path(__file__).parent / "assets" / "Game25MapDataConfig.json"
    path.write_text(text, encoding="utf-8")


main()
