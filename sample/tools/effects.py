"""What flashes, flies and drops in a fight: flat pictures that grow, turn and fade."""
import math
from dataclasses import dataclass

import numpy as np

from companions import from_middle, patch, quad
from files import folder
from modelfile import ADD_ALPHA, ALPHA, FACING, Animation, Element, Joint, Material, Model, Pose, write_model
from paint import canvas, cover, grid, mix, noise, smooth, to_image
from palette import CINNABAR, GOLD, GOLD_DEEP, GOLD_LIGHT, INK_DEEP, TONES
from rig import turn

SIZE = 128
X, Y = (axis / SIZE * 2 - 1 for axis in grid(SIZE, SIZE))  # y goes down
AWAY, ANGLE = from_middle(SIZE), np.arctan2(Y, X)


def bell(distance, width):
    return np.exp(-(distance / width) ** 2)


def bolt():
    path = np.interp(Y, np.linspace(-1, 1, 9), (0.1, -0.25, 0.3, -0.1, 0.35, -0.3, 0.15, -0.15, 0))
    return (bell(X - path, 0.07) + 0.4 * bell(X - path, 0.3)) * smooth(-1, -0.7, Y)


# White light, by its strength. What has a direction points to the right.
LIGHTS = {
    'crescent': smooth(0.92, 0.86, AWAY) * smooth(0.85, 1.2, np.hypot(X + 0.42, Y)) * smooth(-0.5, 0.2, X) * 1.3,
    'ring': bell(AWAY - 0.84, 0.06) + 0.45 * bell(AWAY - 0.68, 0.16) * (0.6 + 0.4 * np.sin(ANGLE * 9 + AWAY * 14)),
    'star': bell(AWAY, 0.2) + bell(AWAY, 0.25 + 0.5 * np.abs(np.cos(ANGLE * 3 + 0.4)) ** 12) * smooth(1, 0.7, AWAY),
    'comet': bell(np.hypot(X - 0.5, Y), 0.33) * 1.4 + bell(Y, 0.06 + 0.14 * (X + 1)) * smooth(-1, 0.5, X) * smooth(0.7, 0.4, X),
    'arrow': (bell(Y, 0.07) * smooth(-1, 0, X) + smooth(0.05, 0, np.abs(Y) - (0.95 - X) * 0.9) * (X > 0.6)) * (X < 0.95),
    'bolt': bolt(),
    'cloud': smooth(0.25, 0.75, noise(SIZE, SIZE, 30, 5, 3)) * smooth(1, 0.3, AWAY) * 1.3,
    'rays': (0.35 + 0.65 * np.sin(X * 13) ** 4) * bell(X, 0.6) * smooth(-1, 0.6, Y) * smooth(1, 0.8, Y) * smooth(1, 0.8, np.abs(X)),
}


@dataclass
class Flash:
    light: str
    colour: int
    wide: float             # half of it
    high: float
    y: float = 0
    ahead: float = None     # given: it is seen from the side, so far before its user; else it faces the camera
    duration: int = 400
    sizes: tuple = (1, 1)   # at the beginning and the end
    turns: tuple = (0, 0)   # degrees, downwards
    fades: bool = True      # else it shimmers for as long as it is shown


def lasting(light, colour, wide, high, y=0.0, ahead=None):
    return Flash(light, colour, wide, high, y, ahead, 600, fades=False)


