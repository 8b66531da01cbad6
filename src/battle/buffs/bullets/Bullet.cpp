/*
 * Flies one bullet step by step until its agent is told that it is over. Each update runs the
 * motion, then the hit listener, then the completion listener, with the public status flags
 * recording what happened on the way. Motion and hit listener have to be set before the firing
 * calls, which pass their values on only to parts that are already there.
 */
#include "battle/buffs/bullets/Bullet.h"

#include "assets/AssetsManager.h"
#include "battle/buffs/bullets/CompleteListener.h"
#include "battle/buffs/bullets/Emit.h"
#include "battle/buffs/bullets/HitListener.h"
#include "battle/buffs/bullets/Motion.h"
#include "battle/units/GroundMath.h"
#include "engine/render/TrailRenderer.h"

namespace Tolvane {

Bullet::Bullet(std::shared_ptr<const BulletTPL> tpl, Ref<SceneObject> obj, std::string objectPath)
    : tpl_(std::move(tpl)), objectPath_(std::move(objectPath)) {
  SetSourceObject(obj);
}

Bullet::~Bullet() {
  if (obj_) engine::Destroy(obj_);
}

void Bullet::SetSourceObject(Ref<SceneObject> obj) {
  obj_ = obj;
  if (obj_) Reverse(*obj_);
}

void Bullet::Reverse(SceneObject& obj) {
  // Multiplied on the right, this turns the object about its own axis. A second call would turn it
  // back, so each object gets it once, when it is set.
  const Quat halfTurn(0, 0, 1, 0);
  obj.SetLocalRotation(obj.LocalRotation() * halfTurn);
}

void Bullet::SetMotion(std::unique_ptr<Motion> motion) { motion_ = std::move(motion); }
void Bullet::SetHitListener(std::unique_ptr<HitListener> listener) { hitListener_ = std::move(listener); }
void Bullet::SetCompleteListener(std::unique_ptr<CompleteListener> listener) {
  completeListener_ = std::move(listener);
}

// --- firing

void Bullet::SetSysProp(const BulletSysProperties& prop) {
  if (motion_) motion_->SetSysProp(prop);
  if (hitListener_) hitListener_->SetSysProp(prop);
}

void Bullet::SetLogicDelegate(Ref<IBulletLogicDelegate> logic) {
  logic_ = logic;
  if (!obj_ || !logic_) return;
  const Ref<SceneObject> shooter = logic_->Shooter();
  obj_->SetPosition(shooter->Position());
  obj_->SetRotation(shooter->Rotation());
  // Cleared after the move, or the trails would draw a streak from the old place to the shooter.
  for (const auto& trail : obj_->GetAllInChildren<engine::TrailRenderer>()) trail->Clear();
}

void Bullet::SetTargetVector(Ref<SceneObject> target) {
  target_ = target;
  if (motion_ && obj_) motion_->SetTarget(target);
}

// --- in flight

void Bullet::Update() {
  if (!isActive_) return;
  if (!obj_) return OnDestried();  // it stuck to a unit, and went with it

  if (!isComplete_) {
    if (!target_) statusTargetLost = true;
    UpdateMove();
    if (hitListener_) hitListener_->Update();
  } else if (!std::exchange(hasTurnedAtEnd_, true)) {
    // Reached only in the first update after completion, because the exchange sets the flag.
    obj_->LookAt(GetLastPosition());
  }
  if (completeListener_ && isActive_) completeListener_->Update();  // a hit may have ended the agent
}

void Bullet::UpdateMove() {
  if (!motion_) return;
  if (hitListener_ && hitListener_->IsBinded()) return LetMotionRunOut();
  // When the motion does not move, the position and the last position both stay as they were.
  statusMotionEnd = !motion_->Move();
  if (statusMotionEnd) return;

  // Taken before the step, so that last and current position are the two ends of the path just
  // flown.
  lastPosition_ = obj_->Position();
  hasMoved_ = true;
  TakeStep();
}

void Bullet::TakeStep() {
  Vec3 next = obj_->Position() + motion_->GetStepVector();
  if (corrector_) next = corrector_->Restrict(next);
  // A step that comes out infinite or not a number is skipped, and the bullet keeps its place.
  if (IsFinite(next)) obj_->SetPosition(next);
}

// A bullet that sticks to its target stays there as it hit. Its motion flies on from there without it, since its end
// may end the bullet: a thrown one lands.
void Bullet::LetMotionRunOut() {
  // The local pose is what holds the bullet to its target while that moves. It is put back at the
  // end, after the motion has worked on the object's world position.
  const Vec3 position = obj_->LocalPosition();
  const Quat rotation = obj_->LocalRotation();
  // Empty in the first step after the hit, when the flight goes on from where the bullet sticks.
  if (flownOnTo_) obj_->SetPosition(*flownOnTo_);
  statusMotionEnd = !motion_->Move();
  if (!statusMotionEnd) TakeStep();
  flownOnTo_ = obj_->Position();
  obj_->SetLocalPosition(position);
  obj_->SetLocalRotation(rotation);
}

Vec3 Bullet::GetStepVector() const { return motion_ ? motion_->GetStepVector() : Vec3(); }

void Bullet::OnHit(int hitIndex, int hitMax) {
  // Set before the agent hears of the hit, as that call may already end the bullet.
  if (hitIndex == hitMax) statusHitComplete = true;
  if (logic_) logic_->OnHit(this);
}

// --- the end

void Bullet::OnDestried() {
  if (logic_) logic_->OnComplete();
  Destroy();
}

void Bullet::Destroy() {
  if (!Alive()) return;
  // Lets an update that is still running skip its completion listener.
  isActive_ = false;
  if (obj_) engine::Destroy(obj_);
  EndHandles();  // by which its pool knows to drop it
  if (emit_) emit_->Remove(*this);
}

// --- in the pool

void Bullet::OnBorrow() {
  // The object has to exist before it is shown, or the bullet would be active without one.
  OnFullFill();
  Show(true);
}

void Bullet::OnFullFill() {
  if (obj_) return;
  // Goes through `SetSourceObject` so that the new object gets its half turn too.
  SetSourceObject(AssetsManager::LoadAndInstantiate(objectPath_, AssetsManager::AssetsType::Mob));
  if (obj_) obj_->SetActive(false);
}

void Bullet::Show(bool active) {
  isActive_ = active;
  if (obj_) obj_->SetActive(active);
}

}  // namespace Tolvane
