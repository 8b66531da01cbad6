/*
 * Holds named bools, whole numbers, doubles and texts, and moves them between a map and a JSON
 * object file. Read lays a file over what is present, so calling it for several files lets the
 * later one win. Text and Number convert from whichever kind is stored. Set and Remove tell
 * whether the map changed, which callers can use to decide if a write is due.
 */
#include "engine/files/NamedValues.h"

#include <nlohmann/json.hpp>

#include "engine/base/Text.h"
#include "engine/core/Log.h"
#include "engine/data/Json.h"
#include "engine/files/Files.h"

namespace engine {

// A file that is missing, does not parse or holds no object leaves the map untouched and gives
// false. A single member of an unfit kind, such as a list or null, is only skipped: its key keeps
// any earlier value and the result is still true.
bool NamedValues::Read(const std::string& file) {
  auto text = Files::Read(file);
  auto members = text ? ParseJson(*text, file) : std::nullopt;
  if (!members) return false;
  if (!members->is_object()) {
    Log::Error("{} holds no values by name", file);
    return false;
  }
  for (auto& [key, member] : members->items()) {
    // is_number() also holds for integers, so the integer test has to come first; otherwise 3
    // would be stored as the double 3.0.
    if (member.is_boolean())
      values_[key] = member.get<bool>();
    else if (member.is_number_integer())
      values_[key] = member.get<int64_t>();
    else if (member.is_number())
      values_[key] = member.get<double>();
    else if (member.is_string())
      values_[key] = member.get<std::string>();
    else
      Log::Warning("{}: {} is neither a number nor a text", file, key);
  }
  return true;
}

bool NamedValues::Write(const std::string& file) const {
  Json members = Json::object();
  // Appends straight to the list beneath the JSON object, without a search for an equal key; the
  // map's keys are unique already.
  auto& list = members.get_ref<Json::object_t&>();
  for (const auto& [key, value] : values_) {
    std::visit([&](const auto& content) { list.emplace_back(key, content); }, value);
  }
  return Files::Write(file, WriteJson(members, 1));
}

std::optional<std::string> NamedValues::Text(std::string_view key) const {
  auto found = values_.find(key);
  if (found == values_.end()) return std::nullopt;
  if (auto* text = std::get_if<std::string>(&found->second)) return *text;
  if (auto* whole = std::get_if<int64_t>(&found->second)) return Text::Of(*whole);
  if (auto* truth = std::get_if<bool>(&found->second)) return Text::Of(*truth);
  // A float stored by way of double, 0.1f for instance, is 0.10000000149011612 here. It survives
  // the trip to float and back, so its text is made from the float; a 0.1 read from a file does
  // not, and is written as a double.
  double number = std::get<double>(found->second);
  auto single = static_cast<float>(number);
  return single == number ? Text::Of(single) : Text::Of(number);
}

std::optional<double> NamedValues::Number(std::string_view key) const {
  auto found = values_.find(key);
  if (found == values_.end()) return std::nullopt;
  // A text that is no number gives no value, the same as a missing key; a bool below gives 1 or 0.
  if (auto* text = std::get_if<std::string>(&found->second)) return Text::ToDouble(*text);
  if (auto* whole = std::get_if<int64_t>(&found->second)) return static_cast<double>(*whole);
  if (auto* truth = std::get_if<bool>(&found->second)) return *truth;
  return std::get<double>(found->second);
}

bool NamedValues::Set(std::string_view key, Value value) {
  // A new place starts as the variant's first kind, the bool false. Without the isNew test,
  // setting a new key to false would look like no change.
  auto [place, isNew] = values_.try_emplace(std::string(key));
  // Kinds are compared too: the whole number 1 replacing the double 1.0 counts as a change.
  if (!isNew && place->second == value) return false;
  place->second = std::move(value);
  return true;
}

bool NamedValues::Remove(std::string_view key) {
  auto found = values_.find(key);
  if (found == values_.end()) return false;
  values_.erase(found);
  return true;
}

}  // namespace engine
