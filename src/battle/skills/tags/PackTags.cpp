// The tags that throw packs at the current effect unit.
#include "battle/buffs/BuffSourcePropDTO.h"
#include "battle/buffs/BufferPack.h"
#include "battle/skills/Logger.h"
#include "battle/skills/Skill.h"
#include "battle/skills/packs/ControlPacks.h"
#include "battle/skills/packs/DamagePack.h"
#include "battle/skills/packs/HealthPack.h"
#include "battle/skills/packs/NumberCalulater.h"
#include "battle/skills/packs/PackUtil.h"
#include "battle/skills/script/PhaseUtil.h"
#include "battle/skills/script/TagParser.h"
#include "battle/skills/tags/SkillTags.h"
#include "battle/skills/targets/Utils.h"
#include "battle/units/Entity.h"
#include "battle/units/GroundMath.h"

namespace Tolvane {
namespace {

// What the pack tags share: a living unit to act on, amounts that are finite, and the counting of outcomes.
class PackPhase : public SkillPhase {
 protected:
  static float Amount(const Param& param, const ScriptRun& run) { return FiniteOrZero(param.GetFloat(run)); }
  static float Rate(const Param& param, const ScriptRun& run) { return Amount(param, run) / kScriptUnitsPerRate; }
  static bool Flag(const Param& param, const ScriptRun& run) { return param.GetInt(run) != 0; }

  static void CountOutcome(Skill& skill, const BasePack* pack) {
    SkillSystemProperty::CalulatePackEffect(pack, skill.systemProperty);
  }
  static void CountWithStatistics(Skill& skill, const BasePack* pack) {
    if (!pack) return;
    SkillSystemProperty& system = skill.systemProperty;
    system.AddStatistics(system.effectPointIndex, pack->param.isHit, pack->param.isDodge, pack->param.IsCrit());
    CountOutcome(skill, pack);
  }

  Param isHit_{this, "IsHit"};

 private:
  void Apply(Skill& skill, ScriptRun& run) const final {
    Ref<Entity> unit = skill.currentEffectTarget;
    if (unit && !unit->isDead()) Throw(skill, unit, run);
  }
  virtual void Throw(Skill& skill, Ref<Entity> unit, const ScriptRun& run) const = 0;
};

// An attribute of "CreateDamagePack" that fills the field of the same name.
struct DamageTerm {
  const char* name;
  float NumericParam::* field;
  float scriptUnits;  // in 1
};
constexpr float kRate = kScriptUnitsPerRate, kFlat = 1;
constexpr DamageTerm kDamageTerms[] = {
    {"SPPDmgP", &NumericParam::SPPDmgP, kRate}, {"SPMDmgP", &NumericParam::SPMDmgP, kRate},
    {"SPCDmg", &NumericParam::SPCDmg, kFlat},   {"SPPAP", &NumericParam::SPPAP, kRate},
    {"SPMAP", &NumericParam::SPMAP, kRate},     {"SPPDP", &NumericParam::SPPDP, kRate},
    {"SPMDP", &NumericParam::SPMDP, kRate},     {"SPPCR", &NumericParam::SPPCR, kRate},
    {"SPMCR", &NumericParam::SPMCR, kRate},     {"SPPCM", &NumericParam::SPPCM, kFlat},
    {"SPMCM", &NumericParam::SPMCM, kFlat},     {"SPHR", &NumericParam::SPHR, kRate},
    {"SPDR", &NumericParam::SPDR, kRate},       {"SPIPDR", &NumericParam::SPIPDR, kRate},
    {"SPIMDR", &NumericParam::SPIMDR, kRate},   {"SPPAV", &NumericParam::SPPAV, kFlat},
    {"SPMAV", &NumericParam::SPMAV, kFlat},     {"SPPDV", &NumericParam::SPPDV, kFlat},
    {"SPMDV", &NumericParam::SPMDV, kFlat},     {"SPIPDV", &NumericParam::SPIPDV, kFlat},
    {"SPIMDV", &NumericParam::SPIMDV, kFlat},
};

class CreateDamgePackPhase : public PackPhase {
  // A second calculation whose physical or magical part is added to the pack.
  struct ExtraPart {
    float percent, attackShare, attack;
  };
  // Read before the pack is thrown, so that a broken attribute cannot leave it half adjusted.
  struct Adjustments {
    float extra;
    ExtraPart physical, magical;
    float cap, floor;
  };

