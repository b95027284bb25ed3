"""The traveller: straw hat, ink-blue coat, jade cloak, and a lantern on a stick. Others are he in other clothes."""
import math
from dataclasses import dataclass
from functools import partial

import numpy as np

from modelfile import ADD_ALPHA, FACING, Element, Material, Mesh, Model, Particles, Ribbon
from paint import canvas, colour, grid as pixels, mix, noise, smooth
from palette import CINNABAR, GOLD, GOLD_LIGHT, JADE, JADE_DEEP, JADE_LIGHT, PAPER, TONES
from sculpt import Grid, bake, build_meshes, lay_out, open_sky, ring, tube, turned
from shapes import Pen
from traveller_moves import ANIMATIONS, ATTACH, SKELETON

SKIN = colour('#f3cfae')
HAIR = colour('#1b1a22')
STRAW = colour('#d8b878')
LEATHER = colour('#5a3d2a')

NECK = np.array((0, 1.28, 0))
HEAD_SCALE = 1.17
LAMP = np.array(SKELETON.places['lantern']) - (0, 0.15, 0)
J = SKELETON.__getitem__  # the number of a joint


@dataclass
class Outfit:
    coat: np.ndarray
    coat_deep: np.ndarray
    cloak: np.ndarray
    cloak_deep: np.ndarray
    sash: np.ndarray
    sign: str       # on the cloak
    has_hat: bool

    @staticmethod
    def of(codes, sign, has_hat):
        return Outfit(*map(colour, codes.split()), sign, has_hat)


TRAVELLER = Outfit(colour('#2b4763'), colour('#1a2c42'), JADE, JADE_DEEP, CINNABAR, '月', True)


def lay(base, tone, mask):
    return mix(base, tone, np.clip(mask, 0, 1)[..., None])


def line(distance, width, soft=0.003):
    return smooth(width / 2 + soft, width / 2 - soft, np.abs(distance))


def weave(spot, seed, strength=0.12):
    height, width = spot.s.shape
    return 1 + strength * (noise(width, height, 9, seed, 3) - 0.5)[..., None]


def paint_coat(spot, outfit):
    tone = mix(outfit.coat, outfit.coat_deep, smooth(1.1, 0.45, spot.y)[..., None]) * weave(spot, 5)
    front = spot.z > 0
    # Left lapel over the right one, white linen below.
    over = (spot.x + 0.065 - (1.30 - spot.y) * 0.52) * 0.89
    under = (spot.x - 0.065 + (1.30 - spot.y) * 0.52) * 0.89
    chest = front & (spot.y > 0.95)
    tone = lay(tone, PAPER, chest & (over > 0) & (under < 0))
    tone = lay(tone, outfit.cloak_deep, chest * line(under + 0.012, 0.036) * (over > 0))
    tone = lay(tone, outfit.cloak, chest * line(over, 0.046))
    tone = lay(tone, GOLD_LIGHT, chest * (line(over - 0.023, 0.007) + line(over + 0.023, 0.007)))
    # Folds and the open edge of the skirt.
    skirt = smooth(0.90, 0.80, spot.y)
    tone = tone * (1 + 0.16 * skirt * np.sin(spot.s * 2 * np.pi * 14))[..., None]
    tone = lay(tone, GOLD, front * skirt * line(spot.x - 0.07 - (0.9 - spot.y) * 0.1, 0.010))
    wave = np.abs((spot.s * 28) % 1 - 0.5) * 2
    tone = lay(tone, outfit.cloak_deep, smooth(0.525, 0.515, spot.y))
    tone = lay(tone, GOLD_LIGHT, line(spot.y - 0.52, 0.008) + line(spot.y - 0.435, 0.008))
    tone = lay(tone, GOLD, line(spot.y - 0.462 - 0.030 * np.sqrt(1 - wave ** 2 * 0.98), 0.007))
    # Sash with a jade clasp and hanging ends.
    tone = lay(tone, outfit.sash, smooth(0.908, 0.914, spot.y) * smooth(0.972, 0.966, spot.y))
    tone = lay(tone, GOLD, line(spot.y - 0.915, 0.008) + line(spot.y - 0.965, 0.008))
    ends = front * smooth(0.62, 0.63, spot.y) * smooth(0.92, 0.91, spot.y)
    tone = lay(tone, outfit.sash, ends * (line(spot.x + 0.018, 0.026) + line(spot.x - 0.022, 0.022)))
    clasp = np.hypot(spot.x, (spot.y - 0.94) * 1.1)
    tone = lay(tone, GOLD_LIGHT, front * smooth(0.036, 0.032, clasp))
    return lay(tone, JADE_LIGHT, front * smooth(0.025, 0.021, clasp))


