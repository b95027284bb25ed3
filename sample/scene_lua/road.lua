-- Keeps everybody on the road of the scene, and places the player there.
return function(x, y)
    GetCurrentScene():SetMinPosY(-3.8)
    GetCurrentScene():SetMaxPosY(-1.15)
    GetMainPlayer():SetPosXY(x, y)
end
