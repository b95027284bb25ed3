"""Particle effects of the interface, and the small colour animations that make frames and icons pulse."""
from files import element, folder, write_text
from paint import canvas, grid, noise, smooth, to_image
from palette import GOLD, GOLD_LIGHT, JADE_LIGHT, MIST, MOON, TONES
import parts as P
import symbols as S

FOLDER = 'particles_effect'
ADD, BLEND = (770, 1), (770, 771)


def smoke(size=64):
    picture = P.light_spot(size, MOON, 1.5)
    picture[..., :3] = 1
    picture[..., 3] *= smooth(0.2, 0.75, noise(size, size, size / 3, 8, 4))
    return picture


def sparkle(size=64):
    """A point of light with four rays."""
    x, y = grid(size, size)
    across, down = abs(x - size / 2) / (size / 2), abs(y - size / 2) / (size / 2)
    picture = canvas(size, size)
    picture[..., :3] = 1
    rays = (1 - across).clip(0) ** 3 * (1 - down * 9).clip(0) + (1 - down).clip(0) ** 3 * (1 - across * 9).clip(0)
    picture[..., 3] = (rays + P.light_spot(size, MOON, 6)[..., 3]).clip(0, 1)
    return picture


def petal(size=48):
    picture = P.thing(
        [('rose', S.draw('blob', (0, -0.9), (0.5, -0.3), (0.3, 0.6), (0, 0.86), (-0.4, 0.5), (-0.42, -0.3)))], size
    )
    return picture


TEXTURES = {'glow': lambda: P.light_spot(64, MOON), 'smoke': smoke, 'sparkle': sparkle, 'petal': petal}

BASE = dict(
    texture='glow',
    blend=ADD,
    most=40,
    duration=-1,
    life=(0.9, 0.3),
    angle=(90, 360),
    speed=(30, 12),
    size=(22, 8),
    end_size=(4, 0),
    area=(0, 0),
    gravity=(0, 0),
    start=GOLD_LIGHT,
    end=GOLD,
    alpha=(0.9, 0.0),
    spin=(0, 0),
    radial=0,
    tangential=0,
)

# What an effect is like: kinds of motion, and below them the effects by name.
BURST = dict(
    most=60, duration=0.12, life=(0.7, 0.25), speed=(170, 70), size=(30, 10), end_size=(2, 0), texture='sparkle'
)
TWINKLE = dict(most=8, life=(0.8, 0.3), speed=(4, 4), size=(26, 10), end_size=(2, 0), area=(12, 12), texture='sparkle')
FIRE = dict(
    most=70,
    life=(0.9, 0.3),
    angle=(90, 12),
    speed=(70, 20),
    size=(54, 14),
    end_size=(10, 4),
    area=(16, 6),
    start=TONES['ember'][2],
    end=TONES['cinnabar'][1],
    alpha=(0.2, 0.0),
)
MIST_LIKE = dict(
    most=16,
    blend=BLEND,
    texture='smoke',
    life=(6, 1.5),
    angle=(0, 20),
    speed=(26, 10),
    size=(180, 50),
    end_size=(280, 40),
    area=(260, 26),
    start=MIST,
    end=MIST,
    alpha=(0.22, 0.0),
    spin=(0, 40),
)
EMBERS = dict(
    most=40,
    life=(2.6, 0.8),
    angle=(80, 30),
    speed=(54, 26),
    size=(14, 6),
    end_size=(2, 1),
    area=(120, 10),
    gravity=(8, 12),
    start=TONES['ember'][2],
    end=TONES['ember'][1],
)
TRAIL = dict(most=70, life=(0.55, 0.15), speed=(26, 12), size=(34, 8), end_size=(2, 0), alpha=(0.3, 0.0))
SWIRL = dict(most=36, life=(1.0, 0.2), speed=(10, 5), size=(22, 6), area=(30, 30), tangential=150, radial=-60)

