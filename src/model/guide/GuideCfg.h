// Where the tutorial's files lie, and how long its animations take.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

namespace Tolvane::Mirel::Guide::Config {

struct GuideCfg {
  static constexpr const char* GuideLocalFolderPath = "/GuideSData/";  // canned replies, among the shipped files
  static constexpr const char* LessonFileNamePrefix = "lesson_";
  static constexpr const char* LessonFileTypeInfo = ".json";
  static constexpr const char* PrefabPathPrefix = "UI/Prefab/Guide/";     // the characters of stories
  static constexpr const char* GuideImgPathPrefix = "UI/UIImage/Guide/";  // pictures
  static constexpr const char* GuideAtlasPathPrefix = "UI/Atlas/Guide/";
  static constexpr float AnimTimeMax = 0.5f;    // seconds
  static constexpr float AnimBgTimeMax = 0.6f;  // until a story's background has changed

  // Canned replies. A "0" stands for the number of the battle.
  static constexpr std::array LoginFileArr{"login_GetRoleInfo.json",          "login_GetBagInfoLogic.json",
                                           "login_GetEquipBagInfoLogic.json", "login_GetServantListLogic.json",
                                           "login_UserAllProgressLogic.json", "login_GetAllAchieve.json",
                                           "login_GetCapInfo.json",           "login_MailFatchAll.json"};
  static constexpr std::array BattleInfoFileArr{"battle_0_GetFighterInfo.json", "battle_0_MyMonsterInfo.json",
                                                "battle_0_MobJsonInfo.json"};
  static constexpr const char* BattleLootFile = "battle_0_MyChoiceLoot.json";
  static constexpr std::array BattleConstFileArr{"battle_const_CharacterLevelInfo.json",
                                                 "battle_const_LevelModify.json",
                                                 "battle_const_CombatConstTypeInfo.json", "battle_const_RateInfo.json"};
  static constexpr std::array LotteryFileArr{"draw_GetDraw_Gold.json", "draw_GetDraw_Rmb.json"};
  static constexpr const char* FirstAchieveFile = "achievement_FetchPrize_Servant5.json";
  static constexpr const char* BattleServantLootUpdateFile = "battle_3_GetServantList.json";

  static std::string GetLessonJsonFileName(const std::string& suffix) {
    return LessonFileNamePrefix + suffix + LessonFileTypeInfo;
  }
  static std::vector<std::string> GetBattleInfoFileArr(int battleNO);
  static std::string GetBattleLootFile(int battleNO);
  static std::string GetLotteryFile(bool isLeftBtn) { return LotteryFileArr[isLeftBtn ? 0 : 1]; }
  static bool CheckCampLevelID(int64_t levelID) { return levelID >= 3110000001 && levelID <= 3110199999; }
};

enum class HandIconType { right, left, up, down };

}  // namespace Tolvane::Mirel::Guide::Config
