// The two ways to help: the one help panel, and the link into the scripted encyclopedia.
#pragma once

#include <string>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

//   if (auto help = HelpPanelControl::GetInstance()) help->OpenPanel("ShopHelp");
class HelpPanelControl : public UIPanelSingle {
 public:
  static Ref<HelpPanelControl> GetInstance();  // created on first use after each Close; null without its template

  using UIPanelSingle::OpenPanel;
  void OpenPanel(const std::string& textName);  // the key of a help text
  void OpenPanelByDesc(const std::string& desc);
  void Close();  // destroys it
  Function BackAction() override { return {this, &HelpPanelControl::Close}; }

  Ref<SceneObject> daily;  // carries the text's label
  Ref<ButtonEx> closeButton;
  Ref<engine::ScrollView> scroll;

  void Start() override;
  static void Describe(engine::TypeInfo<HelpPanelControl>& type);

 private:
  static Ref<HelpPanelControl> current_;
};

}  // namespace Tolvane::Mirel::View::Panel

namespace Tolvane {

// Makes its object open the encyclopedia when it is clicked.
class OpenBigLibraryComponent : public engine::Component {
 public:
  static void OpenBigLibrary(int oneLevel, int twoLevel, int pageIndex);  // at its start if oneLevel is 0

  std::string helpID;  // "2.1.3": the two levels and the page

  void Start() override;
  static void Describe(engine::TypeInfo<OpenBigLibraryComponent>& type);

 private:
  void OnClicked(Ref<SceneObject> clicked);
};

}  // namespace Tolvane
