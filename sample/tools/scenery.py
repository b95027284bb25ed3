"""Paints what scenes are made of, in the units of the world: x along the scene, y up. A figure is 2.1 high."""
import numpy as np
from PIL import Image, ImageDraw, ImageFont

from paint import blur, canvas, colour, cover, grid, mix, noise, ridge, shine, smooth
from palette import CINNABAR, GOLD, GOLD_LIGHT, INK, INK_DEEP, JADE, JADE_DEEP, JADE_LIGHT, MIST, MOON, PAPER, SLATE
from shapes import SERIF, bend

DOTS = 100  # to a unit
LAMP = colour('#ffb45a')
TIMBER = colour('#3a2320')
LACQUER = colour('#6e2620')
PLASTER = colour('#56606e')
TILES = colour('#22344a')
STONE = colour('#46586a')
WATER = colour('#14323f')


class Sheet:
    """A picture of a rectangle of the world."""

    def __init__(self, left, right, low, high, picture=None):
        self.left, self.right, self.low, self.high = left, right, low, high
        self.width, self.height = round((right - left) * DOTS), round((high - low) * DOTS)
        self.picture = canvas(self.width, self.height) if picture is None else picture
        x, y = grid(self.width, self.height)
        self.x, self.y = left + x / DOTS, high - y / DOTS

    def part(self, left, right, low, high):
        """What is painted on it is painted here, and faster."""
        x0, x1 = (int(np.clip(round((x - self.left) * DOTS), 0, self.width)) for x in (left, right))
        y0, y1 = (int(np.clip(round((self.high - y) * DOTS), 0, self.height)) for y in (high, low))
        x0, y0 = min(x0, self.width - 1), min(y0, self.height - 1)
        x1, y1 = max(x1, x0 + 1), max(y1, y0 + 1)
        return Sheet(self.left + x0 / DOTS, self.left + x1 / DOTS, self.high - y1 / DOTS, self.high - y0 / DOTS,
                     self.picture[y0:y1, x0:x1])

    def noise(self, size, seed, stretch=1.0, octaves=4):
        return noise(self.width, self.height, size * DOTS, seed, octaves, stretch=stretch)

    def drawn(self, draw):
        """A mask of what draw(pen, at, scale) draws, with clean edges."""
        fine = 3
        image = Image.new('L', (self.width * fine, self.height * fine))
        scale = DOTS * fine
        draw(ImageDraw.Draw(image), lambda x, y: ((x - self.left) * scale, (self.high - y) * scale), scale)
        return np.asarray(image.reduce(fine)) / 255

    def polygon(self, *outlines):
        return self.drawn(lambda pen, at, _: [pen.polygon([at(*p) for p in points], fill=255) for points in outlines])

    def strokes(self, width, *paths):
        return self.drawn(lambda pen, at, scale: [
            pen.line([at(*p) for p in path], fill=255, width=max(1, round(width * scale)), joint='curve')
            for path in paths])

    def text(self, letters, x, y, size):
        return self.drawn(lambda pen, at, scale: pen.multiline_text(
            at(x, y), letters, 255, ImageFont.truetype(SERIF[0], round(size * scale), index=SERIF[1]), 'mm', 0))

    def box(self, left, right, low, high):
        edge = lambda inside: np.clip(inside * DOTS + 0.5, 0, 1)
        return edge(self.x - left) * edge(right - self.x) * edge(self.y - low) * edge(high - self.y)

    def away(self, x, y, wide, high=None):
        """1 on the rim of an ellipse."""
        return np.hypot((self.x - x) / wide, (self.y - y) / (high or wide))

    def oval(self, x, y, wide, high=None):
        return np.clip((1 - self.away(x, y, wide, high)) * min(wide, high or wide) * DOTS + 0.5, 0, 1)

    def cover(self, tone, mask):
        cover(self.picture, tone, mask)

    def light(self, x, y, wide, high, strength, tone=LAMP):
        part = self.part(x - 3 * wide, x + 3 * wide, y - 3 * high, y + 3 * high)
        shine(part.picture, tone, strength * np.exp(-part.away(x, y, wide, high) ** 2))


