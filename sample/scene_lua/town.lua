-- What the scripts of all towns do. Gives a function that takes where one arrives, clear of the people and of what
-- lies over the left of the screen, and the town's people: { row of the monster table, x, y }.
require("public_lua/requests")

local FIRST_ID = 9000

return function(arrival, people)
    local hasArrived

    function Start()
        hasArrived = false
        GetMainPlayer():SetPosXY(arrival, -2)
        -- A bout that he has left in whatever way is over.
        GetMainPlayer():ResetCamp()
        SetFightSceneState(0)
    end

    function PreCreateMonster()
        for i, person in ipairs(people) do
            GetCurrentScene():AddPreLoadMonster(FIRST_ID + i, person[1], person[2], person[3], 0, false)
        end
    end

    function OnLoadFinish()
        for i in ipairs(people) do
            GetCurrentScene():ActiveMonster(FIRST_ID + i)
        end
    end

    -- Guides can't begin before one has arrived.
    function Update()
        if not hasArrived and GetGameState() == E_MAINLOOP then
            hasArrived = true
            DoGamePromptGuide("first_evening")
        end
    end

    -- All guides have gone with the old link.
    function OnReconnected()
        hasArrived = false
    end
end
