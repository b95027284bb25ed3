"""Pictures of the interface that aren't frames: plates, banners, cells, bars, buttons and marks."""
import math

import numpy as np

import symbols
from frames import inside, line_at, rounded
from paint import canvas, cover, grid, mix, noise, ridge, smooth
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


def rim(size=88, tone='gold', lift=0.06):
    """A medallion's metal ring, as high as one with a name has it."""
    return emblem(size, size, [(tone, lambda pen: pen.ring(0, -2 * lift, 0.87, 0.11))], 0)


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
    place(picture, rim(size, tone, lift / size), 0, 0)
    side = round(size * 0.62)
    place(picture, emblem(side, side, layers, 0.04), (size - side) // 2, round((size - side) / 2 - lift))
    if caption:
        engrave(picture, caption, 'paper', 0.44, 0, 0.74)
    return picture


def without_rim(layers, caption, size=88):
    """What lies in a medallion's rim, clear of the dot that the game draws over the rim alone."""
    x, y = grid(size, size)
    picture = canvas(size, size)
    cover(picture, INK_DEEP, smooth(0.4, 0.14, np.hypot(x - size / 2, y - size * 0.44) / size) * 0.95)
    side = round(size * 0.56)
    place(picture, emblem(side, side, layers, 0.04), (size - side) // 2 - 2, round(size * 0.46 - side / 2))
    return engrave(picture, caption, 'paper', 0.44, 0, 0.74)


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


def title_plate(width=360, height=56, tone=INK_DEEP, line=GOLD, beads=True, glow=0):
    """A dark plate that fades out to both sides, between gold threads, perhaps with a jade bead at each end.

    A glow from below lets titles read well whose letters grow dark towards their feet.
    """
    x, y = grid(width, height)
    picture = canvas(width, height)
    reach = 1 - np.abs(x - width / 2) / (width / 2)
    inner = np.abs(y - height / 2) < height / 2 - 5
    cover(picture, tone, smooth(0, 0.45, reach) * 0.88 * inner)
    cover(picture, GOLD, smooth(0.15, 0.8, reach) * smooth(0.4, 1, y / height) * inner * glow)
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


def cloud_pair(width, height, tone='gold'):
    """Two clouds that part in the middle, for places where one would look lost."""
    half = cloud_ornament(width // 2, height, tone)
    return np.concatenate([half[:, ::-1], half], axis=1)


def divider(width=320, height=12, tone=GOLD):
    x, y = grid(width, height)
    picture = canvas(width, height)
    reach = 1 - np.abs(x - width / 2) / (width / 2)
    cover(picture, tone, smooth(0, 0.7, reach) * np.clip(1.2 - np.abs(y - height / 2), 0, 1))
    cover(picture, GOLD_LIGHT, inside(np.abs(x - width / 2) + np.abs(y - height / 2) - height * 0.42))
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


def red_dot(size=28, letter=None):
    return emblem(size, size, [('cinnabar', lambda pen: pen.disc(0, 0, 0.92))] +
                  ([('white', lambda pen: pen.text(letter, 0, 0, 1.3, SANS))] if letter else []), 0.04)


def drifting_mist(width, height):
    """A strip of mist that fades out at both ends, so that strips can follow one another."""
    x, y = grid(width, height)
    picture = canvas(width, height)
    wisps = smooth(0.4, 0.8, noise(width, height, height / 3, 6, 5, 0.5, 4))
    edges = smooth(0, 120, np.minimum(x, width - x)) * np.sin(y / height * np.pi)
    cover(picture, mix(MIST, JADE, 0.3), wisps * edges * 0.55)
    return picture


def digits(first, tone, width=22, height=28):
    """Ten digits as icons from an id on."""
    return {first + number: emblem(width, height, symbols.digit(str(number), tone), 0) for number in range(10)}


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


def entry(layers, width=320, height=52):
    """A field to write in, with a picture at its left end."""
    x, y = grid(width, height)
    picture = canvas(width, height)
    edge = rounded(x, y, width, height, 8, 1.5)
    cover(picture, mix(INK_DEEP * 0.7, INK, np.clip(y / height, 0, 1)[..., None]), inside(edge) * 0.9)
    cover(picture, GOLD, line_at(edge, 1.4) * 0.9)
    cover(picture, GOLD, np.clip(1 - np.abs(x - height), 0, 1) * (np.abs(y - height / 2) < height * 0.3) * 0.5)
    return place(picture, thing(layers, height - 16), 8, 8)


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


def joystick_base(size=196):
    """A dark glass with a gold thread, and four marks that point outward."""
    x, y = grid(size, size)
    dx, dy = np.abs(x - size / 2), np.abs(y - size / 2)
    away = np.hypot(dx, dy)
    picture = canvas(size, size)
    cover(picture, INK_DEEP, inside(away - size * 0.46) * (0.2 + 0.3 * smooth(0, size * 0.46, away)))
    cover(picture, GOLD, line_at(away - size * 0.46, 2) * 0.7 + line_at(away - size * 0.435, 1) * 0.25)
    along, across = np.maximum(dx, dy), np.minimum(dx, dy)
    cover(picture, GOLD_LIGHT, inside(along + across - size * 0.4) * inside(size * 0.35 - along) * 0.6)
    return picture


def spotlight(size=256):
    """Night, with a hole to see through."""
    x, y = grid(size, size)
    picture = canvas(size, size)
    picture[..., 3] = smooth(0.25, 0.49, np.hypot(x / size - 0.5, y / size - 0.5))
    return picture


def dark_card(width, height):
    x, y = grid(width, height)
    picture = canvas(width, height)
    edge = rounded(x, y, width, height, 8, 1.5)
    cover(picture, mix(INK_SOFT, INK_DEEP, np.clip(y / height, 0, 1)[..., None]), inside(edge) * 0.9)
    cover(picture, GOLD_DEEP * 1.4, line_at(edge, 1.3))
    cover(picture, SLATE, line_at(rounded(x, y, width, height, 6, 6), 1) * 0.35)
    return picture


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
    rim = np.minimum(np.minimum(x, width - x), np.minimum(y, height - y))
    cover(picture, mix(GOLD, MOON, light[..., None]),
          np.clip(light * np.exp(-np.abs(edge) / 2.6) * 1.2 + 0.22 * line_at(edge, 1.4), 0, 1) * smooth(0, margin, rim))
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
