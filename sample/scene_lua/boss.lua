-- A boss by himself: one whom the player has summoned, one of those who come by the clock, or the one whom the whole
-- world fights.
require("public_lua/requests")
local json = require("public_lua/json")
local enterRoad = require("scene_lua/road")
local result = require("scene_lua/result")
local suit = require("scene_lua/foes")

local STRENGTH = 2
local OF_THE_WORLD, BOSS = 1111, 9011
-- Who hears of it when one falls, where it isn't "boss_beaten".
local HEARERS = {
    [1123] = "elite_boss_beaten", [1124] = "elite_boss_beaten", [1125] = "elite_boss_beaten", [1126] = "elite_boss_beaten",
    [1135] = "timed_boss_beaten",
}
local TELLS_EVERY = 2000  -- ms

local toldAt
local beats, hurtByOthers  -- how often the server was told, and what the others have done to the world's boss

function Start()
    toldAt = nil
    beats, hurtByOthers = 0, 0
    result.forget()
    enterRoad(6, -2)  -- beside the ranking
end

function OnLoadFinish()
    suit(STRENGTH)
end

local function tellHurt(boss)
    toldAt, beats = GetCurTime(), beats + 1
    local life = boss:GetMaxHP()
    SendNotifyToServer("boss_hurt", json.encode({ life - boss:GetHP() - hurtByOthers, life, beats }), 1)
end

-- Who has hurt him most: [[id, name, hurt, part of his life], ...]. What the others have done takes its part here, too.
function boss_hurts(list)
    local boss, sum = GetCurrentScene():GetMonsterByID(BOSS), 0
    for rank, row in ipairs(json.decode(list)) do
        AddBossHurtList(rank == 1 and 0 or 10, rank, row[1], row[2], row[3], rank, row[4])
        sum = sum + (row[1] == GetMainPlayer():GetID() and 0 or row[3])
    end
    if boss and boss:GetHP() > 0 then
        boss:SetHP(math.max(boss:GetHP() - (sum - hurtByOthers), 1))
        hurtByOthers = sum
    end
end

function Update()
    result.remind()
    local scene = GetCurrentScene()
    if result.isTold() or GetGameState() ~= E_FIGHTLOOP then
        return
    end
    if scene:GetCurRefreshNum() > 0 then
        result.tell(SendNotifyToServer, HEARERS[scene:GetSceneID()] or "boss_beaten", "", 1)
    elseif scene:GetSceneID() == OF_THE_WORLD and scene:GetMonsterByID(BOSS) and
           (not toldAt or GetCurTime() - toldAt > TELLS_EVERY) then
        tellHurt(scene:GetMonsterByID(BOSS))
    end
end
