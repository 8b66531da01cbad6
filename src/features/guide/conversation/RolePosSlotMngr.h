// Where the portraits of a conversation stand.
#pragma once

#include <array>
#include <initializer_list>
#include <string>

namespace Tolvane::Mirel::Guide::Content {

// Portraits that find their places by themselves stand in one of the first three modes. Errors are logged, and leave
// everything as it is.
class RolePosSlotMngr {
 public:
  static constexpr int SlotMax = 5;
  enum class SlotShowMode { Empty, One, Two, Three, Custom };

  void AutoAssignSlotsOnRoleIn(const std::string& roleSN);
  void AutoAssignSlotsOnRoleOut(const std::string& roleSN);
  void AssignSlot4Role(const std::string& roleSN, int slotIdx);  // leaves the slot that it had
  void Reset();

  bool isRoleExistedOnAnySlot(const std::string& roleSN) const { return SlotOf(roleSN) >= 0; }
  bool IsFull() const { return mode_ == SlotShowMode::Three && IsTaken(0) && IsTaken(3) && IsTaken(4); }
  float GetRoleMoveDesPos(const std::string& roleSN) const;  // x; off the screen without a slot

  SlotShowMode mode() const { return mode_; }
  const std::array<std::string, SlotMax>& currRolePosSlotArr() const { return currRolePosSlotArr_; }

 private:
  struct Step {
    int from, to;
  };

  bool IsTaken(int slot) const { return !currRolePosSlotArr_[slot].empty(); }
  int SlotOf(const std::string& roleSN) const;  // -1: none
  void Move(std::initializer_list<Step> steps, SlotShowMode mode);

  SlotShowMode mode_ = SlotShowMode::Empty;
  std::array<std::string, SlotMax> currRolePosSlotArr_;  // the names of those who stand there
};

}  // namespace Tolvane::Mirel::Guide::Content
