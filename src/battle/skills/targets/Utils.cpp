/*
 * Computes directions and free places on the battlefield, and holds small helpers for scene
 * objects, ranks and text files. The place searches send rays from a start point, try a preferred
 * heading first and then turn away from it in steps until a ray is free. RadarEx does the same
 * around an object, but also wants the neighbouring directions free. When a search finds nothing
 * it still returns a place, so callers cannot tell from the result that it failed.
 */
#include "battle/skills/targets/Utils.h"

#include "assets/AssetsManager.h"
#include "assets/AssetsbundleUtil.h"
#include "audio/AudioManager.h"
#include "battle/fx/ParticlesCoin.h"
#include "battle/levels/runtime/BattlePlayerSettingManager.h"
#include "battle/units/AssetsUtils.h"
#include "battle/units/GroundMath.h"
#include "battle/units/Hierarchy.h"
#include "battle/units/hero/HeroEntity.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/files/Files.h"
#include "engine/physics/Physics.h"

namespace Tolvane {
namespace {

using engine::Normalize;
using engine::Physics;
using engine::RayHit;

// The object is checked first, so a hit without one does not count as a block.
bool IsBlock(const RayHit& hit) { return hit.object && hit.object->Name().starts_with("block"); }

// The nearest hit on the way from `from` to `to`, and up to `beyond` metres further.
std::optional<RayHit> FirstHit(Vec3 from, Vec3 to, float beyond = 0) {
  // Two points that coincide give no direction for a ray, so this counts as no hit.
  if (engine::Near(from, to)) return std::nullopt;
  return Physics::Raycast({from, to - from}, glm::distance(from, to) + beyond);
}

std::optional<RayHit> FirstHitAtBodyHeight(Vec3 from, Vec3 to) {
  // Both ends get the same height, which keeps the ray level whatever the heights of the given
  // points.
  float height = FloorHeight() + 1;
  return FirstHit(WithHeight(from, height), WithHeight(to, height));
}

// The first rank of each colour.
constexpr std::array kColorStarts{1, 2, 4, 7, 11};
// Higher ranks have no strips, though GetColorByRank still gives them the last colour.
constexpr int kLastRank = 15;

void Place(SceneObject& object, Vec3 position, bool isLocal) {
  if (isLocal) return object.SetLocalPosition(position);
  object.SetPosition(position);
}

}  // namespace

// --- Directions

Vec3 Utils::RotateVectorByY(Vec3 vector, float angle) { return angle == 0 ? vector : Turned(vector, angle); }

Vec3 Utils::GetDirByDirs(Vec3 from, Vec3 to, float absAngle) {
  constexpr float kRightAngle = 90;
  // The limit is checked before anything else, so even two equal directions give the zero vector
  // here.
  if (absAngle > kRightAngle) return Vec3(0);
  from = Flat(from);
  to = Flat(to);
  float angle = engine::Angle(from, to);
  if (engine::Near(Normalize(from), Normalize(to)) || angle > kRightAngle) return Normalize(from);
  // The smaller angle keeps the turn from passing `to`. With 60 degrees between them and a limit
  // of 45 it turns by 45; with 30 between them it turns by 30 and meets `to`.
  float turn = std::min(absAngle, angle);
  return RotateVectorByY(from, IsOnLeft(from, to) ? turn : -turn);
}

Vec3 Utils::PolarCoordinateConvert(Vec3 origin, Vec3 direction, float radius, float angle) {
  // With direction +z, radius 3 and angle 90 the result lies 3 metres towards +x from the origin.
  // The length of `direction` has no effect.
  return origin + Normalize(RotateVectorByY(direction, angle)) * radius;
}

// Comparing squares saves the root; a distance of exactly `range` is outside.
bool Utils::inRange(float range, Vec3 pos1, Vec3 pos2) { return glm::dot(pos1 - pos2, pos1 - pos2) < range * range; }

void Utils::LookAtPosition(SceneObject& transform, Vec3 position) { transform.LookAt(position); }

void Utils::LookAtDirection(SceneObject& transform, Vec3 direction) {
  // LookAt wants a point, so the direction is added to the object's own position.
  transform.LookAt(transform.Position() + direction);
}

// --- Rays

bool Utils::IsHitBlock(Vec3 from, Vec3 to) {
  Vec3 way = Flat(to - from);
  if (engine::Near(way, Vec3(0))) return false;
  struct Hits : std::vector<RayHit> {};  // kept for its capacity
  Hits& hits = engine::Services::Get<Hits>();
  // All hits are collected, because another collider standing before the block would hide it from
  // a search for the nearest hit.
  Physics::RaycastAll(hits, {from, way}, glm::length(way));
  return std::ranges::any_of(hits, IsBlock);
}

std::optional<Vec3> Utils::HitBlockPoint(Vec3 from, Vec3 to) {
  std::optional<RayHit> hit = FirstHit(OnFloor(from), OnFloor(to));
  return hit ? std::optional(hit->point) : std::nullopt;
}

Vec3 Utils::CompareNestPoint(Vec3 soursepoint, Vec3 point1, Vec3 point2) {
  return glm::distance(soursepoint, point1) < glm::distance(soursepoint, point2) ? point1 : point2;
}

std::optional<Vec3> Utils::HitEntityPoint(Vec3 from, Vec3 to, const SceneObject& target) {
  std::optional<RayHit> hit = FirstHitAtBodyHeight(from, to);
  // Something else standing before the target gives no point, even if the line goes on to meet the
  // target.
  return hit && hit->object == &target ? std::optional(hit->point) : std::nullopt;
}

Vec3 Utils::HitEntityPoint(Vec3 from, Vec3 to, std::string_view name) {
  std::optional<RayHit> hit = FirstHitAtBodyHeight(from, to);
  return hit && hit->object->Name() == name ? hit->point : Vec3(0);
}

Vec3 Utils::HitBlockPointRot(Vec3 from, Vec3 to, Vec3 center) {
  constexpr float kClearance = 1.2f;
  constexpr int kTurnStep = 10, kMaxTurn = 100;
  std::optional<RayHit> hit = FirstHit(from, to, kClearance);
  // The probe reaches 1.2 metres past `to`, so a free way also leaves that much room behind the
  // point.
  if (!hit) return to;

  Vec3 farthest = IsBlock(*hit) ? hit->point : to;
  // The turns go 10, -10, 20, -20 and so on up to 100 to each side, so the smallest free turn
  // wins, with the positive side first. That is 20 rays at most, and they start at `center`, not
  // at `from`.
  for (int turn = kTurnStep; turn <= kMaxTurn; turn += kTurnStep) {
    for (int angle : {turn, -turn}) {
      Vec3 turned = center + RotateVectorByY(to - center, static_cast<float>(angle));
      hit = FirstHit(center, turned, kClearance);
      if (!hit) return turned;
      // Another collider rules out its direction, but only a block's hit point is remembered.
      if (IsBlock(*hit) && hit->distance > glm::distance(center, farthest)) farthest = hit->point;
    }
  }
  return farthest + Normalize(center - hit->point) * kClearance;
}

// The angle plays no part here; the argument list matches that of GetEmptyPlaceByRound.
Vec3 Utils::GetEmptyPlaceByLinear(Vec3 sourcePlaces, Vec3 direction, float length, int, float radius) {
  Vec3 heading = Normalize(direction);
  Vec3 goal = sourcePlaces + heading * (length + radius);
  if (!IsHitBlock(sourcePlaces, goal)) return goal;
  std::optional<Vec3> block = HitBlockPoint(sourcePlaces, goal);
  // The two rays run at different heights, so the one along the floor can miss a block that the
  // first one met.
  if (!block) return OnFloor(goal);
  // With length 4 and radius 1 on the floor, the goal lies 5 metres ahead; a hit at 3 metres gives
  // a place at 2. A hit nearer than the radius is returned itself, since backing off would lead
  // past the start.
  return glm::distance(sourcePlaces, *block) > radius ? *block - heading * radius : *block;
}

Vec3 Utils::GetEmptyPlaceByRound(Vec3 sourcePlaces, Vec3 direction, float length, int angle, float radius) {
  Vec3 goal = sourcePlaces + Normalize(direction) * (length + radius);
  if (!IsHitBlock(sourcePlaces, goal)) return goal;
  // An angle of 45 gives 4 steps, and the loop tries -45, 45, -90, 90, -135 and 135, but not
  // straight back. An angle of 0 or less, or above 90, leaves only the heading straight ahead.
  int steps = angle > 0 ? 180 / angle : 0;
  for (int step = 1; step < steps; ++step) {
    for (int turn : {-step * angle, step * angle}) {
      Vec3 place = PolarCoordinateConvert(sourcePlaces, direction, length, static_cast<float>(turn));
      if (!IsHitBlock(sourcePlaces, place)) return place;
    }
  }
  // Staying in place is the answer when every heading tried is blocked.
  return sourcePlaces;
}

// --- Objects and ranks

void Utils::MoveToFaraway(SceneObject& obj, bool isLocal) {
  Place(obj, {-10000, 0, -10000}, isLocal);
  obj.SetActive(false);
}

void Utils::MoveToCurrent(SceneObject& obj, bool isLocal) {
  // The object is placed before it is activated, so it does not become active at its faraway
  // place.
  Place(obj, Vec3(0), isLocal);
  obj.SetActive(true);
}

Ref<SceneObject> Utils::GetCallSkillServant(const std::string& name) {
  Ref<SceneObject> model = Mirel::Level::BattlePlayerSettingManager::GetInstance().GetCallSkillServantByName(name);
  if (!model) {
    UtilLog::LogError(" cache servant prefab failed");
    return AssetsManager::LoadAndInstantiate(AssetsUtils::GetCallSkillServantPrefabURL(name),
                                             AssetsManager::AssetsType::Mob);
  }
  // The parent comes first, because the position set next is local to it. A freshly loaded model
  // skips both steps.
  model->SetParent(Hierarchy::callskillServantContainer());
  MoveToCurrent(*model, true);
  return model;
}

void Utils::CreateGolds(const SceneObject& transform) {
  constexpr int kCoins = 7;
  constexpr int64_t kCoinSound = 99170100175;
  // Without a hero the coins fly away from the origin.
  Vec3 hero = HeroEntity::instance ? HeroEntity::instance->Owner()->LocalPosition() : Vec3(0);
  ParticlesCoin::Emit(kCoins, transform.LocalPosition(), transform.LocalPosition() - hero);
  UtilLog::LogError("-------");
  Mirel::Core::Manager::Audio::AudioManager::PlaySound(kCoinSound);
}

int Utils::GetColorByRank(int rank) {
  // The count of colour starts not above the rank is the colour. Rank 5 has 1, 2 and 4 below it,
  // so colour 3. Ranks below 1 count none and are raised to colour 1.
  return std::max(1, static_cast<int>(std::ranges::upper_bound(kColorStarts, rank) - kColorStarts.begin()));
}

int Utils::GetRankStripNum(int rank) {
  // Rank 9 has colour 4, which starts at 7, so it has 2 strips; the first rank of a colour has
  // none.
  return rank >= 1 && rank <= kLastRank ? rank - kColorStarts[GetColorByRank(rank) - 1] : 0;
}

// --- Text files

void Utils::Write(const std::string& path, std::string_view text, const std::string& fileName,
                  const std::string& tail) {
  // A missing file is left missing: the text is dropped without a message.
  if (std::string file = path + fileName + tail; engine::Files::Exists(file)) engine::Files::Append(file, text);
}

std::vector<std::string> Utils::ReadAll(const std::string& path) { return AssetsbundleUtil::ReadFile(path); }

std::vector<std::string>& Utils::ConvertAll(std::vector<std::string>& list) {
  constexpr std::string_view kKey = "path: ";
  for (std::string& line : list) {
    std::string trimmed = engine::Text::Trim(line);
    // The test looks at the trimmed line but the insertion goes into the original, so "  path:
    // a/b" becomes "  path: __root__/a/b" with its indentation. Lines already converted are
    // skipped, which makes a second run harmless.
    if (trimmed.starts_with(kKey) && !trimmed.starts_with("path: __root__"))
      line.insert(line.find(kKey) + kKey.size(), "__root__/");
  }
  return list;
}

void Utils::WriteAll(const std::string& fileName, const std::vector<std::string>& all) {
  engine::Files::Write(fileName, CombinList(all));
}

std::string Utils::CombinList(const std::vector<std::string>& list) {
  std::string text;
  for (const std::string& line : list) text += line + "\n";
  return text;
}

// --- RadarEx

Vec3 RadarEx::FindEmptyPlace(const SceneObject& origin, float range, Vec3 initDirection, float favAngle) {
  constexpr float kScanStep = 20;
  return RadarEx(origin, range, initDirection, favAngle).ScanEmptyPlace(kScanStep);
}

// The position is copied, so the scan keeps its centre if the object moves later.
RadarEx::RadarEx(const SceneObject& origin, float range, Vec3 direction, float favAngle)
    : origin_(origin.Position()), range_(range), direction_(direction), favAngle_(favAngle) {}

Vec3 RadarEx::ScanEmptyPlace(float angle) const {
  constexpr float kMargin = 0.5f;  // kept to the end of the probe
  std::optional<float> free = FindFreeAngle(angle);
  if (!free) UtilLog::Log("================================== can not find the right place .");
  // The place lies half a metre short of the probe's end: a range of 5 gives 4.5 metres, provided
  // the direction has length 1.
  return origin_ + GetDirectionVector(free.value_or(favAngle_)) * (range_ - kMargin);
}

std::optional<float> RadarEx::FindFreeAngle(float step) const {
  // The check of `step` comes before the division. A step of 20 allows 9 candidates; with a
  // favourite angle of 30 they run 30, 50 up to 170, and the ninth, 190, ends the search. Each is
  // mirrored about the initial direction, so 50 is paired with -50.
  for (int index = 0; step > 0 && static_cast<float>(index) < 180 / step; ++index) {
    std::optional<float> angle = GetAngleOffset(step, index);
    if (!angle) {
      UtilLog::Log("================================== int.MinValue   ");
      break;
    }
    // The mirrored angle is tried only when the angle itself is blocked, not when one of its neighbours is.
    if (CheckDirectionEmpty(*angle)) {
      if (ConfirmIsEmpty(*angle)) return angle;
    } else if (CheckDirectionEmpty(-*angle) && ConfirmIsEmpty(-*angle)) {
      return -*angle;
    }
  }
  return std::nullopt;
}

std::optional<float> RadarEx::GetAngleOffset(float angle, int index) const {
  float candidate = favAngle_ + angle * static_cast<float>(index);
  // The favourite angle itself is accepted even above 180; the limit applies to the later
  // candidates.
  return index == 0 || candidate <= 180 ? std::optional(candidate) : std::nullopt;
}

bool RadarEx::CheckDirectionEmpty(float angleOffset) const {
  constexpr Vec3 kProbeLift{0, 0.5f, 0};
  std::vector<RayHit> hits = Physics::RaycastAll({origin_ + kProbeLift, GetDirectionVector(angleOffset)}, range_);
  UtilLog::Log("================================== CheckDirectionEmpty ::: {}::::   ---> {}", angleOffset, hits.size());
  // The player alone does not block a direction, but the player together with any other collider
  // does.
  return hits.empty() || (hits.size() == 1 && hits.front().object->Name() == "Player");
}

bool RadarEx::ConfirmIsEmpty(float angleOffset) const {
  constexpr float kNeighbour = 10;
  // The angle itself is not probed here; FindFreeAngle has done that before.
  return CheckDirectionEmpty(angleOffset - kNeighbour) && CheckDirectionEmpty(angleOffset + kNeighbour);
}

}  // namespace Tolvane
