"""The image sets of single pages and of the world: their frame styles and icons by id."""
import activities
import bag_art
import celebrations
import chat
import daily
import duels
import equipment
import fight_end
import fight_screen
import fights
import forge
import frames as F
import gems
import hunt
import letters
import levels
import mall
import mercenaries
import modes
import offers
import panels
import parts as P
import player_cards
import ranks
import roles
import salary
import shops
import skill_pages
import sprite_art
import stages
import symbols as S
import tasks
import teams
import tower
import town_bars
import tracker
import unions
import wing_art
from palette import GOLD, INK, INK_DEEP, JADE_DEEP, MIST, MOON, QUALITY


def series(first, pictures):
    """Pictures that follow each other, by id."""
    return dict(enumerate(pictures, first))


def head(layers, size=96):
    return P.face_medallion(layers, size)


def fields():
    """Set 2: fields to log in with, the joystick, and a calling that is locked."""
    return {
        0: P.cell(size=64),
        **forge.chosen_row(),
        4: P.entry(S.person('skin', 'jade'), 284, 48),
        5: P.joystick_base(),
        6: P.entry(S.lock('gold'), 284, 48),
        11: P.medallion(S.lock('steel'), 96, 'steel'),
        12: P.medallion(S.moon('gold'), 114, 'dim_gold', JADE_DEEP),
        13: celebrations.rays(110),
        **sprite_art.states(),
    }


def people():
    """Set 3: the four callings, buttons and badges of the login."""
    badge = lambda art: P.medallion(art, 60)
    return {
        1: P.plate(280, 68, 'deep_gold', letters='踏入江湖', text_height=0.8),
        2: head(S.HEROES[2]),
        3: head(S.HEROES[3]),
        4: P.plate(108, 44, 'night', letters='换区', text_height=0.8),
        10: P.medallion([], 40, 'gold'),
        **forge.tick(),
        12: P.bar_frame(400, 40),
        13: head(S.HEROES[0]),
        14: head(S.HEROES[1]),
        15: P.stripe_plate(258, 30, 'steel'),
        18: P.bar_fill('deep_jade', 388, 28, False),
        25: badge(S.scroll('paper')),
        **daily.day_cell(),
        26: badge(S.chat('jade')),
        **teams.duel(),
        28: badge(S.plus('jade')),
        **offers.buy_button(),
    }


def marks():
    """Set 5: rows, the wheel to wait by, the digits of a clock."""
    return {
        **equipment.closed_hole(),
        **gems.marks(),
        2: P.light_spot(120),
        **skill_pages.places(),
        14: P.place(P.plate(420, 56, 'deep_jade'), P.thing(S.chevron('gold', 90), 28, 36), 378, 10),
        **fight_screen.pressed_ring(),
        **fight_end.in_marks(),
        **wing_art.slot(),
        43: P.spinner(100),
        49: P.emblem(14, 28, S.colon('gold'), 0),
        **P.digits(50, 'gold'),
        **celebrations.power_arrows(),
        **sprite_art.out_label(),
        **mall.marks(),
    }


def titles():
    """Set 10: plates behind titles."""
    return {
        1: P.title_plate(440, 68),
        36: P.title_plate(360, 44),
        37: P.title_plate(360, 52),
        **bag_art.bar(),
        **gems.worn_frame(),
    }


def guides():
    """Set 14: the emblem of a page, the hand that guides, and half the ornament of a title."""
    return {1: P.medallion(S.lantern('ember'), 64), 13: P.thing(S.hand('skin'), 56), 15: P.cloud_ornament(200, 36), **tasks.in_guides(), **letters.tabs()}


def dark_row():
    """A row of a list on which blue letters can be read, too."""
    row = P.plate(200, 56, 'deep_jade', gloss=0.2)
    row[4:-4, 4:-4, :3] *= 0.62
    return row


def qualities():
    """Set 15: the frames that tell how good a thing is, and a row of a list."""
    return {
        **series(4, (P.quality_cell(tone) for tone in QUALITY[:5])),
        **player_cards.gem_arrow(),
        14: dark_row(),
        17: P.quality_cell(QUALITY[5]),
        **town_bars.new_badge(),
        **fight_end.in_qualities(),
        **gems.ground(),
        **wing_art.in_qualities(),
        **letters.invitations(),
    }


def bars():
    """Set 25: bars, and the names of properties that change."""
    return {
        24: P.title_plate(360, 40, glow=0.95)[:, :180],
        35: P.plate(140, 35, 'night', 'dim_gold', gloss=0),
        81: P.place(P.blank(600, 20), P.bar_fill('gold', 592, 12), 4, 4),
        **panels.bars(),
        **stages.kinds(),
        **player_cards.vip_levels(),
        **equipment.power_label(),
        85: P.plate(72, 30, 'deep_gold', letters='贵宾', text_height=1.1),
        **fight_end.in_bars(),
        86: P.bar_frame(600, 20),
        **teams.power_label(),
        **celebrations.property_labels(),
        **daily.in_bars(),
        **mall.prices(),
        **offers.in_bars(),
    }


