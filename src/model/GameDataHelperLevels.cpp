// Levels and chapters, and how one leads to the next.
#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvInstanceSet.h"
#include "config/TypeCsvInstanceStructure.h"
#include "core/GlobalConstant.h"
#include "model/GameDataHelper.h"
#include "model/ObservableSingleChapter.h"
#include "model/Progress.h"
#include "model/UserInfo.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

ManagerCsv& Tables() { return ManagerCsv::GetInstance(); }

struct Chapters {
  GameDataHelper::Ids main;
};

}  // namespace

const GameDataHelper::Ids& GameDataHelper::GetMainChapters() {
  Ids& main = engine::Services::Get<Chapters>().main;
  if (!main.empty()) return main;
  const int64_t last = Constants::Id("LAST_CAMPAIGN_INSTANCE_SET");
  for (int64_t id = Constants::Id("FIRST_MAIN_INSTANCE_SET"); id != 0 && std::ranges::count(main, id) == 0;) {
    main.push_back(id);
    const TypeCsvInstanceSet* row = id == last ? nullptr : Tables().GetInstanceSet(id);
    id = row ? row->instance_set_next : 0;
  }
  return main;
}

bool GameDataHelper::HaveNextChapterProgress(int64_t chapterID) {
  const TypeCsvInstanceSet* row = Tables().GetInstanceSet(chapterID);
  if (!row || row->instance_set_next == 0) return false;
  const auto& chapters = UserInfo::GetInstance().GetProgress().GetObservableMainChapters();
  auto next = std::ranges::find(chapters, row->instance_set_next, &ObservableSingleChapter::ID);
  return next != chapters.end() && !(*next)->IsLock();
}

// The place in a chapter counts the levels of the same type on the way from the first.

int GameDataHelper::GetInstanceIndexByInstanceID(int64_t id) const {
  const TypeCsvInstance* level = Tables().GetInstance(id);
  if (!level) return -1;
  const TypeCsvInstanceSet* chapter = Tables().GetInstanceSet(level->instance_set_attached);
  if (!chapter) return -2;
  if (chapter->first_instance == 0) return -3;
  if (chapter->first_instance == id) return 0;
  return findInstanceInInstanceStruct(chapter->first_instance, id, 0, level->instance_type);
}

namespace {

struct Search {
  int64_t target;
  int type;                   // of the levels that count
  std::vector<int64_t> seen;  // these do not lead there
  static constexpr int kNowhere = -3;

  int From(int64_t source, int index) {
    if (std::ranges::count(seen, source) > 0) return kNowhere;
    seen.push_back(source);
    const TypeCsvInstance* level = Tables().GetInstance(source);
    if (level && level->instance_type == type) ++index;
    const TypeCsvInstanceStructure* ways = Tables().GetInstanceStructure(source);
    if (!ways) return kNowhere;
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

int GameDataHelper::findInstanceInInstanceStruct(int64_t source, int64_t target, int currentIndex,
                                                 int instance_type) const {
  return Search{target, instance_type}.From(source, currentIndex);
}

int GameDataHelper::GetInstanceNumberInInstanceSet(int64_t id) const {
  const TypeCsvInstance* level = Tables().GetInstance(id);
  return level ? level->instance_number : -1;
}

std::vector<std::string> GameDataHelper::GetAccessableLevels(int64_t ID) {
  std::vector<std::string> levels;
  const TypeCsvInstanceStructure* ways = Tables().GetInstanceStructure(ID);
  for (int i = 1; ways && i <= 3; ++i) {
    if (int64_t next = ways->next_instance(i)) levels.push_back(std::to_string(next));
  }
  return levels;
}

std::vector<std::string> GameDataHelper::GetAccessableMainTypeLevels(int64_t ID) {
  std::vector<std::string> levels = GetAccessableLevels(ID);
  std::erase_if(levels, [](const std::string& id) {
    const TypeCsvInstance* level = Tables().GetInstance(std::stoll(id));
    return !level || level->instance_type != GlobalConstant::INSTANCE_TYPE_MAIN;
  });
  return levels;
}

bool GameDataHelper::IsInstanceRepeatable(int64_t ID) {
  const TypeCsvInstance* level = Tables().GetInstance(ID);
  return level && level->instance_repeatable == 1;
}

}  // namespace Tolvane::Mirel::Data::Entity
