"""The image sets of single pages and of the world: their frame styles and icons by id."""
import frames as F
import parts as P
import symbols as S
from palette import (
    CINNABAR,
    GOLD,
    GOLD_DEEP,
    GOLD_LIGHT,
    INK,
    INK_DEEP,
    INK_SOFT,
    JADE,
    JADE_DEEP,
    JADE_LIGHT,
    MIST,
    MOON,
    PAPER,
    QUALITY,
    SLATE,
)

style = F.style
NUMERALS = '零一二三四五六七八九十'


def series(first, pictures):
    """Pictures that follow each other, by id."""
    return dict(enumerate(pictures, first))


def head(layers, size=96, tone='gold'):
    return P.face_medallion(layers, size, tone)


def word(letters, tone='gold', size=30):
    return P.lettering(letters, size, tone)


def stamp(letters, tone='cinnabar'):
    """A seal pressed across what is done, bought or gone."""
    return P.stamp(letters, tone)


def ranks(width=420, height=56):
    """The backgrounds of the first, second, third and every other place."""
    return [P.stripe_plate(width, height, tone) for tone in ('gold', 'silver', 'bronze', 'night')]


def hud():
    """Set 2: the joystick, fields to log in with, marks of spirits."""
    return {
        0: P.selected_cell(GOLD_LIGHT, 120),
        2: P.selected_row(300, 100),
        4: P.entry(S.person('skin', 'jade'), 284, 48),
        5: P.joystick_base(),
        6: P.entry(S.lock('gold'), 284, 48),
        **series(7, (head(art) for art in (S.swords('silver'), S.shield('jade'), S.flame(), S.moon('gold')))),
        11: P.thing(S.lock('gold'), 56),
        12: P.joystick_knob(),
        13: P.selected_cell(JADE_LIGHT, 110),
        22: P.plate(64, 28, 'cinnabar', letters='主线'),
        23: P.plate(64, 28, 'water', letters='支线'),
        24: P.plate(72, 30, 'steel', letters='未得'),
        25: P.plate(72, 30, 'jade', letters='空闲'),
        26: P.plate(72, 30, 'water', letters='候命'),
        27: P.plate(72, 30, 'cinnabar', letters='出战'),
        29: P.thing(S.sword('silver'), 44),
        30: P.thing(S.shield('water'), 44),
        31: P.thing(S.gourd('leaf'), 44),
        **{
            33 + k: P.thing(S.medal(tone, NUMERALS[4 - k]), 48)
            for k, tone in enumerate(('steel', 'bronze', 'silver', 'gold'))
        },
        37: P.plate(64, 28, 'gold', letters='绝品', text_tone='cinnabar'),
    }


def people():
    """Set 3: the four callings, bars, what one can do with another player, buttons of the login."""
    round_button = lambda art: P.medallion(art, 60)
    return {
        0: P.cell(SLATE, 80),
        1: P.plate(280, 68, 'deep_gold', letters='踏入江湖', text_height=0.8),
        2: head(S.HEROES[2]),
        3: head(S.HEROES[3]),
        4: P.plate(108, 44, 'night', letters='换区', text_height=0.8),
        10: P.orb('gold', 32),
        11: P.thing(S.check('jade'), 40),
        12: P.bar_frame(),
        13: head(S.HEROES[0]),
        14: head(S.HEROES[1]),
        15: P.cell(GOLD_DEEP, 80),
        18: P.bar_fill('jade'),
        19: P.bar_fill('cinnabar'),
        25: round_button(S.scroll('paper')),
        26: round_button(S.chat('jade')),
        27: round_button(S.swords('silver')),
        28: round_button(S.plus('jade')),
        29: P.bar_frame(160, 20),
        33: P.plate(150, 52, 'deep_gold'),
    }


