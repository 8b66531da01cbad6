// The tags for how a cast looks and sounds, and for where units stand. They change no battle numbers.
#include <ranges>

#include "assets/AssetsManager.h"
#include "audio/AudioManager.h"
#include "audio/CharacterVoice.h"
#include "battle/fx/AnimatorController.h"
#include "battle/fx/SkillAnimManager.h"
#include "battle/fx/camera/CameraControlSuper.h"
#include "battle/skills/Logger.h"
#include "battle/skills/Skill.h"
#include "battle/skills/script/PhaseUtil.h"
#include "battle/skills/script/ScriptAssets.h"
#include "battle/skills/script/TagParser.h"
#include "battle/skills/tags/SkillTags.h"
#include "battle/skills/targets/Utils.h"
#include "battle/units/ActionMngr.h"
#include "battle/units/AssetsUtils.h"
#include "battle/units/Entity.h"
#include "battle/units/GroundMath.h"
#include "battle/units/MngrData.h"
#include "battle/units/Walls.h"
#include "battle/units/hero/HeroVoice.h"
#include "config/TypeCsvServant.h"
#include "core/UtilLog.h"
#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorController.h"

namespace Tolvane {
namespace {

using Mirel::Core::Manager::Audio::AudioManager;
using Mirel::Core::Manager::Audio::CharacterVoice;

// Here the code of the effect target means only its current unit.
class PlayActionPhase : public SkillPhase {
  void Apply(Skill& skill, ScriptRun& run) const override {
    int type = targetType_.GetInt(run);
    if (type == UnitCode::kCaster) {
      skill.PlayAnimation(action_.Text());
      skill.hasAnimation = true;
    } else if (type == UnitCode::kReleaseTarget) {
      const EntityList units = UnitCode::Targets(skill, type);
      for (const Ref<Entity>& unit : units | std::views::reverse) PlayAnimation(skill, unit);
    } else if (type == UnitCode::kEffectTarget) {
      PlayAnimation(skill, skill.currentEffectTarget);
    }
    Logger::Debug(Logger::kSkill, this, "<PlayAction>", type, action_.Text());
  }

  void PlayAnimation(Skill& skill, Ref<Entity> unit) const {
    if (!unit || !unit->animatorController) return;
    skill.hasAnimation = true;
    if (unit == skill.entity) return skill.PlayAnimation(action_.Text());
    if (!unit->isDead()) unit->animatorController->ReplayAnima(action_.Text(), true);
  }

  Param targetType_{this, "TargetType"}, action_{this, "ActionName"};
};

class PlaySoundPhase : public SkillPhase {
  static constexpr int64_t kMissingSound = 990;  // what "LinkString" makes of the prefix 99 and an argument of 0

  void Apply(Skill& skill, ScriptRun& run) const override {
    int64_t id = sound_.GetLong(run);
    if (id == kMissingSound) return engine::Log::Error("{} miss sound", skill.property.id);
    AudioManager::PlaySound(id);
    Logger::Debug(Logger::kSkill, this, "<PlaySound>", id);
  }

  Param sound_{this, "SoundName"};
};

// Type 0 is the second half of a servant's line for its skill; the others are lines of the main role.
class PlayCVPhase : public SkillPhase {
  static constexpr int kAnySentence = -1, kSecondClause = 1;

  void Apply(Skill&, ScriptRun& run) const override {
    using enum CharacterVoice::CVMainRoleEventType;
    constexpr std::array kMainRoleLines{MAIN_CV_HIT, MAIN_CV_ATTACK, MAIN_CV_HP_LOW, MAIN_CV_CRIT};
    int type = type_.GetInt(run);
    if (type == 0) return PlayServantLine();
    if (type >= 1 && type <= std::ssize(kMainRoleLines)) SayAsHero(kMainRoleLines[type - 1]);
  }

  void PlayServantLine() const {
    UtilLog::Log("ServantId::{}IsDelay::{}", servantId_.Text(), isDelay_.Text() == "1" ? "True" : "False");
    const TypeCsvServant* servant = SkillAnimManager::FindOutServantFromPrefabName("mob_" + servantId_.Text());
    if (!servant) return;
    CharacterVoice::GetInstance().PlayCV(servant->ID, CharacterVoice::CVEventType::CV_TYPE_ULTIMATE_SKILL, kAnySentence,
                                         kSecondClause, false, false);
  }

