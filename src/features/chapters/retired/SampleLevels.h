// The built-in levels on which the older level selection and the older summary of a battle work.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/Services.h"
#include "features/chapters/retired/ChapterRecords.h"

namespace Tolvane {

struct LevelData {
  std::string id;
  int levelIndex = 0;  // in its chapter, from 1
  int totalIndex = 0;  // among all, from 0
  int consumption = 0, exp = 0, gold = 0, currentStar = 0;
  std::string name;
  int challenge = 0, challenge_total = 0;
  bool islock = false;
  std::string levelImage;
  std::vector<std::string> loots;        // sprites
  std::vector<std::string> stardetails;  // the three star goals
  int levelID = 0;
};

struct LootData {
  std::string id, iconAddress, title;
  int lv = 0, value = 0;  // `lv` is the level that it needs
  std::string detail;
};

struct LevelOutput {};

// A star goal
struct StarDetailData {
  std::string id, name, detail, imageAddress, faildetail;
  std::vector<std::string> rewards;  // loots
};

struct UserLevelData {
  static constexpr int refreshTotal = 3;

  std::string levelID;
  int todayChallengeTime = 0, todayRefreshTime = 0;
  std::vector<std::string> getStars;  // goals reached
};

struct UserData {
  std::map<std::string, UserLevelData> userLevelData;
  std::vector<std::string> unlocks;
  int currentMaxLevel = 0;
};

// Look-ups return null, or an empty list, for an unknown id.
class UIDataManager {
 public:
  static UIDataManager& GetInstance() { return engine::Services::Get<UIDataManager>(); }
  UIDataManager();

  const std::vector<ChapterData>& GetChapters() const { return chapters_; }
  int GetChapterTotal() const { return static_cast<int>(chapters_.size()); }
  const LevelData* GetLevelData(const std::string& id) const;
  const StarDetailData* GetStarDetailData(const std::string& id) const;
  std::vector<std::string> GetLvLootGroup(const std::string& id) const;
  const LootData* GetLoot(const std::string& id) const;
  std::string GetLootImgAddress(const std::string& id) const;
  std::vector<const StarDetailData*> GoalsOf(const std::string& levelID) const;  // always three; missing ones are null
  void InitUIData() {}

 private:
  std::vector<ChapterData> chapters_;
  std::map<std::string, StarDetailData> starDetails_;
  std::map<std::string, LootData> loots_;
  std::map<std::string, std::vector<std::string>> lvLoots_;
  std::map<std::string, LevelData> levelDatas_;
};

class UserUIDataManager {
 public:
  static UserUIDataManager& GetInstance() { return engine::Services::Get<UserUIDataManager>(); }
  UserUIDataManager() { ImportJson(""); }

  bool IsUnlock(const std::string& levelID) const;
  int GetCurrentMaxLevel() const { return userData.currentMaxLevel; }
  void SetMaxLevel(int level) { userData.currentMaxLevel = level; }
  UserLevelData& GetUsetLevelData(const std::string& levelID);  // made on first use
  int ImportJson(const std::string& path);                      // always the built-in data
  void Save() {}

  UserData userData;
  int currentChapter = 0, currentLevel = 0;  // where the fight button was pressed
};

}  // namespace Tolvane
