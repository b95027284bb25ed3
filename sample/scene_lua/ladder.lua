-- A bout on the ladder or in the arena. The game names the opponent and shows its pages; whoever falls has lost.
require("public_lua/requests")
local enterRoad = require("scene_lua/road")
local result = require("scene_lua/result")

local LEFT, RIGHT, ROAD = 6, 12, -2.5
local ARENA = 1110
local PAUSE = 1500  -- ms, after a fall
local PATIENCE = 10000  -- ms, for what the server's answer shows
local PAGES_AFTER = {"highladderchallengerewardpage", "highladderchallengepage", "onlinepkoverpage", "thearenadirectpage", "jingjichangrewardpage"}

local opponentId, traits, fellAt, endedAt

function Start()
    enterRoad(LEFT, ROAD)
    result.forget()
    opponentId, endedAt = nil, nil
end

function Ready(id)
    opponentId, traits, fellAt, endedAt = id, nil, nil, nil
end

-- The bars fill both up, so they come once.
local function begin(player, opponent)
    traits = { opponentId, opponent:GetCurLadderRank(), opponent:GetOcupation(), opponent:GetName() }
    player:SetVisible(true)
    player:SetPosXY(LEFT, ROAD)
    player:SetDirAngle(90)
    opponent:SetPosXY(RIGHT, ROAD)
    opponent:SetDirAngle(-90)
    opponent:SetVisible(true)
    ShowJingJiChangHpPage(1)
    StAAI(opponent)
end

local function finish(player, hasWon)
    result.tell(player.OnFight, player, hasWon and 1 or 0, unpack(traits))
    opponentId, endedAt = nil, GetCurTime()
end

-- The next bout finds him as the first one did.
local function rest(player)
    SetIsAutoFight(false)
    player:CancelHardStraight()
    player:BeginHardStraight(0)
    player:SetHP(player:GetMaxHP())
    player:PlayActionImmediately("s000")
end

-- Without a page nothing would lead him on.
local function awaitPage()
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
    if result.remind() then
        endedAt = GetCurTime()
        return
    elseif endedAt then
        return awaitPage()
    elseif not opponentId then
        return
    end
    local player, opponent = GetMainPlayer(), GetCurrentScene():GetPlayerByID(opponentId)
    if not opponent and (not traits or CheckUIPageVisible("jingjichangrewardpage.xml")) then
        -- Nobody has come; or the player has given up a bout with a star, and sees that he has lost it.
        opponentId, endedAt = nil, GetCurTime()
    elseif not opponent then  -- the player has given up
        finish(player, false)
        if GetCurrentScene():GetSceneID() == ARENA then
            SendNotifyToServer("bout_given_up", "", 1)
        end
    elseif not traits then
        begin(player, opponent)
    elseif player:GetHP() == 0 or opponent:GetHP() == 0 then
        fellAt = fellAt or GetCurTime()
        if GetCurTime() - fellAt > PAUSE then
            finish(player, player:GetHP() > 0)
            opponent:Delete()
            rest(player)
        end
    end
end
