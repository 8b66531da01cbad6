// The window of the scene "DebugForBattle", where developers fight any level with a simulated team.
#pragma once

#include "tools/debug/battle/DebugWindow.h"

namespace Tolvane::Mirel::Playmode {
class DebugNormalMode;
}
namespace Tolvane::Mirel::View::Panel {
class SelectCardsController;
}

namespace Tolvane {

struct DebugConstant {
  static constexpr const char* DebugBattleSceneName = "DebugForBattle";
  static constexpr const char* DebugCoreSceneName = "DebugForCore";
  static constexpr const char* MainScenePath = "Assets/DebugForBattle.scene.json";
};

// Choosing a level set signs the test account in, which then picks its team in the ordinary team screen. The fight
// button there, or here, gives the account the simulated team and loads the battle, whose way back leads to a new
// window.
//
// It begins with the level that the level editor has left in SelectLevelDataModel::levelToFight.
class DebugBattle : public DebugWindow {
 public:
  void FillInitInfo();
  void FillAccInfo();
  void FillLevelInfo();
  void updateLevelDetailSelector(int64_t levelSetID);

  // Handlers of the lists
  void OnAccountSetSelectionChanged();
  void OnLevelSetSelectionChanged();
  void OnLevelSetDetailSelectionChanged();
  void OnConnRemoteServerSelectionChanged() override;
  void ClickBattle();

  Ref<engine::PopupList> levelSetPL, levelDetailPL;
  Ref<ButtonEx> btnGo;
  Ref<ButtonEx> editorBtn;  // back to the level editor, for who has come from there
  Ref<SceneObject> tf_SVCheckList;
  bool isInitedData = false;
  Ref<Mirel::View::Panel::SelectCardsController> selectCardPanelCtrl;
  Ref<Mirel::Playmode::DebugNormalMode> debugMode;

  void Awake() override;
  void Start() override;
  static void Describe(engine::TypeInfo<DebugBattle>& type);

 private:
  void OpenTeam();
  void ReturnToEditor();
  int64_t ChosenLevel() const;  // 0 for one without a level file

  int64_t firstLevel_ = 0;  // the one that the lists begin with
};

}  // namespace Tolvane
