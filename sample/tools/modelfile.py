"""Writes model files: the model itself, a ".mesh" for each mesh and an ".anim" for each animation.

Positions and poses are in model space: x to the model's right hand, y up, z forward. A triangle's corners
go round clockwise for whoever looks at its front with x to the right and y up, as the game's camera does.
Indices are None for none.
"""
import struct
from dataclasses import dataclass, field

import numpy as np

ATTACH_POINTS = '''head neck shoulder_left shoulder_right back_grip0 back_grip1 back_grip2 back_grip3 back_grip4
    waist_grip0 waist_grip1 chest hand_left_hold hand_right_hold hand_left_inverthold hand_right_inverthold
    hand_left_wear hand_right_wear hand_left_grip hand_right_grip foot_left foot_right down'''.split()

# Blend modes.
OPAQUE, CUT_OUT, ALPHA, ADD_COLOUR, ADD_ALPHA, SOURCE_DEST, DEST_SOURCE, ADD = range(8)
# What a billboard turns about.
UPRIGHT, FACING = 1, 2


@dataclass
class Material:
    name: str
    texture: str
    blend: int = OPAQUE
    billboard: int = 0
    two_sided: bool = False
    bright: bool = False


@dataclass
class Mesh:
    """Corners name a position and a texture coordinate each."""
    name: str
    positions: np.ndarray
    normals: np.ndarray
    joints: np.ndarray
    texcoords: np.ndarray
    triangles: np.ndarray       # (count, 3): positions
    corners: np.ndarray         # (count, 3): texture coordinates
    colours: np.ndarray = None  # (positions, 4), 0 to 255


@dataclass
class Joint:
    name: str
    parent: int
    position: tuple


@dataclass
class Pose:
    """Of one joint at one time."""
    time: int
    position: tuple
    rotation: tuple = (0, 0, 0, 1)
    scale: tuple = (1, 1, 1)


@dataclass
class Animation:
    name: str
    duration: int
    tracks: list        # of poses, one list a joint
    ids: dict = None    # further names of it, and the number of each


@dataclass
class Element:
    mesh: str
    material: str
    colour: int = None
    texcoord: int = None
    particles: int = None
    material_anim: int = None


@dataclass
class Particles:
    """Defaults as in the game; ranges are what chance adds at most."""
    name: str
    cone: int = 0
    material: int = 0
    from_joint: int = 1
    mesh: int = 0
    joint: int = 0
    start: int = 0
    end: int = 100
    speed: tuple = (0.1, 0)
    push: tuple = (0, 0)
    gravity: tuple = (0, 0)
    push_x: tuple = (0, 0)
    push_z: tuple = (0, 0)
    life: tuple = (300, 0)
    time_offset: int = 0
    width: tuple = (0.25, 0)
    height: tuple = (0.25, 0)
    rate: float = 5
    area: tuple = (0.1, 0.1)
    angle: tuple = (60, 30)
    spin_direction: int = 0
    spin: tuple = (0, 0)
    colours: tuple = (0xFFFF0000,) * 3
    colour_middle: float = 0.5
    sizes: tuple = (1, 1, 1)
    frames: tuple = (1, 1)
    frame_cycle: int = 400


@dataclass
class Ribbon:
    name: str
    material: int
    joint: int
    life: int
    top: float
    bottom: float
    colours: tuple
    interval: int = 16
    trail: bool = True


@dataclass
class Model:
    materials: list
    meshes: list
    groups: dict                                        # elements by name, or a tuple with those of each level
    levels: int = 1                                     # of each group
    kinds: tuple = ('plain', 'worn')                    # of each group, all alike
    textures: dict = field(default_factory=dict)        # file by name
    joints: list = field(default_factory=list)
    animations: list = field(default_factory=list)
    boxes: list = field(default_factory=list)           # (lowest, highest corner), small and large
    attach: dict = field(default_factory=dict)          # joint by attach point
    colours: list = field(default_factory=list)         # (name, follows animation, [(time, colour)])
    texcoords: list = field(default_factory=list)       # (name, blends, follows animation,
                                                        #  [(time, u, v, scale of u, scale of v)])
    particles: list = field(default_factory=list)
    links: list = field(default_factory=list)           # (name, twelve numbers)
    ribbons: list = field(default_factory=list)
    material_anims: list = field(default_factory=list)  # (milliseconds for each, first, last)


def half_floats(values):
    """The game's 16-bit floats: rounded to nearest, at most 65504, nothing between 0 and 2^-14."""
    values = np.clip(np.asarray(values, 'float32'), -65504, 65504)
    return np.where(np.abs(values) < 2.0 ** -14, np.float32(0), values).astype('<f2').tobytes()


def unit_bytes(values):
    """-1 to 1 as bytes."""
    return np.uint8(np.clip(np.round((np.asarray(values) + 1) * 127.5), 0, 255)).tobytes()


def text(value):
    data = value.encode('utf-8')
    return struct.pack('<H', len(data)) + data


def long_text(value):
    data = value.encode('utf-8')
    return struct.pack('<I', len(data)) + data


def index(value):
    return struct.pack('<h', -1 if value is None else value)


def records(items, pack):
    return struct.pack('<H', len(items)) + b''.join(pack(item) for item in items)


