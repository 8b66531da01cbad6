-- The first script: the host runs it when the login scene has come.
Utils = {}

-- The program asks for a page: 0 the lobby, 1 the activities, 999 a restart, 1000 a new day.
function Utils.ShowPageC2L(page)
  Utils.page = page
  Lunvale.Util.Log("page " .. page)
end
