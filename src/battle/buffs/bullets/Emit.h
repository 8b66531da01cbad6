// Emitters borrow bullets from their pool, fire them and step them.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "battle/buffs/bullets/Bullet.h"
#include "battle/pools/GroupObjectPool.h"

namespace Tolvane {

struct EmitTPL;

// Fires one bullet. An emitter belongs to one agent and takes its bullets along when it goes.
//
//   emit = BulletFactory::GetEmit(poolId);
//   emit->Init(properties);
//   emit->SetSource(shooter);
//   emit->FireTo(target, agent);
class Emit : public engine::Object, public std::enable_shared_from_this<Emit> {
 public:
  using Bullets = std::vector<std::shared_ptr<Bullet>>;

  explicit Emit(std::string id) : id_(std::move(id)) {}
  ~Emit() override { DestroyAll(); }

  void Init(const BulletSysProperties& prop) { prop_ = prop; }
  virtual void SetSource(const SceneObject& source) {}
  void FireTo(Ref<SceneObject> target, Ref<IBulletLogicDelegate> logic);  // fires nothing without pool or model
  void Update();  // steps each bullet once; any of them may destroy the others or drop the emitter

  const Bullets& GetBullets() const { return bullets_; }  // in firing order
  Ref<Bullet> GetSingleBullet() const { return bullets_.empty() ? nullptr : bullets_.front().get(); }
  virtual std::optional<float> NextControlRate() { return std::nullopt; }  // overrides the bulge of a curve

  void Remove(const Bullet& bullet);
  void DestroyAll();
  std::string ToString() const { return "Emit: " + id_; }

 protected:
  virtual void fire();
  Bullet* TakeBullet();  // from the pool into the list; null if there is none

  std::string id_;  // of the pool: the motion id, a hyphen, the model's path
  BulletSysProperties prop_;
  Ref<SceneObject> target_;
  Ref<IBulletLogicDelegate> logic_;

 private:
  Bullets bullets_;
  Bullets stepping_;  // the bullets of the present Update; kept for its capacity
};

// Type "group": hands the curves of its bullet the rates of a shuffled list, one after the other.
class Emit4Group : public Emit {
 public:
  Emit4Group(std::string id, std::vector<float> rates) : Emit(std::move(id)), pool_(rates) {}
  std::optional<float> NextControlRate() override { return pool_.GetOne(); }

 private:
  GroupObjectPool pool_;
};

// Type "3D": fires a fan of bullets that count as one hit group. They get none of the agent's system values.
class Emit4Object : public Emit {
 public:
  Emit4Object(std::string id, std::shared_ptr<const EmitTPL> tpl) : Emit(std::move(id)), tpl_(std::move(tpl)) {}
  void SetSource(const SceneObject& source) override;

 protected:
  void fire() override;

  std::shared_ptr<const EmitTPL> tpl_;
  Quat heading_{1, 0, 0, 0};  // turned further for each bullet
};

// Type "3D_TIME": fires further fans at intervals, for a caller that drives UpdateGroups. Agents do not.
class Emit4TimeObject : public Emit4Object {
 public:
  using Emit4Object::Emit4Object;
  void UpdateGroups();

 private:
  int groupsFired_ = 0;
  float time_ = 0;
};

}  // namespace Tolvane
