"""The lists of modes and bosses: their cards, and the names on them."""
import parts as P
import stages
import symbols as S

CARD = (252, 476)
PICTURE = (228, 132)

# A name for each card, in the order of its icons, and what its picture shows.
MODES = {
    'barrels': ('木桩试炼', S.lock('gold')),
    'ground': ('百炼场', S.staff('gold')),
    'caves': ('蜘蛛洞穴', S.lantern('ember')),
    'slaughter': ('极限杀戮', S.swords('cinnabar')),
    'guard': ('永恒守卫', S.shield('jade')),
    'idle': ('挂机修行', S.hourglass('gold')),
    'tower': ('无尽试练', S.flame()),
    'hunt': ('寻龙夺宝', S.dice('paper', 5)),
    'bosses': ('首领挑战', S.paw('ember')),
    'ladder': ('天梯', S.cup('gold')),
    'arena': ('竞技场', S.swords('gold')),
    'escort': ('护送物资', S.chest('silver')),
    'plunder': ('劫掠物资', S.sword('silver')),
}
FIRST_NAME = 30

# The kinds of bosses, with the skin and the horns of a face.
BOSSES = {'召唤首领': ('violet', 'gold'), '精英首领': ('cinnabar', 'wood'), '世界首领': ('ember', 'violet')}

# The faces of those who take turns.
TURNS = (('cinnabar', 'gold'), ('water', 'silver'), ('leaf', 'violet'), ('gold', 'ink'))

ICONS = {
    0: lambda: {
        187: P.bar_fill('deep_jade', 240, 24, round_ends=False),  # how much somebody has hurt the boss of the world
        189: P.title_plate(320, 48),  # stands over a list of rewards
    },
    16: lambda: {FIRST_NAME + k: P.engrave(P.title_plate(200, 40, beads=False), name, 'gold', 1.3, face=S.SERIF)
                 for k, (name, _) in enumerate(MODES.values())},
    28: lambda: {0: P.dark_card(*CARD)},
    37: lambda: {10: P.engrave(P.title_plate(240, 44), '首领掉落', 'gold', 1.1, face=S.SERIF),
                 **{40 + k: stages.foe(stages.imp(*tones), 148) for k, tones in enumerate(BOSSES.values())},
                 **{45 + k: stages.foe(stages.imp(*tones), 100) for k, tones in enumerate(TURNS)}},
}


def pictures():
    cards = {}
    for k, (name, (_, layers)) in enumerate(MODES.items()):
        card = P.scene_card(*PICTURE, k % 3)
        cards[f'mode_{name}.jpg'] = P.place(card, P.thing(layers, 108), (PICTURE[0] - 108) // 2, 14)
    for kind, number in (('精英首领', 1), ('召唤首领', 2), ('世界首领', 3)):
        face = P.place(P.blank(240, 230), stages.foe(stages.imp(*BOSSES[kind]), 172), 34, 0)
        name = P.lettering(kind, 34)
        cards[f'boss_{number}.png'] = P.place(face, name, (240 - name.shape[1]) // 2, 182)
    return cards
