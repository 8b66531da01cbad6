// The root of the battle HUD, in the scene "BattleUIAddictive".
#pragma once

#include "assets/AssetsManager.h"
#include "battle/levels/runtime/Battle2DUIManager.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {

class BossEnter;
class JoyStick2D;

// Opens the HUD's windows, and shows and hides them in two groups: all controls and bars, and the "pause bar" of status
// windows.
class BattleScreenPanel : public Mirel::View::Panel::UIPanelSingle {
 public:
  void OnLoadIn(bool isBanPauseBar);  // a forced tutorial has no pause bar
  void OnRestart();

  bool isHide() const { return isHide_; }
  void ShowUI();
  void HideUI();  // also ends every press on the touch area
  void ToggleUI();
  void ShowPauseBar();
  void HidePauseBar();
  void SetPauseBar(bool isShow) { isShowPauseBar_ = isShow; }  // while true, ShowPauseBar does nothing

  void OpenPausePanel();

  void OpenPanel(Mirel::View::Panel::UIDataPtr) override { UIPanelSingle::OpenPanel(nullptr); }
  void ClosePanel(Function) override { UIPanelSingle::ClosePanel({}); }
  static void Describe(engine::TypeInfo<BattleScreenPanel>& type);

 private:
  void SetHidden(bool hidden);

  bool isHide_ = false;
  bool isShowPauseBar_ = false;
};

// The battle reaches it through Battle2DUIManager.
class BattleUI : public engine::Component {
 public:
  static Ref<BattleUI> getInstance() { return instance_; }  // null outside a battle
  Ref<BattleScreenPanel> GetScreen() const { return screenPanel_; }
  static Ref<BattleScreenPanel> Screen() { return instance_ ? instance_->screenPanel_ : nullptr; }

  void OnLoadIn(bool isBanPauseBar);
  void OnRestart();
  void ResetStatusWindows();  // after a restart: timer, wave counter, held weapon, boss bar and NPC heads
  void SetCanRecvPlayerTouch(bool state);
  void ToggleJoyStickLayer(bool state);
  float AddStartAnimation(int level);  // returns its length in seconds
  void BossEnter(int64_t bossID, Function onCloseEvent = {});

  void OnCombatWin();
  void OnCombatLose() { OnCombatWin(); }
  // These four return the presentation, which destroys itself when it has played; null without its template.
  Ref<SceneObject> Switch2WinUI();
  Ref<SceneObject> Switch2LoseUI();
  Ref<SceneObject> AddClearAnimation() { return AddEndAnimation(true); }
  Ref<SceneObject> AddFailAnimation() { return AddEndAnimation(false); }
  void AddSettlementUI(Mirel::View::Panel::SettlementAnimTypes animType);

  Ref<SceneObject> temps;  // the layer of presentations, emptied by a restart
  Ref<JoyStick2D> joyStick;

  void Awake() override;
  void Update() override;  // the back key
  static void Describe(engine::TypeInfo<BattleUI>& type);

 private:
  void ConnectToBattle();
  Ref<SceneObject> AddEndAnimation(bool isWin);

  static inline Ref<BattleUI> instance_;
  Ref<BattleScreenPanel> screenPanel_;
  Ref<Tolvane::BossEnter> bossEnter_;  // created for the first boss
};

}  // namespace Tolvane
