// Actions that make the unit cast or move. They never steer it: they reserve its command slot and give it a command.

#include "battle/skills/Skill.h"
#include "battle/skills/SkillTPL.h"
#include "battle/skills/targets/Utils.h"
#include "battle/units/ActionMngr.h"
#include "battle/units/GroundMath.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/ai/UnitTask.h"
#include "battle/units/records/MonsterVO.h"
#include "core/UtilLog.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

// Casts the skill that a tree argument names, and ends as that cast does. After a cast that could not start, the next
// run fails as well, without trying.
class SkillCastingNode : public UnitAction, public ILogParam {
 public:
  void OnExecute() override {
    if (!entity) return UtilLog::LogError("Error: No entity");
    skillId_ = BehaviorUtil::GetBehaviorTreeArg(entity, SkillIDStr);
    Slot()->addListener(AITreeType::releaseSkill, {this, &SkillCastingNode::SkillComplete});
    Trace("Skill casting Node enter ...");
  }

  void OnUpdate() override {
    if (!entity || entity->isDead()) return End(false);
    if (std::exchange(lastFrameComplete_, false)) {
      Trace("skill complete update end {} :: skillid : {}", engine::Text::Of(succeeded_), skillId_);
      return End(succeeded_);
    }
    if (entity->activeSkill) return isSkillCating.Set(*board, true);
    if (!IsCasting()) return Cast();
    Trace("skill casting success or fail ..{} =  :: skillid :{}", engine::Text::Of(succeeded_), skillId_);
    End(succeeded_);
  }

  void ResetOnStop() override {
    lastFrameComplete_ = succeeded_ = false;
    if (Slot()) Slot()->addListener(AITreeType::releaseSkill, {});
  }

  std::string ValueToString() const override {
    const SkillTPL* tpl = SkillTPLManager::GetInstance().GetSkillTPL(skillId_);
    return tpl ? "tpl: " + tpl->property.effectTemplateID : "Error";
  }

  static void Describe(engine::TypeInfo<SkillCastingNode>& type) { FIELDS(SkillIDStr, isSkillCating); }

  std::string SkillIDStr;
  engine::Param<bool> isSkillCating;  // tells the tree's other nodes

 private:
  static constexpr int64_t kSkillThatWaits = 2020210403;  // is tried again in every tick until it starts

  void Cast() {
    const std::shared_ptr<Skill> skill = entity->ReleaseSkill(skillId_);
    if (!entity) return End(false);
    // Passive and weapon skills never report their end, so a slot reserved for one would stay reserved.
    if (skill && skill != entity->activeSkill) return End(true);
    if (skill) Slot()->done(AITreeType::releaseSkill);
    if (skill || skillId_ == kSkillThatWaits) return isSkillCating.Set(*board, true);

    Slot()->finished(AITreeType::releaseSkill, false);
    Trace("skill casting fail .. :: skillid: {}", skillId_);
    End(false);
  }

  void SkillComplete(bool success) {
    succeeded_ = success;
    lastFrameComplete_ = true;
    isSkillCating.Set(*board, false);
    Trace("skill complele nitify.:: skillid: {}", skillId_);
  }

  void End(bool success) {
    isSkillCating.Set(*board, false);
    EndAction(success);
  }

  int64_t skillId_ = 0;
  bool succeeded_ = false;          // what the latest end notice said
  bool lastFrameComplete_ = false;  // that notice has not been answered yet
};

// Gives one move command and then keeps running: the tree decides when to leave it. The hero's summons go to the hero,
// whatever the rule says.
class MoveNode : public UnitAction {
 public:
  enum class MOVE_TYPE { potition = 1, nearPosition, target };

