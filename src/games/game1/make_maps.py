"""Writes assets/Game1MapDataConfig.json: three railways for each number of stations.

The line leaves the tunnel at the top and branches at discs until each way ends in a station from
above. Of many random ones those are taken that are clear to the eye and leave time at each disc.
"""
import json
import random
from pathlib import Path

SIZE = 7
MAPS = 3
FIRST_DISC = 3  # cells from the tunnel
TRIES = {2: 40_000, 3: 100_000, 4: 200_000, 5: 400_000, 6: 1_600_000}
DOWN, LEFT, RIGHT = 8, 9, 10
STEP = {DOWN: (1, 0), LEFT: (0, -1), RIGHT: (0, 1)}
# The track for whoever comes in the first direction and leaves in the second: H, V, LU, LD, RU, RD.
TRACK = {
    (RIGHT, RIGHT): 1,
    (LEFT, LEFT): 1,
    (DOWN, DOWN): 2,
    (DOWN, LEFT): 3,
    (RIGHT, DOWN): 4,
    (DOWN, RIGHT): 5,
    (LEFT, DOWN): 6,
}


def step(cell, way):
    return cell[0] + STEP[way][0], cell[1] + STEP[way][1]


def lay(stations, chance):
    """Cells with the direction in which they are reached and those in which they are left."""
    start = (0, chance.randrange(SIZE))
    cells = {start: (None, [chance.choice((DOWN, DOWN, LEFT, RIGHT))])}
    discs = []

    def is_free(cell, way):
        r, c = step(cell, way)
        return r < SIZE and 0 <= c < SIZE and (r, c) not in cells and (r < SIZE - 1 or way == DOWN)

    def grow(cell, way, stations):
        while True:
            if not is_free(cell, way):
                return False
            cell = step(cell, way)
            if cell[0] == SIZE - 1:
                cells[cell] = (way, [])
                return stations == 1
            ways = [way_on for way_on in STEP if (way, way_on) in TRACK and is_free(cell, way_on)]
            if not ways:
                return False
            touches = any(abs(r - cell[0]) + abs(c - cell[1]) < 2 for r, c in discs)
            if stations > 1 and len(ways) > 1 and not touches and chance.random() < 0.6:
                one, other = chance.sample(ways, 2)
                discs.append(cell)
                cells[cell] = (way, [one, other])
                part = chance.randint(1, stations - 1)
                return grow(cell, one, part) and grow(cell, other, stations - part)
            way_on = way if way in ways and chance.random() < 0.65 else chance.choice(ways)
            cells[cell] = (way, [way_on])
            way = way_on

    if not grow(start, cells[start][1][0], stations) or lengths(cells, start)[0] < FIRST_DISC:
        return None
    return cells


def lengths(cells, cell, cells_gone=0):
    """Of the way to the first disc, and of those to the stations."""
    ways = cells[cell][1]
    if not ways:
        return None, [cells_gone]
    below = [lengths(cells, step(cell, way), cells_gone + 1) for way in ways]
    first = cells_gone if len(ways) > 1 else below[0][0]
    return first, [length for _, all_of_them in below for length in all_of_them]


def free_blocks(cells, height, width):
    """Lower left corners; the last row belongs to the stations."""
    for r in range(height - 1, SIZE - 1):
        for c in range(SIZE - width + 1):
            if not any((r - i, c + j) in cells for i in range(height) for j in range(width)):
                yield r, c


