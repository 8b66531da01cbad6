// How the main screen and the 3D lobby work together.
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/ui/TextureWidget.h"
#include "engine/ui/UiTween.h"
#include "features/growth/outfits/HeroDevPanel.h"
#include "features/growth/reveals/ServantDisplayGesturePanel.h"
#include "features/lobby/HeroInfoControl.h"
#include "features/lobby/HeroInteraction.h"
#include "features/lobby/LiuLiAnimStateComponet.h"
#include "features/lobby/MainCameraController.h"
#include "features/lobby/MainScenePanel.h"
#include "features/lobby/MainUIRoot.h"
#include "features/shop/bar/ResBarPanelController.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/HeroSwitchSkin.h"
#include "ui/widgets/SceneDecor.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using engine::Ease;
using engine::Tween;

namespace {

const Vec3 kHeroAtHome{0, -12, 0};
const Vec3 kHeroInCloseUp{0, 0, 0};
const Vec3 kLeadButtonOffset{-254, 89, -162};  // from the head bone
constexpr float kHeroTurnSeconds = 0.2f;
constexpr float kExploreClosingSeconds = 0.6f;
constexpr float kRightmostYaw = 20;

template <class T>
Ref<T> PartOf(const Part& part) {
  return part.Object() ? part.Object()->Get<T>() : nullptr;
}

void PlayState(const Part& part, std::string_view state) {
  if (const auto animator = PartOf<engine::Animator>(part); animator && animator->ActiveAndEnabled())
    animator->Play(state);
}

void SetMouseEnabled(const MainUIRoot& lobby, bool enabled) {
  if (const auto interaction = PartOf<HeroInteraction>(lobby.HeroContainer)) interaction->SetMouseEnabled(enabled);
}

void KeepMouseState(const MainUIRoot& lobby) {
  if (const auto interaction = PartOf<HeroInteraction>(lobby.HeroContainer))
    interaction->SetMouseEnabled(interaction->MouseEnabled());
}

void TurnHero(const MainUIRoot& lobby, Vec3 angles) {
  if (lobby.heroSkin) Tween::LocalRotate(lobby.heroSkin->Owner(), angles, kHeroTurnSeconds);
}

Ref<SceneObject> HeroModel(const MainUIRoot& lobby) { return lobby.heroSkin ? lobby.heroSkin->Model() : nullptr; }

Ref<SceneObject> FindBelow(const Ref<SceneObject>& object, std::string_view name) {
  if (object->Name() == name) return object;
  for (const Ref<SceneObject>& child : object->Children()) {
    if (const Ref<SceneObject> found = FindBelow(child, name)) return found;
  }
  return nullptr;
}

void ShowEntrance(Ref<SceneObject> openLabel, Ref<SceneObject> lockedLabel, bool isOpen) {
  Show(openLabel, isOpen);
  Show(lockedLabel, !isOpen);
}

}  // namespace

// A button without a follower keeps its place on the screen.
void MainScenePanel::InitGet3Dobj() {
  const MainUIRoot& lobby = *lobby_;
  const std::pair<Ref<ButtonEx>, Part> anchors[] = {
      {GuideTaskBtn, lobby.leadTask},
      {DroneBtn, lobby.drone},
      {hero, lobby.hero},
      {ServantBtn, lobby.servant},
      {DrawBtn, lobby.draw},
      {task, lobby.task},
      {GuildBtn, lobby.guild},
      {run, lobby.activityImgNext},
      {Daily1Btn, lobby.daily1Text},
      {Daily2Btn, lobby.daily2Text},
      {Daily3Btn, lobby.daily3Text},
      {ExpeditionBtn, lobby.ExpeditionText},
      {MainStoryBtn, lobby.storyText},
      {special1ShopBtn, lobby.shop1},
      {special2ShopBtn, lobby.shop2},
      {BigActivityBtn, lobby.bigAcitivty},
      {shopBtn, lobby.shopObj},
  };
  for (const auto& [button, anchor] : anchors) {
    const Ref<PositionSync> follower = PartOf<PositionSync>(button);
    if (!follower) continue;
    follower->targetByCamera = engine::Camera::Main();
    follower->target = anchor.Object();
  }
}

void MainScenePanel::InitSceneComponent() {
  const MainUIRoot& lobby = *lobby_;
  Show(lobby.uiTV);
  Show(lobby.city);
  Hide(lobby.fxq);
  Hide(lobby.bgBox);
  Hide(exploreBoxCollider);
  Hide(LockClick);
  Hide(heroDevPanel_);
  Show(heroIconControl);
  Show(MainStoryBtn);
  if (DroneBtn) Show(DroneBtn->Owner()->Child(0));
  if (const auto box = PartOf<engine::Collider>(DroneBtn)) box->SetEnabled(true);
  if (const auto backdrop = PartOf<engine::Widget>(lobby.HeroPanelBg)) backdrop->SetAlpha(0);
  IsShowLeadTask();
  ShowLobbyInterface(true);
  ShowHomeButtons(true);
  InitHero();
  if (!lobby.control) return;
  lobby.control->Init();
  lobby.control->Owner()->Child(0)->SetLocalPosition({0, 0, 0});
  lobby.control->MainSceneStart();
}

