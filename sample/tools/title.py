"""The title picture: a traveller on the night road to the Jade Capital, under a great moon."""
import numpy as np
from PIL import Image, ImageDraw, ImageFont

from files import folder
from paint import blur, canvas, cover, grid, mix, noise, ridge, shine, smooth, to_image
from palette import (CINNABAR, GOLD, GOLD_LIGHT, INK_DEEP, JADE, JADE_DEEP, JADE_LIGHT, MIST, MOON, PAPER, SLATE)

TITLE = '玉京夜行'
BRUSH = '/usr/share/fonts/truetype/kouzan-mouhitsu/kouzan-mouhitsu-gyosho.ttf'

WIDTH, HEIGHT = 1136, 640
MOON_AT, MOON_RADIUS = (568, 236), 208

# Far to near: crest height on the picture, rise of the hills, lump size, seed, how much night is in it.
RANGES = [
    (395, 120, 260, 11, 0.16),
    (440, 150, 330, 23, 0.34),
    (500, 150, 240, 35, 0.55),
    (560, 130, 300, 47, 0.80),
]


def draw_sky(picture, x, y):
    top, low = INK_DEEP, mix(JADE_DEEP, SLATE, 0.55)
    picture[..., :3] = mix(top, low, smooth(-40, 470, y)[..., None])
    picture[..., 3] = 1
    random = np.random.RandomState(5)
    for _ in range(260):
        sx, sy, size = random.uniform(0, WIDTH), random.uniform(0, 360), random.uniform(0.5, 1.3)
        near = np.hypot(sx - MOON_AT[0], sy - MOON_AT[1]) / MOON_RADIUS
        if near > 1.25:
            shine(picture, PAPER, np.exp(-((x - sx)**2 + (y - sy)**2) / size) * random.uniform(0.2, 0.9))


def draw_moon(picture, x, y):
    away = np.hypot(x - MOON_AT[0], y - MOON_AT[1])
    shine(picture, mix(MOON, JADE_LIGHT, 0.45), 0.62 * np.exp(-np.maximum(away - MOON_RADIUS, 0) / 62))
    shine(picture, mix(JADE, MOON, 0.2), 0.30 * np.exp(-np.maximum(away - MOON_RADIUS, 0) / 240))
    seas = smooth(0.47, 0.62, noise(WIDTH, HEIGHT, 120, 3, 6)) * 0.13
    limb = smooth(0.55, 1.0, away / MOON_RADIUS) * 0.16
    face = mix(MOON, mix(MIST, GOLD, 0.25), np.clip(seas + limb, 0, 1)[..., None])
    cover(picture, face, smooth(MOON_RADIUS + 0.8, MOON_RADIUS - 0.8, away))


def draw_clouds(picture, x, y, level, depth, strength, seed):
    """A long bank of mist, thickest at its level."""
    shape = smooth(0.42, 0.68, noise(WIDTH, HEIGHT, 70, seed, 6, 0.5, 4.5))
    cover(picture, mix(MIST, MOON, 0.25), shape * strength * np.exp(-((y - level) / depth)**2))


def draw_range(picture, x, y, crest, rise, lump, seed, night):
    """One mountain range: lit along its crest, dissolving into mist at its foot."""
    aside = np.abs(np.arange(WIDTH) - MOON_AT[0]) / MOON_AT[0]
    line = crest + 26 * (1 - aside) - rise * (ridge(WIDTH, lump, seed) - 0.35) * (0.22 + 0.98 * aside)
    below = y - line[None, :]
    rock = noise(WIDTH, HEIGHT, 46, seed + 1, 6, 0.62)
    lit = np.exp(-np.maximum(below, 0) / 16) * 0.28 + (rock - 0.5) * 0.34
    body = mix(mix(MIST, SLATE, 0.65), INK_DEEP, night)
    tone = body + lit[..., None] * mix(MIST, SLATE, night)
    cover(picture, np.clip(tone, 0, 1), smooth(-0.9, 0.9, below))
    fog = smooth(20, 150, below) * (0.62 - 0.5 * night) * smooth(0.3, 0.7, noise(WIDTH, HEIGHT, 60, seed + 2, 5, 0.5,
                                                                                 4))
    cover(picture, mix(MIST, JADE, 0.12), fog)


