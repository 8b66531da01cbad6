// Where an agent appears, and which way it faces.

#include "battle/skills/Logger.h"
#include "battle/skills/targets/Utils.h"
#include "battle/units/AgentEntity.h"
#include "battle/units/GroundMath.h"
#include "battle/units/records/AgentVO.h"
#include "engine/physics/Physics.h"

namespace Tolvane {
namespace {

constexpr int kCentimetres = 100;
constexpr float kAboveFloor = 0.1f;
constexpr int kSearchStepDegrees = 30;

// The numbers of an agent's record.
enum SpawnType { kServantLike = 0, kAtOffset = 1, kPolar = 2 };
enum ReferenceKind { kCaster = 1, kReleaseTarget = 2, kEffectTarget = 3, kEventTarget = 4 };
enum AdjustType { kSearchAlongLine = 1, kSearchAround = 2 };
enum PositionType { kEitherSide = 1 };  // any other stops at the block
enum SpawnDirection { kLikeMaster = 1, kTowardsMaster = 2, kFromTargetToMaster = 3, kTowardsTarget = 4 };
enum OrientationType { kAsMaster = 1, kAwayFromCenter = 2, kAwayFromReleaseTarget = 3 };

// What a placement counts from. An unknown kind, or a unit that is gone, gives zeros.
struct Reference {
  Vec3 feet{0}, center{0}, direction{0};
};

const Target* TargetOfKind(const Skill& skill, int kind) {
  if (kind == kReleaseTarget) return &skill.releaseTarget;
  if (kind == kEffectTarget) return &skill.effectTarget;
  return kind == kEventTarget ? &skill.eventTarget : nullptr;
}

Reference ReferenceOf(const Skill* skill, int kind) {
  if (!skill) return {};
  const Ref<Entity> caster = skill->entity;
  if (kind == kCaster && caster) return {caster->feetPosition(), caster->centerPosition(), caster->fixedForward()};

  const Target* target = TargetOfKind(*skill, kind);
  if (!target) return {};
  Reference reference{target->GetTargetFeetPosition(), target->GetTargetCenterPosition()};
  if (target->HoldsUnits()) {
    if (const Ref<Entity> unit = target->GetSingleTarget()) reference.direction = unit->fixedForward();
  } else if (caster) {
    reference.direction = target->GetSinglePoint() - caster->centerPosition();
  }
  return reference;
}

bool IsOverride(std::span<const int> numbers, size_t count) { return numbers.size() >= count && numbers[0] != 0; }

Vec3 JustAboveFloor(Vec3 point) { return WithHeight(point, FloorHeight() + kAboveFloor); }

class Placement {
 public:
  // An agent whose master is gone stands in for it.
  explicit Placement(const AgentEntity& agent)
      : agent_(agent),
        record_(*agent.agentVO),
        master_(agent.Master() ? *agent.Master() : static_cast<const Entity&>(agent)) {}

  struct Offset {
    Vec3 from, by;
  };

  Offset AtOffset(std::span<const int> setpos) const {
    if (IsOverride(setpos, 4))
      return {Of(setpos[0]).feet, Vec3(setpos[1] / kCentimetres, setpos[2] / kCentimetres, setpos[3] / kCentimetres)};
    const Vec3 centimetres(record_.spawn_argu2, record_.spawn_argu3, record_.spawn_argu4);
    return {Of(record_.spawn_argu1).feet, centimetres / static_cast<float>(kCentimetres)};
  }

  Vec3 Polar() const {
    const Reference from = Of(record_.spawn_argu1);
    const auto wholeMetres = static_cast<float>(record_.spawn_argu2 / kCentimetres);
    const auto degrees = static_cast<float>(record_.spawn_argu3);
    return JustAboveFloor(Unblocked(Utils::PolarCoordinateConvert(from.center, from.direction, wholeMetres, degrees)));
  }

  struct Place {
    Vec3 stand;           // where the agent is put
    Vec3 nominal;         // where its facing is worked out from
    bool isBest = false;  // nothing blocks the way there
  };

  Place BesideMaster() const {
    const Vec3 wanted = Beside(record_.right_angle), masterFeet = master_.feetPosition();
    if (!Utils::IsHitBlock(masterFeet, wanted)) return {wanted, wanted, true};
    if (record_.position_type == kEitherSide) return OnFreeSide();
    const Vec3 atBlock = Utils::HitBlockPoint(masterFeet, wanted).value_or(OnFloor(wanted));
    return {atBlock, atBlock};
  }

