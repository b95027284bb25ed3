-- What skills do; data/skillset.xml says when. While a window to hurt is open, the game calls the skill's function
-- in every frame with the skill and the window's number. An event gets the skill alone, as do Start_ID and Update_ID.

local SPARK, DEW = 4008, 4012  -- models
local CHEST, FEET = 11, 22
local ROUSED, GUARDED, BURNING, POISONED, STUNNED, SLOWED = 9, 10, 50, 51, 53, 72  -- buffs
local ANGERED = { [5] = 1, [28] = 4, [45] = 2, [65] = 5 }  -- the buff of each anger skill
-- Plain attacks: how many blows each can have. The later ones are those of the angered.
local BLOWS = { [100] = 3, [20] = 3, [40] = 3, [60] = 3, [10] = 1, [29] = 1, [50] = 1, [70] = 1 }
local ANGER_OF_HIT = 2
local HEAL = 61

-- A function that hurts all in reach, each once a window. Those who can't stand firm suffer `aftermath` too.
local function hurts(aftermath)
    return function(skill, window)
        skill:CalculateDestShapes(window)
        local user = skill:GetSrcShape()
        for i = 0, skill:GetDestCount() - 1 do
            local target = skill:GetDestShape(i)
            if target and skill:LostHP(user, target) then
                target:AddEffect(SPARK, 190, CHEST)
                user:SetNq(user:GetNq() + ANGER_OF_HIT)
                if BLOWS[skill:GetSkillID()] then
                    OnDone(skill)
                end
                if target:GetHP() > 0 and not target:IsInCannotHardStraight() and skill:CanBeHardStraight(target) then
                    aftermath(target, user)
                end
            end
        end
    end
end

local function stagger(target, milliseconds)
    target:StopSkill()
    target:StopMove(true)
    target:BeginHardStraight(milliseconds)
    target:PlayActionImmediately("h000")
    target:PlayAction("fs000", -1)
end

local function throws(speed, lift)
    return function(target, user)
        local way = target:GetPosX() < user:GetPosX() and -1 or 1
        stagger(target, 500)
        target:MoveOffset(way * speed, -way * speed * 2.5, lift, -lift * 3)
    end
end

local function afflicts(buff)
    return function(target, user)
        stagger(target, 300)
        target:AddBuffer(buff, user:GetType(), user:GetID())
    end
end

OnStrike = hurts(function(target) stagger(target, 300) end)
OnPush = hurts(throws(8, 0))
OnToss = hurts(throws(2, 8))
OnBurn = hurts(afflicts(BURNING))
OnPoison = hurts(afflicts(POISONED))
OnStun = hurts(afflicts(STUNNED))
OnSlow = hurts(afflicts(SLOWED))

local function grants(buff)
    return function(skill)
        skill:GetSrcShape():AddBuffer(buff, skill:GetSrcType(), skill:GetSrcID())
    end
end

OnGuard = grants(GUARDED)
OnRouse = grants(ROUSED)

function OnHeal(skill)
    local user = skill:GetSrcShape()
    user:AddHP(skill:GetSkillHP())
    user:AddEffect(DEW, 780, FEET)
end

function OnAnger(skill)
    local user = skill:GetSrcShape()
    user:AddBufferEx(ANGERED[skill:GetSkillID()], 1, user:GetNPTime(), user:GetType(), user:GetID())
end

-- --- Fighting by hand

local LEFT, RIGHT = 0, 1  -- keys that steer
local LEFTWARD, RIGHTWARD = -math.pi / 2, math.pi / 2

-- Whether he reaches somebody whom he looks at.
local function faces(user, id)
    local isAhead = function(target)
        return (target:GetPosX() - user:GetPosX()) * user:GetDir() >= 0
    end
    for i = 0, user:GetAllAttackEnemy(id) - 1 do
        if isAhead(user:GetAttackEnemyByID(i)) then
            return true
        end
    end
    for i = 0, user:GetCanAttackPlayerOnly(id) - 1 do
        if isAhead(user:CanAttackEnemyOnlyShape(i)) then
            return true
        end
    end
    return false
end

