"""What the pages draw that improve and compose equipment, and sell much of it at once."""
import frames as F
import parts as P
import symbols as S
from palette import GOLD_DEEP, INK, INK_SOFT, JADE, JADE_DEEP, SLATE

STONES = ('silver', 'leaf', 'water', 'violet', 'cinnabar')  # by quality


def common():
    """In set 0: star stones, a dark star, the plate of a title, a rune."""
    return {
        **{118 + quality: P.thing(S.star_stone(tone), 40) for quality, tone in enumerate(STONES)},
        154: P.thing(S.star('ink'), 32),
        189: P.title_plate(280, 44),
        213: P.thing(S.rune('ember'), 40),
    }


def chosen_row():
    """In set 2: a selected cell, with an arrow to what the page tells of it."""
    art = P.place(P.blank(128, 108), P.selected_cell(size=108), 0, 0)
    return {2: P.place(art, P.thing(S.chevron('gold', 90), 22, 30, 0.1), 105, 39)}


def tick():
    """In set 3."""
    return {11: P.thing(S.check('jade'), 44)}


def row_styles():
    """In set 16: rows of lists, plain, with gold and chosen."""
    return {
        'StaticNormal2': F.style(F.card(INK_SOFT * 0.9, INK, SLATE)),
        'StaticNormal6': F.style(F.card(INK_SOFT * 1.05, INK, GOLD_DEEP)),
        'StaticNormal7': F.style(F.card(JADE_DEEP, INK, JADE)),
    }
