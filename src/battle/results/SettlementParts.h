// The blocks of the settlement screen: objectives, servant heads and the advice after a defeat.
#pragma once

#include "battle/results/SUT_Item.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/widgets/BarBase.h"

namespace Tolvane::Mirel::View::Panel {

struct SettlementTaskData : UIDataBase {};  // carries nothing: setting one refreshes the block

// The level's objectives and its condition for sweeping, as the judge left them.
class SettlementTask : public UIPanelSingle {
 public:
  void UpdatePanel() override;
  void UpdateMonsterKillList();  // both add to mainTaskDataList
  void UpdateProtectionList();
  static int ConvertInt(const std::string& str);  // 0 for a text that is no number

  Ref<engine::Label> mainTaskTitleLabel;
  Ref<UIPanelSingleContainer> mainTasks;
  Ref<SceneObject> sweepConditionsGo;
  Ref<engine::Label> sweepConditionsLabel;
  Ref<SceneObject> sweepConditionsIcon;
  int64_t instanceId = 0;
  bool isDebug = false;  // keeps the template's instanceId
  std::vector<std::shared_ptr<SUT_ItemData>> mainTaskDataList;

  static void Describe(engine::TypeInfo<SettlementTask>& type);

 private:
  void ShowSweepCondition();
  void ListObjectives();
  void AddLine(std::string desc, bool isClear);
};

// A servant before and after the battle. The id is its card's; experience is that within the level.
struct SeetlementWatchmenUIData : UIDataBase {
  SeetlementWatchmenUIData() = default;
  SeetlementWatchmenUIData(int64_t id, int rankPrev, int rank, int levelPrev, int level, int64_t expPrev, int64_t exp,
                           int starPrev, int star, int64_t rid);

  int rankPrev = 0, rank = 0;
  int levelPrev = 0, level = 0;
  int64_t expPrev = 0, exp = 0;
  int starPrev = 0, star = 0;
  int64_t rid = 0;  // the role that lends it; 0 for the player's own
};

// A servant's portrait with its experience bar. A hired servant has a marker in place of the bar.
class SeetlementWatchmenUI : public UIPanelSingle {
 public:
  void Init(const SeetlementWatchmenUIData& data);  // shows the state before the battle
  void PlayExpAnim();
  void ValueChange(Ref<BarBase> bar);
  void LevelUp(Ref<BarBase> bar);

  Ref<BarBase> expBar;
  Ref<engine::Label> nameLabel;
  Ref<engine::Sprite> photo;
  Ref<engine::Sprite> rankIcon;
  Ref<engine::Sprite> rare;  // the frame in the rank's colour
  std::vector<Ref<SceneObject>> starArray;
  Ref<SceneObject> levelUpAnim;
  Ref<engine::Label> expAddLabel;
  Ref<SceneObject> hired;
  Ref<SceneObject> normal;
  SeetlementWatchmenUIData headData;

  void Start() override;
  static void Describe(engine::TypeInfo<SeetlementWatchmenUI>& type);

 private:
  void ShowPortrait();
  bool HasGained() const;
  bool IsHired() const;
};

// One piece of advice, as ids of the language table.
struct FCP_ItemData : UIDataBase {
  FCP_ItemData(int64_t id, int64_t title, int64_t desc1, int64_t desc2)
      : UIDataBase(id), title(title), desc1(desc1), desc2(desc2) {}

  int64_t title, desc1, desc2;
};

class FCP_Item : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<engine::Label> titleLabel;
  Ref<engine::Label> descLabel;
  Ref<engine::Label> descLabel2;
  Ref<engine::Sprite> icon;

  static void Describe(engine::TypeInfo<FCP_Item>& type);
};

// Advises on growth if the team was too weak for the level, and otherwise on how to fight.
class FailCausePanel : public UIPanelSingle {
 public:
  static constexpr int64_t group1 = 13000;  // the first text for a score up to the level's threshold
  static constexpr int64_t group2 = 13006;  // and for one above it
  static constexpr int interval = 3;        // texts in a row
  static constexpr int groupCount = 2;      // rows in a group

  void OpenPanel(UIDataPtr data) override;

  int64_t currentCombat = 0;
  int64_t instance = 0;
  Ref<UIPanelSingleContainer> causeItems;
  bool isDebug = false;  // keeps the template's score and level

  static void Describe(engine::TypeInfo<FailCausePanel>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
