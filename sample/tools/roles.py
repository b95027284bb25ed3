"""The pages that make and choose a role: their scenery, and set 100."""
import numpy as np

import parts as P
import symbols as S
from paint import cover, grid, mix, noise, smooth
from palette import GOLD, INK_DEEP, INK_SOFT, JADE_DEEP, MIST, SLATE
from title import HEIGHT, WIDTH, paint_scene

TERRACE = 568, 492  # its middle, from the upper left


def backdrop():
    """A round terrace of stone before the moon."""
    picture = paint_scene(titled=False)
    x, y = grid(WIDTH, HEIGHT)
    cover(picture, INK_DEEP, 0.30 + 0.35 * smooth(160, 520, abs(x - WIDTH / 2)))
    reach = lambda down=0: np.hypot((x - TERRACE[0]) / 200, (y - TERRACE[1] - down) / 34)
    grain = (0.8 + 0.4 * noise(WIDTH, HEIGHT, 30, 5, 4, stretch=4))[..., None]
    for down in range(24, 0, -2):
        cover(picture, mix(INK_SOFT, INK_DEEP, down / 24) * grain, smooth(1.01, 0.99, reach(down)))
    cover(picture, mix(mix(SLATE, MIST, 0.45), INK_SOFT, smooth(0, 1.2, reach())[..., None]) * grain,
          smooth(1.01, 0.99, reach()))
    for ring, strength in ((0.97, 0.8), (0.66, 0.35)):
        cover(picture, GOLD, np.exp(-((reach() - ring) / 0.016)**2) * strength)
    return picture


def panel(width, height):
    return P.place(P.dark_card(width, height), P.cloud_ornament(110, 44, 'dim_gold'), width - 126, height - 58)


def pictures():
    scene = backdrop()
    return {
        'denglu_4.jpg': scene[:, : WIDTH // 2],
        'denglu_3.jpg': scene[:, WIDTH // 2 :],
        'denglu_qian_01.png': P.drifting_mist(560, 130),
        'denglu_qian_02.png': P.drifting_mist(560, 130)[:, ::-1],
        'loading_3.png': P.title_plate(320, 48, beads=False),
        'bj_10.png': P.dark_card(336, 420),
    }


def empty_slot(width, height):
    picture = P.place(P.dark_card(width, height), P.medallion(S.plus('jade'), 64, 'dim_gold'), 20, 20)
    return P.place(picture, P.lettering('创建角色', 26, 'silver'), 104, 35)


def icons():
    """Frames and buttons; the callings' names, sayings, heads and chosen heads."""
    sayings = ('剑光所至，山月让路', '朱砂一点，百鬼夜伏', '弦上有风，千步无声', '一盏青灯，渡人渡己')
    series = lambda first, pictures: dict(enumerate(pictures, first))
    return {
        10: P.dark_card(250, 52),
        11: P.stripe_plate(304, 104, 'night'),
        12: P.medallion(S.arrow('gold', 270), 76),
        13: P.medallion(S.cross('cinnabar'), 60, 'dim_gold'),
        14: panel(300, 290),
        15: P.plate(304, 104, 'deep_jade', gloss=0.2, radius=8),
        16: empty_slot(304, 104),
        33: P.place(P.blank(70, 52), P.lettering('名号', 24), 2, 10),
        **series(40, (P.lettering(name, 64) for name in S.CALLINGS)),
        **series(50, (P.lettering(saying, 24, 'paper') for saying in sayings)),
        **series(60, (P.medallion(art, 96, 'steel') for art in S.HEROES)),
        **series(70, (P.medallion(art, 110, 'gold', JADE_DEEP) for art in S.HEROES)),
    }


ICONS = {100: icons}
