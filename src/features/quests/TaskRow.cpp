#include "features/quests/TaskRow.h"

#include "core/GlobalConstant.h"
#include "core/GlobalEnum.h"
#include "engine/ui/ProgressBar.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane {

using namespace ScreenTools;
using Mirel::GlobalConstant;

void TaskRow::ShowStatus(int status) const {
  const bool isWaiting = status == GlobalConstant::QUEST_STATUS_FINISH_NOT_RECEIVE;
  SetSpriteName(frame, isWaiting ? "row_lit" : "row_dark");
  SetSpriteName(fill, isWaiting ? "bar_mint" : "bar_gold");
  Show(mark, isWaiting);
}

void TaskRow::ShowProgress(bool isShown, int64_t count, int64_t target) const {
  Show(bar, isShown);
  bar->SetValue(target > 0 ? static_cast<float>(count) / static_cast<float>(target) : 0);
}

bool TaskRow::IsGuildMember() { return CurrentUser().GetGuild().GuildState() == 1; }

void TaskRow::ShowRewards(Ref<Mirel::View::Panel::UIPanelSingleContainer> place,
                          const std::vector<DrawResultData>& rewards) {
  constexpr float kScale = 0.45f;
  std::vector<UIDataPtr> cells;
  for (const DrawResultData& loot : rewards) {
    const auto type = static_cast<GlobalEnum::ResType>(loot.LootType);
    if (type == GlobalEnum::ResType::GuildVitality && !IsGuildMember()) continue;
    cells.push_back(std::make_shared<LotteryLootData>(loot.LootID, type, loot.Value, loot.Num, false));
  }
  place->Create(cells, kScale);
}

std::string TaskRow::CountText(int conditionType, int64_t count, int64_t target) {
  if (!UIUtil::QuestProgress(conditionType)) return "";
  const std::string rest = " / " + Grouped(target);
  return count < target ? Grouped(count) + Tinted(rest, Kit::kMist) : Grouped(target) + rest;
}

int TaskRow::OrderOf(int status) {
  if (status == GlobalConstant::QUEST_STATUS_FINISH_NOT_RECEIVE) return kWaiting;
  return status == GlobalConstant::QUEST_STATUS_NOT_FINISH ? kUnderWay : kClaimed;
}

void TaskRow::Describe(engine::TypeInfo<TaskRow>& type) { FIELDS(frame, mark, bar, fill); }

}  // namespace Tolvane
