#include "features/gacha/stars/LotteryUniverse.h"

#include "audio/AudioManager.h"
#include "battle/fx/SizeFitters.h"
#include "config/GlobalErrorMsgManager.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvSpecialService.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/base/Random.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/ui/UiCamera.h"
#include "features/gacha/DrawSystemManager.h"
#include "features/gacha/pools/LotteryNewPanel.h"
#include "features/gacha/stars/Star.h"
#include "model/GameState.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/UIAlert.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Core::Manager::Audio::AudioManager;
using ResType = GlobalEnum::ResType;

LotteryUniverse::LotteryUniverse() = default;
LotteryUniverse::~LotteryUniverse() = default;

void LotteryUniverse::Awake() {
  UIPanelSingle::Awake();
  current = this;
  cacheLayerMask_ = bgCam->Owner()->Get<engine::UiCamera>()->EventMask();
  camInitPos_ = bgCam->Owner()->LocalPosition();
  camInitRotation_ = bgCam->Owner()->LocalEulerAngles();
  drawView_ = Owner()->Get<DrawSystemManagerView>();
  Hide(starSelectEffectSource);
  Hide(starSource);
  stars_ = Owner()->GetAllInChildren<Star>(true);
  for (const Ref<Star>& star : stars_) star->KeepSizeOf(starSource, bgCam);
}

// For developers, who look at all kinds of loot without a server.
void LotteryUniverse::Start() {
  UIPanelSingle::Start();
  if (!LotteryNewPanel::IsDebug()) return;
  constexpr int kCount = 10;
  const auto item = [](int64_t id) { return LotteryLootData(id, ResType::Item, kCount, kCount, false); };
  lotteryLootDataList_ = {item(40130010),
                          {70000001, ResType::Fashion, 1, 1, false},
                          item(40130013),
                          {10010001, true, 1701000101, true, false},
                          item(40130012),
                          {10012301, ResType::ServantStandPaint, 3, kCount, false},
                          item(40130010),
                          item(40130011),
                          {10010201, false, 1701020101, false, true},
                          item(40130011)};
}

// A reveal that is broken off must not go on in the next draw.
void LotteryUniverse::OnDisable() {
  UIPanelSingle::OnDisable();
  CancelCalls();
  flight_.Kill();
}

void LotteryUniverse::OpenPanel(UIDataPtr data) {
  Owner()->SetLocalScale(Vec3(1 / Owner()->Parent()->WorldScale().x));
  UIPanelSingle::OpenPanel(std::move(data));
  if (const auto draw = DataAs<LotteryUniverseData>()) pool_ = draw->pool;
  StopRoutines();
  CancelCalls();
  flight_.Kill();
  bgCam->Owner()->SetLocalPosition(camInitPos_);
  bgCam->Owner()->SetLocalEulerAngles(camInitRotation_);
  canDirectShowResult_ = false;
  connectStarComplete_ = false;
  finger_ = {};
  showIndex_ = 0;
  BreakStarConnect();
  Show(starConnectContainer);
  Show(selectContainer);
  artsControl->Play();
  SetCamInteractionState(true);
  MakeMeteors();
}

void LotteryUniverse::MakeMeteors() {
  const bool isGold = pool_->luckDrawType == LuckDrawTypes::Gold;
  const Ref<SceneObject>& source = isGold ? meteorEffectByGold : meteorEffectByDiamond;
  for (int i = 0; i < meteorEffectContainer->ChildCount(); ++i) {
    const Ref<SceneObject> place = meteorEffectContainer->Child(i);
    UITool::DestroyChildren(place);
    if (i < DrawCount()) engine::AddChild(place, source);
  }
}

void LotteryUniverse::SetCamInteractionState(bool state) {
  bgCam->Owner()->Get<engine::UiCamera>()->SetEventMask(state ? cacheLayerMask_ : 0);
}

// Picking

void LotteryUniverse::BreakStarConnect() {
  for (const Ref<Star>& star : connectStarList_) star->Init();
  for (const Ref<StarConnect>& line : starConnectList_) engine::Destroy(line->Owner());
  connectStarList_.clear();
  starConnectList_.clear();
  starConnectSource->start = starConnectSource->end = nullptr;
}

void LotteryUniverse::Update() {
  constexpr float kTouchDepth = 5;
  const engine::Touch* touch = connectStarComplete_ ? nullptr : finger_.Follow();
  if (!touch) return;
  currentTouchPoint->SetPosition(bgCam->ScreenToWorld(Vec3(touch->position, kTouchDepth)));
  starConnectSource->end = currentTouchPoint;
  if (IsOver(*touch))
    FingerLifted();
  else
    PickAt(touch->position);
  starConnectSource->start = connectStarList_.empty() ? nullptr : connectStarList_.back()->Owner();
}

