/*
 * Shows a projectile's scene object while it is borrowed and hides it on return. An object that is
 * missing is loaded from its path and stays hidden until shown.
 */
#include "battle/buffs/Bullet.h"

#include "assets/AssetsManager.h"

namespace Tolvane {

Bullet::Bullet(std::shared_ptr<const BulletTPL> tpl, Ref<SceneObject> obj, std::string objectPath)
    : tpl_(std::move(tpl)), obj_(std::move(obj)), objectPath_(std::move(objectPath)) {}

void Bullet::Show(bool active) {
  isActive_ = active;
  if (obj_) obj_->SetActive(active);
}

void Bullet::OnFullFill() {
  if (obj_) return;
  obj_ = AssetsManager::LoadAndInstantiate(objectPath_, AssetsManager::AssetsType::Mob);
  if (obj_) obj_->SetActive(false);
}

}  // namespace Tolvane
