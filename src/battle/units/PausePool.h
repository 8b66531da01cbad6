// Holds battles still: what must stop during a pause registers here.
#pragma once

namespace Tolvane {

enum class PauseType { None, SkillAndButton, OnlyPauseButton };  // by which pause a component is stopped

class IPausedComponent {
 public:
  virtual void Pause() = 0;
  virtual void Resume() = 0;

 protected:
  ~IPausedComponent() = default;
};

struct PausePool {
  static void AddKey(Ref<IPausedComponent> ip, PauseType pauseType);  // pauses it at once when such a pause is in force
  static void removeKey(Ref<IPausedComponent> ip);                    // without resuming it

  // While a skill's camera or a lesson holds the battle still. They are counted.
  static void PauseSkill();
  static void ResumeSkill();
};

}  // namespace Tolvane
