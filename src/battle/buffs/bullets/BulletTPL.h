// What one <emit> element of "motion.xml" describes: an emitter and its bullet.
//
//   <emit id="arrow">
//     <bullet>
//       <motion-trace speed="SYS_SPD" faceTo="MOTION_DIRECTION"/>
//       <hit-listenner blocks="ENTITY" colliderRadius="SYS_RADIUS" maxHitCount="1"/>
//       <complete-listenner trigger="LIFE_BY_HIT_COUNT"/>
//     </bullet>
//   </emit>
//
// All constructors throw a FormatError for an attribute that cannot be read, whether or not anything uses it.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "battle/buffs/bullets/MotionTPL.h"

namespace Tolvane {

struct HitListenerTPL : BaseTPL {
  // A bullet stops on exactly one kind. TAG_ALL, for a "blocks" that names none, stops on nothing.
  enum Tag { TAG_ENTITY = 1, TAG_BLOCK = 2, TAG_GROUND = 4, TAG_ALL = 7 };

  explicit HitListenerTPL(const pugi::xml_node& element);

  int maxHitCount;
  float colliderRadius;
  Tag tag;
  std::string bone;  // of the target, to stick to; empty for the target itself
  bool isBind;       // sticks to the target that it hits
  bool isRayCheck;   // also looks for the target along its step
};

struct CompleteListenerTPL : BaseTPL {
  // Any bullet also completes when its agent's time is up or its target is lost.
  enum Trigger { LIFE_BY_NULL, LIFE_BY_MOTION_END, LIFE_BY_TIME, LIFE_BY_HIT_COUNT };
  static constexpr std::string_view TRIGGER_EVENT_SKILL = "SKILL";  // completion counts as a hit first

  explicit CompleteListenerTPL(const pugi::xml_node& element);

  Trigger trigger;
  std::string triggerEvent;
  float destroyDelay;  // seconds between completion and destruction
};

struct BulletTPL : BaseTPL {
  static constexpr int CacheCount = 1;  // bullets that a new pool holds

  explicit BulletTPL(const pugi::xml_node& element);

  std::unique_ptr<MotionTPL> motion;  // may be null
  std::optional<HitListenerTPL> hitTPL;
  std::optional<CompleteListenerTPL> completeTPL;  // without one the bullet lasts as long as its agent
};

struct EmitTPL : BaseTPL {
  enum Type { EMIT_TYPE_DEFAULT, EMIT_TYPE_GROUP, EMIT_TYPE_3D, EMIT_TYPE_TIME_3D };

  explicit EmitTPL(const pugi::xml_node& element);

  Type type;
  std::optional<Vec3> baseDir;  // the shooter's axis from which a fan starts; otherwise the world's forward axis
  Vec3 rotateOffset;            // degrees from one bullet of a fan to the next
  int count;                    // bullets in a fan
  Vec3 groupBaseDirRotate;      // degrees from one timed fan to the next
  float groupInterval;          // seconds between timed fans
  std::vector<float> data;      // the control rates of a "group" emitter
};

}  // namespace Tolvane
