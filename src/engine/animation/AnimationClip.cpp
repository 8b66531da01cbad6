#include "engine/animation/AnimationClip.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/animation/ClipTrack.h"
#include "engine/data/Json.h"

namespace engine {

constexpr float kShortestLoop = 0.001f;  // seconds: every pass is walked, however many fit into a frame

AnimationClip::AnimationClip(std::string name) : name_(std::move(name)) {}

AnimationClip::AnimationClip(std::string name, const Json& file) : AnimationClip(std::move(name)) {
  TypeRegistry::Instance().Of<AnimationClip>()->Read(this, file);
  for (ClipTrack& track : tracks_) track.Resolve();
  length_ = std::max(length_, 0.0f);
  looping_ = looping_ && length_ >= kShortestLoop;
  std::erase_if(events_, [](const ClipEvent& event) { return event.method.empty(); });  // those that could not be read
  for (ClipEvent& event : events_) event.time = std::clamp(event.time, 0.0f, length_);  // none behind the end is lost
  std::ranges::stable_sort(events_, {}, &ClipEvent::time);
  for (const ClipEvent& event : events_)
    arguments_.push_back(event.text.empty() ? std::vector<Value>() : std::vector<Value>{event.text});
}

AnimationClip::~AnimationClip() = default;

bool ClipEvent::Read(const Json& json) {  // [0.1, "PlaySound", "9912"]
  if (!json.is_array() || json.size() < 2 || !json[0].is_number() || !json[1].is_string()) return false;
  time = json[0].get<float>();
  method = json[1].get<std::string>();
  text = json.size() < 3 ? "" : json[2].is_string() ? json[2].get<std::string>() : WriteJson(json[2]);
  return true;
}

void AnimationClip::Describe(TypeInfo<AnimationClip>& type) {
  type.Field("length", &AnimationClip::length_).Field("loop", &AnimationClip::looping_);
  type.Field("tracks", &AnimationClip::tracks_)
      .Field("events", &AnimationClip::events_)
      .Field("end", &AnimationClip::endMethods_);
}

}  // namespace engine
