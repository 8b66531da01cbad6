// The root of the battle HUD, in the scene "BattleUIAddictive".
// Incomplete: no HUD window is opened, there is no joystick or boss banner, and the start, clear and defeat
// presentations are empty objects that last a moment.
#pragma once

#include "core/Function.h"
#include "ui/teams/SettlementUI.h"

namespace Tolvane {

// Shows and hides the HUD's windows as a group.
class BattleScreenPanel : public engine::Component {
 public:
  void OnLoadIn(bool isBanPauseBar);
  void OnRestart();

  bool isHide() const { return _isHide; }
  void ShowUI();
  void HideUI();  // also ends every press on the touch area
  void ToggleUI();
  void ShowPauseBar() {}
  void HidePauseBar() {}

 private:
  void SetHidden(bool hidden);

  bool _isHide = false;
};

class BattleUI : public engine::Component {
 public:
  static Ref<BattleUI> getInstance() { return _instance; }  // null outside a battle
  Ref<BattleScreenPanel> GetScreen() const { return screenPanel; }
  static Ref<BattleScreenPanel> Screen() { return _instance ? _instance->screenPanel : nullptr; }

  void OnLoadIn(bool isBanPauseBar);
  void OnRestart();
  void ResetStatusWindows() {}  // after a restart: timer, wave counter, skill bar, boss bar and NPC heads
  void SetCanRecvPlayerTouch(bool state);
  float AddStartAnimation(int level);  // returns its length in seconds
  void BossEnter(int64_t bossID, Function onCloseEvent = {});

  void OnCombatWin();
  void OnCombatLose() { OnCombatWin(); }
  // Both return the presentation, which destroys itself when it has played.
  Ref<SceneObject> Switch2WinUI();
  Ref<SceneObject> Switch2LoseUI();
  void AddSettlementUI(Mirel::View::Panel::SettlementUI::AnimTypes animType);

  Ref<SceneObject> temps;  // the layer of presentations, emptied by a restart

  void Awake() override;
  static void Describe(engine::TypeInfo<BattleUI>& type);

 private:
  Ref<SceneObject> AddPresentation(const char* name, float seconds);
  Ref<SceneObject> Switch2EndUI();

  static inline Ref<BattleUI> _instance;
  Ref<BattleScreenPanel> screenPanel;
};

}  // namespace Tolvane
