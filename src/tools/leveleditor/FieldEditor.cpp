#include "tools/leveleditor/FieldEditor.h"

#include <imgui/imgui.h>

#include <nlohmann/json.hpp>

#include "engine/types/TypeRegistry.h"

namespace Tolvane::LevelDesign {
namespace {

using engine::FieldKind;
using Json = FieldKind::Json;

// Nullopt while the text stays as it is.
std::optional<std::string> EditText(const char* label, std::string text) {
  const auto grow = [](ImGuiInputTextCallbackData* change) {
    auto& buffer = *static_cast<std::string*>(change->UserData);
    buffer.resize(static_cast<size_t>(change->BufTextLen));
    change->Buf = buffer.data();
    return 0;
  };
  const bool isChanged =
      ImGui::InputText(label, text.data(), text.capacity() + 1, ImGuiInputTextFlags_CallbackResize, grow, &text);
  return isChanged ? std::optional(text.c_str()) : std::nullopt;
}

std::optional<int64_t> EditChoice(const char* label, const engine::TypeRegistry::EnumValues& choices, int64_t number) {
  const auto chosen = std::ranges::find(choices.values, number, &std::pair<std::string, int64_t>::second);
  std::optional<int64_t> now;
  if (!ImGui::BeginCombo(label, chosen == choices.values.end() ? "?" : chosen->first.c_str())) return now;
  for (const auto& [name, value] : choices.values) {
    if (ImGui::Selectable(name.c_str(), value == number)) now = value;
  }
  ImGui::EndCombo();
  return now;
}

// An empty value while the field stays as it is, and for a type without a control.
Value EditValue(const char* label, const Value& value) {
  if (bool flag = value.As<bool>(); value.Is<bool>()) return ImGui::Checkbox(label, &flag) ? flag : Value();
  if (int number = value.As<int>(); value.Is<int>()) return ImGui::InputInt(label, &number) ? number : Value();
  if (auto number = value.As<int64_t>(); value.Is<int64_t>())
    return ImGui::InputScalar(label, ImGuiDataType_S64, &number) ? number : Value();
  if (auto number = value.As<float>(); value.Is<float>())
    return ImGui::InputFloat(label, &number, 0.1f, 1, "%.2f") ? number : Value();
  if (auto number = value.As<double>(); value.Is<double>())
    return ImGui::InputDouble(label, &number, 0.1, 1, "%.2f") ? number : Value();
  if (auto point = value.As<Vec3>(); value.Is<Vec3>())
    return ImGui::InputFloat3(label, &point.x, "%.2f") ? point : Value();
  if (auto color = value.As<Color>(); value.Is<Color>())
    return ImGui::ColorEdit4(label, &color.r, ImGuiColorEditFlags_NoInputs) ? color : Value();
  if (value.Is<std::string>()) {
    if (auto text = EditText(label, value.Get<std::string>())) return *std::move(text);
  }
  return {};
}

// Reading the list with one more item makes that item whatever its type is.
bool AddItem(const FieldKind& list, void* field) {
  Json items = Json::array();
  list.Write(field, items);
  items.push_back(nullptr);
  for (const Json& blank : {Json::object(), Json(0), Json(""), Json::array()}) {
    items.back() = blank;
    if (list.Read(field, items, "")) return true;
  }
  return false;
}

bool EditList(const char* label, const FieldKind& list, void* field) {
  const size_t count = list.Count(field);
  if (!ImGui::TreeNode(label, "%s (%zu)", label, count)) return false;
  bool isChanged = false;
  for (const Value& key : list.Keys(field)) {
    const std::string name = key.Text();
    list.Visit(field, key,
               [&](const FieldKind& kind, void* item) { return isChanged |= EditField(name.c_str(), kind, item); });
  }
  if (ImGui::SmallButton("+")) isChanged |= AddItem(list, field);
  ImGui::SameLine();
  if (ImGui::SmallButton("-") && count > 0) isChanged |= list.Put(field, static_cast<int>(count), Value());
  ImGui::TreePop();
  return isChanged;
}

}  // namespace

bool EditField(const char* label, const FieldKind& kind, void* field) {
  if (kind.HasItems()) return EditList(label, kind, field);
  if (const engine::RecordPlace record = kind.Place(field); record.type) {
    if (!ImGui::TreeNode(label)) return false;
    const bool isChanged = EditFields(*record.type, record.address);
    ImGui::TreePop();
    return isChanged;
  }
  const Value value = kind.Get(field);
  if (const auto* choices = engine::TypeRegistry::Instance().FindEnum(value.Type())) {
    const std::optional<int64_t> chosen = EditChoice(label, *choices, kind.Plain(field).As<int64_t>());
    return chosen && kind.Set(field, *chosen);
  }
  const Value edited = EditValue(label, value);
  return !edited.IsNone() && kind.Set(field, edited);
}

bool EditFields(const engine::Type& type, void* object) {
  bool isChanged = false;
  for (const engine::TypeMember& member : type.Members()) {
    if (!member.IsField() || member.readOnly || member.name == "enabled") continue;  // what stands there keeps still
    isChanged |= member.Visit(
        object, true, [&](const FieldKind& kind, void* field) { return EditField(member.name.c_str(), kind, field); });
  }
  return isChanged;
}

}  // namespace Tolvane::LevelDesign
