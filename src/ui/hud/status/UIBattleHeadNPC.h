// The strip of head icons for the level's non-player characters.
// Incomplete: it only lists its units.
#pragma once

#include <vector>

#include "ui/hud/HudWindow.h"

namespace Tolvane {

class Entity;

class UIBattleHeadNPC : public HudWindow {
 public:
  static Ref<UIBattleHeadNPC> instance() { return instance_; }  // null unless it is open
  void Awake() override { instance_ = this; }
  void addData(Ref<Entity> sEntity) { entities.push_back(sEntity); }
  void clearData() { entities.clear(); }

  std::vector<Ref<Entity>> entities;

 private:
  static inline Ref<UIBattleHeadNPC> instance_;
};

}  // namespace Tolvane
