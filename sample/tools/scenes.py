"""The maps of the scenes: their layers, cut into flat models, and where one can walk."""
import pathlib
import xml.etree.ElementTree as ElementTree
from dataclasses import dataclass

import numpy as np
from PIL import Image

import scenery as S
from files import element, folder, write_packed, write_text
from modelfile import ALPHA, OPAQUE, Element, Material, Mesh, Model, write_model
from paint import colour, mix, smooth, to_image
from palette import GOLD, INK_DEEP, JADE, JADE_DEEP, MIST, MOON
from sculpt import step_to_texcoord

DATA = pathlib.Path(__file__).resolve().parent.parent / 'data'
TILE = 10           # units across a model
MARGIN = 0.2        # painted beyond a layer's ends
EDGE = -0.9         # where the ground ends and the houses begin
WALKED = (-3.8, -1.15)
POND = (13, -2.3, 2.2, 0.6)
SHOPS = [(2.6, 1.6, '灯铺', False), (9.2, 1.9, '望月楼', True), (17.6, 1.5, '药庐', False), (21.9, 1.6, '听雨茶社', True)]


def paint_sky(sheet):
    S.sky(sheet, 5.6)


def paint_market(sheet):
    for x, high, seed, leaves in ((5.7, 2.7, 1, JADE * 0.62), (12.6, 3.2, 2, colour('#b8688a')), (14.9, 2.5, 3, JADE * 0.62),
                                  (24.6, 2.9, 4, colour('#b8688a')), (-0.1, 3, 5, JADE * 0.62)):
        S.tree(sheet, x, EDGE, high, seed, leaves)
    S.garden_wall(sheet, -1, 25.4, EDGE)
    S.garden_wall(sheet, 29.2, 31, EDGE)
    for left, right in ((4.6, 7), (11.5, 15.8)):
        S.garland(sheet, left, right, 1.1, round((right - left) * 1.8))
    for x, half, name, is_tall in SHOPS:
        S.house(sheet, x, half, EDGE, name, is_tall)
    S.gate(sheet, 27.3, EDGE, '落梅渡')


def paint_street(sheet):
    S.paving(sheet, EDGE, S.STONE, 0.95, 0.27, 3)
    for x, half, *_ in SHOPS:
        sheet.light(x, EDGE - 0.25, half * 1.1, 0.55, 0.30)
        sheet.light(x, EDGE - 0.2, 0.45, 0.7, 0.2)
    sheet.light(27.3, EDGE - 0.3, 1.3, 0.5, 0.22)
    S.pond(sheet, *POND)


def paint_river(sheet):
    ripples = S.water(sheet, smooth(0.12, 0.08, sheet.y), 17)
    sheet.cover(MIST, np.exp(-((sheet.y - 0.1) / 0.16) ** 2) * (0.25 + 0.1 * ripples))
    for x, y, size in ((8.6, -0.5, 0.95), (12.4, -0.08, 0.45), (15, -0.3, 0.65)):
        S.boat(sheet, x, y, size)
    S.tree(sheet, 5.6, EDGE, 3, 6, colour('#b8688a'))
    S.railing(sheet, 4.4, 21, EDGE)
    S.railing(sheet, -1, 0.6, EDGE)
    S.gate(sheet, 2.5, EDGE, '灯市')
    S.house(sheet, 18.2, 1.3, EDGE, '候船亭')


def paint_jetty(sheet):
    S.paving(sheet, EDGE, colour('#5c4c44'), 2.6, 0.17, 9)
    for x in (2.5, 18.2):
        sheet.light(x, EDGE - 0.3, 1.5, 0.55, 0.26)
    # Whoever works at the mine reads there what he finds, and mishaps in dark red.
    sheet.light(16.4, -1.8, 2.6, 0.95, 0.42, MOON)


def paint_grove(sheet):
    """Its end fits its beginning."""
    random = np.random.RandomState(12)
    for count, tone in ((13, mix(JADE_DEEP, MIST, 0.16)), (8, JADE_DEEP * 0.62)):
        for x, seed in zip((np.arange(count) + random.rand(count)) * TILE / count, random.randint(999, size=count)):
            for shift in (-TILE, 0, TILE):
                S.bamboo(sheet, x + shift, EDGE, seed, tone)
        sheet.cover(mix(MIST, JADE_DEEP, 0.6), smooth(0.4, EDGE, sheet.y) * 0.4)
    blades = [[(x + shift - 0.04, EDGE - 0.1), (x + shift + lean, EDGE + high), (x + shift + 0.04, EDGE - 0.1)]
              for x, lean, high in random.uniform((0, -0.14, 0.05), (TILE, 0.14, 0.42), (420, 3))
              for shift in (-TILE, 0, TILE)]
    sheet.cover(mix(JADE_DEEP, INK_DEEP, 0.25), sheet.polygon(*blades))


