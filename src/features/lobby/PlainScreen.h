// The root panel of a screen whose feature is not built yet: it keeps the back key and its buttons working.
// Incomplete: goes when the last such screen has its own panel.
#pragma once

#include <string>

#include "ui/framework/panels/UIPanelSingle.h"
#include "ui/framework/screens/UISceneState.h"

namespace Tolvane::Mirel::View::Panel {

class PlainScreen : public UIPanelSingle {
 public:
  UIFrame::UISceneID screen = UIFrame::UISceneID::NOT_DEFINE;

  Function BackAction() override { return {this, &PlainScreen::Leave}; }
  void Leave();
  void GoTo(const std::string& screenNumber);

  static void Describe(engine::TypeInfo<PlainScreen>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