void MainScenePanel::InitHero() {
  const Ref<HeroSwitchSkin> skin = lobby_->heroSkin;
  if (!skin) return;
  skin->Owner()->SetLocalEulerAngles(kHeroAtHome);
  SaveBtnPointInfo();
  skin->OnSkinChangeEvnt = {this, &MainScenePanel::SetHeroLeadBtn};
  skin->SetSkin(CurrentUser().FashionID(), true);
  SetMouseEnabled(*lobby_, false);
  UITool::SetHeroInteractiveState(skin, false);
  PlayHeroState("standby");
  SetSyncPoint();
}

void MainScenePanel::PlayHeroState(std::string_view state) {
  if (lobby_->heroSkin) PlayState(lobby_->heroSkin->Owner()->Child(0), state);
}

// The buttons on the lead character

void MainScenePanel::SaveBtnPointInfo() {
  const Ref<SceneObject> model = HeroModel(*lobby_);
  if (!model || !std::exchange(isFirstLoadHero_, false)) return;
  auto remember = [&](const Ref<ButtonEx>& button) -> std::optional<AnchorMemory> {
    const Ref<PositionSync> follower = PartOf<PositionSync>(button);
    if (!follower || !follower->target) return std::nullopt;
    return AnchorMemory{UITool::GetObjectPath(follower->target, model, false, false),
                        follower->target->LocalPosition()};
  };
  heroBtnPointInfo_ = remember(hero);
  headBtnPointInfo_ = remember(GuideTaskBtn);
}

void MainScenePanel::SetSyncPoint() {
  Reanchor(hero, heroBtnPointInfo_, heroPoint_, "HeroPoint");
  Reanchor(GuideTaskBtn, headBtnPointInfo_, headPoint_, "LeadBtn");
}

// The point is made anew only if it has gone with the previous outfit's model.
void MainScenePanel::Reanchor(Ref<ButtonEx> button, const std::optional<AnchorMemory>& memory, Ref<SceneObject>& point,
                              const char* name) {
  const Ref<SceneObject> model = HeroModel(*lobby_);
  if (!model || !memory) return;
  if (!point) point = SceneObject::Create(name);
  const Ref<SceneObject> bone = model->FindChild(memory->path);
  point->SetParent(bone ? bone : model);
  point->SetLocalPosition(memory->position);
  PartOf<PositionSync>(button)->target = point;
}

// A new model brings touch regions of its own.
void MainScenePanel::SetHeroLeadBtn(Ref<HeroSwitchSkin> obj) {
  KeepMouseState(*lobby_);
  if (!headPoint_) headPoint_ = SceneObject::Create("LeadBtn");
  if (const Ref<SceneObject> head = FindBelow(obj->Owner(), "Bip001 Head")) {
    headPoint_->SetParent(head);
    headPoint_->SetLocalPosition(kLeadButtonOffset);
  }
  lobby_->leadTask = headPoint_;
  if (const auto follower = PartOf<PositionSync>(GuideTaskBtn); follower && !follower->target)
    follower->target = headPoint_;
}

// The explore mode

void MainScenePanel::OpenExplore() {
  const MainUIRoot& lobby = *lobby_;
  CancelCalls("OpenDrone");
  if (exploreBoxCollider)
    UIWindowsManager::GetInstance().Open(exploreBoxCollider, {this, &MainScenePanel::CloseExplore});
  Show(lobby.bgBox);
  Show(exploreBoxCollider);
  CloseDrag();
  Show(lobby.fxq);
  PlayState(lobby.fxq, "open");
  if (lobby.control) lobby.control->OpenExploreAnim();
  ShowHomeButtons(false);
  ShowLobbyInterface(false);
  for (const Ref<ButtonEx>& entrance : {ExpeditionBtn, Daily1Btn, Daily2Btn, MainStoryBtn, Daily3Btn}) Show(entrance);
  ShowEntrance(lobby.daily1Text, lobby.daily1TextLock, CanOpenDaily_1());
  ShowEntrance(lobby.daily2Text, lobby.daily2TextLock, CanOpenDaily_2());
  ShowEntrance(lobby.daily3Text, lobby.daily3TextLock, CanOpenDaily_3());
  ShowEntrance(lobby.ExpeditionText, lobby.ExpeditionTextLock, CanOpenExpedition());
}

void MainScenePanel::CloseExplore() {
  const MainUIRoot& lobby = *lobby_;
  if (const auto box = PartOf<engine::Collider>(DroneBtn)) box->SetEnabled(true);
  Hide(lobby.bgBox);
  Hide(exploreBoxCollider);
  OpenDrag();
  PlayState(lobby.fxq, "close");
  if (lobby.control) lobby.control->CloseExploreAnim();
  ShowHomeButtons(true);
  CallLater("OpenDrone", kExploreClosingSeconds);
}

void MainScenePanel::OpenDrone() { ShowLobbyInterface(true); }

void MainScenePanel::ShowHomeButtons(bool shown) {
  for (const Ref<ButtonEx>& button : {DrawBtn, ServantBtn, task, run}) Show(button, shown);
}

