#include "features/chapters/map/MapPanelControl.h"

#include "audio/AudioManager.h"
#include "battle/levels/PlayModeMngr.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvInstanceSet.h"
#include "config/TypeCsvStory.h"
#include "core/GMath.h"
#include "core/GlobalErrorCode.h"
#include "core/GuideEvents.h"
#include "core/UtilLog.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/input/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Layers.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Label.h"
#include "features/chapters/map/LevelIcons.h"
#include "features/chapters/progress/ProgressSystemManager.h"
#include "features/stories/StoryMiniPanel.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/Progress.h"
#include "model/progress/Story.h"
#include "net/NetworkAlertUI.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/items/SmallComponents.h"
#include "ui/widgets/HelpPanelControl.h"
#include "ui/widgets/SceneDecor.h"
#include "ui/widgets/motion/Movers.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using namespace Data::Entity;
using namespace UIFrame;
using Core::Manager::Audio::AudioManager;
using engine::Tween;
using Playmode::PlayModeMngr;

namespace {

constexpr auto kPrefab = AssetsManager::AssetsType::UIPrefab;
constexpr const char* NORMAL_LEVEL_ICON = "UI/Prefab/BattleMap/NormalLevelIcon";
constexpr const char* HARD_LEVEL_ICON = "UI/Prefab/BattleMap/HardLevelIcon";
constexpr const char* PORTAL_BUTTON = "UI/Prefab/BattleMap/PortalButton";

// The camera backs away on narrow screens.
constexpr float SCREEN_ADAPTIVE_CAMERA_OFFSET_Z_FROM = 0;
constexpr float SCREEN_ADAPTIVE_CAMERA_OFFSET_Z_TO = -835;
constexpr float kWidestAspect = 2;
constexpr float kNarrowestAspect = 4 / 3.f;

constexpr float camInitY = 12000;
constexpr float camInitDuration = 1;
constexpr float kDriftDelay = camInitDuration + 0.2f;
constexpr float kFlightHeight = 10000;
constexpr float kFlightLegSeconds = 0.4f;
constexpr float kFlightTurnSeconds = 0.5f;
const Vec3 kLookingDown{90, -180, 0};

constexpr float kBlockSeconds = 0.3f;
constexpr float kStoryTipDelay = 1;
constexpr float kIconOpeningStep = 0.01f;
constexpr float kLongestIconClosingDelay = 0.08f;

struct ChapterView {
  int64_t id;
  Vec3 position;  // of the camera's container
  Vec3 rotation;
};
const ChapterView kChapters[] = {
    {3010001, {27636, 5600, 16279}, {64.49315f, 171, 0}},
    {3010002, {32298, 5454, -3090}, {64.49313f, 145.3914f, 0}},
    {3010003, {14417, 5454, -7551}, {64.49333f, 145.5622f, 0}},
    {3010004, {13626, 4184, 11021}, {65.04927f, -177, 0}},
    {3010005, {8736, 5454, 25857}, {64.49315f, -177, 0}},
    {3010006, {20914, 5454, 35268}, {64.49315f, -177, 2.47833f}},
    {3010007, {12197, 5706, 43138}, {64.49315f, 145.1f, 0}},
    {3010008, {6404, 4798, 56495}, {64.49315f, -177, 0}},
    {3010009, {28359, 4798, 60959}, {64.49315f, -177, 0}},
    {3010010, {37337, 4798, 52330}, {64.49315f, -177, 0}},
    {3010011, {47072, 4798, 44976}, {64.49315f, -177, 0}},
    {3010012, {56689, 4798, 32276}, {64.49315f, -177, 0}},
    {3010013, {77782, 4798, 46374}, {64.49315f, -177, 0}},
};
constexpr int kLastChapter = std::ssize(kChapters) - 1;

struct Portal {
  int64_t challenge;
  int64_t openedBy;  // the normal level that has to be cleared
  int64_t chapter;
};
constexpr Portal kPortals[] = {{3100005001, 3110001010, 3010001},
                               {3100005002, 3110002010, 3010002},
                               {3100005003, 3110003010, 3010003},
                               {3100005004, 3110004010, 3010004},
                               {3100005005, 3110005010, 3010005}};
constexpr int64_t kChallengeIdBase = 3100005000;

int IndexOf(int64_t chapter) {  // -1 for a chapter without a view
  const ChapterView* view = std::ranges::find(kChapters, chapter, &ChapterView::id);
  return view == std::end(kChapters) ? -1 : static_cast<int>(view - kChapters);
}

const Portal* FindPortal(int64_t Portal::* key, int64_t id) {
  const Portal* portal = std::ranges::find(kPortals, id, key);
  return portal == std::end(kPortals) ? nullptr : portal;
}

template <class T>
Ref<T> Find(const std::unordered_map<int64_t, Ref<T>>& map, int64_t id) {
  const auto found = map.find(id);
  return found == map.end() ? nullptr : found->second;
}

// Returns a copy of the template that follows the target on the screen, or null.
template <class T>
Ref<T> AddFollower(const char* path, Ref<SceneObject> parent, Ref<SceneObject> target, Ref<engine::Camera> camera) {
  const Ref<SceneObject> source = AssetsManager::LoadResources(path, kPrefab);
  if (!source || !source->Get<T>()) return nullptr;
  const Ref<SceneObject> copy = engine::AddChild(parent, source);
  const Ref<PositionSync> follower = copy->Get<PositionSync>();
  follower->target = target;
  follower->targetByCamera = camera;
  return copy->Get<T>();
}

bool IsBehindStory(const TypeCsvInstance& level) {
  const StoryNode* node = CurrentUser().getStory().GetNode(level.need_story);
  return node && !node->Unlock;
}

void LeaveMapFor(UISceneID screen, UIDataPtr data = nullptr) {
  GoTo(screen, std::move(data), StateOf(UISceneID::LEVEL_SCENE));  // on the way back it chooses the chapter anew
}

}  // namespace

