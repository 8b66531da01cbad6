#include "battle/buffs/bullets/Emit.h"

#include "battle/buffs/bullets/BulletFactory.h"
#include "battle/buffs/bullets/BulletTPL.h"

namespace Tolvane {
namespace {

constexpr int kMaxFanSize = 1024;  // a slip in the file must not fill the memory

}  // namespace

void Emit::FireTo(Ref<SceneObject> target, Ref<IBulletLogicDelegate> logic) {
  target_ = target;
  logic_ = logic;
  fire();
}

void Emit::fire() {
  Bullet* bullet = TakeBullet();
  if (!bullet) return;
  bullet->SetSysProp(prop_);
  bullet->SetTargetVector(target_);
}

Bullet* Emit::TakeBullet() {
  const std::shared_ptr<Bullet> bullet = BulletFactory::GetBullet(id_);
  if (!bullet) return nullptr;
  if (!bullet->GetTPL() || !bullet->GetSourceObj()) {
    bullet->Destroy();
    return nullptr;
  }
  bullet->SetEmit(this);
  bullet->SetLogicDelegate(logic_);
  return bullets_.emplace_back(bullet).get();
}

void Emit::Update() {
  const std::shared_ptr<Emit> self = shared_from_this();
  stepping_ = bullets_;
  for (const auto& bullet : stepping_) bullet->Update();
  stepping_.clear();
}

void Emit::Remove(const Bullet& bullet) {
  std::erase_if(bullets_, [&](const auto& each) { return each.get() == &bullet; });
}

void Emit::DestroyAll() {
  for (const auto& bullet : std::exchange(bullets_, {})) bullet->Destroy();
}

void Emit4Object::SetSource(const SceneObject& source) {
  if (tpl_->baseDir) heading_ = engine::LookRotation(source.DirectionToWorld(*tpl_->baseDir));
}

void Emit4Object::fire() {
  for (int i = 0; i < std::min(tpl_->count, kMaxFanSize); ++i) {
    Bullet* bullet = TakeBullet();
    if (!bullet) return;
    bullet->SetTargetVector(target_);
    bullet->groupID = id_ + "_bullet";
    heading_ *= engine::Euler(tpl_->rotateOffset);
    bullet->GetSourceObj()->SetForward(heading_ * Vec3(0, 0, 1));
  }
}

void Emit4TimeObject::UpdateGroups() {
  time_ += engine::Time::Delta();
  if (time_ <= tpl_->groupInterval * static_cast<float>(groupsFired_ + 1)) return;
  ++groupsFired_;
  heading_ *= engine::Euler(tpl_->groupBaseDirRotate);
  fire();
}

}  // namespace Tolvane
