#include "features/activities/expedition/ExpeditionUI.h"

#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/expedition/ExpeditionMode.h"
#include "config/Constants.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "features/activities/expedition/DisplayRecords.h"
#include "features/activities/expedition/ExpeditionEnd.h"
#include "features/activities/expedition/ExpeditionManager.h"
#include "features/activities/expedition/ExpeditionMarkers.h"
#include "features/guide/GuideLessonExecutor.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/player/RankData.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/framework/screens/ShopData.h"
#include "ui/items/LootPanels.h"
#include "ui/widgets/SceneDecor.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using engine::Random;
using engine::Tween;
using Playmode::PlayModeMngr;
using ResType = GlobalEnum::ResType;

namespace {

constexpr int kPoints = 16, kLevels = 12;  // of the whole walk
constexpr const char* kLesson = "00906";
const Vec3 kCameraStart{1243, 1471, 4012};  // from where the camera flies to the last chapter of a finished walk
constexpr float kFlightSeconds = 0.8f;
constexpr float kChestSeconds = 1.2f;  // until its loot is shown
constexpr float kKindScale = 0.6f;

// Gives the lights of a house or an edge a rhythm of their own.
void VaryLights(engine::MeshRenderer& part) {
  static const engine::ShaderId kMainTex("_MainTex"), kDelay("_LightDelay"), kSpeed("_LightSpeed");
  Random& random = Random::Shared();
  const Asset<engine::Material> material = part.OwnMaterial();
  material->SetOffset(kMainTex, {0, random.Unit()});
  material->SetFloat(kDelay, random.Float(0, 10));
  material->SetFloat(kSpeed, random.Float(0.3f, 0.6f));
}

std::vector<std::string> NameParts(const engine::MeshRenderer& part) {
  return engine::Text::Split(part.Owner()->Name(), "_");
}

template <class Icon>
Ref<Icon> AddIcon(const Ref<Icon>& source, const Ref<engine::Widget>& parent, Ref<SceneObject> target,
                  Ref<engine::Camera> camera) {
  const Ref<SceneObject> copy = engine::AddChild(parent->Owner(), source->Owner());
  const Ref<PositionSync> follower = copy->Get<PositionSync>();
  follower->target = std::move(target);
  follower->targetByCamera = std::move(camera);
  return copy->Get<Icon>();
}

}  // namespace

int ExpeditionUI::CHESTS_INTERVAL() { return std::max(Constants::Number("CORE_INSTANCE_SPECIAL_REWARD_ARGU"), 0) + 1; }

void ExpeditionUI::Awake() {
  current = this;
  UIPanelSingle::Awake();
  using Self = ExpeditionUI;
  OnClick(resetButton, {this, &Self::OpenRestConfirmPanel});
  OnClick(helpButton, {this, [] { Guide::GuideLessonExecutor::GetInstance().StartGuideTaskLesson(kLesson); }});
  OnClick(gotoStoreButton, {this, &Self::GoShop});
  OnClick(openChestsButton, {this, &Self::OpenChestsPanel});
  OnClick(billboardButton, {this, &Self::OpenBillboardPanel});
  expeditionManagerView = Owner()->Get<ExpeditionManagerView>();
  Hide(chestsPanel);
  SortCity();
}

void ExpeditionUI::SortCity() {
  for (const Ref<engine::MeshRenderer>& part : city->GetAllInChildren<engine::MeshRenderer>()) {
    const std::vector<std::string> name = NameParts(*part);
    const std::optional<int> chapter = name.size() > 1 ? engine::Text::ToInt(name[1]) : std::nullopt;
    if (!chapter) continue;
    if (name[0] == "Line") lineDict_[*chapter] = part;
    if (name[0] != "0" && name[0] != "1") continue;
    (name[0] == "0" ? edgeZoneDict_ : warZoneDict_)[*chapter].push_back(part);
    part->OwnMaterial()->SetOffset("_MainTex", {0, Random::Shared().Unit()});
  }
}

ExpeditionManagerViewModel& ExpeditionUI::Element() { return expeditionManagerView->Model(); }

// Opening and closing

void ExpeditionUI::OpenPanel(UIDataPtr) {
  UIPanelSingle::OpenPanel(nullptr);
  Init();
  MoveTo(false, 0);
}

