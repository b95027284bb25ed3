"""How the traveller is jointed, and how he moves."""
import math

from rig import Skeleton, between


def mirrored(rows):
    """Joints of the right side, then the same on the left."""
    return rows + [(name.replace('_r', '_l'), parent.replace('_r', '_l'), (-x, y, z))
                   for name, parent, (x, y, z) in rows]


SKELETON = Skeleton([
    ('root', None, (0, 0, 0)),
    ('hips', 'root', (0, 0.82, 0)),
    ('chest', 'hips', (0, 1.0, 0)),
    ('head', 'chest', (0, 1.30, 0)),
    *mirrored([
        ('shoulder_r', 'chest', (0.175, 1.205, 0)),
        ('elbow_r', 'shoulder_r', (0.272, 0.998, 0)),
        ('hand_r', 'elbow_r', (0.357, 0.816, 0)),
        ('thigh_r', 'hips', (0.085, 0.80, 0)),
        ('shin_r', 'thigh_r', (0.09, 0.46, 0.01)),
        ('foot_r', 'shin_r', (0.095, 0.09, 0)),
        ('skirt_r', 'hips', (0.06, 0.88, 0)),
    ]),
    ('weapon', 'hand_r', (0.375, 0.775, 0)),
    ('stick', 'hand_l', (-0.375, 0.775, 0)),
    ('lantern', 'stick', (-0.375, 0.93, 0.42)),
    ('cloak', 'chest', (0, 1.2, -0.12)),
    ('cloak_end', 'cloak', (0, 0.82, -0.2)),
    ('scarf', 'chest', (-0.05, 1.29, -0.1)),
    ('scarf_end', 'scarf', (-0.08, 1.08, -0.27)),
    ('name', 'root', (0, 1.84, 0)),
    ('turned_back', 'chest', (0, 1.0, 0)),
], free=('stick', 'lantern'))

ATTACH = {
    'head': 'name', 'neck': 'head', 'shoulder_left': 'shoulder_l', 'shoulder_right': 'shoulder_r',
    **{f'back_grip{i}': 'chest' for i in range(5)}, 'waist_grip0': 'hips', 'waist_grip1': 'hips', 'chest': 'chest',
    'hand_left_hold': 'stick', 'hand_right_hold': 'weapon', 'hand_left_inverthold': 'stick',
    'hand_right_inverthold': 'weapon', 'hand_left_wear': 'hand_l', 'hand_right_wear': 'hand_r',
    'hand_left_grip': 'hand_l', 'hand_right_grip': 'hand_r', 'foot_left': 'foot_l', 'foot_right': 'foot_r',
    'down': 'root',
}

# The stance from which everything else departs: sword low, lantern held out.
STANCE = {
    'shoulder_r': (6, 0, -12), 'elbow_r': (-24, 0, 0), 'weapon': (108, 0, 0),
    'shoulder_l': (-26, 0, 10), 'elbow_l': (-58, 0, 0), 'stick': (-4, -12, 0),
    'thigh_r': (-4, 0, 3), 'shin_r': (6, 0, 0), 'thigh_l': (3, 0, -3), 'shin_l': (4, 0, 0),
    'cloak': (2, 0, 0), 'cloak_end': (3, 0, 0), 'turned_back': (0, 180, 0),
}


def pose(**angles):
    """The stance with other angles of some joints; `lift` moves the whole figure."""
    lift = angles.pop('lift', (0, 0, 0))
    return {**STANCE, **angles, '': lift}


def stand(t):
    breath, slow = math.sin(t * 2 * math.pi), math.sin(t * 2 * math.pi - 1)
    return pose(chest=(1 + 1.2 * breath, 0, 0), head=(-1 - breath, 2 * slow, 0),
                shoulder_l=(-26 + 1.5 * breath, 0, 10), shoulder_r=(6 + 1.5 * slow, 0, -12 + breath),
                lantern=(3 * slow, 0, 2 * breath), cloak=(2 + 1.5 * slow, 0, 0), cloak_end=(4 + 2.5 * breath, 0, 0),
                scarf=(2 * slow, 0, 2 * breath), scarf_end=(5 * breath, 0, 3 * slow), lift=(0, 0.003 * breath, 0))