def paint_sleeve(spot, outfit):
    tone = mix(outfit.coat, outfit.coat_deep, smooth(0.2, 1, spot.t)[..., None]) * weave(spot, 6)
    tone = lay(tone, outfit.cloak_deep, smooth(0.70, 0.71, spot.t))
    tone = lay(tone, GOLD_LIGHT, line(spot.t - 0.70, 0.022, 0.006))
    return lay(tone, outfit.coat_deep * 0.4, smooth(0.87, 0.89, spot.t))


def paint_skin(spot):
    return SKIN * weave(spot, 7, 0.04)


def paint_leg(spot):
    """Grey trousers, white wraps, leather boots."""
    tone = colour('#6d7480') * weave(spot, 8)
    wraps = 0.86 + 0.14 * np.abs(((spot.y * 26 + spot.s) % 1) * 2 - 1)
    tone = np.where((spot.y < 0.40)[..., None], PAPER * 0.92 * wraps[..., None], tone)
    tone = lay(tone, CINNABAR, line(spot.y - 0.395, 0.014))
    return np.where((spot.y < 0.20)[..., None], paint_boot(spot), tone)


def paint_boot(spot):
    tone = LEATHER * weave(spot, 9, 0.3)
    tone = lay(tone, GOLD, line(spot.y - 0.193, 0.010))
    return lay(tone, LEATHER * 0.4, smooth(0.014, 0.010, spot.y))


def paint_hat(spot):
    """Woven straw: rings and ribs, a dark band at the edge, a jade button on top."""
    away = np.hypot(spot.x, spot.z)
    ribs = np.abs((spot.s * 36 + 0.5 * np.floor(away * 42)) % 1 * 2 - 1)
    rings = np.abs((away * 42) % 1 * 2 - 1)
    tone = STRAW * (0.74 + 0.18 * ribs + 0.14 * rings)[..., None] * weave(spot, 10, 0.3)
    tone = lay(tone, LEATHER, smooth(0.322, 0.327, away))
    tone = lay(tone, CINNABAR, line(away - 0.15, 0.014))
    return lay(tone, JADE, smooth(0.028, 0.024, away) * (spot.y > 1.65))


def paint_scarf(spot, outfit):
    folds = 0.86 + 0.2 * np.abs(np.sin(spot.t * 9 + spot.s * 12))
    return outfit.sash * 1.15 * folds[..., None] * weave(spot, 11)


def paint_scarf_end(spot, outfit):
    tone = paint_scarf(spot, outfit)
    return lay(tone, GOLD_LIGHT, line(spot.t - 0.86, 0.03, 0.01) + line(spot.t - 0.93, 0.02, 0.01))


def paint_cloak(spot, outfit):
    """Jade cloth; on its back the moon over waves, in gold."""
    tone = mix(outfit.cloak, outfit.cloak_deep, smooth(0.1, 0.9, spot.t)[..., None]) * weave(spot, 12)
    tone = tone * (1 + 0.12 * smooth(0.25, 0.6, spot.t) * np.sin(spot.s * 2 * np.pi * 8))[..., None]
    edge = np.minimum(np.minimum(spot.s, 1 - spot.s) * 0.55, 1 - spot.t)
    tone = lay(tone, GOLD, line(edge - 0.035, 0.014))
    height, width = spot.s.shape
    pen = Pen(width, height)
    pen.ring(0, 0.10, 0.46, 0.045, squeeze=0.9)
    pen.text(outfit.sign, 0, 0.10, 0.44)
    for side in (-1, 1):
        pen.curve(0.035, (0.62 * side, 0.62), (0.40 * side, 0.70), (0.20 * side, 0.62), (0.08 * side, 0.72),
                  (0, 0.70))
        pen.curve(0.030, (0.50 * side, 0.78), (0.32 * side, 0.84), (0.16 * side, 0.78), (0, 0.84))
    return lay(tone, GOLD_LIGHT, pen.mask())


