"""What the lucky draws show, and the offers for new players."""
import celebrations
import frames as F
import parts as P
import symbols as S
from palette import CINNABAR, GOLD_DEEP, INK, JADE, JADE_DEEP, MOON

DAYS = '一二三四五六七'


def title(letters, width=300):
    return P.engrave(P.title_plate(width, 56), letters, 'gold', 1.0, face=S.SERIF)


def gift_signs():
    """A price, the signs of two gifts, and an ornament."""
    return {
        10: P.thing(S.ingot('gold'), 40),
        12: P.thing(S.lantern('jade'), 64),
        13: P.thing(S.lantern('ember'), 64),
        14: P.cloud_pair(150, 60),
    }


def card_style():
    """Around a card, in the colour of what it promises."""
    return {'StaticNormal': F.style(F.card(MOON * 0.32, INK * 0.8, MOON))}


def gift_styles():
    """Behind the titles of two gifts."""
    return {
        'StaticNormalBlue': F.style(F.card(JADE_DEEP, INK, JADE)),
        'StaticNormalRed': F.style(F.card(CINNABAR * 0.55, INK, GOLD_DEEP)),
    }


def plate():
    """Behind what a draw can bring."""
    return {27: P.plate(280, 40, 'night', 'dim_gold', gloss=0.15)}


def in_bars():
    """Discounts, which lie over the corner of a thing, and what is bought."""
    discount = P.place(P.blank(90, 50), P.plate(52, 26, 'cinnabar', letters='特价', text_height=1.2), 0, 0)
    return {
        72: discount,
        73: discount,
        74: discount,
        82: P.plate(160, 60, 'deep_jade', 'dim_gold', letters='已购买', text_height=0.9, gloss=0.2),
    }


def five_gods():
    """The title, and the box."""
    return {10: title('财神到'), 11: P.thing(S.chest('cinnabar'), 160)}


def upright_scene(width, height, kind, art):
    picture = P.scene_card(width, height, kind)
    return P.place(picture, P.thing(art, width - 40), 20, height - width + 10)


def seven_days():
    """A window that fills the screen, with the lantern at its left."""
    ground = P.plate(1136, 640, 'night', 'ink', gloss=0, radius=2)
    P.place(ground, F.window_rim(F.Panel(44, 1136, 640)).picture, 0, 0)
    return P.place(ground, upright_scene(230, 548, 1, S.lantern('ember')), 24, 68)


def pictures():
    """In the folder "interfacetexture"."""
    return {
        'xinwupin.png': P.title_plate(1136, 300, beads=False),
        'xinwupin_biaoti.png': title('灯市有赏', 400),
        'quan_7.png': celebrations.rays(256),
        'maijisongji.png': P.plate(130, 40, 'cinnabar', letters='买即送', text_height=0.9),
        'chengzhangjihua_01.jpg': P.place(P.scene_card(290, 540, 2), P.thing(S.portrait('jade', 'ink', 'gold'), 284), 3, 276),
        'chengzhangjihua_02.jpg': P.scene_card(760, 120, 1),
        'chengzhangzhushou01.jpg': seven_days(),
        'chengzhangzhushou02.jpg': P.scene_card(858, 92, 2),
        'chengzhangzhushou03.png': P.place(P.scene_card(330, 290, 1), P.thing(S.chest('jade'), 180), 75, 90),
        'chengzhangzhushou04.png': P.divider(858, 12),
        'libao02.png': celebrations.rays(340),
    }


def glow():
    """In the folder "texture/texiao"."""
    return {'xianji.png': celebrations.rays(256)}


ICONS = {
    3: lambda: {33: P.plate(200, 60, 'deep_gold', letters='立即购买', text_height=0.8)},
    4: gift_signs,
    13: lambda: {46: P.thing(S.ingot('gold'), 64)},
    17: lambda: {14: P.medallion(S.lock('violet'), 72, 'violet'), 15: P.medallion(S.lock('cinnabar'), 72, 'cinnabar')},
    24: plate,
    25: in_bars,
    27: five_gods,
    38: lambda: {11: title('七日之约'), 15: title('成长计划')},
    57: lambda: {15 + k: P.plate(112, 44, 'mid_jade', letters=f'第{day}天', text_height=0.85) for k, day in enumerate(DAYS)},
}
