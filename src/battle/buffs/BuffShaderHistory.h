// Remembers which shaders were put on the parts of a unit, so that they can be taken off in any order.
#pragma once

#include <map>
#include <string>
#include <vector>

namespace Tolvane {

class BuffShaderHistory {
 public:
  void SaveHistory(Ref<SceneObject> entity, const std::string& oldShader, const std::string& newShader);
  void RestoreHistory(Ref<SceneObject> entity, const std::string& curShader);
  static void SetShader(Ref<SceneObject> obj, const std::string& shader);

 private:
  struct History {
    std::string origin;                     // before any replacement
    std::vector<std::string> replacements;  // oldest first
  };
  std::map<Ref<SceneObject>, History> history_;
};

}  // namespace Tolvane
