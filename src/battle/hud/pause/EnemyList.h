// The kinds of enemy on the field, as the pause window and the enemy window list them.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "battle/units/Entity.h"
#include "config/RowTypes.h"

namespace Tolvane {

struct EnemyList {
  // Of the first unit of a kind. It is copied, since that unit may be gone before the list is.
  struct Entry {
    const TypeCsvMob* row;  // never null
    int level;
    Entity::MonsterEntityHPUIType rank;
    Ref<SceneObject> icon;
  };

  // Each kind once: the hero's target, bosses, elites, the others. Summons and monsters without a row are left out.
  static EnemyList OfField();

  void CreateIcons(const Ref<SceneObject>& templet);  // named "icon_0" and so on; hides the template
  bool Select(const std::vector<std::string>& sArg);  // by an icon's click; returns whether the selection has changed
  const Entry& Selected() const { return entries.at(selected); }

  std::vector<Entry> entries;
  int selected = 0;
};

}  // namespace Tolvane
