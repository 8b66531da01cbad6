// The templates of motions: one class for each "motion-..." element of "motion.xml".
#pragma once

#include <memory>
#include <vector>

#include "battle/buffs/bullets/BaseTPL.h"

namespace Tolvane {

class Bullet;
class Motion;

// How a motion turns the bullet.
struct Facing {
  enum FaceTo { FACETO_NULL, FACETO_DIRECTION, FACETO_TARGET, FACETO_VISUAL_POINT };  // FACETO_NULL spins
  enum FaceToStart { FACETO_START_NULL, FACETO_START_RANDOM, FACETO_START_RANDOM_TANGENT, FACETO_START_TARGET };

  FaceTo faceTo = FACETO_NULL;
  FaceToStart faceToStart = FACETO_START_NULL;
  float faceToSpeed = 0;          // 0 faces the target at once, any other value smoothly
  Vec3 axis{};                    // of the spin
  float angle = 0, rotSpeed = 0;  // their product is the spin in degrees a second
};

// How a motion of the line family gains and loses speed.
struct LineFlight {
  enum Direction { DIR_NULL, DIR_TARGET, DIR_GROUND, DIR_SKY, DIR_DIRECTION, DIR_FRONT, DIR_TARGET_DIR };

  Direction dir = DIR_NULL;
  float speed = 0;  // metres a second
  float acc = 0, accMin = 0, accMax = 0;
  float accReduceRate = 0;  // what `acc` loses in a second
};

// Attributes that no motion reads are checked like the others, but not kept.
struct MotionTPL : BaseTPL {
  // The template of a motion element with all below it; null for an unknown name. Throws a std::runtime_error.
  static std::unique_ptr<MotionTPL> Parse(const pugi::xml_node& element, int depth = 0);

  explicit MotionTPL(const pugi::xml_node& element);
  virtual ~MotionTPL() = default;
  virtual std::unique_ptr<Motion> Create(Bullet& bullet) const = 0;

  float life;  // seconds; 0 is unlimited
  Facing facing;
  std::vector<std::unique_ptr<MotionTPL>> children;  // only groups use them
};

struct MotionSleepTPL : MotionTPL {
  using MotionTPL::MotionTPL;
  std::unique_ptr<Motion> Create(Bullet& bullet) const override;
};

struct MotionLineTPL : MotionTPL {
  explicit MotionLineTPL(const pugi::xml_node& element);
  std::unique_ptr<Motion> Create(Bullet& bullet) const override;

  LineFlight flight;
};

struct MotionTraceTPL : MotionLineTPL {
  using MotionLineTPL::MotionLineTPL;
  std::unique_ptr<Motion> Create(Bullet& bullet) const override;
};

struct MotionRestrictTraceTPL : MotionTraceTPL {
  explicit MotionRestrictTraceTPL(const pugi::xml_node& element);
  std::unique_ptr<Motion> Create(Bullet& bullet) const override;

  int angleLimit;  // degrees a step
};

struct MotionLineSegmentTPL : MotionLineTPL {
  explicit MotionLineSegmentTPL(const pugi::xml_node& element);
  std::unique_ptr<Motion> Create(Bullet& bullet) const override;

  Vec3 offset;
};

struct MotionBezierDistuibanceTPL : MotionLineTPL {
  using MotionLineTPL::MotionLineTPL;
  std::unique_ptr<Motion> Create(Bullet& bullet) const override;
};

struct MotionBezierTPL : MotionTPL {
  explicit MotionBezierTPL(const pugi::xml_node& element);
  std::unique_ptr<Motion> Create(Bullet& bullet) const override;

  float controllPointRate;  // the sideways bulge, as a share of the distance
  int speed;
};

struct MotionProjectileTPL : MotionTPL {
  explicit MotionProjectileTPL(const pugi::xml_node& element);
  std::unique_ptr<Motion> Create(Bullet& bullet) const override;

  float acc, accReduceRate;  // of the vertical part
  MetaValue speedH, speedV;
};

struct MotionRoundTPL : MotionTPL {
  explicit MotionRoundTPL(const pugi::xml_node& element);
  std::unique_ptr<Motion> Create(Bullet& bullet) const override;

  int angle;  // degrees a step
  int radius;
};

struct MotionGroupTPL : MotionTPL {
  enum Type { TYPE_PARALLEL = 1, TYPE_SEQUENCE = 2 };

  explicit MotionGroupTPL(const pugi::xml_node& element);
  std::unique_ptr<Motion> Create(Bullet& bullet) const override;

  Type type;
};

}  // namespace Tolvane
