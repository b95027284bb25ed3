-- What townspeople do when they are touched: they offer or take a task, else they chat, ferry, sell or open the stage map.
require("public_lua/requests")
local json = require("public_lua/json")

local FAREWELL, ACCEPT, HAND_IN, LATER = 60841, 60842, 60843, 60844

-- By the row of the monster table.
local CHATS = { [101] = 60811, [102] = 60812, [103] = 60813, [105] = 60814 }
local FERRIES = { [104] = 2000, [105] = 1000 }
local CHAPTERS = { [106] = 1 }
local SHOPS, EXCHANGES = { [107] = 1 }, { [108] = 1 }
local MENTOR, CAREER_LEVEL, CAREER = 102, 20, 60845
-- Who has work for him once a day, and from which level on.
local HELP, HELPERS = 60846, { [101] = 1, [102] = 1, [103] = 5, [105] = 8 }
local CROSS = 60847

-- By what the player can do with a task here.
local STEPS = {
    accept = { words = "ACCEPTTALK", answer = ACCEPT, callback = "OnTaskAccepted" },
    finish = { words = "FINISHTALK", answer = HAND_IN, callback = "OnTaskHandedIn" },
}

local CHATTED = "OnChatAnswered"
local lastCallback

-- Answers are values by text id. The one with 0 comes last, and closes the box.
local function say(npc, words, answers, callback)
    lastCallback = callback
    local talk = { name = celldb("monster"):cellToInt32(npc:GetOrigID(), "NAME"), content = words }
    for text, value in pairs(answers) do
        talk[GetStringByID(text)] = value
    end
    g_talkbox(json.encode(talk), callback)
end

local function hasWork(row)
    local player = GetMainPlayer()
    return HELPERS[row] and player:GetLevel() >= HELPERS[row] and
           player:GetVarInt("HELPED_" .. celldb("monster"):cell(row, "ORGName")) == 0
end

local replies  -- what the answers of the last chat do, by their values

local function chat(npc, row)
    local answers = { [FAREWELL] = 0 }
    local function offer(text, reply)
        table.insert(replies, reply)
        answers[text] = #replies
    end
    replies = {}  -- the last offer stands on top
    if hasWork(row) then
        offer(HELP, function() SendNotifyToServer("help", celldb("monster"):cell(row, "ORGName"), 1) end)
    end
    if row == MENTOR and GetMainPlayer():GetLevel() >= CAREER_LEVEL and GetMainPlayer():GetProQuealif() == 0 then
        offer(CAREER, OpenCareerChangePage)
    end
    if FERRIES[row] then
        offer(CROSS, function() EnterScene(FERRIES[row]) end)
    end
    say(npc, CHATS[row], answers, CHATTED)
end

-- Whether the talk is, or was last, about a task.
function IsTaskTalk()
    return lastCallback ~= CHATTED
end

-- What he has accepted or handed in a moment ago, until the server says so: by the task, the step and when that was.
local ANSWERS_WITHIN = 5000  -- ms
local steps = {}

local function isTaken(word, task)
    local step = steps[tonumber(task)]
    return step and step.word == word and GetCurTime() - step.time < ANSWERS_WITHIN
end

-- The first task with which he can go on here. Those that still run, or need a higher level, don't hide the others.
local function findStep(npc)
    for word, task in GetMainPlayer():QueryTaskStateString(npc):gmatch("(%a+):(%d+)") do
        if STEPS[word] and not isTaken(word, task) and
           GetMainPlayer():GetLevel() >= celldb("task"):cellToInt32(task, "TLEVEL") then
            return STEPS[word], task
        end
    end
end

function TouchTownsperson(npc)
    local row = npc:GetOrigID()
    local step, task = findStep(npc)
    if step then
        local words = celldb("task"):cellToInt32(task, step.words)
        say(npc, words, { [step.answer] = tonumber(task), [LATER] = 0 }, step.callback)
        first_evening()
    elseif FERRIES[row] and not hasWork(row) then
        EnterScene(FERRIES[row])
    elseif CHAPTERS[row] then
        OpenLittleMap(CHAPTERS[row])
    elseif SHOPS[row] then
        OpenShopPage(SHOPS[row])
    elseif EXCHANGES[row] then
        OpenShopConvertPage(EXCHANGES[row])
    else
        chat(npc, row)
    end
end

function EndCareerCelebration()
    SetPlayIsAnimation(false)
end

function OnChatAnswered(answer)
    local reply = replies[json.decode(answer).ret]
    if reply then
        CloseNpcTalkBox()
        reply()
    end
end

local function asks(word, request)
    return function(answer)
        local task = json.decode(answer).ret
        if task > 0 then
            CloseNpcTalkBox()
            steps[task] = { word = word, time = GetCurTime() }
            request(task)
        end
    end
end

OnTaskAccepted = asks("accept", s_addquest)
OnTaskHandedIn = asks("finish", s_shelloutquest)