  Param type_{this, "Type"}, servantId_{this, "ServantId"}, isDelay_{this, "IsDelay"};
};

// Starts a servant's cut-in, unless the player has switched these off.
class PlaySpecialAnimationPhase : public SkillPhase {
  void OnInit(const ScriptNode& node) override {
    SkillPhase::OnInit(node);
    ScriptAssets::WarmUpMob(AssetsUtils::GetCallSkillServantPrefabURL(name_.Text()));
  }

  void Apply(Skill&, ScriptRun&) const override {
    if (!MngrData::instance().IsSkillAnimShow()) return;
    SkillAnimManager::SwitchToCallSkillCamera(name_.Text());
    Logger::Debug(Logger::kSkill, this, "<PlaySpecialAnimation>", name_.Text());
  }

  Param name_{this, "AnimationName"};
};

class ShockPhase : public SkillPhase {
  static constexpr float kFramesPerSecond = 30;

  void Apply(Skill&, ScriptRun& run) const override {
    Ref<CameraControlSuper> camera = CameraControlSuper::instance();
    if (!camera) return UtilLog::LogError("Can not find main camera, can not shock camera");
    float seconds = static_cast<float>(frames_.GetInt(run)) / kFramesPerSecond;
    camera->setShake(seconds, period_.GetInt(run), 0, maxSwing_.GetFloat(run), decayRate_.GetFloat(run));
    Logger::Debug(Logger::kSkill, this, "<Shock>", seconds);
  }

  Param frames_{this, "Time"}, period_{this, "Period"}, maxSwing_{this, "MaxSwing"}, decayRate_{this, "DecayRate"};
};

// A tag that acts on one unit, and on nothing when that is missing.
class SingleUnitPhase : public SkillPhase {
  void Apply(Skill& skill, ScriptRun& run) const final {
    if (Ref<Entity> unit = PhaseUtil::FindTarget(skill, targetType_.GetInt(run))) ApplyTo(*unit, skill, run);
  }
  virtual void ApplyTo(Entity& unit, const Skill& skill, const ScriptRun& run) const = 0;

  Param targetType_{this, "TargetType"};
};

// Puts the unit at its place whatever stands there, but never behind a wall, from where it could not come back.
class AppointPositionPhase : public SingleUnitPhase {
  void ApplyTo(Entity& unit, const Skill& skill, const ScriptRun& run) const override {
    const int centerType = centerType_.GetInt(run);
    const Vec3 center = PhaseUtil::FindFeetPosition(skill, centerType);
    if (centerType != UnitCode::kCaster && Utils::IsVectorEmpty(center)) return;  // whoever stood there is gone
    const Vec3 place =
        Utils::PolarCoordinateConvert(center, PhaseUtil::GetDirectionByType2(direction_.GetInt(run), skill),
                                      radius_.GetFloat(run) / kScriptUnitsPerMetre, angle_.GetFloat(run));
    if (!IsFinite(place)) return;
    const Vec3 position = WithHeight(Walls::BeforeWall(center, place, unit.radius), unit.Owner()->Position().y);
    unit.Owner()->SetPosition(position);
    Logger::Debug(Logger::kSkill, this, "<AppointPosition>", position.x, position.y, position.z);
  }

  Param centerType_{this, "CenterType"}, radius_{this, "Radius"}, direction_{this, "Direction"}, angle_{this, "Angle"};
};

// Sets the forward axis of the unit's object. Models face backwards, which is why the direction codes 4 and 5 point
// from the target to the caster.
class AppointOrientationPhase : public SingleUnitPhase {
  void ApplyTo(Entity& unit, const Skill& skill, const ScriptRun& run) const override {
    Vec3 forward = Utils::RotateVectorByY(Flat(PhaseUtil::GetDirectionByType2(direction_.GetInt(run), skill)),
                                          static_cast<float>(angle_.GetInt(run)));
    if (!engine::Near(forward, Vec3(0))) unit.Owner()->SetForward(forward);
    Logger::Debug(Logger::kSkill, this, "<AppointOrientation>", forward.x, forward.z);
  }

