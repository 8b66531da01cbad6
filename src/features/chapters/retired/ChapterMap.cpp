#include "features/chapters/retired/ChapterMap.h"

#include "assets/AssetsManager.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvInstanceSet.h"
#include "core/GlobalObjects.h"
#include "engine/base/Text.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/Texture.h"
#include "engine/ui/TextureWidget.h"
#include "features/lobby/MainUIRoot.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/SceneDecor.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

namespace {

enum LevelType { kNormalLevel = 2, kHardLevel = 3, kHiddenLevel = 9 };

std::vector<Ref<SceneObject>> ChildrenOf(const Ref<SceneObject>& parent) {
  std::vector<Ref<SceneObject>> children;
  for (int i = 0; parent && i < parent->ChildCount(); ++i) children.push_back(parent->Child(i));
  return children;
}

template <class T>
std::vector<Ref<T>> PartsOf(const Ref<SceneObject>& parent) {
  std::vector<Ref<T>> parts;
  for (const Ref<SceneObject>& child : ChildrenOf(parent)) parts.push_back(child->Get<T>());
  return parts;
}

int StateOf(const std::map<std::string, int>& states, const std::string& level) {
  constexpr int kMissing = 2;
  const auto found = states.find(level);
  return found == states.end() ? kMissing : found->second;
}

}  // namespace

void MPC_LevelPos::Describe(engine::TypeInfo<MPC_LevelPos>& type) { FIELDS(levelPosType, iconOffset, isShowIcon); }

void MPC_RoadKeyPoint::Awake() {
  constexpr float kReach = 140;
  coll = Owner()->GetOrAdd<engine::SphereCollider>();
  coll->SetRadius(kReach);
}

void MPC_Road::SetPositions(const std::vector<Vec3>& points) {
  auto line = Owner()->Get<engine::LineRenderer>();
  if (!line) {
    line = Owner()->Add<engine::LineRenderer>();
    line->SetWidth(0.5f);
  }
  line->SetPoints(points);
}

// Icons

Ref<MPC_LevelIcon> MPC_LevelIcon::Create(const TypeCsvInstance& instanceTableData, Ref<SceneObject> parent,
                                         Ref<MPC_LevelPos> levelPos, Ref<engine::Camera> targetCamera) {
  const int type = instanceTableData.instance_type;
  if (type == kHiddenLevel) return nullptr;
  const bool isNormal = type == kNormalLevel && instanceTableData.instance_repeatable != 0;
  const Ref<SceneObject> source = AssetsManager::LoadResources(type == kHardLevel ? HARD_LEVEL_ICON
                                                               : isNormal         ? NORMAL_LEVEL_ICON
                                                                                  : BASE_LEVEL_ICON,
                                                               AssetsType::UIPrefab);
  if (!source) return nullptr;
  const auto icon = engine::AddChild(std::move(parent), source)->GetOrAdd<MPC_LevelIcon>();
  icon->Init(instanceTableData, std::move(levelPos), std::move(targetCamera));
  return icon;
}

void MPC_LevelIcon::Init(const TypeCsvInstance& level, Ref<MPC_LevelPos> place, Ref<engine::Camera> targetCamera) {
  instanceTableData = &level;
  levelPos = std::move(place);
  id = level.ID;
  button = Owner()->GetInChildren<ButtonEx>(true);
  SetKey(button, id);
  positionSync = Owner()->GetOrAdd<PositionSync>();
  positionSync->target = levelPos->Owner();
  positionSync->targetByCamera = std::move(targetCamera);
}

// Chapters

void MPC_Chapter::Awake() {
  UIPanelBase::Awake();
  Init();
}

void MPC_Chapter::Init() {
  id = engine::Text::ToInt64(Owner()->Name()).value_or(0);
  levelIcon = Child(Owner(), "LevelIcon");
  camPos = Child(Owner(), "Camera");
  road = Child(Owner(), "Road");
  challengePos = Child<MPC_LevelPos>(Owner(), "Challenge");
  const Ref<SceneObject> places = Child(Owner(), "LevelPos");
  if (!levelIcon || !camPos || !road || !places) return engine::Log::Error("chapter {} lacks a part", id);
  levelPosArr = places->GetAllInChildren<MPC_LevelPos>(true);
  UITool::DestroyChildren(road);
  roadKeyDict.clear();
  roadDict.clear();
  for (int level = 0; level < std::ssize(levelPosArr); ++level) {
    std::vector<Ref<SceneObject>>& points = roadKeyDict[level] = ChildrenOf(levelPosArr[level]->Owner());
    points.insert(points.begin(), levelPosArr[level]->Owner());
    for (const Ref<SceneObject>& point : points) {
      point->SetName(std::to_string(level));
      point->SetLocalScale(Vec3(1));
      point->GetOrAdd<MPC_RoadKeyPoint>();
    }
    if (level > 0) roadDict[level] = SceneObject::Create(std::to_string(level), road)->Add<MPC_Road>();
  }
  roadKeyPoints = places->GetAllInChildren<MPC_RoadKeyPoint>(true);
  UpdateRoad();
  if (const auto camera = camPos->Get<engine::Camera>()) engine::Destroy(camera);
  CreateLevelIcon();
}

