"""What the pages of unions draw: their badges and buildings, what they are raised with, and the ways to train."""
import frames as F
import parts as P
import symbols as S
from palette import GOLD, INK, INK_DEEP, JADE_DEEP

BADGES = 68  # its own image set

SIGNS = (
    S.lantern('ember'),
    S.moon('gold'),
    S.swords('silver'),
    S.flame(),
    S.wing('silver'),
    S.paw('ember'),
    S.bell('gold'),
    S.fan('jade'),
    S.shield('gold'),
    S.butterfly('violet'),
    S.compass('gold'),
    S.gourd('jade'),
)


def badges():
    """For the card of a union, and small ones, from 20 on, for the names over heads."""
    return {
        **{k: P.medallion(sign, 96, 'gold', JADE_DEEP) for k, sign in enumerate(SIGNS)},
        **{20 + k: P.thing(sign, 26) for k, sign in enumerate(SIGNS)},
    }


def marks():
    """The button that raises a building, and what that takes: experience and funds."""
    return {
        35: P.plate(150, 52, 'old_gold', letters='升级', text_height=0.85),
        47: P.medallion(S.star('jade'), 48),
        48: P.medallion(S.coin('gold', None), 48),
    }


def grounds():
    """Behind the name of a chosen union, behind a building, and the sign of what there is to do."""
    return {0: P.title_plate(320, 52), 1: P.dark_card(480, 400), 3: P.medallion(S.swords('gold'), 64)}


def training():
    """The two ways to train."""

    def card(kind, sign, name):
        picture = P.place(P.scene_card(360, 300, kind), P.medallion(sign, 130), 115, 56)
        return P.engrave(picture, name, 'paper', 0.16, 0, 0.62)

    return {5: card(0, S.swords('gold'), '竞技场'), 6: card(2, S.cup('gold'), '霸王之战')}


# What the members do together: a picture, and a sign upon it.
ACTIVITIES = {'guard': (1, S.shield('jade')), 'ground': (0, S.staff('gold')), 'battle': (2, S.swords('gold'))}


def activities():
    """A title in set 16, the field of an exercise or a hunt in set 17, and the measure of an arrow in set 8."""
    field = P.place(P.scene_card(564, 234, 0), P.thing(S.lantern('ember'), 130), 390, 52)
    return {
        8: lambda: {8: P.dark_card(360, 260), 11: P.thing(S.chevron('gold', 90), 76)},
        16: lambda: {26: P.engrave(P.title_plate(230, 48, beads=False), '帮会演武', 'gold', 1.1)},
        17: lambda: {11: field},
    }


def standing_style():
    """Around how he stands in the battle."""
    return {'StaticNormal': F.style(F.inner(INK_DEEP, INK, GOLD, 0.85))}


def battle():
    """Tabs of its reports, the button to its rewards, and the rows of the first three."""
    tabs = {64: 'night', 65: 'jade', 66: 'deep_jade', 67: 'old_gold'}
    return {
        27: lambda: {55: P.medallion(S.chest('gold'), 76, caption='奖励')},
        40: lambda: {22: P.plate(360, 44, 'deep_jade'), 23: P.plate(360, 44, 'night')},
        43: lambda: {number: P.plate(110, 42, tone) for number, tone in tabs.items()},
    }


def pictures():
    """The hall and the shop, what the members do together, and an empty place for the best of a battle."""

    def view(kind, sign):
        return P.place(P.scene_card(640, 320, kind), P.thing(sign, 210), 215, 70)

    def card(kind, sign):
        return P.place(P.scene_card(420, 156, kind), P.thing(sign, 104), 286, 26)

    return {
        **{f'union_{name}.jpg': card(*look) for name, look in ACTIVITIES.items()},
        'jianzhu_dating.jpg': view(2, S.lantern('ember')),
        'jianzhu_shangdian.jpg': view(1, S.chest('cinnabar')),
    }


ICONS = {5: marks, 12: grounds, 44: training, BADGES: badges, **activities(), **battle()}
