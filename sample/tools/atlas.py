"""Packs the pictures of an image set into one texture and writes where each lies."""
import numpy as np

from files import LANGUAGE, folder, write_text
from paint import to_image

MARGIN = 2


def power_of_two(size):
    return 1 << max(3, (int(size) - 1).bit_length())


def widen(picture):
    """Repeats the outermost pixels around a picture, so that stretching never blends in a neighbour."""
    return np.pad(picture, ((MARGIN, MARGIN), (MARGIN, MARGIN), (0, 0)), mode='edge')


def pack(pictures, width):
    """Places the tallest first, in rows. Returns the places and the height used."""
    places, x, y, row = {}, 0, 0, 0
    for name in sorted(pictures, key=lambda name: (-pictures[name].shape[0], -pictures[name].shape[1], name)):
        height, wide = pictures[name].shape[:2]
        if not height or not wide:
            places[name] = (0, 0)
            continue
        if x + wide + 2 * MARGIN > width:
            x, y, row = 0, y + row, 0
        places[name] = (x + MARGIN, y + MARGIN)
        x += wide + 2 * MARGIN
        row = max(row, height + 2 * MARGIN)
    return places, y + row


def best_size(pictures):
    """The smallest texture that holds them all, wide rather than high."""
    widest = max(picture.shape[1] for picture in pictures.values()) + 2 * MARGIN
    sizes = []
    for width in (64, 128, 256, 512, 1024, 2048):
        if width >= widest:
            height = power_of_two(pack(pictures, width)[1])
            sizes.append((width * height, abs(width - height), width, height))
    return min(sizes)[2:]


def write_set(root, name, groups):
    """groups: group name to {image name: picture}; the very first image is what a missing one shows."""
    pictures = {(group, image): picture for group, images in groups.items() for image, picture in images.items()}
    width, height = best_size(pictures)
    places, _ = pack(pictures, width)
    sheet = np.zeros((height, width, 4))
    for key, picture in pictures.items():
        if picture.size:
            x, y = places[key]
            wide = widen(picture)
            sheet[y - MARGIN:y - MARGIN + wide.shape[0], x - MARGIN:x - MARGIN + wide.shape[1]] = wide
    place = f'{LANGUAGE}/imageset'
    to_image(sheet).save(folder(root, place) / f'{name}.png', optimize=True)
    lines = ['<?xml version="1.0" encoding="utf-8"?>', f'<ImageSet imagefile="{place}/{name}.png">']
    for group, images in groups.items():
        lines.append(f'\t<{group}>')
        for image, picture in images.items():
            x, y = places[group, image]
            lines.append(
                f'\t\t<Image name="{image}" xpos="{x}" ypos="{y}" width="{picture.shape[1]}" height="{picture.shape[0]}"/>'
            )
        lines.append(f'\t</{group}>')
    write_text(root, f'{place}/{name}.xml', lines + ['</ImageSet>'])
