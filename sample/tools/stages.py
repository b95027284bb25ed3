"""The stage map: its signs and paths, the picture of a chapter, and what a stage shows before it is entered."""
import numpy as np

import parts as P
import symbols as S
from frames import inside, line_at, rounded
from paint import canvas, cover, grid, mix, noise, ridge, smooth
from palette import GOLD, GOLD_DEEP, GOLD_LIGHT, INK, INK_DEEP, JADE_DEEP, MIST, MOON, PAPER, SLATE

SIGN = 92
PATHS = (84, 124)


def label():
    """Paper that fades out to both sides."""
    picture = P.stripe_plate(200, 34, 'night') * 0
    x, y = grid(200, 34)
    edge = rounded(x, y, 200, 34, 6, 1.5)
    cover(picture, mix(PAPER, PAPER * 0.82, np.clip(y / 34, 0, 1)[..., None]), inside(edge) * 0.95)
    cover(picture, GOLD_DEEP, line_at(edge, 1.4))
    return picture


def path(rise):
    """Dots from the left edge to the right one; `rise` tells how far they climb, of the height."""
    width, height = PATHS
    x, y = grid(width, height)
    picture = canvas(width, height)
    for time in np.linspace(0.04, 0.96, 9):
        bow = 0.12 * np.sin(time * np.pi)
        away = np.hypot(x - width * time, y - height * (0.5 + rise * (0.5 - time) - bow))
        cover(picture, INK_DEEP, inside(away - 5.5) * 0.8)
        cover(picture, GOLD_LIGHT, inside(away - 3.8))
    return picture


def sign(symbol, *look):
    """With room at the foot, for stars or a name."""
    return P.place(P.medallion([], SIGN, *look), P.thing(symbol, 54), 19, 11)


def map_icons():
    """The signs of stages, plain and lit, a pair for the last one of a chapter; labels, paths, the emblem."""
    return {
        1: sign(S.lantern('ember'), 'gold', JADE_DEEP * 1.5),
        2: sign(S.lantern('ember'), 'dim_gold'),
        3: P.divider(600, 12),
        5: sign(S.swords('cinnabar'), 'dim_gold'),
        6: sign(S.swords('cinnabar'), 'gold', JADE_DEEP * 1.5),
        13: label(),
        40: path(0.75),
        41: path(-0.75),
        30: P.engrave(P.title_plate(320, 60, beads=False), '荒山夜行', 'gold', 1.1, face=S.SERIF),
    }


def tabs():
    """The difficulties, chosen and not."""
    tab = lambda word, chosen: P.plate(
        160, 52, 'mid_jade' if chosen else 'night', 'gold' if chosen else 'dim_gold', word, text_height=0.8)
    return {13: tab('普通', True), 14: tab('普通', False), 16: tab('困难', True), 17: tab('困难', False)}


def kinds():
    """The power that a stage asks for, and the badges of its kind."""
    badge = lambda letter, tone: P.medallion(S.word(letter, tone, 1.9), 64, tone)
    return {
        0: P.lettering('推荐战力', 22, 'gold'),
        36: badge('战', 'silver'),
        37: badge('守', 'jade'),
        38: badge('王', 'cinnabar'),
        40: badge('限', 'gold'),
    }


def chapter(width, height):
    """Mountains behind mountains under the moon, mist between them."""
    x, y = grid(width, height)
    picture = canvas(width, height)
    cover(picture, mix(INK, SLATE, np.clip(y / height * 1.3, 0, 1)[..., None]), np.ones(x.shape))
    moon = np.hypot(x - width * 0.83, y - height * 0.17) - height * 0.075
    cover(picture, MOON, np.exp(-np.maximum(moon, 0) / (height * 0.09)) * 0.3)
    cover(picture, MOON, inside(moon))
    for step, level in enumerate((0.34, 0.5, 0.68, 0.88)):
        crest = height * (level - 0.3 * (ridge(width, width / (3 + step), 17 * step + 3) - 0.45))
        below = inside(crest[None, :] - y)
        ground = mix(mix(SLATE, JADE_DEEP, 0.6), INK_DEEP, 0.15 + 0.2 * step)
        cover(picture, ground, below)
        cover(picture, MIST, below * np.exp(-np.maximum(y - crest[None, :], 0) / 5) * 0.22)
        wisps = smooth(0.45, 0.8, noise(width, height, height / 3, 7, 5 + step, 0.5, 4))
        cover(picture, MIST, wisps * np.exp(-((y - height * (level + 0.12)) / (height * 0.06))**2) * 0.35)
    edge = rounded(x, y, width, height, 10, 1)
    picture[..., 3] *= inside(edge)
    cover(picture, GOLD, line_at(edge, 1.6))
    return picture


def imp(skin, horns):
    """The face of an imp: horns, burning eyes and tusks."""
    D = S.draw
    return [
        (horns, S.steps(D('poly', (0.22, -0.45), (0.62, -0.5), (0.8, -1.05)), D('mirror'))),
        (skin, S.steps(D('poly', (0.5, -0.25), (1.0, -0.42), (0.55, 0.2)), D('mirror'))),
        (skin, D('blob', (0, -0.72), (0.52, -0.5), (0.6, 0.1), (0.34, 0.62), (0, 0.8), (-0.34, 0.62), (-0.6, 0.1),
                 (-0.52, -0.5))),
        ('flat ink', S.steps(D('poly', (0.08, -0.1), (0.5, -0.34), (0.44, 0.06)), D('mirror'))),
        ('gold', S.steps(D('disc', 0.3, -0.1, 0.1), D('mirror'))),
        ('flat ink', D('blob', (-0.36, 0.3), (0, 0.26), (0.36, 0.3), (0.2, 0.56), (-0.2, 0.56))),
        ('paper', S.steps(D('poly', (0.14, 0.3), (0.32, 0.3), (0.25, 0.5)), D('mirror'))),
    ]


def foe(layers, size=160):
    return P.face_medallion(layers, size)


def pictures():
    """In the folder "interfacetexture"."""
    return {
        'chapter_1.jpg': chapter(1040, 468),
        **{f'stage_{kind + 1}.jpg': P.scene_card(356, 188, kind) for kind in range(3)},
        'boss_red_imp.png': foe(imp('cinnabar', 'wood')),
        'boss_imp_king.png': foe(imp('violet', 'gold')),
    }


ICONS = {7: tabs, 24: map_icons, 25: kinds}
