"""What the game lays over its screens: countdowns, gains, and the words that celebrate a level or a task."""
import numpy as np

import parts as P
import symbols as S
from login_models import HIDDEN, SHOWN, flat_model
from modelfile import Animation, Pose
from paint import canvas, grid, smooth
from palette import CINNABAR, GOLD_LIGHT
from sculpt import STEPS


def countdown():
    """The numbers before a fight, and the sign to start it."""
    return {**P.digits(0, 'gold', 56, 72), 17: P.lettering('战', 56, 'cinnabar')}


def property_labels():
    """What has risen, and what has fallen."""
    names = ('防御', '气血', '内力', '暴击', '闪避', '回血', '回蓝', '攻击')
    label = lambda name, tone: P.lettering(name, 20, tone)
    return {
        **{45 + k: label(name + '+', 'leaf') for k, name in enumerate(names)},
        **{53 + k: label(name + '-', 'cinnabar') for k, name in enumerate(names)},
    }


def rays(size):
    """A light with beams, behind what is new."""
    x, y = grid(size, size)
    beams = 0.5 + 0.5 * np.cos(12 * np.arctan2(y - size / 2, x - size / 2))
    picture = P.light_spot(size, GOLD_LIGHT, 1.0)
    picture[..., 3] *= np.maximum(beams, picture[..., 3])
    return picture


def alarm(size=128):
    """Red that creeps in from the edges of the screen."""
    x, y = grid(size, size)
    picture = canvas(size, size)
    picture[..., :3] = CINNABAR
    picture[..., 3] = 0.8 * smooth(0.65, 1.35, np.hypot(x / size * 2 - 1, y / size * 2 - 1))
    return picture


def build_words(*words):
    """Seen from the side. A word a level: a new level, a task done, and the first step taken, or others."""
    words, field, length = words or ('升级', '完成', '启程'), 256, 2500
    half = STEPS // 2
    cells = [(left, top, left + half - 1, top + half - 1) for top in (0, half) for left in (0, half)]
    sheet = canvas(2 * field, 2 * field)
    for k, word in enumerate(words):
        P.place(sheet, P.lettering(word, 100), k % 2 * field + 12, k // 2 * field + 62)
    P.place(sheet, rays(field - 8), field + 4, field + 4)

    sizes = lambda steps: [Pose(time, (0, 0, 0), scale=(size,) * 3) for time, size in steps]
    light, word = sizes([(0, 0.3), (400, 1), (length, 1.3)]), sizes([(0, 1.8), (220, 1), (length, 1.05)])
    colours = [(0, HIDDEN), (200, SHOWN), (1700, SHOWN), (2050, HIDDEN), (length, HIDDEN)]
    count = len(words)
    model = flat_model('words', [(2.0, cells[3])] + [(1.5, cell) for cell in cells[:count]], [(0, 0)] * (count + 1),
                       Animation('show', length, [light] + [word] * count, {'s000': 0}), [colours] * (count + 1))
    for mesh in model.meshes[1:]:
        mesh.positions[:, 0] += 0.05
    behind, *elements = model.groups['words']
    model.groups['words'], model.levels = tuple([behind, element] for element in elements), len(words)
    return model, {'words': sheet}


ICONS = {
    1: countdown,
    5: lambda: {28: P.thing(S.arrow('gold', 0), 32, 44), 33: P.thing(S.arrow('water', 180), 32, 44)},
    25: property_labels,
}
