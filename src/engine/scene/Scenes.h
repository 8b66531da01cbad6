// Loads and unloads scenes.
#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace engine {

enum class SceneMode { Single, Additive };

// A pending load. Its progress stays at 0.9 while activation is held back, and reaches 1 when the scene is loaded.
class SceneLoad {
 public:
  float Progress() const { return progress_; }
  void AllowActivation(bool allow) { allowed_ = allow; }
  bool Done() const { return progress_ >= 1; }

 private:
  friend class SceneLoads;
  float progress_ = 0;
  bool allowed_ = true;
};

// Both loads take effect in a Scenes phase, never inside the call. A missing or broken scene changes nothing.
struct Scenes {
  static void Load(std::string name, SceneMode mode = SceneMode::Single);
  static std::shared_ptr<SceneLoad> LoadAsync(std::string name, SceneMode mode = SceneMode::Single);
  static const std::string& Active();
  static bool IsLoaded(std::string_view name);
};

}  // namespace engine
