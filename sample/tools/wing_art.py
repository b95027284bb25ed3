"""What the pages of wings and the horcrux draw, and the horcrux itself."""
import math

import numpy as np

import parts as P
import symbols as S
from frames import inside, rounded
from modelfile import Element, Material, Model
from paint import canvas, cover, grid, mix, smooth
from palette import GOLD, GOLD_LIGHT, INK, INK_DEEP, JADE_DEEP, MIST, MOON, PAPER, TONES
from rig import Skeleton
from sculpt import Grid, bake, build_meshes, turned

WINGS = ('silver', 'ember', 'jade', 'gold', 'water', 'violet', 'rose', 'ink')


def shards():
    """Ice."""
    shard = lambda x, y, size: S.draw('poly', (x, y - size), (x + size * 0.32, y), (x, y + size * 0.8), (x - size * 0.32, y))
    return [('water', shard(-0.48, 0.2, 0.7)), ('water', shard(0.5, 0.28, 0.62)), ('silver', shard(0, -0.02, 0.96))]


def venom():
    return [*S.drop('violet'), ('leaf', S.steps(S.draw('disc', -0.12, 0.38, 0.2), S.draw('disc', 0.24, 0.1, 0.12)))]


def feather():
    quill = S.draw('line', 0.09, (0.5, -0.62), (-0.1, 0.2), (-0.62, 0.94))
    return [('silver', S.draw('blob', (0.86, -0.98), (0.82, -0.2), (0.1, 0.56), (-0.46, 0.62), (-0.36, 0.02), (0.1, -0.62))), ('gold', quill)]


def icons():
    """The wings from 0 on, the materials of the horcrux and of wings from 20, the advances from 30."""
    materials = (S.flame(), shards(), venom(), S.bolt('gold'), feather())
    advances = (S.star('silver'), S.moon('gold'), S.cloud('silver'), S.lantern('ember'))
    return {
        **{k: P.thing(S.wing(tone), 80) for k, tone in enumerate(WINGS)},
        **{20 + k: P.thing(layers, 80) for k, layers in enumerate(materials)},
        **{30 + k: P.medallion(layers, 88) for k, layers in enumerate(advances)},
    }


def common():
    """The ground of a wide row."""
    return {202: P.stripe_plate(760, 120, 'night')}


def slot():
    """A window to the moon, before which even a dark wing is seen."""
    picture, moon = P.cell(size=160), P.light_spot(150, MIST, 0.8)
    moon[..., 3] *= 0.75
    return {21: P.place(picture, moon, 5, 5)}


def in_qualities():
    """A place to go to, and the title above such places."""
    return {109: P.plate(320, 64, 'night', 'dim_gold'), 135: P.title_plate(300, 44)}


def marks():
    """The wing that is worn, and the ribbon below a new one."""
    return {0: P.plate(62, 26, 'mid_jade', letters='穿戴', text_height=1.15), 3: P.title_plate(440, 60)}


def moonlight(width, height):
    """A moon behind whoever stands before it."""
    x, y = grid(width, height)
    picture = canvas(width, height)
    away = np.hypot(x - width / 2, y - height * 0.44) / (width * 0.42)
    fade = smooth(1.14, 0.94, away)  # before the edges of the picture
    cover(picture, mix(JADE_DEEP, INK_DEEP, smooth(0.4, 1.5, away)[..., None]), fade * 0.8)
    cover(picture, MOON, 0.16 * smooth(1.0, 0.97, away) + 0.10 * fade)
    return picture


def scroll(width, height):
    """Unrolled paper between two rods."""
    x, y = grid(width, height)
    picture = canvas(width, height)
    cover(picture, mix(PAPER, PAPER * 0.82, smooth(0.7, 1.4, np.hypot(x / width * 2 - 1, y / height * 2 - 1))[..., None]),
          (np.abs(x - width / 2) < width / 2 - 14) * (np.abs(y - height / 2) < height / 2 - 12) * 1.0)
    cover(picture, INK, inside(rounded(x - 346, y - 44, 342, 312, 10, 1)) * 0.94)  # for numbers
    rod = P.plate(24, height, 'wood', 'gold')
    for left in (0, width - 24):
        P.place(picture, rod, left, 0)
    return picture


def pictures():
    return {'bj_9.png': moonlight(400, 440), 'bj_3.png': scroll(720, 440)}


# The horcrux: a stone with a sign of light, which turns in the air.

LEVELS = 4  # the table chooses among so many looks; here they are all the same


def build_horcrux():
    def paint(spot):
        dark, plain, light = TONES['violet']
        facet = 0.5 + 0.5 * np.sin(spot.s * 12 * math.pi)
        tone = mix(mix(dark, plain, facet[..., None]), light, smooth(0.45, 0.0, np.abs(spot.y - 1))[..., None] * 0.35)
        across = np.abs(spot.s * 2 % 1 - 0.5)
        sign = np.maximum(smooth(0.035, 0.02, across), smooth(0.035, 0.02, np.abs(np.abs(spot.y - 1) - across * 2.2 - 0.08)))
        tone = mix(tone, GOLD_LIGHT, (sign * smooth(0.5, 0.4, np.abs(spot.y - 1)))[..., None])
        return mix(tone, GOLD, smooth(0.03, 0.02, np.abs(np.abs(spot.y - 1) - 0.56))[..., None])

    outline = [(1.9, 0.0, 0.0), (1.56, 0.34, 0.34), (1.5, 0.36, 0.36), (1.0, 0.46, 0.46), (0.5, 0.36, 0.36),
             (0.44, 0.34, 0.34), (0.1, 0.0, 0.0)]
    body = [Grid('stone', turned(6, outline), 0, paint, (120, 120), glows=True)]
    body[0].light = np.ones(body[0].points.shape[:2])
    stone = bake(body, 256, None)
    stone[(stone[..., :3] == 1).all(axis=2), :3] = TONES['violet'][0]  # what shows through the seam
    skeleton = Skeleton([('root', None, (0, 0, 0))])
    turning = skeleton.animate('turn', 6000, 24, lambda t: {'root': (0, 360 * t, 0), '': (0, 0.05 * math.sin(4 * math.pi * t), 0)},
                               {'s000': 0})
    model = Model(materials=[Material('stone', 'stone')], meshes=build_meshes(body),
                  groups={'stone': [Element('stone', 'stone')]}, levels=LEVELS, joints=skeleton.joints(),
                  animations=[turning], boxes=[((-0.5, 0, -0.5), (0.5, 2, 0.5))] * 2)
    return model, {'stone': stone}


ICONS = {0: common, 5: slot, 15: in_qualities, 36: marks, 72: icons}
