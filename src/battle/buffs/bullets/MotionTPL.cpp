#include "battle/buffs/bullets/MotionTPL.h"

#include <pugixml.hpp>

#include "battle/buffs/bullets/MotionBezier.h"
#include "battle/buffs/bullets/MotionGroup.h"
#include "battle/buffs/bullets/MotionLine.h"
#include "battle/buffs/bullets/Words.h"
#include "engine/base/Text.h"

namespace Tolvane {
namespace {

constexpr int kMaxDepth = 32;  // of groups within groups

constexpr Word<Facing::FaceTo> kFaceTo[] = {
    {"MOTION_DIRECTION", Facing::FACETO_DIRECTION},
    {"MOTION_FRONT", Facing::FACETO_DIRECTION},
    {"MOTION_TARGET", Facing::FACETO_TARGET},
    {"MOTION_VISUAL_POINT", Facing::FACETO_VISUAL_POINT},
};
constexpr Word<Facing::FaceToStart> kFaceToStart[] = {
    {"MOTION_START_RANDOM", Facing::FACETO_START_RANDOM},
    {"MOTION_START_TANGENT", Facing::FACETO_START_RANDOM_TANGENT},
    {"MOTION_START_TARGET", Facing::FACETO_START_TARGET},
};
constexpr Word<LineFlight::Direction> kDirections[] = {
    {"TO_TARGET", LineFlight::DIR_TARGET},   {"TO_GROUND", LineFlight::DIR_GROUND},
    {"TO_SKY", LineFlight::DIR_SKY},         {"TO_FRONT", LineFlight::DIR_FRONT},
    {"TO_DIRECTION", LineFlight::DIR_FRONT}, {"TO_TARGET_DIRECTION", LineFlight::DIR_TARGET_DIR},
};
constexpr Word<MotionGroupTPL::Type> kGroupTypes[] = {
    {"parallel", MotionGroupTPL::TYPE_PARALLEL},
    {"sequence", MotionGroupTPL::TYPE_SEQUENCE},
};

using Reader = std::unique_ptr<MotionTPL> (*)(const pugi::xml_node&);

template <class T>
std::unique_ptr<MotionTPL> Read(const pugi::xml_node& element) {
  return std::make_unique<T>(element);
}

constexpr Word<Reader> kElements[] = {
    {"motion-line", &Read<MotionLineTPL>},
    {"motion-trace", &Read<MotionTraceTPL>},
    {"motion-restrict-trace", &Read<MotionRestrictTraceTPL>},
    {"motion-follow", &Read<MotionLineSegmentTPL>},
    {"motion-round", &Read<MotionRoundTPL>},
    {"motion-sleep", &Read<MotionSleepTPL>},
    {"motion-projectile", &Read<MotionProjectileTPL>},
    {"motion-group", &Read<MotionGroupTPL>},
    {"motion-bezier", &Read<MotionBezierTPL>},
    {"motion-bezier-disturbance", &Read<MotionBezierDistuibanceTPL>},
};

int StrictInt(const pugi::xml_node& element, const char* name) {
  const std::optional<int> number = engine::Text::ToInt(element.attribute(name).value());
  if (!number) throw BaseTPL::FormatError(element, name);
  return *number;
}

}  // namespace

// --- reading

std::unique_ptr<MotionTPL> MotionTPL::Parse(const pugi::xml_node& element, int depth) {
  const Reader read = MeaningOf(element.name(), kElements);
  if (!read) return nullptr;
  if (depth > kMaxDepth) throw std::runtime_error("its motions are nested too deeply");
  std::unique_ptr<MotionTPL> tpl = read(element);
  for (const pugi::xml_node& each : element.children()) {
    if (auto child = Parse(each, depth + 1)) tpl->children.push_back(std::move(child));
  }
  return tpl;
}

MotionTPL::MotionTPL(const pugi::xml_node& element)
    : life(ParseFloat(element, "life")),
      facing{.faceTo = MeaningOf(ParseText(element, "faceTo"), kFaceTo),
             .faceToStart = MeaningOf(ParseText(element, "faceToStart"), kFaceToStart),
             .faceToSpeed = ParseFloat(element, "faceToSpeed"),
             .axis = ParseVector(element, "rotateAxis"),
             .angle = static_cast<float>(ParseInt(element, "rotateAngle")),
             .rotSpeed = ParseFloat(element, "rotateSpeed")} {}

MotionLineTPL::MotionLineTPL(const pugi::xml_node& element)
    : MotionTPL(element),
      flight{.dir = MeaningOf(ParseText(element, "direction"), kDirections),
             .speed = ParseFloat(element, "speed"),
             .acc = ParseFloat(element, "acc"),
             .accMin = ParseFloat(element, "accMin"),
             .accMax = ParseFloat(element, "accMax"),
             .accReduceRate = ParseFloat(element, "accReduceRate")} {
  ParseInt(element, "time");
}

MotionRestrictTraceTPL::MotionRestrictTraceTPL(const pugi::xml_node& element)
    : MotionTraceTPL(element), angleLimit(ParseInt(element, "directionLimitAngle")) {}

MotionLineSegmentTPL::MotionLineSegmentTPL(const pugi::xml_node& element)
    : MotionLineTPL(element), offset(ParseVector(element, "offset")) {}

MotionBezierTPL::MotionBezierTPL(const pugi::xml_node& element)
    : MotionTPL(element),
      controllPointRate(ParseFloat(element, "controlPointRate")),
      speed(StrictInt(element, "speed")) {}

MotionProjectileTPL::MotionProjectileTPL(const pugi::xml_node& element)
    : MotionTPL(element),
      acc(ParseFloat(element, "acc")),
      accReduceRate(ParseFloat(element, "accReduceRate")),
      speedH(ParseMetaValue(element, "speedH")),
      speedV(ParseMetaValue(element, "speedV")) {}

MotionRoundTPL::MotionRoundTPL(const pugi::xml_node& element)
    : MotionTPL(element), angle(ParseInt(element, "angle")), radius(ParseInt(element, "radius")) {
  ParseInt(element, "speed");
  ParseInt(element, "speedLimit");
  ParseFloat(element, "acc");
  ParseBool(element, "smoothly");
}

MotionGroupTPL::MotionGroupTPL(const pugi::xml_node& element)
    : MotionTPL(element), type(FirstMeaningIn(ParseText(element, "type"), kGroupTypes, TYPE_PARALLEL)) {
  ParseInt(element, "loops");
}

// --- making motions

std::unique_ptr<Motion> MotionSleepTPL::Create(Bullet& bullet) const {
  return std::make_unique<MotionSleep>(bullet, *this);
}

std::unique_ptr<Motion> MotionLineTPL::Create(Bullet& bullet) const {
  return std::make_unique<MotionLine>(bullet, *this);
}

std::unique_ptr<Motion> MotionTraceTPL::Create(Bullet& bullet) const {
  return std::make_unique<MotionTrace>(bullet, *this);
}

std::unique_ptr<Motion> MotionRestrictTraceTPL::Create(Bullet& bullet) const {
  return std::make_unique<MotionRestrictTrace>(bullet, *this);
}

std::unique_ptr<Motion> MotionLineSegmentTPL::Create(Bullet& bullet) const {
  return std::make_unique<MotionLineSegment>(bullet, *this);
}

std::unique_ptr<Motion> MotionBezierDistuibanceTPL::Create(Bullet& bullet) const {
  return std::make_unique<MotionBezierDisturbance>(bullet, *this);
}

std::unique_ptr<Motion> MotionBezierTPL::Create(Bullet& bullet) const {
  return std::make_unique<MotionBezier>(bullet, *this);
}

std::unique_ptr<Motion> MotionProjectileTPL::Create(Bullet& bullet) const {
  return std::make_unique<MotionProjectile>(bullet, *this);
}

std::unique_ptr<Motion> MotionRoundTPL::Create(Bullet& bullet) const {
  return std::make_unique<MotionRound>(bullet, *this);
}

std::unique_ptr<Motion> MotionGroupTPL::Create(Bullet& bullet) const {
  std::unique_ptr<MotionGroup> group;
  if (type == TYPE_SEQUENCE)
    group = std::make_unique<MotionGroupSequence>(bullet, *this);
  else
    group = std::make_unique<MotionGroupParallel>(bullet, *this);
  for (const auto& child : children) group->AddMotion(child->Create(bullet));
  return group;
}

}  // namespace Tolvane