def prizes():
    """Set 4: honours, glows and locks."""
    return {
        0: P.cell(GOLD_DEEP, 84),
        1: P.selected_cell(GOLD_LIGHT, 100),
        3: P.lettering('贵宾', 34),
        5: P.strike(120, 20),
        6: stamp('通关'),
        7: P.light_frame(96),
        10: P.thing(S.ingot('gold'), 36),
        11: P.plate(44, 24, 'cinnabar', letters='现'),
        12: P.title_plate(260, 52, JADE_DEEP),
        13: P.title_plate(260, 52, CINNABAR * 0.4),
        14: word('对决', 'ember', 44),
        17: head(S.beast('violet')),
        21: P.cloud_ornament(),
        22: P.cloud_ornament()[:, ::-1],
        34: P.thing(S.lock('gold'), 48),
        35: P.thing(S.lock('silver'), 48),
        37: P.medallion([], 48),
        **series(
            40,
            (
                head(S.beast(tone, eyes))
                for (tone, eyes) in (
                    ('leaf', 'gold'),
                    ('water', 'white'),
                    ('cinnabar', 'gold'),
                    ('ink', 'jade'),
                    ('wood', 'ember'),
                    ('rose', 'gold'),
                )
            ),
        ),
    }


def marks():
    """Set 5: slots, timers, states, medals and the digits of power."""
    return {
        0: P.cell(SLATE, 88),
        1: P.thing(S.lock('silver'), 45, 48),
        2: P.selected_cell(GOLD_LIGHT, 120),
        **P.digits(3, 'ember'),
        14: P.stripe_plate(420, 56, 'night'),
        15: P.thing(S.coin('gold', '福'), 120),
        16: P.cell(GOLD, 88),
        17: P.glow_ring(100),
        20: P.thing(S.lock('gold'), 56),
        21: P.medallion([], 88),
        23: P.thing(S.lock('gold'), 36),
        24: P.thing(S.lock('jade', True), 36),
        25: P.thing(S.wifi('leaf'), 32),
        26: P.thing(S.wifi('steel'), 32),
        27: P.emblem(14, 28, S.colon('ember'), 0),
        28: P.thing(S.arrow('leaf', 0), 32),
        30: P.emblem(22, 28, S.digit('/', 'ember'), 0),
        31: P.emblem(14, 28, S.colon('ember'), 0),
        32: word('歼敌', 'ember', 20),
        33: P.thing(S.arrow('cinnabar', 180), 32),
        34: P.thing(S.clock('gold'), 36),
        35: P.plate(72, 30, 'violet', letters='稀有'),
        38: P.thing(S.cloud('silver'), 80, 60),
        41: P.selected_cell(JADE_LIGHT, 72),
        42: P.thing(S.wifi('ember'), 32),
        43: P.spinner(100),
        44: P.plate(72, 30, 'leaf', letters='候选'),
        45: P.thing(S.coin('jade', '功'), 40),
        46: P.bar_frame(120, 28),
        47: P.thing(S.coin('cinnabar', '荣'), 40),
        48: P.thing(S.chest('cinnabar'), 40),
        49: P.emblem(14, 28, S.colon('gold'), 0),
        **P.digits(50, 'gold'),
        60: P.emblem(22, 28, S.minus('gold'), 0.1),
        **{65 + k: P.thing(S.medal(tone, NUMERALS[k + 1]), 56) for k, tone in enumerate(('gold', 'silver', 'bronze'))},
        68: P.thing(S.wifi('gold'), 32),
    }


def tower():
    """Set 6: the tower's picture and the tabs of its tiers."""
    tabs = {name: index for index, name in ((2, '初境'), (7, '中境'), (11, '上境'))}
    return {
        0: P.title_plate(300, 48),
        1: P.plate(60, 28, 'cinnabar', letters='周期'),
        5: P.cloud_ornament(120, 48),
        6: P.plate(150, 52, 'deep_gold'),
        9: P.card_back('cinnabar'),
        10: P.sky_panel(480, 420, INK, SLATE * 0.8),
        13: P.knot_ornament(),
        16: P.thing(S.gem('steel'), 20),
        17: P.thing(S.gem('jade'), 20),
        **{index: P.plate(140, 48, 'jade', letters=name) for name, index in tabs.items()},
        **{
            index: P.plate(140, 48, 'night', 'dim_gold', name, 'dim_gold')
            for name, index in (('初境', 4), ('中境', 8), ('上境', 12))
        },
    }


