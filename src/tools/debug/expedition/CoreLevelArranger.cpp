#include "tools/debug/expedition/CoreLevelArranger.h"

#include "assets/AssetsManager.h"
#include "core/UtilLog.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "tools/debug/expedition/DebugCore.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {

using Mirel::Data::Entity::ExpeditionNode;
using Mirel::Data::Entity::GameDataHelper;
using namespace ScreenTools;

namespace {

Ref<SceneObject> MakeRow(const char* name, const Ref<engine::Grid>& grid) {
  const Ref<SceneObject> row =
      AssetsManager::LoadAndInstantiate(std::string("UI/Prefab/DebugCore/") + name, AssetsType::UIPrefab);
  row->SetParent(grid->Owner(), false);
  return row;
}

// Its button may be the one that is being pressed, so it goes at the end of the frame.
void RemoveRow(const Ref<SceneObject>& row) {
  row->SetActive(false);
  engine::Destroy(row);
}

// A road whose constants are missing has no chests.
int OrNever(int count) { return count > 0 ? count : std::numeric_limits<int>::max(); }

}  // namespace

Ref<CoreLevelArranger> CoreLevelArranger::GetInstance() { return current_; }
int CoreLevelArranger::maxCoreLevelNum() { return GameDataHelper::GetInstance().GetCoreInstanceNum(); }
int CoreLevelArranger::chestPerCoreLevelNum() {
  return OrNever(GameDataHelper::GetInstance().GetCoreInstanceInterval());
}
int CoreLevelArranger::chestPerSlotNum() { return OrNever(GameDataHelper::GetInstance().GetCoreInstanceCumulation()); }

void CoreLevelArranger::Awake() {
  if (!current_) current_ = this;
  SetText(jumpLevelLabel, "");
  SetText(currLevelLabel, "");
  for (Part part : std::initializer_list<Part>{jumpInfoRegion, goBattleBtn, goChestBtn}) Hide(part);
}

// The available levels

void CoreLevelArranger::AddAvailableCoreLevel(int idx, int64_t id, const std::string& name) {
  availableLevelIDList.push_back(id);
  availableLevelIDDict.Set(id, idx);
  availableLevelNameList.push_back(name);
  const Ref<SceneObject> row = MakeRow("CoreLevelLabel", origCoreLevelGrid);
  SetText(row->GetInChildren<engine::Label>(), name);
  OnClick(row->GetInChildren<ButtonEx>(), {this, [this, idx] { TryAppendCoreLevel(idx); }});
  levelLabels_.push_back(row);
}

void CoreLevelArranger::LoadFinished() {
  origCoreLevelGrid->Reposition();
  initAid();
}

void CoreLevelArranger::initAid() {
  OnClick(reassignCoreLevelBtn, {this, &CoreLevelArranger::OnReassignCoreLevelBtnClick});
  OnClick(jump2CoreLevelBtn, {this, &CoreLevelArranger::OnJumpCoreLevelBtnClick});
}

void CoreLevelArranger::Mark(int levelIdx, bool isUsed) const {
  SetTint(levelLabels_.at(levelIdx)->GetInChildren<engine::Label>(), isUsed ? markedCol : origCol);
}

// The order

bool CoreLevelArranger::TryAppendCoreLevel(int levelIdx) {
  if (std::ssize(currCoreLevel) >= maxCoreLevelNum()) return false;
  const std::string& name = availableLevelNameList.at(levelIdx);
  if (std::ranges::count(currCoreLevel, levelIdx) > 0) {
    UtilLog::Log("{}已被使用，不可重复添加", name);
    return false;
  }
  currCoreLevel.push_back(levelIdx);
  const FightSlot slot = MakeRow("CoreLevelFightSlot", coreLevelSlotGrid)->Get<CoreLevelFightSlot>();
  slots_.push_back(slot);
  slot->slotIdx = static_cast<int>(slots_.size()) - 1;
  SetText(slot->IdxLabel, std::to_string(slots_.size()));
  SetText(slot->LvNameLabel, name);
  const auto wire = [&](const Ref<ButtonEx>& button, void (CoreLevelArranger::*handler)(FightSlot)) {
    OnClick(button, {this, [this, slot, handler] { (this->*handler)(slot); }});
  };
  wire(slot->LvNameBtn, &CoreLevelArranger::OnCoreLevelNameBtnClick);
  wire(slot->UpBtn, &CoreLevelArranger::OnCoreLevelUpBtnClick);
  wire(slot->DownBtn, &CoreLevelArranger::OnCoreLevelDownBtnClick);
  wire(slot->RmBtn, &CoreLevelArranger::OnCoreLevelRmBtnClick);
  coreLevelSlotGrid->Reposition();
  Mark(levelIdx, true);
  SetSyncAndUI(false);
  return true;
}

void CoreLevelArranger::OnCoreLevelNameBtnClick(FightSlot slot) {
  UtilLog::Log("OnCoreLevel-NameBtn-Click slotIdx:{} lvIdx:{}", slot->slotIdx, currCoreLevel.at(slot->slotIdx));
  if (!isSync_) return UtilLog::LogError("数据sync前, 设置跳转无效");
  jumpLevelProgressIndex = ConvertSlotIdx2ExpeditionIdx(slot->slotIdx);
  SetText(jumpLevelLabel, slot->LvNameLabel->Text());
}

