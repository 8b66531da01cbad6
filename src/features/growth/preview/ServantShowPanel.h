// The base of the screens that show a servant from the tables alone: the isle, and pages behind tabs.
#pragma once

#include "engine/ui/UiTween.h"
#include "features/growth/development/HubPanel.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

class LoadUIPanelSingle;
class UIPanelSingleContainer;

class ServantShowPanel : public ServantPanel {
 public:
  static constexpr const char* kMain = "Main";

  void OpenChild(std::string child);  // the open page closes, as "Main" closes all
  void OnButtonClick(Ref<SceneObject> button);

  Ref<engine::Label> nameLabel;
  Ref<UIPanelSingleContainer> imageContainer;  // holds the servant's picture
  Ref<engine::TweenPosition> stand;            // of the isle; ends where no page is open
  Ref<ButtonEx> imageButton;
  Ref<SceneObject> mainPage;  // may be absent; makes room for the others
  Ref<UIPanelSingle> currentOpen;
  std::string currentTag;

  void Awake() override;
  static void Describe(engine::TypeInfo<ServantShowPanel>& type);

 protected:
  struct Tab {
    std::string name;  // its button is named after it: "Button_Spell"
    Ref<ButtonEx> button;
    Ref<LoadUIPanelSingle> loader;
  };
  virtual std::vector<Tab> Tabs() const = 0;

  void ShowServant(int64_t servant, int serial, Color tint);
  void RedrawPages();
};

}  // namespace Tolvane::Mirel::View::Panel
