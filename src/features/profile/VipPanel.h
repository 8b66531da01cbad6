// The VIP screen: the player's level with its privileges, and how his experience has grown and will grow.
#pragma once

#include <vector>

#include "ui/framework/panels/UIPanelSingle.h"

namespace engine {
class ProgressBar;
class ScrollView;
}  // namespace engine

namespace Tolvane {
class ButtonEx;
class UserPlayerManagerView;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class VipPanel : public UIPanelSingle {
 public:
  static inline Ref<VipPanel> current;  // the latest one

  void Init();                         // fills the main view
  void InitFinishedView();             // fills the other one, and shows it
  static int64_t GetLimit(int level);  // the experience in all that completes this level

  void Awake() override;
  void OpenPanel(UIDataPtr data) override;
  static void Describe(engine::TypeInfo<VipPanel>& type);

  Ref<SceneObject> mainView, developView;  // one of them is shown
  Ref<engine::Sprite> level;
  Ref<engine::Label> nextLevel, exp, point, remindValue;
  Ref<engine::Sprite> slider;
  std::vector<Ref<SceneObject>> lvs;  // the privileges, each with "label" and "state", which holds both marks
  Ref<SceneObject> closeShopTitle;    // while no activity runs
  Ref<ButtonEx> vip2Gift, vip5Gift;   // on the privileges of these levels, while the gift of the day waits
  Ref<ButtonEx> LookBtn, returnBtn, goShopBtn, returnVipMainBtn;

  // The development: what was earned day by day, and what lies ahead.
  Ref<SceneObject> anim;
  Ref<SceneObject> finishedView, willView;  // one of them is shown
  Ref<engine::ScrollView> finishScroll, willScroll;
  Ref<SceneObject> finishPoints;  // its first child is today
  Ref<engine::ProgressBar> finishBar;
  Ref<SceneObject> finishedLine, willLine;  // the latter holds the totals to come
  std::vector<Ref<engine::Label>> texts;
  Ref<engine::Label> payValue, payText;
  Ref<ButtonEx> lastBtn, nextBtn;

 private:
  void ShowMain(bool isMain);
  void ShowGifts();
  void ShowReminder();
  void ShowHistory();
  void ShowProspects();
  void OpenShop();

  int64_t exp_ = 0;
  int partsOfToday_ = 0;
  Ref<SceneObject> finishPoint_, finishSmallPoint_;  // the templates of a day and of a source
};

}  // namespace Tolvane::Mirel::View::Panel