int64_t& MapPanelControl::lastBattleLevelID() { return CurrentUser().GetProgress().lastBattleLevelID; }

Ref<BMLevelIcon> MapPanelControl::IconOf(int64_t level) const { return Find(levelIconDict_, level); }

// Building the map

void MapPanelControl::Awake() {
  UIPanelSingle::Awake();
  current = this;
  UtilLog::Log("MapPanelControl: building");
  progress_ = Owner()->GetOrAdd<MainProgressManagerView>();
  for (const Ref<BMLevelPos>& marker : Owner()->GetAllInChildren<BMLevelPos>()) AddLevel(marker);
  FindPathLights();
  for (const Ref<SceneObject>& model : portalModelConainer->Children()) AddPortal(model);
  BindButtons();
  UtilLog::Log("MapPanelControl: built");
}

void MapPanelControl::AddLevel(Ref<BMLevelPos> marker) {
  const int64_t id = marker->id;
  if (!levelPosDict_.emplace(id, marker).second) return UtilLog::LogError("关卡重复:{}", id);
  const TypeCsvInstance* row = GameTables().GetInstance(id);
  if (!row) return UtilLog::LogError("levelTableData is null : {}", id);
  const bool isHard = row->instance_type == LevelTypes::kElite;
  if (!isHard && row->instance_type != LevelTypes::kNormal) return;

  const auto icon = AddFollower<BMLevelIcon>(isHard ? HARD_LEVEL_ICON : NORMAL_LEVEL_ICON,
                                             isHard ? hardLevelIcons : normalLevelIcons, marker->Owner(), mapCamera);
  if (!icon) return UtilLog::LogError(isHard ? "精英关卡图标预设未正确加载" : "普通关卡图标预设未正确加载");
  icon->levelPos = marker;
  icon->SetID(id);
  icon->SetProgressType(BMLevelIcon::ProgressTypes::Lock);
  levelIconChapterDict_[row->instance_set_attached].push_back(icon);
  levelIconDict_[id] = icon;
}

void MapPanelControl::FindPathLights() {
  for (const auto& mesh : pathLightings->GetAllInChildren<engine::MeshRenderer>()) {
    if (const auto level = engine::Text::ToInt64(mesh->Owner()->Name())) pathLightingDict_[*level] = mesh;
  }
}

void MapPanelControl::AddPortal(Ref<SceneObject> model) {
  const auto button = AddFollower<PortalButton>(PORTAL_BUTTON, portalButtons, model, mapCamera);
  if (!button) return UtilLog::LogError("传送门关卡图标预设未正确加载");
  button->model = model;
  button->ID = engine::Text::ToInt64(model->Name()).value_or(0);
  portalButtonDict_[button->ID] = button;
}

