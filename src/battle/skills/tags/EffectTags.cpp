// The tags that show and hide visual effects.
#include <glm/geometric.hpp>
#include <ranges>

#include "battle/fx/EffectCreater.h"
#include "battle/fx/ObjectInstanceCreater.h"
#include "battle/fx/ParticleSucider.h"
#include "battle/fx/SkillTurnLightAnimGroup.h"
#include "battle/skills/Logger.h"
#include "battle/skills/Skill.h"
#include "battle/skills/script/PhaseUtil.h"
#include "battle/skills/script/ScriptAssets.h"
#include "battle/skills/script/TagParser.h"
#include "battle/skills/tags/SkillTags.h"
#include "battle/skills/targets/Utils.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleDataStore.h"
#include "core/UtilLog.h"
#include "engine/render/ParticleSystem.h"

namespace Tolvane {
namespace {

using std::views::reverse;

// Apply resolves the id, the path and the owner once into an Effect and passes it down to each
// creation. "AddMode" then decides whether effects are attached to units or placed at points; any
// other mode adds nothing.
class AddEffectPhase : public SkillPhase {
  static constexpr int MODE_ENTITY = 1, MODE_POINT = 2;

  // What one run makes, and who owns it besides the units that it is on.
  struct Effect {
    // Refers to the string held by ScriptAssets, so an Effect is meant to last no longer than the
    // run that made it.
    const std::string& path;
    Ref<EffectMaster> cast;  // null when it outlives the cast
  };

  // The effect is warmed up while the script is built, and its path is collected only if one comes
  // back. Apply looks the id up again for itself, since the expression is evaluated anew at each
  // run.
  void OnInit(const ScriptNode& node) override {
    SkillPhase::OnInit(node);
    if (const std::string* path = ScriptAssets::WarmUpEffect(effectID_))
      BattleDataStore::GetInstance().creater->CollectURL(*path);
  }

  void Apply(Skill& skill, ScriptRun& run) const override {
    int64_t id = effectID_.GetLong(run);
    if (id == 0) return Logger::Error(Logger::kSkill, this, "<AddEffect_Error>", "id can not be 0");
    const std::string* path = ScriptAssets::EffectPath(id);
    if (!path)
      return Logger::Error(Logger::kSkill, this, "<AddEffect_Error>", "CSV can not find target effect id: ", id);

    // A non-zero "UnLinkToCaller" leaves the cast out of the owners; otherwise the skill itself is
    // passed as one.
    Effect effect{*path, unLink_.GetInt(run) != 0 ? nullptr : &skill};
    int mode = addMode_.GetInt(run);
    if (mode == MODE_ENTITY) AddOnUnits(effect, skill, run);
    if (mode == MODE_POINT) AddAtPoints(effect, skill, run);
    Logger::Debug(Logger::kSkill, this, "<AddEffect>", *this);
  }

  void AddOnUnits(const Effect& effect, const Skill& skill, const ScriptRun& run) const {
    EntityList targets = UnitCode::Targets(skill, targetType_.GetInt(run));
    // Source type 0 means that there is no source and the effect sits on each target. Any other
    // type joins every source to every target, so 2 sources and 3 targets make 6 beams.
    if (int sourceType = sourceType_.GetInt(run); sourceType != 0) {
      for (const Ref<Entity>& source : UnitCode::Targets(skill, sourceType)) {
        for (const Ref<Entity>& target : targets) AddEffectFromSourceToTarget(effect, source, *target);
      }
      return;
    }
    for (const Ref<Entity>& unit : targets | reverse)
      EffectCreater::CreateAtTargetEntity(effect.path, unit, {unit->effectMaster.get(), effect.cast});
  }

  // A beam that spans the gap.
  static void AddEffectFromSourceToTarget(const Effect& effect, Ref<Entity> source, const Entity& target) {
    // The masters of both units are given along with the cast, so the beam is tied to either end
    // and not just to the unit it starts from.
    Ref<EffectBase> beam = EffectCreater::CreateAtTargetEntity(
        effect.path, source, {source->effectMaster.get(), target.effectMaster.get(), effect.cast});
    if (!beam) return;
    beam->Owner()->LookAt(target.centerPosition());
    // The length is measured from where the effect sits, the feet plus its offset, to the target's
    // centre. With an offset 1 m up and a centre 1 m up and 5 m away it is 5. An effect without a
    // particle system is only turned.
    if (auto particles = beam->Owner()->Get<engine::ParticleSystem>())
      particles->SetLengthScale(glm::distance(source->feetPosition() + beam->offset, target.centerPosition()));
  }

