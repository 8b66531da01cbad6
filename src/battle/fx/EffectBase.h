// The component at the root of every battle effect.
#pragma once

#include <string>
#include <vector>

#include "battle/pools/IResource.h"
#include "battle/pools/SharedObjectPool.h"

namespace Tolvane {

class CharacterBase;
class EffectsBander;

// An effect sits at a bind point of a unit or at a place in the world, runs at its unit's animation speed, and ends
// with the first of its masters that removes it. EffectCreater makes them.
class EffectBase : public engine::Component, public IResource, public ISharedObject {
 public:
  // Attaches the effect to the binder's bind point, or only places it there, and turns it towards `faceTo` if given.
  virtual void Bind(Ref<EffectsBander> bander, Ref<CharacterBase> source, Ref<SceneObject> faceTo = {});
  void SetAlwaysLookAt(Vec3 towards);
  void resetTransform();
  virtual void Sucide();  // destroys the effect and its sub-effects, once

  void AppendMaster(Ref<ISharedObjectMaster> master) override;
  void DeleteSelf() override { Sucide(); }
  Ref<ISharedObjectMaster> GetMaster(int64_t id) const override;
  std::vector<Ref<ISharedObjectMaster>> GetMasters() const override { return masters_; }

  void OnBorrow() override;
  void OnReturn() override;

  void Update() override;
  static void Describe(engine::TypeInfo<EffectBase>& type);

  int bindPoint = -1;       // one of EffectsBander's ids
  bool bind = true;         // follows the bind point; otherwise it stays where that point was
  bool isMulScale = false;  // keeps its size under a scaled bind point
  Vec3 offset{};            // from the bind point
  Vec3 baseRotate{};        // local Euler angles at the bind point
  std::vector<Ref<EffectBase>> subEffects;

  std::string url;  // the template that it was made from
  Ref<EffectsBander> father;
  bool isSuciding = false;

  bool isAlwaysFaceTo = false;  // faces along `direction` in every step, or towards `targetPos` while that is zero
  Vec3 direction{};
  Vec3 targetPos{10000, 0, 10000};

 protected:
  void RelayAnimationEvents();

 private:
  void AttachTo(const Ref<SceneObject>& node, Vec3 pointOffset);
  void PlaceAt(const Ref<SceneObject>& node, Vec3 pointOffset);
  void MoveUnder(const Ref<SceneObject>& node);
  void MoveIntoEffectLayer(const Ref<SceneObject>& layer);
  void PauseByItself();
  void FollowUnitSpeed();

  std::vector<Ref<ISharedObjectMaster>> masters_;
  bool isBinding_ = false;
};

}  // namespace Tolvane
