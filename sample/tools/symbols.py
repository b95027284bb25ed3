"""The things of the game, drawn once and used at any size: layers of material and outline."""
import math

from palette import TONES
from shapes import SANS, SERIF


def draw(name, *arguments, **named):
    """One step of an outline: the pen's operation with its arguments."""
    return lambda pen: getattr(pen, name)(*arguments, **named)


def steps(*parts):

    def run(pen):
        for part in parts:
            part(pen)

    return run


D = draw
CUT = {'ink': 0}


def word(letters, tone='gold', height=1.5, face=SERIF):
    return [(tone, D('text', letters, height=height, face=face))]


def digit(letters, tone):
    return [(tone, D('text', letters, height=2.8, face=SANS))]


def arrow(tone, turn):
    return [(tone,
             steps(
                 D('poly', (0, -0.95), (0.85, 0.05), (0.36, 0.05), (0.36, 0.9), (-0.36, 0.9), (-0.36, 0.05),
                   (-0.85, 0.05)), D('turn', turn)))]


def chevron(tone, turn):
    return [(tone, steps(D('line', 0.34, (-0.62, 0.36), (0, -0.36), (0.62, 0.36)), D('turn', turn)))]


def star(tone):
    return [(tone, D('star', 0, 0.06, 1.0, 0.46))]


def coin(tone, letter):
    return [(tone, D('disc', 0, 0, 0.95)), (tone, steps(D('disc', 0, 0, 0.76))),
            ('ink', D('box', -0.26, -0.26, 0.26, 0.26)) if not letter else ('paper', D('text', letter, height=0.95))]


def person(tone, robe):
    """A small figure for marks and buttons."""
    return [(robe, D('blob', (-0.8, 0.95), (-0.62, 0.3), (0, 0.1), (0.62, 0.3), (0.8, 0.95), (0, 1.05))),
            (tone, D('disc', 0, -0.32, 0.46)),
            ('ink', steps(D('disc', 0, -0.46, 0.48), D('disc', 0, -0.16, 0.42, **CUT), D('disc', 0, -0.93, 0.2)))]


def swords(tone):
    blade = steps(D('poly', (-0.09, 0.5), (-0.09, -0.8), (0, -1.0), (0.09, -0.8), (0.09, 0.5)), D('turn', 42),
                  D('mirror'))
    hilt = steps(D('box', -0.3, 0.46, 0.3, 0.58, 0.05), D('box', -0.07, 0.5, 0.07, 0.98, 0.05), D('turn', 42),
                 D('mirror'))
    return [(tone, blade), ('gold', hilt)]


def sword(tone):
    return [(tone, steps(D('poly', (-0.13, 0.4), (-0.13, -0.85), (0, -1.05), (0.13, -0.85), (0.13, 0.4)), D('turn',
                                                                                                            40))),
            ('gold', steps(D('box', -0.4, 0.34, 0.4, 0.48, 0.06), D('turn', 40))),
            ('wood', steps(D('box', -0.08, 0.48, 0.08, 0.9, 0.05), D('turn', 40))),
            ('jade', steps(D('disc', 0, 0.95, 0.13), D('turn', 40)))]


def gem(tone):
    return [(tone, D('poly', (-0.95, -0.22), (-0.5, -0.78), (0.5, -0.78), (0.95, -0.22), (0, 0.92))),
            ([c * 0.5 + 0.5 for c in TONES[tone]],
             D('poly', (-0.42, -0.22), (-0.24, -0.62), (0.24, -0.62), (0.42, -0.22), (0, 0.55)))]


def star_stone(tone):
    pebble = D('poly', (-0.5, -0.86), (0.36, -0.92), (0.94, -0.3), (0.84, 0.5), (0.2, 0.92), (-0.62, 0.8), (-0.96, 0.1))
    return [('steel', pebble), (tone, D('star', 0, 0.04, 0.66, 0.3))]


