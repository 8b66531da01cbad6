// The tags of buff scripts.
#include "assets/AssetsManager.h"
#include "battle/buffs/script/BuffEffectTPL.h"
#include "battle/buffs/script/BuffPhase.h"
#include "battle/fx/EffectCreater.h"
#include "battle/skills/UnitAccess.h"
#include "battle/skills/packs/NumericParam.h"
#include "battle/skills/script/PhaseUtil.h"
#include "battle/skills/script/ScriptAssets.h"
#include "battle/skills/script/TagParser.h"
#include "battle/skills/targets/Utils.h"
#include "battle/units/AgentEntity.h"
#include "battle/units/EntityPool.h"
#include "core/UtilLog.h"
#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorController.h"

namespace Tolvane {

Entity* BuffPhase::UnitOf(const BuffEntity& buff, int targetType) {
  switch (targetType) {
    case TARGET_TYPE_SOURCE:
      return Reach(buff.source);
    case TARGET_TYPE_TARGET:
      return Reach(buff.entity);
    case TARGET_TYPE_EVENT_TARGET:
      return Reach(buff.eventTarget);
  }
  return nullptr;
}

namespace {

// --- Effects

class BuffAddEffectPhase : public BuffPhase {
  static constexpr int MODE_ENTITY = 1, MODE_POINT = 2;
  static constexpr int CENTER_TYPE_RELEASER = 1, CENTER_TYPE_RELEASE_CENTER = 2, CENTER_TYPE_EFFECT_CENTER = 3;
  enum EffectDirection {
    kCasterFacing = 1,
    kCarrierFacing,
    kEventTargetFacing,
    kFromCaster,
    kToEventTarget,
    kAlongTheBlow,  // a bullet's flight, or else from the event's unit
  };

  void OnInit(const ScriptNode& node) override {
    BuffPhase::OnInit(node);
    ScriptAssets::WarmUpEffect(effectName_);
  }

  void Apply(BuffEntity& buff, ScriptRun& run) const override {
    const int64_t effectID = effectName_.GetLong(run);
    const std::string* path = ScriptAssets::EffectPath(effectID);
    if (!path) return UtilLog::LogError("EffectName Not Found :{}", effectID);
    const int mode = addMode_.GetInt(run);
    if (mode == MODE_ENTITY) AddToUnit(*path, buff, run);
    if (mode == MODE_POINT) AddAtPoint(*path, buff, run);
  }

  void AddToUnit(const std::string& path, BuffEntity& buff, ScriptRun& run) const {
    const int targetType = targetType_.GetInt(run);
    Entity* unit = UnitOf(buff, targetType);
    if (unit && targetType == TARGET_TYPE_EVENT_TARGET) unit = Principal(*unit);
    // A buff still hears the event that has interrupted it, but can no longer own anything.
    const bool endsWithBuff = unLinkToCaller_.GetInt(run) != 1;
    if (!unit || (endsWithBuff && buff.isDestroy)) return;

    const Ref<EffectBase> effect =
        EffectCreater::CreateAtTargetEntity(path, unit, {unit->effectMaster.get(), endsWithBuff ? &buff : nullptr});
    if (!effect || isLookAtTarget_.GetInt(run) != 1) return;
    const Vec3 facing = Facing(buff, effectDirection_.GetInt(run));
    effect->SetAlwaysLookAt(Utils::RotateVectorByY(facing, static_cast<float>(effectAngle_.GetInt(run))));
  }

  void AddAtPoint(const std::string& path, BuffEntity& buff, ScriptRun& run) const {
    const int centerType = centerType_.GetInt(run);
    const bool atEvent = centerType == CENTER_TYPE_RELEASE_CENTER || centerType == CENTER_TYPE_EFFECT_CENTER;
    if (!atEvent && centerType != CENTER_TYPE_RELEASER) return;
    Entity* center = Reach(atEvent ? buff.eventTarget : buff.source);
    if (!center) return;
    const Vec3 direction = PhaseUtil::GetDirectionByType(direction_.GetInt(run), center, atEvent ? center : nullptr);
    EffectCreater::CreateAtTargetPosition(
        path, Utils::PolarCoordinateConvert(center->feetPosition(), direction, radius_.GetFloat(run),
                                            static_cast<float>(angle_.GetInt(run))));
  }

  static Vec3 Facing(const BuffEntity& buff, int directionType) {
    const auto facingOf = [](const Entity* unit) { return unit ? unit->fixedForward() : Vec3(0); };
    const auto line = [](const Entity* from, const Entity* to) {
      return from && to ? to->feetPosition() - from->feetPosition() : Vec3(0);
    };
    const Entity *caster = Reach(buff.source), *carrier = Reach(buff.entity), *other = Reach(buff.eventTarget);
    switch (directionType) {
      case kCasterFacing:
        return facingOf(caster);
      case kCarrierFacing:
        return facingOf(carrier);
      case kEventTargetFacing:
        return facingOf(other);
      case kFromCaster:
        return line(caster, carrier);
      case kToEventTarget:
        return line(carrier, other);
      case kAlongTheBlow:
        const auto* agent = dynamic_cast<const AgentEntity*>(other);
        return agent && !Utils::IsVectorEmpty(agent->motionDirection) ? agent->motionDirection : line(other, carrier);
    }
    return Vec3(0);
  }

