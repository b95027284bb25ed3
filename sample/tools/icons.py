"""Icons that no other file draws: what many pages share, the first pages, and what a player carries, learns and is."""
import celebrations
import fight_screen
import parts as P
import skill_pages
import symbols as S
from palette import JADE_DEEP, MOON, QUALITY, SLATE

STAR_TIERS = {38: 'silver', 39: 'leaf', 40: 'water', 42: 'violet', 43: 'gold', 44: 'cinnabar'}


def series(first, pictures):
    """Pictures that follow each other, by id."""
    return dict(enumerate(pictures, first))


def head(layers, size=96):
    return P.face_medallion(layers, size)


def tab(*look):
    """Some pages set its caption in the middle, others lower, so its plate begins a little lower."""
    return P.place(P.blank(140, 48), P.plate(140, 45, *look), 0, 3)


def common():
    """Money, stars, cells, marks and buttons."""
    return {
        0: P.blank(),
        21: P.cell(),
        29: P.thing(S.ingot('gold'), 40),
        30: P.thing(S.coin('gold', None), 40),
        31: P.thing(S.bolt('ember'), 40),
        37: P.thing(S.star('gold'), 32),
        **{number: P.thing(S.star(tone), 32) for number, tone in STAR_TIERS.items()},
        41: P.thing(S.lens(), 50),
        46: P.plate(52, 110, 'mid_jade', radius=10),
        47: P.plate(52, 110, 'night', 'dim_gold', radius=10),
        48: P.medallion(S.plus('gold'), 40),
        53: P.plate(150, 52, 'mid_jade'),
        56: P.thing(S.hand('skin'), 64),
        60: P.thing(S.check('jade'), 36),
        61: P.cell(SLATE, 64),
        76: P.thing(S.dice('paper', 5), 52),
        83: P.cell(SLATE, 90),
        85: P.plate(150, 52, 'ink', 'steel', gloss=0),
        98: P.thing(S.scroll('paper'), 40),
        108: P.plate(150, 52, 'deep_jade'),
        109: P.plate(200, 60, 'night'),
        110: P.plate(200, 60, 'mid_jade'),
        111: P.plate(200, 60, 'steel'),
        130: tab('mid_jade'),
        131: tab('night', 'dim_gold'),
        134: P.thing(S.butterfly('violet'), 40),
        136: P.thing(S.drop('leaf'), 40),
        191: P.red_dot(28, '!'),
        200: P.thing(S.star('ink'), 32),
    }


def numbers():
    """The digits of amounts, and pictures for the rows of the login."""
    digit = lambda letter: P.emblem(26, 34, S.digit(letter, 'gold'), 0)
    return {
        12: P.thing(S.traveller(), 72),
        13: P.emblem(22, 28, S.minus('silver'), 0.1),
        14: P.medallion(S.lock('gold'), 64),
        **{180 + number: digit(str(number)) for number in range(1, 10)},
        190: digit('0'),
    }


def fields():
    """Fields to log in with, the joystick, and a calling that is locked."""
    return {
        0: P.cell(size=64),
        4: P.entry(S.person('skin', 'jade'), 284, 48),
        5: P.joystick_base(),
        6: P.entry(S.lock('gold'), 284, 48),
        11: P.medallion(S.lock('steel'), 96, 'steel'),
        12: P.medallion(S.moon('gold'), 114, 'dim_gold', JADE_DEEP),
        13: celebrations.rays(110),
    }


def people():
    """The four callings, buttons and badges of the login."""
    badge = lambda art: P.medallion(art, 60)
    return {
        1: P.plate(280, 68, 'deep_gold', letters='踏入江湖', text_height=0.8),
        2: head(S.HEROES[2]),
        3: head(S.HEROES[3]),
        4: P.plate(108, 44, 'night', letters='换区', text_height=0.8),
        10: P.medallion([], 40, 'gold'),
        12: P.bar_frame(400, 40),
        13: head(S.HEROES[0]),
        14: head(S.HEROES[1]),
        15: P.stripe_plate(258, 30, 'steel'),
        18: P.bar_fill('deep_jade', 388, 28, False),
        25: badge(S.scroll('paper')),
        26: badge(S.chat('jade')),
        28: badge(S.plus('jade')),
    }


