// An earlier draw screen: two fixed pools, each drawn once or ten times. No template carries it today.
#pragma once

#include <vector>

#include "audio/AudioPlay.h"
#include "features/gacha/DrawInfo.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
class DrawSystemManagerView;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class LotteryResultPanel;

// It sends its draws itself. Animation events call DrawFinish, OpenResultPanel, ReDraw and the two of the sound.
class Lottery : public UIPanelSingle {
 public:
  static constexpr int PROGRESS_WEAPON_COUNT_MAX = 6;
  static inline Ref<Lottery> current;

  void OpenPanel(UIDataPtr data) override;
  void OnDrawButtonClick(const SceneObject& button);  // does what the object's name says
  void GetResultByGold(int count);
  void GetResultByDiamond(int count);
  void SetGoldButton(bool isOpen);
  void SetDiamondButton(bool isOpen);
  void DrawFinish();  // shows the lights of what the draw has brought
  void OpenResultPanel();
  void ReDraw();  // the latest kind once more
  void PlayWaitingSound();
  void StopWaitingSound();
  static std::string TimeString(int64_t seconds);  // "07:05:09"

  // Any of these may be missing.
  Ref<engine::Label> goldFreeTimeLabel, diamondFreeTimeLabel;  // until the next free draw
  Ref<SceneObject> goldFreeSprite, diamondFreeSprite;
  Ref<engine::Label> needGoldLabel, needGoldMultiplyLabel, needDiamondLabel, needDiamondMultiplyLabel;
  Ref<ButtonEx> returnButton, goldDrawButton, goldDrawTenButton, diamondDrawButton, diamondDrawTenButton;
  Ref<ButtonEx> closeGoldButton, closeDiamondButton, openGoldButton, openDiamondButton;
  Ref<engine::Animator> progressAnim;
  std::vector<Ref<SceneObject>> weaponEffs;  // each has a child for each rarity, named by it up to the first "_"
  std::vector<Ref<SceneObject>> weaponCenterEffsList, itemCenterEffsList;  // named in the same way
  Ref<SceneObject> goldCup, diamondCup, vessaCamera;
  Ref<LotteryResultPanel> resultPanel;

  int state = 0;  // the kind of the latest draw, as DrawArgu has it

  void Awake() override;
  static void Describe(engine::TypeInfo<Lottery>& type);

 private:
  void UpdateFreeTime();  // once a second
  void ShowFreeGold();
  void ShowFreeDiamond();
  void Draw(int type, const char* animation, Ref<SceneObject> cup);
  int LightWeapons();  // returns the highest rarity

  bool isGoldFree_ = false, isDiamondFree_ = false;
  Ref<DrawSystemManagerView> drawView_;
  Core::Manager::Audio::AudioPlayPtr waitingSound_;
};

// Lets the clip of a part open the result.
class LotteryProgressControl : public engine::Component {
 public:
  void OpenResultPanel();

  void Awake() override { lottery_ = Owner()->GetInParents<Lottery>(); }
  static void Describe(engine::TypeInfo<LotteryProgressControl>& type) { METHODS(OpenResultPanel); }

 private:
  Ref<Lottery> lottery_;
};

// Tells the odds of a kind of pools. Today the board of published tables does that.
class DrawProbPanel : public UIPanelSingle {
 public:
  using UIPanelSingle::OpenPanel;
  void OpenPanel(LuckDrawTypes kind);
  Function BackAction() override {
    return {this, [this] { ClosePanel({}); }};
  }

  Ref<engine::Label> probLabel, overviwe;
  Ref<ButtonEx> closeButton;

  void Awake() override;
  static void Describe(engine::TypeInfo<DrawProbPanel>& type) { FIELDS(probLabel, overviwe, closeButton); }
};

}  // namespace Tolvane::Mirel::View::Panel
