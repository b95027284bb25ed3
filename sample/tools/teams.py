"""Teams: who is in them, what can be done about other players, and the stages that teams go through."""
import parts as P
import symbols as S


def common():
    """The frame of the team in a town, its leader's mark, difficulties, and the button that befriends."""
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


def orb():
    """The health around a head."""
    return {8: P.thing([('cinnabar', S.draw('ring', 0, 0, 0.92, 0.12))], 70)}


def power_label():
    """What a stage asks for."""
    return {63: P.lettering('推荐战力', 20, 'gold')}


def pictures():
    return {'bj_8.png': P.scene_card(280, 360, 1)}


ICONS = {
    0: common,
    3: lambda: {27: P.medallion(S.swords('gold'), 60)},
    13: orb,
    25: power_label,
    108: lambda: {20: P.plate(140, 20, 'night', 'dim_gold', radius=4)},
}
