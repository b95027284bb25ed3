"""The image sets by number: the frame styles of each and its icons by id."""
import animations
import frames as F
import parts as P
import symbols as S
from atlas import write_set
from pagesets import PAGE_SETS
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
    PAPER,
    SLATE,
)

style = F.style


def picture_button(normal, pushed=None, disabled=None):
    """A button whose states are whole pictures."""
    pushed = normal if pushed is None else pushed
    grey = normal.copy()
    grey[..., :3] = grey[..., :3].mean(axis=2, keepdims=True) * 0.7
    states = {'Normal': normal, 'Hover': pushed, 'Push': pushed, 'Disable': grey if disabled is None else disabled}
    return {name: piece for state, picture in states.items() for name, piece in F.whole(picture, state).items()}


def picture(normal, push=None, hover=None, mark=None, disabled=None):
    """The pictures of an icon, an image or a check box control."""
    grey = normal.copy()
    grey[..., :3] = grey[..., :3].mean(axis=2, keepdims=True) * 0.7
    push = normal if push is None else push
    return {
        'Normal': normal,
        'Push': push,
        'Hover': push if hover is None else hover,
        'Check': normal if mark is None else mark,
        'Disable': grey if disabled is None else disabled,
        'FrameFill': normal,
    }


def common_styles():
    """Set 0: what every page is built of."""
    chosen = style(F.selection(GOLD_LIGHT, GOLD))
    box = P.cell(GOLD_DEEP, 36)
    return {
        'GroupBoxNormal': style(F.window()),
        'GroupBoxNormal2': style(F.border()),
        'GroupBoxNormal3': style(F.border(GOLD_DEEP)),
        'DialogNormal': {**style(F.window()), **F.pieces(F.card(JADE_DEEP, INK, GOLD).picture, 14, 'Caption')},
        'DialogNormal2': {**style(F.dialog()), **F.pieces(F.card(JADE_DEEP, INK, GOLD).picture, 14, 'Caption')},
        'DialogNormal3': style(F.dialog()),
        'StaticNormal': style(F.card(INK_SOFT, INK, SLATE)),
        'StaticNormal2': style(F.band()),
        'StaticNormal3': style(F.inner()),
        'StaticNormal4': style(F.card(JADE_DEEP, JADE_DEEP * 0.7, JADE_LIGHT, 0.8)),
        'StaticNormal5': style(F.inner(INK_DEEP, INK_DEEP, GOLD_DEEP, 0.55)),
        'StaticNormal6': style(F.card(INK_SOFT * 1.05, INK, GOLD_DEEP)),
        'StaticNormal7': style(F.card(JADE_DEEP, INK, JADE)),
        'StaticNormal8': style(F.inner(INK_SOFT, INK, JADE * 0.7, 0.80)),
        'StaticNormal9': style(F.backdrop()),
        'StaticNormal10': style(F.pill(INK_DEEP * 0.8, INK, GOLD_DEEP * 1.3)),
        'StaticNormal11': style(F.bubble(JADE_LIGHT, JADE, JADE_DEEP)),
        'StaticNormal12': chosen,
        'StaticNormal13': style(F.dialog()),
        'StaticNormal14': style(F.pill(CINNABAR, CINNABAR * 0.55, GOLD_LIGHT, 0.95, 13)),
        'StaticNormal15': style(F.inner(INK_DEEP * 0.8, INK_DEEP, GOLD_DEEP, 0.8)),
        'Talk': style(F.bubble(PAPER, PAPER * 0.9, GOLD_DEEP)),
        'Talk2': style(F.bubble(INK_SOFT, INK, GOLD)),
        'ButtonNormal': F.button_states('deep_jade', 'deep_jade', 'deep_jade'),
        'ButtonNormal2': F.tab_states(),
        'ButtonNormal3': F.button_states('old_gold', 'old_gold', 'old_gold'),
        'ButtonNormal4': F.button_states('deep_gold', 'deep_gold', 'deep_gold'),
        'ButtonRed': F.button_states('cinnabar', 'cinnabar', 'cinnabar'),
        'ButtonDark': F.button_states('night', 'steel', 'night', 'ink'),
        'ButtonClose': picture_button(P.medallion(S.cross('gold'), 56), P.medallion(S.cross('jade'), 56, 'jade')),
        'ButtonBack': picture_button(
            P.medallion(S.chevron('gold', -90), 56), P.medallion(S.chevron('jade', -90), 56, 'jade')
        ),
        'ButtonHelp': picture_button(
            P.medallion(S.word('?', height=2.1, face=S.SANS), 48),
            P.medallion(S.word('?', 'jade', 2.1, S.SANS), 48, 'jade'),
        ),
        'ButtonAdd': picture_button(P.medallion(S.plus('jade'), 40)),
        'ButtonReduce': picture_button(P.medallion(S.minus('gold'), 40)),
        'ButtonLeft': picture_button(P.thing(S.chevron('gold', -90), 44, 56), P.thing(S.chevron('jade', -90), 44, 56)),
        'ButtonRight': picture_button(P.thing(S.chevron('gold', 90), 44, 56), P.thing(S.chevron('jade', 90), 44, 56)),
        'ButtonEmpty': picture_button(P.blank()),
        'CheckBoxNormal': picture(box, mark=P.thing(S.check('jade'), 36)),
        'RadioNormal': picture(P.medallion([], 36), mark=P.thing([('jade', S.draw('disc', 0, 0, 0.42))], 36)),
        'EditBoxNormal': {
            **F.field_pieces(),
            'CursorFill': F.bar(GOLD_LIGHT, 1.0)[:1, :2].repeat(26, axis=0),
            'SelectFill': F.bar(JADE),
        },
        'ListBoxNormal': {**F.field_pieces(), 'SelectFill': F.bar(JADE), 'ItemCheck': P.thing(S.check('jade'), 20)},
        'ComboBoxNormal': {
            **F.field_pieces(),
            'SelectFill': F.bar(JADE),
            **{
                'Drop' + state: P.thing(S.chevron(tone, 180), 32, 36, 0.3)
                for state, tone in (('Normal', 'gold'), ('Hover', 'jade'), ('Push', 'jade'), ('Disable', 'steel'))
            },
        },
        'TreeViewNormal': {
            **style(F.field()),
            'Fill': F.bar(JADE),
            'Furl': P.thing(S.minus('gold'), 20),
            'Expand': P.thing(S.plus('gold'), 20),
        },
        'ScrollbarNormal': F.rail(6, (4, F.STRETCH), 6),
        'SliderNormal': F.rail(11, (F.STRETCH, 2), 11),
        **{
            'Icon' + name: picture(
                P.medallion(layers, 88, caption=caption), P.medallion(layers, 88, 'jade', caption=caption)
            )
            for name, layers, caption in (
                ('Task', S.scroll('paper', '任'), '任务'),
                ('Bag', S.bag('jade'), '背包'),
                ('Mail', S.envelope('gold'), '邮件'),
            )
        },
        'ImageDivider': picture(P.divider()),
        'ImageTitle': picture(P.title_plate()),
        'ImageCloud': picture(P.cloud_ornament()),
    }


