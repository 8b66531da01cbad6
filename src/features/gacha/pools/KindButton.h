// A pool in the row of the draw screen.
#pragma once

#include "features/gacha/DrawInfo.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

class LuckDrawButton;
class UIContainerWithSlider;

struct LFP_KindButtonData : UIDataBase {
  explicit LFP_KindButtonData(DrawInfoPtr pool);

  DrawInfoPtr drawInfo;
};

// The nearer it is to the middle of the row, the further its animation has come. The pool in the middle is the chosen
// one; only that shows its ball and its details.
class LFP_KindButton : public UIPanelSingle {
 public:
  void UpdatePanel() override;
  void SetSelectState(bool isSelect);

  Delegate<void(Ref<LFP_KindButton>)> OnClick;

  Ref<engine::Label> kindNameLabel, cutDownLabel;  // what it is called, and when it is free
  Ref<engine::Label> apCloseLabel;                 // when its activity closes
  Ref<engine::TextureWidget> buttonIcon;
  Ref<engine::Sprite> icon;  // of the currency; its atlas has them all
  Ref<engine::Label> currencyLabel;
  Ref<SceneObject> button;    // the area that takes taps
  Ref<SceneObject> freeMark;  // a draw is free

  // The template's child with all that stands beside the row. It moves there, since the row clips and scales.
  Ref<SceneObject> details;
  Ref<engine::Label> kindNameLabel2, apCloseLabel2;
  Ref<LuckDrawButton> drawButton, draw10Button;

  void Awake() override;
  void Start() override;
  void Update() override;
  void OnDisable() override;
  void OnDestroy() override;
  static void Describe(engine::TypeInfo<LFP_KindButton>& type);

 private:
  // What the countdowns tell. They are written anew when it changes, once a second at most.
  struct Times {
    bool canFree = false, isFree = false;
    int freeCount = 0, freeCountMax = 0;
    int64_t untilFree = 0, untilClosed = 0;  // seconds, rounded down
    bool operator==(const Times&) const = default;
  };

  void Wire();
  void OnEffectChange(Ref<UIPanelBase> panel, float closeness);
  Times TimesNow() const;
  void ShowFreeDraws(const Times& times);
  void ShowClosing(const Times& times);

  std::shared_ptr<LFP_KindButtonData> kindButtonData_;
  std::optional<Times> shownTimes_;
  Ref<ButtonEx> buttonEx_;
  Ref<CrystalBallButton> linkBall_;
  Ref<UIContainerWithSlider> container_;
  Ref<engine::Animator> animator_;
  float closeness_ = -1;
};

}  // namespace Tolvane::Mirel::View::Panel
