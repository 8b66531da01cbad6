// The presentations that MngrAntMethod queues.
#pragma once

#include <memory>
#include <optional>

#include "config/RowTypes.h"
#include "core/Function.h"
#include "features/chapters/SweepPanel.h"
#include "model/player/UnlockNotificationPanelData.h"
#include "ui/items/QueuedRewards.h"

namespace Tolvane {

namespace Mirel::Guide::DataModel {
class LessonTrigger;
}
namespace Mirel::View::Panel {
class LoadUIPanelSingle;
struct RankUpPanelData;
}  // namespace Mirel::View::Panel

// With the rewards and level-ups of its base. Lessons come last.
struct MngrAntMethodData : QueuedRewards {
  using Loader = Ref<Mirel::View::Panel::LoadUIPanelSingle>;

  struct IMngrAntMethod_ShowGuide : IMngrAntMethod {
    explicit IMngrAntMethod_ShowGuide(std::shared_ptr<Mirel::Guide::DataModel::LessonTrigger> trigger)
        : trigger(std::move(trigger)) {}
    float SortID() const override;
    bool IsDoneOver() const override;
    bool WaitsFor(const IMngrAntMethod& other) const override;  // a reward that the lesson lets the player take
    bool IsLesson() const override { return true; }
    void Done() override;

    std::shared_ptr<Mirel::Guide::DataModel::LessonTrigger> trigger;
    bool hasStarted = false;
  };

  struct IMngrAntMethod_ShowRankUp : PanelItem {
    IMngrAntMethod_ShowRankUp(Loader loadingUIPanelSign, std::shared_ptr<Mirel::View::Panel::RankUpPanelData> data)
        : loadingUIPanelSign(loadingUIPanelSign), data(std::move(data)) {}
    void Done() override;

    Loader loadingUIPanelSign;
    std::shared_ptr<Mirel::View::Panel::RankUpPanelData> data;
  };

  struct IMngrAntMethod_ShowStarUp : PanelItem {
    IMngrAntMethod_ShowStarUp(Loader loadingUIPanelSign, int StarLevel, const TypeCsvServantStarInfo* data,
                              const TypeCsvServantStarInfo* beforedata)
        : loadingUIPanelSign(loadingUIPanelSign), StarLevel(StarLevel), data(data), beforedata(beforedata) {}
    void Done() override;

    Loader loadingUIPanelSign;
    int StarLevel;
    const TypeCsvServantStarInfo* data;
    const TypeCsvServantStarInfo* beforedata;
  };

  struct IMngrAntMethod_ShowUnlockNotificationPanel : IMngrAntMethod {
    explicit IMngrAntMethod_ShowUnlockNotificationPanel(std::optional<UnlockNotificationPanelData> data)
        : m_Data(std::move(data)) {}
    bool IsDoneOver() const override { return isOpen_.expired() || !*isOpen_.lock(); }
    void Done() override;

    std::optional<UnlockNotificationPanelData> m_Data;

   private:
    std::weak_ptr<bool>
        isOpen_;  // owned by the panel's callbacks, so that a panel destroyed with its scene ends the item
  };

  struct IMngrAntMethod_Sweep : IMngrAntMethod {
    using SweepTypes = Mirel::View::Panel::SweepPanel::SweepTypes;
    IMngrAntMethod_Sweep(int64_t instanceID, SweepTypes sweepType, Function onCloseEvent = {})
        : instanceID(instanceID), sweepType(sweepType), onCloseEvent(std::move(onCloseEvent)) {}
    bool IsDoneOver() const override;
    void Done() override;

    int64_t instanceID;
    SweepTypes sweepType;
    Function onCloseEvent;
  };
};

}  // namespace Tolvane
