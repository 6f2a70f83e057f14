"""Writes assets/Game41MapDataConfig.json: for each round a way through all cells of its board."""
import json
import random
from pathlib import Path

# Sides of the boards, round by round: the levels, the endless ones, the tutorial.
SIZES = [3] * 5 + [4] * 7 + [3] * 5 + [4] * 7 + [3] * 2
SIDES = [(-1, 0), (0, 1), (1, 0), (0, -1)]  # up, then clockwise


def way_through(size):
    """Cells in their order, from a random one to wherever it ends."""
    def go(way, left):
        if not left:
            return way
        row, column = way[-1]
        steps = [(row + a, column + b) for a, b in SIDES if (row + a, column + b) in left]
        random.shuffle(steps)
        return next(filter(None, (go(way + [step], left - {step}) for step in steps)), None)

    cells = [(row, column) for row in range(size) for column in range(size)]
    while True:
        first = random.choice(cells)
        if way := go([first], frozenset(cells) - {first}):
            return way


def item(way, at):
    def side(to):
        return SIDES.index((to[0] - way[at][0], to[1] - way[at][1]))

    # The first and the last block are straight: the marble and the hole lie in their middle.
    sides = {side(way[i]) for i in (at - 1, at + 1) if 0 <= i < len(way)}
    if len(sides) == 1:
        sides.add((min(sides) + 2) % 4)
    low, high = sorted(sides)
    is_straight = high - low == 2
    rotate = 1 - low if is_straight else 3 if (low, high) == (0, 3) else low
    made = {"ItemType": int(not is_straight), "OriginalRotate": rotate,
            "ImageIndex": random.randrange(2 if is_straight else 4)}
    if at == 0:
        made["IsStart"] = True
    if at == len(way) - 1:
        made["IsEnd"] = True
    return made


random.seed(41)
table = []
for size in SIZES:
    way = way_through(size)
    items = [item(way, way.index((row, column))) for row in range(size) for column in range(size)]
    table.append({"map": json.dumps({"MapId": size - 2}), "items": items})
lines = ",\n".join(json.dumps(row) for row in table)
(Path(__file__).parent / "assets/Game41MapDataConfig.json").write_text(f"[\n{lines}\n]\n")
