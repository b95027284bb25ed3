"""What the pages of gems, washing and titles draw."""
import parts as P
import symbols as S
from palette import GOLD_DEEP, SLATE


def common():
    """An emblem, an empty place to put something into, a stone to wash with."""
    return {
        18: P.thing(S.plus('steel'), 64, margin=0.2),
        25: P.medallion(S.scroll('paper', '名'), 64),
        80: P.thing(S.gem('jade'), 40),
    }


def marks():
    """A property that is locked or not, and what isn't known yet."""
    return {23: P.thing(S.lock('gold'), 40), 24: P.thing(S.lock('steel'), 40), 41: P.thing(S.word('?', 'steel'), 80)}


def worn_frame():
    """Around a title."""
    return {24: P.plate(220, 70, 'mid_jade')}


def holes():
    """A hole that is chosen, one that isn't, and a piece without one for a crystal."""
    return {6: P.selected_cell(size=100), 8: P.cell(GOLD_DEEP, 100), 16: P.cell(SLATE, 100)}


def heads():
    """Behind the head of a panel."""
    return {1: P.dark_card(420, 138)}


def ground():
    """Where gems are laid."""
    return {1: P.dark_card(360, 120)}


def rows():
    """An arrow to what becomes of a thing."""
    return {6: P.thing(S.chevron('gold', 90), 44)}


ICONS = {
    0: common,
    5: marks,
    8: lambda: {3: P.title_plate(360, 52)},
    10: worn_frame,
    11: holes,
    13: heads,
    15: ground,
    16: rows,
}