void MPC_Chapter::UpdateRoad() {
  for (const auto& [level, line] : roadDict) {
    std::vector<Vec3> points{roadKeyDict[level - 1].back()->Position()};
    for (const Ref<SceneObject>& point : roadKeyDict[level]) points.push_back(point->Position());
    line->SetPositions(points);
  }
}

void MPC_Chapter::AddIcon(const TypeCsvInstance& level, const Ref<MPC_LevelPos>& place) {
  const Ref<MPC_Main> map = MPC_Main::GetInstance();
  const auto icon = MPC_LevelIcon::Create(level, levelIcon, place, map ? map->mapCamera : nullptr);
  if (icon) levelIconList.push_back(icon);
}

void MPC_Chapter::CreateLevelIcon() {
  constexpr int64_t kChallenge = 3100005001;
  levelIconList.clear();
  UITool::DestroyChildren(levelIcon);
  std::vector<const TypeCsvInstance*> normal, hard;
  for (const TypeCsvInstance* level : GameTables().GetInstanceAll(id)) {
    if (level->instance_repeatable != 1) continue;
    if (level->instance_type == kNormalLevel) normal.push_back(level);
    if (level->instance_type == kHardLevel) hard.push_back(level);
  }
  if (normal.size() != levelPosArr.size())
    engine::Log::Error("关卡锚点数量错误！{}", levelPosArr.size());
  else
    for (size_t i = 0; i < normal.size(); ++i) AddIcon(*normal[i], levelPosArr[i]);

  auto next = hard.begin();
  for (const Ref<MPC_LevelPos>& place : levelPosArr) {
    if (place->isShowIcon && next != hard.end()) AddIcon(**next++, place);
  }
  if (const TypeCsvInstance* challenge = GameTables().GetInstance(kChallenge); challenge && challengePos)
    AddIcon(*challenge, challengePos);
}

// The map

Ref<MPC_Main> MPC_Main::GetInstance() {
  if (current) return current;
  const Ref<SceneObject> source = AssetsManager::LoadResources("UI/Prefab/MapPanelControl", AssetsType::UIPrefab);
  if (!source || !GlobalObjects::MainUIRoot) return nullptr;
  return engine::AddChild(GlobalObjects::MainUIRoot->Owner(), source)->Get<MPC_Main>();
}

void MPC_Main::Awake() {
  UIPanelBase::Awake();
  current = this;
  OnClick(prevButton, {this, &MPC_Main::PrevChapter});
  OnClick(nextButton, {this, &MPC_Main::NextChapter});
  for (const TypeCsvInstanceSet* chapter : GameTables().GetAllInstanceSet()) {
    if (chapter->instance_set_type == mainChapterType) chapterIDs.push_back(chapter->ID);
  }
}

void MPC_Main::Goto(int64_t chapterID) {
  constexpr float kFlight = 0.5f;
  const auto place = std::ranges::find(chapterIDs, chapterID);
  if (place == chapterIDs.end()) return;
  Ref<MPC_Chapter>& chapter = chapterDict[chapterID];
  if (!chapter) {
    const Ref<SceneObject> source =
        AssetsManager::LoadResources(fmt::format("UI/Map/{}", chapterID), AssetsType::UIPrefab);
    if (!source) return;
    const Ref<SceneObject> object = engine::AddChild(chapters, source);
    object->SetName(std::to_string(chapterID));
    chapter = object->GetOrAdd<MPC_Chapter>();
  }
  currentIdx = static_cast<int>(place - chapterIDs.begin());
  mapCamSeq.Kill();
  if (chapter->camPos) mapCamSeq = engine::Tween::Move(mapCamera->Owner(), chapter->camPos->Position(), kFlight);
}

void MPC_Main::Turn(int steps) {
  if (chapterIDs.empty()) return;
  currentIdx = std::clamp(currentIdx + steps, 0, static_cast<int>(chapterIDs.size()) - 1);
  Goto(chapterIDs[currentIdx]);
}

