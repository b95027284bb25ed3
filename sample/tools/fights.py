"""What the pages of fights between players draw."""
import celebrations
import parts as P
import symbols as S
from fight_end import heading
from palette import GOLD

FIGHTS = (('天梯', S.cup('gold')), ('霸王', S.flame()), ('竞技', S.swords('silver')))
DAYS = '一二三四五六日'


def call():
    """The button that calls others to a fight."""
    return {175: P.medallion(S.bell('gold'), 76)}


def cards():
    """The card of a fight, and the ornaments behind its name."""
    ornaments = (P.title_plate(300, 52, line=line) for line in (GOLD, GOLD * 0.9, GOLD * 0.8))
    return {6: P.dark_card(350, 440), **dict(enumerate(ornaments, 13))}


def pictures_of_fights():
    scene = lambda kind, art: P.place(P.scene_card(310, 150, kind), P.thing(art, 110), 100, 22)
    return {17 + kind: scene(kind, art) for kind, (_, art) in enumerate(FIGHTS)}


def names():
    return {7 + place: P.lettering(name, 34) for place, (name, _) in enumerate(FIGHTS)}


def results():
    """The banners of the results, and the light behind them."""
    won = {6: '险胜', 4: '小胜', 1: '得胜', 3: '大胜', 9: '完胜'}
    lost = {0: '惜败', 8: '小败', 5: '落败', 7: '大败', 2: '惨败'}
    return {
        **{icon: heading(word, 'gold') for icon, word in won.items()},
        **{icon: heading(word, 'silver') for icon, word in lost.items()},
        10: celebrations.rays(320),
    }


def days():
    """The days on which a fight brings twice as much."""
    return {46 + k: P.plate(104, 32, 'cinnabar', letters=f'周{day}双倍', text_height=0.9) for k, day in enumerate(DAYS)}


ICONS = {1: call, 2: names, 8: cards, 11: pictures_of_fights, 34: results, 35: days}


def pictures():
    """In the folder "interfacetexture": both sides of a bout that has ended, and who fought there."""
    return {
        '1.png': P.stripe_plate(560, 330, 'deep_gold'),
        '2.png': P.stripe_plate(560, 330, 'steel'),
        '3.png': P.stripe_plate(560, 330, 'night')[:, ::-1],
        **{f'0{calling}.png': P.thing(art, 260) for calling, art in enumerate(S.HEROES, 1)},
    }
