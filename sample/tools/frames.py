"""Frames: pictures cut into nine pieces, whose corners keep their size while the rest stretches."""
import numpy as np

from paint import canvas, cover, grid, mix, smooth
from palette import (GOLD, GOLD_DEEP, GOLD_LIGHT, INK, INK_DEEP, INK_SOFT, JADE, JADE_DEEP, JADE_LIGHT, MIST,
                     MOON, SLATE, TONES)
from shapes import Pen, cast

STRETCH = 24  # length of the middle part of a painted frame


def rounded(x, y, width, height, radius, inset=0.0):
    """Distance to the edge of a rounded rectangle: negative inside."""
    half_w, half_h = width / 2 - inset, height / 2 - inset
    radius = min(max(radius - inset, 0.0), half_w, half_h)
    across = np.abs(x - width / 2) - half_w + radius
    down = np.abs(y - height / 2) - half_h + radius
    outside = np.hypot(np.maximum(across, 0), np.maximum(down, 0))
    return outside + np.minimum(np.maximum(across, down), 0) - radius


def inside(distance):
    return np.clip(0.5 - distance, 0, 1)


def line_at(distance, width):
    return np.clip(width / 2 + 0.5 - np.abs(distance), 0, 1)


def slope(y, height, corner):
    """0 at the top to 1 at the bottom, changing only where a frame stretches."""
    return np.clip((y - corner) / max(1.0, height - 2 * corner), 0, 1)


class Panel:
    """One frame being painted: a fill, lines along its edge, light and ornaments."""

    def __init__(self, corner, width=None, height=None):
        self.corner = corner
        self.width, self.height = width or 2 * corner + STRETCH, height or 2 * corner + STRETCH
        self.x, self.y = grid(self.width, self.height)
        self.picture = canvas(self.width, self.height)

    def edge(self, radius, inset=0.0):
        return rounded(self.x, self.y, self.width, self.height, radius, inset)

    def shadow(self, radius, size, strength=0.5):
        cover(self.picture, INK_DEEP * 0.5, smooth(size, -size * 0.4, self.edge(radius, size)) * strength)
        return self

    def fill(self, top, bottom, radius, inset=0.0, alpha=1.0, alpha_bottom=None, ends=None):
        t = slope(self.y, self.height, self.corner if ends is None else ends)
        end = alpha if alpha_bottom is None else alpha_bottom
        cover(self.picture, mix(top, bottom, t[..., None]), inside(self.edge(radius, inset)) * mix(alpha, end, t))
        return self

    def line(self, tone, radius, inset, width=1.0, alpha=1.0, tone_bottom=None):
        t = slope(self.y, self.height, self.corner)[..., None]
        cover(self.picture, mix(tone, tone if tone_bottom is None else tone_bottom, t),
              line_at(self.edge(radius, inset), width) * alpha)
        return self

    def glow(self, tone, radius, inset, size, strength):
        """Light that falls inwards from the edge."""
        distance = self.edge(radius, inset)
        cover(self.picture, tone, np.exp(np.minimum(distance, 0) / size) * inside(distance) * strength)
        return self

    def gloss(self, tone, radius, inset, strength, depth=None):
        """Light on the upper edge."""
        depth = depth or self.corner
        cover(self.picture, tone, smooth(inset + depth, inset, self.y) * inside(self.edge(radius, inset)) * strength)
        return self

    def corners(self, tone, draw, size=None):
        """The same ornament in all four corners, drawn for the upper left one."""
        size = size or self.corner
        ornament = canvas(size, size)
        pen = Pen(size, size)
        draw(pen)
        cast(ornament, pen.mask(), tone, outline=0.6)
        for rows, columns, turned in ((slice(0, size), slice(0, size), ornament), (slice(0, size), slice(
                -size, None), ornament[:, ::-1]), (slice(-size, None), slice(0, size), ornament[::-1]), (slice(
                    -size, None), slice(-size, None), ornament[::-1, ::-1])):
            part = self.picture[rows, columns]
            cover(part, turned[..., :3], turned[..., 3])
        return self


def pieces(picture, corner, prefix='Frame'):
    """Cuts a painted frame: piece name to picture."""
    first, last = slice(0, corner), slice(-corner, None)
    middle = slice(corner, -corner)
    cuts = {
        'Fill': (middle, middle),
        'Left': (middle, first),
        'Right': (middle, last),
        'Top': (first, middle),
        'Bottom': (last, middle),
        'TopLeft': (first, first),
        'TopRight': (first, last),
        'BottomLeft': (last, first),
        'BottomRight': (last, last)
    }
    return {prefix + name: picture[cut] for name, cut in cuts.items()}


