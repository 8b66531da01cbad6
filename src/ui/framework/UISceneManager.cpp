#include "ui/framework/UISceneManager.h"

#include "battle/levels/BattleResult.h"
#include "battle/levels/PlayModeMngr.h"
#include "net/ProtocolConstant.h"

namespace Tolvane::Mirel::View::UIFrame {

void UISceneManager::BackFromBattle() {
  ++returnsFromBattle;
  Playmode::IPlayMode* mode = Playmode::PlayModeMngr::CurrentMode();
  if (!mode || mode->GetBattleResult().isDirty) return;
  Data::NetIO::ProtocolConstant::Instance().NotFinishBattleReturnMainUI = true;
  mode->GenerateUserInfoSimpleWhenQuit();
}

}  // namespace Tolvane::Mirel::View::UIFrame
