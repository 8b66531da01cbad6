// Levels and chapters, and how one leads to the next.
#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvChallenge.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "config/TypeCsvCoreInstanceLootInfo.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvInstanceSet.h"
#include "config/TypeCsvInstanceStructure.h"
#include "core/GMath.h"
#include "core/GlobalConstant.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/bag/LotteryLootData.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableSingleChapter.h"
#include "model/progress/Progress.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

// The main chapters, one after the other. 0: to the end.
GameDataHelper::Ids Chain(int64_t last) {
  GameDataHelper::Ids chapters;
  // A chain ends at 0 or at the first id already listed, so a table whose chapters point back at
  // each other cannot loop forever.
  for (int64_t id = Constants::Id("FIRST_MAIN_INSTANCE_SET"); id != 0 && std::ranges::count(chapters, id) == 0;) {
    chapters.push_back(id);
    // The last chapter is already in the list when its row is passed over, so it belongs to the
    // result. An id in this loop is not 0, so Chain(0) is never cut short.
    const TypeCsvInstanceSet* row = id == last ? nullptr : GameTables().GetInstanceSet(id);
    id = row ? row->instance_set_next : 0;
  }
  return chapters;
}

struct Chapters {
  GameDataHelper::Ids main;
};

}  // namespace

// Built at the first call and then kept in the shared Chapters service. It ends with the last
// campaign chapter, even if the table leads further; an empty result is built again at the next
// call.
const GameDataHelper::Ids& GameDataHelper::GetMainChapters() {
  Ids& main = engine::Services::Get<Chapters>().main;
  if (main.empty()) main = Chain(Constants::Id("LAST_CAMPAIGN_INSTANCE_SET"));
  return main;
}

// False for an unknown chapter and for the end of the chain. Otherwise the next chapter must be in
// the player's progress and unlocked.
bool GameDataHelper::HaveNextChapterProgress(int64_t chapterID) {
  const TypeCsvInstanceSet* row = NeededRow(&ManagerCsv::GetInstanceSet, chapterID);
  if (!row || row->instance_set_next == 0) return false;
  const auto& chapters = CurrentUser().GetProgress().GetObservableMainChapters();
  auto next = std::ranges::find(chapters, row->instance_set_next, &ObservableSingleChapter::ID);
  return next != chapters.end() && !(*next)->IsLock();
}

// The place in a chapter counts the levels of the same type on the way from the first.

int GameDataHelper::GetInstanceIndexByInstanceID(int64_t id) const {
  // The errors are negative, so they cannot be taken for a place: -1 is no such level, -2 no
  // chapter for it, -3 no first level or no way from there.
  const TypeCsvInstance* level = GameTables().GetInstance(id);
  if (!level) return -1;
  const TypeCsvInstanceSet* chapter = GameTables().GetInstanceSet(level->instance_set_attached);
  if (!chapter) return -2;
  if (chapter->first_instance == 0) return -3;
  // The search compares the target with followers, not with the level it starts from, so the first
  // level must be answered here.
  if (chapter->first_instance == id) return 0;
  // The level's own type decides what counts. With A, B, C in a row and all of one type, C gets 2;
  // if B is of another type, C gets 1.
  return findInstanceInInstanceStruct(chapter->first_instance, id, 0, level->instance_type);
}

namespace {

// A depth-first walk along the ways between levels. It serves one search, because the levels seen
// are kept from call to call of From.
struct Search {
  int64_t target;
  int type;                   // of the levels that count
  std::vector<int64_t> seen;  // these do not lead there
  static constexpr int kNowhere = -3;

