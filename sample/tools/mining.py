"""The mine at the ferry, and what one works there with."""
import math

import numpy as np

from modelfile import Element, Material, Model
from monsters import attach, night
from paint import colour, mix
from palette import JADE_LIGHT, MOON
from rig import Skeleton
from sculpt import Grid, bake, build_meshes, open_sky, tube, turned
from traveller import lay, line, paint_wood
from weapons import plain, weapon

STONE = colour('#5c6c7c')
MINE = Skeleton([('root', None, (0, 0, 0)), ('body', 'root', (0, 0.4, 0)), ('name', 'root', (0, 1.35, 0))])


def paint_stone(spot):
    cracks = line(np.sin(spot.s * 21 + 3 * np.sin(spot.t * 9)), 0.0, 0.16) * 0.45
    return lay(plain(STONE)(spot) * (0.8 + 0.25 * np.sin(spot.s * 37 + spot.t * 23))[..., None], STONE * 0.45, cracks)


def paint_crystal(spot):
    return mix(JADE_LIGHT * 0.8, MOON, np.clip(spot.s * 0.9, 0, 1)[..., None])


def crystal(x, y, z, lean, length):
    """It grows outward from the stone."""
    way = np.array((math.sin(lean), math.cos(lean), 0.25)) * length
    place = lambda part: tuple(np.array((x, y, z)) + part * way)
    return tube(6, [(place(0), 0.09), (place(0.7), 0.08), (place(1), 0.001)])


def build_mine():
    boulders = [(0, 0.95, 0.55, 0.42, 0), (-0.55, 0.55, 0.42, 0.36, 0.1), (0.55, 0.62, 0.44, 0.36, 0.06)]
    grids = [
        Grid('body', turned(9, [(high, 0, 0), (high * 0.92, wide * 0.5, deep * 0.5), (high * 0.6, wide * 0.85, deep * 0.85),
                                (high * 0.2, wide, deep), (0, wide * 0.94, deep * 0.94)], x, z), 0, paint_stone, (40, 60))
        for x, high, wide, deep, z in boulders
    ]
    crystals = [(0, 0.85, 0.1, 0.05, 0.42), (-0.18, 0.72, 0.24, -0.6, 0.34), (0.24, 0.68, 0.24, 0.65, 0.36),
                (-0.6, 0.48, 0.2, -0.35, 0.3), (0.64, 0.52, 0.2, 0.4, 0.28), (0.05, 0.42, 0.38, 0.2, 0.26)]
    grids += [Grid('body', crystal(*place), 0, paint_crystal, (18, 28), glows=True) for place in crystals]
    open_sky(grids)
    pictures = {'ore': bake(grids, 256, night)}
    model = Model(materials=[Material('ore', 'ore', two_sided=True)], meshes=build_meshes(grids),
                  groups={'body': [Element('body', 'ore')]}, joints=MINE.joints(), attach=attach(MINE),
                  animations=[MINE.animate('still', 1000, 1, lambda t: {}, {'s000': 0, 'fs000': 1})],
                  boxes=[((-0.9, 0, -0.4), (0.9, 1.2, 0.4))] * 2)
    return model, pictures


def build_pickaxe():
    stick = [((0, -0.22, 0), 0.014), ((0, 0.2, 0), 0.016), ((0, 0.56, 0), 0.018)]
    head = [((0, 0.42, -0.3), 0.003), ((0, 0.5, -0.16), 0.022), ((0, 0.53, 0), 0.032), ((0, 0.5, 0.16), 0.022),
            ((0, 0.42, 0.3), 0.003)]
    return weapon('pickaxe', [Grid('pickaxe', tube(5, stick), 0, paint_wood, (16, 90)),
                              Grid('pickaxe', tube(5, head), 0, plain(colour('#a9bfca')), (20, 60))])
