"""What the pages of sprites draw, and the models behind and before one."""
import numpy as np

import parts as P
import symbols as S
from login_models import SHOWN, flat_model
from modelfile import Animation, Pose
from paint import canvas, cover, grid, mix, smooth
from palette import GOLD, GOLD_LIGHT, INK, INK_DEEP, JADE, JADE_LIGHT, MOON, TONES
from sculpt import STEPS

COLOURS = ('steel', 'water', 'violet', 'ember', 'cinnabar')


def states():
    """Where a sprite is, what it is good at, and the best quality."""
    label = lambda letters, material: P.plate(58, 26, material, letters=letters, text_height=1.1)
    seal = lambda art: P.medallion(art, 48)
    return {
        22: label('待命', 'mid_jade'),
        23: label('休息', 'night'),
        24: label('未得', 'steel'),
        25: label('休息', 'night'),
        26: label('待命', 'mid_jade'),
        27: label('出战', 'cinnabar'),
        29: seal(S.sword('silver')),
        30: seal(S.shield('water')),
        31: seal(S.drop('leaf')),
        37: P.engrave(P.medallion([], 48, 'gold'), '极', 'gold', 1.0),
    }


def locks():
    """A place that is closed, for those who stand ready and for those who fight; behind a small sign."""
    return {34: P.medallion(S.lock('steel'), 64, 'steel'), 35: P.medallion(S.lock('gold'), 88), 37: P.light_spot(56, INK_DEEP, 0.6)}


def signs():
    """The team's two halves, an empty place, and arrows."""
    return {
        55: P.medallion(S.swords('cinnabar'), 56),
        56: P.medallion(S.hourglass('gold'), 56),
        57: P.thing(S.plus('jade'), 56),
        58: P.thing(S.chevron('gold', -90), 40, 52),
        59: P.thing(S.chevron('gold', 90), 40, 52),
    }


def circle():
    """The light in which a fighting sprite stands."""
    return {7: ring(128, 0.86, GOLD_LIGHT)}


def dots():
    """Which of several pictures is shown."""
    dot = lambda tone: P.thing([(tone, S.draw('disc', 0, 0, 0.6))], 20)
    return {13: dot('gold'), 14: dot('steel'), 15: P.plate(160, 24, 'ink')}


def ring(size, radius, tone):
    x, y = grid(size, size)
    away, angle = np.hypot(x / size * 2 - 1, y / size * 2 - 1), np.arctan2(y - size / 2, x - size / 2)
    picture = canvas(size, size)
    picture[..., :3] = mix(tone, MOON, 0.3)
    runes = (np.cos(angle * 24) > 0.3) * np.exp(-((away - radius + 0.12) / 0.035) ** 2)
    picture[..., 3] = np.clip(
        np.exp(-((away - radius) / 0.018) ** 2) + 0.7 * runes + 0.6 * np.exp(-((away - radius + 0.24) / 0.012) ** 2) +
        0.22 * smooth(radius, 0, away), 0, 1)
    return picture


def glade(width=820, height=560):
    """Where the team is: a clearing under the moon, with a circle for those who fight."""
    picture = P.scene_card(width, height, 1)
    cover(picture, INK_DEEP, np.full((height, width), 0.85))
    return picture


def rim(width, height, tone, inner):
    x, y = grid(width, height)
    picture = canvas(width, height)
    edge = P.rounded(x, y, width, height, 12, 2)
    cover(picture, mix(inner, INK_DEEP, np.clip(y / height, 0, 1)[..., None]), P.inside(edge) * 0.72)
    cover(picture, tone, P.line_at(edge, 2))
    cover(picture, tone * 0.6, P.line_at(P.rounded(x, y, width, height, 9, 8), 1) * 0.6)
    return picture


def side(width=256, height=320):
    """Behind a sprite, in whatever colour the page gives it."""
    x, y = grid(width, height)
    picture = canvas(width, height)
    picture[..., :3] = 1
    picture[..., 3] = 0.5 * smooth(1, 0.1, np.hypot((x - width / 2) / width * 2, (y - height * 0.55) / height * 2))
    return picture


def advert(kind, art, name, size=324):
    """Shown among the draws while an activity brings this sprite."""
    picture = P.scene_card(size, size, kind)
    for part, top in ((P.thing(art, 150), 30), (P.lettering(name, 52), 182), (P.lettering('限时召唤', 24, 'jade'), 248)):
        P.place(picture, part, (size - part.shape[1]) // 2, top)
    return picture


def goods():
    """What sprites eat, the better the later, and their essence."""
    foods = (S.dumplings('paper', 'paper', 'paper'), S.dumplings('rose', 'paper', 'leaf'),
             S.dumplings('ember', 'violet', 'gold'))
    return {90 + k: P.thing(layers, 80) for k, layers in enumerate((*foods, S.drop('leaf')))}


def pictures():
    """In "interfacetexture"."""
    view = glade()
    middle = view.shape[1] // 2
    return {
        'jingling01.png': view[:, :middle],
        'jingling02.png': view[:, middle:],
        'jinglingkuang01.png': rim(180, 220, GOLD, INK),
        'jinglingkuang02.png': rim(128, 156, JADE, INK),
        'jinglingquan_02.png': ring(512, 0.92, JADE_LIGHT),
        'wenhao.png': P.place(P.blank(32, 64), P.lettering('?', 52), 2, 0),
        'bj_5.png': side(),
        'jinglinggg_5.jpg': advert(1, S.paw('ember'), '玉兔'),
        'jinglinggg_6.jpg': advert(2, S.flame(), '火狐'),
    }


def build_backdrop():
    """A card in each colour that a sprite can have: seen from the side, 0.6 wide and 0.8 high."""
    field, columns = 170, 3
    sheet = canvas(512, 512)
    step = STEPS * field // 512
    cells = []
    for k, tone in enumerate(COLOURS):
        dark, plain, light = TONES[tone]
        x, y = grid(field, field)
        card = canvas(field, field)
        edge = P.rounded(x, y, field, field, 10, 2)
        cover(card, mix(dark * 0.5, plain * 0.7, np.clip(y / field, 0, 1)[..., None]), P.inside(edge) * 0.85)
        cover(card, light, 0.35 * smooth(0.9, 0, np.hypot(x / field * 2 - 1, y / field * 2 - 1.1)))
        cover(card, light, P.line_at(edge, 2))
        column, row = k % columns, k // columns
        P.place(sheet, card, column * field, row * field)
        cells.append((column * step + 2, row * step + 2, (column + 1) * step - 2, (row + 1) * step - 2))
    still = Animation('still', 1000, [[Pose(0, (0, 0, 0))]] * len(cells), {'s000': 0})
    model = flat_model('backdrop', [(0.6, cell) for cell in cells], [(0, 0)] * len(cells), still, [[(0, SHOWN)]] * len(cells))
    for mesh in model.meshes:
        mesh.positions[:, 1] *= 0.8 / 0.6
    model.groups['backdrop'], model.levels = tuple([element] for element in model.groups['backdrop']), len(cells)
    return model, {'backdrop': sheet}


ICONS = {
    2: states,
    4: locks,
    5: lambda: {44: P.plate(58, 26, 'cinnabar', letters='出战', text_height=1.1)},
    7: signs,
    33: circle,
    36: dots,
    60: goods,
}
