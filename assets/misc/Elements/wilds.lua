-- The wilds: a map of blocks that the party searches. The server says what happens; this shows it, and sends where the
-- player wants to go and what he chooses there.
local Wilds = {}

local kInside, kTown = 8, 5  -- scenes
local kColumns, kBlock = 12, 64
local kStep, kPause = 0.28, 2  -- seconds from block to block, from one start to the next
local kTea = 100  -- copper, for each area that lies further out
local kNobodyStands = '队伍已无人能战，请到茶馆休息'
local kTooTired = 10118  -- this error's own text speaks of another strength

-- What a block can hold (SMType), and how it is shown. Who lies in wait is not.
local kBoss, kStore, kTeaHouse, kQuestion, kPuzzle, kTrade = 3, 5, 6, 7, 8, 9
local kFights = {[1] = true, [3] = true, [10] = true, [11] = true}
local kSigns = {
    [1] = 'fight', [2] = 'gift', [3] = 'boss', [4] = 'harvest', [5] = 'store', [6] = 'lantern',
    [7] = 'chat', [8] = 'book', [9] = 'hand', [10] = 'search',
}
local kWindows = {
    [kStore] = 'SearchMapShopWnd', [kQuestion] = 'SearchMapChooseWnd', [kPuzzle] = 'SearchMapChooseWnd',
    [kTrade] = 'SerachMapTradeWnd',
}

local function Server() return ElementHelper.GetController('SearchMapController') end
local function Name(index) return 'Map/Block' .. index end
local function PlaceOf(index) return index % kColumns * kBlock, index // kColumns * kBlock end

-- The node names the screen.
function Wilds:Init(node) return setmetatable({view = node.types.map, spoils = {}, clock = 0}, {__index = Wilds}) end

-- ---- The screen

-- The screen stands a moment longer than the party does.
function Wilds:OnClick(path, clicked)
    ElementHelper.HookEvent(self.view, path, function() if self.map then clicked() end end)
end

function Wilds:ShowBlock(block)
    local name = Name(block.Idx)
    local sign = not block.IsClear and not block.IsHinder and kSigns[block.DataType]
    self.screen:SetActive(name .. '/Rock', block.IsHinder)
    self.screen:SetActive(name .. '/Sign', sign and true or false)
    if sign then self.screen:SetPicture(name .. '/Sign', 'CommonImage', 'glyph_' .. sign) end
end

function Wilds:ShowParty()
    for place = 1, 4 do
        local member, name = self.map.TeamState[place], 'Side/Team/Member' .. place
        self.screen:SetActive(name, member ~= nil)
        if member then
            local skin = ElementHelper.GetConfig('SkinBase', member.RoleId * 100 + member.SkinId)
            local face = skin and skin.icon or ''
            self.screen:SetIcon(name .. '/Portrait/UnitIcon', 'unit', face)
            if place == 1 then self.screen:SetIcon('Map/Party/Face', 'unit', face) end
            self.screen:SetText(name .. '/Health/Text', member.IsDeath and '倒下' or member.PerHp .. '%')
            self.screen:SetFill(name .. '/Health', member.PerHp / 100)
        end
    end
end

-- What the server tells of the party's members is kept: who stays at home may come along again.
function Wilds:SetParty(members)
    self.map.TeamState = members
    for _, member in ipairs(members) do self.known[member.Id] = member end
    if self.screen then self:ShowParty() end
end

