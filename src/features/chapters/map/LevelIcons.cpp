#include "features/chapters/map/LevelIcons.h"

#include "assets/AtlasPool.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvInstanceMobList.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvItemClient.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantClient.h"
#include "config/TypeCsvVictoryFailureConditions.h"
#include "core/UtilLog.h"
#include "engine/animation/Animator.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/chapters/LevelIcon.h"
#include "features/chapters/map/MapPanelControl.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/bag/LotteryLootData.h"
#include "model/progress/LevelRecords.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/SmallComponents.h"
#include "ui/widgets/SceneDecor.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

namespace {

constexpr float kLinkLineGap = 0.07f;
constexpr float kPreviewScale = 0.5f;
constexpr int kPreviewDepth = 500;

const Color kOpenPortal{0, 142 / 255.f, 227 / 255.f, 1};
const Color kShutPortal{180 / 255.f, 0, 0, 1};

struct PanelPlace {
  int64_t level;
  float x, y;
};
// The levels whose panel would cover a neighbour if it stood straight above the spot.
constexpr PanelPlace kMovedPanels[] = {{3110001002, 79, -173},   {3110001004, 188, 120}, {3110001005, 222, 87},
                                       {3110001007, 0, -140},    {3110001010, -98, 109}, {3110002002, 73, 114},
                                       {3110013015, 0, -112.79f}};

// A main level's id is 3110, its chapter and its number, each in three digits.
std::optional<Vec3> AnchorPointOf(int64_t level) {
  const PanelPlace* moved = std::ranges::find(kMovedPanels, level, &PanelPlace::level);
  if (moved != std::end(kMovedPanels)) return Vec3(moved->x, moved->y, 0);
  const int64_t chapter = level / 1000 - 3110000;
  const int64_t number = level % 1000;
  const bool isLaidOut = chapter >= 1 && chapter <= 13 && number >= 1 && number <= (chapter == 1 ? 10 : 15);
  return isLaidOut ? std::optional(Vec3(0, 120, 0)) : std::nullopt;
}

void OpenOnMap(int64_t level) {
  if (MapPanelControl::current) MapPanelControl::current->OpenLevelDetail(level);
}

}  // namespace

// Level icons

void BMLevelIcon::Awake() {
  positionSync = Owner()->Get<PositionSync>();
  anim_ = Owner()->Get<engine::Animator>();
  Hide(itemContainer);
  buttonPoint->onClick.Add({this, &BMLevelIcon::OnButtonClick});
  buttonBox->onClick.Add({this, &BMLevelIcon::OnButtonClick});
}

void BMLevelIcon::SetID(int64_t levelId) {
  buttonPoint->btnTypeKey = std::to_string(levelId);
  Owner()->SetName(buttonPoint->btnTypeKey);
  UpdateID(levelId);
}

void BMLevelIcon::UpdateID(int64_t levelId) {
  id_ = levelId;
  levelTabelData = GameTables().GetInstance(id_);
  if (const std::optional<Vec3> anchor = AnchorPointOf(id_)) SetAnchorPoint(*anchor);
  const TypeCsvInstanceMobList* mobs = GameTables().GetInstanceMobList(id_);
  if (!mobs) return UtilLog::LogError("instanceMobList is null: {}", id_);
  if (mobs->mob1 != 0) SetIcon(photo, BossLevelIcon::GetBossIcon(id_));
  if (const auto* goal = GameTables().GetVictoryFailureConditions(mobs->instObjectiveType))
    SetSpriteName(typeIcon, goal->condition_icon);
  const auto& levels = Data::Entity::GameDataHelper::GetInstance();
  indexLabel->SetText(fmt::format("{}-{}", levels.GetInstanceSetIndexByInstanceID(id_) + 1,
                                  levels.GetInstanceNumberInInstanceSet(id_)));
}

void BMLevelIcon::SetAnchorPoint(Vec3 position) { detailsPanelMain->SetLocalPosition(position); }

void BMLevelIcon::SetIsNewest(bool isNewest) {
  constexpr float kRoom = 44;
  Show(linkLine, !isNewest);
  const std::optional<Vec3> anchor = AnchorPointOf(id_);
  if (anchor) SetAnchorPoint(isNewest && anchor->y > 0 ? *anchor + Vec3(0, kRoom, 0) : *anchor);
}