def crystals(tone):
    """A cluster, as it grows."""

    def column(x, top, low, wide):
        return D('poly', (x, top), (x + wide, top + 0.3), (x + wide, low), (x - wide, low), (x - wide, top + 0.3))

    return [(tone, steps(column(-0.56, -0.2, 0.8, 0.24), D('turn', -14))),
            (tone, steps(column(0.56, -0.34, 0.8, 0.24), D('turn', 14))),
            ([c * 0.5 + 0.5 for c in TONES[tone]], column(0, -0.96, 0.9, 0.3))]


def lock(body):
    shackle = steps(D('ring', 0, -0.3, 0.5, 0.17), D('box', -0.5, -0.3, -0.33, 0.1),
                    D('box', 0.33, -0.3, 0.5, 0.1), D('box', -0.32, -0.28, 0.32, 0.3, **CUT))
    return [('steel', shackle), (body, D('box', -0.72, -0.08, 0.72, 0.9, 0.14)),
            ('ink', steps(D('disc', 0, 0.3, 0.15), D('poly', (-0.06, 0.3), (0.06, 0.3), (0.12, 0.66), (-0.12, 0.66))))]


def chest(tone):
    return [('wood', D('box', -0.9, -0.1, 0.9, 0.8, 0.1)),
            (tone, D('blob', (-0.95, 0.0), (-0.85, -0.62), (0, -0.8), (0.85, -0.62), (0.95, 0.0), (0, 0.06))),
            ('gold',
             steps(D('box', -0.95, -0.06, 0.95, 0.1), D('box', -0.7, -0.6, -0.54, 0.82), D(
                 'box', 0.54, -0.6, 0.7, 0.82))), ('jade', D('disc', 0, 0.06, 0.2))]


def scroll(tone, letter=None):
    layers = [(tone, D('box', -0.6, -0.78, 0.6, 0.78)),
              ('wood', steps(D('box', -0.82, -0.95, 0.82, -0.7, 0.1), D('box', -0.82, 0.7, 0.82, 0.95, 0.1)))]
    mark = D('text', letter, height=0.95) if letter else steps(*(D('line', 0.07, (-0.38, y), (0.38, y))
                                                                 for y in (-0.4, -0.13, 0.14, 0.41)))
    return layers + [('ink', mark)]


def book(tone, letter=None):
    layers = [('paper', D('box', -0.66, -0.8, 0.84, 0.9, 0.06)), (tone, D('box', -0.8, -0.92, 0.68, 0.78, 0.08)),
              ('gold',
               steps(*(D('line', 0.06, (-0.8, y), (-0.5, y)) for y in (-0.66, -0.24, 0.18, 0.6)),
                     D('line', 0.05, (-0.5, -0.9), (-0.5, 0.76))))]
    return layers + ([('paper', D('text', letter, 0.1, -0.08, 0.85))] if letter else [])


def flask(tone):
    return [('silver', steps(D('disc', 0, 0.28, 0.7), D('box', -0.22, -0.7, 0.22, 0))),
            (tone, steps(D('disc', 0, 0.28, 0.56), D('box', -0.9, -0.4, 0.9, 0.08, **CUT))),
            ('wood', D('box', -0.3, -0.98, 0.3, -0.66, 0.08))]


def gourd(tone):
    return [(tone, steps(D('disc', 0, 0.38, 0.58), D('disc', 0, -0.34, 0.37), D('box', -0.2, -0.2, 0.2, 0.2))),
            ('wood', D('box', -0.11, -0.95, 0.11, -0.6, 0.04)),
            ('cinnabar', steps(D('line', 0.13, (-0.3, 0.0), (0.3, 0.0)), D('line', 0.07, (0.26, 0.02), (0.52, 0.5))))]


