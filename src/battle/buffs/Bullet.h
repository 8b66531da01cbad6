// A projectile on its way through the battle.
#pragma once

#include <memory>
#include <string>

#include "core/IResource.h"

namespace Tolvane {

struct BulletTPL;

class Bullet : public engine::Object, public IResource {
 public:
  Bullet(std::shared_ptr<const BulletTPL> tpl, Ref<SceneObject> obj, std::string objectPath);

  const std::shared_ptr<const BulletTPL>& GetTPL() const { return tpl_; }
  Ref<SceneObject> GetSourceObj() const { return obj_; }
  bool isActive() const { return isActive_; }

  void OnBorrow() override { Show(true); }
  void OnReturn() override { Show(false); }
  void OnFullFill() override;  // the object that it may lack until then

 private:
  void Show(bool active);

  std::shared_ptr<const BulletTPL> tpl_;
  Ref<SceneObject> obj_;
  std::string objectPath_;
  bool isActive_ = false;
};

}  // namespace Tolvane