void MainScenePanel::ShowLobbyInterface(bool shown) {
  if (shown)
    OpenUIofCloseUfo();
  else
    CloseUIofOpenUfo();
  ShowChatEntry(shown);
}

void MainScenePanel::CloseUIofOpenUfo() {
  Hide(ButtonEXContainer);
  Hide(lobby_->ui);
}

void MainScenePanel::OpenUIofCloseUfo() {
  Show(ButtonEXContainer);
  Show(lobby_->ui);
}

// The lead character's panel

void MainScenePanel::GoHeroPanel() {
  if (!heroDevPanel_ || !lobby_->control) return;
  Hide(lobby_->uiTV);
  Show(LockClick);
  lobby_->control->HeroRotateAnim().By(Ease::Linear).OnComplete({this, &MainScenePanel::MoveToHero});
  PlayHeroState("Idle");
}

void MainScenePanel::MoveToHero() {
  if (!isOpen) return;
  lobby_->control->HeroPositionAnim().By(Ease::Linear).OnComplete({this, &MainScenePanel::OpenHeroDevPanel});
  TurnHero(*lobby_, kHeroInCloseUp);
  if (const auto fade = PartOf<engine::TweenAlpha>(lobby_->HeroPanelBg)) fade->PlayForward();
  Hide(heroIconControl);
  Hide(lobby_->fxq);
  Hide(MainStoryBtn);
  ShowLobbyInterface(false);
}

void MainScenePanel::OpenHeroDevPanel() {
  if (!isOpen) return;
  Hide(LockClick);
  SetMouseEnabled(*lobby_, true);
  heroDevPanel_->OpenPanel(std::exchange(tempUIDataBase_, nullptr));
  Hide(lobby_->city);
  if (const auto bar = engine::FindFirst<ResBarPanelController>()) bar->HeroPanelSetRessouce();
}

void MainScenePanel::ComeBackMain() {
  const MainUIRoot& lobby = *lobby_;
  SetMouseEnabled(lobby, false);
  for (const Part& part : {Part(lobby.uiTV), Part(heroIconControl), Part(lobby.fxq), Part(lobby.city)}) Show(part);
  Show(MainStoryBtn);
  SetActivityPlayState(true);
  ShowLobbyInterface(true);
  if (heroDevPanel_) heroDevPanel_->ClosePanel({});
  if (lobby.control) lobby.control->HeroComeBackMain();
  TurnHero(lobby, kHeroAtHome);
  PlayHeroState("standby");
  if (const auto fade = PartOf<engine::TweenAlpha>(lobby.HeroPanelBg)) fade->PlayReverse();
  if (const auto bar = engine::FindFirst<ResBarPanelController>()) bar->MainSceneSetResouce();
  SetSyncPoint();
}

// For other screens and the tutorial

void MainScenePanel::CloseDrag() {
  if (lobby_->control) lobby_->control->IsFaghting = true;
}

bool MainScenePanel::TryCloseDrag() { return lobby_->control && !std::exchange(lobby_->control->IsFaghting, true); }

void MainScenePanel::OpenDrag() {
  if (lobby_->control) lobby_->control->IsFaghting = false;
}

void MainScenePanel::OpenSvBoardPanel() {
  const Ref<ServantDisplayGesturePanel> page = ServantDisplayGesturePanel::GetInstance();
  if (!lobby_->control || !page) return;
  lobby_->control->OpenKanban();
  ShowAllInterface(false);
  page->OpenPanel(nullptr);
}

void MainScenePanel::CloseSvBoardPanel() {
  lobby_->control->CloseKanban();
  ShowAllInterface(true);
}

void MainScenePanel::ShowAllInterface(bool shown) {
  for (const Part& part : {Part(lobby_->uiTV), Part(heroIconControl), Part(MainStoryBtn)}) Show(part, shown);
  ShowLobbyInterface(shown);
}

void MainScenePanel::SetActivityPlayState(bool) {
  if (!liuLiAnim) liuLiAnim = engine::FindFirst<LiuLiAnimStateComponet>();
  if (liuLiAnim) liuLiAnim->Open();
}

void MainScenePanel::TryHideObjs4Guide() {
  for (const Ref<SceneObject>& object : guideHideableObjArr) Hide(object);
}

void MainScenePanel::TryShowObjs4Guide() {
  for (const Ref<SceneObject>& object : guideHideableObjArr) Show(object);
}

void MainScenePanel::SetCameraPosition2Right() {
  if (lobby_->control) lobby_->control->ToRotation(0, kRightmostYaw, 0);
}

void MainScenePanel::SetRotation(Ref<SceneObject> trans) const {
  const Ref<engine::Camera> camera = engine::Camera::Main();
  if (!camera) return;
  const Vec3 offset = trans->Position() - camera->Owner()->Position();
  const float goal = std::remainder(glm::degrees(std::atan2(offset.y, offset.x)) + 90, 360.f);
  trans->SetLocalEulerAngles({0, goal * std::min(engine::Time::Delta() * speed, 1.f), 0});
}

}  // namespace Tolvane::Mirel::View::Panel