  Param effectName_{this, "EffectName"}, addMode_{this, "AddMode"};
  Param targetType_{this, "TargetType"}, unLinkToCaller_{this, "UnLinkToCaller"};
  Param isLookAtTarget_{this, "IsLookAtTarget"};
  Param effectDirection_{this, "EffectDirection"}, effectAngle_{this, "EffectAngle"};
  Param centerType_{this, "CenterType"}, radius_{this, "Radius"}, direction_{this, "Direction"}, angle_{this, "Angle"};
};

// Switches on a child object of a unit, or the first of its numbered children that is off.
class BuffActiveEffectPhase : public BuffPhase {
  void Apply(BuffEntity& buff, ScriptRun& run) const override {
    const Entity* unit = UnitOf(buff, targetType_.GetInt(run));
    if (!unit) return;
    const std::string path = effectName_.GetString(run), stem = subEffectName_.GetString(run);
    const Ref<SceneObject> effect =
        stem.empty() ? unit->Owner()->FindChild(path)
                     : PhaseUtil::GetFirstNotActiveTransform(*unit->Owner(), path + "/" + stem, startNum_.GetInt(run),
                                                             maxNum_.GetInt(run));
    if (effect) effect->SetActive(true);
  }

  Param targetType_{this, "TargetType"}, effectName_{this, "EffectName"};
  Param subEffectName_{this, "SubEffectName"}, startNum_{this, "StartNum"}, maxNum_{this, "MaxNum"};
};

class BuffDeActiveEffectPhase : public BuffPhase {
  void Apply(BuffEntity& buff, ScriptRun& run) const override {
    const Entity* unit = UnitOf(buff, targetType_.GetInt(run));
    const Ref<SceneObject> effect = unit ? unit->Owner()->FindChild(effectName_.GetString(run)) : nullptr;
    if (effect && effect != unit->Owner()) effect->SetActive(false);
  }

  Param targetType_{this, "TargetType"}, effectName_{this, "EffectName"};
};

class BuffReplaceShaderPhase : public BuffPhase {
  void Apply(BuffEntity& buff, ScriptRun& run) const override {
    if (const Ref<SceneObject> model = buff.entity->Owner()->FindChild(modelPath_.GetString(run)))
      buff.ReplaceShader(*model, shader_.GetString(run));
  }

  Param modelPath_{this, "ShaderPath"}, shader_{this, "ReplaceShaderPath"};
};

// --- Units

class BuffInteruptSkillPhase : public BuffPhase {
  static constexpr int kAnySkill = 1, kNamedSkill = 2;

  void Apply(BuffEntity& buff, ScriptRun& run) const override {
    const Entity* unit = UnitOf(buff, targetType_.GetInt(run));
    const std::shared_ptr<Skill> cast = unit ? unit->activeSkill : nullptr;
    if (!cast) return;
    const int type = interruptType_.GetInt(run);
    if (type == kAnySkill) cast->OnInteruptPoint();
    if (type == kNamedSkill && cast->property.id == spellID_.GetLong(run))
      cast->OnInteruptPoint(performance_.GetString(run));
  }

  Param targetType_{this, "TargetType"}, interruptType_{this, "InterruptType"};
  Param spellID_{this, "SpellID"}, performance_{this, "InterruptPerformance"};
};

class BuffCanDiePhase : public BuffPhase {
  void Apply(BuffEntity& buff, ScriptRun&) const override { buff.entity->SetCanNotDieFlag(false); }
};

class BuffCanNotDiePhase : public BuffPhase {
  void Apply(BuffEntity& buff, ScriptRun&) const override { buff.entity->SetCanNotDieFlag(true); }
};

// --- Variables and attributes

EntityList Summons(const BuffEntity& buff) { return EntityPool::GetInstance().GetItemSummon(buff.entity); }

EntityList Collection(const Param& variable, const ScriptRun& run) {
  const ScriptValue value = variable.GetObject(run);
  return value.As<EntityList>() ? *value.As<EntityList>() : EntityList();
}

class BuffGetTargetAttrPhase : public BuffPhase {
  void Apply(BuffEntity& buff, ScriptRun& run) const override {
    if (Entity* unit = FindUnit(buff, run)) variable_.Set(run, AttributeOf(unit, attributeType_.GetInt(run)));
  }

