-- Shows what a swept dungeon has brought.
local Sweep = {}

function Sweep:Init() return self end

function Sweep:OnUpdate()
    local swept = ElementHelper.GetEventID(18)
    if swept then ElementHelper.ShowWindow('FastInstanceFinishWnd', swept.data) end
    return 0
end

LuaNode.Regesiter('sweep', Sweep)
