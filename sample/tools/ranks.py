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


PLACES = ('gold', 'silver', 'ember')

ICONS = {
    5: lambda: {65 + k: medal(tone, place) for k, (tone, place) in enumerate(zip(PLACES, '一二三'))},
    36: lambda: {9 + k: band(tone) for k, tone in enumerate(PLACES)},
}
