// Names the states of an animator, their clips and the ways from one to another.
#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Ref.h"

namespace engine {

class AnimationClip;
template <class T>
class TypeInfo;

struct AnimatorParameter {
  std::string name;
  int value = 0;  // at first; bools are 0 and 1
};

struct AnimatorCondition {  // ["state", "==", 40]
  std::string parameter;
  enum Test { Equal, NotEqual, Less, Greater } test = Equal;
  int value = 0;
  int index = -1;  // of the parameter
  bool Read(const nlohmann::ordered_json& json);
};

struct AnimatorTransition {
  std::string to;
  float after = 0;                      // a position to be reached
  float fade = 0;                       // share of the new state's length
  std::vector<AnimatorCondition> when;  // all must hold
  int state = -1;                       // the index of `to`
  static void Describe(TypeInfo<AnimatorTransition>& type);
};

struct AnimatorState {
  std::string name;
  Asset<AnimationClip> clip;
  float speed = 1;
  std::vector<AnimatorTransition> next;
  static void Describe(TypeInfo<AnimatorState>& type);
};

class AnimatorController {
 public:
  AnimatorController(std::string name, const nlohmann::ordered_json& file);

  const std::string& Name() const { return name_; }
  const std::vector<Asset<AnimationClip>>& Clips() const { return clips_; }  // of all states, each once
  // A copy under the same name.
  Asset<AnimatorController> WithClip(std::string_view state, Asset<AnimationClip> clip) const;

  const std::vector<AnimatorState>& States() const { return states_.list; }
  const std::vector<AnimatorParameter>& Parameters() const { return parameters_.list; }
  const std::vector<AnimatorTransition>& FromAny() const { return any_; }
  int Start() const { return start_; }         // index of a state; -1 without any
  int FindState(std::string_view name) const;  // -1 when unknown
  int FindParameter(std::string_view name) const;

  static void Describe(TypeInfo<AnimatorController>& type);

 private:
  struct StateTable {  // by name
    std::vector<AnimatorState> list;
    bool Read(const nlohmann::ordered_json& json);
  };
  struct ParameterTable {
    std::vector<AnimatorParameter> list;
    bool Read(const nlohmann::ordered_json& json);
  };

  void Resolve(std::vector<AnimatorTransition>& transitions) const;
  void ListClips();

  std::string name_;
  ParameterTable parameters_;
  StateTable states_;
  std::vector<AnimatorTransition> any_;
  std::string startName_;
  int start_ = -1;
  std::vector<Asset<AnimationClip>> clips_;
};

}  // namespace engine