  Vec3 ProjectileFacing(int kind) const {
    const Ref<Entity> target = master_.currentTarget;
    switch (kind) {
      case kLikeMaster:
        return master_.fixedForward();
      case kTowardsMaster:
        return master_.feetPosition() - agent_.feetPosition();
      case kFromTargetToMaster:
        return target ? master_.feetPosition() - target->feetPosition() : Vec3(0);
      case kTowardsTarget:
        return target ? target->feetPosition() - agent_.feetPosition() : Vec3(0);
      default:
        return Vec3(0);
    }
  }

  Vec3 ServantFacing(Vec3 position) const {
    switch (record_.orientation_type) {
      case kAsMaster:
        return master_.fixedForward();
      case kAwayFromCenter:
        return position - Of(record_.center_type).feet;
      case kAwayFromReleaseTarget:
        return position - Of(kReleaseTarget).feet;
      default:
        return Vec3(0);
    }
  }

 private:
  Reference Of(int kind) const { return ReferenceOf(agent_.sourceSkill.get(), kind); }

  Vec3 Beside(int degrees) const {
    return Utils::PolarCoordinateConvert(Of(record_.center_type).feet, master_.fixedForward(), record_.radius,
                                         static_cast<float>(degrees));
  }

  Place OnFreeSide() const {
    const Vec3 center = Of(record_.center_type).feet;
    for (const Vec3& candidate : {Beside(record_.right_angle), Beside(-record_.right_angle)}) {
      const bool isFree = !engine::Physics::Raycast({center, candidate - center}, record_.radius);
      if (isFree) return {JustAboveFloor(candidate), candidate};
    }
    const Ref<Entity> caster = agent_.sourceSkill ? agent_.sourceSkill->entity : nullptr;
    const SceneObject& origin = caster ? *caster->Owner() : *master_.Owner();
    const Vec3 found = RadarEx::FindEmptyPlace(origin, record_.radius, Beside(record_.right_angle) - center, 0);
    const Vec3 place = WithHeight(found, master_.Owner()->Position().y);
    return {place, place};
  }

  Vec3 Unblocked(Vec3 position) const {
    if (record_.ajustType != kSearchAlongLine && record_.ajustType != kSearchAround) return position;
    const auto search =
        record_.ajustType == kSearchAlongLine ? Utils::GetEmptyPlaceByLinear : Utils::GetEmptyPlaceByRound;
    const Vec3 from = master_.feetPosition();
    const float radius = agent_.radius > 0 ? agent_.radius : record_.colliderRadius;
    return search(from, position - from, glm::distance(from, position), kSearchStepDegrees, radius);
  }

  const AgentEntity& agent_;
  const AgentVO& record_;
  const Entity& master_;
};

}  // namespace

Vec3 AgentEntity::PositionAt(std::span<const int> setpos) {
  const Placement placement(*this);
  if (agentVO->spawn_type == kServantLike) {
    const Placement::Place place = placement.BesideMaster();
    Owner()->SetPosition(place.stand);
    Logger::Debug(Logger::kSkill, nullptr, "<CreateAgent_Position>", agentVO->center_type, agentVO->radius,
                  agentVO->right_angle, place.stand.x, place.stand.y, place.stand.z, int{place.isBest},
                  agentVO->spawn_type);
    return place.nominal;
  }
  Vec3 position(0);
  if (agentVO->spawn_type == kAtOffset) {
    const auto [from, by] = placement.AtOffset(setpos);
    position = from + by;
    Logger::Debug(Logger::kSkill, nullptr, "<CreateAgent_Position_Offset>", by.x, by.y, by.z, position.x, position.y,
                  position.z);
  }
  if (agentVO->spawn_type == kPolar) position = placement.Polar();
  Logger::Debug(Logger::kSkill, nullptr, "<CreateAgent_Position_Common>", agentVO->spawn_argu1, agentVO->spawn_argu2,
                agentVO->spawn_argu3, agentVO->spawn_argu4, agentVO->spawn_type);
  Owner()->SetPosition(position);
  return position;
}

void AgentEntity::RotateTo(Vec3 position, std::span<const int> faceto) {
  const auto face = [this](Vec3 direction, int degrees) {
    const Vec3 level = engine::Normalize(Flat(direction));
    if (level != Vec3(0)) Owner()->SetForward(Turned(level, static_cast<float>(degrees)));
  };
  const Placement placement(*this);
  Logger::Debug(Logger::kSkill, nullptr, "<CreateAgent_Rotation>", agentVO->orientation_type,
                agentVO->orientation_angle);
  if (IsServant())
    face(placement.ServantFacing(position), agentVO->orientation_angle);
  else if (IsOverride(faceto, 2))
    face(placement.ProjectileFacing(faceto[0]), faceto[1]);
  else
    face(placement.ProjectileFacing(agentVO->spawn_direction), agentVO->spawn_angle);
}

}  // namespace Tolvane