void CoreLevelArranger::OnCoreLevelUpBtnClick(FightSlot slot) {
  UtilLog::Log("OnCoreLevel-UpBtn-Click slotIdx:{} lvIdx:{}", slot->slotIdx, currCoreLevel.at(slot->slotIdx));
  if (slot->slotIdx > 0) SwapSlot(slot, slots_[slot->slotIdx - 1]);
}

void CoreLevelArranger::OnCoreLevelDownBtnClick(FightSlot slot) {
  UtilLog::Log("OnCoreLevel-DownBtn-Click slotIdx:{} lvIdx:{}", slot->slotIdx, currCoreLevel.at(slot->slotIdx));
  if (slot->slotIdx + 1 < std::ssize(slots_)) SwapSlot(slot, slots_[slot->slotIdx + 1]);
}

void CoreLevelArranger::OnCoreLevelRmBtnClick(FightSlot slot) {
  UtilLog::Log("OnCoreLevel-RmBtn-Click slotIdx:{} lvIdx:{}", slot->slotIdx, currCoreLevel.at(slot->slotIdx));
  RmSlot(slot);
}

void CoreLevelArranger::SwapSlot(FightSlot fromSlot, FightSlot toSlot) {
  std::swap(currCoreLevel.at(fromSlot->slotIdx), currCoreLevel.at(toSlot->slotIdx));
  const std::string name = fromSlot->LvNameLabel->Text();
  SetText(fromSlot->LvNameLabel, toSlot->LvNameLabel->Text());
  SetText(toSlot->LvNameLabel, name);
  SetSyncAndUI(false);
}

// The list may have been scrolled by more rows than are left.
void CoreLevelArranger::LayOutFewer() {
  coreLevelSlotGrid->Reposition();
  coreLevelSlotGrid->Owner()->GetInParents<engine::ScrollView>()->RestrictWithinBounds(true);
}

void CoreLevelArranger::RmSlot(FightSlot rmSlot) {
  const int place = rmSlot->slotIdx;
  Mark(currCoreLevel.at(place), false);
  currCoreLevel.erase(currCoreLevel.begin() + place);
  slots_.erase(slots_.begin() + place);
  RemoveRow(rmSlot->Owner());
  LayOutFewer();
  for (int i = place; i < std::ssize(slots_); ++i) {
    slots_[i]->slotIdx = i;
    SetText(slots_[i]->IdxLabel, std::to_string(i + 1));
  }
  SetSyncAndUI(false);
}

void CoreLevelArranger::ClearSlots() {
  for (int level : currCoreLevel) Mark(level, false);
  for (const FightSlot& slot : slots_) RemoveRow(slot->Owner());
  slots_.clear();
  currCoreLevel.clear();
}

// Orders to be used again

void CoreLevelArranger::FillTempSaveList() {
  for (int number = 1; number <= maxTempSaveNum; ++number) appendTempSave(number);
  coreLevelSaveGrid->Reposition();
}

void CoreLevelArranger::appendTempSave(int number) {
  const SaveSlot slot = MakeRow("CoreLevelSaveSlot", coreLevelSaveGrid)->Get<CoreLevelSaveSlot>();
  SetText(slot->nameLabel, "Save" + std::to_string(number));
  SetTint(slot->nameLabel, origCol);
  OnClick(slot->loadBtn, {this, [this, slot] { OnCoreLevelSaveLoadClick(slot); }});
  OnClick(slot->writeBtn, {this, [this, slot] { OnCoreLevelSaveWriteClick(slot); }});
  OnClick(slot->clearBtn, {this, [this, slot] { OnCoreLevelSaveClearClick(slot); }});
}

void CoreLevelArranger::OnCoreLevelSaveLoadClick(SaveSlot slot) {
  if (slot->coreLevelSave.empty()) return;
  RebuildSlotFromSave(slot);
  SetSyncAndUI(false);
}

void CoreLevelArranger::OnCoreLevelSaveWriteClick(SaveSlot slot) {
  slot->coreLevelSave = currCoreLevel;
  SetTint(slot->nameLabel, markedCol);
}

void CoreLevelArranger::OnCoreLevelSaveClearClick(SaveSlot slot) {
  slot->coreLevelSave.clear();
  SetTint(slot->nameLabel, origCol);
}

void CoreLevelArranger::RebuildSlotFromSave(SaveSlot saveSlot) {
  ClearSlots();
  for (int level : saveSlot->coreLevelSave) TryAppendCoreLevel(level);
  LayOutFewer();
}

// To the server

