#include "engine/animation/ClipTrack.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/base/Errors.h"
#include "engine/types/ReadScope.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

using Json = nlohmann::ordered_json;

// The parts of a number, a vector, a bool or a colour such as "#FFCC00"; none of anything else.
std::vector<float> Numbers(const Json& json) {
  if (json.is_boolean()) return {json.get<bool>() ? 1.0f : 0.0f};
  if (json.is_number()) return {json.get<float>()};
  if (json.is_string() && json.get_ref<const std::string&>().starts_with('#')) {
    Color color;
    if (!KindOf<Color>().Read(&color, json, "")) return {};
    return {color.r, color.g, color.b, color.a};
  }
  if (!json.is_array() || json.size() > 4 ||
      !std::ranges::all_of(json, [](const Json& each) { return each.is_number(); }))
    return {};
  return json.get<std::vector<float>>();
}

// One slope serves all parts of a vector, or each has its own.
float SlopeOf(const Json& key, size_t index, size_t part) {
  if (key.size() <= index) return 0;
  std::vector<float> slopes = Numbers(key[index]);
  return slopes.empty() ? 0 : slopes[std::min(part, slopes.size() - 1)];
}

}  // namespace

// [[time, value], ...] in straight lines, or [[time, value, in, out], ...]
bool ClipKeys::Read(const Json& json) {
  if (!json.is_array()) return false;
  std::vector<const Json*> keys;
  for (const Json& key : json) {
    if (!key.is_array() || key.size() < 2 || !key[0].is_number()) return false;
    keys.push_back(&key);
  }
  std::stable_sort(keys.begin(), keys.end(),
                   [](const Json* a, const Json* b) { return (*a)[0].get<float>() < (*b)[0].get<float>(); });

  bool curved = false;
  steps.clear();
  numbers.assign(keys.empty() ? 0 : Numbers((*keys[0])[1]).size(), {});
  for (const Json* key : keys) {
    float time = (*key)[0].get<float>();
    std::vector<float> parts = Numbers((*key)[1]);
    steps.push_back({time, std::make_shared<const Json>((*key)[1])});
    if (parts.size() != numbers.size()) numbers.clear();
    for (size_t i = 0; i < numbers.size(); ++i)
      numbers[i].keys.push_back({time, parts[i], SlopeOf(*key, 2, i), SlopeOf(*key, 3, i)});
    curved = curved || key->size() > 2;
  }
  if (curved) return true;
  for (Curve& curve : numbers) curve.Straighten();
  return true;
}

int ClipKeys::StepAt(float time) const {
  auto later = std::ranges::upper_bound(steps, time, {}, &Step::time);
  return later == steps.begin() ? (steps.empty() ? -1 : 0) : static_cast<int>(later - steps.begin()) - 1;
}

void ClipTrack::Resolve() {
  const TypeMember* member = nullptr;
  if (!type.empty()) {
    const Type* owner = TypeRegistry::Instance().Find(type);
    member = owner ? owner->Find(field) : nullptr;
    auto* scope = ReadScope::Current();
    if (!member && scope) scope->Complain("there is no field " + type + "." + field);
    if (member && keys.numbers.empty()) return ReadSteps(*owner, *member);
  }
  for (ClipKeys::Step& step : keys.steps) {
    if (step.written->is_boolean())
      step.value = step.written->get<bool>();
    else if (step.written->is_number())
      step.value = step.written->get<double>();
    step.written = nullptr;
  }
}

// Any field can be stepped: a component of its own, which never sees an object, shows what the written values mean.
void ClipTrack::ReadSteps(const Type& owner, const TypeMember& member) {
  std::unique_ptr<Object> sample(owner.MakeComponent());
  if (!sample) {
    fields::Misfit(owner.Name());
    return keys.steps.clear();
  }
  for (ClipKeys::Step& step : keys.steps) {
    try {
      owner.Read(sample.get(), Json{{field, *step.written}});
    } catch (const MissingReference&) {
      // its setter wanted the object as well, after the value was taken
    }
    step.value = member.Get(sample.get()).value_or(Value());
    step.written = nullptr;
  }
}

void ClipTrack::Describe(TypeInfo<ClipTrack>& type) { FIELDS(at, type, field, keys); }

}  // namespace engine
