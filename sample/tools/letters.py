"""What the pages of friends, mail and invitations draw."""
import parts as P
import symbols as S


def arrows():
    """In set 0: they turn the pages of a list."""
    return {51: P.medallion(S.chevron('gold', -90), 60), 52: P.medallion(S.chevron('gold', 90), 60)}


def tabs():
    """In set 14: friends, and those who are blocked."""
    blocked = P.place(P.medallion(S.person('silver', 'steel'), 80, 'steel'), P.thing(S.cross('cinnabar'), 34), 45, 43)
    in_the_middle = lambda picture: P.place(P.blank(130, 80), picture, 25, 0)
    return {17: in_the_middle(P.medallion(S.person('skin', 'jade'), 80)), 18: in_the_middle(blocked)}


def share():
    """In set 7."""
    return {19: P.plate(134, 54, 'old_gold', letters='分享')}


def letters():
    """In set 12: a mere letter, and one with goods."""
    return {5: P.thing(S.scroll('paper'), 64), 6: P.thing(S.envelope('gold'), 64)}


def invitations():
    """In set 15: the button that tells the code, and a friend who has come or is still missing."""
    return {
        15: P.plate(134, 54, 'deep_jade', letters='发送'),
        18: P.plate(88, 36, 'mid_jade', letters='友'),
        19: P.plate(88, 36, 'night', 'dim_gold'),
    }


def row():
    """In set 16."""
    return {5: P.dark_card(750, 97)}