def stride(t, reach, lean, bounce):
    """Two steps; `reach` is how far the thighs swing, in degrees."""
    def leg(turn):
        swing, lifted = math.sin(turn), max(0.0, math.cos(turn)) ** 1.4
        thigh, knee = -reach * swing - lean * 0.3, 6 + reach * 1.7 * lifted
        return thigh, knee, -(thigh + knee) * 0.75 + 8 * swing
    turn = t * 2 * math.pi
    (thigh_r, knee_r, foot_r), (thigh_l, knee_l, foot_l) = leg(turn), leg(turn + math.pi)
    swing, twice = math.sin(turn), math.sin(2 * turn)
    flutter = lean * 1.1 - 4
    return pose(
        hips=(lean * 0.4, -5 * swing, 1.5 * math.cos(turn)), chest=(lean * 0.6, 9 * swing, 0),
        head=(-lean * 0.8, -4 * swing, 0), thigh_r=(thigh_r, 0, 2), shin_r=(knee_r, 0, 0), foot_r=(foot_r, 0, 0),
        thigh_l=(thigh_l, 0, -2), shin_l=(knee_l, 0, 0), foot_l=(foot_l, 0, 0), skirt_r=(thigh_r * 0.55, 0, 2),
        skirt_l=(thigh_l * 0.55, 0, -2), shoulder_r=(reach * 0.9 * swing + 4, 0, -12),
        elbow_r=(-24 - reach * 0.5 * max(0.0, -swing), 0, 0), shoulder_l=(-28 - reach * 0.2 * swing, 0, 10),
        elbow_l=(-56 + 3 * twice, 0, 0), stick=(-4 + 2.5 * twice, -12, 0),
        lantern=(lean * 0.8 + 9 * math.sin(2 * turn - 1), 0, 5 * math.sin(turn - 1)),
        cloak=(6 + flutter + 3 * twice, 0, 2 * swing), cloak_end=(7 + flutter + 6 * math.sin(2 * turn - 1.2), 0, 0),
        scarf=(10 + flutter * 1.5 + 5 * twice, 0, 3 * swing),
        scarf_end=(8 + flutter + 11 * math.sin(2 * turn - 1.4), 0, 4 * swing),
        lift=(0, -bounce * abs(math.sin(turn)), 0))


STRIKE = [
    (0.00, pose()),
    (0.28, pose(hips=(-4, 14, 0), chest=(-8, 30, 0), head=(4, -34, 0), shoulder_r=(-168, 10, -18),
                elbow_r=(-58, 0, 0), weapon=(150, 0, 0), thigh_r=(10, 0, 6), shin_r=(14, 0, 0), thigh_l=(-22, 0, -4),
                shin_l=(22, 0, 0), shoulder_l=(-44, 0, 18), elbow_l=(-40, 0, 0), cloak=(12, 0, -4),
                cloak_end=(16, 0, 0), scarf=(20, 0, 8), lantern=(-12, 0, 0), lift=(0, -0.015, -0.03))),
    (0.46, pose(hips=(10, -12, 0), chest=(18, -24, 0), head=(-16, 28, 0), shoulder_r=(-72, 8, -10),
                elbow_r=(-10, 0, 0), weapon=(134, 0, 0), thigh_r=(26, 0, 5), shin_r=(16, 0, 0), thigh_l=(-46, 0, -4),
                shin_l=(40, 0, 0), skirt_r=(14, 0, 3), skirt_l=(-24, 0, -3), shoulder_l=(8, 0, -14),
                elbow_l=(-50, 0, 0), cloak=(34, 0, 6), cloak_end=(30, 0, 0), scarf=(46, 0, -10), scarf_end=(24, 0, 0),
                lantern=(28, 0, -10), lift=(0, -0.075, 0.12))),
    (0.62, pose(hips=(12, -15, 0), chest=(20, -28, 0), head=(-16, 34, 0), shoulder_r=(-44, 14, -4),
                elbow_r=(-14, 0, 0), weapon=(136, 0, 0), thigh_r=(28, 0, 5), shin_r=(18, 0, 0), thigh_l=(-46, 0, -4),
                shin_l=(42, 0, 0), skirt_r=(14, 0, 3), skirt_l=(-24, 0, -3), shoulder_l=(12, 0, -16),
                elbow_l=(-50, 0, 0), cloak=(14, 0, 2), cloak_end=(10, 0, 0), scarf=(20, 0, 0), lantern=(-10, 0, 6),
                lift=(0, -0.080, 0.12))),
    (1.00, pose()),
]