def paint_face(closed):
    """Eyes open or closed, brows, mouth and hair, painted from the front."""
    def paint(spot):
        side, y, z = (NECK[i] + (axis - NECK[i]) / HEAD_SCALE for i, axis in enumerate((spot.x, spot.y, spot.z)))
        x, front = np.abs(side), smooth(-0.005, 0.02, z)
        tone = np.broadcast_to(SKIN, (*spot.x.shape, 3))
        tone = lay(tone, colour('#ee9f86'),
                   front * 0.42 * np.exp(-((x - 0.066) / 0.02) ** 2 - ((y - 1.378) / 0.012) ** 2))
        lid, aside = 1.418 - ((x - 0.046) / 0.030) ** 2 * 0.012, np.abs(x - 0.046)
        if closed:
            tone = lay(tone, HAIR, front * line(y - lid + 0.018, 0.0055, 0.002) * smooth(0.028, 0.024, aside))
        else:
            white = np.hypot((x - 0.046) / 0.025, (y - 1.405) / 0.0185)
            tone = lay(tone, colour('#fbf8f2'), front * smooth(1.05, 0.95, white))
            iris = np.hypot((x - 0.044) / 0.0145, (y - 1.404) / 0.0185)
            tone = lay(tone, colour('#2d5f58'), front * smooth(1.05, 0.9, iris))
            tone = lay(tone, HAIR, front * (smooth(0.55, 0.45, iris) + line(iris - 0.95, 0.14, 0.06)))
            shine = np.hypot(side - np.sign(side) * 0.044 - 0.005, y - 1.411)
            tone = lay(tone, np.ones(3), front * smooth(0.0050, 0.0034, shine))
            tone = lay(tone, HAIR, front * line(y - lid - 0.004, 0.0075, 0.002) * smooth(0.031, 0.027, aside))
        brow = y - 1.446 + ((x - 0.045) / 0.03) ** 2 * 0.006
        tone = lay(tone, HAIR, front * line(brow, 0.007, 0.002) * smooth(0.030, 0.025, aside))
        smile = line(y - 1.347 - x * x * 6, 0.0045, 0.002) * smooth(0.020, 0.016, x)
        tone = lay(tone, colour('#b4574a'), front * smile)
        tone = lay(tone, colour('#d99c7c'), front * 0.6 * np.exp(-(x / 0.009) ** 2 - ((y - 1.372) / 0.004) ** 2))
        strands = 0.9 + 0.5 * np.abs(np.sin(spot.s * 90 + y * 20))
        hair = np.maximum(smooth(0.012, -0.004, z - 0.25 * np.maximum(0, 1.36 - y)),
                          smooth(1.455, 1.470, y + 0.012 * np.sin(spot.s * 60) + 0.9 * np.maximum(0, x - 0.07)))
        lock = smooth(0.096, 0.102, x + 0.006 * np.sin(y * 80)) * (y > 1.34)
        return lay(tone, HAIR * strands[..., None], np.maximum(hair, lock))
    return paint


def paint_lantern(spot):
    """Lit paper between bronze caps, with ribs and the character for night."""
    y = spot.y - LAMP[1]
    tone = mix(colour('#fff3c4'), colour('#f39a3c'), smooth(0.01, 0.105, np.abs(y + 0.015))[..., None])
    tone = tone * (1 - 0.16 * line((spot.s * 10) % 1 - 0.5, 0.10, 0.05))[..., None]
    height, width = spot.s.shape
    pen = Pen(width, height)
    for x in (-0.5, 0.5):
        pen.text('夜', x * width / height, -0.03, 0.56)
    tone = lay(tone, colour('#8e2418'), pen.mask() * (np.abs(y) < 0.07))
    caps = smooth(0.083, 0.087, np.abs(y))
    return lay(tone, mix(LEATHER * 0.7, GOLD, line(np.abs(y) - 0.090, 0.006)[..., None]), caps)


