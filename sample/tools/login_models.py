"""What stands before the moon at the login: the name of the game, and lanterns that rise from the valleys.

Both are flat pictures that the game shows from the side: y up, z to the right.
"""
import math

import numpy as np
from PIL import Image, ImageDraw, ImageFont

from modelfile import ALPHA, Animation, Element, Joint, Material, Mesh, Model, Pose
from paint import blur, canvas, cover, grid, mix, noise, smooth, to_image
from palette import CINNABAR, GOLD, INK_DEEP, JADE_DEEP, MOON, TONES
from particles import sparkle
from sculpt import STEPS, step_to_texcoord
from title import BRUSH, TITLE

SHOWN, HIDDEN = 0xFFFFFFFF, 0x00FFFFFF


def card(name, joint, centre, size, cell):
    """An upright picture: the part `cell` of the texture, in steps from its left, top, right and bottom edge."""
    (y, z), half = centre, size / 2
    left, top, right, bottom = step_to_texcoord(cell)
    positions = np.array([(0, y + half, z - half), (0, y + half, z + half), (0, y - half, z + half), (0, y - half, z - half)])
    texcoords = np.array([(left, top), (right, top), (right, bottom), (left, bottom)])
    faces = np.array([(0, 1, 2), (0, 2, 3)])
    return Mesh(name, positions, np.tile((1.0, 0, 0), (4, 1)), np.full(4, joint), texcoords, faces, faces)


def flat_model(texture, cards, places, animation, colours):
    """A card a joint, each with a colour that follows the animation."""
    names = [f'{texture}{i}' for i in range(len(cards))]
    return Model(
        materials=[Material(texture, texture, ALPHA, two_sided=True)],
        meshes=[card(name, i, places[i], size, cell) for i, (name, (size, cell)) in enumerate(zip(names, cards))],
        groups={texture: [Element(name, texture, colour=i) for i, name in enumerate(names)]},
        joints=[Joint(name, -1, (0, *place)) for name, place in zip(names, places)],
        animations=[animation],
        colours=[(name, 1, steps) for name, steps in zip(names, colours)],
        boxes=[((-1, -2, -2), (1, 2, 2)), ((-1, -2, -2), (1, 2, 2))])


# The name: four letters and a seal, each on a field of the texture: place, size, field, when it comes. A unit is 100
# of the title picture's.

FIELDS = [(column, row, column + 41, row + 63) for row in (0, 64) for column in (0, 43, 86)]
STROKES = [((1.58, 0), 1.2, 100), ((0.66, 0), 1.2, 450), ((-0.27, 0), 1.2, 800), ((-1.21, 0), 1.2, 1150),
           ((-1.07, 0.93), 0.4, 1600)]


def paint_letter(letter, size, font_size):
    font = ImageFont.truetype(BRUSH, font_size)
    left, top, right, bottom = font.getbbox(letter)
    ink = Image.new('L', (size, size))
    ImageDraw.Draw(ink).text(((size - left - right) / 2, (size - top - bottom) / 2), letter, font=font, fill=255)
    return np.asarray(ink) / 255


def paint_ink(letter, size=256):
    mask = paint_letter(letter, size, round(113 * size / 120))
    picture = canvas(size, size)
    cover(picture, JADE_DEEP, blur(mask, 13) * 0.30)
    cover(picture, INK_DEEP * 0.8, mask * (0.90 + 0.10 * smooth(0.35, 0.6, noise(size, size, 20, 91, 3))))
    return picture


def paint_seal(size=256):
    seal = Image.new('L', (size, size))
    margin = size * 0.12
    ImageDraw.Draw(seal).rounded_rectangle((margin, margin, size - margin, size - margin), size * 0.1, fill=255)
    mask = np.asarray(seal) / 255 * (1 - paint_letter('月', size, round(size * 0.66)))
    picture = canvas(size, size)
    cover(picture, CINNABAR, mask * (0.55 + 0.45 * smooth(0.28, 0.40, noise(size, size, 60, 17, 3))))
    return picture


def paint_name(size=512):
    """All fields; what lies between them repeats their edges."""
    sheet = Image.new('RGBA', (size, size))
    for field, picture in zip(FIELDS, [*map(paint_ink, TITLE), paint_seal()]):
        left, top, right, bottom = (round(edge * size) for edge in step_to_texcoord(field))
        sheet.paste(to_image(picture).resize((right - left, bottom - top), Image.LANCZOS), (left, top))
    return np.asarray(sheet) / 255


