// The activities that the server has announced.
#pragma once

namespace Tolvane::Mirel::Data::Entity {

class Activity : public engine::Object {
 public:
  void setContent(const Activity&) {}

  bool IsDrawActivityOpen(int64_t) const { return false; }
  int64_t GetDrawActFreeGoldTenDraw() const { return -1; }  // the first open one with free ten-draws; -1: none
};

}  // namespace Tolvane::Mirel::Data::Entity
