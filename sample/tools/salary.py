"""What the salary's pages draw, and the pictures of the sweeps."""
import parts as P
import symbols as S
import frames as F
from palette import GOLD_DEEP, INK, INK_SOFT


def label(letters, material='deep_jade', width=190):
    return P.plate(width, 60, material, letters=letters, text_height=0.8)


def in_row(letters, material):
    return P.plate(136, 52, material, letters=letters, text_height=0.85)


def icons():
    """Buttons, and a place to tick."""
    return {
        7: label('兑换记录'),
        8: label('俸禄兑换', 'deep_gold'),
        9: label('去做任务', 'deep_gold'),
        14: in_row('兑换', 'deep_gold'),
        15: in_row('领取', 'deep_gold'),
        16: in_row('前往', 'deep_jade'),
        17: in_row('已领', 'steel'),
        18: label('关闭', 'night'),
        19: label('确认', 'deep_gold'),
        22: P.cell(size=40),
    }


def styles():
    return {'StaticNormal': F.style(F.card(INK_SOFT, INK, GOLD_DEEP * 1.4))}


# Panels of the first page, from its upper left corner: x, y, width and height.
PANELS = [(16, 76, 290, 128), (315, 76, 290, 128), (614, 76, 290, 128), (16, 212, 589, 244), (614, 212, 290, 244)]


def board(width, height, panels=()):
    picture = P.dark_card(width, height)
    for x, y, wide, high in panels:
        P.place(picture, P.plate(wide, high, 'night', 'dim_gold', gloss=0.1, radius=8), x, y)
    return picture


def pictures():
    return {
        'fanlibj.jpg': board(920, 560, PANELS),
        'fanlibj2.jpg': board(920, 560),
        'fanliziti.png': P.engrave(P.title_plate(360, 56), '提灯俸禄', 'gold', 1.0, face=S.SERIF),
        'bj_1.png': P.scene_card(752, 366, 1),
        'saodangwancheng.png': P.engrave(P.plate(280, 100, 'cinnabar', radius=12), '扫荡完成', 'paper', 0.8, face=S.SERIF),
    }


ICONS = {37: icons}
