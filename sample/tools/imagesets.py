"""The image sets by number: the frame styles of each and its icons by id."""
import activities
import animations
import bag_art
import celebrations
import chat
import daily
import equipment
import fight_end
import fight_screen
import fights
import forge
import frames as F
import gems
import hunt
import letters
import mall
import mercenaries
import modes
import overlays
import panels
import parts as P
import player_cards
import symbols as S
import teams
import tower
import town_bars
import wing_art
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

STAR_TIERS = {38: 'silver', 39: 'leaf', 40: 'water', 42: 'violet', 43: 'gold', 44: 'cinnabar'}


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
        **F.whole(normal, 'Frame'),
    }


def common_styles():
    """Set 0: what every page is built of."""
    caret = {'CursorFill': F.bar(GOLD_LIGHT, 1.0)[:1, :2].repeat(26, axis=0), 'SelectFill': F.bar(JADE)}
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
        'ButtonFace': picture_button(chat.face_button()),
        'ButtonVoice': picture_button(chat.voice_button(panels.microphone())),
        'CheckBoxNormal': picture(box, mark=P.thing(S.check('jade'), 36)),
        'RadioNormal': picture(P.medallion([], 36), mark=P.thing([('jade', S.draw('disc', 0, 0, 0.42))], 36)),
        'EditBoxNormal': {**F.field_pieces(), **caret},
        'EditBoxPlain': {**F.whole(P.blank(), 'Frame'), **F.whole(P.blank(), 'FrameDisable'), **caret},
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
        'ImageCloud': picture(P.cloud_pair(200, 60)),
    }


def common_icons():
    """Set 0: money, stars, cells, marks and buttons."""
    return {
        0: P.blank(),
        **fight_screen.in_common(),
        **fight_end.in_common(),
        **panels.common(),
        **equipment.common(),
        **bag_art.common(),
        **forge.common(),
        **gems.common(),
        **player_cards.common(),
        **daily.common(),
        **chat.common(),
        **wing_art.common(),
        **activities.common(),
        **teams.common(),
        **tower.common(),
        21: P.cell(),
        29: P.thing(S.ingot('gold'), 40),
        30: P.thing(S.coin('gold', None), 40),
        31: P.thing(S.bolt('ember'), 40),
        37: P.thing(S.star('gold'), 32),
        **{number: P.thing(S.star(tone), 32) for number, tone in STAR_TIERS.items()},
        41: P.thing(S.lens(), 50),
        46: P.plate(52, 110, 'mid_jade', radius=10),
        47: P.plate(52, 110, 'night', 'dim_gold', radius=10),
        48: P.medallion(S.plus('gold'), 52),
        **letters.arrows(),
        53: P.plate(150, 52, 'mid_jade'),
        56: P.thing(S.hand('skin'), 64),
        60: P.thing(S.check('jade'), 36),
        61: P.cell(SLATE, 64),
        76: P.thing(S.dice('paper', 5), 52),
        83: P.cell(SLATE, 90),
        85: P.plate(150, 52, 'steel'),
        98: P.thing(S.scroll('paper'), 40),
        108: P.plate(150, 52, 'deep_jade'),
        109: P.plate(200, 60, 'night'),
        110: P.plate(200, 60, 'mid_jade'),
        111: P.plate(200, 60, 'steel'),
        130: P.plate(140, 48, 'mid_jade'),
        131: P.plate(140, 48, 'night', 'dim_gold'),
        134: P.thing(S.butterfly('violet'), 40),
        136: P.thing(S.drop('leaf'), 40),
        191: P.red_dot(28, '!'),
        200: P.thing(S.star('ink'), 32),
        **overlays.hints(),
        **town_bars.functions(),
        **mercenaries.in_common(),
        **modes.in_common(),
        **hunt.in_common(),
    }


def number_icons():
    """Set 1: the digits of amounts, and pictures for the rows of the login."""
    digit = lambda letter: P.emblem(26, 34, S.digit(letter, 'gold'), 0)
    return {
        **fight_screen.in_numbers(),
        12: P.thing(S.traveller(), 72),
        13: P.emblem(22, 28, S.minus('silver'), 0.1),
        14: P.medallion(S.lock('gold'), 64),
        **{180 + number: digit(str(number)) for number in range(1, 10)},
        **panels.voice(),
        **chat.crossed_out(),
        190: digit('0'),
        **overlays.numbers(),
        **mall.label(),
        **celebrations.countdown(),
        **fights.call(),
    }


# Set number: file, frame styles, icons.
SETS = {
    0: ('common', common_styles, common_icons),
    1: ('numbers', dict, number_icons),
    113: ('states', dict, lambda: {**overlays.states(), **bag_art.states(), **player_cards.sprites()}),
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
