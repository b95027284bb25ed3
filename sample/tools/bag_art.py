"""The bag: what its empty slots wait for, the marks of its cells and titles, and the light of a page that opens."""
import numpy as np

import parts as P
import symbols as S
from paint import canvas, grid, smooth
from palette import GOLD

UNLOCK_STEPS = 16


def dim(layers):
    """What belongs into a slot, as a shadow of itself."""
    picture = P.thing(layers, 76, margin=0.2)
    picture[..., 3] *= 0.28
    return picture


def slots():
    """By slot from 24 on, and the weapons of the callings."""
    art = [S.necklace('silver', 'silver'), S.helmet('silver'), S.armour('silver'), S.belt('silver'), S.boots('silver'),
           S.finger_ring('silver', 'silver'), S.sword('silver'), S.bow('silver'), S.talisman('符', 'silver'),
           S.staff('silver')]
    return {24 + k: dim(layers) for k, layers in enumerate(art)}


def unlocking():
    """The light that runs over the cells of a new page."""
    return {step: P.burst(128, step / UNLOCK_STEPS) for step in range(UNLOCK_STEPS)}


def common():
    """Arrows of a comparison, and dots that tell the page."""
    return {
        3: P.thing(S.arrow('cinnabar', 180), 24),
        27: P.medallion([('gold', S.draw('disc', 0, 0, 0.7))], 48),
    }


def bar():
    """Behind the title that is worn, and behind odds and names of levels."""
    return {2: P.bar_frame(328, 44)}


def vip_badges():
    """By level from 40 on."""
    return {40 + level: P.plate(40, 26, 'cinnabar', letters=str(level), text_height=1.2) for level in range(21)}


def states():
    """The frames around a slot whose item has changed."""
    return {1: P.selected_cell(size=97), 2: P.selected_cell(tone=GOLD)}


def new_mark():
    return P.red_dot(31, '新')


def side():
    """Behind the figure of the player, in whatever colour the page gives it."""
    x, y = grid(312, 334)
    picture = canvas(312, 334)
    away = np.hypot((x - 156) / 156, (y - 150) / 170)
    picture[..., :3] = 1
    picture[..., 3] = smooth(1, 0.1, away) * 0.42
    return picture


ICONS = {0: common, 4: vip_badges, 10: bar, 23: slots, 50: unlocking, 113: states}
