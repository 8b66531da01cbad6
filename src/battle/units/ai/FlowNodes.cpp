// Actions that time, count, branch and reset a tree, and the events that it can wait for.

#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/units/ai/BTNode.h"
#include "battle/units/ai/BehaviourTree.h"
#include "battle/units/ai/UnitTask.h"
#include "core/GuideEvents.h"
#include "core/UtilLog.h"
#include "engine/base/Random.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {
namespace {

BehaviourTree* RootTreeOf(const engine::Task& task) {
  auto* tree = dynamic_cast<BehaviourTree*>(task.owner);
  return tree ? &tree->rootGraph() : nullptr;
}

}  // namespace

// --- time and counts

// Succeeds when it has run for a whole number of seconds drawn between its two values. Interrupted runs add up.
class AccuTimeNode : public UnitAction {
 public:
  std::string OnInit() override {
    UnitAction::OnInit();
    return entity ? "" : "can not find agent.";
  }

  void OnUpdate() override {
    if (!maxTime_) maxTime_ = GetMax();
    if (currentTime_ >= static_cast<float>(*maxTime_)) {
      maxTime_ = GetMax();
      veriable.Set(*board, std::exchange(currentTime_, 0));
      EndAction(true);
    }
    currentTime_ += engine::Time::Delta();
  }

  void ResetOnStop() override {
    maxTime_.reset();
    currentTime_ = 0;
  }

  static void Describe(engine::TypeInfo<AccuTimeNode>& type) { FIELDS(value1, value2, veriable); }

  Operand value1, value2;
  engine::Param<float> veriable;  // receives the time that it took

 private:
  int GetMax() const {
    const float from = ValueOf(value1), to = ValueOf(value2);
    return engine::RoundEven(engine::Random::Shared().Float(from, to));
  }

  std::optional<int> maxTime_;
  float currentTime_ = 0;
};

// Waits once in a monster's life; from then on it succeeds at once.
class TimeNode : public engine::ActionTask {
 public:
  void OnUpdate() override {
    if (!remaining_) remaining_ = engine::Random::Shared().Float(randomMin, randomMax);
    if (*remaining_ > 0)
      *remaining_ -= engine::Time::Delta();
    else
      EndAction(true);
  }
  void ResetOnStop() override { remaining_.reset(); }

  static void Describe(engine::TypeInfo<TimeNode>& type) { FIELDS(randomMin, randomMax); }

  float randomMin = 0, randomMax = 0;  // seconds

 private:
  std::optional<float> remaining_;
};

// Succeeds at every n-th run, where a tree argument gives n.
class AccuCountNode : public UnitAction {
 public:
  void OnExecute() override {
    const bool isDue = ++currentCount_ >= BehaviorUtil::GetBehaviorTreeArg(entity, maxCountStr);
    if (isDue) currentCount_ = 0;
    EndAction(isDue);
  }
  void ResetOnStop() override { currentCount_ = 0; }

  static void Describe(engine::TypeInfo<AccuCountNode>& type) { FIELDS(maxCountStr); }

  std::string maxCountStr;

 private:
  int64_t currentCount_ = 0;
};

// --- branches

class RandomNode : public engine::ActionTask {
 public:
  void OnExecute() override { EndAction(engine::Random::Shared().Unit() > randomValue); }
  static void Describe(engine::TypeInfo<RandomNode>& type) { FIELDS(randomValue); }

  float randomValue = 0;  // the chance that it fails
};

class IsInBattleNode : public engine::ActionTask {
 public:
  void OnExecute() override { EndAction(Mirel::Level::BattleFieldManager::isInBattle() != Notinbattle); }
  static void Describe(engine::TypeInfo<IsInBattleNode>& type) { FIELDS(Notinbattle); }

  bool Notinbattle = false;  // asks for the opposite
};

// --- resets

// Restarts the tree from its root at the end of the tick, or of the open protect section.
class ResetNode : public engine::ActionTask {
 public:
  void OnExecute() override {
    if (BehaviourTree* tree = RootTreeOf(*this)) tree->MarkTreeNeedReset();
  }
};

// Raises a flag that the tree's own conditions heed. It has nothing to do with `enableProtect`.
class ProtectBeginNode : public InstantAction {
 public:
  static void Describe(engine::TypeInfo<ProtectBeginNode>& type) { FIELDS(isProtected); }

  engine::Param<bool> isProtected;

 private:
  bool Run() override {
    isProtected.Set(*board, true);
    return true;
  }
};

