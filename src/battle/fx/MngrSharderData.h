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
    bool Shows(const std::string& path) const { return _shader.Contains(path); }
    int shaderBaseCount() const { return _shaderBaseCount; }
    int shaderCount() const { return static_cast<int>(_shader.size()); }

   private:
    void changeMaterial() const;

    Ref<SceneObject> _view;
    int _shaderBaseCount = 0;
    OrderedMap<std::string, int> _shader;  // uses, in order of the first
  };

  static MngrSharderData& instance() { return engine::Services::Get<MngrSharderData>(); }

  MngrSharderDataValue* Item(Ref<SceneObject> object);  // made on first use; null without an object
  size_t BaseCountOf(const engine::Renderer& renderer) const;
  Color getColor(const std::string& materialName) const;  // the tint that it was loaded with; white if never added
  void clear() { _data.clear(); }

 private:
  std::unordered_map<std::string, Color> _defaultColor;
  std::unordered_map<Ref<SceneObject>, MngrSharderDataValue> _data;
};

}  // namespace Tolvane