EFFECTS = {
    'baoshishanshuo_3': TWINKLE,
    'shanshuo': TWINKLE,
    'shanshuo1': dict(TWINKLE, start=JADE_LIGHT),
    'shanshuo2': TWINKLE,
    'vip': dict(TWINKLE, most=12, area=(34, 14)),
    'renwushanyixia': dict(TWINKLE, most=10, area=(10, 10), start=TONES['cinnabar'][2], end=TONES['cinnabar'][1]),
    'renwushanyixia.plist': dict(TWINKLE, area=(60, 30)),
    'bawangtishi': dict(TWINKLE, most=16, area=(40, 20)),
    'sidoubiaoti': dict(TWINKLE, most=20, area=(160, 20)),
    'xing2': dict(BURST, duration=0.3, speed=(90, 40), gravity=(0, -120)),
    'dianji': dict(BURST, most=30, speed=(110, 30)),
    'dianji2': BURST,
    'dianshanshuo.plist': dict(BURST, most=90),
    'fasan': dict(BURST, most=40, speed=(120, 50)),
    'fasan2': dict(BURST, most=80, speed=(210, 60)),
    'libaowupin': TRAIL,
    'feixing': dict(TRAIL, start=JADE_LIGHT, end=TONES['jade'][1]),
    'zhanlishan': dict(BURST, start=TONES['ember'][2], end=TONES['ember'][1]),
    'daoshixuanzhe': dict(SWIRL, area=(60, 20)),
    'xuanzhuan': SWIRL,
    'dingwei': dict(SWIRL, most=24, size=(16, 4)),
    'xunbaobuff': SWIRL,
    'hecheng_1': dict(SWIRL, duration=1.2, radial=-160, area=(50, 50)),
    'guankamoshi': dict(TWINKLE, most=20, area=(60, 16)),
    'zhuxianguanka': dict(SWIRL, start=JADE_LIGHT, end=TONES['jade'][1]),
    'zuduifubenkaiqi': dict(BURST, start=JADE_LIGHT),
    'zuduifubenwancheng': BURST,
    'hunqi': dict(FIRE, start=TONES['violet'][2], end=TONES['violet'][1], size=(34, 10), most=40, alpha=(0.4, 0.0)),
    'hunqi_huanhua': dict(SWIRL, start=TONES['violet'][2], end=TONES['violet'][1]),
    'hunqi_yan': dict(FIRE, start=TONES['violet'][2], end=TONES['violet'][0]),
    'huo': dict(FIRE, most=20, speed=(12, 5), size=(20, 5), end_size=(6, 2), area=(1, 1), alpha=(0.22, 0.0)),
    'yanwu': MIST_LIKE,
    'huoxing': EMBERS,
    'huoxing2': dict(EMBERS, angle=(100, 30), gravity=(-8, 12)),
    'yinghuo': dict(
        EMBERS,
        most=30,
        life=(4, 1.5),
        angle=(90, 360),
        speed=(16, 10),
        size=(14, 6),
        end_size=(4, 2),
        area=(420, 160),
        gravity=(0, 3),
        start=JADE_LIGHT,
        end=TONES['leaf'][1],
    ),
    'jingling_tiao1': dict(TWINKLE, most=14, area=(6, 10)),
    'jingyanqiu': dict(SWIRL, most=20, size=(14, 4), area=(20, 20)),
    'nuqi': dict(FIRE, most=34, size=(36, 10), area=(22, 6), alpha=(0.45, 0.0)),
    'qianghuachenggong': dict(BURST, most=90, speed=(230, 60)),
    'qianghuachenggong1': dict(SWIRL, duration=1.0, most=60, area=(60, 60)),
    'qianghuashibai': dict(
        BURST,
        blend=BLEND,
        texture='smoke',
        speed=(70, 30),
        size=(60, 20),
        end_size=(110, 20),
        start=TONES['steel'][1],
        end=TONES['steel'][0],
        alpha=(0.2, 0.0),
    ),
    'qifu_guang': dict(SWIRL, most=30, size=(60, 20), alpha=(0.35, 0.0)),
    'qifu_xin': dict(BURST, gravity=(0, -160), duration=0.4),
    'nvshenzhufu': dict(
        BURST,
        texture='petal',
        blend=BLEND,
        most=60,
        life=(2.0, 0.5),
        speed=(130, 90),
        gravity=(0, -70),
        size=(26, 8),
        end_size=(18, 4),
        spin=(0, 360),
        start=MOON,
        end=MOON,
    ),
    'shandian': dict(
        TWINKLE,
        most=4,
        life=(0.5, 0.2),
        size=(60, 24),
        end_size=(6, 0),
        area=(110, 40),
        start=MOON,
        end=TONES['water'][2],
    ),
    'wenzichuxian': dict(TWINKLE, most=30, duration=0.6, area=(90, 20)),
    'xuli_1': BURST,
    'xuli_2': dict(BURST, start=TONES['ember'][2]),
    'xuli_3': dict(BURST, most=110, speed=(260, 80), start=TONES['cinnabar'][2]),
    'yanhua': dict(
        BURST,
        most=120,
        life=(1.2, 0.4),
        speed=(190, 20),
        gravity=(0, -110),
        start=TONES['rose'][2],
        end=TONES['gold'][1],
    ),
    'zidongzhandou': dict(SWIRL, most=30, area=(36, 36), size=(18, 6)),
}


