"""Makes the tables of pictures, rounds and levels, and the pictures' names, from pictures.txt.

A picture there is its id, its Chinese and its English name, then its rows: a letter for the colour
of a card, a dot for a seat without one. They stand in the order of their difficulty.
"""
import csv
import itertools
import pathlib

ROOM = pathlib.Path(__file__).parent
ASSETS = ROOM / "assets"
WIDEST = 8
# Of every size, how many pictures each mode has; no picture is in two modes.
SHARES = {5: (3, 4, 5), 6: (2, 4, 6), 7: (1, 3, 4), 8: (4, 3, 7)}
MANY = 1.6  # numbers a line: these make the upper levels of the challenge
PRACTICE = {901: ["YYYY"], 902: ["Y.YYY"], 903: [".C", ".C"], 904: [".GGG", ".GG.", ".G.G"]}
# Seconds of the ten levels of the challenge and of the daily plan, as `tools/ladder` tunes them.
LEVELS = {1: (90, 75, 65, 95, 95, 125, 160, 150, 145, 140),
          2: (105, 84, 70, 63, 68, 71, 57, 54, 72, 66)}
# In an endless play, which has to end: of the first and of the last picture, for a cell.
ENDLESS = (1.95, 0.75)
FIRST = 75  # seconds; everybody finishes that one


def write(name, rows):
    with open(ASSETS / name, "w", newline="", encoding="utf-8") as file:
        csv.writer(file, lineterminator="\n").writerows(rows)


def numbers(rows):
    """How many numbers stand beside a line, on average."""
    lines = [*rows, *("".join(column) for column in zip(*rows))]
    return sum(kind for line in lines
               for kind, _ in itertools.groupby(cell != "." for cell in line)) / len(lines)


pictures = []
for block in (ROOM / "pictures.txt").read_text("utf-8").strip().split("\n\n"):
    title, *rows = block.split("\n")
    pictures.append((*title.split(" ", 2), rows))

modes = ([], [], [])  # challenge, training, endless
for size, shares in SHARES.items():
    left = [p for p in pictures if len(p[3][0]) == size]
    assert len(left) == sum(shares), (size, len(left))
    hard = [p for p in left if numbers(p[3]) > MANY][:shares[0]]
    modes[0].extend(sorted(hard, key=lambda p: numbers(p[3])))
    left = [p for p in left if p not in hard]
    # They take turns, so that each mode gets easy and hard ones.
    while left:
        for mode, share in zip(modes, shares):
            if left and sum(len(p[3][0]) == size for p in mode) < share:
                mode.append(left.pop(0))

maps = [["PassID", *(f"C{i + 1}" for i in range(WIDEST)), "End", "Colors"]]
rounds = [["PassID", "SceneType", "ClickRightScore", "ClickWrongScore", "PassCorrectScore",
           "EndTime", "UpScore", "AnswerName", "GivenColumn",
           "CrossFirst"]]
levels = [["Level", "SceneType", "LevelUpScore", "ErrorTimes", "GameTime", "SurplusErrorToScore",
           "SurplusTimeAddScore", "TimerStartScore", "PassRound"]]


def add_map(number, rows):
    for row in rows:
        cells = [int(cell != ".") for cell in row]
        maps.append([number, *cells, *[-1] * (WIDEST + 1 - len(cells)), row])


for kind, first, mode in ((2, 1, modes[1]), (1, 21, modes[0]), (3, 41, modes[2])):
    for i, (name, _, _, rows) in enumerate(mode):
        worth = 100 + 20 * i
        add_map(first + i, rows)
        ends = ["", ""]
        if kind == 3:
            easy, hard = ENDLESS
            each = easy + (hard - easy) * i / (len(mode) - 1)
            ends = [int(len(rows) * len(rows[0]) * each / 5) * 5 if i else FIRST, worth]
        elif i < len(LEVELS[kind]):
            levels.append([i + 1, kind, worth, -1, LEVELS[kind][i], 0, 0, worth, first + i])
        rounds.append([first + i, kind, 0, 0, worth, *ends, "game4.picture." + name, 0, 0])
levels[1:] = sorted(levels[1:], key=lambda level: level[1])
levels.append([1, 3, 0, "", 60, "", "", 200, 41])
for number, rows in PRACTICE.items():
    add_map(number, rows)
    rounds.append([number, 0, 0, 0, 0, "", "", "", 2 if number == 904 else 0,
                   int(number == 903)])

write("Game4MapDataConfig.csv", maps)
write("Game4PassConfig.csv", rounds)
write("Game4Config.csv", levels)
# After the first picture every second one: with all of them, a match would take too long.
played = [41, *range(42, 41 + len(modes[2]), 2)]
write("UnLimitMathConfig.csv", [
    ["GameId", "Mode", "SelectionPassIds", "Error", "Time", "ComboBack"],
    [4, 1, ",".join(map(str, played)), -1, 0, -1]])
with open(ASSETS / "texts.csv", newline="", encoding="utf-8") as file:
    texts = [row for row in csv.reader(file) if not row[0].startswith("game4.picture.")]
write("texts.csv", texts + [["game4.picture." + p[0], p[1], p[2]] for p in pictures])