def style(panel):
    """A frame style: the nine pieces of a painted panel."""
    return pieces(panel.picture, panel.corner)


def whole(picture, prefix):
    """A frame that is one picture: its corners have no size, so the fill covers everything."""
    nothing = canvas(0, 0)
    names = ('Left', 'Right', 'Top', 'Bottom', 'TopLeft', 'TopRight', 'BottomLeft', 'BottomRight')
    return {prefix + 'Fill': picture, **{prefix + name: nothing for name in names}}


def fret(pen):
    """An angular scroll that turns into itself, as on old bronze."""
    pen.line(0.12, (0.72, -0.74), (-0.74, -0.74), (-0.74, 0.72))
    pen.line(0.10, (0.30, -0.34), (-0.34, -0.34), (-0.34, 0.30))
    pen.line(0.10, (0.30, -0.34), (0.30, -0.02), (-0.02, -0.02))


def petal(pen):
    pen.blob((-0.8, -0.8), (0.1, -0.74), (-0.3, -0.3), (-0.74, 0.1))


def window_rim(panel):
    """Gold threads with frets in the corners."""
    return panel.line(GOLD_DEEP * 0.6, 9, 5, 3).line(GOLD_LIGHT, 9, 5, 1.4, 1, GOLD).line(
        GOLD, 5, 10, 1, 0.42, GOLD_DEEP).corners('gold', fret, 34)


def window():
    return window_rim(
        Panel(44).shadow(10, 5, 0.6).fill(INK_SOFT * 0.92, INK_DEEP, 9, 5, 0.97).glow(SLATE, 9, 5, 9, 0.22))


def dialog():
    return (Panel(30).shadow(8, 4, 0.55).fill(INK_SOFT, INK * 0.9, 8, 4, 0.96).glow(JADE, 8, 4, 10, 0.13).line(
        INK_DEEP, 8, 4, 3.4).line(GOLD_LIGHT, 8, 4, 1.4, 0.95, GOLD_DEEP).corners('dim_gold', petal, 26))


def inner(top=INK_DEEP, bottom=INK, line=SLATE, alpha=0.62, radius=6):
    return (Panel(12).fill(top, bottom, radius, 1, alpha).glow(INK_DEEP, radius, 1, 4, 0.45).line(
        line, radius, 1, 1, 0.75, line * 0.7))


def border(line=SLATE, width=5, alpha=0.62):
    """Only the rim of a sunken panel: a group box fills the rest itself."""
    panel = Panel(8).fill(INK_DEEP, INK_DEEP, 5, 1, alpha).line(line, 5, 1, 1, 0.75, line * 0.7)
    panel.picture[width:-width, width:-width] = 0
    return panel


def card(top, bottom, line, alpha=0.9, radius=7, line_alpha=0.9):
    return (Panel(14).fill(top, bottom, radius, 2, alpha).gloss(MOON, radius, 2, 0.10, 10).line(
        INK_DEEP, radius, 1.5, 2.4, 0.7).line(line, radius, 2, 1.2, line_alpha, line * 0.72))


def selection(tone, tone_bottom=None, fill=0.10):
    return (Panel(16).glow(tone, 9, 3, 6, 0.55).fill(tone, tone, 9, 3, fill).line(tone, 9, 3, 2.2, 1, tone_bottom).line(
        MOON, 9, 3, 0.8, 0.9))


def pill(top, bottom, line, alpha=0.8, corner=15):
    return (Panel(corner, height=2 * corner + 2).fill(top, bottom, corner, 1, alpha).gloss(
        MOON, corner, 2, 0.08, 9).line(line, corner, 1, 1.1, 0.85))


def band():
    """A strip across the whole screen: gold threads above and below, no sides."""
    panel = Panel(12)
    t = slope(panel.y, panel.height, 0)
    cover(panel.picture, mix(INK, INK_DEEP, t[..., None]), np.full(t.shape, 0.88))
    for y, alpha in ((1.5, 0.95), (5.5, 0.35)):
        for edge in (y, panel.height - y):
            cover(panel.picture, GOLD, np.clip(1.1 - np.abs(panel.y - edge), 0, 1) * alpha)
    return panel


def backdrop():
    panel = Panel(64, 192, 192)
    cover(panel.picture, INK_DEEP * 0.8, np.full(panel.x.shape, 0.86))
    cover(panel.picture, INK_DEEP * 0.3, smooth(-64, 0, panel.edge(1)) * 0.6)
    return panel