def skills_page():
    """Set 7: the places of skills and spirits."""
    tabs = {13: ('jade', '普通'), 14: ('night', '普通'), 16: ('jade', '精英'), 17: ('night', '精英')}
    return {
        0: P.cell(),
        1: P.cell(GOLD_DEEP, 90),
        **{k: P.plate(140, 48, tone, letters=name) for k, (tone, name) in tabs.items()},
        19: P.plate(150, 52, 'deep_gold', letters='分享'),
        53: P.medallion(S.lock('silver'), 90, 'steel'),
        55: P.plate(72, 30, 'jade', letters='候命'),
        56: P.plate(72, 30, 'cinnabar', letters='出战'),
        57: P.thing(S.plus('jade'), 56),
        58: P.thing(S.chevron('gold', -90), 44, 56),
        59: P.thing(S.chevron('gold', 90), 44, 56),
    }


def charge():
    """Set 8: the charging bar, speech bubbles and ornaments."""
    return {
        0: P.medallion(S.cup('gold'), 72),
        1: P.bar_fill('ember', 160, 15),
        2: P.bar_frame(320, 30),
        3: P.title_plate(420, 60),
        4: P.bar_frame(320, 30, 'cinnabar'),
        5: P.title_plate(640, 90),
        6: P.dark_card(220, 300),
        8: P.dark_card(300, 120),
        10: P.thing(S.arrow('jade', 90), 44),
        11: P.title_plate(200, 40),
        13: P.cloud_ornament(),
        14: P.knot_ornament(),
        15: P.cloud_ornament(150, 60, 'jade'),
    }


def titles():
    """Set 10: plates for names and captions, emblems of the tiers."""
    return {
        1: P.title_plate(440, 68),
        2: P.title_plate(520, 90, JADE_DEEP * 0.8),
        3: P.title_plate(200, 36),
        11: P.thing(S.shield('water', '玄'), 88),
        23: P.title_plate(240, 40, CINNABAR * 0.4),
        24: P.glow_plate(280, 90),
        30: P.thing(S.shield('gold', '天'), 88),
        31: P.thing(S.shield('leaf', '地'), 88),
        36: P.title_plate(280, 44),
        37: P.title_plate(360, 52),
    }


def ranking():
    """Set 11: rows of a ranking, sockets for gems, labels."""
    return {
        0: P.title_plate(300, 60),
        **dict(enumerate(ranks(), 1)),
        5: word('战力', 'ember', 26),
        6: P.selected_cell(GOLD_LIGHT, 84),
        8: P.cell(GOLD_DEEP, 84),
        10: P.cloud_ornament(220, 88, 'steel'),
        11: P.thing(S.check('jade'), 40),
        12: word('战力', 'gold', 26),
        15: P.dark_card(300, 80),
        **{17 + k: P.scene_card(260, 150, k) for k in range(3)},
        20: P.plate(110, 34, 'jade'),
        21: P.plate(110, 34, 'cinnabar'),
        22: stamp('已领'),
    }


def tasks():
    """Set 12: letters, kinds of task, ornaments of windows."""
    kinds = (
        S.scroll('paper', '主'),
        S.scroll('paper', '战'),
        S.scroll('paper', '集'),
        S.envelope('gold'),
        S.compass('gold'),
        S.cup('gold'),
    )
    return {
        0: P.title_plate(300, 48),
        1: P.sky_panel(900, 260, INK_SOFT, INK),
        3: P.cloud_ornament(),
        4: P.knot_ornament(),
        5: P.thing(S.envelope('gold'), 56),
        6: P.thing(S.envelope('jade', False), 56),
        7: P.selected_row(420, 90),
        9: P.divider(),
        16: P.cloud_ornament(180, 70),
        17: P.knot_ornament(200, 60),
        **series(22, (P.medallion(art, 64) for art in kinds)),
    }


