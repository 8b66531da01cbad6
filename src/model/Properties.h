// Short forms for the properties of records. In a class:
//
//   PUBLISHED(int64_t, Gold);             // Gold() and SetGold(value), which tells those who watch the record
//   PUBLISHED(int, Stamina, Capped);      // keeps what Capped(value) makes of it
//   PUBLISHED_LIST(HeadIcon, HeadList);   // a vector; it can also be changed in place, which tells nobody
//   KEPT(std::string, Rolename);          // SetRolename(value) tells nobody
//   KEPT_LIST(int, MonthCardDays);
//
// In the class's Describe, PROPERTY(Gold) shows one to scripts.
#pragma once

#include <string>
#include <type_traits>
#include <utility>
#include <vector>

namespace Tolvane::Mirel::Data::Entity {

template <class T>
using ReadAs = std::conditional_t<std::is_scalar_v<T>, T, const T&>;

template <class R, class C>
constexpr auto ConstGetter(R (C::*getter)() const) {  // of two overloads
  return getter;
}

}  // namespace Tolvane::Mirel::Data::Entity

#define READ_PROPERTY(Type, Name) \
 private:                         \
  Type Name##_{};                 \
                                  \
 public:                          \
  ReadAs<Type> Name() const { return Name##_; }

#define KEPT(Type, Name)    \
  READ_PROPERTY(Type, Name) \
  void Set##Name(Type value) { Name##_ = std::move(value); }

#define PUBLISHED(Type, Name, ...)           \
  READ_PROPERTY(Type, Name)                  \
  void Set##Name(Type value) {               \
    Name##_ = __VA_ARGS__(std::move(value)); \
    SelfChange();                            \
  }

#define KEPT_LIST(Item, Name)    \
  KEPT(std::vector<Item>, Name); \
  std::vector<Item>& Name() { return Name##_; }

#define PUBLISHED_LIST(Item, Name)    \
  PUBLISHED(std::vector<Item>, Name); \
  std::vector<Item>& Name() { return Name##_; }

// Where `Self` is the class.
#define PROPERTY(Name) type.Property(#Name, ::Tolvane::Mirel::Data::Entity::ConstGetter(&Self::Name), &Self::Set##Name)
