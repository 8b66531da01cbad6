// What has been done to the materials of each object of a battle.
// Incomplete: it counts the uses of replacement materials, but swaps none, and keeps nothing for flashes and fades.
#pragma once

#include <map>
#include <string>

#include "engine/core/Services.h"

namespace Tolvane {

class MngrSharderData {
 public:
  // An object shows a replacement material for as long as it has any uses.
  class MngrSharderDataValue {
   public:
    void addShader(const std::string& path) { ++uses_[path]; }
    void subShader(const std::string& path) {
      const auto entry = uses_.find(path);
      if (entry != uses_.end() && --entry->second < 1) uses_.erase(entry);
    }
    bool Shows(const std::string& path) const { return uses_.contains(path); }

   private:
    std::map<std::string, int> uses_;
  };

  static MngrSharderData& instance() { return engine::Services::Get<MngrSharderData>(); }

  // Made on first use; null without an object.
  MngrSharderDataValue* Item(Ref<SceneObject> object) { return object ? &_data[object] : nullptr; }
  void clear() { _data.clear(); }

 private:
  std::map<Ref<SceneObject>, MngrSharderDataValue> _data;
};

}  // namespace Tolvane
