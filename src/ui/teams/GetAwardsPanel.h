// Shows what the player has got.
// Incomplete: has no window; it only records its last list.
#pragma once

#include "config/Constants.h"
#include "core/Function.h"
#include "engine/core/Services.h"
#include "model/bag/DrawResultData.h"
#include "model/bag/LotteryLootData.h"

namespace Tolvane::Mirel::View::Panel {

class GetAwardsPanel {
 public:
  static GetAwardsPanel& GetInstance() { return engine::Services::Get<GetAwardsPanel>(); }

  static bool IsShown() { return false; }
  void OpenPanel(std::vector<LotteryLootData> dataList, Function onCloseEvent) {
    awards = std::move(dataList);
    onCloseEvent();
  }

  void ShowShopFallItem(std::vector<DrawResultData> items, std::vector<DrawResultData> weapons) {
    this->items = std::move(items), this->weapons = std::move(weapons);
  }

  void ShowQuastFallItem(std::vector<DrawResultData> items) { ShowShopFallItem(std::move(items), {}); }

  void ShowAwards(std::vector<LotteryLootData> dataList) { awards = std::move(dataList); }
  void ShowStamina() {
    ShowAwards({{GlobalEnum::ResType::Stamina, Constants::Number("STAMINA_TIME_GAIN")}});
  }  // a meal

  std::vector<DrawResultData> items, weapons;
  std::vector<LotteryLootData> awards;
};

}  // namespace Tolvane::Mirel::View::Panel
