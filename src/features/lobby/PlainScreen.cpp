#include "features/lobby/PlainScreen.h"

#include "engine/base/Text.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/screens/UIScene.h"

namespace Tolvane::Mirel::View::Panel {

using namespace UIFrame;

void PlainScreen::Leave() {
  UISceneManager& screens = UISceneManager::getInstance();
  Ref<UIScene> own = screens.GetUIScene(screen);
  if (own && own->uIShowType == UIShowType::PopUp)
    own->Hide();
  else
    screens.BackPreScene();
}

void PlainScreen::GoTo(const std::string& screenNumber) {
  const auto next = static_cast<UISceneID>(engine::Text::ToInt(screenNumber).value_or(0));
  UISceneManager::getInstance().Goto(StateOf(screen, mData), StateOf(next));
}

void PlainScreen::Describe(engine::TypeInfo<PlainScreen>& type) {
  FIELDS(screen);
  METHODS(Leave, GoTo);
}

}  // namespace Tolvane::Mirel::View::Panel