  void OnInit(const ScriptNode& node) override {
    PackPhase::OnInit(node);
    for (const DamageTerm& term : kDamageTerms) {
      if (std::string_view text = node.Attribute(term.name); !text.empty()) terms_.emplace_back(&term, text);
    }
  }

  void Throw(Skill& skill, Ref<Entity> unit, const ScriptRun& run) const override {
    NumericParam param;
    for (const auto& [term, value] : terms_) param.*term->field = FiniteOrZero(value.GetFloat(run)) / term->scriptUnits;
    float flatDamage = Amount(damage_, run);
    DamageOrder order = ReadOrder(skill, flatDamage, run);
    Adjustments adjustments = ReadAdjustments(run);
    if (Logger::IsRecording()) {
      Logger::Debug(Logger::kSkill, this, "<CreateDamagePack>", order.damageTag, order.type, order.damageRate,
                    TextOf(param), flatDamage);
    }

    std::shared_ptr<DamagePack> pack = PackUtil::CreateDamagePack(skill.entity, unit, param, order);
    if (!pack) return;
    pack->showHit = true;
    if (flatDamage == 0) Adjust(*pack, adjustments, param, order);
    CountWithStatistics(skill, pack.get());
  }

  static std::string TextOf(const NumericParam& param) {
    std::vector<std::string> terms;
    for (const DamageTerm& term : kDamageTerms) terms.push_back(fmt::format("{}:{}", term.name, param.*term.field));
    return engine::Text::Join(terms, ", ");
  }

  // Here, unlike in the other tags, only the value 1 sets a flag.
  DamageOrder ReadOrder(const Skill& skill, float flatDamage, const ScriptRun& run) const {
    int damageTag = damageTag_.GetInt(run);
    float modulus = Amount(modulus_, run);
    return {
        .type = damageType_.GetInt(run),
        .isSkill = true,
        .isCommonAtk = (damageTag & DamagePack::kCommonAttack) != 0,
        .damageRate = modulus == 0 ? 1 : modulus,
        .damageTag = damageTag,
        .typeTag = skill.property.SpellTypeTag,
        .packLevel = skill.property.level,
        .damage = engine::RoundEven(flatDamage),
        .isCombine = combine_.GetInt(run) == 1,
        .cSound = criticalSound_.GetLong(run),
        .hitSound = hitSound_.GetLong(run),
        .isMustHit = isHit_.GetInt(run) == 1,
        .isNotCrit = isNotCritical_.GetInt(run) == 1,
        .dto = skill.buffSourceVO.get(),
    };
  }

  Adjustments ReadAdjustments(const ScriptRun& run) const {
    return {
        .extra = Amount(extraDamage_, run),
        .physical = {Rate(extraSPPDmgP_, run), Rate(extraSPPAP_, run), Amount(extraSPPAV_, run)},
        .magical = {Rate(extraSPMDmgP_, run), Rate(extraSPMAP_, run), Amount(extraSPMAV_, run)},
        .cap = Amount(standardDamage_, run),
        .floor = Amount(minDamage_, run),
    };
  }

  // The pack already waits at its unit, which resolves it only in its late step.
  static void Adjust(DamagePack& pack, const Adjustments& by, NumericParam param, const DamageOrder& order) {
    auto calculate = [&] {
      return NumberCalulater::DoDamage(pack.attacker, pack.defencer, param, order.type, order.damageRate, pack.param,
                                       order.dto);
    };
    NumericResult& result = pack.result;
    result.Transform([&](float amount) { return amount == 0 ? 0 : amount + by.extra; });
    if (by.physical.percent != 0) {
      param.SPPDmgP = by.physical.percent;
      param.SPPAP = by.physical.attackShare;
      param.SPPAV = by.physical.attack;
      result.physicBlood += calculate().physicBlood;
    }
    if (by.magical.percent != 0) {
      param.SPMDmgP = by.magical.percent;
      param.SPMAP = by.magical.attackShare;
      param.SPMAV = by.magical.attack;
      result.magicBlood += calculate().magicBlood;
    }
    if (by.cap != 0) result.Transform([&](float amount) { return std::min(amount, by.cap); });
    if (by.floor != 0) result.Transform([&](float amount) { return amount > 0 ? std::max(amount, by.floor) : amount; });
    result.ZeroNonFinite();
  }

