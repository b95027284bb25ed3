"""What goes along with a figure: its shadow, the ring at the player's feet, a spirit, wings."""
import math

import numpy as np

from modelfile import ADD_ALPHA, ALPHA, FACING, Element, Material, Mesh, Model
from paint import blur, canvas, colour, cover, grid, mix, smooth
from palette import GOLD_LIGHT, INK_DEEP, JADE_LIGHT, MOON
from rig import Skeleton
from sculpt import STEPS, Grid, bake, build_meshes, step_to_texcoord, tube, turned
from shapes import Pen
from traveller import lay, paint_spark

LEVELS = 5  # tables choose among so many looks; here they are all the same


def quad(name, corners, joint=0):
    """The whole texture between four corners: upper left, upper right, lower right, lower left."""
    low, high = step_to_texcoord((0, STEPS))
    texcoords = np.array([(low, low), (high, low), (high, high), (low, high)])
    faces = np.array([(0, 1, 2), (0, 2, 3)])
    return Mesh(name, np.array(corners), np.tile((0, 0, -1.0), (4, 1)), np.full(4, joint), texcoords, faces, faces)


def patch(name, wide, high, y=0.0, z=0.0, joint=0):
    return quad(name, [(wide * u, y + high * v, z) for u, v in ((-1, 1), (1, 1), (1, -1), (-1, -1))], joint)


def from_middle(size):
    x, y = grid(size, size)
    return np.hypot(x / size * 2 - 1, y / size * 2 - 1)


def mark(name, picture, wide, high, z):
    """Seems to lie on the ground."""
    still = Skeleton([('root', None, (0, 0, 0))])
    model = Model(materials=[Material(name, name, ALPHA, FACING, two_sided=True)], meshes=[patch(name, wide, high, z=z)],
                  groups={name: [Element(name, name)]}, levels=3, joints=still.joints(),
                  animations=[still.animate('still', 1000, 1, lambda t: {}, {'s000': 0})],
                  boxes=[((-wide, -high, -1), (wide, high, 1))] * 2)
    return model, {name: picture}


def build_shadow():
    picture = canvas(64, 64)
    cover(picture, INK_DEEP * 0.5, smooth(1, 0.35, from_middle(64)) * 0.6)
    return mark('shadow', picture, 0.58, 0.19, 0)


def build_ring():
    away = from_middle(128)
    picture = np.ones((128, 128, 4))
    picture[..., :3] = JADE_LIGHT
    picture[..., 3] = 0.75 * np.exp(-((away - 0.84) / 0.045) ** 2) + 0.2 * np.exp(-((away - 0.74) / 0.12) ** 2)
    return mark('ring', picture, 0.72, 0.25, 0.6)


def paint_wing(size=256, root=JADE_LIGHT, tip=MOON):
    """Feathers of light that fan out from the lower left."""
    picture = np.ones((size, size, 4))
    alpha = np.zeros((size, size))
    for angle, length in ((58, 1.75), (42, 1.95), (26, 1.75), (10, 1.45), (-8, 1.1), (-28, 0.78)):
        way = np.array((math.cos(math.radians(angle)), -math.sin(math.radians(angle))))
        start, across = np.array((-0.92, 0.55)), np.array((-way[1], way[0])) * 0.13
        pen = Pen(size, size)
        pen.blob(start, start + way * length * 0.66 + across, start + way * length, start + way * length * 0.66 - across)
        alpha += 0.85 * pen.mask() - 0.5 * blur(pen.mask(), 4) * pen.mask()
    picture[..., :3] = mix(root, tip, np.clip(alpha, 0, 1)[..., None])
    picture[..., 3] = np.clip(alpha, 0, 1) * 0.55
    return picture


def wing_pair(size, y=0.0, z=0.0):
    """On the joints 1 and 2, swept back."""
    return [quad(f'wing{joint}', [(0, y + 0.78 * size, z), (0.5 * side * size, y + 0.78 * size, z - 0.86 * size),
                                  (0.5 * side * size, y - 0.22 * size, z - 0.86 * size), (0, y - 0.22 * size, z)], joint)
            for joint, side in ((1, 1), (2, -1))]


def winged(y, z):
    return Skeleton([('root', None, (0, 0, 0)), ('right', 'root', (0, y, z)), ('left', 'root', (0, y, z))])


def flap(t, beats, reach):
    turn = reach * math.sin(t * beats * 2 * math.pi)
    return {'right': (0, -turn, 0), 'left': (0, turn, 0)}


WING = Material('wing', 'wing', ADD_ALPHA, two_sided=True)
WINGS = [Element('wing1', 'wing'), Element('wing2', 'wing')]


