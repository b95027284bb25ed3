"""Single pictures: what the start-up shows, the backdrops of the pages, the film of an animated button."""
import numpy as np
from PIL import Image

import bag_art
import celebrations
import fight_end
import fight_screen
import fights
import hunt
import levels
import mercenaries
import modes
import offers
import parts as P
import ranks
import roles
import salary
import skill_pages
import sprite_art
import stages
import symbols as S
import teams
import tower
import tracker
import unions
import wing_art
from files import LANGUAGE, folder
from paint import canvas, cover, mix, to_image
from palette import INK, INK_DEEP
from title import HEIGHT, TITLE, WIDTH, paint_scene


def halves(picture):
    return picture[:, : WIDTH // 2], picture[:, WIDTH // 2 :]


def page_backdrop():
    """What lies behind every full page: the same mountains, late at night."""
    picture = paint_scene(titled=False, moon=False)
    cover(picture, mix(INK, INK_DEEP, 0.5), np.full((HEIGHT, WIDTH), 0.62))
    return picture


def start_up():
    """Folder "patcherresource": shown before anything else has been loaded."""
    opening, login = halves(paint_scene()), halves(paint_scene(titled=False))
    button = lambda letters: P.plate(280, 84, 'deep_jade', letters=letters)
    return {
        'denglu_1.jpg': opening[0],
        'denglu_2.jpg': opening[1],
        'denglu_3.jpg': login[0],
        'denglu_4.jpg': login[1],
        'loading_1.png': P.bar_frame(512, 64),
        'loading_2.png': loading_fill(),
        'loading_3.png': P.title_plate(320, 48, beads=False)[4:-4],
        'youxilogo.png': P.place(P.blank(275, 120), P.lettering(TITLE, 62), 2, 20),
        'chongshi.png': button('重新连接'),
        'downloadnewversion.png': button('下载新版'),
        'queding.png': button('开始下载'),
    }


def loading_fill():
    """What fills the frame of the bar: the same size, with the frame's rim left free."""
    picture = canvas(512, 64)
    return P.place(picture, P.bar_fill('gold', 496, 48), 8, 8)


def pages():
    """Folder "interfacetexture": backdrops of the pages, what scenes show while they load."""
    return {
        **tracker.portraits(),
        'bj.png': page_backdrop(),
        **dict(zip(('jinglingbeijing_01.jpg', 'jinglingbeijing_02.jpg'), halves(page_backdrop()))),
        'bj_2.png': bag_art.side(),
        **fight_screen.pictures(),
        **fight_end.pictures(),
        **fights.pictures(),
        'bj_7.png': P.scene_card(460, 140, 1),
        'bj_6.png': P.place(P.scene_card(520, 200, 2), P.thing(S.portrait('cinnabar', 'ink', 'gold'), 190), 40, 6),
        'yuan_dl.png': P.dark_card(440, 190),
        'quan_3.png': celebrations.rays(256),
        'quan_6.png': skill_pages.dusk(),
        'shengji_0.png': P.place(P.blank(384, 135), P.lettering('升级成功', 84), 12, 20),
        'quan_5.png': celebrations.alarm(),
        'qingdianji.png': P.thing(S.hand('skin'), 96),
        **unions.pictures(),
        'guankamap_28.jpg': P.scene_card(640, 320, 1),
        'scbj.jpg': P.scene_card(640, 320, 2),
        **roles.pictures(),
        **stages.pictures(),
        **sprite_art.pictures(),
        **wing_art.pictures(),
        **teams.pictures(),
        **offers.pictures(),
        **mercenaries.pictures(),
        **modes.pictures(),
        **hunt.pictures(),
        **salary.pictures(),
        **tower.pictures(),
        **levels.pictures(),
        **ranks.pictures(),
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
    write(root, 'EngineConfig', {'zhedang.png': P.spotlight()})
    write(root, 'interfacetexture', pages())
    write(root, 'texture/texiao', offers.glow())
    write(root, f'{LANGUAGE}/texture', films())