def keys(items, form):
    return struct.pack('<I', len(items)) + b''.join(struct.pack(form, *item) for item in items)


def pack_material(m):
    return text(m.name) + text(m.texture) + struct.pack('<9I', 0, 0, 0, 0, m.blend, m.billboard, m.two_sided, 0,
                                                        m.bright)


def pack_joint(joint, animations):
    bind = np.eye(4)
    bind[3, :3] = joint.position
    return (text(joint.name) + index(joint.parent) + struct.pack('<16f', *bind.flat)
            + records(animations, lambda animation: text(animation.name)))


def pack_colours(effect):
    name, follows_animation, steps = effect
    return long_text(name) + struct.pack('<I', follows_animation) + keys(steps, '<II')


def pack_texcoords(effect):
    name, blends, follows_animation, steps = effect
    return long_text(name) + struct.pack('<II', blends, follows_animation) + keys(steps, '<I4f')


def pack_particles(p):
    block = struct.pack(
        '<7I', p.cone, p.material, p.from_joint, p.mesh, p.joint, p.start, p.end)
    block += struct.pack('<10f', *p.speed, *p.push, *p.gravity, *p.push_x, *p.push_z)
    block += struct.pack('<3I', *p.life, p.time_offset)
    block += struct.pack('<9f', *p.width, *p.height, p.rate, *p.area, *p.angle)
    block += struct.pack('<i2f3If3f', p.spin_direction, *p.spin, *p.colours, p.colour_middle, *p.sizes)
    block += struct.pack('<4I', *p.frames, p.frame_cycle, 0)
    assert len(block) == 172
    return long_text(p.name) + block


def pack_link(link):
    name, numbers = link
    return long_text(name) + struct.pack('<12I', *numbers)


def pack_ribbon(r):
    return long_text(r.name) + struct.pack('<3I2f5I', r.material, r.joint, r.life, r.top, r.bottom, *r.colours,
                                           r.interval, r.trail)


def pack_element(e):
    return (text(e.mesh) + text(e.material)
            + b''.join(index(i) for i in (e.colour, e.texcoord, e.particles, None, e.material_anim)))


def pack_group(group, levels, kinds):
    """Clothes of kind 0 and 1 look the same: 1 is what a figure wears by default."""
    name, elements = group
    levels = elements if isinstance(elements, tuple) else [elements] * levels
    pack_level = lambda shown: text('full') + records(shown, pack_element)
    return text(name) + records(list(kinds), lambda kind: text(kind) + records(levels, pack_level))


def pack_model(model):
    descriptions = [(name, number, position, animation.duration)
                    for position, animation in enumerate(model.animations)
                    for name, number in animation.ids.items()]
    return b''.join([
        struct.pack('<H', 1),
        records(list(model.textures.items()), lambda item: text(item[0]) + text(item[1])),
        records(model.materials, pack_material),
        records(model.meshes, lambda mesh: text(mesh.name)),
        records(model.joints, lambda joint: pack_joint(joint, model.animations)),
        records(model.colours, pack_colours),
        records(model.texcoords, pack_texcoords),
        records(model.particles, pack_particles),
        records(model.links, pack_link),
        records(model.ribbons, pack_ribbon),
        records(model.material_anims, lambda numbers: struct.pack('<3I', *numbers)),
        records(list(model.groups.items()), lambda group: pack_group(group, model.levels, model.kinds)),
        records(descriptions, lambda d: text(d[0]) + struct.pack('<Ihh', *d[1:])),
        records(model.boxes, lambda box: struct.pack('<6f', *box[0], *box[1])),
        b''.join(index(model.attach.get(point)) for point in ATTACH_POINTS),
    ])


def pack_mesh(mesh):
    count = len(mesh.positions)
    vertices = b''.join(
        half_floats(position) + unit_bytes(normal) + struct.pack('<HBHB', joint, 255, joint, 0)
        for position, normal, joint in zip(mesh.positions, mesh.normals, mesh.joints))
    colours = b'' if mesh.colours is None else np.uint8(mesh.colours).tobytes()
    triangles = np.hstack([mesh.triangles, mesh.corners]).astype('<u2')
    return b''.join([
        struct.pack('<H', 1), text(mesh.name),
        struct.pack('<I', count), vertices,
        struct.pack('<I', len(mesh.texcoords)), unit_bytes(mesh.texcoords),
        struct.pack('<I', len(colours) // 4), colours,
        struct.pack('<I', len(triangles)), triangles.tobytes(),
    ])


def pack_animation(animation):
    def pack_track(poses):
        return b''.join(struct.pack('<h', pose.time) + half_floats([*pose.position, *pose.rotation, *pose.scale])
                        for pose in poses)
    tracks = b''.join(text(animation.name) + struct.pack('<Hh', 0, len(poses)) + pack_track(poses)
                      for poses in animation.tracks)
    return struct.pack('<h', len(animation.tracks)) + tracks


def write_model(root, name, model):
    """Writes all files of a model below the model folder."""
    path = root / 'model' / name
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_bytes(pack_model(model))
    for mesh in model.meshes:
        (path.parent / f'{path.name}.{mesh.name}.mesh').write_bytes(pack_mesh(mesh))
    for animation in model.animations:
        (path.parent / f'{path.name}.{animation.name}.anim').write_bytes(pack_animation(animation))