def marks():
    """Lights, a button, the wheel to wait by, the digits of a clock."""
    return {
        2: P.light_spot(120),
        14: P.plate(270, 62, 'deep_jade', letters='确定'),  # to change one's career, or one's account
        43: P.spinner(100),
        49: P.emblem(14, 28, S.colon('gold'), 0),
        **P.digits(50, 'gold'),
    }


def titles():
    """Plates behind titles."""
    return {
        1: P.title_plate(440, 68),
        36: P.title_plate(360, 44),
        37: P.title_plate(360, 52),
    }


def guides():
    """The emblem of a page, the hand that guides, and half the ornament of a title."""
    return {1: P.medallion(S.lantern('ember'), 64), 13: P.thing(S.hand('skin'), 56), 15: P.cloud_ornament(200, 36)}


def dark_row():
    """A row of a list on which blue letters can be read, too."""
    row = P.plate(200, 56, 'deep_jade', gloss=0.2)
    row[4:-4, 4:-4, :3] *= 0.62
    return row


def qualities():
    """The frames that tell how good a thing is, and a row of a list."""
    return {
        **series(4, (P.quality_cell(tone) for tone in QUALITY[:5])),
        14: dark_row(),
        17: P.selected_cell(size=88),  # also around the last step of the invitations
    }


def bars():
    """Bars, and the names of properties that change."""
    return {
        24: P.title_plate(360, 40, glow=0.95)[:, :180],
        35: P.plate(140, 35, 'night', 'dim_gold', gloss=0),
        81: P.place(P.blank(600, 20), P.bar_fill('gold', 592, 12), 4, 4),
        85: P.plate(72, 30, 'deep_gold', letters='贵宾', text_height=1.1),
        86: P.bar_frame(600, 20),
    }


def goods():
    """Things that one can carry, wear, drink or read."""
    art = [
        S.sword('silver'),
        S.talisman('敕'),
        S.bow('wood'),
        S.staff('jade'),
        S.straw_hat(),
        S.armour('steel'),
        S.bracer('steel'),
        S.belt('cinnabar'),
        S.boots('wood'),
        S.necklace('paper', 'jade'),
        S.finger_ring('gold', 'jade'),
        S.fan('jade'),
        S.sword('jade'),
        S.talisman('雷', 'violet'),
        S.bow('gold'),
        S.staff('ember'),
        S.helmet('gold'),
        S.armour('gold'),
        S.bracer('gold'),
        S.belt('violet'),
        S.boots('jade'),
        S.necklace('gold', 'cinnabar'),
        S.finger_ring('gold', 'cinnabar'),
        S.fan('cinnabar'),
        S.flask('cinnabar'),
        S.flask('water'),
        S.flask('leaf'),
        S.gourd('ember'),
        S.gourd('jade'),
        S.drop('water'),
        S.flame(),
        S.moon('gold'),
        S.gem('cinnabar'),
        S.gem('water'),
        S.gem('leaf'),
        S.gem('violet'),
        S.gem('ember'),
        S.gem('jade'),
        S.rune('violet'),
        S.rune('ember'),
        S.chest('cinnabar'),
        S.chest('jade'),
        S.bag('jade'),
        S.bag('cinnabar'),
        S.scroll('paper'),
        S.scroll('paper', '图'),
        S.book('water', '技'),
        S.book('cinnabar', '心'),
        S.coin('gold', None),
        S.ingot('gold'),
        S.coin('jade', '功'),
        S.coin('cinnabar', '荣'),
        S.wing('silver'),
        S.wing('ember'),
        S.lantern('ember'),
        S.butterfly('violet'),
        S.envelope('gold'),
        S.cup('gold'),
        S.lock('gold'),
        S.hourglass('gold'),
        S.bell('gold'),
        S.compass('gold'),
        S.dice('paper', 5),
        S.paw('ember'),
        S.star_stone('leaf'),
        S.star_stone('water'),
        S.star_stone('violet'),
        S.crystals('violet'),
        S.crystals('cinnabar'),
    ]
    return series(0, (P.thing(layers, 80) for layers in art))


