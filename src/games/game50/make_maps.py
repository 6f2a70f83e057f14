"""Writes the stacks: assets/Game50MapDateConfig.json.

Heights fall towards the viewer, so that everything can be seen; later some columns break that rule. Whatever is hidden
in the first view can be seen in the second.
"""
import json
import random
from pathlib import Path

# Tiles a side, blocks, columns that break the rule.
ROUNDS = [(3, 4, 0), (3, 5, 0), (3, 6, 0), (3, 7, 0), (3, 9, 1), (3, 11, 1),
          (4, 10, 1), (4, 12, 1), (4, 14, 2), (4, 16, 2), (4, 18, 3), (4, 20, 3)]
PRACTICE = [(3, 3, 0), (3, 2, 0)]


def falls(heights, size):
    return all(heights[x][z] <= min(heights[x - 1][z] if x else size, heights[x][z - 1] if z else size)
               for x in range(size) for z in range(size))


def is_seen(heights, size, x, z, way):
    """Half of a column's top at least, from a viewer who stands that way."""
    def is_free(dx, dz):
        px, py, pz = x + dx, heights[x][z] + 1e-6, z + dz
        for _ in range(size * 40):
            px, py, pz = px + way[0] * 0.025, py + 0.025, pz + way[1] * 0.025
            if not (0 <= px < size and 0 <= pz < size):
                return True
            if heights[int(px)][int(pz)] > py:
                return False
        return True
    return any(all(is_free(a, b) for a, b in half) for half in
               (((0.2, 0.6), (0.4, 0.8)), ((0.6, 0.2), (0.8, 0.4)), ((0.2, 0.4), (0.4, 0.2)), ((0.6, 0.8), (0.8, 0.6))))


def make(size, blocks, breaks, chance):
    while True:
        heights = [[0] * size for _ in range(size)]
        count = 0
        while count < blocks:
            x, z = chance.randrange(size), chance.randrange(size)
            heights[x][z] += 1
            if heights[x][z] <= size and falls(heights, size):
                count += 1
            else:
                heights[x][z] -= 1
        for _ in range(breaks):  # one block each goes elsewhere, and another column changes with it
            x, z = chance.choice([(x, z) for x in range(size) for z in range(size) if heights[x][z]])
            heights[x][z] -= 1
            x, z = chance.choice([(x, z) for x in range(size) for z in range(size) if heights[x][z] < size])
            heights[x][z] += 1
        if breaks and falls(heights, size):
            continue
        columns = [(x, z) for x in range(size) for z in range(size)]
        if not all(is_seen(heights, size, x, z, (1, 1)) or is_seen(heights, size, x, z, (-1, 1)) for x, z in columns):
            continue
        cubes = [(x, y, z) for x, z in columns for y in range(heights[x][z])]
        shadows = {"DownPos": {(x, z) for x, y, z in cubes},
                   "leftPos": {(size - 1 - z, size - 1 - y) for x, y, z in cubes},
                   "RightPos": {(x, size - 1 - y) for x, y, z in cubes}}
        if any(len(shadow) == size * size for shadow in shadows.values()):
            continue  # nothing to think about
        return cubes, shadows


def text(numbers):
    return ",".join(f"{number:g}" for number in numbers)


def main():
    chance, stacks = random.Random(50), []
    # The levels' own, those of endless plays, and the tutorial's.
    for size, blocks, breaks in ROUNDS + ROUNDS + PRACTICE:
        while True:
            cubes, shadows = make(size, blocks, breaks, chance)
            if cubes not in [stack["cubes"] for stack in stacks]:
                break
        low, high = ([pick(cube[axis] for cube in cubes) for axis in range(3)] for pick in (min, max))
        stacks.append({"cubes": cubes, "MapId": len(stacks) + 1, "MapSizeId": size - 2,
                       "MaxCubeSize": text(b - a + 1 for a, b in zip(low, high)), "Color": "",
                       "Center": text((a + b) / 2 for a, b in zip(low, high)), "ItemPos": [text(cube) for cube in cubes],
                       **{name: [text(tile) for tile in sorted(shadow)] for name, shadow in shadows.items()}})
    assets = Path(__file__).parent / "assets"
    rows = [json.dumps({name: value for name, value in stack.items() if name != "cubes"}) for stack in stacks]
    (assets / "Game50MapDateConfig.json").write_text("[\n" + ",\n".join(rows) + "\n]\n")


if __name__ == "__main__":
    main()
