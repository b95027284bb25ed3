"""Outlines drawn as masks: a pen on a square from -1 to 1, y down, and ways to make it solid."""
import math

import numpy as np
from PIL import Image, ImageChops, ImageDraw, ImageFont

from paint import blur, canvas, cover, mix, smooth
from palette import INK_DEEP, TONES

SERIF = ('/usr/share/fonts/opentype/noto/NotoSerifCJK-Bold.ttc', 2)
SANS = ('/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc', 2)
OVERSAMPLE = 4


class Pen:
    """Draws one mask of a picture. (0, 0) is the middle and the shorter side reaches from -1 to 1."""

    def __init__(self, width, height, margin=0.0):
        self.size = width, height
        self.big = width * OVERSAMPLE, height * OVERSAMPLE
        self.scale = min(self.big) / 2 * (1 - margin)
        self.image = Image.new('L', self.big)
        self.draw = ImageDraw.Draw(self.image)

    def at(self, x, y):
        return self.big[0] / 2 + x * self.scale, self.big[1] / 2 + y * self.scale

    def poly(self, *points, ink=255):
        self.draw.polygon([self.at(*point) for point in points], fill=ink)

    def disc(self, x, y, radius, ink=255, squeeze=1.0):
        cx, cy = self.at(x, y)
        across, down = radius * self.scale, radius * squeeze * self.scale
        self.draw.ellipse((cx - across, cy - down, cx + across, cy + down), fill=ink)

    def ring(self, x, y, radius, width, squeeze=1.0):
        hole = Pen(*self.size)
        hole.scale = self.scale
        hole.disc(x, y, radius, squeeze=squeeze)
        hole.disc(x, y, radius - width, 0, squeeze)
        self.add(hole)

    def line(self, width, *points, ink=255):
        """A stroke with round joints and ends."""
        thick = width * self.scale
        spots = [self.at(*point) for point in points]
        self.draw.line(spots, fill=ink, width=max(1, round(thick)))
        for x, y in spots:
            self.draw.ellipse((x - thick / 2, y - thick / 2, x + thick / 2, y + thick / 2), fill=ink)

    def curve(self, width, *points, ink=255):
        self.line(width, *bend(points), ink=ink)

    def blob(self, *points, ink=255):
        """A closed shape with soft corners through the points."""
        self.poly(*bend(points, closed=True), ink=ink)

    def box(self, left, top, right, bottom, radius=0.0, ink=255):
        (x0, y0), (x1, y1) = self.at(left, top), self.at(right, bottom)
        self.draw.rounded_rectangle((x0, y0, x1, y1), radius * self.scale, fill=ink)

    def star(self, x, y, radius, inner, points=5, turn=0.0, ink=255):
        corners = []
        for step in range(points * 2):
            angle = math.radians(turn) + math.pi * step / points
            reach = inner if step % 2 else radius
            corners.append((x + reach * math.sin(angle), y - reach * math.cos(angle)))
        self.poly(*corners, ink=ink)

    def text(self, letters, x=0.0, y=0.0, height=1.6, face=SERIF, ink=255):
        """Letters centred on a point by what is seen of them."""
        font = ImageFont.truetype(face[0], max(4, round(height * self.scale)), index=face[1])
        left, top, right, bottom = font.getbbox(letters)
        cx, cy = self.at(x, y)
        self.draw.text((cx - (left + right) / 2, cy - (top + bottom) / 2), letters, font=font, fill=ink)

    def turn(self, degrees):
        self.image = self.image.rotate(-degrees, Image.BICUBIC)
        self.draw = ImageDraw.Draw(self.image)

    def mirror(self):
        """Adds the mirror picture of what stands there."""
        self.image = ImageChops.lighter(self.image, self.image.transpose(Image.FLIP_LEFT_RIGHT))
        self.draw = ImageDraw.Draw(self.image)

    def add(self, other):
        self.image = ImageChops.lighter(self.image, other.image)
        self.draw = ImageDraw.Draw(self.image)

    def mask(self):
        return np.asarray(self.image.resize(self.size, Image.LANCZOS)) / 255


def bend(points, closed=False, steps=10):
    """A smooth path through the points."""
    path, count = [], len(points)
    for i in range(count if closed else count - 1):
        if closed:
            a, b, c, d = (points[(i + k) % count] for k in (-1, 0, 1, 2))
        else:
            a, b, c, d = (points[min(max(i + k, 0), count - 1)] for k in (-1, 0, 1, 2))
        for step in range(steps):
            t = step / steps
            path.append(
                tuple(0.5 * (2 * q + (r - p) * t + (2 * p - 5 * q + 4 * r - s) * t * t + (3 * q - p - 3 * r + s) * t**3)
                      for p, q, r, s in zip(a, b, c, d)))
    return path if closed else path + [points[-1]]


def cast(picture, mask, tone, depth=1.0, outline=1.0):
    """Lays a solid thing over the picture: rounded edges lit from the upper left, a dark rim, a soft shadow."""
    height, width = mask.shape
    size = min(height, width)
    if outline:
        drop, aside = max(1, size // 36), size // 60
        shadow = np.pad(blur(mask, size / 26 + 0.6), ((drop, 0), (aside, 0)))[:height, :width]
        cover(picture, INK_DEEP * 0.6, shadow * 0.55 * outline)
        cover(picture, INK_DEEP, smooth(0.08, 0.42, blur(mask, 0.55 + size / 150)) * 0.92 * outline)
    relief = 0.6 * blur(mask, max(0.7, size / 40)) + 0.4 * blur(mask, max(1.0, size / 14))
    down, right = np.gradient(relief)
    light = (down * 0.85 + right * 0.5) * size / 9 * depth
    rows = np.nonzero(mask.max(axis=1) > 0.1)[0]
    top, bottom = (rows[0], rows[-1] + 1) if len(rows) else (0, height)
    fall = np.clip((np.arange(height)[:, None] + 0.5 - top) / max(1, bottom - top), 0, 1)
    level = np.clip(0.62 - 0.34 * fall + light, 0, 1)[..., None]
    dark, plain, bright = TONES[tone] if isinstance(tone, str) else tone
    cover(picture, np.where(level < 0.5, mix(dark, plain, level * 2), mix(plain, bright, level * 2 - 1)), mask)


def emblem(width, height, layers, margin=0.1):
    """A picture of several things: (material, function that draws with a pen) each; "flat gold" is gold paint."""
    picture = canvas(width, height)
    for tone, draw in layers:
        pen = Pen(width, height, margin)
        draw(pen)
        if isinstance(tone, str) and tone.startswith('flat '):
            cover(picture, TONES[tone[5:]][1], pen.mask())
        else:
            cast(picture, pen.mask(), tone)
    return picture
