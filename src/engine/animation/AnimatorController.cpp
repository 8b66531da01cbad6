#include "engine/animation/AnimatorController.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/core/Log.h"
#include "engine/types/ReadScope.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

using Json = nlohmann::ordered_json;

template <class List>
int IndexOf(const List& list, std::string_view name) {
  auto found = std::ranges::find(list, name, [](const auto& each) -> std::string_view { return each.name; });
  return found == list.end() ? -1 : static_cast<int>(found - list.begin());
}

void Complain(const std::string& fault) {
  if (auto* scope = ReadScope::Current()) scope->Complain(fault);
}

std::optional<int> WholeValue(const Json& json) {
  if (json.is_boolean()) return json.get<bool>() ? 1 : 0;
  if (json.is_number_integer()) return json.get<int>();
  return std::nullopt;
}

}  // namespace

AnimatorController::AnimatorController(std::string name, const Json& file) : name_(std::move(name)) {
  TypeRegistry::Instance().Of<AnimatorController>()->Read(this, file);
  for (AnimatorState& state : states_.list) Resolve(state.next);
  Resolve(any_);
  start_ = startName_.empty() && !states_.list.empty() ? 0 : FindState(startName_);
  if (start_ < 0 && !startName_.empty()) Complain("there is no start state \"" + startName_ + "\"");
  ListClips();
}

Asset<AnimatorController> AnimatorController::WithClip(std::string_view state, Asset<AnimationClip> clip) const {
  auto copy = std::make_shared<AnimatorController>(*this);
  int index = FindState(state);
  if (index >= 0)
    copy->states_.list[index].clip = std::move(clip);
  else
    Log::Warning("animator controller {}: unknown state \"{}\"", name_, state);
  copy->ListClips();
  return copy;
}

int AnimatorController::FindState(std::string_view name) const { return IndexOf(states_.list, name); }
int AnimatorController::FindParameter(std::string_view name) const { return IndexOf(parameters_.list, name); }

// Names become indexes; a way that names what does not exist is left out.
void AnimatorController::Resolve(std::vector<AnimatorTransition>& transitions) const {
  std::erase_if(transitions, [&](AnimatorTransition& transition) {
    transition.state = FindState(transition.to);
    for (AnimatorCondition& condition : transition.when) condition.index = FindParameter(condition.parameter);
    bool known = transition.state >= 0 &&
                 std::ranges::none_of(transition.when, [](const auto& condition) { return condition.index < 0; });
    if (!known) Complain("a way to \"" + transition.to + "\" names an unknown state or parameter");
    return !known;
  });
}

void AnimatorController::ListClips() {
  clips_.clear();
  for (const AnimatorState& state : states_.list) {
    if (state.clip && std::ranges::find(clips_, state.clip) == clips_.end()) clips_.push_back(state.clip);
  }
}

bool AnimatorController::StateTable::Read(const Json& json) {
  if (!json.is_object()) return false;
  for (const auto& [name, fields] : json.items()) {
    ReadScope::Step step(name);
    TypeRegistry::Instance().Of<AnimatorState>()->Read(&list.emplace_back(AnimatorState{name}), fields);
  }
  return true;  // faults inside are told already
}

bool AnimatorController::ParameterTable::Read(const Json& json) {
  if (!json.is_object()) return false;
  for (const auto& [name, value] : json.items()) {
    ReadScope::Step step(name);
    list.push_back({name, WholeValue(value).value_or(0)});
    if (!WholeValue(value)) fields::Misfit(value);
  }
  return true;
}

bool AnimatorCondition::Read(const Json& json) {
  constexpr std::string_view tests[] = {"==", "!=", "<", ">"};
  if (!json.is_array() || json.size() != 3 || !json[0].is_string() || !json[1].is_string() || !WholeValue(json[2]))
    return false;
  auto found = std::ranges::find(tests, json[1].get_ref<const std::string&>());
  if (found == std::end(tests)) return false;
  parameter = json[0].get<std::string>();
  test = static_cast<Test>(found - tests);
  value = *WholeValue(json[2]);
  return true;
}

void AnimatorTransition::Describe(TypeInfo<AnimatorTransition>& type) { FIELDS(to, after, fade, when); }

void AnimatorState::Describe(TypeInfo<AnimatorState>& type) { FIELDS(clip, speed, next); }

void AnimatorController::Describe(TypeInfo<AnimatorController>& type) {
  type.Field("parameters", &AnimatorController::parameters_).Field("start", &AnimatorController::startName_);
  type.Field("states", &AnimatorController::states_).Field("any", &AnimatorController::any_);
}

}  // namespace engine
