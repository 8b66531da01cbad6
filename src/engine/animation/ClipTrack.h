// What a clip does to one field of one part.
#pragma once

#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

#include "engine/base/Value.h"
#include "engine/math/Curve.h"

namespace engine {

class Type;
class TypeMember;
template <class T>
class TypeInfo;

struct ClipKeys {
  struct Step {
    float time = 0;
    std::shared_ptr<const nlohmann::ordered_json> written;
    Value value;  // as the field takes it
  };
  std::vector<Step> steps;     // each holds until the next
  std::vector<Curve> numbers;  // one for each part of a vector or colour; empty if a key holds anything else

  int StepAt(float time) const;  // index; -1 without keys
  bool Read(const nlohmann::ordered_json& json);
};

struct ClipTrack {
  std::string at;    // path below the animator's object
  std::string type;  // of the component; empty: position, rotation, scale or active of the object
  std::string field;
  ClipKeys keys;

  void Resolve();  // while the file is read: what its keys name is looked up
  static void Describe(TypeInfo<ClipTrack>& type);

 private:
  void ReadSteps(const Type& owner, const TypeMember& member);
};

}  // namespace engine