def build_wings(*colours):
    skeleton = winged(0.1, -0.18)
    feathers = Material('wing', 'wing', ALPHA, two_sided=True)  # dark wings are seen as well
    model = Model(materials=[feathers], meshes=wing_pair(0.95, 0.1, -0.18), groups={'wings': WINGS}, levels=LEVELS,
                  joints=skeleton.joints(), boxes=[((-1, -0.3, -1.2), (1, 1, 0))] * 2,
                  animations=[skeleton.animate('flap', 2400, 12, lambda t: flap(t, 1, 12), {'s000': 0})])
    return model, {'wing': paint_wing(256, *map(colour, colours))}


def enlarged(model, by, lift):
    """The whole model about its feet, and then higher."""
    def grow(point):
        return tuple(np.array(point) * by + (0, lift, 0))
    for mesh in model.meshes:
        mesh.positions = mesh.positions * by + (0, lift, 0)
    for joint in model.joints:
        joint.position = grow(joint.position)
    for animation in model.animations:
        for track in animation.tracks:
            for pose in track:
                pose.position = grow(pose.position)
    model.boxes = [tuple(map(grow, box)) for box in model.boxes]
    return model


# Of one side of a head: the ways along which ears, horns and tufts taper off.
EARS = {
    '': [],
    'long': [((0.12, 0.98, 0), 0.05), ((0.17, 1.18, -0.02), 0.075), ((0.2, 1.4, -0.08), 0.055), ((0.21, 1.46, -0.1), 0.004)],
    'pointed': [((0.2, 0.92, 0), 0.11), ((0.25, 1.06, 0), 0.075), ((0.3, 1.22, 0), 0.004)],
    'horns': [((0.22, 0.94, 0), 0.07), ((0.3, 1.04, 0), 0.06), ((0.3, 1.14, 0.03), 0.004)],
}


def build_spirit(tones='#f5a04a #f6dfa4 #ffb45a', ears=''):
    """Round as a lantern, with wings of light: its colour below, above and around it."""
    low, high, around = (colour(code) for code in tones.split())

    def paint(spot):
        tone = mix(low, high, smooth(0.35, 0.8, spot.y)[..., None])
        front = smooth(0, 0.02, spot.z)
        cheek = np.hypot(np.abs(spot.x) - 0.26, spot.y - 0.6)
        tone = lay(tone, colour('#f08a70'), front * 0.7 * smooth(0.07, 0.02, cheek))
        return lay(tone, INK_DEEP, front * smooth(0.058, 0.046, np.hypot(np.abs(spot.x) - 0.19, (spot.y - 0.73) * 0.8)))

    def hover(t, beats, lean):
        return {**flap(t, beats, 24), 'root': (lean, 25, 0), '': (0, 0.09 * math.sin(t * 2 * math.pi), 0)}

    def appear(t):
        """Down from above, turning about itself."""
        left = (1 - t) ** 2
        return {**flap(t, 5, 30), 'root': (0, 25 + 360 * left, 0), '': (0, 0.42 * left, 0)}

    ball = [(0.7 + 0.34 * math.cos(a), 0.34 * math.sin(a), 0.34 * math.sin(a)) for a in np.linspace(0, math.pi, 9)]
    body = [Grid('body', turned(12, ball), 0, paint, (84, 84), glows=True)]
    if EARS[ears]:
        body += [Grid('body', tube(6, [((side * x, y, z), wide) for (x, y, z), wide in EARS[ears]]), 0,
                      lambda spot: mix(high, low, smooth(1.0, 1.3, spot.y)[..., None]), (18, 24), glows=True)
                 for side in (1, -1)]
    for part in body:
        part.light = np.ones(part.points.shape[:2])
    glow = paint_spark(64)
    glow[..., :3] = around
    pictures = {'spirit': bake(body, 128, None), 'wing': paint_wing(128), 'glow': glow}
    skeleton = winged(0.85, -0.2)
    model = enlarged(Model(
        materials=[Material('body', 'spirit'), WING, Material('glow', 'glow', ADD_ALPHA, FACING, two_sided=True)],
        meshes=[*build_meshes(body), *wing_pair(0.75, 0.85, -0.2), patch('glow', 1.1, 1.1, 0.7)],
        groups={'spirit': [Element('body', 'body'), *WINGS, Element('glow', 'glow')]}, levels=LEVELS,
        joints=skeleton.joints(), boxes=[((-0.4, 0.3, -0.4), (0.4, 1.1, 0.4)), ((-1, 0, -1), (1, 1.6, 1))],
        animations=[skeleton.animate('hover', 2000, 24, lambda t: hover(t, 4, 0), {'s000': 0}),
                    skeleton.animate('fly', 1000, 24, lambda t: hover(t, 4, 14), {'r000': 1}),
                    skeleton.animate('appear', 900, 18, appear, {'b001': 2})]), 1.45, 0.24)
    return model, pictures
