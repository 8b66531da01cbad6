// An older summary of a battle, on built-in levels: what was gained, new star goals, and a level-up. No screen opens
// it.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/ui/UiEvents.h"
#include "features/chapters/retired/HeroHead.h"

namespace engine {
class Grid;
}

namespace Tolvane {

class CoverGround;
class LevelUPText;
class LootIcon;
class QuestFinish;

// The row of a star goal: it shows one of three blocks.
class AfterBattleQuestItem : public engine::Component {
 public:
  enum State { kFailed, kNew, kHeld };

  void InitAndadd(int state, const std::string& name, const std::string& detail, const std::string& failText,
                  const std::array<std::string, 3>& pictures);

  Ref<SceneObject> firstTimeOb, alreadyGetOb, failOb;
  Ref<engine::Sprite> firstGetReward1, firstGetReward2, firstGetReward3;
  Ref<engine::Sprite> alreadyGetReward1, alreadyGetReward2, alreadyGetReward3;
  Ref<engine::Label> firstGetTitie, firstGetName, alreadyGetTitie, alreadyGetName;
  Ref<engine::Label> failName, failDetailText, questConditionText;

  static void Describe(engine::TypeInfo<AfterBattleQuestItem>& type);
};

class AfterBattleMainQuest : public engine::Component {
 public:
  void SetContent(const std::string& levelID, int state1, int state2, int state3);

  Ref<AfterBattleQuestItem> item1, item2, item3;

  static void Describe(engine::TypeInfo<AfterBattleMainQuest>& type);
};

class AfterBattleMain : public engine::Component {
 public:
  void InitAndShow(const std::string& level, int exp, int gold, const std::vector<std::string>& newStars,
                   const std::vector<HeroData>& heroes, bool isLevelUp, int currentLevel);
  void SetContent();  // a sample, which the screen shows when it starts

  void ShowNewGetStars();
  void HideQuest();
  void SetStar();
  void ShowLevelUP();  // once
  void HidenLvUP();

  void PlayFlipBorad();
  void FlipBoradFinish();
  void FlipBackBoradFinish();
  void ReplayQuest();
  void ReturnMainUI();

  // These do nothing.
  void InitHeroIcon() {}
  void SetStarNum() {}
  void SetLoots() {}
  void Refresh() {}
  void Play() {}
  void SetExpAndGold() {}
  void ClickStarDetail() {}

  bool flip = false;  // the board shows the star goals
  Ref<engine::Animator> animator;
  std::vector<int> starsState{0, 0, 0};  // AfterBattleQuestItem::State of each goal
  std::vector<Ref<HeroHead>> heroIcons;
  Ref<engine::Label> expLable, goldLable, lvLable;
  Ref<LootIcon> loot1, loot2, loot3, loot4;
  std::vector<Ref<LootIcon>> loots;
  std::vector<Ref<QuestFinish>> starDetails;
  Ref<CoverGround> cover;
  Ref<engine::Sprite> star1, star2, star3;
  std::string levelID;
  Ref<engine::Sprite> starDetailBtn, resultBtn;
  Ref<engine::Grid> quests, heroHeads;
  Ref<SceneObject> questFinishPre, targetPosition, levelup, levelupPanel, heroHeadPrefab;
  Ref<engine::Sprite> exp_bar, exp_mask;
  Ref<LevelUPText> lvlupText;
  bool isAddlv = true;
  bool isAddlvShow = false;
  int current_user_lv = 0;
  Ref<AfterBattleMainQuest> afterBattleMainQuest;

  void Start() override;
  static void Describe(engine::TypeInfo<AfterBattleMain>& type);

 private:
  engine::Routine ShowNewStarsLater();
  void LightStars(int state);
  void AddHeads(const std::vector<HeroData>& heroes);
};

// Catches the tap that leads from the after-battle screen's quests to its level-up, or on.
class CoverGround : public engine::Component, public engine::UiHandler {
 public:
  Ref<AfterBattleMain> main;

  void OnPress(bool down) override;
  static void Describe(engine::TypeInfo<CoverGround>& type);
};

}  // namespace Tolvane
