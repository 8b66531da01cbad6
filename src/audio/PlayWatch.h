// Tells those who wait for a sound that it has ended.
#pragma once

#include <vector>

#include "audio/AudioPackageBridge.h"

namespace Tolvane::Mirel::Core::Manager::Audio {

class PlayWatch : public engine::Component {
 public:
  using Callback = Ref<AudioPackageBridge::PlayFinishedCallback>;

  void Add(int64_t id, engine::Voice voice, Callback callback);  // in place of the callback's earlier wait
  bool IsAwaited(int64_t id) const;
  void TellEnded();

  void Update() override { TellEnded(); }
  void OnDestroy() override;  // ends them all

 private:
  struct Wait {
    int64_t id;
    engine::Voice voice;
    Callback callback;
  };
  std::vector<Wait> waits_;
};

}  // namespace Tolvane::Mirel::Core::Manager::Audio
