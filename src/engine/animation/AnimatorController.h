// Names the states of an animator, their clips and the ways from one to another.
#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/AnimationClip.h"

namespace engine {

struct AnimatorCondition {
  enum Test { Equal, NotEqual, Less, Greater };
  int parameter = 0;  // index
  Test test = Equal;
  int value = 0;
};

struct AnimatorTransition {
  int to = 0;        // index of the state
  float after = 0;   // a position to be reached
  float fade = 0;    // share of the new state's length
  std::vector<AnimatorCondition> when;  // all must hold
};

struct AnimatorState {
  std::string name;
  Asset<AnimationClip> clip;
  float speed = 1;
  std::vector<AnimatorTransition> next;
};

struct AnimatorParameter {
  std::string name;
  int value = 0;  // at first; 0 and 1 for bools
};

class AnimatorController {
 public:
  AnimatorController(std::string name, const nlohmann::ordered_json& file);

  const std::string& Name() const { return name_; }
  const std::vector<Asset<AnimationClip>>& Clips() const { return clips_; }  // of all states, each once
  Asset<AnimatorController> WithClip(std::string_view state, Asset<AnimationClip> clip) const;  // a copy under the same name

  const std::vector<AnimatorState>& States() const { return states_; }
  const std::vector<AnimatorParameter>& Parameters() const { return parameters_; }
  const std::vector<AnimatorTransition>& FromAny() const { return any_; }
  int Start() const { return start_; }                        // index of the first state; -1 without any
  int FindState(std::string_view name) const;                 // -1 when unknown, like the next
  int FindParameter(std::string_view name) const;

 private:
  void ListClips();

  std::string name_;
  std::vector<AnimatorState> states_;
  std::vector<AnimatorParameter> parameters_;
  std::vector<AnimatorTransition> any_;
  int start_ = -1;
  std::vector<Asset<AnimationClip>> clips_;
};

}  // namespace engine
