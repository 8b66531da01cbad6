/*
 * Instantiates effects and mobs ahead of use and destroys the instances at once, which moves the
 * cost of the first load out of the battle. The shared set WarmPaths remembers which paths have
 * had their turn, and Clear empties it so that they are warmed up anew. An effect given by id is
 * first turned into a path through the effect table.
 */
#include "battle/skills/script/ScriptAssets.h"

#include <unordered_set>

#include "assets/AssetsManager.h"
#include "battle/skills/script/AttributeValue.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvEffect.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "model/GameState.h"

namespace Tolvane {
namespace {

struct WarmPaths : std::unordered_set<std::string> {};

// The first instance of a template is the expensive one.
void WarmUp(const std::string& path, AssetsManager::AssetsType type) {
  // The path is recorded before the load, so one that yields no instance is not tried again until
  // Clear.
  if (path.empty() || !engine::Services::Get<WarmPaths>().insert(path).second) return;
  if (Ref<SceneObject> instance = AssetsManager::LoadAndInstantiate(path, type)) engine::DestroyNow(instance);
}

}  // namespace

void ScriptAssets::WarmUpEffect(const std::string& path) { WarmUp(path, AssetsManager::AssetsType::Effect); }

void ScriptAssets::WarmUpMob(const std::string& path) { WarmUp(path, AssetsManager::AssetsType::Mob); }

const std::string* ScriptAssets::WarmUpEffect(const AttributeValue& effectID) {
  if (!effectID.IsLiteral()) return nullptr;
  std::optional<int64_t> id = engine::Text::ToInt64(effectID.Text());
  const std::string* path = id ? EffectPath(*id) : nullptr;
  if (path) {
    WarmUpEffect(*path);
  } else {
    // An id that does not parse ends up here just like one without a row.
    UtilLog::LogError("Unfind Effect.csv = {}", effectID.Text());
  }
  return path;
}

const std::string* ScriptAssets::EffectPath(int64_t effectID) {
  const TypeCsvEffect* row = GameTables().GetEffect(effectID, "1");
  return row ? &row->effect_name : nullptr;
}

void ScriptAssets::Clear() { engine::Services::Get<WarmPaths>().clear(); }

}  // namespace Tolvane
