"""Pictures of the interface that aren't frames: plates, banners, cells, bars, buttons and marks."""
import math

import numpy as np

import symbols
from frames import inside, line_at, rounded
from paint import blur, canvas, cover, grid, mix, noise, ridge, smooth
from palette import (CINNABAR, GOLD, GOLD_DEEP, GOLD_LIGHT, INK, INK_DEEP, INK_SOFT, JADE, JADE_DEEP, JADE_LIGHT, MIST,
                     MOON, SLATE, TONES)
from shapes import SANS, SERIF, Pen, cast, emblem


def blank(width=8, height=8):
    return canvas(width, height)


def thing(layers, width=64, height=None, margin=0.08):
    return emblem(width, height or width, layers, margin)


def place(picture, part, left, top):
    """Lays a part over a picture at a point."""
    height, width = part.shape[:2]
    view = picture[top:top + height, left:left + width]
    part = part[:view.shape[0], :view.shape[1]]
    cover(view, part[..., :3], part[..., 3])
    return picture


def engrave(picture, letters, tone='paper', height=0.6, x=0.0, y=0.0, face=SANS):
    """Writes letters on a picture, solid and outlined."""
    pen = Pen(picture.shape[1], picture.shape[0])
    pen.text(letters, x, y, height, face)
    cast(picture, pen.mask(), tone, 0.5)
    return picture


def lettering(letters, size, tone='gold', face=SERIF):
    """A word as a picture, as wide as its letters need."""
    width = round(size * (0.25 + sum(0.62 if ord(letter) < 128 else 1.02 for letter in letters)))
    return emblem(width, round(size * 1.3), [(tone, lambda pen: pen.text(letters, height=1.54, face=face))], 0.0)


def cell(line=GOLD_DEEP, size=88):
    """The hollow that a thing lies in."""
    x, y = grid(size, size)
    picture = canvas(size, size)
    edge = rounded(x, y, size, size, size * 0.1, 1.5)
    cover(picture, mix(INK_SOFT * 0.75, INK_DEEP, np.clip(y / size, 0, 1)[..., None]), inside(edge) * 0.92)
    cover(picture, INK_DEEP * 0.4, np.exp(np.minimum(edge, 0) / (size / 12)) * inside(edge) * 0.65)
    cover(picture, INK_DEEP, line_at(edge, 3.4))
    cover(picture, mix(line * 1.35, line * 0.8, np.clip(y / size, 0, 1)[..., None]), line_at(edge, 1.5))
    return picture


def quality_cell(tone, size=88):
    """A cell that shines in the colour of what lies in it."""
    dark, plain, light = TONES[tone]
    x, y = grid(size, size)
    picture = cell(plain * 0.9, size)
    middle = np.hypot(x - size / 2, y - size * 0.58) / size
    edge = rounded(x, y, size, size, size * 0.1, 2.5)
    cover(picture, mix(plain, dark, smooth(0.05, 0.62, middle)[..., None]), inside(edge) * 0.74)
    cover(picture, light, np.exp(np.minimum(edge, 0) / 3.2) * inside(edge) * 0.30)
    cover(picture, light, line_at(edge, 1.4) * 0.85)
    return picture


def selected_cell(tone=GOLD_LIGHT, size=112):
    """Shining brackets around a chosen cell; what is inside stays visible."""
    x, y = grid(size, size)
    picture = canvas(size, size)
    edge = rounded(x, y, size, size, 12, 10)
    cover(picture, tone, np.exp(-np.abs(edge) / 4.2) * 0.6)
    near = np.minimum(np.minimum(x, size - x), np.minimum(y, size - y)) < 16
    corner = (np.minimum(x, size - x) < size * 0.36) & (np.minimum(y, size - y) < size * 0.36) & near
    cover(picture, tone, line_at(edge, 2.0) * 0.8)
    cover(picture, MOON, line_at(edge, 4.0) * corner)
    return picture


