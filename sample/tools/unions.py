"""What the pages of unions draw: their badges and buildings, what they are raised with, and the ways to train."""
import parts as P
import symbols as S
from palette import JADE_DEEP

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
    """In set 5: the button that raises a building, and what that takes: experience and funds."""
    return {
        35: P.plate(150, 52, 'old_gold', letters='升级', text_height=0.85),
        47: P.medallion(S.star('jade'), 48),
        48: P.medallion(S.coin('gold', None), 48),
    }


def grounds():
    """In set 12: behind the name of a chosen union, behind a building, and the sign of what there is to do."""
    return {0: P.title_plate(320, 52), 1: P.dark_card(480, 400), 3: P.medallion(S.swords('gold'), 64)}


def training():
    """In set 44: the two ways to train."""

    def card(kind, sign, name):
        picture = P.place(P.scene_card(360, 300, kind), P.medallion(sign, 130), 115, 56)
        return P.engrave(picture, name, 'paper', 0.16, 0, 0.62)

    return {5: card(0, S.swords('gold'), '竞技场'), 6: card(2, S.cup('gold'), '霸王之战')}


def pictures():
    """The hall and the shop."""

    def view(kind, sign):
        return P.place(P.scene_card(640, 320, kind), P.thing(sign, 210), 215, 70)

    return {
        'jianzhu_dating.jpg': view(2, S.lantern('ember')),
        'jianzhu_shangdian.jpg': view(1, S.chest('cinnabar')),
    }


ICONS = {5: marks, 12: grounds, 44: training, BADGES: badges}