  void OnExecute() override {
    if (!entity) return EndAction(false);
    const Target* goal = SelectGoal();
    if (!goal) return EndAction(false);
    if (!CheckValid()) return Fail("Node config error !!!");

    if (type == MOVE_TYPE::potition) return entity->execAITree(AITreeType::moveToPosition, targetPosition);
    if (CommandKind() == AITreeType::Null) return;
    const Ref<Entity> unit = goal->GetSingleTarget();
    if (!unit) return Fail("Release target is null !!!");
    entity->execAITree(CommandKind(), unit, kBetweenSurfaces, type == MOVE_TYPE::target ? kContactDistance : distance);
    if (type == MOVE_TYPE::target) Note("running...");
  }

  static void Describe(engine::TypeInfo<MoveNode>& type) {
    type.Field("moveType", &MoveNode::type);
    FIELDS(target, showLog, targetPosition, distance);
  }

  MOVE_TYPE type = MOVE_TYPE::target;  // "moveType" in files, where "type" names the task
  TargetRule target;
  Vec3 targetPosition{};  // for `potition`
  float distance = 0;     // for `nearPosition`
  bool showLog = true;

 private:
  static constexpr int kBetweenSurfaces = 4;  // the distance leaves out both units' radii
  static constexpr float kContactDistance = 0.5f;

  const Target* SelectGoal() {
    const bool isSummon = entity->IsMonster() && entity->Master() && entity->Master()->IsHero();
    if (isSummon) return SelectMaster();
    const Target* selected = target.SelectUnits(entity);
    if (!selected) Note("type not match !!!");
    return selected;
  }

  const Target* SelectMaster() {
    const MonsterVO* record = static_cast<const unit::MonsterEntity&>(*entity).monsterVO.get();
    if (!record || !record->isFollowMaster) {
      Note("no master !!!");
      Note("Cannot find realease target !!!!");
      return nullptr;
    }
    master_.entities.assign(1, entity->Master());
    return &master_;
  }

  AITreeType CommandKind() const {
    if (type == MOVE_TYPE::potition) return AITreeType::moveToPosition;
    if (type == MOVE_TYPE::nearPosition) return AITreeType::moveToTargetNear;
    return type == MOVE_TYPE::target ? AITreeType::moveToTarget : AITreeType::Null;
  }

  bool CheckValid() {
    const bool isReserved = Slot()->done(CommandKind());
    if (!isReserved) Note("is valid is false.");
    return isReserved;
  }

  void Note(std::string_view text) const {
    if (showLog) Trace("{}", text);
  }

  void Fail(std::string_view reason) {
    Note(reason);
    EndAction(false);
  }

  Target master_{.type = Target::TYPE_ENTITY};
};

// Keeps a ranged unit walking about its target, with a rest after each walk and each cast. It never ends by itself.
class FreeWalkLongRangeNode : public UnitAction {
 public:
  void OnExecute() override {
    if (!entity) return EndAction(false);
    minRange_ = BehaviorUtil::GetBehaviorTreeArgFloat(entity, RRMin);
    maxRange_ = BehaviorUtil::GetBehaviorTreeArgFloat(entity, RRMax);
    Slot()->addListener(AITreeType::moveToPosition, {this, &FreeWalkLongRangeNode::FreeMoveComplete});
  }

  void OnUpdate() override {
    if (!entity) return;
    // A walk that gave way to another node's command never reports its end.
    if (isMoving_ && !entity->isAITree(AITreeType::moveToPosition)) FreeMoveComplete(false);
    if (isSkillCating.Get(*board)) {
      if (std::exchange(isMoving_, false)) restedFor_ = 0;
    } else if (restedFor_) {
      Rest();
    } else if (!isMoving_) {
      Walk();
    }
  }

  void ResetOnStop() override {
    isMoving_ = false;
    restedFor_.reset();
    if (Slot()) Slot()->addListener(AITreeType::moveToPosition, {});
  }

  static void Describe(engine::TypeInfo<FreeWalkLongRangeNode>& type) {
    FIELDS(RRMin, RRMax, RRAMin, RRAMax, timeMax, isSkillCating);
  }

