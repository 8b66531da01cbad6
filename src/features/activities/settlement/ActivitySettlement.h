// The part of the result screen that belongs to an activity's rule: the floor's reward and how the score comes about.
#pragma once

#include <array>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::Playmode {
class RewardingActivityPlayMode;
class Rule1ActivityPlayMode;
class Rule3ActivityPlayMode;
class Rule4ActivityPlayMode;
class Rule5ActivityPlayMode;
}  // namespace Tolvane::Mirel::Playmode

namespace Tolvane::Mirel::View::Panel {

class UIPanelSingleContainer;

struct AP5_SettlementOtherInfoItemData : UIDataBase {
  AP5_SettlementOtherInfoItemData(std::string name, int64_t value) : name(std::move(name)), value(value) {}

  std::string name;
  int64_t value;
};

// A line of the score.
class AP5_SettlementOtherInfoItem : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  static void Describe(engine::TypeInfo<AP5_SettlementOtherInfoItem>& type) {}
};

class AP5_SettlementItem : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<SceneObject> icon;  // gets the reward's cell
  Ref<engine::Label> countLabel;

  static void Describe(engine::TypeInfo<AP5_SettlementItem>& type);
};

// Reads the play mode when it opens. A mode of another rule leaves it empty.
class ActivitySettlement : public UIPanelSingle {
 public:
  void OpenPanel(UIDataPtr data) override;

  Ref<engine::Label> scoreLabel;
  Ref<SceneObject> scoreContainer, loot2, otherInfo;
  Ref<UIPanelSingleContainer> loot1Icon, loot2Icon;  // the floor's reward, and the extra one
  Ref<engine::Label> SettlementActivityGameReward, SettlementActivityGameBonus, SettlementActivityGameScore6;
  Ref<AP5_SettlementOtherInfoItem> item1, item2, item3, item4, item5;

  static void Describe(engine::TypeInfo<ActivitySettlement>& type);

 protected:
  struct Line {
    const char* key;
    int64_t value;
  };
  // Where the rules differ
  struct Result {
    int64_t floor = 0;  // that counts
    Line handicap{};    // what is taken off for the player's help
    bool hasLines = true;
    std::optional<int64_t> score;      // the server's; otherwise the sum of the lines
    bool isRewardOptional = false;     // an empty one takes its heading with it
    bool showsScoreWithLines = false;  // otherwise whenever it is above 0
  };
  virtual std::optional<Result> Read(const Playmode::RewardingActivityPlayMode& mode) const { return {}; }

 private:
  void ShowRewards(const Playmode::RewardingActivityPlayMode& mode, bool isOptional);
  int64_t ShowLines(const Playmode::RewardingActivityPlayMode& mode, const Result& result);
};

class AP1_SettlementPanel : public ActivitySettlement {
  std::optional<Result> Read(const Playmode::RewardingActivityPlayMode& mode) const override;
};
class AP3_SettlementPanel : public ActivitySettlement {
  std::optional<Result> Read(const Playmode::RewardingActivityPlayMode& mode) const override;
};
class AP4_SettlementPanel : public ActivitySettlement {
  std::optional<Result> Read(const Playmode::RewardingActivityPlayMode& mode) const override;
};
class AP5_SettlementPanel : public ActivitySettlement {
  std::optional<Result> Read(const Playmode::RewardingActivityPlayMode& mode) const override;
};

}  // namespace Tolvane::Mirel::View::Panel
