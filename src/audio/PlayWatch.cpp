#include "audio/PlayWatch.h"

namespace Tolvane::Mirel::Core::Manager::Audio {

void PlayWatch::Add(int64_t id, engine::Voice voice, Callback callback) {
  std::erase_if(waits_, [&](const Wait& each) { return each.callback == callback; });
  waits_.push_back({id, std::move(voice), callback});
}

bool PlayWatch::IsAwaited(int64_t id) const {
  return std::ranges::any_of(waits_, [&](const Wait& each) { return each.id == id && !each.voice.Ended(); });
}

// Callbacks may play or stop other sounds, so the search restarts each time. The loop is bounded, in case a callback
// replays a sound that ends at once.
void PlayWatch::TellEnded() {
  for (size_t left = waits_.size(); left > 0; --left) {
    auto ended = std::ranges::find_if(waits_, [](const Wait& each) { return each.voice.Ended(); });
    if (ended == waits_.end()) return;
    Wait wait = *ended;
    waits_.erase(ended);
    if (wait.callback) wait.callback->OnPlayFinished(wait.id);
  }
}

void PlayWatch::OnDestroy() {
  for (Wait& wait : waits_) wait.voice.Stop();
  TellEnded();
}

}  // namespace Tolvane::Mirel::Core::Manager::Audio
