// The older level selection, on built-in levels. No screen opens it.
#pragma once

#include <string>
#include <vector>

#include "engine/ui/Grid.h"
#include "engine/ui/UiEvents.h"
#include "ui/framework/panels/CommonScenePanel.h"

namespace Tolvane {

class AfterBattleMain;
class LevelSelectScenePanel;
struct StarDetailData;

// What a loot icon shows while it is pressed.
class LootDetail : public engine::Component {
 public:
  void SetLootDetail(const std::string& iconName, const std::string& titleText, int lv, int value,
                     const std::string& detailText);
  void Hide();

  Ref<engine::Sprite> icon;
  Ref<engine::Label> title, lvAndValue, detail;

  static void Describe(engine::TypeInfo<LootDetail>& type);
};

class LootIcon : public engine::Component, public engine::UiHandler {
 public:
  void InitContent(const std::string& loot);
  void SetIcon(const std::string& name);
  void OnPress(bool down) override;

  Ref<LootDetail> lootDetail;
  Ref<engine::Sprite> icon;
  std::string lootid;
  bool isActive = false;

  static void Describe(engine::TypeInfo<LootIcon>& type);
};

// A level's button
class LevelSelect : public engine::Component {
 public:
  void SetContent(int chapterIndex, int position, const std::string& level);
  void SelectLevel();
  void Reset();
  void SetUnlock();  // greys it

  int level_index = 0;
  Ref<engine::Label> LvText, lvName;
  Ref<engine::Sprite> star1, star2, star3, frame, lvImage, mask;
  std::string levelID;
  int chapter = 0;

  static void Describe(engine::TypeInfo<LevelSelect>& type);
};

class LevelSelectScenePanel : public Mirel::View::Panel::CommonScenePanel {
 public:
  void OpenPanel(Mirel::View::Panel::UIDataPtr data) override;
  void FinishOpenAnimation();
  void Click_Back();
  void ClickFight();
  void Click_Last_Chapter() { Turn(-1); }
  void Click_Next_Chapter() { Turn(1); }
  void InitPanelContent();
  void SelectLevel(int position);

  // These do nothing.
  void EnableRefresh() {}
  void DisRefresh() {}
  void ClickRefreshButton() {}
  void ConfirmRefresh() {}
  void CancelRefresh() {}
  void InitChapter() {}
  void ClickStarLevel() {}
  void ShowStarDetail() {}

  Ref<SceneObject> levelPre, lootPre;
  Ref<engine::Grid> levels, loots;
  int currentChapter = 0;  // from 0
  int currentLv = -1;
  Ref<engine::Label> lvIndex, lvName, chapterName;
  std::string currentLevelID;
  Ref<engine::Sprite> star1, star2, star3;
  bool isStar1Active = false, isStar2Active = false, isStar3Active = false;

  void Awake() override;
  static void Describe(engine::TypeInfo<LevelSelectScenePanel>& type);

 private:
  void Turn(int chapters);
  void Play(const char* state);
};

// The row of a star goal
class StarDetailItem : public engine::Component {
 public:
  void SetContent(const std::string& name, const std::string& backGround, const std::string& details,
                  const std::string& reward1add, const std::string& reward2add, const std::string& reward3add,
                  bool isActive);

  Ref<engine::Label> starName, detail;
  Ref<engine::Sprite> reward1, reward2, reward3, star;

  static void Describe(engine::TypeInfo<StarDetailItem>& type);
};

class StarDetailPanel : public Mirel::View::Panel::CommonScenePanel {
 public:
  void SetContent(const std::string& currentLevelID, const std::string& levelIndex, const std::string& levelName,
                  bool active1, bool active2, bool active3);
  void Show(bool active1, bool active2, bool active3);

  Ref<StarDetailItem> item1, item2, item3;
  std::string currentLvID, level_index, level_name;

  static void Describe(engine::TypeInfo<StarDetailPanel>& type);
};

// The box with what a new level has raised.
class LevelUPText : public engine::Component {
 public:
  void SetText(int currentLevel, int addedLevels);  // the values stay raised
  void CloseClick();

  Ref<AfterBattleMain> main;
  int addLevelNum = 1, addStrengthNum = 100, addActionNum = 3, addHeroLevelNum = 1;
  int playerLevelNum = 0, strengthNum = 0, actionNum = 0, heroMaxNum = 0;
  Ref<engine::Label> playerlevelA, playerlevelB, strengthA, strengthB, actionA, actionB, heromaxA, heromaxB, level_Text;

  static void Describe(engine::TypeInfo<LevelUPText>& type);
};

// Heads below one another, with more room above the first.
class TeamList : public engine::Grid {
 public:
  static constexpr int SPACING = 107, SPACING_FIRST = 3;

  static int getCurrY(int index) { return index == 0 ? 0 : -(SPACING_FIRST + index * SPACING); }
  void addIcon();
  void Reposition() override {}
};

class TempBigBg : public Mirel::View::Panel::CommonScenePanel {};

}  // namespace Tolvane
