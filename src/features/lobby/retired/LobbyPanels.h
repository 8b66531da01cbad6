// Panels and views that no screen opens any more. Templates may still carry them.
#pragma once

#include "features/gacha/DrawSystemManager.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace engine {
class TweenScale;
}

namespace Tolvane {

class TweenLabel;

class GiftCouponNumView : public engine::View<DrawSystemManagerViewModel> {};  // only keeps its view model alive

// Shows one of five tips, chosen at random.
class LoadingBackToMainUI : public engine::Component {
 public:
  static Ref<LoadingBackToMainUI> GetInstance() { return instance_; }
  void Unload();

  Ref<SceneObject> tipsContainer;

  void Awake() override { instance_ = this; }
  void Start() override;
  static void Describe(engine::TypeInfo<LoadingBackToMainUI>& type);

 private:
  static inline Ref<LoadingBackToMainUI> instance_;
};

struct MoneyManager : engine::Component {
  static inline int mGold = 9999999;
  static int Gold() { return mGold; }
  static void SetGold(int gold) { mGold = gold; }
  static void Describe(engine::TypeInfo<MoneyManager>& type);
};

}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

// A counter that rolls to its new number and pulses.
class MPElement : public UIPanelSingle {
 public:
  void MoneyChange(int moneyCount);
  void TestFun() { MoneyChange(10000); }

  Ref<TweenLabel> tweenLabel;
  Ref<engine::TweenScale> tweenScale;

  static void Describe(engine::TypeInfo<MPElement>& type);
};

class MoneyPanelUI : public UIPanelSingle {
 public:
  void GoldChange(int count) { gold->MoneyChange(count); }
  void PowerChange(int count) { power->MoneyChange(count); }
  void DiamondChange(int count) { diamond->MoneyChange(count); }

  Ref<MPElement> gold, power, diamond;

  static void Describe(engine::TypeInfo<MoneyPanelUI>& type);
};

// The values are shown in two sets of labels: the plain and the fake ones.
struct UserLevelUpData : UIDataBase {
  UserLevelUpData(int _level, int _servantLevelLimit, int _vit, int _vitLimit, int _levelFake,
                  int _servantLevelLimitFake, int _vitFake, int _vitLimitFake, int _id)
      : UIDataBase(_id),
        level(_level),
        servantLevelLimit(_servantLevelLimit),
        vit(_vit),
        vitLimit(_vitLimit),
        levelFake(_levelFake),
        servantLevelLimitFake(_servantLevelLimitFake),
        vitFake(_vitFake),
        vitLimitFake(_vitLimitFake) {}

  int level, servantLevelLimit, vit, vitLimit, levelFake, servantLevelLimitFake, vitFake, vitLimitFake;
};

// A level-up: the level in digits, then the limits, then what has opened.
class UserLevelUp : public UIPanelSingle {
 public:
  using CloseAnimationCompleteDelegate = Function;

  static inline Ref<UserLevelUp> current;
  static Ref<UserLevelUp> GetInstance();  // null if its template is missing

  void OpenPanel(const std::shared_ptr<UserLevelUpData>& data) { SetData(data); }
  void OpenPanel(UIDataPtr /*mData*/) override { UIPanelSingle::OpenPanel(nullptr); }
  void UpdatePanel() override;
  void Disappear() override;
  void ShowBody1();
  void ShowBody2();

  Ref<engine::Label> levelLabel, servantLevelLimitLabel, vitLabel, vitLimitLabel;
  Ref<engine::Label> levelFakeLabel, servantLevelLimitFakeLabel, vitFakeLabel, vitLimitFakeLabel, body2_text;
  Ref<engine::Sprite> box_title_level1, box_title_level2;
  Ref<SceneObject> body1, body2;
  std::shared_ptr<UserLevelUpData> mUserLevelData;
  CloseAnimationCompleteDelegate OnCloseAnimationComplete;

  static void Describe(engine::TypeInfo<UserLevelUp>& type);

 private:
  void GetText();
};

}  // namespace Tolvane::Mirel::View::Panel
