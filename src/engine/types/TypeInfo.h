// How a class declares what content, scripts and calls by name may reach. Include it in the source with Describe:
//
//   void MoneyBar::Describe(TypeInfo<MoneyBar>& type) {
//     type.Field("gold", &MoneyBar::gold).Property("interval", &MoneyBar::Interval, &MoneyBar::SetInterval);
//     type.Method("OnClickAdd", &MoneyBar::OnClickAdd);
//   }
#pragma once

#include <cstring>
#include <span>
#include <tuple>
#include <utility>

#include "engine/base/Signal.h"
#include "engine/types/Type.h"

namespace engine {

// What the templates below share.
class TypeBuilder {
 protected:
  explicit TypeBuilder(Type& type) : type_(type) {}
  TypeMember& Add(const char* name, TypeMember::Kind kind);
  void AddField(const char* name, ptrdiff_t offset, const FieldKind& kind);
  void MarkOptional();  // the member added last
  static void LogArgument(const TypeMember& member, size_t index, const Value& value);

  Type& type_;
};

template <class T>
class TypeInfo : public TypeBuilder {
 public:
  explicit TypeInfo(Type& type) : TypeBuilder(type) {}

  // Set by content, copied, seen by scripts. C is T or a base.
  template <class M, class C>
  TypeInfo& Field(const char* name, M C::* field) {
    T* somewhere = reinterpret_cast<T*>(kSomewhere);
    AddField(name, reinterpret_cast<char*>(&(somewhere->*field)) - Start(somewhere), KindOf<M>());
    return *this;
  }
  // A reference field that a template may leave unset, because the class does without it or fills it itself. The packer
  // refuses a template that leaves any other reference of a game component unset.
  template <class M, class C>
  TypeInfo& Optional(const char* name, M C::* field) {
    Field(name, field);
    MarkOptional();
    return *this;
  }
  // A function that a script assigns joins the handlers that are there. They are neither shown nor copied.
  template <class... A, class C>
  TypeInfo& Field(const char* name, Signal<A...> C::* field) {
    using Handler = typename Signal<A...>::Handler;
    TypeMember& member = Add(name, TypeMember::Field);
    member.type = &KindOf<Handler>();
    member.getter_ = CodeOf(field);
    member.through_ = &Join<Handler, decltype(field)>;
    member.copy_ = [](const TypeMember&, void*, const void*) {};
    member.shift_ = Shift();
    return *this;
  }
  template <class Getter, class Setter>
  TypeInfo& Property(const char* name, Getter getter, Setter setter) {
    using M = Kept<std::invoke_result_t<Getter, T&>>;
    TypeMember& member = Add(name, TypeMember::Field);
    member.type = &KindOf<M>();
    member.getter_ = CodeOf(getter);
    member.setter_ = CodeOf(setter);
    member.through_ = &Through<M, Getter, Setter>;
    member.copy_ = &CopyAcross<M, Getter, Setter>;
    member.shift_ = Shift();
    return *this;
  }
  template <class R, class C, class... A>
  TypeInfo& Method(const char* name, R (C::*method)(A...)) {
    return AddMethod<R, A...>(name, TypeMember::Method, method);
  }
  template <class R, class C, class... A>
  TypeInfo& Method(const char* name, R (C::*method)(A...) const) {
    return AddMethod<R, A...>(name, TypeMember::Method, method);
  }
  // Only methods declared this way receive calls from the native side.
  template <class R, class C, class... A>
  TypeInfo& NativeMethod(const char* name, R (C::*method)(A...)) {
    return AddMethod<R, A...>(name, TypeMember::NativeMethod, method);
  }

  // For scripts.
  template <class R, class... A>
  TypeInfo& Static(const char* name, R (*function)(A...)) {
    TypeMember& member = Add(name, TypeMember::Static);
    member.parameters = CountKinds<A...>();
    member.getter_ = CodeOf(function);
    member.invoke_ = [](const TypeMember& self, void*, const std::vector<Value>& args) {
      return Run<R, A...>(self, args,
                          [&](A... a) -> R { return CodeAs<R (*)(A...)>(self.getter_)(static_cast<A&&>(a)...); });
    };
    return *this;
  }
  template <class V>
  TypeInfo& Constant(const char* name, V value) {
    Add(name, TypeMember::Constant).constant_ = Value(std::move(value));
    return *this;
  }
  template <class... A>
  TypeInfo& Constructor() {
    TypeMember& member = Add("", TypeMember::Constructor);
    member.parameters = CountKinds<A...>();
    member.invoke_ = [](const TypeMember& self, void*, const std::vector<Value>& args) {
      return Run<std::shared_ptr<T>, A...>(self, args,
                                           [](A... a) { return std::make_shared<T>(static_cast<A&&>(a)...); });
    };
    return *this;
  }

  // C is added to the object before this component.
  template <class C>
  TypeInfo& Require() {
    type_.required_.push_back(&typeid(C));
    return *this;
  }
  // Types with a lower order run their hooks earlier; the default is 0.
  TypeInfo& Order(int order) {
    type_.order_ = order;
    return *this;
  }
  // Declares a base that is never registered itself, such as a class template.
  template <class B>
  TypeInfo& Base();  // in TypeRegistry.h

 private:
  friend class TypeRegistry;
  static constexpr uintptr_t kSomewhere = 0x10000;  // A dummy address for measuring offsets; it is never read.