def escort():
    """Set 13: the orb of life, carts and difficulty."""
    return {
        1: P.cloud_ornament(),
        2: P.plate(80, 30, 'leaf', letters='进行'),
        3: stamp('已劫'),
        4: P.plate(80, 30, 'gold', letters='完成'),
        5: P.thing(S.chest('cinnabar'), 72),
        7: P.thing(S.cart('wood'), 64),
        8: P.orb('cinnabar', 70),
        36: P.medallion(S.armour('steel'), 60),
        40: P.plate(130, 44, 'night'),
        42: P.plate(140, 48, 'jade', letters='简单'),
        43: P.plate(140, 48, 'cinnabar', letters='艰险'),
        46: P.knot_ornament(),
    }


def banners():
    """Set 14: banners over the top of a window, rules between its parts."""
    return {
        0: P.plate(150, 52, 'steel', letters='已领取'),
        1: P.title_plate(460, 64),
        2: P.title_plate(460, 64, CINNABAR * 0.4),
        3: P.title_plate(240, 44),
        14: P.title_plate(320, 48),
        15: P.half_frame(300, 300),
        16: P.divider(),
        17: P.divider(320, 12, JADE),
        18: P.bar_frame(),
        19: P.cloud_ornament(),
        20: P.cloud_ornament()[:, ::-1],
        21: P.knot_ornament(200, 60),
    }


def qualities():
    """Set 15: the frames that tell how good a thing is, cards, progress."""
    return {
        0: P.cell(),
        1: P.title_plate(360, 60),
        2: P.card_back('jade'),
        3: P.card_face(),
        **series(4, (P.quality_cell(tone) for tone in QUALITY[:5])),
        9: P.plate(34, 28, 'cinnabar', letters='新'),
        13: P.thing(S.arrow('jade', 90), 64, 48),
        14: P.plate(200, 56, 'deep_jade'),
        15: P.plate(150, 52, 'deep_jade', letters='兑换码'),
        17: P.quality_cell(QUALITY[5]),
        18: P.orb('jade', 36),
        19: P.orb('night', 36),
        20: P.plate(140, 48, 'night', 'steel'),
    }


def row_styles():
    return {
        'StaticNormal': style(F.card(INK_SOFT, INK, SLATE)),
        'StaticNormal2': style(F.card(INK_SOFT * 0.8, INK, SLATE * 0.8, 0.85)),
        'StaticNormal3': style(F.card(JADE_DEEP * 1.2, JADE_DEEP * 0.6, GOLD)),
        'StaticNormal4': style(F.inner(INK_SOFT, INK, GOLD_DEEP, 0.8)),
        'StaticNormal5': style(F.inner()),
        'StaticNormal6': style(F.card(INK_SOFT, INK, GOLD_DEEP)),
        'StaticNormal7': style(F.card(JADE_DEEP * 1.3, INK, GOLD_LIGHT)),
    }


def rows():
    """Set 16: rows of lists, chosen and not, and what stands in them."""
    return {
        0: P.dark_card(200, 90),
        1: P.title_plate(420, 64),
        2: P.stripe_plate(360, 80, 'night'),
        4: P.title_plate(300, 60),
        5: P.dark_card(300, 100),
        6: P.thing(S.arrow('jade', 90), 64, 48),
        7: P.half_plate(260, 36),
        8: P.plate(90, 40, 'deep_gold'),
        15: P.title_plate(560, 48),
        16: P.title_plate(560, 48),
        17: P.title_plate(300, 56),
        20: P.cloud_ornament(),
        21: P.knot_ornament(),
        22: P.knot_ornament(200, 60),
        23: P.cloud_ornament(180, 70),
        24: P.title_plate(360, 48),
        25: P.cloud_ornament(120, 48, 'jade'),
        26: P.knot_ornament(120, 44, 'silver'),
    }


def treasure():
    """Set 17: wheels of fortune, the orb of experience, locks."""
    return {
        0: P.title_plate(420, 64),
        1: P.knot_ornament(),
        11: P.scene_card(250, 120, 1),
        14: P.thing(S.lock('gold'), 72),
        15: P.thing(S.lock('gold'), 110),
        16: P.glow_ring(100),
        17: P.orb('gold', 90),
        19: P.plate(130, 52, 'deep_gold', letters='贵宾'),
    }


