-- 妙算, a screen made of scripts alone: copy it for one of your own. It takes
--   a layout that no class of the game uses: mapawardpage.xml; failinworldbosspage.xml is free, too
--   this file, which CommonPage.lua requires
--   something that opens it: an icon of luaactivitypage_lua.lua
local CLOSE, SAYINGS, QUESTION, ASK = 4, 10, 11, 12

local function page()
    return GameManager:GetInstance():GetInterface():GetMapAwardPage()
end

local function control(id, kind)
    return tolua.cast(page():GetControl(id), "ga::ui::" .. kind)
end

function open_oracle()
    page():BeginPopup()
    g_wait(0, "watch_oracle")
end

-- Every frame, for as long as it is open.
function watch_oracle()
    if not page():IsVisible() then
        return
    end
    if control(CLOSE, "Button"):TestClick() then
        page():EndPopup()
        return
    end
    local question = control(QUESTION, "EditBox")
    if control(ASK, "Button"):TestClick() and question:GetLength() > 0 then
        rcall_NoBlock("echo", question:GetEditTextUTF8(), "oracle_answered")
        question:Clear()
    end
    g_wait(0, "watch_oracle")
end

-- The server's answer comes by way of publicfunction.lua.
function show_saying(question)
    local first, last = 62640, 62643
    local saying = GetStringByID(first + #question % (last - first + 1))
    control(SAYINGS, "ListBox"):InsertItem(question .. "　" .. saying)
end
