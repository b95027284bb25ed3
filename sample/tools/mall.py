"""What the mall, the pages of VIPs and month cards and the blessing draw."""
import parts as P
import symbols as S
from palette import INK_SOFT, JADE_DEEP


def label():
    """Before the digits of a VIP level."""
    return {180: P.lettering('贵宾', 30)}


def marks():
    """The ground of a tab and of a gift for activity, the altar of the blessing and its lantern."""
    altar = P.medallion([], 300, 'dim_gold', JADE_DEEP)
    return {15: P.thing(S.lantern('ember'), 128, margin=0.12), 16: P.medallion([], 128, 'dim_gold', INK_SOFT), 20: altar}


def old_coin():
    """Before a price that holds no more."""
    return {11: P.thing(S.ingot('steel'), 40)}


def row():
    """The ground of a cell, and a sign over the blessing."""
    return {0: P.dark_card(452, 158), 17: P.medallion(S.coin('gold', None), 64)}


def emblem():
    """It looks the same from both sides."""
    return {19: P.medallion(S.cup('gold'), 64)}


def prices():
    """What a price is, how much comes with the first purchase, and the VIP levels."""
    def mark(letters, material):
        return P.plate(48, 28, material, letters=letters, text_height=1.1)

    levels = {level if level < 11 else level + 53: f'贵{level}' for level in range(1, 16)}
    return {
        41: mark('现价', 'deep_jade'),
        42: mark('原价', 'night'),
        43: P.place(P.blank(109, 67), P.plate(96, 30, 'cinnabar', letters='首充加倍', text_height=0.95), 6, 32),
        44: mark('售价', 'deep_jade'),
        **{level: P.plate(40, 26, 'cinnabar', letters=letters, text_height=1.1) for level, letters in levels.items()},
    }


def card(tone):
    return P.thing(S.scroll(tone, '月'), 100)


ICONS = {
    1: label,
    4: old_coin,
    5: marks,
    6: lambda: {6: P.plate(150, 48, 'old_gold', letters='充值', text_height=0.9)},
    16: row,
    17: emblem,
    25: prices,
    27: lambda: {48: card('gold')},
    35: lambda: {32: card('paper')},
    46: lambda: {2: P.dark_card(420, 100)},
    110: lambda: {13 + k: P.thing(S.word(letters, 'paper', 0.62), 128) for k, letters in enumerate(('充值', '元宝', '贵宾', '材料'))},
}
