// The cells of the lists of stories: a part of a story, and a chapter.
#pragma once

#include <string>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
struct TypeCsvStory;
}

namespace Tolvane::Mirel::View::Panel {

struct PRP_LevelIconData : UIDataBase {
  static constexpr int kExtra = INT32_MAX;  // as its number: a part outside the count

  PRP_LevelIconData();  // stands for the parts that are still to come
  explicit PRP_LevelIconData(int64_t storyID);

  bool isLock = false;
  bool canUnlock = false;
  int serial = 0;
  int storyType = 0;  // a StoryKind
  bool isNew = false;
  int sortNum = 0;
  int64_t needTime = 0;  // yyyyMMddHHmmss; 0: none
  bool isTips = false;   // it stands for parts that are still to come
};

// A part can be watched, can be unlocked, or is locked, and then tells what is missing. Its button has its id as key.
class PRP_LevelIcon : public UIPanelSingle {
 public:
  void UpdatePanel() override;
  void ShowGroupIndex(bool isShown);  // "PART.3-2" with the chapter's number, or else "PART.2"
  void SetSelectState(bool isSelect);
  void SetReminderState(bool isShowReminder);

  // `container` holds all that tells of a part. Small cells leave out what can be missing.
  Ref<SceneObject> container, tipsContainer, lockMask, newIcon, award, select, reminder, seen;
  Ref<engine::Label> indexLabel, nameLabel, awardCurrencyLabel, needCurrencyLabel, limitConditionLabel;
  Ref<SceneObject> awardIcon, currencyIcon;  // get a cell
  Ref<ButtonEx> unlockButton;                // with the price
  Ref<engine::Sprite> unlockButtonBg, bg;
  Ref<ButtonEx> button;
  std::shared_ptr<PRP_LevelIconData> levelIconData;
  Delegate<void(Ref<PRP_LevelIcon>)> OnClickEvent;

  void Awake() override;
  static void Describe(engine::TypeInfo<PRP_LevelIcon>& type);

 private:
  void Press();
  void ShowStory(const TypeCsvStory& story);
  void ShowReward(const TypeCsvStory& story);
  void ShowPrice(const TypeCsvStory& story);
  static std::string ConditionOf(const TypeCsvStory& story);
};

struct PRP_ChapterIconData : UIDataBase {
  PRP_ChapterIconData(int64_t id, bool isLock, int storyType, int index)
      : UIDataBase(id), isLock(isLock), index(index), storyType(storyType) {}

  bool isLock;
  int index;
  int storyType;
};

class PRP_ChapterIcon : public UIPanelSingle {
 public:
  void UpdatePanel() override;
  void SetSelectState(bool isSelect);

  Ref<engine::Label> nameLabel, indexLabel;
  Ref<SceneObject> select, lockIcon;
  Ref<engine::Sprite> thumb, bg;
  Ref<ButtonEx> button;
  std::shared_ptr<PRP_ChapterIconData> ciData;
  Delegate<void(Ref<PRP_ChapterIcon>)> OnClickEvent;

  void Awake() override;
  static void Describe(engine::TypeInfo<PRP_ChapterIcon>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
