/*
 * Reads bullet and emitter templates from the motion file when they are first asked for, and makes
 * emitters and pooled bullets. Templates are cached by id until `Clear`. `SaveTPL` has to come
 * before `GetTPL`, which only looks into the cache, and `GetBullet` needs a pool under its id,
 * such as `SaveBullet` adds.
 */
#include "battle/buffs/bullets/BulletFactory.h"

#include <pugixml.hpp>

#include "assets/AssetsManager.h"
#include "battle/buffs/bullets/BulletTPL.h"
#include "battle/buffs/bullets/Emit.h"
#include "battle/pools/PoolCollection.h"
#include "battle/pools/SimpleObjectPool.h"
#include "core/UtilLog.h"
#include "engine/core/Services.h"
#include "engine/data/Xml.h"

namespace Tolvane {
namespace {

class MotionFile {
 public:
  MotionFile() {
    const std::optional<std::string> text = AssetsManager::LoadStreamReader(BulletFactory::motionConfPath);
    if (text) document_ = engine::ParseXml(*text);
    // A file that is missing and one that cannot be parsed both end here. The map then stays empty
    // and each `Find` returns a null node.
    if (!document_) {
      engine::Log::Error("{} cannot be read: there will be no bullets", BulletFactory::motionConfPath);
      return;
    }
    // Finds emit elements at any depth. `try_emplace` ignores a repeated id, and elements without
    // an id share the empty one.
    for (const pugi::xpath_node& emit : document_->select_nodes("//emit"))
      emits_.try_emplace(emit.node().attribute("id").value(), emit.node());
  }

  pugi::xml_node Find(const std::string& id) const {
    const auto found = emits_.find(id);
    return found == emits_.end() ? pugi::xml_node() : found->second;
  }

 private:
  // Owns the nodes that the map refers to, so it has to live as long as the map.
  std::unique_ptr<pugi::xml_document> document_;
  std::unordered_map<std::string, pugi::xml_node> emits_;  // the first of each id
};

// A null entry stands for a template that could not be built, so that each fault is logged once a battle.
template <class T>
using Cache = std::unordered_map<std::string, std::shared_ptr<const T>>;

// Two caches, because one id stands for both an emit element and the bullet inside it.
struct Templates {
  Cache<BulletTPL> bullets;
  Cache<EmitTPL> emits;
};
Templates& Cached() { return engine::Services::Get<Templates>(); }

pugi::xml_node FindEmit(const std::string& id) { return engine::Services::Get<MotionFile>().Find(id); }

template <class T>
std::shared_ptr<const T> Build(const pugi::xml_node& element, const std::string& id) {
  try {
    // The template's constructor does the parsing, so a FormatError from any attribute arrives
    // below and turns into a log line and null.
    return std::make_shared<T>(element);
  } catch (const std::runtime_error& error) {
    UtilLog::LogError("{}, emit {}: {}", BulletFactory::motionConfPath, id, error.what());
    return nullptr;
  }
}

std::shared_ptr<const BulletTPL> ReadBullet(const std::string& id) {
  // An unknown id gives a null node, whose first child is null as well, so the type test covers
  // both a missing emit and one without a bullet element in front.
  const pugi::xml_node bullet = FindEmit(id).first_child();
  if (bullet.type() == pugi::node_element) return Build<BulletTPL>(bullet, id);
  UtilLog::LogError("No such bullet in xml: {} emitID : {}", BulletFactory::motionConfPath, id);
  return nullptr;
}

std::shared_ptr<const EmitTPL> ReadEmit(const std::string& id) {
  if (const pugi::xml_node emit = FindEmit(id)) return Build<EmitTPL>(emit, id);
  UtilLog::LogWarning("No such xml node");
  return nullptr;
}

template <class T, class Read>
std::shared_ptr<const T> CachedOrRead(Cache<T>& cache, const std::string& id, Read read) {
  // The entry is made before reading, so a failed read leaves its null behind and later calls
  // return that without trying again. `read` must not add to the same cache: a rehash would
  // invalidate `entry`.
  const auto [entry, isNew] = cache.try_emplace(id);
  if (isNew) entry->second = read(id);
  return entry->second;
}

}  // namespace

std::shared_ptr<const BulletTPL> BulletFactory::SaveTPL(const std::string& motionId) {
  return CachedOrRead(Cached().bullets, motionId, ReadBullet);
}

std::shared_ptr<const BulletTPL> BulletFactory::GetTPL(const std::string& motionId) {
  const auto found = Cached().bullets.find(motionId);
  // Null means either that the template was never saved or that it could not be built.
  return found == Cached().bullets.end() ? nullptr : found->second;
}

void BulletFactory::SaveBullet(const std::string& poolId, const std::string& path, int max) {
  PoolCollection::AddPool(poolId, SimpleObjectPool::NewObjectPool<Bullet>(poolId, path, max));
}

std::shared_ptr<Bullet> BulletFactory::GetBullet(const std::string& poolId) {
  const std::shared_ptr<SimpleObjectPool> pool = PoolCollection::GetPool(poolId);
  // The pool lends a handle, and `shared_from_this` turns it into shared ownership for the caller.
  // Null if there is no such pool or it lends nothing.
  const Ref<Bullet> bullet = pool ? pool->Borrow<Bullet>() : nullptr;
  return bullet ? bullet->shared_from_this() : nullptr;
}

std::shared_ptr<Emit> BulletFactory::GetEmit(const std::string& poolId) {
  // The template is looked up by the id taken from the pool id, so pools with the same id share
  // it. The emitter itself is new in each call.
  const auto tpl = CachedOrRead(Cached().emits, SimpleObjectPool::GetID(poolId), ReadEmit);
  if (!tpl) return nullptr;
  switch (tpl->type) {
    case EmitTPL::EMIT_TYPE_GROUP:
      return std::make_shared<Emit4Group>(poolId, tpl->data);
    case EmitTPL::EMIT_TYPE_3D:
      return std::make_shared<Emit4Object>(poolId, tpl);
    case EmitTPL::EMIT_TYPE_TIME_3D:
      return std::make_shared<Emit4TimeObject>(poolId, tpl);
    default:
      return std::make_shared<Emit>(poolId);
  }
}

// Templates still held by others live on through their shared pointers. Ids that failed are read,
// and logged, again when next asked for.
void BulletFactory::Clear() { Cached() = {}; }

}  // namespace Tolvane
