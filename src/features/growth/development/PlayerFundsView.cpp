#include "features/growth/development/PlayerFundsView.h"

#include "ui/framework/ScreenTools.h"

namespace Tolvane {

void PlayerFundsView::Bind(UserPlayerManagerViewModel& vm) {
  const auto into = [](Ref<engine::Label> label) {
    return [label](int64_t amount) { ScreenTools::SetText(label, ScreenTools::Grouped(amount)); };
  };
  Watch(vm.Gold, into(gold));
  Watch(vm.RMB, into(diamonds));
}

void PlayerFundsView::Describe(engine::TypeInfo<PlayerFundsView>& type) { FIELDS(gold, diamonds); }

}  // namespace Tolvane