def bag(tone):
    return [(tone,
             D('blob', (-0.5, -0.38), (-0.92, 0.35), (-0.62, 0.9), (0, 0.98), (0.62, 0.9), (0.92, 0.35), (0.5, -0.38))),
            (tone,
             D('blob', (-0.5, -0.9), (-0.2, -0.74), (0, -0.95), (0.2, -0.74), (0.5, -0.9), (0.36, -0.44),
               (-0.36, -0.44))), ('gold', D('line', 0.15, (-0.42, -0.42), (0.42, -0.42))),
            ('paper', D('text', '行', 0, 0.3, 0.74))]


def flame(tone='ember'):
    return [('cinnabar',
             D('blob', (0, -1), (0.25, -0.45), (0.72, -0.1), (0.7, 0.6), (0, 1.0), (-0.7, 0.6), (-0.66, -0.02),
               (-0.3, -0.3))),
            (tone, D('blob', (0.02, -0.35), (0.4, 0.15), (0.38, 0.66), (0, 0.92), (-0.38, 0.66), (-0.36, 0.2)))]


def drop(tone):
    return [(tone,
             D('blob', (0, -1), (0.34, -0.3), (0.66, 0.26), (0.4, 0.84), (-0.4, 0.84), (-0.66, 0.26), (-0.34, -0.3)))]


def bolt(tone):
    return [(tone, D('poly', (0.22, -1), (-0.62, 0.12), (-0.08, 0.12), (-0.3, 1), (0.64, -0.24), (0.08, -0.24)))]


def check(tone):
    return [(tone, D('line', 0.34, (-0.68, 0.06), (-0.18, 0.56), (0.7, -0.54)))]


def lens():
    return [('gold', D('line', 0.32, (0.3, 0.3), (0.8, 0.8))), ('water', D('disc', -0.2, -0.2, 0.62)),
            ('gold', D('ring', -0.2, -0.2, 0.7, 0.17))]


def cross(tone):
    return [(tone, steps(D('line', 0.3, (-0.56, -0.56), (0.56, 0.56)), D('line', 0.3, (-0.56, 0.56), (0.56, -0.56))))]


def plus(tone):
    return [(tone, steps(D('box', -0.85, -0.22, 0.85, 0.22, 0.1), D('box', -0.22, -0.85, 0.22, 0.85, 0.1)))]


def minus(tone):
    return [(tone, D('box', -0.85, -0.22, 0.85, 0.22, 0.1))]


def shield(tone):
    outline = ((0, -0.95), (0.8, -0.66), (0.74, 0.2), (0, 0.98), (-0.74, 0.2), (-0.8, -0.66))
    return [('gold', D('poly', *outline)), (tone, D('poly', *((x * 0.74, y * 0.74) for x, y in outline)))]


def wing(tone):
    feathers = steps(
        *(D('blob', (0.04, 0.1 + k * 0.12), (0.5, -0.72 + k * 0.3), (1.0 - k * 0.1, -0.85 + k * 0.4),
            (0.66 - k * 0.06, -0.2 + k * 0.3), (0.1, 0.42 + k * 0.12)) for k in range(4)), D('mirror'))
    return [(tone, feathers), ('gold', D('disc', 0, 0.34, 0.2))]


def lantern(tone):
    return [('wood', D('box', -0.34, -0.92, 0.34, -0.74, 0.05)), (tone, D('disc', 0, -0.1, 0.76, squeeze=0.86)),
            ('gold',
             steps(D('box', -0.34, 0.48, 0.34, 0.64, 0.05), D('line', 0.08, (-0.15, 0.64), (-0.15, 0.96)),
                   D('line', 0.08, (0.15, 0.64), (0.15, 0.96)))), ('paper', D('text', '月', 0, -0.1, 0.8))]


def bell(tone):
    return [(tone,
             steps(
                 D('blob', (0, -0.85), (0.5, -0.5), (0.6, 0.3), (0.9, 0.62), (0, 0.66), (-0.9, 0.62), (-0.6, 0.3),
                   (-0.5, -0.5)))), ('cinnabar', D('disc', 0, 0.78, 0.2))]


