// The materials that buffs lay over parts of a unit's model.
#pragma once

#include <string>
#include <unordered_map>

#include "engine/core/Services.h"

namespace Tolvane {

class MngrSharderData {
 public:
  // One part of a model. Its renderer carries its base materials, and behind them one for each path that is in use.
  class MngrSharderDataValue {
   public:
    explicit MngrSharderDataValue(Ref<SceneObject> view);

    void addShader(const std::string& path);  // counted
    void subShader(const std::string& path);
    bool Shows(const std::string& path) const { return shader_.Contains(path); }
    int shaderBaseCount() const { return shaderBaseCount_; }
    int shaderCount() const { return static_cast<int>(shader_.size()); }

   private:
    void changeMaterial() const;

    Ref<SceneObject> view_;
    int shaderBaseCount_ = 0;
    OrderedMap<std::string, int> shader_;  // uses, in order of the first
  };

  static MngrSharderData& instance() { return engine::Services::Get<MngrSharderData>(); }

  MngrSharderDataValue* Item(Ref<SceneObject> object);  // made on first use; null without an object
  size_t BaseCountOf(const engine::Renderer& renderer) const;
  Color getColor(const std::string& materialName) const;  // the tint that it was loaded with; white if never added
  void clear() { data_.clear(); }

 private:
  std::unordered_map<std::string, Color> defaultColor_;
  std::unordered_map<Ref<SceneObject>, MngrSharderDataValue> data_;
};

}  // namespace Tolvane
