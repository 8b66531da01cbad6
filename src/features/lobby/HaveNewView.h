// Shows the dot on the main screen's mail button while there is new mail.
#pragma once

#include "features/mail/MailManager.h"

namespace Tolvane {

class HaveNewView : public MailManagerViewBase {
 public:
  void HaveNewChanged(bool value);

 private:
  void Bind(MailManagerViewModel& vm) override;
};

}  // namespace Tolvane
