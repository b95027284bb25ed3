"""Follows the names in tables, configurations and scripts, and prints those that lead nowhere: file, row, column."""
import collections
import itertools
import re
import sys
from fnmatch import filter as matching, fnmatch
from xml.parsers import expat

from files import LANGUAGE

# Table, columns, and where a name must exist. Both may have wildcards. A cell can hold a list such as
# "dew:3@money:100" or "11#12"; the names are then what stands before each ":". A "row in TABLE" is one whose key
# is the name, or begins with it and "_".
CELLS = [
    # Columns that mean the same wherever they stand
    ('*', 'nameid* nameID* NameID NAMEID titleid hateid shownameid achnameid dcripid', 'text'),
    ('*', 'desc timedesc miaoshu explainid EXPLAINID *describeid *addinfo *TEXTID *DESCRIPTIONID', 'text'),
    ('*', 'goods SR_GOODS? FR_Goods* *goodsname? GOODSNAMEANDNUM RewarGoods giftgoodoriname', 'goods'),
    ('*', 'REWARD Reward *REWARDS *rw FIRST_LOST DROPGOODS', 'goods'),
    ('*', '*path BackdropPath image HALFBODYPIC', 'file'),
    ('*bosslist', 'reward*', 'goods'),
    # And those of single tables
    ('activityinfo', 'nameid synopsisid', 'text'),
    ('activityinfo', 'sceneid', 'scene'),
    ('aiskilltree', 'ID SECOND', 'skill'),
    ('arenarewards', 'GOODS?', 'goods'),
    ('compund', 'origname blueprint material', 'goods'),
    ('customspassinformation', 'ID PRESCENEID OPENCORRESPONDING SCENEID', 'scene'),
    ('customspassinformation', 'ID', 'row in scenerewrd'),
    ('customspassinformation', 'ID', 'row in relivecost'),
    ('customspassinformation', 'ID', 'row in loadingtexture'),
    ('customspassinformation', 'INCHAPTER', 'chapter'),
    ('customspassinformation', 'TRAIN_NPC', 'person'),
    ('customspassinformation', 'SCENENAMEID SCENEDROPESCRIPTIONID CONDITIONS BOSSNAME', 'text'),
    ('customspassinformation', 'SCENEDROPGOODSNAME1', 'goods'),
    ('customspassinformation', 'BOSSPICPATH PICTUREPATH', 'file'),
    ('customspassselectdeploy', 'BACKGROUNDPATH', 'file'),
    ('fightstagelist', 'nameid', 'text'),
    ('fightstagelist', 'picpath', 'file'),
    ('fightstagelist', 'reward', 'goods'),
    ('fightstagelist', 'playfunc', 'function'),
    ('ghostpossessed', 'skills', 'skill'),
    ('goods', 'nameid descid output_placedesc? nextorigname', 'text'),
    ('goods', 'output_sceneid?', 'scene'),
    ('goods', 'output_touch?', 'function'),
    ('goods', 'dropbox wornmodel', 'model'),
    ('goods', 'nextname nextlevgoods', 'goods'),
    ('helpfunction', 'teleporter', 'function'),
    ('horcrux', 'NEXTLEVEL', 'horcrux'),
    ('horcrux', 'NAME', 'text'),
    ('horcrux', 'MODELID', 'model'),
    ('huntertaskaddon', 'reward', 'goods'),
    ('loadingtexture', '*TEXTURE', 'file'),
    ('mapinworldmapinfo', 'MAPPICPATH', 'file'),
    ('mapinworldmapinfo', 'OPEN_BY_TASKID', 'task'),
    ('mapinworldmapinfo', 'TOUCH_INTO_SCENE', 'scene'),
    ('mapinworldmapinfo', 'TOUCH_INTO_SCENE', 'row in loadingtexture'),
    ('monster', 'NAME', 'text'),
    ('monster', 'MODELID', 'model'),
    ('monster', 'SKILLID AI_MONSTER_FIRIST_SKILL AI_MONSTER_SKILLS', 'skill'),
    ('monster', 'AISCRIPT', 'mind'),
    ('monster', 'MAP', 'scene'),
    ('monster', '*Sound *PIC *PATH', 'file'),
    ('monstername2index', 'ID', 'monster'),
    ('newwing', 'NAME', 'text'),
    ('newwinglevel', 'MODELID', 'model'),
    ('newwinglevel', 'GOODSNAME', 'goods'),
    ('newwinglevel', 'NEXTID', 'wing level'),
    ('passreward', 'ID', 'chapter'),
    ('shopgoods', 'ORIGNAME', 'goods'),
    ('simplebuy', 'name goodsname', 'goods'),
    ('skill', 'ID', 'timeline'),
    ('skill', 'SKILLNAME SKILLDESC ATTRIBUTR ATTRIBUTR_NEXT', 'text'),
    ('skill', 'DEMOMONSTERID', 'monster'),
    ('smonsterdrop', 'DROP?', 'goods'),
    ('spidercaves', 'SCENE', 'scene'),
    ('sprite', 'NAME RACE GETPATH', 'text'),
    ('sprite', 'MODEL', 'model'),
    ('sprite', 'GGPICPATH', 'file'),
    ('spriteup', 'LVCOST STARCOST', 'goods'),
    ('starslaybeast', 'sceneid', 'scene'),
    ('task', 'TNAME TDESTDESC TSUBDESC ACCEPTTALK FINISHTALK', 'text'),
    ('task', 'PRETASKID NEXTTASKID', 'task or hour'),  # an activity of the day has its hours there
    ('task', 'TACCEPTNPC TFINISHNPC TTARGETRANSNPC', 'person'),
    ('task', 'REWARDGOODS', 'goods'),
    ('task', 'TDESTREGIONID', 'scene'),
    ('task', 'TOUCHLUAFUNCTION', 'function'),
    ('tasktalk', 'ID', 'task'),
    ('tasktalk', 'NPC', 'person'),
    ('tasktalk', 'TALK', 'text'),
    ('testplaceinfo', 'reward', 'goods'),
    ('uisound', 'FILE', 'file'),
    ('wing', 'NAME UNLOCK', 'text'),
    ('wing', 'MODELID', 'model'),
    ('wingaddtion', 'WINGID_?', 'wing level'),
    ('wingupdate_goods_from', 'ID', 'goods'),
    ('wingupdate_goods_from', 'name?', 'text'),
    ('wingupdate_goods_from', 'sceneid?', 'scene'),
    ('worldbosslist', 'title bossdesc', 'text'),
    ('worldbosslist', 'sceneid', 'scene'),
    ('worldbosslist', 'modelid', 'model'),
    ('worldbosslist', 'goods?', 'goods'),
]

