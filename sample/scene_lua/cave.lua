-- A spider cave: all who dwell there at once, and a time for them. Each one that falls brings something.
require("public_lua/requests")
local enterRoad = require("scene_lua/road")
local suit = require("scene_lua/foes")

local TIME = 120000                  -- ms
local DWELLERS, EXPERIENCE = 10, 300
local BEATEN = 2                     -- of the tallies

local fallen = 0
local began, isOver

function Start()
    enterRoad(3, -2)
end

function OnLoadFinish()
    GetCurrentScene():CreateMonsterByStage()
    suit(1)
end

-- The player has read what he has to do.
function timestart()
    began = GetCurTime()
    SetBasicExerciseTime(TIME)
    SendNotifyToServer("cave_entered", "", 1)
end

function OnMonsterDie()
    fallen = fallen + 1
    GetCurrentScene():AddScriptValue("EXP_ZZD", fallen * EXPERIENCE)
    SetSpiderCavesCompleteness(math.floor(fallen * 100 / DWELLERS))
end

function Update()
    if isOver or not began or (fallen < DWELLERS and GetCurTime() - began < TIME) then
        return
    end
    isOver = true
    local player = GetMainPlayer()
    player:StopAAI()
    GetCurrentScene():KillAllMonster()
    RewardObtain("exp", GetCurrentScene():GetScriptValue("EXP_ZZD"))
    player:zzd_sceneover()
    OpenTally(BEATEN, GetCurTime() - began, 0, "", "zzd_end")
end
