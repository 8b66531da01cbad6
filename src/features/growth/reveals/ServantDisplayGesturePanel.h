// The page on which the player chooses the posture of the servant in the lobby: six cards at a time.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class UserPlayerManagerViewBase;
}

namespace Tolvane::Mirel::View::Panel {

class ResBarPanelController;
class UIPanelSingleContainer;

// The main screen opens it, and turns the lobby's camera to the servant. A tap tries a posture on, and closing the page
// keeps the last one that was tried.
class ServantDisplayGesturePanel : public UIPanelSingle {
 public:
  static constexpr int MAX_COUNT_ONE_SCREEN = 6;
  static constexpr const char* PREFAB_PATH = "UI/Prefab/ServantDisplayGesturePanel";
  static inline Ref<ServantDisplayGesturePanel> current;

  static Ref<ServantDisplayGesturePanel> GetInstance();  // made on first use; null without its template

  void OpenPanel(UIDataPtr data) override;
  void UpdatePanel() override;
  void OnItemClick(int64_t id);
  void ClosePanel(Function action) override;
  Function BackAction() override { return {this, &ServantDisplayGesturePanel::Leave}; }
  void Leave();

  Ref<ButtonEx> prevButton, nextButton, closeButton;
  Ref<UIPanelSingleContainer> items;
  Ref<SceneObject> pages;  // a dot for each page
  int64_t selectID = 0;    // tried on last
  int index = 0;           // of the page
  Ref<UserPlayerManagerViewBase> userPlayerManagerView;

  void Awake() override;
  static void Describe(engine::TypeInfo<ServantDisplayGesturePanel>& type);

 private:
  int LastPage() const;
  void Turn(int pagesOn);
  void ShowPages();

  Ref<ResBarPanelController> resourceBar_;
};

struct SDGP_ItemData : UIDataBase {
  using UIDataBase::UIDataBase;  // its id is the board action's
};

class SDGP_Item : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<engine::Label> nameLabel, wayLabel;    // and how to get it
  Ref<engine::Sprite> icon, thumb, wayIcon;  // the thumb has the size of its sprite
  Ref<SceneObject> lockIcon, halo;
  Ref<ButtonEx> button;

  void Awake() override;
  static void Describe(engine::TypeInfo<SDGP_Item>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
