#include "tools/debug/expedition/DebugCore.h"

#include "battle/levels/PlayModeMngr.h"
#include "battle/units/DebugBattleCacheData.h"
#include "config/FileUtils.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/codec/Codec.h"
#include "engine/files/Files.h"
#include "engine/ui/PopupList.h"
#include "engine/ui/Toggle.h"
#include "features/teams/selection/SelectCardsController.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/player/ObservablePlayer.h"
#include "net/NetworkAlertUI.h"
#include "proto/csc.pb.h"
#include "tools/debug/battle/PlayerCfgSimulator.h"
#include "tools/debug/expedition/CoreLevelArranger.h"
#include "tools/debug/expedition/CoreLevelSvCtrl.h"
#include "tools/debug/expedition/DebugExpeditionMode.h"
#include "tools/leveleditor/tables/SelectLevelDataModel.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {

using LevelDesign::AccountDataRow;
using LevelDesign::LevelDetailDataRow;
using Mirel::Playmode::DebugExpeditionMode;
using Mirel::Playmode::IPlayMode;
using Mirel::Playmode::PlayModeMngr;

namespace {

constexpr int kManyEntries = 999;
constexpr const char* kChest = "0";
constexpr Color kWaitingTint{1, 0.8f, 0.8f, 1};

}  // namespace

DebugCore::DebugCore() = default;
DebugCore::~DebugCore() = default;
Ref<DebugCore> DebugCore::GetInstance() { return current_; }

void DebugCore::Awake() {
  current_ = this;
  DebugWindow::Awake();
  debugMode = Ref<IPlayMode>(PlayModeMngr::GetInstance().GetNewDebugExpedition()).As<DebugExpeditionMode>();
}

void DebugCore::Start() {
  if (!debugMode) return engine::Log::Error("DebugForCore needs the developers' tools: start with --developer");
  DebugWindow::Start();
  // The team screen's own button, which would report to the lobby
  CoreLevelSvCtrl::GetInstance()->svPickup->FightingBtn->onClick.Set({this, &DebugCore::ClickBattle});
  FillInitInfo();
}

// The lists

void DebugCore::FillInitInfo() {
  RefreshTables();
  FillCoreLevelInfo();
  FillCoreAccInfo();
}

void DebugCore::FillCoreLevelInfo() {
  updateAvailableCoreLevel(slDM->coreLevelSetID);
  clArranger->FillTempSaveList();
}

void DebugCore::updateAvailableCoreLevel(int64_t levelSetID) {
  const auto levels = slDM->levelDetailDataMap.find(levelSetID);
  if (levels == slDM->levelDetailDataMap.end()) return;
  int idx = 0;
  for (const LevelDetailDataRow& level : levels->second)
    clArranger->AddAvailableCoreLevel(idx++, level.id, level.uiName);
  clArranger->LoadFinished();
}

void DebugCore::FillCoreAccInfo() {
  accPL->Clear();
  for (const AccountDataRow& account : accConfig->coreAccList) {
    accPL->Add(account.accName, account);
    UtilLog::Log(" core acc ={}", account.accName);
  }
  accPL->Choose(loadDefaultAccIdx());
}

int DebugCore::loadDefaultAccIdx() const {
  const std::string& folder = FileUtils::APPLICATION_PERSIST_DATA_PATH();
  if (!engine::Files::Exists(folder + "/" + defaultAccFileName)) return 0;
  const std::string text = FileUtils::LoadFile2String(folder, defaultAccFileName).value_or("");
  const int idx = engine::Text::ToInt(text).value_or(0);
  return idx >= 0 && idx < std::ssize(accConfig->coreAccList) ? idx : 0;
}

void DebugCore::saveDefaultAcc(int idx) {
  if (idx < 0 || idx >= std::ssize(accConfig->coreAccList)) return;
  const std::string& folder = FileUtils::APPLICATION_PERSIST_DATA_PATH();
  FileUtils::DeleteFile(folder, defaultAccFileName);
  FileUtils::WriteToFile(folder, defaultAccFileName, std::to_string(idx));
}

