"""The town's bars of functions and of activities."""
import parts as P
import symbols as S
from palette import JADE_DEEP


def button(layers, caption, tone='gold'):
    return P.medallion(layers, 76, tone, caption=caption)


def functions():
    """With them the button that folds them and the arrow below the forecast. The mail's, 192, also blinks over new goods
    and frames heads and arrows: it is a rim alone, and the bar's layout has the envelope. So is the horcrux's, 142: the
    treasure hunt draws both over its answers."""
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
        **dict.fromkeys((142, 192), P.rim()),
    }


def new_badge():
    """It glitters in four steps. The right part is clear, as the next button may lie there."""
    tones = ('paper', 'gold', 'white', 'gold')
    plate = lambda tone: P.plate(30, 22, 'cinnabar', letters='新', text_tone=tone, text_height=1.4)
    return {9 + k: P.place(P.blank(54, 22), plate(tone), 0, 0) for k, tone in enumerate(tones)}


def activities():
    """The ways, the groups of the activity bar, and what those unfold."""
    ways = {
        0: (S.swords('silver'), '夜行'),
        1: (S.drop('water'), '渡口'),
        2: (S.lantern('ember'), '灯市'),
    }
    groups = {
        3: (S.scroll('paper', '日'), '日常'),
        4: (S.chest('gold'), '福利'),
        5: (S.ingot('gold'), '商铺'),
        6: (S.flame(), '挑战'),
    }
    daily = {
        10: (S.compass('gold'), '活动'),
        11: (S.book('jade', '课'), '日课'),
        12: (S.talisman('赏'), '悬赏'),
        13: (S.bell('gold'), '告示'),
        14: (S.check('leaf'), '签到'),
        15: (S.cloud('paper'), '祈福'),
        16: (S.book('water', '略'), '攻略'),
        17: (S.person('skin', 'water'), '佣兵'),
        18: (S.helmet('silver'), '转职'),
        19: (S.hourglass('gold'), '挂机'),
        20: (S.person('skin', 'ember'), '组队'),
        21: (S.envelope('rose'), '邀友'),
    }
    gifts = {
        30: (S.bag('ember'), '礼包'),
        31: (S.dice('paper', 5), '抽奖'),
        32: (S.digit('7', 'gold'), '七日'),
        33: (S.star('gold'), '等级'),
        34: (S.arrow('leaf', 0), '成长'),
        35: (S.gem('rose'), '首充'),
        36: (S.coin('gold', None), '日充'),
        37: (S.gourd('gold'), '财神'),
        38: (S.moon('gold'), '月卡'),
        39: (S.coin('silver', '俸'), '俸禄'),
        40: (S.talisman('福'), '红包'),
        41: (S.wing('gold'), '贵宾'),
        42: (S.sword('gold'), '神兵'),
    }
    shops = {
        50: (S.lantern('gold'), '商城'),
        51: (S.moon('violet'), '黑市'),
        52: (S.hand('skin'), '兑换'),
        53: (S.cup('silver'), '积分'),
        54: (S.lantern('jade'), '帮店'),
        55: (S.flask('water'), '杂货'),
        56: (S.plus('gold'), '充值'),
    }
    trials = {
        60: (S.scroll('paper', '图'), '关卡'),
        61: (S.swords('gold'), '竞技'),
        62: (S.cup('gold'), '天梯'),
        63: (S.paw('ember'), '首领'),
        64: (S.rune('violet'), '召唤'),
        65: (S.paw('silver'), '精英'),
        66: (S.hourglass('silver'), '无尽'),
        67: (S.gem('water'), '挖矿'),
        68: (S.chest('silver'), '押镖'),
        69: (S.sword('silver'), '劫镖'),
        70: (S.bolt('gold'), '千杀'),
        71: (S.shield('jade'), '守护'),
        72: (S.book('violet', '考'), '师考'),
        73: (S.person('skin', 'jade'), '副本'),
        74: (S.compass('silver'), '寻宝'),
        75: (S.lock('gold'), '机关'),
        76: (S.fan('paper'), '妙算'),
        77: (S.staff('gold'), '试炼'),
        79: (S.lantern('cinnabar'), '灯官'),
        80: (S.rune('violet'), '魂器'),  # in the forecast of the town's bar
    }
    tones = ((ways, 'jade'), (groups, 'gold'), (daily, 'jade'), (gifts, 'jade'), (shops, 'jade'), (trials, 'jade'))
    return {
        number: button(layers, caption, tone)
        for icons, tone in tones
        for number, (layers, caption) in icons.items()
    }


ICONS = {0: functions, 15: new_badge, 64: activities}
