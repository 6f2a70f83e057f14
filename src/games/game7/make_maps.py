"""Writes assets/Game7MapDataConfig.csv: twelve seas for each size and number of rocks.

Two islands can always be joined, but hardly ever by a short way that nobody has remembered.
"""
import random
from math import comb
from pathlib import Path

SEAS = 12
MOST_FREE = 0.15  # of the shortest ways
KINDS = {1: (4, (2, 3, 4)), 2: (5, (4, 5, 6)), 3: (6, (6, 7, 8, 9))}


def free_part(size, rocks, start, end):
    (r0, c0), (r1, c1) = start, end
    down, right = (1 if r1 >= r0 else -1), (1 if c1 >= c0 else -1)
    height, width = abs(r1 - r0), abs(c1 - c0)
    ways = {(0, 0): 1}
    for r in range(height + 1):
        for c in range(width + 1):
            if (r, c) == (0, 0):
                continue
            is_rock = (r0 + r * down, c0 + c * right) in rocks
            ways[r, c] = 0 if is_rock else ways.get((r - 1, c), 0) + ways.get((r, c - 1), 0)
    return ways[height, width] / comb(height + width, width)


def course(size, rocks, start, end):
    """Cells of the shortest free course; 0: there is none."""
    seen, edge, cells = {start}, [start], 1
    while edge:
        if end in edge:
            return cells
        around = {(r + a, c + b) for r, c in edge for a, b in ((0, 1), (1, 0), (0, -1), (-1, 0))}
        edge = [p for p in around if p not in seen and p not in rocks and max(p) < size and min(p) >= 0]
        seen.update(edge)
        cells += 1
    return 0


def make(size, count, chance):
    cells = [(r, c) for r in range(size) for c in range(size)]
    while True:
        start, end, *rocks = chance.sample(cells, count + 2)
        away = abs(start[0] - end[0]) + abs(start[1] - end[1])
        length = course(size, rocks, start, end)
        is_practice = count == 2
        if (length != 5) if is_practice else (away < size or not length or length > away + 5):
            continue
        if free_part(size, rocks, start, end) <= MOST_FREE:
            return ",".join("1" if p in rocks else "2" if p in (start, end) else "0" for p in cells)


def main():
    chance = random.Random(7)
    lines = ["MapConfigId,BombsNum,MapData"]
    for position, (size, counts) in KINDS.items():
        for count in counts:
            seas = set()
            while len(seas) < SEAS:
                seas.add(make(size, count, chance))
            lines += [f'{position},{count},"{sea}"' for sea in sorted(seas)]
    (Path(__file__).parent / "assets/Game7MapDataConfig.csv").write_text("\n".join(lines) + "\n")


main()
