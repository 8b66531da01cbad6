// Start and the hooks that come in every frame, for all components that are enabled.
#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "engine/scene/HookList.h"

namespace engine {

class FrameHooks {
 public:
  static FrameHooks& Instance();

  void Add(Component& component);
  void Remove(Component& component);

  void Start();  // of all that are new, until none is left
  void FixedUpdate();
  void Update();
  void LateUpdate();

  void Focus(bool focused);  // these reach all that are enabled, in order of the tree
  void Pause(bool paused);
  void Quit();

 private:
  struct New {
    int order;
    int64_t turn;
    Ref<Component> component;
  };
  template <class Call>
  static void Run(const char* name, HookList& list, Call call);
  template <class Call>
  static void TellAll(const char* name, Call call);

  HookList fixedUpdates_, updates_, lateUpdates_;
  std::vector<New> new_, starting_;
  int64_t turns_ = 0;
};

}  // namespace engine
