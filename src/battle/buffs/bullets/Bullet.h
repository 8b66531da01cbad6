// The moving body of a skill agent.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "battle/buffs/bullets/BulletSysProperties.h"
#include "battle/fx/BridgeCorrector.h"
#include "battle/pools/IResource.h"

namespace Tolvane {

class Bullet;
struct BulletTPL;
class CompleteListener;
class Emit;
class HitListener;
class Motion;

// The agent behind a bullet, as the bullet sees it.
class IBulletLogicDelegate {
 public:
  virtual Ref<SceneObject> Shooter() const = 0;       // bullets start with this object's pose
  virtual bool BulletsOutliveTarget() const = 0;      // otherwise a bullet completes when its target is lost
  virtual void OnHit(const Ref<Bullet>& bullet) = 0;  // once for each contact
  virtual void OnComplete() = 0;                      // a bullet is about to be destroyed

 protected:
  ~IBulletLogicDelegate() = default;
};

// In each step a motion moves the bullet's object, a hit listener reports its contacts and a completion listener
// decides whether it is over. A bullet is fired once: it does not go back to its pool.
class Bullet : public engine::Object,
               public IResource,
               public ICorrectable,
               public std::enable_shared_from_this<Bullet> {
 public:
  Bullet(std::shared_ptr<const BulletTPL> tpl, Ref<SceneObject> obj, std::string objectPath);
  ~Bullet() override;  // takes its object along

  // Assembly, by BulletPartFactory.
  void SetMotion(std::unique_ptr<Motion> motion);
  void SetHitListener(std::unique_ptr<HitListener> listener);
  void SetCompleteListener(std::unique_ptr<CompleteListener> listener);
  void SetCorrector(Ref<ICorrector> corrector) override { corrector_ = corrector; }  // of its position

  // Firing, by an emitter.
  void SetEmit(Ref<Emit> emit) { emit_ = emit; }
  void SetSysProp(const BulletSysProperties& prop);
  void SetLogicDelegate(Ref<IBulletLogicDelegate> logic);  // also moves the bullet to the shooter
  void SetTargetVector(Ref<SceneObject> target);

  void Update();
  void OnHit(int hitIndex, int hitMax);
  void OnComplete() { isComplete_ = true; }  // it stops moving and hitting
  void OnDestried();                         // notifies the agent, then destroys the bullet
  void Destroy();                            // without notifying anybody; its handles test false from now on

  const std::shared_ptr<const BulletTPL>& GetTPL() const { return tpl_; }
  Ref<SceneObject> GetSourceObj() const { return obj_; }
  Ref<SceneObject> GetTarget() const { return target_; }
  Ref<Emit> GetEmit() const { return emit_; }
  Ref<IBulletLogicDelegate> GetLogic() const { return logic_; }
  Motion* GetMotion() const { return motion_.get(); }
  const HitListener* GetHitListener() const { return hitListener_.get(); }
  Vec3 GetPosition() const { return obj_ ? obj_->Position() : Vec3(); }
  Vec3 GetLastPosition() const { return hasMoved_ ? lastPosition_ : GetPosition(); }  // before the latest step
  Vec3 GetStepVector() const;                                                         // of its motion
  bool isActive() const { return isActive_; }
  bool IsDestroied() const { return isComplete_; }

  static void Reverse(SceneObject& obj);  // bullet models face backwards: turns one about its up axis

  void OnBorrow() override;
  void OnReturn() override { Show(false); }
  void OnFullFill() override;  // makes its object again if that went with a scene

  bool statusMotionEnd = false;    // the motion did not move in the latest step
  bool statusTargetLost = false;   // stays set when a new target is given
  bool statusHitComplete = false;  // the last allowed hit has happened
  bool statusLifeEnd = false;      // the agent's time is up
  std::string groupID;             // an agent answers one hit of each non-empty group

 private:
  void SetSourceObject(Ref<SceneObject> obj);
  void Show(bool active);
  void UpdateMove();
  void TakeStep();
  void LetMotionRunOut();

  std::shared_ptr<const BulletTPL> tpl_;
  std::string objectPath_;
  Ref<SceneObject> obj_, target_;
  Ref<Emit> emit_;
  Ref<IBulletLogicDelegate> logic_;
  Ref<ICorrector> corrector_;
  std::unique_ptr<Motion> motion_;
  std::unique_ptr<HitListener> hitListener_;
  std::unique_ptr<CompleteListener> completeListener_;
  Vec3 lastPosition_{};
  std::optional<Vec3> flownOnTo_;  // by its motion, while the bullet itself sticks to its target
  bool hasMoved_ = false;
  bool isActive_ = false;
  bool isComplete_ = false;
  bool hasTurnedAtEnd_ = false;
};

}  // namespace Tolvane
