#include "battle/buffs/bullets/BulletPartFactory.h"

#include "battle/buffs/bullets/BulletTPL.h"
#include "battle/buffs/bullets/CompleteListener.h"
#include "battle/buffs/bullets/HitListener.h"
#include "battle/buffs/bullets/Motion.h"

namespace Tolvane {

std::shared_ptr<Bullet> BulletPartFactory::CreateBullet(std::shared_ptr<const BulletTPL> tpl, Ref<SceneObject> obj,
                                                        const std::string& path) {
  auto bullet = std::make_shared<Bullet>(tpl, obj, path);
  if (!tpl) return bullet;
  if (tpl->motion) bullet->SetMotion(tpl->motion->Create(*bullet));
  if (tpl->hitTPL) bullet->SetHitListener(std::make_unique<HitListener>(*tpl->hitTPL, *bullet));
  if (tpl->completeTPL) bullet->SetCompleteListener(std::make_unique<CompleteListener>(*tpl->completeTPL, *bullet));
  return bullet;
}

}  // namespace Tolvane
