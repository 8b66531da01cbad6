// The draw screen: the open pools in a row, the chosen one in the middle.
// Incomplete: has no window; only what the other draw screens need of it.
#pragma once

#include <vector>

#include "core/Function.h"
#include "engine/core/Services.h"
#include "features/gacha/DrawInfo.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

// Opens the draw screen on a pool:
//   GoTo(UISceneID::LOTTERY_SCENE, std::make_shared<LotteryNewPanelData>(LuckDrawTypes::Gold));
struct LotteryNewPanelData : UIDataBase {
  explicit LotteryNewPanelData(LuckDrawTypes kind, int sort = 0) : luckDrawType(kind), sortIndex(sort) {}

  LuckDrawTypes luckDrawType;
  int sortIndex;  // 0 or less: the first pool of that kind

  static void Describe(engine::TypeInfo<LotteryNewPanelData>& type);
};

class LotteryNewPanel : public UIPanelSingle {
 public:
  static inline Ref<LotteryNewPanel> current;
  // The pool whose draw button was pressed last. It stays after the screen has closed; null: none yet.
  static DrawInfoPtr& currentDrawInfo() { return engine::Services::Get<Draw>().pool; }

  static std::vector<DrawInfoPtr> GetDrawInfo();  // the open pools, in display order

  // Some editions ask before a paid draw.
  static void Reconfirm(const DrawInfo& drawInfo, const Function& callback) { callback(); }
  void OpenProbPanel() {}  // the odds of the chosen pool

  void Awake() override { current = this; }

 private:
  struct Draw {
    DrawInfoPtr pool;
  };
};

}  // namespace Tolvane::Mirel::View::Panel