-- Who was not seen here yet counts as sound until the server says more.
local function Newcomer(id)
    local skin = Server():SkinOf(id)
    return {Id = id, RoleId = skin // 100, SkinId = skin % 100, PerHp = 100, IsDeath = false}
end

-- The answer to a change only names them, and 0 for a free place.
function Wilds:ChangeParty(ids)
    local members = {}
    for _, id in ipairs(ids) do
        if id ~= 0 then table.insert(members, self.known[id] or Newcomer(id)) end
    end
    self:SetParty(members)
end

function Wilds:ShowStrength()
    self.screen:SetText('Side/Strength/Text', '脚力 ' .. self.map.Vit .. '/100')
    self.screen:SetFill('Side/Strength', self.map.Vit / 100)
end

function Wilds:ShowHere()
    local here = self.blocks[self.map.CurIdx]
    local isTeaHouse = here.DataType == kTeaHouse
    self.screen:SetActive('Side/Rest', isTeaHouse)
    self.screen:SetText('Side/Rest/Text', '休息 ' .. kTea * here.Area .. '铜币')
    self.screen:SetActive('Side/Travel', isTeaHouse)
    self.screen:SetActive('Side/Places', false)
end

function Wilds:PutParty()
    local x, y = PlaceOf(self.map.CurIdx)
    self.screen:Move('Map/Party', x, y, 0)
end

function Wilds:Show()
    self.screen = ElementHelper.CreateComponent(self.view)
    for _, block in pairs(self.blocks) do
        self.screen:Copy('Map/Area' .. block.Area, 'Block' .. block.Idx)
        local x, y = PlaceOf(block.Idx)
        self.screen:Move(Name(block.Idx), x, y, 0)
        self:ShowBlock(block)
        self:OnClick(Name(block.Idx), function() self:WalkTo(block.Idx) end)
    end
    self.screen:Raise('Map/Party')
    self:PutParty()
    self:ShowParty()
    self:ShowStrength()
    self:ShowHere()
    self:OnClick('Side/Buttons/MapBtn', function()
        local column, row = self.map.CurIdx % kColumns, self.map.CurIdx // kColumns
        ElementHelper.ShowWindow('SearchMapMinMapWnd', column * 100 / kColumns, row * 100 / 9)
    end)
    self:OnClick('Side/Buttons/SpoilsBtn', function()
        if #self.spoils == 0 then return ElementHelper.ShowTips('还没有收获') end
        ElementHelper.RewardWnd(self.spoils)
    end)
    self:OnClick('Side/Buttons/TeamBtn', function()
        local members = {}
        for place, member in ipairs(self.map.TeamState) do members[place] = member.Id end
        Server():ChooseTeam(members)
    end)
    self:OnClick('Side/Rest', function() Server():C2L_SearchMapTouchOption(kTeaHouse, 0, 1) end)
    self:OnClick('Side/Travel', function() Server():C2L_SearchMapTeleportInfo() end)
    self:OnClick('Leave', function() Server():C2L_SearchMapLeaveGame() end)
    for place = 1, 3 do
        self:OnClick('Side/Places/Place' .. place, function() self:TravelTo(place) end)
    end
end

-- ---- On the way

function Wilds:TravelTo(place)
    local info = self.travel.Info[place]
    if info.Id == self.travel.CurBuildId then return ElementHelper.ShowTips('队伍就在这里') end
    if info.IsLock then return ElementHelper.ShowTips('还没有到过那家茶馆') end
    Server():C2L_SearchMapTeleport(info.Id)
end

function Wilds:WalkTo(index)
    if self.way then
        self.isHalted = true  -- after the next step
    elseif index == self.map.CurIdx then
        self:Touch()
    else
        Server():C2L_SearchMapMove(index)
    end
end

function Wilds:Walk()
    if not self.way or self.clock < self.nextStep then return end
    local reached = self.way[self.step]
    if reached and (self.isHalted or self.step == #self.way) then
        self.way, self.isHalted = nil, false
        Server():C2L_SearchMapStop(reached)
        return
    end
    self.step = self.step + 1
    self.nextStep = self.clock + kStep
    local x, y = PlaceOf(self.way[self.step])
    self.screen:Move('Map/Party', x, y, kStep)
end

-- A boss speaks before he fights.
function Wilds:Touch()
    local here = self.blocks[self.map.CurIdx]
    if here.IsClear or here.DataType == 0 then return end
    if self.map.IsOut and kFights[here.DataType] then return ElementHelper.ShowTips(kNobodyStands) end
    if here.DataType == kBoss and not self.hasTalked then
        ElementHelper.ShowWindow('TalkWnd', Server():GetSearchMapTalkIds(here.DataId))
    else
        Server():C2L_SearchMapTouch()
    end
end

-- ---- What the server says, by the number of its event

local kEvents = {}

kEvents[1] = function(self)
    if self.clock < (self.nextStart or 0) then return end  -- tapped twice
    self.nextStart = self.clock + kPause
    Server():C2L_SearchMapStartGame()
end
kEvents[2] = function(self, start)
    if start.RetCode ~= 0 then return ElementHelper.ShowError(start.RetCode) end
    self.map, self.blocks, self.known = start, {}, {}
    self:SetParty(start.TeamState)
    for _, block in ipairs(start.Blocks) do self.blocks[block.Idx] = block end
    ElementHelper.ChangeState(kInside)
end
kEvents[3] = function(self, found)
    for _, item in ipairs(found.Oitem) do table.insert(self.spoils, item) end
end
kEvents[4] = function(self, found) self.spoils = found.Oitem end
kEvents[5] = function(self, left)
    if left.Result ~= 0 then ElementHelper.ShowError(left.Result) end  -- home it is all the same
    if self.map then ElementHelper.ChangeState(kTown) end
    self.map, self.way = nil, nil
    for id = 6, 21 do  -- what came of the last steps before the party left concerns nobody any more
        while ElementHelper.GetEventID(id) do end
    end
end
kEvents[6] = function(self, way)
    if way.RetCode == kTooTired then return ElementHelper.ShowTips('脚力不足！') end
    if way.RetCode ~= 0 then return ElementHelper.ShowError(way.RetCode) end
    if #way.Idxs == 0 then return end  -- no way leads there
    self.way, self.step, self.nextStep, self.isHalted = way.Idxs, 0, self.clock, false
end
kEvents[7] = function(self, stop)
    if stop.RetCode ~= 0 then
        self:PutParty()  -- it never left
        return ElementHelper.ShowError(stop.RetCode)
    end
    self.map.CurIdx, self.way, self.hasTalked = stop.ToIdx, nil, false
    self:PutParty()
    self:ShowHere()
    self:Touch()
end
kEvents[8] = function(self, result)
    ElementHelper.ShowTips(result.IsWin and '战斗胜利' or '战斗失败')
    ElementHelper.ChangeState(kInside)
end
kEvents[9] = function(self, state)
    self.map.IsOut = state.IsOut
    if state.IsOut then ElementHelper.ShowTips(kNobodyStands) end
end
kEvents[10] = function(self, team) self:SetParty(team.TeamState) end
kEvents[11] = function(self, strength)
    self.map.Vit = strength.Vit
    if self.screen then self:ShowStrength() end
end
kEvents[12] = function(self, changed)
    for _, block in ipairs(changed.Blocks) do
        self.blocks[block.Idx] = block
        if self.screen then self:ShowBlock(block) end
    end
end
kEvents[13] = function(self, reward)
    self.hasWon = true
    if #reward.Oitem > 0 then ElementHelper.RewardWnd(reward.Oitem) end
end
kEvents[14] = function(self, team)
    if team.Result ~= 0 then return ElementHelper.ShowError(team.Result) end
    self:ChangeParty(team.Id)
end
kEvents[16] = function(self, travel)
    if travel.RetCode ~= 0 then return ElementHelper.ShowError(travel.RetCode) end
    kEvents[7](self, travel)
end
kEvents[17] = function(self, travel)
    self.travel = travel
    self.screen:SetActive('Side/Places', true)
    for place, info in ipairs(travel.Info) do
        local isThere = info.Id == travel.CurBuildId
        local text = isThere and '当前位置' or info.IsLock and '尚未到访' or '铜币 ' .. info.Price
        self.screen:SetText('Side/Places/Place' .. place .. '/Text', '茶馆' .. place .. '  ' .. text)
    end
end
kEvents[19] = function(self, touch)
    if touch.RetCode ~= 0 then return ElementHelper.ShowError(touch.RetCode) end
    self.hasWon = false
    local window = kWindows[touch.DataType]
    local here = self.blocks[self.map.CurIdx]
    -- The party may have gone on before the answer came.
    if window and here.DataType == touch.DataType then ElementHelper.ShowWindow(window, touch, tostring(here.DataId)) end
end
kEvents[20] = function(self, choice)
    if choice.RetCode ~= 0 then return ElementHelper.ShowError(choice.RetCode) end
    local isRiddle = choice.DataType == kQuestion or choice.DataType == kPuzzle
    if isRiddle and not self.hasWon then
        ElementHelper.ShowTips(choice.ResultChoose == 0 and '时间到了' or '什么也没有得到')
    end
end
kEvents[21] = function(self)
    self.hasTalked = true
    self:Touch()
end

-- Before the wilds are shown only these are listened to; the others wait. Whoever begins anew leaves first.
local kOutside = {1, 5, 2, 8}

function Wilds:OnUpdate()
    self.clock = ElementHelper.Now()
    local isInside = self.map and ElementHelper.InmapBattle()
    if self.screen and not isInside then
        self.screen:Close()
        self.screen = nil
    end
    if isInside and not (self.screen and self.screen:IsVisible()) then self:Show() end
    if isInside then
        for id = 1, 21 do
            if id ~= 18 then self:Take(id) end
        end
        if self.map and self.screen then self:Walk() end
    else
        for _, id in ipairs(kOutside) do self:Take(id) end
    end
    return 0
end

function Wilds:Take(id)
    local event = (self.map or id ~= 8) and ElementHelper.GetEventID(id)
    if event then kEvents[id](self, event.data) end
end

LuaNode.Regesiter('wilds', Wilds)
return Wilds