# Table, and the columns of an image set and of its icon.
ICONS = [
    ('achiment', 'imagesetid', 'iconid'),
    ('activityinfo', 'imagesetid', 'iconid'),
    ('buffer', 'IMAGESETID', 'ICONID'),
    ('customspassselectdeploy', 'CHECKPOINTIMAGESETID', 'CHECKPOINTICONID'),
    ('goods', 'imagesetid', 'iconid'),
    ('goods', 'pickupImage', 'pickupIcon'),
    ('huodong', 'imagesetid', 'iconid'),
    ('newwing', 'IMAGESET', 'IMAGEID'),
    ('skill', 'IMAGESETID', 'SKILLNORMALICON'),
    ('sprite', 'IMAGESET', 'IMAGEID'),
    ('title', 'imagesetid', 'iconid'),
    ('wingaddtion', 'IMAGESET', 'ICONID'),
]

# Table, and a column beside the key in which each row has a number of its own.
NUMBERS = [
    ('goods', 'index'),
]

# As in tables, so in configurations: file, element, attributes, and where the name must exist.
ATTRIBUTES = [
    ('data/sceneconfig.xml', 'Scene', 'mapnameid scenenameid sceneintroduceid', 'text'),
    ('data/sceneconfig.xml', 'Scene', 'MapResource SceneAI BgMusic', 'file'),
    ('data/sceneconfig.xml', 'Scene', 'fightbeginscene', 'scene'),
    ('data/sceneconfig.xml', 'monster', 'mindex', 'monster'),
    ('data/skillset.xml', 'skill', 'id', 'skill'),
    ('data/skillset.xml', 'skill', 'functionname', 'function'),
    ('data/skillset.xml', 'stage', 'funname', 'function'),
    ('data/skillset.xml', 'stage', 'modelID', 'model'),
    ('data/skillset.xml', 'stage', 'soundname', 'file'),
    ('data/wordtrainroad.xml', 'MAPID', 'id', 'scene'),
    ('data/wordtrainroad.xml', 'TOMAPID', 'id', 'scene'),
    ('data/wordtrainroad.xml', 'TOMAPID', 'trainnpcorinam', 'person'),
    ('maps/*.xml', 'model', 'modelID', 'model'),
    ('model/modellist.xml', 'model', 'path', 'model file'),
    (f'{LANGUAGE}/interface/*.xml', '*', 'text', 'text'),
]

