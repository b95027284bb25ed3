"""The sequence animations: flip-books of icons, found by their place in the file."""
import parts as P
import symbols as S
from files import element, write_text
FILE = 'EngineConfig/sequence_anim.xml'
EFFECTS = 65  # the image set that holds the frames below

BUTTON, BURST, WHEEL, CELL, WIDE_CELL, WORDS = 0, 12, 24, 36, 48, 60
STEPS = 12


def frames():
    """Set 65: the pictures that animations are made of."""
    art = {}
    for step in range(STEPS):
        time = step / STEPS
        art[BUTTON + step] = P.running_light(150, 52, time)
        art[BURST + step] = P.burst(180, time)
        art[WHEEL + step] = P.wheel(112, time)
        art[CELL + step] = P.running_light(120, 120, time, 14)
        art[WIDE_CELL + step] = P.running_light(150, 150, time, 33)
    art.update(
        {
            WORDS: P.lettering('成功', 56, 'gold'),
            WORDS + 1: P.lettering('失败', 56, 'steel'),
            WORDS + 2: P.lettering('战力提升', 44, 'ember'),
            **{WORDS + 3 + dots: P.thing(S.dotted('自动战斗', dots), 256, 39, 0) for dots in range(4)},
            WORDS + 7: P.plate(54, 30, 'cinnabar', letters='新'),
            WORDS + 8: P.red_dot(36, '!'),
            WORDS + 9: P.thing(S.chevron('gold', 0), 79, 72, 0.3),
            WORDS + 10: P.thing(S.chevron('gold', 90), 79, 72, 0.3),
            WORDS + 11: P.thing(S.chevron('gold', 180), 79, 72, 0.3),
            WORDS + 12: P.thing(S.chevron('gold', -90), 79, 72, 0.3),
            WORDS + 13: P.thing(S.arrow('gold', 180), 64),
            WORDS + 14: P.thing(S.hand('skin'), 72),
            WORDS + 15: P.light_frame(120),
        }
    )
    return art


def key(time, icon, x=0.0, y=0.0, scale=1.0, centred=False, image_set=EFFECTS):
    return {
        'srcImageSetID': image_set,
        'iconID': icon,
        'time': time,
        **({'xoffset': x} if x else {}),
        **({'yoffset': y} if y else {}),
        **({'scale': round(scale, 3)} if scale != 1 else {}),
        **({'scalebycenter': 'true'} if centred else {}),
    }


def film(first, length=900, scale=1.0):
    """All twelve pictures of a series, one after another."""
    return [key(length * step // STEPS, first + step, scale=scale) for step in range(STEPS)] + [
        key(length, first, scale=scale)
    ]


def swing(icon, dx, dy, length=700, image_set=EFFECTS, x=0.0, y=0.0):
    """A picture that nods in a direction and comes back."""
    path = (0.0, 0.35, 0.75, 1.0, 1.0, 0.75, 0.35, 0.0)
    return [
        key(length * step // 8, icon, x + dx * part, y + dy * part, image_set=image_set)
        for step, part in enumerate(path)
    ] + [key(length, icon, x, y, image_set=image_set)]


def pulse(icon, x, y, length=800, low=0.85, high=1.1, image_set=EFFECTS):
    """A picture that swells and shrinks about a point."""
    path = (0.0, 0.4, 0.8, 1.0, 0.8, 0.4)
    return [
        key(length * step // 6, icon, x, y, low + (high - low) * part, True, image_set)
        for step, part in enumerate(path)
    ] + [key(length, icon, x, y, low, True, image_set)]


def strike(icon, x, y, length=1100):
    """A word that falls from above onto its place, and stays a while."""
    return [
        key(time, icon, x, y, scale, True)
        for time, scale in ((0, 2.2), (40, 1.8), (80, 1.4), (120, 0.92), (170, 1.06), (220, 1.0), (length, 1.0))
    ]


def tumble():
    """Dice that roll: faces and small jumps."""
    hops = ((0, 0), (3, 5), (-2, 8), (2, 3), (-3, 6), (0, 1))
    return [key(70 * step, 12 + (step * 5) % 6, x, y, image_set=102) for step, (x, y) in enumerate(hops)] + [
        key(420, 12, image_set=102)
    ]


NOTHING = [key(0, 0, image_set=0)]

ANIMATIONS = {
    10: film(BURST, 600),
    11: film(BURST, 700, 128 / 180),
    12: film(BURST, 700, 112 / 180),
    13: tumble(),
    14: swing(WORDS + 14, 6, -10),
    16: film(BUTTON),
    17: strike(WORDS, 150, 45),
    18: strike(WORDS + 1, 150, 45),
    19: strike(WORDS + 2, 120, 40),
    20: film(CELL),
    21: film(CELL),
    24: film(BURST, 500, 128 / 180),
    25: film(BURST, 900),
    26: pulse(WORDS + 7, 27, 15),
    27: film(CELL),
    28: film(BUTTON),
    29: film(BURST, 500),
    30: film(BURST, 600),
    31: film(BURST, 700),
    32: film(CELL, 1400),
    33: film(BURST, 600),
    34: swing(WORDS + 13, 0, 10),
    35: swing(WORDS + 13, 0, 10),
    36: swing(WORDS + 11, 0, -8),
    39: swing(WORDS + 12, -8, 0),
    40: swing(WORDS + 10, 8, 0),
    41: swing(WORDS + 9, 0, 8),
    42: swing(WORDS + 11, 0, -8),
    43: pulse(WORDS + 8, 72, 75),
    45: film(CELL),
    46: film(CELL),
    47: film(WIDE_CELL),
    49: swing(WORDS + 13, 0, 10),
    51: film(CELL, 900, 57 / 120),
    52: film(WIDE_CELL, 700),
    55: [key(350 * dots, WORDS + 3 + dots) for dots in range(4)] + [key(1400, WORDS + 3)],
    57: film(WHEEL, 1000),
    58: film(BURST, 800),
    59: swing(6, 10, 0, image_set=16),
    60: pulse(WORDS + 8, 72, 75, high=1.2),
    61: pulse(WORDS + 15, 0, 0, low=1.0, high=1.0),
    88: pulse(WORDS + 8, 72, 75),
}


def make(root):
    lines = ['<?xml version="1.0" encoding="utf-8"?>', '<SequenceAnim>']
    for number in range(max(ANIMATIONS) + 1):
        lines.append(element('anim', 1, True, ID=number))
        lines += [element('keyframe', 2, **keyframe) for keyframe in ANIMATIONS.get(number, NOTHING)]
        lines.append('\t</anim>')
    write_text(root, FILE, lines + ['</SequenceAnim>'])
