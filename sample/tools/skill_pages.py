"""What the pages of skills and the change of career show."""
import numpy as np

import frames as F
import parts as P
import symbols as S
from paint import canvas, grid, smooth
from palette import GOLD_LIGHT, INK, INK_SOFT, JADE, JADE_LIGHT, SLATE


def dusk(size=256):
    """The sides of a scene in the dark, so that texts can be read there."""
    x, _ = grid(size, size)
    picture = canvas(size, size)
    picture[..., 3] = 0.72 * smooth(0.12, 0.34, np.abs(x / size - 0.5))
    return picture


def career_deeds():
    """Three for each calling: what a change of career brings."""
    return [
        S.moon('gold'), S.swords('gold'), S.sword('ember'),
        S.talisman('万', 'gold'), S.bolt('gold'), S.lantern('violet'),
        S.star('gold'), S.arrow('gold', 45), S.moon('ember'),
        S.butterfly('gold'), S.lantern('gold'), S.gourd('ember'),
    ]


def places():
    """An unlit lantern, for a skill to learn and for a closed place."""
    return {0: P.medallion(S.lantern('steel'), 90, 'steel')}


def emblems():
    """Of the four callings."""
    return dict(enumerate((P.face_medallion(art, 120) for art in S.HEROES), 17))


def row_styles():
    """A chosen row, whose texts lie on it or below it, a panel, and what breathes around a chosen skill."""
    return {
        'StaticNormal3': F.style(F.card(JADE_LIGHT, JADE, JADE, 0.16)),
        'StaticNormal4': F.style(F.card(INK_SOFT, INK, SLATE)),
        'StaticNormal5': F.style(F.selection(GOLD_LIGHT)),
    }


def rows():
    """The emblem of the choice for a trial."""
    return {22: P.medallion(S.swords('silver'), 64)}


ICONS = {
    5: places,
    11: lambda: {15: P.plate(300, 88, 'night', gloss=0)},
    13: lambda: {5: P.plate(240, 64, 'deep_gold', letters='转职')},
    16: rows,
    110: emblems,
}