  Param direction_{this, "Direction"}, angle_{this, "Angle"};
};

class AppointControllerPhase : public SingleUnitPhase {
  void ApplyTo(Entity& unit, const Skill&, const ScriptRun& run) const override {
    Ref<engine::Animator> animator = unit.animator();
    if (!animator) return;
    auto controller =
        AssetsManager::LoadResources<engine::AnimatorController>(path_.GetString(run), AssetsManager::AssetsType::Mob);
    if (!controller) return;
    animator->SetController(controller);
    animator->Rebind();
  }

  Param path_{this, "Controller"};
};

// The unit of "SourceType" is held by that of "TargetType".
class CatchPhase : public SkillPhase {
  void Apply(Skill& skill, ScriptRun& run) const final {
    Ref<Entity> caught = PhaseUtil::FindTarget(skill, sourceType_.GetInt(run));
    Ref<Entity> holder = PhaseUtil::FindTarget(skill, targetType_.GetInt(run));
    if (caught && holder) return ApplyTo(*caught, *holder, skill);
    if (Logger::IsRecording()) Logger::Warn(Logger::kSkill, this, "<" + phaseName + "_ERROR>");
  }
  virtual void ApplyTo(Entity& caught, Entity& holder, Skill& skill) const = 0;

  Param sourceType_{this, "SourceType"}, targetType_{this, "TargetType"};
};

// The end of the cast sets down whom it has had carried, so a cast that is over catches nobody.
class BindToBonePhase : public CatchPhase {
  // Also through others who carry each other.
  static bool IsCarriedBy(Ref<SceneObject> part, const Entity& unit) {
    while (part && part != unit.Owner()) {
      const auto carried = part->Get<Entity>();
      const bool isHeld = carried && carried->actionMngr && carried->stateMngr.IsBeCatch();
      part = isHeld ? carried->actionMngr->beCatchAct.point : part->Parent();
    }
    return static_cast<bool>(part);
  }

  void ApplyTo(Entity& caught, Entity& holder, Skill& skill) const override {
    if (skill.isDestroy()) return;
    Ref<SceneObject> bone = holder.Owner()->FindChild(bone_.Text());
    const bool isRing = IsCarriedBy(bone, caught);  // it would rise for ever
    if (!bone || isRing) return Logger::Warn(Logger::kSkill, this, "<BindToBone_ERROR>", bone_.Text());
    caught.ExecBeCatchBegin(bone);
    skill.caught.push_back(&caught);
    Logger::Debug(Logger::kSkill, this, "<BindToBone>", bone_.Text());
  }

  Param bone_{this, "BoneName"};
};

class UnBindFromBonePhase : public CatchPhase {
  void ApplyTo(Entity& caught, Entity&, Skill& skill) const override {
    caught.ExecBeCatchEnd();
    std::erase(skill.caught, Ref<Entity>(&caught));
    Logger::Debug(Logger::kSkill, this, "<UnBindFromBone>");
  }
};

// The end of the cast sets its caster free, so a cast that is over starts no dash.
class DashPhase : public SkillPhase {
  void Apply(Skill& skill, ScriptRun&) const override {
    if (skill.isDestroy()) return;
    skill.hasAnimation = true;
    skill.entity->dashDisWeaponStop = skill.property.distanceMax;
    skill.entity->ExecDashAttack();
    Logger::Debug(Logger::kSkill, this, "<Dash>");
  }
};

}  // namespace

void AddPresentationTags(TagTable& tags) {
  tags.Add<PlayActionPhase>("PlayAction");
  tags.Add<PlaySoundPhase>("PlaySound");
  tags.Add<PlayCVPhase>("PlayCV");
  tags.Add<PlaySpecialAnimationPhase>("PlaySpecialAnimation");
  tags.Add<ShockPhase>("Shock");
  tags.Add<AppointPositionPhase>("AppointPosition");
  tags.Add<AppointOrientationPhase>("AppointOrientation");
  tags.Add<AppointControllerPhase>("AppointController");
  tags.Add<BindToBonePhase>("BindToBone");
  tags.Add<UnBindFromBonePhase>("UnBindFromBone");
  tags.Add<DashPhase>("Dash");
}

}  // namespace Tolvane
