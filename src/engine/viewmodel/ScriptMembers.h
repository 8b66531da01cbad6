// Lets a record describe its observable values, so that scripts can watch them:
//
//   type.Property("ObservarExp", &ObservablePlayer::ObservarExp, nullptr);
#pragma once

#include "engine/types/TypeInfo.h"
#include "engine/viewmodel/Property.h"

namespace engine::kinds {

// It cannot be copied or replaced: scripts reach it where it lies.
template <class T>
class Observed final : public FieldKind {
 public:
  Value Get(const void*) const override { return {}; }
  bool Set(void*, const Value&) const override { return false; }
  bool Read(void* field, const Json& json, std::string_view) const override {
    return static_cast<Property<T>*>(field)->Read(json) || fields::Misfit(json);
  }
  void Write(const void*, Json&) const override {}
  void Copy(void*, const void*) const override {}
  RecordPlace Place(const void* field) const override {
    return {&TypeOfRecord<Property<T>>(), const_cast<void*>(field)};
  }
};

template <class T>
struct Choose<Property<T>> {
  using Kind = Observed<T>;
};

}  // namespace engine::kinds
