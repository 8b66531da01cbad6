// Forwards a model's animation events to whoever has subscribed.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/Key.h"

namespace Tolvane {

class AniEventListener : public engine::Component {
 public:
  using AniDelegate = Delegate<void(std::string_view, Ref<SceneObject>)>;

  static Ref<AniEventListener> Get(Ref<SceneObject> model);  // added when missing
  // Also makes the listener the one that the model's AniEvent forwards to.
  static void Subscribe(Ref<SceneObject> model, AniDelegate handler);

  void OnAniListenerEvent(std::string_view eventName, Ref<SceneObject> model) { onAniEvent(eventName, model); }

  Signal<std::string_view, Ref<SceneObject>> onAniEvent;
};

// A model hears either the marks of its clips or, when locked, the frame events of the table ViewFI.
class AniEvent : public engine::Component {
 public:
  void OnAniEvent(std::string_view eventName);  // from a clip
  void OnAniEventFI(std::string_view eventName);
  static void Describe(engine::TypeInfo<AniEvent>& type);

  Ref<AniEventListener> listener;
  bool lockAniEvent = false;
};

// A clip's path and its named times.
struct AnimClipInfo {
  void AddKey(std::string name, std::string timeStr) { Keys.push_back({std::move(timeStr), std::move(name)}); }

  std::string path;
  std::vector<Key> Keys;
};

}  // namespace Tolvane
