// Puts bullets together from their templates.
#pragma once

#include "battle/buffs/bullets/Bullet.h"

namespace Tolvane {

struct BulletPartFactory {
  // Without a template the bullet has neither motion nor listeners. `path` names the template of its object.
  static std::shared_ptr<Bullet> CreateBullet(std::shared_ptr<const BulletTPL> tpl, Ref<SceneObject> obj,
                                              const std::string& path);
};

}  // namespace Tolvane
