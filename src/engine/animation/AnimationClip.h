// Keyed values over time, with marks that call operations by name.
#pragma once

#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

#include "engine/base/Ref.h"

namespace engine {

struct ClipTrack;

struct ClipEvent {
  float time = 0;
  std::string method;
  std::string text;  // the argument, if any
};

class AnimationClip {
 public:
  AnimationClip(std::string name, const nlohmann::ordered_json& file);
  ~AnimationClip();

  const std::string& Name() const { return name_; }
  float Length() const { return length_; }  // seconds
  bool Looping() const { return looping_; }
  const std::vector<ClipEvent>& Events() const { return events_; }              // in order of time
  const std::vector<std::string>& EndMethods() const { return endMethods_; }    // once for each play
  const std::vector<ClipTrack>& Tracks() const { return tracks_; }

 private:
  std::string name_;
  float length_ = 0;
  bool looping_ = false;
  std::vector<ClipEvent> events_;
  std::vector<std::string> endMethods_;
  std::vector<ClipTrack> tracks_;
};

}  // namespace engine