def polygon_mask(draw_shapes):
    """Draws shapes four times as large and shrinks them, for clean edges."""
    big = Image.new('L', (WIDTH * 4, HEIGHT * 4))
    pen = ImageDraw.Draw(big)
    draw_shapes(lambda points: pen.polygon([(px * 4, py * 4) for px, py in points], fill=255))
    return np.asarray(big.resize((WIDTH, HEIGHT), Image.LANCZOS)) / 255


def draw_pagoda(picture, x, y, cx, foot, size, tone):
    """A tower with five curved roofs and lamps behind its windows."""
    lamps = []

    def shapes(fill):
        level, half = foot, 15 * size
        for storey in range(5):
            high = (13 - storey) * size
            fill([(cx - half * 0.62, level), (cx + half * 0.62, level), (cx + half * 0.58, level - high),
                  (cx - half * 0.58, level - high)])
            eave = level - high
            curve = [(t, abs(t)**2.4) for t in np.linspace(-1, 1, 17)]
            fill([(cx + t * half * 1.25, eave + (2 - 5 * lift) * size)
                  for t, lift in curve] + [(cx + half * 0.35, eave - 6 * size), (cx - half * 0.35, eave - 6 * size)])
            lamps.append((eave + 6.5 * size, half))
            level, half = eave - 4 * size, half * 0.84
        fill([(cx - 1.3 * size, level + 2), (cx + 1.3 * size, level + 2), (cx, level - 20 * size)])

    cover(picture, tone, polygon_mask(shapes))
    for level, half in lamps:
        for step in (-0.3, 0, 0.3):
            spot = ((x - cx - step * half) / (1.5 * size))**2 + ((y - level) / (2.3 * size))**2
            shine(picture, GOLD_LIGHT, np.exp(-spot) * 0.95)
        glow = ((x - cx) / (16 * size))**2 + ((y - level) / (9 * size))**2
        shine(picture, GOLD, np.exp(-glow) * 0.22)


def draw_traveller(picture, x, y, cx, foot):
    """Straw hat, cloak, staff, and a lantern that lights the road."""

    def shapes(fill):
        fill([(cx - 12, foot), (cx - 9, foot - 22), (cx - 5, foot - 36), (cx + 5, foot - 36), (cx + 8, foot - 20),
              (cx + 10, foot), (cx + 4, foot + 2), (cx - 5, foot + 1)])
        fill([(cx - 15, foot - 35), (cx - 6, foot - 42), (cx, foot - 48), (cx + 6, foot - 42), (cx + 15, foot - 35),
              (cx, foot - 33)])
        fill([(cx + 6, foot - 29), (cx + 20, foot - 38), (cx + 20.8, foot - 36.5), (cx + 8, foot - 25)])
        fill([(cx + 19.3, foot - 40), (cx + 20.7, foot - 40), (cx + 20.3, foot - 28), (cx + 19.7, foot - 28)])

    lamp_x, lamp_y = cx + 20, foot - 23
    away = np.hypot(x - lamp_x, (y - lamp_y) * 1.15)
    shine(picture, GOLD, 0.50 * np.exp(-away / 34))
    cover(picture, INK_DEEP * 0.7, polygon_mask(shapes))
    edge = ((x - lamp_x) / 4.6)**2 + ((y - lamp_y) / 6)**2
    cover(picture, mix(GOLD_LIGHT, GOLD, smooth(0, 1.1, edge)[..., None]), smooth(1.2, 0.8, edge))
    shine(picture, GOLD_LIGHT, 0.6 * np.exp(-away / 8))


