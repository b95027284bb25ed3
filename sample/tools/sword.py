"""The traveller's sword: a straight blade, a jade grip. It stands upright in the hand."""
import numpy as np

from modelfile import Element, Material, Model
from paint import colour, mix, smooth
from palette import CINNABAR, GOLD, GOLD_LIGHT, JADE, JADE_DEEP
from sculpt import Grid, bake, build_meshes, open_sky, turned

UPGRADES = 10  # a weapon shows one level for ten of its upgrades
KINDS = ('plain', 'worn', 'fine', 'rare', 'given')


def paint_blade(spot):
    """Steel, brighter along the edges, with a dark line down the middle."""
    edge = smooth(0.008, 0.020, np.abs(spot.z))
    tone = mix(colour('#8fa6b8'), colour('#f2f8fc'), edge[..., None])
    return tone * (1 - 0.35 * smooth(0.004, 0.002, np.abs(spot.z)) * (spot.y < 0.65))[..., None]


def paint_hilt(spot):
    """Gold guard and pommel, bound jade between them."""
    binding = np.abs((spot.y * 60 + spot.s * 2) % 1 * 2 - 1)[..., None]
    grip = (spot.y > -0.085) & (spot.y < 0.062)
    return np.where(grip[..., None], mix(JADE_DEEP, JADE, binding), mix(GOLD, GOLD_LIGHT, 0.4))


def paint_tassel(spot):
    return CINNABAR * (1 + 0.4 * np.abs(np.sin(spot.s * 25)))[..., None]


def light(place, normal, open_sky):
    return 0.72 + 0.3 * np.clip(normal @ np.array((0.5, 0.6, 0.5)), 0, 1)[..., None] + 0 * open_sky


def build():
    """The model and its pictures by name."""
    blade = turned(4, [(0.09, 0.007, 0.023), (0.70, 0.006, 0.020), (0.78, 0.004, 0.015), (0.84, 0.0, 0.0)])
    hilt = turned(8, [(0.100, 0.0, 0.0), (0.098, 0.016, 0.044), (0.080, 0.018, 0.060), (0.066, 0.014, 0.030),
                      (0.060, 0.013, 0.016), (-0.080, 0.012, 0.015), (-0.090, 0.018, 0.022), (-0.115, 0.016, 0.020),
                      (-0.122, 0.0, 0.0)])
    tassel = turned(5, [(-0.118, 0.003, 0.003), (-0.15, 0.010, 0.010), (-0.26, 0.014, 0.014)])
    grids = [
        Grid('sword', blade, 0, paint_blade, (24, 90)),
        Grid('sword', hilt, 0, paint_hilt, (30, 60)),
        Grid('sword', tassel, 0, paint_tassel, (20, 30)),
    ]
    open_sky(grids)
    pictures = {'sword': bake(grids, 256, light)}
    model = Model(
        materials=[Material('sword', 'sword')],
        meshes=build_meshes(grids),
        groups={'sword': [Element('sword', 'sword')], 'glow': []},
        levels=UPGRADES,
        kinds=KINDS,
        boxes=[((-0.02, -0.12, -0.06), (0.02, 0.84, 0.06)), ((-0.1, -0.3, -0.1), (0.1, 0.9, 0.1))])
    return model, pictures
