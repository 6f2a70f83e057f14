"""Writes the plate's cells into assets/DefaultLoad: for three and for four rings a white wedge to be
tinted, and the vine on it. A picture reaches down to the plate's middle, around which it turns."""
from math import asin, cos, degrees, radians, sin
from pathlib import Path

ASSETS = Path(__file__).parent / "assets/DefaultLoad"
INNER, OUTER = 74, 446
APART, ROUND = 16, 22  # between cells, before their edges are drawn round


def at(radius, angle):
    """Clockwise from the top."""
    return f"{radius * sin(radians(angle)):.1f} {-radius * cos(radians(angle)):.1f}"


def wedge(low, high, half):
    low, high = low + APART, high - APART
    inner, outer = degrees(asin(APART / low)), degrees(asin(APART / high))
    path = (f"M{at(low, inner - half)}L{at(high, outer - half)}A{high} {high} 0 0 1 {at(high, half - outer)}"
            f"L{at(low, half - inner)}A{low} {low} 0 0 0 {at(low, inner - half)}Z")
    return f'<path d="{path}" fill="#fff" stroke="#fff" stroke-width="{ROUND}" stroke-linejoin="round"/>'


def vine(radius, half, leaves):
    """On both sides of the number."""
    free, end, out = 2600 / radius + 4, half - 900 / radius, ""
    if end <= free:
        return out
    for side in (-1, 1):
        out += (f'<path d="M{at(radius, side * free)}A{radius} {radius} 0 0 {int(side > 0)} {at(radius, side * end)}" '
                'fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round"/>')
        for leaf in range(1, leaves + 1):
            angle = side * (free + (end - free) * leaf / leaves)
            out += (f'<g transform="translate({at(radius, angle)}) rotate({angle + side * 38:.1f}) scale(.72)">'
                    '<path d="M0 0C8 -16 8 -24 0 -34C-8 -24 -8 -16 0 0ZM0 0C8 16 8 24 0 34C-8 24 -8 16 0 0Z" '
                    'fill="#fff"/></g>')
    return out


rows = ["name,source,size", "plate,plate.svg,984 1004", "heart,heart.svg,140", "gold,gold.svg,984",
        "scene,scene.svg,1440 350", "pot,pot.svg,180 130", "brush,brush.svg,160 270"]
for rings in (3, 4):
    half, width = 180 / rings, (OUTER - INNER) / rings
    for ring in range(rings):
        low, high = INNER + ring * width, INNER + (ring + 1) * width
        top = high - APART + ROUND / 2
        wide = 2 * (top * sin(radians(half)) + 2)
        for name, body in (("cell", wedge(low, high, half)), ("vine", vine((low + high) / 2, half, ring + 1))):
            (ASSETS / f"{name}{rings}{ring}.svg").write_text(
                f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="{-wide / 2:.1f} {-top:.1f} {wide:.1f} {top:.1f}">'
                f"{body}</svg>\n")
            rows.append(f"{name}{rings}{ring},{name}{rings}{ring}.svg,{wide:.0f} {top:.0f}")
(ASSETS / "sprites.csv").write_text("\n".join(rows) + "\n")
