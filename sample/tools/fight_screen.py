"""What lies over a fight: its buttons, its signs, and the bubbles and portraits of story talks."""
import numpy as np

import parts as P
import symbols as S
from paint import canvas, cover, grid, mix, smooth
from palette import GOLD, GOLD_DEEP, GOLD_LIGHT, INK, INK_DEEP, JADE_LIGHT, MOON, TONES

SIGNS = 7  # the image set of the two below
NEXT, WARNING = 2, 3


def away_from_middle(size):
    """In pixels."""
    x, y = grid(size, size)
    return np.hypot(x - size / 2, y - size / 2)


def rounded(tile):
    """A skill's tile, cut to a disc with a rim."""
    size = tile.shape[0]
    away, radius = away_from_middle(size), size / 2 - 3
    tile[..., 3] *= smooth(radius + 0.5, radius - 0.5, away)
    cover(tile, INK_DEEP, smooth(3.6, 2.6, abs(away - radius + 1)))
    cover(tile, mix(GOLD_LIGHT, GOLD_DEEP, grid(size, size)[1][..., None] / size), smooth(2, 1, abs(away - radius)))
    return tile


def ring(size, tone, width):
    picture = canvas(size, size)
    cover(picture, tone, np.exp(-((away_from_middle(size) - size / 2 + 2 * width) / width)**2))
    return picture


def shade(size):
    """What the sweep lays over the time that has passed."""
    picture = canvas(size, size)
    cover(picture, INK_DEEP, smooth(size / 2 - 3, size / 2 - 4, away_from_middle(size)) * 0.7)
    return picture


def streak():
    x, y = grid(256, 32)
    picture = canvas(256, 32)
    cover(picture, mix(GOLD, MOON, x[..., None] / 256), np.exp(-((y - 16) / 5)**2) * (x / 256)**2 * smooth(256, 236, x))
    return picture


def talk_ground():
    """Darkest behind the portrait, at the left."""
    x, y = grid(128, 64)
    picture = canvas(128, 64)
    cover(picture, mix(INK_DEEP, INK, x[..., None] / 128), smooth(0, 10, y) * (0.94 - 0.14 * x / 128))
    return picture


def bust(layers):
    return P.place(P.blank(256, 256), P.thing(layers, 236, margin=0), 10, 20)


def in_numbers():
    """The combo, the way onward, the potion, a monster out of sight."""
    onward = P.place(P.blank(150, 70), P.lettering('前行', 34, 'gold'), 0, 12)
    pointer = P.place(P.blank(46, 46), P.medallion([], 34, 'cinnabar'), 6, 6)  # there is no room for more
    return {
        10: P.place(P.blank(100, 100), P.lettering('连击', 34, 'ember'), 4, 52),
        11: P.place(onward, P.thing(S.arrow('gold', 90), 70), 80, 0),
        32: P.medallion(S.gourd('cinnabar'), 96),
        174: P.place(pointer, P.thing(S.chevron('cinnabar', 90), 13, 20), 33, 13),
    }


def signs():
    """Icon 1 tells how large the lights around buttons are: twice its size."""
    return {
        1: P.light_spot(64),
        NEXT: P.place(P.blank(128, 88), P.thing(S.chevron('gold', 180), 36), 46, 26),
        WARNING: P.engrave(P.title_plate(240, 48, TONES['cinnabar'][0]), '妖王现身', 'gold', 1.15, face=S.SERIF),
        53: P.medallion(S.lock('steel'), 90, 'steel'),
    }


def charge_bar():
    """The fill is drawn at twice its size."""
    fill = P.place(P.blank(150, 14), P.bar_fill('ember', 144, 8), 3, 3)
    return {1: fill, 2: P.bar_frame(300, 28), 4: P.bar_frame(300, 28, 'ember')}


def charge_words():
    words = ((7, '蓄', 'jade'), (6, '聚', 'gold'), (5, '满', 'ember'))
    return {icon: P.lettering(letter, 30, tone) for icon, letter, tone in words}


def pictures():
    """In the folder "interfacetexture"."""
    return {
        'guang.png': streak(),
        'quan_2.png': shade(128),
        'zidongzhandou01.png': P.medallion(S.swords('silver'), 96, caption='自动'),
        'zidongzhandou02.png': P.medallion(S.swords('jade'), 96, 'jade', caption='手动'),
        **{f'bust_{number}.png': bust(hero) for number, hero in enumerate(S.HEROES, 1)},
    }


def still(icon, *places):
    """A picture of set 7 that goes through these offsets, five a second."""
    return [
        {'srcImageSetID': SIGNS, 'iconID': icon, 'time': 200 * step, 'xoffset': x, 'yoffset': y}
        for step, (x, y) in enumerate(places)
    ]


ANIMATIONS = {
    36: still(NEXT, (0, 0), (0, -3), (0, -6), (0, -3), (0, 0)),
    58: still(WARNING, (-240, -48), (-240, -45), (-240, -48)),
}


ICONS = {
    0: lambda: {70: P.thing(S.chevron('paper', 180), 32), 124: talk_ground()},
    1: in_numbers,
    5: lambda: {17: ring(128, JADE_LIGHT, 3)},
    SIGNS: signs,
    8: charge_bar,
    36: charge_words,
}
