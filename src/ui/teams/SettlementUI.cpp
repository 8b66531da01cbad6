#include "ui/teams/SettlementUI.h"

#include "battle/levels/PlayModeMngr.h"

namespace Tolvane::Mirel::View::Panel {

using Playmode::PlayModeMngr;

void SettlementUI::OpenPanel() { StartRoutine(LeaveSoon()); }

engine::Routine SettlementUI::LeaveSoon() {
  co_await engine::Seconds(1);
  EndGame();
}

void SettlementUI::Restart() {
  if (Playmode::IPlayMode* mode = PlayModeMngr::CurrentMode()) mode->OnCombatRestart();
}

void SettlementUI::EndGame() {
  if (Playmode::IPlayMode* mode = PlayModeMngr::CurrentMode()) mode->OnLoadOutBegin();
}

}  // namespace Tolvane::Mirel::View::Panel
