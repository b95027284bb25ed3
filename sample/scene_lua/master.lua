-- The master's test: his shadow, with the figures that the server has sent.
require("public_lua/requests")
local enterRoad = require("scene_lua/road")
local result = require("scene_lua/result")

local FIRST_SHADOW = 220             -- in the table of monsters, by calling
local SHADOW = 9001                  -- its id here
local MERCY = 0.15                   -- the part of its attack that it uses
local WON = 1
local FAREWELL = 2000                -- ms

local hasCalled, wonAt

function Start()
    hasCalled, wonAt = false, nil
    result.forget()
    enterRoad(3, -2)
    PreSkillInMasterTest()
end

local function calling()
    local player = GetMainPlayer()
    local stage = player:GetVarInt("DAOSHI_SHILIAN_STAGE") + 1
    local drawn = player:GetVarInt("DAOSHI_SHILIAN_OCC_" .. stage)
    return drawn > 0 and drawn or player:GetOcupation()
end

local function callShadow()
    local monster = GetCurrentScene():CreateMonster(SHADOW)
    monster:CreateByID(FIRST_SHADOW + calling())
    monster:SetPosXY(11, -2)
    monster:SetLevel(GetMainPlayer():GetLevel())
    monster:SetMaxHP(GetMasterHP())
    monster:SetHP(GetMasterHP())
    monster:SetBaseAttack(math.floor(GetMasterAtk() * MERCY))
    SetMasterNeedKillNum(0, 1, 0)
end

function OnMonsterDie(id)
    if id ~= SHADOW then
        return
    end
    SetMasterNeedKillNum(0, 1, 1)
    wonAt = GetCurTime()
    result.tell(GetMainPlayer().DaoShiShiLian, GetMainPlayer(), WON)
end

function Update()
    result.remind()
    if GetGameState() ~= E_FIGHTLOOP then
        return
    end
    if not hasCalled then
        hasCalled = true
        callShadow()
    elseif wonAt and GetCurTime() - wonAt > FAREWELL then
        wonAt = nil
        MasterTestWin()
    end
end
