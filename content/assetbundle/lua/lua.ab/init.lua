-- The first script: the host runs it when the login scene has come.
Utils = {}

local EVENTS = 1

-- The opening film that the player has chosen in the options plays before he signs in.
local film = Tolvane.VideoManager.GetOPName()
if film then
  local isOfLesson, isLooping, depth = false, false, 80
  local mode = Tolvane.VideoManager.MovieControlMode.CancelOnInput
  Tolvane.VideoManager.GetInstance():Load(film, mode, isOfLesson, isLooping, depth)
end

-- The program asks for a page: 0 the lobby, 1 the events, 999 a restart, 1000 a new day.
function Utils.ShowPageC2L(page)
  Utils.page = page
  Lunvale.Util.Log("page " .. page)
  if page ~= EVENTS then return end
  local frame = Tolvane.Mirel.View.UIFrame
  local screens = frame.UISceneManager.getInstance()
  screens:Goto(screens:GetCurrentUISceneState(), frame.UISceneState(frame.UISceneID.ACTIVITY_SCENE))
end