def equipment():
    """Set 23: what belongs in an empty place of the body, and small badges."""
    shapes = (S.helmet, S.armour, S.bracer, S.belt, S.boots)
    places = [shape('night') for shape in shapes] + [
        S.necklace('night', 'night'),
        S.finger_ring('night', 'night'),
        S.sword('night'),
        S.staff('night'),
        S.bow('night'),
    ]
    return {
        **series(24, (P.thing(art, 80) for art in places)),
        39: P.plate(120, 44, 'violet', letters='魂器'),
        44: P.medallion(S.shield('silver', '一'), 56),
        45: P.medallion(S.shield('gold', '二'), 56),
    }


def duel_styles():
    return {
        'StaticNormalBlue': style(F.card(JADE_DEEP * 1.3, INK, JADE_LIGHT)),
        'StaticNormalRed': style(F.card(CINNABAR * 0.5, INK, CINNABAR)),
    }


def duel():
    """Set 24: two sides compared, edges of a page."""
    return {
        3: P.title_plate(360, 52),
        5: P.dark_card(220, 130),
        13: P.title_plate(220, 36),
        21: P.thing([('gold', F.fret)], 48),
        22: P.edge_line(8, 64),
        23: P.edge_line(8, 64)[:, ::-1],
        24: P.edge_line(8, 64).transpose(1, 0, 2),
        25: P.edge_line(8, 64).transpose(1, 0, 2)[::-1],
        26: P.red_dot(26),
        27: P.title_plate(240, 44),
        28: P.title_plate(360, 56, CINNABAR * 0.35),
        31: P.thing(S.arrow('cinnabar', 180), 36),
        33: P.thing(S.arrow('leaf', 0), 36),
    }


def labels():
    """Set 25: words as pictures, honours by level, half banners."""
    icons = {
        0: word('推荐战力'),
        11: P.medallion(S.envelope('gold'), 64),
        12: P.title_plate(300, 60),
        16: P.thing(S.wifi('leaf'), 36),
        22: P.half_banner(120, 40, INK_DEEP, GOLD),
        23: P.bar_fill('ember', 300, 20),
        24: P.half_banner(),
        35: P.cloud_ornament(),
        41: P.plate(52, 30, 'cinnabar', letters='现价'),
        42: P.plate(52, 30, 'steel', letters='原价'),
        43: P.knot_ornament(),
        44: P.plate(52, 30, 'gold', letters='售价'),
        63: word('推荐战力', 'gold', 26),
        69: word('战力', 'ember', 34),
        73: P.plate(70, 44, 'cinnabar', letters='特惠'),
        81: P.bar_fill('gold', 512, 24),
        82: stamp('已购'),
        85: P.plate(120, 44, 'deep_gold'),
        86: P.bar_frame(530, 34),
    }
    properties = {45: '防御', 46: '生命', 47: '法力', 48: '暴击', 49: '闪避', 50: '生命回复', 51: '法力回复', 52: '攻击'}
    for number, name in properties.items():
        icons[number], icons[number + 8] = word(name, 'leaf'), word(name, 'cinnabar')
    icons.update({70: word('经验', 'water'), 71: word('灵力', 'violet'), 80: word('速度提升', 'leaf')})
    icons.update(
        {
            (level if level < 11 else level + 53): P.lettering(f'贵{level}', 30, 'gold' if level > 5 else 'silver')
            for level in range(1, 16)
        }
    )
    return icons


def shop():
    """Set 27: cards of the month, ranks of fortune, sold out."""
    return {
        **series(
            4,
            (
                word(name, tone, 34)
                for (name, tone) in (('青铜', 'bronze'), ('白银', 'silver'), ('黄金', 'gold'), ('碧玉', 'jade'))
            ),
        ),
        8: stamp('售罄', 'steel'),
        9: P.title_plate(360, 60),
        10: P.title_plate(420, 70),
        11: P.thing(S.chest('cinnabar'), 128),
        12: P.cloud_ornament(),
        13: P.knot_ornament(),
        48: P.scene_card(300, 180, 2),
        55: P.medallion(S.chest('gold'), 76),
    }