def goods():
    """Set 60: things that one can carry, wear, drink or read."""
    art = [
        S.sword('silver'),
        S.talisman('敕'),
        S.bow('wood'),
        S.staff('jade'),
        S.helmet('steel'),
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
    return {**{k: P.thing(layers, 80) for k, layers in enumerate(art)}, **sprite_art.goods()}


CALLINGS = ('water', 'violet', 'leaf', 'rose')


def skills():
    """Set 61: skills, eight for each calling and then three: the picture of the deed on the colour of the calling."""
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


def heads():
    """Set 62: the faces of the four callings."""
    return series(0, (head(art, 110) for art in S.HEROES))


def honours():
    """Set 63: the titles that players wear over their heads."""
    titles = (('夜行人', 'jade'), ('守灯人', 'ember'), ('追月客', 'silver'), ('鬼市常客', 'violet'), ('同舟人', 'water'))
    return series(0, (P.engrave(P.title_plate(200, 44), name, tone, 1.15, face=S.SERIF) for name, tone in titles))


PAGE_SETS = {
    2: ('fields', dict, fields),
    3: ('people', lambda: {'StaticNormal': F.style(F.selection(MOON)), **panels.button_style()}, people),
    4: ('badges', dict, lambda: {**player_cards.no_vip(), 3: P.lettering('贵宾', 20, 'gold'), 6: P.light_spot(128, MOON, 1.0), 7: P.light_spot(80, MOON, 1.2), **bag_art.vip_badges(), **sprite_art.locks(), **mall.old_coin(), **offers.gift_signs()}),
    5: ('marks', dict, marks),
    6: ('cards', dict, lambda: {**fight_end.paid_back(), **mall.recharge()}),
    7: ('signs', dict, lambda: {**fight_screen.signs(), **stages.tabs(), **sprite_art.signs(), **letters.share()}),
    8: ('ways', lambda: {'StaticNormal2': F.style(F.dialog()), 'Board': F.style(F.card(MIST * 0.72, MIST * 0.64, GOLD, 0.98))},
        lambda: {0: P.medallion(S.swords('cinnabar'), 64), 5: P.thing(S.swords('gold'), 48), 10: P.thing(S.chevron('gold', 90), 36), **gems.set_title(), **fight_screen.charge_bar()}),
    9: ('essences', dict, tasks.essences),
    10: ('titles', dict, titles),
    11: ('banners', dict, lambda: {**activities.taken(), **gems.holes(), **skill_pages.empty_row(), 10: P.plate(360, 48)}),
    12: ('notices', dict, lambda: {**activities.notices(), **player_cards.gem_title(), 4: P.thing(S.book('jade'), 64), **letters.letters(), **daily.kinds()}),
    13: ('pins', dict, lambda: {**teams.orb(), **gems.heads(), **skill_pages.career_button(), **daily.stamps(), **offers.gold_heap(), 7: P.thing(S.chevron('gold', 180), 24, 20), 36: P.medallion(S.star('gold'), 76, caption='套装')}),
    14: ('guides', dict, guides),
    15: ('qualities', dict, qualities),
    16: ('rows', lambda: {**equipment.row_styles(), **forge.row_styles(), **skill_pages.row_styles()}, lambda: {**gems.rows(), **skill_pages.rows(), **player_cards.gem_row(), **daily.title_band(), **mall.row(), **letters.row()}),
    17: ('ornaments', offers.card_style, lambda: {**offers.locks(), **daily.ornaments(), **mall.emblem()}),
    23: ('slots', dict, lambda: {**bag_art.slots(), **player_cards.horcrux(), **daily.privileges()}),
    24: ('stagemap', offers.gift_styles, lambda: {**stages.map_icons(), **equipment.verdicts(), **daily.honour_frame(), **offers.plate()}),
    25: ('bars', dict, bars),
    26: ('medals', dict, lambda: {30: P.thing(S.cup('gold'), 64), **daily.taken()}),
    27: ('supercards', dict, lambda: {48: mall.card('gold'), **offers.five_gods()}),
    28: ('modes', dict, dict),
    33: ('comparisons', dict, lambda: {**player_cards.comparisons(), **sprite_art.circle()}),
    35: ('monthcards', dict, lambda: {32: mall.card('paper')}),
    36: ('loading', unions.standing_style, lambda: {2: P.thing(S.lantern('ember'), 64), **fight_screen.charge_words(), **panels.town(), **sprite_art.dots(), **wing_art.marks()}),
    37: ('bosses', salary.styles, salary.icons),
    38: ('mist', dict, lambda: {**activities.announcement(), 5: P.drifting_mist(600, 160), **offers.titles()}),
    39: ('packets', dict, chat.packets),
    46: ('plates', dict, mall.banner),
    44: ('daily', dict, activities.guide_types),
    50: ('unlocking', dict, bag_art.unlocking),
    52: ('gains', dict, lambda: series(0, (P.thing(art, 80) for art in (S.scroll('paper'), S.coin('gold', None), S.ingot('gold'))))),
    57: ('days', dict, offers.days),
    60: ('goods', dict, goods),
    61: ('skills', dict, skills),
    62: ('heads', dict, heads),
    63: ('honours', dict, honours),
    64: ('activities', dict, town_bars.activities),
    chat.FACES: ('faces', dict, chat.faces),
    72: ('wings', dict, wing_art.icons),
    100: ('role', lambda: {'StaticNormal': F.style(F.inner(INK_DEEP, INK, GOLD, 0.85))}, roles.icons),
    tracker.SET: ('tracker', dict, tracker.icons),
    107: ('prompt', dict, lambda: {0: P.title_plate(560, 60)}),
    108: ('mates', dict, teams.bar_ground),
    109: ('tips', dict, lambda: {30: P.medallion(S.bell('gold'), 56)}),
    110: ('flash', dict, lambda: {**activities.charge_tiers(), **skill_pages.emblems(), **daily.in_flash(), **mall.tabs()}),
    115: ('seals', dict, teams.seal),
}

# Areas that say themselves which icons they add to which set.
AREAS = (
    duels,
    fights,
    hunt,
    levels,
    mercenaries,
    modes,
    ranks,
    shops,
    tower,
    unions,
)
for number, more in (entry for area in AREAS for entry in area.ICONS.items()):
    name, styles, icons = PAGE_SETS.get(number, (f'set{number}', dict, dict))
    PAGE_SETS[number] = (name, styles, lambda icons=icons, more=more: {**icons(), **more()})
