"""What the pages of mercenaries and partners draw."""
import parts as P
import symbols as S
from palette import GOLD_LIGHT, MOON


def in_common():
    """The button that shows the rules."""
    return {26: P.medallion(S.book('jade'), 56)}


ICONS = {
    0: in_common,
    # Nobody has come along: drawn in a place that is wider than high.
    5: lambda: {46: P.place(P.blank(126, 96), P.medallion(S.plus('gold'), 96), 15, 0)},
    11: lambda: {  # frames around the heads of the second, the third and the chosen partner
        7: P.selected_cell(MOON, 100),
        9: P.selected_cell(GOLD_LIGHT * 0.75, 100),
        11: P.selected_cell(GOLD_LIGHT, 100),
    },
    12: lambda: {17: P.medallion(S.swords('gold'), 64)},
    24: lambda: {20: P.title_plate(500, 60, beads=False)},
}


def pictures():
    """In the folder "interfacetexture": what marks the strongest one."""
    return {'tuijian.png': P.plate(110, 36, 'cinnabar', letters='推荐')}