  Entity* FindUnit(const BuffEntity& buff, const ScriptRun& run) const {
    const auto first = [](const EntityList& units) { return units.empty() ? nullptr : Reach(units.front()); };
    const int targetType = targetType_.GetInt(run);
    if (targetType == TARGET_TYPE_SUMMON) return first(Summons(buff));
    if (targetType == TARGET_TYPE_COLLECTION) return first(Collection(target_, run));
    return UnitOf(buff, targetType);
  }

  VariableParam variable_{this, "Variable", VariableParam::kRaw};
  Param targetType_{this, "TargetType"}, target_{this, "Target"}, attributeType_{this, "AttributeType"};
};

class BuffSetTargetAttrPhase : public BuffPhase {
  void Apply(BuffEntity& buff, ScriptRun& run) const override {
    const int index = attributeType_.GetInt(run), tag = typeTag_.GetInt(run);
    const float value = FiniteOrZero(attributeValue_.GetFloat(run));
    const auto set = [&](Entity* unit) {
      if (unit && unit->GetProperty()) unit->GetProperty()->SetValue(index, value, tag);
    };
    const int targetType = targetType_.GetInt(run);
    if (targetType != TARGET_TYPE_COLLECTION) return set(UnitOf(buff, targetType));
    for (const Ref<Entity>& unit : Collection(target_, run)) set(Reach(unit));
  }

  Param targetType_{this, "TargetType"}, target_{this, "Target"};
  Param attributeType_{this, "AttributeType"}, attributeValue_{this, "AttributeValue"}, typeTag_{this, "TypeTag"};
};

// Declares a variable that holds units. It is the one tag that does not run its children.
class BuffGetTargetPhase : public BuffPhase {
  void invoke(ScriptRun& run) const override { Apply(*run.buff, run); }

  void Apply(BuffEntity& buff, ScriptRun& run) const override {
    const int targetType = targetType_.GetInt(run);
    EntityList units = targetType == TARGET_TYPE_SUMMON ? Summons(buff) : EntityList();
    if (Entity* unit = UnitOf(buff, targetType)) units.push_back(unit);
    run.fields.AddVariable(variable_.Variable(), std::move(units));
  }

  VariableParam variable_{this, "Variable"};
  Param targetType_{this, "TargetType"};
};

class BuffGetLayerPhase : public BuffPhase {
  void Apply(BuffEntity& buff, ScriptRun& run) const override { variable_.Set(run, buff.layerCount()); }

  VariableParam variable_{this, "Variable", VariableParam::kRaw};
};

TagTable MakeTags() {
  TagTable tags = TagParser::GenericTags();
  tags.Add<BuffAddEffectPhase>("AddEffect");
  tags.Add<BuffActiveEffectPhase>("ActiveEffect");
  tags.Add<BuffDeActiveEffectPhase>("RemoveEffect");
  tags.Add<BuffReplaceShaderPhase>("ReplaceShader");
  tags.Add<BuffInteruptSkillPhase>("InterruptSpell");
  tags.Add<BuffCanDiePhase>("CanDie");
  tags.Add<BuffCanNotDiePhase>("CanNotDie");
  tags.Add<BuffGetTargetAttrPhase>("GetTargetAttr");
  tags.Add<BuffSetTargetAttrPhase>("SetTargetAttr");
  tags.Add<BuffGetTargetPhase>("GetTarget");
  tags.Add<BuffGetLayerPhase>("GetLayer");
  return tags;
}

}  // namespace

const TagTable& BuffTagParser::Tags() {
  static const TagTable tags = MakeTags();
  return tags;
}

// --- Animator controllers

void BuffModifyControllerPhase::SwitchController(Entity& unit, const std::string& name) {
  const Ref<engine::Animator> animator = unit.animator();
  if (!animator || name.empty()) return;
  const Asset<engine::AnimatorController> controller =
      AssetsManager::LoadResources<engine::AnimatorController>(name, AssetsManager::AssetsType::Mob);
  if (!controller || controller == animator->Controller()) return;
  animator->SetController(controller);
  animator->Rebind();
}

void BuffModifyControllerPhase::Apply(BuffEntity& buff, ScriptRun& run) const {
  Entity* unit = UnitOf(buff, targetType_.GetInt(run));
  if (unit) SwitchController(*unit, unit->controllerStack.emplace_back(controllerName_.GetString(run)));
}

void BuffRemoveModifyControllerPhase::Apply(BuffEntity& buff, ScriptRun& run) const {
  Entity* unit = UnitOf(buff, targetType_.GetInt(run));
  if (!unit) return;
  std::vector<std::string>& stack = unit->controllerStack;
  const auto entry = std::ranges::find(stack, controllerName_.GetString(run));
  if (entry != stack.end()) stack.erase(entry);
  if (!stack.empty()) SwitchController(*unit, stack.back());
}

}  // namespace Tolvane
