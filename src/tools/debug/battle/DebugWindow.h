// What the windows of the developer scenes share: test accounts, and the switches that battles obey.
#pragma once

#include <memory>
#include <vector>

namespace Tolvane::LevelDesign {
class AccountConfig;
class PlayerCfgSimulator;
class SelectLevelDataModel;
}  // namespace Tolvane::LevelDesign

namespace Tolvane {

class ButtonEx;

class DebugWindow : public engine::Component {
 public:
  DebugWindow();
  ~DebugWindow() override;

  // Handlers of the switches
  void OnUseLocalJsonSelectionChanged();
  void OnEnergyRegenSelectionChanged();
  void OnOneHitKillSelectionChanged();
  void OnInitalFullEnergySelectionChanged();
  void OnAllowHideUIChanged();
  void OnDisableMixedAIProxyChanged();
  void OnDynamicEnemyCheckBoxChanged();
  virtual void OnConnRemoteServerSelectionChanged();
  void OnLogVisiableChanged();

  LevelDesign::SelectLevelDataModel* slDM = nullptr;
  LevelDesign::PlayerCfgSimulator* simulator = nullptr;
  std::unique_ptr<LevelDesign::AccountConfig> accConfig;
  Ref<engine::PopupList> accPL;
  Ref<SceneObject> switches;                      // the window of the switches, with its close button
  Ref<ButtonEx> switchesBtn;                      // opens it
  std::vector<Ref<engine::Toggle>> flagSwitches;  // in the order of their handlers

  void Awake() override;  // also finds the servers
  void Start() override;
  static void Describe(engine::TypeInfo<DebugWindow>& type);

 protected:
  void RefreshTables();  // the designers may have changed them
};

}  // namespace Tolvane
