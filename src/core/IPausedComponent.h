// The interface of everything that a battle's pause stops. PausePool calls it.
#pragma once

namespace Tolvane {

// Which pauses stop a component.
enum class PauseType { None, SkillAndButton, OnlyPauseButton };

class IPausedComponent {
 public:
  virtual void Pause() = 0;
  virtual void Resume() = 0;

 protected:
  ~IPausedComponent() = default;
};

}  // namespace Tolvane