def paint_trail(sheet):
    """Its end fits its beginning."""
    longer = S.Sheet(sheet.left, sheet.right + 2, sheet.low, sheet.high)
    S.trail(longer, EDGE)
    tile, extra = TILE * S.DOTS, 2 * S.DOTS
    fade = np.linspace(0, 1, extra)[None, :, None]
    longer.picture[:, :extra] = mix(longer.picture[:, tile:tile + extra], longer.picture[:, :extra], fade)
    sheet.picture[:] = longer.picture[:, np.arange(sheet.width) % tile]


def paint_board(sheet):
    """The trail, with slabs where the roads of a treasure hunt lead."""
    paint_trail(sheet)
    board = ElementTree.parse(DATA / 'roadmap.xml').getroot().find("sceneid[@id='960']")
    left, low, high = (float(board.get(key)) for key in ('offsetx', 'offsety', 'cellsize'))
    slant, gap = 3 ** -0.5, 0.05
    roads = [[int(cell) for cell in road.get('cells').split(',')] for road in board]

    def slab(cell, inset):
        column, row = divmod(cell, 5)
        x, y = left + (2 * column + row) * slant, low + row * high
        near, far = (x + slant * part for part in (inset / high, 1 - inset / high))
        return [(near + inset, y + inset), (near + 2 * slant - inset, y + inset),
                (far + 2 * slant - inset, y + high - inset), (far + inset, y + high - inset)]

    for cells, tone in ((set(roads[1]) - set(roads[0]), JADE_DEEP * 1.5), (set(roads[0]), S.STONE * 1.25), ({roads[0][-1]}, GOLD * 0.8)):
        sheet.cover(INK_DEEP, sheet.polygon(*(slab(cell, gap / 2) for cell in cells)) * 0.7)
        light = (0.75 + 0.4 * sheet.noise(0.3, 51, 2))[..., None]
        sheet.cover(tone * light, sheet.polygon(*(slab(cell, gap) for cell in cells)) * 0.92)


@dataclass
class Layer:
    name: str
    paint: object
    first: int          # the number of its first model
    tiles: int
    low: float
    high: float
    z: float
    speed: float = 1    # above 1 it falls behind: the nearer to 1, the more
    left: float = 0
    is_opaque: bool = False


SKY = Layer('sky', paint_sky, 5000, 2, -1, 4.25, 60, 1.02, -2, True)
HILLS = Layer('hills', S.hills, 5010, 3, -1, 2, 50, 1.3, -2)
MARKET, STREET = Layer('market', paint_market, 5020, 3, -1, 4, 10), Layer('street', paint_street, 5030, 3, -4.25, -0.875, 20, is_opaque=True)
RIVER, JETTY = Layer('river', paint_river, 5040, 2, -1, 4, 10), Layer('jetty', paint_jetty, 5050, 2, -4.25, -0.875, 8, is_opaque=True)
GROVE, TRAIL = Layer('grove', paint_grove, 5060, 1, -1, 4, 10), Layer('trail', paint_trail, 5070, 1, -4.25, -0.875, 20, is_opaque=True)
BOARD = Layer('board', paint_board, 5080, 2, -4.25, -0.875, 20, is_opaque=True)
LAYERS = [SKY, HILLS, MARKET, STREET, RIVER, JETTY, GROVE, TRAIL, BOARD]

# File, length, what stands at the road and the road itself, and the ponds in it.
MAPS = [('market', 30, MARKET, STREET, [POND]), ('ferry', 20, RIVER, JETTY, []), ('wilds', 60, GROVE, TRAIL, []),
        ('hunt', 20, GROVE, BOARD, [])]

# Numbers, titles and files, for the list of models.
LISTED = [(layer.first + tile, layer.name, f'scenes/{layer.name}{tile}.model')
          for layer in LAYERS for tile in range(layer.tiles)]

FIRST, LAST = step_to_texcoord((0, 126))  # where the corners of a model lie on its texture


def cut(sheet, left, layer):
    """The texture of the tile that begins there; it reaches a little beyond the tile."""
    def span(start, length):
        return start - length * FIRST / (LAST - FIRST), start + length * (1 - FIRST) / (LAST - FIRST)
    x0, x1 = span((left - sheet.left) * S.DOTS, TILE * S.DOTS)
    y0, y1 = span((sheet.high - layer.high) * S.DOTS, (layer.high - layer.low) * S.DOTS)
    return to_image(sheet.picture).resize((1024, 512), Image.LANCZOS, (x0, y0, x1, y1))