def paint_wood(spot):
    return TONES['wood'][1] * weave(spot, 13, 0.5)


def paint_tassel(spot):
    return CINNABAR * (1.0 + 0.5 * np.abs(np.sin(spot.s * 25)))[..., None]


def moonlight(place, normal, open_sky):
    """Cool light from above, a warm one from the lantern, and dark corners."""
    moon = np.clip(normal @ np.array((0.45, 0.75, 0.5)), 0, 1)[..., None]
    to_lamp = LAMP - place
    away = np.linalg.norm(to_lamp, axis=-1, keepdims=True)
    facing = np.sum(normal * to_lamp, axis=-1, keepdims=True) / away
    lamp = np.clip(facing * 0.8 + 0.2, 0, 1) / (1 + (away / 0.3) ** 2)
    shade = 0.5 + 0.5 * open_sky
    return (colour('#b9bccb') + colour('#f4f2ff') * 0.5 * moon) * shade + colour('#ffb45a') * 0.75 * lamp


def limbs(side, outfit):
    """Arm and leg of one side: 1 right, -1 left."""
    tag = '_r' if side > 0 else '_l'
    shoulder, elbow, hand, thigh, shin, foot = (
        J(name + tag) for name in ('shoulder', 'elbow', 'hand', 'thigh', 'shin', 'foot'))
    top, bend, wrist, ankle = (
        np.array(SKELETON.places[name + tag]) for name in ('shoulder', 'elbow', 'hand', 'foot'))
    down = (wrist - bend) / np.linalg.norm(wrist - bend)
    arm = [(top + (-0.045 * side, 0.012, 0), 0.034), (top + down * 0.02, 0.060), (mix(top, bend, 0.5), 0.066),
           (mix(top, bend, 0.85), 0.062), (mix(bend, wrist, 0.25), 0.068), (wrist - down * 0.005, 0.094),
           (wrist - down * 0.05, 0.062)]
    fist = [(wrist - down * 0.03, 0.026), (wrist + down * 0.01, 0.036), (wrist + down * 0.05, 0.038),
            (wrist + down * 0.078, 0.0)]
    leg = turned(8, [(0.62, 0.090, 0.095), (0.46, 0.075, 0.078, 0.005), (0.40, 0.066, 0.070), (0.21, 0.056, 0.060),
                     (0.19, 0.064, 0.068), (0.06, 0.050, 0.056)], ankle[0])
    sole = [(-0.070, 0.0, 0.03), (-0.062, 0.038, 0.040), (0.0, 0.046, 0.052), (0.09, 0.050, 0.036),
            (0.14, 0.036, 0.026), (0.158, 0.0, 0.02)]
    boot = np.array([ring(8, (ankle[0] + 0.004 * side, high, z), (wide, 0, 0), (0, high if wide else 0, 0))
                     for z, wide, high in sole])
    boot[..., 1] = np.maximum(boot[..., 1], 0.004)
    return [
        Grid('body', tube(8, arm), [shoulder] * 4 + [elbow] * 3, partial(paint_sleeve, outfit=outfit), (22, 26)),
        Grid('body', tube(6, fist), hand, paint_skin, (10, 8)),
        Grid('body', leg, [thigh, thigh, shin, shin, shin, shin], paint_leg, (18, 26)),
        Grid('body', boot, foot, paint_boot, (16, 15)),
    ]