-- He strikes where he is steered to; else ahead, or behind him when all whom he reaches are there.
local function aim(user, id)
    local left, right = user:GetKeyState(LEFT), user:GetKeyState(RIGHT)
    local ahead = (left or not right and user:GetDir() <= 0) and LEFTWARD or RIGHTWARD
    user:SetDir(ahead)
    if left or right or faces(user, id) then
        return
    end
    user:SetDir(-ahead)
    if not faces(user, id) then
        user:SetDir(ahead)
    end
end

-- What the player taps while another skill runs begins as soon as that one is done. A plain attack comes last: he may
-- just be holding it.
local waiting = {}

-- Each skill has a memory of its own, GetSkillExInfo: `no` is 1 once it is done, or the blow of a plain attack is, and
-- `mLastEndStage` counts those blows.
function OnDone(skill)
    skill:GetSkillExInfo().no = 1
end

local function await(tapped)
    for _, id in ipairs(waiting) do
        if id == tapped then
            return
        end
    end
    local last = #waiting
    table.insert(waiting, BLOWS[waiting[last]] and last or last + 1, tapped)
end

-- True when it has.
local function beginNext(user, skill)
    local id, others = table.remove(waiting, 1), waiting
    if not IsMainPlayerCanUseSkill(id) then
        return false
    end
    skill:EnableFinish(true)
    if user:UseSkill(id) and ANGERED[id] then
        SetNuState()  -- the buttons know only of a tap that is answered at once
    end
    waiting = others
    return true
end

-- Other players are played in games of their own, which tell when their skills begin and end.
local function isPlayedHere(user)
    return user:GetID() == GetMainPlayer():GetID()
end

-- The automatic fight picks skills by chance, so it may heal somebody who is hardly hurt. Such a heal is taken back in
-- its first frame. It has been paid by then: `no1` is the mana that he had before, or 0 for what goes on.
local HURT = 0.7  -- of his health

local function isInVain(skill, user)
    return user:InAAI() and skill:GetSkillID() == HEAL and user:GetHP() > HURT * user:GetMaxHP()
end

local function takeBack(skill, user)
    user:SetMP(skill:GetSkillExInfo().no1)
    user:ClearSkillUseTime(HEAL)
    skill:EnableFinish(true)
    skill:ResetSkillElapseTime()
end

local function begin(skill)
    local user, memory = skill:GetSrcShape(), skill:GetSkillExInfo()
    memory.no, memory.mLastEndStage = 0, 0
    if not user then
        return
    end
    if isPlayedHere(user) then
        waiting = {}
    end
    memory.no1 = isInVain(skill, user) and user:GetMP() or 0
    if not user:InAAI() then
        aim(user, skill:GetSkillID())
    end
end

local BLOW = 500  -- ms from one blow of a plain attack to the next

local function update(skill)
    local user, id, memory = skill:GetSrcShape(), skill:GetSkillID(), skill:GetSkillExInfo()
    if user and memory.no1 > 0 then
        return takeBack(skill, user)
    end
    if not user or user:InAAI() then  -- the automatic fight deals all blows of a plain attack
        return
    end
    if isPlayedHere(user) then
        if user:GetLastTouchSkillID() ~= id then
            await(user:GetLastTouchSkillID())
        end
        if waiting[1] and memory.no == 1 and beginNext(user, skill) then
            return
        end
    end
    if BLOWS[id] ~= 3 then
        return
    end
    local blow = math.floor(skill:GetSkillTimeElapse() / BLOW)
    local pressed = user:GetLastTouchUseSkillTime() - skill:GetSkillStartTime()
    if isPlayedHere(user) and blow > math.ceil(pressed / BLOW) then
        skill:EnableFinish(true)  -- after the blow that follows the last press
    elseif blow > memory.mLastEndStage then
        memory.no, memory.mLastEndStage = 0, blow
        aim(user, id)
    end
end

local HIGHEST = 350  -- monsters' skills lie beyond

for id = 1, HIGHEST do
    if GetSkillTable():cellToInt32(id, "OCC") > 0 then
        _G["Start_" .. id], _G["Update_" .. id] = begin, update
    end
end
