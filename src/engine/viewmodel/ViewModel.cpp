#include "engine/viewmodel/ViewModel.h"

#include <nlohmann/json.hpp>

#include "engine/base/TypeNames.h"
#include "engine/codec/Codec.h"
#include "engine/core/Log.h"

namespace engine {

namespace {

bool IsStored(const MemberKind& kind, bool deep) {
  if (kind.isElement) return deep;
  if (kind.isCommand || kind.isComputed || kind.isCollection) return false;
  const std::string_view type = kind.type;
  return kind.isEnum || type == TypeName<int>() || type == TypeName<bool>();
}

}  // namespace

ViewModel::ViewModel() = default;
ViewModel::~ViewModel() = default;

void ViewModel::Write(Json& stored, bool deep) const {
  stored = Json::object();
  for (const Member* each : members_) {
    if (IsStored(each->Kind(), deep)) each->Write(stored[each->Name()]);
  }
}

bool ViewModel::Read(const Json& stored) {
  if (!stored.is_object()) return false;
  if (Identifier.empty()) Identifier = NewGuid();  // it was made for this
  for (Member* each : members_) {
    const auto value = stored.find(each->Name());
    if (value == stored.end() || !IsStored(each->Kind(), true) || each->Read(*value)) continue;
    Log::Warning("{}: the stored {} does not fit", ReadableTypeName(typeid(*this).name()), each->Name());
  }
  return true;
}

void ViewModel::EnterChildren(ViewModel* parent) {
  std::erase_if(parents_, [](const Ref<ViewModel>& each) { return !each; });
  parents_.push_back(parent);
}

void ViewModel::LeaveChildren(ViewModel* parent) {
  auto place = std::ranges::find(parents_, parent);
  if (place != parents_.end()) parents_.erase(place);
}

void ViewModel::WriteAll(const std::vector<std::shared_ptr<ViewModel>>& models, Json& stored) {
  stored = Json::array();
  for (const auto& each : models) {
    if (each) each->Write(stored.emplace_back(), true);
  }
}

bool ViewModel::IsNull(const Json& stored) { return stored.is_null(); }

std::optional<std::vector<const Json*>> ViewModel::ItemsOf(const Json& stored) {
  if (!stored.is_array()) return std::nullopt;
  std::vector<const Json*> items;
  for (const Json& each : stored) items.push_back(&each);
  return items;
}

}  // namespace engine
