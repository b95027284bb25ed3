"""The leaderboards, the thousand kill, and the ranked arena."""
import parts as P
import symbols as S
from palette import TONES


def band(tone):
    """Behind one of the first three."""
    picture = P.stripe_plate(676, 40, tone)
    picture[..., 3] *= 0.3
    return picture


def medal(tone, place):
    """Of the first three in a ranking."""
    return P.medallion(S.word(place, 'white', 2, S.SANS), 30, tone, TONES[tone][0])


def podium():
    """Three steps: the first in the middle, the second at its left."""
    step = lambda height: P.plate(156, height, 'night', 'dim_gold', gloss=0, radius=6)
    picture = P.blank(488, 150)
    for left, height in ((4, 98), (166, 128), (328, 98)):
        P.place(picture, step(height), left, 150 - height)
    return picture


def nobody():
    """Where nobody stands on a step yet."""
    return P.place(P.blank(160, 230), P.medallion(S.word('?', 'steel', 1.8), 96, 'steel'), 32, 70)


def pictures():
    """In the folder "interfacetexture": the podium, and the faces that pass while an opponent is sought."""
    return {
        'jiangtai.png': podium(),
        'paiweisai01.png': nobody(),
        **{f'tt0{5 + k}.png': P.face_medallion(face, 200, 'steel') for k, face in enumerate(S.HEROES)},
    }


PLACES = ('gold', 'silver', 'ember')

ICONS = {
    2: lambda: {35 - k: P.lettering(title, 32, tone) for k, (tone, title) in enumerate(zip(PLACES, ('状元', '榜眼', '探花')))},
    6: lambda: {1: P.thing(S.swords('gold'), 92), 3: P.thing(S.swords('jade'), 92)},
    5: lambda: {65 + k: medal(tone, place) for k, (tone, place) in enumerate(zip(PLACES, '一二三'))},
    36: lambda: {9 + k: band(tone) for k, tone in enumerate(PLACES)},
}
