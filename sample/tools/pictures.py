"""Single pictures: what the start-up shows, the backdrops of the pages, halos and great words."""
import numpy as np
from PIL import Image, ImageDraw, ImageFont

import parts as P
import symbols as S
from files import LANGUAGE, folder
from paint import canvas, cover, grid, mix, noise, ridge, smooth, to_image
from palette import (
    CINNABAR,
    GOLD_DEEP,
    GOLD_LIGHT,
    INK,
    INK_DEEP,
    INK_SOFT,
    JADE,
    JADE_DEEP,
    JADE_LIGHT,
    MIST,
    MOON,
    PAPER,
    SLATE,
    TONES,
)
from shapes import cast, emblem
from title import BRUSH, HEIGHT, TITLE, WIDTH, paint_scene


def halves(picture):
    return picture[:, : WIDTH // 2], picture[:, WIDTH // 2 :]


def logo(width=440, height=130):
    """The name of the game, one line of gold brush strokes before a low moon."""
    picture = canvas(width, height)
    x, y = grid(width, height)
    away = np.hypot(x - width * 0.5, y - height * 0.5) - height * 0.44
    cover(picture, JADE_LIGHT, np.exp(-np.maximum(away, 0) / 14) * 0.35)
    cover(picture, mix(JADE_DEEP, INK, np.clip(y / height, 0, 1)[..., None]), np.clip(0.5 - away, 0, 1) * 0.9)
    font = ImageFont.truetype(BRUSH, 118)
    ink = Image.new('L', (width, height))
    pen, step = ImageDraw.Draw(ink), width / len(TITLE)
    for place, letter in enumerate(TITLE):
        left, top, right, bottom = font.getbbox(letter)
        pen.text(
            (step * (place + 0.5) - (left + right) / 2, height / 2 - (top + bottom) / 2), letter, font=font, fill=255
        )
    cast(picture, np.asarray(ink) / 255, 'gold', 0.8)
    return picture


def page_backdrop():
    """What lies behind every full page: the same mountains, late at night."""
    picture = paint_scene(titled=False, moon=False)
    cover(picture, mix(INK, INK_DEEP, 0.5), np.full((HEIGHT, WIDTH), 0.62))
    return picture


def model_backdrop(width=420, height=460, tone=JADE):
    """Light and a round floor for who stands before it."""
    x, y = grid(width, height)
    picture = canvas(width, height)
    cover(picture, mix(INK_SOFT, INK_DEEP, np.clip(y / height, 0, 1)[..., None]), np.ones(x.shape))
    cover(
        picture,
        tone,
        np.exp(-(((x - width / 2) / (width * 0.3)) ** 2) - ((y - height * 0.45) / (height * 0.36)) ** 2) * 0.42,
    )
    for radius, alpha in ((0.42, 0.9), (0.35, 0.5), (0.20, 0.4)):
        ring = np.hypot((x - width / 2), (y - height * 0.84) * 3.2) - width * radius
        cover(picture, GOLD_LIGHT, np.exp(-np.abs(ring) / 3) * alpha)
    floor = np.hypot((x - width / 2), (y - height * 0.84) * 3.2) - width * 0.42
    cover(picture, MOON, np.exp(-np.maximum(floor, 0) / 26) * 0.12)
    cover(
        picture, MIST, smooth(0.45, 0.8, noise(width, height, 80, 9, 5, 0.5, 4)) * smooth(height * 0.5, height, y) * 0.3
    )
    picture[..., 3] *= smooth(0, width * 0.12, np.minimum(x, width - x)) * smooth(
        0, height * 0.10, np.minimum(y, height - y)
    )
    return picture


def soft_light(size=512):
    """White light that takes any colour."""
    return P.light_spot(size, np.ones(3), 1.6)


def danger():
    """Red that creeps in from the edges when life runs low."""
    x, y = grid(568, 320)
    picture = canvas(568, 320)
    edge = np.minimum(np.minimum(x, 568 - x) / 1.5, np.minimum(y, 320 - y))
    cover(picture, CINNABAR * 0.9, np.exp(-edge / 26) * (0.7 + 0.5 * noise(568, 320, 50, 3, 4)))
    return picture


def beam(width=256, height=512):
    """A shaft of light from above."""
    x, y = grid(width, height)
    picture = canvas(width, height)
    spread = (x - width / 2) / (width * (0.12 + 0.3 * y / height))
    picture[..., :3] = GOLD_LIGHT
    picture[..., 3] = (
        np.exp(-(spread**2) * 2.2) * smooth(height, height * 0.55, y) * smooth(0, height * 0.08, y) * 0.6
    )
    return picture


def swash(width=520, height=150, tone=INK_DEEP):
    """A single broad stroke of ink, dry at its end."""
    x, y = grid(width, height)
    picture = canvas(width, height)
    hairs = noise(width, height, 7, 5, 3, 0.6, 30)
    body = 1 - np.abs(y - height * (0.5 + 0.06 * np.sin(x / width * 5))) / (height * 0.42)
    cover(
        picture,
        tone,
        smooth(0.0, 0.16, body - smooth(width * 0.45, width, x) * hairs * 1.35) * smooth(0, width * 0.03, x) * 0.92,
    )
    return picture


def great_word(letters, tone='gold', size=96, stroke=True):
    """A banner word on a stroke of ink."""
    word = P.lettering(letters, size, tone)
    height, width = word.shape[:2]
    if not stroke:
        return word
    return P.place(swash(width + 160, height + 30), word, 80, 15)


def grade(letter, tone):
    """The seal of how well something was done."""
    return emblem(
        180,
        180,
        [
            (tone, lambda pen: pen.star(0, 0, 0.98, 0.86, 16)),
            ('night', lambda pen: pen.disc(0, 0, 0.74)),
            (tone, lambda pen: pen.ring(0, 0, 0.7, 0.04)),
            (tone, lambda pen: pen.text(letter, 0, 0, 1.15)),
        ],
        0.03,
    )


def figure(number, size=360):
    """A traveller of one of the four callings, in a soft light."""
    picture = soft_light(size)
    picture[..., :3] = TONES[('water', 'violet', 'leaf', 'rose')[number]][1]
    picture[..., 3] *= 0.5
    return P.place(picture, emblem(size, size, S.HEROES[number], 0.1), 0, 0)


def map_half(side):
    """Half of the map of the known world: ink on old paper."""
    width, height = 1136, 640
    x, y = grid(width, height)
    picture = canvas(width, height)
    paper = noise(width, height, 260, 41, 6)
    cover(picture, mix(PAPER * 0.72, PAPER * 0.94, paper[..., None]), np.ones(x.shape))
    land = noise(width, height, 300, 52, 7, 0.55)
    sea = smooth(0.49, 0.47, land)
    cover(picture, mix(SLATE, JADE_DEEP, 0.4), sea * 0.55)
    cover(picture, INK_DEEP, np.exp(-np.abs(land - 0.48) / 0.0022) * 0.75)
    for row in range(9):
        line = 70 * row + 60 - 46 * (ridge(width, 90, 60 + row) - 0.45)
        below = y - line[None, :]
        here = smooth(0.53, 0.60, land) * smooth(-1, 1, below) * np.exp(-np.maximum(below, 0) / 20)
        cover(picture, INK_SOFT, here * 0.6)
    cover(
        picture, GOLD_DEEP * 0.5, smooth(190, 0, np.minimum(np.minimum(x, width - x), np.minimum(y, height - y))) * 0.35
    )
    return picture[:, : width // 2] if side == 0 else picture[:, width // 2 :]


def guide():
    """The one who shows the way."""
    return emblem(300, 420, S.portrait('jade', 'ink', 'gold'), 0.1)


def start_up():
    """Folder "patcherresource": shown before anything else has been loaded."""
    opening, login = halves(paint_scene()), halves(paint_scene(titled=False))
    button = lambda letters: P.plate(280, 84, 'deep_jade', letters=letters)
    return {
        'denglu_1.jpg': opening[0],
        'denglu_2.jpg': opening[1],
        'denglu_3.jpg': login[0],
        'denglu_4.jpg': login[1],
        'youxilogo.png': logo(),
        'loading_1.png': P.bar_frame(512, 64),
        'loading_2.png': loading_fill(),
        'loading_3.png': P.title_plate(320, 48, beads=False)[4:-4],
        'chongshi.png': button('重新连接'),
        'downloadnewversion.png': button('下载新版'),
        'queding.png': button('开始下载'),
    }


def loading_fill():
    """What fills the frame of the bar: the same size, with the frame's rim left free."""
    picture = canvas(512, 64)
    return P.place(picture, P.bar_fill('gold', 496, 48), 8, 8)


def pages():
    """Folder "interfacetexture": backdrops, halos, portraits and great words of the pages."""
    login = halves(paint_scene(titled=False))
    words = {
        'zhandoushengli': ('战斗胜利', 'gold'),
        'zhandoushibai': ('战斗失败', 'steel'),
        'shibai': ('失败', 'steel'),
        'shijiandao': ('时间到', 'ember'),
        'dengdaifuhuo': ('等待复活', 'water'),
        'wancheng': ('完成', 'gold'),
        'saodangwancheng': ('扫荡完成', 'gold'),
        'xinjilu': ('新纪录', 'ember'),
        'lingqujiangli': ('领取奖励', 'gold'),
        'xuanzhejiangli': ('选择奖励', 'gold'),
        'xinwupin_biaoti': ('获得新物品', 'gold'),
        'jinzhichenggong': ('晋职成功', 'gold'),
        'fanliziti': ('充值返利', 'gold'),
        '1': ('胜', 'gold'),
        '2': ('败', 'steel'),
        '3': ('对决', 'ember'),
    }
    scenes = {
        'chengzhangjihua_01': 0,
        'chengzhangjihua_02': 1,
        'chengzhangzhushou01': 2,
        'chengzhangzhushou02': 1,
        'fanlibj': 2,
        'fanlibj2': 0,
        'jianzhu_dating': 0,
        'jianzhu_shangdian': 1,
        'jinglingbeijing_01': 1,
        'jinglingbeijing_02': 0,
        'scbj': 2,
        'guankamap_28': 1,
    }
    return {
        'bj.png': page_backdrop(),
        'bj_1.png': P.scene_card(700, 240, 1),
        'bj_2.png': soft_light(256),
        'bj_3.png': P.magic_circle(360),
        'bj_4.png': P.scene_card(760, 360, 0),
        'bj_5.png': model_backdrop(),
        'bj_6.png': guide(),
        'bj_7.png': P.rays(420, 16),
        'bj_8.png': P.dark_card(260, 300),
        'bj_9.png': model_backdrop(420, 460, SLATE),
        'bj_10.png': P.title_plate(640, 120),
        'quan_1.png': swash(),
        'quan_2.png': P.magic_circle(320, 'jade'),
        'quan_3.png': P.rays(320),
        'quan_5.png': danger(),
        'quan_6.png': P.rays(512, 24, JADE_LIGHT),
        'quan_7.png': P.glow_ring(260),
        'guang.png': beam(),
        'jiangtai.png': P.half_frame(300, 120),
        'yuan_dl.png': P.dark_card(440, 190),
        'loading_3.png': P.title_plate(320, 40),
        'denglu_3.jpg': login[1],
        'denglu_4.jpg': login[0],
        'denglu_qian_01.png': P.cloud_ornament(360, 140),
        'denglu_qian_02.png': P.cloud_ornament(360, 140)[:, ::-1],
        'zidongzhandou01.png': P.medallion(S.swords('silver'), 104, caption='自动'),
        'zidongzhandou02.png': P.medallion(S.swords('ember'), 104, 'jade', caption='自动中'),
        **{f'0{number + 1}.png': figure(number) for number in range(4)},
        **{f'n_6{number}.png': figure(number, 256) for number in range(4)},
        'n_38.png': P.thing(S.pagoda('jade'), 200),
        **{name + '.png': great_word(letters, tone) for name, (letters, tone) in words.items()},
        **{name + '.jpg': P.scene_card(640, 320, kind) for name, kind in scenes.items()},
        's.png': grade('甲', 'gold'),
        'a.png': grade('乙', 'silver'),
        'b.png': grade('丙', 'bronze'),
        'tuijian.png': P.plate(90, 36, 'cinnabar', letters='推荐'),
        'wenhao.png': P.thing(S.word('?', 'violet', 2.1, S.SANS), 128),
        'qingdianji.png': P.thing(S.hand('skin'), 96),
        'xinwupin.png': P.sky_panel(720, 360, INK_SOFT, INK_DEEP),
        'libao02.png': P.thing(S.chest('cinnabar'), 240),
        'maijisongji.png': great_word('买一赠一', 'ember', 72),
        'jineng_putong2.png': P.medallion([], 120),
        'shengji_0.png': P.thing(S.arrow('leaf', 0), 96),
        'jinglingquan_02.png': P.magic_circle(320, 'violet'),
        'jingling01.png': P.half_frame(360, 300)[:, ::-1],
        'jingling02.png': P.half_frame(360, 300),
        'jinglingkuang01.png': P.selected_cell(GOLD_LIGHT, 140),
        'jinglingkuang02.png': P.selected_cell(JADE_LIGHT, 140),
        'paiweisai01.png': emblem(220, 260, S.person('night', 'night'), 0.1),
        'chengzhangzhushou03.png': P.title_plate(480, 80),
        'chengzhangzhushou04.png': P.title_plate(480, 80, CINNABAR * 0.4),
        'map_1.jpg': map_half(0),
        'map_2.jpg': map_half(1),
        **{f'tt0{5 + step}.png': P.burst(256, step / 4) for step in range(4)},
    }


def sheet(pictures, columns):
    """Pictures of one size side by side, row by row, as animated buttons play them."""
    rows = [np.concatenate(pictures[start : start + columns], axis=1) for start in range(0, len(pictures), columns)]
    return np.concatenate(rows)


def films():
    """What animated buttons show."""
    return {'wheel.png': sheet([P.wheel(136, step / 12) for step in range(12)], 4)}


def write(root, place, pictures):
    for name, picture in pictures.items():
        image, path = to_image(picture), folder(root, place) / name
        if path.suffix == '.jpg':
            night = Image.new('RGBA', image.size, tuple(np.uint8(INK_DEEP * 255)) + (255,))
            night.alpha_composite(image)
            night.convert('RGB').save(path, quality=88, optimize=True)
        else:
            image.save(path, optimize=True)


def make(root):
    write(root, 'patcherresource', start_up())
    write(root, 'interfacetexture', pages())
    write(root, f'{LANGUAGE}/texture', films())
