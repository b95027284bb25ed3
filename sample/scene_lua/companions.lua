-- Made-up players whom the server brings along: nobody plays them, so they fight by themselves.
function fight_along(id)
    local companion = GetCurrentScene():GetPlayerByID(tonumber(id))
    if companion then
        StAAI(companion)
    end
end
