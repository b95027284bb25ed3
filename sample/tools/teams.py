"""Teams: who is in them, what can be done about other players, and the stages that teams go through."""
import parts as P
import symbols as S


def common():
    """In set 0: the frame of the team in a town, its leader's mark, difficulties, and the button that befriends."""
    return {
        97: P.thing(S.star('gold'), 36),
        114: P.plate(180, 56, 'night', 'dim_gold'),
        **{195 + level: P.plate(90, 44, tone, letters=name) for level, (name, tone) in enumerate(
            (('普通', 'deep_jade'), ('困难', 'deep_gold'), ('梦境', 'cinnabar')))},
        206: P.medallion(S.plus('jade'), 40),
    }


def removal(bar):
    """A bar that flashes; drawn as a square it is the button that sends a member away."""
    return P.place(bar, P.bar_fill('white', 180, 6, False), 90, 9)


def duel():
    """In set 3."""
    return {27: P.medallion(S.swords('gold'), 60)}


def orb():
    """In set 13: the health around a head."""
    return {8: P.thing([('cinnabar', S.draw('ring', 0, 0, 0.92, 0.12))], 70)}


def power_label():
    """In set 25: what a stage asks for."""
    return {63: P.lettering('推荐战力', 20, 'gold')}


def bar_ground():
    """Set 108."""
    return {20: P.plate(140, 20, 'night', 'dim_gold', radius=4)}


def seal():
    """Set 115."""
    return {18: P.medallion(S.envelope('cinnabar'), 76)}


def pictures():
    return {'bj_8.png': P.scene_card(280, 360, 1)}