def results():
    """Set 34: how a bout ended."""
    words = (
        ('惜败', 'steel'),
        ('大胜', 'gold'),
        ('惨败', 'steel'),
        ('险胜', 'gold'),
        ('得胜', 'gold'),
        ('败北', 'steel'),
        ('全胜', 'gold'),
        ('力竭', 'steel'),
        ('认输', 'steel'),
        ('完胜', 'gold'),
    )
    return {
        **{k: P.lettering(letters, 80, tone) for k, (letters, tone) in enumerate(words)},
        10: P.glow_plate(640, 160),
    }


def calendar():
    """Set 35: the card of the month and days of double prizes."""
    days = '一二三四五六日'
    return {
        32: P.scene_card(300, 180, 0),
        **series(46, (P.plate(96, 34, 'deep_gold', letters=f'周{day}双倍') for day in days)),
        45: P.plate(96, 34, 'deep_gold', letters='双倍'),
    }


def spinning():
    """Set 36: waiting, stages of a charge, dots of pages."""
    stages = {5: '三重', 6: '二重', 7: '一重'}
    return {
        0: P.plate(64, 28, 'jade', letters='佩戴'),
        1: P.title_plate(360, 60),
        2: P.spinner(96),
        3: P.cloud_ornament(),
        4: P.bar_frame(240, 26),
        **{k: word(name, 'ember', 60) for k, name in stages.items()},
        8: P.bar_frame(240, 26),
        **series(9, (plate for plate in ranks()[:3])),
        15: P.plate(160, 28, 'night', 'steel', radius=14),
        16: P.red_dot(14),
    }


def notices():
    """Set 37: choices and claims of events."""
    return {
        7: P.plate(150, 52, 'deep_jade', letters='前往'),
        8: P.plate(150, 52, 'deep_gold', letters='领取'),
        10: P.knot_ornament(),
        14: P.plate(130, 48, 'deep_gold', letters='兑换'),
        15: P.plate(130, 48, 'deep_jade', letters='领取'),
        18: P.plate(150, 52, 'deep_jade', letters='确定'),
        19: P.plate(150, 52, 'night', letters='取消'),
        22: P.cell(SLATE, 48),
    }


def sales():
    """Set 38: the shop's counter, its badges, mist that drifts by while one waits."""
    return {
        0: P.sky_panel(900, 460, INK_SOFT, INK_DEEP),
        1: P.plate(64, 30, 'cinnabar', letters='热卖'),
        2: P.plate(64, 30, 'violet', letters='限时'),
        3: P.plate(64, 30, 'leaf', letters='新品'),
        5: P.drifting_mist(600, 160),
        11: P.title_plate(300, 52),
        13: P.knot_ornament(),
        15: P.title_plate(360, 60),
    }


def activities():
    """Set 44: kinds of events, each a round picture."""
    art = (
        S.scroll('paper'),
        S.cup('gold'),
        S.chest('cinnabar'),
        S.swords('silver'),
        S.banner('cinnabar', '盟'),
        S.lantern('ember'),
        S.pagoda('jade'),
        S.compass('gold'),
        S.coin('gold', '福'),
        S.flame(),
    )
    return {k: P.medallion(layers, 88) for k, layers in enumerate(art)}


def role():
    """Set 100: choosing and making a traveller."""
    text = {0: '剑光所至，山月让路', 1: '朱砂一点，百鬼夜伏', 2: '弦上有风，千步无声', 3: '一盏青灯，渡人渡己'}
    return {
        10: P.entry(S.person('skin', 'jade')),
        11: P.dark_card(240, 90),
        12: P.plate(150, 52, 'deep_jade', letters='返回'),
        13: P.plate(150, 52, 'cinnabar', letters='删除'),
        14: P.dark_card(360, 480),
        15: P.selected_row(240, 90),
        16: P.dark_card(240, 90, '新建角色'),
        33: P.title_plate(360, 60),
        **series(40, (word(name, 'gold', 64) for name in S.CALLINGS)),
        **{50 + k: word(text[k], 'paper', 24) for k in range(4)},
        **series(60, (P.medallion(art, 96, 'steel') for art in S.HEROES)),
        **series(70, (P.medallion(art, 110, 'gold', JADE_DEEP) for art in S.HEROES)),
    }