void ExpeditionUI::ClosePanel(Function) {
  CancelCalls("ShowLootPanel");
  UIPanelSingle::ClosePanel({});
}

void ExpeditionUI::Init() {
  map->SetLocalScale(Vec3(1 / map->Parent()->WorldScale().x));
  const auto& rankings = CurrentUser().GetExpedition().GetRankData();
  SetText(scoreLabel, rankings.empty() ? "" : Grouped(rankings.front()->Data));
  if (const Ref<UIPanelSingle> board = billboardLoader->uiPanelSingle()) {
    board->ResetPanel();
    Hide(board);
  }
  AddLevelIcons();
  AddChestIcons();
  chapterPointList = chapterPoints->Children();
  mapCamera->Owner()->SetLocalPosition(kCameraStart);
  const int resets = Element().EnterCount;
  SetText(resetNumLabel, Grouped(resets));
  resetButton->SetState(resets == 0 ? ButtonEx::Disabled : ButtonEx::Normal, true);
}

void ExpeditionUI::AddLevelIcons() {
  UITool::DestroyChildren(levelIconContainer->Owner());
  levelIconList.clear();
  levelPoints_ = Owner()->GetAllInChildren<ExpPoint>();
  for (const auto& node : Element().ExpeditionInfo) {
    if (node->InstanceID() == 0) continue;
    const int place = static_cast<int>(levelIconList.size());
    if (place == std::ssize(levelPoints_)) return UtilLog::LogError("the map has no place for level {}", place + 1);
    const auto icon = AddIcon(levelIconClone, levelIconContainer, levelPoints_[place]->Owner(), mapCamera);
    icon->SetID(node->InstanceID());
    icon->SetLevelIndex(place + 1);
    levelIconList.push_back(icon);
  }
}

void ExpeditionUI::AddChestIcons() {
  UITool::DestroyChildren(chestsIconContainer->Owner());
  chestsPointList = Owner()->GetAllInChildren<ExpChestsPoint>();
  chestsIconList_.clear();
  for (const Ref<ExpChestsPoint>& point : chestsPointList) {
    chestsIconList_.push_back(AddIcon(chestsIconClone, chestsIconContainer, point->Owner(), mapCamera));
    chestsIconList_.back()->index = point->index;
  }
}

// Where the player stands

bool ExpeditionUI::IsFinished() { return Element().CurrentIndex < 1 || Element().CurrentIndex > kPoints; }

bool ExpeditionUI::IsChest(int point) {
  const auto& road = Element().ExpeditionInfo;
  return point >= 0 && point < road.Count() && road[point]->InstanceID() == 0;
}

void ExpeditionUI::MoveTo(bool isPlayAnim, float delay) {
  const int interval = CHESTS_INTERVAL(), point = Element().CurrentIndex;
  const bool isFinished = IsFinished();
  if (!isFinished) levelIndex = point - 1;
  chapterIndex = (isFinished ? std::max(Element().ExpeditionInfo.Count() - 1, 0) : levelIndex) / interval;
  chapterIndex = std::clamp(chapterIndex, 0, std::max<int>(std::ssize(chapterPointList) - 1, 0));
  if (!chapterPointList.empty())
    MoveTo(chapterPointList[chapterIndex], isPlayAnim, isFinished ? kFlightSeconds : delay);

  const int level = isFinished ? kLevels : point - point / interval - 1;
  ShowLevels(level);
  ShowProgress(level);
  if (!isFinished && IsChest(levelIndex)) return ShowChests();
  chestsPanel->ClosePanel({});
  Hide(openChestsButton);
}

// The number is that of the player's next level, from 0. On a chest it is the level before.
void ExpeditionUI::ShowLevels(int level) {
  using enum ExpGeneralLevelIcon::LevelStates;
  for (int i = 0; i < std::ssize(levelIconList); ++i)
    levelIconList[i]->SetLevelState(i < level ? Pass : i == level ? General : Lock);
  for (int i = 0; i < std::ssize(levelPoints_); ++i) Show(levelPoints_[i]->lightPillar, i <= level);
  for (int i = 0; i < std::ssize(chestsPointList); ++i) {
    const int ahead = IsFinished() ? -1 : (i + 1) * CHESTS_INTERVAL() - 1 - levelIndex;
    Show(chestsPointList[i]->chest, ahead > 0);  // the one that can be opened is the panel's
    Show(chestsIconList_[i], ahead >= 0);
    Show(chestsIconList_[i]->spot, ahead == 0);
  }

  Ref<SceneObject> place;
  if (level < std::ssize(levelPoints_))
    place = levelPoints_[level]->Owner();
  else if (!chestsPointList.empty())
    place = chestsPointList.back()->Owner();
  if (walker && place) walker->SetPosition(place->Position());
}