def written(start, end, large=1.35):
    """Comes down on the paper between two times: (time, size) and (time, colour)."""
    return [(0, large), (start, large), (end, 1), (2400, 1)], [(0, HIDDEN), (start, HIDDEN), (end, SHOWN), (2400, SHOWN)]


def build_name():
    """The model and its pictures by name."""
    places, sizes, starts = zip(*STROKES)
    strokes = [written(start, start + 350) for start in starts]
    tracks = [[Pose(time, (0, *place), scale=(size, size, size)) for time, size in steps]
              for place, (steps, _) in zip(places, strokes)]
    model = flat_model('name', list(zip(sizes, FIELDS)), places, Animation('write', 2400, tracks, {'write': 0}),
                       [colours for _, colours in strokes])
    return model, {'name': paint_name()}


# Sky lanterns: size, place from left to right, when in the round each begins, how far it sways.

ROUND = 24000
LANTERNS = [(0.20, -0.74, 0.00, 0.05), (0.13, -0.52, 0.42, 0.07), (0.26, 0.70, 0.20, 0.06), (0.15, 0.50, 0.66, 0.05),
            (0.11, -0.86, 0.72, 0.08), (0.12, 0.88, 0.90, 0.04)]
LOW, HIGH = -0.72, 1.06


def paint_lantern(size=128):
    """Paper lit from within, a flame in its open foot, and the air that glows around it."""
    x, y = grid(size, size)
    x, y = x / size * 2 - 1, y / size * 2 - 1
    picture = canvas(size, size)
    cover(picture, TONES['ember'][1], np.exp(-(np.hypot(x, y * 0.9) / 0.52)**2) * 0.42)
    side = 0.36 - 0.10 * smooth(-0.1, 0.62, y) - 0.16 * smooth(-0.36, -0.66, y)
    body = smooth(0.03, -0.03, np.abs(x) - side) * smooth(0.03, -0.03, np.abs(y + 0.02) - 0.60)
    light = np.exp(-(np.hypot(x * 1.4, y - 0.46) / 0.44)**2)
    cover(picture, mix(mix(CINNABAR, TONES['ember'][1], 0.45), TONES['ember'][2], light[..., None]), body)
    rib = np.exp(-(np.abs(np.abs(x) - side * 0.45) / 0.018)**2)
    cover(picture, CINNABAR * 0.8, body * rib * 0.35)
    cover(picture, MOON, np.exp(-(np.hypot(x * 1.5, y - 0.50) / 0.13)**2) * body)
    cover(picture, GOLD * 0.6, body * smooth(0.03, 0.0, np.abs(y - 0.56)) * 0.8)
    return picture


def build_lanterns(steps=24):
    """The model and its pictures by name."""
    tracks, colours = [], []
    for size, across, phase, sway in LANTERNS:
        times = sorted({*(round(ROUND * step / steps) for step in range(steps + 1)), round(ROUND * phase),
                        round(ROUND * phase) + 1})
        poses, glow = [], []
        for time in times:
            way = (time / ROUND - phase - 1 / ROUND) % 1
            height = LOW + (HIGH - LOW) * way
            poses.append(Pose(time, (0, height, across + sway * math.sin(way * 4 * math.pi + across * 9))))
            glow.append((time, round(255 * min(1, way * 9, (1 - way) * 7)) << 24 | 0xFFFFFF))
        tracks.append(poses)
        colours.append(glow)
    places = [(0, across) for _, across, _, _ in LANTERNS]
    model = flat_model('lantern', [(size, (0, 0, STEPS, STEPS)) for size, *_ in LANTERNS], places,
                       Animation('rise', ROUND, tracks, {'rise': 0}), colours)
    return model, {'lantern': paint_lantern()}


# Glints around the button that enters the game: place, and when in the round each is brightest.

GLINTS = [((0.24, -0.78), 400), ((-0.22, 0.72), 1000), ((0.26, 0.40), 1600), ((-0.24, -0.35), 2000)]


def build_glints():
    """The model and its pictures by name."""
    places = [place for place, _ in GLINTS]
    tracks = [[Pose(time, (0, *place)) for time in (0, 2400)] for place in places]
    colours = [sorted({0: HIDDEN, peak - 400: HIDDEN, peak: SHOWN, peak + 400: HIDDEN, 2400: HIDDEN}.items())
               for _, peak in GLINTS]
    model = flat_model('glint', [(0.4, (0, 0, STEPS, STEPS))] * len(GLINTS), places,
                       Animation('shine', 2400, tracks, {'shine': 0}), colours)
    return model, {'glint': sparkle()}
