/*
 * Queues scene loads and carries them out in a later frame. Add copies the scene under the
 * templates at once, where it stays inactive; Step moves ready copies from the front of the queue
 * into SceneTops. The caller follows a load through the SceneLoad that it shares with the queue.
 */
#include "engine/scene/Scenes.h"

#include <utility>

#include "engine/core/Services.h"
#include "engine/scene/SceneLoads.h"
#include "engine/scene/SceneTops.h"
#include "engine/time/Clock.h"

namespace engine {

// The handle is dropped here, so nobody can hold this load back.
void Scenes::Load(std::string name, SceneMode mode) { SceneLoads::Instance().Add(std::move(name), mode); }
std::shared_ptr<SceneLoad> Scenes::LoadAsync(std::string name, SceneMode mode) {
  return SceneLoads::Instance().Add(std::move(name), mode);
}
const std::string& Scenes::Active() { return SceneTops::Instance().ActiveName(); }
bool Scenes::IsLoaded(std::string_view name) { return SceneTops::Instance().IsLoaded(name); }

SceneLoads& SceneLoads::Instance() { return Services::Get<SceneLoads>(); }

std::shared_ptr<SceneLoad> SceneLoads::Add(std::string name, SceneMode mode) {
  Ref<SceneObject> scene = find(name);
  if (!scene) return nullptr;
  scene = Instantiate(scene, &SceneTops::Instance().Templates());
  auto load = std::make_shared<SceneLoad>();
  waiting_.push_back({std::move(name), mode, Clock::Instance().frame, scene, load});
  return load;
}

// In the order asked: a held load holds up those behind it, but for a single one, which drops all before it.
void SceneLoads::Step() {
  int frame = Clock::Instance().frame;
  auto isReady = [&](const Waiting& each) { return each.since != frame && each.load->allowed_; };
  // Looks from the back for the last ready single load. With additive A, single B, additive C and
  // ready single D, i is 3: the first three are dropped, D comes to the front, and i = 0 ends the
  // loop.
  for (size_t i = waiting_.size(); i-- > 0;) {
    if (waiting_[i].mode == SceneMode::Single && isReady(waiting_[i])) DropFirst(std::exchange(i, 0));
  }
  while (!waiting_.empty() && isReady(waiting_.front())) {
    // Taken off the queue before any hook runs. Loads that hooks add carry this frame's number, so
    // they wait for a later one.
    Waiting next = std::move(waiting_.front());
    waiting_.pop_front();
    SceneTops& tops = SceneTops::Instance();
    next.mode == SceneMode::Single ? tops.RemoveScenes() : void(tops.Active());  // an additive one never comes first
    tops.Add(std::move(next.name), *next.scene);
    next.load->progress_ = 1;
  }
  for (Waiting& each : waiting_) each.load->progress_ = 0.9f;
}

void SceneLoads::DropFirst(size_t count) {
  for (; count > 0; --count) {
    DestroyNow(waiting_.front().scene);
    waiting_.pop_front();
  }
}

}  // namespace engine