def coat(outfit):
    points = turned(16, [(1.305, 0.060, 0.055), (1.262, 0.125, 0.080), (1.215, 0.185, 0.105),
                         (1.10, 0.180, 0.125, 0.01), (0.985, 0.150, 0.115), (0.91, 0.150, 0.118),
                         (0.86, 0.172, 0.138), (0.72, 0.212, 0.178), (0.57, 0.242, 0.212), (0.42, 0.262, 0.236),
                         (0.50, 0.20, 0.18)])
    chest, hips = J('chest'), J('hips')
    joints = np.full(points.shape[:2], hips)
    joints[:4] = chest
    sides = points[..., 0]
    joints[7:] = np.where(sides[7:] > 0.03, J('skirt_r'), np.where(sides[7:] < -0.03, J('skirt_l'), hips))
    return Grid('body', points, joints, partial(paint_coat, outfit=outfit), (48, 48))


def cloak(outfit):
    angles = np.linspace(-1.12, 1.12, 10)
    rows = [(1.275, 0.135, 0.105), (1.20, 0.215, 0.150), (1.02, 0.245, 0.205), (0.82, 0.275, 0.245),
            (0.62, 0.305, 0.285), (0.44, 0.335, 0.315)]
    points = [[(wide * math.sin(a), y + 0.03 * math.cos(a) * (y < 0.5), -deep * math.cos(a)) for a in angles]
              for y, wide, deep in rows]
    joints = [J('chest'), J('chest'), J('cloak'), J('cloak'), J('cloak_end'), J('cloak_end')]
    return Grid('cloth', points, joints, partial(paint_cloak, outfit=outfit), (30, 40), closed=False, inside=(0, 0.9, 0))


def scarf_end(outfit):
    places = [(1.30, -0.11), (1.22, -0.19), (1.12, -0.26), (1.00, -0.31), (0.88, -0.34), (0.76, -0.36)]
    points = [[(-0.05 - 0.012 * i - half, y, z), (-0.05 - 0.012 * i + half, y, z - 0.012)]
              for i, (y, z) in enumerate(places) for half in [0.026 + 0.004 * i]]
    joints = [J('chest'), J('scarf'), J('scarf'), J('scarf_end'), J('scarf_end'), J('scarf_end')]
    return Grid('cloth', points, joints, partial(paint_scarf_end, outfit=outfit), (7, 30), closed=False, inside=(0, 1, 0))


def grown(points):
    """Heads are larger in tales."""
    return NECK + (points - NECK) * HEAD_SCALE


def head():
    points = turned(16, [(1.278, 0.0, 0.0, 0.045), (1.286, 0.040, 0.036, 0.045), (1.318, 0.078, 0.078, 0.022),
                         (1.360, 0.104, 0.104, 0.004), (1.410, 0.116, 0.118), (1.460, 0.114, 0.118),
                         (1.51, 0.096, 0.100), (1.55, 0.0, 0.0)])
    points[3, 8] += (0, 0.006, 0.018)  # the nose
    return Grid('head', grown(points), J('head'), paint_face(False), (124, 124))


def lantern():
    x, y, z = LAMP
    paper = turned(10, [(y + 0.100, 0.0, 0.0), (y + 0.098, 0.038, 0.038), (y + 0.080, 0.042, 0.042),
                        (y + 0.045, 0.074, 0.074), (y - 0.005, 0.083, 0.083), (y - 0.050, 0.070, 0.070),
                        (y - 0.080, 0.040, 0.040), (y - 0.098, 0.036, 0.036), (y - 0.100, 0.0, 0.0)], x, z)
    tassel = turned(5, [(y - 0.10, 0.005, 0.005), (y - 0.13, 0.014, 0.014), (y - 0.205, 0.019, 0.019)], x, z)
    hand, tip = np.array(SKELETON.places['stick']), np.array(SKELETON.places['lantern'])
    stick = tube(4, [(mix(hand, tip, -0.22), 0.009), (tip, 0.006)])
    cord = tube(3, [(tip, 0.003), ((x, y + 0.09, z), 0.003)])
    return [
        Grid('lantern', paper, J('lantern'), paint_lantern, (40, 30), glows=True),
        Grid('body', tassel, J('lantern'), paint_tassel, (8, 10)),
        Grid('body', stick, J('stick'), paint_wood, (6, 24)),
        Grid('body', cord, J('lantern'), paint_wood, (4, 4)),
    ]