def envelope(tone):
    return [(tone, D('box', -0.95, -0.62, 0.95, 0.68, 0.08)),
            ('paper', D('poly', (-0.95, -0.6), (0.95, -0.6), (0, 0.2))), ('cinnabar', D('disc', 0, 0.14, 0.24))]


def cup(tone):
    return [(tone,
             steps(D('ring', -0.6, -0.4, 0.34, 0.12), D('ring', 0.6, -0.4, 0.34, 0.12),
                   D('blob', (-0.62, -0.85), (0.62, -0.85), (0.5, 0.0), (0.12, 0.3), (-0.12, 0.3), (-0.5, 0.0)),
                   D('box', -0.1, 0.2, 0.1, 0.66), D('box', -0.5, 0.62, 0.5, 0.9, 0.08)))]


def chat(tone):
    return [(tone, steps(D('box', -0.95, -0.75, 0.95, 0.45, 0.35), D('poly', (-0.5, 0.36), (-0.58, 0.95),
                                                                     (0.05, 0.4)))),
            ('ink', steps(*(D('disc', x, -0.15, 0.12) for x in (-0.42, 0, 0.42))))]


def hand(tone):
    """A pointing finger, the tip at the upper left."""
    return [(tone,
             steps(
                 D('line', 0.34, (-0.62, -0.72), (0.02, 0.1)),
                 D('blob', (-0.2, 0.02), (0.25, -0.4), (0.82, 0.1), (0.78, 0.7), (0.3, 0.92), (-0.2, 0.66),
                   (-0.5, 0.34)))), ('gold', D('line', 0.24, (0.48, 1.0), (0.98, 0.56)))]


def compass(tone):
    return [(tone, D('ring', 0, 0, 0.96, 0.18)), ('cinnabar', D('poly', (0, -0.72), (0.24, 0), (-0.24, 0))),
            ('silver', D('poly', (0, 0.72), (0.24, 0), (-0.24, 0)))]


def armour(tone):
    return [(tone,
             D('poly', (-0.95, -0.62), (-0.4, -0.86), (-0.2, -0.6), (0.2, -0.6), (0.4, -0.86), (0.95, -0.62),
               (0.78, -0.05), (0.56, -0.12), (0.66, 0.9), (-0.66, 0.9), (-0.56, -0.12), (-0.78, -0.05))),
            ('gold', steps(D('line', 0.1, (-0.58, 0.32), (0.58, 0.32)), D('disc', 0, -0.08, 0.2)))]


def helmet(tone):
    return [('cinnabar', D('blob', (0, -1.0), (0.2, -0.7), (0.06, -0.5), (-0.2, -0.72))),
            (tone,
             D('blob', (0, -0.72), (0.66, -0.35), (0.8, 0.5), (0.6, 0.9), (0.36, 0.3), (0, 0.16), (-0.36, 0.3),
               (-0.6, 0.9), (-0.8, 0.5), (-0.66, -0.35))),
            ('gold', D('line', 0.13, (-0.66, -0.02), (0, -0.2), (0.66, -0.02)))]


def straw_hat():
    """Woven to a point, with a brim to keep off the rain."""
    return [('cinnabar', steps(D('line', 0.08, (-0.6, 0.3), (-0.16, 0.92)), D('line', 0.08, (0.6, 0.3), (0.16, 0.92)))),
            ('wood',
             D('blob', (0, -0.82), (0.38, -0.36), (0.98, 0.3), (0.5, 0.46), (0, 0.5), (-0.5, 0.46), (-0.98, 0.3),
               (-0.38, -0.36))),
            ('gold', steps(D('line', 0.07, (0, -0.7), (0, 0.42)), D('line', 0.07, (-0.08, -0.6), (-0.56, 0.36)),
                           D('line', 0.07, (0.08, -0.6), (0.56, 0.36))))]