def tile_model(layer, texture):
    positions = np.array([(0, layer.high, 0), (TILE, layer.high, 0), (TILE, layer.low, 0), (0, layer.low, 0)])
    texcoords = np.array([(FIRST, FIRST), (LAST, FIRST), (LAST, LAST), (FIRST, LAST)])
    faces = np.array([(0, 1, 2), (0, 2, 3)])
    return Model(
        materials=[Material('paint', 'paint', OPAQUE if layer.is_opaque else ALPHA, two_sided=True)],
        meshes=[Mesh('card', positions, np.tile((0, 0, -1.0), (4, 1)), np.zeros(4, int), texcoords, faces, faces)],
        groups={'card': [Element('card', 'paint')]},
        textures={'paint': texture},
        boxes=[((0, layer.low, -0.1), (TILE, layer.high, 0.1))] * 2)


def painted(layer):
    sheet = S.Sheet(layer.left - MARGIN, layer.left + layer.tiles * TILE + MARGIN, layer.low - MARGIN, layer.high + MARGIN)
    layer.paint(sheet)
    return sheet


def write_layer(root, layer, sheet):
    for tile in range(layer.tiles):
        image = cut(sheet, layer.left + tile * TILE, layer)
        file = f'{layer.name}{tile}' + ('.jpg' if layer.is_opaque else '.png')
        image = image.convert('RGB') if layer.is_opaque else image
        image.save(folder(root, 'texture/scenes') / file, quality=88, optimize=True)
        write_model(root, f'scenes/{layer.name}{tile}.model', tile_model(layer, f'scenes/{file}'))


def layer_lines(layer, tiles, deeper=0):
    """A layer that has too few begins again."""
    return [element('Layer', 2, True, speed=layer.speed, z=layer.z + deeper),
            *(element('model', 3, modelID=layer.first + tile % layer.tiles, xoffset=layer.left + tile * TILE, yoffset=-deeper)
              for tile in range(tiles)),
            '\t\t</Layer>']


def write_map(root, name, lines):
    write_text(root, f'maps/{name}.xml', ['<Map>', '\t<Layers>', *lines, '\t</Layers>', '</Map>'])


def write_show(root):
    """The wilds for a page that looks down on them: behind the sky hangs more of it, and covers what lies below."""
    layers = [(SKY, 2, 2), (SKY, 2, 0), (HILLS, 3, 0), (GROVE, 6, 0), (TRAIL, 6, 0)]
    write_map(root, 'show', [line for layer, tiles, deeper in layers for line in layer_lines(layer, tiles, deeper)])
    write_packed(root, 'maps/show.xml.block', blocks(60, []))


def blocks(length, ponds):
    """A byte for each eighth of a unit, column by column: 9 where nobody walks."""
    x, y = np.meshgrid((np.arange(1600) + 0.5) / 8, (np.arange(64) + 0.5) / 8 - 4, indexing='ij')
    blocked = (x > length) | (y < WALKED[0]) | (y > WALKED[1])
    for middle, level, wide, high in ponds:
        blocked |= np.hypot((x - middle) / (wide + 0.3), (y - level) / (high + 0.12)) < 1
    return np.uint8(blocked * 9).tobytes()


def write_view(root, name, layers, sheets, left=4.2):
    """What the loading page shows of a scene."""
    view = S.Sheet(left, left + 11.25, -3.4, 3.1)
    image = to_image(view.picture)
    for layer in sorted(layers, key=lambda layer: -layer.z):
        sheet = sheets[layer.name]
        x, y = (view.left - sheet.left) * S.DOTS * (layer.speed == 1), (sheet.high - view.high) * S.DOTS
        image.alpha_composite(to_image(sheet.picture).crop((x, y, x + view.width, y + view.height)))
    image.convert('RGB').resize((568, 328), Image.LANCZOS).save(root / f'interfacetexture/{name}.jpg', quality=88)


def make(root):
    sheets = {layer.name: painted(layer) for layer in LAYERS}
    for layer in LAYERS:
        write_layer(root, layer, sheets[layer.name])
    for name, length, side, road, ponds in MAPS:
        lines = [line for layer in (SKY, HILLS) for line in layer_lines(layer, layer.tiles)]
        lines += [line for layer in (side, road) for line in layer_lines(layer, length // TILE)]
        write_map(root, name, lines)
        write_packed(root, f'maps/{name}.xml.block', blocks(length, ponds))
        if side.tiles > 1:
            write_view(root, name, (SKY, HILLS, side, road), sheets)
    write_show(root)
