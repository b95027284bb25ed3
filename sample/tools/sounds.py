"""What the sample world sounds like: a zither in the night for the login, soft touches for the interface, blows."""
import io
import subprocess
import wave

import numpy as np

from files import folder

RATE = 24000
MUSIC_SECONDS = 48
MUSIC_PEAK, EFFECT_PEAK = 0.7, 0.2

LOWEST = 146.83  # D
SCALE = (0, 3, 5, 7, 10)

# Beginning in seconds, step of the scale, loudness. Each phrase has twelve seconds and ends in a breath.
MELODY = [
    (0.6, 8, 0.8), (2.0, 7, 0.6), (2.5, 6, 0.5), (3.5, 5, 0.8), (6.0, 3, 0.6), (7.0, 4, 0.5), (8.0, 5, 0.7),
    (12.6, 5, 0.7), (13.6, 6, 0.6), (14.1, 7, 0.6), (15.0, 8, 0.8), (17.0, 10, 0.7), (18.5, 9, 0.5), (19.0, 8, 0.6),
    (20.0, 7, 0.7),
    (24.6, 10, 0.8), (26.0, 9, 0.6), (26.5, 8, 0.6), (27.5, 7, 0.8), (29.0, 8, 0.6), (30.0, 6, 0.5), (30.5, 5, 0.6),
    (31.5, 4, 0.7),
    (36.6, 3, 0.7), (37.6, 4, 0.6), (38.6, 5, 0.7), (40.0, 7, 0.6), (41.0, 6, 0.5), (42.0, 5, 0.7),
]
OPEN_STRINGS = [
    (0.2, -5, 0.8), (5.0, -2, 0.6), (12.2, -5, 0.8), (16.0, -3, 0.6), (24.2, -2, 0.7), (28.5, -3, 0.6),
    (36.2, -5, 0.8), (41.0, -5, 0.6),
]
HARMONICS = [(9.5, 13, 0.3), (10.0, 15, 0.25), (21.5, 12, 0.3), (22.0, 13, 0.25), (33.0, 15, 0.3), (33.5, 13, 0.25)]

# Beginning in seconds, step of the scale, loudness; how long a note rings, and how bright it is.
EFFECTS = {
    'press': ([(0, 10, 1), (0, 5, 0.8)], 0.09, 5),
    'open': ([(0, 10, 0.7), (0.07, 13, 1)], 0.40, 4),
    'close': ([(0, 13, 0.8), (0.07, 10, 1)], 0.30, 4),
    'chime': ([(0, 10, 0.7), (0.09, 13, 0.8), (0.18, 15, 1)], 0.90, 3),
    'reward': ([(0, 13, 0.7), (0.08, 15, 0.8), (0.16, 18, 1)], 1.1, 3),
    'zhanli': ([(0, 8, 0.8), (0.08, 10, 0.8), (0.16, 13, 0.9), (0.24, 15, 1)], 0.9, 4),
    'FH_000': ([(0, 8, 1), (0.12, 6, 0.9), (0.26, 3, 0.9)], 0.8, 6),
    'DMT_000': ([(0, 20, 0.7), (0.04, 18, 1)], 0.35, 2),
    'dice': ([(0, 7, 1), (0.07, 9, 0.8), (0.13, 6, 0.7), (0.18, 8, 0.5)], 0.08, 9),
    'forge': ([(0, 18, 1), (0.015, 22, 0.7)], 0.7, 3),
}

# Seconds, the share of them in which it swells, how dull its noise is, the pitch of its thud at the start and the end.
BLOWS = {
    'fight/swing': (0.22, 0.4, 10, None),
    'fight/heavy': (0.4, 0.15, 30, (130, 45)),
    'fight/hit': (0.14, 0.02, 8, (220, 90)),
    'fight/shot': (0.2, 0.05, 5, (700, 400)),
    'fight/thunder': (0.7, 0.02, 50, (70, 35)),
    'fight/fall': (0.45, 0.1, 40, (300, 70)),
    'btnclick': (0.12, 0.01, 6, (520, 260)),
}
# Those of fights that are played on the zither; the game itself names the last three.
CALLS = {
    'fight/help': ([(0, 8, 0.7), (0.08, 10, 0.8), (0.16, 12, 0.9), (0.24, 15, 1)], 0.5, 3),
    'ui/u7': ([(0, 17, 0.8), (0.05, 20, 1)], 0.18, 2),
    'ui/u11': ([(0, 10, 0.8), (0.1, 12, 0.9), (0.2, 15, 1)], 0.4, 3),
    'baoshifangru': ([(0, 12, 0.8), (0.06, 17, 1)], 0.3, 3),
    'YunBiaoTiShi': ([(0, -3, 1), (0.3, -4, 1), (0.6, -5, 1)], 0.9, 14),
}


def pitch(step):
    octave, note = divmod(step, len(SCALE))
    return LOWEST * 2 ** (octave + SCALE[note] / 12)


