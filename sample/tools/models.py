"""Models and the list by which the game finds them."""
from functools import partial

import carts
import celebrations
import companions
import effects
import login_models
import mining
import monsters
import scenes
import sprite_art
import sword
import tracker
import traveller
import weapons
import wing_art
from files import write_text
from modelfile import write_model
from paint import to_image


def dressed(colours, sign, has_hat, **attach):
    """Coat and cloak, each light and deep, and the sash."""
    return partial(traveller.build_dressed, traveller.Outfit.of(colours, sign, has_hat), **attach)


# Folder and file, what builds it, and its numbers with a name for each. 0 stands in for models that are missing.
MODELS = [
    ('traveller', traveller.build, {0: '行者', 11: '提灯行者'}),
    ('charmer', dressed('#6a48a0 #38265e #d8b050 #80581c #b5342a', '符', False), {12: '符师'}),
    # The game gives an archer a weapon for each hand that can hold one, and turns a healer's wings about.
    ('archer', dressed('#4c7a3a #28431f #9a6a3c #54341c #e0a030', '风', True, hand_left_hold=None), {13: '弓手'}),
    ('healer', dressed('#e8dcd4 #b09ca0 #d8618f #7c2450 #2f9c84', '药', False, back_grip0='turned_back'), {14: '医者'}),
    ('keeper', dressed('#b5442e #661c16 #e0b060 #8a5a20 #22364a', '灯', False), {101: '掌柜'}),
    ('boatman', dressed('#70767c #3e444c #a8905c #5e4c2c #35506a', '渡', True), {102: '船家'}),
    ('awakened', dressed('#f6dfa4 #c99a4a #ee7a22 #8a2c08 #fff3e6', '怒', False), dict.fromkeys((9, 22, 33, 44), '怒相')),
    ('imp', partial(monsters.build_imp, '#5f9a6a', '#b08a3c'), {201: '山魈'}),
    ('red_imp', partial(monsters.build_imp, '#c8503c', '#d8b050'), {202: '赤魈'}),
    ('imp_king', partial(monsters.build_imp, '#6a5aa8', '#c8412f', lies_in_wait=True), {203: '吞灯鬼王'}),
    ('moon_eater', partial(monsters.build_giant, '#d8782c', '#5a3a98'), {100: '噬月魔君'}),
    ('old_king', partial(monsters.build_giant, '#6a5aa8', '#c8412f'), {110: '吞灯鬼王本相'}),
    ('red_chief', partial(monsters.build_giant, '#c8503c', '#d8b050'), {111: '赤魈统领'}),
    ('fire_giant', partial(monsters.build_giant, '#c03a34', '#e8b860', 1.5), {204: '红莲鬼使'}),
    ('ice_giant', partial(monsters.build_giant, '#5aa0c8', '#e8e0f0', 1.5), {205: '寒河鬼将'}),
    ('venom_giant', partial(monsters.build_giant, '#8ab03c', '#3a2a50', 1.5), {206: '瘴林鬼母'}),
    ('thunder_giant', partial(monsters.build_giant, '#e0b848', '#2a3a6a', 1.5), {207: '惊雷鬼尊'}),
    ('official', monsters.build_official, {565: '暴走灯官'}),
    ('dummy', partial(monsters.build_imp, '#b08a4c', '#6e4a26'), {210: '木人'}),
    ('wisp', partial(monsters.build_wisp, '#3d93ef'), {211: '鬼火'}),
    ('mine', mining.build_mine, {212: '灯石矿'}),
    ('cart', carts.build_cart, {213: '镖车'}),
    ('pickaxe', mining.build_pickaxe, {2650: '鹤嘴锄'}),
    ('sword', sword.build, {80: '青玉剑'}),
    ('staff', weapons.build_staff, {83: '柳木杖'}),
    ('charm', weapons.build_charm, {90: '黄纸符'}),
    ('bow', weapons.build_bow, {400: '猎弓'}),
    ('shadow', companions.build_shadow, {2001: '影子'}),
    ('spirit', companions.build_spirit, {2101: '灯火虫'}),
    ('crane', partial(companions.build_spirit, '#b8c4d8 #ffffff #9fc8ff'), {2102: '纸鹤'}),
    ('guardian', partial(companions.build_spirit, '#4c5a66 #a8b4b4 #8fb3b8', 'horns'), {2103: '石敢当'}),
    ('crow', partial(companions.build_spirit, '#241c3c #6a58a0 #9070e0', 'pointed'), {2104: '夜啼鸦'}),
    ('rabbit', partial(companions.build_spirit, '#bfe8d4 #fdfff8 #8fe6c8', 'long'), {2105: '玉兔'}),
    ('fox', partial(companions.build_spirit, '#c8381c #ffa860 #ff7038', 'pointed'), {2106: '火狐'}),
    ('backdrop', sprite_art.build_backdrop, {7010: '精灵底色'}),
    ('finished', partial(tracker.build_mark, '?', 'jade'), {2800: '可交任务'}),
    ('offered', partial(tracker.build_mark, '!', 'gold'), {2801: '可接任务'}),
    ('opening', partial(tracker.build_mark, '!', 'cinnabar'), {2802: '破绽'}),
    ('ring', companions.build_ring, {2803: '脚下光圈', 2696: '灵宠台', 2700: '羽翼之后'}),
    ('wings', companions.build_wings, {3001: '流光翼'}),
    ('ember_wings', partial(companions.build_wings, '#e85a20', '#ffe08a'), {3002: '烬羽'}),
    ('violet_wings', partial(companions.build_wings, '#8a50d8', '#e8cdfb'), {3003: '紫电翼'}),
    ('water_wings', partial(companions.build_wings, '#2f80d0', '#bfe9fb'), {3004: '沧浪翼'}),
    ('gold_wings', partial(companions.build_wings, '#c07a20', '#fff0bd'), {3005: '金乌翼', 17: '贵宾翼'}),
    ('rose_wings', partial(companions.build_wings, '#c03a70', '#fbcfe0'), {3006: '绯霞翼'}),
    ('horcrux', wing_art.build_horcrux, {2710: '魂器'}),
    ('words', celebrations.build_words, {2804: '启程', 6136: '庆贺'}),
    ('breakthrough', partial(celebrations.build_words, '突破'), {7012: '突破'}),
    ('name', login_models.build_name, {7013: '玉京夜行'}),
    ('lanterns', login_models.build_lanterns, {7015: '天灯'}),
    ('glints', login_models.build_glints, {7000: '商城流光', 7001: '任务流光', 7002: '签到流光', 7003: '成就流光', 7004: '历练流光', 7005: '微光', 7007: '流光', 7011: '技能流光', 7014: '礼包流光'}),
]


def make(root):
    listed = scenes.LISTED + effects.LISTED
    for name, build, numbers in MODELS:
        model, pictures = build()
        model.textures |= {picture: f'{name}/{picture}.png' for picture in pictures}
        for picture in pictures:
            path = root / 'texture' / model.textures[picture]
            path.parent.mkdir(parents=True, exist_ok=True)
            to_image(pictures[picture]).save(path, optimize=True)
        write_model(root, f'{name}/{name}.model', model)
        listed += [(number, title, f'{name}/{name}.model') for number, title in numbers.items()]
    lines = [f'    <model name="{title}" id="{number}" path="{file}"/>' for number, title, file in sorted(listed)]
    write_text(root, 'model/modellist.xml', ['<model_id_path>', *lines, '</model_id_path>'])
