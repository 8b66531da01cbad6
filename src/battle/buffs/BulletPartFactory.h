// Puts bullets together from their templates.
#pragma once

#include "battle/buffs/Bullet.h"

namespace Tolvane {

struct BulletPartFactory {
  static std::shared_ptr<Bullet> CreateBullet(std::shared_ptr<const BulletTPL> tpl, Ref<SceneObject> obj,
                                              const std::string& path) {
    return std::make_shared<Bullet>(std::move(tpl), std::move(obj), path);
  }
};

}  // namespace Tolvane
