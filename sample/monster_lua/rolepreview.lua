-- The four figures that show the callings while a role is made.

local WEAPONS = { [11] = 80, [12] = 90, [13] = 400, [14] = 83 }  -- by the figure's model

function Start()
    this:SetWeaponModelID(WEAPONS[this:GetModelID()])
    -- The page looks at the origin.
    this:SetPosY(-0.8)
    this:PlayActionImmediately("s000", -1)
end

function OnClick()
    this:SetDirAngle(-25)
    this:PlayActionImmediately("a000", 1)
    this:PlayAction("s000", -1)
end