def pluck(frequency, seconds, partials, sway=0.0):
    """A plucked string: its high partials die first. The finger may sway on it while it rings."""
    time = np.arange(int(seconds * RATE)) / RATE
    bend = 1 + sway * np.sin(2 * np.pi * 4.5 * time) * np.clip(time - 0.3, 0, 1)
    phase = 2 * np.pi * np.cumsum(frequency * bend) / RATE
    tone = np.zeros_like(time)
    for partial in range(1, partials + 1):
        strength = abs(np.sin(np.pi * partial * 0.19)) / partial**1.3
        tone += strength * np.sin(partial * phase) * np.exp(-time * (3 + partial**1.4) / seconds)
    fade = np.clip(time / 0.003, 0, 1) * np.clip((seconds - time) / (seconds * 0.3), 0, 1)
    return tone * fade


def drone(time):
    """Two low strings, a fifth apart, that swell with each phrase and are silent between them."""
    breath = np.sin(np.pi * time / 12) ** 2
    tone = np.zeros_like(time)
    for frequency, strength in ((LOWEST / 2, 1), (LOWEST / 2 + 0.25, 0.7), (LOWEST * 0.75, 0.5), (LOWEST, 0.25)):
        whole_waves = round(frequency * MUSIC_SECONDS) / MUSIC_SECONDS
        tone += strength * np.sin(2 * np.pi * whole_waves * time)
    return tone * breath


def in_room(sound, seed):
    """Adds the echo of a stone hall. What still rings at the end is heard at the beginning."""
    time = np.arange(int(2.5 * RATE)) / RATE
    echo = np.random.RandomState(seed).normal(size=len(time)) * np.exp(-time * 2.8) * np.clip(time / 0.02, 0, 1)
    echo = np.convolve(echo, np.hanning(12), 'same')  # stone swallows the hiss
    echo *= 0.45 / np.sqrt(np.sum(echo**2))
    spectrum = np.fft.rfft(sound) * np.fft.rfft(echo, len(sound))
    return sound + np.fft.irfft(spectrum, len(sound))


def login_music():
    time = np.arange(MUSIC_SECONDS * RATE) / RATE
    sides = np.stack([drone(time), drone(time)]) * 0.12
    for notes, seconds, partials, sway, place in (
        (MELODY, 4.5, 14, 0.004, 0.56), (OPEN_STRINGS, 7, 18, 0, 0.42), (HARMONICS, 3, 2, 0, 0.7)
    ):
        for begin, step, loudness in notes:
            tone = pluck(pitch(step), seconds, partials, sway) * loudness
            at = (int(begin * RATE) + np.arange(len(tone))) % sides.shape[1]
            sides[0, at] += tone * np.sqrt(1 - place)
            sides[1, at] += tone * np.sqrt(place)
    return np.stack([in_room(side, seed) for seed, side in enumerate(sides)], axis=1)


def effect(notes, seconds, partials):
    sound = np.zeros(int((notes[-1][0] + seconds) * RATE) + 1)
    for begin, step, loudness in notes:
        tone = pluck(pitch(step), seconds, partials) * loudness
        at = int(begin * RATE)
        sound[at:at + len(tone)] += tone
    return sound[:, None]


def blow(seconds, swell, dullness, thud):
    time = np.linspace(0, 1, int(seconds * RATE))
    sound = np.convolve(np.random.RandomState(dullness).normal(size=len(time)), np.hanning(dullness), 'same')
    sound /= np.abs(sound).max()
    if thud:
        sound += 0.7 * np.sin(2 * np.pi * np.cumsum(np.geomspace(*thud, len(time))) / RATE)
    return (sound * np.minimum(time / swell, 1) * (1 - time) ** 2)[:, None]


def to_wave(sound, peak):
    """A wave file of 16 bits, from one column a channel."""
    samples = np.round(sound / np.abs(sound).max() * peak * 32767).astype('<i2')
    content = io.BytesIO()
    with wave.open(content, 'wb') as file:
        file.setnchannels(samples.shape[1])
        file.setsampwidth(2)
        file.setframerate(RATE)
        file.writeframes(samples.tobytes())
    return content.getvalue()


def make(root):
    music = folder(root, 'sounds/scene') / 'Login.mp3'
    encoder = ['lame', '--quiet', '-q', '2', '-b', '64', '-', str(music)]
    subprocess.run(encoder, input=to_wave(login_music(), MUSIC_PEAK), check=True)
    for name, notes in EFFECTS.items():
        (folder(root, 'sounds/ui') / f'{name}.wav').write_bytes(to_wave(effect(*notes), EFFECT_PEAK))
    folder(root, 'sounds/fight')
    for sounds, play in ((BLOWS, blow), (CALLS, effect)):
        for name, recipe in sounds.items():
            (root / f'sounds/{name}.wav').write_bytes(to_wave(play(*recipe), EFFECT_PEAK))
