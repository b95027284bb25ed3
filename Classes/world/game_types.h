// The game's modes and what can be gained, under the names and numbers that scripts know.
#pragma once

// What the player is doing. Each state but the first has screens of its own.
enum E_GAMESTATE : int {
    E_VERSIONUPDATE = 0,  // from the launch to the login; only the start-up screen runs
    E_CREATEROLE = 1,
    E_GAMESERVERLIST = 2,
    E_MAINLOOP = 3,   // in a town
    E_FIGHTLOOP = 4,  // in a fight
    E_WAITINGENTERSCENE = 5,
    E_SELECTROLE = 6,
    E_JINGJICHANG = 7,  // in an arena
    E_SPIDERCAVE = 8,
};

// Against whom the player fights in an arena.
enum FIGHTSCENESTATE : int {
    FIGHTSCENESTATE_NONE = 0,
    FIGHTSCENESTATE_STAR = 1,
    FIGHTSCENESTATE_ONLINE = 2,
    FIGHTSCENESTATE_OUTLINE = 3,
    FIGHTSCENESTATE_LADDER = 4,
};

enum NOTIFYTYPE : int {
    NOTIFYTYPE_GOLD = 0,
    NOTIFYTYPE_EXP = 1,
    NOTIFYTYPE_FIGHTPOWER = 2,
    NOTIFYTYPE_GONGXUN = 3,
    NOTIFYTYPE_KORVAN = 4,
    NOTIFYTYPE_CRITTERS = 5,
    NOTIFYTYPE_LIFE = 6,
};
