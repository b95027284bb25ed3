"""The cart that one escorts along the night road."""
import numpy as np

from modelfile import Element, Material, Model
from monsters import attach, night
from paint import colour, smooth
from palette import GOLD, PAPER, TONES
from rig import Skeleton
from sculpt import Grid, bake, build_meshes, open_sky, tube
from traveller import lay, line, paint_wood, weave
from weapons import plain

WHEEL = 0.34
AXLES = {'front': 0.42, 'back': -0.42}
CART = Skeleton([('root', None, (0, 0, 0)), ('body', 'root', (0, 0.5, 0)), ('name', 'root', (0, 1.5, 0)),
                 *((name, 'root', (0, WHEEL, z)) for name, z in AXLES.items())])
SPOKES = 8


def box(low, high):
    """Its corners from behind by way of the right, and both lids."""
    (x1, y1, z1), (x2, y2, z2) = low, high
    corners = lambda y: [(x1, y, z1), (x2, y, z1), (x2, y, z2), (x1, y, z2)]
    middle = lambda y: [((x1 + x2) / 2, y, (z1 + z2) / 2)] * 4
    return [middle(y1), corners(y1), corners(y2), middle(y2)]


def paint_planks(spot):
    return paint_wood(spot) * (1 - 0.5 * line(np.sin(spot.y * 60), 0.0, 0.25))[..., None]


def paint_wheel(middle):
    def paint(spot):
        away, angle = np.hypot(spot.y - WHEEL, spot.z - middle), np.arctan2(spot.y - WHEEL, spot.z - middle)
        spokes = smooth(0.5, 0.8, np.cos(angle * SPOKES))
        tone = lay(TONES['wood'][0] * 0.35 * np.ones_like(spot.s)[..., None], paint_wood(spot), spokes)
        return lay(lay(tone, paint_wood(spot) * 0.8, smooth(0.25, 0.27, away)), GOLD, smooth(0.09, 0.07, away))
    return paint


def paint_load(tone, middle):
    """Wrapped in cloth and tied with a rope."""
    def paint(spot):
        rope = line(spot.z - middle, 0.07) + line(spot.x, 0.07)
        return lay(plain(tone)(spot) * weave(spot, 21, 0.5), PAPER, rope)
    return paint


def wheel(x, z):
    return tube(16, [((x - 0.05, WHEEL, z), 0.001), ((x - 0.045, WHEEL, z), WHEEL), ((x + 0.045, WHEEL, z), WHEEL),
                     ((x + 0.05, WHEEL, z), 0.001)])


def build_cart():
    grids = [
        Grid('body', box((-0.36, 0.5, -0.85), (0.36, 0.62, 0.85)), CART['body'], paint_planks, (50, 20)),
        Grid('body', box((-0.3, 0.62, -0.75), (0.3, 1.2, -0.02)), CART['body'], paint_load(colour('#c8602c'), -0.385), (60, 40)),
        Grid('body', box((-0.28, 0.62, 0.04), (0.28, 1.02, 0.66)), CART['body'], paint_load(colour('#2f7f8c'), 0.35), (60, 34)),
        *(Grid('body', tube(5, [((x, 0.55, 0.8), 0.03), ((x, 0.62, 1.2), 0.028), ((x, 0.72, 1.5), 0.02)]), CART['body'],
               paint_wood, (10, 30)) for x in (-0.22, 0.22)),
        *(Grid('body', wheel(x, z), CART[name], paint_wheel(z), (40, 24)) for name, z in AXLES.items() for x in (-0.42, 0.42)),
    ]
    open_sky(grids)
    pictures = {'cart': bake(grids, 256, night)}
    roll = lambda t: dict.fromkeys(AXLES, (360 * t, 0, 0))
    model = Model(materials=[Material('cart', 'cart', two_sided=True)], meshes=build_meshes(grids),
                  groups={'body': [Element('body', 'cart')]}, joints=CART.joints(), attach=attach(CART),
                  animations=[CART.animate('still', 1000, 1, lambda t: {}, {'s000': 0, 'fs000': 1}),
                              CART.animate('roll', 900, 12, roll, {'r000': 2})],
                  boxes=[((-0.5, 0, -0.9), (0.5, 1.3, 0.9))] * 2)
    return model, pictures
