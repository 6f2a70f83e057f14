"""Writes the mazes, assets/Game23MapDataConfig.json, and their rounds, assets/Game23PassConfig.csv.

A maze belongs to its round and is known after one play. Rounds 1 to 30 are for training and endless
plays, 31 to 60 for the ten levels, three each, and those from 901 on for the tutorial.
"""
import json
import random
from pathlib import Path

ASSETS = Path(__file__).parent / "assets"
LEFT, BOTTOM, RIGHT, TOP = 1, 2, 4, 8
STEP = {LEFT: (0, -1), BOTTOM: (1, 0), RIGHT: (0, 1), TOP: (-1, 0)}
OPPOSITE = {LEFT: RIGHT, RIGHT: LEFT, TOP: BOTTOM, BOTTOM: TOP}
SIZES = {1: (4, 5), 2: (5, 6), 3: (6, 7), 4: (6, 8)}
TURN_MAZE, TURN_PAD, MIST, HOLE = (0, 1, 2), (3, 4, 5), (6,), (7,)
# Of each level: the size, cells from the start to home, what happens on the way, holes in dead ends.
LEVELS = [
    (1, 8, [], 0),
    (1, 10, [], 0),
    (2, 12, [], 1),
    (2, 13, [HOLE + MIST], 1),
    (3, 16, [TURN_MAZE], 1),
    (3, 18, [TURN_PAD], 1),
    (3, 20, [TURN_MAZE, MIST], 1),
    (4, 21, [TURN_PAD, HOLE], 2),
    (4, 23, [TURN_MAZE, TURN_PAD, MIST], 2),
    (4, 25, [TURN_MAZE, TURN_PAD, TURN_MAZE + HOLE], 2),
]


def grow(rows, columns, chance):
    """The open sides of each cell: one way between any two cells."""
    masks = {(r, c): 0 for r in range(rows) for c in range(columns)}
    way = [(0, columns - 1)]
    seen = set(way)
    while way:
        cell = way[-1]
        sides = [s for s, (r, c) in STEP.items() if (p := (cell[0] + r, cell[1] + c)) in masks and p not in seen]
        if not sides:
            way.pop()
            continue
        side = chance.choice(sides)
        other = cell[0] + STEP[side][0], cell[1] + STEP[side][1]
        masks[cell] |= side
        masks[other] |= OPPOSITE[side]
        seen.add(other)
        way.append(other)
    return masks


def ways_home(masks, home):
    """For each cell the one after it."""
    after, edge = {home: None}, [home]
    for cell in edge:
        for side, (r, c) in STEP.items():
            other = cell[0] + r, cell[1] + c
            if masks[cell] & side and other not in after:
                after[other] = cell
                edge.append(other)
    return after


def make(level, chance):
    size, length, events, dead_ends = LEVELS[level]
    rows, columns = SIZES[size]
    number = lambda cell: cell[0] * columns + cell[1]
    while True:
        masks = grow(rows, columns, chance)
        after = ways_home(masks, (0, columns - 1))
        starts = []
        for cell in after:
            way = [cell]
            while after[way[-1]]:
                way.append(after[way[-1]])
            corners = sum(a[0] != c[0] and a[1] != c[1] for a, c in zip(way, way[2:]))
            # From below or from the left, and with something to look at on the way.
            if len(way) == length and (cell[1] < columns // 2 or cell[0] == rows - 1) and corners * 3 >= length:
                starts.append(way)
        ends = [c for c, mask in masks.items() if mask in STEP and c not in after.values()]
        if not starts:
            continue
        way = chance.choice(starts)
        ends = [c for c in ends if c not in way]
        if len(ends) < dead_ends:
            continue
        barrier = {}
        # Evenly on the way, with time to look around in between.
        for i, kinds in enumerate(events):
            part = (length - 4) / len(events)
            at = 2 + int(part * i + chance.uniform(0.2, 0.8) * part)
            code = chance.choice(kinds)
            barrier[way[at]] = code if code != 7 else 1000 + number(way[min(at + 3, length - 3)])
        # A hole always leads on: behind the place where one went astray.
        for end in chance.sample(ends, dead_ends):
            cell = end
            while cell not in way:
                cell = after[cell]
            barrier[end] = 1000 + number(way[min(way.index(cell) + 2, length - 3)])
        if any(code >= 1000 and code - 1000 in map(number, barrier) for code in barrier.values()):
            continue  # nobody falls out of a hole onto something else
        return {
            "Width": columns,
            "Height": rows,
            "Barrier": {str(number(c)): code for c, code in sorted(barrier.items())},
            "TargetPath": [number(c) for c in way],
            "SpriteNum": [masks[c] for c in sorted(masks)],
        }


def main():
    chance = random.Random(23)
    LEVELS.append((1, 5, [], 0))
    LEVELS.append((1, 7, [TURN_MAZE[:1]], 0))
    LEVELS.append((1, 7, [], 0))
    levels = {1 + i: i // 3 for i in range(30)} | {31 + i: i // 3 for i in range(30)}
    levels |= {901: 10, 902: 11, 903: 12}
    mazes = []
    rounds = [
        "RoundId,SceneType,ClickRightScore,ClickWrongScore,PassCorrectScore,EndTime,UpScore,"
        "MapConfigId,EnemyGridSpeed,PlayerGridSpeed,EnemyDelayed"
    ]
    for number, level in levels.items():
        mazes.append({"MapId": number, **make(level, chance)})
        size, length, events, _ = LEVELS[level]
        if number <= 30:
            # Of an endless play: more than a steady person's time at first, less in the end.
            seconds = round((2.5 + length * 0.42 + len(events) * 1.8) * (1.8 - number * 0.035))
            scene, end, up = '"2,3,5"', seconds, 50 + 5 * level
        else:
            scene, end, up = ("1" if number < 900 else "0"), "", ""
        rounds.append(f"{number},{scene},{100 + 10 * level},0,0,{end},{up},{size},0,0.25,2")
    rows = ",\n".join(json.dumps(maze, separators=(",", ":")) for maze in mazes)
    (ASSETS / "Game23MapDataConfig.json").write_text(f"[\n{rows}\n]\n")
    (ASSETS / "Game23PassConfig.csv").write_text("\n".join(rounds) + "\n")


main()
