"""The endless tower and the master's test."""
import numpy as np

import parts as P
import symbols as S
from frames import inside, line_at
from paint import canvas, cover, grid, mix, smooth
from palette import GOLD, INK, INK_DEEP, INK_SOFT, JADE_DEEP, TONES


def lamp(tone, size=72):
    """A round lamp: a floor of the tower, or how busy a zone is."""
    return P.medallion([(tone, S.D('disc', 0, 0, 0.98))], size, 'dim_gold', TONES[tone][0])


def lock(size=72):
    """In the corner of a lamp that can't be reached yet."""
    return P.place(P.blank(size, size), P.thing(S.lock('steel'), 28), size - 30, size - 30)


def storeys(width=452, height=528, count=4):
    """A part of the tower that goes on above and below: walls of wood, and a roof over each storey."""
    x, y = grid(width, height)
    picture = canvas(width, height)
    away = np.abs(x - width / 2) / (width / 2)
    cover(picture, mix(INK_DEEP, INK_SOFT, (1 - away)[..., None] * 0.7), np.ones(x.shape))
    wall = inside((away - 0.74) * width / 2)
    cover(picture, mix(TONES['wood'][0], INK, 0.25), wall)
    for post in (0.0, 0.245, 0.49, 0.715):
        cover(picture, TONES['wood'][1] * 0.62, line_at((away - post) * width / 2, 7) * wall)
    storey = height / count
    for k in range(-1, count + 1):
        rise = (k + 0.98) * storey - 16 * away**2.2 * 1.6
        roof = smooth(-1, 1, y - rise) * smooth(1, -1, y - rise - 15 - 7 * (1 - away)) * inside((away - 0.95) * width / 2)
        cover(picture, mix(JADE_DEEP * 1.15, INK, 0.1), roof)
        cover(picture, GOLD, line_at(y - rise, 2) * inside((away - 0.95) * width / 2))
        cover(picture, INK_DEEP, smooth(26, 0, y - rise - 20) * smooth(-1, 1, y - rise - 16) * 0.5 * wall)
    return picture


def row(tone):
    """Of a ranking, brighter for the first three."""
    return P.stripe_plate(684, 49, tone)


def shadow():
    """The master's shadow, without a face."""
    return P.face_medallion(S.portrait('violet', 'ink', 'steel'), 160)


def common():
    """What the callings carry, before names. The sword also stands for the power to fight."""
    carried = S.sword('silver'), S.talisman('符'), S.bow('wood'), S.gourd('gold')
    return {icon: P.thing(thing, 34) for icon, thing in zip((193, 36, 125, 6), carried)}


def pictures():
    """In the folder "interfacetexture": the player before his shadow."""
    return {f'n_{60 + k}.png': P.face_medallion(face, 236) for k, face in enumerate(S.HEROES)}


ICONS = {
    0: common,
    4: lambda: {
        1: P.place(P.blank(160, 160), P.plate(96, 40, 'deep_jade', 'dim_gold', letters='已过', text_height=0.9), 32, 108),
        17: shadow(),
        21: P.cloud_ornament(110, 30),
        22: P.cloud_ornament(110, 30)[:, ::-1],
    },
    5: lambda: {25: lamp('leaf'), 26: lamp('steel'), 38: lock(), 42: lamp('ember'), 68: lamp('gold')},
    6: lambda: {
        5: P.thing(S.lantern('ember'), 40),
        10: P.plate(452, 528, 'ink', 'dim_gold', gloss=0, radius=4),
        13: P.thing(S.cloud('silver'), 60),
    },
    11: lambda: {1: row('gold'), 2: row('silver'), 3: row('ember'), 4: row('steel')},
    16: lambda: {8: P.plate(120, 36, 'deep_jade', 'dim_gold', gloss=0.2), 25: P.thing(S.lantern('ember'), 48)},
    36: lambda: {1: P.medallion(S.book('violet', '考'), 64)},
    109: lambda: {0: storeys()},
}
