// One buff on one unit: its layers, life, ticks, interrupts, script and visual effects. The kinds derive from it.
#pragma once

#include <memory>
#include <string>

#include "battle/buffs/BuffProperty.h"
#include "battle/fx/EffectMaster.h"
#include "battle/skills/EventValueParam.h"
#include "core/PausePool.h"

namespace Tolvane {

class BuffEffectTPL;
class Entity;
class GEffectLine;
class NameSpace;
class Skill;
struct BaseEvent;
struct BuffSourcePropDTO;

// The moments at which a buff runs a function of its script. Events have functions of their own.
enum class BuffPoint { Add, AddLayer, Tick, SubLayer, Interrupt, End };

// A buff finishes in one of three ways: its time runs out (`OnEnd`), it is interrupted (`OnInterupt`), or it is removed
// silently (`OnDestory`). The first two end in the third, and only the first call of any of them counts. The buff then
// leaves its unit's lists, which own it, so whoever calls into a buff holds a shared pointer meanwhile.
//
// Life and ticks are frame numbers of `GameApp`, which stands still during pauses.
class BuffEntity : public EffectMaster, public IPausedComponent, public std::enable_shared_from_this<BuffEntity> {
 public:
  using Snapshot = std::shared_ptr<const BuffSourcePropDTO>;

  BuffEntity();
  ~BuffEntity() override;

  // For `BuffUtil`
  void OnInitialize(std::shared_ptr<const BuffProperty> property, Entity& unit, int layer, Ref<Entity> source);
  void Start();
  virtual void Update();
  virtual void OnEvent(const BaseEvent& evt);
  // Another application of its own id. Returns the buff that carries it, or null if the stacking rule is unknown.
  virtual std::shared_ptr<BuffEntity> OverLying(int layerCount, const Snapshot& rootSourceVO);
  // An application of another id of its family. Returns the buff that remains.
  std::shared_ptr<BuffEntity> Replace(const BuffProperty& incoming, int layerCount, Ref<Entity> source,
                                      const Snapshot& buffSourceVO);
  virtual void OnOutliveUnit() {}           // its unit has died, and it stays
  void PlayEffect(const std::string& url);  // on the unit, for as long as the buff lasts

  // Attached buffs lose the same layers. Losing the last one interrupts the buff, or destroys it silently.
  void SubLayer(int count);
  void SubLayerNoInterup(int count);
  int layerCount() const { return layerCount_; }
  float Layers() const { return static_cast<float>(layerCount_); }  // as a factor

  float lifeTimeMax() const { return isRunning_ ? property->maxDuration : 0; }  // seconds; 0 if it does not age
  int StartLifeFrame() const { return startLifeFrame_; }
  int TargetLifeFrame() const { return targetLifeFrame_; }
  void OnInterupt();
  void OnEnd();
  void OnDestory();

  void Pause() override { isPaused_ = true; }
  void Resume() override { isPaused_ = false; }
  void PauseTick() { tickPause_ = true; }  // for good: a buff that ticks then also stops ageing

  void ReplaceShader(const SceneObject& model, const std::string& shader);  // on its parts, until the buff is destroyed
  int64_t ID() const { return property->ID; }
  std::string ToString() const;

  std::shared_ptr<const BuffProperty> property;
  Ref<Entity> entity;       // the unit that carries it
  Ref<Entity> source;       // its caster, who may be gone
  Ref<Entity> eventTarget;  // the unit of the last event that its script was offered
  Snapshot rootSourceVO;    // the caster's numbers at the time of casting; may be null

  EventValueParam valueParam;         // handed to the skills that it releases
  std::unique_ptr<NameSpace> fileds;  // the variables of its script; null without one
  Ref<GEffectLine> effectLine;        // a line that points at this buff and breaks with it
  int layerCountMax = 0;              // 0 is no cap
  bool isNewBuff = false;             // started, but not yet in the unit's lists
  bool isDestroy = false;

 protected:
  // Hooks for the kinds. An override of the first two runs the base version.
  virtual void OnStart();
  virtual void OnTrigger();                                 // a tick
  virtual void AfterInit(int /*before*/, int /*after*/) {}  // the layers change; from 0 at the start
  virtual void ResetAndOverlay() {}                         // stacking has renewed the life
  virtual void _OnInterupt() {}
  virtual void GiveBack() {}  // undoes what the kind did to the unit; runs once, however the buff finishes

  static constexpr float kRateUnit = 10000;

  // The kind's arguments by number. A missing one reads 0.
  int64_t LongArgument(int number) const;
  int IntArgument(int number) const { return static_cast<int>(LongArgument(number)); }
  float FloatArgument(int number) const { return static_cast<float>(LongArgument(number)); }
  float RateArgument(int number) const;     // written in ten-thousandths
  float LeveledArgument(int number) const;  // plus the next argument for each level of the buff

  void SignalTick();                   // effect, event and script point
  void TriggerSkill(int64_t skillID);  // 0 is none
  void Trace(const char* tag) const;

 private:
  void SetLayerCount(int layers);
  int Capped(int layers) const;
  void Renew(int layers);
  bool TakeLayers(int count, void (BuffEntity::*takeFromAttached)(int));
  template <class Visit>
  void ForEachAttached(Visit visit);

  bool checkHPChange();                      // true if a threshold was crossed
  bool CheckInterupt(const BaseEvent& evt);  // counts the event; true if a rule fires
  void Destroy();
  void RestoreShaders();

  void SendBuffEvent(int type);
  void NotifyBehaviorTree();
  void RunScript(BuffPoint point);
  std::shared_ptr<Skill> ReleaseSkill(int64_t skillID);

  const BuffEffectTPL* script_ = nullptr;
  int layerCount_ = 0;
  bool isRunning_ = false;    // the base `OnStart` has run
  bool isFinishing_ = false;  // from the first moment of its end, interrupt or removal
  bool isLosingLayers_ = false;
  bool isPaused_ = false;
  bool tickPause_ = false;
  mutable bool hasReportedArguments_ = false;

  int startLifeFrame_ = 0;      // of the start, or of the last stacking
  int targetLifeFrame_ = 0;     // it ends after this frame
  int targetTriggerFrame_ = 0;  // it ticks after this frame

  int hitCount_ = 0, attackCount_ = 0, damageCount_ = 0, heroCommonAtkCount_ = 0;
  float entityBlood_ = 0, entityBloodLastFrame_ = 0;

  struct ShaderUse {
    Ref<SceneObject> object;
    std::string shader;
  };
  std::vector<ShaderUse> shaderUses_;
};

}  // namespace Tolvane