void ExpeditionUI::ShowProgress(int level) {
  const int levels = static_cast<int>(levelIconList.size());
  progressIndex = std::clamp(level + 1, 1, kLevels);
  totalLevels = kLevels;
  SetText(progressLabel, fmt::format("{}/{}", progressIndex, levels));
  SetFill(progressBar, levels > 0 ? static_cast<float>(progressIndex) / static_cast<float>(levels) : 0);
  const bool isAll = levels > 0 && progressIndex >= levels && (IsFinished() || IsChest(levelIndex));
  Show(progressLabel, !isAll);
  Show(clearAllIcon, isAll);
}

// The camera

void ExpeditionUI::MoveTo(Ref<SceneObject> target, bool isPlayAnim, float delay) {
  const Ref<SceneObject> camera = mapCamera->Owner();
  const Vec3 goal = camera->Position() + target->Position() - mapCamera->ViewportToWorld({0.5f, 0.5f, distance});
  Tween::KillAll(camera);
  if (delay > 0)
    Tween::Move(camera, goal, delay);
  else
    camera->SetPosition(goal);
  if (isPlayAnim && m_Animator) m_Animator->Play("MoveTo");
  ShowStrip();
  ShowArea(chapterIndex);
}

void ExpeditionUI::ShowStrip() {
  Show(rewards, !IsFinished());
  std::vector<UIDataPtr> chests;
  for (int point = 0; point < Element().ExpeditionInfo.Count() && !IsFinished(); ++point) {
    if (IsChest(point)) chests.push_back(std::make_shared<ExpeditionRewardsIconData>(point, levelIndex));
  }
  rewardsIcon->Create(chests);
  rewardsContainer->Create(std::vector{std::make_shared<LotteryLootData>(ResType::Gold, -1),
                                       std::make_shared<LotteryLootData>(ResType::Csc, -1)},
                           kKindScale);
}

void ExpeditionUI::ChangeChapter() {
  if (chapterPointList.empty()) return;
  chapterIndex = (chapterIndex + 1) % static_cast<int>(chapterPointList.size());
  MoveTo(chapterPointList[chapterIndex], true, kFlightSeconds);
}

void ExpeditionUI::ShowArea(int index) {
  const int shown = index + 1;
  for (const auto& [chapter, line] : lineDict_) Show(line, chapter == shown);
  for (const auto& [chapter, houses] : warZoneDict_) {
    for (const Ref<engine::MeshRenderer>& house : houses) {
      SetMainMaterial(*house, chapter == shown ? warZoneMat : peaceZoneMat);
      if (chapter == shown) PopUp(house);
    }
  }
  for (const Ref<engine::MeshRenderer>& edge : edgeZoneDict_[shown]) VaryLights(*edge);
}

// The houses beside the player's point are the bright ones.
void ExpeditionUI::PopUp(const Ref<engine::MeshRenderer>& house) {
  constexpr float kDim = 0.3f;
  const std::vector<std::string> name = NameParts(*house);
  const bool isNear = name.size() > 2 && name[2] == std::to_string(levelIndex % CHESTS_INTERVAL() + 1);
  const Ref<SceneObject> object = house->Owner();
  Tween::KillAll(object);
  Hide(object);
  object->SetLocalScale({1, 1, 0});
  Tween::Scale(object, Vec3(1), Random::Shared().Float(0.4f, 0.6f))
      .Delay(Random::Shared().Float(0.05f, 0.3f))
      .OnStart({this, [house, isNear] {
                  Show(house);
                  VaryLights(*house);
                  house->OwnMaterial()->SetColor("_BaseColor", {1, 1, 1, isNear ? 1 : kDim});
                }});
}

// Chests

void ExpeditionUI::ShowChests() {
  const auto place = std::ranges::find(chestsPointList, chapterIndex + 1, &ExpChestsPoint::index);
  if (place != chestsPointList.end()) chestsPanel->Owner()->SetPosition((*place)->Owner()->Position());
  chestsPanel->OpenPanel(nullptr);
  Show(openChestsButton);
}

