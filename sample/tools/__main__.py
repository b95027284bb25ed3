"""Makes the sample world's resources anew: all of them, or the steps named on the command line."""
import importlib
import pathlib
import sys

STEPS = [
    'title', 'pictures', 'imagesets', 'animations', 'particles', 'models', 'scenes', 'effects', 'fonts', 'config',
    'updates', 'sounds'
]


def main():
    root = pathlib.Path(__file__).resolve().parent.parent
    for step in sys.argv[1:] or STEPS:
        print(step)
        importlib.import_module(step).make(root)


main()
