"""The chat: its faces, the button that opens it, and red packets."""
import parts as P
import symbols as S
from palette import TONES

D = S.draw
FACES = 66  # the image set that holds the frames below
FIRST, FRAME_MS = 2, 450

OPEN_EYES = S.steps(D('disc', -0.36, -0.2, 0.13), D('disc', 0.36, -0.2, 0.13))
WIDE_EYES = S.steps(D('ring', -0.36, -0.2, 0.22, 0.08), D('ring', 0.36, -0.2, 0.22, 0.08))
GLAD_EYES = S.steps(
    D('curve', 0.1, (-0.55, -0.12), (-0.36, -0.34), (-0.17, -0.12)), D('curve', 0.1, (0.17, -0.12), (0.36, -0.34),
                                                                       (0.55, -0.12)))
SHUT_EYES = S.steps(D('line', 0.1, (-0.54, -0.2), (-0.18, -0.2)), D('line', 0.1, (0.18, -0.2), (0.54, -0.2)))
WINK = S.steps(D('disc', -0.36, -0.2, 0.13), D('line', 0.1, (0.18, -0.2), (0.54, -0.2)))
FROWN = S.steps(
    D('line', 0.1, (-0.6, -0.46), (-0.2, -0.3)), D('line', 0.1, (0.6, -0.46), (0.2, -0.3)),
    D('disc', -0.36, -0.12, 0.12), D('disc', 0.36, -0.12, 0.12))
GLASSES = S.steps(
    D('box', -0.66, -0.38, -0.08, 0.02, 0.1), D('box', 0.08, -0.38, 0.66, 0.02, 0.1),
    D('line', 0.08, (-0.9, -0.3), (0.9, -0.3)))

SMILE = D('curve', 0.1, (-0.45, 0.26), (0, 0.62), (0.45, 0.26))
GRIN = D('blob', (-0.5, 0.2), (0.5, 0.2), (0.3, 0.62), (0, 0.72), (-0.3, 0.62))
SAD = D('curve', 0.1, (-0.4, 0.58), (0, 0.28), (0.4, 0.58))
ROUND = D('disc', 0, 0.45, 0.2)
SMALL = D('disc', 0, 0.45, 0.12)
FLAT = D('line', 0.1, (-0.35, 0.45), (0.35, 0.45))

TEAR = ('water', D('disc', 0.52, 0.24, 0.17))
LOWER_TEAR = ('water', D('disc', 0.52, 0.5, 0.17))

# Eyes, mouth and what else there is, in two frames each.
MOODS = (
    ((OPEN_EYES, SMILE), (GLAD_EYES, SMILE)),
    ((GLAD_EYES, GRIN), (GLAD_EYES, SMILE)),
    ((OPEN_EYES, SAD), (SHUT_EYES, SAD)),
    ((WIDE_EYES, ROUND), (WIDE_EYES, SMALL)),
    ((OPEN_EYES, SMILE), (WINK, SMILE)),
    ((FROWN, SAD), (FROWN, FLAT)),
    ((SHUT_EYES, SAD, TEAR), (SHUT_EYES, SAD, LOWER_TEAR)),
    ((GLASSES, FLAT), (GLASSES, SMILE)),
)


def face(eyes, mouth, *more):
    return [('gold', D('disc', 0, 0, 0.95)), ('ink', S.steps(eyes, mouth)), *more]


def faces():
    frames = [P.thing(face(*frame), 56) for mood in MOODS for frame in mood]
    return dict(enumerate(frames))


ANIMATIONS = {
    FIRST + mood: [{
        'srcImageSetID': FACES,
        'iconID': 2 * mood + frame % 2,
        'time': FRAME_MS * frame
    } for frame in range(3)]
    for mood in range(len(MOODS))
}


def face_button():
    return P.medallion(face(*MOODS[0][0]), 52)


def voice_button(microphone):
    return P.medallion(microphone, 52, 'jade')


def common():
    """The button that opens the chat, and a seal under a number: of what wasn't read, or of the open page."""
    return {19: P.medallion(S.chat('jade'), 64), 107: P.medallion([], 48, inner=TONES['cinnabar'][1])}


def crossed_out():
    """Over the bars that show how loud one speaks."""
    return {19: P.thing(S.cross('cinnabar'), 120)}


ICONS = {
    0: common,
    1: crossed_out,
    39: lambda: {69: P.plate(110, 48, 'cinnabar', letters='抢红包', text_height=0.8)},
    FACES: faces,
}
