// The birth record of a monster unit: where it stands in the level, and what its placement says about it.
#pragma once

namespace Tolvane::unit {
class MonsterEntity;
}

namespace Tolvane::Mirel::Level {

namespace Model {
struct AIInfo;
}

// Only declared: birth records hold the monster key's type number (1 common, 2 elite, 3 boss) unchanged.
enum class MobAppearType { Normal, Elite, Boss };

struct MonsterBornInfo {
  static constexpr const char* TAG_TRIGGER_BOSS_WARNING = "boss_warning";
  static constexpr const char* TAG_TRIGGER_CAMERA_ANIMATION = "cam_ani";  // may be followed by ":seconds"
  static constexpr const char* TAG_HP_BAR_STYLE1 = "hp_bar_style1";
  static constexpr const char* TAG_HP_BAR_STYLE2 = "hp_bar_style2";
  static constexpr int MOB_HPBAR_STYLE_DEFAULT = 0, MOB_HPBAR_STYLE_BOSS = 1, MOB_HPBAR_STYLE_NORMAL = 2;

  // The level's taunt presets: lists of given names that a monster attacks first.
  static void InitAIConfig(const Model::AIInfo& aiInfo);
  static const std::vector<std::string>* GetAITauntList(const unit::MonsterEntity& e);  // null when it has none

  void ReadTags(std::string_view tags);  // a placement's tag text

  std::string origPrefab;  // its template
  std::string givenName;   // the placement's `name`, which quests, wave triggers and taunt lists compare

  // All are -1 on the hero's side; `subWaveIdx` also for units of the wave itself and of boss-skill waves.
  int areaIdx = -1, zoneIdx = -1, waveIdx = -1, subWaveIdx = -1, seqIndex = -1;
  int groupID = 0;
  MobAppearType appearType{};

  // A native summon, which the expedition saves as "template|monster key|type".
  bool isNeedExtraRecord = false;
  std::string summonData;

  bool tag_triggerCameraAnimation = false;
  float tag_triggerCameraAnimationDuration = 0;
  bool tag_triggerBossWarningUI = false;
  int tag_hpBarStyle = MOB_HPBAR_STYLE_DEFAULT;

  int ai_taunt_list_index = -1;
  std::string ai_follow_target;
  bool ai_can_be_taunt = true;
};

}  // namespace Tolvane::Mirel::Level