def draw_road(picture, x, y):
    """The near cliff on which the traveller walks."""
    line = 596 - 30 * np.exp(-((np.arange(WIDTH) - 770) / 210.0)**2) - 26 * (ridge(WIDTH, 120, 71) - 0.6)
    line = line - 45 * smooth(880, 1136, np.arange(WIDTH)) - 40 * smooth(240, 0, np.arange(WIDTH))
    rock = noise(WIDTH, HEIGHT, 26, 72, 5, 0.6)
    below = y - line[None, :]
    tone = INK_DEEP * 0.75 + (np.exp(-np.maximum(below, 0) / 3) * 0.14 * (rock > 0.3) + (rock - 0.5) * 0.06)[..., None]
    cover(picture, np.clip(tone, 0, 1), smooth(-0.8, 0.8, below))
    return line


def draw_title(picture):
    """Four brush characters in fresh ink, down the face of the moon, and a seal."""
    font = ImageFont.truetype(BRUSH, 113)
    ink = Image.new('L', (WIDTH, HEIGHT))
    pen = ImageDraw.Draw(ink)
    boxes = [font.getbbox(letter) for letter in TITLE]
    gap = 4
    total = sum(b[3] - b[1] for b in boxes) + gap * (len(boxes) - 1)
    top = MOON_AT[1] - 14 - total / 2
    for letter, box in zip(TITLE, boxes):
        pen.text((MOON_AT[0] - (box[0] + box[2]) / 2, top - box[1]), letter, font=font, fill=255)
        top += box[3] - box[1] + gap
    mask = np.asarray(ink) / 255
    cover(picture, JADE_DEEP, blur(mask, 7) * 0.30)
    dry = 0.90 + 0.10 * smooth(0.35, 0.6, noise(WIDTH, HEIGHT, 9, 91, 3))
    cover(picture, INK_DEEP * 0.8, mask * dry)
    draw_seal(picture, MOON_AT[0] + 78, MOON_AT[1] + 92)


def draw_seal(picture, left, top):
    size = 30
    seal = Image.new('L', (WIDTH, HEIGHT))
    pen = ImageDraw.Draw(seal)
    pen.rounded_rectangle((left, top, left + size, top + size), 4, fill=255)
    font = ImageFont.truetype(BRUSH, 26)
    box = font.getbbox('月')
    pen.text((left + size / 2 - (box[0] + box[2]) / 2, top + size / 2 - (box[1] + box[3]) / 2), '月', font=font, fill=0)
    worn = smooth(0.28, 0.40, noise(WIDTH, HEIGHT, 7, 17, 3))
    cover(picture, CINNABAR, np.asarray(seal) / 255 * (0.55 + 0.45 * worn))


def paint_scene(titled=True, moon=True):
    """The whole picture; without its title it stands behind the login, without the moon behind the pages."""
    x, y = grid(WIDTH, HEIGHT)
    picture = canvas(WIDTH, HEIGHT)
    draw_sky(picture, x, y)
    if moon:
        draw_moon(picture, x, y)
    draw_clouds(picture, x, y, 150, 70, 0.16, 61)
    if titled:
        draw_title(picture)
    for index, row in enumerate(RANGES):
        if index == 0:
            draw_pagoda(picture, x, y, 876, 390, 1.35, mix(SLATE, INK_DEEP, 0.72))
        draw_range(picture, x, y, *row)
        draw_clouds(picture, x, y, row[0] + 52, 34, 0.34 - 0.07 * index, 80 + index)
    line = draw_road(picture, x, y)
    draw_traveller(picture, x, y, 300, line[300] + 1)
    corner = np.hypot((x - WIDTH / 2) / WIDTH, (y - HEIGHT / 2) / HEIGHT)
    cover(picture, INK_DEEP, smooth(0.42, 0.78, corner) * 0.55)
    return picture


def make(root):
    to_image(paint_scene()).convert('RGB').save(folder(root, 'ui') / 'title.png', optimize=True)
