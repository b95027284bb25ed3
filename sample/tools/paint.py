"""Painting with arrays: noise, distance fields, light and mist.

A picture is a float array of shape (height, width, 4): red, green, blue and alpha
from 0 to 1, alpha not multiplied in. Everything is drawn from coordinates and seeded
noise, so a run gives the same pixels as the last one.
"""
import numpy as np
from PIL import Image, ImageFilter


def colour(code):
    """"#rrggbb" as three floats."""
    return np.array([int(code[i:i + 2], 16) / 255 for i in (1, 3, 5)])


def mix(a, b, t):
    return a + (b - a) * t


def smooth(low, high, x):
    """0 below low, 1 above high, an S curve between."""
    t = np.clip((x - low) / (high - low), 0, 1)
    return t * t * (3 - 2 * t)


def grid(width, height):
    """The centres of all pixels: x to the right, y down."""
    y, x = np.mgrid[0:height, 0:width]
    return x + 0.5, y + 0.5


def canvas(width, height):
    return np.zeros((height, width, 4))


def noise(width, height, cell, seed, octaves=5, gain=0.5, stretch=1.0):
    """Cloudy noise around 0.5; cell is the size of its largest lumps, stretch widens them."""
    random = np.random.RandomState(seed)
    total, weight, amount = np.zeros((height, width)), 0.0, 1.0
    for _ in range(octaves):
        columns = max(2, int(width / (cell * stretch)) + 3)
        rows = max(2, int(height / cell) + 3)
        lumps = Image.fromarray(random.rand(rows, columns).astype('float32'))
        total += amount * np.asarray(lumps.resize((width, height), Image.BICUBIC))
        weight += amount
        amount *= gain
        cell = max(cell / 2, 1)
    return total / weight


def ridge(width, cell, seed, octaves=7, gain=0.5):
    """A line of hills, 0 to 1 along x, with sharp crests."""
    line = noise(width, 8, cell, seed, octaves, gain)[4]
    return 1 - np.abs(2 * line - 1) * 1.8


def blur(mask, radius):
    image = Image.fromarray(np.uint8(np.clip(mask, 0, 1) * 255 + 0.5))
    return np.asarray(image.filter(ImageFilter.GaussianBlur(radius))) / 255


def cover(picture, tone, alpha):
    """Lays a colour (one for all or one a pixel) over the picture through a mask."""
    alpha = np.clip(alpha, 0, 1)[..., None]
    below = picture[..., 3:]
    out = alpha + below * (1 - alpha)
    shown = np.where(out > 0, out, 1)
    picture[..., :3] = (tone * alpha + picture[..., :3] * below * (1 - alpha)) / shown
    picture[..., 3:] = out


def shine(picture, tone, amount):
    """Adds light of a colour; what is transparent stays so."""
    picture[..., :3] = 1 - (1 - picture[..., :3]) * (1 - tone * np.clip(amount, 0, 1)[..., None])


def to_image(picture):
    return Image.fromarray(np.uint8(np.clip(picture, 0, 1) * 255 + 0.5), 'RGBA')
