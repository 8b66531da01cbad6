// The marks that float over the chapter map: level icons and portal buttons.
#pragma once

#include <string>
#include <vector>

#include "config/RowTypes.h"

namespace Tolvane {
class BMLevelPos;
class ButtonEx;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class PositionSync;

// Follows its level's spot on the screen, and shrinks with the spot's distance from the map camera.
class BMLevelIcon : public engine::Component {
 public:
  enum class ProgressTypes { Lock, Unlock };
  static constexpr float minDis = 15;  // up to here it has its full size
  static constexpr float maxDis = 50;
  static constexpr float minScale = 0.01f;

  int64_t ID() const { return id_; }
  void SetID(int64_t levelId);  // also names the object and its button
  virtual void UpdateID(int64_t levelId);
  void SetAnchorPoint(Vec3 position);
  void SetIsNewest(bool isNewest);  // the hero stands there, and the panel leaves room for her

  ProgressTypes ProgressType() const { return progressType_; }
  virtual void SetProgressType(ProgressTypes type);
  bool IsClear() const { return clear_; }
  void SetIsClear(bool isClear);
  bool CanSweep() const { return canSweep_; }
  void SetCanSweep(bool canSweep);
  virtual void SetStatus(int status) {}
  virtual void SetNewLevel() {}
  virtual void ShowItem(bool isActive);  // the preview of the servant whose pieces the level drops

  // An inactive icon plays nothing.
  virtual void Open(float delay) { PlayAfter("Open", delay); }
  virtual void Close(float delay) { PlayAfter("Close", delay); }

  void OnButtonClick();

  Ref<PositionSync> positionSync;
  Ref<BMLevelPos> levelPos;
  Ref<engine::Widget> detailsPanel;
  Ref<SceneObject> detailsPanelMain;
  Ref<SceneObject> point;  // stands on the spot, in the map's own space
  Ref<SceneObject> linkLine;
  Ref<SceneObject> repeat_Lock, repeat_Unlock;
  Ref<engine::Label> indexLabel, svNameLabel, itemNameLabel;
  Ref<engine::Sprite> photo, blackMask, typeIcon, sweepIcon, clearIcon;
  Ref<ButtonEx> buttonPoint, buttonBox;
  Ref<SceneObject> itemIcon, itemContainer;

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<BMLevelIcon>& type);

 protected:
  const TypeCsvInstance* levelTabelData = nullptr;

 private:
  void PlayAfter(const char* state, float delay);
  engine::Routine Play(const char* state, float delay);
  void FitToDistance();
  void AimLinkLine();
  void BuildItemPreview();

  int64_t id_ = 0;
  Ref<engine::Animator> anim_;
  ProgressTypes progressType_ = ProgressTypes::Lock;
  bool clear_ = false;
  bool canSweep_ = false;
};

class BMNormalLevelIcon : public BMLevelIcon {
 public:
  void SetProgressType(ProgressTypes type) override;

  Ref<SceneObject> noRepeatLock, noRepeatUnlock;  // the marks of a level that is played only once

  static void Describe(engine::TypeInfo<BMNormalLevelIcon>& type);
};

class BMHardLevelIcon : public BMLevelIcon {
 public:
  int BattleCount() const { return battleCount_; }
  void SetBattleCount(int attemptsLeft);
  void SetStatus(int status) override;
  void ShowItem(bool isActive) override;

  std::vector<Ref<SceneObject>> battleCounts;  // a pip for each attempt
  Ref<SceneObject> star;

  static void Describe(engine::TypeInfo<BMHardLevelIcon>& type);

 private:
  int battleCount_ = 0;
};

// The picture inside a level button of the list-style screens.
class BossLevelIcon : public engine::Component {
 public:
  static constexpr const char* UnknownPhoto = "Unknown";
  static std::string GetBossIcon(int64_t levelId);  // UnknownPhoto for a level without a mob list

  int64_t LevelId() const { return levelId_; }
  void SetLevelId(int64_t levelId);  // redraws, so set Lock first
  void HideAllState();
  void OnClick();

  bool Lock = false;
  Ref<SceneObject> normalState, hardState, lockState, star;
  Ref<engine::Label> level, chapter, power;
  Ref<engine::Sprite> photo;

  void Awake() override;
  static void Describe(engine::TypeInfo<BossLevelIcon>& type);

 private:
  void ShowState(Ref<SceneObject> state, Color color);

  int64_t levelId_ = 0;
};

// Leads to a challenge level. The portal's model shows its state.
class PortalButton : public engine::Component {
 public:
  enum class ProgressTypes { Lock, Unlock, Clear };

  ProgressTypes ProgressType() const { return progressType_; }
  virtual void SetProgressType(ProgressTypes type);
  static void ChangeProtalModel(Ref<SceneObject> portal, ProgressTypes state);
  void OnClick();

  int64_t ID = 0;  // of the challenge level
  Ref<SceneObject> model;
  Ref<PositionSync> positionSync;

  void Awake() override;
  static void Describe(engine::TypeInfo<PortalButton>& type);

 private:
  ProgressTypes progressType_ = ProgressTypes::Lock;
};

class ChapterIcon : public engine::Component {
 public:
  int64_t id = 0;

  static void Describe(engine::TypeInfo<ChapterIcon>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
