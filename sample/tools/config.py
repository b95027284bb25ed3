"""The engine's configuration: design size, fonts, sequence animations and image sets."""
import animations
from files import element, write_text
from fonts import FONTS
from imagesets import SETS

DESIGN_SIZES = [(1136, 640)]
PURGE_UI_MS, PURGE_MODEL_MS = 10000, 60000


def make(root):
    lines = ['<?xml version="1.0" encoding="utf-8"?>',
             element('Engine', 0, {'purgeui_timeElapse': PURGE_UI_MS, 'purgemodel_timeElapse': PURGE_MODEL_MS}, '>'),
             '\t<UI>', '\t\t<DesignResolutionSize>']
    lines += [element('Size', 3, {'w': w, 'h': h}) for w, h in DESIGN_SIZES]
    lines += ['\t\t</DesignResolutionSize>', '\t\t<FontSet>']
    lines += [element('Font', 3, {'ID': number, 'file': font[0] + '.xml'}) for number, font in enumerate(FONTS)]
    lines += ['\t\t</FontSet>', element('seqAnim', 2, {'file': animations.FILE}), '\t\t<ImageSetAll>']
    lines += [element('ImageSet', 3, {'ID': number, 'file': name + '.xml'}) for number, (name, *_) in sorted(SETS.items())]
    lines += ['\t\t</ImageSetAll>', '\t</UI>', '</Engine>']
    write_text(root, 'EngineConfig/engine_config.xml', lines)