# The numbers below 4000 are the game's own choice.
FLASHES = {
    1006: ('暴击', Flash('star', 0xFFD060, 1, 1, sizes=(0.5, 1.3))),
    1106: ('护身', Flash('ring', 0x8FE6C8, 0.9, 1.15, 0.9, duration=1000, sizes=(1.3, 0.9))),
    1108: ('气盛', lasting('ring', 0xFFB040, 0.5, 0.17)),
    1207: ('巨大', lasting('ring', 0xFFD27A, 0.45, 0.15)),
    1214: ('连击', lasting('star', 0xFF8040, 0.25, 0.25, 0.1)),
    2006: ('振奋', Flash('rays', 0xFF8050, 0.8, 1.2, 1.1, duration=1000)),
    2013: ('灼烧', lasting('rays', 0xFF7020, 0.55, 0.7, 0.65)),
    2014: ('中毒', lasting('cloud', 0x80D030, 0.7, 0.7, 0.6)),
    2025: ('眩晕', lasting('ring', 0xFFE880, 0.35, 0.12)),
    2047: ('迟缓', lasting('ring', 0x70B8FF, 0.6, 0.2)),
    2506: ('尘土', Flash('cloud', 0xA09080, 0.9, 0.35, 0.15, duration=1000, sizes=(0.6, 1.4))),
    2510: ('还形', Flash('cloud', 0xF6DFA4, 1.1, 1.2, 0.9, duration=1000, sizes=(0.7, 1.3))),
    2556: ('消散', Flash('cloud', 0x8FB3D8, 0.9, 0.6, 0.35, duration=2000, sizes=(0.7, 1.5))),
    2695: ('召唤', Flash('rays', 0xF6DFA4, 1.5, 1.5, duration=2000, sizes=(0.3, 1.2))),
    2699: ('魂器增辉', Flash('star', 0xE0C0FF, 1.4, 1.4, duration=1000, sizes=(0.5, 1.2))),
    2700: ('魂器灵光', lasting('ring', 0xA070FF, 2.4, 2.4)),
    4001: ('剑光', Flash('crescent', 0xB8FFE8, 1.1, 1.1, 1, 0.5, 260, (0.85, 1.1), (-50, 35))),
    4002: ('旋风', Flash('ring', 0x8FE6C8, 2.3, 0.7, 0.7, duration=360, sizes=(0.5, 1.1))),
    4003: ('剑气', lasting('crescent', 0x90D0FF, 0.7, 1, ahead=0)),
    4004: ('落雷', Flash('bolt', 0xD8C0FF, 0.8, 2.2, 2.1)),
    4005: ('火球', lasting('comet', 0xFF9030, 0.7, 0.45, ahead=0)),
    4006: ('箭', lasting('arrow', 0xF0FFC0, 0.6, 0.16, ahead=0)),
    4007: ('灵蝶', lasting('comet', 0xFF90C8, 0.7, 0.45, ahead=0)),
    4008: ('命中', Flash('star', 0xFFFFFF, 0.55, 0.55, duration=200, sizes=(0.5, 1.2))),
    4009: ('现身', Flash('cloud', 0xA070E0, 1, 1.1, 0.8, duration=700, sizes=(0.6, 1.4))),
    4010: ('震地', Flash('ring', 0xFFA050, 2.6, 0.8, duration=500, sizes=(0.3, 1.1))),
    4011: ('鬼火', lasting('comet', 0x60B0FF, 0.45, 0.3, ahead=0)),
    4012: ('甘露', Flash('rays', 0x90FFA0, 0.8, 1.2, 1.1, duration=800)),
    4013: ('怒气', Flash('rays', 0xFFD870, 1.3, 2.2, 2, duration=800, sizes=(0.8, 1.1))),
    4014: ('毒雾', Flash('cloud', 0x80D030, 2.2, 1, 0.6, duration=800, sizes=(0.5, 1.1))),
}


def build_flash(flash):
    wide, high, y, z = flash.wide, flash.high, flash.y, flash.ahead or 0
    if flash.ahead is None:
        mesh = patch('card', wide, high, y)
    else:
        mesh = quad('card', [(0, y + high * v, z + wide * u) for u, v in ((-1, 1), (1, 1), (1, -1), (-1, -1))])
    poses = [Pose(round(flash.duration * t), (0, y, z), turn(0, mix(*flash.turns, t)), (mix(*flash.sizes, t ** 0.6),) * 3)
             for t in np.linspace(0, 1, 6)]
    alphas = ((0, 0x80), (0.15, 0xFF), (0.55, 0xE0), (1, 0)) if flash.fades else ((0, 0xFF), (0.5, 0xB0), (1, 0xFF))
    swapped = int.from_bytes(flash.colour.to_bytes(3, 'big'), 'little')  # colour keys have red in their lowest byte
    reach = max(wide, high) * max(flash.sizes) + abs(y) + z
    return Model(
        materials=[Material('light', 'light', ADD_ALPHA, FACING if flash.ahead is None else 0, two_sided=True)],
        textures={'light': f'effects/{flash.light}.png'}, meshes=[mesh], groups={'light': [Element('card', 'light', colour=0)]},
        joints=[Joint('middle', -1, (0, y, z))], animations=[Animation('play', flash.duration, [poses], {'s000': 0, 's001': 1})],
        colours=[('fade', 1, [(round(flash.duration * t), alpha << 24 | swapped) for t, alpha in alphas])],
        boxes=[((-wide / 2, -high, -wide / 2), (wide / 2, high, wide / 2)), ((-reach,) * 3, (reach,) * 3)])