def medallion(layers, size=88, tone='gold', inner=INK_SOFT, caption=None):
    """A round button: a picture on dark lacquer in a metal ring, its name below when it has one."""
    x, y = grid(size, size)
    picture = canvas(size, size)
    lift = size * (0.06 if caption else 0.0)
    radius = size * 0.44
    away = np.hypot(x - size / 2, y - size / 2 + lift)
    cover(picture, INK_DEEP * 0.5,
          smooth(radius + size * 0.05, radius - 2, np.hypot(x - size / 2, y - size / 2 + lift - size * 0.025)) * 0.6)
    cover(
        picture,
        mix(inner * 1.25, INK_DEEP,
            smooth(0, 1.25 * radius, np.hypot(x - size * 0.42, y - size * 0.34 + lift))[..., None]),
        inside(away - radius))
    ring = emblem(size, size, [(tone, lambda pen: pen.ring(0, -2 * lift / size, 0.87, 0.11))], 0)
    place(picture, ring, 0, 0)
    side = round(size * 0.62)
    place(picture, emblem(side, side, layers, 0.04), (size - side) // 2, round((size - side) / 2 - lift))
    if caption:
        engrave(picture, caption, 'paper', 0.44, 0, 0.74)
    return picture


def face_medallion(layers, size=96, tone='gold'):
    """Head and shoulders in a round window, before a misty evening."""
    x, y = grid(size, size)
    picture = canvas(size, size)
    radius = size * 0.42
    away = np.hypot(x - size / 2, y - size / 2)
    cover(picture, INK_DEEP * 0.5,
          smooth(radius + size * 0.07, radius - 2, np.hypot(x - size / 2, y - size * 0.53)) * 0.6)
    view = canvas(size, size)
    cover(view, mix(SLATE * 0.75, INK_DEEP,
                    np.clip(np.hypot(x - size * 0.4, y - size * 0.3) / size, 0, 1)[..., None]), np.ones(x.shape))
    side = round(size * 0.78)
    place(view, emblem(side, side, layers, 0.05), (size - side) // 2, round(size * 0.16))
    cover(picture, view[..., :3], view[..., 3] * inside(away - radius))
    return place(picture, emblem(size, size, [(tone, lambda pen: pen.ring(0, 0, 0.9, 0.1))], 0), 0, 0)


def plate(width,
          height,
          material='night',
          rim='gold',
          letters=None,
          text_tone='paper',
          gloss=0.5,
          radius=None,
          text_height=0.95):
    """A button or label as one picture."""
    dark, plain, light = TONES[material]
    x, y = grid(width, height)
    picture = canvas(width, height)
    radius = height * 0.2 if radius is None else radius
    edge = rounded(x, y, width, height, radius, 3)
    cover(picture, INK_DEEP * 0.5, smooth(3, -2, rounded(x, y - 1.5, width, height, radius, 3)) * 0.5)
    cover(picture, mix(mix(plain, light, 0.12), dark, np.clip(y / height, 0, 1)[..., None]), inside(edge))
    cover(picture, light, smooth(height * 0.52, 4, y) * inside(edge + 1) * gloss * 0.6)
    cover(picture, dark, np.exp(np.minimum(edge, 0) / 2.6) * inside(edge) * 0.5)
    cover(picture, INK_DEEP, line_at(edge, 3.2) * 0.9)
    shade, metal, bright = TONES[rim]
    cover(picture, mix(bright, shade, np.clip(y / height, 0, 1)[..., None]), line_at(edge, 1.5))
    return engrave(picture, letters, text_tone, text_height) if letters else picture


def title_plate(width=360, height=56, tone=INK_DEEP, line=GOLD, beads=True):
    """A dark plate that fades out to both sides, between gold threads, perhaps with a jade bead at each end."""
    x, y = grid(width, height)
    picture = canvas(width, height)
    reach = 1 - np.abs(x - width / 2) / (width / 2)
    cover(picture, tone, smooth(0, 0.45, reach) * 0.88 * (np.abs(y - height / 2) < height / 2 - 5))
    for offset, alpha in ((5, 1.0), (9, 0.3)):
        for edge in (offset, height - offset):
            cover(picture, mix(line, GOLD_LIGHT,
                               smooth(0.5, 1, reach)[..., None]),
                  np.clip(1.1 - np.abs(y - edge), 0, 1) * smooth(0.02, 0.5, reach) * alpha)
    for side in (-1, 1) if beads else ():
        bead = np.abs(x - width / 2 - side * width * 0.36) + np.abs(y - height / 2)
        cover(picture, INK_DEEP, inside(bead - height * 0.17))
        cover(picture, mix(JADE_LIGHT, JADE, smooth(0, height * 0.13, bead)[..., None]), inside(bead - height * 0.11))
    return picture


def half_banner(width=260, height=64, tone=INK_DEEP, line=GOLD):
    """The left half of a banner: thick at its right edge, gone at its left; drawn again mirrored."""
    return title_plate(width * 2, height, tone, line)[:, :width]


def cloud_line(pen, x, y, size):
    """An auspicious cloud: a curl with a long tail."""
    curl = [(x + size * 0.5 * (1 - t) * math.cos(6.6 * t + 2.6), y + size * 0.5 * (1 - t) * math.sin(6.6 * t + 2.6))
            for t in np.linspace(0, 0.86, 22)]
    pen.line(size * 0.15, *curl)
    pen.curve(size * 0.15, curl[0], (x - size * 0.95, y + size * 0.42), (x - size * 1.8, y + size * 0.34),
              (x - size * 2.5, y + size * 0.46))


def cloud_ornament(width=150, height=60, tone='gold'):

    def curls(pen):
        cloud_line(pen, 1.5 * width / height / 2.6, -0.12, 0.95)
        cloud_line(pen, 0.1, 0.26, 0.62)

    return emblem(width, height, [(tone, curls)], 0.04)


def knot_ornament(width=120, height=44, tone='gold'):
    """A symmetric clasp for the middle of an edge."""

    def clasp(pen):
        pen.poly((0, -0.7), (0.7, 0), (0, 0.7), (-0.7, 0))
        pen.poly((0, -0.42), (0.42, 0), (0, 0.42), (-0.42, 0), ink=0)
        reach = width / height
        pen.poly((0.62, -0.1), (reach * 0.96, 0), (0.62, 0.1))
        pen.disc(reach * 0.55, 0, 0.14)
        pen.mirror()

    return emblem(width, height, [(tone, clasp),
                                  ('jade', lambda pen: pen.poly((0, -0.32), (0.32, 0), (0, 0.32), (-0.32, 0)))], 0.02)


def divider(width=320, height=12, tone=GOLD):
    x, y = grid(width, height)
    picture = canvas(width, height)
    reach = 1 - np.abs(x - width / 2) / (width / 2)
    cover(picture, tone, smooth(0, 0.7, reach) * np.clip(1.2 - np.abs(y - height / 2), 0, 1))
    cover(picture, GOLD_LIGHT, inside(np.abs(x - width / 2) + np.abs(y - height / 2) - height * 0.42))
    return picture


def stripe(width=256, height=40, tone=SLATE, strength=0.28):
    """A row's faint background, fading out to both ends."""
    x, _ = grid(width, height)
    picture = canvas(width, height)
    cover(picture, tone, smooth(0, 0.4, 1 - np.abs(x - width / 2) / (width / 2)) * strength)
    return picture


def bar_frame(width=220, height=24, tone='gold'):
    x, y = grid(width, height)
    picture = canvas(width, height)
    edge = rounded(x, y, width, height, height / 2, 1.5)
    cover(picture, INK_DEEP, inside(edge) * 0.86)
    cover(picture, INK_DEEP * 0.4, np.exp(np.minimum(edge, 0) / 3) * inside(edge) * 0.5)
    shade, plain, bright = TONES[tone]
    cover(picture, mix(bright, shade, np.clip(y / height, 0, 1)[..., None]), line_at(edge, 1.6))
    return picture


def bar_fill(tone='jade', width=210, height=16, round_ends=True):
    """What fills a bar: bright along its upper half, so that it looks like lit liquid."""
    dark, plain, light = TONES[tone]
    x, y = grid(width, height)
    picture = canvas(width, height)
    edge = rounded(x, y, width, height, height / 2 if round_ends else 1, 0.5)
    cover(picture, mix(plain, dark, smooth(0.35, 1, y / height)[..., None]), inside(edge))
    cover(picture, light, np.exp(-((y / height - 0.27) / 0.14)**2) * inside(edge + 1) * 0.75)
    return picture


def light_spot(size=64, tone=MOON, sharp=2.2):
    """A soft round light: for particles and glows."""
    x, y = grid(size, size)
    away = np.clip(np.hypot(x - size / 2, y - size / 2) / (size / 2), 0, 1)
    picture = canvas(size, size)
    picture[..., :3] = mix(tone, MOON, smooth(0.5, 0, away)[..., None])
    picture[..., 3] = (1 - away)**sharp
    return picture


def rays(size=256, count=12, tone=GOLD_LIGHT):
    """A halo of rays that turns behind what was won."""
    x, y = grid(size, size)
    dx, dy = x - size / 2, y - size / 2
    away = np.clip(np.hypot(dx, dy) / (size / 2), 0, 1)
    beams = 0.5 + 0.5 * np.cos(np.arctan2(dy, dx) * count)
    picture = canvas(size, size)
    picture[..., :3] = tone
    picture[...,
            3] = (1 - away)**1.4 * (0.25 + 0.75 * beams**3) * smooth(0.02, 0.16, away) + np.exp(-(away / 0.22)**2) * 0.5
    return picture


def magic_circle(size=256, tone='gold', letters='乾兑离震巽坎艮坤'):
    """Rings of the eight trigrams, for what is summoned, drawn or refined."""

    def circles(pen):
        for radius, width in ((0.97, 0.025), (0.9, 0.012), (0.62, 0.02), (0.56, 0.01)):
            pen.ring(0, 0, radius, width)
        for step, letter in enumerate(letters):
            angle = 2 * math.pi * step / len(letters)
            pen.text(letter, 0.76 * math.sin(angle), -0.76 * math.cos(angle), 0.2)
            pen.line(0.012, (0.56 * math.sin(angle + 0.39), -0.56 * math.cos(angle + 0.39)),
                     (0.9 * math.sin(angle + 0.39), -0.9 * math.cos(angle + 0.39)))
        pen.star(0, 0, 0.55, 0.33, 8)
        pen.star(0, 0, 0.51, 0.30, 8, ink=0)
        pen.ring(0, 0, 0.22, 0.02)

    pen = Pen(size, size)
    circles(pen)
    mask = pen.mask()
    picture = canvas(size, size)
    cover(picture, TONES[tone][1], blur(mask, size / 60) * 0.8)
    cover(picture, TONES[tone][2], mask)
    return picture


def red_dot(size=28, letter=None):
    return emblem(size, size, [('cinnabar', lambda pen: pen.disc(0, 0, 0.92))] +
                  ([('white', lambda pen: pen.text(letter, 0, 0, 1.3, SANS))] if letter else []), 0.04)


def orb(tone, size=70, level=0.0):
    """A glass ball full of coloured light."""
    dark, plain, light = TONES[tone]
    x, y = grid(size, size)
    picture = canvas(size, size)
    away = np.hypot(x - size / 2, y - size / 2) / (size / 2)
    swirl = noise(size, size, size / 3, 7, 4)
    cover(
        picture,
        mix(mix(dark, plain, swirl[..., None] * 1.3), light,
            smooth(0.75, 0.1,
                   np.hypot(x - size * 0.36, y - size * 0.3) / size * 1.6)[..., None] * 0.75),
        inside((away - 0.97) * size / 2))
    cover(picture, dark * 0.5, smooth(0.7, 1, away) * inside((away - 0.97) * size / 2) * 0.6)
    return picture


def joystick_base(size=196):
    x, y = grid(size, size)
    picture = canvas(size, size)
    away = np.hypot(x - size / 2, y - size / 2)
    radius = size * 0.46
    cover(picture, INK_DEEP, inside(away - radius) * mix(0.20, 0.55, smooth(0.3, 1, away / radius)))
    cover(picture, GOLD, line_at(away - radius, 2.2) * 0.9)
    cover(picture, MIST, line_at(away - radius * 0.62, 1.0) * 0.4)

    def tips(pen):
        for turn in range(4):
            s, c = math.sin(turn * math.pi / 2), math.cos(turn * math.pi / 2)
            pen.poly(*((px * c - py * s, px * s + py * c) for px, py in ((0, -0.86), (0.1, -0.74), (-0.1, -0.74))))

    pen = Pen(size, size)
    tips(pen)
    cover(picture, GOLD_LIGHT, pen.mask() * 0.85)
    return picture


def joystick_knob(size=96):
    knob = emblem(size, size, [('night', lambda pen: pen.disc(0, 0, 0.92)),
                               ('gold', lambda pen: pen.ring(0, 0, 0.92, 0.1)),
                               ('jade', lambda pen: pen.disc(0, 0, 0.3))], 0.04)
    knob[..., 3] *= 0.92
    return knob


def sky_panel(width, height, top, bottom, seed=4):
    """A picture of mist for wide cards."""
    x, y = grid(width, height)
    picture = canvas(width, height)
    cover(picture, mix(top, bottom, np.clip(y / height, 0, 1)[..., None]), np.ones(x.shape))
    cover(picture, MIST,
          smooth(0.45, 0.75, noise(width, height, height / 2.5, seed, 5, 0.5, 3.5)) * 0.28 * smooth(0, height, y))
    edge = rounded(x, y, width, height, 6, 1)
    picture[..., 3] *= inside(edge)
    cover(picture, GOLD_DEEP * 1.3, line_at(edge, 1.6))
    return picture


def drifting_mist(width, height):
    """A strip of mist that fades out at both ends, so that strips can follow one another."""
    x, y = grid(width, height)
    picture = canvas(width, height)
    wisps = smooth(0.4, 0.8, noise(width, height, height / 3, 6, 5, 0.5, 4))
    edges = smooth(0, 120, np.minimum(x, width - x)) * np.sin(y / height * np.pi)
    cover(picture, mix(MIST, JADE, 0.3), wisps * edges * 0.55)
    return picture


def bubble_card(width, height):
    """The broad card behind what somebody says: open to one side."""
    x, y = grid(width, height)
    picture = canvas(width, height)
    cover(picture, mix(INK_SOFT, INK_DEEP, np.clip(y / height, 0, 1)[..., None]), smooth(width, width * 0.55, x) * 0.92)
    for edge in (2.5, height - 2.5):
        cover(picture, GOLD, np.clip(1.3 - np.abs(y - edge), 0, 1) * smooth(width, width * 0.4, x))
    return picture


def arrow_mark(size):
    """A round mark with one tip to the right: it points to what is off the screen."""
    return emblem(size, size, [('cinnabar', lambda pen:
                                (pen.disc(-0.14, 0, 0.68), pen.poly((0.98, 0), (0.3, -0.5), (0.3, 0.5)))),
                               ('ink', lambda pen: pen.disc(-0.14, 0, 0.5))], 0.02)


def digits(first, tone, width=22, height=28):
    """Ten digits as icons from an id on."""
    return {first + number: emblem(width, height, symbols.digit(str(number), tone), 0) for number in range(10)}


def stamp(letters, tone='cinnabar', width=150, height=84):
    """A seal pressed a little askew."""
    pen = Pen(width, height)
    pen.box(-1.5, -0.62, 1.5, 0.62, 0.14)
    pen.box(-1.38, -0.5, 1.38, 0.5, 0.08, ink=0)
    pen.text(letters, 0, 0, 0.86, SERIF)
    pen.turn(-10)
    picture = canvas(width, height)
    worn = smooth(0.25, 0.42, noise(width, height, 9, 21, 3))
    cover(picture, INK_DEEP, blur(pen.mask(), 1.6) * 0.5)
    cover(picture, TONES[tone][1], pen.mask() * (0.45 + 0.55 * worn))
    return picture


def stripe_plate(width, height, tone):
    """A row that shines at its left end and fades to the right."""
    dark, plain, light = TONES[tone]
    x, y = grid(width, height)
    picture = canvas(width, height)
    edge = rounded(x, y, width, height, 6, 1)
    cover(picture, mix(mix(plain, dark, 0.45), INK, smooth(0, width * 0.75, x)[..., None]), inside(edge) * 0.92)
    cover(picture, light, smooth(height * 0.4, 2, y) * smooth(width * 0.6, 0, x) * inside(edge) * 0.25)
    cover(picture, mix(light, SLATE, smooth(0, width, x)[..., None]), line_at(edge, 1.2) * 0.8)
    return picture


def selected_row(width, height):
    x, y = grid(width, height)
    picture = canvas(width, height)
    edge = rounded(x, y, width, height, 10, 4)
    cover(picture, GOLD_LIGHT, np.exp(-np.abs(edge) / 4) * 0.7)
    cover(picture, MOON, line_at(edge, 1.8))
    return picture


def entry(layers, width=320, height=52):
    """A field to write in, with a picture at its left end."""
    x, y = grid(width, height)
    picture = canvas(width, height)
    edge = rounded(x, y, width, height, 8, 1.5)
    cover(picture, mix(INK_DEEP * 0.7, INK, np.clip(y / height, 0, 1)[..., None]), inside(edge) * 0.9)
    cover(picture, GOLD, line_at(edge, 1.4) * 0.9)
    cover(picture, GOLD, np.clip(1 - np.abs(x - height), 0, 1) * (np.abs(y - height / 2) < height * 0.3) * 0.5)
    return place(picture, thing(layers, height - 16), 8, 8)


def strike(width, height):
    """A stroke of red ink through what no longer holds."""
    x, y = grid(width, height)
    picture = canvas(width, height)
    line = height * (0.72 - 0.44 * x / width)
    cover(picture, CINNABAR, np.clip(1.8 - np.abs(y - line), 0, 1) * smooth(0, 10, x) * smooth(width, width - 10, x))
    return picture


def light_frame(size, strength=1.0):
    """White light around a square, to be tinted."""
    x, y = grid(size, size)
    picture = canvas(size, size)
    edge = rounded(x, y, size, size, size * 0.12, size * 0.09)
    picture[..., :3] = 1
    picture[..., 3] = np.clip(
        np.exp(-np.abs(edge) / (size * 0.035)) * 0.9 + np.exp(np.minimum(edge, 0) /
                                                              (size * 0.10)) * inside(edge) * 0.35, 0, 1) * strength
    return picture


def glow_ring(size):
    x, y = grid(size, size)
    picture = canvas(size, size)
    away = np.hypot(x - size / 2, y - size / 2) - size * 0.41
    cover(picture, GOLD_LIGHT, np.exp(-np.abs(away) / (size * 0.04)) * 0.8)
    cover(picture, MOON, line_at(away, 2))
    return picture


def glow_plate(width, height, tone=GOLD):
    """Light that lies behind something wide."""
    x, y = grid(width, height)
    picture = canvas(width, height)
    across, down = (x / width - 0.5) * 2, (y / height - 0.5) * 2
    picture[..., :3] = mix(MOON, tone, smooth(0, 0.8, np.hypot(across, down))[..., None])
    picture[..., 3] = np.clip(np.exp(-(across / 0.45)**2 - (down / 0.4)**2) * 0.75 - 0.004, 0, 1)
    return picture


def spinner(size):
    """An ink brush stroke that runs round."""
    x, y = grid(size, size)
    dx, dy = x - size / 2, y - size / 2
    turn = (np.arctan2(dy, dx) / (2 * np.pi)) % 1.0
    width = size * (0.015 + 0.075 * turn)
    ring = inside(np.abs(np.hypot(dx, dy) - size * 0.36) - width)
    picture = canvas(size, size)
    cover(picture, mix(JADE, GOLD_LIGHT, turn[..., None]), ring * smooth(0.0, 0.5, turn))
    return picture


def dark_card(width, height, letters=None):
    x, y = grid(width, height)
    picture = canvas(width, height)
    edge = rounded(x, y, width, height, 8, 1.5)
    cover(picture, mix(INK_SOFT, INK_DEEP, np.clip(y / height, 0, 1)[..., None]), inside(edge) * 0.9)
    cover(picture, GOLD_DEEP * 1.4, line_at(edge, 1.3))
    cover(picture, SLATE, line_at(rounded(x, y, width, height, 6, 6), 1) * 0.35)
    return engrave(picture, letters, 'dim_gold', min(0.6, 1.5 * width / height / len(letters))) if letters else picture


def scene_card(width, height, kind):
    """A small landscape: moon, mist and hills."""
    x, y = grid(width, height)
    picture = canvas(width, height)
    sky = ((INK, SLATE), (INK, JADE_DEEP * 1.4), (INK, CINNABAR * 0.45))[kind % 3]
    cover(picture, mix(*sky, np.clip(y / height, 0, 1)[..., None]), np.ones(x.shape))
    away = np.hypot(x - width * (0.28 + 0.2 * kind), y - height * 0.36) - height * 0.17
    cover(picture, MOON, np.exp(-np.maximum(away, 0) / (height * 0.1)) * 0.35)
    cover(picture, MOON, inside(away))
    for step, (level, tone) in enumerate(((0.62, 0.35), (0.78, 0.65))):
        line = height * (level - 0.34 * (np.maximum(ridge(width, width / 2.2, 31 * kind + step + 5), 0.1) - 0.4))
        cover(picture, mix(MIST * 0.6, INK_DEEP, tone), inside(line[None, :] - y))
        cover(picture, MIST, np.exp(-((y - height * (level + 0.1)) / (height * 0.07))**2) * 0.25)
    edge = rounded(x, y, width, height, 7, 1)
    picture[..., 3] *= inside(edge)
    cover(picture, GOLD, line_at(edge, 1.6))
    return picture


def half_plate(width, height):
    """A plate that begins sharply at its left and fades to the right."""
    return title_plate(width * 2, height)[:, width:]


def half_frame(width, height):
    """The right half of a great frame; its mirror picture makes it whole."""
    x, y = grid(width, height)
    picture = canvas(width, height)
    edge = rounded(x + width, y, width * 2, height, 12, 3)
    cover(picture, INK, inside(edge) * 0.82)
    cover(picture, mix(GOLD_LIGHT, GOLD_DEEP, np.clip(y / height, 0, 1)[..., None]), line_at(edge, 2))
    cover(picture, GOLD, line_at(rounded(x + width, y, width * 2, height, 8, 9), 1) * 0.5)
    return picture


def card_back(tone):
    picture = plate(150, 200, tone, radius=12, gloss=0.3)
    circle = magic_circle(120, 'gold')
    return place(picture, circle, 15, 40)


def card_face():
    return plate(150, 200, 'paper', radius=12, gloss=0.2)


def edge_line(width, height):
    x, _ = grid(width, height)
    picture = canvas(width, height)
    cover(picture, GOLD, np.clip(1.2 - np.abs(x - 2), 0, 1))
    cover(picture, GOLD_DEEP, np.clip(1.0 - np.abs(x - 6), 0, 1) * 0.7)
    return picture


def skill_tile(layers, ground, size=90):
    """A square tile in a colour, with a picture in its light."""
    dark, plain, light = TONES[ground]
    x, y = grid(size, size)
    picture = canvas(size, size)
    edge = rounded(x, y, size, size, size * 0.16, 2)
    away = np.hypot(x - size * 0.5, y - size * 0.45) / size
    swirl = noise(size, size, size / 3, 12, 4)
    cover(
        picture,
        mix(mix(plain, light, 0.2), dark * 0.5,
            np.clip(smooth(0.0, 0.66, away) + (swirl - 0.5) * 0.6, 0, 1)[..., None]), inside(edge))
    cover(picture, INK_DEEP, line_at(edge, 4) * 0.9)
    cover(picture, mix(GOLD_LIGHT, GOLD_DEEP, np.clip(y / size, 0, 1)[..., None]), line_at(edge, 1.8))
    side = round(size * 0.68)
    return place(picture, thing(layers, side, margin=0.04), (size - side) // 2, (size - side) // 2)


def burst(size, time):
    """One moment of a ring of light that opens: time runs from 0 to 1."""
    x, y = grid(size, size)
    away = np.hypot(x - size / 2, y - size / 2) / (size / 2)
    angle = np.arctan2(y - size / 2, x - size / 2)
    beams = 0.6 + 0.4 * np.cos(angle * 14 + 3 * time)
    radius = 0.15 + 0.72 * time**0.6
    picture = canvas(size, size)
    picture[..., :3] = mix(MOON, GOLD, min(1.0, time * 1.2))
    picture[..., 3] = np.clip(
        np.exp(-((away - radius) / 0.10)**2) * beams * (1 - time)**0.7 + np.exp(-(away / 0.3)**2) * (1 - time)**2, 0, 1)
    return picture


def mood(kind, size=56):
    """A round face; eyes and mouth tell the mood."""
    tone = ('gold', 'gold', 'rose', 'water', 'cinnabar', 'gold', 'leaf', 'violet')[kind % 8]
    eyes = kind // 4

    def face(pen):
        for side in (-1, 1):
            x = 0.34 * side
            if eyes == 0:
                pen.disc(x, -0.16, 0.12)
            elif eyes == 1:
                pen.curve(0.09, (x - 0.16, -0.1), (x, -0.28), (x + 0.16, -0.1))
            elif eyes == 2:
                pen.line(0.09, (x - 0.15, -0.16 - 0.1 * side), (x + 0.15, -0.16 + 0.1 * side))
            else:
                pen.line(0.08, (x - 0.12, -0.28), (x + 0.12, -0.04))
                pen.line(0.08, (x - 0.12, -0.04), (x + 0.12, -0.28))
        bow = (0.22, -0.18, 0.0, 0.3)[kind % 4]
        if bow == 0.3:
            pen.disc(0, 0.36, 0.2)
        else:
            pen.curve(0.09, (-0.36, 0.34), (0, 0.34 + bow), (0.36, 0.34))

    return emblem(size, size, [(tone, lambda pen: pen.disc(0, 0, 0.95)), ('ink', face)], 0.04)


def running_light(width, height, time, margin=3, tail=0.34):
    """One moment of a light that runs round an edge; time from 0 to 1 is one round."""
    x, y = grid(width, height)
    picture = canvas(width, height)
    wide, high = width - 2 * margin, height - 2 * margin
    edge = rounded(x, y, width, height, min(wide, high) * 0.18, margin)
    # How far along the edge the nearest point of it lies, from the upper left corner clockwise.
    across, down = np.clip((x - margin) / wide, 0, 1), np.clip((y - margin) / high, 0, 1)
    sides = np.stack([down * high, (1 - across) * wide, (1 - down) * high, across * wide])
    round_ = 2 * (wide + high)
    along = np.choose(
        sides.argmin(axis=0),
        [across * wide, wide + down * high, wide + high + (1 - across) * wide, 2 * wide + high +
         (1 - down) * high]) / round_
    light = np.zeros(x.shape)
    for start in (0.0, 0.5):
        behind = (time + start - along) % 1.0
        light = np.maximum(light, np.clip(1 - behind / tail, 0, 1)**1.6 * smooth(0, 0.035, behind))
    cover(picture, mix(GOLD, MOON, light[..., None]),
          np.clip(light * np.exp(-np.abs(edge) / 2.6) * 1.2 + 0.22 * line_at(edge, 1.4), 0, 1))
    return picture


def wheel(size, time):
    """One moment of twelve beads of light that chase each other."""
    x, y = grid(size, size)
    picture = canvas(size, size)
    for bead in range(12):
        angle = 2 * math.pi * bead / 12
        near = np.hypot(x - size * (0.5 + 0.36 * math.sin(angle)), y - size * (0.5 - 0.36 * math.cos(angle)))
        strength = ((bead / 12 - time) % 1.0)**1.5
        cover(picture, mix(JADE, GOLD_LIGHT, strength),
              inside(near - size * (0.02 + 0.035 * strength)) * (0.25 + 0.75 * strength))
    return picture
