"""Contact sheets of all image sets, with the number of every icon and the name of every style: build/catalogue."""
import xml.etree.ElementTree as ElementTree

from PIL import Image, ImageDraw, ImageFont

from files import LANGUAGE, folder
from imagesets import SETS

WIDTH, TALLEST = 1400, 96
GROUND, INK, HEAD = (30, 46, 62, 255), (255, 220, 120), (120, 255, 200)
LETTERS = '/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc'


def crop(sheet, image):
    x, y, width, height = (int(image.get(key)) for key in ('xpos', 'ypos', 'width', 'height'))
    return sheet.crop((x, y, x + width, y + height)) if width and height else None


def framed(sheet, group, width=150, height=70):
    """A small panel put together from the pieces of a frame style, or None when the group is none."""
    pieces = {image.get('name'): crop(sheet, image) for image in group}
    prefix = 'Frame' if 'FrameTopLeft' in pieces else 'Normal'
    if prefix + 'TopLeft' not in pieces:
        return pieces.get('Normal')
    corner = pieces[prefix + 'TopLeft']
    w, h = corner.size if corner else (0, 0)
    width, height = max(width, 2 * w + 2), max(height, 2 * h + 2)
    if not corner:
        return pieces[prefix + 'Fill']
    panel = Image.new('RGBA', (width, height))
    for column, (x, wide) in enumerate(((0, w), (w, width - 2 * w), (width - w, w))):
        for row, (y, high) in enumerate(((0, h), (h, height - 2 * h), (height - h, h))):
            name = ('Top', '', 'Bottom')[row] + ('Left', '', 'Right')[column] or 'Fill'
            panel.paste(pieces[prefix + name].resize((wide, high), Image.BILINEAR), (x, y))
    return panel


def contact_sheet(root, name):
    tree = ElementTree.parse(root / f'{LANGUAGE}/imageset/{name}.xml').getroot()
    atlas = Image.open(root / tree.get('imagefile')).convert('RGBA')
    shown = [(group.tag, framed(atlas, group)) for group in tree if group.tag != 'Icon']
    shown += [(str(int(image.get('name'))), crop(atlas, image)) for group in tree.findall('Icon') for image in group]
    sheet = Image.new('RGBA', (WIDTH, 4000), GROUND)
    pen, font = ImageDraw.Draw(sheet), ImageFont.truetype(LETTERS, 12, index=2)
    x, y, row = 6, 4, 0
    for label, picture in shown:
        if picture is None:
            continue
        size = picture.size
        if size[1] > TALLEST:
            picture = picture.resize((max(1, size[0] * TALLEST // size[1]), TALLEST), Image.LANCZOS)
        text = f'{label} {size[0]}×{size[1]}'
        wide = max(picture.width, round(font.getlength(text))) + 10
        if x + wide > WIDTH:
            x, y, row = 6, y + row + 8, 0
        pen.text((x, y), text, font=font, fill=INK)
        sheet.alpha_composite(picture, (x, y + 17))
        x, row = x + wide, max(row, picture.height + 17)
    return sheet.crop((0, 0, WIDTH, y + row + 8))


def make(root):
    place = folder(root.parent, 'build/catalogue')
    for number, name in SETS.items():
        contact_sheet(root, name).save(place / f'{number:03d}_{name}.png')