  std::vector<std::pair<const DamageTerm*, AttributeValue>> terms_;  // only those that the element has
  Param damageTag_{this, "DamageTag"}, damageType_{this, "DamageType"}, modulus_{this, "DamageModulus"};
  Param damage_{this, "Damage"}, combine_{this, "Combine"}, isNotCritical_{this, "IsNotCritical"};
  Param criticalSound_{this, "CriticalSound"}, hitSound_{this, "HitSound"};
  Param standardDamage_{this, "StandardDamage"}, minDamage_{this, "MinDamage"}, extraDamage_{this, "ExtraDamage"};
  Param extraSPPDmgP_{this, "ExtraSPPDmgP"}, extraSPPAP_{this, "ExtraSPPAP"}, extraSPPAV_{this, "ExtraSPPAV"};
  Param extraSPMDmgP_{this, "ExtraSPMDmgP"}, extraSPMAP_{this, "ExtraSPMAP"}, extraSPMAV_{this, "ExtraSPMAV"};
};

class CreateHealPackPhase : public PackPhase {
  void Throw(Skill& skill, Ref<Entity> unit, const ScriptRun& run) const override {
    NumericParam param{.SPMHP = Rate(share_, run), .SPMHV = Amount(flat_, run), .SPHealP = Rate(percent_, run)};
    HealOrder order{
        .isSkill = true,
        .packLevel = skill.property.level,
        .healRate = Amount(modulus_, run),
        .healtag = healTag_.GetInt(run),
        .overhealtype = overHealType_.GetInt(run),
        .specialValue = Amount(heal_, run),
        .isHit = Flag(isHit_, run),
        .isnoshow = Flag(notShow_, run),
        .buffSourceVO = skill.buffSourceVO.get(),
    };
    CountWithStatistics(skill, PackUtil::CreateHealPack(skill.entity, unit, param, order).get());
    Logger::Debug(Logger::kSkill, this, "<CreateHealPack>", order.healRate, param.SPMHP, param.SPMHV, param.SPHealP);
  }

  Param modulus_{this, "HealModulus"}, heal_{this, "Heal"};
  Param share_{this, "SPMHP"}, flat_{this, "SPMHV"}, percent_{this, "SPHealP"};
  Param healTag_{this, "HealTag"}, overHealType_{this, "OverHealType"}, notShow_{this, "NotShowHealNum"};
};

class BuffIDsPhase : public PackPhase {
 protected:
  std::array<int64_t, 3> BuffIDs(const ScriptRun& run) const {
    return {id1_.GetLong(run), id2_.GetLong(run), id3_.GetLong(run)};
  }

 private:
  Param id1_{this, "BuffID1"}, id2_{this, "BuffID2"}, id3_{this, "BuffID3"};
};

class CreateBuffPackPhase : public BuffIDsPhase {
  void Throw(Skill& skill, Ref<Entity> unit, const ScriptRun& run) const override {
    std::array<int64_t, 3> ids = BuffIDs(run);
    std::array layers{layer1_.GetInt(run), layer2_.GetInt(run), layer3_.GetInt(run)};
    int level = skill.property.level;
    Logger::Debug(Logger::kSkill, this, "<CreateBuffPack>", ids[0], ids[1], ids[2], level);
    auto pack =
        PackUtil::CreateBuffPack(ids, layers, level, unit, skill.entity, Snapshot(skill), level, Flag(isHit_, run));
    CountWithStatistics(skill, pack.get());
  }

  // A buff works with its caster's numbers as they were when it was cast.
  static std::shared_ptr<const BuffSourcePropDTO> Snapshot(const Skill& skill) {
    const PropertiesVO* attributes = skill.entity->GetProperty();
    if (skill.buffSourceVO || !attributes) return skill.buffSourceVO;
    return BuffSourcePropDTO::CreateBuffSourceWrapper(attributes->Clone(), skill.property.level, skill.entity->camp());
  }