def beauty(cells):
    start = next(cell for cell, (came, _) in cells.items() if not came)
    joined = {frozenset((cell, step(cell, way))) for cell, (_, ways) in cells.items() for way in ways}
    discs = [cell for cell, (_, ways) in cells.items() if len(ways) > 1]
    ends = sorted(c for r, c in cells if r == SIZE - 1)
    apart = [b - a for a, b in zip(ends, ends[1:])]
    bends = sum(1 for came, ways in cells.values() if came and len(ways) == 1 and ways != [came])
    # Tracks side by side that don't lead into each other.
    side_by_side = sum(
        1
        for r, c in cells
        for other in ((r + 1, c), (r, c + 1))
        if r < SIZE - 1 and other in cells and frozenset(((r, c), other)) not in joined
    )
    first, ways = lengths(cells, start)
    room = max((h * w for h, w in ((2, 3), (2, 2), (1, 2)) if any(free_blocks(cells, h, w))), default=0)
    columns = [c for _, c in cells]
    return (
        -2 * side_by_side
        - 0.8 * abs(bends - len(ends) - 2)
        - 2 * (max(apart) - min(apart))
        - 1.5 * max(0, first - 4)
        - max(0, max(ways) - min(ways) - 2)
        - 2 * max(0, max(ways) - 11)
        - 2.5 * (len(discs) - len({r for r, _ in discs}))
        - (len(discs) - len({c for _, c in discs}))
        - 1.5 * abs(sum(r for r, _ in discs) / len(discs) - 3)
        + 0.6 * room
        + max(columns)
        - min(columns)
    )


def likeness(one, other):
    mirrored = {(r, SIZE - 1 - c) for r, c in other}
    return max(len(set(one) & cells) / len(set(one) | cells) for cells in (set(other), mirrored))


def scenery(cells):
    """What stands on a cell: pictures of two rows that are three, two or one cell wide."""
    taken, things = set(cells), []
    for name, width, most in (("farm", 3, 1), ("grove", 2, 1), ("tree", 1, 2)):
        for _ in range(most):
            # As far from the line as can be.
            places = list(free_blocks(taken, 2, width))
            if not places or (name == "grove" and things):
                break
            r, c = min(places, key=lambda p: (p[0], -abs(p[1] + width / 2 - SIZE / 2)))
            taken |= {(r - i, c + j) for i in range(-1, 3) for j in range(-1, width + 1)}
            things.append((name, r, c))
    return things


def row(map_id, cells, chance):
    start, tracks, switches, targets = [], [], [], []
    stations = sum(1 for _, ways in cells.values() if not ways)
    colours = chance.sample(range(1, max(4, stations) + 1), stations)
    for (r, c), (came, ways) in sorted(cells.items()):
        dim = f"{r}-{c}"
        if not came:
            start.append({"Dim": dim, "Forward": ways[0]})
        elif not ways:
            colour = colours.pop()
            targets.append({"Dim": dim, "TargetID": f"{colour}-{colour}", "Forward": 1})
        elif len(ways) == 1:
            tracks.append({"Dim": dim, "Forward": TRACK[came, ways[0]]})
        else:
            shapes = [{"ForwardID": i, "Forward": TRACK[came, way]} for i, way in enumerate(ways)]
            switches.append({"Dim": dim, "ForwardDic": shapes})
    things = [{"Dim": f"{r}-{c}", "TargetID": name, "Forward": None} for name, r, c in scenery(cells)]
    return {
        "MapID": map_id,
        "StartMap": start,
        "TrackMap": tracks,
        "SwitchMap": switches,
        "TargetMap": targets,
        "EnvMap": things,
    }


def main():
    chance = random.Random(1)
    rows = []
    for stations, tries in TRIES.items():
        tried = (lay(stations, chance) for _ in range(tries))
        found = sorted(((beauty(cells), i, cells) for i, cells in enumerate(tried) if cells), reverse=True)
        chosen = []
        for _, _, cells in found:
            if len(chosen) < MAPS and all(likeness(cells, other) < 0.5 for other in chosen):
                chosen.append(cells)
        rows += [row(f"{stations}-{i + 1}", cells, chance) for i, cells in enumerate(chosen)]
    lines = ",\n".join(json.dumps(each, separators=(",", ":")) for each in rows)
    (Path(__file__).parent / "assets/Game1MapDataConfig.json").write_text(f"[\n{lines}\n]\n")


if __name__ == "__main__":
    main()
