#include "battle/fx/EffectBase.h"

#include "battle/fx/AniCombiner.h"
#include "battle/fx/AniEvent.h"
#include "battle/fx/EffectsBander.h"
#include "battle/units/CharacterBase.h"
#include "battle/units/Hierarchy.h"
#include "battle/units/MngrData.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {
namespace {

constexpr float kGapAboveHead = 0.1f;

void ToOrigin(const Ref<SceneObject>& object) {
  object->SetLocalPosition({});
  object->SetLocalRotation(Quat(1, 0, 0, 0));
}

// Offsets are given in metres, whatever the scale of the node that they count from.
float HeightScaleOf(const Ref<SceneObject>& node) {
  const float scale = node ? node->WorldScale().y : 1;
  return scale == 0 ? 1 : scale;
}

}  // namespace

// --- binding

void EffectBase::Bind(Ref<EffectsBander> bander, Ref<CharacterBase> source, Ref<SceneObject> faceTo) {
  if (!bander || isBinding_) return;  // a template may list an effect among its own sub-effects
  isBinding_ = true;
  father = bander;

  const EffectsBander::BindPoint point = bander->GetBindPoint(bindPoint);
  if (bindPoint == EffectsBander::ID_UPPER_CENTER || bindPoint == EffectsBander::ID_UPPER_FEET)
    MoveIntoEffectLayer(point.node);
  else if (bind)
    AttachTo(point.node, point.offset);
  else
    PlaceAt(point.node, point.offset);

  if (faceTo) Owner()->LookAt(faceTo->Position());
  if (source) RelayAnimationEvents();
  for (const Ref<EffectBase>& sub : subEffects) {
    if (sub) sub->Bind(bander, source);
  }
  isBinding_ = false;
}

void EffectBase::AttachTo(const Ref<SceneObject>& node, Vec3 pointOffset) {
  MoveUnder(node);
  if (bindPoint == EffectsBander::ID_HEADTOP) pointOffset.y += kGapAboveHead;
  const float scale = HeightScaleOf(node);
  Owner()->SetLocalPosition((offset + pointOffset) / scale);
  if (isMulScale) Owner()->SetLocalScale(Vec3(1 / scale));
}

void EffectBase::PlaceAt(const Ref<SceneObject>& node, Vec3 pointOffset) {
  MoveUnder(node);
  Owner()->SetLocalPosition((offset + pointOffset) / HeightScaleOf(node));
  Owner()->SetParent(Hierarchy::mainLayer());
  PauseByItself();
}

void EffectBase::MoveUnder(const Ref<SceneObject>& node) {
  Owner()->SetParent(node);
  resetTransform();
  const Ref<CharacterBase> unit = father->characterBase;
  if (unit && node == unit->Owner() && unit->needReverse()) offset *= Vec3(-1, 1, -1);
}

void EffectBase::MoveIntoEffectLayer(const Ref<SceneObject>& layer) {
  const Vec3 position = Owner()->Position();
  Owner()->SetParent(layer);
  Owner()->SetLocalPosition(position);
  Owner()->SetLocalScale(Vec3(1));
  PauseByItself();
}

// What hangs on a unit pauses with it.
void EffectBase::PauseByItself() { Owner()->GetOrAdd<AniCombinerEx>(); }

void EffectBase::resetTransform() {
  Owner()->SetLocalPosition({});
  Owner()->SetLocalScale(Vec3(1));
  Owner()->SetLocalEulerAngles(baseRotate);
}

// Key frames in the effect's own animations then reach the unit.
void EffectBase::RelayAnimationEvents() {
  const Ref<AniEvent> relay = Owner()->Get<AniEvent>();
  if (relay && !relay->listener) relay->listener = father->Owner()->Get<AniEventListener>();
}

// --- each step

void EffectBase::SetAlwaysLookAt(Vec3 towards) {
  direction = towards;
  isAlwaysFaceTo = true;
}

void EffectBase::Update() {
  if (isAlwaysFaceTo) Owner()->LookAt(direction == Vec3() ? targetPos : Owner()->Position() + direction);
  if (father) FollowUnitSpeed();
}

void EffectBase::FollowUnitSpeed() {
  const MngrDataValue* unit = MngrData::instance().Item(father->Owner());
  MngrDataValue* own = MngrData::instance().Item(Owner());
  if (unit && own && own->speedAnim() != unit->speedAnim()) own->SetSpeedAnim(unit->speedAnim());
}

// --- ownership

void EffectBase::AppendMaster(Ref<ISharedObjectMaster> master) {
  if (!master || GetMaster(master.Id())) return;
  master->AddSharedObject(this);
  masters_.push_back(master);
}

Ref<ISharedObjectMaster> EffectBase::GetMaster(int64_t id) const {
  const auto master = std::ranges::find(masters_, id, &Ref<ISharedObjectMaster>::Id);
  return master == masters_.end() ? nullptr : *master;
}

void EffectBase::Sucide() {
  if (std::exchange(isSuciding, true)) return;
  for (const Ref<EffectBase>& sub : subEffects) {
    if (sub) sub->Sucide();
  }
  engine::Destroy(Owner());
}

// --- in a pool

void EffectBase::OnBorrow() {
  Owner()->SetActive(true);
  ToOrigin(Owner());
  for (const auto& child : Owner()->Children()) {
    child->SetActive(false);
    child->SetLocalPosition({});
  }
}

void EffectBase::OnReturn() {
  Owner()->SetActive(false);
  Owner()->SetParent(nullptr);
  ToOrigin(Owner());
}

void EffectBase::Describe(engine::TypeInfo<EffectBase>& type) {
  FIELDS(bindPoint, bind, isMulScale, offset, baseRotate, subEffects);
}

}  // namespace Tolvane