# And for scripts: what names it.
CALLS = [
    (r'SetTouchFunction\("([^"]+)"\)', 'function'),
    (r'g_(?:wait|settimeout)\([^,()]+, "([^"]+)"', 'function'),
    (r'require\(?\s*"([^"]+)"', 'script'),
    (r'EnterScene\((\d+)', 'scene'),
    (r'OpenUI\("([^"]+)"|\bopen = "([^"]+)"', 'screen'),
]

# The keywords of Classes/screens/open_ui.cpp.
SCREENS = set("""
    worldmap msg npctalkbox skill itemupgrade xunbaoduihua packpage signday teamcopyroomselect thearenadirect huodong
    bountymission unionpage taskpage dailytaskpage jiguancheng spirit allgiftbag unionexercisepage
""".split())

NOTHING = {'', '0', '-1'}
GBK_TABLES = {'filtrater', 'filtratername', 'shoutactivity'}
TEXT_IDS, TEXT_BYTES = 200000, 2 * 1024 * 1024

Fault = collections.namedtuple('Fault', 'file line place text')


class World:
    """What there is, by kind, and the faults found."""

    def __init__(self, root):
        self.root = root
        self.faults = []
        self.tables = {path.stem: self.read_table(path) for path in sorted((root / 'data').glob('*.csv'))}
        self.elements = {self.name(path): self.read_xml(path) for path in sorted(root.rglob('*.xml'))}
        self.scripts = {self.name(path): path.read_text('utf-8', 'replace') for path in sorted(root.rglob('*.lua'))}
        self.known = {
            'text': self.read_texts(),
            'goods': self.keys('goods'),
            'person': self.keys('monstername2index'),
            'monster': self.keys('monster'),
            'task': self.keys('task'),
            'task or hour': self.keys('task') | {str(hour) for hour in range(24)},
            'skill': self.keys('skill'),
            'horcrux': self.keys('horcrux'),
            'wing level': self.keys('newwinglevel'),
            'chapter': self.keys('customspassselectdeploy'),
            'scene': self.attributes('data/sceneconfig.xml', 'Scene', 'id'),
            'timeline': self.attributes('data/skillset.xml', 'skill', 'id'),
            'model': self.attributes('model/modellist.xml', 'model', 'id'),
            'mind': {'COMMONAI', 'DEFAULTAI', *self.scripts},
            'screen': SCREENS,
            'function': self.in_scripts(r'function\s+(\w+)|^(\w+)\s*='),
        }
        self.icons = {(found['ID'], image['name'].lstrip('0') or '0')
                      for _, tag, found in self.elements.get('EngineConfig/engine_config.xml', []) if tag == 'ImageSet'
                      for _, _, image in self.elements.get(f'{LANGUAGE}/imageset/{found["file"]}', [])
                      if image.get('name', '').isdigit()}
        self.made_functions = tuple(self.in_scripts(r'_G\["(\w+)" \.\.()'))  # what their names begin with

    def name(self, path):
        return path.relative_to(self.root).as_posix()

    def report(self, file, line, place, text):
        self.faults.append(Fault(file, line, place, text))

    def read_table(self, path):
        """The columns' names, and the rows with their lines."""
        data = path.read_bytes()
        lines = data.decode('gbk' if path.stem in GBK_TABLES else 'utf-8-sig', 'replace').splitlines()
        file = self.name(path)
        columns = lines[1].split(',') if len(lines) > 1 else ['']
        if not re.fullmatch(r'[A-Za-z]\w*', columns[0]):
            self.report(file, 2, 'columns', 'here the names of the columns must stand, with commas between them')
        rows, seen = [], {}
        for line, cells in enumerate((text.split(',') for text in lines[2:]), 3):
            if not cells[0]:
                continue
            if len(cells) > len(columns):
                self.report(file, line, cells[0], f'{len(cells)} cells, but {len(columns)} columns')
            if cells[0] in seen:
                self.report(file, line, columns[0], f'{cells[0]} stands in line {seen[cells[0]]}, too')
            seen[cells[0]] = line
            rows.append((line, dict(zip(columns, cells))))
        self.check_numbers(file, columns, rows)
        return columns, rows

    def check_numbers(self, file, columns, rows):
        """One word in a column of numbers is a slip."""
        for column in columns[1:]:
            words = [(line, row[column]) for line, row in rows
                     if row.get(column) and not re.fullmatch(r'[-+]?[\d.]+|0x[\da-fA-F]+', row[column])]
            if len(words) == 1 and sum(bool(row.get(column)) for _, row in rows) > 4:
                self.report(file, words[0][0], column, f"'{words[0][1]}', where all others have a number")

    def read_xml(self, path):
        """Its elements: line, name, attributes."""
        elements = []
        parser = expat.ParserCreate()
        parser.StartElementHandler = lambda name, found: elements.append((parser.CurrentLineNumber, name, found))
        try:
            parser.Parse(path.read_bytes(), True)
        except expat.ExpatError as error:
            self.report(self.name(path), error.lineno, 'XML', expat.errors.messages[error.code])
        return elements

    def read_texts(self):
        texts, size = set(), 0
        for path in sorted((self.root / LANGUAGE / 'languagetext').glob('*.txt')):
            file = self.name(path)
            first = re.fullmatch(r'language_(\d+)_(\d+)', path.stem)
            if not first or int(first[1]) % 10000 or int(first[2]) != int(first[1]) + 10000:
                self.report(file, 1, 'name', 'nobody reads it: it must be language_A_B.txt, A a multiple of 10000, B the next')
            for line, text in enumerate(path.read_text('utf-8-sig', 'replace').splitlines(), 1):
                number, comma, words = text.partition(',')
                if not comma or not words:
                    continue
                if not number.strip().isdigit() or int(number) >= TEXT_IDS:
                    self.report(file, line, number, f'ids of texts go from 0 to {TEXT_IDS - 1}')
                texts.add(number.strip())
                size += len(words.encode()) + 1
        if size >= TEXT_BYTES:
            self.report(f'{LANGUAGE}/languagetext', 0, 'size', f'{size} bytes: texts beyond {TEXT_BYTES} are left out')
        return texts

    def keys(self, table):
        columns, rows = self.tables.get(table, ([], []))
        return {row[columns[0]] for _, row in rows}

    def attributes(self, file, element, attribute):
        return {name for _, tag, found in self.elements.get(file, []) if tag == element
                for name in found.get(attribute, '').split(',')}

    def in_scripts(self, pattern):
        return {a or b for text in self.scripts.values() for a, b in re.findall(pattern, text, re.MULTILINE)}

    def exists(self, kind, name):
        if kind == 'file':
            return any((self.root / (name + ending)).is_file() for ending in ('', '.gazpk'))
        if kind == 'model file':
            return self.exists('file', f'model/{name}')
        if kind == 'script':
            return self.exists('file', f'{name}.lua')
        if kind.startswith('row in '):
            return name in {key.split('_')[0] for key in self.keys(kind.removeprefix('row in '))}
        return name in self.known[kind] or kind == 'function' and name.startswith(self.made_functions)

    def follow(self, file, line, place, cell, kind):
        names = [cell] if 'file' in kind else [part.split(':')[0].strip() for part in re.split('[@#,]', cell)]
        for name in names:
            if name not in NOTHING and not self.exists(kind, name):
                self.report(file, line, place, f"there is no {kind} '{name}'")


