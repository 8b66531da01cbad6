#include "features/chapters/retired/SampleLevels.h"

namespace Tolvane {
namespace {

struct LevelRow {
  const char* name;
  int consumption, exp, gold, stars, challenge, attempts;
  const char *image, *loots;  // each digit is a picture of goods
};

constexpr LevelRow kLevels[] = {{"雾中的街道", 2, 3, 4, 5, 3, 4, "listmap7", "123123"},
                                {"旧钟楼", 3, 13, 14, 1, 13, 14, "listmap6", "321121"},
                                {"无人的车站", 4, 13, 24, 14, 23, 24, "ListMapNpc", "123221"},
                                {"地下水道", 5, 23, 34, 2, 33, 34, "listmap4", "123321"},
                                {"帝都之门", 5, 43, 44, 3, 43, 44, "listmap5", "223111"},
                                {"夜市", 2, 3, 4, 5, 3, 4, "listmap1", "123123"},
                                {"倒影之湖", 3, 13, 14, 1, 13, 14, "listmap2", "321121"},
                                {"纸灯长廊", 4, 13, 24, 14, 23, 24, "listmap3", "123123"},
                                {"棋盘广场", 5, 23, 34, 2, 33, 34, "listmap4", "123321"},
                                {"游戏的主人", 6, 43, 44, 3, 43, 44, "listmap5", "123123"},
                                {"狐狸嫁女", 2, 3, 4, 5, 3, 4, "listmap1", "123123"},
                                {"鼓声", 3, 13, 14, 1, 13, 14, "listmap2", "321121"},
                                {"无面之宴", 2, 13, 24, 14, 23, 24, "listmap3", "123321"},
                                {"红桥", 3, 23, 34, 2, 33, 34, "listmap4", "321121"},
                                {"妖都之夜", 2, 43, 44, 3, 43, 44, "listmap5", "123221"}};
constexpr int kPerChapter = 5;
constexpr const char* kChapters[] = {"第一章 帝都迷雾", "第二章 魔都的游戏", "第三章 妖都乱舞"};

constexpr const char* kGoods[][2] = {
    {"靴子", "一双普通的靴子,白色品质"}, {"水手服", "少女的水手服，蓝色品质"}, {"武装水手服", "高级水手服，紫色品质"}};
constexpr std::string_view kGoodsOfItems = "1231321232321";
constexpr int kLootsOfLevels[][4] = {{1, 2, 3, 4}, {4, 5, 6, 3}, {13, 2, 7, 5}, {12, 2, 8, 2}, {11, 2, 9, 1}};

constexpr const char* kGoals[][2] = {
    {"初尝胜果", "取得胜利"}, {"高歌猛进", "60秒内取得胜利"}, {"传奇杀手", "120秒内取得胜利"}};

std::string LevelId(int chapter, int level) { return fmt::format("LV_{}0{}", chapter, level); }
std::string ItemId(int number) { return fmt::format("ITEM_00{}", number); }

std::vector<std::string> GoalIds() { return {"SD_001", "SD_002", "SD_003"}; }

template <class Records>
auto FindIn(const Records& records, const std::string& id) {
  const auto found = records.find(id);
  return found == records.end() ? nullptr : &found->second;
}

}  // namespace

UIDataManager::UIDataManager() {
  for (int i = 0; i < static_cast<int>(std::size(kLevels)); ++i) {
    const LevelRow& row = kLevels[i];
    const int chapter = i / kPerChapter, level = i % kPerChapter + 1;
    if (level == 1) chapters_.push_back({.chapterName = kChapters[chapter]});
    LevelData data{LevelId(chapter + 1, level),
                   level,
                   i,
                   row.consumption,
                   row.exp,
                   row.gold,
                   row.stars,
                   row.name,
                   row.challenge,
                   row.attempts,
                   level < kPerChapter,
                   row.image,
                   {},
                   GoalIds()};
    for (const char* picture = row.loots; *picture; ++picture) data.loots.push_back(std::string("goods") + *picture);
    for (int item : kLootsOfLevels[level - 1]) lvLoots_[data.id].push_back(ItemId(item));
    chapters_.back().levels[level] = data.id;
    levelDatas_[data.id] = std::move(data);
  }
  for (int i = 0; i < static_cast<int>(kGoodsOfItems.size()); ++i) {
    const char picture = kGoodsOfItems[i];
    const auto& [title, detail] = kGoods[picture - '1'];
    const std::string id = ItemId(i + 1);
    loots_[id] = {id, std::string("goods") + picture, title, 10 * i + 1, 10 * i + 3, detail};
  }
  for (int i = 0; i < static_cast<int>(std::size(kGoals)); ++i) {
    const std::string id = GoalIds()[i];
    starDetails_[id] = {id, kGoals[i][0], kGoals[i][1], "list2_0", "没有达成目标", {ItemId(1), ItemId(2), ItemId(3)}};
  }
}

const LevelData* UIDataManager::GetLevelData(const std::string& id) const { return FindIn(levelDatas_, id); }
const StarDetailData* UIDataManager::GetStarDetailData(const std::string& id) const { return FindIn(starDetails_, id); }
const LootData* UIDataManager::GetLoot(const std::string& id) const { return FindIn(loots_, id); }

std::vector<std::string> UIDataManager::GetLvLootGroup(const std::string& id) const {
  const auto* group = FindIn(lvLoots_, id);
  return group ? *group : std::vector<std::string>();
}

std::string UIDataManager::GetLootImgAddress(const std::string& id) const {
  const LootData* loot = GetLoot(id);
  return loot ? loot->iconAddress : "";
}

std::vector<const StarDetailData*> UIDataManager::GoalsOf(const std::string& levelID) const {
  constexpr size_t kStars = 3;
  std::vector<const StarDetailData*> goals;
  if (const LevelData* level = GetLevelData(levelID))
    for (const std::string& id : level->stardetails) goals.push_back(GetStarDetailData(id));
  goals.resize(kStars);
  return goals;
}

bool UserUIDataManager::IsUnlock(const std::string& levelID) const {
  return std::ranges::count(userData.unlocks, levelID) > 0;
}

UserLevelData& UserUIDataManager::GetUsetLevelData(const std::string& levelID) {
  return userData.userLevelData.try_emplace(levelID, UserLevelData{levelID}).first->second;
}

int UserUIDataManager::ImportJson(const std::string&) {
  userData = {};
  userData.unlocks = {"LV_101", "LV_102", "LV_103", "LV_201"};
  for (const char* level : {"LV_101", "LV_102", "LV_103", "LV_104", "LV_105", "LV_201", "LV_202"})
    userData.userLevelData[level] = {level, 1, 1, IsUnlock(level) ? GoalIds() : std::vector<std::string>()};
  userData.userLevelData["LV_101"].todayChallengeTime = 4;
  userData.userLevelData["LV_101"].todayRefreshTime = 0;
  return 0;
}

}  // namespace Tolvane