void MapPanelControl::BindButtons() {
  helpButton->onClick.Add({this, &MapPanelControl::OpenHelp});
  showItemButton->onClick.Add({this, &MapPanelControl::ToggleItems});
  prevButton->onClick.Add({this, &MapPanelControl::GotoPrevChapter});
  nextButton->onClick.Add({this, &MapPanelControl::GotoNextChapter});
  switchModeButton->onClick.Add({this, &MapPanelControl::SwitchDifficulty});
}

void MapPanelControl::OnEnable() {
  UIPanelSingle::OnEnable();
  lightCamera->SetClearing(engine::ClearMode::Depth);
}

void MapPanelControl::Update() {
  const float aspect = static_cast<float>(engine::Screen::Width()) / static_cast<float>(engine::Screen::Height());
  const float narrowness = std::clamp((kWidestAspect - aspect) / (kWidestAspect - kNarrowestAspect), 0.f, 1.f);
  const float z = std::lerp(SCREEN_ADAPTIVE_CAMERA_OFFSET_Z_FROM, SCREEN_ADAPTIVE_CAMERA_OFFSET_Z_TO, narrowness);
  mapCamera->Owner()->SetLocalPosition({0, 0, z});
}

// Opening and closing

void MapPanelControl::OpenPanel(int64_t levelId) {
  selectLevelID_ = levelId;
  Hide(helpLoader->uiPanelSingle());
  OpenPanel(UIDataPtr());
}

void MapPanelControl::OpenPanel(UIDataPtr data) {
  UtilLog::Log("OpenPanel LEVEL_SCENE ");
  if (data) selectLevelID_ = data->id;
  NetworkAlertUI::ShowBlockAnima(kBlockSeconds);
  CancelCalls("PlayImportantAnim");
  CallLater("PlayImportantAnim", kStoryTipDelay);
  UIPanelSingle::OpenPanel(std::move(data));

  cacheChapterID_ = 0;
  ChooseLatestChapter();
  SyncData();
  const int64_t last = std::exchange(lastBattleLevelID(), 0);
  const bool isLastOnMap = levelPosDict_.contains(last) || FindPortal(&Portal::challenge, last);
  Focus(selectLevelID_ != 0 || !isLastOnMap ? selectLevelID_ : last);
  GotoChapter(currentChapterID_);
  selectLevelID_ = 0;
  if (const Ref<UIPanelSingle> stories = storyMiniLoader->GetUIPanelSingle(kPrefab)) stories->OpenPanel(nullptr);
  UtilLog::Log("Finish OpenPanel LEVEL_SCENE ");
}

void MapPanelControl::ChooseLatestChapter() {
  for (const auto& chapter : progress_->Model().MainChapters) {
    const int64_t id = chapter->ChapterId;
    const bool isMain = std::ranges::count(GameDataHelper::GetMainChapters(), id) > 0;
    if (!chapter->IsLock && isMain && IndexOf(id) >= 0) currentChapterID_ = id;
  }
}

// A level whose chapter has no view leaves the map at the latest chapter.
void MapPanelControl::Focus(int64_t level) {
  const Portal* portal = FindPortal(&Portal::challenge, level);
  const TypeCsvInstance* row = portal || level == 0 ? nullptr : GameTables().GetInstance(level);
  const bool isOnMap = row && IndexOf(row->instance_set_attached) >= 0;
  if (portal) currentChapterID_ = portal->chapter;
  if (isOnMap) currentChapterID_ = row->instance_set_attached;
  SetDifficulty(!isOnMap || row->instance_type != LevelTypes::kElite);
}

void MapPanelControl::ClosePanel(Function) {
  CancelCalls("PlayImportantAnim");
  UIPanelSingle::ClosePanel({});
}

void MapPanelControl::PlayImportantAnim() {
  if (const auto stories = storyMiniLoader->uiPanelSingle().As<StoryMiniPanel>()) stories->ShowNewStoryTips();
}

void MapPanelControl::OpenHelp() {
  if (const auto help = helpLoader->GetUIPanelSingle(kPrefab).As<HelpPanelControl>()) help->OpenPanel("MapPanel");
}

// Progress