def shaded(tone, amount):
    return np.clip(tone * amount[..., None], 0, 1)


# --- Far away

def sky(sheet, moon_x):
    sheet.cover(mix(mix(JADE_DEEP, SLATE, 0.55), INK_DEEP * 1.3, smooth(-0.5, 4.5, sheet.y)[..., None]),
                np.ones_like(sheet.x))
    random = np.random.RandomState(5)
    for x, y, size in zip(*(random.uniform(*span, 220) for span in ((-2, 18), (0.8, 4), (0.010, 0.018)))):
        sheet.light(x, y, size, size, random.uniform(0.3, 0.9), PAPER)
    away = sheet.away(moon_x, 2.05, 1)
    shine(sheet.picture, mix(MOON, JADE_LIGHT, 0.45), 0.55 * np.exp(-np.maximum(away - 0.7, 0) / 0.4))
    shine(sheet.picture, JADE, 0.25 * np.exp(-away / 2.6))
    seas = smooth(0.47, 0.62, sheet.noise(0.5, 3)) * 0.14 + smooth(0.4, 0.7, away) * 0.12
    sheet.cover(mix(MOON, MIST, seas[..., None]), sheet.oval(moon_x, 2.05, 0.7))
    sheet.cover(MIST, smooth(0.48, 0.72, sheet.noise(0.5, 61, 6)) * 0.22 * np.exp(-((sheet.y - 2) / 0.9) ** 2))


def hills(sheet):
    for crest, rise, lump, seed, night in ((0.4, 1.7, 3.4, 11, 0.30), (-0.1, 1.5, 2.8, 23, 0.58)):
        below = crest + rise * (ridge(sheet.width, lump * DOTS, seed) - 0.35)[None, :] - sheet.y
        lit = np.exp(-np.maximum(below, 0) / 0.15) * 0.2 + (sheet.noise(0.45, seed + 1) - 0.5) * 0.22
        tone = mix(mix(MIST, SLATE, 0.7), INK_DEEP, night) + lit[..., None] * SLATE
        tone = mix(tone, mix(MIST, JADE_DEEP, 0.55), (smooth(0.2, 1.6, below) * 0.5)[..., None])
        sheet.cover(np.clip(tone, 0, 1), smooth(-0.01, 0.01, below))


# --- Built things; each stands on the line y = foot

def roof(sheet, x, half, eave, rise):
    """Tiles, with corners that turn up."""
    s = sheet.part(x - half - 0.2, x + half + 0.2, eave - 0.3, eave + rise + 0.3)
    top = half - min(0.62, half * 0.55)
    lower = [(x + t * half, eave + 0.24 * abs(t) ** (3 * half)) for t in np.linspace(-1, 1, 41)]
    flank = lambda side: [(x + side * mix(half, top, t), eave + 0.26 + (rise - 0.26) * t ** 2.2)
                          for t in np.linspace(0, 1, 9)]
    up = np.clip((s.y - eave) / rise, 0, 1)
    ribs = np.abs(((s.x - x) / (1 - 0.12 * up) / 0.13) % 1 * 2 - 1)
    s.cover(shaded(TILES, 0.62 + 0.5 * up + 0.42 * ribs * (0.8 + 0.2 * (s.y / 0.09 % 1))),
            s.polygon(lower + flank(1) + flank(-1)[::-1]))
    s.cover(INK_DEEP, s.strokes(0.07, [(px, py - 0.03) for px, py in lower]))
    s.cover(mix(SLATE, GOLD, 0.35), s.strokes(0.022, lower))
    crest = [(x + t * (top + 0.1), eave + rise + 0.16 * abs(t) ** (10 * top + 2)) for t in np.linspace(-1, 1, 61)]
    s.cover(TILES * 0.8, s.strokes(0.08, crest, flank(1), flank(-1)))
    s.cover(mix(SLATE, MIST, 0.55), s.strokes(0.018, [(px, py + 0.035) for px, py in crest]))