void ExpeditionUI::OpenChestsPanel() {
  if (!IsShown(openChestsButton) || IsBusy()) return;
  Hide(openChestsButton);
  expeditionManagerView->ExecuteReceiveChest();
}

void ExpeditionUI::OnChestsSuccessful() {
  if (!IsOpen()) return;
  if (Element().ReceiveChestResult == ExpeditionManagerViewModel::kFailed) return Show(openChestsButton);
  chestsPanel->Play("OpenChestsCrate", 0);
  CallLater("ShowLootPanel", kChestSeconds);
}

void ExpeditionUI::ShowLootPanel() {
  std::vector<UIDataPtr> loots;
  for (const DrawResultData& loot : Element().ReceiveLoots)
    loots.push_back(std::make_shared<LotteryLootData>(loot.LootID, static_cast<ResType>(loot.LootType), loot.Value,
                                                      loot.Num, loot.isFirstGet));
  const Ref<UIPanelSingle> panel = lootPanelLoader->GetUIPanelSingle(AssetsType::UIPrefab);
  if (const auto list = panel.As<LootPanel>()) list->OpenPanel(loots, {this, &ExpeditionUI::CloseChestsPanel});
}

void ExpeditionUI::CloseChestsPanel(Ref<LootPanel>) {
  chestsPanel->ClosePanel({});
  MoveTo(true, kFlightSeconds);
  if (!IsFinished()) return;
  if (const auto end = endLoader->GetUIPanelSingle(AssetsType::UIPrefab).As<ExpeditionEnd>()) end->Open();
}

// Beginning anew

void ExpeditionUI::OpenRestConfirmPanel() {
  if (Element().EnterCount < 1) return Warn(GlobalErrorCode::INSTANCE_NO_RESET_TIME);
  Ask(StaticText(GlobalErrorCode::ARE_YOU_SURE), StaticText(GlobalErrorCode::EXPEDITION_RESET_WARNING),
      {this, &ExpeditionUI::OnButtonYesClickEvent});
}

void ExpeditionUI::OnButtonYesClickEvent() { expeditionManagerView->ExecuteResetExpedition(); }

void ExpeditionUI::OnResetSuccessful() {
  if (IsOpen()) OpenPanel(nullptr);
}

// Where it leads

void ExpeditionUI::OpenLevelDetail(int64_t levelID) {
  if (IsBusy()) return;
  if (IsChest(levelIndex)) return Warn(GlobalErrorCode::CHALLENGE_CLEAR);  // the sign is that of the level before
  auto* mode = dynamic_cast<Playmode::ExpeditionMode*>(PlayModeMngr::CurrentMode());
  if (!mode) mode = &PlayModeMngr::GetInstance().GetNewExpedition();
  mode->SetInstanceID(levelID);
  GoTo(UISceneID::LEVEL_DETAIL_SCENE, nullptr, StateOf(UISceneID::EXPEDITION));
}

void ExpeditionUI::GoShop() { GoTo(UISceneID::SHOP_SCENE, std::make_shared<ShopData>(false, ShopData::Expedition1ID)); }

void ExpeditionUI::OpenBillboardPanel() {
  if (const auto board = billboardLoader->GetUIPanelSingle(AssetsType::UIPrefab)) board->OpenPanel(nullptr);
}

void ExpeditionUI::UpdateCscCurrency(int value) { SetText(cscCurrency, Grouped(value)); }

void ExpeditionUI::Describe(engine::TypeInfo<ExpeditionUI>& type) {
  FIELDS(mapCamera, map, city, chapterPoints, warZoneMat, peaceZoneMat, levelIconClone, chestsIconClone,
         levelIconContainer, chestsIconContainer, chestsPanel, lootPanelLoader, billboardLoader, endLoader, progressBar,
         progressLabel, resetNumLabel, cscCurrency, scoreLabel, clearAllIcon, rewards, rewardsContainer, rewardsIcon,
         openChestsButton, resetButton, helpButton, gotoStoreButton, billboardButton);
  OPTIONALS(walker, freeLookCam, confirmPanelLoader, helpLoader);
  METHODS(ChangeChapter, ShowLootPanel);
}

}  // namespace Tolvane::Mirel::View::Panel
