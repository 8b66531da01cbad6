// An older map of the chapters: each is an object with markers for its levels, joined by roads. No screen opens it.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "config/RowTypes.h"
#include "engine/tween/Tween.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace engine {
class Camera;
class SphereCollider;
class TextureWidget;
}  // namespace engine

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

class PositionSync;

// The place of a level.
class MPC_LevelPos : public engine::Component {
 public:
  enum class LevelPosTypes { General, Challenge };

  LevelPosTypes levelPosType = LevelPosTypes::General;
  Vec2 iconOffset{50, 50};
  bool isShowIcon = true;  // it also takes the icon of a hard level

  static void Describe(engine::TypeInfo<MPC_LevelPos>& type);
};

// A point of a road, with a volume for touches.
class MPC_RoadKeyPoint : public engine::Component {
 public:
  Ref<engine::SphereCollider> coll;

  void Awake() override;
};

class MPC_Road : public engine::Component {
 public:
  void SetPositions(const std::vector<Vec3>& points);
};

// Follows its marker on the screen. A tap does nothing.
class MPC_LevelIcon : public UIPanelBase {
 public:
  static constexpr const char *NORMAL_LEVEL_ICON = "UI/Prefab/BattleMap/NormalLevelIcon",
                              *HARD_LEVEL_ICON = "UI/Prefab/BattleMap/HardLevelIcon",
                              *BASE_LEVEL_ICON = "UI/Prefab/BattleMap/BaseLevelIcon",
                              *PORTAL_BUTTON = "UI/Prefab/BattleMap/PortalButton";

  // Null for a level that has none, and without its template.
  static Ref<MPC_LevelIcon> Create(const TypeCsvInstance& instanceTableData, Ref<SceneObject> parent,
                                   Ref<MPC_LevelPos> levelPos, Ref<engine::Camera> targetCamera);
  void Init(const TypeCsvInstance& instanceTableData, Ref<MPC_LevelPos> levelPos, Ref<engine::Camera> targetCamera);

  const TypeCsvInstance* instanceTableData = nullptr;
  Ref<ButtonEx> button;
  Ref<PositionSync> positionSync;
  Ref<MPC_LevelPos> levelPos;
};

// Its object is named like the chapter, and holds "LevelIcon", "Camera", "Road", "LevelPos" and "Challenge".
class MPC_Chapter : public UIPanelBase {
 public:
  void Init();
  void UpdateRoad();
  void CreateLevelIcon();
  void LoadModel() {}

  Ref<SceneObject> levelIcon, camPos, road;
  Ref<MPC_LevelPos> challengePos;
  std::vector<Ref<MPC_LevelPos>> levelPosArr;
  std::map<int, std::vector<Ref<SceneObject>>> roadKeyDict;  // by level: its marker, then the points on the way there
  std::map<int, Ref<MPC_Road>> roadDict;                     // by the level that it leads to
  std::vector<Ref<MPC_RoadKeyPoint>> roadKeyPoints;
  std::vector<Ref<MPC_LevelIcon>> levelIconList;

  void Awake() override;

 private:
  void AddIcon(const TypeCsvInstance& level, const Ref<MPC_LevelPos>& place);
};

class MPC_Main : public UIPanelBase {
 public:
  static inline Ref<MPC_Main> current;
  static Ref<MPC_Main> GetInstance();  // made on first use; null without its template

  void Goto(int64_t chapterID);
  void PrevChapter() { Turn(1); }
  void NextChapter() { Turn(-1); }

  Ref<engine::Camera> mapCamera;
  Ref<SceneObject> chapters;
  Ref<engine::Label> chapterNameLabel;
  Ref<ButtonEx> prevButton, nextButton;
  std::vector<int64_t> chapterIDs;
  int currentIdx = 0;  // among them
  int mainChapterType = 1;
  engine::Tween mapCamSeq;
  std::map<int64_t, Ref<MPC_Chapter>> chapterDict;

  void Awake() override;
  static void Describe(engine::TypeInfo<MPC_Main>& type);

 private:
  void Turn(int steps);
};

struct LevelMap : engine::Component {
  Ref<SceneObject> eliteMap, normalMap;

  static void Describe(engine::TypeInfo<LevelMap>& type) { OPTIONALS(eliteMap, normalMap); }
};

// A level's button on a map of one chapter.
class LevelMapLvIcon : public engine::Component {
 public:
  void Init(Ref<SceneObject> target);        // a tap calls its ClickLevel with both levels
  void InitTest(Ref<SceneObject> target);    // and with the test level
  void ChangeButtonState(int CurrentState);  // 0: the normal levels are shown, 1: the elite ones
  void ChangeIMG(bool isActive);
  void Click() {}

  std::string NormalInstanceID, EliteInstanceID, CeshiID;
  bool IsSmallLevel = false, isEnable = false;
  int normalState = 2, eliteState = 2;  // 1 for the level to point at, 2 for one that is not there
  std::string ActiveIMG, InactiveIMG;
  Ref<ButtonEx> button;

  static void Describe(engine::TypeInfo<LevelMapLvIcon>& type);

 private:
  void CallOnClick(Ref<SceneObject> target, std::vector<std::string> levels);
};

// One chapter with small, big and test levels, and an arrow at the one to play next. Its parts stand at fixed places.
class SingleLvMap : public engine::Component {
 public:
  void InitSingleMap(Ref<SceneObject> target);
  void SwitchToNormal();
  void SwitchToElite();

  bool isDebugAndIgnoreProgress = false;
  std::vector<Ref<LevelMapLvIcon>> BigLVIcons, SmallLVIcons, TestLVIcons;
  std::vector<Ref<SceneObject>> BigAnchors, SmallAnchors;
  std::map<std::string, int> normalLevelDic, eliteLevelDic;  // the levels' states, by their ids
  Ref<SceneObject> Arrow;

  void Awake() override;
  static void Describe(engine::TypeInfo<SingleLvMap>& type);
};

// Loads its picture only when it is shown.
class LoaderMapTexture : public engine::Component {
 public:
  std::string loaderTexturePath;
  Asset<engine::Texture> loadedTexture;
  Ref<engine::TextureWidget> uiTexture;

  void OnEnable() override;
  static void Describe(engine::TypeInfo<LoaderMapTexture>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
