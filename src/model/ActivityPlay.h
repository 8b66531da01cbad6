// The rule modes that open for a time.
#pragma once

namespace Tolvane::Mirel::Data::Entity {

class ActivityPlay {
 public:
  bool IsOpen() const { return isOpen_; }
  void SetIsOpen(bool open) { isOpen_ = open; }

 private:
  bool isOpen_ = false;
};

}  // namespace Tolvane::Mirel::Data::Entity