// Lowers that flag and resets the tree.
class ProtectEndNode : public InstantAction, public ILogParam {
 public:
  std::string ValueToString() const override { return {}; }
  static void Describe(engine::TypeInfo<ProtectEndNode>& type) { FIELDS(isProtected, shouldReset); }

  engine::Param<bool> isProtected, shouldReset;

 private:
  bool Run() override {
    if (!isProtected.Get(*board)) {
      Trace("不应该走到这里");
      return true;
    }
    isProtected.Set(*board, false);
    shouldReset.Set(*board, false);
    EndAction(true);  // first: the reset would end a running action as failed
    if (BehaviourTree* tree = RootTreeOf(*this)) tree->ResetTree();
    Trace("");
    return true;
  }
};

// --- lessons and tests

// Lets a lesson that waits for a unit's call go on.
class GetNextNode : public engine::ActionTask {
 public:
  void OnExecute() override {
    Framework::Event::EventEngine::FireEvent_UIGuide(Mirel::Guide::Event::CombatUnitCallEvent());
    UtilLog::Log("-----------------GetNextNode ++{}", content);
    EndAction(true);
  }
  static void Describe(engine::TypeInfo<GetNextNode>& type) { FIELDS(content); }

  std::string content;
};

// A placeholder for designers: it succeeds.
class ConsoleNode : public engine::ActionTask {
 public:
  void OnExecute() override { EndAction(true); }
  static void Describe(engine::TypeInfo<ConsoleNode>& type) { FIELDS(content, count); }

  std::string content;
  engine::Param<float> count;
};

// Sends an event to its own tree after a hundred ticks.
class Client : public engine::ActionTask {
 public:
  void OnUpdate() override {
    if (++count_ < kTicks) return;
    count_ = 0;
    if (BehaviourTree* tree = RootTreeOf(*this)) tree->SendEvent(evt.Get(*board));
    EndAction(true);
  }
  void ResetOnStop() override { count_ = 0; }
  static void Describe(engine::TypeInfo<Client>& type) { FIELDS(evt); }

  engine::Param<std::string> evt;

 private:
  static constexpr int kTicks = 100;
  int count_ = 0;
};

// --- events

// True for one check after its event. That is the event of its kind, unless the designer names another.
class BattleEventCondition : public engine::EventCondition {
 public:
  std::string Info() const override { return fmt::format("[{}]", kind_); }

 protected:
  explicit BattleEventCondition(std::string_view kind) : kind_(kind) { eventName = kind; }

 private:
  std::string_view kind_;
};

struct BuffEventNode : BattleEventCondition {
  BuffEventNode() : BattleEventCondition("buff") {}
};
struct DamageEventNode : BattleEventCondition {
  DamageEventNode() : BattleEventCondition("damage") {}
};
struct GlobalDeadEventNode : BattleEventCondition {
  GlobalDeadEventNode() : BattleEventCondition("global_dead") {}
};
struct GlobalSpawnEventNode : BattleEventCondition {
  GlobalSpawnEventNode() : BattleEventCondition("global_spawn") {}
};
struct HealEventNode : BattleEventCondition {
  HealEventNode() : BattleEventCondition("heal") {}
};
struct HitEventNode : BattleEventCondition {
  HitEventNode() : BattleEventCondition("hit") {}
};
struct SkillCastEventNode : BattleEventCondition {
  SkillCastEventNode() : BattleEventCondition("skill_cast") {}
};
struct SkillInterruptEventNode : BattleEventCondition {
  SkillInterruptEventNode() : BattleEventCondition("skill_interrupt") {}
};

void RegisterFlowNodes(engine::TypeRegistry& types) {
  types.Add<AccuTimeNode>();
  types.Add<TimeNode>();
  types.Add<AccuCountNode>();
  types.Add<RandomNode>();
  types.Add<IsInBattleNode>();
  types.Add<ResetNode>();
  types.Add<ProtectBeginNode>();
  types.Add<ProtectEndNode>();
  types.Add<GetNextNode>();
  types.Add<ConsoleNode>();
  types.Add<Client>();
  types.Add<BuffEventNode>();
  types.Add<DamageEventNode>();
  types.Add<GlobalDeadEventNode>();
  types.Add<GlobalSpawnEventNode>();
  types.Add<HealEventNode>();
  types.Add<HitEventNode>();
  types.Add<SkillCastEventNode>();
  types.Add<SkillInterruptEventNode>();
}

}  // namespace Tolvane
