#include "features/activities/settlement/ActivitySettlement.h"

#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/modes/FloorRuleModes.h"
#include "battle/levels/modes/TowerRuleModes.h"
#include "battle/units/hero/HeroEntity.h"
#include "rules/ActivityScore.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/items/UIResSpriteEx.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::ActivityScore;
using Mode = Playmode::RewardingActivityPlayMode;

void AP5_SettlementOtherInfoItem::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto data = DataAs<AP5_SettlementOtherInfoItemData>();
  if (!data) return;
  SetText(Child<engine::Label>(Owner(), "Label"), data->name);
  const auto value = Child<engine::Label>(Owner(), "Label_Value");
  SetText(value, Grouped(data->value));
  SetTint(value, data->value > 0 ? Kit::kEmber : Kit::kGrey);
}

void AP5_SettlementItem::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto reward = DataAs<LotteryLootData>();
  if (!reward) return;
  UITool::DestroyChildren(icon);
  const auto cell = UIPanelBase::Create(reward, 1, icon, AssetsType::UIPrefab).As<UIResSpriteEx>();
  if (cell) cell->SetNumLabelTxt(0);
  SetText(countLabel, "×" + Grouped(reward->rawNum));
  Show(countLabel, reward->rawNum > 0);  // a servant has none
}

void AP5_SettlementItem::Describe(engine::TypeInfo<AP5_SettlementItem>& type) { FIELDS(icon, countLabel); }

// The panel

void ActivitySettlement::OpenPanel(UIDataPtr data) {
  UIPanelSingle::OpenPanel(std::move(data));
  SetText(SettlementActivityGameReward, StaticText("SettlementActivityGameReward"));
  SetText(SettlementActivityGameBonus, StaticText("SettlementActivityGameBonus"));
  SetText(SettlementActivityGameScore6, StaticText("SettlementActivityGameScore6"));
  const auto* mode = dynamic_cast<const Mode*>(Playmode::PlayModeMngr::CurrentMode());
  const std::optional<Result> result = mode ? Read(*mode) : std::nullopt;
  Show(otherInfo, result && result->hasLines);
  if (!result) {
    Hide(scoreContainer);
    return Hide(loot2);
  }
  ShowRewards(*mode, result->isRewardOptional);
  const Ref<SceneObject> rewards = loot1Icon->Owner()->Parent();
  const int64_t sum = ShowLines(*mode, *result);
  const int64_t score = result->score.value_or(sum);
  SetText(scoreLabel, Grouped(score) + " ");
  Show(scoreContainer, result->showsScoreWithLines ? result->hasLines : score > 0);
  Show(Child<engine::Sprite>(Owner(), "plate"), IsShown(scoreContainer) || IsShown(rewards) || IsShown(loot2));
}

void ActivitySettlement::ShowRewards(const Mode& mode, bool isOptional) {
  const auto fill = [](UIPanelSingleContainer& cells, const std::vector<DrawResultData>& loots) {
    cells.Create(UITool::GetLootDataList(loots));
  };
  fill(*loot1Icon, mode.DrawLoot);
  fill(*loot2Icon, mode.ExtraBonus);
  Show(loot1Icon->Owner()->Parent(), !isOptional || !mode.DrawLoot.empty());
  Show(loot2, !mode.ExtraBonus.empty());
}

int64_t ActivitySettlement::ShowLines(const Mode& mode, const Result& result) {
  const Ref<HeroEntity>& hero = HeroEntity::instance;
  const ActivityScore score(result.floor, result.handicap.value, hero ? hero->GetHPRate() : 0,
                            mode.GetQuestRemainningTime());
  const Line lines[] = {{"SettlementActivityGameScore1", score.floor},
                        result.handicap,
                        {"SettlementActivityGameScore3", score.health},
                        {"SettlementActivityGameScore4", score.time},
                        {"SettlementActivityGameScore5", score.level}};
  const Ref<AP5_SettlementOtherInfoItem> items[] = {item1, item2, item3, item4, item5};
  for (int i = 0; i < std::ssize(items); ++i)
    items[i]->SetData(std::make_shared<AP5_SettlementOtherInfoItemData>(StaticText(lines[i].key), lines[i].value));
  return score.Sum();
}

void ActivitySettlement::Describe(engine::TypeInfo<ActivitySettlement>& type) {
  FIELDS(scoreLabel, scoreContainer, loot2, otherInfo, loot1Icon, loot2Icon, SettlementActivityGameReward,
         SettlementActivityGameBonus, SettlementActivityGameScore6, item1, item2, item3, item4, item5);
}

// The rules. Buffs and raised attributes cost points.

std::optional<ActivitySettlement::Result> AP1_SettlementPanel::Read(const Mode& mode) const {
  if (!dynamic_cast<const Playmode::Rule1ActivityPlayMode*>(&mode)) return std::nullopt;
  return Result{.floor = mode.GetFloor(), .handicap = {"SettlementActivityGameScore7", ActivityScore::OfAttributes()}};
}

std::optional<ActivitySettlement::Result> AP3_SettlementPanel::Read(const Mode& mode) const {
  const auto* rule = dynamic_cast<const Playmode::Rule3ActivityPlayMode*>(&mode);
  if (!rule) return std::nullopt;
  return Result{.floor = rule->FloorBeforeBattle,
                .handicap = {"SettlementActivityGameScore2", ActivityScore::kPerBuff * rule->BuffCountBeforeBattle},
                .hasLines = !rule->isBuffLevel(rule->GetInstanceID()),
                .isRewardOptional = true,
                .showsScoreWithLines = true};
}

std::optional<ActivitySettlement::Result> AP4_SettlementPanel::Read(const Mode& mode) const {
  if (!dynamic_cast<const Playmode::Rule4ActivityPlayMode*>(&mode)) return std::nullopt;
  return Result{.floor = mode.FloorBeforeBattle,
                .handicap = {"SettlementActivityGameScore2", ActivityScore::kPerBuff * mode.BuffCountBeforeBattle},
                .isRewardOptional = true,
                .showsScoreWithLines = true};
}

std::optional<ActivitySettlement::Result> AP5_SettlementPanel::Read(const Mode& mode) const {
  if (!dynamic_cast<const Playmode::Rule5ActivityPlayMode*>(&mode)) return std::nullopt;
  constexpr int kHardSummit = 4;
  const int round = mode.CurrentR5RoundType();
  int64_t buffs = 0;
  for (const auto& buff : mode.CurrentLevelBuff(round)) buffs += buff.Count;
  if (!mode.LootBuffLayer.empty()) buffs -= mode.LootBuffLayer.front();  // it came with this win
  return Result{.floor = mode.GetFloor(),
                .handicap = {"SettlementActivityGameScore2", ActivityScore::kPerBuff * buffs},
                .hasLines = round == kHardSummit,
                .score = mode.CurBattleScore()};
}

}  // namespace Tolvane::Mirel::View::Panel
