// The buttons that draw once or ten times from a pool.
#pragma once

#include "features/gacha/DrawInfo.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

struct LuckDrawButtonData : UIDataBase {
  explicit LuckDrawButtonData(DrawInfoPtr pool) : drawInfo(std::move(pool)) {}

  DrawInfoPtr drawInfo;
};

// Shows the price, or that the draw is free, and hands a press to the draw screen.
class LuckDrawButton : public UIPanelSingle {
 public:
  void UpdatePanel() override;
  void OnButtonClick();

  DrawCountTypes drawCountType = DrawCountTypes::One;
  Ref<engine::Label> needCurrencyLabel;
  Ref<engine::Sprite> icon;  // of the currency; its atlas has them all
  Ref<ButtonEx> button;      // by default the one on this object
  Ref<CrystalBallButton> crystalBallButton;

  void Update() override;
  static void Describe(engine::TypeInfo<LuckDrawButton>& type);

 private:
  void Wire();
  void SetLessonKey();
  void DrawIcon();
  void DrawPrice();

  static constexpr int kFree = -1, kNothing = -2;  // in place of a price

  std::shared_ptr<LuckDrawButtonData> data_;
  int shownPrice_ = kNothing;
};

// Shifts its object sideways, the more the further it is from the middle of the panel.
class LuckDrawButtonOffset : public engine::Component {
 public:
  void UpdatePos();

  float offset = 0;  // has no effect
  Ref<engine::Panel> panel;

  void OnEnable() override { UpdatePos(); }
  void Update() override { UpdatePos(); }
  static void Describe(engine::TypeInfo<LuckDrawButtonOffset>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
