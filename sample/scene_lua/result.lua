-- How a fight has ended. A link may have broken unnoticed, so the server is told again until it has answered.
local AGAIN = 5000      -- ms
local CONNECTS = 180067  -- a text

local report, toldAt, isTold

local result = {}

-- For Start.
function result.forget()
    report, isTold = nil, false
end

-- Whether the fight is over.
function result.isTold()
    return isTold
end

-- The answer to the call comes after all that the server says to the report. While it is due, the game gives up a
-- link that stays silent.
local function send()
    toldAt = GetCurTime()
    report.send(unpack(report))
    rcall_NoBlock("echo", tostring(report.number), "result_heard")
end

-- The game calls it on the next link, before anything else is asked there: who leaves a fight has lost what the server
-- hasn't heard of.
function OnReconnected()
    if report then
        send()
    end
end

-- Calls `how`, which tells the server, with these arguments. The player no longer fights automatically.
function result.tell(how, ...)
    GetMainPlayer():StopAAI()
    report, isTold = { send = how, number = GetCurTime(), ... }, true
    send()
end

-- For Update. Whether the server has yet to answer.
function result.remind()
    if not report then
        return false
    elseif GetCurrentScene():GetScriptValue("result_heard") == report.number then
        report = nil
        SetRenderWaitting("", false)
    elseif GetCurTime() - toldAt > AGAIN then
        SetRenderWaitting(GetStringByID(CONNECTS), true)
        send()
    end
    return report ~= nil
end

return result
