"""What tells how a fight goes and how it ends: bars of enemies, the time, the settlement and its cards, a death."""
import numpy as np

import overlays
import parts as P
import symbols as S
import teams
from frames import inside, rounded
from paint import canvas, cover, grid, mix, smooth
from palette import GOLD, GOLD_LIGHT, INK_DEEP, TONES

# Of a boss's health; each layer has the next one below it.
LAYERS = {91: 'leaf', 92: 'water', 93: 'violet', 94: 'ember', 95: 'cinnabar'}


def rim(width, height):
    """A frame that lies over what it holds."""
    x, y = grid(width, height)
    picture = canvas(width, height)
    edge = rounded(x, y, width, height, 5, 1.5)
    cover(picture, INK_DEEP, np.clip(2.4 - np.abs(edge + 1), 0, 1))
    cover(picture, mix(GOLD_LIGHT, GOLD, np.clip(y / height, 0, 1)[..., None]), np.clip(1.2 - np.abs(edge), 0, 1))
    return picture


def in_common():
    return {
        59: rim(100, 16),
        90: P.place(canvas(286, 40), rim(286, 24), 0, 0),
        **{icon: overlays.health(tone) for icon, tone in LAYERS.items()},
        96: teams.removal(P.bar_fill('cinnabar', 360, 24)),
        139: P.thing(S.rune('jade'), 40),  # brings back to life
    }


def in_marks():
    """The digits of a clock that runs, and how many monsters have fallen."""
    sign = lambda letter: P.emblem(22, 28, S.digit(letter, 'white'), 0)
    return {
        **P.digits(3, 'white'),
        27: sign(':'),
        30: sign('/'),
        31: sign('×'),
        32: P.thing(S.swords('cinnabar'), 28),
        34: P.thing(S.hourglass('gold'), 36),
    }


def in_bars():
    """How fast the server answers, and a full battery."""
    case = S.D('box', -0.95, -0.5, 0.75, 0.5, 0.12)
    tip = S.D('box', 0.75, -0.2, 0.95, 0.2, 0.05)
    battery = [('steel', S.steps(case, tip)), ('leaf', S.D('box', -0.8, -0.34, 0.6, 0.34, 0.05))]
    wifi = {icon: P.thing(S.wifi(tone), 32) for icon, tone in ((13, 'cinnabar'), (14, 'ember'), (15, 'gold'), (16, 'leaf'))}
    return {**wifi, 17: P.thing(battery, 32)}


def card(material, rims=(0, 7), width=201, height=138):
    """A playing card that lies on its side."""
    dark, plain, _ = TONES[material]
    x, y = grid(width, height)
    picture = canvas(width, height)
    edge = rounded(x, y, width, height, 10, 3)
    cover(picture, INK_DEEP, inside(edge - 2) * 0.9)
    cover(picture, mix(plain, dark, np.hypot(x / width - 0.5, y / height - 0.5)[..., None] * 1.4), inside(edge))
    for inset in rims:
        line = rounded(x, y, width, height, 10 - inset / 2, 4 + inset)
        cover(picture, GOLD if inset else GOLD_LIGHT, np.clip(1.1 - np.abs(line), 0, 1) * 0.85)
    return picture


def back(material, art):
    return P.place(card(material), P.thing(art, 84), 58, 27)


def paid_back():
    """The price stands at its lower edge."""
    picture = P.place(card('deep_gold'), P.thing(S.lantern('gold'), 72), 64, 14)
    return {9: P.place(picture, P.plate(120, 38, 'ink', 'dim_gold', gloss=0), 62, 92)}


def in_qualities():
    """Both sides of a free card."""
    return {2: back('deep_jade', S.moon('gold')), 3: card('night', (0, ))}


def stamp(letter, tone):
    """A seal in a ring of light."""
    picture = P.place(P.blank(200, 200), P.light_spot(200, TONES[tone][1], 1.6), 0, 0)
    return P.place(picture, P.thing([(tone, S.steps(S.D('ring', 0, 0, 0.95, 0.09), S.D('text', letter, height=1.25)))], 170),
                   15, 15)


def wing():
    """The right one of the two wings that frame a grade."""
    picture = P.thing(S.wing('gold')[:1], 300, 220, 0)[:, 150:]
    picture[..., 3] *= smooth(0, 24, grid(150, 220)[0])
    return picture


def heading(letters, tone):
    return P.engrave(P.title_plate(360, 64), letters, tone, 1.2, face=S.SERIF)


def pictures():
    """In the folder "interfacetexture"."""
    return {
        's.png': stamp('绝', 'ember'),
        'a.png': stamp('优', 'gold'),
        'b.png': stamp('良', 'jade'),
        'wancheng.png': stamp('胜', 'jade'),
        'quan_1.png': wing(),
        'xuanzhejiangli.png': heading('翻牌得宝', 'gold'),
        'shibai.png': heading('灯火已熄', 'cinnabar'),
        'shijiandao.png': heading('时辰已到', 'cinnabar'),
        'dengdaifuhuo.png': heading('等待复活', 'silver'),
        'xinjilu.png': heading('新的记录', 'gold'),
        'zhandoushengli.png': heading('得胜而归', 'gold'),
        'zhandoushibai.png': heading('铩羽而归', 'silver'),
        'lingqujiangli.png': heading('请收奖励', 'gold'),
    }


ICONS = {0: in_common, 5: in_marks, 6: paid_back, 15: in_qualities, 25: in_bars}
