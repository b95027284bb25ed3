-- The eternal guard: waves that hurt a keeper of lamps. The server hears how it ends, and heals him.
require("public_lua/requests")
require("scene_lua/companions")
local enterRoad = require("scene_lua/road")
local result = require("scene_lua/result")
local suit = require("scene_lua/foes")
local json = require("public_lua/json")

local KEEPER, HEALTH = 10001, 10000
local COME = { 4, 8, 13 }            -- with each wave, so many in all
local BITE = 40                      -- from each of them, every second

local wave, fallen, bitAt

function Start()
    wave, fallen = 0, 0
    result.forget()
    enterRoad(6, -2)
end

local function keeper()
    return GetCurrentScene():GetMonsterByID(KEEPER)
end

function OnLoadFinish()
    suit(1)
    keeper():SetMaxHP(HEALTH)
    keeper():SetHP(HEALTH)
end

function OnMonsterDie()
    fallen = fallen + 1
end

-- The server has taken the gold for it.
function heal_keeper()
    keeper():SetHP(HEALTH)
end

-- The guild's part in it, which our guards don't have.
function getsociatybypass()
end

local function begin(scene)
    wave = wave + 1
    if wave > 1 then
        SendNotifyToServer("guard_waves_beaten", json.encode({ wave - 1 }), 1)
        scene:ShowGo(0)
        scene:CreateMonsterByStage()
    end
    SetForeverGuardWaveTips(string.format("第%d波妖物来了", wave), 2)
    -- The panel shows the first number beside the second goods.
    SetCurLevelReward(200 * wave, "money", 500 * wave, "exp", wave)
end

local function finish(hasWon)
    result.tell(SendNotifyToServer, "guard_over", json.encode({ hasWon, fallen, wave - 1 + hasWon }), 1)
    if hasWon == 0 then
        GetCurrentScene():KillAllMonster(false, false)
    end
end

function Update()
    result.remind()
    local scene = GetCurrentScene()
    if result.isTold() or GetGameState() ~= E_FIGHTLOOP then
        return
    end
    if wave == 0 then
        bitAt = GetCurTime()
        ShowForeverGuardPage(true)
        begin(scene)
    elseif scene:GetCurRefreshNum() >= wave then
        if wave == #COME then
            finish(1)
        else
            begin(scene)
        end
    elseif GetCurTime() - bitAt > 1000 then
        bitAt = GetCurTime()
        keeper():SetHP(math.max(keeper():GetHP() - BITE * (COME[wave] - fallen), 0))
        if keeper():GetHP() == 0 then
            finish(0)
        end
    end
end
