"""The player's panel in a town and his bar in a fight, the offer to relive, and voice messages."""
import frames as F
import overlays
import parts as P
import symbols as S
from paint import canvas, cover, grid
from palette import GOLD_DEEP, GOLD_LIGHT, INK, INK_DEEP, JADE_DEEP

D = S.draw


def backing():
    return P.plate(400, 110, 'ink', 'dim_gold', gloss=0.1, radius=12)


def town_panel():
    return P.place(backing(), P.thing(S.swords('gold'), 26), 96, 6)


def fight_bar():
    """With a trough for each of the three bars."""
    picture = backing()
    x, y = grid(400, 110)
    for top, bottom in ((36, 58), (61, 81), (84, 103)):
        cover(picture, INK_DEEP * 0.4, (x > 97) * (x < 389) * (y > top) * (y < bottom) * 0.9)
    return picture


def outline(width, height):
    picture = canvas(width, height)
    x, y = grid(width, height)
    cover(picture, GOLD_DEEP, (x < 1) | (x > width - 1) | (y < 1) | (y > height - 1))
    return picture


def waves(count):
    arcs = (D('curve', 0.2, (x, -r), (x + r / 2, 0), (x, r)) for x, r in ((-0.7, 0.3), (-0.3, 0.6), (0.1, 0.9))[:count])
    return P.thing([('jade', S.steps(*arcs))], 24, 30)


def microphone():
    stand = S.steps(D('curve', 0.12, (-0.55, 0), (0, 0.58), (0.55, 0)), D('line', 0.12, (0, 0.6), (0, 0.95)))
    return [('silver', D('box', -0.3, -0.9, 0.3, 0.3, 0.3)), ('gold', stand)]


def loudness(step):
    """Upright: the game turns it onto its side."""
    return P.place(canvas(30, 120), P.bar_fill('jade', 40 + 20 * step, 16).swapaxes(0, 1), 7, 40 - 10 * step)


def sign(letters):
    """What the game does by itself, in the middle of 256 by 39."""
    return P.engrave(P.title_plate(256, 39), letters, 'gold', 1.1)


def common():
    small = lambda letters, tone: P.plate(72, 28, tone, letters=letters, text_height=1.2)
    return {
        5: overlays.health('white'),
        9: waves(3),
        10: waves(1),
        20: fight_bar(),
        24: overlays.health('ember'),
        82: P.thing(S.lantern('silver'), 48),
        89: P.medallion(S.arrow('gold', 270), 60),
        133: P.plate(100, 40, 'night'),
        151: small('充值', 'deep_gold'),
        152: small('商城', 'deep_jade'),
    }


def bars():
    """Half of the escort's road, and its fill."""
    return {22: P.bar_frame(400, 24)[:, :200], 23: P.bar_fill('deep_jade', 388, 12)}


def button_style():
    return {'StaticNormal3': F.style(F.card(JADE_DEEP, INK, GOLD_LIGHT))}


ICONS = {
    0: common,
    1: lambda: {36: P.medallion(microphone(), 72), **{37 + step: loudness(step) for step in range(5)}},
    25: bars,
    36: lambda: {4: town_panel(), 8: outline(384, 10), 20: sign('自动寻路中'), 21: sign('自动战斗中')},
}
