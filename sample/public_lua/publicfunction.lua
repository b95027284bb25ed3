-- Runs twice, each time with globals of its own: as the script that the whole game shares, and as the main player's,
-- whose functions the server calls by name. Nothing may wait while the file itself runs.
require("public_lua/requests")

local SHADOW, FOOT_RING = 2001, 2803

function PreLoadModelBeforeEnterScene()
    local scene = GetCurrentScene()
    if scene then
        scene:AddPreLoadModelID(SHADOW)
        scene:AddPreLoadModelID(FOOT_RING)
    end
end

-- The server has given a task, or taken it.
function addquest(task)
    GetMainPlayer():AddQuest(task)
end

function shelloutquest(task)
    GetMainPlayer():ShellOutQuest(task)
end

-- From this level on the tracker shows circle tasks.
function check_showcircletask_level()
    return 18
end

-- For tracks: "server call autofight".
function autofight()
    StAAI(GetMainPlayer())
end

-- For tracks: "server call lesson".
function lesson()
    DoGamePromptGuide("guide_first_steps")
end

-- How many other players the settings can show: at least (0) and at most (1).
function c_check_screenshowplayernum(limit)
    return limit == 0 and 0 or 20
end
