"""The engine's configuration: design size, fonts, sequence animations and image sets."""
import animations
from files import element, write_text
from fonts import FONTS
from imagesets import SETS

DESIGN_SIZES = [(1136, 640)]
PURGE_UI_MS, PURGE_MODEL_MS = 10000, 60000


def make(root):
    sizes = [element('Size', 3, w=width, h=height) for width, height in DESIGN_SIZES]
    fonts = [element('Font', 3, ID=number, file=f'{name}.xml') for number, (name, *_) in enumerate(FONTS)]
    sets = [element('ImageSet', 3, ID=number, file=f'{name}.xml') for number, name in sorted(SETS.items())]
    write_text(root, 'EngineConfig/engine_config.xml', [
        '<?xml version="1.0" encoding="utf-8"?>',
        element('Engine', 0, True, purgeui_timeElapse=PURGE_UI_MS, purgemodel_timeElapse=PURGE_MODEL_MS),
        '\t<UI>',
        '\t\t<DesignResolutionSize>', *sizes, '\t\t</DesignResolutionSize>',
        '\t\t<FontSet>', *fonts, '\t\t</FontSet>',
        element('seqAnim', 2, file=animations.FILE),
        '\t\t<ImageSetAll>', *sets, '\t\t</ImageSetAll>',
        '\t</UI>',
        '</Engine>',
    ])
