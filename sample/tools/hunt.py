"""The treasure hunt: its dice, its board and its lucky charm; and the carts that are escorted or robbed."""
import parts as P
import symbols as S

# What lies on the carts, from one star to five.
LOADS = {'leaf': S.gourd('jade'), 'rose': S.bag('rose'), 'water': S.cup('silver'), 'ember': S.lantern('ember'),
         'gold': S.chest('gold')}


def cart(load):
    """A cart on two wheels, seen from its side."""
    wheel = lambda x: [('wood', S.draw('ring', x, 0.62, 0.34, 0.1)), ('gold', S.draw('disc', x, 0.62, 0.1))]
    return [
        (load, S.draw('box', -0.62, -0.62, 0.0, 0.06, 0.1)),
        (load, S.draw('box', 0.06, -0.42, 0.66, 0.06, 0.1)),
        ('paper', S.draw('line', 0.06, (-0.31, -0.62), (-0.31, 0.06))),
        ('paper', S.draw('line', 0.06, (0.36, -0.42), (0.36, 0.06))),
        ('wood', S.draw('box', -0.8, 0.06, 0.84, 0.24, 0.04)),
        ('wood', S.draw('line', 0.09, (-0.76, 0.16), (-1.12, 0.34))),
        *wheel(-0.36),
        *wheel(0.44),
    ]


ICONS = {
    0: lambda: {49: P.medallion(S.hourglass('gold'), 96, caption='免等待')},  # ends the wait for the next throw
    4: lambda: {0: P.dark_card(230, 300)},
    16: lambda: {20: P.medallion(S.chest('silver'), 64), 21: P.medallion(S.sword('silver'), 64)},
    17: lambda: {**{30 + k: P.thing(cart(load), 80) for k, load in enumerate(LOADS)},
                 **{40 + k: P.thing(art, 80) for k, art in enumerate(LOADS.values())}},
    22: lambda: {57: P.medallion(S.chest('gold'), 84, caption='宝箱')},
    102: lambda: {**{12 + k: P.thing(S.dice('paper', k + 1), 120) for k in range(6)}, 18: P.thing(S.dice('paper', 0), 120)},
}


def pictures():
    return {
        **{f'cart_{k + 1}.png': P.place(P.scene_card(220, 150, k % 3), P.thing(cart(load), 132), 44, 14)
           for k, load in enumerate(LOADS)},
        'bj_4.png': P.scene_card(748, 512, 2),
        'jineng_putong2.png': P.title_plate(256, 64, beads=False),
    }
