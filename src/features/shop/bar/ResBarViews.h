// The views through which the resource bar hears of changed numbers.
#pragma once

#include "features/activities/activityplay/ActivityPlaySystemManager.h"
#include "features/bag/PackageManager.h"
#include "features/gacha/DrawSystemManager.h"

namespace Tolvane {

// Of the activity's stamina, tickets and currencies
class ApResBarView : public ActivityPlaySystemManagerViewBase {
  void Bind(ActivityPlaySystemManagerViewModel& vm) override;
};

// Of the items that pay for draws
class GiftView : public engine::View<DrawSystemManagerViewModel> {
  void Bind(DrawSystemManagerViewModel& vm) override;
};

// Uses stamina items for the stamina window, which then shows what is left.
class ResourceBarUseStaminaItemView : public PackageManagerViewBase {
  void Bind(PackageManagerViewModel& vm) override;
};

// Uses items for the activity's stamina.
class UseSpStaminaItemView : public PackageManagerViewBase {};

}  // namespace Tolvane