def dice():
    """Set 102: dice, and the edges of the task list."""
    return {
        **{11 + value: P.thing(S.dice('paper', value), 72) for value in range(1, 7)},
        18: P.thing(S.dice('paper', 0), 72),
        20: P.divider(240, 9),
        21: P.dark_card(240, 70),
        22: P.divider(240, 9),
    }


def glows():
    """Set 110: light around what has just opened, labels of the main tabs."""
    tabs = ('角色', '属性', '背包', '强化', '镶嵌', '合成', '炼化', '羽翼')
    return {
        1: P.selected_cell(GOLD_LIGHT, 120),
        **{2 + k: P.light_frame(120, 1 - k / 6) for k in range(5)},
        11: P.thing(S.lettered_crown(), 72, 60),
        12: P.orb('gold', 64),
        **series(13, (word(name, 'gold', 26) for name in tabs)),
    }


def states():
    """Set 113: what has befallen somebody, rising over the head."""
    names = ('眩晕', '定身', '冰封', '束缚', '沉默', '减速', '变身', '狂暴')
    return {
        1: P.cell(GOLD_DEEP, 64),
        2: P.light_frame(110),
        **series(
            25,
            (
                word(name, tone, 30)
                for (name, tone) in zip(
                    names, ('gold', 'steel', 'water', 'leaf', 'violet', 'water', 'ember', 'cinnabar')
                )
            ),
        ),
        35: P.medallion(S.butterfly('violet'), 60),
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
    ]
    return {k: P.thing(layers, 80) for k, layers in enumerate(art)}


