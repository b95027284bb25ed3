"""What the pages that describe a player and compare two draw, and the one that combines gems."""
import parts as P
import symbols as S


def button(layers, caption):
    return P.medallion(layers, 76, caption=caption)


def common():
    """The place of a picked-up thing, and the button that compares attributes."""
    return {54: P.cell(size=72), 55: button(S.person('skin', 'jade'), '属性')}


ICONS = {
    0: common,
    4: lambda: {5: P.plate(40, 26, 'steel', letters='贵0', text_height=1.1)},
    12: lambda: {16: P.title_plate(360, 48)},
    15: lambda: {13: P.thing(S.arrow('gold', 90), 48)},
    16: lambda: {2: P.plate(400, 80, 'night', 'dim_gold')},
    23: lambda: {39: P.medallion(S.rune('violet'), 76, 'dim_gold')},
    33: lambda: {6: button(S.wing('silver'), '羽翼'), 8: button(S.rune('violet'), '魂器')},
    113: lambda: {35: button(S.butterfly('violet'), '精灵')},
}
