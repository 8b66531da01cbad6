#include "tools/debug/battle/DebugWindow.h"

#include "battle/hud/LogView.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/units/DebugBattleCacheData.h"
#include "core/GameApp.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/ui/PopupList.h"
#include "engine/ui/Toggle.h"
#include "model/player/ProtocolConstant.h"
#include "tools/debug/battle/AccountConfig.h"
#include "tools/debug/battle/DebugModeTools.h"
#include "tools/debug/battle/PlayerCfgSimulator.h"
#include "tools/leveleditor/tables/SelectLevelDataModel.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {
namespace {

DebugBattleCacheData& Flags() { return DebugBattleCacheData::Instance(); }
bool& UsesLocalLevels() { return Mirel::Playmode::PlayModeDebugHooks::Instance().isUseLocalInstJson; }

// Takes over the value of the switch that has just changed.
void TakeSwitch(bool& flag, std::string_view label) {
  flag = engine::Toggle::Current()->Value();
  UtilLog::Log("{}{}", label, engine::Text::Of(flag));
}

}  // namespace

DebugWindow::DebugWindow() = default;
DebugWindow::~DebugWindow() = default;

void DebugWindow::Awake() {
  accConfig = std::make_unique<LevelDesign::AccountConfig>();
  // A game that begins here has not been through the first scene, which brings it. Without it no charge or buff ends.
  if (!engine::FindFirst<GameApp>()) SceneObject::Create("GameApp")->Add<GameApp>();
  Mirel::Playmode::DebugModeTools::ConnectToServers();
}

// The switches show what earlier windows have set.
void DebugWindow::Start() {
  using Self = DebugWindow;
  const std::pair<bool, void (Self::*)()> rows[] = {
      {UsesLocalLevels(), &Self::OnUseLocalJsonSelectionChanged},
      {Flags().isFastER, &Self::OnEnergyRegenSelectionChanged},
      {Flags().isAllowOneHitKill, &Self::OnOneHitKillSelectionChanged},
      {Flags().isInitalFullER, &Self::OnInitalFullEnergySelectionChanged},
      {Flags().isAllowHideUI, &Self::OnAllowHideUIChanged},
      {Flags().isDisableMixedAIProxy, &Self::OnDisableMixedAIProxyChanged},
      {Flags().isAllowDynamicEnemy, &Self::OnDynamicEnemyCheckBoxChanged},
      {Flags().isConnRemote, &Self::OnConnRemoteServerSelectionChanged},
      {LogView::IsShown(), &Self::OnLogVisiableChanged},
  };
  for (size_t i = 0; i < std::min(flagSwitches.size(), std::size(rows)); ++i) {
    flagSwitches[i]->SetValue(rows[i].first);
    flagSwitches[i]->onChange.Add({this, rows[i].second});
  }
  switchesBtn->onClick.Set({this, [this] { switches->SetActive(true); }});
  if (const auto close = ScreenTools::Child<ButtonEx>(switches, "close"))
    close->onClick.Set({this, [this] { switches->SetActive(false); }});
  accConfig->InitData(Flags().isConnRemote);
}

void DebugWindow::RefreshTables() {
  slDM = &LevelDesign::SelectLevelDataModel::GetInstance();
  slDM->RefreshData();
  simulator = &LevelDesign::PlayerCfgSimulator::GetInstance();
  simulator->RefreshData();
}

void DebugWindow::OnUseLocalJsonSelectionChanged() { TakeSwitch(UsesLocalLevels(), "本地json="); }
void DebugWindow::OnEnergyRegenSelectionChanged() { TakeSwitch(Flags().isFastER, "高能="); }
void DebugWindow::OnOneHitKillSelectionChanged() { TakeSwitch(Flags().isAllowOneHitKill, "一键击杀="); }
void DebugWindow::OnInitalFullEnergySelectionChanged() { TakeSwitch(Flags().isInitalFullER, "初能="); }
void DebugWindow::OnAllowHideUIChanged() { TakeSwitch(Flags().isAllowHideUI, "隐UI="); }
void DebugWindow::OnDisableMixedAIProxyChanged() { TakeSwitch(Flags().isDisableMixedAIProxy, "禁用AI="); }
void DebugWindow::OnDynamicEnemyCheckBoxChanged() { TakeSwitch(Flags().isAllowDynamicEnemy, "动态怪="); }

void DebugWindow::OnConnRemoteServerSelectionChanged() {
  TakeSwitch(Flags().isConnRemote, " ======== isConnRemote=");
  accConfig->InitData(Flags().isConnRemote);
  Mirel::Data::NetIO::ProtocolConstant::SetURLBase(Flags().isConnRemote);
}

void DebugWindow::OnLogVisiableChanged() { LogView::SetShown(Owner(), engine::Toggle::Current()->Value()); }

void DebugWindow::Describe(engine::TypeInfo<DebugWindow>& type) { FIELDS(accPL, switches, switchesBtn, flagSwitches); }

}  // namespace Tolvane