def skills():
    """Set 61: skills, eight for each calling: the picture of the deed on the colour of the calling."""
    deeds = [
        S.sword('silver'),
        S.swords('silver'),
        S.moon('silver'),
        S.bolt('water'),
        S.shield('water'),
        S.wing('silver'),
        S.flame(),
        S.star('gold'),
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
    grounds = ('water', 'violet', 'leaf', 'rose')
    return {k: P.skill_tile(layers, grounds[k // 8]) for k, layers in enumerate(deeds)}


def heads():
    """Set 62: faces: the four callings, people of the road, what waits in the dark."""
    people = [
        *S.HEROES,
        S.portrait('paper', 'silver', 'jade', beard=True, man=True),
        S.portrait('wood', 'ink', None, 'wood', man=True),
        S.portrait('cinnabar', 'ink', 'gold'),
        S.portrait('jade', 'wood', 'gold'),
        S.portrait('steel', 'ink', 'silver', beard=True, man=True),
        S.portrait('gold', 'ink', 'cinnabar'),
        S.portrait('night', 'silver', 'violet', skin='silver', eyes='cinnabar'),
    ]
    monsters = [
        S.beast('leaf', 'gold'),
        S.beast('water', 'white'),
        S.beast('cinnabar', 'gold'),
        S.beast('ink', 'jade'),
        S.beast('wood', 'ember'),
        S.beast('violet', 'gold'),
        S.beast('paper', 'cinnabar', 'ink'),
        S.beast('steel', 'ember', 'gold'),
        S.skull('paper'),
    ]
    return {
        **{k: head(layers, 110) for k, layers in enumerate(people)},
        **series(20, (head(layers, 110, 'steel') for layers in monsters)),
    }


def moods():
    """Set 63: faces for the chat."""
    return {k: P.mood(k) for k in range(16)}


def buffs():
    """Set 64: what works on somebody for a while, good on jade, bad on cinnabar."""
    good = [
        S.sword('silver'),
        S.shield('water'),
        S.plus('leaf'),
        S.drop('water'),
        S.wing('silver'),
        S.star('gold'),
        S.flame(),
        S.moon('gold'),
    ]
    bad = [
        S.hourglass('gold'),
        S.lock('silver'),
        S.drop('leaf'),
        S.skull('paper'),
        S.bolt('gold'),
        S.arrow('silver', 180),
        S.cloud('silver'),
        S.cross('silver'),
    ]
    return {
        **{k: P.skill_tile(layers, 'jade', 48) for k, layers in enumerate(good)},
        **series(8, (P.skill_tile(layers, 'cinnabar', 48) for layers in bad)),
    }


selection = lambda: {'StaticNormal': style(F.selection(MOON, MOON, 0.08))}

PAGE_SETS = {
    2: ('hud', dict, hud),
    3: ('people', selection, people),
    4: ('prizes', dict, prizes),
    5: ('marks', dict, marks),
    6: ('tower', dict, tower),
    7: ('slots', dict, skills_page),
    8: ('charge', lambda: {'StaticNormal2': style(F.bubble(PAPER, PAPER * 0.9, GOLD_DEEP))}, charge),
    10: ('titles', dict, titles),
    11: ('ranking', dict, ranking),
    12: ('tasks', dict, tasks),
    13: ('escort', dict, escort),
    14: ('banners', dict, banners),
    15: ('qualities', dict, qualities),
    16: ('rows', row_styles, rows),
    17: ('treasure', lambda: {'StaticNormal': style(F.card(MIST * 0.7, MIST * 0.3, MOON))}, treasure),
    22: ('ornaments', dict, lambda: {57: P.cloud_ornament()}),
    23: ('equipment', dict, equipment),
    24: ('duel', duel_styles, duel),
    25: ('labels', dict, labels),
    26: ('signin', dict, lambda: {31: P.thing(S.chest('gold'), 80), 60: stamp('已签')}),
    27: ('shop', dict, shop),
    28: ('cards', dict, lambda: {0: P.dark_card(260, 400), 9: P.title_plate(260, 44)}),
    33: (
        'compare',
        dict,
        lambda: {
            6: P.medallion(S.wing('silver'), 60),
            7: P.thing(S.plus('violet'), 56),
            8: P.medallion(S.gourd('violet'), 60),
        },
    ),
    34: ('results', dict, results),
    35: ('calendar', dict, calendar),
    36: ('spinning', lambda: {'StaticNormal': style(F.card(JADE_DEEP * 1.2, INK, GOLD))}, spinning),
    37: ('notices', lambda: {'StaticNormal': style(F.card(INK_SOFT, INK, GOLD))}, notices),
    38: ('sales', dict, sales),
    39: ('gift', dict, lambda: {69: P.medallion(S.chest('cinnabar'), 88, caption='礼包')}),
    40: ('covers', dict, lambda: {22: P.dark_card(120, 120, '未开启'), 23: P.dark_card(120, 120, '未解锁')}),
    43: ('tabs', dict, lambda: {64: P.plate(60, 130, 'night', 'dim_gold'), 65: P.plate(60, 130, 'jade')}),
    44: ('activities', dict, activities),
    46: ('honour', dict, lambda: {2: P.title_plate(420, 70, JADE_DEEP)}),
    50: ('unlocking', dict, lambda: {k: P.burst(160, k / 11) for k in range(12)}),
    52: ('rewards', dict, lambda: {0: P.thing(S.scroll('paper', '经'), 80), 1: P.thing(S.coin('gold', None), 80)}),
    57: (
        'days',
        dict,
        lambda: {15 + k: P.plate(100, 46, 'deep_jade', letters=f'第{day}日') for k, day in enumerate('一二三四五六七')},
    ),
    60: ('goods', dict, goods),
    61: ('skills', dict, skills),
    62: ('heads', dict, heads),
    63: ('moods', dict, moods),
    64: ('buffs', dict, buffs),
    100: ('role', lambda: {'StaticNormal': style(F.inner(INK_DEEP, INK, GOLD, 0.85))}, role),
    102: ('dice', dict, dice),
    107: ('prompt', dict, lambda: {0: P.title_plate(560, 60)}),
    108: ('strips', dict, lambda: {20: P.stripe(256, 32, INK_DEEP, 0.7)}),
    109: (
        'ladder',
        dict,
        lambda: {0: P.sky_panel(400, 300, SLATE * 0.7, INK), 30: P.plate(130, 48, 'deep_gold', letters='挑战')},
    ),
    110: ('glows', dict, glows),
    113: ('states', dict, states),
    115: ('subtitles', dict, lambda: {18: P.title_plate(340, 46)}),
    118: ('clouds', dict, lambda: {0: P.thing(S.cloud('white'), 240, 130)}),
}
