"""What the list of tasks shows beside its frames."""
import parts as P
import symbols as S
from palette import GOLD_DEEP


def upright(letters):
    """In the middle of 50 by 85."""
    picture = P.blank(50, 85)
    for i, letter in enumerate(letters):
        P.place(picture, P.lettering(letter, 25, 'gold'), 11, 12 + 30 * i)
    return picture


def in_guides():
    """The heading of the rewards, and the line above them."""
    return {14: upright('奖励'), 16: P.divider(320, 4, GOLD_DEEP)}


def essences():
    """Critters and stamina as rewards."""
    return {3: P.thing(S.butterfly('violet'), 64), 46: P.thing(S.bolt('ember'), 64)}


ICONS = {9: essences, 14: in_guides}
