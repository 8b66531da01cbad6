#include "features/guide/conversation/RolePosSlotMngr.h"

#include <algorithm>

#include "core/UtilLog.h"

namespace Tolvane::Mirel::Guide::Content {

using enum RolePosSlotMngr::SlotShowMode;

namespace {

constexpr int kCentre = 0, kLeft = 1, kRight = 2, kFarLeft = 3, kFarRight = 4;
constexpr float kPlaces[] = {0, -328, 328, -396, 396};

}  // namespace

void RolePosSlotMngr::Move(std::initializer_list<Step> steps, SlotShowMode mode) {
  for (const Step& step : steps)
    currRolePosSlotArr_[step.to] = std::exchange(currRolePosSlotArr_[step.from], std::string());
  mode_ = mode;
}

// The newcomer stands on the right, and the others make room.
void RolePosSlotMngr::AutoAssignSlotsOnRoleIn(const std::string& roleSN) {
  switch (mode_) {
    case Empty:
      currRolePosSlotArr_[kCentre] = roleSN;
      mode_ = One;
      return;
    case One:
      if (!IsTaken(kCentre)) {
        currRolePosSlotArr_[kCentre] = roleSN;
        return;
      }
      Move({{kCentre, kLeft}}, Two);
      currRolePosSlotArr_[kRight] = roleSN;
      return;
    case Two:
      if (!IsTaken(kLeft) || !IsTaken(kRight)) return UtilLog::LogError("尚未设计 此case");
      Move({{kLeft, kFarLeft}, {kRight, kCentre}}, Three);
      currRolePosSlotArr_[kFarRight] = roleSN;
      return;
    case Three:
      return UtilLog::LogError("尚未设计 此case，三个人物在场不该再加入新的人物");
    case Custom:
      return UtilLog::LogError("尚未设计 此case，请联系开发人员");
  }
}

void RolePosSlotMngr::AutoAssignSlotsOnRoleOut(const std::string& roleSN) {
  const int slot = SlotOf(roleSN);
  if (slot < 0) return UtilLog::LogError("逻辑错误,mode one 场上无人却调用了");
  currRolePosSlotArr_[slot].clear();
  switch (mode_) {
    case Empty:
      return UtilLog::LogError("不可能由 empty mode触发out");
    case One:
      return Move({}, Empty);
    case Two:
      return Move({{slot == kLeft ? kRight : kLeft, kCentre}}, One);
    case Three:
      if (slot == kCentre) return Move({{kFarLeft, kLeft}, {kFarRight, kRight}}, Two);
      if (slot == kFarLeft) return Move({{kFarRight, kRight}, {kCentre, kLeft}}, Two);
      return Move({{kFarLeft, kLeft}, {kCentre, kRight}}, Two);
    case Custom:
      return;
  }
}

void RolePosSlotMngr::AssignSlot4Role(const std::string& roleSN, int slotIdx) {
  if (slotIdx < 0 || slotIdx >= SlotMax || (IsTaken(slotIdx) && currRolePosSlotArr_[slotIdx] != roleSN)) {
    UtilLog::LogError("所谓分配的位置 已存在角色，角色出现在指定位置失败,roleSN:{} slot:{}", roleSN, slotIdx);
    return;
  }
  if (const int slot = SlotOf(roleSN); slot >= 0) currRolePosSlotArr_[slot].clear();
  currRolePosSlotArr_[slotIdx] = roleSN;
  mode_ = Custom;
}

void RolePosSlotMngr::Reset() { *this = {}; }

int RolePosSlotMngr::SlotOf(const std::string& roleSN) const {
  const auto slot = std::ranges::find(currRolePosSlotArr_, roleSN);
  return roleSN.empty() || slot == currRolePosSlotArr_.end() ? -1
                                                             : static_cast<int>(slot - currRolePosSlotArr_.begin());
}

float RolePosSlotMngr::GetRoleMoveDesPos(const std::string& roleSN) const {
  constexpr float kOffScreen = -999;
  const int slot = SlotOf(roleSN);
  if (slot < 0) UtilLog::LogError("获取 des 移动坐标失败，找不到roleSN:" + roleSN);
  return slot < 0 ? kOffScreen : kPlaces[slot];
}

}  // namespace Tolvane::Mirel::Guide::Content