def follow_cells(world):
    for tables, patterns, kind in CELLS:
        for table, pattern in itertools.product(matching(world.tables, tables), patterns.split()):
            columns, rows = world.tables[table]
            named = matching(columns, pattern)
            if not named and table == tables:
                world.report(f'data/{table}.csv', 2, pattern, 'the column is missing')
            for column in named:
                for line, row in rows:
                    world.follow(f'data/{table}.csv', line, column, row.get(column, ''), kind)


def follow_icons(world):
    for table, image_set, icon in ICONS:
        for line, row in world.tables.get(table, ([], []))[1]:
            if row.get(image_set) and row.get(icon) and (row[image_set], row[icon]) not in world.icons:
                world.report(f'data/{table}.csv', line, icon, f"image set {row[image_set]} has no icon '{row[icon]}'")


def compare_numbers(world):
    for table, column in NUMBERS:
        seen = {}
        for line, row in world.tables.get(table, ([], []))[1]:
            first = seen.setdefault(row.get(column), line)
            if first != line:
                world.report(f'data/{table}.csv', line, column, f'{row.get(column)} stands in line {first}, too')


def follow_attributes(world):
    for files, tags, attributes, kind in ATTRIBUTES:
        for file in (file for file in world.elements if fnmatch(file, files)):
            for line, tag, found in world.elements[file]:
                for attribute in attributes.split() if fnmatch(tag, tags) else []:
                    world.follow(file, line, attribute, found.get(attribute, ''), kind)


