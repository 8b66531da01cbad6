// Feeds experience items to the servant that is shown.
#pragma once

#include <memory>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class SingleServantAddExpView;
}
namespace Tolvane::Mirel::Data::Entity {
struct ExpDevelopInfo;
}

namespace Tolvane::Mirel::View::Panel {

class BarBase;
class ExpProps;
class UIResSpriteExGrid;

// Items are booked at once on a preview. They leave the bag together when one of them runs out, and on closing.
class ServantLevelUpPanel : public UIPanelSingle {
 public:
  static inline Ref<ServantLevelUpPanel> current;

  using UIPanelSingle::OpenPanel;
  void OpenPanel(Function onCloseEvent);
  void ClosePanel(Function action) override;
  void Close() { ClosePanel({}); }
  Function BackAction() override { return {this, &ServantLevelUpPanel::Close}; }

  void BindView();                            // begins a new preview
  void Use(Ref<ExpProps> expProps, int num);  // asks first if much of a large item would be lost
  void LevelChangeEvent(Ref<BarBase> bar);
  void HideLevelUpEffect();

  Ref<UIResSpriteExGrid> expItemContainer;
  Ref<BarBase> expBar;
  Ref<SceneObject> levelUpAnimItem;  // is copied for each level gained
  Ref<SceneObject> emptyTips, levelUpEffect;
  Ref<engine::Sprite> headIcon;
  Ref<ButtonEx> closeButton;
  Function OnCloseEvent;
  std::shared_ptr<Data::Entity::ExpDevelopInfo> expDevelopInfo;
  Ref<SingleServantAddExpView> singleServantAddExpView;

  void Awake() override;
  static void Describe(engine::TypeInfo<ServantLevelUpPanel>& type);

 private:
  void Apply(Ref<ExpProps> expProps, int num);
  void Send();
};

}  // namespace Tolvane::Mirel::View::Panel