  void AddAtPoints(const Effect& effect, const Skill& skill, const ScriptRun& run) const {
    int center = centerType_.GetInt(run);
    // The caster is passed as a position without a unit, so the direction is worked out with a
    // null target. A centre type other than these three adds nothing.
    if (center == UnitCode::kCaster) AddAround(skill.entity->feetPosition(), nullptr, effect, skill, run);
    if (center == UnitCode::kReleaseTarget) AddEffectPoints(skill.releaseTarget, effect, skill, run);
    if (center == UnitCode::kEffectTarget) AddEffectPoints(skill.effectTarget, effect, skill, run);
  }

  void AddEffectPoints(const Target& target, const Effect& effect, const Skill& skill, const ScriptRun& run) const {
    // A target that holds units is followed to where they stand now, and its stored points are not
    // used.
    if (target.HoldsUnits()) {
      const EntityList living = target.GetEntities();
      for (const Ref<Entity>& unit : living | reverse) {
        // A refused position ends the whole loop, not just this step. The list is walked from its
        // end, so if the second of three units is refused, only the third has an effect.
        if (!AddAround(unit->feetPosition(), unit, effect, skill, run)) return;
      }
      return;
    }
    for (Vec3 point : target.points | reverse) {
      if (!AddAround(point, nullptr, effect, skill, run)) return;
    }
  }

  // Returns false, and adds nothing, at the origin: targets use it for "no position".
  bool AddAround(Vec3 center, Ref<Entity> unit, const Effect& effect, const Skill& skill, const ScriptRun& run) const {
    Vec3 direction = PhaseUtil::GetDirectionByType(direction_.GetInt(run), skill.entity, unit);
    Vec3 position =
        Utils::PolarCoordinateConvert(center, direction, radius_.GetFloat(run), static_cast<float>(angle_.GetInt(run)));
    // The test is on the converted position, not on the centre that was passed in.
    if (Utils::IsVectorEmpty(position)) return false;

    // The facing has its own direction and angle, apart from those that placed the effect, and so
    // does not depend on where it stands around the centre.
    Vec3 facing = Utils::RotateVectorByY(PhaseUtil::GetDirectionByType2(effectDirection_.GetInt(run), skill),
                                         static_cast<float>(effectAngle_.GetInt(run)));
    Ref<EffectBase> made = EffectCreater::CreateAtTargetPosition(effect.path, position, {effect.cast});
    // A zero vector gives no direction to turn to, so the effect then keeps the rotation it was
    // made with.
    if (made && !engine::Near(facing, Vec3(0))) made->Owner()->SetForward(facing);
    // Also true when no effect could be made, so one failed creation does not stop the caller's
    // loop.
    return true;
  }

  Param effectID_{this, "EffectName"}, addMode_{this, "AddMode"}, unLink_{this, "UnLinkToCaller"};
  Param sourceType_{this, "SourceType"}, targetType_{this, "TargetType"}, centerType_{this, "CenterType"};
  Param radius_{this, "Radius"};  // in metres, unlike other lengths
  Param direction_{this, "Direction"}, angle_{this, "Angle"};
  Param effectDirection_{this, "EffectDirection"}, effectAngle_{this, "EffectAngle"};
};

// Switches on a child object of some units, or a light of the hero's weapon.
class ActiveEffectPhase : public SkillPhase {
  static constexpr int ACTIVE_TYPE_LOOP = 1, ACTIVE_TYPE_DIRECT = 2;

  void OnInit(const ScriptNode& node) override {
    SkillPhase::OnInit(node);
    ScriptAssets::WarmUpEffect(prefab_);
  }