void MapPanelControl::SyncData() {
  const ProgressSystemManagerViewModel& progress = progress_->Model();
  int64_t lastCleared = 0;
  for (const auto& chapter : progress.MainChapters) {
    for (const auto& level : chapter->NormalLevels) {
      if (!SyncIcon(*level)) continue;
      if (level->IsClear) lastCleared = std::max(lastCleared, level->LevelId.Get());
      SyncPortal(*level);
    }
    for (const auto& level : chapter->EliteLevels) {
      if (const auto icon = SyncIcon(*level).As<BMHardLevelIcon>())
        icon->SetBattleCount(level->CanFight ? GMath::Difference(level->BattleCountMax.Get(), level->BattleCount) : 0);
    }
  }
  const int64_t newest = progress.NewUnlockLevel;
  const int64_t reached = newest != 0 ? newest : lastCleared;
  for (const auto& [level, mesh] : pathLightingDict_)
    SetMainMaterial(*mesh, level > reached ? pathLightMat_Lock : pathLightMat_Unlock);
  PlaceTip(newUnlockTip, newest);
  PlaceTip(getEquipTip, selectLevelID_);
}

Ref<BMLevelIcon> MapPanelControl::SyncIcon(const ProgressLevelViewModel& level) {
  using enum BMLevelIcon::ProgressTypes;
  const Ref<BMLevelIcon> icon = IconOf(level.LevelId);
  if (!icon) return nullptr;
  icon->SetProgressType(level.CanFight ? Unlock : Lock);
  icon->SetIsClear(level.IsClear);
  icon->SetCanSweep(level.CanSweep);
  icon->SetIsNewest(level.LevelId == progress_->Model().NewUnlockLevel);
  return icon;
}

void MapPanelControl::SyncPortal(const ProgressLevelViewModel& level) {
  using enum PortalButton::ProgressTypes;
  const Portal* portal = FindPortal(&Portal::openedBy, level.LevelId);
  if (!portal) return;
  const Ref<PortalButton> button = Find(portalButtonDict_, portal->challenge);
  if (!button) return UtilLog::LogError("portalButtonDict not contain {}", portal->challenge);
  if (!level.IsClear) return button->SetProgressType(Lock);
  const TypeCsvInstance* row = GameTables().GetInstance(portal->challenge);
  const auto won = CurrentPlayer().ChallengeState();
  const int64_t number = row ? row->instance_restrict : 0;
  button->SetProgressType(number >= 1 && number <= std::ssize(won) && won[number - 1] ? Clear : Unlock);
}

void MapPanelControl::PlaceTip(Ref<SceneObject> tip, int64_t level) {
  const Ref<BMLevelIcon> icon = IconOf(level);
  tip->SetLayer(engine::LayerNumber("LevelLight"), true);
  tip->SetActive(static_cast<bool>(icon));
  if (!icon) return;
  tip->SetParent(icon->point, false);
  tip->SetLocalPosition({0, 0, 0});
}

// Chapters

void MapPanelControl::GotoChapter(int64_t chapterID) {
  if (chapterID == cacheChapterID_ || IndexOf(chapterID) < 0) return;
  currentChapterID_ = chapterID;
  camContainerSeq_.Kill();
  Tween::KillAll(camContainer);
  if (cacheChapterID_ == 0)
    Descend(chapterID);
  else
    Fly(cacheChapterID_, chapterID);
  ShowChapterControls();
  cacheChapterID_ = chapterID;
}

void MapPanelControl::Descend(int64_t chapter) {
  const ChapterView& view = kChapters[IndexOf(chapter)];
  camContainer->SetLocalPosition({view.position.x, camInitY, view.position.z});
  camContainer->SetLocalEulerAngles({kLookingDown.x, camContainer->LocalEulerAngles().y, 0});
  Tween::LocalRotate(camContainer, view.rotation, camInitDuration);
  Tween::LocalMove(camContainer, view.position, camInitDuration);
  if (const Ref<BrownianMotion> drift = mapCamera->Owner()->Get<BrownianMotion>()) {
    drift->Pause(0, true);
    drift->Play(kDriftDelay);
  }
}

