// The base of the records that panels display.
#pragma once

#include <cstdint>
#include <memory>

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::View::Panel {

// Shared between the panel that shows it and whoever opened that panel.
struct UIDataBase {
  explicit UIDataBase(int64_t id = 0) : id(id) {}
  UIDataBase(const UIDataBase&) = default;
  UIDataBase& operator=(const UIDataBase&) = default;
  virtual ~UIDataBase() = default;

  int64_t id;  // containers treat records with the same id as the same item

  bool operator==(const UIDataBase&) const = default;
  static void Describe(engine::TypeInfo<UIDataBase>& type) {
    type.Constructor<int64_t>();
    FIELDS(id);
  }
};

using UIDataPtr = std::shared_ptr<UIDataBase>;

}  // namespace Tolvane::Mirel::View::Panel
