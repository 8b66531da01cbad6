// A level file with everything that the format knows, written as the editor writes it.
#pragma once

namespace Tolvane::LevelDesign {

inline constexpr const char* kWholeLevel = R"json({
  "QuestInfo": {
    "code": 3, "optStr": "Chief", "sec": 180, "LevelObjectiveType": 6, "BonusType": 2, "BonusParam": 0.375,
    "Triggers": [{"type": "EnemyKill", "param": ["True", "mob_warden#000,mob_bat#000"]}, {"type": "HeroPerish", "param": []},
                 {"type": "TimeLimit", "param": ["180"]}],
    "WinJudgement": [0, -1, -1, -1, -1, -1, -1, -1, -1], "LoseJudgement": [1, -1, -1, 2, -1, -1, -1, -1, -1]},
  "MapInfo": {"sceneName": "level_garden", "globalBuff": 7, "servantInitialEnergyRate": 50,
              "levelInitialCameraRotation": "garden", "isForceGuideMap": true},
  "AIInfo": {"ai_taunt_list_presets": ["mob_slime#000;mob_slime#001", "mob_bat#000"]},
  "EnemyLayer": {"levelID": "3110002002", "lvMin": 10, "lvMax": 12, "areas": [
    {"name": "Area0", "zones": [
      {"name": "Z0", "entryPR": [-18.5, 0.5, 0.25, 90], "navP": [-14, 0.5, 0],
       "waves": [
         {"name": "Wave0", "showMode": 1, "kill": 3, "spawnDelay": 2.2,
          "NextWaveTriggers": [{"type": "WaveClear", "param": ""}, {"type": "KillCount", "param": "3"},
                               {"type": "TimeLimit", "param": "12.5,1"}, {"type": "WaveHP", "param": "0.25"},
                               {"type": "EnemyKill", "param": "mob_slime#000,mob_slime#001"}],
          "monsters": [
            {"name": "mob_slime#000", "opName": "mob_slime", "givenName": "Tom", "statID": "5001-1-10", "groupID": 100,
             "appearType": 1, "PRS": [-11.15, 1.5, 90, 1],
             "ai_config": {"taunt_list_index": 1, "can_be_taunt": false, "follow_target": "mob_bat#000"}},
            {"name": "mob_slime#001", "opName": "mob_slime", "givenName": "", "statID": "5001-2-10", "groupID": 100,
             "appearType": 2, "PRS": [-9.6, -3.4, 359.5, 1.35],
             "ai_config": {"taunt_list_index": -1, "can_be_taunt": true, "follow_target": null}, "tag": "hp_bar_style2"}],
          "SubWaves": [
            {"spawnDelay": 0.5, "SpawnWaveForBossSkill": false,
             "EntryTriggers": [{"type": "EnemyKill", "param": "mob_slime#001"}],
             "monsters": [
               {"name": "mob_bat#000", "opName": "mob_bat", "givenName": "", "statID": "5002-1-11", "groupID": 101,
                "appearType": 1, "PRS": [-14.01, 4.07, 180, 1],
                "ai_config": {"taunt_list_index": -1, "can_be_taunt": true, "follow_target": null}}]},
            {"spawnDelay": 0, "SpawnWaveForBossSkill": true, "EntryTriggers": [{"type": "0", "param": "True,0,1"}],
             "monsters": [
               {"name": "mob_bat#001", "opName": "mob_bat", "givenName": "", "statID": "5002-1-11", "groupID": 101,
                "appearType": 1, "PRS": [13, 4, 0, 1],
                "ai_config": {"taunt_list_index": -1, "can_be_taunt": true, "follow_target": null}},
               {"name": "mob_bat#002", "opName": "mob_bat", "givenName": "", "statID": "5002-1-11", "groupID": 101,
                "appearType": 1, "PRS": [13, 5, 0, 1],
                "ai_config": {"taunt_list_index": -1, "can_be_taunt": true, "follow_target": null}}]}]},
         {"name": "Wave1", "showMode": 0, "kill": 999, "spawnDelay": 0,
          "NextWaveTriggers": [{"type": "WaveClear", "param": ""}], "monsters": [], "SubWaves": []}],
       "triggers": [{"name": "Trigger_0_0", "opName": "ColliderTrigger", "allowSkillPenetration": true,
                     "triggerCameraFocusOnFirstMob": true, "triggerCameraAnimationDurationInSec": 1.5,
                     "PRS": [-15, 0, 90, 1]}],
       "walls": [{"name": "Wall_0_0", "opName": "barrier", "canByPass": true, "PRS": [-7, 0, 90, 1]},
                 {"name": "Wall_0_0", "opName": "barrier", "canByPass": false, "PRS": [7, 0, 270, 1.1]}]},
      {"name": "Z1", "waves": [], "triggers": [], "walls": []}]},
    {"name": "Area1", "zones": [
      {"name": "Z0", "waves": [
         {"name": "Wave0", "showMode": 0, "kill": 999, "spawnDelay": 0,
          "NextWaveTriggers": [{"type": "WaveClear", "param": ""}],
          "monsters": [
            {"name": "mob_warden#000", "opName": "mob_warden", "givenName": "", "statID": "5003-3-12", "groupID": 149,
             "appearType": 3, "PRS": [17.5, 0, 90, 1],
             "ai_config": {"taunt_list_index": -1, "can_be_taunt": true, "follow_target": null},
             "tag": "cam_ani:0.6;boss_warning;hp_bar_style1"}],
          "SubWaves": []}],
       "triggers": [], "walls": []}]}]},
  "ItemLayer": [{"name": "lantern(Clone)",
                            "opName" : "lantern", "PRS" : [ 3.3, -4.4, 45, 1 ]
}],
  "NPCLayer": [{"npc_spawn_mode": 1, "npc_related_zoneIdx": 2, "npc_monster_info":
    {"name": "Ward", "opName": "mob_slime", "givenName": "Ward", "statID": "5001-1-1", "groupID": 200, "appearType": 1,
     "PRS": [-18, 2.5, 90, 0.8], "ai_config": {"taunt_list_index": -1, "can_be_taunt": true, "follow_target": null}}}],
  "InteractiveObjLayer": [
    {"name": "Spring", "type": 1, "param": "Landing", "PRS": [-10.5, 0.5, 3.8, 0, 1, 1, 1]},
    {"name": "Landing", "type": 1, "param": "", "PRS": [3, 0, 0, 0, 1, 1, 1]},
    {"name": "Turn", "type": 2, "param": "0,12.5,-3;1.5;True;", "PRS": [0, 0, 0, 15, 4, 2, 1]}]
})json";

}  // namespace Tolvane::LevelDesign
