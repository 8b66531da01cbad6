#include "battle/levels/runtime/InteractiveObject.h"

#include "assets/AssetsManager.h"
#include "battle/fx/camera/CameraMoves.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "battle/levels/runtime/LevelEvents.h"
#include "battle/levels/runtime/MonsterManager.h"
#include "battle/units/hero/HeroCollider.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvEffect.h"
#include "core/GUtilListener.h"
#include "engine/animation/Animator.h"
#include "engine/base/Text.h"
#include "engine/ui/Label.h"
#include "model/GameState.h"

namespace Tolvane {
namespace {

using namespace Mirel::Level;
using AssetsType = AssetsManager::AssetsType;
using Event::MonsterInZoneClearEvent;
using Event::PlayerEnterZoneEvent;
using Framework::Event::EventEngine;
using Model::NumberAt;
namespace Text = engine::Text;

// The parameter reads "x,y,z;seconds;True".
Ref<SceneObject> CreateCameraVolume(const std::string& param) {
  Ref<SceneObject> object = AssetsManager::LoadAndInstantiate(CameraControllMapChange::kTemplate, AssetsType::Effect);
  const Ref<CameraControllMapChange> move = object ? object->Get<CameraControllMapChange>() : nullptr;
  if (!move) return object;

  std::vector<std::string> parts = Text::Split(param, ";");
  parts.resize(3);
  std::vector<std::string> axes = Text::Split(parts[0], ",");
  axes.resize(3);
  for (int axis = 0; axis < 3; ++axis) move->cameraRotation[axis] = Text::ToFloat(axes[axis]).value_or(0);
  move->time = Text::ToFloat(parts[1]).value_or(0);
  move->isTriggerUncareOnce = Text::Lower(Text::Trim(parts[2])) == "true";
  return object;
}

Ref<SceneObject> CreateJumpPoint(bool isStart) {
  constexpr int64_t kMarkerEffect = 9810000518;
  constexpr int kLayer = 1;
  Ref<SceneObject> object = SceneObject::Create("");
  object->Add<engine::BoxCollider>()->SetTrigger(true);
  object->SetLayer(kLayer);

  const TypeCsvEffect* row = isStart ? GameTables().GetEffect(kMarkerEffect, "1") : nullptr;
  if (Ref<SceneObject> marker =
          row ? AssetsManager::LoadAndInstantiate(row->effect_name, AssetsType::UIPrefab) : nullptr) {
    marker->SetParent(object, false);
    marker->SetLocalPosition({0, 0, 0});
  }
  return object;
}

}  // namespace

// InteractiveObject

Ref<SceneObject> InteractiveObject::GenerateObjectFromJson(Ref<SceneObject> rootNode,
                                                           const Model::InteractiveObjInfo& info) {
  const auto kind = static_cast<InteractiveType>(info.type);
  Ref<SceneObject> object;
  if (kind == InteractiveType::CameraRotate) object = CreateCameraVolume(info.param);
  if (kind == InteractiveType::JumpTrigger) object = CreateJumpPoint(!info.param.empty());
  if (!object) return nullptr;

  const Ref<InteractiveObject> interactive = object->Add<InteractiveObject>();
  interactive->type = kind;
  if (kind == InteractiveType::JumpTrigger) interactive->param = info.param;
  object->SetName(info.name);
  object->SetParent(rootNode, false);
  AssignPRS(*object, info.PRS);
  return object;
}

void InteractiveObject::AssignPRS(SceneObject& tf_obj, const Model::Numbers& PRS) {
  tf_obj.SetLocalPosition({NumberAt(PRS, 0), NumberAt(PRS, 1), NumberAt(PRS, 2)});
  tf_obj.SetLocalEulerAngles({0, NumberAt(PRS, 3), 0});
  tf_obj.SetLocalScale({NumberAt(PRS, 4, 1), NumberAt(PRS, 5, 1), NumberAt(PRS, 6, 1)});
}

void InteractiveObject::Awake() {
  EventEngine::NewListener<PlayerEnterZoneEvent>({this, &InteractiveObject::OnPlayerEnterZone});
  EventEngine::NewListener<MonsterInZoneClearEvent>({this, &InteractiveObject::OnPlayerLeaveZone});
}

void InteractiveObject::OnDestory() {
  EventEngine::RmListener<PlayerEnterZoneEvent>({this, &InteractiveObject::OnPlayerEnterZone});
  EventEngine::RmListener<MonsterInZoneClearEvent>({this, &InteractiveObject::OnPlayerLeaveZone});
}

Ref<InteractiveObject> InteractiveObject::FindLanding() const {
  const Ref<SceneObject> layer = Owner()->Parent();
  const Ref<SceneObject> sibling = layer && !param.empty() ? layer->FindChild(param) : nullptr;
  return sibling ? sibling->Get<InteractiveObject>() : nullptr;
}

// A pair works once: the jump uses up both components. The hero may already stand there when a fight ends.
void InteractiveObject::OnTriggerStay(Ref<engine::Collider> other) {
  constexpr float kJumpSeconds = 0.8f;
  if (type != InteractiveType::JumpTrigger || !IsHeroCollider(other)) return;
  if (PlayerInBattleZone || !MonsterManager::CheckPlaymodeState()) return;
  const Ref<InteractiveObject> landing = FindLanding();
  if (!landing) return;
  HeroEntity::instance->ExecJump2Point(landing->Owner()->Position(), {this, &InteractiveObject::OnJumpFinish},
                                       kJumpSeconds);
  engine::Destroy(landing);
  engine::Destroy(Ref(this));
}

void InteractiveObject::Describe(engine::TypeInfo<InteractiveObject>& type) { FIELDS(param); }

// GUtilSceneAnimator

void GUtilSceneAnimator::Awake() {
  if (auto box = Owner()->Get<engine::BoxCollider>()) box->SetTrigger(true);
}

Ref<engine::Animator> GUtilSceneAnimator::FindAnimator() const {
  const Ref<engine::Animator> animator = view ? view->Get<engine::Animator>() : nullptr;
  return animator && animator->Controller() && animator->HasState(animatorState) ? animator : nullptr;
}

void GUtilSceneAnimator::OnTriggerEnter(Ref<engine::Collider> other) {
  if (!IsHeroCollider(other)) return;
  if (const auto animator = FindAnimator(); animator && animator->State() != animatorState) {
    preState_ = animator->State();
    animator->Play(animatorState);
  }
  if (!isDestory) return;
  Owner()->SetActive(false);
  GUtilListener::addEventListener(kResetScene, {this, &GUtilSceneAnimator::ResetHD});
}

void GUtilSceneAnimator::ResetHD(const GUtilListenerEvent&) {
  GUtilListener::removeListener(kResetScene, {this, &GUtilSceneAnimator::ResetHD});
  Owner()->SetActive(true);
  const std::string before = std::exchange(preState_, "");
  const auto animator = FindAnimator();
  if (animator && !before.empty() && animator->State() != before) animator->Play(before);
}

void GUtilSceneAnimator::Describe(engine::TypeInfo<GUtilSceneAnimator>& type) {
  OPTIONALS(view);
  FIELDS(animatorState, isDestory);
}

// Timer

void Timer::Start() { label_ = Owner()->Get<engine::Label>(); }

void Timer::Update() {
  const int seconds = std::max(BattleQuestManager::GetInstance().GetQuestRemainningTime(), 0);
  if (label_ && std::exchange(shownSeconds_, seconds) != seconds)
    label_->SetText(fmt::format("{:02}:{:02}", seconds / 60, seconds % 60));
}

}  // namespace Tolvane