# Loot

def glowing(tone):
    picture = canvas(SIZE, SIZE)
    cover(picture, tone, 0.55 * smooth(1, 0.2, AWAY))
    return picture


def paint_coins():
    picture = glowing(GOLD)
    for x, y in ((0, -0.2), (-0.3, 0.2), (0.3, 0.24)):
        away, hole = np.hypot(X - x, Y - y), np.maximum(np.abs(X - x), np.abs(Y - y))
        cover(picture, GOLD_DEEP, smooth(0.4, 0.38, away))
        cover(picture, mix(GOLD_LIGHT, GOLD, smooth(-0.3, 0.3, X - x + Y - y)[..., None]), smooth(0.35, 0.33, away))
        cover(picture, INK_DEEP, smooth(0.11, 0.09, hole))
    return picture


def paint_pouch():
    deep, tone, light = TONES['jade']
    picture = glowing(light)
    cloth = mix(tone, deep, smooth(-0.3, 0.9, X + Y)[..., None])
    cover(picture, cloth, smooth(0.54, 0.51, np.hypot(X, (Y - 0.2) * 1.1)))
    cover(picture, cloth, smooth(0.02, 0, np.abs(X) + (Y + 0.05) * 0.6) * smooth(-0.62, -0.59, Y))
    cover(picture, CINNABAR, smooth(0.07, 0.05, np.abs(Y + 0.28)) * (np.abs(X) < 0.24))
    cover(picture, GOLD_LIGHT, bell(np.hypot(X, Y - 0.22) - 0.17, 0.035))
    return picture


LOOT = {4100: ('铜钱', 'coins', paint_coins), 4101: ('锦囊', 'pouch', paint_pouch)}


def build_loot(picture):
    """It jumps out, bobs, and shrinks away when it is picked up."""
    def action(name, duration, number, lift, size=lambda t: 1):
        poses = [Pose(round(duration * t), (0, 0.3 + lift(t), 0), scale=(size(t),) * 3) for t in np.linspace(0, 1, 11)]
        return Animation(name, duration, [poses], {name: number})
    return Model(
        materials=[Material('loot', 'loot', ALPHA, two_sided=True)], textures={'loot': f'effects/{picture}.png'},
        meshes=[patch('card', 0.4, 0.4, 0.3)], groups={'loot': [Element('card', 'loot')]}, joints=[Joint('middle', -1, (0, 0.3, 0))],
        animations=[action('s000', 1400, 0, lambda t: 0.04 * math.sin(t * 2 * math.pi)),
                    action('b000', 500, 1, lambda t: 4 * t * (1 - t)),
                    action('d000', 300, 2, lambda t: 0.8 * t, lambda t: 1 - 0.9 * t)],
        boxes=[((-0.3, 0, -0.3), (0.3, 0.5, 0.3))] * 2)


LISTED = [(number, title, f'effects/{number}.model') for number, (title, *_) in (FLASHES | LOOT).items()]


def make(root):
    textures = folder(root, 'texture/effects')
    for name, strength in LIGHTS.items():
        to_image(np.dstack([np.ones((SIZE, SIZE, 3)), strength])).save(textures / f'{name}.png', optimize=True)
    for number, (_, flash) in FLASHES.items():
        write_model(root, f'effects/{number}.model', build_flash(flash))
    for number, (_, name, paint) in LOOT.items():
        to_image(paint()).save(textures / f'{name}.png', optimize=True)
        write_model(root, f'effects/{number}.model', build_loot(name))