def properties(effect):
    """The pairs of a particle file."""
    e = {**BASE, **effect}
    # A lifetime brings maxParticles: for a short burst to bring as many, the number must be larger.
    burst = max(1, e['life'][0] / e['duration']) if e['duration'] > 0 else 1
    pairs = {
        'maxParticles': round(e['most'] * burst),
        'duration': e['duration'],
        'emitterType': 0,
        'blendFuncSource': e['blend'][0],
        'blendFuncDestination': e['blend'][1],
        'textureFileName': f"{FOLDER}/{e['texture']}.png",
        'gravityx': e['gravity'][0],
        'gravityy': e['gravity'][1],
        'radialAcceleration': e['radial'],
        'radialAccelVariance': 0,
        'tangentialAcceleration': e['tangential'],
        'tangentialAccelVariance': 0,
        'rotationStart': e['spin'][0],
        'rotationStartVariance': e['spin'][1],
        'rotationEnd': e['spin'][0],
        'rotationEndVariance': e['spin'][1],
        'sourcePositionx': 0,
        'sourcePositiony': 0,
        'sourcePositionVariancex': e['area'][0],
        'sourcePositionVariancey': e['area'][1],
    }
    for name, field in (
        ('angle', 'angle'),
        ('speed', 'speed'),
        ('particleLifespan', 'life'),
        ('startParticleSize', 'size'),
        ('finishParticleSize', 'end_size'),
    ):
        pairs[name], pairs[name + 'Variance'] = e[field]
    for moment, tone, alpha in (('start', e['start'], e['alpha'][0]), ('finish', e['end'], e['alpha'][1])):
        for channel, value in zip(('Red', 'Green', 'Blue', 'Alpha'), (*tone, alpha)):
            pairs[f'{moment}Color{channel}'] = round(float(value), 3)
            pairs[f'{moment}ColorVariance{channel}'] = 0
    return pairs


def write_effect(root, name, effect):
    lines = ['<?xml version="1.0" encoding="utf-8"?>', '<plist version="1.0">', '\t<dict>']
    for key, value in properties(effect).items():
        kind = 'string' if isinstance(value, str) else 'integer' if isinstance(value, int) else 'real'
        lines += [f'\t\t<key>{key}</key>', f'\t\t<{kind}>{value}</{kind}>']
    write_text(root, f'{FOLDER}/{name}.plist', lines + ['\t</dict>', '</plist>'])


def argb(tone, alpha=1.0):
    return '0x' + ''.join(f'{round(255 * min(1.0, float(value))):02X}' for value in (alpha, *tone))


def write_pulse(root, name, bright, dim, length=900):
    """A colour that falls from bright to dim and comes back."""
    write_text(
        root, f'uvcoloranim/{name}.xml', [f'<color>0, {bright}, {length // 2}, {dim}, {length}, {bright}</color>']
    )


def make(root):
    place = folder(root, FOLDER)
    for name, paint in TEXTURES.items():
        to_image(paint()).save(place / f'{name}.png', optimize=True)
    for name, effect in EFFECTS.items():
        write_effect(root, name, effect)
    write_pulse(root, 'xuanzheshanshuo', argb(GOLD_LIGHT), argb(GOLD, 0.45))
    for quality, tone in enumerate(('leaf', 'water', 'violet', 'ember'), 2):
        write_pulse(root, f'zhuangbeishanshuo_{quality}_color', argb(TONES[tone][2]), argb(TONES[tone][1], 0.35), 1400)
    for marker, tone in enumerate((GOLD_LIGHT, JADE_LIGHT, TONES['cinnabar'][2], MOON)):
        write_pulse(root, f'{marker}_color', argb(tone), argb(tone, 0.4), 1600)
        write_text(
            root,
            f'uvcoloranim/{marker}_uv.xml',
            [element('uv', 0, True, interpolation='true') + '0, 1, 1, 0, 0, 4000, 1, 1, 1, 0</uv>'],
        )