def boots(tone):
    return [(tone,
             steps(D('poly', (-0.42, -0.85), (0.26, -0.85), (0.26, 0.25), (0.88, 0.5), (0.88, 0.84), (-0.48, 0.84)))),
            ('gold', steps(D('line', 0.12, (-0.4, -0.66), (0.24, -0.66)), D('line', 0.1, (-0.46, 0.84), (0.86, 0.84))))]


def belt(tone):
    return [(tone, D('blob', (-1, -0.2), (0, 0.05), (1, -0.2), (0.96, 0.28), (0, 0.5), (-0.96, 0.28))),
            ('gold', D('box', -0.34, -0.16, 0.34, 0.6, 0.1)), ('jade', D('box', -0.18, 0.02, 0.18, 0.42, 0.06))]


def finger_ring(tone, stone):
    return [(tone, D('ring', 0, 0.28, 0.66, 0.18)),
            (stone, D('poly', (-0.36, -0.55), (-0.2, -0.85), (0.2, -0.85), (0.36, -0.55), (0, -0.18)))]


def necklace(tone, stone):
    return [(tone,
             steps(*(D('disc', 0.78 * math.sin(a), -0.32 + 0.72 * math.cos(a), 0.12)
                     for a in (k * math.pi / 9 - 2.5 for k in range(15))))),
            (stone, D('blob', (0, 0.28), (0.3, 0.6), (0, 0.98), (-0.3, 0.6)))]


def bracer(tone):
    return [(tone, D('poly', (-0.78, -0.74), (0.78, -0.74), (0.52, 0.84), (-0.52, 0.84))),
            ('gold', steps(D('line', 0.13, (-0.74, -0.62), (0.74, -0.62)), D('line', 0.13, (-0.52, 0.72),
                                                                             (0.52, 0.72)))),
            ('jade', D('disc', 0, 0, 0.24))]


def talisman(letter, tone='cinnabar'):
    return [('paper', D('box', -0.5, -0.98, 0.5, 0.98, 0.04)),
            (tone,
             steps(D('text', letter, 0, -0.1, 0.86), D('line', 0.07, (-0.3, -0.74), (0.3, -0.74)),
                   D('curve', 0.07, (-0.3, 0.5), (0, 0.68), (0.3, 0.5), (0, 0.86))))]


def paw(tone):
    return [(tone,
             steps(D('blob', (0, -0.05), (0.55, 0.35), (0.4, 0.86), (0, 0.74), (-0.4, 0.86), (-0.55, 0.35)),
                   D('disc', -0.66, -0.12, 0.2), D('disc', -0.26, -0.56, 0.22), D('disc', 0.26, -0.56, 0.22),
                   D('disc', 0.66, -0.12, 0.2)))]


def dumplings(*tones):
    """Three of them on a stick."""
    places = zip(tones, (-0.68, 0, 0.68))
    return [('wood', steps(D('box', -0.06, -1.0, 0.06, 1.05, 0.05), D('turn', 40))),
            *((tone, steps(D('disc', 0, y, 0.42), D('turn', 40))) for tone, y in places)]


def butterfly(tone):
    return [(tone,
             steps(D('blob', (0.04, 0.1), (0.3, -0.8), (0.95, -0.8), (0.8, -0.1)),
                   D('blob', (0.04, 0.1), (0.7, 0.06), (0.66, 0.72), (0.2, 0.7)), D('mirror'))),
            ('gold', D('line', 0.12, (0, -0.3), (0, 0.6)))]


def dice(tone, count):
    spots = {
        1: [(0, 0)],
        2: [(-1, -1), (1, 1)],
        3: [(-1, -1), (0, 0), (1, 1)],
        4: [(-1, -1), (1, 1), (-1, 1), (1, -1)],
        5: [(-1, -1), (1, 1), (-1, 1), (1, -1), (0, 0)],
        6: [(-1, -1), (-1, 0), (-1, 1), (1, -1), (1, 0), (1, 1)]
    }
    marks = steps(*(D('disc', x * 0.42, y * 0.42, 0.24 if count == 1 else 0.15)
                    for x, y in spots.get(count, []))) if count in spots else D('text', '?', height=1.3)
    return [(tone, D('box', -0.88, -0.88, 0.88, 0.88, 0.24)), ('cinnabar' if count in (1, 4) else 'ink', marks)]


