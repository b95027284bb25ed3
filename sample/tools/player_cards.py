"""What the pages that describe a player and compare two draw, and the one that combines gems."""
import parts as P
import symbols as S


def button(layers, caption):
    return P.medallion(layers, 76, caption=caption)


def common():
    """In set 0: the place of a picked-up thing, and the button that compares attributes."""
    return {54: P.cell(size=72), 55: button(S.person('skin', 'jade'), '属性')}


def no_vip():
    """In set 4."""
    return {5: P.plate(40, 26, 'steel', letters='零', text_height=1.2)}


def vip_levels():
    """In set 25, by level."""
    return {level: P.plate(40, 26, 'cinnabar', letters=letter, text_height=1.2) for level, letter in enumerate('一二三四五六七', 1)}


def gem_title():
    """In set 12."""
    return {16: P.title_plate(360, 48)}


def gem_arrow():
    """In set 15."""
    return {13: P.thing(S.arrow('gold', 90), 48)}


def gem_row():
    """In set 16."""
    return {2: P.plate(400, 80, 'night', 'dim_gold')}


def horcrux():
    """In set 23."""
    return {39: P.medallion(S.rune('violet'), 76, 'dim_gold')}


def comparisons():
    """Set 33."""
    return {6: button(S.wing('silver'), '羽翼'), 8: button(S.rune('violet'), '魂器')}


def sprites():
    """In set 113."""
    return {35: button(S.butterfly('violet'), '精灵')}