  std::string RRMin, RRMax;    // the tree arguments that bound its distance from the target
  std::string RRAMin, RRAMax;  // not read
  float timeMax = 2;           // seconds of rest
  engine::Param<bool> isSkillCating;

 private:
  static constexpr float kJitter = 5, kInLineOfFight = 50, kStepAside = 25;  // degrees
  static constexpr float kShortestWalk = 1;

  // All such nodes share it, so that a crowd spreads to both sides.
  struct Swing {
    float degrees = 45;
  };

  void Rest() {
    if (*restedFor_ < timeMax)
      *restedFor_ += engine::Time::Delta();
    else
      restedFor_.reset();
  }

  void Walk() {
    const std::optional<Vec3> destination = CheckMoveToPosition();
    if (!destination) {
      restedFor_ = 0;
      return;
    }
    MoveToTargetPos(*destination);
    isMoving_ = true;
  }

  std::optional<Vec3> CheckMoveToPosition() const {
    const Ref<Entity> target = entity->currentTarget;
    if (!target) return std::nullopt;
    engine::Random& random = engine::Random::Shared();
    const Vec3 from = entity->feetPosition(), center = target->feetPosition();
    const Vec3 away = engine::Normalize(from - center);
    const float range = random.Float(minRange_, maxRange_);
    const float turn = NextTurn(*target, away) + random.Float(-kJitter, kJitter);

    const Vec3 wanted = center + Turned(away, turn) * range;
    const Vec3 reachable = Utils::HitBlockPointRot(from, wanted, center);
    if (reachable == wanted) return wanted;
    const bool isWorthIt = std::min(glm::distance(from, reachable), glm::distance(from, wanted)) >= kShortestWalk;
    return isWorthIt ? std::optional(reachable) : std::nullopt;
  }

  float NextTurn(const Entity& target, Vec3 away) const {
    const Ref<Entity> opponent = target.currentTarget;
    if (opponent && opponent != entity &&
        engine::Angle(away, opponent->feetPosition() - target.feetPosition()) <= kInLineOfFight)
      return kStepAside;
    float& swing = engine::Services::Get<Swing>().degrees;
    return std::exchange(swing, -swing);
  }

  void MoveToTargetPos(Vec3 destination) {
    if (IsCasting()) return UtilLog::LogError("state not match ！！！");
    entity->execAITree(AITreeType::moveToPosition, destination);
    Slot()->done(AITreeType::moveToPosition);
  }

  void FreeMoveComplete(bool) {
    isMoving_ = false;
    if (!restedFor_) restedFor_ = 0;
    if (!entity || !entity->currentTarget || !entity->actionMngr) return;
    entity->actionMngr->setTarget(entity->currentTarget->Owner());
    entity->actionMngr->rotateWhenAct = true;
  }

  float minRange_ = 0, maxRange_ = 0;
  bool isMoving_ = false;
  std::optional<float> restedFor_;  // seconds; empty unless it is resting
};

// Lets the unit stroll about, unless it is casting.
class FreeWalkNode : public InstantAction {
  bool Run() override {
    if (IsCasting()) {
      Trace("Free walk ...");
      return false;
    }
    entity->execAITree(AITreeType::moveToRandom);
    return Slot()->done(AITreeType::moveToRandom);
  }
};

// Cancels the unit's move command.
class InterruptNode : public InstantAction {
  bool Run() override {
    entity->execAITreeBreak(false);
    return true;
  }
};

void RegisterCommandNodes(engine::TypeRegistry& types) {
  using enum MoveNode::MOVE_TYPE;
  types.AddEnum<MoveNode::MOVE_TYPE>("Tolvane.MoveNode.MOVE_TYPE",
                                     {{"potition", potition}, {"nearPosition", nearPosition}, {"target", target}});
  types.Add<SkillCastingNode>();
  types.Add<MoveNode>();
  types.Add<FreeWalkLongRangeNode>();
  types.Add<FreeWalkNode>();
  types.Add<InterruptNode>();
}

}  // namespace Tolvane
