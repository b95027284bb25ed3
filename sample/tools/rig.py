"""Bends skeletons: from angles of joints to the poses that animations are made of.

Angles are degrees about x, y and z: the joint turns about z first, then x, then y. With x to the right hand,
y up and z forward, a turn about x by a negative angle swings a hanging arm forward.
"""
import math

from modelfile import Animation, Joint, Pose


def turn(axis, degrees):
    half = math.radians(degrees) / 2
    return tuple(math.sin(half) if i == axis else 0.0 for i in range(3)) + (math.cos(half),)


def chain(a, b):
    """b first, then a."""
    (ax, ay, az, aw), (bx, by, bz, bw) = a, b
    return (aw * bx + ax * bw + ay * bz - az * by, aw * by - ax * bz + ay * bw + az * bx,
            aw * bz + ax * by - ay * bx + az * bw, aw * bw - ax * bx - ay * by - az * bz)


def rotate(rotation, vector):
    x, y, z, w = rotation
    return chain(chain(rotation, (*vector, 0.0)), (-x, -y, -z, w))[:3]


def rotation(angles):
    x, y, z = angles
    return chain(turn(1, y), chain(turn(0, x), turn(2, z)))


class Skeleton:
    """Joints by name, each with its parent's name and its place; `free` ones don't turn with their parents."""

    def __init__(self, rows, free=()):
        self.names = [name for name, _, _ in rows]
        self.places = {name: place for name, _, place in rows}
        self.parents = {name: parent for name, parent, _ in rows}
        self.free = free

    def __getitem__(self, name):
        return self.names.index(name)

    def joints(self):
        return [Joint(name, self[self.parents[name]] if self.parents[name] else -1, self.places[name])
                for name in self.names]

    def bend(self, angles, lift=(0, 0, 0)):
        """Place and rotation of each joint; `lift` moves the first."""
        bent = {}
        for name in self.names:
            own, parent = rotation(angles.get(name, (0, 0, 0))), self.parents[name]
            if not parent:
                bent[name] = tuple(a + b for a, b in zip(self.places[name], lift)), own
                continue
            place, around = bent[parent]
            arm = rotate(around, [a - b for a, b in zip(self.places[name], self.places[parent])])
            bent[name] = (tuple(a + b for a, b in zip(place, arm)), own if name in self.free else chain(around, own))
        return [bent[name] for name in self.names]

    def animate(self, name, duration, steps, pose, ids):
        """An animation of `steps` equal steps; pose(0 to 1) gives the angles, and the lift under ''."""
        tracks = [[] for _ in self.names]
        for step in range(steps + 1):
            angles = pose(step / steps)
            for track, (place, around) in zip(tracks, self.bend(angles, angles.get('', (0, 0, 0)))):
                track.append(Pose(round(duration * step / steps), place, around))
        return Animation(name, duration, tracks, ids)


def between(poses, t):
    """The angles at t on the way through poses of (time, angles), slowing down at each."""
    for (start, a), (end, b) in zip(poses, poses[1:]):
        if t <= end:
            part = (t - start) / (end - start)
            part = part * part * (3 - 2 * part)
            none = (0, 0, 0)
            return {name: tuple(p + (q - p) * part for p, q in zip(a.get(name, none), b.get(name, none)))
                    for name in a.keys() | b.keys()}
    return poses[-1][1]
