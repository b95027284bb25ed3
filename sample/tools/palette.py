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