CALLINGS = ('water', 'violet', 'leaf', 'rose')


def skills():
    """Skills, eight for each calling and then three: the picture of the deed on the colour of the calling."""
    deeds = [
        S.sword('silver'),
        S.swords('silver'),
        S.moon('silver'),
        S.bolt('water'),
        S.shield('water'),
        S.wing('silver'),
        S.flame(),
        S.star('cinnabar'),
        S.talisman('火'),
        S.talisman('雷', 'violet'),
        S.flame('violet'),
        S.bolt('violet'),
        S.rune('violet'),
        S.cloud('silver'),
        S.hourglass('gold'),
        S.moon('violet'),
        S.bow('wood'),
        S.arrow('leaf', 45),
        S.swords('leaf'),
        S.paw('ember'),
        S.drop('leaf'),
        S.compass('gold'),
        S.cloud('leaf'),
        S.star('leaf'),
        S.staff('jade'),
        S.gourd('jade'),
        S.butterfly('rose'),
        S.plus('leaf'),
        S.lantern('rose'),
        S.fan('rose'),
        S.flask('rose'),
        S.bell('gold'),
    ]
    grounds = [ground for ground in CALLINGS for _ in range(8)] + [ground for ground in CALLINGS for _ in range(3)]
    deeds += skill_pages.career_deeds()
    return {k: fight_screen.rounded(P.skill_tile(layers, grounds[k])) for k, layers in enumerate(deeds)}


def honours():
    """The titles that players wear over their heads."""
    titles = (('夜行人', 'jade'), ('守灯人', 'ember'), ('追月客', 'silver'), ('鬼市常客', 'violet'), ('同舟人', 'water'))
    return series(0, (P.engrave(P.title_plate(200, 44), name, tone, 1.15, face=S.SERIF) for name, tone in titles))


ICONS = {
    0: common,
    1: numbers,
    2: fields,
    3: people,
    4: lambda: {3: P.lettering('贵宾', 20, 'gold'), 6: P.light_spot(128, MOON, 1.0), 7: P.light_spot(80, MOON, 1.2)},
    5: marks,
    8: lambda: {0: P.medallion(S.swords('cinnabar'), 64), 5: P.thing(S.swords('gold'), 48), 10: P.thing(S.chevron('gold', 90), 36)},
    10: titles,
    11: lambda: {10: P.plate(360, 48)},
    12: lambda: {4: P.thing(S.book('jade'), 64)},
    13: lambda: {7: P.thing(S.chevron('gold', 180), 24, 20), 36: P.medallion(S.star('gold'), 76, caption='套装')},
    14: guides,
    15: qualities,
    25: bars,
    26: lambda: {30: P.thing(S.cup('gold'), 64)},
    36: lambda: {2: P.thing(S.lantern('ember'), 64)},
    38: lambda: {5: P.drifting_mist(600, 160)},
    52: lambda: series(0, (P.thing(art, 80) for art in (S.scroll('paper'), S.coin('gold', None), S.ingot('gold')))),
    60: goods,
    61: skills,
    62: lambda: series(0, (head(art, 110) for art in S.HEROES)),  # the faces of the four callings
    63: honours,
    107: lambda: {0: P.title_plate(560, 60)},
    109: lambda: {30: P.medallion(S.bell('gold'), 56)},
}
