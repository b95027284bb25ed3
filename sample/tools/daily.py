"""What a player does and collects each day: tasks, bounties, signing in, gifts and achievements."""
import parts as P
import symbols as S
from frames import line_at, rounded
from paint import cover, grid
from palette import GOLD_DEEP


def stamp(letters, tone):
    """What has become of something, across its corner."""
    return P.plate(104, 40, tone, 'dim_gold', letters=letters, text_height=1.0, gloss=0.3)


def common():
    """What folds a list, the emblem of the daily tasks, and honour."""
    return {
        1: P.medallion(S.minus('gold'), 52),
        11: P.medallion(S.hourglass('gold'), 64),
        123: P.thing(S.cup('gold'), 40),
    }


def kinds():
    """The title of the daily tasks, and the kinds of bounties."""
    art = (S.scroll('paper'), S.swords('cinnabar'), S.lantern('ember'), S.moon('silver'), S.flame(), S.paw('ember'))
    return {7: P.title_plate(360, 52), **{22 + k: P.medallion(layers, 72) for k, layers in enumerate(art)}}


def title_band():
    """Behind the name of a task, and an empty place."""
    return {7: P.plate(280, 36, 'paper', 'dim_gold', gloss=0.2)}


def privileges():
    """What two days in a row bring. It also stands for higher levels."""
    return {44 + k: P.medallion(S.word('贵宾', height=1.1), 96) for k in range(2)}


def in_bars():
    """The badge of such a day."""
    return {11: P.plate(37, 38, 'cinnabar', letters='贵', text_height=1.1)}


def honour_frame():
    """Around the icon of an achievement."""
    x, y = grid(112, 112)
    picture = P.blank(112, 112)
    cover(picture, GOLD_DEEP * 1.3, line_at(rounded(x, y, 112, 112, 8, 4), 2.4))
    return {28: picture}


def in_flash():
    """The ring around the days in a row, and what stands for points of activity."""
    return {11: P.medallion([], 96), 12: P.thing(S.flame(), 64)}


ICONS = {
    0: common,
    3: lambda: {0: P.plate(128, 220, 'night', 'dim_gold', gloss=0.15, radius=10)},
    12: kinds,
    13: lambda: {2: stamp('已揭下', 'deep_jade'), 3: stamp('已完成', 'deep_gold'), 4: stamp('已放弃', 'steel')},
    16: title_band,
    17: lambda: {0: P.cloud_pair(150, 44)},
    23: privileges,
    24: honour_frame,
    25: in_bars,
    26: lambda: {60: stamp('已领取', 'deep_jade')},
    110: in_flash,
}
