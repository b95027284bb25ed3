"""Particle effects of the interface."""
from files import folder, write_text
from paint import canvas, grid, noise, smooth, to_image
from palette import GOLD, GOLD_LIGHT, MIST, MOON, TONES
import parts as P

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


TEXTURES = {'glow': lambda: P.light_spot(64, MOON), 'smoke': smoke, 'sparkle': sparkle}

BASE = dict(
    texture='glow',
    blend=ADD,
    duration=-1,
    angle=(90, 360),
    area=(0, 0),
    gravity=(0, 0),
    start=GOLD_LIGHT,
    end=GOLD,
    alpha=(0.9, 0.0),
    spin=(0, 0),
)
BURST = dict(texture='sparkle', life=(0.7, 0.25), size=(30, 10), end_size=(2, 0))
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

EFFECTS = {
    'dianji': dict(BURST, most=30, duration=0.12, speed=(110, 30)),
    'xing2': dict(BURST, most=60, duration=0.3, speed=(90, 40), gravity=(0, -120)),
    'dianji2': dict(BURST, most=40, duration=0.15, speed=(220, 60)),
    'bawangtishi': dict(BURST, most=20, speed=(40, 20), area=(60, 10)),
    'sidoubiaoti': dict(BURST, most=30, duration=0.6, speed=(60, 20), area=(180, 10)),
    'dingwei': dict(BURST, most=6, speed=(16, 8), area=(16, 16), size=(16, 6)),
    'jingyanqiu': dict(BURST, most=6, speed=(26, 10), area=(50, 10), size=(20, 6)),
    'zhanlishan': dict(BURST, most=14, duration=0.8, speed=(20, 10), area=(120, 24), size=(56, 20)),
    'qifu_guang': dict(BURST, most=30, speed=(70, 20), size=(30, 10)),
    'nvshenzhufu': dict(BURST, most=60, duration=0.8, speed=(160, 60), size=(50, 20)),
    'qifu_xin': dict(BURST, most=30, duration=0.5, speed=(120, 40), gravity=(0, -160)),
    'libaowupin': dict(BURST, most=24, duration=0.5, speed=(50, 20), area=(30, 30)),
    'dianshanshuo.plist': dict(BURST, most=40, speed=(150, 60), size=(26, 8)),
    'wenzichuxian': dict(BURST, most=24, duration=0.5, speed=(40, 16), area=(120, 8), size=(24, 8)),
    'fasan': dict(BURST, most=36, duration=0.1, speed=(130, 20)),
    'fasan2': dict(BURST, most=48, duration=0.2, speed=(110, 30)),
    'renwushanyixia': dict(BURST, most=3, speed=(18, 8), size=(22, 6)),
    'renwushanyixia.plist': dict(BURST, most=16, speed=(40, 16), area=(80, 8), size=(24, 8)),
    'shanshuo': dict(BURST, most=30, duration=0.3, speed=(100, 30)),
    'vip': dict(BURST, most=3, speed=(12, 6), size=(16, 4)),
    'zuduifubenwancheng': dict(BURST, most=70, duration=0.6, speed=(140, 50)),
    'zuduifubenkaiqi': dict(BURST, most=50, duration=1.2, speed=(60, 20), area=(70, 70), size=(40, 14)),
    'zhuxianguanka': dict(BURST, most=12, speed=(26, 10), area=(36, 36), size=(22, 8)),
    'guankamoshi': dict(BURST, most=8, speed=(18, 8), area=(28, 6), size=(16, 6)),
    'xunbaobuff': dict(BURST, most=16, speed=(26, 10), area=(30, 30), size=(24, 8)),
    'feixing': dict(BURST, most=90, life=(0.35, 0.1), speed=(24, 12), size=(44, 10)),
    'baoshishanshuo_3': dict(BURST, most=3, speed=(3, 2), area=(7, 7), size=(26, 8)),
    'qianghuachenggong': dict(BURST, most=60, duration=0.3, speed=(120, 40)),
    'qianghuachenggong1': dict(BURST, most=24, duration=0.5, speed=(30, 20), size=(60, 20)),
    'qianghuashibai': dict(BURST, most=30, duration=0.3, speed=(60, 20), gravity=(0, -160), start=TONES['steel'][2],
                           end=TONES['steel'][1]),
    'shanshuo1': dict(BURST, most=40, duration=0.3, speed=(120, 40), size=(26, 8)),
    'shanshuo2': dict(BURST, most=40, duration=0.4, speed=(90, 30), start=TONES['jade'][2], end=TONES['gold'][1]),
    'jingling_tiao1': dict(BURST, most=40, duration=0.5, speed=(60, 30), area=(200, 4), start=TONES['gold'][2], end=TONES['ember'][1]),
    'hecheng_1': dict(BURST, most=20, duration=0.5, speed=(60, 20), area=(20, 20)),
    'hunqi': dict(BURST, most=6, speed=(20, 8), area=(24, 24), start=TONES['violet'][2], end=TONES['violet'][1]),
    'hunqi_yan': dict(BURST, most=24, life=(1.6, 0.4), angle=(90, 20), speed=(50, 16), size=(50, 16), area=(60, 8),
                      start=TONES['violet'][1], end=TONES['violet'][0], alpha=(0.4, 0.0)),
    'hunqi_huanhua': dict(BURST, most=24, speed=(40, 16), area=(60, 60), start=TONES['gold'][2], end=TONES['violet'][1]),
    'xuanzhuan': dict(BURST, most=30, duration=0.4, speed=(70, 20)),
    'huo': dict(
        most=20,
        life=(0.9, 0.3),
        angle=(90, 12),
        speed=(12, 5),
        size=(20, 5),
        end_size=(6, 2),
        area=(1, 1),
        start=TONES['ember'][2],
        end=TONES['cinnabar'][1],
        alpha=(0.22, 0.0),
    ),
    'nuqi': dict(EMBERS, most=8, life=(1, 0.3), speed=(36, 12), area=(24, 8)),
    'zidongzhandou': dict(BURST, most=10, speed=(60, 10), size=(20, 6), start=TONES['jade'][2], end=TONES['jade'][1]),
    **{f'xuli_{degree}': dict(BURST, most=12 * degree, duration=0.2, speed=(90, 30)) for degree in (1, 2, 3)},
    'huoxing': EMBERS,
    'huoxing2': dict(EMBERS, angle=(100, 30), gravity=(-8, 12)),
    'yinghuo': dict(EMBERS, life=(6, 2), angle=(90, 80), speed=(14, 8), area=(560, 150), gravity=(0, 2),
                    start=TONES['leaf'][2], end=TONES['jade'][1]),
    'yanhua': dict(BURST, most=80, duration=0.3, speed=(130, 50), gravity=(0, -120), start=TONES['gold'][2], end=TONES['cinnabar'][1]),
    'yanwu': dict(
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
    ),
    'shandian': dict(
        most=4,
        texture='sparkle',
        life=(0.5, 0.2),
        speed=(4, 4),
        size=(60, 24),
        end_size=(6, 0),
        area=(110, 40),
        start=MOON,
        end=TONES['water'][2],
    ),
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
        'radialAcceleration': 0,
        'radialAccelVariance': 0,
        'tangentialAcceleration': 0,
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


def make(root):
    place = folder(root, FOLDER)
    for name, paint in TEXTURES.items():
        to_image(paint()).save(place / f'{name}.png', optimize=True)
    for name, effect in EFFECTS.items():
        write_effect(root, name, effect)
