#include "features/quests/achievements/AchievementController.h"

#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "features/quests/RewardCell.h"
#include "features/quests/achievements/AchievementSystemManagerView.h"
#include "model/GameDataHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using ResType = GlobalEnum::ResType;

void AchievementController::Awake() {
  UIPanelSingle::Awake();
  current = this;
  UnfinishedGrid->sorting = engine::Grid::Custom;
  UnfinishedGrid->compare = &AchievementController::Comparison;
  OnClick(swichButton->Get<ButtonEx>(), {this, &AchievementController::ShowList});
  OnClick(closeButton, {this, &AchievementController::CloseButton});
}

void AchievementController::AddConfigItem() {
  UIPanelSingle::AddConfigItem();
  btnList.push_back(swichButton->Get<ButtonEx>());
}

void AchievementController::OpenPanel(UIDataPtr data) {
  UIPanelSingle::OpenPanel(std::move(data));
  Init();
}

void AchievementController::CloseButton() { UIFrame::UISceneManager::getInstance().BackPreScene(); }

// The lists

void AchievementController::Init() {
  UnfinishedGrid->Reposition();
  FinishedGrid->Reposition();
  ShowOne(false);
}

void AchievementController::ShowList() {
  ShowOne(!showsFinished_);
  FreshOtherUIGrid();
  Show(ChildAt(swichButton, 0), !showsFinished_);
  Show(ChildAt(swichButton, 1), showsFinished_);
}

void AchievementController::ShowOne(bool finished) {
  showsFinished_ = finished;
  Show(UnfinishedScroll, !finished);
  Show(FinishedScroll, finished);
  UnfinishedScroll->ResetPosition();
  FinishedScroll->ResetPosition();
}

void AchievementController::FreshUIGrid() { UnfinishedGrid->RepositionNextUpdate(); }
void AchievementController::FreshOtherUIGrid() { FinishedGrid->RepositionNextUpdate(); }

namespace {

void DestroyRows(const engine::Component& grid) {
  for (const Ref<SceneObject>& row : grid.Owner()->Children()) engine::Destroy(row);
}

}  // namespace

void AchievementController::DestroyAchievementList() { DestroyRows(*UnfinishedGrid); }
void AchievementController::DestroyFinishList() { DestroyRows(*FinishedGrid); }

int AchievementController::Comparison(Ref<SceneObject> x, Ref<SceneObject> y) {
  const auto first = x ? x->Get<AchievementInProgressView>() : nullptr;
  const auto second = y ? y->Get<AchievementInProgressView>() : nullptr;
  if (!first || !second) return 0;
  const auto keyOf = [](AchievementInProgressView& row) {
    return std::pair(row.Model().Status.Get(), engine::Text::ToInt(row.Owner()->Name()).value_or(0));
  };
  const auto order = keyOf(*first) <=> keyOf(*second);
  return order < 0 ? -1 : order > 0;
}

// Reward cells

namespace {

enum Part { kCount, kIcon, kShardMark, kCurrency, kFrame };

void ShowCurrency(Ref<SceneObject> cell, const char* sprite) {
  for (const int part : {kIcon, kShardMark, kFrame}) Hide(ChildAt(cell, part));
  Show(ChildAt(cell, kCurrency));
  SetSpriteName(ChildAt<engine::Sprite>(cell, kCurrency), sprite);
}

void ShowThing(Ref<SceneObject> cell, const std::string& icon, const char* mark, const std::string& frame) {
  for (const int part : {kIcon, kShardMark, kFrame}) Show(ChildAt(cell, part));
  Hide(ChildAt(cell, kCurrency));
  SetIcon(ChildAt<engine::Sprite>(cell, kIcon), icon);
  SetSpriteName(ChildAt<engine::Sprite>(cell, kShardMark), mark);
  SetSpriteName(ChildAt<engine::Sprite>(cell, kFrame), frame);
}

void ShowEquip(Ref<SceneObject> cell, int64_t id) {
  const auto row = Data::Entity::GameDataHelper::GetAchieveRewardEquip(id);
  if (row.size() == 2)
    ShowThing(cell, std::get<std::string>(row[0]), UIUtil::WHOLE, UIUtil::GetEquipSprite(std::get<int>(row[1])));
}

void ShowItem(Ref<SceneObject> cell, int64_t id) {
  const auto row = Data::Entity::GameDataHelper::GetAchieveRewardItem(id);
  if (row.size() != 3) return Hide(cell);
  const int type = std::get<int>(row[2]);
  ShowThing(cell, std::get<std::string>(row[0]), type == 1 || type == 3 ? UIUtil::WHOLE : UIUtil::SHARD,
            UIUtil::GetSprite(std::get<int>(row[1]), type));
}

}  // namespace

void AchievementController::SetItem(Ref<SceneObject> cell, const DrawResultData& reward) {
  const auto type = static_cast<ResType>(reward.LootType);
  cell->Get<RewardItem>()->SetInfo(reward.LootID, type);
  SetText(ChildAt<engine::Label>(cell, kCount), RewardCell::CountOf(reward));
  switch (type) {
    case ResType::RoleExp:
      return ShowCurrency(cell, UIUtil::EXP);
    case ResType::Gold:
      return ShowCurrency(cell, UIUtil::GOLD);
    case ResType::Csc:
      return ShowCurrency(cell, UIUtil::CSC);
    case ResType::Diamond:
      return ShowCurrency(cell, UIUtil::DIAMOND);
    case ResType::Equip:
      return ShowEquip(cell, reward.LootID);
    case ResType::Item:
      return ShowItem(cell, reward.LootID);
    default:
      return;
  }
}

void AchievementController::Describe(engine::TypeInfo<AchievementController>& type) {
  FIELDS(UnfinishedScroll, UnfinishedGrid, FinishedScroll, FinishedGrid, swichButton);
  OPTIONALS(closeButton);
  METHODS(ShowList, CloseButton);
}

void RewardItem::SetInfo(int64_t rewardID, ResType type) {
  id = rewardID;
  currType = type;
}

void RewardItem::OnPress(bool down) {
  if (currType != ResType::Equip && currType != ResType::Item) return;
  isPress = down;
  if (down && id == 0) UtilLog::LogError("id为空");
}

}  // namespace Tolvane::Mirel::View::Panel
