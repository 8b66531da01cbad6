// What the player is told when the list of his accounts cannot be saved.
#include "core/GlobalErrorCode.h"
#include "model/player/UserAccCacheMngr.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/UIAlert.h"

namespace Tolvane {
namespace {

void TellNotSaved(Function retry) {
  using namespace ScreenTools;
  const Ref<UIAlert> alert =
      Alert(StaticText(GlobalErrorCode::INFO_TITLE), StaticText("AccountNotSaved"), std::move(retry));
  if (alert) alert->setButton(false, StaticText("Try again"), StaticText("Close"));
}

}  // namespace

void ProvideAccountNotSaved() { Mirel::Data::Local::UserAccCacheMngr::TellNotSaved = &TellNotSaved; }

}  // namespace Tolvane
