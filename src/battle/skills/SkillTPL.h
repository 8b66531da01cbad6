// Skill templates: what all casts of a skill share, and the cool-downs of the units that cast it.
#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "battle/skills/SkillProperty.h"

namespace Tolvane {

class Entity;
class ISkillEndCallBack;
class Skill;
class SkillEffectTPL;
struct BuffSourcePropDTO;
struct EventValueParam;

// Made with std::make_shared: its casts share it, since they may outlive the battle's data.
class SkillTPL : public std::enable_shared_from_this<SkillTPL> {
 public:
  explicit SkillTPL(SkillProperty property);  // builds the script
  ~SkillTPL();

  // Starts a cast, or returns null when the unit may not cast this skill now. The cast has made its decision and taken
  // its first step by then, so it may have ended already; if not, it waits in the unit's `skillCache`.
  std::shared_ptr<Skill> CreateSkillInstance(Ref<Entity> unit, Ref<Entity> eventEntity = {},
                                             const EventValueParam* valueParam = nullptr,
                                             Ref<ISkillEndCallBack> callback = {},
                                             std::shared_ptr<const BuffSourcePropDTO> buffSourceVO = {});

  bool CheckSkillReleaseValid(Ref<Entity> entity) const;  // control states and cool-down
  static bool CheckStateValid(const Entity& entity);      // neither stunned, silenced nor imprisoned
  bool CheckCDValid(Ref<Entity> entity) const { return GetCDTime(entity) <= 0; }
  float GetCDTime(Ref<Entity> entity) const;  // seconds left
  void SetCDTime(Ref<Entity> entity, float time);

  const SkillEffectTPL& effectTPL() const { return *effectTPL_; }

  int64_t ID;  // the property's
  SkillProperty property;

 private:
  friend class SkillTPLManager;
  struct CoolDown {
    Ref<Entity> entity;
    float remaining;
  };
  void CountDown(float seconds);

  std::unique_ptr<SkillEffectTPL> effectTPL_;
  std::vector<CoolDown> coolDowns_;  // only running ones
};

// Holds the templates of the current battle and counts their cool-downs, before the units take their step.
class SkillTPLManager : public engine::Component {
 public:
  static SkillTPLManager& GetInstance();

  void AddSkillTPL(std::shared_ptr<SkillTPL> tpl);  // the first template of an id stays
  SkillTPL* GetSkillTPL(int64_t ID) const;          // null when there is none
  void ClearCoolDowns();                            // of all units, when a run of the battle begins
  void Clear();                                     // with the battle's data

  void Update() override;
  static void Describe(engine::TypeInfo<SkillTPLManager>& type);

 private:
  friend class SkillTPL;
  void WatchCoolDowns(std::shared_ptr<SkillTPL> tpl);

  std::unordered_map<int64_t, std::shared_ptr<SkillTPL>> collection_;
  std::vector<std::shared_ptr<SkillTPL>> cooling_;  // the templates with running cool-downs
};

}  // namespace Tolvane