// Up, across and down again.
void MapPanelControl::Fly(int64_t from, int64_t to) {
  const ChapterView& goal = kChapters[IndexOf(to)];
  auto moveTo = [&](Vec3 position) { return Tween::LocalMove(camContainer, position, kFlightLegSeconds); };
  auto above = [](Vec3 position) { return Vec3(position.x, kFlightHeight, position.z); };
  auto turnTo = [this](Vec3 angles) {
    return Function(this, [this, angles] { Tween::LocalRotate(camContainer, angles, kFlightTurnSeconds); });
  };
  engine::Sequence flight;
  flight.AppendCallback(turnTo(kLookingDown)).Append(moveTo(above(kChapters[IndexOf(from)].position)));
  flight.Append(moveTo(above(goal.position)).By(engine::Ease::Linear));
  flight.AppendCallback(turnTo(goal.rotation)).Append(moveTo(goal.position));
  flight.Owner(this).OnComplete({this, [this, to] { ShowLevelIcon(to); }});
  camContainerSeq_ = flight;
  HideLevelIcon(from);
}

void MapPanelControl::ShowChapterControls() {
  const int index = IndexOf(currentChapterID_);
  const auto& mainChapters = GameDataHelper::GetMainChapters();
  Show(prevChapterButton, index > 0);
  Show(nextChapterButton, index < kLastChapter && !mainChapters.empty() && currentChapterID_ < mainChapters.back());
  Show(butonDiffContainer, index > 0);
  ShowNewHardLevel();
  for (const Portal& portal : kPortals)
    Show(Find(portalButtonDict_, portal.challenge), portal.chapter == currentChapterID_);
  SetText(chapterIndexLabel, fmt::format("{:02}", index + 1));
  const TypeCsvInstanceSet* row = GameTables().GetInstanceSet(currentChapterID_);
  SetText(chapterNameLabel, row ? GameTables().GetName(row->instance_set_chinesename) : "");
  SetText(chapterNameLabel_EN, row ? GameTables().GetName(row->instance_set_englishname) : "");
}

void MapPanelControl::GotoNextChapter() {
  const int index = std::min(IndexOf(currentChapterID_) + 1, kLastChapter);
  const int64_t next = kChapters[index].id;
  const std::string reason = UserInfoHelper::IsInstanceSetUnlock(next);
  if (reason == GlobalErrorCode::kAllowed) return GotoChapter(next);
  const TypeCsvInstanceSet* row = GameTables().GetInstanceSet(next);
  if (!row || reason != GlobalErrorCode::LV_INSTANCE_SET_ENTER_LEVEL_NOT_REACH)
    return NetworkAlertUI::TryShowWarningTipByTag(reason);
  NetworkAlertUI::TryShowWarningTipBox(
      StaticText("主角等级达到{0}级开启第{1}章", row->instance_set_enter_level, index + 1));
}

void MapPanelControl::GotoPrevChapter() {
  const int index = std::max(IndexOf(currentChapterID_) - 1, 0);
  if (index == 0 && !isNormal_)
    return NetworkAlertUI::TryShowWarningTipBox(GameTables().GetNameStatic("第一章无异变关卡"));
  GotoChapter(kChapters[index].id);
}

void MapPanelControl::ShowLevelIcon(int64_t chapterID) {
  float delay = 0;
  for (const Ref<BMLevelIcon>& icon : levelIconChapterDict_[chapterID]) {
    icon->Open(delay);
    delay += kIconOpeningStep;
  }
}

void MapPanelControl::HideLevelIcon(int64_t chapterID) {
  for (const Ref<BMLevelIcon>& icon : levelIconChapterDict_[chapterID])
    icon->Close(engine::Random::Shared().Float(0, kLongestIconClosingDelay));
}

// Difficulty

void MapPanelControl::SwitchDifficulty() { SetDifficulty(!isNormal_); }

void MapPanelControl::SetDifficulty(bool value) {
  ShowDifficulty(value);
  Show(showItemButton, !isNormal_);
  Play("Flash", 0);
  ShowLevelIcon(currentChapterID_);
}

void MapPanelControl::ShowNormalLevel() { ShowDifficulty(true); }
void MapPanelControl::ShowHardLevel() { ShowDifficulty(false); }

void MapPanelControl::ShowDifficulty(bool normal) {
  isNormal_ = normal;
  AudioManager::PlayUIBgm(normal ? AudioManager::RES_ID_PLAYMODE_NORMAL_BGM
                                 : AudioManager::RES_ID_PLAYMODE_ABNORMAL_BGM);
  for (const Ref<SceneObject>& part : {normalLevelIcons, normalButton, pathLightings}) Show(part, normal);
  for (const Ref<SceneObject>& part : {hardLevelIcons, hardButton}) Show(part, !normal);
  for (const auto& building : buildings) SetMainMaterial(*building, normal ? normalTypeMat : hardTypeMat);
  ShowNewHardLevel();
}

