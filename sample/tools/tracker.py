"""The task tracker, and the talk with townspeople."""
import parts as P
import symbols as S
from login_models import SHOWN, flat_model
from modelfile import FACING, Animation, Pose
from sculpt import STEPS

SET = 102
RUNNING, FINISHED, ACCEPTABLE, ONWARD = 40, 41, 42, 43


def sign(letter, tone, size=36):
    return P.medallion(S.word(letter, tone, 2.1, S.SANS), size, tone)


def build_mark(letter, tone):
    """What floats over the head of one who gives or takes a task."""
    floating = [Pose(time, (0, height, 0)) for time, height in ((0, 0.5), (600, 0.58), (1200, 0.5))]
    model = flat_model('mark', [(0.45, (0, 0, STEPS, STEPS))], [(0, 0)],
                       Animation('float', 1200, [floating], {'s000': 0}), [[(0, SHOWN), (1200, SHOWN)]])
    card = model.meshes[0]
    card.positions[:] = card.positions[:, ::-1].copy()  # with x to the right, as billboards lie
    model.materials[0].billboard = FACING
    return model, {'mark': sign(letter, tone, 64)}


def icons():
    """The box of a task with the strips below and above it, and what its animations are made of."""
    return {
        20: P.divider(292, 9),
        21: P.plate(292, 56, 'night', 'dim_gold', gloss=0.15, radius=8),
        22: P.divider(292, 9),
        RUNNING: P.medallion(S.compass('silver'), 36, 'silver'),
        FINISHED: sign('?', 'jade'),
        ACCEPTABLE: sign('!', 'gold'),
        ONWARD: P.thing(S.chevron('gold', 90), 88, 88, 0.9),
    }


def bob(icon, height=3, length=900):
    path = (0, 0.5, 1, 1, 0.5, 0, 0)
    return [
        {'srcImageSetID': SET, 'iconID': icon, 'time': length * step // 6, 'yoffset': height * part}
        for step, part in enumerate(path)
    ]


ANIMATIONS = {21: bob(ONWARD), 27: bob(FINISHED), 28: bob(ACCEPTABLE), 32: bob(RUNNING, 1)}


def portraits():
    """In the folder "interfacetexture": who speaks in the talk box."""
    looks = {
        'keeper': S.portrait('cinnabar', 'ink', 'gold'),
        'storyteller': S.portrait('violet', 'silver', 'wood', man=True),
        'herbalist': S.portrait('rose', 'wood', 'jade'),
        'boatman': S.portrait('steel', 'silver', 'bronze', man=True) + S.beard('silver'),
        'pedlar': S.portrait('cinnabar', 'wood', 'bronze', man=True),
        'exchanger': S.portrait('rose', 'silver', 'jade'),
    }
    return {f'npc_{name}.png': P.face_medallion(layers, 210) for name, layers in looks.items()}


ICONS = {SET: icons}
