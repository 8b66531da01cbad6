#include "features/login/NotifyJpUserWindow.h"

#include "assets/_DocumentFlow.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Toggle.h"
#include "net/ProtocolConstant.h"

namespace Tolvane::Mirel::View::Panel {

void NotifyJpUserWindow::OnClickConfirmBtn() {
  if (!AgreeProtoToggle->Value() || !AgreePrivacyToggle->Value()) return;
  Owner()->SetActive(false);
  Data::NetIO::ProtocolConstant::SetIsJpUserReadProto(1);
  confirmAction();
  _DocumentFlow::AllFinished();
}

void NotifyJpUserWindow::Describe(engine::TypeInfo<NotifyJpUserWindow>& type) {
  FIELDS(AgreeProtoToggle, AgreePrivacyToggle);
  METHODS(OnClickConfirmBtn);
}

}  // namespace Tolvane::Mirel::View::Panel