def lantern(sheet, x, y, size=0.15, tone=CINNABAR):
    s = sheet.part(x - 5 * size, x + 5 * size, y - 5 * size, y + 5 * size)
    s.cover(LAMP, 0.42 * np.exp(-s.away(x, y, 2.1 * size) ** 2))
    s.cover(GOLD * 0.7, s.strokes(0.014, [(x, y + 1.7 * size), (x, y - 1.3 * size)]))
    s.cover(tone * 1.2, s.box(x - 0.14 * size, x + 0.14 * size, y - 2 * size, y - 1.2 * size))
    s.cover(GOLD, s.box(x - 0.45 * size, x + 0.45 * size, y - size, y + size))
    away = s.away(x, y, size, 0.86 * size)
    ribs = 1 - 0.14 * (np.cos(np.arcsin(np.clip((s.x - x) / size, -1, 1)) * 9) > 0.6)
    s.cover(shaded(mix(GOLD_LIGHT, tone * 1.3, smooth(-0.1, 0.85, away)[..., None]), ribs),
            s.oval(x, y, size, 0.86 * size))


def window(s, left, right, low, high):
    """Lit paper behind a lattice."""
    s = s.part(left - 0.1, right + 0.1, low - 0.1, high + 0.1)
    s.cover(TIMBER * 0.7, s.box(left - 0.04, right + 0.04, low - 0.04, high + 0.04))
    glow = np.exp(-s.away((left + right) / 2, low + 0.2, right - left, high - low) ** 2 * 1.6)
    s.cover(mix(colour('#b8642c'), GOLD_LIGHT, glow[..., None]), s.box(left, right, low, high))
    bars = [[(x, low), (x, high)] for x in np.linspace(left, right, round((right - left) / 0.12) + 1)]
    bars += [[(left, y), (right, y)] for y in (low + 0.1, low + 0.18, high - 0.18, high - 0.1)]
    s.cover(TIMBER, s.strokes(0.018, *bars) * 0.9)


def storey(s, x, half, low, high, bays, door):
    s.cover(shaded(PLASTER, 0.45 + 0.45 * smooth(high, low, s.y)), s.box(x - half, x + half, low, high))
    s.cover(TIMBER, s.box(x - half, x + half, low, low + 0.3 * (high - low)))
    posts = np.linspace(x - half, x + half, bays + 1)
    for bay, (left, right) in enumerate(zip(posts, posts[1:])):
        if door and bay == bays // 2:
            s.cover(mix(LAMP, TIMBER, smooth(low - 0.6, high, s.y)[..., None]), s.box(left, right, low, high - 0.2))
            for edge in (left + 0.07, right - 0.3):
                window(s, edge, edge + 0.23, low + 0.06, high - 0.42)
        else:
            window(s, left + 0.2, right - 0.2, mix(low, high, 0.38), mix(low, high, 0.76))
    for post in posts:
        s.cover(shaded(LACQUER, 1.15 - 6 * np.abs(s.x - post + 0.02)), s.box(post - 0.06, post + 0.06, low, high))
    s.cover(JADE_DEEP * 0.9, s.box(x - half - 0.08, x + half + 0.08, high - 0.2, high + 0.1))


def board(s, x, y, letters):
    half = 0.125 * len(letters) + 0.1
    s.cover(GOLD * 0.8, s.box(x - half, x + half, y - 0.18, y + 0.18))
    s.cover(INK, s.box(x - half + 0.02, x + half - 0.02, y - 0.16, y + 0.16))
    s.cover(GOLD_LIGHT, s.text(letters, x, y, 0.24))


