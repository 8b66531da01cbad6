#include "engine/graph/Param.h"

#include <nlohmann/json.hpp>

namespace engine {

bool ParamVariable::ReadName(const nlohmann::ordered_json& json) {
  name_.clear();
  if (!json.is_object()) return false;
  auto name = json.find("var");
  if (name == json.end() || !name->is_string()) return false;
  name_ = name->get_ref<const std::string&>();
  place_ = nullptr;
  return true;
}

Value* ParamVariable::Find(Blackboard& board) const {
  if (place_ && board_ == board.Id()) return place_;
  board_ = board.Id();
  return place_ = board.variables.values.Find(name_);
}

Value& ParamVariable::Make(Blackboard& board, Value value) const {
  board_ = board.Id();
  return *(place_ = &board.variables.values.Set(name_, std::move(value)));
}

}  // namespace engine
