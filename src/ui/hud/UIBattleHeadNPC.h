// The strip of head icons for the level's non-player characters.
// Incomplete: nothing opens the strip, and it only lists its units.
#pragma once

#include <vector>

namespace Tolvane {

class Entity;

class UIBattleHeadNPC : public engine::Component {
 public:
  static Ref<UIBattleHeadNPC> instance() { return instance_; }  // null unless it is open
  void Awake() override { instance_ = this; }
  void addData(Ref<Entity> sEntity) { entities.push_back(sEntity); }

  std::vector<Ref<Entity>> entities;

 private:
  static inline Ref<UIBattleHeadNPC> instance_;
};

}  // namespace Tolvane