def halo():
    """A square of light around the lantern; it shows a quarter of its texture at a time."""
    corners = [(-1, 1), (1, 1), (1, -1), (-1, -1)]
    positions = np.array([LAMP + (0.30 * u, 0.30 * v, 0) for u, v in corners])
    texcoords = np.array([(0.25 + 0.24 * u, 0.25 - 0.24 * v) for u, v in corners])
    faces = np.array([(0, 2, 1), (0, 3, 2)])
    return Mesh('halo', positions, np.tile((0, 0, 1.0), (4, 1)), np.full(4, J('lantern')), texcoords, faces, faces)


def hat():
    points = turned(18, [(1.555, 0.11, 0.11), (1.498, 0.325, 0.325), (1.506, 0.342, 0.342), (1.575, 0.24, 0.24),
                         (1.67, 0.125, 0.125), (1.785, 0.0, 0.0)])
    points[..., 1] += 0.08 * points[..., 2]  # off the face
    return Grid('body', points, J('head'), paint_hat, (42, 30))


def bun(outfit):
    """Hair tied up with a ribbon."""
    def paint(spot):
        tone = HAIR * (1.1 + 0.9 * np.abs(np.sin(spot.s * 70)))[..., None]
        return lay(tone, outfit.sash * 1.2, line(spot.y - 1.625, 0.04) + line(spot.y - 1.71, 0.008))
    points = turned(12, [(1.50, 0.142, 0.146), (1.56, 0.125, 0.13, -0.005), (1.605, 0.07, 0.07, -0.025),
                         (1.635, 0.045, 0.045, -0.04), (1.68, 0.08, 0.08, -0.05), (1.735, 0.065, 0.065, -0.06),
                         (1.765, 0.0, 0.0, -0.06)])
    return Grid('body', points, J('head'), paint, (42, 30))


def shape(outfit):
    scarf = turned(14, [(1.262, 0.075, 0.070), (1.258, 0.112, 0.100), (1.292, 0.122, 0.108), (1.326, 0.094, 0.086),
                        (1.318, 0.062, 0.056)])
    return [coat(outfit), hat() if outfit.has_hat else bun(outfit), *limbs(1, outfit), *limbs(-1, outfit),
            Grid('body', scarf, J('chest'), partial(paint_scarf, outfit=outfit), (34, 12)), cloak(outfit),
            scarf_end(outfit), head(), *lantern()]


# Materials, in this order. The traveller blinks: the last of the faces has closed eyes.
FACES = 14
SKIN_MATERIAL, CLOTH, SPARK, TRAIL, HALO, FIRST_FACE = range(6)
MATERIALS = [
    Material('skin', 'traveller'), Material('cloth', 'traveller', two_sided=True),
    Material('spark', 'spark', ADD_ALPHA, FACING), Material('trail', 'trail', ADD_ALPHA, two_sided=True),
    Material('halo', 'halo', ADD_ALPHA, FACING),
    *(Material(f'face{i}', 'blink' if i == FACES - 1 else 'face') for i in range(FACES)),
]

