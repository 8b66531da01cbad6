// The resource bar's argument record.
#pragma once

#include "model/UIDataBase.h"
#include "ui/framework/screens/UIScene.h"

namespace Tolvane::Mirel::View::Panel {

struct MoneyUIData : UIDataBase {
  static constexpr int SHOP_SCENE_ARG_DEFRAULT = 0;
  static constexpr int SHOP_SCENE_ARG_TO_DIAMOND_SHOP_SET = 1;
  static constexpr int SHOP_SCENE_ARG_TO_RECHARGE_SHOP_SET = 2;
  static constexpr int SHOP_SCENE_ARG_TO_EXPEDITION_SHOP_SET = 3;

  explicit MoneyUIData(Ref<UIFrame::UIScene> uiscene) : uiscene(uiscene) {}

  Ref<UIFrame::UIScene> uiscene;  // the screen whose configuration the bar shows
};

}  // namespace Tolvane::Mirel::View::Panel
