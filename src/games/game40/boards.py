#!/usr/bin/env python3
"""Writes assets/Gme40MapDateConfig.json: boards that can be reasoned line by line.

Digits from 1 to 9, about half of them chosen; each line has one to choose and one to leave."""
import itertools
import json
import pathlib
import random

# The side of the board without prices, and how many boards of it.
SIDES = [(3, 16), (4, 24), (5, 20)]
SIZE_IDS = {3: 1, 4: 2, 5: 3, 2: 4}
# For the tutorial: digits, and which of them are chosen.
PRACTICE = [([[3, 5], [4, 2]], [[0, 1], [1, 1]]),
            ([[1, 1, 7], [7, 8, 3], [8, 5, 1]], [[0, 0, 1], [1, 1, 0], [0, 1, 0]])]


def rounds(digits, chosen):
    """How often all lines must be looked at until each digit is certain; 0: it takes guesses."""
    side = len(digits)
    known = [[None] * side for _ in range(side)]
    lines = [[(row, column) for column in range(side)] for row in range(side)]
    lines += [[(row, column) for row in range(side)] for column in range(side)]
    for count in itertools.count(1):
        found = False
        for line in lines:
            price = sum(digits[r][c] for r, c in line if chosen[r][c])
            ways = [way for way in itertools.product((False, True), repeat=side)
                    if sum(digits[r][c] for (r, c), on in zip(line, way) if on) == price
                    and all(known[r][c] in (None, on) for (r, c), on in zip(line, way))]
            for at, (row, column) in enumerate(line):
                if known[row][column] is None and len({way[at] for way in ways}) == 1:
                    known[row][column] = ways[0][at]
                    found = True
        if all(None not in row for row in known):
            return count
        if not found:
            return 0


def make(side):
    while True:
        digits = [[random.randint(1, 9) for _ in range(side)] for _ in range(side)]
        chosen = [[random.random() < 0.5 for _ in range(side)] for _ in range(side)]
        lines = chosen + [list(column) for column in zip(*chosen)]
        if not all(0 < sum(line) < side for line in lines):
            continue
        looks = rounds(digits, chosen)
        if looks:
            return looks, digits, chosen


def record(number, digits, chosen):
    side = len(digits)
    sums = [[d if on else 0 for d, on in zip(*row)] for row in zip(digits, chosen)]
    cells, types = [], []
    for row, on, summed in zip(digits, chosen, sums):
        cells += row + [sum(summed)]
        types += [int(one) for one in on] + [0]
    cells += [sum(column) for column in zip(*sums)]
    types += [0] * side
    lines = chosen + [list(column) for column in zip(*chosen)]
    return {"mapSizeId": SIZE_IDS[side], "mapDateId": number, "maxGroupNum": max(map(sum, lines)),
            "row": side, "rank": side, "itemNums": cells, "itemType": types}


def main():
    random.seed(40)
    records = []
    for side, count in SIDES:
        boards = sorted((make(side) for _ in range(count)), key=lambda board: board[0])
        records += [record(len(records) + 1 + i, *board[1:]) for i, board in enumerate(boards)]
    records += [record(901 + i, *board) for i, board in enumerate(PRACTICE)]
    text = "[\n" + ",\n".join(json.dumps(one, separators=(",", ":")) for one in records) + "\n]\n"
    path = pathlib.Path(__file__).parent / "assets" / "Gme40MapDateConfig.json"
    path.write_text(text, encoding="utf-8")


main()