def wifi(tone):
    arcs = (D('curve', 0.2, (-r, 0.45 - r), (0, 0.45 - 1.42 * r), (r, 0.45 - r)) for r in (0.36, 0.66, 0.95))
    return [(tone, steps(D('disc', 0, 0.5, 0.18), *arcs))]


def hourglass(tone):
    return [
        ('wood', steps(D('box', -0.66, -0.96, 0.66, -0.76, 0.06), D('box', -0.66, 0.76, 0.66, 0.96, 0.06))),
        ('silver', steps(D('poly', (-0.52, -0.78), (0.52, -0.78), (0.08, 0), (0.52, 0.78), (-0.52, 0.78), (-0.08, 0)))),
        (tone, steps(D('poly', (-0.3, -0.42), (0.3, -0.42), (0, 0.02)), D('poly', (0, 0.3), (0.4, 0.76), (-0.4, 0.76))))
    ]


def fan(tone):
    spread = [(0.95 * math.sin(a), 0.6 - 1.4 * math.cos(a)) for a in (k * 0.16 - 0.88 for k in range(12))]
    return [(tone, D('poly', *spread, (0.18, 0.4), (-0.18, 0.4))),
            ('wood', steps(*(D('line', 0.05, (0, 0.7), (x * 0.9, y * 0.9 + 0.05)) for x, y in spread[::2]))),
            ('gold', D('disc', 0, 0.74, 0.14))]


def staff(tone):
    return [('wood', steps(D('line', 0.14, (0, -0.5), (0, 1.0)), D('turn', 30))),
            ('gold', steps(D('ring', 0, -0.64, 0.34, 0.12), D('turn', 30))),
            (tone, steps(D('disc', 0, -0.64, 0.2), D('turn', 30)))]


def bow(tone):
    return [(tone, D('curve', 0.16, (-0.5, -0.92), (0.5, -0.55), (0.62, 0), (0.5, 0.55), (-0.5, 0.92))),
            ('silver', D('line', 0.04, (-0.48, -0.9), (-0.48, 0.9))),
            ('steel', steps(D('line', 0.08, (-0.8, 0), (0.8, 0)), D('poly', (0.98, 0), (0.7, -0.16), (0.7, 0.16))))]


def ingot(tone):
    return [(tone, D('blob', (-1, -0.32), (-0.62, -0.2), (0.62, -0.2), (1, -0.32), (0.6, 0.6), (-0.6, 0.6))),
            (tone, D('disc', 0, -0.16, 0.52, squeeze=0.6))]


def moon(tone):
    return [(tone, steps(D('disc', -0.05, 0, 0.92), D('disc', 0.36, -0.2, 0.74, **CUT)))]


def rune(tone):
    return [('steel', D('poly', (0, -1), (0.72, -0.4), (0.6, 0.7), (0, 1), (-0.6, 0.7), (-0.72, -0.4))),
            (tone,
             steps(D('line', 0.12, (0, -0.6), (0, 0.6)), D('line', 0.12, (-0.34, -0.3), (0, 0), (0.34, -0.3)),
                   D('line', 0.12, (-0.3, 0.5), (0, 0.2), (0.3, 0.5))))]


def traveller():
    """Who walks: a straw hat, a cloak and a lantern."""
    return [('jade', D('blob', (0, -0.4), (0.42, 0.1), (0.5, 0.95), (-0.56, 0.95), (-0.42, 0.1))),
            ('skin', D('disc', 0, -0.42, 0.2)),
            ('wood', D('blob', (0, -0.98), (0.3, -0.66), (0.74, -0.42), (0, -0.36), (-0.74, -0.42), (-0.3, -0.66))),
            ('ember', D('disc', 0.72, 0.26, 0.2))]