HURT = [
    (0.00, pose()),
    (0.30, pose(hips=(-10, 0, 0), chest=(-18, -12, 0), head=(14, 10, 0), shoulder_r=(24, 0, 10),
                shoulder_l=(-10, 0, -20), elbow_l=(-80, 0, 0), thigh_r=(-20, 0, 4), shin_r=(30, 0, 0),
                thigh_l=(14, 0, -4), shin_l=(16, 0, 0), cloak=(-4, 0, 0), scarf=(-10, 0, 0), lantern=(24, 0, 10),
                lift=(0, -0.03, -0.06))),
    (1.00, pose()),
]

LYING = pose(root=(-86, 0, 0), chest=(-4, 0, 0), head=(10, 24, 0), shoulder_r=(-6, 0, 38), elbow_r=(-8, 0, 0),
             weapon=(188, 0, 0), shoulder_l=(-4, 0, -44), elbow_l=(-12, 0, 0), stick=(4, -60, 0),
             lantern=(84, 0, 0), thigh_r=(2, 0, 8), thigh_l=(-16, 0, -6), shin_l=(30, 0, 0), cloak=(-6, 0, 0),
             cloak_end=(-4, 0, 0), lift=(0, 0.16, 0.5))

FALL = [
    (0.00, pose()),
    (0.40, pose(root=(-24, 0, 0), chest=(-16, 10, 0), head=(20, 0, 0), shoulder_r=(-40, 0, 30),
                shoulder_l=(-50, 0, -40), thigh_r=(-34, 0, 4), shin_r=(50, 0, 0), thigh_l=(-20, 0, -4),
                shin_l=(46, 0, 0), skirt_r=(-24, 0, 2), skirt_l=(-16, 0, -2), lift=(0, -0.10, 0.05))),
    (0.85, LYING),
    (1.00, LYING),
]

WIDE = pose(chest=(8, 0, 0), shoulder_r=(-20, 0, 62), elbow_r=(-6, 0, 0), weapon=(170, 0, 0), thigh_r=(-10, 0, 14),
            shin_r=(24, 0, 0), thigh_l=(-10, 0, -14), shin_l=(24, 0, 0), cloak=(40, 0, 0), cloak_end=(24, 0, 0),
            scarf=(60, 0, 0), lift=(0, -0.05, 0))


def whirl(t):
    """Once about himself, with the weapon held out."""
    return {**between([(0, pose()), (0.2, WIDE), (0.8, WIDE), (1, pose())], t),
            'root': (0, -360 * t * t * (3 - 2 * t), 0)}


RAISED = pose(chest=(-10, 0, 0), head=(-14, 0, 0), shoulder_r=(-160, 0, 0), elbow_r=(-12, 0, 0), weapon=(172, 0, 0),
              cloak=(24, 0, 0), cloak_end=(20, 0, 0), scarf=(40, 0, 0), lift=(0, 0.04, 0))
INVOKE = [(0, pose()), (0.3, RAISED), (0.75, RAISED), (1, pose())]
TUMBLE = [(0, pose()), (0.12, FALL[1][1]), (0.28, LYING), (0.7, LYING), (0.86, FALL[1][1]), (1, pose())]

ANIMATIONS = [
    SKELETON.animate('stand', 3000, 12, stand, {'s000': 1, 'fs000': 2}),
    SKELETON.animate('walk', 1000, 16, lambda t: stride(t, 24, 5, 0.016), {'w000': 3}),
    SKELETON.animate('run', 640, 12, lambda t: stride(t, 42, 14, 0.035), {'r000': 4, 'r001': 5}),
    SKELETON.animate('strike', 720, 18, lambda t: between(STRIKE, t), {'a000': 6}),
    SKELETON.animate('hurt', 360, 9, lambda t: between(HURT, t), {'h000': 7, 'h001': 8}),
    SKELETON.animate('fall', 800, 12, lambda t: between(FALL, t), {'d000': 9}),
    SKELETON.animate('lie', 1000, 1, lambda t: LYING, {'c000': 10}),
    SKELETON.animate('whirl', 600, 15, whirl, {'a001': 11}),
    SKELETON.animate('invoke', 800, 10, lambda t: between(INVOKE, t), {'a002': 12}),
    SKELETON.animate('tumble', 1500, 20, lambda t: between(TUMBLE, t), {'d002': 13}),
    SKELETON.animate('recover', 100, 1, lambda t: pose(), {'c002': 14}),
    SKELETON.animate('fly', 1000, 1, lambda t: FALL[1][1], {'d001': 15}),
    SKELETON.animate('mine', 900, 15, lambda t: between(STRIKE, t), {'s006': 16}),
]
