// The names by which a level's triggers, taunt lists and followers know its monsters.
#pragma once

#include <map>

#include "battle/levels/model/InstanceSettingData.h"

namespace Tolvane::LevelDesign {

class MonsterAttr;

std::vector<Ref<MonsterAttr>> AllMonstersOf(const SceneObject& root);

// Remembers how the monsters of a tree are called, and later lets what names them follow their new names.
class TriggerNames {
 public:
  explicit TriggerNames(const SceneObject& root);
  void Follow(Mirel::Level::Model::QuestInfo& quest, Mirel::Level::Model::AIInfo& ai) const;

 private:
  const SceneObject& root_;
  std::vector<std::pair<Ref<MonsterAttr>, std::string>> before_;
};

}  // namespace Tolvane::LevelDesign
