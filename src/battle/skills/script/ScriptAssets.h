// Loads the assets that script tags name before the battle needs them.
#pragma once

#include <cstdint>
#include <string>

namespace Tolvane {

class AttributeValue;

// However many tags name an asset, it is warmed up once a battle.
struct ScriptAssets {
  static void WarmUpEffect(const std::string& path);
  static void WarmUpMob(const std::string& path);
  // Warms up the effect whose id the attribute gives literally and returns its path; null for any other attribute. An
  // id without a row is logged.
  static const std::string* WarmUpEffect(const AttributeValue& effectID);
  static const std::string* EffectPath(int64_t effectID);  // null when the effect table has no such row

  static void Clear();  // with the battle's data
};

}  // namespace Tolvane