def house(sheet, x, half, foot, name, is_tall=False):
    s = sheet.part(x - half - 0.9, x + half + 0.9, foot - 0.1, foot + 4.2)
    eave = foot + 1.8
    storey(s, x, half, foot + 0.14, eave, 3, True)
    s.cover(shaded(STONE, 0.8 + 2.2 * (s.y - foot)), s.box(x - half - 0.2, x + half + 0.2, foot - 0.05, foot + 0.14))
    roof(s, x, half + 0.5, eave, 0.5 if is_tall else 0.8)
    if is_tall:
        storey(s, x, half - 0.45, eave + 0.42, eave + 1.3, 3, False)
        roof(s, x, half + 0.1, eave + 1.3, 0.7)
    board(s, x, eave - 0.17, name)
    for side in (-1, 1):
        s.light(x + side * half, eave - 0.5, 0.6, 0.6, 0.22)
        lantern(s, x + side * (half + 0.16), eave - 0.3)


def garden_wall(sheet, left, right, foot):
    s = sheet.part(left, right, foot - 0.1, foot + 1.3)
    s.cover(shaded(PLASTER, 0.62 + 0.3 * s.noise(0.5, 7) + 0.25 * smooth(foot + 0.95, foot + 0.6, s.y)),
            s.box(left, right, foot, foot + 1))
    s.cover(STONE * 0.62, s.box(left, right, foot - 0.05, foot + 0.25))
    s.cover(shaded(TILES, 0.7 + 0.6 * np.abs(s.x / 0.13 % 1 * 2 - 1)), s.box(left, right, foot + 0.95, foot + 1.14))
    s.cover(mix(SLATE, MIST, 0.4), s.box(left, right, foot + 1.13, foot + 1.16))


def gate(sheet, x, foot, name):
    s = sheet.part(x - 2.6, x + 2.6, foot - 0.1, foot + 3.9)
    for aside, high in ((0.95, 2.6), (1.85, 1.8)):
        for post in (x - aside, x + aside):
            s.cover(shaded(LACQUER, 1.3 - 6 * np.abs(s.x - post + 0.02)), s.box(post - 0.08, post + 0.08, foot, foot + high))
            s.cover(STONE, s.box(post - 0.15, post + 0.15, foot - 0.05, foot + 0.35))
    for half, y in ((1.95, 1.72), (1.1, 2.1), (1.1, 2.52)):
        beam = s.box(x - half, x + half, foot + y - 0.08, foot + y + 0.08)
        s.cover(JADE_DEEP * 1.3, beam * (1 - s.box(x - 0.9, x + 0.9, foot, foot + 1.9)))
    for side in (-1, 1):
        roof(s, x + side * 1.55, 0.75, foot + 1.82, 0.42)
        lantern(s, x + side * 0.6, foot + 1.76)
    roof(s, x, 1.5, foot + 2.62, 0.55)
    board(s, x, foot + 2.3, name)


def garland(sheet, left, right, y, count):
    s = sheet.part(left - 0.5, right + 0.5, y - 1.2, y + 0.2)
    place = lambda t: (mix(left, right, t), y - 1.5 * t * (1 - t))
    s.cover(INK_DEEP, s.strokes(0.014, [place(t) for t in np.linspace(0, 1, 30)]))
    for i in range(count):
        x, top = place((i + 0.5) / count)
        lantern(s, x, top - 0.15, 0.09, CINNABAR if i % 2 else colour('#c4731f'))


def railing(sheet, left, right, foot):
    s = sheet.part(left, right, foot - 0.1, foot + 0.8)
    s.cover(TIMBER * 1.3, s.strokes(0.05, *([(left, foot + y), (right, foot + y)] for y in (0.22, 0.46))))
    s.cover(TIMBER * 1.7, s.strokes(0.09, *([(x, foot - 0.05), (x, foot + 0.6)] for x in np.arange(left + 0.1, right, 0.9))))