  int From(int64_t source, int index) {
    // Ways may meet again or run in a circle. A level already entered is given up at once, which
    // ends the circle and spares a second walk.
    if (std::ranges::count(seen, source) > 0) return kNowhere;
    seen.push_back(source);
    const TypeCsvInstance* level = GameTables().GetInstance(source);
    // The source is counted before its followers are compared, the target itself never. That makes
    // the places start from 0.
    if (level && level->instance_type == type) ++index;
    const TypeCsvInstanceStructure* ways = GameTables().GetInstanceStructure(source);
    if (!ways) return kNowhere;
    // All direct followers are compared before any is entered, so a direct way wins over a detour
    // through an earlier slot.
    for (int i = 1; i <= 3; ++i) {
      if (ways->next_instance(i) == target) return index;
    }
    for (int i = 1; i <= 3; ++i) {
      if (ways->next_instance(i) == 0) continue;
      if (int found = From(ways->next_instance(i), index); found != kNowhere) return found;
    }
    return kNowhere;
  }
};

}  // namespace

// Starts with nothing seen. Gives -3 when the target cannot be reached.
int GameDataHelper::findInstanceInInstanceStruct(int64_t source, int64_t target, int currentIndex,
                                                 int instance_type) const {
  return Search{target, instance_type}.From(source, currentIndex);
}

int GameDataHelper::GetInstanceNumberInInstanceSet(int64_t id) const {
  const TypeCsvInstance* level = GameTables().GetInstance(id);
  return level ? level->instance_number : -1;
}

// Places count from 0 along the whole chain, so a main chapter after the last campaign one has a
// place too, though GetMainChapters leaves it out. -3 stands for a chapter of another type as well
// as for one off the chain.
int GameDataHelper::GetInstanceSetIndexByInstanceID(int64_t id) const {
  const TypeCsvInstance* level = GameTables().GetInstance(id);
  if (!level) return -1;
  const TypeCsvInstanceSet* chapter = GameTables().GetInstanceSet(level->instance_set_attached);
  if (!chapter) return -2;
  if (chapter->instance_set_type != GlobalConstant::INSTANCE_SET_TYPE_MAIN) return -3;
  const Ids chapters = Chain(0);
  auto place = std::ranges::find(chapters, chapter->ID);
  return place == chapters.end() ? -3 : static_cast<int>(place - chapters.begin());
}

namespace {

// Ids as decimal text, in the order of the slots. A level without a structure row leads nowhere
// and gives an empty list.
std::vector<std::string> Next(int64_t level, bool (*counts)(int64_t next)) {
  std::vector<std::string> levels;
  const TypeCsvInstanceStructure* ways = GameTables().GetInstanceStructure(level);
  for (int i = 1; ways && i <= 3; ++i) {
    const int64_t next = ways->next_instance(i);
    // 0 marks an empty slot and must not reach the filter, which may look the id up in the tables.
    if (next != 0 && counts(next)) levels.push_back(std::to_string(next));
  }
  return levels;
}

bool IsMain(int64_t id) {
  const TypeCsvInstance* level = NeededRow<TypeCsvInstance>(&ManagerCsv::GetInstance, id);
  return level && level->instance_type == GlobalConstant::INSTANCE_TYPE_MAIN;
}

}  // namespace

std::vector<std::string> GameDataHelper::GetAccessableLevels(int64_t ID) {
  return Next(ID, [](int64_t) { return true; });
}
std::vector<std::string> GameDataHelper::GetAccessableMainTypeLevels(int64_t ID) { return Next(ID, IsMain); }

bool GameDataHelper::IsInstanceRepeatable(int64_t ID) {
  const TypeCsvInstance* level = NeededRow<TypeCsvInstance>(&ManagerCsv::GetInstance, ID);
  return level && level->instance_repeatable == 1;
}

// The expedition: three levels, then a chest.

int GameDataHelper::GetCoreInstanceInterval() const {
  // Guards the division below. The result is rounded down: 12 levels with a cumulation of 3 give
  // 4, and 13 give 4 as well.
  if (coreInstanceCumulation_ == 0) {
    UtilLog::LogError("the constant CORE_INSTANCE_CUMULATION is 0");
    return 0;
  }
  return coreInstanceNum_ / coreInstanceCumulation_;
}

