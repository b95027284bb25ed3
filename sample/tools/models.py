"""Models and the list by which the game finds them."""
import login_models
import sword
import traveller
from files import write_text
from modelfile import write_model
from paint import to_image

# Folder and file, what builds it, and its numbers with a name for each. 0 stands in for models that are missing.
MODELS = [
    ('traveller', traveller.build, {0: '行者', 11: '提灯行者'}),
    ('sword', sword.build, {80: '青玉剑'}),
    ('name', login_models.build_name, {7013: '玉京夜行'}),
    ('lanterns', login_models.build_lanterns, {7015: '天灯'}),
]


def make(root):
    lines = []
    for name, build, numbers in MODELS:
        model, pictures = build()
        model.textures = {picture: f'{name}/{picture}.png' for picture in pictures}
        for picture, file in model.textures.items():
            path = root / 'texture' / file
            path.parent.mkdir(parents=True, exist_ok=True)
            to_image(pictures[picture]).save(path, optimize=True)
        write_model(root, f'{name}/{name}.model', model)
        lines += [(number, f'    <model name="{title}" id="{number}" path="{name}/{name}.model"/>')
                  for number, title in numbers.items()]
    lines = ['<model_id_path>', *(line for _, line in sorted(lines)), '</model_id_path>']
    write_text(root, 'model/modellist.xml', lines)
