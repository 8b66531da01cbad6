// The resource bar's argument record.
#pragma once

#include "model/UIDataBase.h"
#include "ui/framework/screens/UIScene.h"

namespace Tolvane::Mirel::View::Panel {

struct MoneyUIData : UIDataBase {
  explicit MoneyUIData(Ref<UIFrame::UIScene> uiscene) : uiscene(uiscene) {}

  Ref<UIFrame::UIScene> uiscene;  // the screen whose configuration the bar shows
};

}  // namespace Tolvane::Mirel::View::Panel
