// The cells of the maze, the festival's rule 1: doors that lead to levels, potions, attributes and the way so far.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

// Attributes

struct AGMO_PropItemData : UIDataBase {
  AGMO_PropItemData(int64_t level, int propID) : UIDataBase(level), level(level), propID(propID) {}

  int64_t level;
  int propID;  // from 1
};

class AGMO_PropItem : public UIPanelSingle {
 public:
  void UpdatePanel() override;
  static std::string ValueText(int64_t level, int propID);  // "105%+20": its share and what is added

  Ref<engine::Sprite> icon;
  Ref<engine::Label> valueLabel;

  static void Describe(engine::TypeInfo<AGMO_PropItem>& type);
};

// Levels. The id is that of the level's row.

struct AGMO_LevelItemData : UIDataBase {
  AGMO_LevelItemData(int64_t id, bool isPass, int index, std::string mobEnhance, int64_t score)
      : UIDataBase(id), isPass(isPass), index(index), mobEnhance(std::move(mobEnhance)), score(score) {}

  bool isPass;
  int index;               // on the floor, from 1
  std::string mobEnhance;  // what its monsters are better in: "hp", "attack", "phydef" or "magicdef"
  int64_t score;
};

struct AGMO_LevelItemDetailData : AGMO_LevelItemData {
  AGMO_LevelItemDetailData(int64_t id, bool isPass, std::string mobEnhance, int64_t score)
      : AGMO_LevelItemData(id, isPass, 0, std::move(mobEnhance), score) {}
};

class AGMO_LevelItem : public UIPanelSingle {
 public:
  void UpdatePanel() override;
  void SetState(bool isSelect);

  Ref<engine::Sprite> icon, mobEnhance;
  Ref<SceneObject> select, passContent;
  Ref<engine::Label> scoreLabel, scoreTitleLabel;
  Ref<ButtonEx> button;
  std::shared_ptr<AGMO_LevelItemData> levelItemData;
  Delegate<void(Ref<AGMO_LevelItem>)> OnClick;

  void Awake() override;
  static void Describe(engine::TypeInfo<AGMO_LevelItem>& type);
};

class AGMO_LevelItemDetail : public AGMO_LevelItem {
 public:
  void UpdatePanel() override;

  Ref<engine::Label> nameLabel, descLabel;

  static void Describe(engine::TypeInfo<AGMO_LevelItemDetail>& type);
};

// The way through the floor, a dot for each level

struct AGMO_LevelProgressIconData : UIDataBase {
  AGMO_LevelProgressIconData(int64_t level, int64_t currentLevel)
      : UIDataBase(level), level(level), currentLevel(currentLevel) {}

  int64_t level, currentLevel;  // both from 0
};

class AGMO_LevelProgressIcon : public UIPanelSingle {
 public:
  static constexpr const char *emptyIcon = "Empty", *passIcon = "Level_Plies_Dot_Done",
                              *currentIcon = "Level_Plies_Dot_Select";

  void UpdatePanel() override;

  Ref<engine::Sprite> icon;

  static void Describe(engine::TypeInfo<AGMO_LevelProgressIcon>& type);
};

// Potions. The id is that of the buff that one gives.

struct AGMO_NustrumItemData : UIDataBase {
  AGMO_NustrumItemData(int64_t id, bool isUse, int index) : UIDataBase(id), isUse(isUse), index(index) {}

  bool isUse;  // on this floor
  int index;   // from 1
};

struct AGMO_NustrumItemDetailData : AGMO_NustrumItemData {
  AGMO_NustrumItemDetailData(int64_t id, bool isUse) : AGMO_NustrumItemData(id, isUse, 0) {}
};

class AGMO_NustrumItem : public UIPanelSingle {
 public:
  void UpdatePanel() override;
  void SetState(bool isSelect);

  Ref<engine::Sprite> icon;
  Ref<SceneObject> select, useIcon;
  Ref<ButtonEx> button;
  Delegate<void(Ref<AGMO_NustrumItem>)> OnClick;

  void Awake() override;
  static void Describe(engine::TypeInfo<AGMO_NustrumItem>& type);
};

class AGMO_NustrumItemDetail : public AGMO_NustrumItem {
 public:
  static constexpr const char *BOTTLE_FULL_ICON = "Frame_Nostrum_Full", *BOTTLE_EMPTY_ICON = "Frame_Nostrum_Empty";

  void UpdatePanel() override;

  Ref<engine::Label> nameLabel, descLabel;
  Ref<engine::Sprite> bottleIcon;

  static void Describe(engine::TypeInfo<AGMO_NustrumItemDetail>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
