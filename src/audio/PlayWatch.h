// Notifies callbacks when their sound has ended.
#pragma once

#include <vector>

#include "audio/AudioPackageBridge.h"

namespace Tolvane::Mirel::Core::Manager::Audio {

class PlayWatch : public engine::Component {
 public:
  using Callback = Ref<AudioPackageBridge::PlayFinishedCallback>;

  void Add(int64_t id, engine::Voice voice, Callback callback);  // replaces the callback's previous entry
  bool IsAwaited(int64_t id) const;
  void TellEnded();

  void Update() override { TellEnded(); }
  void OnDestroy() override;  // stops all watched sounds

 private:
  struct Wait {
    int64_t id;
    engine::Voice voice;
    Callback callback;
  };
  std::vector<Wait> waits_;
};

}  // namespace Tolvane::Mirel::Core::Manager::Audio
