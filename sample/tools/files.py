"""Where the game looks for its resources, and how it packs them."""
import struct
import zlib
from xml.sax.saxutils import quoteattr

LANGUAGE = 'worldlanguagefiles/commonfiles'


def folder(root, name):
    path = root / name
    path.mkdir(parents=True, exist_ok=True)
    return path


def write_text(root, name, lines):
    path = root / name
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_text('\n'.join(lines) + '\n', encoding='utf-8')


def write_packed(root, name, data):
    """Writes a packed file: the game finds it under the plain name and unpacks it."""
    path = root / (name + '.gazpk')
    path.parent.mkdir(parents=True, exist_ok=True)
    packed = zlib.compress(data, 9)
    path.write_bytes(struct.pack('<II', len(data), len(packed)) + packed)


def element(name, indent, is_open=False, **attributes):
    """One line of XML: an element, or only its beginning."""
    written = ''.join(f' {key}={quoteattr(str(value))}' for key, value in attributes.items())
    return '\t' * indent + f'<{name}{written}' + ('>' if is_open else '/>')