def follow_calls(world):
    for file, text in world.scripts.items():
        for pattern, kind in CALLS:
            for call in re.finditer(pattern, text):
                world.follow(file, text.count('\n', 0, call.start()) + 1, re.split(r'\W', call[0])[0],
                             call[call.lastindex], kind)


def look_for_stages(world):
    """A stage has three difficulties, and a place on the picture of its chapter; it isn't shown without."""
    def number(found, attribute):
        return int(re.match(r'\d*', found.get(attribute, ''))[0] or 0)

    scenes = {(number(found, 'mapid'), number(found, 'id')): line
              for line, tag, found in world.elements.get('data/sceneconfig.xml', [])
              if tag == 'Scene' and found.get('bshowinminimap') == '1'}
    for (chapter, scene), line in scenes.items():
        for difficulty in range(3):
            version = chapter * 1000 + difficulty * 100 + scene % 100
            if (chapter, version) not in scenes:
                world.report('data/sceneconfig.xml', line, 'Scene', f'stage {scene} lacks its version {version}')
    screen, chapter, places = '', 0, collections.defaultdict(set)
    for _, tag, found in world.elements.get('data/customspassiconrects.xml', []):
        if tag == 'screen':
            screen = f"{number(found, 'wide')}x{number(found, 'high')}"
        elif tag == 'mapinformation':
            chapter = number(found, 'mapid')
        elif tag == 'rectanglesize':
            places[screen].add((chapter, number(found, 'id')))
    for screen, (chapter, scene) in itertools.product(places, scenes):
        if (chapter, scene % 100) not in places[screen]:
            world.report('data/customspassiconrects.xml', 0, screen, f'stage {scene} has no place')


def make(root):
    world = World(root)
    follow_cells(world)
    follow_icons(world)
    compare_numbers(world)
    look_for_stages(world)
    follow_attributes(world)
    follow_calls(world)
    for fault in sorted(set(world.faults)):
        print(f'{fault.file}:{fault.line}: {fault.place}: {fault.text}')
    if world.faults:
        sys.exit(1)