void CoreLevelArranger::OnReassignCoreLevelBtnClick() {
  if (std::ssize(currCoreLevel) != maxCoreLevelNum()) return UtilLog::Log("点击无效1，当前关卡数量未填满");
  std::vector<std::string> points;
  for (int i = 1; i <= maxCoreLevelNum(); ++i) {
    points.push_back(std::to_string(availableLevelIDList.at(currCoreLevel[i - 1])));
    if (i % chestPerSlotNum() == 0) points.emplace_back("0");
  }
  DebugCore::GetInstance()->ReassignExpeditionNodes(points);
}

void CoreLevelArranger::OnJumpCoreLevelBtnClick() {
  if (jumpLevelProgressIndex == 0) return UtilLog::Log("不满足跳转条件1");
  if (e && jumpLevelProgressIndex == e->Index()) return UtilLog::Log("不满足跳转条件2");
  if (!isSync_) return UtilLog::Log("不满足跳转条件 not synced");
  DebugCore::GetInstance()->ReassignExpeditionProgressIndex(jumpLevelProgressIndex);
}

// From the server

void CoreLevelArranger::GetSyncData() { e = &CurrentUser().GetExpedition(); }

void CoreLevelArranger::RebuildSlotFromSyncData() {
  GetSyncData();
  ClearSlots();
  for (const ExpeditionNode& node : e->ExpeditionInfo()) {
    if (const int* level = availableLevelIDDict.Find(static_cast<int64_t>(node.InstanceID))) TryAppendCoreLevel(*level);
  }
  coreLevelSlotGrid->Reposition();
  SetSyncAndUI(true);
}

int CoreLevelArranger::ConvertExpeditionIdx2SlotIdx() const {
  const int interval = chestPerCoreLevelNum();
  return e->Index() - (e->Index() - e->Index() % interval) / interval - 1;
}

void CoreLevelArranger::SetSyncAndUI(bool sync) {
  if (!sync) {
    if (std::exchange(isSync_, false)) {
      for (Part part : std::initializer_list<Part>{jumpInfoRegion, goBattleBtn, goChestBtn}) Hide(part);
      SetText(currLevelLabel, "");
      SetText(jumpLevelLabel, "");
      currLevelInstanceIDStr.clear();
      jumpLevelProgressIndex = 0;
    }
    return;
  }
  GetSyncData();
  if (e->ExpeditionInfo().empty()) {
    UtilLog::LogError("尚未 获取远征数据 不可设置已同步标签");
    return SetSyncAndUI(false);
  }
  isSync_ = true;
  Show(jumpInfoRegion);
  SetText(jumpLevelLabel, "");
  jumpLevelProgressIndex = 0;
  UtilLog::Log("sync - e.Index ={}", e->Index());
  ShowCurrentPoint();
}

void CoreLevelArranger::ShowCurrentPoint() {
  constexpr int kPointsPerChest = 4;  // in the label
  const bool isBattle = e->Index() % chestPerCoreLevelNum() != 0;
  Show(goBattleBtn, isBattle);
  Show(goChestBtn, !isBattle);
  UtilLog::Log(isBattle ? "当前处于战斗关卡" : "当前处于宝箱关卡");
  if (!isBattle) {
    SetText(currLevelLabel, fmt::format("第{}个宝箱", e->Index() / kPointsPerChest));
    currLevelInstanceIDStr = "0";
    return;
  }
  // By the road itself, since levels that are not available have no slot. The player can also stand at its end.
  const auto& road = e->ExpeditionInfo();
  const bool isOnRoad = e->Index() > 0 && e->Index() <= std::ssize(road);
  const int* level =
      isOnRoad ? availableLevelIDDict.Find(static_cast<int64_t>(road[e->Index() - 1].InstanceID)) : nullptr;
  SetText(currLevelLabel, level ? availableLevelNameList.at(*level) : "");
  currLevelInstanceIDStr = level ? std::to_string(availableLevelIDList.at(*level)) : "";
}

// Nothing calls these

void CoreLevelArranger::OnReassignProgressIndex() {
  GetSyncData();
  e->SetIndex(jumpLevelProgressIndex);
  SetText(currLevelLabel, jumpLevelLabel->Text());
  SetText(jumpLevelLabel, "");
  SetSyncAndUI(true);
  UtilLog::Log("远征进度 ");
}

void CoreLevelArranger::OnUpdateCombatScore(const std::string& csVal) { SetText(combatScoreValLabel, csVal); }

void CoreLevelFightSlot::Describe(engine::TypeInfo<CoreLevelFightSlot>& type) {
  FIELDS(IdxLabel, LvNameLabel, LvNameBtn, UpBtn, DownBtn, RmBtn);
}

void CoreLevelSaveSlot::Describe(engine::TypeInfo<CoreLevelSaveSlot>& type) {
  FIELDS(nameLabel, loadBtn, writeBtn, clearBtn);
}

void CoreLevelArranger::Describe(engine::TypeInfo<CoreLevelArranger>& type) {
  FIELDS(origCoreLevelGrid, coreLevelSlotGrid, coreLevelSaveGrid, reassignCoreLevelBtn, jump2CoreLevelBtn, goBattleBtn,
         goChestBtn, currLevelLabel, jumpLevelLabel, jumpInfoRegion);
  OPTIONALS(combatScoreValLabel);
}

}  // namespace Tolvane
