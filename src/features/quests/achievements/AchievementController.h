// A screen with two lists of achievements, the unfinished and the finished ones. Nothing in the game opens it.
#pragma once

#include "core/GlobalEnum.h"
#include "engine/ui/UiEvents.h"
#include "model/NotifyingRecord.h"
#include "model/bag/DrawResultData.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

class AchievementController : public UIPanelSingle {
 public:
  static inline Ref<AchievementController> current;

  void OpenPanel(UIDataPtr data) override;  // on the unfinished ones
  Function BackAction() override { return {this, &AchievementController::CloseButton}; }
  void AddConfigItem() override;
  void Init();
  void ShowList();  // the other one
  void CloseButton();
  void FreshUIGrid();
  void FreshOtherUIGrid();
  void DestroyAchievementList();
  void DestroyFinishList();

  // Fills a cell that has a RewardItem and five children: count, icon, shard mark, currency, frame.
  static void SetItem(Ref<SceneObject> cell, const DrawResultData& reward);
  static int Comparison(Ref<SceneObject> x, Ref<SceneObject> y);  // by state, then the oldest first

  Ref<engine::ScrollView> UnfinishedScroll, FinishedScroll;
  Ref<engine::Grid> UnfinishedGrid, FinishedGrid;
  Ref<SceneObject> swichButton;  // a button with a look for each list
  Ref<ButtonEx> closeButton;

  void Awake() override;
  static void Describe(engine::TypeInfo<AchievementController>& type);

 private:
  void ShowOne(bool finished);

  bool showsFinished_ = false;
};

// A reward cell that can be held down.
class RewardItem : public engine::Component, public engine::UiHandler {
 public:
  void SetInfo(int64_t rewardID, GlobalEnum::ResType type);

  int64_t id = 0;
  GlobalEnum::ResType currType = GlobalEnum::ResType::Undefine;
  bool isPress = false;  // only items and equipment have something to tell

  void OnPress(bool down) override;
  static void Describe(engine::TypeInfo<RewardItem>& type) {}
};

class RewardData : public NotifyingRecord {
 public:
  RewardData() = default;
  RewardData(int type, int value, int64_t id) : SpriteType_(type), value_(value), Id_(id) {}

  NOTIFYING(int, SpriteType);
  NOTIFYING(int, value);
  NOTIFYING(std::string, Sprite);
  NOTIFYING(int64_t, Id);
};

}  // namespace Tolvane::Mirel::View::Panel