void BMLevelIcon::SetProgressType(ProgressTypes type) {
  progressType_ = type;
  const bool isRepeatable = levelTabelData && levelTabelData->instance_repeatable == 1;
  const bool isLocked = type == ProgressTypes::Lock;
  Show(detailsPanel, isRepeatable);
  Show(repeat_Lock, isRepeatable && isLocked);
  Show(repeat_Unlock, isRepeatable && !isLocked);
  if (!isRepeatable) return;
  Show(blackMask, isLocked);
  AtlasPool& atlases = AtlasPool::getInstance();
  photo->SetSheet(isLocked ? atlases.getAtlas(photo->SpriteName(), AtlasPool::UIAtlasTypes::Gray)
                           : atlases.getAtlast(photo->SpriteName()));
}

void BMLevelIcon::SetIsClear(bool isClear) {
  clear_ = isClear;
  Show(clearIcon, isClear);
}

void BMLevelIcon::SetCanSweep(bool canSweep) {
  canSweep_ = canSweep;
  Show(sweepIcon, canSweep);
}

void BMLevelIcon::ShowItem(bool) {
  if (itemIcon && itemIcon->ChildCount() == 0) BuildItemPreview();
}

void BMLevelIcon::BuildItemPreview() {
  const int64_t itemId = levelTabelData ? levelTabelData->instance_loot_item1 : 0;
  const auto servants = GameTables().GetServantDictionary();
  const auto servant = std::ranges::find(servants, itemId, &TypeCsvServant::item_id);
  if (itemId == 0 || servant == servants.end()) return;

  if (const TypeCsvServantClient* look = GameTables().GetServantClient((*servant)->client_id))
    SetText(svNameLabel, GameTables().GetName(look->name));
  const TypeCsvItem* item = GameTables().GetItem(itemId);
  if (const TypeCsvItemClient* look = item ? GameTables().GetItemClient(item->item_client_id) : nullptr)
    SetText(itemNameLabel, GameTables().GetName(look->item_name));
  UIPanelBase::Create(std::make_shared<LotteryLootData>(itemId, -1), kPreviewScale, itemIcon,
                      AssetsManager::AssetsType::UIPrefab);
  for (const Ref<engine::Widget>& widget : itemIcon->GetAllInChildren<engine::Widget>(true))
    widget->SetDepth(widget->Depth() + kPreviewDepth);
}

// The later of an opening and a closing wins, whatever their delays.
void BMLevelIcon::PlayAfter(const char* state, float delay) {
  if (!Owner()->ActiveInHierarchy() || !anim_) return;
  StopRoutines();
  StartRoutine(Play(state, delay));
}

engine::Routine BMLevelIcon::Play(const char* state, float delay) {
  co_await engine::Seconds(delay);
  anim_->Play(state);
}

void BMLevelIcon::OnButtonClick() { OpenOnMap(id_); }

void BMLevelIcon::Update() {
  FitToDistance();
  if (!levelPos) return UtilLog::LogError(id_);
  point->SetPosition(levelPos->Owner()->Position());
  point->SetRotation(levelPos->Owner()->Rotation());
  if (linkLine->ActiveInHierarchy()) AimLinkLine();
}

void BMLevelIcon::FitToDistance() {
  const float distance = positionSync->rawDistance < 0 ? maxDis : positionSync->rawDistance;
  const float scale = std::clamp(1 - (distance - minDis) / (maxDis - minDis), minScale, 1.f);
  detailsPanel->SetAlpha(scale == minScale ? 0 : 1);
  detailsPanel->Owner()->SetLocalScale(Vec3(scale));
}

void BMLevelIcon::AimLinkLine() {
  linkLine->SetLocalPosition({0, 0, 0});
  linkLine->LookAt(detailsPanelMain->Position(), {0, 0, 1});
  linkLine->Rotate({90, 0, 0});
  linkLine->SetPosition(linkLine->Position() + linkLine->Up() * kLinkLineGap);
}

void BMNormalLevelIcon::SetProgressType(ProgressTypes type) {
  BMLevelIcon::SetProgressType(type);
  const bool isPlayedOnce = levelTabelData && levelTabelData->instance_repeatable == 0;
  Show(noRepeatLock, isPlayedOnce && type == ProgressTypes::Lock);
  Show(noRepeatUnlock, isPlayedOnce && type == ProgressTypes::Unlock);
}

void BMHardLevelIcon::SetBattleCount(int attemptsLeft) {
  battleCount_ = attemptsLeft;
  for (int i = 0; i < std::ssize(battleCounts); ++i) Show(battleCounts[i], i < attemptsLeft);
}

