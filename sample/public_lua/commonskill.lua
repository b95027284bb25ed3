-- What skills do; data/skillset.xml says when. While a window to hurt is open, the game calls the skill's function
-- in every frame with the skill and the window's number. An event gets the skill alone, as do Start_ID and Update_ID.

local SPARK, DEW = 4008, 4012  -- models
local CHEST, FEET = 11, 22
local ROUSED, GUARDED, BURNING, POISONED, STUNNED, SLOWED = 9, 10, 50, 51, 53, 72  -- buffs
local ANGERED = { [5] = 1, [28] = 4, [45] = 2, [65] = 5 }  -- the buff of each anger skill
local ANGER_OF_HIT = 2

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
    user:AddBloodText(skill:GetSkillHP(), BLOOD_ADDHP)
    user:AddEffect(DEW, 780, FEET)
end

function OnAnger(skill)
    local user = skill:GetSrcShape()
    user:AddBufferEx(ANGERED[skill:GetSkillID()], 1, user:GetNPTime(), user:GetType(), user:GetID())
end

-- A plain attack ends after the blow that follows the last press. The automatic fight deals all three.
local BLOW = 500

local function chain(skill)
    local user = skill:GetSrcShape()
    if user and not user:InAAI() then
        local pressed = user:GetLastTouchUseSkillTime() - skill:GetSkillStartTime()
        skill:SetSkillLen(BLOW * (math.ceil(pressed / BLOW) + 1))
    end
end

Update_100, Update_20, Update_40, Update_60 = chain, chain, chain, chain
