"""What the pages of activities show: notices, rewards for charging, features that open, and the daily guide."""
import numpy as np

import parts as P
import symbols as S
from paint import canvas, cover, grid, mix
from palette import GOLD, INK, INK_DEEP, JADE_DEEP


def common():
    """The star beyond the usual ones, and the ground of a row."""
    return {81: P.thing(S.star('ember'), 32), 135: P.plate(480, 56, 'night', 'dim_gold', gloss=0.2, radius=6)}


def notices():
    """The emblem of the list of activities, and pictures for notices."""
    return {9: P.medallion(S.compass('gold'), 64), 20: P.thing(S.bell('gold'), 64), 21: P.thing(S.lantern('ember'), 64)}


def announcement():
    """Behind a feature that opens, with moonlight from above; its badges; an ornament."""
    width, height = 520, 420
    x, y = grid(width, height)
    picture = canvas(width, height)
    away = np.hypot((x - width / 2) / width, (y - height * 0.3) / height)
    cover(picture, mix(JADE_DEEP, INK_DEEP, np.clip(away * 2.2, 0, 1)[..., None]), np.ones(x.shape) * 0.96)
    border = P.plate(width, height, 'ink', 'gold', gloss=0, radius=14)
    return {
        0: frame(picture, border),
        1: P.plate(72, 30, 'deep_jade', letters='功能', text_height=1.1),
        2: P.plate(72, 30, 'cinnabar', letters='活动', text_height=1.1),
        3: P.plate(72, 30, 'deep_gold', letters='玩法', text_height=1.1),
        13: P.title_plate(420, 60, INK, GOLD),
    }


def frame(picture, border):
    """The light only within the rim."""
    inner = canvas(border.shape[1], border.shape[0])
    P.place(inner, picture[12:-12, 12:-12], 12, 12)
    return P.place(border, inner, 0, 0)


def guide_types():
    """What the entries of the daily guide bring."""
    symbols = (
        S.star('leaf'), S.coin('gold', None), S.sword('silver'), S.gem('rose'), S.drop('water'), S.cup('gold'),
        S.butterfly('rose'), S.book('water', '技'), S.bolt('ember'), S.person('skin', 'jade'), S.chest('gold'),
        S.rune('violet'), S.hourglass('gold')
    )
    return {7 + k: P.medallion(symbol, 64) for k, symbol in enumerate(symbols)}


def charge_tiers():
    return {
        1: P.thing(S.flame('gold'), 128),
        2: P.thing(S.lantern('ember'), 96),
        3: P.thing(S.moon('gold'), 96),
        4: P.thing(S.wing('rose'), 96),
        5: P.thing(S.chest('gold'), 96),
    }


ICONS = {
    0: common,
    11: lambda: {22: P.plate(96, 34, 'cinnabar', letters='已领', text_height=0.85)},
    12: notices,
    38: announcement,
    44: guide_types,
    110: charge_tiers,
}
