"""What haunts the night road: horned imps with a cudgel, and wisps that float."""
import math

import numpy as np

from modelfile import ADD_ALPHA, ATTACH_POINTS, FACING, Element, Material, Model
from companions import patch
from paint import colour, mix, smooth
from palette import INK_DEEP, MOON, PAPER
from rig import Skeleton, between
from sculpt import Grid, bake, build_meshes, open_sky, tube, turned
from traveller import lay, line, paint_spark, paint_wood
from weapons import plain

EYE = colour('#ffe27a')


def night(place, normal, open_sky):
    moon = np.clip(normal @ np.array((0.2, 0.8, 0.55)), 0, 1)[..., None]
    return (colour('#b4b8cc') + 0.55 * moon) * (0.5 + 0.5 * open_sky)


def ball(y, wide, high, z=0.0, rows=8):
    return turned(12, [(y + high * math.cos(a), wide * math.sin(a), wide * math.sin(a))
                       for a in np.linspace(0, math.pi, rows)], 0, z)


def actions(skeleton, stand, move, strike, hurt, lying, buried=None):
    """All that the game asks of a monster. One that can lie `buried` waits there until the player sees the place."""
    def through(name, duration, poses, ids):
        return skeleton.animate(name, duration, duration // 60, lambda t: between(poses, t), ids)
    rest = stand(0)
    return [
        skeleton.animate('stand', 1600, 8, stand, {'s000': 0, 'fs000': 1}),
        skeleton.animate('move', 600, 10, move, {'w000': 2, 'r000': 3}),
        through('strike', 900, [(0, rest), (0.45, strike[0]), (0.6, strike[1]), (0.75, strike[1]), (1, rest)], {'a000': 4}),
        through('hurt', 360, [(0, rest), (0.3, hurt), (1, rest)], {'h000': 5}),
        through('fall', 600, [(0, hurt), (0.8, lying), (1, lying)], {'d000': 6}),
        skeleton.animate('lie', 1000, 1, lambda t: lying, {'c000': 7}),
        through('tumble', 1500, [(0, hurt), (0.25, lying), (0.7, lying), (1, rest)], {'d002': 8}),
        skeleton.animate('recover', 100, 1, lambda t: rest, {'c002': 9}),
        skeleton.animate('fly', 1000, 1, lambda t: hurt, {'d001': 10}),
        *([through('rise', 1200, [(0, buried), (0.6, strike[0]), (1, rest)], {'b000': 11})] if buried else []),
    ]


def attach(skeleton):
    return {**dict.fromkeys(ATTACH_POINTS, skeleton['body']), 'head': skeleton['name'], 'down': skeleton['root']}


# Imps

IMP = Skeleton([
    ('root', None, (0, 0, 0)), ('body', 'root', (0, 0.45, 0)), ('head', 'body', (0, 0.85, 0.04)),
    ('arm_r', 'body', (0.3, 0.76, 0)), ('arm_l', 'body', (-0.3, 0.76, 0)),
    ('leg_r', 'root', (0.15, 0.36, 0)), ('leg_l', 'root', (-0.15, 0.36, 0)), ('name', 'root', (0, 1.5, 0)),
])


def imp_stand(t):
    breath = math.sin(t * 2 * math.pi)
    return {'body': (8 + 3 * breath, 0, 0), 'head': (-8 - 3 * breath, 0, 0), 'arm_r': (-30 + 5 * breath, 0, 0),
            'arm_l': (-10 - 5 * breath, 0, 0)}


def imp_move(t):
    swing = math.sin(t * 2 * math.pi)
    return {'body': (16, 8 * swing, 0), 'head': (-14, 0, 0), 'arm_r': (-40 + 18 * swing, 0, 0), 'arm_l': (-36 * swing, 0, 0),
            'leg_r': (-42 * swing, 0, 0), 'leg_l': (42 * swing, 0, 0), '': (0, 0.05 * (1 - abs(swing)), 0)}


IMP_STRIKE = ({'body': (-16, 18, 0), 'arm_r': (-165, 0, 0), 'arm_l': (-50, 0, 0), 'leg_l': (-20, 0, 0)},
              {'body': (34, -18, 0), 'head': (-24, 0, 0), 'arm_r': (-28, 0, 0), 'arm_l': (20, 0, 0), 'leg_r': (26, 0, 0),
               'leg_l': (-26, 0, 0), '': (0, -0.03, 0.16)})
IMP_HURT = {'body': (-24, 0, 0), 'head': (-16, 0, 0), 'arm_r': (-70, 0, 30), 'arm_l': (-70, 0, -30), 'leg_r': (-24, 0, 0),
            '': (0, 0, -0.08)}
IMP_LYING = {'root': (-86, 0, 0), 'head': (0, 24, 0), 'arm_r': (0, 70, 50), 'arm_l': (0, 0, -50), 'leg_r': (-30, 0, 8),
             '': (0, 0.28, 0.4)}
IMP_CROUCHED = {'body': (70, 0, 0), 'head': (30, 0, 0), 'leg_r': (-80, 0, 0), 'leg_l': (-80, 0, 0), '': (0, -0.2, 0)}


def build_imp(skin, cloth, lies_in_wait=False):
    skin, cloth = colour(skin), colour(cloth)

    def paint_body(spot):
        belly = smooth(0.24, 0.16, np.hypot(spot.x, spot.y - 0.6)) * (spot.z > 0)
        stripes = line(np.sin(spot.s * 50 + spot.y * 14), 0.5, 0.2) * 0.6
        tone = lay(plain(skin)(spot), mix(skin, PAPER, 0.5), belly)
        return lay(tone, lay(plain(cloth)(spot), INK_DEEP, stripes), smooth(0.47, 0.455, spot.y))

    def paint_head(spot):
        front, aside = spot.z > 0.08, np.abs(spot.x)
        eye = np.hypot(aside - 0.15, (spot.y - 1.08 - (aside - 0.15) * 0.4) * 1.5)
        mouth = spot.y - 0.92 - 1.3 * aside ** 2
        tone = lay(plain(skin)(spot), INK_DEEP, smooth(1.2, 1.22, spot.y - 0.5 * np.minimum(spot.z - 0.1, 0)))
        tone = lay(lay(tone, INK_DEEP, front * smooth(0.105, 0.095, eye)), EYE * 1.3, front * smooth(0.08, 0.07, eye))
        tone = lay(tone, INK_DEEP, front * smooth(0.032, 0.024, eye))
        tone = lay(tone, INK_DEEP, front * line(mouth, 0.06) * (aside < 0.21))
        return lay(tone, MOON, front * line(mouth, 0.06) * line(aside - 0.11, 0.05))

    grids = [Grid('body', ball(0.56, 0.33, 0.32), IMP['body'], paint_body, (60, 36)),
             Grid('body', ball(1.05, 0.3, 0.26, 0.07), IMP['head'], paint_head, (122, 48)),
             Grid('body', tube(6, [((0.42, 0.4, -0.1), 0.001), ((0.42, 0.4, -0.09), 0.03), ((0.42, 0.42, 0.25), 0.045),
                                   ((0.42, 0.44, 0.6), 0.1), ((0.42, 0.445, 0.68), 0.001)]),
                  IMP['arm_r'], paint_wood, (14, 24))]
    for side, name in ((1, 'r'), (-1, 'l')):
        limbs = {'arm': [((0.24, 0.8, 0), 0.08), ((0.38, 0.64, -0.02), 0.075), ((0.42, 0.47, 0), 0.06),
                         ((0.42, 0.39, 0.01), 0.085), ((0.42, 0.32, 0.01), 0.001)],
                 'leg': [((0.15, 0.38, 0), 0.11), ((0.18, 0.2, 0.03), 0.085), ((0.18, 0.08, 0), 0.065),
                         ((0.18, 0.03, 0.04), 0.11), ((0.18, 0, 0.04), 0.001)],
                 'horn': [((0.15, 1.22, 0.12), 0.065), ((0.22, 1.36, 0.14), 0.045), ((0.2, 1.5, 0.2), 0.001)]}
        for part, path in limbs.items():
            is_horn = part == 'horn'
            grids.append(Grid('body', tube(6, [((side * x, y, z), radius) for (x, y, z), radius in path]),
                              IMP['head' if is_horn else f'{part}_{name}'], plain(PAPER if is_horn else skin), (10, 14)))
    open_sky(grids)
    pictures = {'skin': bake(grids, 256, night)}
    model = Model(materials=[Material('skin', 'skin', two_sided=True)], meshes=build_meshes(grids),
                  groups={'body': [Element('body', 'skin')]}, joints=IMP.joints(), attach=attach(IMP),
                  animations=actions(IMP, imp_stand, imp_move, IMP_STRIKE, IMP_HURT, IMP_LYING, lies_in_wait and IMP_CROUCHED),
                  boxes=[((-0.35, 0, -0.35), (0.35, 1.4, 0.35)), ((-0.9, -0.1, -0.9), (0.9, 1.7, 0.9))])
    return model, pictures


def build_giant(skin, cloth, times=2.3):
    """A boss as the pages show him: so many times as large as an imp."""
    model, pictures = build_imp(skin, cloth)
    larger = lambda place: tuple(times * value for value in place)
    for mesh in model.meshes:
        mesh.positions = mesh.positions * times
    for joint in model.joints:
        joint.position = larger(joint.position)
    for animation in model.animations:
        for pose in (pose for track in animation.tracks for pose in track):
            pose.position = larger(pose.position)
    model.boxes = [(larger(low), larger(high)) for low, high in model.boxes]
    return model, pictures


def build_official():
    """The boss who comes at his hour. His page has an action of its own for him."""
    model, pictures = build_giant('#c86a3c', '#b5342a', 1.25)
    model.animations[0].ids['b001'] = 12
    return model, pictures


# Wisps

WISP = Skeleton([('root', None, (0, 0, 0)), ('body', 'root', (0, 0.95, 0)), ('flame', 'body', (0, 1.2, -0.05)),
                 ('name', 'root', (0, 1.7, 0))])


def hover(lean):
    return lambda t: {'body': (lean, 0, 0), 'flame': (-lean - 14 * math.sin(t * 4 * math.pi), 0, 0),
                      '': (0, 0.07 * math.sin(t * 2 * math.pi), 0)}


WISP_STRIKE = {'body': (-30, 0, 0), '': (0, 0.15, -0.2)}, {'body': (24, 0, 0), 'flame': (-50, 0, 0), '': (0, 0, 0.25)}
WISP_HURT = {'body': (-36, 0, 12), 'flame': (40, 0, 0), '': (0, 0.05, -0.15)}
WISP_LYING = {'body': (-84, 0, 0), 'flame': (-20, 0, 0), '': (0, -0.68, 0)}


def build_wisp(fire):
    fire = colour(fire)

    def paint(spot):
        front = spot.z > 0.05
        tone = mix(mix(fire, MOON, 0.75), fire, smooth(0.75, 1.4, spot.y)[..., None])
        tone = lay(tone, INK_DEEP, front * smooth(0.07, 0.058, np.hypot(np.abs(spot.x) - 0.15, (spot.y - 0.98) * 0.7)))
        return lay(tone, INK_DEEP, front * smooth(0.05, 0.04, np.hypot(spot.x * 0.7, spot.y - 0.82)))

    profile = [(1.7, 0, -0.26), (1.5, 0.06, -0.12), (1.32, 0.16, -0.05), (1.14, 0.27, 0), (0.96, 0.32, 0), (0.8, 0.28, 0),
               (0.69, 0.17, 0), (0.65, 0, 0)]
    body = Grid('body', turned(12, [(y, wide, wide, ahead) for y, wide, ahead in profile]),
                [WISP['flame' if y > 1.3 else 'body'] for y, _, _ in profile], paint, (120, 100), glows=True)
    body.light = np.ones(body.points.shape[:2])
    glow = paint_spark(64)
    glow[..., :3] = fire
    pictures = {'fire': bake([body], 128, None), 'glow': glow}
    model = Model(materials=[Material('fire', 'fire', two_sided=True), Material('glow', 'glow', ADD_ALPHA, FACING, True)],
                  meshes=[*build_meshes([body]), patch('glow', 1.4, 1.4, 0.95, joint=WISP['body'])],
                  groups={'body': [Element('body', 'fire'), Element('glow', 'glow')]}, joints=WISP.joints(),
                  attach=attach(WISP), animations=actions(WISP, hover(0), hover(18), WISP_STRIKE, WISP_HURT, WISP_LYING),
                  boxes=[((-0.35, 0, -0.35), (0.35, 1.5, 0.35)), ((-0.9, -0.1, -0.9), (0.9, 1.8, 0.9))])
    return model, pictures
