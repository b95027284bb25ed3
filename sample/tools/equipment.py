"""What the pages of the bag and of equipment draw around their goods."""
import frames as F
import parts as P
import symbols as S
from paint import canvas, cover, grid, smooth
from palette import GOLD_DEEP, INK, INK_SOFT, JADE_DEEP


def heading(width=360, height=30):
    """A strip that fades to the right."""
    x, _ = grid(width, height)
    picture = canvas(width, height)
    cover(picture, JADE_DEEP, smooth(width, 0, x) * 0.8)
    return picture


def common():
    """An arrow for what is better, a button to use things, holes, where a piece is, a heading."""
    return {
        2: P.thing(S.arrow('leaf', 0), 24),
        16: P.plate(200, 60, 'deep_jade'),
        28: P.medallion([], 48),
        57: P.plate(64, 30, 'deep_jade', letters='已穿', text_height=0.75),
        58: P.plate(64, 30, 'night', letters='背包', text_height=0.75),
        68: heading(),
    }


def row_styles():
    """The row of a list."""
    return {'StaticNormal': F.style(F.card(INK_SOFT, INK, GOLD_DEEP, 0.8))}


def verdicts():
    """Which of two pieces is the weaker, and which the stronger."""
    return {31: P.thing(S.arrow('cinnabar', 180), 44), 33: P.thing(S.arrow('leaf', 0), 44)}


ICONS = {
    0: common,
    5: lambda: {1: P.thing(S.lock('steel'), 40)},
    24: verdicts,
    25: lambda: {69: P.lettering('战力', 24, 'gold')},
}
