// Shows what the battles of a sweep have brought, one after the other.
#pragma once

#include <vector>

#include "ui/framework/panels/UIPanelSingle.h"
#include "ui/items/UIResSpriteEx.h"

namespace Tolvane {
class TweenLabel;
struct DrawResultData;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class UIPanelSingleContainer;

// One battle. Its id counts from 0.
struct SweepLootItemData : UIDataBase {
  SweepLootItemData(int64_t id, std::vector<UIDataPtr> lootItemList, int64_t gold, int64_t exp)
      : UIDataBase(id), gold(gold), exp(exp), lootItemList(std::move(lootItemList)) {}

  int64_t gold, exp;  // of the player
  std::vector<UIDataPtr> lootItemList;
};

class SweepLootItem : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<engine::Label> indexLabel;
  Ref<engine::Widget> plate;  // below all lines of the rewards
  Ref<UIPanelSingleContainer> spriteExGrid;

  static void Describe(engine::TypeInfo<SweepLootItem>& type);
};

class SweepRes : public UILootItemSpriteEx {};  // the cell of these rewards

// Opened by the presentation queue after a sweep. A level-up that the sweep has brought follows the last battle.
class SweepPanel : public UIPanelSingle {
 public:
  enum class SweepTypes { General, Activity };
  static constexpr const char* PREFAB_PATH = "UI/Prefab/SweepPanel";

  static Ref<SweepPanel> GetInstance();  // created on first use; null without its template
  static bool IsClose();

  using UIPanelSingle::OpenPanel;
  void OpenPanel(int64_t instanceID, SweepTypes sweepType, Function onCloseEvent);
  void ClosePanel(Function action) override;
  Function BackAction() override {
    return {this, [this] { ClosePanel({}); }};
  }
  void SkipAnim();  // shows all battles at once
  void ChapterLevelUp();

  Ref<engine::Table> uiTabel;
  Ref<engine::ScrollView> uiScrollView;
  Ref<TweenLabel> expTweenLabel, goldTweenLabel;
  Ref<UIPanelSingleContainer> lootResultContainer;
  Ref<ButtonEx> closeButton, skipAnimButton;

  std::vector<std::shared_ptr<SweepLootItemData>> lootItemDataList;
  int64_t gold = 0, exp = 0;  // of the battles that are shown
  int64_t goldTotal = 0, expTotal = 0;

  void Awake() override;
  static void Describe(engine::TypeInfo<SweepPanel>& type);

 private:
  void ReadChapterSweep();
  void ReadActivitySweep();
  void AddBattle(const std::vector<DrawResultData>& loots, int64_t experience);
  void ShowBattles();
  engine::Routine RevealOneByOne();
  void Reveal(int index);
  void EndReveal();
  void ScrollTo(float y);

  static Ref<SweepPanel> current_;
  int64_t instanceId_ = 0;
  Function onCloseEvent_;
  engine::RoutineHandle reveal_;
  bool mayLevelUp_ = false;  // until it has been looked at

  int needShowSweepBeforeLv_ = 0, needShowSweepAfterLv_ = 0;
  int needShowStaminaBefore_ = 0, needShowStaminaAfter_ = 0;
};

}  // namespace Tolvane::Mirel::View::Panel
