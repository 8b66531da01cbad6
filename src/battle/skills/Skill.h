// One running cast of a skill by one unit.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "battle/fx/EffectMaster.h"
#include "battle/skills/EventValueParam.h"
#include "battle/skills/InvokeTimeLine.h"
#include "battle/skills/SkillProperty.h"
#include "battle/skills/SkillSystemProperty.h"
#include "battle/skills/targets/Target.h"
#include "core/IPausedComponent.h"

namespace Tolvane {

class BaseRenderer;
class SkillTPL;
class SkillTurnLightAnimGroup;
struct BuffSourcePropDTO;

class ISkillEndCallBack {
 public:
  virtual void CallBack(Ref<Entity> entity) = 0;  // the cast of that unit reached its end point

 protected:
  ~ISkillEndCallBack() = default;
};

// Decision → wait until in range → start → charge → release → channel → end; an interrupt can come at any time. Each
// point runs its function of the skill's script.
//
// SkillTPL::CreateSkillInstance makes casts, and the caster's lists own them. A cast that ends leaves those lists at
// once, but keeps itself alive until its own code has returned. On an ended cast every operation does nothing.
class Skill : public EffectMaster, public IPausedComponent, public std::enable_shared_from_this<Skill> {
 public:
  static constexpr std::string_view EVENT_INTERUTPT_NAME = "skill_interrupt";
  // Between what the distance to the target is measured.
  static constexpr int DISTANCE_CHECK_NULL = 1, DISTANCE_CHECK_POINT_TO_FACE = 2;
  static constexpr int DISTANCE_CHECK_POINT_TO_POINT = 3, DISTANCE_CHECK_FACE_TO_FACE = 4;
  static constexpr int STAGE_ENDED = -1, STAGE_MOVE = 0, STAGE_CHARGE = 1, STAGE_CHANNEL = 2;
  static constexpr int CHANNEL_END_TIME_FRAME = 15;  // the closing animation starts so long before the channel ends

  Skill(Ref<Entity> unit, std::shared_ptr<SkillTPL> tpl);
  ~Skill() override;
  // Makes the decision and takes the first step.
  void Initialize(Ref<Entity> eventEntity, const EventValueParam* eventValues, Ref<ISkillEndCallBack> callback,
                  std::shared_ptr<const BuffSourcePropDTO> buffSource);

  void Update();  // once in each step of the caster
  void Pause() override { isPaused_ = true; }
  void Resume() override { isPaused_ = false; }

  void OnStartPoint();
  void OnReleasePoint();
  // Timelines pass the function that is due. A cast driven by animation takes its next one instead.
  void OnEffectPoint(const SkillFuncPhase* function = nullptr);
  void OnPerformancePoint(const SkillFuncPhase* function = nullptr);
  void OnPerformancePoint2(const SkillFuncPhase* function);
  void PlayAnimation(const std::string& name);  // on the caster
  void OnEndPoint();                            // only in the channel
  void OnInteruptPoint(std::string_view action = {});
  void TriggerInterupt();  // carries out the interrupt that `shouldInterupt` defers
  void DestroyControl();   // ends the cast without running its script
  static void RemoveSkills(Entity& en);

  bool isDestroy() const { return stage == STAGE_ENDED; }
  bool HoldsCaster() const;  // its caster stands free again only when it ends
  SkillTurnLightAnimGroup* AnimGroup() const { return animGroup_.get(); }  // null except for common attacks
  void LightOffAnim();
  std::string ToString() const;

  const std::shared_ptr<SkillTPL> skillTemplate;
  const SkillProperty& property;
  const Ref<Entity> entity;  // the caster
  int stage = STAGE_MOVE;
  bool isStarted = false;
  bool shouldInterupt = false;  // the target of the hero's common attack has died

  Target releaseTarget;             // what the cast is aimed at
  Target effectTarget;              // what the running tags act on
  Target eventTarget;               // the unit of the event that caused the cast
  Ref<Entity> currentEffectTarget;  // the unit or point that an "EffectList" is at
  Vec3 currentEffectTargetPoint{0};

  NameSpace fileds;
  SkillSystemProperty systemProperty{*this};
  InvokeTimeLine timeLine{*this};
  int skipFrameCount = 0;  // what timeline jumps have taken off the channel

  EventValueParam valueParam;                             // of the event that caused the cast
  int triggeredBuffLayer = 0;                             // of the buff that caused it
  std::shared_ptr<const BuffSourcePropDTO> buffSourceVO;  // the attacker of its packs as it once was; may be null

  bool hasAnimation = false;  // its script has played an action
  EntityList caught;          // whom its script has had carried
  std::string weaponEffectPoolName;
  bool isTimeCDStart = false;  // attackCD counts the seconds of a common attack
  float attackCD = 0;

 private:
  bool CanAct() const { return !isDestroy() && entity.GetHandle().Reachable(); }
  void OnDecisionPoint();
  Target DoSelectReleaseTarget() const;
  void CheckReadyToStartPoint();
  bool HasCasterTurnedAway() const;
  bool CanStart() const;
  float CastDistance() const;
  bool ConvertReleaseTarget(int targetType, std::string_view traceTag, std::string_view warning);
  void ShowLoadingBar() const;
  void BeginCharge();
  void UpdateCharge();
  void StartTimelines();
  void UpdateChannel();
  bool HasLostAnimation() const;
  void BreakOff();
  void CheckInterupt(int interuptTargets, int interuptSelf);
  bool IsCasterHindered(int interuptSelf) const;
  void ChargeRestOfAttack();
  void Abandon();
  void LetGo() const;
  bool PosesCaster() const;
  void ReleaseCaster();

  void RunFunction(SkillPoint point);
  void RunGrouped(const SkillFuncPhase* function);
  void MeasureTargetDistance();
  void FaceToTarget(bool flag, bool fast);
  bool CanPose() const;
  void TakeStance(const std::string& animation) const;
  void SendSkillEvent(int type) const;
  void ReportToBehaviorTree(bool success) const;
  void RemoveWarnings() const;
  void RemoveLoadingBar() const;
  bool IsHeroCommonAttack() const;
  bool IsRedAlert() const { return property.chargeBlink && property.chargeTime > 0; }

  Ref<ISkillEndCallBack> callback_;
  bool isPaused_ = false;
  bool isEnding_ = false, isInterrupting_ = false;  // the point's own script or events may ask for it again
  bool isChannelEndInvoked_ = false;
  // The frame at which the stage is over, and the frame of its previous update.
  int targetChargeTimeFrame_ = 0, curChargeTimeFrame_ = 0;
  int targetChannelTimeFrame_ = 0, curChannelTimeFrame_ = 0;
  std::string animation_;  // the last one that it has started on its caster
  std::unique_ptr<SkillTurnLightAnimGroup> animGroup_;
  std::vector<Ref<BaseRenderer>> warningList_;
};

}  // namespace Tolvane
