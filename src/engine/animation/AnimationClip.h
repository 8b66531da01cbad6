// Keyed values over time, with marks that call operations by name.
#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

#include "engine/base/Value.h"

namespace engine {

struct ClipTrack;
template <class T>
class TypeInfo;

struct ClipEvent {
  float time = 0;
  std::string method;
  std::string text;  // its argument, if not empty
  bool Read(const nlohmann::ordered_json& json);
};

class AnimationClip {
 public:
  explicit AnimationClip(std::string name);
  AnimationClip(std::string name, const nlohmann::ordered_json& file);
  ~AnimationClip();

  const std::string& Name() const { return name_; }
  float Length() const { return length_; }  // seconds
  bool Looping() const { return looping_; }
  const std::vector<ClipEvent>& Events() const { return events_; }  // in order of time

  const std::vector<std::string>& EndMethods() const { return endMethods_; }  // called once for each play
  const std::vector<ClipTrack>& Tracks() const { return tracks_; }
  const std::vector<Value>& Arguments(size_t event) const { return arguments_[event]; }

  static void Describe(TypeInfo<AnimationClip>& type);

 private:
  std::string name_;
  float length_ = 0;
  bool looping_ = false;
  std::vector<ClipEvent> events_;
  std::vector<std::string> endMethods_;
  std::vector<ClipTrack> tracks_;
  std::vector<std::vector<Value>> arguments_;  // of each event
};

}  // namespace engine
