// How far the player has got on his expedition.
#pragma once

namespace Tolvane::Mirel::Data::Entity {

class Expedition : public engine::Object {
 public:

  bool IsOpen() const { return isOpen_; }
  void SetIsOpen(bool open) { isOpen_ = open; }
  int EnterCount() const { return enterCount_; }
  void SetEnterCount(int count) { enterCount_ = count; }

 private:
  bool isOpen_ = false;
  int enterCount_ = 0;
};

}  // namespace Tolvane::Mirel::Data::Entity
