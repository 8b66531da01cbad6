// The base of plain records that tell their readers what has changed.
#pragma once

#include <string_view>

#include "model/Properties.h"

namespace Tolvane {

// A record whose setters notify with the property's name, also when the value stays the same. Lists notify nobody.
class NotifyingRecord {
 public:
  Signal<const NotifyingRecord&, std::string_view> PropertyChanged;
  void OnPropertyChanged(std::string_view name) { PropertyChanged.CallGuarded(*this, name); }

 protected:
  template <class T>
  using ReadAs = Mirel::Data::Entity::ReadAs<T>;
};

// NOTIFYING(int, stamina) gives stamina() and Setstamina(value).
#define NOTIFYING(Type, Name)   \
  READ_PROPERTY(Type, Name)     \
  void Set##Name(Type value) {  \
    Name##_ = std::move(value); \
    OnPropertyChanged(#Name);   \
  }

}  // namespace Tolvane
