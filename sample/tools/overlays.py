"""What is drawn over actors: health bars, hints, and the numbers that rise from them."""
import parts as P
import symbols as S
from paint import canvas, cover, grid, mix
from palette import TONES


def health(tone):
    """The fill of a health bar."""
    _, y = grid(69, 10)
    _, plain, light = TONES[tone]
    picture = canvas(69, 10)
    cover(picture, mix(light, plain, (y / 6).clip(0, 1)[..., None]), y > 0)
    return picture


def health_frame():
    """Over actors the fill lies 14 from the left and 7 from the top, in the list of achievements 12 and 3."""
    return P.place(canvas(97, 21), P.plate(83, 20, 'night'), 7, 1)


def hints():
    return {
        4: health_frame(),
        12: P.medallion(S.hand('skin'), 79),
        22: health('cinnabar'),
        23: health('deep_water'),
        77: P.thing(S.arrow('gold', 180), 48),
        127: health('leaf'),
        # It ends amid a name, and stands before it. The game turns it back.
        194: P.place(canvas(101, 44), P.thing(S.chat('paper'), 44), 0, 0)[::-1, ::-1],
    }


def numbers():
    """Ten digits for each kind of number, and the sign or word before them."""
    tones = ('rose', 'cinnabar', 'white', 'leaf', 'gold', 'water', 'ember', 'gold', 'jade', 'silver', 'white', 'water')
    icons = {}
    for first, tone in zip(range(50, 170, 10), tones):
        icons.update(P.digits(first, tone))
    icons[170] = icons[120]
    sign = lambda layers: P.emblem(22, 28, layers, 0.1)
    word = lambda letters, tone: P.lettering(letters, 21, tone)
    return {
        **icons,
        15: word('暴击', 'ember'),
        16: word('闪避', 'silver'),
        18: sign(S.plus('water')),
        33: word('吸血', 'jade'),
        34: word('反弹', 'silver'),
        35: word('灼烧', 'ember'),
        42: sign(S.minus('gold')),
        43: sign(S.minus('white')),
        44: sign(S.minus('cinnabar')),
        45: sign(S.drop('leaf')),
        46: sign(S.bolt('gold')),
        47: sign(S.gem('water')),
        48: sign(S.flame()),
        49: sign(S.minus('rose')),
        120: sign(S.plus('jade')),
        171: word('中毒', 'leaf'),
        172: word('流血', 'cinnabar'),
        173: word('经验', 'water'),
    }


def states():
    """The words over an actor whom something has befallen."""
    words = (
        ('冰冻', 'water'), ('眩晕', 'gold'), ('恐惧', 'violet'), ('定身', 'steel'), ('灼烧', 'ember'), ('中毒', 'leaf'),
        ('变身', 'jade'), ('暴怒', 'cinnabar'),
    )
    return {25 + state: P.lettering(word, 34, tone) for state, (word, tone) in enumerate(words)}


ICONS = {0: hints, 1: numbers, 113: states}