// Choosing the present account again signs it in anew.
void DebugCore::Switch2NewAcc() {
  const Value chosen = accPL->Data();
  if (!debugMode || !chosen.Is<AccountDataRow>()) return;
  const AccountDataRow account = chosen.Get<AccountDataRow>();
  const auto& accounts = accConfig->coreAccList;
  const auto idx = std::ranges::find(accounts, account) - accounts.begin();
  UtilLog::Log(" do save when swtich to new acc:{} name={}", idx, account.accName);
  if (currAccDR != account) {
    currAccDR = account;
    saveDefaultAcc(static_cast<int>(idx));
    CurrentUser().GetExpedition().SetExpeditionInfo({});  // the answer for a role without a road changes nothing
  }
  UtilLog::Log("###########################");
  UtilLog::Log("####### core init #########");
  UtilLog::Log("###########################");
  debugMode->BindAccInfo(*currAccDR);
  debugMode->StartDebugGameFromLogin({this, &DebugCore::OnCoreHttpInitFinished});
}

// Where the player stands, or the one behind the chest there. 0 at the end of the road.
int64_t DebugCore::NextLevel() {
  const auto& expedition = CurrentUser().GetExpedition();
  const auto& road = CurrentUser().GetExpedition().ExpeditionInfo();
  for (int point = std::max(expedition.Index(), 1); point <= std::ssize(road); ++point) {
    if (road[point - 1].InstanceID != 0) return static_cast<int64_t>(road[point - 1].InstanceID);
  }
  return 0;
}

void DebugCore::OnCoreHttpInitFinished() {
  debugMode->ClearCache();
  debugMode->SetInstanceID(NextLevel());  // for which the team screen rates the team
  UtilLog::Log(">>>>>>>>>>>>>>>>>>>>>>>>>>>>>>>");
  UtilLog::Log(">>>>>>>>>----Finish---->>>>>>>>");
  UtilLog::Log(">>>>>>>>>>>>>>>>>>>>>>>>>>>>>>>");
  CoreLevelSvCtrl::GetInstance()->FillData();
  clArranger->RebuildSlotFromSyncData();
}

void DebugCore::OnSvAdjustCheckChanged() {
  ScreenTools::Show(CoreLevelSvCtrl::GetInstance()->svAdjSlots, engine::Toggle::Current()->Value());
}

// The road

void DebugCore::SetCscInstance(const cscmod::CscInstance& state) {
  cscInstance_ = std::make_unique<cscmod::CscInstance>(state);
  cscInstance_->DiscardUnknownFields();  // it may be sent back
}

std::string DebugCore::doSerialize(const cscmod::CscInstance& obj) { return engine::Base64(obj.SerializeAsString()); }

void DebugCore::ReassignExpeditionNodes(const std::vector<std::string>& ids) {
  if (!cscInstance_) return UtilLog::LogError("尚未 获取远征数据");
  cscInstance_->clear_instanceids();
  for (const std::string& id : ids) cscInstance_->add_instanceids(engine::Text::ToInt64(id).value_or(0));
  cscInstance_->set_entercount(kManyEntries);
  debugMode->UpdateExpeditionNodeInfo(doSerialize(*cscInstance_), {this, &DebugCore::OnCoreHttpInitFinished});
}

void DebugCore::ReassignExpeditionProgressIndex(int jumpLevelProgressIndex) {
  if (!cscInstance_) return UtilLog::LogError("尚未 获取远征数据");
  cscInstance_->set_curinstanceserial(jumpLevelProgressIndex);
  cscInstance_->set_entercount(kManyEntries);
  const std::string info = doSerialize(*cscInstance_);  // with the role's old level
  cscInstance_->set_todayrolelevel(CurrentPlayer().Level());
  debugMode->UpdateExpeditionNodeInfo(info, {this, &DebugCore::OnCoreHttpInitFinished});
}