// Nothing else tells of a hard level while the normal ones are shown.
void MapPanelControl::ShowNewHardLevel() {
  const auto isWaiting = [](const Ref<BMLevelIcon>& icon) {
    return icon.As<BMHardLevelIcon>() && icon->ProgressType() == BMLevelIcon::ProgressTypes::Unlock && !icon->IsClear();
  };
  Show(newHardMark, isNormal_ && std::ranges::any_of(levelIconChapterDict_[currentChapterID_], isWaiting));
}

void MapPanelControl::ToggleItems() {
  isShowItem_ = !isShowItem_;
  ShowItem(isShowItem_);
  Show(showItemButton->Owner()->FindChild("Select"), isShowItem_);
}

void MapPanelControl::ShowItem(bool isActive) {
  for (const auto& [level, icon] : levelIconDict_) icon->ShowItem(isActive);
}

// Opening a level

void MapPanelControl::OpenLevelDetail(int64_t instanceId) {
  if (const Ref<PortalButton> portal = Find(portalButtonDict_, instanceId)) return OpenChallenge(*portal);
  if (const Ref<BMLevelIcon> icon = IconOf(instanceId)) OpenStoryLevel(*icon);
}

void MapPanelControl::OpenChallenge(const PortalButton& portal) {
  using enum PortalButton::ProgressTypes;
  if (portal.ProgressType() == Clear) return NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::CHALLENGE_CLEAR);
  if (portal.ProgressType() == Lock) return NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::CHALLENGE_LOCK);
  PlayModeMngr::GetInstance().GetNewChallenge(portal.ID, portal.ID - kChallengeIdBase);
  lastBattleLevelID() = portal.ID;
  LeaveMapFor(UISceneID::LEVEL_DETAIL_SCENE);
}

void MapPanelControl::OpenStoryLevel(const BMLevelIcon& icon) {
  using namespace Guide::Event;
  const int64_t level = icon.ID();
  if (IsBehindStory(*GameTables().GetInstance(level))) return GotoStory(level);
  if (icon.ProgressType() == BMLevelIcon::ProgressTypes::Lock)
    return NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::LV_INSTANCE_IS_LOCK);
  progress_->ExecuteSelectlLevelByID(level);
  UISceneManager::getInstance().SceneBeforeDetail = UISceneID::LEVEL_SCENE;
  PlayModeMngr::GetInstance().GetNewStoryLine(level);
  Framework::Event::EventEngine::FireEvent_UIGuide(
      GuideUIEvent(UIEvtType::StoryLineInstanceOpenDetail, std::to_string(level)));
  lastBattleLevelID() = level;
  LeaveMapFor(UISceneID::LEVEL_DETAIL_SCENE);
}

void MapPanelControl::GotoStory(int64_t levelID) {
  const TypeCsvInstance* level = GameTables().GetInstance(levelID);
  const TypeCsvStory* story = level ? GameTables().GetStory(level->need_story) : nullptr;
  if (!story) return;
  auto jump = [id = level->need_story] { LeaveMapFor(UISceneID::STORY_SCENE, std::make_shared<UIDataBase>(id)); };
  Ask(StaticText("跳转到对应剧情"), StaticText("解锁此关卡需解锁剧情《{0}》", GameTables().GetName(story->name)),
      {this, jump});
}

void MapPanelControl::Describe(engine::TypeInfo<MapPanelControl>& type) {
  FIELDS(mapCamera, lightCamera, camContainer, pathLightings, pathLightMat_Lock, pathLightMat_Unlock, normalTypeMat,
         hardTypeMat, buildings, butonDiffContainer, newHardMark, newUnlockTip, getEquipTip, normalLevelIcons,
         hardLevelIcons, portalButtons, portalModelConainer, normalButton, hardButton, prevChapterButton,
         nextChapterButton, chapterNameLabel, chapterIndexLabel, prevButton, nextButton, switchModeButton,
         showItemButton, helpButton, helpLoader, storyMiniLoader);
  OPTIONALS(chapterNameLabel_EN);
  METHODS(PlayImportantAnim);
}

}  // namespace Tolvane::Mirel::View::Panel