def portrait(robe, hair, ornament, man=False):
    """Head and shoulders, seen from the front, against nothing."""
    down = 0.24 if man else 0.62
    return [
        (hair,
         D('blob', (0, -0.96), (0.5, -0.76), (0.62 - 0.16 * man, -0.1), (0.56 - 0.2 * man, down), (0.2, down + 0.08),
           (-0.2, down + 0.08), (-0.56 + 0.2 * man, down), (-0.62 + 0.16 * man, -0.1), (-0.5, -0.76))),
        (robe, D('blob', (-1.0, 1.2), (-0.84, 0.66), (-0.24, 0.46), (0.24, 0.46), (0.84, 0.66), (1.0, 1.2))),
        ('face', D('poly', (-0.15, 0.2), (0.15, 0.2), (0.22, 0.52), (0, 0.88), (-0.22, 0.52))),
        ('paper', steps(D('line', 0.09, (-0.28, 0.46), (0.04, 0.98)), D('line', 0.09, (0.28, 0.46), (-0.06, 1.0)))),
        ('face',
         D('blob', (0, -0.66), (0.36, -0.5), (0.4, -0.08), (0.25, 0.26), (0, 0.44), (-0.25, 0.26), (-0.4, -0.08),
           (-0.36, -0.5))),
        ('flat blush', steps(D('disc', 0.25, 0.13, 0.07, squeeze=0.7), D('mirror'))),
        (hair,
         D('blob', (0, -0.96), (0.46, -0.76), (0.5, -0.2), (0.44, 0.12), (0.36, -0.28), (0.12, -0.5), (0, -0.4),
           (-0.2, -0.48), (-0.36, -0.26), (-0.44, 0.12), (-0.5, -0.2), (-0.46, -0.76))),
        ('flat ink',
         steps(D('disc', 0.18, -0.04, 0.062), D('curve', 0.045, (0.08, -0.05), (0.17, -0.11), (0.28, -0.07)),
               D('curve', 0.065 if man else 0.035, (0.08, -0.2), (0.18, -0.24), (0.29, -0.19 - 0.03 * man)),
               D('mirror'))), ('flat cinnabar', D('curve', 0.045, (-0.07, 0.235), (0, 0.255), (0.07, 0.235))),
        (hair, D('disc', 0, -0.87, 0.17)), (ornament, D('line', 0.06, (-0.36, -0.98), (0.36, -0.84))),
        (ornament, D('disc', 0.4, -0.82, 0.07))
    ]


def beard(tone):
    """For a portrait."""
    return [(tone,
             D('blob', (-0.33, 0.06), (-0.2, 0.3), (0, 0.33), (0.2, 0.3), (0.33, 0.06), (0.3, 0.48), (0, 0.92),
               (-0.3, 0.48))), (tone, steps(D('curve', 0.07, (0.02, 0.16), (0.13, 0.16), (0.22, 0.26)), D('mirror')))]


HEROES = [
    portrait('water', 'ink', 'silver', man=True),
    portrait('violet', 'ink', 'gold'),
    portrait('leaf', 'wood', 'cinnabar', man=True),
    portrait('rose', 'ink', 'jade')
]
CALLINGS = ['剑客', '符师', '弓手', '医者']


def colon(tone):
    return [(tone, steps(D('disc', 0, -0.62, 0.36), D('disc', 0, 0.62, 0.36)))]


def cloud(tone):
    return [(tone,
             steps(D('disc', -0.5, 0.2, 0.42), D('disc', -0.05, -0.16, 0.55), D('disc', 0.5, 0.16, 0.44),
                   D('box', -0.8, 0.2, 0.84, 0.62, 0.2)))]
