// Rewards and level-ups, which any part of the game queues in MngrAntMethod.
#pragma once

#include <optional>
#include <vector>

#include "ui/framework/MngrAntMethod.h"
#include "ui/items/GetAwardsPanel.h"

namespace Tolvane {

// Level-ups come after the other items, by the level reached. MngrAntMethodData adds what only features queue.
struct QueuedRewards {
  using IMngrAntMethod = MngrAntMethod::IMngrAntMethod;

  static void showLevelUp(int BeforeLv, int AfterLv, int StaminaBefore, int StaminaAfter);  // queues it

  // Over when its panel is hidden or gone, or was never opened.
  struct PanelItem : IMngrAntMethod {
    bool IsDoneOver() const override { return !view || !view->ActiveInHierarchy(); }
    Ref<SceneObject> view;
  };

  struct IMngrAntMethod_ShowAward : IMngrAntMethod {
    explicit IMngrAntMethod_ShowAward(std::vector<LotteryLootData> dataList, Function onCloseEvent = {})
        : dataList(std::move(dataList)), onCloseEvent(std::move(onCloseEvent)) {}
    bool IsDoneOver() const override;
    void Done() override;

    std::vector<LotteryLootData> dataList;
    Function onCloseEvent;
    std::optional<Mirel::View::Panel::GetAwardsPanel::LevelUpFigures> levelUp;  // is presented after the pop-up
  };

  struct IMngrAntMethod_ShowLevelUP : PanelItem {
    IMngrAntMethod_ShowLevelUP(int BeforeLv, int AfterLv, int StaminaBefore, int StaminaAfter)
        : BeforeLv(BeforeLv), AfterLv(AfterLv), StaminaBefore(StaminaBefore), StaminaAfter(StaminaAfter) {}
    float SortID() const override { return static_cast<float>(AfterLv); }
    void Done() override;

    int BeforeLv, AfterLv, StaminaBefore, StaminaAfter;
  };
};

}  // namespace Tolvane
