"""What the pages draw that improve and compose equipment, and sell much of it at once."""
import frames as F
import parts as P
import symbols as S
from palette import GOLD_DEEP, INK, INK_SOFT, JADE, JADE_DEEP, SLATE

STONES = ('silver', 'leaf', 'water', 'violet', 'cinnabar')  # by quality


def common():
    """Star stones, a dark star, a rune."""
    return {
        **{118 + quality: P.thing(S.star_stone(tone), 40) for quality, tone in enumerate(STONES)},
        154: P.thing(S.star('ink'), 32),
        213: P.thing(S.rune('ember'), 40),
    }


def chosen_row():
    """A selected cell, with an arrow to what the page tells of it."""
    art = P.place(P.blank(128, 108), P.selected_cell(size=108), 0, 0)
    return {2: P.place(art, P.thing(S.chevron('gold', 90), 22, 30, 0.1), 105, 39)}


def row_styles():
    """Rows of lists, plain, with gold and chosen."""
    return {
        'StaticNormal2': F.style(F.card(INK_SOFT * 0.9, INK, SLATE)),
        'StaticNormal6': F.style(F.card(INK_SOFT * 1.05, INK, GOLD_DEEP)),
        'StaticNormal7': F.style(F.card(JADE_DEEP, INK, JADE)),
    }


ICONS = {0: common, 2: chosen_row, 3: lambda: {11: P.thing(S.check('jade'), 44)}}