def boat(sheet, x, y, size):
    s = sheet.part(x - 2 * size, x + 2 * size, y - size, y + 1.6 * size)
    at = lambda *points: [(x + px * size, y + py * size) for px, py in points]
    s.light(x + 1.25 * size, y - 0.3 * size, 0.14 * size, 0.3 * size, 0.5)
    s.cover(shaded(colour('#54452f'), 0.6 + 0.4 * (s.x / (0.14 * size) % 1)),
            s.oval(x - 0.1 * size, y + 0.15 * size, 0.7 * size, 0.55 * size) * (s.y > y + 0.1 * size))
    s.cover(TIMBER * 0.8, s.polygon(at((-1.6, 0.38), (-0.9, 0.2), (0.9, 0.2), (1.6, 0.42), (1.05, -0.04), (-1.1, -0.04))))
    s.cover(TIMBER, s.strokes(0.035 * size, at((1.0, 0.2), (1.05, 1.1), (1.27, 1.12))))
    lantern(s, x + 1.25 * size, y + 0.9 * size, 0.12 * size)


# --- Grown things

def tree(sheet, x, foot, high, seed, leaves):
    s = sheet.part(x - 0.8 * high, x + 0.8 * high, foot - 0.1, foot + 1.25 * high)
    random = np.random.RandomState(seed)
    crowns = [(x + aside * high, foot + up * high) for aside, up in
              ((-0.36, 0.62), (0.38, 0.66), (-0.16, 0.86), (0.18, 0.92), (0.02, 0.68))]
    fork = (x + 0.04 * high, foot + 0.4 * high)
    s.cover(INK * 1.1, s.strokes(0.05 * high, bend([(x, foot), (x - 0.03 * high, foot + 0.22 * high), fork])))
    s.cover(INK * 1.1, s.strokes(0.022 * high, *([fork, (mix(fork[0], cx, 0.7), mix(fork[1], cy, 0.5)), (cx, cy)]
                                                for cx, cy in crowns)))
    for lift, light, count in ((-0.03, 0.42, 150), (0.0, 0.72, 110), (0.04, 1.1, 50)):
        spots = np.concatenate([random.normal((cx, cy + lift * high), (0.085 * high, 0.038 * high), (count, 2))
                                for cx, cy in crowns])
        s.cover(np.clip(leaves * light, 0, 1), s.drawn(lambda pen, at, _: [
            pen.ellipse((*at(px - 0.05, py + 0.032), *at(px + 0.05, py - 0.032)), 255) for px, py in spots]))


def bamboo(sheet, x, foot, seed, tone):
    s = sheet.part(x - 1.3, x + 1.3, foot - 0.1, sheet.high)
    random = np.random.RandomState(seed)
    lean, thick = random.uniform(-0.02, 0.02), random.uniform(0.05, 0.09)
    place = lambda up: (x + lean * up * up, foot + up)
    s.cover(tone, s.strokes(thick, *([place(up), place(up + 0.52)] for up in np.arange(-0.05, 5, 0.55))))
    leaves = []
    for up in random.uniform(1.6, 4.8, 9):
        side = random.choice((-1, 1))
        root = np.array(place(up)) + (side * random.uniform(0, 0.25), 0)
        for angle in random.uniform(-1.0, 0.3, 4):
            way = np.array((side * np.cos(angle), np.sin(angle))) * random.uniform(0.3, 0.5)
            across = np.array((-way[1], way[0])) * 0.09
            leaves.append([root, root + way * 0.4 + across, root + way, root + way * 0.4 - across])
    s.cover(tone * 1.15, s.polygon(*leaves))


# --- Ground; its far edge is the line y = edge

