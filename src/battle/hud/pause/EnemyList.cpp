#include "battle/hud/pause/EnemyList.h"

#include "battle/hud/HudWindow.h"
#include "battle/units/EntityPool.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/MonsterVO.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvMob.h"
#include "engine/base/Text.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Sprite.h"
#include "model/GameState.h"

namespace Tolvane {
namespace {

using Monster = Ref<unit::MonsterEntity>;

int PlaceInList(const Monster& monster) {
  if (HeroEntity::instance && HeroEntity::instance->currentTarget == monster) return 0;
  if (monster->monsterVO->monsterType == MonsterVO::MONSTER_TYPE_BOSS) return 1;
  return monster->monsterVO->monsterType == MonsterVO::MONSTER_TYPE_ELITE ? 2 : 3;
}

}  // namespace

EnemyList EnemyList::OfField() {
  std::vector<Monster> monsters = EntityPool::GetInstance().GetAllEnemies();
  std::erase_if(monsters,
                [](const Monster& each) { return !each || !each->monsterVO || each->isDead() || !each->isNative(); });
  std::ranges::stable_sort(monsters, {}, &PlaceInList);

  EnemyList list;
  for (const Monster& monster : monsters) {
    const TypeCsvMob* row = GameTables().GetMob(monster->monsterVO->ID);
    if (row && std::ranges::find(list.entries, row, &Entry::row) == list.entries.end())
      list.entries.push_back({row, monster->monsterVO->level, monster->entityTypeHPUI(), {}});
  }
  return list;
}

void EnemyList::CreateIcons(const Ref<SceneObject>& templet) {
  Hud::Show(templet, false);
  for (int index = 0; Entry & entry : entries) {
    entry.icon = GUtilUISuper::cloneObject(templet, fmt::format("icon_{}", index++));
    const Ref<engine::Sprite> head = Hud::Child<engine::Sprite>(entry.icon, "icon");
    Hud::SetIcon(head, entry.row->icon);
    if (head && head->Sheet() && head->Sheet()->Find(entry.row->icon)) head->FitPicture();
  }
}

bool EnemyList::Select(const std::vector<std::string>& sArg) {
  const int index = sArg.empty() ? -1 : engine::Text::ToInt(sArg.front()).value_or(-1);
  return index >= 0 && index < std::ssize(entries) && std::exchange(selected, index) != index;
}

}  // namespace Tolvane