  void Apply(Skill& skill, ScriptRun& run) const override {
    // A non-zero "Prefab" only selects the weapon branch; the object itself comes from the pool
    // name in the skill. The target type and the numbering attributes are then not read.
    if (prefab_.GetLong(run) != 0) return LightWeapon(skill);
    for (const Ref<Entity>& unit : UnitCode::Targets(skill, targetType_.GetInt(run))) {
      if (Ref<SceneObject> child = FindChild(*unit->Owner(), run)) child->SetActive(true);
    }
    Logger::Debug(Logger::kSkill, this, "<ActiveEffect>", *this);
  }

  void LightWeapon(Skill& skill) const {
    Ref<HeroEntity> hero = HeroEntity::instance;
    Ref<SceneObject> lights = hero ? hero->CreateBuildEff(skill.weaponEffectPoolName) : nullptr;
    // Without a hero or an object for the weapon nothing is lit and nothing is logged.
    if (!lights) return;
    if (auto timer = lights->Get<ParticleSucider>()) timer->Resettime();
    Ref<SceneObject> light = lights->FindChild(path_.Text());
    if (!light) return UtilLog::LogError("Can not find sub effect :{}", path_.Text());
    light->SetActive(true);
    // The light joins the cast's group only when the skill has one; it is switched on either way.
    if (SkillTurnLightAnimGroup* group = skill.AnimGroup()) group->AddEff(light->Get<EffectBase>());
  }

  Ref<SceneObject> FindChild(const SceneObject& root, const ScriptRun& run) const {
    int type = activeType_.GetInt(run);
    // Here "EffectName" is the complete path, and a missing child gives null without a log entry.
    if (type == ACTIVE_TYPE_DIRECT) return root.FindChild(path_.Text());
    if (type != ACTIVE_TYPE_LOOP) {
      UtilLog::LogError("Error: cannot find target bone.");
      return nullptr;
    }
    // With "EffectName" fx and "SubEffectName" hit the stem is "fx/hit". The helper receives it
    // with the start number and the maximum, and the child that it picks is switched on by Apply.
    std::string stem = path_.Text() + "/" + subName_.Text();
    auto child = PhaseUtil::GetFirstNotActiveTransform(root, stem, startNum_.GetInt(run), maxNum_.GetInt(run));
    if (!child) Logger::Error(Logger::kSkill, this, "<ActiveEffect_error>", stem);
    return child;
  }

  Param targetType_{this, "TargetType"}, path_{this, "EffectName"}, activeType_{this, "ActiveType"};
  Param subName_{this, "SubEffectName"}, startNum_{this, "StartNum"}, maxNum_{this, "MaxNum"};
  Param prefab_{this, "Prefab"};
};

// The counterpart of "ActiveEffect" for children named by a full path. Units that lack the child
// are skipped silently.
class InactiveEffectPhase : public SkillPhase {
  void Apply(Skill& skill, ScriptRun& run) const override {
    if (path_.IsEmpty()) return;
    for (const Ref<Entity>& unit : UnitCode::Targets(skill, targetType_.GetInt(run))) {
      if (Ref<SceneObject> child = unit->Owner()->FindChild(path_.Text())) child->SetActive(false);
    }
  }

  Param targetType_{this, "TargetType"}, path_{this, "Name"};
};

// Ends each unit's newest effect of one template.
class RemoveEffectPhase : public SkillPhase {
  void Apply(Skill& skill, ScriptRun& run) const override {
    const EntityList units = UnitCode::Targets(skill, targetType_.GetInt(run));
    // The attribute is used as text here, as the effect's URL, whereas "AddEffect" evaluates its
    // own "EffectName" to a numeric id.
    for (const Ref<Entity>& unit : units | reverse) unit->effectMaster->RemoveEffectByURL(url_.Text());
    Logger::Debug(Logger::kSkill, this, "<RemoveEffect>", url_.Text());
  }

  Param targetType_{this, "TargetType"}, url_{this, "EffectName"};
};

}  // namespace

// Scripts find these phases by exactly these names, so a changed literal makes existing elements
// unknown and leaves them out.
void AddEffectTags(TagTable& tags) {
  tags.Add<AddEffectPhase>("AddEffect");
  tags.Add<ActiveEffectPhase>("ActiveEffect");
  tags.Add<InactiveEffectPhase>("InactiveEffect");
  tags.Add<RemoveEffectPhase>("RemoveEffect");
}

}  // namespace Tolvane
