-- The first evening: while a player is new, an arrow shows him what comes next when he rests. He may touch something
-- else instead; then it leaves him alone for a while.
local FIRST_TASK, LAST_TASK = 1000, 1001  -- the last one asks for the first stage; he knows his way after that
local HIGHEST_LEVEL = 5
local REST, PATIENCE = 2000, 15000        -- ms until it comes, and until it comes again when he has waved it away
local LESSON = 6000                       -- ms for the arrow of a fight, whose keys don't end it
local FOR_EVER = -1

local TALK, ANSWER = "npctalkboxpage", 2000
local TRACKER, TRACKED = "minimappage", 4000
local FIRST_STAGE = { 104, 204, 196, 296 }
local STAGE, ENTER = "sceneselectpage", 3001
local FIGHT, STRIKE = "mainscenepage", 3000

-- By the state of the task: what its next step is called.
local RUNNING, FINISHED, OFFERED = 1, 2, 3
local WORDS = { [RUNNING] = 61915, [FINISHED] = 61913, [OFFERED] = 61916 }
local WELCOME, ACCEPT, HAND_IN, CHOOSE, START, HOLD = 61911, 61912, 61914, 61917, 61918, 61919

local turn = 0
local restedAt
local wasWelcomed = false
local isUp = false  -- the arrow, as it was seen last

local function point(page, control, words, isFramed)
    g_waittouchguide(page, control, words, FOR_EVER, false, isFramed, "first_evening_obeyed")
    return true
end

local function pointAt(rect, words)
    g_waittouchrectguide(rect[1], rect[2], rect[3], rect[4], words, FOR_EVER, false, false, "first_evening_obeyed")
    return true
end

-- An arrow brings its page to the front: none for a page that lies behind another one.
local function isInFront(getter)
    local pages = GameManager:GetInstance():GetInterface()
    return ga.ui.Manager:GetInstance():GetPopUpDialog() == pages[getter](pages)
end

local function isNew()
    local task = GetCurMinimapTaskId()
    return task >= FIRST_TASK and task <= LAST_TASK and GetMainPlayer():GetLevel() < HIGHEST_LEVEL
end

local function hasJustArrived()
    return GetCurMinimapTaskId() == FIRST_TASK and GetCurMinimapTaskState() == OFFERED
end

local function hasStopped()
    local before = restedAt
    restedAt = GetMainPlayer():GetPosX()
    return before == restedAt
end

-- Whether there was something to show.
local function showNextStep()
    local state = GetCurMinimapTaskState()
    local needsStage = GetCurMinimapTaskId() == LAST_TASK and state == RUNNING
    if isInFront("GetNpcTalkBox") then
        return IsTaskTalk() and point(TALK, ANSWER, state == FINISHED and HAND_IN or ACCEPT, false)
    elseif isInFront("GetSceneSelectPage") then
        return needsStage and point(STAGE, ENTER, START, true)
    elseif isInFront("GetCustomsSelectPage") then
        return needsStage and pointAt(FIRST_STAGE, CHOOSE)
    elseif hasStopped() and not ga.ui.Manager:GetInstance():GetPopUpDialog() then
        return point(TRACKER, TRACKED, hasJustArrived() and WELCOME or WORDS[state], true)
    end
end

local function begin(place)
    turn = turn + 1
    restedAt = place
    isUp = false
    first_evening_goes_on(turn)
end

function first_evening_goes_on(number)
    if tonumber(number) ~= turn or not isNew() then
        return
    end
    local isWavedAway = isUp and not GetGuideState()
    isUp = not isWavedAway and (GetGuideState() or showNextStep())
    g_wait(isWavedAway and PATIENCE or REST, "first_evening_goes_on", tostring(turn))
end

-- In each town, and when somebody has to say something about a task. Only a newcomer isn't on his way already.
function first_evening()
    begin(not wasWelcomed and hasJustArrived() and GetMainPlayer():GetPosX())
    wasWelcomed = true
end

function first_evening_obeyed()
    begin()
end

-- In each stage that he fights by hand.
function first_fight()
    if GetMainPlayer():GetLevel() < HIGHEST_LEVEL and not GetIsAutoFight() then
        g_waittouchguide(FIGHT, STRIKE, HOLD, LESSON, false, false)
    end
end