  Param layer1_{this, "BuffLayer1"}, layer2_{this, "BuffLayer2"}, layer3_{this, "BuffLayer3"};
};

// Dispels go by id, so "BuffType1" to "BuffType3" and "Positive" have no effect.
class CreateDispelPackPhase : public BuffIDsPhase {
  void Throw(Skill& skill, Ref<Entity> unit, const ScriptRun& run) const override {
    int layers = layerNum_.GetInt(run);
    DispelOrder order{
        .buffIds = BuffIDs(run),
        .layers = {layers, layers, layers},
        .limit = maxNum_.GetInt(run),
        .isForce = Flag(force_, run),
        .isRemove = Flag(remove_, run),
    };
    auto pack = PackUtil::CreateDispelPack(order, skill.entity, unit, skill.property.level, Flag(isHit_, run));
    CountWithStatistics(skill, pack.get());
    Logger::Debug(Logger::kSkill, this, "<CreateDispelPack>", *this);
  }

  Param layerNum_{this, "LayerNum"}, maxNum_{this, "BuffMaxNum"}, force_{this, "Force"}, remove_{this, "Remove"};
};

class CreateShiftPackPhase : public PackPhase {
  static constexpr int DIRECTION_TYPE_TARGET = 1;
  static constexpr int DIRECTION_TYPE_LINE_SOURCE_TO_TARGET = 2;
  static constexpr int DIRECTION_TYPE_LINE_RELEASE_TARGET_TO_TARGET = 3;

  void Throw(Skill& skill, Ref<Entity> unit, const ScriptRun& run) const override {
    float speed = Amount(speed_, run) / kScriptUnitsPerMetre;
    float seconds = Amount(maxTime_, run) / kScriptUnitsPerSecond;
    Vec3 direction = Utils::RotateVectorByY(GetDirectionByType(faceTo_.GetInt(run), skill, *unit), Amount(angle_, run));
    bool keepsCollider = Flag(collider_, run);
    bool stuns = Flag(stun_, run);

    auto pack = PackUtil::CreateVectorPack(unit, seconds, direction, speed, skill.property.level,
                                           stackType_.GetInt(run), &skill, Flag(isHit_, run));
    if (!pack) return;
    pack->isRemoveCollider = !keepsCollider;
    pack->isStun = stuns;
    pack->performance = performance_.Text();
    CountOutcome(skill, pack.get());
    Logger::Debug(Logger::kSkill, this, "<CreateShiftPack>", *this);
  }

  static Vec3 GetDirectionByType(int type, const Skill& skill, const Entity& unit) {
    switch (type) {
      case DIRECTION_TYPE_TARGET:
        return unit.fixedForward();
      case DIRECTION_TYPE_LINE_SOURCE_TO_TARGET:
        return Flat(unit.feetPosition() - skill.entity->feetPosition());
      case DIRECTION_TYPE_LINE_RELEASE_TARGET_TO_TARGET:
        return unit.feetPosition() - skill.releaseTarget.GetTargetCenterPosition();
      default:
        return Vec3(0);
    }
  }

  Param speed_{this, "Speed"}, maxTime_{this, "MaxTime"}, faceTo_{this, "Faceto"}, angle_{this, "Angle"};
  Param stackType_{this, "StackType"}, collider_{this, "Collider"}, stun_{this, "Stun"};
  Param performance_{this, "Performance"};
};

// Makes the current effect unit attack the first unit of "Target".
class CreateTauntPackPhase : public PackPhase {
  void Throw(Skill& skill, Ref<Entity> unit, const ScriptRun& run) const override {
    Ref<Entity> taunter = PhaseUtil::FindTarget(skill, target_.GetInt(run));
    if (!taunter) return Logger::Warn(Logger::kSkill, this, "<CreateTauntPack_No_target>");
    CountOutcome(skill, PackUtil::CreateTauntPack(unit, taunter, skill.property.level, Flag(isHit_, run)).get());
    Logger::Debug(Logger::kSkill, this, "<CreateTauntPack>", unit, taunter);
  }

  Param target_{this, "Target"};
};

}  // namespace

void AddPackTags(TagTable& tags) {
  tags.Add<CreateDamgePackPhase>("CreateDamagePack");
  tags.Add<CreateHealPackPhase>("CreateHealPack");
  tags.Add<CreateBuffPackPhase>("CreateBuffPack");
  tags.Add<CreateDispelPackPhase>("CreateDispelPack");
  tags.Add<CreateShiftPackPhase>("CreateShiftPack");
  tags.Add<CreateTauntPackPhase>("CreateTauntPack");
}

}  // namespace Tolvane
