// Controls in a developer window for the described fields of any record or component.
#pragma once

namespace engine {
class FieldKind;
class Type;
}  // namespace engine

namespace Tolvane::LevelDesign {

// Both return whether the designer has changed something. `object`: a record, or any engine::Object*.
bool EditFields(const engine::Type& type, void* object);
bool EditField(const char* label, const engine::FieldKind& kind, void* field);

}  // namespace Tolvane::LevelDesign
