// The command slots through which behaviour trees, automatic combat and casts take turns at steering a unit.
#pragma once

#include <array>
#include <unordered_map>

namespace Tolvane {

// Whoever steers reserves the slot with `done` and puts the matching command on the unit. The unit drops a command
// that its slot no longer names, and reports the end of one with `finished`.
class AITreePool {
 public:
  enum class AITreeType {
    Null = -1,
    moveToTarget = 1,
    moveToPosition = 2,
    moveToTargetNear = 3,
    moveToRandom = 4,
    releaseSkill = 5,
  };

  class AITreePoolData {
   public:
    using Listener = Delegate<void(bool success)>;

    AITreeType type() const { return type_; }  // the command in progress
    bool done(AITreeType kind);                // replaces any command but a cast; returns false during one
    // Notifies the kind's listener, and frees the slot if it holds that kind. The success of another kind is ignored.
    void finished(AITreeType kind, bool success);
    void addListener(AITreeType kind, Listener listener);  // one for each kind; the newest wins

   private:
    Listener& ListenerOf(AITreeType kind);

    AITreeType type_ = AITreeType::Null;
    std::array<Listener, static_cast<int>(AITreeType::releaseSkill) + 1> listeners_;
  };

  static AITreePool& instance();

  // The slot of a unit's object, made on first request and valid until that object is removed. Null for a missing or
  // destroyed object.
  AITreePoolData* Item(const Ref<SceneObject>& object);
  void clear() { data_.clear(); }

 private:
  std::unordered_map<Ref<SceneObject>, AITreePoolData> data_;
};

}  // namespace Tolvane
