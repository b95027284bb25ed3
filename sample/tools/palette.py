"""The colours of the game: ink for the night, gold for what matters, jade for what lives."""
from paint import colour

INK_DEEP = colour('#0a1018')
INK = colour('#111b28')
INK_SOFT = colour('#1c2c3c')
SLATE = colour('#35506a')
MIST = colour('#8fb3b8')
JADE_DEEP = colour('#13443f')
JADE = colour('#2f9c84')
JADE_LIGHT = colour('#8fe6c8')
GOLD_DEEP = colour('#6b4a1c')
GOLD = colour('#c99a4a')
GOLD_LIGHT = colour('#f6dfa4')
MOON = colour('#f7efd6')
PAPER = colour('#e9dfc6')
CINNABAR = colour('#b5342a')

# Materials that things are cast in: in shadow, as it is, in light.
TONES = {
    name: [colour(code) for code in codes.split()]
    for name, codes in {
        'gold': '#7a4f1a #d6a24c #fff0bd',
        'dim_gold': '#4a3617 #8f6f3a #cdb27a',
        'bronze': '#54301a #a9683a #f0c08c',
        'silver': '#4d6478 #a9bfca #f8fcfb',
        'steel': '#2c3c4c #66808f #c6dadd',
        'mid_jade': '#0a3d35 #1c7564 #74d8ba',
        'old_gold': '#553410 #a87428 #f0cb80',
        'deep_jade': '#08302c #17665a #66cdb0',
        'deep_gold': '#38220e #7c5426 #e0b46c',
        'jade': '#0f5a4e #37ab8e #c2f7df',
        'leaf': '#2c5a24 #6bb04c #d8f2a0',
        'water': '#174a7c #3d93cf #bfe9fb',
        'deep_water': '#123a62 #24629a #4690c2',
        'violet': '#472a78 #9563cf #e8cdfb',
        'rose': '#7c2450 #d8618f #fbcfe0',
        'cinnabar': '#6b1512 #c8412f #ffb79a',
        'ember': '#8a2c08 #ee7a22 #ffe08a',
        'paper': '#a08d66 #e4d6b4 #fdf8e8',
        'wood': '#3c2415 #7c5030 #c0905c',
        'skin': '#b8805c #e8bd98 #fde6cf',
        'face': '#d09a78 #f4d6bc #fff3e6',
        'blush': '#d89878 #eeb39c #f6cfc0',
        'ink': '#070b11 #17222f #3d5266',
        'night': '#0c1420 #22364a #56788c',
        'white': '#c9d4d8 #ffffff #ffffff',
    }.items()
}

# Item quality from common to mythical.
QUALITY = ['steel', 'water', 'violet', 'ember', 'cinnabar', 'gold']