def common_icons():
    """Set 0: money, stars, cells, tabs, marks and the buttons of the main bar."""
    button = lambda letters=None, material='deep_jade', width=150, height=52: P.plate(
        width, height, material, letters=letters
    )
    main = lambda layers, caption, tone='gold': P.medallion(layers, 88, tone, caption=caption)
    small = lambda layers, tone='gold': P.medallion(layers, 52, tone)
    return {
        0: P.blank(),
        2: P.thing(S.arrow('jade', 0), 32),
        3: P.thing(S.arrow('cinnabar', 180), 32),
        4: P.bar_frame(84, 12),
        6: P.medallion(S.staff('water'), 44),
        9: P.divider(120, 6),
        12: main(S.hand('skin'), '使用'),
        16: P.thing(S.scroll('paper'), 40),
        17: P.medallion(S.plus('gold'), 76),
        18: P.thing(S.plus('jade'), 40),
        19: main(S.chat('jade'), '聊天'),
        20: P.title_plate(320, 64),
        21: P.cell(),
        22: P.bar_fill('cinnabar', 80, 8),
        23: P.bar_fill('jade'),
        26: P.medallion(S.word('?', height=2.1, face=S.SANS), 48),
        27: P.thing([('jade', S.draw('disc', 0, 0, 0.8))], 22),
        28: P.medallion([], 22),
        29: P.thing(S.ingot('gold'), 40),
        30: P.thing(S.coin('gold', None), 40),
        31: P.thing(S.bolt('ember'), 40),
        36: P.medallion(S.fan('jade'), 44),
        37: P.thing(S.star('gold'), 32),
        38: P.thing(S.star('bronze'), 32),
        39: P.thing(S.star('silver'), 32),
        40: P.thing(S.star('leaf'), 32),
        41: P.selected_cell(),
        42: P.thing(S.star('water'), 32),
        43: P.thing(S.star('gold'), 32),
        44: P.thing(S.star('cinnabar'), 32),
        46: P.plate(130, 48, 'mid_jade'),
        47: P.plate(130, 48, 'night', 'steel'),
        48: small(S.plus('gold')),
        49: small(S.clock('gold')),
        51: button('登录'),
        52: button('注册'),
        53: button(material='mid_jade'),
        54: P.selected_cell(JADE_LIGHT, 96),
        55: small(S.scales('gold')),
        56: P.thing(S.hand('skin'), 64),
        57: P.plate(72, 28, 'jade', letters='已装'),
        58: P.plate(72, 28, 'steel', letters='背包'),
        59: P.title_plate(260, 40),
        60: P.thing(S.check('jade'), 36),
        61: P.cell(SLATE, 64),
        62: main(S.scroll('paper', '任'), '任务'),
        63: main(S.bag('jade'), '背包'),
        65: main(S.envelope('gold'), '邮件'),
        66: main(S.book('water', '技'), '技能'),
        67: main(S.friends(), '好友'),
        68: P.stripe(),
        69: main(S.gear('silver'), '设置'),
        70: P.thing([('paper', S.draw('poly', (-0.7, -0.9), (0.7, -0.9), (-0.2, 0.9)))], 28, 32),
        71: main(S.butterfly('violet'), '灵宠'),
        73: main(S.banner('cinnabar', '盟'), '帮会'),
        74: main(S.cup('gold'), '排行'),
        76: P.thing(S.dice('paper', 0), 56),
        77: P.thing(S.arrow('gold', 180), 56, 64),
        78: main(S.banner('jade', '武'), '演武'),
        80: P.thing(S.gem('violet'), 40),
        81: P.thing(S.moon('paper'), 32),
        82: P.title_plate(420, 64),
        83: P.cell(SLATE, 90),
        84: main(S.medal('gold', '一'), '成就'),
        85: button('已邀请', 'steel'),
        89: main(S.door('wood'), '离开'),
        90: P.bar_frame(300, 30),
        92: P.bar_fill('gold'),
        93: P.bar_fill('water'),
        94: P.bar_fill('leaf'),
        95: P.bar_fill('cinnabar'),
        96: P.medallion(S.cross('cinnabar'), 40, 'cinnabar'),
        97: P.thing(S.banner('gold', '队'), 44),
        98: P.plate(60, 30, 'violet', letters='经验'),
        101: main(S.word('?', height=2.1, face=S.SANS), '帮助'),
        107: P.medallion([('jade', S.draw('disc', 0, 0, 0.8))], 40),
        108: button(),
        109: button(material='night', width=200, height=60),
        110: button(material='mid_jade', width=200, height=60),
        111: button(material='steel', width=200, height=60),
        112: main(S.wing('silver'), '羽翼'),
        113: P.title_plate(460, 72),
        114: button('加入'),
        123: P.thing(S.coin('jade', '功'), 40),
        124: P.bubble_card(420, 130),
        125: P.medallion(S.swords('silver'), 44),
        127: P.bar_fill('cinnabar', 200, 18),
        129: P.thing([('night', S.draw('poly', (-1.3, -0.9), (1.3, -0.9), (0, 0.9)))], 30, 20),
        130: P.plate(140, 48, 'mid_jade'),
        131: P.plate(140, 48, 'night', 'dim_gold'),
        133: P.thing(S.speaker('gold', 0), 40),
        **{146 + k: P.thing(S.speaker('gold', k), 32) for k in range(3)},
        134: P.thing(S.moon('violet'), 40),
        135: P.title_plate(300, 44),
        136: P.thing(S.drop('jade'), 40),
        139: P.thing(S.talisman('生'), 48),
        142: main(S.gourd('violet'), '魂器'),
        151: main(S.lantern('ember'), '集市'),
        152: main(S.chest('cinnabar'), '商城'),
        187: P.bar_fill('gold'),
        189: P.knot_ornament(180, 56),
        191: P.red_dot(28, '!'),
        192: main(S.envelope('jade'), '信件'),
        193: P.thing(S.swords('white'), 36),
        194: P.thing(S.arrow('gold', -90), 101, 44),
        195: P.plate(150, 52, 'deep_jade', letters='普通'),
        196: P.plate(150, 52, 'violet', letters='困难'),
        197: P.plate(150, 52, 'cinnabar', letters='噩梦'),
        200: P.thing(S.star('ink'), 32),
        202: P.divider(260, 10),
        206: small(S.plus('jade')),
        213: P.thing(S.rune('violet'), 40),
    }


