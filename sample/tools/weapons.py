"""What the other callings hold in place of the sword. Each stands upright in the hand."""
import numpy as np

from modelfile import Element, Material, Model
from paint import colour, smooth
from palette import CINNABAR, GOLD, JADE_LIGHT, PAPER
from sculpt import Grid, bake, build_meshes, open_sky, tube, turned
from sword import KINDS, UPGRADES, light, paint_tassel
from traveller import lay, line, paint_wood


def plain(tone):
    return lambda spot: tone * np.ones_like(spot.s)[..., None]


def weapon(name, grids):
    """The model and its pictures by name."""
    open_sky(grids)
    pictures = {name: bake(grids, 128, light)}
    model = Model(materials=[Material(name, name, two_sided=True)], meshes=build_meshes(grids),
                  groups={name: [Element(name, name)], 'glow': []}, levels=UPGRADES, kinds=KINDS,
                  boxes=[((-0.1, -0.6, -0.2), (0.1, 0.9, 0.2))] * 2)
    return model, pictures


def build_charm():
    """A wand with a strip of yellow paper."""
    def paint_paper(spot):
        script = line(spot.s - 0.5 - 0.22 * np.sin(spot.t * 28), 0.16, 0.05) * smooth(0.46, 0.42, np.abs(spot.t - 0.5))
        return lay(plain(colour('#f0cf5e'))(spot), CINNABAR, script)
    paper = [[(0.03 * side, y, 0.06 * side) for side in (-1, 1)] for y in (0.66, 0.5, 0.3)]
    return weapon('charm', [
        Grid('charm', tube(5, [((0, -0.1, 0), 0.012), ((0, 0.32, 0), 0.01)]), 0, paint_wood, (10, 40)),
        Grid('charm', turned(5, [(-0.1, 0.003, 0.003), (-0.13, 0.012, 0.012), (-0.24, 0.016, 0.016)]), 0, paint_tassel, (16, 20)),
        Grid('charm', paper, 0, paint_paper, (40, 100), closed=False, glows=True, inside=(1, 0, 0))])


def build_bow():
    limb = [((0, 0.55 * t, 0.17 * t * t - 0.07 * abs(t) ** 6), 0.018 - 0.01 * abs(t)) for t in np.linspace(-1, 1, 11)]
    paint_limb = lambda spot: lay(paint_wood(spot), GOLD, line(spot.y, 0.14) + line(np.abs(spot.y) - 0.5, 0.06))
    return weapon('bow', [
        Grid('bow', tube(5, limb), 0, paint_limb, (20, 100)),
        Grid('bow', tube(3, [(limb[0][0], 0.003), (limb[-1][0], 0.003)]), 0, plain(PAPER), (6, 20))])


def build_staff():
    """A crooked stick with a jade fruit."""
    stick = [((0, -0.3, 0), 0.012), ((0, 0.2, 0.01), 0.015), ((0, 0.6, -0.02), 0.016), ((0, 0.72, 0.03), 0.02)]
    fruit = turned(8, [(0.86, 0, 0), (0.835, 0.04, 0.04), (0.785, 0.058, 0.058), (0.735, 0.04, 0.04), (0.71, 0, 0)], 0, 0.03)
    return weapon('staff', [Grid('staff', tube(5, stick), 0, paint_wood, (16, 100)),
                            Grid('staff', fruit, 0, plain(JADE_LIGHT), (30, 30))])
