"""The image sets: their files, the frame styles of each, and its icons by number."""
import importlib

import chat
import equipment
import forge
import frames as F
import offers
import panels
import parts as P
import salary
import skill_pages
import symbols as S
import unions
from animations import unite
from atlas import write_set
from palette import (
    GOLD,
    GOLD_DEEP,
    GOLD_LIGHT,
    INK,
    INK_DEEP,
    INK_SOFT,
    JADE,
    JADE_DEEP,
    JADE_LIGHT,
    MOON,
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
        'GroupBoxNormal3': style(F.window_rim(F.Panel(44))),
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
        'StaticNormal14': style(F.pill(JADE_DEEP, INK, JADE_LIGHT, 0.1, 13)),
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
            )
        },
        'IconMail': picture(P.without_rim(S.envelope('gold'), '邮件')),
        # The bag writes over the closed one.
        'IconHorcrux': picture(P.without_rim(S.rune('violet'), '魂器'), disabled=P.blank()),
        'ImageDivider': picture(P.divider()),
        'ImageTitle': picture(P.title_plate()),
        'ImageCloud': picture(P.cloud_pair(200, 60)),
    }


STYLES = {
    0: common_styles,
    3: lambda: {'StaticNormal': style(F.selection(MOON)), **panels.button_style()},
    8: lambda: {'StaticNormal2': style(F.dialog())},
    16: lambda: {**equipment.row_styles(), **forge.row_styles(), **skill_pages.row_styles()},
    17: offers.card_style,
    24: offers.gift_styles,
    36: unions.standing_style,
    37: salary.styles,
    100: lambda: {'StaticNormal': style(F.inner(INK_DEEP, INK, GOLD, 0.85))},
}

# The files that draw icons: ICONS in each tells which, by set and number.
ARTISTS = [importlib.import_module(name) for name in (
    'activities', 'animations', 'bag_art', 'celebrations', 'chat', 'daily', 'duels', 'equipment',
    'fight_end', 'fight_screen', 'fights', 'forge', 'gems', 'hunt', 'icons', 'letters', 'levels', 'mall',
    'mercenaries', 'modes', 'offers', 'overlays', 'panels', 'player_cards', 'ranks', 'roles', 'salary', 'shops',
    'skill_pages', 'sprite_art', 'stages', 'tasks', 'teams', 'tower', 'town_bars', 'tracker', 'unions', 'wing_art'
)]

# The file of each set.
SETS = {
    0: 'common', 1: 'numbers', 2: 'fields', 3: 'people', 4: 'badges', 5: 'marks', 6: 'cards', 7: 'signs', 8: 'ways',
    9: 'essences', 10: 'titles', 11: 'banners', 12: 'notices', 13: 'pins', 14: 'guides', 15: 'qualities',
    16: 'rows', 17: 'ornaments', 22: 'set22', 23: 'slots', 24: 'stagemap', 25: 'bars', 26: 'medals',
    27: 'supercards', 28: 'modes', 33: 'comparisons', 34: 'set34', 35: 'monthcards', 36: 'loading', 37: 'bosses',
    38: 'mist', 39: 'packets', 40: 'set40', 43: 'set43', 44: 'daily', 46: 'plates', 50: 'unlocking', 52: 'gains',
    57: 'days', 60: 'goods', 61: 'skills', 62: 'heads', 63: 'honours', 64: 'activities', 65: 'effects', 66: 'faces',
    68: 'set68', 72: 'wings', 100: 'role', 102: 'tracker', 107: 'prompt', 108: 'mates', 109: 'tips', 110: 'flash',
    113: 'states', 115: 'seals', 118: 'set118',
}


def icons(number):
    """Those of one set, whoever draws them."""
    return unite(f'icons of set {number}', *(art.ICONS[number]() for art in ARTISTS if number in art.ICONS))


def make(root):
    for number in sorted({number for art in ARTISTS for number in art.ICONS}):
        write_set(
            root,
            SETS[number],
            {
                'Blank': {'Normal': P.blank()},
                **STYLES.get(number, dict)(),
                'Icon': {f'{icon:04d}': art for icon, art in sorted(icons(number).items())},
            },
        )