def number_icons():
    """Set 1: numbers that fly over a fight, and what stands beside them."""
    label = lambda letters, tone, size=34: P.lettering(letters, size, tone)
    icons = {
        10: label('连击', 'gold', 40),
        11: P.thing(S.arrow('gold', 90), 96, 72),
        12: P.thing(S.traveller(), 72),
        13: P.emblem(22, 28, S.minus('silver'), 0.1),
        14: P.medallion(S.lock('gold'), 64),
        15: label('暴击', 'ember', 40),
        16: label('闪避', 'silver', 36),
        17: label('开战', 'gold', 96),
        18: label('吸收', 'water', 30),
        32: P.medallion([], 90, 'steel'),
        33: label('治疗', 'leaf', 30),
        34: label('反震', 'violet', 30),
        35: label('中毒', 'leaf', 30),
        36: P.medallion(S.speaker('gold'), 76),
        120: label('伙伴', 'water', 30),
        171: label('灼烧', 'ember', 30),
        172: label('流血', 'cinnabar', 30),
        173: label('护盾', 'water', 30),
        174: P.arrow_mark(64),
        175: P.medallion(S.fist('skin'), 76),
        180: P.lettering('贵宾', 40, 'gold'),
    }
    for number, tone in enumerate(('steel', 'jade', 'leaf', 'gold', 'ember')):
        icons[37 + number] = P.bar_fill(tone, 64, 16)
    for number, tone in (
        (42, 'ember'),
        (43, 'gold'),
        (44, 'violet'),
        (45, 'leaf'),
        (46, 'water'),
        (47, 'rose'),
        (48, 'cinnabar'),
        (49, 'silver'),
    ):
        icons[number] = P.emblem(26, 32, S.plus(tone) if number in (43, 45) else S.minus(tone), 0.12)
    icons.update(P.digits(0, 'gold', 44, 56))
    for first, tone in (
        (50, 'silver'),
        (60, 'violet'),
        (70, 'gold'),
        (80, 'leaf'),
        (90, 'water'),
        (100, 'cinnabar'),
        (110, 'cinnabar'),
        (130, 'leaf'),
        (140, 'violet'),
        (150, 'white'),
        (160, 'water'),
    ):
        icons.update(P.digits(first, tone, 26, 34))
    icons.update({120 + number: P.emblem(32, 42, S.digit(str(number), 'ember'), 0) for number in range(1, 10)})
    icons[170] = P.emblem(32, 42, S.digit('0', 'ember'), 0)
    icons.update({180 + number: P.emblem(26, 34, S.digit(str(number), 'gold'), 0) for number in range(1, 10)})
    icons[190] = P.emblem(26, 34, S.digit('0', 'gold'), 0)
    return icons


# Set number: file, frame styles, icons.
SETS = {
    0: ('common', common_styles, common_icons),
    1: ('numbers', dict, number_icons),
    **PAGE_SETS,
    animations.EFFECTS: ('effects', dict, animations.frames),
}


def make(root):
    for name, styles, icons in SETS.values():
        write_set(
            root,
            name,
            {
                'Blank': {'Normal': P.blank()},
                **styles(),
                'Icon': {f'{number:04d}': art for number, art in sorted(icons().items())},
            },
        )