void DebugCore::OnReassignCoreLevelFinished() {
  CoreLevelSvCtrl::GetInstance()->ClearAllSVEnergy();
  clArranger->SetSyncAndUI(true);
  UtilLog::Log(" OnReassignCoreLevelFinished end");
}

void DebugCore::updateServants() {
  const CoreLevelSvCtrl& servants = *CoreLevelSvCtrl::GetInstance();
  simulator->PrepareCoreData(servants.roleLvAdjSlot->GetRoleLv(), servants.sidUsingArr, servants.weaponIdUsingArr,
                             servants.AdjustSlots());
  debugMode->UpdatePlayerAndServant(*simulator, {this, &DebugCore::OnCoreHttpUpdateServantsFinished});
}

// The buttons

bool DebugCore::IsReady() const {
  if (isStartBtnProessing) return false;
  if (!clArranger->GetIsSync()) UtilLog::LogError("核心数据 未sync");
  return clArranger->GetIsSync();
}

void DebugCore::ClickBattle() {
  if (!IsReady()) return;
  const SelectCardsData* team = CoreLevelSvCtrl::GetInstance()->svPickup->currentData.get();
  const IPlayMode::Selection weapons = debugMode->GetSelectedWpCardIDArr();
  std::vector<int64_t> fighters, owners, arms;
  for (int place = 0; team && place < IPlayMode::kTeamSize; ++place) {
    if (team->servants[place] == 0) continue;
    fighters.push_back(team->servants[place]);
    owners.push_back(team->rids[place]);
    arms.push_back(weapons[place]);
  }
  if (fighters.empty()) return UtilLog::LogError("未选择 参战的Vireen");
  const std::string& level = clArranger->currLevelInstanceIDStr;
  if (level.empty() || level == kChest) return UtilLog::LogError("关卡ID 或状态 不正确,无法开战，请联系开发人员");

  DebugBattleCacheData::Instance().currentLevel = level;
  debugMode->SelectCards(fighters, owners);  // they move up, so the places behind them have to be emptied
  for (int i = 0; i < std::ssize(fighters); ++i) debugMode->SetServantAndWeapon(i, fighters[i], arms[i]);
  if (team->GetSelectsHp() <= 0) return UtilLog::LogError("参战Vireen，总HP必须大于0！");

  ScreenTools::SetText(btnGo->Owner()->GetInChildren<engine::Label>(), "连接中");
  btnGo->SetIsEnabled(false);
  btnGo->normal = kWaitingTint;
  btnGo->SetState(engine::Button::Normal, true);
  debugMode->GoBattle();
  isStartBtnProessing = true;
}

void DebugCore::ClickChest() {
  if (!IsReady()) return;
  const std::string& level = clArranger->currLevelInstanceIDStr;
  if (level != kChest) return UtilLog::LogError(" 当前关卡ID 不是正确,无法开战，请联系开发人员");
  DebugBattleCacheData::Instance().currentLevel = level;
  debugMode->GoChest({this, &DebugCore::OnCoreHttpInitFinished});
}

void DebugCore::ShowLevels() { ScreenTools::Show(clArranger); }
void DebugCore::HideLevels() { ScreenTools::Hide(clArranger); }

void DebugCore::ClickReset() {
  if (CurrentUser().GetExpedition().EnterCount() < 1) return NetworkAlertUI::TryShowWarningTipBox("重置次数不足！");
  debugMode->ResetCore({this, &DebugCore::OnCoreHttpInitFinished});
}

void DebugCore::Describe(engine::TypeInfo<DebugCore>& type) {
  FIELDS(clArranger, btnGo);
  OPTIONALS(svIDInput, levelSetPL, levelDetailPL, btnResetCore, tf_SVCheckList);
  METHODS(OnAccountSetSelectionChanged, OnSvAdjustCheckChanged, ClickBattle, ClickChest, ClickReset, ShowLevels,
          HideLevels);
}

}  // namespace Tolvane
