"""The sequence animations: flip-books of icons, found by their place in the file. And colours that pulse."""
import bag_art
import chat
import fight_screen
import levels
import parts as P
import symbols as S
import tracker
from files import element, write_text
from palette import GOLD_LIGHT, QUALITY, TONES

FILE = 'EngineConfig/sequence_anim.xml'
EFFECTS = 65  # the image set that holds the frames below

BUTTON, BURST, WHEEL, POINTER, DIE, DOT = 0, 12, 24, 36, 37, 43
LEFT, RIGHT, UP = 200, 201, 202
NEW = 203
STEPS = 12


def frames():
    """The pictures that animations are made of."""
    art = {POINTER: P.thing(S.chevron('gold', 180), 79, 72, 0.3)}
    art[DOT] = P.red_dot(28)
    art[NEW] = bag_art.new_mark()
    for icon, turn in ((LEFT, -90), (RIGHT, 90), (UP, 0)):
        art[icon] = P.thing(S.chevron('gold', turn), 79, 72, 0.3)
    for face in range(6):
        art[DIE + face] = P.thing(S.dice('paper', face + 1), 68, 68, 0.2 + 0.1 * (face % 2))
    for step in range(STEPS):
        time = step / STEPS
        art[BUTTON + step] = P.running_light(150, 52, time)
        art[BURST + step] = P.burst(180, time)
        art[WHEEL + step] = P.wheel(112, time)
    return art


ICONS = {EFFECTS: frames}


def film(first, length, scale=1.0):
    """All twelve pictures of a series, one after another."""
    times = [(length * step // STEPS, first + step) for step in range(STEPS)] + [(length, first)]
    return [
        {'srcImageSetID': EFFECTS, 'iconID': icon, 'time': time, **({'scale': scale} if scale != 1 else {})}
        for time, icon in times
    ]


def nod(icon, way, length=700, axis='yoffset'):
    """A picture that moves a little and comes back."""
    path = (0.0, 0.35, 0.75, 1.0, 1.0, 0.75, 0.35, 0.0, 0.0)
    return [
        {'srcImageSetID': EFFECTS, 'iconID': icon, 'time': length * step // 8, axis: round(way * part, 1) + 0}
        for step, part in enumerate(path)
    ]


def still(image_set, icon, x, y):
    """A picture that stays, so far from where the animation is drawn."""
    return [{'srcImageSetID': image_set, 'iconID': icon, 'time': time, 'xoffset': x, 'yoffset': y} for time in (0, 1000)]


NOTHING = [{'srcImageSetID': 0, 'iconID': 0, 'time': 0}]


def unite(kind, *tables):
    """One table of several. A number that is given twice would hide what it stood for."""
    united = {}
    for table in tables:
        if twice := united.keys() & table:
            raise ValueError(f'{kind} given twice: {sorted(twice)}')
        united |= table
    return united


ANIMATIONS = unite('animations', tracker.ANIMATIONS, chat.ANIMATIONS, fight_screen.ANIMATIONS, levels.ANIMATIONS, {
    10: film(BURST, 700, 0.711),
    11: film(BURST, 1000, 0.711),
    12: film(BURST, 700, 0.733),
    13: [{'srcImageSetID': EFFECTS, 'iconID': DIE + step % 6, 'time': 25 * step} for step in range(7)],
    14: nod(POINTER, -10),
    16: film(BUTTON, 900),
    17: film(BURST, 600, 0.6),
    18: still(0, 0, 0, 0),
    19: film(BURST, 700, 0.45),
    20: film(BURST, 600, 0.6),
    24: film(BURST, 700, 0.89),
    25: film(BURST, 1000, 0.711),
    26: still(EFFECTS, NEW, 0, 0),
    29: film(WHEEL, 1000, 1.143),
    30: film(BURST, 400, 0.711),
    31: film(WHEEL, 500, 1.143),
    33: film(BURST, 500, 0.711),
    34: film(WHEEL, 1000, 0.571),
    35: film(WHEEL, 1000, 0.571),
    39: nod(LEFT, -8, axis='xoffset'),
    40: nod(RIGHT, 8, axis='xoffset'),
    41: nod(UP, 8),
    42: nod(POINTER, -8),
    43: still(0, 191, 59, 59),
    45: film(BURST, 700, 0.711),
    46: film(BUTTON, 900),
    47: film(WHEEL, 1000),
    48: [{'srcImageSetID': 36, 'iconID': 20, 'time': time} for time in (0, 1000)],
    49: nod(POINTER, 10),
    51: film(WHEEL, 1000, 0.5),
    52: film(BURST, 900, 0.356),
    53: nod(POINTER, -20),
    55: [{'srcImageSetID': 36, 'iconID': 21, 'time': time} for time in (0, 1000)],
    57: film(WHEEL, 1000, 0.643),
    59: nod(RIGHT, 8, axis='xoffset'),
    60: still(EFFECTS, DOT, 59, 63),
    61: film(WHEEL, 1000),
})


def write_pulse(root, name, tone, faintest, brightest, length):
    """A colour that swells and ebbs: pairs of a time and a colour."""
    red, green, blue = (round(part * 255) for part in tone)
    keys = ((0, faintest), (length // 2, brightest), (length, faintest))
    lines = [f'\t{time} {alpha << 24 | red << 16 | green << 8 | blue}' for time, alpha in keys]
    write_text(root, f'uvcoloranim/{name}.xml', ['<?xml version="1.0" encoding="utf-8"?>', '<Color>', *lines, '</Color>'])


def make(root):
    levels.write_clouds(root)
    write_pulse(root, 'xuanzheshanshuo', GOLD_LIGHT, 110, 255, 1000)
    for number, tone in enumerate(QUALITY[1:5], 2):
        write_pulse(root, f'zhuangbeishanshuo_{number}_color', TONES[tone][1], 60, 200, 1600)
    lines = ['<?xml version="1.0" encoding="utf-8"?>', '<SequenceAnim>']
    for number in range(max(ANIMATIONS) + 1):
        lines.append(element('anim', 1, True, ID=number))
        lines += [element('keyframe', 2, **keyframe) for keyframe in ANIMATIONS.get(number, NOTHING)]
        lines.append('\t</anim>')
    write_text(root, FILE, lines + ['</SequenceAnim>'])
