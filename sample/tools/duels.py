"""What the ladder and the arena draw."""
import parts as P
import symbols as S

TONES = ('wood', 'leaf', 'water', 'violet', 'silver', 'ember', 'gold')


def ladder():
    """The ground of the player's rank, and from 20 on the cups of the arena's grades."""
    return {
        9: P.title_plate(200, 56),
        **{20 + k: P.medallion(S.cup(tone), 100, tone) for k, tone in enumerate(TONES)},
    }


def banners():
    """The ground of a grade's rewards."""
    return {0: P.title_plate(360, 48)}


def frames():
    """The ground of the player's rank in the arena of copies."""
    return {12: P.plate(280, 50, 'night', 'dim_gold', gloss=0)}


ICONS = {11: banners, 25: frames, 28: ladder}