def paving(sheet, edge, tone, length, row, seed):
    """Slabs or planks in rows that grow towards the eye."""
    depth = np.log1p(np.maximum(edge - sheet.y, 0) * 0.3) / 0.3 / row
    random = np.random.RandomState(seed)
    rows = depth.astype(int)
    along = sheet.x / (length * (1 + 0.04 * rows)) + random.rand(99)[rows] + 1
    own = random.rand(99, 199)[rows, along.astype(int)]
    joint = np.minimum(np.abs((depth + 0.5) % 1 - 0.5) * row, np.abs((along + 0.5) % 1 - 0.5) * length)
    light = (0.78 + 0.2 * own + 0.34 * (sheet.noise(0.3, seed, 3) - 0.5)) * (0.58 + 0.42 * smooth(0.004, 0.02, joint))
    light = light + 0.09 * smooth(0.2, 0.05, depth % 1) * smooth(0.004, 0.02, joint)
    light = light * (0.62 + 0.38 * smooth(edge, edge - 0.45, sheet.y)) * (0.6 + 0.4 * smooth(-4.2, -2.8, sheet.y))
    sheet.cover(shaded(tone, light), np.ones_like(light))


def water(sheet, mask, seed):
    ripples = smooth(0.52, 0.7, sheet.noise(0.05, seed, 12, 2))
    sheet.cover(mix(WATER, mix(MIST, JADE, 0.4), (0.06 + 0.22 * ripples)[..., None]), mask)
    return ripples


def pond(sheet, x, y, wide, high):
    s = sheet.part(x - wide - 0.5, x + wide + 0.5, y - high - 0.4, y + high + 0.4)
    s.cover(INK_DEEP, blur(s.oval(x, y - 0.08, wide + 0.12, high + 0.08), 5) * 0.6)
    inside = s.oval(x, y, wide - 0.1, high - 0.05)
    ripples = water(s, inside, 31)
    s.cover(MOON, inside * np.exp(-s.away(x + 0.5, y + 0.08, 0.42, 0.2) ** 4) * (0.5 + 0.45 * ripples))
    random = np.random.RandomState(8)
    for i, (aside, up) in enumerate(((-1.4, 0.05), (-1.05, -0.2), (-0.8, 0.2), (-0.45, -0.12), (1.35, -0.12), (1.1, 0.22))):
        s.cover(JADE_DEEP * 0.7, s.oval(x + aside, y + up - 0.02, 0.22, 0.075))
        s.cover(JADE * random.uniform(0.55, 0.8), s.oval(x + aside, y + up, 0.21, 0.07))
        if i % 2 == 0:
            s.light(x + aside, y + up + 0.05, 0.3, 0.16, 0.4)
            petals = [[(x + aside - 0.05, y + up), (x + aside + tip, y + up + 0.19 - abs(tip) * 0.6), (x + aside + 0.05, y + up)]
                      for tip in (-0.15, -0.07, 0, 0.07, 0.15)]
            s.cover(colour('#ffc4c0'), s.polygon(*petals))
    for angle in sorted(np.linspace(0, 2 * np.pi, 38, endpoint=False), key=lambda angle: -np.sin(angle)):
        px, py, size = x + np.cos(angle) * (wide - 0.08), y + np.sin(angle) * (high - 0.04), random.uniform(0.16, 0.23)
        rock = s.part(px - 0.3, px + 0.3, py - 0.2, py + 0.2)
        rock.cover(shaded(STONE, random.uniform(0.95, 1.2) + (rock.y - py) * 4.5), rock.oval(px, py, size, size * 0.52))


def trail(sheet, edge):
    """Trodden earth between grass."""
    earth = shaded(colour('#4d5258'), 0.6 + 0.45 * sheet.noise(0.4, 41, 4, 6))
    grass = shaded(colour('#1e4a44'), 0.35 + 0.6 * sheet.noise(0.5, 42, 2) + 0.5 * sheet.noise(0.07, 44, 0.25, 2))
    aside = np.abs(sheet.y - edge + 1.5) + (sheet.noise(0.35, 43, 3, 5) - 0.5) * 0.9
    sheet.cover(mix(earth, grass, smooth(0.85, 1.15, aside)[..., None]), np.ones_like(aside))
