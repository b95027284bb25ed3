"""What the pages of gems, washing and titles draw."""
import parts as P
import symbols as S
from palette import GOLD_DEEP, SLATE


def common():
    """In set 0: an ornament, an emblem, an empty place to put something into, a stone to wash with."""
    return {
        12: P.cloud_ornament(180, 40),
        18: P.thing(S.plus('steel'), 64, margin=0.2),
        25: P.medallion(S.scroll('paper', '名'), 64),
        80: P.thing(S.moon('gold'), 40),
    }


def marks():
    """In set 5: a property that is locked or not, and what isn't known yet."""
    return {23: P.thing(S.lock('gold'), 40), 24: P.thing(S.lock('steel'), 40), 41: P.thing(S.word('?', 'steel'), 80)}


def worn_frame():
    """In set 10, around a title."""
    return {24: P.plate(220, 70, 'mid_jade')}


def set_title():
    """In set 8."""
    return {3: P.title_plate(360, 52)}


def holes():
    """In set 11: a hole that is chosen, one that isn't, and a piece without one for a crystal."""
    return {6: P.selected_cell(size=100), 8: P.cell(GOLD_DEEP, 100), 16: P.cell(SLATE, 100)}


def heads():
    """In set 13: behind the head of a panel."""
    return {1: P.dark_card(420, 138)}


def ground():
    """In set 15: where gems are laid."""
    return {1: P.dark_card(360, 120)}


def rows():
    """In set 16: an arrow to what becomes of a thing."""
    return {6: P.thing(S.chevron('gold', 90), 44)}
