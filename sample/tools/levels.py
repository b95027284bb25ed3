"""The modes that have levels, the idle fight, and the trial place: their cards, plates and signs."""
import numpy as np

import parts as P
import symbols as S
from files import write_text
from frames import inside
from paint import cover, grid, mix, smooth, to_image
from palette import GOLD_DEEP, PAPER
from panels import sign
from stages import chapter

CARD = (334, 294)
CAVES = (S.lantern('jade'), S.rune('violet'), S.drop('leaf'), S.paw('ember'))
SLAUGHTERS = (S.sword('silver'), S.swords('silver'), S.swords('cinnabar'))


def purse_ground():
    return P.title_plate(640, 48, line=GOLD_DEEP, beads=False)


def names():
    """How strong one should be, and what the name of a level stands on."""
    ground = P.title_plate(200, 40, beads=False)
    return {12: P.plate(95, 29, 'night', 'dim_gold', letters='推荐战力', text_height=0.8), 20: ground, 21: ground}


def roads():
    """The easy and the hard way through the trial place."""
    return {42: P.plate(290, 96, 'jade', letters='易路', text_height=0.5), 43: P.plate(290, 96, 'cinnabar', letters='难路', text_height=0.5)}


def liquid(size):
    """A ball of jade, dark enough for pale letters."""
    x, y = grid(size, size)
    dark, plain, _ = P.TONES['mid_jade']
    picture = P.blank(size, size)
    cover(picture, mix(plain, dark, smooth(0, 0.8, y / size)[..., None]), inside(np.hypot(x - size / 2, y - size / 2) - size * 0.48))
    return picture


def orb():
    """Experience, which fills a glass."""
    return {
        1: P.title_plate(580, 52),
        16: P.medallion([], 170, 'dim_gold'),
        17: liquid(140),
    }


def map_frame():
    """The frame of the world map, and what its numbers stand on."""
    side, edge = P.plate(14, 120, 'deep_gold', gloss=0, radius=0)[30:90], P.plate(120, 14, 'deep_gold', gloss=0, radius=0)[:, 30:90]
    return {21: P.medallion(S.cloud('gold'), 48), 22: side, 23: side, 24: edge, 25: edge, 26: P.medallion([], 26, inner=PAPER)}


WORLD = (1440, 950)
HALF = (512, 512)


def from_image(image):
    return np.dstack([np.asarray(image) / 255, np.ones(image.size[::-1])])


def world():
    """The two halves of the world, and the maps on it."""
    whole = to_image(chapter(*WORLD)).convert('RGB')
    halves = [whole.crop((WORLD[0] * k // 2, 0, WORLD[0] * (k + 1) // 2, WORLD[1])).resize(HALF) for k in (0, 1)]

    def place(art, name):
        letters = P.lettering(name, 24)
        return P.place(P.place(P.blank(128, 128), P.medallion(art, 100), 14, 28), letters, (128 - letters.shape[1]) // 2, 0)

    return {
        **{f'map_{k}.jpg': from_image(half) for k, half in enumerate(halves, 1)},
        'map_market.png': place(S.lantern('ember'), '灯市'),
        'map_ferry.png': place(S.drop('water'), '渡口'),
    }


def cloud():
    """Mist with clear ends, which don't show where it drifts beyond its place. It is added as light, too, so it is dark where it is thin."""
    width, height = 512, 256
    mist = P.drifting_mist(width, height)
    x, _ = grid(width, height)
    mist[..., 3] *= smooth(50, 200, np.minimum(x, width - x))
    mist[..., :3] *= smooth(0, 0.3, mist[..., 3:])
    return {0: mist}


def write_clouds(root):
    """The light and the mist that drift over it, there and back: a colour and a texture each."""
    for number, (colour, length) in enumerate(((0xFF704430, 40000), (0x60C8D8E8, 52000), (0xFF304460, 46000), (0x50C8D8E8, 60000))):
        head = '<?xml version="1.0" encoding="utf-8"?>'
        write_text(root, f'uvcoloranim/{number}_color.xml', [head, '<Color>', f'\t0 {colour}', f'\t{length} {colour}', '</Color>'])
        way = [f'\t{time} 1 1 {shift} 0' for time, shift in ((0, -0.045), (length // 2, 0.045), (length, -0.045))]
        write_text(root, f'uvcoloranim/{number}_uv.xml', [head, '<UV interpolation="true">', *way, '</UV>'])


ICONS = {
    3: lambda: {19: P.bar_fill('deep_jade', 300, 20), 29: P.medallion(S.plus('jade'), 52)},
    11: names,
    13: roads,
    16: lambda: {15: purse_ground(), 16: purse_ground(), 24: purse_ground()},
    17: orb,
    24: map_frame,
    26: lambda: {31: P.thing(S.scroll('paper'), 80)},
    118: cloud,
    36: lambda: {24: sign('挂机修行中'), 25: sign('力倦神疲')},
}
ANIMATIONS = {number: [{'srcImageSetID': 36, 'iconID': icon, 'time': time} for time in (0, 1000)] for number, icon in ((62, 24), (56, 25))}


def pictures():
    cards = {f'cave_{k}.jpg': art for k, art in enumerate(CAVES, 1)} | {f'slaughter_{k}.jpg': art for k, art in enumerate(SLAUGHTERS, 1)}
    cards = {name: P.place(P.scene_card(*CARD, k % 3), P.thing(art, 150), (CARD[0] - 150) // 2, 50) for k, (name, art) in enumerate(cards.items())}
    return cards | world()
