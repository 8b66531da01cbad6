#include "features/activities/catchgame/MoneyGameControl.h"

#include "features/activities/catchgame/UIMoneyGame.h"
#include "ui/framework/UISceneManager.h"

namespace Tolvane::Mirel::View::Panel {

using UIFrame::UISceneManager;

void MoneyGameControl::OpenPanel(UIDataPtr data) {
  UIPanelBase::OpenPanel(std::move(data));
  moneyGame = Owner()->GetOrAdd<UIMoneyGame>();
  moneyGame->init();
  const auto settings = DataAs<MoneyGameControlUIDataBase>();
  if (!settings) return;
  moneyGame->grade = settings->grade;
  moneyGame->propID = settings->propID;
  moneyGame->propCount = settings->propCount;
}

void MoneyGameControl::ClosePanel(Function action) {
  if (moneyGame) moneyGame->OnLeave();
  UISceneManager::getInstance().DailyType = UISceneManager::Daily::Game;
  UIPanelBase::ClosePanel(std::move(action));
}

}  // namespace Tolvane::Mirel::View::Panel
