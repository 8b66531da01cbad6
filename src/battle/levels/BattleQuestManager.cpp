#include "battle/levels/BattleQuestManager.h"

#include "battle/levels/PlayModeMngr.h"
#include "engine/core/Services.h"
#include "model/UserInfo.h"
#include "model/progress/ObservableSingleLevel.h"
#include "model/progress/Progress.h"

namespace Tolvane {

BattleQuestManager& BattleQuestManager::GetInstance() { return engine::Services::Get<BattleQuestManager>(); }

bool BattleQuestManager::JudgeIfSwipeUnlocked(bool isWin) const {
  if (!isWin || !bonusReached) return false;
  const auto* mode = Mirel::Playmode::PlayModeMngr::GetInstance().GetCurrPlayMode();
  const auto& progress = Mirel::Data::Entity::UserInfo::GetInstance().GetProgress();
  auto* level = mode ? progress.GetLevelByID(mode->GetInstanceID()) : nullptr;
  if (level && !level->CanSweep()) level->SetCanSweep(true);
  return true;
}

}  // namespace Tolvane
