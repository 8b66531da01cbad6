#include "tools/debug/battle/DebugBattle.h"

#include "battle/levels/PlayModeMngr.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/PopupList.h"
#include "features/teams/TeamTools.h"
#include "features/teams/selection/SelectCardsController.h"
#include "net/NetworkAlertUI.h"
#include "tools/debug/battle/AccountConfig.h"
#include "tools/debug/battle/DebugNormalMode.h"
#include "tools/debug/battle/PlayerCfgSimulator.h"
#include "tools/leveleditor/tables/LevelDesignConfig.h"
#include "tools/leveleditor/tables/SelectLevelDataModel.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {

using LevelDesign::AccountDataRow;
using LevelDesign::LevelDetailDataRow;
using Mirel::Playmode::ActionResult;
using Mirel::Playmode::DebugNormalMode;
using Mirel::Playmode::PlayModeMngr;

void DebugBattle::Awake() {
  DebugWindow::Awake();
  debugMode = Ref<Mirel::Playmode::IPlayMode>(PlayModeMngr::GetInstance().GetNewDebugNormal()).As<DebugNormalMode>();
}

void DebugBattle::Start() {
  if (!debugMode) return engine::Log::Error("DebugForBattle needs the developers' tools: start with --developer");
  auto& selection = LevelDesign::SelectLevelDataModel::GetInstance();
  const bool hasFought = selection.levelToFight == 0;
  if (hasFought && selection.isFoughtFromEditor) return ReturnToEditor();
  ScreenTools::Show(editorBtn, selection.isFoughtFromEditor);
  editorBtn->onClick.Set({this, [this] {
                            if (!ScreenTools::IsBusy()) ReturnToEditor();
                          }});
  btnGo->onClick.Set({this, &DebugBattle::ClickBattle});  // in place of what it does in the team screen
  DebugWindow::Start();
  FillInitInfo();
  isInitedData = true;
  ScreenTools::Hide(selectCardPanelCtrl);
}

void DebugBattle::ReturnToEditor() {
  LevelDesign::SelectLevelDataModel::GetInstance().isFoughtFromEditor = false;
  engine::Scenes::Load(LevelDesign::LevelDesignConfig::WorkshopSceneName);
}

// The lists

void DebugBattle::FillInitInfo() {
  RefreshTables();
  // The editor's level, or else the one that was fought last
  firstLevel_ = std::exchange(slDM->levelToFight, 0);
  if (firstLevel_ == 0) firstLevel_ = debugMode->GetInstanceID();
  FillAccInfo();
  FillLevelInfo();
}

void DebugBattle::FillAccInfo() {
  const std::optional<AccountDataRow> last = debugMode->accDR;
  int chosen = 0;
  accPL->Clear();
  for (const AccountDataRow& account : accConfig->accList) {
    if (account == last) chosen = static_cast<int>(accPL->Items().size());
    accPL->Add(account.accName, account);
    UtilLog::Log(" acc ={}", account.accName);
  }
  accPL->Choose(chosen);
}

void DebugBattle::FillLevelInfo() {
  levelSetPL->Clear();
  for (const LevelSetDataRow& set : slDM->levelSetDataList) levelSetPL->Add(std::to_string(set.id) + set.name, set.id);
  slDM->SelectLevel(firstLevel_);
  levelSetPL->Choose(slDM->currLevelSetIdx);
}

void DebugBattle::updateLevelDetailSelector(int64_t levelSetID) {
  levelDetailPL->Clear();
  const auto levels = slDM->levelDetailDataMap.find(levelSetID);
  if (levels == slDM->levelDetailDataMap.end()) return;
  int chosen = 0;
  for (const LevelDetailDataRow& level : levels->second) {
    if (level.id == firstLevel_) chosen = static_cast<int>(levelDetailPL->Items().size());
    if (level.isJsonFileExist)
      levelDetailPL->Add(level.uiName, level.id);
    else
      levelDetailPL->Add(level.uiName + "(不可用)");
  }
  levelDetailPL->Choose(chosen);
  slDM->currLevelDetailIdx = chosen;
}

void DebugBattle::OnAccountSetSelectionChanged() {
  const Value account = accPL->Data();
  if (debugMode)
    debugMode->BindAccInfo(account.Is<AccountDataRow>() ? std::optional(account.Get<AccountDataRow>()) : std::nullopt);
}

void DebugBattle::OnLevelSetSelectionChanged() {
  const int chosen = levelSetPL->Chosen();
  if (chosen < 0 || !debugMode) return;
  slDM->currLevelSetIdx = chosen;
  updateLevelDetailSelector(levelSetPL->Data().As<int64_t>());
  if (ChosenLevel() == 0) return;
  debugMode->SetInstanceID(ChosenLevel());
  debugMode->StartDebugGameFromLogin({this, &DebugBattle::OpenTeam});
}

void DebugBattle::OnLevelSetDetailSelectionChanged() {
  const int chosen = levelDetailPL->Chosen();
  if (!isInitedData || chosen < 0) return;
  if (ChosenLevel() == 0) return UtilLog::LogError("这个关卡：{} 还无法运行哦，缺少json文件！", levelDetailPL->Value());
  slDM->currLevelDetailIdx = chosen;
  UtilLog::Log("这个关卡： slDM.currLevelDetailIdx ={}", chosen);
}

int64_t DebugBattle::ChosenLevel() const { return levelDetailPL->Data().As<int64_t>(); }

void DebugBattle::OnConnRemoteServerSelectionChanged() {
  DebugWindow::OnConnRemoteServerSelectionChanged();
  FillAccInfo();
}

// The battle

void DebugBattle::OpenTeam() { selectCardPanelCtrl->OpenPanel(nullptr); }

void DebugBattle::ClickBattle() {
  if (!debugMode || ScreenTools::IsBusy()) return;
  const ActionResult check = debugMode->IsAble2BeginGame();
  if (check == ActionResult::playmodeStateCondFail)
    return UtilLog::LogError("mode 状态机异常 mode state={}", TeamTools::NameOf(debugMode->GetState()));
  if (check == ActionResult::svSelectCondFail)
    return NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::BATTLE_NEED_SELECT_SV);
  if (check != ActionResult::succ || ChosenLevel() == 0) return;

  debugMode->SetInstanceID(ChosenLevel());
  if (!simulator->CaculateData(debugMode->GetInstanceID(), debugMode->GetSelectedSvCardIDArr(),
                               debugMode->GetSelectedWpCardIDArr()))
    return UtilLog::LogError(" 错误的计算");
  debugMode->UpdateAndThenLoadin(*simulator);
}

void DebugBattle::Describe(engine::TypeInfo<DebugBattle>& type) {
  FIELDS(levelSetPL, levelDetailPL, btnGo, editorBtn, selectCardPanelCtrl);
  OPTIONALS(tf_SVCheckList);
  METHODS(OnAccountSetSelectionChanged, OnLevelSetSelectionChanged, OnLevelSetDetailSelectionChanged, ClickBattle);
}

}  // namespace Tolvane
