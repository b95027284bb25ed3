"""The town's bars of functions and of activities."""
import parts as P
import symbols as S
from palette import JADE_DEEP


def button(layers, caption, tone='gold'):
    return P.medallion(layers, 76, tone, caption=caption)


def functions():
    """In set 0, with the button that folds them and the arrow below the forecast."""
    return {
        17: P.medallion(S.chevron('gold', -90), 84, 'gold', JADE_DEEP),
        62: button(S.scroll('paper', '任'), '任务'),
        63: button(S.bag('jade'), '背包'),
        66: button(S.book('water', '技'), '技能'),
        67: button(S.person('skin', 'jade'), '好友'),
        69: button(S.compass('gold'), '设置'),
        71: button(S.butterfly('rose'), '精灵'),
        73: button(S.lantern('ember'), '帮会'),
        74: button(S.cup('gold'), '排行'),
        78: button(S.lantern('jade'), '帮会'),
        84: button(S.star('gold'), '成就'),
        112: button(S.wing('silver'), '羽翼'),
        129: P.emblem(15, 10, [('gold', S.draw('poly', (-1.4, -0.9), (1.4, -0.9), (0, 0.9)))], 0),
        142: button(S.rune('violet'), '魂器'),
        192: button(S.envelope('gold'), '邮件'),
    }


def new_badge():
    """In set 15: it glitters in four steps."""
    tones = ('paper', 'gold', 'white', 'gold')
    return {9 + k: P.plate(54, 22, 'cinnabar', letters='新', text_tone=tone) for k, tone in enumerate(tones)}


def activities():
    """Set 64."""
    ways = ((S.swords('silver'), '夜行'), (S.drop('water'), '渡口'), (S.lantern('ember'), '灯市'))
    return {k: button(layers, caption, 'jade') for k, (layers, caption) in enumerate(ways)}