FLICKER = [(0, 0xFFFFFFFF), (180, 0xFFE8E8E8), (260, 0xFFFAFAFA), (430, 0xFFDCDCDC), (700, 0xFFFFFFFF)]
HALO_FRAMES = [(step * 130, (step % 2) / 2, (step // 2 % 2) / 2, 1, 1) for step in range(5)]

SPARKS = Particles(
    'sparks', cone=1, material=SPARK, joint=J('lantern'), end=100000, speed=(0.16, 0), gravity=(0.06, 0.05),
    push_x=(-0.05, 0.1), life=(1100, 700), width=(0.04, 0.03), height=(0.04, 0.03), rate=9, angle=(0, 50),
    colours=(0xFFFFD070, 0xFFFF9030, 0x00FF4010), sizes=(0.5, 1, 0.3))


def paint_glow(size, seed):
    """A quarter of the halo: light that frays a little differently each time."""
    x, y = pixels(size, size)
    x, y = x / size * 2 - 1, y / size * 2 - 1
    away, angle = np.hypot(x, y), np.arctan2(y, x)
    random = np.random.RandomState(seed)
    rays = sum(np.cos(angle * n + random.uniform(0, 6.3)) for n in (5, 7, 11)) / 3
    picture = canvas(size, size)
    picture[..., :3] = mix(GOLD_LIGHT, colour('#ff9a3c'), smooth(0, 0.8, away)[..., None])
    light = 0.62 * np.exp(-(away / (0.34 + 0.02 * rays)) ** 2) + 0.12 * np.exp(-away * 4)
    picture[..., 3] = light * smooth(1, 0.8, away)
    return picture


def paint_spark(size=32):
    x, y = pixels(size, size)
    away = np.hypot(x / size * 2 - 1, y / size * 2 - 1)
    picture = np.ones((size, size, 4))
    picture[..., 3] = np.clip(np.exp(-(away / 0.28) ** 2) + 0.35 * np.exp(-away * 4), 0, 1) * smooth(1, 0.85, away)
    return picture


def paint_trail(width=64, height=16):
    """Brightest at its newer end, on the left."""
    x, y = pixels(width, height)
    picture = np.ones((height, width, 4))
    picture[..., 3] = (1 - x / width) * np.sin(y / height * np.pi) ** 1.5
    return picture


LIGHTS = {}  # of the grids, with a hat and without


def lit(outfit):
    grids = shape(outfit)
    if outfit.has_hat not in LIGHTS:
        open_sky(grids)
        LIGHTS[outfit.has_hat] = [grid.light for grid in grids]
    for grid, light in zip(grids, LIGHTS[outfit.has_hat]):
        grid.light = light
    return grids


def build():
    """The model and its pictures by name."""
    grids = lit(TRAVELLER)
    face = [grid for grid in grids if grid.mesh == 'head']
    pictures = {
        'traveller': bake([grid for grid in grids if grid.mesh != 'head'], 1024, moonlight),
        'face': bake(face, 512, moonlight),
        'halo': np.vstack([np.hstack([paint_glow(128, row), paint_glow(128, row + 1)]) for row in (1, 3)]),
        'spark': paint_spark(),
        'trail': paint_trail(),
    }
    face[0].paint = paint_face(True)
    pictures['blink'] = bake(face, 512, moonlight)
    return figure(grids, ATTACH), pictures


def build_dressed(outfit, **attach):
    """Another figure, with the traveller's face and lights. `attach` moves attach points; None takes one away."""
    grids = lit(outfit)
    pictures = {'traveller': bake([grid for grid in grids if grid.mesh != 'head'], 512, moonlight)}
    lay_out([grid for grid in grids if grid.mesh == 'head'])
    model = figure(grids, {**ATTACH, **attach})
    model.textures = {name: f'traveller/{name}.png' for name in ('traveller', 'face', 'halo', 'spark', 'trail', 'blink')}
    return model, pictures


def figure(grids, attach):
    return Model(
        materials=MATERIALS,
        meshes=build_meshes(grids) + [halo()],
        groups={
            'shoulders': [Element('cloth', 'cloth')],
            'body': [Element('body', 'skin'), Element('head', 'face0', material_anim=0),
                     Element('lantern', 'skin', colour=0, particles=0),
                     Element('halo', 'halo', colour=0, texcoord=0)],
        },
        joints=SKELETON.joints(),
        animations=ANIMATIONS,
        boxes=[((-0.3, 0, -0.3), (0.3, 1.8, 0.3)), ((-0.9, -0.1, -0.9), (0.9, 2.1, 0.9))],
        attach={point: J(joint) for point, joint in attach.items() if joint},
        colours=[('flicker', 0, FLICKER)],
        texcoords=[('halo', 0, 0, HALO_FRAMES)],
        particles=[SPARKS],
        links=[('cord', [0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0])],
        ribbons=[Ribbon('trail', TRAIL, J('lantern'), 260, -0.10, -0.19, (0x90FFC060, 0x50FF9040, 0x00FF6020))],
        material_anims=[(200, FIRST_FACE, FIRST_FACE + FACES - 1)],
    )