def bubble(tone, tone_bottom, line):
    return Panel(16).shadow(14, 2, 0.4).fill(tone, tone_bottom, 13, 2, 0.97).gloss(MOON, 13, 2, 0.3, 8).line(
        line, 13, 2, 1.2)


def button(material, pushed=False, flat=False):
    """The face of a button: rounded, lit from above, in a thin gold rim."""
    dark, plain, light = TONES[material]
    top, bottom = (mix(plain, light, 0.16), mix(plain, dark, 0.62)) if not pushed else (mix(plain, dark, 0.75),
                                                                                        mix(plain, dark, 0.25))
    rim = MIST if flat else GOLD_LIGHT
    panel = Panel(16, height=52).shadow(10, 3, 0.5).fill(top, bottom, 9, 3)
    if not pushed:
        panel.gloss(light, 9, 4, 0.50, 13)
    panel.glow(dark, 9, 3, 3, 0.6)
    return panel.line(INK_DEEP, 9, 3, 3.2, 0.9).line(rim, 9, 3, 1.5, 1, GOLD_DEEP if not flat else SLATE)


def button_states(normal, hover, push, disabled='night'):
    states = {
        'Normal': button(normal),
        'Hover': button(hover),
        'Push': button(push, True),
        'Disable': button(disabled, flat=True)
    }
    return {name: piece for state, panel in states.items() for name, piece in pieces(panel.picture, 16, state).items()}


def tab(material, chosen):
    dark, plain, light = TONES[material]
    panel = Panel(16, height=52).fill(
        mix(plain, light, 0.1) if chosen else mix(dark, plain, 0.25), dark, 8, 2, 0.97 if chosen else 0.8)
    if chosen:
        panel.gloss(light, 8, 3, 0.4, 12)
    return panel.line(INK_DEEP, 8, 2, 3, 0.8).line(GOLD_LIGHT if chosen else SLATE, 8, 2, 1.3, 1,
                                                   GOLD if chosen else SLATE * 0.7)


def tab_states():
    states = {
        'Normal': tab('night', False),
        'Hover': tab('steel', False),
        'Push': tab('mid_jade', True),
        'Disable': tab('ink', False)
    }
    states['Disable'].picture[..., 3] *= 0.45
    return {name: piece for state, panel in states.items() for name, piece in pieces(panel.picture, 16, state).items()}


def rail(corner, along, radius):
    """The groove and the knob of a scroll bar or a slider."""

    def groove(alpha):
        return Panel(corner, 2 * corner + along[0], 2 * corner + along[1]).fill(INK_DEEP * 0.8, INK_DEEP, radius, 0.5,
                                                                                alpha).line(
                                                                                    SLATE, radius, 0.5, 1, alpha * 0.7)

    def knob(top, bottom, rim):
        ends = 0 if along[0] > along[1] else corner  # a lying one keeps its height: its light may change all over
        return (Panel(corner, 2 * corner + along[0], 2 * corner + along[1]).fill(
            top, bottom, radius, 0.5, ends=ends).gloss(MOON, radius, 1, 0.2, corner).line(rim, radius, 0.5, 1))

    parts = {
        'Frame': groove(0.8),
        'FrameDisable': groove(0.4),
        'Tick': knob(GOLD_LIGHT * 0.95, GOLD, GOLD_DEEP),
        'TickPush': knob(JADE_LIGHT, JADE, JADE_DEEP),
        'TickDisable': knob(SLATE, SLATE * 0.7, INK)
    }
    return {
        name: piece
        for prefix, panel in parts.items() for name, piece in pieces(panel.picture, corner, prefix).items()
    }


def field(alpha=0.9, line=GOLD_DEEP):
    """The sunken box that text is written in."""
    return (Panel(8).fill(INK_DEEP * 0.7, INK, 5, 0.5, alpha).glow(INK_DEEP * 0.5, 5, 0.5, 4, 0.6).line(
        line * 1.25, 5, 0.5, 1.1, 0.9, line))


def field_pieces():
    return {**pieces(field().picture, 8), **pieces(field(0.5, SLATE * 0.6).picture, 8, 'FrameDisable')}


def bar(tone, alpha=0.34):
    """A plain strip of colour, for chosen rows and marked text."""
    panel = Panel(4)
    cover(panel.picture, tone, np.full(panel.x.shape, alpha))
    return panel.picture[4:12, 4:12]
