/*
 * Sorts the monsters of the edited level into lists by type, groups them for the statistics and
 * hands out their trigger names. AddValid takes a counted monster through all three steps: it is
 * grouped, its name is checked, and then it joins the list of its type. ChangeMobType later moves
 * a monster between the type lists only, so the groups in MonsterStats stay as they were counted.
 * The validity checks and Count read those same lists and know only what has been added since the
 * last Clear.
 */
#include "tools/leveleditor/tables/MobDesignStat.h"

#include "battle/levels/model/LevelCfg.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "tools/leveleditor/MonsterAttr.h"
#include "tools/leveleditor/tables/SelectLevelDataModel.h"

namespace Tolvane::LevelDesign {
namespace {

namespace Text = engine::Text;

// Measures what follows the last "#": "Wolf#012" leaves "012" and passes, while "Wolf#12" leaves
// two characters and fails. The characters need not be digits.
bool IsTriggerName(const std::string& name) {
  constexpr int kNumberLength = 3;
  return !name.empty() && Text::Length16(name.substr(name.rfind('#') + 1)) == kNumberLength;
}

}  // namespace

MobDesignStat& MobDesignStat::GetInstance() { return engine::Services::Get<MobDesignStat>(); }

void MobDesignStat::Clear() {
  for (Monsters* list : {&bossList, &eliteList, &normalList, &invalidList}) list->clear();
  MonsterStats.clear();
}

MobDesignStat::Monsters* MobDesignStat::ListOf(int mobTypeID) {
  switch (mobTypeID) {
    case 1:
      return &normalList;
    case 2:
      return &eliteList;
    case 3:
      return &bossList;
    default:
      return nullptr;
  }
}

void MobDesignStat::AddValid(Ref<MonsterAttr> mobAttr) {
  MobStats_CountValidMonster(mobAttr);
  MobName4Trigger_CheckMonsterNames(mobAttr);
  if (Monsters* list = ListOf(mobAttr->mobTypeID))
    list->push_back(mobAttr);
  else
    UtilLog::LogError("{} mobtypeID 参数错误", mobAttr->Owner()->Name());
}

void MobDesignStat::MobStats_CountValidMonster(const Ref<MonsterAttr>& mobAttr) {
  const SelectLevelDataModel& selection = SelectLevelDataModel::GetInstance();
  // Loaded on the first count and then kept. An empty answer is not remembered, so the next
  // monster asks again.
  if (mobDataList.empty()) mobDataList = selection.dataProvider.GetLevelMobDataList(selection.currLevelDetailID());

  const std::string key = fmt::format("{}_{}", mobAttr->id, mobAttr->mobType);
  auto item = std::ranges::find(MonsterStats, key, &MonsterStaticsItem::ID);
  if (item == MonsterStats.end()) {
    const auto row = std::ranges::find(mobDataList, mobAttr->id, &MobDataRow::id);
    // insert may move the vector's storage, so the iterator it returns replaces the old one before
    // the list is used below. An id without a table row still gets a group, with an empty name.
    item = MonsterStats.insert(item, {key, row == mobDataList.end() ? "" : row->mobName, {}});
  }
  item->list.push_back(mobAttr);
}

void MobDesignStat::ChangeMobType(Ref<MonsterAttr> mobAttr, int oldType, int newType) {
  const std::string& name = mobAttr->Owner()->Name();
  // The two halves are independent: an unknown old type is logged, and the monster still joins the
  // list of a valid new type.
  if (Monsters* list = ListOf(oldType))
    std::erase(*list, mobAttr);
  else
    UtilLog::LogError("{} oldType 参数错误", name);
  if (Monsters* list = ListOf(newType))
    list->push_back(mobAttr);
  else
    UtilLog::LogError("{} newType 参数错误", name);
  ShowCount();
}

void MobDesignStat::ShowCount() const {
  UtilLog::Log(" MobStat -- hash ={}", std::hash<const void*>()(this));
  UtilLog::Log(" nL>{} eL>{} bL>{}", normalList.size(), eliteList.size(), bossList.size());
}

std::string MobDesignStat::GetFirstInvalidMobName() const {
  return invalidList.empty() || !invalidList.front() ? "" : invalidList.front()->Owner()->Name();
}

bool MobDesignStat::isMonsterInvalid(const Ref<MonsterAttr>& mobAttr) const {
  return std::ranges::count(invalidList, mobAttr) > 0;
}

bool MobDesignStat::IsBossValid() const {
  ShowCount();
  return bossList.size() == MaxBoss;
}

// Elites with the same statID and mobTypeID share one name in the set, so twenty alike count once
// against MaxElits.
std::set<std::string> MobDesignStat::GetElitesMergedOutputNames() const {
  std::set<std::string> names;
  for (const Ref<MonsterAttr>& elite : eliteList) {
    if (elite) names.insert(fmt::format("{}-{}", elite->statID(), elite->mobTypeID));
  }
  return names;
}

bool MobDesignStat::IsEliteValid() const { return GetElitesMergedOutputNames().size() <= MaxElits; }

void MobDesignStat::MobName4Trigger_CheckMonsterNames(Ref<MonsterAttr> mobAttr) {
  // A name is also free for the monster that already holds it, so checking the same monster twice
  // does not rename it.
  const auto isFree = [&](const std::string& name) {
    const Ref<MonsterAttr> holder = MobName4Trigger_GetMonsterAttrByName(name);
    return !holder || holder == mobAttr;
  };
  const bool isSound = IsTriggerName(mobAttr->mName);
  if (!isSound || !isFree(mobAttr->mName)) {
    engine::Log::Warning("{}_{}{}", mobAttr->id, mobAttr->Owner()->Name(),
                         isSound ? "触发器标识重复，重新命名" : "触发器标识不合法，重新命名");
    const std::string base = Mirel::NameUtil::GetOPName(*mobAttr->Owner());
    int number = 0;
    // Takes the lowest free number: with "Wolf#000" and "Wolf#001" held by others, the monster
    // becomes "Wolf#002".
    do mobAttr->mName = fmt::format("{}#{:03}", base, number++);
    while (!isFree(mobAttr->mName));
  }
  MonsterNameTable.Set(mobAttr->mName, mobAttr);
}

// Null means either that the name is not in the table or that its entry no longer has a monster.
Ref<MonsterAttr> MobDesignStat::MobName4Trigger_GetMonsterAttrByName(const std::string& name) const {
  const Ref<MonsterAttr>* monster = MonsterNameTable.Find(name);
  return monster ? *monster : nullptr;
}

MobDesignStat::Monsters MobDesignStat::MobName4Trigger_GetAllMonsters() const {
  Monsters monsters;
  for (const auto& [name, monster] : MonsterNameTable) {
    if (monster) monsters.push_back(monster);
  }
  return monsters;
}

std::vector<std::string> MobDesignStat::MobName4Trigger_GetAllNames() const {
  std::vector<std::string> names;
  for (const auto& [name, monster] : MonsterNameTable) {
    if (monster) names.push_back(name);
  }
  return names;
}

}  // namespace Tolvane::LevelDesign
