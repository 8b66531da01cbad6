-- The first script: the host runs it when the login scene has come.
Utils = {}

-- The program asks for a page: 0 the lobby, 1 the activities, 999 a restart, 1000 a new day.
function Utils.ShowPageC2L(page)
  Utils.page = page
  Lunvale.Util.Log("page " .. page)
  if page == 1 then Tolvane.NetworkAlertUI.TryShowWarningTipByTag("The event board has not opened yet.") end
end

-- Incomplete: the challenges have no window yet.
UIActivitiesChallenge = {}

function UIActivitiesChallenge.AddShow()
  Tolvane.NetworkAlertUI.TryShowWarningTipByTag("The challenges have not opened yet.")
end

-- Incomplete: the library has no window yet.
UIBigLibrary = {}

function UIBigLibrary.AddShow()
  Tolvane.NetworkAlertUI.TryShowWarningTipByTag("The library has not opened yet.")
end
