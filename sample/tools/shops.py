"""What the smaller shops and the gifts for a recharge draw."""
import parts as P
import symbols as S


def thanks():
    """What a guild's shop is paid with."""
    return {45: P.medallion(S.shield('gold'), 48)}


def gifts():
    """Over goods that are sold out; then the titles of the gifts, and the grounds of their page."""
    titles = ('首充豪礼', '尊享好礼', '贵宾羽翼')
    ground = P.dark_card(440, 420)
    ground[57:344, 10:430] = 0  # a window to the scene that lies below it
    return {
        8: P.plate(80, 80, 'night', letters='售罄', text_height=0.42),
        **{4 + k: P.lettering(title, 40) for k, title in enumerate(titles)},
        9: ground,
        12: P.title_plate(420, 48),
        13: P.medallion(S.star('gold'), 48),
    }


def captions():
    """The words on the button to recharge, a sign to change the view, a plate, and three emblems."""
    emblems = (S.finger_ring('gold', 'jade'), S.paw('gold'), S.wing('gold'))
    return {
        0: P.plate(200, 60, 'old_gold', letters='立即充值', text_height=0.8),
        2: P.thing(S.person('skin', 'jade'), 40),
        3: P.title_plate(400, 48),
        **{19 + k: P.medallion(art, 64) for k, art in enumerate(emblems)},
    }


def emblems():
    """What a gift is."""
    return {
        3: P.thing(S.sword('gold'), 64),
        11: P.medallion(S.paw('gold'), 64),
        23: P.thing(S.finger_ring('gold', 'jade'), 64),
        30: P.medallion(S.wing('gold'), 64),
        31: P.medallion(S.sword('gold'), 64),
    }


def tabs():
    """The ground of the power that a gift brings, the tabs of the gifts, and the marks of its lines."""
    chosen, others = (2, 7, 11), (4, 8, 12)
    words = ('首充', '尊享', '羽翼')
    return {
        0: P.title_plate(300, 52),
        **{icon: P.plate(130, 52, 'deep_gold', letters=word, text_height=0.8) for icon, word in zip(chosen, words)},
        **{icon: P.plate(130, 52, 'night', letters=word, text_height=0.8) for icon, word in zip(others, words)},
        16: P.thing(S.star('leaf'), 24),
        17: P.thing(S.star('gold'), 24),
    }


def power():
    """Before the digits of a gain in power."""
    return {5: P.lettering('战力+', 28)}


def view():
    """The button to see a gift on the player."""
    return {40: P.plate(160, 44, 'deep_jade', letters='换个看法', text_height=0.8)}


def closed_tab():
    return {20: P.plate(130, 52, 'night')}


def title():
    return {18: P.title_plate(420, 56)}


ICONS = {
    5: thanks,
    6: tabs,
    10: emblems,
    11: power,
    13: view,
    14: captions,
    15: closed_tab,
    27: gifts,
    115: title,
}
