-- How a fight has ended. A link may have broken unnoticed, so the server is told again until it has answered.
local AGAIN = 5000  -- ms
-- In a scene of kind 0, where a fight needs no server before its end, the game never gives up a silent link.
local NEEDS_SERVER = 9

local report, toldAt, kind

local result = {}

-- For Start.
function result.forget()
    report = nil
end

local function send()
    toldAt = GetCurTime()
    report.send(unpack(report))
end

-- Calls `how`, which tells the server, with these arguments.
function result.tell(how, ...)
    report = { send = how, ... }
    kind = GetCurrentScene():GetSceneType()
    GetCurrentScene():SetSceneType(NEEDS_SERVER)
    send()
end

-- For Update.
function result.remind()
    if report and GetCurTime() - toldAt > AGAIN then
        send()
    end
end

-- The server has answered.
function result_heard()
    if report then
        report = nil
        GetCurrentScene():SetSceneType(kind)
    end
end

return result
