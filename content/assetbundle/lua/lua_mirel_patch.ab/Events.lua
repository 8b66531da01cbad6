-- The page of the events: what is on, and of the chosen event its picture, its days and the way there.
-- The template Activity/Activity names this file, and its buttons call the functions of the table at the end.
local View, Util = Tolvane.Mirel.View, Lunvale.Util
local UISceneID, UserInfo = View.UIFrame.UISceneID, Tolvane.Mirel.Data.Entity.UserInfo
local Server = Tolvane.Mirel.Data.NetIO.ProtocolManager
local csv = ManagerCsv.GetInstance()

local GET_ALL_ACTIVITY = 31002
local DAY = 24 * 60 * 60

local page    -- the object with the template's parts
local chosen  -- the row of an event in the table Activity

local function GoTo(screen, record)
  local screens = View.UIFrame.UISceneManager.getInstance()
  screens:Goto(screens:GetCurrentUISceneState(), View.UIFrame.UISceneState(screen, record))
end

-- Where events lead: the column page_footer_button1 has the way, and page_footer_button_argument1 its argument.
local FESTIVAL, DRAWS, SHOP = 1, 2, 3
local ways = {}

-- The festival has another game each time: the argument is its row in ActivityGames. A server has one of them open.
-- Without one all are that the page lists, and the canned replies follow the game that the player's record names.
ways[FESTIVAL] = function(game)
  local festival = UserInfo.GetInstance():getActivityPlay()
  local function Enter()
    local isHere = View.UIFrame.UISceneManager.getInstance():CheckSceneIsShow(UISceneID.ACTIVITY_SCENE)
    if isHere then GoTo(UISceneID.ACTIVITY_PLAY_ROOT_SCENE) end  -- else he has left before the answer
  end
  if festival.Serial == game then return Enter() end
  local before, wasRunning = festival.Serial, festival.ActOpen
  festival.Serial, festival.ActOpen = game, true
  local fetch = Server.RuleFetch()
  fetch.OnFailedDelegate = function() festival.Serial, festival.ActOpen = before, wasRunning end
  Server.GetInstance():SendNormalMessageSeq({fetch}, Enter)
end

ways[DRAWS] = function(kind) GoTo(UISceneID.LOTTERY_SCENE, View.Panel.LotteryNewPanelData(kind, 0)) end
ways[SHOP] = function(shelf) GoTo(UISceneID.SHOP_SCENE, View.Panel.ShopData(true, shelf)) end

-- The key of the text that says what opens the event; nil when it is open.
local function LockOf(event)
  local isFestival = event.page_footer_button1 == FESTIVAL
  if isFestival and not UserInfo.GetInstance():getActivityPlay().IsOpen then return "CE41910" end
end

local function SetText(object, part, text) Util.Get(object, part, "Label").text = text end

local function Fill(key, value) return (csv:GetNameStatic(key):gsub("{0}", value)) end

local function DaysUntil(time)
  local days = math.ceil((time - GUtilTime.toUtcTimestamp()) / DAY)
  return days == 1 and csv:GetNameStatic("EventLastDay") or Fill("EventDaysLeft", days)
end

local function DateOf(time)
  return GUtilTime.UTC_START:AddSeconds(time + GUtilTime.HourOffset * 60 * 60):Format("yyyy/MM/dd HH:mm")
end

-- The cards and the large picture are the same part of the kit.
local function ShowOn(banner, event, ending)
  Util.Get(banner, "picture", "Sprite").spriteName = event.background
  SetText(banner, "label", csv:GetName(event.name))
  SetText(banner, "note", DaysUntil(ending))
end

local function Choose(event, ending, card)
  chosen, LastEvent = event, event.ID  -- the global outlives the page, which a fight takes down
  local cards = card.parent
  for i = 0, cards:ChildCount() - 1 do
    local each = cards:Child(i)
    Util.Child(each, "halo").active = each == card
    Util.Get(each, "frame", "Sprite").spriteName = each == card and "frame_4" or "frame_1"
  end
  local detail = Util.Child(page, "detail")
  ShowOn(Util.Child(detail, "picture"), event, ending)
  SetText(detail, "text", csv:GetName(event.desc))
  SetText(detail, "ending", Fill("EventEnding", DateOf(ending)))
end

-- Returns what a tap on the card does.
local function AddCard(template, event, ending)
  local card = GUtilUISuper.cloneObject(template, tostring(event.ID))
  local function Tap() Choose(event, ending, card) end
  ShowOn(card, event, ending)
  Util.Child(card, "lock").active = LockOf(event) ~= nil
  Util.AddClick(card, Tap)
  return Tap
end

-- The first child of the grid is the template of the cards. Whoever comes back finds the event that he had chosen.
local function ShowEvents(activities)
  local grid = Util.Child(page, "events/view/grid")
  local isNew = grid:ChildCount() == 1
  while grid:ChildCount() > 1 do SceneObject.Destroy(grid:Child(1)) end
  local show, before  -- the tap on the card to choose, and how many are above it
  for _, activity in ipairs(activities) do
    local event = csv:GetActivitys(activity.BaseID)[1]
    if event and activity.EndTime > GUtilTime.toUtcTimestamp() then
      local tap = AddCard(grid:Child(0), event, activity.EndTime)
      if not show or event.ID == LastEvent then show, before = tap, grid:ChildCount() - 2 end
    end
  end
  grid:Get("Grid"):Reposition()
  Util.Child(page, "detail").active = show ~= nil
  Util.Child(page, "empty").active = show == nil
  if not show then return end
  show()
  local list = Util.Get(page, "events/view", "ScrollView")
  if isNew and before > 0 then
    list:ScrollTo(grid:Child(before + 1))
  else
    list:RestrictWithinBounds(true)  -- he may have scrolled to events that are over now
  end
end

local Events = {}

function Events.OnEnable(_, object)
  page = object
  local request = LuaNetProxy()
  request:InitParams(GET_ALL_ACTIVITY)
  request:AppendKeyValue("roleid", UserInfo.GetInstance():GetPlayer().RoleID)
  request.ondata = function(response)
    if IsNil(page) then return end
    ShowEvents(protobuf.decode("activitymod.ActivityListLua", response.bytes).ActivityInstanceProtos)
  end
  request:SendMsg()
end

function Events.Enter()
  if Server.GetInstance():CheckNormalMsg() then return end
  local lock = LockOf(chosen)
  if lock then return NetworkAlertUI.TryShowWarningTipByTag(lock) end
  ways[chosen.page_footer_button1](chosen.page_footer_button_argument1)
end

return Events
