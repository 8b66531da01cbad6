// The door to "motion.xml": bullet templates, bullet pools and emitters.
#pragma once

#include <memory>
#include <string>

namespace Tolvane {

class Bullet;
struct BulletTPL;
class Emit;

// The file is read and indexed once a run. Templates are built from it once a battle, random values included.
struct BulletFactory {
  static constexpr const char* motionConfPath = "Config/xmlConf/motion.xml";

  static std::string PoolId(const std::string& motionId, const std::string& path) { return motionId + "-" + path; }

  // Builds the template unless it is cached. Returns null, with an error line, for an unknown or malformed one.
  static std::shared_ptr<const BulletTPL> SaveTPL(const std::string& motionId);
  static std::shared_ptr<const BulletTPL> GetTPL(const std::string& motionId);  // the cached one, or null

  // Adds a pool of `max` bullets with the model at `path`, unless there is one of that id.
  static void SaveBullet(const std::string& poolId, const std::string& path, int max = 1);
  static std::shared_ptr<Bullet> GetBullet(const std::string& poolId);  // null without such a pool

  static std::shared_ptr<Emit> GetEmit(const std::string& poolId);  // a new one; null for an unknown or malformed one
  static void Clear();                                              // with the battle's data
};

}  // namespace Tolvane