void MPC_Main::Describe(engine::TypeInfo<MPC_Main>& type) {
  FIELDS(mapCamera, chapters, chapterNameLabel, prevButton, nextButton);
}

// Maps of one chapter

void LevelMapLvIcon::CallOnClick(Ref<SceneObject> target, std::vector<std::string> levels) {
  button = Owner()->Get<ButtonEx>();
  if (button) button->onClick.calls = {{std::move(target), "ClickLevel", std::move(levels)}};
}

void LevelMapLvIcon::Init(Ref<SceneObject> target) {
  CallOnClick(std::move(target), {NormalInstanceID, EliteInstanceID});
}

void LevelMapLvIcon::InitTest(Ref<SceneObject> target) { CallOnClick(std::move(target), {CeshiID}); }

void LevelMapLvIcon::ChangeButtonState(int CurrentState) {
  constexpr int kMissing = 2;
  isEnable = (CurrentState == 0 && normalState != kMissing) || (CurrentState == 1 && eliteState != kMissing);
  if (button) button->SetIsEnabled(isEnable);
  ChangeIMG(isEnable);
}

void LevelMapLvIcon::ChangeIMG(bool isActive) {
  SetSpriteName(Owner()->Get<engine::Sprite>(), isActive ? ActiveIMG : InactiveIMG);
}

void LevelMapLvIcon::Describe(engine::TypeInfo<LevelMapLvIcon>& type) {
  FIELDS(NormalInstanceID, EliteInstanceID, CeshiID, IsSmallLevel, ActiveIMG, InactiveIMG);
}

void SingleLvMap::Awake() {
  enum Place { kSmall, kBig, kTest, kArrow = 4, kBigAnchors, kSmallAnchors };
  SmallLVIcons = PartsOf<LevelMapLvIcon>(ChildAt(Owner(), kSmall));
  BigLVIcons = PartsOf<LevelMapLvIcon>(ChildAt(Owner(), kBig));
  TestLVIcons = PartsOf<LevelMapLvIcon>(ChildAt(Owner(), kTest));
  Arrow = ChildAt(Owner(), kArrow);
  BigAnchors = ChildrenOf(ChildAt(Owner(), kBigAnchors));
  SmallAnchors = ChildrenOf(ChildAt(Owner(), kSmallAnchors));
}

void SingleLvMap::InitSingleMap(Ref<SceneObject> target) {
  constexpr int kMissing = 2;
  const auto init = [&](LevelMapLvIcon& icon, bool hasElite) {
    icon.normalState = isDebugAndIgnoreProgress ? 0 : StateOf(normalLevelDic, icon.NormalInstanceID);
    icon.eliteState = isDebugAndIgnoreProgress ? 0 : hasElite ? StateOf(eliteLevelDic, icon.EliteInstanceID) : kMissing;
    icon.Init(target);
  };
  for (const auto& icon : SmallLVIcons) init(*icon, false);
  for (const auto& icon : BigLVIcons) init(*icon, true);
  for (const auto& icon : TestLVIcons) icon->InitTest(target);
}

void SingleLvMap::SwitchToNormal() {
  constexpr int kNext = 1;
  Show(ChildAt(Owner(), 1));
  Hide(Arrow);
  const auto show = [&](const std::vector<Ref<LevelMapLvIcon>>& icons, const std::vector<Ref<SceneObject>>& anchors) {
    for (size_t i = 0; i < icons.size(); ++i) {
      icons[i]->ChangeButtonState(0);
      if (icons[i]->normalState != kNext || i >= anchors.size()) continue;
      Arrow->SetPosition(anchors[i]->Position());
      Show(Arrow);
    }
  };
  show(SmallLVIcons, SmallAnchors);
  show(BigLVIcons, BigAnchors);
}

void SingleLvMap::SwitchToElite() {
  Hide(ChildAt(Owner(), 1));
  for (const auto& icon : BigLVIcons) icon->ChangeButtonState(1);
}

void SingleLvMap::Describe(engine::TypeInfo<SingleLvMap>& type) { FIELDS(isDebugAndIgnoreProgress); }

void LoaderMapTexture::OnEnable() {
  if (!uiTexture) uiTexture = Owner()->Get<engine::TextureWidget>();
  if (loadedTexture) return;
  loadedTexture = AssetsManager::LoadResources<engine::Texture>(loaderTexturePath, AssetsType::UIPrefab);
  if (uiTexture) uiTexture->SetPicture(loadedTexture);
}

void LoaderMapTexture::Describe(engine::TypeInfo<LoaderMapTexture>& type) { FIELDS(loaderTexturePath); }

}  // namespace Tolvane::Mirel::View::Panel