void LotteryUniverse::PickAt(Vec2 pixel) {
  Ref<Star> nearest;
  float shortest = std::numeric_limits<float>::max();
  for (const engine::RayHit& hit : engine::Physics::RaycastAll(bgCam->ScreenToRay(pixel))) {
    const Ref<Star> star = hit.object->Get<Star>();
    const float distance = glm::distance(Vec2(bgCam->WorldToScreen(hit.object->Position())), pixel);
    if (!star || distance >= shortest) continue;
    nearest = star;
    shortest = distance;
  }
  if (nearest) ConnectStar(nearest);
}

void LotteryUniverse::ConnectStar(Ref<Star> star) {
  constexpr int64_t kSound = 99120100446;
  if (std::ssize(connectStarList_) >= DrawCount() || star->selectEffect) return;
  if (!starConnectList_.empty()) starConnectList_.back()->end = star->Owner();
  connectStarList_.push_back(star);

  const Ref<StarConnect> line = engine::AddChild(starConnectContainer, starConnectSource);
  line->start = star->Owner();
  line->end = nullptr;
  starConnectList_.push_back(line);

  star->selectEffect = engine::AddChild(selectContainer, starSelectEffectSource);
  Show(star->selectEffect);
  star->selectEffect->Owner()->SetPosition(star->Owner()->Position());
  star->selectEffect->Owner()->SetRotation(
      star->Owner()->Rotation());  // what it shows looks at the camera that flies up
  const Ref<ConstantVisualSize> ring = star->selectEffect->constantVisualSize;
  ring->cam = bgCam;
  ring->target = starSelectEffectSource->Owner();

  AudioManager::PlaySound(kSound);
  OnSelectStar(static_cast<int>(connectStarList_.size()));
}

void LotteryUniverse::FingerLifted() {
  starConnectSource->end = nullptr;
  const int missing = DrawCount() - static_cast<int>(connectStarList_.size());
  if (missing > 0) return UtilLog::Log("尚未完成连线{}", missing);
  Send();
}

void LotteryUniverse::Send() {
  connectStarComplete_ = true;
  const std::string refusal = Data::Entity::UserInfoHelper::CanDraw(pool_->Argument());
  if (refusal != GlobalErrorCode::kAllowed && !LotteryNewPanel::IsDebug()) return Refuse(refusal);
  OnConnectComplete();
  if (LotteryNewPanel::IsDebug()) return BeginToShow();
  if (pool_->IsJpMultSpecialDraw()) return PaddingDataFromJPServer();
  drawView_->ExecuteDraw(pool_->Argument());
}

void LotteryUniverse::Refuse(const std::string& reason) {
  const auto& texts = GlobalErrorMsgManager::GetInstance();
  const Function leave{this, &LotteryUniverse::GotoMainScene};
  if (const Ref<UIAlert> alert = Alert(texts.GetItem(GlobalErrorCode::INFO_TITLE), texts.GetItem(reason), leave, leave))
    alert->setButton(true, StaticText("AssetsBundleRetry"), "");
}

void LotteryUniverse::GotoMainScene() { GoTo(UISceneID::MAIN_SCENE_NEW); }

void LotteryUniverse::PaddingDataFromJPServer() {
  const auto rows = GameTables().GetAllTypeCsvSpecialService();
  if (rows.empty()) {
    UtilLog::LogError("there are no special draws");
    return OnDrawRefused();
  }
  const int64_t rolled = rows[engine::Random::Shared().Int(0, static_cast<int>(rows.size()))]->ID;
  lotteryLootDataList_ = UITool::GetLootFromSpecialServiceCsv(rolled);
  pool_->drawBaseId = rolled;
  BeginToShow();
}

// Showing

void LotteryUniverse::DrawFinishExecuted() {
  if (!connectStarComplete_ || !Owner()->ActiveInHierarchy()) return;  // the player has left
  if (pool_->IsJpMultSpecialDraw()) return;                            // he has accepted what the stars have shown
  const DrawSystemManagerViewModel& draws = drawView_->Model();
  if (draws.DrawResult != DrawSystemManagerViewModel::kDrawn) return OnDrawRefused();
  lotteryLootDataList_ =
      UITool::GetLootDataList({draws.ExtraWeapon.begin(), draws.ExtraWeapon.end()},
                              {draws.DrawLoot.begin(), draws.DrawLoot.end()}, draws.OriginalLoots.get());
  BeginToShow();
}

void LotteryUniverse::BeginToShow() {
  constexpr const char* kRoutine = "ShowResult";
  OnDrawFinish(lotteryLootDataList_, connectStarList_);
  StopRoutine(kRoutine);
  StartRoutine(ShowResult(), kRoutine);
}

engine::Routine LotteryUniverse::ShowResult() {
  MakeFlashes();
  for (size_t i = 0; i < connectStarList_.size(); ++i) {
    if (connectStarList_[i]->selectEffect) connectStarList_[i]->selectEffect->HideStar();
    Show(flashEffectList_[i]);
    co_await engine::Seconds(starFlashInterval);
  }
  co_await engine::Seconds(starFlashDuration);
  SetCamInteractionState(false);
  Hide(starConnectContainer);  // the lights would be large from near by
  showIndex_ = 0;
  Fly();
  canDirectShowResult_ = true;
}

