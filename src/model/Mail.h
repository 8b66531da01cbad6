// The player's mailbox.
#pragma once

namespace Tolvane::Mirel::Data::Entity {

class Mail : public engine::Object {
 public:

  bool HaveNewMail = false;
};

}  // namespace Tolvane::Mirel::Data::Entity