  // Members are counted from the Object of an object, and from the beginning of any other record.
  static char* Start(T* object) {
    if constexpr (std::is_convertible_v<T*, Object*>)
      return reinterpret_cast<char*>(static_cast<Object*>(object));
    else
      return reinterpret_cast<char*>(object);
  }
  static ptrdiff_t Shift() {
    T* somewhere = reinterpret_cast<T*>(kSomewhere);
    return reinterpret_cast<char*>(somewhere) - Start(somewhere);
  }

  template <class P>
  static TypeMember::Code CodeOf(P pointer) {
    TypeMember::Code code;
    static_assert(sizeof(P) <= sizeof(code));
    std::memcpy(code.words, &pointer, sizeof(P));
    return code;
  }
  template <class P>
  static P CodeAs(const TypeMember::Code& code) {
    P pointer;
    std::memcpy(&pointer, code.words, sizeof(P));
    return pointer;
  }

  // The type in which a passing value is stored: a view becomes an owning copy.
  template <class V>
  struct KeptOf {
    using type = V;
  };
  template <class I, size_t N>
  struct KeptOf<std::span<I, N>> {
    using type = std::vector<std::remove_cv_t<I>>;
  };
  template <class V>
  using Kept = typename KeptOf<std::conditional_t<std::is_same_v<std::decay_t<V>, std::string_view> ||
                                                      std::is_same_v<std::decay_t<V>, const char*>,
                                                  std::string, std::decay_t<V>>>::type;

  template <class M, class Getter, class Setter>
  static bool Through(const TypeMember& member, void* self, TypeMember::Use use, bool (*work)(void*, void*),
                      void* context) {
    T* object = static_cast<T*>(self);
    M value = use == TypeMember::Use::Replace ? M() : M((object->*CodeAs<Getter>(member.getter_))());
    if (!work(&value, context)) return false;
    if constexpr (!std::is_null_pointer_v<Setter>) {
      if (use != TypeMember::Use::Look) (object->*CodeAs<Setter>(member.setter_))(std::move(value));
    } else if (use == TypeMember::Use::Replace) {
      return false;  // read-only
    }
    return true;
  }
  template <class Handler, class Handlers>
  static bool Join(const TypeMember& member, void* self, TypeMember::Use, bool (*work)(void*, void*), void* context) {
    Handler handler;
    if (!work(&handler, context)) return false;
    if (handler) static_cast<T*>(self)->*CodeAs<Handlers>(member.getter_) += std::move(handler);
    return true;
  }
  template <class M, class Getter, class Setter>
  static void CopyAcross(const TypeMember& member, void* to, const void* from) {
    if constexpr (!std::is_null_pointer_v<Setter>) {
      T* source = static_cast<T*>(const_cast<void*>(from));
      if constexpr (std::is_arithmetic_v<M> || std::is_enum_v<M> || std::is_same_v<M, std::string>) {
        (static_cast<T*>(to)->*CodeAs<Setter>(member.setter_))((source->*CodeAs<Getter>(member.getter_))());
      } else {
        M original = (source->*CodeAs<Getter>(member.getter_))(), copy{};
        member.type->Copy(&copy, &original);
        (static_cast<T*>(to)->*CodeAs<Setter>(member.setter_))(std::move(copy));
      }
    }
  }

  template <class R, class... A, class M>
  TypeInfo& AddMethod(const char* name, TypeMember::Kind kind, M method) {
    TypeMember& member = Add(name, kind);
    member.parameters = CountKinds<A...>();
    member.getter_ = CodeOf(method);
    member.shift_ = Shift();
    member.invoke_ = [](const TypeMember& self, void* object, const std::vector<Value>& args) {
      return Run<R, A...>(self, args, [&](A... a) -> R {
        return (static_cast<T*>(object)->*CodeAs<M>(self.getter_))(static_cast<A&&>(a)...);
      });
    };
    return *this;
  }

  // One argument while its call runs.
  template <class A>
  struct Argument {
    using M = Kept<A>;
    static constexpr bool kPointer = std::is_pointer_v<M> && std::is_convertible_v<M, const Object*>;
    using Holder = std::conditional_t<kPointer, Ref<std::remove_cv_t<std::remove_pointer_t<M>>>, M>;
    Holder value{};

    Argument(const TypeMember& member, const std::vector<Value>& args, size_t index) {
      if (index < args.size() && !args[index].IsNone() && !KindOf<Holder>().Set(&value, args[index]))
        LogArgument(member, index, args[index]);
    }
    A Pass() {
      if constexpr (kPointer)
        return value.Get();
      else if constexpr (std::is_lvalue_reference_v<A>)
        return value;
      else
        return A(std::move(value));
    }
  };
  template <class... A>
  static int CountKinds() {  // Also registers the kinds.
    (KindOf<typename Argument<A>::Holder>(), ...);
    return sizeof...(A);
  }
  template <class R, class... A, class F>
  static Value Run(const TypeMember& member, const std::vector<Value>& args, F&& call) {
    return [&]<size_t... I>(std::index_sequence<I...>) -> Value {
      std::tuple<Argument<A>...> arguments{Argument<A>(member, args, I)...};
      if constexpr (std::is_void_v<R>) {
        call(std::get<I>(arguments).Pass()...);
        return {};
      } else if constexpr (std::is_reference_v<R> && !std::copy_constructible<std::decay_t<R>>) {
        return &call(std::get<I>(arguments).Pass()...);
      } else {
        Kept<R> result = call(std::get<I>(arguments).Pass()...);
        return KindOf<Kept<R>>().Get(&result);
      }
    }(std::index_sequence_for<A...>());
  }
};

}  // namespace engine

#include "engine/types/TypeRegistry.h"  // what the templates above look records up in
