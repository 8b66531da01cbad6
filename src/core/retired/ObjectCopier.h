// Copies records with all that is below them.
#pragma once

#include <memory>
#include <stdexcept>

#include "engine/types/TypeRegistry.h"

namespace Tolvane {

struct ObjectCopier {
  // None gives none. A type that is not described cannot be copied.
  template <class T>
  static std::shared_ptr<T> Clone(const std::shared_ptr<T>& source) {
    if constexpr (engine::DescribedType<T>) {
      if (!source) return nullptr;
      auto copy = std::make_shared<T>();
      engine::TypeOfRecord<T>().Copy(copy.get(), source.get());
      return copy;
    } else {
      throw std::invalid_argument("The type must be serializable. (source)");
    }
  }
};

}  // namespace Tolvane