int GameDataHelper::GetCoreInstanceAndChestTotal() const {
  return GMath::Sum(coreInstanceNum_, GetCoreInstanceInterval());
}

// Gives 0 when there is no row for the player's level or the index is outside 0 to 15.
int64_t GameDataHelper::GetCoreLootId(int playerLevel, int coreLevelIndex) {
  const TypeCsvCharacterLevelInfo* row = NeededRow(&ManagerCsv::GetCharacterLevelInfo, playerLevel);
  if (!row) return 0;
  if (coreLevelIndex < 0 || coreLevelIndex >= 16) {
    UtilLog::LogError("the expedition has no level {}", coreLevelIndex);
    return 0;
  }
  // Four places make a stage, the last of them its chest. Index 6 is stage 1, step 2 and reads
  // loot 6; index 7 is step 3 and reads bonus 2. The columns count from 1.
  const int stage = coreLevelIndex / 4, step = coreLevelIndex % 4;
  return step == 3 ? row->core_instance_loot_bonus(stage + 1) : row->core_instance_loot(stage * 3 + step + 1);
}

// What a level may bring

namespace {

using Loots = std::vector<LotteryLootData>;
constexpr int kNoCount = -1;

Loots ExpeditionLoots() {
  const UserInfo& info = CurrentUser();
  // Index counts from 1 and the places from 0. An index of 0 is held at the first place, since -1
  // would be refused by GetCoreLootId.
  const int place = std::max(info.GetExpedition().Index() - 1, 0);  // on the road, from 0
  const int64_t id = GameDataHelper::GetCoreLootId(info.GetPlayer().Level(), place);
  const TypeCsvCoreInstanceLootInfo* row = NeededRow(&ManagerCsv::GetCoreInstanceLootInfo, id);
  if (!row) return {};
  Loots loots;
  for (const std::string& icon : {row->icon1, row->icon2, row->icon3, row->icon4, row->icon5}) {
    // The columns hold text; one that does not read as a number is skipped.
    if (auto item = engine::Text::ToInt64(icon)) loots.emplace_back(*item, kNoCount);
  }
  return loots;
}

Loots ChallengeLoots(int64_t level) {
  // The last two digits of the level's id name the row: 1207 reads row 7.
  const TypeCsvChallenge* row = NeededRow(&ManagerCsv::GetChallenge, level % 100);
  if (!row) return {};
  return {LotteryLootData(GlobalEnum::ResType::Diamond, row->diamond)};
}

}  // namespace

// Both the level and its chapter must exist, whatever the type; otherwise the error is logged and
// the list is empty.
Loots GameDataHelper::GetInstanceLoots(int64_t instanceId) {
  const TypeCsvInstance* level = GameTables().GetInstance(instanceId);
  if (!level) {
    UtilLog::LogError("关卡id错误:{}", instanceId);
    return Loots();
  }
  if (!GameTables().GetInstanceSet(level->instance_set_attached)) {
    UtilLog::LogError("章节id错误:{}", level->instance_set_attached);
    return Loots();
  }

  // These two types take their loot from tables of their own, so the loot columns of the level's
  // row are not read for them.
  if (level->instance_type == GlobalConstant::INSTANCE_TYPE_EXPEDITION) return ExpeditionLoots();
  if (level->instance_type == GlobalConstant::INSTANCE_TYPE_CHALLENGE) return ChallengeLoots(instanceId);
  Loots loots;
  auto add = [&loots](int64_t id) {
    if (id != 0) loots.emplace_back(id, kNoCount);
  };
  // Equipment comes first, then items, at most nine entries; a column with 0 adds none.
  for (int i = 1; i <= 3; ++i) add(level->instance_loot_equip(i));
  for (int i = 1; i <= 6; ++i) add(level->instance_loot_item(i));
  return loots;
}

}  // namespace Tolvane::Mirel::Data::Entity
