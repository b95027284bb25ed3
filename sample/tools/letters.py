"""What the pages of friends, mail and invitations draw."""
import parts as P
import symbols as S


def arrows():
    """They turn the pages of a list."""
    return {51: P.medallion(S.chevron('gold', -90), 60), 52: P.medallion(S.chevron('gold', 90), 60)}


def tabs():
    """Friends, and those who are blocked."""
    blocked = P.place(P.medallion(S.person('silver', 'steel'), 80, 'steel'), P.thing(S.cross('cinnabar'), 34), 45, 43)
    in_the_middle = lambda picture: P.place(P.blank(130, 80), picture, 25, 0)
    return {17: in_the_middle(P.medallion(S.person('skin', 'jade'), 80)), 18: in_the_middle(blocked)}


def letters():
    """A mere letter, and one with goods."""
    return {5: P.thing(S.scroll('paper'), 64), 6: P.thing(S.envelope('gold'), 64)}


def invitations():
    """The button that tells the code, and a friend who has come or is still missing."""
    step = lambda *look, **letters: P.plate(92, 53, *look, radius=4, **letters)[2:-2, 2:-2]
    return {
        15: P.plate(134, 54, 'deep_jade', letters='发送'),
        18: step('mid_jade', letters='友', text_height=0.65),
        19: step('night', 'dim_gold'),
    }


ICONS = {
    0: arrows,
    7: lambda: {19: P.plate(134, 54, 'old_gold', letters='分享')},
    12: letters,
    14: tabs,
    15: invitations,
    16: lambda: {5: P.dark_card(750, 97)},
}