// Stars without a loot flash like the plainest.
void LotteryUniverse::MakeFlashes() {
  constexpr float kScale = 0.5f;
  constexpr const char* kTemplates[] = {"UI/Prefab/Lottery/UI_effects_open_R", "UI/Prefab/Lottery/UI_effects_open_SR",
                                        "UI/Prefab/Lottery/UI_effects_open_SSR"};
  flashEffectList_.clear();
  for (size_t i = 0; i < connectStarList_.size(); ++i) {
    const auto quality =
        i < lotteryLootDataList_.size() ? lotteryLootDataList_[i].displayQuality : LotteryLootData::DisplayQuality::R;
    const auto type =
        AssetsManager::isMemoryUnloadOnClose() ? AssetsType::Temp_LotteryUniverseUIscene : AssetsType::UIPrefab;
    const Ref<SceneObject> source = AssetsManager::LoadResources(kTemplates[static_cast<int>(quality)], type);
    const Ref<SceneObject> flash = source ? engine::AddChild(connectStarList_[i]->Owner(), source) : nullptr;
    Scale(flash, kScale);
    Hide(flash);
    flashEffectList_.push_back(flash);
  }
}

void LotteryUniverse::Fly() {
  constexpr float kSeconds = 0.6f;
  const SceneObject& star = *connectStarList_[showIndex_]->Owner();
  const Ref<SceneObject> camera = bgCam->Owner();
  flight_ = engine::Tween::Move(camera, star.Position() - star.Forward() * camFromStarDist, kSeconds);
  flight_.OnComplete({this, &LotteryUniverse::Arrive});
  engine::Tween::Rotate(camera, star.EulerAngles(), kSeconds);
}

void LotteryUniverse::Arrive() {
  constexpr float kDelay = 0.2f;
  const int arrived = showIndex_++;
  if (arrived >= std::ssize(lotteryLootDataList_)) {
    UtilLog::LogError("掉落物品数量错误！{}", DrawCount());
    return PlayNext();
  }
  const LotteryLootData& loot = lotteryLootDataList_[arrived];
  connectStarList_[arrived]->PlayShowResultAnim(loot, kDelay);
  if (!UITool::TryPlayLootAnim(loot, {this, &LotteryUniverse::PlayNext})) PlayNext();
}

void LotteryUniverse::PlayNext() {
  constexpr float kSeconds = 0.8f;
  CancelCalls("PlayNextDelay");
  CallLater("PlayNextDelay", kSeconds);
}

void LotteryUniverse::PlayNextDelay() {
  CancelCalls("PlayNextDelay");
  if (showIndex_ < std::ssize(connectStarList_)) return Fly();
  if (showIndex_ > std::ssize(connectStarList_)) return;
  ++showIndex_;  // only once
  FlyHome();
}

void LotteryUniverse::FlyHome() {
  constexpr int64_t kSound = 99120100447;
  constexpr float kSeconds = 1;
  const Ref<SceneObject> camera = bgCam->Owner();
  engine::Tween::LocalRotate(camera, camInitRotation_, kSeconds);
  flight_ = engine::Tween::LocalMove(camera, camInitPos_, kSeconds);
  const auto finish = [this] {
    Hide(selectContainer);  // the list has it all
    OnShowLootDetailComplete(lotteryLootDataList_, connectStarList_);
    UtilLog::Log("全部展示完成。");
  };
  flight_.OnComplete({this, finish});
  SetCamInteractionState(false);
  AudioManager::PlaySound(kSound);
}

void LotteryUniverse::DirectShowResult() {
  const int count = static_cast<int>(connectStarList_.size());
  if (!canDirectShowResult_ || showIndex_ >= count) return;
  const auto stopsAt = [this](int index) {
    if (index >= std::ssize(lotteryLootDataList_)) return false;
    const LotteryLootData& loot = lotteryLootDataList_[index];
    const bool isOwned = loot.rawType == ResType::WeaponAndServant && !loot.isSvFirstGet && !loot.isWeaponFirstGet;
    return !isOwned && UITool::TryPlayLootAnim(loot, {});
  };
  int next = showIndex_;
  while (next < count && !stopsAt(next)) ++next;
  if (next == showIndex_) return;  // the camera is on its way there
  flight_.Kill();
  showIndex_ = next;
  PlayNextDelay();
}

void LotteryUniverse::Describe(engine::TypeInfo<LotteryUniverse>& type) {
  FIELDS(bgCam, artsControl, starSource, starSelectEffectSource, selectContainer, starConnectSource,
         starConnectContainer, currentTouchPoint, meteorEffectByGold, meteorEffectByDiamond, meteorEffectContainer,
         camFromStarDist, starFlashInterval, starFlashDuration);
  METHODS(PlayNextDelay, DirectShowResult);
}

}  // namespace Tolvane::Mirel::View::Panel
