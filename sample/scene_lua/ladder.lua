-- A bout on the ladder or in the arena. The game names the opponent and shows its pages; whoever falls has lost.
require("public_lua/requests")
local enterRoad = require("scene_lua/road")

local LEFT, RIGHT, ROAD = 6, 12, -2.5
local ARENA = 1110
local PAUSE = 1500  -- ms, after a fall
local PATIENCE = 10000  -- ms, for the server's answer
local PAGES_AFTER = {"highladderchallengerewardpage", "highladderchallengepage", "onlinepkoverpage", "thearenadirectpage", "jingjichangrewardpage"}

local opponentId, hasBegun, fellAt, endedAt

function Start()
    enterRoad(LEFT, ROAD)
    endedAt = nil
end

function Ready(id)
    opponentId, hasBegun, fellAt, endedAt = id, false, nil, nil
end

-- The bars fill both up, so they come once.
local function begin(player, opponent)
    hasBegun = true
    player:SetVisible(true)
    player:SetPosXY(LEFT, ROAD)
    player:SetDirAngle(90)
    opponent:SetPosXY(RIGHT, ROAD)
    opponent:SetDirAngle(-90)
    opponent:SetVisible(true)
    ShowJingJiChangHpPage(1)
    StAAI(opponent)
end

local function finish(player, opponent)
    local hasWon = player:GetHP() > 0
    player:OnFight(hasWon and 1 or 0, opponentId, opponent:GetCurLadderRank(), opponent:GetOcupation(), opponent:GetName())
    opponent:Delete()
    opponentId, endedAt = nil, GetCurTime()
    player:StopAAI()
    player:CancelHardStraight()
    player:BeginHardStraight(0)
    player:SetHP(player:GetMaxHP())
    player:PlayActionImmediately("s000")
end

-- Without an answer nothing would lead him on.
local function awaitResult()
    for _, page in ipairs(PAGES_AFTER) do
        if CheckUIPageVisible(page .. ".xml") then
            endedAt = nil
            return
        end
    end
    if GetCurTime() - endedAt > PATIENCE then
        endedAt = nil
        ReturnToMainLoopGame()
    end
end

function Update()
    if endedAt then
        return awaitResult()
    elseif not opponentId then
        return
    end
    local player, opponent = GetMainPlayer(), GetCurrentScene():GetPlayerByID(opponentId)
    if not opponent then  -- the player has given up, or nobody has come
        opponentId, endedAt = nil, GetCurTime()
        if hasBegun and GetCurrentScene():GetSceneID() == ARENA then
            SendNotifyToServer("bout_given_up", "", 1)
        end
    elseif not hasBegun then
        begin(player, opponent)
    elseif player:GetHP() == 0 or opponent:GetHP() == 0 then
        fellAt = fellAt or GetCurTime()
        if GetCurTime() - fellAt > PAUSE then
            finish(player, opponent)
        end
    end
end
