// The root panel of the money mini-game's screen.
#pragma once

#include <string>

#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane {
class UIMoneyGame;
}

namespace Tolvane::Mirel::View::Panel {

class MoneyGameControl : public UIPanelBase {
 public:
  struct MoneyGameControlUIDataBase : UIDataBase {
    MoneyGameControlUIDataBase(std::string sGrade = "1", int64_t sPropID = 0, int sPropCount = 0)
        : grade(std::move(sGrade)), propID(sPropID), propCount(sPropCount) {}

    std::string grade;
    int64_t propID;
    int propCount;
  };

  void OpenPanel(UIDataPtr mData) override;
  void ClosePanel(Function action) override;
  void DirectClosePanel() { ClosePanel({}); }
  Function BackAction() override { return {this, &MoneyGameControl::GotoPrevStep}; }

  Ref<UIMoneyGame> moneyGame;
};

}  // namespace Tolvane::Mirel::View::Panel
