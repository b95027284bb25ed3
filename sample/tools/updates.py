"""What the small server of the sample world brings up to date: red lanterns in the sky, for the feast."""
import numpy as np

from files import folder
from paint import canvas, cover, grid, mix, smooth, to_image
from palette import CINNABAR, GOLD, TONES


def feast_lantern(size=128):
    """Round and red, with a gold rim above and below, and a tassel."""
    x, y = grid(size, size)
    x, y = x / size * 2 - 1, y / size * 2 - 1
    middle = y + 0.14
    picture = canvas(size, size)
    cover(picture, CINNABAR, np.exp(-((np.hypot(x, middle) / 0.62) ** 2)) * 0.5)
    cover(picture, GOLD, smooth(0.03, 0.0, np.abs(x)) * smooth(0.02, 0.0, np.abs(y - 0.50) - 0.16))
    cover(picture, CINNABAR, smooth(0.04, 0.0, np.abs(x) - 0.05) * smooth(0.03, 0.0, np.abs(y - 0.76) - 0.16))

    away = np.hypot(x / 0.56, middle / 0.46)
    body = smooth(1.03, 0.97, away)
    light = np.exp(-((np.hypot(x, middle) / 0.42) ** 2))
    cover(picture, mix(mix(CINNABAR, TONES['cinnabar'][1], 0.35), TONES['ember'][2], light[..., None] ** 2 * 0.6), body)
    for rib in (0.0, 0.5, 0.85):
        bend = np.sqrt(np.clip(1 - (middle / 0.46) ** 2, 0, 1)) * 0.56 * rib
        cover(picture, CINNABAR * 0.7, body * np.exp(-(((np.abs(x) - bend) / 0.02) ** 2)) * 0.5)
    for rim in (-0.44, 0.44):
        cover(picture, GOLD, smooth(0.03, 0.0, np.abs(x) - 0.24) * smooth(0.03, 0.0, np.abs(middle - rim) - 0.05))
    return picture


def make(root):
    to_image(feast_lantern()).save(folder(root, 'updates/texture/lanterns') / 'lantern.png', optimize=True)
