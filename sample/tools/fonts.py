"""The fonts: glyph pictures in one tall 1024 pixel wide sheet of alpha, and where each lies."""
from PIL import Image, ImageFont

from files import LANGUAGE, write_packed

SANS = ('/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc', 2)
SERIF_BOLD = ('/usr/share/fonts/opentype/noto/NotoSerifCJK-Bold.ttc', 2)

# In the order of their ids: file, typeface, line height, size of the letters, whether rare
# characters are in it too, weight (below 1 is bolder).
FONTS = [
    ('text24', SANS, 24, 24, True, 0.78),
    ('heading30', SERIF_BOLD, 30, 28, False, 0.95),
    ('text18', SANS, 18, 18, False, 0.74),
]
SHEET_WIDTH = 1024
START_UP = 'patcherresource'  # has a font of its own, with the letters of its texts
EXTRA = '＃＜·—…“”‘’《》〈〉「」『』【】〔〕、。，；：？！（）％＋－×÷±°～￥←→↑↓○●◎☆★◇◆□■△▲▽▼ⅠⅡⅢⅣⅤⅥⅦⅧⅨⅩ①②③④⑤⑥⑦⑧⑨⑩'
TEXT_FILES = ('.txt', '.xml', '.csv', '.lua', '.json')


def gb2312(rows):
    """The characters of some rows of GB 2312: 16 to 55 the common ones, up to 87 the rare ones."""
    codes = (bytes((0xA0 + row, 0xA0 + cell)) for row in rows for cell in range(1, 95))
    return {code.decode('gb2312', 'ignore') for code in codes} - {''}


def characters_used(root):
    """Every character that a text of the sample world holds."""
    used = set()
    for path in sorted(root.rglob('*')):
        if path.suffix in TEXT_FILES and 'tools' not in path.parts:
            used |= set(path.read_text(encoding='utf-8', errors='ignore'))
    return {letter for letter in used if 0x20 <= ord(letter) < 0x10000}


def characters(root, with_rare):
    ascii_letters = {chr(code) for code in range(0x20, 0x7F)}
    return sorted(ascii_letters | set(EXTRA) | gb2312(range(16, 88 if with_rare else 56)) | characters_used(root))


class Sheet:
    """Glyph pictures laid in rows, left to right."""

    def __init__(self):
        self.rows, self.x, self.y, self.height = [], 0, 0, 0

    def add(self, picture):
        if self.x + picture.width > SHEET_WIDTH:
            self.x, self.y, self.height = 0, self.y + self.height, 0
        place = (self.x, self.y)
        self.rows.append((place, picture))
        self.x += picture.width
        self.height = max(self.height, picture.height)
        return place

    def image(self):
        sheet = Image.new('L', (SHEET_WIDTH, self.y + self.height))
        for place, picture in self.rows:
            sheet.paste(picture, place)
        return sheet


def make_font(root, name, face, line, size, letters, weight, place):
    font = ImageFont.truetype(face[0], size, index=face[1], layout_engine=ImageFont.Layout.BASIC)
    darker = [round(255 * (level / 255)**weight) for level in range(256)]
    sheet, glyphs = Sheet(), []
    for letter in letters:
        left, top, right, bottom = font.getbbox(letter, anchor='ls')
        x = y = 0
        if right > left and bottom > top:
            picture = Image.new('L', (right - left, bottom - top))
            glyph, _ = font.getmask2(letter, 'L', anchor='ls')
            picture.im.paste(glyph, (0, 0) + glyph.size)
            x, y = sheet.add(picture.point(darker))
        glyphs.append(f'<g ucs2code="{ord(letter)}" left="{left}" top="{-top}" w="{right - left}" h="{bottom - top}"'
                      f' x="{x}" y="{y}" advancew="{round(font.getlength(letter))}"/>')
    data = f'{place}/{name}.raw'
    head = f'<Font fontSize="{line}" ascender="{round(line * 0.14)}" kerningW="0" kerningH="{line // 4}" fontdata="{data}">'
    write_packed(root, f'{place}/{name}.xml', '\n'.join([head, *glyphs, '</Font>']).encode())
    write_packed(root, data, sheet.image().tobytes())


def make(root):
    for name, face, line, size, with_rare, weight in FONTS:
        make_font(root, name, face, line, size, characters(root, with_rare), weight, f'{LANGUAGE}/font')
    letters = {chr(code) for code in range(0x20, 0x7F)} | set(EXTRA) | characters_used(root / START_UP)
    make_font(root, 'fontlist', SANS, 24, 24, sorted(letters), 0.78, START_UP)
