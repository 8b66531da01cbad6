#include "support/TestBattle.h"

#include "battle/levels/model/InstanceSettingData.h"
#include "battle/levels/runtime/BattleQuestManager.h"

namespace Tolvane {

void UseQuest(int remainingSeconds) {
  using Mirel::Level::BattleQuestManager;
  Mirel::Level::Model::InstanceSettingData level;
  auto& quest = level.QuestInfo;
  quest.BonusType = static_cast<int>(BattleQuestManager::LevelBonusType::Time);
  quest.BonusParam = remainingSeconds;
  quest.WinJudgement = quest.LoseJudgement = std::vector(9, BattleQuestManager::kEmptyCell);
  quest.Triggers.emplace();
  if (remainingSeconds >= 0) quest.Triggers->push_back({"TimeLimit", {std::to_string(remainingSeconds)}});
  BattleQuestManager::GetInstance().OnLoadIn(level);
}

}  // namespace Tolvane