void BMHardLevelIcon::SetStatus(int status) { Show(star, status == 1); }

void BMHardLevelIcon::ShowItem(bool isActive) {
  BMLevelIcon::ShowItem(isActive);
  Show(itemContainer, isActive);
}

// The boss picture

void BossLevelIcon::Awake() {
  if (const Ref<SceneObject> child = Owner()->FindChild("Photo")) photo = child->Get<engine::Sprite>();
  hardState = Owner()->FindChild("HardState");
}

std::string BossLevelIcon::GetBossIcon(int64_t levelId) {
  const TypeCsvInstanceMobList* mobs = GameTables().GetInstanceMobList(levelId);
  return mobs ? fmt::format("Map_Icon_{}", mobs->mapID) : UnknownPhoto;
}

void BossLevelIcon::SetLevelId(int64_t levelId) {
  levelId_ = levelId;
  if (levelId == 0) return;
  SetIcon(photo, GetBossIcon(levelId));
  HideAllState();
  if (Lock) return ShowState(lockState, Kit::kGrey);
  const TypeCsvInstance* row = GameTables().GetInstance(levelId);
  if (row && row->instance_type == LevelTypes::kElite) ShowState(hardState, Kit::kRose);
  if (row && row->instance_type == LevelTypes::kNormal) ShowState(normalState, Kit::kEmber);
}

void BossLevelIcon::ShowState(Ref<SceneObject> state, Color color) {
  Show(state);
  for (const Ref<engine::Label>& label : {level, chapter, power}) {
    if (label) label->SetTint(color);
  }
}

void BossLevelIcon::HideAllState() {
  for (const Ref<SceneObject>& state : {normalState, hardState, lockState}) Hide(state);
}

void BossLevelIcon::OnClick() {
  if (const Ref<LevelIcon> button = Owner()->GetInParents<LevelIcon>()) button->OnClick();
}

// Portals

void PortalButton::Awake() { positionSync = Owner()->Get<PositionSync>(); }
void PortalButton::OnClick() { OpenOnMap(ID); }

void PortalButton::SetProgressType(ProgressTypes type) {
  progressType_ = type;
  ChangeProtalModel(model, type);
}

void PortalButton::ChangeProtalModel(Ref<SceneObject> portal, ProgressTypes state) {
  const Ref<SceneObject> opening = portal ? portal->FindChild("open") : nullptr;
  const Ref<SceneObject> swirl = opening ? opening->FindChild("chixv") : nullptr;
  const Ref<SceneObject> gate = portal ? portal->FindChild("chuansongmen") : nullptr;
  const Ref<engine::MeshRenderer> mesh = gate ? gate->Get<engine::MeshRenderer>() : nullptr;
  if (!swirl || !mesh || !mesh->OwnMaterial()) return UtilLog::LogError("a portal lacks open/chixv or chuansongmen");
  Show(portal);
  Show(opening, state != ProgressTypes::Lock);
  if (state == ProgressTypes::Clear) Hide(swirl);
  mesh->OwnMaterial()->SetColor("_TintColor", state == ProgressTypes::Unlock ? kOpenPortal : kShutPortal);
}

void BMLevelIcon::Describe(engine::TypeInfo<BMLevelIcon>& type) {
  type.Require<PositionSync>();
  FIELDS(detailsPanel, detailsPanelMain, point, linkLine, indexLabel, photo, buttonPoint, buttonBox, repeat_Lock,
         repeat_Unlock);
  OPTIONALS(blackMask, typeIcon, sweepIcon, clearIcon, svNameLabel, itemNameLabel, itemIcon, itemContainer);
}

void BMNormalLevelIcon::Describe(engine::TypeInfo<BMNormalLevelIcon>& type) { FIELDS(noRepeatLock, noRepeatUnlock); }

void BMHardLevelIcon::Describe(engine::TypeInfo<BMHardLevelIcon>& type) {
  FIELDS(battleCounts);
  OPTIONALS(star);
}

void BossLevelIcon::Describe(engine::TypeInfo<BossLevelIcon>& type) {
  OPTIONALS(normalState, lockState, star, level, chapter, power);
  METHODS(OnClick);
}

void PortalButton::Describe(engine::TypeInfo<PortalButton>& type) {
  type.Require<PositionSync>();
  METHODS(OnClick);
}

void ChapterIcon::Describe(engine::TypeInfo<ChapterIcon>& type) { FIELDS(id); }

}  // namespace Tolvane::Mirel::View::Panel
