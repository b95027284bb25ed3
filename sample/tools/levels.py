"""The modes that have levels, the idle fight, and the trial place: their cards, plates and signs."""
import parts as P
import symbols as S
from palette import GOLD_DEEP
from panels import sign

CARD = (334, 294)
CAVES = (S.lantern('jade'), S.rune('violet'), S.drop('leaf'), S.paw('ember'))
SLAUGHTERS = (S.sword('silver'), S.swords('silver'), S.swords('cinnabar'))


def purse_ground():
    return P.title_plate(640, 48, line=GOLD_DEEP, beads=False)


def names():
    """In set 11: how strong one should be, and what the name of a level stands on."""
    ground = P.title_plate(200, 40, beads=False)
    return {12: P.plate(95, 29, 'night', 'dim_gold', letters='推荐战力', text_height=0.8), 20: ground, 21: ground}


def roads():
    """In set 13: the easy and the hard way through the trial place."""
    return {42: P.plate(290, 96, 'jade', letters='易路', text_height=0.5), 43: P.plate(290, 96, 'cinnabar', letters='难路', text_height=0.5)}


def orb():
    """In set 17: experience, which fills a glass."""
    return {
        1: P.title_plate(580, 52),
        16: P.joystick_base(170),
        17: P.light_spot(140, P.TONES['jade'][1], 0.5),
    }


ICONS = {
    3: lambda: {19: P.bar_fill('jade', 300, 20), 29: P.medallion(S.plus('jade'), 52)},
    11: names,
    13: roads,
    16: lambda: {15: purse_ground(), 16: purse_ground(), 24: purse_ground()},
    17: orb,
    36: lambda: {24: sign('挂机修行中'), 25: sign('力倦神疲')},
}
ANIMATIONS = {number: [{'srcImageSetID': 36, 'iconID': icon, 'time': time} for time in (0, 1000)] for number, icon in ((62, 24), (56, 25))}


def pictures():
    cards = {f'cave_{k}.jpg': art for k, art in enumerate(CAVES, 1)} | {f'slaughter_{k}.jpg': art for k, art in enumerate(SLAUGHTERS, 1)}
    return {name: P.place(P.scene_card(*CARD, k % 3), P.thing(art, 150), (CARD[0] - 150) // 2, 50) for k, (name, art) in enumerate(cards.items())}
